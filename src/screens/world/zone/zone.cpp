#include "screens/world/zone/zone.h"

#include <algorithm>
#include <cmath>

#include "battle/around/zone_manager.h"
#include "battle/look/summoner/summoner_appearance.h"
#include "battle/look/unit_model.h"
#include "core/notices.h"
#include "core/sleep/sleep_mode.h"
#include "core/sound/sound_manager.h"
#include "core/texts/text.h"
#include "data/model/registration.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/screen.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/scene/world.h"
#include "engine/stage/camera/camera.h"
#include "engine/stage/ground/agent.h"
#include "engine/stage/ground/ground.h"
#include "engine/stage/ground/trigger.h"
#include "engine/stage/world/collider.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/touch/joystick.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/widget.h"
#include "net/chat/web_socket_manager.h"
#include "screens/world/walk/follow_pet.h"
#include "screens/world/walk/footsteps.h"
#include "screens/world/walk/habitat.h"
#include "screens/world/walk/monster_fms.h"
#include "screens/world/zone/zone_object_trigger.h"
#include "screens/world/zone/zone_scene.h"
#include "ui/pieces/window/shown.h"
#include "ui/screen_hooks.h"

COMPONENT(Zone)

namespace {

ZoneManager& Rules() {
    return ZoneManager::Instance();
}

bool IsWayOpen() {
    return Rules().isClear() || Rules().bossIdx() == 0;
}

// Whether the last boss of the story stood before a further stage.
bool HasOpenedAnother() {
    return std::ranges::any_of(DataManager::Instance()._StageTable->stage, [](const auto& entry) {
        return entry.second.m_nstageopen == Data::UserData::Instance().clearStageIdx;
    });
}

// Who is to be guided somewhere else in the town could not go to a new place from there.
void SayPathEnds() {
    const bool isNewsInTown =
        Rules().GetStage() && HasOpenedAnother() && !ScreenHooks::IsMomentAwaited(TourMoment::Town);
    ScreenHooks::ShowDialog(
        DisplayText(isNewsInTown ? "이 길은 여기까지라네. 마을에서 모험을 펼쳐 보게. 새로운 곳이 열렸구먼!"
                                 : "이 길은 여기까지라네."),
        {}, true);
}

// Fields have one portal each way, a labyrinth one for each neighbour.
void ShowPortals(const std::vector<Ref<Object>>& portals, bool isOpen, int neighbours) {
    const auto wanted = static_cast<size_t>(isOpen ? std::max(neighbours, 1) : 0);
    if (wanted > portals.size()) Log::Error("The map has too few portals for ", wanted, " ways");
    for (size_t i = 0; i < portals.size(); ++i) portals[i]->SetActive(i < wanted);
}

}  // namespace

// ---- The map ---------------------------------------------------------------------------------------

void Zone::Started() {
    _Joystick = World::Current().Find<Joystick>(true);
    Rules().monsters.clear();
    Rules().colState = ZoneManager::ColliderState::None;
    StandSummoner();
    StandBoss();
    Register();
    if (ZoneScene::current) ZoneScene::current->Enter();
    isReady_ = true;
    Settle();
}

void Zone::Shown() {
    if (isReady_) Settle();
}

void Zone::Settle() {
    if (Rules().isClear() && _BossObject) {
        _BossObject->Destroy();
        if (!Rules().isNext()) SayPathEnds();
    }
    if (Rules().isClear() && Rules().GetFloor() && !Rules().isNext())
        Notices::ShowToast(DisplayText("더 이상 길이 없는 것 같다."));
    SleepMode::isChangeSleepMode = true;
    if (_BGM) SoundManager::Instance()->ChangeBGM(_BGM, true);
    MakeMonster();
    SetAuto();
}

void Zone::StandSummoner() {
    const Data::UserData& user = Data::UserData::Instance();
    _Summoner = MakeSummoner(user.Gender, _StartPosition.get(), Pace());
    if (!_Summoner) return;
    _Summoner->SetTouchable(false);
    StandInLight(*_Summoner, "own", MapRank::Walker);
    Object& body = _Summoner->Owner();
    const Ref<Object>& entry = Rules().isPrevLoad() ? _BossPositon : _StartPosition;
    body.SetWorldPosition(Rules().isNew() ? entry->WorldPosition() : Rules().summonerPos());
    body.Add<Visitor>();
    body.Add<Footsteps>();
    _Pet = &Object::Make("Companion", _StartPosition.get()).Add<FollowPet>();
    if (!Rules().isNew()) _Pet->StandAt(Rules().petPos());
    ChangeRepresentPet();
}

void Zone::StandBoss() {
    if (IsWayOpen()) return;
    UnitModel* boss = UnitModel::Make(std::to_string(Rules().bossIdx()), _BossPositon.get());
    if (!boss) return;
    boss->SetTouchable(false);
    StandInLight(*boss, "enemy", MapRank::Boss);
    _BossObject = &boss->Owner();
}

