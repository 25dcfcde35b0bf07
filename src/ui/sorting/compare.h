#pragma once

// Below 0 when `a` comes first, above 0 when `b` does.
template <class T>
int Compare(const T& a, const T& b) {
    return (b < a) - (a < b);
}
