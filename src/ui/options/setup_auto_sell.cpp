/*
 * Shows and stores the rule for automatic selling: a main switch, two equipment switches and three
 * groups of named options. One table leads from a toggle's name to its setting and value, both for
 * showing and for storing. While the main switch is off the parts are drawn as off although their
 * stored values remain. The handlers of the parts therefore check the main switch first, and
 * either store or put the page back and refuse.
 */
#include "ui/options/setup_auto_sell.h"

#include "engine/scene/object.h"
#include "engine/toolkit/widget/widget.h"
#include "ui/notices/refuse.h"
#include "ui/options/setting_marks.h"
#include "ui/pieces/button_face.h"

using Data::AppData;
using Data::GlobalData;
using SetupUI::SetupAutoSell;

COMPONENT(SetupAutoSell)

namespace {

// The values index the array in IsAutoSellStored, so both have to keep the same order.
enum class AutoSellSetting { Type, Tier, Grade };
using AutoSellOption = SetupUI::SettingOption<AutoSellSetting>;

// The names have to equal those of the toggles in the layout, letter for letter; a row without its
// toggle is simply never shown.
constexpr AutoSellOption AUTO_SELL_OPTIONS[] = {
    {"DONATE", AutoSellSetting::Type, static_cast<int>(Data::AutoSellType::DONATE)},
    {"SELL", AutoSellSetting::Type, static_cast<int>(Data::AutoSellType::SELL)},
    {"TIER_1", AutoSellSetting::Tier, 1},
    {"TIER_2", AutoSellSetting::Tier, 2},
    {"TIER_3", AutoSellSetting::Tier, 3},
    {"TIER_4", AutoSellSetting::Tier, 4},
    {"TIER_5", AutoSellSetting::Tier, 5},
    {"TIER_6", AutoSellSetting::Tier, 6},
    {"TIER_7", AutoSellSetting::Tier, 7},
    {"TIER_8", AutoSellSetting::Tier, 8},
    {"NORMAL", AutoSellSetting::Grade, static_cast<int>(Data::Grade::NORMAL)},
    {"RARE", AutoSellSetting::Grade, static_cast<int>(Data::Grade::RARE)},
    {"UNIQUE", AutoSellSetting::Grade, static_cast<int>(Data::Grade::UNIQUE)},
    {"HERO", AutoSellSetting::Grade, static_cast<int>(Data::Grade::HERO)},
    {"LEGEND", AutoSellSetting::Grade, static_cast<int>(Data::Grade::LEGEND)},
};

AppData& Settings() {
    return GlobalData::Instance()->appData;
}

bool IsAutoSellStored(const AutoSellOption& option) {
    const int stored[] = {static_cast<int>(Settings().autoSellType), Settings().autoSellTier,
                          static_cast<int>(Settings().autoSellGrade)};
    // "TIER_3" has the setting Tier, which is index 1, so its 3 is compared with autoSellTier.
    return stored[static_cast<size_t>(option.setting)] == option.value;
}

void Store(const AutoSellOption& option) {
    switch (option.setting) {
        case AutoSellSetting::Type:
            Settings().autoSellType = static_cast<Data::AutoSellType>(option.value);
            break;
        case AutoSellSetting::Tier:
            Settings().autoSellTier = option.value;
            break;
        case AutoSellSetting::Grade:
            Settings().autoSellGrade = static_cast<Data::Grade>(option.value);
            break;
    }
}

void RefuseWhileOff() {
    Refuse("자동 처분을 먼저 켜 주세요.");
}

}  // namespace

void SetupAutoSell::Fill() {
    _AutoSell->Set(Settings().activeAutoSell, false);
    InitAutoSellSetting(Settings().activeAutoSell);
}

void SetupAutoSell::InitAutoSellSetting(bool active) {
    // Only the display is forced off. A stored activePetEquip of true stays true under a resting
    // rule, and its switch shows on again when the rule is turned on.
    _PetEquipItem->Set(active && Settings().activePetEquip, false);
    _SummonerEquipItem->Set(active && Settings().activeSummonerEquip, false);
    ShowOptions(Owner(), AUTO_SELL_OPTIONS,
                [active](const AutoSellOption& option) { return active && IsAutoSellStored(option); });
    // The faces are only marked as off. A touch can still reach the handlers below, which answer
    // it with a refusal.
    for (ButtonFace* choice : _Rule->Owner().GetAllBelow<ButtonFace>(true)) choice->SetOff(!active);
}

void SetupAutoSell::OnChangeToggle() {
    const Toggle* toggle = Toggle::Current();
    // When one option replaces another, only the toggle that is now on says what to store; one
    // that went off is passed over.
    if (toggle && toggle->IsOn()) SetAutoSellSetting(toggle->Name());
}

void SetupAutoSell::SetAutoSellSetting(const std::string& optionName) {
    if (!Settings().activeAutoSell) {
        // The touched toggle has already flipped by now. Drawing the whole page as off takes it
        // back before the refusal shows.
        InitAutoSellSetting(false);
        return RefuseWhileOff();
    }
    // A name that is not in the table stores nothing here.
    for (const AutoSellOption& option : AUTO_SELL_OPTIONS)
        if (option.name == optionName) Store(option);
    // This stores the two equipment switches along with the option, which is harmless because with
    // the rule on they show their stored values.
    SaveAutoSellValue();
}

void SetupAutoSell::OnActiveAutoSell() {
    // This has to come first, because the next line reads the setting again to redraw the parts.
    StoreMarks({{_AutoSell, &AppData::activeAutoSell}});
    InitAutoSellSetting(Settings().activeAutoSell);
}

void SetupAutoSell::OnActiveEquip() {
    // As with the options, a switch touched under a resting rule has flipped already and has to be
    // drawn off again.
    if (Settings().activeAutoSell) return SaveAutoSellValue();
    InitAutoSellSetting(false);
    RefuseWhileOff();
}

// Only while the rule is on: the switches of a resting rule do not show what is stored.
void SetupAutoSell::SaveAutoSellValue() {
    StoreMarks(
        {{_PetEquipItem, &AppData::activePetEquip}, {_SummonerEquipItem, &AppData::activeSummonerEquip}});
    // Store writes straight into appData, so this flag is what asks for its change to be saved.
    GlobalData::Instance()->isSaveAppData = true;
}
