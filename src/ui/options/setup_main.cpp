/*
 * Opens the options window and changes between its pages. The tab bar calls OpenTab, which closes
 * the pages and then opens the one that belongs to the tab. The game page fills its grid with
 * models of the first catching team.
 */
#include "ui/options/setup_main.h"

#include "data/model/user_data.h"
#include "engine/scene/world.h"
#include "ui/menu/doors.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/pieces/stage/model_stage.h"

using SetupUI::SetupGame;
using SetupUI::SetupMain;

COMPONENT(SetupMain)
COMPONENT(SetupGame)

void SetupMain::Open() {
    Owner().SetActive(true);
    _Tabs->Open<TAB_NAME>({this, &SetupMain::OpenTab});
    // The only thing on that page needs the lobby.
    _Tabs->SetShown(TAB_NAME::GAME,
                    World::Current().ActiveScene() == "Lobby" && Doors::LeadsSomewhere("TeamSetting"));
}

void SetupMain::Close() {
    Owner().SetActive(false);
}

void SetupMain::OpenTab(TAB_NAME tab) {
    CloseAllTab();
    // The order is that of TAB_NAME, whose value is the index: GRAPHIC is 2 and takes the third
    // page.
    const Ref<SetupPanel>* pages[] = {&_SetupUserInfo, &_SetupGame,   &_SetupGraphic, &_SetupAudio,
                                      &_SetupNotice,   &_SetupBattle, &_AutoSell};
    // A page that the layout lacks leaves the window without an open page.
    if (const Ref<SetupPanel>& page = *pages[static_cast<size_t>(tab)]) page->Open();
}

void SetupMain::CloseAllTab() {
    for (SetupPanel* page : Owner().GetAllBelow<SetupPanel>()) page->Close();
}

void SetupMain::ShowDeckSettingWindow() {
    Doors::Enter("TeamSetting");
}

void SetupGame::Fill() {
    const auto team = Data::UserData::Instance().TeamOf("capture", "deck1");
    // Fill runs at each opening, so without this the team would be added again every time.
    _Team->Clear();
    for (const auto& pet : team)
        if (auto* stage = _Team->Add<ModelStage>()) stage->ShowPet(*pet);
}
