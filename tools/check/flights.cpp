/*
 * Checks that effects which fly arrive before the attack that sends them is over. It takes the
 * worst case for all of them: the longest way across the board, and the shortest time that any
 * attack leaves after its last blow. Each layout with EffectBase as its root is then measured
 * against both.
 */
#include "tools/check/flights.h"

#include <algorithm>
#include <cmath>

#include "battle/ground/battle_places.h"
#include "battle/look/unit_model.h"
#include "engine/layout/value_text.h"
#include "engine/stage/model/choreography.h"
#include "engine/text/format.h"
#include "tools/check/layout_book.h"
#include "tools/pack/fault.h"
#include "tools/pack/plan.h"

namespace {

// From one side's corner to the opposite one.
float LongestWay() {
    // Measured from the middle to the last row, hence doubled for both sides. Between n rows or
    // columns there are n - 1 steps.
    constexpr float BACK = BattlePlaces::FRONT + (MapData::tileCountH - 1) * BattlePlaces::ROW;
    return std::hypot(2 * BACK, (MapData::tileCountW - 1) * BattlePlaces::COLUMN);
}

// What is left of the state after its last blow, for the state in which that is least.
float ShortestRest(const ContentPlan& plan) {
    // Stays this large if there is no attack with events, and then practically any speed above
    // zero will do.
    float shortest = 1e6f;
    for (const auto& [name, place] : plan.assets) {
        if (place.asset.part != BundlePart::Text || !place.asset.source.starts_with("texts/")) continue;
        const auto moves = Choreography::Read(plan.texts.at(place.asset.source));
        // Texts that are no choreography are passed over.
        if (!moves) continue;
        // The last event in the list is taken as the latest: a state of 1.2 seconds with its last
        // blow at 0.9 leaves 0.3.
        for (const AnimationState& state : moves->states)
            if (IsAttackState(state.name) && !state.events.empty())
                shortest = std::min(shortest, state.length - state.events.back().time);
    }
    return shortest;
}

}  // namespace

std::vector<std::string> CheckFlights(const ContentPlan& plan, const LayoutBook& layouts) {
    std::vector<std::string> faults;
    const float rest = ShortestRest(plan);
    for (const auto& [name, root] : layouts.Roots()) {
        if (root.node->tag != "EffectBase") continue;
        auto report = [&](const std::string& reason) {
            faults.emplace_back(ContentFault(*root.source, root.node->line, reason).what());
        };
        const std::string* end = root.node->Attribute("explosionEffect");
        if (end && !layouts.Roots().contains(*end)) report("there is no effect " + *end);
        const std::string* text = root.node->Attribute("speed");
        float speed = 0;
        // What is no number is told with all other values.
        if (!text || !ReadText(*text, speed) || speed * rest >= LongestWay()) continue;
        // Speeds of zero or less are sorted out first, so the division sees only positive ones.
        // With a way of 10 and a rest of 0.5, a speed below 20 is reported.
        report(speed <= 0 ? "it never arrives"
                          : Format("it flies for {0:F2} seconds across the board, but only {1:F2} are left "
                                   "after a blow",
                                   LongestWay() / speed, rest));
    }
    return faults;
}
