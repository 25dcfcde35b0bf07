#pragma once

#include <array>

#include "data/model/progress/quest_data.h"
#include "ui/pieces/window/popup.h"

class CellGrid;
class GaugeBar;
class Label;
class ScrollView;
class Sprite;
class UILabelLocalize;

namespace AssignmentUI {

// How far an assignment or a chapter is, and what it brings.
class AssignmentReward : public Component {
public:
    // Of a chapter, or of an assignment.
    void Init(int index);

private:
    void SetRewardIcon(int rewardGroup);
    void SetRewardBtn(const QuestData& record);

    Ref<Label> rewardCount;
    Ref<GaugeBar> rewardBar;
    Ref<CellGrid> rewardIcon;
    Ref<Object> _BtnReward;
    Ref<Object> _WayBtn;             // in its place while there is a way to it,
    Ref<UILabelLocalize> _NoReward;  // and else why there is nothing to take

    FIELDS(AssignmentReward, rewardCount, rewardBar, rewardIcon, _BtnReward, OPTIONAL(_WayBtn), _NoReward)
};

// More about an assignment, locked ones too.
class AssignmentInfoPopup : public Popup {
public:
    void Open(int index);
    void RefreshPopup();

private:
    void Opened() override { RefreshPopup(); }
    void BtnGetReward();
    void Go();

    Ref<Label> _Title, _Content1, _Content2;
    Ref<Sprite> _Icon;
    Ref<ScrollView> _ContentScrollView;
    std::array<Ref<Object>, 2> _Condition;  // not achieved, achieved
    Ref<AssignmentReward> _AssignmentReward;
    int index_ = 0;

    FIELDS_OF(AssignmentInfoPopup, Popup, _Title, _Content1, _Content2, _Icon, _ContentScrollView, _Condition,
              _AssignmentReward)
    ACTIONS_OF(AssignmentInfoPopup, Popup, BtnGetReward, Go)
};

}  // namespace AssignmentUI
