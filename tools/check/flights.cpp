#include "tools/check/flights.h"

#include <algorithm>
#include <cmath>

#include "battle/ground/battle_places.h"
#include "battle/look/unit_model.h"
#include "engine/layout/template.h"
#include "engine/stage/model/choreography.h"
#include "engine/text/format.h"
#include "tools/pack/plan.h"

namespace {

// From one side's corner to the opposite one.
float LongestWay() {
    constexpr float BACK = BattlePlaces::FRONT + (MapData::tileCountH - 1) * BattlePlaces::ROW;
    return std::hypot(2 * BACK, (MapData::tileCountW - 1) * BattlePlaces::COLUMN);
}

// What is left of the state after its last blow, for the state in which that is least.
float ShortestRest(const ContentPlan& plan) {
    float shortest = 1e6f;
    for (const auto& [name, place] : plan.assets) {
        if (place.asset.part != BundlePart::Text || !place.asset.source.starts_with("texts/")) continue;
        const auto moves = Choreography::Read(plan.texts.at(place.asset.source));
        if (!moves) continue;
        for (const AnimationState& state : moves->states)
            if (IsAttackState(state.name) && !state.events.empty())
                shortest = std::min(shortest, state.length - state.events.back().time);
    }
    return shortest;
}

}  // namespace

std::vector<std::string> CheckFlights(const ContentPlan& plan) {
    std::vector<std::string> faults;
    const float rest = ShortestRest(plan);
    for (const auto& [name, place] : plan.assets) {
        if (place.asset.part != BundlePart::Template) continue;
        const auto effect = Template::Read(plan.texts.at(place.asset.source), name);
        const std::string* speed =
            effect && effect->Root().tag == "EffectBase" ? effect->Root().Attribute("speed") : nullptr;
        if (speed && std::stof(*speed) * rest < LongestWay())
            faults.push_back(Format(
                "{0}: it flies for {1:F2} seconds across the board, but only {2:F2} are left after a blow",
                place.asset.source, LongestWay() / std::stof(*speed), rest));
    }
    return faults;
}
