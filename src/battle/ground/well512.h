#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <utility>

// The battle's own source of chance: all rolls and random picks of skills. Seeded by the clock at the start;
// tests set seed and index, and then the same battle comes again.
class Well512 {
public:
    static void SetSeed(uint32_t seed);  // leaves the index as it is
    static void ResetSeed();             // from the clock

    static uint32_t Next();
    static uint32_t Next(uint32_t max) { return Next() % max; }
    // A whole number from `min` up to, but without, `max`.
    static int Next(int min, int max) {
        return min + static_cast<int>(Next() % static_cast<uint32_t>(max - min));
    }
    // True as often as the chance says, in percent; 99 and more is always.
    static bool Roll(int chance) { return Next(1, 100) <= chance; }

    template <class List>
    static void Shuffle(List& list) {
        const int count = static_cast<int>(list.size());
        for (int i = 0; i < count; ++i)
            std::swap(list[static_cast<std::size_t>(i)], list[static_cast<std::size_t>(Next(i, count))]);
    }

    static std::array<uint32_t, 16> state;
    static inline unsigned index = 0;
};
