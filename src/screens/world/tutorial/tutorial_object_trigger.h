#pragma once

#include "data/tables/find_row.h"
#include "data/tables/rows/quests.h"
#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "engine/stage/ground/trigger.h"
#include "engine/toolkit/touch/touch.h"

// The ground of the meadow: a finger on it sends the summoner there, whatever stands in between.
class TutorialMap : public Component, public TouchListener {
public:
    void Created() override;
    void OnTouchPress(bool down) override;
};

// What happens when the summoner comes to a mark of the way, which leads to the next one beside it, to the
// gate or to a young creature. A creature can be met once the talk is over and nothing lies over the field,
// by a summoner who walks: one that strolls up to her while she stands has to be touched. On her way to
// something else that was touched she passes by.
class TutorialObjectTrigger : public Component, public TriggerListener, public TouchListener {
public:
    enum class ObjectType { Portal, Monster, MapMaker, MapMakerEnd };

    void SetMonster(RowRef<JsonData::TutoYoungData> young, RowRef<JsonData::TutoPetData> pet);
    const RowRef<JsonData::TutoYoungData>& Young() const { return youngData_; }

    void Frame() override;
    void Hidden() override;
    void OnTriggerEnter(Object& visitor) override;
    void OnTriggerLeave(Object& visitor) override;
    void OnTouchPress(bool down) override;

private:
    void ShowNextMark() const;

    ObjectType _ObjectType = ObjectType::Monster;

    RowRef<JsonData::TutoYoungData> youngData_;
    RowRef<JsonData::TutoPetData> petData_;
    bool isNear_ = false, isDealtWith_ = false;
    bool isWanted_ = false;  // touched from close by

    FIELDS(TutorialObjectTrigger, _ObjectType)
};
ENUM_NAMES(TutorialObjectTrigger::ObjectType, Portal, Monster, MapMaker, MapMakerEnd)
