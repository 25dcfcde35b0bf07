#pragma once

#include <array>
#include <bit>
#include <cstdint>

#include "core/kinds.h"

// Which keys a set of stats starts with.
enum class DIC_TYPE {
    PLAYER_STATES,
    PLAYER_BASIC_STATES,
    PET_STATES,
    PET_RATES,
    PET_SKILLS_VALUE,
    PLAYER_LVUP_STATES,
    NONE
};

// Numbers by stat. Base and equipment values are in thousandths, buffs are plain. A key is there or not:
// an absent one cannot be added to, and its value reads as 0. The flag of a line of equipment says that
// its value is a percentage of the wearer's own stat.
class common_states {
public:
    using Key = Data::Abilitys;

    explicit common_states(DIC_TYPE keys = DIC_TYPE::NONE);

    bool Has(Key key) const { return keys_ >> Place(key) & 1; }
    // 0 for an absent key, with a warning.
    float GetData(Key key) const;
    uint8_t GetFlag(Key key) const { return flags_[Place(key)]; }
    // Adds the key when it is absent.
    void SetData(Key key, float value, uint8_t flag = 0);
    // False, and nothing added, when the key is absent.
    bool Grow(Key key, float value);
    // Gives every key this value.
    void ChangeEnchantValue(int value);

    // Calls `visit` with key, value and flag of each, in the order of the keys.
    template <class Visit>
    void ForEach(Visit visit) const {
        for (uint64_t rest = keys_; rest; rest &= rest - 1) {
            const int place = std::countr_zero(rest);
            visit(static_cast<Key>(place), values_[place], flags_[place]);
        }
    }

    // Key by key; the result has all keys of a summoner besides those of the two.
    friend common_states operator+(const common_states& a, const common_states& b);
    friend common_states operator-(const common_states& a, const common_states& b);

private:
    static constexpr size_t COUNT = static_cast<size_t>(Key::MAX);
    static size_t Place(Key key) {
        return static_cast<size_t>(key) < COUNT ? static_cast<size_t>(key) : COUNT;
    }

    uint64_t keys_ = 0;
    // One more than there are keys: it stands for all that is none, and is never set.
    std::array<float, COUNT + 1> values_{};
    std::array<uint8_t, COUNT + 1> flags_{};
};
