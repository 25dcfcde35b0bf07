#include "screens/devtools/gallery/sample_bout.h"

#include "engine/scene/object.h"
#include "engine/stage/model/model.h"
#include "engine/stage/world/particles.h"
#include "engine/tween/tween.h"

COMPONENT(SampleBout)

namespace {

constexpr float RUN = 0.45f;
constexpr float DISTANCE = 0.9f;

bool OnTheLeft(const Model& model) {
    return model.Owner().Position().x < 0;
}

}  // namespace

void SampleBout::Shown() {
    Run(Fight());
}

Task SampleBout::Fight() {
    for (;;) {
        co_await Seconds(0.6f);
        const std::vector<Model*> models = Owner().GetAllBelow<Model>();
        if (models.size() < 2) continue;
        // Sides take turns, and everybody gets one.
        turn_ += models.size() / 2 + 1;
        Model* attacker = models[turn_ % models.size()];
        Model* target = nullptr;
        for (size_t i = 1; i < models.size() && !target; ++i) {
            Model* other = models[(turn_ * 5 + i) % models.size()];
            if (OnTheLeft(*other) != OnTheLeft(*attacker)) target = other;
        }
        if (target) co_await Strike(attacker, target);
    }
}

Task SampleBout::Strike(Ref<Model> attacker, Ref<Model> target) {
    Object& fighter = attacker->Owner();
    Animator& animator = *attacker->GetAnimator();
    const Vec3 home = fighter.Position();
    const bool fromAfar = !animator.Animations()->Find("attack");
    const std::string strike = fromAfar ? "staff_attack_00" : "attack";
    if (!fromAfar) {
        const Vec3 there = target->Owner().Position();
        animator.Play("run");
        Tween(fighter)
            .MoveLocalTo(there + glm::normalize(home - there) * DISTANCE, RUN)
            .Ease(Ease::InOutCubic);
        co_await Seconds(RUN);
    }
    const AnimationState* state = animator.Animations()->Find(strike);
    animator.Play(strike);
    co_await Seconds(state->events[0].time);
    if (target) {
        target->GetAnimator()->Play("damage");
        if (auto* sparks = target->Owner().GetBelow<Particles>()) sparks->Play();
    }
    co_await Seconds(state->length - state->events[0].time);
    if (fromAfar || !attacker) co_return;
    animator.Play("run");
    Tween(fighter).MoveLocalTo(home, RUN).Ease(Ease::InOutCubic);
    co_await Seconds(RUN);
    if (attacker) animator.Play("idle");
}
