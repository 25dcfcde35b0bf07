/*
 * Shows, stores and applies the graphics options, each of them a named toggle that stands for one
 * value of one setting. Opening the page applies the stored values again through GlobalData and
 * then sets the toggles from them. A touch goes the other way: the name of the toggle finds its
 * row, and the row says which change to call with which value.
 */
#include "ui/options/setup_graphic.h"

#include "ui/options/setting_marks.h"

using Data::AutoSleep;
using Data::GlobalData;
using Data::Quality;
using SetupUI::SetupGraphic;

COMPONENT(SetupGraphic)

namespace {

// The order matters: IsGraphicStored uses these values as indexes into its array.
enum class GraphicSetting { Quality, AutoSleep, Effect, CameraEffect };
using GraphicOption = SetupUI::SettingOption<GraphicSetting>;

// The names are keys, matched letter for letter with the toggles in the layout, so a spelling can
// change only in both places together. The values of all four settings are held as int, with the
// switches as 0 and 1.
constexpr GraphicOption GRAPHIC_OPTIONS[] = {
    {"GRHAPHIC_LOW", GraphicSetting::Quality, static_cast<int>(Quality::Low)},
    {"GRHAPHIC_MEDIUM", GraphicSetting::Quality, static_cast<int>(Quality::Medium)},
    {"GRHAPHIC_HIGH", GraphicSetting::Quality, static_cast<int>(Quality::High)},
    {"GRHAPHIC_VERY_HIGH", GraphicSetting::Quality, static_cast<int>(Quality::VeryHigh)},
    {"AUTO_SLEEP_OFF", GraphicSetting::AutoSleep, static_cast<int>(AutoSleep::Off)},
    {"AUTO_SLEEP_1M", GraphicSetting::AutoSleep, static_cast<int>(AutoSleep::M1)},
    {"AUTO_SLEEP_3M", GraphicSetting::AutoSleep, static_cast<int>(AutoSleep::M3)},
    {"AUTO_SLEEP_5M", GraphicSetting::AutoSleep, static_cast<int>(AutoSleep::M5)},
    {"EFFECT_OFF", GraphicSetting::Effect, false},
    {"EFFECT_ON", GraphicSetting::Effect, true},
    {"CE_OFF", GraphicSetting::CameraEffect, false},
    {"CE_ON", GraphicSetting::CameraEffect, true},
};

bool IsGraphicStored(const GraphicOption& option) {
    const Data::AppData& settings = GlobalData::Instance()->appData;
    const int stored[] = {static_cast<int>(settings.quality), static_cast<int>(settings.autoSleep),
                          settings.isEffectShow, settings.isCameraEffect};
    // With isEffectShow true the third number is 1, so "EFFECT_ON" matches and "EFFECT_OFF" does
    // not.
    return stored[static_cast<size_t>(option.setting)] == option.value;
}

void ApplyGraphic(const GraphicOption& option) {
    GlobalData& global = *GlobalData::Instance();
    // A new setting needs a case here, a place in the array above and rows in the table.
    switch (option.setting) {
        case GraphicSetting::Quality:
            return global.ChangeQuality(static_cast<Quality>(option.value), true);
        case GraphicSetting::AutoSleep:
            return global.ChangeAutoSleep(static_cast<AutoSleep>(option.value), true);
        case GraphicSetting::Effect:
            return global.ChangeEffect(option.value);
        case GraphicSetting::CameraEffect:
            return global.ChangeCameraEffect(option.value);
    }
}

}  // namespace

void SetupGraphic::SetGraphicSetting(const std::string& optionName) {
    // A name without a row changes nothing.
    for (const GraphicOption& option : GRAPHIC_OPTIONS)
        if (option.name == optionName) ApplyGraphic(option);
}

void SetupGraphic::InitGraphicOption() {
    // A stored value that has no row is not applied, and below it leaves its toggles off.
    for (const GraphicOption& option : GRAPHIC_OPTIONS)
        if (IsGraphicStored(option)) ApplyGraphic(option);
    // IsGraphicStored reads the settings anew for each toggle, so the page shows what they hold
    // after the calls above.
    ShowOptions(Owner(), GRAPHIC_OPTIONS, &IsGraphicStored);
}

void SetupGraphic::OnChangeToggle() {
    const Toggle* toggle = Toggle::Current();
    // In a change from one option to another only the toggle that is now on counts; the one that
    // went off applies nothing.
    if (toggle && toggle->IsOn()) SetGraphicSetting(toggle->Name());
}
