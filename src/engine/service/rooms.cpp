/*
 * Reads, merges and compares named values that may come from other players. Each type has its own
 * map, and the small templates above the methods do the same work for all four. Readers give a
 * default instead of failing, and merging limits how much can pile up.
 */
#include "engine/service/rooms.h"

#include <cmath>

namespace {

constexpr size_t MOST_VALUES = 32;  // of one type; whoever sends more means harm

template <class V>
V Value(const OrderedMap<std::string, V>& values, std::string_view key) {
    const V* value = values.Get(key);
    return value ? *value : V();
}

template <class V>
void Take(OrderedMap<std::string, V>& values, const OrderedMap<std::string, V>& changes) {
    // A known key is updated even when the map is full, a new one is then dropped without notice.
    // Nothing is ever removed: a value missing from `changes` stays.
    for (const auto& [key, value] : changes)
        if (values.contains(key) || values.size() < MOST_VALUES) values[key] = value;
}

template <class V>
bool IsSame(const OrderedMap<std::string, V>& a, const OrderedMap<std::string, V>& b) {
    // With equal sizes and unique keys it is enough to look up one side in the other. The order of
    // the entries does not count.
    if (a.size() != b.size()) return false;
    for (const auto& [key, value] : a)
        if (const V* other = b.Get(key); !other || *other != value) return false;
    return true;
}

}  // namespace

int RoomProperties::Int(std::string_view key) const {
    return Value(ints, key);
}
bool RoomProperties::Flag(std::string_view key) const {
    return Value(flags, key);
}
std::string RoomProperties::Text(std::string_view key) const {
    return Value(texts, key);
}
Vec3 RoomProperties::Place(std::string_view key) const {
    const std::vector<float>* place = places.Get(key);
    if (!place || place->size() != 3) return Vec3(0);
    const Vec3 point((*place)[0], (*place)[1], (*place)[2]);
    // One sum tests all three: a NaN or an infinity in any of them makes it not finite, and
    // opposite infinities add up to NaN. Huge values whose sum overflows also end as the origin.
    return std::isfinite(point.x + point.y + point.z) ? point : Vec3(0);
}

void RoomProperties::Merge(const RoomProperties& changes) {
    Take(ints, changes.ints);
    Take(flags, changes.flags);
    Take(texts, changes.texts);
    Take(places, changes.places);
}

bool RoomProperties::operator==(const RoomProperties& other) const {
    return IsSame(ints, other.ints) && IsSame(flags, other.flags) && IsSame(texts, other.texts) &&
           IsSame(places, other.places);
}
