/*
 * Gives a scene object the look and motions of a battle body. The named points, the model and the
 * animator are sought once, when the component is added, and the other methods work on those and
 * pass over what was not found. Two sizes act together: FitInto sets the owner's scale and Grow
 * the model's own growth, and the foot, the crown and the collider follow from them. A death runs
 * from TipOver through Fall to the end of the "die" state, which destroys the owner; ClearFallen
 * cuts this short with a fade.
 */
#include "battle/look/unit_model.h"

#include <algorithm>
#include <utility>

#include "battle/effects/effect_base.h"
#include "battle/effects/effect_manager.h"
#include "battle/ground/battle_places.h"
#include "core/notices.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "engine/stage/model/card.h"
#include "engine/stage/model/foot.h"
#include "engine/stage/model/model.h"
#include "engine/stage/world/collider.h"
#include "engine/stage/world/particles.h"
#include "engine/tween/tween.h"

COMPONENT(UnitModel)

namespace {

// Read on the first call and then shared by all bodies.
const MaterialRef& Ghost() {
    static const MaterialRef ghost = [] {
        MaterialRef material;
        FieldTraits<MaterialRef>::Read("ghost", material);
        return material;
    }();
    return ghost;
}

}  // namespace

// Besides the three fixed names, "_attack_" counts anywhere in the name: "x_attack_2" is an
// attack, "attack_2" is not, as it lacks the leading underscore.
bool IsAttackState(std::string_view state) {
    return state == "attack" || state == "skill01" || state == "skill02" ||
           state.find("_attack_") != state.npos;
}

UnitModel* UnitModel::Make(const std::string& name, Object* parent, bool isReported) {
    const TemplateRef source = LoadedBundles::FindTemplate(name);
    if (!source) {
        if (isReported) ReportDataError("GetAsset is null -- " + name);
        return nullptr;
    }
    return &Of(Object::Instantiate(*source, parent));
}

UnitModel& UnitModel::Of(Object& body) {
    // Looking first keeps FindParts to one run per body, so the animator gets a single Happened
    // listener.
    UnitModel* own = body.Get<UnitModel>();
    if (own) return *own;
    UnitModel& made = body.Add<UnitModel>();
    made.FindParts();
    return made;
}

void UnitModel::FindParts() {
    hud_ = Owner().Find("HUD");
    center_ = Owner().Find("Center");
    front_ = Owner().Find("Front");
    effect_ = Owner().Find("Effect");
    sparks_ = Owner().Find("SPEffect");
    model_ = Owner().GetBelow<Model>(true);
    animator_ = Owner().GetBelow<Animator>(true);
    // Kept before anything can change it, because SetGhost(false) puts this one back.
    if (model_) material_ = model_->GetMaterial();
    if (animator_) animator_->happened.Add({this, &UnitModel::Happened});
}

void UnitModel::Happened(const AnimationEvent& event) {
    if (event.name != "Landed") return;
    // Who has tipped over lies behind its place.
    const float behind = animator_->IsPlaying("die") ? Height() / 2 : 0;
    EffectManager::PlayEffect(Owner().WorldPosition() - Owner().WorldRotation() * Vec3(0, 0, behind),
                              "fx_Dust");
}

float UnitModel::GetFrontDist() const {
    // The point's z is local, so the owner's scale turns it into a distance in the world: 0.5 at
    // scale 2 gives 1.
    return front_ ? front_->Position().z * Owner().Scale().z : 0;
}

float UnitModel::Height() const {
    return model_ ? model_->Height() * Owner().Scale().y : 1;
}

void UnitModel::SetGhost(bool isGhost) {
    if (isGhost == isGhost_) return;
    isGhost_ = isGhost;
    if (model_) model_->SetMaterial(isGhost ? Ghost() : material_);
}

void UnitModel::FitInto(const Vec2& most, float aboveHead) {
    // Its cards face the camera, its points do not: they stand higher to be seen at the same height.
    constexpr float SEEN_FROM_ABOVE = BattlePlaces::Room::SEEN_FROM_ABOVE;
    // The room is used as a scale itself. Cards of 2 by 4 with 3 by 2 allowed give 1.5 and 0.5, so
    // a body at scale 1 shrinks to 0.5. The present scale takes part in the minimum, so a small
    // body is never enlarged.
    const Vec2 size = SizeOfCards(Owner(), false), room = most / size;
    const float scale = std::min({Owner().Scale().x, room.x, room.y});
    Owner().SetScale(Vec3(scale));
    // Each call multiplies the present positions, so a second call on the same body would raise
    // the points again.
    for (const Ref<Object>& point : {center_, front_, effect_})
        if (point) point->SetPosition(point->Position() * Vec3(1, SEEN_FROM_ABOVE, 1));
    // The position is local and gets scaled with the owner, so the gap is divided by the scale
    // first: 0.2 above the head at scale 0.5 becomes 0.4 here.
    if (hud_) hud_->SetPosition({0, (size.y + aboveHead / scale) * SEEN_FROM_ABOVE, 0});
}

void UnitModel::StandOn(const std::string& foot, float width) {
    // An existing foot is shown anew rather than doubled. The width is divided by the owner's
    // present scale, so FitInto has to come before this: a width of 3 at scale 0.5 is passed as 6.
    Foot* own = Owner().Get<Foot>();
    (own ? *own : Owner().Add<Foot>()).Show("foot_" + foot, width / Owner().Scale().x);
}

