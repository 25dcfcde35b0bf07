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
//     ENUM_TEXTS(Element, {Fire, "불"}, {Water, "물"})
//     EnumText(Element::Fire)               "불"; empty for a value without one
//     EnumFromText<Element>("불")           Element::Fire; exactly that text
class EnumNames {
public:
    // `names` are the enumerators as written, separated by commas.
    EnumNames(std::vector<int64_t> values, std::string_view names);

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
struct EnumList {
    template <size_t N>
    EnumList(const E (&list)[N], std::string_view text) : values(list), names(Numbers(list), text) {}

    std::span<const E> values;
    EnumNames names;

private:
    static std::vector<int64_t> Numbers(std::span<const E> list) {
        std::vector<int64_t> numbers;
        for (E value : list) numbers.push_back(static_cast<int64_t>(value));
        return numbers;
    }
};

template <class E>
struct EnumTextEntry {
    E value;
    std::string_view text;
};

// Templates, so that a file compiles only the lists that it uses.
#define ENUM_NAMES(E, ...)                                      \
    template <std::same_as<E> Each>                             \
    constexpr size_t CountEnumerators(Each) {                   \
        using enum E;                                           \
        return std::initializer_list<Each>{__VA_ARGS__}.size(); \
    }                                                           \
    template <std::same_as<E> Each>                             \
    const EnumList<Each>& ListEnumerators(Each) {               \
        using enum E;                                           \
        static constexpr Each values[] = {__VA_ARGS__};         \
        static const EnumList<Each> list(values, #__VA_ARGS__); \
        return list;                                            \
    }

#define ENUM_TEXTS(E, ...)                                            \
    template <std::same_as<E> Each>                                   \
    std::span<const EnumTextEntry<Each>> ListEnumTexts(Each) {        \
        using enum E;                                                 \
        static constexpr EnumTextEntry<Each> texts[] = {__VA_ARGS__}; \
        return texts;                                                 \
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
    for (const EnumTextEntry<E>& entry : ListEnumTexts(value))
        if (entry.value == value) return entry.text;
    return {};
}

template <class E>
std::optional<E> EnumFromText(std::string_view text) {
    for (const EnumTextEntry<E>& entry : ListEnumTexts(E()))
        if (entry.text == text) return entry.value;
    return std::nullopt;
}
