#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Sprite;
struct Look;

// A command of the summoner: a round button with a picture on it and its name above.
class SkillButton : public Component {
public:
    // Switched off it is grey and takes no touch.
    void Enabled(bool flag);
    void SetPicture(const Look& look);

private:
    Ref<Sprite> _Sprite;

    FIELDS(SkillButton, _Sprite)
};
