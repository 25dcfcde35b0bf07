#pragma once

#include <string>
#include <string_view>

// The name of a text asset, as a field of a layout: packing sees to it that the text is at hand.
struct TextName {
    std::string name;
};

template <class V>
struct FieldTraits;
template <>
struct FieldTraits<TextName> {
    static bool Read(std::string_view text, TextName& value) {
        value.name = text;
        return true;
    }
};
