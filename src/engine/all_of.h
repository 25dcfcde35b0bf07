#pragma once

#include <vector>

// Everyone of a kind who has entered this list, so that others find them. It is kept to the very end: some
// outlive static objects.
template <class T>
std::vector<T*>& AllOf() {
    static auto& all = *new std::vector<T*>;
    return all;
}
