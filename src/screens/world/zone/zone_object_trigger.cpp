#include "screens/world/zone/zone_object_trigger.h"

#include "battle/around/zone_manager.h"
#include "battle/look/unit_model.h"
#include "engine/scene/object.h"
#include "screens/world/zone/zone.h"

COMPONENT(ZoneObjectTrigger)

using ColliderState = ZoneManager::ColliderState;

void ZoneObjectTrigger::Shown() {
    hasAppearedAround_ = HoldsSummoner();
}

bool ZoneObjectTrigger::HoldsSummoner() const {
    const Zone* map = Owner().GetAbove<Zone>();
    const UnitModel* summoner = map ? map->GetSummoner() : nullptr;
    const Visitor* visitor = summoner ? summoner->Owner().Get<Visitor>() : nullptr;
    const Trigger* place = Owner().Get<Trigger>();
    return visitor && place && place->Holds(*visitor);
}

void ZoneObjectTrigger::OnTriggerEnter(Object&) {
    ZoneManager& zone = ZoneManager::Instance();
    const bool wasThereFirst = std::exchange(hasAppearedAround_, false);
    if (zone.colState == ColliderState::Enter || zone.isNowBattle) return;
    // Only monsters stop those who do not mean them, unless these mean a boss or a way out.
    const Zone* map = Owner().GetAbove<Zone>();
    const bool letsPass = _ObjectType != ObjectType::Monster || (map && map->IsPassing());
    if (letsPass && map && map->PassesBy(Owner().WorldPosition())) return;
    zone.colState = ColliderState::Enter;
    isMeeting_ = true;
    if (wasThereFirst) return;
    switch (_ObjectType) {
        case ObjectType::NextPortal:
            return zone.NextZone(potalNumber);
        case ObjectType::PrevPortal:
            return zone.PrevZone(potalNumber);
        case ObjectType::Boss:
            zone.CheckBossBattle();
            return;
        case ObjectType::Dungeon:
            return zone.OpenBossDungeon();
        case ObjectType::Monster:
            // Its battle takes it away, whatever comes of that.
            if (zone.CheckFieldBattle()) Owner().Destroy();
    }
}

void ZoneObjectTrigger::OnTriggerLeave(Object&) {
    LetGo();
}

// Nobody leaves what is no longer there. But when a battle hides the whole map, whoever stood here before it
// still does so afterwards, and has to step away first.
void ZoneObjectTrigger::Hidden() {
    const Zone* map = Owner().GetAbove<Zone>();
    if (map && map->Owner().IsShown()) LetGo();
}

void ZoneObjectTrigger::LookAgain() {
    if (!HoldsSummoner()) LetGo();
}

void ZoneObjectTrigger::LetGo() {
    if (std::exchange(isMeeting_, false)) ZoneManager::Instance().colState = ColliderState::None;
}

void ZoneObjectTrigger::OnTouchPress(bool down) {
    Zone* map = Owner().GetAbove<Zone>();
    if (!map || down || !Touch::Current().isLifted) return;
    map->FollowFinger(Owner().WorldPosition(), _ObjectType != ObjectType::Monster);
    BeSought();
}

void ZoneObjectTrigger::BeSought() {
    if (!HoldsSummoner()) return;
    hasAppearedAround_ = false;
    Owner().GetAbove<Zone>()->MeetAnew();
}
