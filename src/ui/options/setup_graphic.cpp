#include "ui/options/setup_graphic.h"

#include "ui/options/setting_marks.h"

using Data::AutoSleep;
using Data::GlobalData;
using Data::Quality;
using SetupUI::SetupGraphic;

COMPONENT(SetupGraphic)

namespace {

enum class Setting { Quality, AutoSleep, Effect, CameraEffect };
using Option = SetupUI::SettingOption<Setting>;

constexpr Option OPTIONS[] = {
    {"GRHAPHIC_LOW", Setting::Quality, static_cast<int>(Quality::Low)},
    {"GRHAPHIC_MEDIUM", Setting::Quality, static_cast<int>(Quality::Medium)},
    {"GRHAPHIC_HIGH", Setting::Quality, static_cast<int>(Quality::High)},
    {"GRHAPHIC_VERY_HIGH", Setting::Quality, static_cast<int>(Quality::VeryHigh)},
    {"AUTO_SLEEP_OFF", Setting::AutoSleep, static_cast<int>(AutoSleep::Off)},
    {"AUTO_SLEEP_1M", Setting::AutoSleep, static_cast<int>(AutoSleep::M1)},
    {"AUTO_SLEEP_3M", Setting::AutoSleep, static_cast<int>(AutoSleep::M3)},
    {"AUTO_SLEEP_5M", Setting::AutoSleep, static_cast<int>(AutoSleep::M5)},
    {"EFFECT_OFF", Setting::Effect, false},
    {"EFFECT_ON", Setting::Effect, true},
    {"CE_OFF", Setting::CameraEffect, false},
    {"CE_ON", Setting::CameraEffect, true},
};

bool IsStored(const Option& option) {
    const Data::AppData& settings = GlobalData::Instance()->appData;
    const int stored[] = {static_cast<int>(settings.quality), static_cast<int>(settings.autoSleep),
                          settings.isEffectShow, settings.isCameraEffect};
    return stored[static_cast<size_t>(option.setting)] == option.value;
}

void Apply(const Option& option) {
    GlobalData& global = *GlobalData::Instance();
    switch (option.setting) {
        case Setting::Quality:
            return global.ChangeQuality(static_cast<Quality>(option.value), true);
        case Setting::AutoSleep:
            return global.ChangeAutoSleep(static_cast<AutoSleep>(option.value), true);
        case Setting::Effect:
            return global.ChangeEffect(option.value);
        case Setting::CameraEffect:
            return global.ChangeCameraEffect(option.value);
    }
}

}  // namespace

void SetupGraphic::SetGraphicSetting(const std::string& optionName) {
    for (const Option& option : OPTIONS)
        if (option.name == optionName) Apply(option);
}

void SetupGraphic::InitGraphicOption() {
    for (const Option& option : OPTIONS)
        if (IsStored(option)) Apply(option);
    ShowOptions(Owner(), OPTIONS, &IsStored);
}

void SetupGraphic::OnChangeToggle() {
    const Toggle* toggle = Toggle::Current();
    if (toggle && toggle->IsOn()) SetGraphicSetting(toggle->Name());
}
