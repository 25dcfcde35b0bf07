#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/record/fields.h"

// JSON to records and back, by their FIELDS. Also for lists and maps of records, texts and numbers.
//
// Reading: members match fields by exact name, then ignoring letter case; unknown ones are ignored and
// absent ones keep their value. A null empties a text, list, map, optional or pointer; for a record it
// counts as absent, and in a list or map of records it is passed over. A number must fit its field. A text
// that is no JSON or does not fit is refused as a whole: the record stays as it was, and `error` says where
// and why.
template <class T>
bool ReadJson(std::string_view text, T& into, std::string* error = nullptr);

enum class JsonStyle { Compact, Indented };

// Fields in the order of their declaration, those of the base first. An unset optional or pointer is
// written as null.
template <class T>
std::string WriteJson(const T& value, JsonStyle style = JsonStyle::Compact);

// A part of a parsed text, for the few places that must look before they know the type. All questions
// may be asked of any value; what is not there reads as absent. Good as long as its document.
class JsonValue {
public:
    enum Kind { ABSENT, NULL_VALUE, BOOL, NUMBER, TEXT, LIST, OBJECT };

    JsonValue() = default;
    Kind GetKind() const;
    explicit operator bool() const { return GetKind() != ABSENT; }
    JsonValue operator[](std::string_view member) const;  // exact name, then ignoring letter case
    JsonValue operator[](size_t index) const;
    size_t Size() const;                                                  // of a list or an object
    std::vector<std::pair<std::string_view, JsonValue>> Members() const;  // of an object, in their order
    std::optional<bool> Bool() const;
    std::optional<int64_t> Int() const;
    std::optional<double> Number() const;
    std::optional<std::string_view> Text() const;

private:
    friend class JsonDocument;
    const void* document_ = nullptr;
    size_t place_ = 0;
};

// A text parsed once and read as often as needed, as a whole or member by member:
//
//     JsonDocument answer(text, &error);
//     if (answer && answer.Read(head) && answer.Read(record, "info")) ...
class JsonDocument {
public:
    explicit JsonDocument(std::string_view text, std::string* error = nullptr);
    ~JsonDocument();
    JsonDocument(JsonDocument&&) noexcept;
    JsonDocument& operator=(JsonDocument&&) noexcept;

    // False when the text is no JSON.
    explicit operator bool() const { return parsed_ != nullptr; }
    JsonValue Root() const;

    // Like ReadJson, from the whole text or from one member of its top object (false when absent).
    template <class T>
    bool Read(T& into, std::string* error = nullptr) const {
        return Read(Root(), into, error);
    }
    template <class T>
    bool Read(T& into, std::string_view member, std::string* error = nullptr) const {
        return Read(Root()[member], into, error);
    }
    template <class T>
    static bool Read(JsonValue from, T& into, std::string* error = nullptr) {
        return ReadValue(from, VALUE_TYPE<T>, &into, error);
    }

    // For a value whose type is known only at run time. A failure leaves it half-filled.
    static bool ReadValue(JsonValue from, const ValueType& type, void* into, std::string* error);

private:
    struct Parsed;
    std::unique_ptr<Parsed> parsed_;
};

std::string WriteJsonValue(const ValueType& type, const void* value, JsonStyle style);

template <class T>
bool ReadJson(std::string_view text, T& into, std::string* error) {
    JsonDocument document(text, error);
    return document && document.Read(into, error);
}

template <class T>
std::string WriteJson(const T& value, JsonStyle style) {
    return WriteJsonValue(VALUE_TYPE<T>, &value, style);
}
