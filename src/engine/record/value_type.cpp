/*
 * Reads whole-number map keys from text within the caller's limits, and writes them back.
 */
#include "engine/record/value_type.h"

#include <charconv>

namespace value_type {

bool ReadKey(std::string_view text, int64_t lowest, uint64_t highest, uint64_t& bits) {
    const char* end = text.data() + text.size();
    if (text.starts_with('-')) {
        int64_t number = 0;
        auto [read, error] = std::from_chars(text.data(), end, number);
        // Negative numbers travel as two's complement: "-1" sets all 64 bits, and the caller's
        // cast to int8_t gives -1 again.
        bits = static_cast<uint64_t>(number);
        return error == std::errc() && read == end && number >= lowest;
    }
    auto [read, error] = std::from_chars(text.data(), end, bits);
    return error == std::errc() && read == end && bits <= highest;
}

std::string WriteKey(int64_t key) {
    return std::to_string(key);
}

}  // namespace value_type
