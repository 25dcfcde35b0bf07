#pragma once

#include <string>

#include "ui/options/setup_panel.h"

namespace SetupUI {

// Sharpness and frame rate, effects, and when the game falls asleep.
class SetupGraphic : public SetupPanel {
public:
    // By the name of its toggle, such as "EFFECT_ON".
    void SetGraphicSetting(const std::string& optionName);
    // Shows what is stored, and applies it once more.
    void InitGraphicOption();

private:
    void Fill() override { InitGraphicOption(); }
    void OnChangeToggle();

    FIELDS_OF(SetupGraphic, SetupPanel)
    ACTIONS(SetupGraphic, OnChangeToggle)
};

}  // namespace SetupUI
