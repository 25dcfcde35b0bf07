/*
 * Fills sixteen words from one seed and stirs them with each draw to give the battle its chance.
 * What comes next depends on the words and the index together.
 */
#include "battle/ground/well512.h"

#include <chrono>

#include "engine/time/date_time.h"

namespace {

std::array<uint32_t, 16> Spread(uint32_t seed) {
    std::array<uint32_t, 16> state;
    for (uint32_t& word : state) {
        word = seed;
        // Seed 1 gives 1, 102, 304, 708 and so on; unsigned overflow just wraps.
        seed = 2 * seed + 100;
    }
    return state;
}

// The low half of the device's date and time in steps of 100 nanoseconds.
uint32_t ClockSeed() {
    using namespace std::chrono;
    const auto part = system_clock::now().time_since_epoch() % 1s;
    const int64_t seconds = (DateTime::DeviceNow() - DateTime()).TotalSeconds();
    // The cast keeps the low 32 bits, which come round about every 429 seconds.
    return static_cast<uint32_t>(seconds * 10'000'000 + duration_cast<nanoseconds>(part).count() / 100);
}

}  // namespace

std::array<uint32_t, 16> Well512::state = Spread(ClockSeed());

void Well512::SetSeed(uint32_t seed) {
    state = Spread(seed);
}

void Well512::ResetSeed() {
    SetSeed(ClockSeed());
}

uint32_t Well512::Next() {
    uint32_t a = state[index];
    uint32_t c = state[(index + 13) % 16];
    const uint32_t b = a ^ c ^ (a << 16) ^ (c << 15);
    c = state[(index + 9) % 16];
    c ^= c >> 11;
    a = state[index] = b ^ c;
    const uint32_t d = a ^ ((a << 5) & 0xDA442D20u);
    // Adding 15 modulo 16 steps back by one without passing below 0: 0 goes to 15.
    index = (index + 15) % 16;
    a = state[index];
    return state[index] = a ^ b ^ d ^ (a << 2) ^ (b << 18) ^ (c << 28);
}
