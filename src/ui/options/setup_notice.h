#pragma once

#include <vector>

#include "ui/options/setup_panel.h"

class Toggle;

namespace SetupUI {

struct SettingMark;

// Which messages may come from outside the game. They are only stored here.
class SetupNotice : public SetupPanel {
private:
    void Fill() override;
    // On while all but the night's are.
    void SetAllPush();
    void OnClickAllPush();
    void OnClickPush();
    void SavePushValue();
    std::vector<SettingMark> Marks() const;

    Ref<Toggle> _AllPush, _NoticePush, _EventPush, _GamePush, _NightPush;

    FIELDS_OF(SetupNotice, SetupPanel, _AllPush, _NoticePush, _EventPush, _GamePush, _NightPush)
    ACTIONS(SetupNotice, OnClickAllPush, OnClickPush)
};

}  // namespace SetupUI

// After which lost battles automatic play goes on.
class SetupBattle : public SetupUI::SetupPanel {
private:
    void Fill() override;
    void OnClickBattle();
    std::vector<SetupUI::SettingMark> Marks() const;

    Ref<Toggle> _Capture, _Challenge, _Boss;

    FIELDS_OF(SetupBattle, SetupPanel, _Capture, _Challenge, _Boss)
    ACTIONS(SetupBattle, OnClickBattle)
};
