#include "battle/look/unit_model.h"

#include "core/notices.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/scene/object.h"
#include "engine/stage/model/foot.h"
#include "engine/stage/model/model.h"
#include "engine/stage/world/collider.h"
#include "engine/stage/world/particles.h"

COMPONENT(UnitModel)

namespace {

const MaterialRef& Ghost() {
    static const MaterialRef ghost = [] {
        MaterialRef material;
        FieldTraits<MaterialRef>::Read("ghost", material);
        return material;
    }();
    return ghost;
}

}  // namespace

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
    UnitModel* own = body.Get<UnitModel>();
    return own ? *own : body.Add<UnitModel>();
}

void UnitModel::Created() {
    hud_ = Owner().Find("HUD");
    center_ = Owner().Find("Center");
    front_ = Owner().Find("Front");
    effect_ = Owner().Find("Effect");
    sparks_ = Owner().Find("SPEffect");
    model_ = Owner().GetBelow<Model>(true);
    animator_ = Owner().GetBelow<Animator>(true);
    if (model_) material_ = model_->GetMaterial();
}

float UnitModel::GetFrontDist() const {
    return front_ ? front_->Position().z : 0;
}

void UnitModel::SetGhost(bool isGhost) {
    if (isGhost == isGhost_) return;
    isGhost_ = isGhost;
    if (model_) model_->SetMaterial(isGhost ? Ghost() : material_);
}

void UnitModel::StandOn(const std::string& foot) {
    Foot* own = Owner().Get<Foot>();
    (own ? *own : Owner().Add<Foot>()).Show("foot_" + foot);
}

void UnitModel::Fall() {
    SetTouchable(false);
    SetGhost(false);
    if (!animator_ || !animator_->Play("die")) return Owner().Destroy();
    animator_->left.Add({this, [this](const std::string& state) {
                             if (state == "die") Owner().Destroy();
                         }});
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
    if (animator_ && animator_->Waiting().empty() && !IsPlayingAttack()) animator_->PlayNext("damage");
}

bool UnitModel::IsPlayingAttack() const {
    return animator_ && IsAttackState(animator_->Current());
}
