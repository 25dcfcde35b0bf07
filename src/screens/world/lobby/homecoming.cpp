#include "screens/world/lobby/homecoming.h"

#include "battle/look/summoner/summoner_appearance.h"
#include "battle/look/unit_model.h"
#include "core/assets/asset_bundle_manager.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "engine/toolkit/widget/label.h"
#include "engine/tween/tween.h"
#include "screens/travel/asset_groups.h"

COMPONENT(Homecoming)

namespace {

constexpr float WAY = 2, SECONDS = 1.6f;

// Whoever has chosen no pet is met by the first one.
std::shared_ptr<PetData> Companion() {
    const Data::UserData& user = Data::UserData::Instance();
    if (std::shared_ptr<PetData> pet = user.GetRepresentPet()) return pet;
    return user._PetList.empty() ? nullptr : user._PetList.begin()->second;
}

}  // namespace

void Homecoming::Started() {
    if (_Greeting) _Greeting->SetText(DisplayTextWithUser("{user} 님, 어서 오세요!"));
    const char* summoner = SummonerLook::Body(Data::UserData::Instance().Gender);
    UnitModel* unit = _SummonerPlace ? UnitModel::Make(summoner, _SummonerPlace.get()) : nullptr;
    if (unit) {
        WalkIn(*unit, *_SummonerPlace);
        if (auto* look = unit->Owner().Get<SummonerAppearance>()) look->isMakeShot = true;
    }

    CallPet(Companion());
}

void Homecoming::Frame() {
    if (!ChangeRepresentPet.Take()) return;
    if (_PetPlace)
        for (Object* before : _PetPlace->Children()) before->Destroy();
    CallPet(Data::UserData::Instance().GetRepresentPet());
}

void Homecoming::CallPet(const std::shared_ptr<PetData>& pet) {
    petName_.clear();
    if (!pet) return;
    const AssetData model = AssetGroups::PetModel(pet->model_idx);
    petName_ = model.assetName;
    AssetBundleManager::Instance()->LoadAsset({model}, petModel_, {this, &Homecoming::StandPet}, false);
}

void Homecoming::StandPet(bool isMissing) {
    if (isMissing || !_PetPlace || petName_.empty()) return;
    if (UnitModel* unit = UnitModel::Make(petName_, _PetPlace.get())) WalkIn(*unit, *_PetPlace);
}

void Homecoming::WalkIn(UnitModel& unit, const Object& place) const {
    const float side = place.Position().x < 0 ? -1 : 1;
    unit.Owner().SetPosition({side * WAY, 0, 0});
    unit.Play("run");
    const Ref<UnitModel> walker(&unit);
    Tween(unit.Owner()).MoveLocalTo(Vec3(0), SECONDS).Ease(Ease::OutQuad).Then([walker] {
        if (walker) walker->Play("idle");
    });
}
