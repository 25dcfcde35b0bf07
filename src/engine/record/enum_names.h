#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

// Enumerators by name at run time. Stands right below the enumeration, in the same namespace (for an
// enumeration inside a class: below the class, as Shop::Kind):
//
//     enum class Element { Fire, Water = 7, Wood };
//     ENUM_NAMES(Element, Fire, Water, Wood)
//
//     EnumName(Element::Water)              "Water"; empty for a value without a name
//     EnumValue<Element>("WATER")           Element::Water, letter case ignored; none for other texts
//     for (Element each : EnumValues<Element>()) ...                              as listed above
//     std::array<Look, EnumCount<Element>()>                                      a row for each
//
// Any values and any number of enumerators will do. A value can have a text of its own besides:
//
//     ENUM_NAMES(Element, {Fire, "불"}, {Water, "물"}, Wood)
//     EnumText(Element::Fire)               "불"; empty for a value without one
//     EnumFromText<Element>("불")           Element::Fire; exactly that text
class EnumNames {
public:
    // `written` says for each value `Name` or `{Name, "its text"}`, separated by commas.
    EnumNames(const std::vector<int64_t>& values, std::string_view written);

    std::string_view Name(int64_t value) const;
    std::optional<int64_t> Value(std::string_view name) const;

private:
    struct Named {
        int64_t value;
        std::string_view name;
    };
    std::vector<Named> byValue_;
    std::vector<Named> byName_;
};

template <class E>
struct EnumEntry {
    constexpr EnumEntry(E value, std::string_view text = {}) : value(value), text(text) {}

    E value;
    std::string_view text;
};

template <class E>
struct EnumList {
    EnumList(std::span<const EnumEntry<E>> entries, std::string_view written)
        : entries(entries), values(Values<E>(entries)), names(Values<int64_t>(entries), written) {}

    std::span<const EnumEntry<E>> entries;
    std::vector<E> values;
    EnumNames names;

private:
    template <class T>
    static std::vector<T> Values(std::span<const EnumEntry<E>> entries) {
        std::vector<T> values;
        for (const EnumEntry<E>& entry : entries) values.push_back(static_cast<T>(entry.value));
        return values;
    }
};

// Templates, so that a file compiles only the lists that it uses.
#define ENUM_NAMES(E, ...)                                                 \
    template <std::same_as<E> Each>                                        \
    constexpr size_t CountEnumerators(Each) {                              \
        using enum E;                                                      \
        return std::initializer_list<EnumEntry<Each>>{__VA_ARGS__}.size(); \
    }                                                                      \
    template <std::same_as<E> Each>                                        \
    const EnumList<Each>& ListEnumerators(Each) {                          \
        using enum E;                                                      \
        static constexpr EnumEntry<Each> entries[] = {__VA_ARGS__};        \
        static const EnumList<Each> list(entries, #__VA_ARGS__);           \
        return list;                                                       \
    }

template <class E>
concept HasEnumNames = requires(E value) { ListEnumerators(value); };

template <class E>
std::string_view EnumName(E value) {
    return ListEnumerators(value).names.Name(static_cast<int64_t>(value));
}

template <class E>
std::optional<E> EnumValue(std::string_view name) {
    std::optional<int64_t> number = ListEnumerators(E()).names.Value(name);
    return number ? std::optional(static_cast<E>(*number)) : std::nullopt;
}

template <class E>
std::span<const E> EnumValues() {
    return ListEnumerators(E()).values;
}

// For tables with a row for each.
template <class E>
constexpr size_t EnumCount() {
    return CountEnumerators(E());
}

template <class E>
std::string_view EnumText(E value) {
    for (const EnumEntry<E>& entry : ListEnumerators(value).entries)
        if (entry.value == value) return entry.text;
    return {};
}

template <class E>
std::optional<E> EnumFromText(std::string_view text) {
    for (const EnumEntry<E>& entry : ListEnumerators(E()).entries)
        if (!text.empty() && entry.text == text) return entry.value;
    return std::nullopt;
}
