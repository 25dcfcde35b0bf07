#include <simdjson.h>

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>
#include <vector>

#include "engine/record/json.h"

namespace {

using simdjson::dom::element;
using simdjson::dom::element_type;

template <class N>
void Put(void* into, N number) {
    std::memcpy(into, &number, sizeof number);
}

// The class of a value that a null leaves out of a list or map.
bool IsRow(const ValueType& type) {
    return type.kind == ValueType::RECORD || (type.kind == ValueType::MAYBE && IsRow(*type.element));
}

// Fills values by their types. Every operation answers false when the text does not fit; `reason` and
// `place` then say what was wrong and where.
class Reader {
public:
    bool Read(element from, const ValueType& type, void* into);
    bool Refuse(std::string_view why) {
        reason = why;
        return false;
    }
    std::string Complaint() const {
        std::string text;
        for (auto part = place.rbegin(); part != place.rend(); ++part)
            text += (text.empty() ? "" : ".") + *part;
        return text.empty() ? reason : text + ": " + reason;
    }

private:
    bool ReadWhole(element from, const ValueType& type, void* into);
    bool ReadReal(element from, const ValueType& type, void* into);
    bool ReadText(element from, const ValueType& type, void* into);
    bool ReadRecord(element from, const Record& record, void* into);
    bool ReadList(element from, const ValueType& type, void* into);
    bool ReadMap(element from, const ValueType& type, void* into);
    bool ReadMaybe(element from, const ValueType& type, void* into);
    bool KeepsLimits(element from, const Field& field);
    bool At(std::string part) {
        place.push_back(std::move(part));
        return false;
    }

