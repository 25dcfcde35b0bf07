#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/player.h"

class Label;

// Tells over whatever is open that the summoner has reached a new level, and leads to its points. What was
// reached in a battle is told after it, where there is a way to them; what is reached in a talk, when that
// has been heard out.
class LevelUpNotice : public Component, public LevelUpNoticeSignals {
public:
    void Frame() override;

private:
    void Show();
    void Close();

    Ref<Object> _Card;
    Ref<Label> _Level, _Points;

    FIELDS(LevelUpNotice, _Card, _Level, _Points)
    ACTIONS(LevelUpNotice, Close)
};