void Zone::ShowWays() const {
    const bool byHand = !Rules().isAuto;
    _BossPositon->SetActive(byHand && !IsWayOpen());
    _BossStage->SetActive(byHand && !Rules().GetBossStages().empty());
    ShowPortals(_NP, byHand && IsWayOpen() && Rules().isNext(), Rules().nextPotalCount());
    ShowPortals(_PP, byHand && Rules().isPrev(), Rules().prevPotalCount());
}

void Zone::MakeMonster() {
    std::vector<std::string> models = Rules().MonsterModels();
    std::erase_if(models, [](const std::string& model) { return !LoadedBundles::FindTemplate(model); });
    if (models.empty()) return;
    const Habitat habitat{.centre = _Center->WorldPosition(),
                          .range = _MonsterRange,
                          .most = _MaxMonster,
                          .visitor = GetSummonerPos(),
                          .ways = FreeWays()};
    std::vector<Rect> widgets = Touch::OnSeenWidgets();
    if (_Joystick) widgets.push_back(PlaceOnScreen(*_Joystick->Owner().Get<Widget>()));
    if (const Camera* camera = Camera::Seeing(0); camera && _Summoner) {
        constexpr Vec2 NAME = Vec2(70, 50) * Screen::UNITS_PER_PIXEL;  // to both sides, and above the head
        const Rect body = SeenFrom(*camera, *_Summoner).place;
        const Vec2 head(body.Centre().x, body.max.y);
        widgets.push_back({{head.x - NAME.x, head.y}, head + NAME});
    }
    const auto isClear = [&](const Vec3& place) { return Standing::IsClear(place, widgets); };
    Populate(habitat, Rules().monsters, isClear, [&](const Vec3& place) {
        const int kind = Random::Range(0, static_cast<int>(models.size()));
        UnitModel* monster = UnitModel::Make(models[static_cast<size_t>(kind)], _MonsterObjs.get());
        StandWild(*monster, place, Pace());
        monster->Owner().Add<ZoneObjectTrigger>().SetMonster();
        return &monster->Owner();
    });
}

// To the boss, the entrance and the portals, from where the map begins and from where the player is.
std::vector<Habitat::Way> Zone::FreeWays() const {
    const Ground* ground = Ground::Current();
    if (!ground || !ground->Mesh()) return {};
    std::vector<Ref<Object>> goals = {_BossPositon, _BossStage};
    goals.insert(goals.end(), _NP.begin(), _NP.end());
    goals.insert(goals.end(), _PP.begin(), _PP.end());
    std::vector<Habitat::Way> ways;
    for (const Vec3& start : {_StartPosition->WorldPosition(), GetSummonerPos()})
        for (const Ref<Object>& goal : goals) {
            Vec3 from = start;
            for (const Vec3& corner : ground->Mesh()->Path(start, goal->WorldPosition()))
                ways.push_back({std::exchange(from, corner), corner});
        }
    return ways;
}

// Only fields are known to the chat server.
void Zone::Register() const {
    if (!Rules().GetStage()) return;
    WebSocketManager::Instance()->SendData(
        GetData(Registration(Rules().GetStage()->m_nidx, GetSummonerPos())));
}

// ---- The player ------------------------------------------------------------------------------------

Vec3 Zone::GetSummonerPos() const {
    return _Summoner ? _Summoner->Owner().WorldPosition() : Vec3(0);
}
Vec3 Zone::GetPetPos() const {
    return _Pet ? _Pet->Place() : Vec3(0);
}
Object* Zone::GetBossPos() const {
    return IsWayOpen() && !Rules().isNext() ? nullptr : _BossPositon.get();
}
Object* Zone::GetBossStagePos() const {
    return Rules().GetBossStages().empty() ? nullptr : _BossStage.get();
}
Object* Zone::GetPrevPortalPos() const {
    return !_PP.empty() && _PP[0]->IsShown() ? _PP[0].get() : nullptr;
}
void Zone::RefreshSummoner() {
    if (auto* look = _Summoner ? _Summoner->Owner().Get<SummonerAppearance>() : nullptr) look->ChangeSkin();
}

void Zone::ChangeRepresentPet() {
    const auto pet = Data::UserData::Instance().GetRepresentPet();
    if (_Pet) _Pet->Init(pet ? pet->model_idx : 0, _Summoner.get(), Pace());
}

// ---- Walking ---------------------------------------------------------------------------------------

void Zone::SetAuto() {
    SetShown(_Joystick, !Rules().isAuto);
    ShowWays();
    if (!Rules().isAuto) return StopMove();
    MeetAnew();  // nobody will step away from a monster that was refused
    AutoMove(false);
}

