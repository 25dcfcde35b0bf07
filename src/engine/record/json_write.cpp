/*
 * Turns a value in memory into JSON text, led by the same ValueType that reading uses.
 * WriteJsonValue picks a rapidjson writer for the style, and Output walks the value and calls
 * itself for whatever lies inside records, lists, maps and optionals. Numbers and texts pass
 * through helpers that keep the result readable as JSON.
 */
#include <rapidjson/prettywriter.h>
#include <rapidjson/stringbuffer.h>

#include <charconv>
#include <cmath>
#include <cstring>

#include "engine/record/json.h"
#include "engine/text/utf8.h"

namespace {

// A template because the two rapidjson writers share no virtual methods: PrettyWriter hides those
// of its base, and a call through the base would lose the indentation.
template <class Writer>
class Output {
public:
    explicit Output(Writer& writer) : writer_(writer) {}

    void Write(const ValueType& type, const void* value) {
        switch (type.kind) {
            case ValueType::BOOL:
                writer_.Bool(*static_cast<const bool*>(value));
                break;
            case ValueType::INT:
                WriteWhole(type, value);
                break;
            case ValueType::FLOAT:
                if (type.size == sizeof(float))
                    WriteReal(*static_cast<const float*>(value));
                else
                    WriteReal(*static_cast<const double*>(value));
                break;
            case ValueType::TEXT:
                WriteText(*static_cast<const std::string*>(value));
                break;
            case ValueType::CUSTOM:
                WriteText(type.custom.write(value));
                break;
            case ValueType::RECORD:
                writer_.StartObject();
                for (const Field& field : type.record()->fields) {
                    if (!field.type->isData) continue;
                    WriteKey(field.name);
                    Write(*field.type, field.In(value));
                }
                writer_.EndObject();
                break;
            case ValueType::LIST: {
                size_t count = 0;
                // `elements` answers the first element and sets `count`; the stride leads from one
                // to the next.
                const char* element = static_cast<const char*>(type.list.elements(value, count));
                writer_.StartArray();
                for (; count > 0; --count, element += type.list.stride) Write(*type.element, element);
                writer_.EndArray();
                break;
            }
            case ValueType::MAP: {
                // The callback is a plain function pointer and its lambda can capture nothing, so
                // the writer and the element type travel through the void pointer.
                struct Context {
                    Output& output;
                    const ValueType& type;
                } context{*this, *type.element};
                writer_.StartObject();
                type.map.each(
                    value,
                    [](void* context, std::string_view key, const void* each) {
                        auto& [output, elementType] = *static_cast<Context*>(context);
                        output.WriteKey(key);
                        output.Write(elementType, each);
                    },
                    &context);
                writer_.EndObject();
                break;
            }
            case ValueType::MAYBE:
                if (const void* held = type.maybe.get(value)) {
                    Write(*type.element, held);
                    break;
                }
                [[fallthrough]];
            // An unset optional arrives here too. Reading accepts any value for these two kinds
            // and changes nothing, so the null does no harm on the way back.
            case ValueType::ANY:
            case ValueType::OTHER:
                writer_.Null();
        }
    }

private:
    void WriteWhole(const ValueType& type, const void* value) {
        uint64_t bits = 0;
        std::memcpy(&bits, value, type.size);
        // Moves the sign bit of the field to the top, and the signed shift back fills with it. An
        // int16_t of -2 is 0xFFFE; shifted by 48 up and down it is -2 again. Like ReadWhole this
        // needs the low bytes first in memory.
        int unused = 64 - type.size * 8;
        if (type.isSigned)
            writer_.Int64(static_cast<int64_t>(bits << unused) >> unused);
        else
            writer_.Uint64(bits);
    }

    // The shortest form that reads back as the same number; but whole ones, which others may read as
    // integers, without an exponent. JSON has no form for "no number".
    template <class N>
    void WriteReal(N number) {
        // The float literal is really 999999986991104, for double as well. Below it a whole number
        // has at most 15 digits and a sign, well within the buffer.
        constexpr N LONGEST_WHOLE = 1e15f;
        // Zero and not null, because ReadReal refuses null for a number.
        if (!std::isfinite(number)) number = 0;
        const bool isWhole = std::abs(number) < LONGEST_WHOLE && number == std::trunc(number);
        char text[32];
        // The plain form picks the shorter spelling and would give 1e+05 for 100000; the fixed one
        // writes 100000, and 5.0 as 5.
        auto [end, error] = isWhole
                                ? std::to_chars(text, text + sizeof text, number, std::chars_format::fixed)
                                : std::to_chars(text, text + sizeof text, number);
        writer_.RawValue(text, end - text, rapidjson::kNumberType);
    }

    // A text that is not UTF-8 would make the whole document unreadable.
    void WriteText(std::string_view text) {
        std::string repaired;
        // The view points into `repaired`, which therefore has to outlive this line.
        if (!IsUtf8(text)) text = repaired = RepairUtf8(text);
        writer_.String(text.data(), static_cast<rapidjson::SizeType>(text.size()));
    }
    void WriteKey(std::string_view key) {
        std::string repaired;
        if (!IsUtf8(key)) key = repaired = RepairUtf8(key);
        writer_.Key(key.data(), static_cast<rapidjson::SizeType>(key.size()));
    }

    Writer& writer_;
};

}  // namespace

std::string WriteJsonValue(const ValueType& type, const void* value, JsonStyle style) {
    rapidjson::StringBuffer buffer;
    if (style == JsonStyle::Indented) {
        rapidjson::PrettyWriter<rapidjson::StringBuffer> writer(buffer);
        writer.SetIndent(' ', 2);
        Output(writer).Write(type, value);
    } else {
        rapidjson::Writer<rapidjson::StringBuffer> writer(buffer);
        Output(writer).Write(type, value);
    }
    return {buffer.GetString(), buffer.GetSize()};
}
