#pragma once

#include "engine/record/fields.h"
#include "engine/sound/sound_clip.h"
#include "ui/topbar/back_stack.h"

namespace DeckUI {
class DeckMain;
}

// The root of the lobby, where every window leads back to, with the windows that only the lobby has. It keeps
// the player's daily state fresh and the chat connected.
class LobbyScene : public WindowInterface {
public:
    static inline Ref<LobbyScene> current;

    void Open(bool isAddBackStep) override;
    void Close() override;

    void Created() override;
    void Started() override;

private:
    // The team of the next battle; all teams.
    void OpenDeck();
    void OpenDeckSetting();

    Ref<Object> _Town;
    Ref<DeckUI::DeckMain> _DeckMain;

    FIELDS(LobbyScene, _Town, _DeckMain)
};

// The music of a place.
class LobbyInstance : public Component {
public:
    void Started() override;

private:
    SoundRef _Bgm;

    FIELDS(LobbyInstance, _Bgm)
};
