/*
 * Holds the map, its camera and its buttons together, and swaps the field for a battle and back
 * without leaving the scene. Created prepares the battle map out of sight, and the zone calls
 * Enter when its summoner and boss stand. Frame tells the zone whether the field is being watched,
 * without which nobody walks or is met. A battle goes through StartBattle, which loads what is
 * lacking, and ShowBattle; ActiveField brings the field back. Auto and the capture option are kept
 * in the ZoneManager, while waits_ counts the seconds for which Auto holds still.
 */
#include "screens/world/zone/zone_scene.h"

#include <algorithm>
#include <utility>

#include "battle/look/unit_model.h"
#include "core/assets/asset_bundle_manager.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/sleep/sleep_mode.h"
#include "core/texts/text.h"
#include "data/arena/colosseum_manager.h"
#include "data/model/pets/pet_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/stages.h"
#include "engine/scene/object.h"
#include "engine/stage/camera/camera.h"
#include "engine/stage/camera/camera_fade.h"
#include "engine/stage/camera/image_effect.h"
#include "engine/time/clock.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/panel.h"
#include "screens/travel/model_groups.h"
#include "screens/world/presence/zone_network_manager.h"
#include "screens/world/walk/battle_swap.h"
#include "screens/world/walk/follow_camera.h"
#include "screens/world/zone/boss_price.h"
#include "screens/world/zone/boss_stage_panel.h"
#include "screens/world/zone/mini_map.h"
#include "screens/world/zone/zone.h"
#include "screens/world/zone/zone_summoner_info.h"
#include "signals/battle.h"
#include "ui/pieces/window/shown.h"
#include "ui/popup/basic_ui.h"
#include "ui/popup/popup_panel.h"
#include "ui/screen_hooks.h"
#include "ui/topbar/top_panel.h"

COMPONENT(ZoneScene)

using Data::GlobalData;

ZoneScene::~ZoneScene() {
    // Another screen may have taken this place already, and must not lose it when the old one
    // goes.
    if (FieldScreen::current == this) FieldScreen::current = nullptr;
}

void ZoneScene::Created() {
    current = this;
    FieldScreen::current = this;
    swap_ = &Owner().Add<BattleSwap>();
    fade_ = _3DCamera->Owner().Get<CameraFade>();
    if (auto* finish = _3DCamera->Owner().Get<MobilePostProcessing>())
        finish->SetEnabled(GlobalData::Instance()->appData.isCameraEffect);
    // The battle's scene takes itself for the one that is on when it is made.
    if (const auto map =
            AssetBundleManager::Instance()->GetAsset<Template>(ZoneManager::Instance().GetBattleMapName())) {
        battleMap_ = &Object::Instantiate(*map, nullptr, Visibility::Hidden);
        battleMap_->SetActive(false);
    }
    GlobalData::Instance()->mapMode = Data::MapMode::Zone;
    GlobalData::Instance()->Change(&Data::AppData::isLoginBonusPutOff, false);
    // The zone refuses to walk while this is set, and the ZoneManager outlives the scene, so a
    // value from before would hold the summoner in place.
    ZoneManager::Instance().isNowBattle = false;
}

void ZoneScene::Enter() {
    ToggleAuto();
    _MiniMap->Watch(_Zone.get());
    if (_Zone->GetSummoner())
        ZoneSummonerInfo::Make(GetStatusPanel(), *_Zone->GetSummoner(), MapRank::OwnName,
                               GlobalData::Instance()->userName,
                               Colosseum::ColosseumManager::Instance().playerLpData.rankIcon);
    if (ZoneManager::Instance().BossPrice() && _Zone->GetBoss())
        _BossPrice->ShowOver(UnitModel::Of(*_Zone->GetBoss()).GetHudPos(),
                             OrEmpty(ZoneManager::Instance().GetStage())->m_nbattlescore);
    Owner().Add<ZoneNetworkManager>();
    // A share of 1 puts the camera straight at its goal. Later frames cover a part of the way that
    // is left: with 0.25 and 8 steps to go it moves 2.
    CameraMove(1);
    FadeIn();
    ScreenHooks::ReachMoment(TourMoment::Path);
}

Object& ZoneScene::GetStatusPanel() const {
    return statusPanel->Owner();
}

// ---- Frames ----------------------------------------------------------------------------------------

void ZoneScene::Frame() {
    if (RefreshSummonerObject.Take()) {
        _Zone->RefreshSummoner();
        ScreenHooks::ShareLook();
    }
    if (ZoneSceneSignals::ChangeRepresentPet.Take()) {
        _Zone->ChangeRepresentPet();
        ScreenHooks::ShareLook();
    }
    _Zone->SetWatched(IsWatched());
}

