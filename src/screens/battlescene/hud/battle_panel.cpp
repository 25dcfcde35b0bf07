/*
 * Asks the player before a battle is left and keeps isAskingToLeave_ true for as long as the
 * question stands. Derived panels hear of each change through Asking and do the leaving in
 * ExitBattle. PopupPanel::current may be null and is tested before use.
 */
#include "screens/battlescene/hud/battle_panel.h"

#include <utility>

#include "battle/flow/battle_mgr_base.h"
#include "core/notices.h"
#include "core/sleep/sleep_mode.h"
#include "core/texts/text.h"
#include "engine/scene/object.h"
#include "ui/popup/popup_panel.h"

void BattlePanel::Shown() {
    _ChatButton->SetActive(PopupPanel::current && PopupPanel::current->Chat());
    SleepMode::isChangeSleepMode = true;
    upper = MeasureUpper();
}

UpperPanels BattlePanel::MeasureUpper() const {
    UpperPanels panels;
    panels.summoner = UpperPanels::Panel::Measure(*_Summoner);
    return panels;
}

void BattlePanel::OpenChatWindow() {
    if (PopupPanel::current) PopupPanel::current->OpenChat();
}

void BattlePanel::OnExitBattle() {
    const BattleMgrBase* battle = BattleMgrBase::Instance;
    if (!PopupPanel::current || (battle && battle->IsOver())) return;
    // Asking hears of changes only. Told twice, BattleUIPanel would take the meter it opened for
    // the question for one that was open before.
    if (!std::exchange(isAskingToLeave_, true)) Asking(true);
    PopupPanel::current->Show(PopupPanel::PopupType::OkCancel, DisplayText("전투 포기"), ExitQuestion(),
                              {this, &BattlePanel::Confirmed}, {this, &BattlePanel::Declined});
}

void BattlePanel::CloseExitQuestion() {
    if (!isAskingToLeave_) return;
    Declined();
    if (PopupPanel::current) PopupPanel::current->AllPopupHide();
}

void BattlePanel::TellEnd() {
    CloseExitQuestion();
    if (PopupPanel::current && PopupPanel::current->IsChatOpen())
        Notices::ShowLine(DisplayText("전투가 끝났어요."), Notices::YELLOW);
}

void BattlePanel::Declined() {
    if (std::exchange(isAskingToLeave_, false)) Asking(false);
}

void BattlePanel::Confirmed() {
    // An answer that comes after CloseExitQuestion has withdrawn the question does nothing.
    if (!isAskingToLeave_) return;
    Declined();
    ExitBattle();
}
