#pragma once

#include <algorithm>
#include <cstddef>
#include <vector>

// Long lists are sent in pages of ten, counted from 1; page 0 is the first one too.
template <class T>
struct Page {
    Page(const std::vector<T>& all, int page) {
        const size_t first = std::min(all.size(), SIZE * static_cast<size_t>(std::max(page - 1, 0)));
        const size_t last = std::min(all.size(), first + SIZE);
        entries.assign(all.begin() + static_cast<std::ptrdiff_t>(first),
                       all.begin() + static_cast<std::ptrdiff_t>(last));
        isLast = last == all.size();
    }

    std::vector<T> entries;
    bool isLast;

private:
    static constexpr size_t SIZE = 10;
};
