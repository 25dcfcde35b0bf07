#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/player.h"

class Label;

// Tells below the top bar that the summoner has reached a new level, and leads to its points. What was
// reached in a battle is told after it, where there is a way to them.
class LevelUpNotice : public Component, public LevelUpNoticeSignals {
public:
    void Created() override;
    void Frame() override;
    void Destroyed() override;

private:
    void Show();
    // Before its time. Whoever had none to read it sees it again at home.
    void Leave();
    void Close();

    Ref<Object> _Card;
    Ref<Label> _Level, _Points;
    double readAt_ = 0;  // when there was time for the card on show; 0: none is
    bool isForHome_ = false;

    FIELDS(LevelUpNotice, _Card, _Level, _Points)
    ACTIONS(LevelUpNotice, Close)
};
