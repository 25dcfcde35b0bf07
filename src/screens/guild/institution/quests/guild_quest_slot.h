#pragma once

#include <memory>
#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/object.h"

class CellGrid;
class GaugeBar;
class Label;
class Sprite;
struct QuestData;

namespace GuildUI {

// A quest with its progress and rewards: a row of the guild's board, or part of a popup. Once it is done the
// row turns to paper; texts stand in it once for each look.
class GuildQuestSlot : public Component {
public:
    using QuestRef = std::shared_ptr<QuestData>;

    void SetQuestInfo(QuestRef quest);
    Callback<void(QuestRef)> touched;
    // It has a button: for its reward, or for the way to where it is done.
    bool HasButton() const { return hasButton_; }

private:
    void Touch() { touched(quest_); }
    void Go();

    QuestRef quest_;
    bool hasButton_ = false;
    Ref<Sprite> _QuestIcon;
    std::vector<Ref<Label>> _Title, _Content;
    Ref<Label> _ProgressValue;
    Ref<GaugeBar> _ProgressBar;
    Ref<CellGrid> _QuestReward;
    Ref<Object> _CompleteMark, _OpenMark, _WayMark;

    FIELDS(GuildQuestSlot, OPTIONAL(_QuestIcon), _Title, _Content, _ProgressValue, _ProgressBar, _QuestReward,
           OPTIONAL(_CompleteMark), OPTIONAL(_OpenMark), OPTIONAL(_WayMark))
    ACTIONS(GuildQuestSlot, Touch, Go)
};

// Small cells with what a quest gives; a touched one tells more.
void ShowQuestRewards(CellGrid& strip, const QuestData& quest);

}  // namespace GuildUI
