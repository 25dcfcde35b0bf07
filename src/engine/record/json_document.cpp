/*
 * Parses a text with simdjson and answers questions about the parts of the result. A JsonValue
 * holds the same bytes as a simdjson element, a document pointer and a place in it, so
 * std::bit_cast turns one into the other; a null pointer means absent and must be ruled out before
 * casting back. The constructor borrows the thread's spare Parsed and the destructor hands it on,
 * so a value kept longer than its document may look into a later text.
 */
#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>
#include <simdjson.h>

#include <algorithm>
#include <bit>

#include "engine/record/json.h"
#include "engine/text/ascii.h"

namespace {

using simdjson::dom::element;
using simdjson::dom::element_type;

// Where a text stops being JSON. The fast parser does not say, so a slower one looks again.
std::string PlaceOfFault(std::string_view text, std::string reason) {
    rapidjson::MemoryStream stream(text.data(), text.size());
    rapidjson::BaseReaderHandler<> ignore;
    rapidjson::Reader reader;
    // Iterative parsing keeps deep nesting off the call stack. The encoding check makes this
    // parser stop at broken UTF-8 as simdjson does.
    auto result = reader.Parse < rapidjson::kParseIterativeFlag |
                  rapidjson::kParseValidateEncodingFlag > (stream, ignore);
    size_t offset = text.size();
    if (result.IsError()) {
        offset = std::min(result.Offset(), text.size());
        reason = rapidjson::GetParseError_En(result.Code());
    } else if (!text.empty()) {
        // This parser found nothing wrong, so simdjson's reason goes out without a place.
        return reason;
    }
    std::string_view before = text.substr(0, offset);
    size_t line = std::count(before.begin(), before.end(), '\n') + 1;
    size_t column = before.size() - (before.rfind('\n') + 1) + 1;
    return "line " + std::to_string(line) + ", column " + std::to_string(column) + ": " + reason;
}

template <class T>
std::optional<T> Get(const JsonValue& value) {
    T answer;
    if (value && !std::bit_cast<element>(value).get<T>().get(answer)) return answer;
    return std::nullopt;
}

JsonValue Found(simdjson::simdjson_result<element> result) {
    element found;
    return result.get(found) ? JsonValue() : std::bit_cast<JsonValue>(found);
}

}  // namespace

struct JsonDocument::Parsed {
    simdjson::dom::parser parser;
    // Refers to the document inside `parser`. Parsed stays at one heap address, so values survive
    // a move of their JsonDocument.
    element root;

    // The last document's memory serves the next one: tables are read one after the other. It goes when
    // a few texts in a row have needed far less.
    bool IsTooLargeFor(std::string_view text) {
        // With a capacity of 1 MiB a text below 65536 bytes counts as small. The ninth in a row
        // gives the memory up, and a larger one in between starts the count again.
        const bool isFar = parser.capacity() > (1 << 17) && parser.capacity() / 16 > text.size();
        small = isFar ? small + 1 : 0;
        return small > 8;
    }
    int small = 0;
    static std::unique_ptr<Parsed>& Spare() {
        thread_local std::unique_ptr<Parsed> spare;
        return spare;
    }
};

JsonDocument::JsonDocument(std::string_view text, std::string* error) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    // Texts out of fixed-size buffers end in zeros.
    text = text.substr(0, text.find_last_not_of('\0') + 1);
    // This leaves the spare null, so a second document alive on the same thread makes a Parsed of
    // its own.
    parsed_ = std::move(Parsed::Spare());
    if (!parsed_ || parsed_->IsTooLargeFor(text)) parsed_ = std::make_unique<Parsed>();
    // The parser reads beyond the end and therefore works on a copy of its own.
    simdjson::error_code fault = parsed_->parser.parse(text.data(), text.size(), true).get(parsed_->root);
    if (fault == simdjson::SUCCESS) return;
    parsed_.reset();
    if (error) *error = PlaceOfFault(text, simdjson::error_message(fault));
}

JsonDocument::~JsonDocument() {
    // A moved-from document holds nothing and must not replace the spare with null.
    if (parsed_) Parsed::Spare() = std::move(parsed_);
}

JsonDocument::JsonDocument(JsonDocument&&) noexcept = default;
JsonDocument& JsonDocument::operator=(JsonDocument&&) noexcept = default;

JsonValue JsonDocument::Root() const {
    return parsed_ ? std::bit_cast<JsonValue>(parsed_->root) : JsonValue();
}

JsonValue::Kind JsonValue::GetKind() const {
    if (!document_) return ABSENT;
    switch (std::bit_cast<element>(*this).type()) {
        case element_type::ARRAY:
            return LIST;
        case element_type::OBJECT:
            return OBJECT;
        case element_type::STRING:
            return TEXT;
        case element_type::BOOL:
            return BOOL;
        case element_type::NULL_VALUE:
            return NULL_VALUE;
        default:
            return NUMBER;
    }
}

// Walks the members from the front. In {"ID":1,"id":2}, "id" finds 2, while "Id" finds 1, the
// first that differs only in case.
JsonValue JsonValue::operator[](std::string_view member) const {
    simdjson::dom::object members;
    if (!*this || std::bit_cast<element>(*this).get(members)) return {};
    JsonValue similar;
    for (auto [name, value] : members) {
        if (name == member) return std::bit_cast<JsonValue>(value);
        if (!similar && SameIgnoringCase(name, member)) similar = std::bit_cast<JsonValue>(value);
    }
    return similar;
}

JsonValue JsonValue::operator[](size_t index) const {
    simdjson::dom::array values;
    if (!*this || std::bit_cast<element>(*this).get(values)) return {};
    return Found(values.at(index));
}

size_t JsonValue::Size() const {
    switch (GetKind()) {
        case LIST:
            return std::bit_cast<element>(*this).get_array().value_unsafe().size();
        case OBJECT:
            return std::bit_cast<element>(*this).get_object().value_unsafe().size();
        default:
            return 0;
    }
}

std::vector<std::pair<std::string_view, JsonValue>> JsonValue::Members() const {
    std::vector<std::pair<std::string_view, JsonValue>> members;
    simdjson::dom::object object;
    if (!*this || std::bit_cast<element>(*this).get(object)) return members;
    for (auto [name, value] : object) members.emplace_back(name, std::bit_cast<JsonValue>(value));
    return members;
}

std::optional<bool> JsonValue::Bool() const {
    return Get<bool>(*this);
}
// Stricter than reading into an integer field: 5.0 is a double to the parser and gives nothing
// here.
std::optional<int64_t> JsonValue::Int() const {
    return Get<int64_t>(*this);
}
std::optional<double> JsonValue::Number() const {
    return Get<double>(*this);
}
std::optional<std::string_view> JsonValue::Text() const {
    return Get<std::string_view>(*this);
}
