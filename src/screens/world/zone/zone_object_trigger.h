#pragma once

#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "engine/stage/ground/trigger.h"
#include "engine/toolkit/touch/touch.h"

// What happens when the player's summoner comes to a portal, a boss, an entrance or a monster. One meeting is
// dealt with at a time; one that led to nothing can be tried again after stepping away, and so can a place
// that has appeared around the summoner: nobody meant to go there. A finger on the thing sends the summoner
// there, as the small map and a quest do, and whoever stands there already meets it, for example a boss that
// has won.
class ZoneObjectTrigger : public Component, public TriggerListener, public TouchListener {
public:
    enum class ObjectType { NextPortal, PrevPortal, Boss, Dungeon, Monster };

    void SetMonster() { _ObjectType = ObjectType::Monster; }
    // The player has looked at something else, and nobody was told who left meanwhile.
    void LookAgain();
    // The player wants to go here, and may have been here all the time.
    void BeSought();

    void OnTriggerEnter(Object& visitor) override;
    void OnTriggerLeave(Object& visitor) override;
    void OnTouchPress(bool down) override;
    void Shown() override;
    void Hidden() override;

private:
    void LetGo();
    bool HoldsSummoner() const;

    ObjectType _ObjectType = ObjectType::NextPortal;
    int potalNumber = 0;  // which of the neighbours it leads to
    bool isMeeting_ = false;
    bool hasAppearedAround_ = false;

    FIELDS(ZoneObjectTrigger, _ObjectType, potalNumber)
};
ENUM_NAMES(ZoneObjectTrigger::ObjectType, NextPortal, PrevPortal, Boss, Dungeon, Monster)
