#include "ui/options/setup_auto_sell.h"

#include "core/notices.h"
#include "core/texts/text.h"
#include "engine/toolkit/widget/widget.h"
#include "ui/options/setting_marks.h"

using Data::AppData;
using Data::GlobalData;
using SetupUI::SetupAutoSell;

COMPONENT(SetupAutoSell)

namespace {

constexpr float OFF_ALPHA = 0.5f;

enum class Setting { Type, Tier, Grade };
using Option = SetupUI::SettingOption<Setting>;

constexpr Option OPTIONS[] = {
    {"DONATE", Setting::Type, static_cast<int>(Data::AutoSellType::DONATE)},
    {"SELL", Setting::Type, static_cast<int>(Data::AutoSellType::SELL)},
    {"TIER_1", Setting::Tier, 1},
    {"TIER_2", Setting::Tier, 2},
    {"TIER_3", Setting::Tier, 3},
    {"TIER_4", Setting::Tier, 4},
    {"TIER_5", Setting::Tier, 5},
    {"TIER_6", Setting::Tier, 6},
    {"TIER_7", Setting::Tier, 7},
    {"TIER_8", Setting::Tier, 8},
    {"NORMAL", Setting::Grade, static_cast<int>(Data::Grade::NORMAL)},
    {"RARE", Setting::Grade, static_cast<int>(Data::Grade::RARE)},
    {"UNIQUE", Setting::Grade, static_cast<int>(Data::Grade::UNIQUE)},
    {"HERO", Setting::Grade, static_cast<int>(Data::Grade::HERO)},
    {"LEGEND", Setting::Grade, static_cast<int>(Data::Grade::LEGEND)},
};

AppData& Settings() {
    return GlobalData::Instance()->appData;
}

bool IsStored(const Option& option) {
    const int stored[] = {static_cast<int>(Settings().autoSellType), Settings().autoSellTier,
                          static_cast<int>(Settings().autoSellGrade)};
    return stored[static_cast<size_t>(option.setting)] == option.value;
}

void Store(const Option& option) {
    switch (option.setting) {
        case Setting::Type:
            Settings().autoSellType = static_cast<Data::AutoSellType>(option.value);
            break;
        case Setting::Tier:
            Settings().autoSellTier = option.value;
            break;
        case Setting::Grade:
            Settings().autoSellGrade = static_cast<Data::Grade>(option.value);
            break;
    }
}

void RefuseWhileOff() {
    Notices::ShowRefusal(DisplayText("자동 처분을 먼저 켜 주세요."));
}

}  // namespace

void SetupAutoSell::Fill() {
    if (!_AutoSell) return;
    _AutoSell->Set(Settings().activeAutoSell, false);
    InitAutoSellSetting(Settings().activeAutoSell);
}

void SetupAutoSell::InitAutoSellSetting(bool active) {
    if (_PetEquipItem) _PetEquipItem->Set(active && Settings().activePetEquip, false);
    if (_SummonerEquipItem) _SummonerEquipItem->Set(active && Settings().activeSummonerEquip, false);
    ShowOptions(Owner(), OPTIONS, [active](const Option& option) { return active && IsStored(option); });
    if (_Rule) _Rule->SetAlpha(active ? 1 : OFF_ALPHA);
}

void SetupAutoSell::OnChangeToggle() {
    const Toggle* toggle = Toggle::Current();
    if (toggle && toggle->IsOn()) SetAutoSellSetting(toggle->Name());
}

void SetupAutoSell::SetAutoSellSetting(const std::string& optionName) {
    if (!Settings().activeAutoSell) {
        InitAutoSellSetting(false);
        return RefuseWhileOff();
    }
    for (const Option& option : OPTIONS)
        if (option.name == optionName) Store(option);
    SaveAutoSellValue();
}

void SetupAutoSell::OnActiveAutoSell() {
    StoreMarks({{_AutoSell, &AppData::activeAutoSell}});
    InitAutoSellSetting(Settings().activeAutoSell);
}

void SetupAutoSell::OnActiveEquip() {
    if (Settings().activeAutoSell) return SaveAutoSellValue();
    InitAutoSellSetting(false);
    RefuseWhileOff();
}

// Only while the rule is on: the switches of a resting rule do not show what is stored.
void SetupAutoSell::SaveAutoSellValue() {
    StoreMarks(
        {{_PetEquipItem, &AppData::activePetEquip}, {_SummonerEquipItem, &AppData::activeSummonerEquip}});
    GlobalData::Instance()->isSaveAppData = true;
}
