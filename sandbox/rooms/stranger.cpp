#include "sandbox/rooms/stranger.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "sandbox/people.h"

namespace {

struct Person {
    PersonName name;
    int gender, hairType, hairColor, skin, weapon;
    const char* rankIcon;
};
constexpr Person PEOPLE[] = {
    {MARU, 1, 1, 3, 1, 30201001, "1"},
    {HAZEL, 0, 2, 1, 0, 30101001, "3"},
    {CHORONG, 1, 0, 2, 2, 30301001, ""},
    {BRAMBLE, 0, 1, 0, 1, 30201001, "2"},
    {{"반디", "Firefly"}, 1, 2, 2, 0, 30101001, "4"},
    {{"도토리", "Acorn"}, 0, 0, 1, 2, 30301001, ""},
    {{"여울", "Ripple"}, 1, 1, 0, 2, 30201001, "3"},
    {{"참새", "Sparrow"}, 0, 2, 3, 1, 30101001, "1"},
    {{"달래", "Clover"}, 1, 0, 1, 1, 30301001, "2"},
    {{"이끼", "Moss"}, 0, 1, 2, 0, 30201001, ""},
    {{"보리", "Barley"}, 1, 2, 3, 2, 30101001, "5"},
    {{"바위", "Pebble"}, 0, 0, 0, 2, 30301001, "1"},
};
constexpr int PETS[] = {100122, 102011, 105011, 108011, 109011, 106021, 103011};
constexpr const char* NONSENSE[] = {
    R"({"what":"event","code":1,"content":[]})",
    R"({"what":"event","code":1,"content":[-7,999999999]})",
    R"({"what":"event","code":77,"content":[1,2,3]})",
};

constexpr float SPEED = 4;   // units per second
constexpr float POLITE = 5;  // how far they keep from the company
constexpr float RANGE = 15;  // around the middle of the map
constexpr int TRIES = 20;    // to find a way that leads past nobody

// From a point to the nearest one of a straight way.
float Distance(const Vec3& point, const Vec3& from, const Vec3& to) {
    const Vec3 way = to - from;
    const float length = glm::dot(way, way);
    const float share = length > 0 ? std::clamp(glm::dot(point - from, way) / length, 0.0f, 1.0f) : 0;
    return glm::distance(point, from + way * share);
}

// How far beside the middle a place is seen, for each step of its depth, by the field's camera, which stands
// behind the company.
constexpr float CAMERA = 10;
float Aside(const Vec3& place, const Vec3& company) {
    return (place.x - company.x) / (place.z - company.z + CAMERA);
}

// Beside the way that lies ahead: in the picture also when the company walks on, and neither below its
// buttons nor before the boss.
bool IsWellSeen(const Vec3& place, const Vec3& company) {
    constexpr float ABOVE_BUTTONS = 4, BESIDE = 3, IN_SIGHT = 7;
    constexpr float PET = 1.5f;  // goes at the right hand
    const float aside = place.x - company.x;
    return place.z - company.z > ABOVE_BUTTONS && (aside > BESIDE || aside < -BESIDE - PET) &&
           std::abs(aside) < IN_SIGHT;
}

}  // namespace

Stranger::Stranger(int person, int order, std::string server)
    : person_(size_t(person)),
      server_(std::move(server)),
      dice_(uint32_t(order) * 7919 + 1),
      left_(float(order)) {}

float Stranger::Roll(float from, float to) {
    return std::uniform_real_distribution<float>(from, to)(dice_);
}

RoomPlayer Stranger::Introduce() const {
    const Person& person = PEOPLE[person_ % std::size(PEOPLE)];
    RoomPlayer player{.nickname = person.name.On(server_)};
    player.properties.ints["gender"] = person.gender;
    player.properties.ints["hairType"] = person.hairType;
    player.properties.ints["hairColor"] = person.hairColor;
    player.properties.ints["skinIdx"] = person.skin;
    player.properties.ints["weaponDataIdx"] = person.weapon;
    player.properties.ints["petModelIdx"] = PETS[person_ % std::size(PETS)];
    player.properties.texts["rankIcon"] = person.rankIcon;
    player.properties.places["position"] = {place_.x, place_.y, place_.z};
    return player;
}

