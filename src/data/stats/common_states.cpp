/*
 * Keeps stat values in arrays indexed by enum value, with a 64-bit mask of the keys that are
 * present. A value is written only where its bit is set, so absent keys hold 0 and sums can run
 * over whole arrays without asking the mask.
 */
#include "data/stats/common_states.h"

#include "engine/log.h"

namespace {

using Data::Abilitys;

// Both ends are included, and a stat's enum value is its bit number, so the order of the enum
// decides what a range holds.
constexpr uint64_t Keys(Abilitys first, Abilitys last) {
    uint64_t keys = 0;
    for (int key = static_cast<int>(first); key <= static_cast<int>(last); ++key) keys |= uint64_t{1} << key;
    return keys;
}

constexpr uint64_t KeysOf(DIC_TYPE type) {
    switch (type) {
        case DIC_TYPE::PLAYER_STATES:
            return Keys(Abilitys::STR, Abilitys::SRS);
        case DIC_TYPE::PLAYER_BASIC_STATES:
            return Keys(Abilitys::STR, Abilitys::DEF);
        case DIC_TYPE::PET_STATES:
            // SRS lies outside STR to SAR, hence the second range of a single key.
            return Keys(Abilitys::STR, Abilitys::SAR) | Keys(Abilitys::SRS, Abilitys::SRS);
        case DIC_TYPE::PET_RATES:
            return Keys(Abilitys::STRJ, Abilitys::DEFJ);
        default:
            return 0;
    }
}

}  // namespace

common_states::common_states(DIC_TYPE keys) : keys_(KeysOf(keys)) {}

float common_states::GetData(Key key) const {
    if (!Has(key)) Log::Warning("Not Find State - ", EnumName(key));
    return values_[Place(key)];
}

void common_states::SetData(Key key, float value, uint8_t flag) {
    const size_t place = Place(key);
    // Keys outside the enum share the spare last place, which must stay 0 because GetData reads it
    // for them.
    if (place == COUNT) return;
    keys_ |= uint64_t{1} << place;
    values_[place] = value;
    flags_[place] = flag;
}

bool common_states::Grow(Key key, float value) {
    if (!Has(key)) return false;
    values_[Place(key)] += value;
    return true;
}

void common_states::ChangeEnchantValue(int value) {
    ForEach([&](Key key, float, uint8_t) { values_[Place(key)] = static_cast<float>(value); });
}

common_states operator+(const common_states& a, const common_states& b) {
    common_states sum(DIC_TYPE::PLAYER_STATES);
    for (size_t place = 0; place < common_states::COUNT; ++place)
        sum.values_[place] = a.values_[place] + b.values_[place];
    // A key that one side lacks counts as 0 there. Flags are not carried over: in the result they
    // are all 0.
    sum.keys_ |= a.keys_ | b.keys_;
    return sum;
}

common_states operator-(const common_states& a, const common_states& b) {
    common_states difference(DIC_TYPE::PLAYER_STATES);
    for (size_t place = 0; place < common_states::COUNT; ++place)
        difference.values_[place] = a.values_[place] - b.values_[place];
    difference.keys_ |= a.keys_ | b.keys_;
    return difference;
}
