#include "screens/battlescene/hud/commands/skill_button.h"

#include "data/looks/look.h"
#include "engine/scene/object.h"
#include "engine/toolkit/touch/button.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/label_localize.h"

COMPONENT(SkillButton)

void SkillButton::Created() {
    if (!text.empty()) SetName(text);
}

void SkillButton::SetName(const std::string& source) {
    if (_Name) _Name->SetText(source);
}

void SkillButton::Enabled(bool flag) {
    const Color grey{0.5f, 0.5f, 0.5f, 1};
    if (auto* button = Owner().Get<Button>()) button->SetInteractive(flag);
    if (_Sprite) _Sprite->SetColor(flag ? Color() : grey);
}

void SkillButton::SetPicture(const Look& look) {
    if (_Sprite) _Sprite->SetSprite(look.atlas, look.icon);
}
