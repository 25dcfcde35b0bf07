/*
 * Scatters copies of a template over the ground by drawing places at random and refusing those
 * that are not free. Plant first gathers the papers, triggers and cards of the whole scene, then
 * draws with dice seeded from a field. Each copy joins the taken places at once, so later ones
 * keep their distance from it.
 */
#include "engine/stage/world/planting.h"

#include <algorithm>
#include <cmath>
#include <random>

#include "engine/scene/object.h"
#include "engine/stage/ground/trigger.h"
#include "engine/stage/model/card.h"
#include "engine/stage/world/ground_paper.h"

COMPONENT(Planting)

namespace {

Vec2 PlaceOf(const Component& thing) {
    const Vec3 place = thing.Owner().WorldPosition();
    return {place.x, place.z};
}

// Whether something there, half as wide as `room`, would hide or block the trigger, or whoever waits on it.
bool Hides(const Trigger& trigger, Vec2 place, float room) {
    constexpr float BEHIND = 2, BEFORE = 7;
    const Vec2 way = place - PlaceOf(trigger);
    // From 7 before the trigger to 2 behind it. A trigger 2 wide with room 1 keeps free what is
    // less than 2 to either side.
    return std::abs(way.x) < trigger.size.x / 2 + room && way.y > -BEFORE && way.y < BEHIND;
}

}  // namespace

int Planting::Plant() {
    if (!plant || sprites.empty()) return 0;
    const Object& map = Owner().Topmost();
    const std::vector<GroundPaper*> papers = GroundPaper::Around(map);
    const std::vector<Trigger*> triggers = map.GetAllBelow<Trigger>(true);
    std::vector<Vec2> taken;
    for (const Card* card : map.GetAllBelow<Card>(true)) taken.push_back(PlaceOf(*card));

    std::vector<std::pair<Vec2, Vec2>> edge;
    for (GroundPaper* paper : papers)
        if (!along.empty() && paper->Owner().Name() == along) edge = paper->Outline();
    // A name that no paper bears plants nothing, instead of falling back to the ring.
    if (!along.empty() && edge.empty()) return 0;

    std::mt19937 dice(static_cast<unsigned>(seed));
    auto draw = [&dice](float low, float high) { return low + (high - low) * float(dice() % 10000) / 10000; };
    const Vec2 middle = PlaceOf(*this);
    auto find = [&] {
        if (!edge.empty()) {
            const auto& [point, out] = edge[dice() % edge.size()];
            // With apart 0.8 this lies 0.27 to 0.8 outside the edge; along a bare paper, KeepsBare
            // refuses what is nearer than 0.5.
            return point + out * draw(apart / 3, apart);
        }
        // The root makes the places even by area: from 0 to 16, half of them lie beyond 11.3.
        const float angle = draw(0, 2 * 3.14159265f), way = std::sqrt(draw(from * from, to * to));
        return middle + Vec2(std::cos(angle), std::sin(angle)) * way;
    };
    auto isFree = [&](Vec2 place) {
        return place.y >= front &&
               std::ranges::none_of(taken, [&](Vec2 each) { return glm::distance(each, place) < apart; }) &&
               std::ranges::none_of(triggers,
                                    [&](const Trigger* each) { return Hides(*each, place, apart); }) &&
               std::ranges::none_of(papers, [&](GroundPaper* each) { return each->KeepsBare(place); });
    };
    constexpr int TRIES = 12;  // for each
    int left = count;
    // The tries are shared: 50 plants have 600 together, so a crowded ground ends the loop with
    // fewer plants.
    for (int tries = count * TRIES; left > 0 && tries > 0; --tries) {
        const Vec2 place = find();
        // Size and sprite are drawn before the check, so a refused place uses up as many dice as a
        // taken one and does not shift the places drawn after it.
        const float scale = size * draw(1 - vary, 1 + vary);
        const std::string& sprite = sprites[dice() % sprites.size()];
        if (!isFree(place)) continue;
        Object& thing = Object::Instantiate(*plant, &Owner());
        thing.SetWorldPosition({place.x, 0, place.y});
        thing.SetScale(Vec3(scale));
        thing.Get<Card>()->SetSprite(sprite);
        taken.push_back(place);
        --left;
    }
    return count - left;
}
