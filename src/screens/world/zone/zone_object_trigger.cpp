#include "screens/world/zone/zone_object_trigger.h"

#include "battle/around/zone_manager.h"
#include "engine/scene/object.h"
#include "screens/world/zone/zone.h"

COMPONENT(ZoneObjectTrigger)

using ColliderState = ZoneManager::ColliderState;

void ZoneObjectTrigger::OnTriggerEnter(Object&) {
    ZoneManager& zone = ZoneManager::Instance();
    if (zone.colState == ColliderState::Enter || zone.isNowBattle) return;
    // Only monsters stop those who do not mean them.
    const Zone* map = Owner().GetAbove<Zone>();
    if (_ObjectType != ObjectType::Monster && map && map->PassesBy(Owner().WorldPosition())) return;
    zone.colState = ColliderState::Enter;
    isMeeting_ = true;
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

void ZoneObjectTrigger::LetGo() {
    if (std::exchange(isMeeting_, false)) ZoneManager::Instance().colState = ColliderState::None;
}

void ZoneObjectTrigger::OnTouchPress(bool down) {
    Zone* map = Owner().GetAbove<Zone>();
    if (map && !down) map->WalkTo(Owner().WorldPosition());
}
