/*
 * Celebrates a catch. Begin sets up the picture and starts a timed course: a flash, the creature's
 * jump, the rays, the ribbon, then Finish. A touch can call Finish earlier. Then leaves one
 * callback to run at that moment. The picture stays visible after Finish, until Leave or somebody
 * else hides it.
 */
#include "screens/battlescene/capture/catch_feast.h"

#include <algorithm>

#include "battle/look/summoner/summoner_look.h"
#include "battle/look/summoner/summoner_skin.h"
#include "battle/look/unit_model.h"
#include "core/sound/sound_manager.h"
#include "data/model/user_data.h"
#include "engine/layout/template.h"
#include "engine/scene/object.h"
#include "engine/stage/model/card.h"
#include "engine/stage/model/shadow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/notices/toast_message.h"
#include "ui/pieces/stage/model_stage.h"

COMPONENT(CatchFeast)

namespace {

constexpr float FLASH = 0.08f, CLEARING = 0.3f, JUMP = 0.35f, UNTIL_LINE = 0.3f,
                UNROLLING = 0.25f;  // seconds
constexpr float GLOW = 0.5f;        // of the flash, which nobody shall take for an empty screen
constexpr float STAYS = 1.8f, STAYS_SHORT = 1.2f;
constexpr float HIGH = 372, WIDE = 400;  // pixels that the creature may take

}  // namespace

void CatchFeast::Begin(const TextureRef& glade, const std::string& creature, const std::string& line,
                       Length length) {
    isOn_ = true;
    Owner().SetActive(true);
    ToastMessage::secret = &Owner();
    _Glade->SetTexture(glade);
    _Line->SetText(line);
    _Flash->SetAlpha(GLOW);
    StandCreature(creature);
    if (const TemplateRef body = Template::Find(SummonerLook::Body(Data::UserData::Instance().Gender))) {
        _Catcher->Show(*body);
        _Catcher->SetFoot("own");
        _Catcher->Play("win");
    }
    if (SoundManager* sounds = SoundManager::Instance()) sounds->PlaySE(_Sound);

    for (const Ref<Object>& joy : _Joys) {
        joy->SetScale(Vec3(0));
        // Counted from the start, the joys begin at 0.08 + 0.175 = 0.255 seconds, in the middle of
        // the jump, and are full at 0.605.
        Tween(*joy).Wait(FLASH + JUMP / 2).ScaleTo(1, JUMP).Ease(Ease::OutBack);
    }
    Object& ribbon = _Line->Owner();
    ribbon.SetScale({0, 1, 1});
    Tween(ribbon).Wait(FLASH + UNTIL_LINE).ScaleTo(1, UNROLLING).Ease(Ease::OutCubic);
    // Ends the course of an earlier feast, whose Finish would otherwise cut this one short.
    course_.Stop();
    // Finish comes when the ribbon is unrolled and has stayed: 0.08 + 0.3 + 0.25 + 1.8 = 2.43
    // seconds at full length, 1.83 when short.
    course_ = Tween(*this);
    course_
        .At(FLASH, {this,
                    [this] {
                        Tween(*_Flash).Value(GLOW, 0, CLEARING,
                                             [this](float alpha) { _Flash->SetAlpha(alpha); });
                        if (auto* skin = _Catcher->Owner().GetBelow<SummonerSkin>()) skin->PutWeaponAway();
                    }})
        .At(FLASH + UNTIL_LINE + UNROLLING + (length == Length::Full ? STAYS : STAYS_SHORT),
            {this, &CatchFeast::Finish});
}

void CatchFeast::StandCreature(const std::string& creature) {
    for (Object* former : _Figure->Children()) former->Destroy();
    const TemplateRef model = Template::Find(creature);
    if (!model) return;
    Object& figure = Object::Instantiate(*model, _Figure.get());
    UnitModel::Of(figure);
    if (auto* shadow = figure.Get<Shadow>()) figure.Remove(*shadow);  // it sits in the basket
    const Vec2 size = SizeOfCards(figure);
    // The smaller factor keeps the creature within both limits. Cards 400 wide and 186 high could
    // grow by 2 in height but by 1 in width, so the scale is 1.
    const float scale = std::min(HIGH / size.y, WIDE / size.x);
    figure.SetScale(Vec3(scale));
    figure.SetPosition({0, -HIGH, 0});  // in the basket
    Tween(figure).Wait(FLASH).MoveLocalTo(Vec3(0), JUMP).Ease(Ease::OutBack);
}

void CatchFeast::Then(Callback<void()> next) {
    // Holds a single callback: a second call during the feast replaces the first.
    if (!isOn_) return next();
    next_ = std::move(next);
}

void CatchFeast::Finish() {
    // After a touch the timed Finish is still to come and must not run as well.
    course_.Stop();
    isOn_ = false;
    // isOn_ and next_ are cleared before the call, so the callback may begin another feast or set
    // a new successor without losing it.
    std::exchange(next_, {})();
}

void CatchFeast::Leave() {
    constexpr float COVERED = 0.3f;
    // Waits until the other thing covers the picture, so that the battle does not show through in
    // between.
    if (Owner().ActiveSelf()) Tween(*this).Wait(COVERED).Then({this, [this] { Owner().SetActive(false); }});
}

void CatchFeast::Hidden() {
    course_.Stop();
    isOn_ = false;
    // Hidden from outside, the feast drops its successor without calling it.
    next_ = {};
}
