#pragma once

#include <string>

#include "ui/options/setup_panel.h"

class Toggle;
class Widget;

namespace SetupUI {

// The rule by which equipment from a won battle is sold or donated at once. While it is off its parts can be
// seen, but not changed.
class SetupAutoSell : public SetupPanel {
public:
    void InitAutoSellSetting(bool active);
    // By the name of its toggle, such as "TIER_3". While the rule is off it goes back off.
    void SetAutoSellSetting(const std::string& optionName);

private:
    void Fill() override;
    void OnChangeToggle();
    void OnActiveAutoSell();
    void OnActiveEquip();
    void SaveAutoSellValue();

    Ref<Toggle> _AutoSell, _PetEquipItem, _SummonerEquipItem;
    Ref<Widget> _Rule;

    FIELDS_OF(SetupAutoSell, SetupPanel, _AutoSell, _PetEquipItem, _SummonerEquipItem, _Rule)
    ACTIONS(SetupAutoSell, OnChangeToggle, OnActiveAutoSell, OnActiveEquip)
};

}  // namespace SetupUI
