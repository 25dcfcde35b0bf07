#pragma once

#include <functional>

namespace Tour {

// Takes a picture by that name as soon as the object is in sight; in the second form after so many more
// seconds.
using Look = std::function<void(const char* object, const char* name)>;
using LookAfter = std::function<void(const char* object, const char* name, double toSettle)>;
constexpr double SOON = 0.6;  // a window has opened

}  // namespace Tour
