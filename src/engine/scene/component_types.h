#pragma once

#include <string_view>
#include <vector>

struct ComponentType;

// All that layouts can name, in no order.
std::vector<const ComponentType*> AllComponentTypes();

// True when some component class has an operation of that name.
bool HasAnyOperation(std::string_view name);
