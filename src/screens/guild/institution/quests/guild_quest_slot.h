#pragma once

#include <memory>

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/object.h"

class CellGrid;
class Edges;
class GaugeBar;
class Label;
class Sprite;
struct QuestData;

namespace GuildUI {

// A quest with its progress and rewards: a row of the guild's board, or part of a popup. Once it is done the
// row turns to paper.
class GuildQuestSlot : public Component {
public:
    using QuestRef = std::shared_ptr<QuestData>;

    void SetQuestInfo(QuestRef quest);
    Callback<void(QuestRef)> touched;
    // It has a button: for its reward, or for the way to where it is done.
    bool HasButton() const { return hasButton_; }

private:
    void LeaveRoom();
    void Touch() { touched(quest_); }
    void Go();

    QuestRef quest_;
    bool hasButton_ = false;
    Ref<Sprite> _QuestIcon;
    Ref<Label> _Title, _Content, _ProgressValue;
    Ref<GaugeBar> _ProgressBar;
    Ref<CellGrid> _QuestReward;
    Ref<Edges> _Words;  // they have the room that the rewards beside them leave
    Ref<Object> _CompleteMark, _OpenMark, _WayMark;

    FIELDS(GuildQuestSlot, OPTIONAL(_QuestIcon), _Title, _Content, _ProgressValue, _ProgressBar, _QuestReward,
           OPTIONAL(_Words), OPTIONAL(_CompleteMark), OPTIONAL(_OpenMark), OPTIONAL(_WayMark))
    ACTIONS(GuildQuestSlot, Touch, Go)
};

// Small cells with what a quest gives; a touched one tells more.
void ShowQuestRewards(CellGrid& strip, const QuestData& quest);

}  // namespace GuildUI
