/*
 * Fills a value in memory from a parsed JSON element, led by a ValueType that says what lies at
 * the address. Reader::Read chooses the method for the kind, and lists, maps, optionals and
 * records call it again for what they hold. Before a value outside such containers is overwritten
 * its old content is taken aside, and the destructor puts it back unless Keep() was called. On a
 * refusal each level adds its name on the way out, which makes up the path in the complaint.
 */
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

// Writes exactly sizeof(N) bytes, so the argument must already have the type of the field.
template <class N>
void Put(void* into, N number) {
    std::memcpy(into, &number, sizeof number);
}

// Names are short: two overlapping words cover most of them without a call.
bool SameName(std::string_view a, std::string_view b) {
    if (a.size() != b.size()) return false;
    // Below 8 letters a word would read past the end, and above 16 the middle would go uncompared.
    // With 11 letters the words cover 0 to 7 and 3 to 10.
    if (a.size() < 8 || a.size() > 16) return a == b;
    auto word = [](const char* at) {
        uint64_t letters;
        std::memcpy(&letters, at, 8);
        return letters;
    };
    size_t last = a.size() - 8;
    return word(a.data()) == word(b.data()) && word(a.data() + last) == word(b.data() + last);
}

// The class of a value that a null leaves out of a list or map.
bool IsRow(const ValueType& type) {
    // Looks through optionals: a null in a list of optional records is dropped, while in a list of
    // optional numbers it stays as an unset one.
    return type.kind == ValueType::RECORD || (type.kind == ValueType::MAYBE && IsRow(*type.element));
}

// Fills values by their types. Every operation answers false when the text does not fit; `reason` and
// `place` then say what was wrong and where.
class Reader {
public:
    // Without Keep() everything is as it was once the reader is gone.
    ~Reader() {
        // Newest first, because a member that occurs twice is taken twice and only the first one
        // taken holds the original.
        for (auto old = taken_.rbegin(); old != taken_.rend(); ++old)
            old->type->undo.give(old->place, old->value);
    }
    // The entries stay in the list, so the destructor still hands every old value to `give`, but
    // with a null place.
    void Keep() {
        for (Taken& old : taken_) old.place = nullptr;
    }

    bool Read(element from, const ValueType& type, void* into);
    bool Refuse(std::string_view why) {
        reason_ = why;
        return false;
    }
    // The parts were added from the inside out and are joined backwards: "id", "0", "items" become
    // "items.0.id: number expected".
    std::string Complaint() const {
        std::string text;
        for (auto part = place_.rbegin(); part != place_.rend(); ++part) {
            text += *part;
            text += part + 1 == place_.rend() ? ": " : ".";
        }
        return text + reason_;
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
        place_.push_back(std::move(part));
        return false;
    }

    struct Taken {
        const ValueType* type;
        void* place;
        void* value;
    };
    std::vector<Taken> taken_;  // what stood in the fields that were read
    // A refusal returns without lowering it. That is enough because the first refusal ends the
    // reading and ReadValue makes a new Reader each time.
    int inNew_ = 0;             // above 0 within lists and the like: there is nothing old in them

    std::string reason_;
    std::vector<std::string> place_;  // innermost first
};

bool Reader::Read(element from, const ValueType& type, void* into) {
    // A member that is no data accepts whatever the text holds and stays untouched.
    if (!type.isData) return true;
    // Must come before the switch, which starts to overwrite. Below a list, map or optional
    // nothing is taken, since the outer value was taken as a whole.
    if (inNew_ == 0 && type.undo.take) taken_.push_back({&type, into, type.undo.take(into)});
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
            // A null leaves the record as it is. Numbers and booleans have no such case and refuse
            // null.
            return from.is_null() || ReadRecord(from, *type.record(), into);
        case ValueType::LIST:
            return ReadList(from, type, into);
        case ValueType::MAP:
            return ReadMap(from, type, into);
        case ValueType::MAYBE:
            return ReadMaybe(from, type, into);
    }
    return true;
}

// Brings all number forms to 64 bits, checks that they fit the field and copies the low bytes.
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
            // The bound keeps the cast to int64_t defined. A double of 2^63 or more is refused
            // even for an unsigned 64-bit field, which takes such numbers only when written as
            // integers.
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
    // Turning the bits of a negative number over lets one shift check both ends. For a signed byte
    // the width is 7: -128 becomes 127 and fits, -129 becomes 128 and does not, nor does 200. An
    // unsigned 64-bit field has width 64, by which a shift would be undefined, and needs no check.
    uint64_t beyond = isNegative ? ~bits : bits;
    if ((isNegative && !type.isSigned) || (width < 64 && beyond >> width != 0))
        return Refuse("number out of range");
    // The low bytes must come first in memory for a copy of `size` bytes to be the number.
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
    // This is halfway between the largest float and 2^128. Anything below still rounds to a finite
    // float, while the bound itself would become infinity.
    if (std::abs(number) >= 0x1.ffffffp127) return Refuse("number out of range");
    Put(into, static_cast<float>(number));
    return true;
}

