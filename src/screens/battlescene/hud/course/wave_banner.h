#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"

class ComponentTween;
class Label;

// A word across the screen that comes and goes. The battle waits for it.
class WaveBanner : public Component {
public:
    // `gone` is called once the word has left again; the next word takes the place of one that is still
    // there.
    void Show(const std::string& text, Callback<void()> gone);
    void Hide();

    void Created() override;

private:
    void TweenFinish();
    void Leave();

    Ref<ComponentTween> _WaveTween;
    Ref<Label> _WaveText;
    Callback<void()> gone_;

    FIELDS(WaveBanner, _WaveTween, _WaveText)
};
