#include "screens/battlescene/hud/battle_panel.h"

#include <utility>

#include "core/sleep/sleep_mode.h"
#include "core/texts/text.h"
#include "ui/pieces/window/on_off.h"
#include "ui/popup/popup_panel.h"

void BattlePanel::Shown() {
    SetShown(_ChatButton, PopupPanel::current && PopupPanel::current->HasChat());
    SleepMode::isChangeSleepMode = true;
}

void BattlePanel::OpenChatWindow() {
    if (PopupPanel::current) PopupPanel::current->OpenChat();
}

void BattlePanel::OnExitBattle() {
    if (!PopupPanel::current) return;
    isAskingToLeave_ = true;
    PopupPanel::current->Show(PopupPanel::PopupType::OkCancel, DisplayText("전투 포기"), ExitQuestion(),
                              {this, &BattlePanel::Confirmed});
}

void BattlePanel::CloseExitQuestion() {
    if (std::exchange(isAskingToLeave_, false) && PopupPanel::current) PopupPanel::current->AllPopupHide();
}

void BattlePanel::Confirmed() {
    if (std::exchange(isAskingToLeave_, false)) ExitBattle();
}
