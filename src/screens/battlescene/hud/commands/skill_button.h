#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Sprite;
class UILabelLocalize;
struct Look;

// A command of the summoner: a round button with a picture on it and its name above.
class SkillButton : public Component {
public:
    // Switched off it is grey and takes no touch.
    void Enabled(bool flag);
    void SetPicture(const Look& look);
    void SetName(const std::string& source);

    void Created() override;

private:
    std::string text;
    Ref<Sprite> _Sprite;
    Ref<UILabelLocalize> _Name;

    FIELDS(SkillButton, text, _Sprite, _Name)
};
