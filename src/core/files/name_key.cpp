#include "core/files/name_key.h"

#include <cstdint>

std::string NameKey(std::string_view name) {
    uint32_t hash = 0;
    for (unsigned char byte : name) hash = hash * 31 + byte;
    return std::to_string(static_cast<int32_t>(hash));
}
