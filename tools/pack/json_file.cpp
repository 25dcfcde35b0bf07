/*
 * Finds the lines of faults in JSON texts and refuses names that are doubled or unknown. A
 * streaming parse gives each name and list item a number and files it under the number of what
 * holds it, so that a dotted path can later be followed step by step to its line. The checks on
 * top use this index to turn an error message or a path into a ContentFault.
 */
#include "tools/pack/json_file.h"

#include <rapidjson/reader.h>

#include <algorithm>
#include <cstdio>

// Hears what a text holds, in its order.
struct JsonPlaces::Collector : rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Collector> {
    struct Open {
        size_t number;
        bool isList;
        size_t count = 0;
    };

    Collector(JsonPlaces& places, std::string_view text)
        : places(places), text(text), stream(text.data(), text.size()) {}

    bool Key(const char* name, rapidjson::SizeType length, bool) { return Enter({name, length}); }
    bool StartObject() { return Begin(false); }
    bool StartArray() { return Begin(true); }
    bool EndObject(rapidjson::SizeType) { return End(); }
    bool EndArray(rapidjson::SizeType) { return End(); }
    // Any value. That of a name has been entered with it.
    bool Default() {
        // An item of a list is entered under its index, as \"0\", \"1\" and so on; the text's
        // outermost value keeps number 0.
        return open.empty() || !open.back().isList || Enter(std::to_string(open.back().count++));
    }

    bool Begin(bool isList) {
        // The container has to be entered first where it is an item of a list, since its own
        // number is what its contents are filed under.
        Default();
        open.push_back({last, isList});
        return true;
    }
    bool End() {
        open.pop_back();
        return true;
    }
    bool Enter(std::string name) {
        const size_t now = stream.Tell();
        // Only the newlines since the last entry are counted, so the whole text is gone through
        // once.
        line += static_cast<int>(std::count(text.begin() + counted, text.begin() + now, '\n'));
        counted = now;
        const Place place{++last, line};
        const auto [known, isNew] = places.places_.try_emplace({open.back().number, std::move(name)}, place);
        if (!isNew) places.doubled_.push_back({known->first.second, line});
        // The later of two takes over the entry, and what it holds is filed under its new number.
        known->second = place;
        return true;
    }

    JsonPlaces& places;
    std::string_view text;
    rapidjson::MemoryStream stream;
    size_t counted = 0;  // characters whose lines have been counted
    int line = 1;
    size_t last = 0;  // the number of the last place
    std::vector<Open> open;
};

JsonPlaces::JsonPlaces(std::string_view text) {
    Collector collector(*this, text);
    // Parsing iteratively keeps deep nesting off the call stack.
    constexpr unsigned FLAGS =
        rapidjson::kParseIterativeFlag | rapidjson::kParseCommentsFlag | rapidjson::kParseTrailingCommasFlag;
    rapidjson::Reader().Parse<FLAGS>(collector.stream, collector);
}

const JsonPlaces::Place* JsonPlaces::Find(size_t within, std::string_view name) const {
    const auto found = places_.find({within, std::string(name)});
    return found == places_.end() ? nullptr : &found->second;
}

int JsonPlaces::LineOf(std::string_view path) const {
    Place at{0, 1};
    while (!path.empty()) {
        // Names may hold dots themselves.
        size_t end = path.size();
        // The longest name is tried first, then shorter ones, cut at the last dot. For
        // \"states.3.length\" that is the whole, \"states.3\" and then \"states\", after which
        // \"3.length\" is looked up inside it. If nothing fits, the line reached so far is the
        // answer.
        const Place* next = Find(at.number, path);
        while (!next && (end = path.substr(0, end).rfind('.')) != path.npos)
            next = Find(at.number, path.substr(0, end));
        if (!next) break;
        at = *next;
        path.remove_prefix(std::min(end + 1, path.size()));
    }
    return at.line;
}

ContentFault JsonFault(std::string_view file, std::string_view text, const std::string& error) {
    int line = 0, reason = 0;
    if (std::sscanf(error.c_str(), "line %d, column %*d: %n", &line, &reason) == 1 && reason > 0)
        return {file, line, error.substr(static_cast<size_t>(reason))};
    if (error.find(": ") == error.npos) {
        // Where a number stands that is too long for any type is not said.
        const auto digit = [](char each, bool) { return each >= '0' && each <= '9'; };
        const auto number = std::search_n(text.begin(), text.end(), 20, true, digit);
        return {file, number == text.end() ? 0 : LineOf(text, static_cast<size_t>(number - text.begin())),
                error};
    }
    // What stands before the last colon and space is taken as a path.
    return {file, JsonPlaces(text).LineOf(error.substr(0, error.rfind(": "))), error};
}

void RefuseDoubledNames(std::string_view file, std::string_view text) {
    const JsonPlaces places(text);
    for (const auto& [name, line] : places.Doubled())
        throw ContentFault(file, line, "\"" + name + "\" stands there twice");
}

namespace {

// The path of the first name that the type does not know, or an empty text.
std::string FindUnknown(JsonValue value, const ValueType& type) {
    if (type.kind == ValueType::LIST)
        for (size_t i = 0; i < value.Size(); ++i)
            if (const std::string inner = FindUnknown(value[i], *type.element); !inner.empty())
                return std::to_string(i) + "." + inner;
    if (type.kind == ValueType::RECORD)
        for (const auto& [name, member] : value.Members()) {
            const Field* field = type.record()->FindField(name);
            // A field that was found under another spelling than its own is refused too.
            if (!field || field->name != name) return std::string(name);
            if (const std::string inner = FindUnknown(member, *field->type); !inner.empty())
                return std::string(name) + "." + inner;
        }
    // Kinds other than lists and records are not searched.
    return {};
}

}  // namespace

void RefuseUnknownNames(std::string_view file, std::string_view text, const ValueType& type) {
    const std::string unknown = FindUnknown(JsonDocument(text).Root(), type);
    if (!unknown.empty())
        throw ContentFault(file, JsonPlaces(text).LineOf(unknown), unknown + ": there is no such name");
}
