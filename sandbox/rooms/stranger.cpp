#include "sandbox/rooms/stranger.h"

#include <cmath>

namespace {

struct Person {
    const char* name;
    int gender, hairType, hairColor, skin, weapon;
    const char* rankIcon;
};
constexpr Person PEOPLE[] = {
    {"Maru", 1, 1, 3, 1, 30201001, "1"},
    {"Hazel", 0, 2, 1, 0, 30101001, "3"},
    {"Chorong", 1, 0, 2, 2, 30301001, ""},
    {"Bramble", 0, 1, 0, 1, 30201001, "2"},
};
constexpr int PETS[] = {100122, 102011, 105011, 108011};
constexpr const char* NONSENSE[] = {
    R"({"what":"event","code":1,"content":[]})",
    R"({"what":"event","code":1,"content":[-7,999999999]})",
    R"({"what":"event","code":77,"content":[1,2,3]})",
};

constexpr float SPEED = 4;               // units per second
constexpr float NEAR = 2.5f, RANGE = 7;  // around the company
constexpr float FAR_OFF = 14;            // follows from there on

}  // namespace

Stranger::Stranger(int number) : number_(number), dice_(uint32_t(number) * 7919 + 1), left_(float(number)) {}

float Stranger::Roll(float from, float to) {
    return std::uniform_real_distribution<float>(from, to)(dice_);
}

RoomPlayer Stranger::Introduce() const {
    const Person& person = PEOPLE[size_t(number_) % std::size(PEOPLE)];
    RoomPlayer player{.nickname = person.name};
    player.properties.ints["gender"] = person.gender;
    player.properties.ints["hairType"] = person.hairType;
    player.properties.ints["hairColor"] = person.hairColor;
    player.properties.ints["skinIdx"] = person.skin;
    player.properties.ints["weaponDataIdx"] = person.weapon;
    player.properties.ints["petModelIdx"] = PETS[size_t(number_) % std::size(PETS)];
    player.properties.texts["rankIcon"] = person.rankIcon;
    player.properties.places["position"] = {place_.x, place_.y, place_.z};
    return player;
}

Stranger::Step Stranger::Begin(Doing doing, float seconds, Step step) {
    doing_ = doing;
    left_ = seconds;
    return step;
}

Stranger::Step Stranger::Act(float seconds, const Vec3& company) {
    left_ -= seconds;
    if (doing_ != Doing::Walking) return left_ > 0 ? Step() : Decide(company);
    const Vec3 way = goal_ - place_;
    const float rest = glm::length(way), step = SPEED * seconds;
    const bool isThere = rest <= step || left_ <= 0;
    if (rest > 0) place_ += way * std::min(1.0f, step / rest);
    if (isThere) Begin(Doing::Waiting, Roll(1, 4), {});
    return {.kind = Step::Moves,
            .move = {.x = place_.x,
                     .y = place_.y,
                     .z = place_.z,
                     .angle = glm::degrees(std::atan2(way.x, way.z)),
                     .rest = isThere}};
}

Stranger::Step Stranger::Decide(const Vec3& company) {
    auto around = [&] {
        const float angle = Roll(0, 6.28f), distance = Roll(NEAR, RANGE);
        return company + Vec3(std::sin(angle), 0, std::cos(angle)) * distance;
    };
    if (doing_ == Doing::Away) {
        place_ = around();
        return Begin(Doing::Waiting, 1, {.kind = Step::Comes});
    }
    Step change{.kind = Step::Changes};
    if (doing_ == Doing::Fighting) {
        change.properties.flags["isBattle"] = false;
        return Begin(Doing::Waiting, 1, change);
    }
    const int choice = glm::distance(place_, company) > FAR_OFF ? 0 : int(Roll(0, 20));
    switch (choice) {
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
            goal_ = around();
            return Begin(Doing::Walking, 10, {});
    }
}
