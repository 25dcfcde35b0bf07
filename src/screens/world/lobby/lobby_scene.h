#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/layout/template.h"
#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "engine/sound/sound_clip.h"
#include "signals/world.h"
#include "ui/topbar/back_stack.h"

class LobbyMain;
class PetData;
class Town;

// The root of the lobby, where every window leads back to, and of the maps to walk on. It makes the windows
// that its scene names, out of sight, and doors lead into them (ui/menu/doors.h). It keeps the player's daily
// state fresh and the chat connected.
class LobbyScene : public WindowInterface, public LobbySceneSignals {
public:
    enum class UIMode { Basic, Field };  // the lobby with its town; a map, which has neither
    static inline Ref<LobbyScene> current;

    void Open(bool isAddBackStep) override;
    void Close() override;

    // Null when the scene has no such window.
    template <class Window>
    Window* Get() const {
        for (const Object* window : Owner().Children())
            if (auto* found = window->Get<Window>()) return found;
        return nullptr;
    }
    // Teams, see DeckMain.
    void OpenDeck(const std::string& field, const std::string& tab);
    void OpenPetInfo(const std::shared_ptr<PetData>& pet);

    UIMode Mode() const { return uiMode; }

    void Created() override;
    void Started() override;
    void Frame() override;

private:
    void RefreshDoors();
    void TellBrokenFight();

    UIMode uiMode = UIMode::Basic;
    std::vector<TemplateRef> _Windows;
    Ref<LobbyMain> _LobbyMain;
    Ref<Town> town_;

    FIELDS(LobbyScene, uiMode, _Windows, _LobbyMain)
};
ENUM_NAMES(LobbyScene::UIMode, Basic, Field)

// The music of a place.
class LobbyInstance : public Component {
public:
    void Started() override;

private:
    SoundRef _Bgm;

    FIELDS(LobbyInstance, _Bgm)
};
