#include "screens/world/lobby/town.h"

#include "battle/look/summoner/summoner_appearance.h"
#include "core/assets/asset_bundle_manager.h"
#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "engine/draw/screen.h"
#include "engine/scene/world.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/panel_content.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/screen_hooks.h"

COMPONENT(Town)
COMPONENT(EdgeSign)

using Data::GlobalData;
using Data::UserData;

// Whatever is touched in the town moves it when it is pushed.
void Town::Created() {
    for (TouchArea* area : Owner().GetAllBelow<TouchArea>(true))
        if (!area->Owner().Get<ScrollView>() && !area->Owner().Get<ModelStage>())
            area->Owner().Add<DragScroll>().SetScrollView(_TownMap.get());
}

void Town::Started() {
    for (const Ref<ModelStage>& figure : {_Summoner, _Pet}) figure->SetFoot("");  // they stand on the square
    SetRepresentPet();
    summonerPlace_ = _SummonerModel->Position();
    const char* name = SummonerLook::Body(UserData::Instance().Gender);
    if (const TemplateRef model = AssetBundleManager::Instance()->GetAsset<Template>(name))
        _Summoner->Show(*model);
    if (auto* look = _Summoner->Get<SummonerAppearance>()) look->isMakeShot = true;
    SetModelZoom();
}

void Town::Show() {
    Owner().SetActive(true);
    isResetPos_ = true;
    RefreshSummoner();
}

void Town::RefreshSummoner() {
    if (auto* look = _Summoner->Get<SummonerAppearance>()) look->ChangeSkin();
}

void Town::Frame() {
    if (ZoneSceneSignals::RefreshSummonerObject.Take()) RefreshSummoner();
    if (ChangeRepresentPet.Take()) SetRepresentPet();
    if (isClose_ && _SummonerModel->ActiveSelf()) ShowSummoner();
}

void Town::SetRepresentPet() {
    const auto pet = UserData::Instance().GetRepresentPet();
    const bool isThere = pet && pet->model_idx > 0;
    _PetModel->SetActive(isThere);
    isThere ? _Pet->ShowPet(pet->model_idx) : _Pet->Clear();
}

void Town::SetModelZoom() {
    const int step = GlobalData::Instance()->appData.townZoomIdx;
    const size_t size =
        step > 0 && step < static_cast<int>(_ZoomVlues.size()) ? static_cast<size_t>(step) : 0;
    _PetModel->SetScale(Vec3(_ZoomVlues[size]));
    isClose_ = size > 0;
    ShowSummoner();
}

// Whoever is switched off has no portrait taken, so he waits for that out of sight.
void Town::ShowSummoner() {
    constexpr Vec3 OUT_OF_SIGHT(100000, 0, 0);
    const auto* look = _Summoner->Get<SummonerAppearance>();
    _SummonerModel->SetActive(!isClose_ || (look && look->isMakeShot));
    _SummonerModel->SetPosition(isClose_ ? OUT_OF_SIGHT : summonerPlace_);
}

void Town::OnClickModelZoom() {
    GlobalData& global = *GlobalData::Instance();
    const int next = (global.appData.townZoomIdx + 1) % static_cast<int>(_ZoomVlues.size());
    global.Change(&Data::AppData::townZoomIdx, next);
    SetModelZoom();
}

void Town::AfterFrame() {
    // The gifts of the day come first.
    if (isCheckTutorial_ && !World::Current().Find<Cover>()) {
        isCheckTutorial_ = false;
        ScreenHooks::ReachMoment(TourMoment::Town);
    }
    if (std::exchange(isResetPos_, false)) {
        _TownMap->ResetPosition();
        baseX_ = _TownMap->ScrollPosition().x;
        isCheckTutorial_ = true;
    }
    MoveLayers();
}

// The farther a layer is, the less it moves.
void Town::MoveLayers() {
    const float offset = baseX_ - _TownMap->ScrollPosition().x;
    if (offset == std::exchange(moveOffsetX_, offset)) return;
    for (const auto& [layer, slowness] : {std::pair(&_Sky, -3.0f), {&_Middle, -1.6f}, {&_Front, -1.3f}}) {
        const Vec3& place = (*layer)->Position();
        (*layer)->SetPosition({baseX_ + offset / slowness, place.y, place.z});
    }
}

void EdgeSign::AfterFrame() {
    constexpr float FARTHEST = 57, MARGIN = 16;
    const Rect sign = PlaceOnScreen(*Owner().Get<Widget>());
    const float half = sign.Size().x / 2 / Screen::UNITS_PER_PIXEL;
    const float middle = sign.Centre().x / Screen::UNITS_PER_PIXEL - aside_;
    const float edge = Screen::LayoutSize().x / 2 - MARGIN - half;
    const float aside = std::clamp(std::clamp(middle, -edge, edge) - middle, -FARTHEST, FARTHEST);
    if (std::abs(aside - aside_) < 0.5f) return;
    const Vec3& place = Owner().Position();
    Owner().SetPosition({place.x + aside - aside_, place.y, place.z});
    aside_ = aside;
}
