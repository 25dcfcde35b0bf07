/*
 * Puts a command to sleep for as long as a reason stands against it, and tells that reason when it
 * is touched.
 */
#include "screens/battlescene/hud/commands/skill_button.h"

#include <utility>

#include "core/notices.h"
#include "data/looks/look.h"
#include "engine/scene/object.h"
#include "engine/toolkit/touch/button.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/label_localize.h"

COMPONENT(SkillButton)

void SkillButton::Created() {
    // Without a text of its own the button leaves the label as it is.
    if (!text.empty()) SetName(text);
}

void SkillButton::SetName(const std::string& source) {
    _Name->SetText(source);
}

void SkillButton::SetReason(std::string reason) {
    const Color grey{0.5f, 0.5f, 0.5f, 1};
    reason_ = std::move(reason);
    if (auto* button = Owner().Get<Button>()) button->SetInteractive(reason_.empty());
    if (_Sprite) _Sprite->SetColor(reason_.empty() ? Color() : grey);
}

void SkillButton::OnTouchPress(bool down) {
    // Told on the press and not on the release, so one touch gives one notice.
    if (down && !reason_.empty()) Notices::ShowRefusal(reason_);
}

void SkillButton::SetPicture(const Look& look) {
    if (_Sprite) _Sprite->SetSprite(look.atlas, look.icon);
}