// Whatever window or message is open covers the middle of the screen. But a message that only has to be read
// can wait for its reader, and need not hold up the automatic walk until then.
bool ZoneScene::IsWatched() {
    const bool isAuto = ZoneManager::Instance().isAuto;
    if (SleepMode::isSleepMode) return isAuto;  // whoever has come to a stop sleeps undisturbed
    const Object* notice = BasicUI::current ? BasicUI::current->GetNotice() : nullptr;
    // IsAutoWaiting stands first because it also counts down and notes changes; behind the other
    // test it would be skipped whenever that one decides. On Auto the notice is left out of the
    // search for a widget at the middle of the screen, so it holds up the walk only for the
    // seconds counted there.
    return !IsAutoWaiting(notice) && !Touch::IsOnWidget(Vec2(0), isAuto ? notice : nullptr);
}

bool ZoneScene::IsInSight() const {
    return !fade_ || fade_->Value() == 0;
}

bool ZoneScene::IsAutoWaiting(bool isTold) {
    constexpr float GROWN = 3, NEWS = 5, FINGER = 3;  // seconds
    // Nothing is compared while the field is away, so levels gained in a battle are noticed in the
    // first frame after it.
    if (!_FieldGroup->ActiveSelf()) return false;
    const Data::UserData& user = Data::UserData::Instance();
    int levels = user.summonerData->level;
    for (const auto& [uid, pet] : user._PetList) levels += pet->level();
    const bool isQuestDone = user.CompleteQuestCheck(Data::QUEST_GROUP::MAIN);
    // Each exchange keeps the new value and compares it with the old, so a rise counts once. A sum
    // of levels going from 40 to 41 starts a wait; one that falls, because a pet has left, does
    // not.
    const bool hasGrown = std::exchange(levels_, levels) < levels;
    const bool hasEnded = std::exchange(isQuestDone_, isQuestDone) < isQuestDone;
    const bool hasHeard = std::exchange(isTold_, isTold) < isTold;
    // Time runs only while the field can be seen, so a wait is not used up in the dark. It is
    // taken off before new waits are set, and those never shorten a longer one: with 4 seconds
    // left, a finger worth 3 changes nothing.
    if (IsInSight()) waits_ = std::max(0.0f, waits_ - Time::UnscaledDelta());
    if (hasGrown) waits_ = std::max(waits_, GROWN);
    if (hasEnded || hasHeard) waits_ = std::max(waits_, NEWS);
    if (Touch::Current().isDown) waits_ = std::max(waits_, FINGER);
    // Where the player has sent the summoner it goes at once, even though the touch itself has
    // just set a wait.
    return ZoneManager::Instance().isAuto && !_Zone->IsLed() && (waits_ > 0 || !IsInSight());
}

void ZoneScene::AfterFrame() {
    CameraMove(CameraShare(_SmoothSpeed));
}

void ZoneScene::CameraMove(float share) {
    if (!_Zone->GetSummoner()) return;
    const Vec3 goal = Ahead(_Zone->GetSummoner()->Owner()) + _FrontOffset + _CameraOffset;
    Object& camera = _3DCamera->Owner();
    camera.SetWorldPosition(glm::mix(camera.WorldPosition(), goal, share));
}

// ---- Buttons ---------------------------------------------------------------------------------------

void ZoneScene::ToggleAuto() {
    ShowPair(_Auto, !ZoneManager::Instance().isAuto);
    // Lights the one picture whose number is that of the capture option, so the pictures have to
    // be in the order of the enum.
    for (size_t i = 0; i < _CaptureOption.size(); ++i)
        _CaptureOption[i]->SetActive(i == static_cast<size_t>(ZoneManager::Instance().captureOption));
}

void ZoneScene::OnClickAuto() {
    if (Touch::Current().isRepeated) return;
    ZoneManager& zone = ZoneManager::Instance();
    SetAuto(!zone.isAuto);
    const bool willAsk = zone.isAuto && zone.captureOption == CaptureOption::None;
    // The hint is marked as told only when it is really due, because exchange is not reached
    // otherwise. The mark is in the ZoneManager, so another map does not repeat it.
    if (willAsk && !std::exchange(zone.isAskingTold, true))
        Notices::ShowLine(
            DisplayText("자동이어도 어린 소환수가 남으면 멈추고 물어봐요. 포획에서 바꿀 수 있어요."),
            Notices::YELLOW);
}

void ZoneScene::SetAuto(bool isAuto) {
    // Set before the two calls below, which both read it from the ZoneManager.
    ZoneManager::Instance().isAuto = isAuto;
    waits_ = 0;
    ToggleAuto();
    _Zone->SetAuto();
}

void ZoneScene::StopAuto() {
    // By hand already, SetAuto would still stop a walk that the player has begun, so it is left
    // out.
    if (ZoneManager::Instance().isAuto) SetAuto(false);
}

