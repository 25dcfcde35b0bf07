#pragma once

#include <string_view>

#include "engine/log.h"
#include "engine/record/enum_names.h"
#include "engine/text/trim.h"

// Enumerators by the text that the tables and the screens use for them.
namespace EnumHelper {

// Blanks around the text do not matter. A text that names nothing is logged and reads as 0.
template <class T>
T GetEnum(std::string_view text) {
    text = Trim(text);
    if (auto value = EnumFromText<T>(text)) return *value;
    Log::Error(text, " - Enum을 찾을수 없습니다.");
    return T(0);
}

// The name for a value without a text.
template <class T>
std::string_view GetDescription(T value) {
    const std::string_view text = EnumText(value);
    return text.empty() ? EnumName(value) : text;
}

}  // namespace EnumHelper
