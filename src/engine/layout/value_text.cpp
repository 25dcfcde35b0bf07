/*
 * Writes the text of an attribute into memory whose type is known only at run time, from a
 * ValueType. ReadText chooses the reader, and lists and optional values come back to it for what
 * they hold. Single numbers are parsed in full before anything is stored, so a refused one leaves
 * the old value. A list is resized first and filled in order, so a bad element leaves the ones
 * before it changed.
 */
#include "engine/layout/value_text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>
#include <optional>

namespace {

// The whole text must be the number: "+5" gives 5, but "5px", " 5" and an empty text give nothing.
// The plus is removed by hand because from_chars does not accept it.
template <class T>
std::optional<T> ReadNumber(std::string_view text) {
    T number{};
    if (text.starts_with('+')) text.remove_prefix(1);
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    // from_chars also understands "inf" and "nan", which are refused here.
    if constexpr (std::is_floating_point_v<T>)
        if (!std::isfinite(number)) return std::nullopt;
    return number;
}

// Copies the bytes, so T must be exactly as large as the value at `into`.
template <class T>
bool Store(std::optional<T> number, void* into) {
    if (number) std::memcpy(into, &*number, sizeof(T));
    return number.has_value();
}

bool ReadWhole(std::string_view text, const ValueType& type, void* into) {
    if (type.names) {
        std::optional<int64_t> named = type.names()->Value(text);
        if (!named) named = ReadNumber<int64_t>(text);  // by number, too, if there is one
        // A number counts only if an enumerator has it: with 0 and 1 named, "1" is taken and "7"
        // is refused.
        if (!named || type.names()->Name(*named).empty()) return false;
        std::memcpy(into, &*named, type.size);  // the lower bytes come first
        return true;
    }
    // Reading in the exact width makes from_chars check the range: "300" for an unsigned byte is
    // refused, not cut down to 44.
    switch (type.size) {
        case 1:
            return type.isSigned ? Store(ReadNumber<int8_t>(text), into)
                                 : Store(ReadNumber<uint8_t>(text), into);
        case 2:
            return type.isSigned ? Store(ReadNumber<int16_t>(text), into)
                                 : Store(ReadNumber<uint16_t>(text), into);
        case 4:
            return type.isSigned ? Store(ReadNumber<int32_t>(text), into)
                                 : Store(ReadNumber<uint32_t>(text), into);
        case 8:
            return type.isSigned ? Store(ReadNumber<int64_t>(text), into)
                                 : Store(ReadNumber<uint64_t>(text), into);
    }
    return false;
}

bool ReadTruth(std::string_view text, bool& into) {
    if (text != "true" && text != "false") return false;
    into = text == "true";
    return true;
}

bool ReadList(std::string_view text, const ValueType& type, void* into) {
    // One element more than there are commas: "1,2,3" gives 3 and "1," gives 2, the last with an
    // empty text. An empty text is an empty list.
    size_t count = text.empty() ? 0 : 1 + static_cast<size_t>(std::ranges::count(text, ','));
    char* element = static_cast<char*>(type.list.resize(into, count));
    if (count > 0 && !element) return false;
    for (size_t i = 0; i < count; ++i, element += type.list.stride) {
        size_t end = std::min(text.find(','), text.size());
        std::string_view part = text.substr(0, end);
        while (part.starts_with(' ')) part.remove_prefix(1);
        if (!ReadText(part, *type.element, element)) return false;
        // Steps over the comma, too. The last part has none, so end + 1 would go past the text and
        // has to be limited. For "1, 2" the first round removes two characters and leaves " 2",
        // whose blank is dropped above.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return true;
}

}  // namespace

bool ReadText(std::string_view text, const ValueType& type, void* into) {
    // A type's own reader goes before its kind, so such a type never reaches the switch.
    if (type.custom.read) return type.custom.read(text, into);
    switch (type.kind) {
        case ValueType::BOOL:
            return ReadTruth(text, *static_cast<bool*>(into));
        case ValueType::INT:
            return ReadWhole(text, type, into);
        case ValueType::FLOAT:
            return type.size == sizeof(float) ? Store(ReadNumber<float>(text), into)
                                              : Store(ReadNumber<double>(text), into);
        case ValueType::TEXT:
            static_cast<std::string*>(into)->assign(text);
            return true;
        case ValueType::LIST:
            return ReadList(text, type, into);
        case ValueType::MAYBE:
            // The inner value has to exist before the text can be read into it.
            return ReadText(text, *type.element, type.maybe.make(into));
        default:
            return false;
    }
}