void UnitModel::Grow(float growth) {
    // The collider already carries the former growth, so it gets only the ratio: from 1.5 to 3 it
    // is multiplied by 2.
    const float change = growth / Growth();
    if (!model_ || change == 1) return;
    model_->SetGrowth(growth);
    // The HUD point is not moved by growing, so the crown takes the full growth from it and not
    // the ratio.
    if (crown_) crown_->SetPosition(GetHudPos().Position() * growth);
    if (Collider* body = Owner().GetBelow<Collider>(true))
        body->SetBox(body->Center() * change, body->Size() * change);
}

float UnitModel::Growth() const {
    return model_ ? model_->Growth() : 1;
}

Vec3 UnitModel::AsSeen(const Vec3& point) const {
    // With a growth above 1 the mix goes on past the point: at growth 2, a point 3 above the
    // owner's place is seen 6 above it.
    return glm::mix(Owner().WorldPosition(), point, Growth());
}

Object& UnitModel::GetCrown() {
    // Made on first demand and placed for the growth of that moment; Grow moves it from then on.
    // Without a HUD point none is made, and the owner stands in.
    if (!crown_ && hud_) {
        crown_ = &Object::Make("Crown", &Owner());
        crown_->SetPosition(hud_->Position() * Growth());
    }
    return Point(crown_);
}

void UnitModel::ComeOut(float ground, float after) {
    if (model_) model_->SetGround(ground);
    if (after <= 0) {
        Play("appear");
        return;
    }
    // Hidden during the wait; the alpha returns afterwards even if "appear" is not played.
    SetAlpha(0);
    Tween(*this).Wait(after).Then({this, [this] {
                                       SetAlpha(1);
                                       // It may have begun to do something.
                                       if (animator_ && animator_->Waiting().empty() &&
                                           animator_->IsPlaying("idle"))
                                           Play("appear");
                                   }});
}

void UnitModel::EndWayIn(float seconds) {
    if (model_) model_->EndWayIn(seconds);
}

void UnitModel::TipOver() {
    // Only the first call acts, so the listener below is added once and a second blow does not
    // start "die" again.
    if (std::exchange(isDown_, true)) return;
    SetTouchable(false);
    SetGhost(false);
    if (!animator_ || !animator_->Play("die")) return;
    // isFallen_ is read when the state ends, so Fall may still come while the body is tipping
    // over.
    animator_->left.Add({this, [this](const std::string& state) {
                             if (state != "die") return;
                             animator_->SetEnabled(false);  // it does not stand up again
                             if (isFallen_) Owner().Destroy();
                         }});
}

void UnitModel::Fall() {
    TipOver();
    isFallen_ = true;
    // While "die" is running, the listener from TipOver destroys the owner. In all other cases,
    // such as a body without that state or one that already lies, no end will be reported and it
    // has to go now.
    if (!animator_ || !animator_->IsRunning() || !animator_->IsPlaying("die")) Owner().Destroy();
}

void UnitModel::SetAlpha(float alpha) {
    if (model_) model_->SetColor({1, 1, 1, alpha});
    if (Foot* foot = Owner().Get<Foot>()) foot->SetAlpha(alpha);
}

float UnitModel::ClearFallen() {
    constexpr float LANDED = 0.4f, FADES = 0.15f;
    float longest = 0;
    for (UnitModel* body : World::Current().FindAll<UnitModel>()) {
        if (!body->isFallen_ || !body->animator_) continue;
        // What is left until 0.4 seconds into the animation, but at least the time of the fade. At
        // 0.1 seconds that is 0.3: wait 0.15, then fade for 0.15. At 0.5 seconds it is 0.15, and
        // the fade begins at once.
        const float seconds = std::max(LANDED - body->animator_->Seconds(), FADES);
        longest = std::max(longest, seconds);
        // A body that is already fading still counts for the returned time, but gets no second
        // tween.
        if (std::exchange(body->isClearing_, true)) continue;
        Tween(*body)
            .Wait(seconds - FADES)
            .Value(1, 0, FADES, [body](float alpha) { body->SetAlpha(alpha); })
            .Then({body, [body] { body->Owner().Destroy(); }});
    }
    return longest;
}

void UnitModel::SetTouchable(bool isTouchable) {
    if (Collider* body = Owner().GetBelow<Collider>(true)) body->SetEnabled(isTouchable);
}

void UnitModel::ShowSPEffect(bool isShown) {
    if (!sparks_) return;
    sparks_->SetActive(isShown);
    if (Particles* sparks = sparks_->GetBelow<Particles>()) isShown ? sparks->Play() : sparks->Stop();
}

bool UnitModel::Play(std::string_view state) {
    return animator_ && animator_->PlayNext(state);
}

void UnitModel::Flinch() {
    // An attack must not be cut off, since the unit waits for its end; a state already requested
    // would be replaced, as the last request wins.
    if (animator_ && !isDown_ && animator_->Waiting().empty() && !IsPlayingAttack())
        animator_->PlayNext("damage");
}

bool UnitModel::IsPlayingAttack() const {
    return animator_ && IsAttackState(animator_->Current());
}