    std::string reason;
    std::vector<std::string> place;  // innermost first
};

bool Reader::Read(element from, const ValueType& type, void* into) {
    switch (type.kind) {
        case ValueType::OTHER:
        case ValueType::ANY:
            return true;
        case ValueType::BOOL:
            if (!from.is_bool()) return Refuse("true or false expected");
            Put(into, from.get_bool().value_unsafe());
            return true;
        case ValueType::INT:
            return ReadWhole(from, type, into);
        case ValueType::FLOAT:
            return ReadReal(from, type, into);
        case ValueType::TEXT:
        case ValueType::CUSTOM:
            return ReadText(from, type, into);
        case ValueType::RECORD:
            if (from.is_null()) {
                type.renew(into);
                return true;
            }
            return ReadRecord(from, *type.record(), into);
        case ValueType::LIST:
            return ReadList(from, type, into);
        case ValueType::MAP:
            return ReadMap(from, type, into);
        case ValueType::MAYBE:
            return ReadMaybe(from, type, into);
    }
    return true;
}

bool Reader::ReadWhole(element from, const ValueType& type, void* into) {
    uint64_t bits = 0;
    bool isNegative = false;
    switch (from.type()) {
        case element_type::INT64: {
            int64_t number = from.get_int64().value_unsafe();
            isNegative = number < 0;
            bits = static_cast<uint64_t>(number);
            break;
        }
        case element_type::UINT64:
            bits = from.get_uint64().value_unsafe();
            break;
        case element_type::DOUBLE: {  // 5.0 and 1e3 are whole as well
            double number = from.get_double().value_unsafe();
            if (number != std::trunc(number) || std::abs(number) >= 0x1p63)
                return Refuse("whole number expected");
            isNegative = number < 0;
            bits = static_cast<uint64_t>(static_cast<int64_t>(number));
            break;
        }
        default:
            return Refuse("number expected");
    }
    int width = type.size * 8 - type.isSigned;
    uint64_t beyond = isNegative ? ~bits : bits;
    if ((isNegative && !type.isSigned) || (width < 64 && beyond >> width != 0))
        return Refuse("number out of range");
    static_assert(std::endian::native == std::endian::little);
    std::memcpy(into, &bits, type.size);
    return true;
}

bool Reader::ReadReal(element from, const ValueType& type, void* into) {
    double number = 0;
    if (!from.is_number() || from.get_double().get(number)) return Refuse("number expected");
    if (type.size == sizeof(double)) {
        Put(into, number);
        return true;
    }
    if (std::abs(number) >= 0x1.ffffffp127) return Refuse("number out of range");
    Put(into, static_cast<float>(number));
    return true;
}

bool Reader::ReadText(element from, const ValueType& type, void* into) {
    std::string_view text;
    if (!from.is_null() && from.get_string().get(text)) return Refuse("text expected");
    if (type.kind == ValueType::TEXT)
        static_cast<std::string*>(into)->assign(text);
    else if (!type.custom.read(text, into))
        return Refuse("\"" + std::string(text) + "\" is not understood");
    return true;
}

bool Reader::ReadRecord(element from, const Record& record, void* into) {
    simdjson::dom::object members;
    if (from.get_object().get(members)) return Refuse("object expected");
    std::vector<const Field*> inner;  // records within this one that had their turn
    for (auto [name, value] : members) {
        const Field* field = record.FindField(name);
        if (!field) continue;
        void* place = field->In(into);
        if (field->type->kind == ValueType::RECORD) {
            if (std::find(inner.begin(), inner.end(), field) != inner.end()) field->type->renew(place);
            inner.push_back(field);
        }
        if (!Read(value, *field->type, place) || !KeepsLimits(value, *field)) return At(std::string(name));
    }
    return true;
}

bool Reader::KeepsLimits(element from, const Field& field) {
    if (!field.limits || !from.is_number()) return true;
    double number = from.get_double().value_unsafe();
    return (number >= field.limits->least && number <= field.limits->most) ||
           Refuse("number beyond its limits");
}

bool Reader::ReadList(element from, const ValueType& type, void* into) {
    if (type.element->kind == ValueType::OTHER) return true;
    if (from.is_null()) {
        type.list.resize(into, 0);
        return true;
    }
    simdjson::dom::array values;
    if (from.get_array().get(values)) return Refuse("list expected");
    bool skipsNull = IsRow(*type.element);
    size_t count = 0;
    for (element value : values) count += !(skipsNull && value.is_null());
    char* place = static_cast<char*>(type.list.resize(into, count));
    if (count > 0 && !place) return Refuse("too many values");
    size_t index = 0;
    for (element value : values) {
        if (!(skipsNull && value.is_null())) {
            if (!Read(value, *type.element, place)) return At(std::to_string(index));
            place += type.list.stride;
        }
        ++index;
    }
    return true;
}

bool Reader::ReadMap(element from, const ValueType& type, void* into) {
    if (type.element->kind == ValueType::OTHER) return true;
    type.map.clear(into);
    if (from.is_null()) return true;
    simdjson::dom::object members;
    if (from.get_object().get(members)) return Refuse("object expected");
    bool skipsNull = IsRow(*type.element);
    for (auto [key, value] : members) {
        if (skipsNull && value.is_null()) continue;
        void* place = type.map.put(into, key);
        if (!place) Refuse("not a key of this map");
        if (!place || !Read(value, *type.element, place)) return At(std::string(key));
    }
    return true;
}

bool Reader::ReadMaybe(element from, const ValueType& type, void* into) {
    if (type.element->kind == ValueType::OTHER) return true;
    if (!from.is_null()) return Read(from, *type.element, type.maybe.make(into));
    type.maybe.clear(into);
    return true;
}

}  // namespace

bool JsonDocument::ReadValue(JsonValue from, const ValueType& type, void* into, std::string* error) {
    Reader reader;
    bool fits = false;
    if (from.GetKind() == JsonValue::ABSENT)
        reader.Refuse("absent");
    else if (from.GetKind() == JsonValue::NULL_VALUE && type.kind == ValueType::RECORD)
        reader.Refuse("object expected");
    else
        fits = reader.Read(std::bit_cast<element>(from), type, into);
    if (!fits && error) *error = reader.Complaint();
    return fits;
}