bool Reader::ReadText(element from, const ValueType& type, void* into) {
    std::string_view text;
    // A null leaves `text` empty. A custom type gets that empty text to read as well and may
    // refuse it.
    if (!from.is_null() && from.get_string().get(text)) return Refuse("text expected");
    if (type.kind == ValueType::TEXT)
        static_cast<std::string*>(into)->assign(text);
    else if (!type.custom.read(text, into))
        return Refuse("\"" + std::string(text) + "\" is not understood");
    return true;
}

// Keeps one entry for each field, at the place of its first occurrence and with the value of its
// last.
void Remember(std::vector<std::pair<const Field*, element>>& inner, const Field* field, element value) {
    for (auto& [known, old] : inner)
        if (known == field) {
            old = value;
            return;
        }
    inner.emplace_back(field, value);
}

// Plain fields are read as they come, so a repeated one ends with its last value. Inner records
// wait until the end because reading them merges: for {"a":{"x":1},"a":{"y":2}} only the second is
// read, and x keeps what it had.
bool Reader::ReadRecord(element from, const Record& record, void* into) {
    simdjson::dom::object members;
    if (from.get_object().get(members)) return Refuse("object expected");
    const Field* next = record.fields.data();  // members mostly come in the order of the fields
    const Field* end = next + record.fields.size();
    std::vector<std::pair<const Field*, element>> inner;  // records in this one; of repeated ones the last
    for (auto [name, value] : members) {
        // A text in field order costs one comparison for each member; others are looked up.
        // FindField must answer a pointer into record.fields, as `next` goes on from there.
        const Field* field = next != end && SameName(next->name, name) ? next : record.FindField(name);
        if (!field) continue;
        next = field + 1;
        if (field->type->kind == ValueType::RECORD)
            Remember(inner, field, value);
        else if (!Read(value, *field->type, field->In(into)) || !KeepsLimits(value, *field))
            return At(std::string(name));
    }
    for (const auto& [field, value] : inner)
        if (!Read(value, *field->type, field->In(into))) return At(std::string(field->name));
    return true;
}

// Runs after the value was written and relies on the undo when it refuses. Both limits are allowed
// values. Only a number directly in the field is checked, not those within a list.
bool Reader::KeepsLimits(element from, const Field& field) {
    if (!field.limits || !from.is_number()) return true;
    double number = from.get_double().value_unsafe();
    return (number >= field.limits->least && number <= field.limits->most) ||
           Refuse("number beyond its limits");
}

bool Reader::ReadList(element from, const ValueType& type, void* into) {
    if (from.is_null()) {
        type.list.resize(into, 0);
        return true;
    }
    simdjson::dom::array values;
    if (from.get_array().get(values)) return Refuse("list expected");
    ++inNew_;
    bool skipsNull = IsRow(*type.element);
    size_t count = 0;
    // The final count is needed first, because the elements are filled in place and a later resize
    // could move them.
    for (element value : values) count += !(skipsNull && value.is_null());
    char* place = static_cast<char*>(type.list.resize(into, count));
    if (count > 0 && !place) return Refuse("too many values");
    size_t index = 0;
    for (element value : values) {
        if (!(skipsNull && value.is_null())) {
            if (!Read(value, *type.element, place)) return At(std::to_string(index));
            place += type.list.stride;
        }
        // Counts skipped nulls too, so that a complaint names the position in the text and not the
        // one in the list.
        ++index;
    }
    --inNew_;
    return true;
}

bool Reader::ReadMap(element from, const ValueType& type, void* into) {
    simdjson::dom::object members;
    if (!from.is_null() && from.get_object().get(members)) return Refuse("object expected");
    type.map.clear(into, from.is_null() ? 0 : members.size());
    if (from.is_null()) return true;
    ++inNew_;
    bool skipsNull = IsRow(*type.element);
    for (auto [key, value] : members) {
        // Skipped before `put`, which would otherwise leave an entry without content.
        if (skipsNull && value.is_null()) continue;
        void* place = type.map.put(into, key);
        if (!place) Refuse("not a key of this map");
        if (!place || !Read(value, *type.element, place)) return At(std::string(key));
    }
    --inNew_;
    return true;
}

bool Reader::ReadMaybe(element from, const ValueType& type, void* into) {
    if (from.is_null()) {
        type.maybe.clear(into);
        return true;
    }
    ++inNew_;
    bool fits = Read(from, *type.element, type.maybe.make(into));
    --inNew_;
    return fits;
}

}  // namespace

// Unlike a null inside a record, a null given for the record itself is refused, so that success
// means an object was there.
bool JsonDocument::ReadValue(JsonValue from, const ValueType& type, void* into, std::string* error) {
    Reader reader;
    bool fits = false;
    if (from.GetKind() == JsonValue::ABSENT)
        reader.Refuse("absent");
    else if (from.GetKind() == JsonValue::NULL_VALUE && type.kind == ValueType::RECORD)
        reader.Refuse("object expected");
    else
        fits = reader.Read(std::bit_cast<element>(from), type, into);
    if (fits) reader.Keep();
    if (!fits && error) *error = reader.Complaint();
    return fits;
}