void Zone::MeetAnew() {
    Visitor* visitor = _Summoner ? _Summoner->Owner().Get<Visitor>() : nullptr;
    if (!visitor) return;
    Rules().colState = ZoneManager::ColliderState::None;
    visitor->SetEnabled(false);
    visitor->SetEnabled(isWatched_);
}

void Zone::SetWatched(bool isWatched) {
    if (std::exchange(isWatched_, isWatched) == isWatched || !_Summoner) return;
    _Summoner->Owner().Get<Visitor>()->SetEnabled(isWatched);
    if (!isWatched) return StopMove();
    for (ZoneObjectTrigger* each : Owner().GetAllBelow<ZoneObjectTrigger>()) each->LookAgain();
    if (Rules().isAuto && !isLed_) AutoMove(false);
}

void Zone::StopMove() {
    isLed_ = false;
    if (_Summoner) StandStill(*_Summoner);
    if (_Pet) _Pet->Stop();
    if (_Joystick) _Joystick->Reset();
    _ISJoystickMove = false;
}

void Zone::WalkTo(const Vec3& place, bool isPassing) {
    if (!_Summoner || Rules().isNowBattle || !Owner().IsShown()) return;
    isPassing_ = isPassing;
    isLed_ = true;
    _MoveTimeCheck = 0;
    _MoveToObj = nullptr;
    _ISJoystickMove = false;
    WalkWhereTouched(*_Summoner, place);
}

void Zone::SeekOut(const Object& thing) {
    WalkTo(thing.WorldPosition(), true);
    if (auto* place = thing.Get<ZoneObjectTrigger>()) place->BeSought();
}

bool Zone::PassesBy(const Vec3& place) const {
    constexpr float NEAR = 2.5f;
    const Agent* agent = _Summoner ? _Summoner->Owner().Get<Agent>() : nullptr;
    return agent && agent->HasPath() && glm::distance(agent->Destination(), place) > NEAR;
}

void Zone::FollowFinger(const Vec3& place, bool isPassing) {
    if (ZoneScene::current && ZoneScene::current->IsInSight()) WalkTo(place, isPassing);
}

void Zone::OnTouchPress(bool down) {
    if (!down) FollowFinger(Collider::TouchedPoint());
}

void Zone::AutoMove(bool isTimeOut) {
    if (!_Summoner || Rules().isNowBattle || !isWatched_) return;
    std::vector<Ref<Object>>& monsters = Rules().monsters;
    if (isTimeOut && _MoveToObj) {
        Log::Warning("Move time out !!! - ", _MoveToObj->Name());
        _MoveToObj->Destroy();
    }
    std::erase_if(monsters, [](const Ref<Object>& each) { return !each || each->IsDying(); });
    _MoveTimeCheck = 0;
    _MoveToObj = nullptr;
    isPassing_ = isLed_ = false;
    if (monsters.empty()) return StandStill(*_Summoner);
    auto distance = [here = GetSummonerPos()](const Ref<Object>& each) {
        const Vec3 way = each->WorldPosition() - here;
        return glm::dot(way, way);
    };
    _MoveToObj = *std::ranges::min_element(monsters, {}, distance);
    ::WalkTo(*_Summoner, _MoveToObj->WorldPosition());
}

void Zone::MoveByJoystick(float seconds) {
    const Camera* camera = Camera::Seeing(Owner().Layer());
    if (!camera) return;
    Agent& agent = *_Summoner->Owner().Get<Agent>();
    if (agent.HasPath()) StandStill(*_Summoner);
    _ISJoystickMove = true;
    const Eye eye = camera->GetEye();
    const Vec3 thumb = _Joystick->Direction();
    Vec3 way = eye.right * thumb.x + eye.forward * thumb.z;
    way.y = 0;
    if (glm::length(way) < 1e-3f) return;
    way = glm::normalize(way);
    agent.Move(way * (agent.speed * seconds));
    Object& body = _Summoner->Owner();
    const Quat before = body.WorldRotation();
    body.SetWorldRotation(
        glm::slerp(before, LookRotation(way, before), std::min(agent.speed * seconds * 2, 1.0f)));
    Keep(*_Summoner, "run");
}

void Zone::Frame() {
    if (!_Summoner || !_Joystick) return;
    if (_Joystick->Displacement() != Vec2(0) && !Rules().isNowBattle)
        MoveByJoystick(Time::Delta());
    else if (_ISJoystickMove)
        StopMove();
}

void Zone::AfterFrame() {
    if (!_Summoner || _ISJoystickMove) return;
    const bool isAuto = Rules().isAuto;
    if (isAuto && _MoveTimeCheck >= _MoveTimeOut) AutoMove(true);
    _MoveTimeCheck += Time::UnscaledDelta();
    // One that has strolled away is followed.
    if (Arrive(*_Summoner) && isAuto) AutoMove(false);
}
