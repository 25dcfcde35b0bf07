#pragma once

#include "engine/record/enum_names.h"
#include "ui/menu/menu_window.h"
#include "ui/options/setup_panel.h"

class CellGrid;
class TabBar;

namespace SetupUI {

enum class TAB_NAME { USERINFO, GAME, GRAPHIC, AUDIO, NOTICE, BATTLE, AUTOSELL };
ENUM_NAMES(TAB_NAME, {USERINFO, "계정"}, {GAME, "게임"}, {GRAPHIC, "그래픽"}, {AUDIO, "소리"},
           {NOTICE, "알림"}, {BATTLE, "전투"}, {AUTOSELL, "자동 처분"})

// The options: a window over everything, with a page for each tab. It always opens on the first one.
class SetupMain : public Component, public MenuWindow {
public:
    void Open();
    void Close();
    void OpenTab(TAB_NAME tab);
    void CloseAllTab();

    void Enter(WindowPage) override { Open(); }

private:
    void ShowDeckSettingWindow();

    Ref<TabBar> _Tabs;
    Ref<SetupPanel> _SetupUserInfo, _SetupGame, _SetupGraphic, _SetupAudio, _SetupNotice, _SetupBattle,
        _AutoSell;

    FIELDS(SetupMain, _Tabs, _SetupUserInfo, _SetupGame, _SetupGraphic, _SetupAudio, _SetupNotice,
           _SetupBattle, _AutoSell)
    ACTIONS(SetupMain, Close, ShowDeckSettingWindow)
};

// What belongs to playing: the team that goes catching, and the way to it.
class SetupGame : public SetupPanel {
    void Fill() override;

    Ref<CellGrid> _Team;

    FIELDS_OF(SetupGame, SetupPanel, _Team)
};

}  // namespace SetupUI
