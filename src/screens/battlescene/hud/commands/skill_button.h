#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/toolkit/touch/touch.h"

class Sprite;
class UILabelLocalize;
struct Look;

// A command of the summoner: a round button with a picture on it and its name on the rim.
class SkillButton : public Component, public TouchListener {
public:
    // With a reason against it (a display text) it sleeps: it is grey, and a touch only tells the reason.
    void SetReason(std::string reason);
    void SetPicture(const Look& look);
    void SetName(const std::string& source);

    void Created() override;
    void OnTouchPress(bool down) override;

private:
    std::string text, reason_;
    Ref<Sprite> _Sprite;
    Ref<UILabelLocalize> _Name;

    FIELDS(SkillButton, text, OPTIONAL(_Sprite), _Name)
};
