#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/sound/sound_clip.h"

// A place without a screen of its own: it has its music and its picture, and leads on to other scenes.
class PlainScene : public Component {
public:
    void Started() override;

private:
    void OnLobby();
    void OnTitle();
    void OnRestart();

    SoundRef bgm;
    Ref<Object> _ImageKR;
    Ref<Object> _ImageEN;

    FIELDS(PlainScene, bgm, _ImageKR, _ImageEN)
    ACTIONS(PlainScene, OnLobby, OnTitle, OnRestart)
};
