#pragma once

#include <cstdint>
#include <string_view>

// Layers say which cameras see an object. There are 32; 0 is where everything stands unless told
// otherwise. The first use of a new name gives it the next free number.
namespace Layers {

constexpr int DEFAULT = 0;

// The number of "Default", "UI", "MiniMap", ... or of a text that is a number.
int Number(std::string_view name);
// One bit for each layer of a list "Default,UI"; "All" and "None" are known, "-UI" takes one away.
uint32_t Mask(std::string_view names);

}  // namespace Layers
