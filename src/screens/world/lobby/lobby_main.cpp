#include "screens/world/lobby/lobby_main.h"

#include "core/res_mgr.h"
#include "ui/pieces/window/shown.h"

COMPONENT(LobbyMain)

void LobbyMain::Show(LobbyScene::UIMode mode) {
    Owner().SetActive(true);
    ShowPair({_BasicGroup, _FieldGroup}, mode == LobbyScene::UIMode::Basic);
}

void LobbyMain::OnClickExit() {
    ResMgr::LoadLobby();
}
