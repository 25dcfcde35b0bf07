#pragma once

#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "screens/world/lobby/lobby_scene.h"

// The buttons along the edges of the lobby, or of a map.
class LobbyMain : public Component {
public:
    void Show(LobbyScene::UIMode mode);
    void Hide() { Owner().SetActive(false); }

private:
    // From a map back to the lobby.
    void OnClickExit();

    Ref<Object> _BasicGroup, _FieldGroup;

    FIELDS(LobbyMain, _BasicGroup, _FieldGroup)
    ACTIONS(LobbyMain, OnClickExit)
};