Stranger::Step Stranger::Begin(Doing doing, float seconds, Step step) {
    doing_ = doing;
    left_ = seconds;
    return step;
}

std::optional<Vec3> Stranger::Place() const {
    if (doing_ == Doing::Away) return std::nullopt;
    return doing_ == Doing::Walking ? goal_ : place_;
}

Stranger::Step Stranger::Act(float seconds, const Vec3& company, std::vector<Vec3> others) {
    constexpr float PATIENCE = 1;
    others_ = std::move(others);
    left_ -= seconds;
    // They let it pass.
    if (std::exchange(company_, company) != company && doing_ == Doing::Waiting)
        left_ = std::max(left_, PATIENCE);
    if (doing_ != Doing::Walking) return left_ > 0 ? Step() : Decide(company);
    const Vec3 way = goal_ - place_;
    const float rest = glm::length(way), step = SPEED * seconds;
    const bool isThere = rest <= step || left_ <= 0;
    if (rest > 0) place_ += way * std::min(1.0f, step / rest);
    if (isThere) Begin(Doing::Waiting, Roll(3, 9), {});
    return {.kind = Step::Moves,
            .move = {.x = place_.x,
                     .y = place_.y,
                     .z = place_.z,
                     .angle = glm::degrees(std::atan2(way.x, way.z)),
                     .rest = isThere}};
}

// Names shall not lie over each other, and nobody who walks on shall soon come past. Where the map ends right
// before the company, they stand behind it, out of the picture.
std::optional<Vec3> Stranger::FindPlace(const Vec3& company) {
    constexpr int TRIES = 400;
    constexpr float APART = 0.1f, NOT_SOON = 21, OUT_OF_SIGHT = -CAMERA - 2;
    for (int i = 0; i < TRIES; ++i) {
        const float angle = Roll(0, 6.28f), distance = Roll(0, RANGE);
        const Vec3 place = Vec3(std::sin(angle), 0, std::cos(angle)) * distance;
        const float ahead = place.z - company.z;
        if (i > TRIES * 3 / 4 && ahead < OUT_OF_SIGHT) return place;
        const bool isApart = std::ranges::all_of(others_, [&](const Vec3& other) {
            return std::abs(Aside(place, company) - Aside(other, company)) > APART;
        });
        if (isApart && (ahead > NOT_SOON || i > TRIES / 2) && IsWellSeen(place, company)) return place;
    }
    return std::nullopt;
}

Stranger::Step Stranger::Decide(const Vec3& company) {
    if (doing_ == Doing::Away) {
        const auto free = FindPlace(company);
        if (!free) return Begin(Doing::Away, 1, {});
        place_ = *free;
        return Begin(Doing::Waiting, 1, {.kind = Step::Comes});
    }
    Step change{.kind = Step::Changes};
    if (doing_ == Doing::Fighting) {
        change.properties.flags["isBattle"] = false;
        return Begin(Doing::Waiting, 1, change);
    }
    switch (int(Roll(0, 20))) {
        case 19:
            return Begin(Doing::Away, Roll(5, 15), {.kind = Step::Leaves});
        case 18:
            return Begin(Doing::Waiting, 1,
                         {.kind = Step::Says, .nonsense = NONSENSE[size_t(Roll(0, std::size(NONSENSE)))]});
        case 17:
        case 16:
            change.properties.flags["isBattle"] = true;
            return Begin(Doing::Fighting, Roll(5, 12), change);
        default:
            // Whoever has come close is left alone; else no way leads past the company.
            for (int i = 0; i < TRIES; ++i) {
                goal_ = FindPlace(company).value_or(place_);
                const bool isClose = glm::distance(place_, company) < POLITE;
                if (Distance(company, isClose ? goal_ : place_, goal_) >= POLITE)
                    return Begin(Doing::Walking, 10, {});
            }
            return Begin(Doing::Waiting, 1, {});
    }
}
