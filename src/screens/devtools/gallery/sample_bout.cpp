/*
 * Stages an endless fight between the models below its object. Started makes a fighter of each
 * model, with a gauge over its head, and Shown starts the coroutine Fight, which picks an attacker
 * and an opponent and hands them to Strike; Strike calls Hit when the blow lands. Sides are read
 * from the models' present x positions, which works because each strike is awaited and the
 * attacker is home again before the next choice.
 */
#include "screens/devtools/gallery/sample_bout.h"

#include <array>

#include "engine/scene/object.h"
#include "engine/stage/model/model.h"
#include "engine/text/format.h"
#include "engine/toolkit/touch/progress_bar.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "engine/tween/tween.h"

COMPONENT(SampleBout)

namespace {

constexpr float RUN = 0.45f;
constexpr float DISTANCE = 0.95f;
constexpr std::array BADGES = {"light", "fire", "water", "dark", "wind", "dark", "earth", "fire"};

bool IsOnTheLeft(const Model& model) {
    return model.Owner().Position().x < 0;
}

}  // namespace

void SampleBout::Started() {
    for (Model* model : Owner().GetAllBelow<Model>()) {
        Object* made = Above(*model, gauge);
        // The list's size before push_back is this fighter's index, so badges go round in order
        // and start again after eight.
        if (Object* badge = made ? made->Find("Badge") : nullptr)
            badge->Get<Sprite>()->SetSpriteName(std::string("badge_") +
                                                BADGES[fighters_.size() % BADGES.size()]);
        fighters_.push_back({model, made});
    }
}

void SampleBout::Shown() {
    Run(Fight());
}

// Returns null if the layout isn't set or the model has no "HUD" child, so callers must check the
// result.
Object* SampleBout::Above(const Model& model, const TemplateRef& layout) {
    Object* head = model.Owner().Find("HUD");
    if (!layout || !head) return nullptr;
    Object& made = Object::Instantiate(*layout, _Texts.get());
    if (auto* follow = made.Get<Follow>()) {
        follow->SetTarget(head);
        follow->Settle();
    }
    return &made;
}

Task SampleBout::Fight() {
    for (;;) {
        // The wait stands first in the loop so that the "continue" below can't spin without
        // handing back control.
        co_await Seconds(0.5f);
        const size_t count = fighters_.size();
        if (count < 2) continue;
        // Sides take turns, and everybody gets one.
        turn_ += count / 2 + 1;
        Fighter& attacker = fighters_[turn_ % count];
        for (size_t i = 1; i < count; ++i) {
            Fighter& other = fighters_[(turn_ * 5 + i) % count];
            // Strike uses both models unchecked, so a lost one has to be passed over here.
            if (!attacker.model || !other.model) continue;
            // This also rules out the attacker itself, which is on its own side.
            if (IsOnTheLeft(*other.model) == IsOnTheLeft(*attacker.model)) continue;
            co_await Strike(attacker, other);
            break;
        }
    }
}

Task SampleBout::Strike(Fighter& attacker, Fighter& target) {
    Object& fighter = attacker.model->Owner();
    Animator& animator = *attacker.model->GetAnimator();
    const Vec3 home = fighter.Position();
    // A model without an "attack" animation strikes from where it stands. It then needs
    // "staff_attack_00", and either animation needs at least one event, whose time marks the blow.
    const bool isFromAfar = !animator.Animations()->Find("attack");
    const AnimationState* strike = animator.Animations()->Find(isFromAfar ? "staff_attack_00" : "attack");
    if (!isFromAfar) {
        const Vec3 there = target.model->Owner().Position();
        animator.Play("run");
        Tween(fighter)
            .MoveLocalTo(there + glm::normalize(home - there) * DISTANCE, RUN)
            .Ease(Ease::InOutCubic);
        co_await Seconds(RUN);
    }
    animator.Play(strike->name);
    co_await Seconds(strike->events[0].time);
    Hit(target);
    // Waits for the rest of the animation: with a length of 1 s and the event at 0.4 s, the hit
    // comes after 0.4 s and this takes 0.6 s.
    co_await Seconds(strike->length - strike->events[0].time);
    if (isFromAfar) co_return;
    animator.Play("run");
    Tween(fighter).MoveLocalTo(home, RUN).Ease(Ease::InOutCubic);
    co_await Seconds(RUN);
    animator.Play("idle");
}

void SampleBout::Hit(Fighter& target) {
    target.model->GetAnimator()->Play("damage");
    // Life goes 1, 0.83, 0.66, 0.49, 0.32, 0.15 and then back to 1, so nobody drops out.
    target.life = target.life > 0.3f ? target.life - 0.17f : 1;
    if (target.gauge) target.gauge->Get<ProgressBar>()->Set(target.life);
    Object* text = Above(*target.model, number);
    if (!text) return;
    // The damage is only for show, from 900 to 1599, and has no bearing on life: turn_ 5 gives
    // 1920 % 700 = 520, so 1,420.
    text->GetBelow<Label>()->SetText(Format("{0:n0}", 900 + turn_ * 384 % 700));
    Tween(*text).Wait(1).Then([text] { text->Destroy(); });
}