void ZoneScene::OnClickCaptureDiscard() {
    // In the order of CaptureOption, whose value is the index. The length of the list also closes
    // the circle: after 2 comes 3 % 3, which is 0.
    static constexpr const char* MEANINGS[] = {
        "전투 뒤에 어린 소환수가 남으면 어떻게 할지 물어봐요.",
        "어린 소환수가 남으면 가방의 요리를 먹이며 알아서 포획해 봐요.",
        "전투 뒤에 어린 소환수가 남으면 그냥 보내 줘요."};
    const size_t next =
        (static_cast<size_t>(ZoneManager::Instance().captureOption) + 1) % std::size(MEANINGS);
    ZoneManager::Instance().captureOption = static_cast<CaptureOption>(next);
    ToggleAuto();
    Notices::ShowLine(DisplayText(MEANINGS[next]), Notices::YELLOW);
}

// ---- What the rules ask ----------------------------------------------------------------------------

Vec3 ZoneScene::GetSummonerPos() const {
    return _Zone->GetSummonerPos();
}
Vec3 ZoneScene::GetPetPos() const {
    return _Zone->GetPetPos();
}
void ZoneScene::StopMove() {
    _Zone->StopMove();
}
void ZoneScene::WalkToBoss(BossPlace place) {
    StopAuto();  // which hides the boss
    // Asked for and walked to after StopAuto, which ends any walk and would cancel this one if it
    // came later.
    const Object* goal = place == BossPlace::Field ? _Zone->GetBossPos() : _Zone->GetBossStagePos();
    if (goal) _Zone->SeekOut(*goal);
}
void ZoneScene::SendBattleState(bool isBattle) {
    ZoneNetworkManager::SetPropertieBattle(isBattle);
}
void ZoneScene::OpenBossStagePanel(const std::string& title, const std::vector<int>& stages) {
    StopMove();
    _BossStagePanel->SetStageList(title, stages);
    _BossStagePanel->Open();
}

// ---- Battles in place ------------------------------------------------------------------------------

void ZoneScene::ShowInterface(bool isShown) {
    for (const Ref<Object>& part : _ZoneBaseObj) part->SetActive(isShown);
    // The bar itself stays: each time that it comes, it asks the server.
    if (auto* bar = Owner().GetBelow<TopUI::TopPanel>())
        isShown ? bar->UpdateName() : bar->ShowTopUI(TopUI::TopPanel::Max);
}

void ZoneScene::FadeIn() {
    ShowInterface(true);
    OpenFromDark(fade_.get());
}

void ZoneScene::StartBattle() {
    if (PopupPanel::current) PopupPanel::current->AllPopupHide();
    TopUI::TopPanel::LeaveWindows();  // one may just have been opened
    ShowInterface(false);
    std::vector<AssetData> assets;
    AssetGroups::AddOwnDeck(assets);
    if (ZoneManager::Instance().GetFloor())
        AssetGroups::AddLabyMonster(assets, comingBattle.battleID);
    else
        AssetGroups::AddMonster(assets, comingBattle.battleID);
    // Most of this may have come with the map; only what is not loaded yet is handed to the swap,
    // which calls ShowBattle when it is ready.
    std::erase_if(assets, [](const AssetData& each) {
        return AssetBundleManager::Instance()->IsLoadAsset(each.assetName);
    });
    swap_->Begin(fade_.get(), std::move(assets), {this, &ZoneScene::ShowBattle});
}

void ZoneScene::ShowBattle() {
    _FieldGroup->SetActive(false);
    _3DCamera->Owner().SetActive(false);  // whoever wakes the game switches all cameras on
    SetShown(battleMap_, true);
    if (battleMap_) OpenFromDark(battleMap_->GetBelow<CameraFade>());
    GlobalData::Instance()->mapMode = Data::MapMode::Battle;
    // Raised last, when the battle map is on and the mode already says Battle.
    BattleMapMainSignals::startBattle.Raise();
}

void ZoneScene::ActiveField() {
    constexpr float LOOK_AROUND = 2, CLAIM = 4;  // seconds; the letter has a reward
    SetShown(battleMap_, false);
    // Closes the battle in the rules before the field is switched on, because a zone that is shown
    // settles by what they say.
    ZoneManager::Instance().BattleEnd();
    GlobalData::Instance()->mapMode = Data::MapMode::Zone;
    // The field goes at normal speed, whatever the battle has left behind.
    Time::SetScale(1);
    _3DCamera->Owner().SetActive(true);
    _FieldGroup->SetActive(true);
    ToggleAuto();
    // isQuestDone_ still tells how things were before the battle. If the quest was completed in
    // it, the first frame of the field sees the change and raises these 2 seconds to 5.
    waits_ = isQuestDone_ ? CLAIM : LOOK_AROUND;
    _BossPrice->Show();
    FadeIn();
}
