#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/layout/template.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "screens/devtools/popups/sample_window.h"

class Grid;
class MoneyOkCanclePopup;
namespace BattleUI {
class BattleResultPanel;
}

// The developer's scene that opens every popup, overlay, line and toast, and the top bar in its views.
class PopupSamples : public Component {
public:
    struct Sample {
        std::string_view name;
        void (*open)(PopupSamples& samples);
    };
    static std::span<const Sample> All();
    // Its bundles must be loaded.
    static void Open();
    // The texts in one language, from the tables of the loaded bundles.
    static void SetLanguage(const std::string& code);

    void Created() override;
    void Started() override;
    void OnOpen(std::string_view name);
    void CloseAll();
    void OpenPrice(int money, int seconds);
    void OpenWindow();
    // Lost, or won with so many pets, each of which has reached so many levels.
    void OpenBattleLost();
    void OpenBattleWon(int pets, int levels);

private:
    Ref<Grid> _Buttons;
    Ref<MoneyOkCanclePopup> _Price;
    Ref<SampleWindow> _Window;
    Ref<BattleUI::BattleResultPanel> _Result;
    TemplateRef button;

    FIELDS(PopupSamples, _Buttons, _Price, _Window, _Result, button)
};
