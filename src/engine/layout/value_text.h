#pragma once

#include <string_view>

#include "engine/record/value_type.h"

// Reads the text of an attribute into a value of any type that a field may have; false when it does not
// fit. Lists are separated by commas, enumerators named, truth is "true" or "false".
bool ReadText(std::string_view text, const ValueType& type, void* into);

template <class T>
bool ReadText(std::string_view text, T& into) {
    return ReadText(text, VALUE_TYPE<T>, &into);
}
