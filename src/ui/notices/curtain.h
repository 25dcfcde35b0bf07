#pragma once

#include "core/notices.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class TextureView;

// What lies over the screen while scenes change. From the start of a change it takes all touches; for the
// moment in which one scene takes the other's place it darkens.
class Curtain : public Component, public SceneCurtain {
public:
    void BlockTouches() override;
    void Close() override;
    void Open() override;

    void Created() override;
    void AfterFrame() override;
    void Destroyed() override;

private:
    void ShowShare(float share);

    Ref<Object> blocker;
    Ref<TextureView> dark;
    Ref<Object> steps;  // in the dark, when it takes long
    bool isClosing_ = false;
    float closedFor_ = 0;
    float share_ = 0;  // 1: nothing but darkness

    FIELDS(Curtain, blocker, dark, steps)
};
