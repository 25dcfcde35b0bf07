#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/player.h"

class Edges;
class Label;

// Tells in the town and on maps that the summoner has reached a new level, and leads to its points. What was
// reached in a window or a battle is told after it: there is no room for it without hiding something.
class LevelUpNotice : public Component, public LevelUpNoticeSignals {
public:
    void Created() override;
    void Frame() override;
    void Destroyed() override;

private:
    void Show(bool isOnMap);
    // Before its time: it comes back for the rest of that.
    void Leave();
    void KeepRest() const;
    void Close();
    // Whoever still means the card touches nothing behind it: its place keeps touches for a moment, which
    // begins when the player sees that the card has gone.
    void KeepTouches();

    Ref<Edges> _Place;
    Ref<Object> _Card;
    Ref<Label> _Level, _Points;
    double goesAt_ = 0;  // 0: it is not there
    double keepsUntil_ = 0;

    FIELDS(LevelUpNotice, _Place, _Card, _Level, _Points)
    ACTIONS(LevelUpNotice, Close)
};
