#pragma once

#include <string_view>

// True when some component class has an operation of that name.
bool HasAnyOperation(std::string_view name);
