/*
 * Turns the current world into lines of text and compares two series of such looks. Each Look
 * gathers the lines afresh, numbers equal ones and updates two sets: what was there every time,
 * and what was there at least once. DifferenceTo then holds the first set of each side against the
 * second set of the other, so things that come and go within a series are not reported.
 */
#include "tests/journey/calls/outlook.h"

#include <map>
#include <vector>

#include "battle/units/summoner/summoner_base.h"
#include "engine/draw/screen.h"
#include "engine/scene/world.h"
#include "engine/text/format.h"
#include "engine/toolkit/toolkit.h"
#include "engine/toolkit/touch/fingers.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/growth/hatch/hatch_altar_slot.h"
#include "screens/world/zone/zone_scene.h"

namespace {

// The recursion ends above the root with an empty text, so every path starts with a slash: B below
// the root A becomes "/A/B".
std::string PathOf(const Object* object) {
    return object ? PathOf(object->Parent()) + "/" + object->Name() : "";
}

// Only the centre decides. A widget that reaches into the screen with its edge alone does not
// count, nor does one that is fully transparent.
bool IsInSight(const Widget& widget) {
    const Rect place = widget.LocalRect();
    const Vec2 centre(widget.Owner().WorldMatrix() * Vec4(place.Centre(), 0, 1));
    return widget.ShownAlpha() > 0 && Screen::World().Contains(centre);
}

std::vector<std::string> WhatIsThere() {
    const World& world = World::Current();
    std::vector<std::string> lines;
    for (const Label* label : world.FindAll<Label>())
        if (!label->Text().empty() && IsInSight(*label) && !label->Owner().GetAbove<HatchAltarSlotIng>())
            lines.push_back(PathOf(&label->Owner()) + " says " + label->Text());
    for (const Sprite* sprite : world.FindAll<Sprite>())
        if (!sprite->SpriteName().empty() && IsInSight(*sprite))
            lines.push_back(PathOf(&sprite->Owner()) + " shows " + sprite->SpriteName());
    const Fingers& fingers = Toolkit::Current().GetFingers();
    for (const TouchArea* area : world.FindAll<TouchArea>()) {
        const Vec2 centre(area->Owner().WorldMatrix() * Vec4(area->TouchRect().Centre(), 0, 1));
        // An area that something else covers at its centre is left out, because a finger there
        // would reach the other one.
        if (Screen::World().Contains(centre) && fingers.TopmostAt(centre) == &area->Owner())
            lines.push_back(PathOf(&area->Owner()) + " takes touches");
    }
    if (const auto& path = ZoneScene::current) {
        const Vec3 place = path->GetSummonerPos();
        lines.push_back(Format("The summoner stands at {0:0.0} {1:0.0}", place.x, place.z));
    }
    for (const TargetBase* unit : World::Current().FindAll<TargetBase>()) {
        const auto* summoner = dynamic_cast<const SummonerBase*>(unit);
        lines.push_back(unit->Owner().Name() + ": life " + std::to_string(unit->GetState().NOW_HP) +
                        (summoner ? ", mana " + std::to_string(summoner->GetMp()) : ""));
    }
    return lines;
}

void AddMissing(const std::set<std::string>& lines, const std::set<std::string>& others, const char* how,
                std::string& text) {
    for (const std::string& line : lines)
        if (!others.contains(line)) text += how + line;
}

}  // namespace

void Outlook::Look() {
    std::set<std::string> now;
    std::map<std::string, int> counts;
    // Equal lines are numbered, since a set would merge them. Two labels with the same path and
    // text give "(1)" and "(2)"; if one goes, only "(2)" is missing.
    for (const std::string& line : WhatIsThere()) now.insert(line + Format(" ({0})", ++counts[line]));
    // An empty sometimes_ marks the first look, which everything later is measured against.
    if (sometimes_.empty()) always_ = now;
    std::erase_if(always_, [&](const std::string& line) { return !now.contains(line); });
    // Has to come last, because merge moves the new lines out of now.
    sometimes_.merge(now);
}

std::string Outlook::DifferenceTo(const Outlook& other) const {
    std::string text;
    AddMissing(always_, other.sometimes_, "\nno longer: ", text);
    AddMissing(other.always_, sometimes_, "\nonly now:  ", text);
    return text;
}
