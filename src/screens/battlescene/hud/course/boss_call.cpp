/*
 * Puts the boss on the screen for a fixed time and then tells the caller who waits. Show keeps the
 * callback and starts the course; its end or a touch leads to Leave, which hides the screen and
 * makes the call. Hide by itself ends the course without calling.
 */
#include "screens/battlescene/hud/course/boss_call.h"

#include <utility>

#include "battle/ground/battle_screen.h"
#include "data/model/pets/pet_data.h"
#include "engine/scene/object.h"
#include "engine/sound/cues.h"
#include "engine/stage/world/sheet.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/battlescene/stage/battle_camera.h"
#include "ui/pieces/stage/model_stage.h"

COMPONENT(BossCall)

void BossCall::Show(const PetData& boss, Callback<void()> gone) {
    // The blow and the shake come at 0.35 s, the end at 0.35 + 1.3 = 1.65 s.
    constexpr float LANDING = 0.35f, STAYS = 1.3f;  // seconds
    gone_ = std::move(gone);
    Owner().SetActive(true);
    _Name->SetText(boss.GetName());
    if (Sheet* scenery = BattleCamera::current ? BattleCamera::current->Scenery() : nullptr)
        _Evening->SetTexture(scenery->GetTexture());
    _Figure->Clear();
    if (const TemplateRef figure = Template::Find(std::to_string(boss.model_idx))) _Figure->Show(*figure);
    _Figure->SetFoot("enemy");
    PlayCue(Cue::Summon);
    course_.Stop();
    course_ = Tween(*this);
    course_
        .At(LANDING, {this,
                      [this] {
                          _Figure->Play("attack");
                          if (BattleScreen::current) BattleScreen::current->CameraShake(0.4f, 0.2f);
                      }})
        .At(LANDING + STAYS, {this, &BossCall::Leave});
}

void BossCall::Leave() {
    Hide();
    // gone_ is emptied before the call, so a callback that starts another Show does not lose the
    // new one.
    std::exchange(gone_, nullptr)();
}

void BossCall::Hide() {
    course_.Stop();
    Owner().SetActive(false);
}
