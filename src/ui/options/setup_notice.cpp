/*
 * Keeps two pages of plain switches, one for messages and one for going on after lost battles. On
 * each page Marks pairs the switches with their settings and serves both showing and storing. A
 * touch stores the whole list again. The switch for all messages is worked out from three others
 * and has no setting of its own.
 */
#include "ui/options/setup_notice.h"

#include <algorithm>

#include "ui/options/setting_marks.h"

using Data::AppData;
using SetupUI::SettingMark;
using SetupUI::SetupNotice;

COMPONENT(SetupNotice)
COMPONENT(SetupBattle)

std::vector<SettingMark> SetupNotice::Marks() const {
    // The entries refer to this component's own members, so the list must not outlive it.
    return {{_NoticePush, &AppData::noticePush},
            {_EventPush, &AppData::eventPush},
            {_GamePush, &AppData::gamePush},
            {_NightPush, &AppData::nightPush}};
}

void SetupNotice::Fill() {
    // This has to come before SetAllPush, which reads the switches and not the settings.
    ShowMarks(Marks());
    SetAllPush();
}

void SetupNotice::SetAllPush() {
    const Ref<Toggle> counted[] = {_NoticePush, _EventPush, _GamePush};
    // The night switch does not count: with the other three on and night off, this is still true.
    const bool isAll = std::ranges::all_of(counted, [](const auto& mark) { return mark->IsOn(); });
    _AllPush->Set(isAll, false);
}

void SetupNotice::OnClickAllPush() {
    // The night switch keeps its state here too.
    for (const Ref<Toggle>& mark : {_NoticePush, _EventPush, _GamePush}) mark->Set(_AllPush->IsOn(), false);
    SavePushValue();
}

void SetupNotice::OnClickPush() {
    SetAllPush();
    SavePushValue();
}

void SetupNotice::SavePushValue() {
    StoreMarks(Marks());
}

std::vector<SettingMark> SetupBattle::Marks() const {
    return {{_Capture, &AppData::captureBattleRetry},
            {_Challenge, &AppData::challengeBattleRetry},
            {_Boss, &AppData::bossBattleRetry}};
}

void SetupBattle::Fill() {
    ShowMarks(Marks());
}

void SetupBattle::OnClickBattle() {
    StoreMarks(Marks());
}
