#pragma once

#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/guild.h"
#include "ui/menu/menu_window.h"

class CellGrid;
class RedDot;
class ScrollView;
class UILabelLocalize;

namespace AssignmentUI {

class AssignmentInfoPopup;
class AssignmentList;
class AssignmentReward;

// A chapter in the list of chapters.
class AssignmentMenuSlot : public Component {
public:
    void Init(int chapter, bool isLock, bool hasReward);
    Callback<void(int chapter)> chosen;

    void Created() override;

private:
    std::vector<Ref<UILabelLocalize>> _Title, _Sub;  // one for each look
    Ref<Object> _LockIcon;
    Ref<RedDot> _Dot;
    int chapter_ = 0;

    FIELDS(AssignmentMenuSlot, _Title, _Sub, _LockIcon, _Dot)
};

// What there is to achieve, once each, chapter by chapter. Whoever has taken the rewards of a chapter gets
// one for the chapter, too. Rewards come by mail.
class AssignmentMain : public Component, public MenuWindow, public AssignmentMainSignals {
public:
    static constexpr int FIRST_GROUP_INDEX = 601000;

    void Open();
    void Close();

    void Enter(WindowPage) override { Open(); }
    void Created() override;
    void Shown() override;
    void Hidden() override;
    void Frame() override;

private:
    void Refresh();
    void ListenTo(Object& entry);
    void ItemTouch(int assignment);
    void ShowChapter(AssignmentMenuSlot& slot, int index);
    void OnChangeToggle(int chapter);
    void BtnGetReward();

    Ref<CellGrid> _AssignmentMenu;
    Ref<ScrollView> _ScrollView;
    Ref<AssignmentList> _AssignmentList;
    Ref<AssignmentReward> _AssignmentReward;
    Ref<AssignmentInfoPopup> _AssignmentPopup;
    std::vector<int> chapters_;
    int curAssignmentGroup_ = 0;

    FIELDS(AssignmentMain, _AssignmentMenu, _ScrollView, _AssignmentList, _AssignmentReward, _AssignmentPopup)
    ACTIONS(AssignmentMain, Close, BtnGetReward)
};

}  // namespace AssignmentUI
