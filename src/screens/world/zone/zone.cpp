/*
 * Runs the map that the summoner walks on: it stands the summoner, the pet and the boss, fills the
 * ground with monsters and does the walking. Started builds this once, and Settle brings it up to
 * date, again whenever the map is shown. The summoner is moved by the joystick in Frame, by WalkTo
 * to a place the player chose, and by AutoMove to the nearest monster. AfterFrame notices an
 * arrival or a walk that takes too long, and starts AutoMove again. The list of monsters, isAuto
 * and colState are kept in the ZoneManager, where the triggers share colState.
 */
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

// A boss index of 0 means that no boss stands here, so the way is open from the start.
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
    // An open way shows at least one portal, even when the count of neighbours is 0. With three
    // portals and two neighbours the first two are on and the third is off; a closed way turns all
    // of them off. Too many neighbours are logged, and the portals that exist are shown.
    const auto wanted = static_cast<size_t>(isOpen ? std::max(neighbours, 1) : 0);
    if (wanted > portals.size()) Log::Error("The map has too few portals for ", wanted, " ways");
    for (size_t i = 0; i < portals.size(); ++i) portals[i]->SetActive(i < wanted);
}

}  // namespace

// ---- The map ---------------------------------------------------------------------------------------

void Zone::Started() {
    joystick_ = World::Current().Find<Joystick>(true);
    // The list and the state belong to the ZoneManager, which outlives a map. A meeting left at
    // Enter would make the triggers here turn everybody away.
    Rules().monsters.clear();
    Rules().colState = ZoneManager::ColliderState::None;
    StandSummoner();
    StandBoss();
    Register();
    // Enter asks for the summoner and the boss, so both have to stand by now.
    if (ZoneScene::current) ZoneScene::current->Enter();
    // Shown does nothing until this is set, so Settle does not run on a map that is half built.
    isReady_ = true;
    Settle();
}

void Zone::Shown() {
    if (isReady_) Settle();
}

void Zone::Settle() {
    if (Rules().isClear() && bossObject_) {
        // Once the boss is gone bossObject_ is null, so the words about the end of the path are
        // not said again at the next Settle.
        bossObject_->Destroy();
        if (!Rules().isNext()) SayPathEnds();
    }
    if (Rules().isClear() && Rules().GetFloor() && !Rules().isNext())
        Notices::ShowToast(DisplayText("더 이상 길이 없는 것 같다."));
    SleepMode::isChangeSleepMode = true;
    if (_BGM) SoundManager::Instance()->ChangeBGM(_BGM, true);
    // Before SetAuto, because AutoMove chooses its goal from the monsters that are there.
    MakeMonster();
    SetAuto();
}

void Zone::StandSummoner() {
    const Data::UserData& user = Data::UserData::Instance();
    summoner_ = MakeSummoner(user.Gender, _StartPosition.get(), Pace());
    if (!summoner_) return;
    summoner_->SetTouchable(false);
    StandInLight(*summoner_, "own", MapRank::Walker);
    Object& body = summoner_->Owner();
    const Ref<Object>& entry = Rules().isPrevLoad() ? _BossPositon : _StartPosition;
    // A new visit starts at the entry, which is the boss's place when isPrevLoad says so and the
    // start of the map otherwise. Any other visit goes on from the place that the ZoneManager
    // remembers.
    body.SetWorldPosition(Rules().isNew() ? entry->WorldPosition() : Rules().summonerPos());
    // SetWatched uses the Visitor without asking whether there is one, so a summoner must have it.
    body.Add<Visitor>();
    body.Add<Footsteps>();
    pet_ = &Object::Make("Companion", _StartPosition.get()).Add<FollowPet>();
    if (!Rules().isNew()) pet_->StandAt(Rules().petPos());
    ChangeRepresentPet();
}

void Zone::StandBoss() {
    if (IsWayOpen()) return;
    UnitModel* boss = UnitModel::Make(std::to_string(Rules().bossIdx()), _BossPositon.get(), false);
    if (!boss) return;
    boss->SetTouchable(false);
    StandInLight(*boss, "enemy", MapRank::Boss);
    bossObject_ = &boss->Owner();
}

// Nothing is shown on Auto. By hand the boss's place and the next portals exclude each other: the
// first needs a closed way, the second an open one that leads somewhere.
void Zone::ShowWays() const {
    const bool byHand = !Rules().isAuto;
    _BossPositon->SetActive(byHand && !IsWayOpen());
    _BossStage->SetActive(byHand && !Rules().GetBossStages().empty());
    ShowPortals(_NP, byHand && IsWayOpen() && Rules().isNext(), Rules().nextPotalCount());
    ShowPortals(_PP, byHand && Rules().isPrev(), Rules().prevPotalCount());
}

void Zone::MakeMonster() {
    std::vector<std::string> models = Rules().MonsterModels();
    // Models that are not loaded are dropped before one is drawn by number, so whatever the number
    // picks has a template.
    std::erase_if(models, [](const std::string& model) { return !LoadedBundles::FindTemplate(model); });
    if (models.empty()) return;
    const Habitat habitat{.centre = _Center->WorldPosition(),
                          .range = _MonsterRange,
                          .most = _MaxMonster,
                          .visitor = GetSummonerPos(),
                          .ways = FreeWays()};
    // Screen rectangles where no monster may come to stand: the widgets, the joystick and the room
    // for the summoner's name. isClear holds each proposed place against them.
    std::vector<Rect> widgets = Touch::OnSeenWidgets();
    if (joystick_) widgets.push_back(PlaceOnScreen(*joystick_->Owner().Get<Widget>()));
    if (const Camera* camera = Camera::Seeing(0); camera && summoner_) {
        constexpr Vec2 NAME = Vec2(70, 50) * Screen::UNITS_PER_PIXEL;  // to both sides, and above the head
        const Rect body = SeenFrom(*camera, *summoner_).place;
        const Vec2 head(body.Centre().x, body.max.y);
        // The box rests on the top of the head and reaches 70 pixels to both sides and 50 up. With
        // one unit to a pixel, a head at (0, 100) gives a box from (-70, 100) to (70, 150).
        widgets.push_back({{head.x - NAME.x, head.y}, head + NAME});
    }
    const auto isClear = [&](const Vec3& place) { return Standing::IsClear(place, widgets); };
    Populate(habitat, Rules().monsters, isClear, [&](const Vec3& place) {
        const int kind = Random::Range(0, static_cast<int>(models.size()));
        UnitModel* monster = UnitModel::Make(models[static_cast<size_t>(kind)], _MonsterObjs.get());
        StandWild(*monster, place, Pace());
        // A trigger is a NextPortal until told otherwise, so without SetMonster touching the
        // monster would lead to the next zone.
        monster->Owner().Add<ZoneObjectTrigger>().SetMonster();
        return &monster->Owner();
    });
}

// To the boss, the entrance and the portals, from where the map begins and from where the player is.
std::vector<Habitat::Way> Zone::FreeWays() const {
    const Ground* ground = Ground::Current();
    // Without a mesh there are no paths to keep free, and the monsters are placed without that
    // limit.
    if (!ground || !ground->Mesh()) return {};
    std::vector<Ref<Object>> goals = {_BossPositon, _BossStage};
    goals.insert(goals.end(), _NP.begin(), _NP.end());
    goals.insert(goals.end(), _PP.begin(), _PP.end());
    std::vector<Habitat::Way> ways;
    for (const Vec3& start : {_StartPosition->WorldPosition(), GetSummonerPos()})
        for (const Ref<Object>& goal : goals) {
            // Turns the corners of a path into pieces that join: exchange hands out the old end
            // and keeps the new one. From S with the corners A, B and C come S to A, A to B and B
            // to C.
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
    return summoner_ ? summoner_->Owner().WorldPosition() : Vec3(0);
}
Vec3 Zone::GetPetPos() const {
    return pet_ ? pet_->Place() : Vec3(0);
}
Object* Zone::GetBossPos() const {
    // Null only when the way is open and leads nowhere. Until then it is the boss's place, and
    // later the way on.
    return IsWayOpen() && !Rules().isNext() ? nullptr : _BossPositon.get();
}
Object* Zone::GetBossStagePos() const {
    return Rules().GetBossStages().empty() ? nullptr : _BossStage.get();
}
Object* Zone::GetPrevPortalPos() const {
    return !_PP.empty() && _PP[0]->IsShown() ? _PP[0].get() : nullptr;
}
void Zone::RefreshSummoner() {
    if (auto* look = summoner_ ? summoner_->Owner().Get<SummonerAppearance>() : nullptr) look->ChangeSkin();
}

void Zone::ChangeRepresentPet() {
    const auto pet = Data::UserData::Instance().GetRepresentPet();
    // Init is called also when no pet represents the player, then with model 0, so that a former
    // pet does not stay.
    if (pet_) pet_->Init(pet ? pet->model_idx : 0, summoner_.get(), Pace());
}

// ---- Walking ---------------------------------------------------------------------------------------

void Zone::SetAuto() {
    SetShown(joystick_, !Rules().isAuto);
    ShowWays();
    // By hand the summoner comes to a stop, which also forgets where the player had sent it.
    if (!Rules().isAuto) return StopMove();
    MeetAnew();  // nobody will step away from a monster that was refused
    AutoMove(false);
}

void Zone::MeetAnew() {
    Visitor* visitor = summoner_ ? summoner_->Owner().Get<Visitor>() : nullptr;
    if (!visitor) return;
    // Has to come first: a trigger ignores whoever enters while the state is Enter.
    Rules().colState = ZoneManager::ColliderState::None;
    visitor->SetEnabled(false);
    // Off and on again lets the triggers around the summoner meet it anew. It goes back to
    // isWatched_ and not simply to true, or a summoner would be met while nobody looks.
    visitor->SetEnabled(isWatched_);
}

void Zone::SetWatched(bool isWatched) {
    // The scene calls this each frame, so only a change does anything. The new value is stored
    // even when there is no summoner.
    if (std::exchange(isWatched_, isWatched) == isWatched || !summoner_) return;
    summoner_->Owner().Get<Visitor>()->SetEnabled(isWatched);
    if (!isWatched) return StopMove();
    // Triggers that the summoner is no longer in end their meeting here; otherwise colState could
    // stay at Enter and block the next one.
    for (ZoneObjectTrigger* each : Owner().GetAllBelow<ZoneObjectTrigger>()) each->LookAgain();
    if (Rules().isAuto && !isLed_) AutoMove(false);
}

void Zone::StopMove() {
    isLed_ = false;
    if (summoner_) StandStill(*summoner_);
    if (pet_) pet_->Stop();
    if (joystick_) joystick_->Reset();
    isJoystickMove_ = false;
}

void Zone::WalkTo(const Vec3& place, bool isPassing) {
    if (!summoner_ || Rules().isNowBattle || !Owner().IsShown()) return;
    isPassing_ = isPassing;
    isLed_ = true;
    moveTimeCheck_ = 0;
    // With no monster as the goal, a walk that takes too long makes AutoMove choose anew without
    // destroying anything.
    moveToObj_ = nullptr;
    isJoystickMove_ = false;
    WalkWhereTouched(*summoner_, place);
}

void Zone::SeekOut(const Object& thing) {
    // The walk comes first, because BeSought can bring about a meeting at once, and the trigger
    // then asks PassesBy where the summoner is going. With the old goal still set it might let the
    // summoner pass.
    WalkTo(thing.WorldPosition(), true);
    if (auto* place = thing.Get<ZoneObjectTrigger>()) place->BeSought();
}

// Compares the end of the path with the place, not the summoner's own position. A path that ends
// 10 steps from a portal passes it by; one that ends 2 steps from it, or no path at all, does not.
bool Zone::PassesBy(const Vec3& place) const {
    constexpr float NEAR = 2.5f;
    const Agent* agent = summoner_ ? summoner_->Owner().Get<Agent>() : nullptr;
    return agent && agent->HasPath() && glm::distance(agent->Destination(), place) > NEAR;
}

void Zone::FollowFinger(const Vec3& place, bool isPassing) {
    if (ZoneScene::current && ZoneScene::current->IsInSight()) WalkTo(place, isPassing);
}

void Zone::OnTouchPress(bool down) {
    if (!down && Touch::Current().isLifted) FollowFinger(Collider::TouchedPoint());
}

void Zone::AutoMove(bool isTimeOut) {
    if (!summoner_ || Rules().isNowBattle || !isWatched_) return;
    std::vector<Ref<Object>>& monsters = Rules().monsters;
    if (isTimeOut && moveToObj_) {
        Log::Warning("Move time out !!! - ", moveToObj_->Name());
        // Destroyed before the list is cleared of what is dying, so that the same monster cannot
        // be chosen again below.
        moveToObj_->Destroy();
    }
    std::erase_if(monsters, [](const Ref<Object>& each) { return !each || each->IsDying(); });
    moveTimeCheck_ = 0;
    moveToObj_ = nullptr;
    isPassing_ = isLed_ = false;
    if (monsters.empty()) return StandStill(*summoner_);
    // The square of the distance is enough to find the nearest, since it keeps the order: a way of
    // (3, 0, 4) counts as 25 and one of (6, 0, 0) as 36.
    auto distance = [here = GetSummonerPos()](const Ref<Object>& each) {
        const Vec3 way = each->WorldPosition() - here;
        return glm::dot(way, way);
    };
    moveToObj_ = *std::ranges::min_element(monsters, {}, distance);
    ::WalkTo(*summoner_, moveToObj_->WorldPosition());
}

// Frame has made sure of the summoner and the joystick; they are not checked again here.
void Zone::MoveByJoystick(float seconds) {
    const Camera* camera = Camera::Seeing(Owner().Layer());
    if (!camera) return;
    Agent& agent = *summoner_->Owner().Get<Agent>();
    // The thumb overrides a path that is still being walked, or the two would move the summoner
    // together.
    if (agent.HasPath()) StandStill(*summoner_);
    isJoystickMove_ = true;
    const Eye eye = camera->GetEye();
    const Vec3 thumb = joystick_->Direction();
    Vec3 way = eye.right * thumb.x + eye.forward * thumb.z;
    way.y = 0;
    // Too short a way has no direction, and normalizing a length of zero would give no usable
    // numbers.
    if (glm::length(way) < 1e-3f) return;
    way = glm::normalize(way);
    agent.Move(way * (agent.speed * seconds));
    Object& body = summoner_->Owner();
    const Quat before = body.WorldRotation();
    // Turns by a share of what is left. At a speed of 4 and a frame of 0.02 seconds that is 0.16;
    // the limit of 1 keeps a long frame from turning too far.
    body.SetWorldRotation(
        glm::slerp(before, LookRotation(way, before), std::min(agent.speed * seconds * 2, 1.0f)));
    Keep(*summoner_, "run");
}

// Letting go of the stick, or the start of a battle, stops the summoner once: StopMove clears
// isJoystickMove_, so a walk begun later is left alone.
void Zone::Frame() {
    if (!summoner_ || !joystick_) return;
    if (joystick_->Displacement() != Vec2(0) && !Rules().isNowBattle)
        MoveByJoystick(Time::Delta());
    else if (isJoystickMove_)
        StopMove();
}

void Zone::AfterFrame() {
    if (!summoner_ || isJoystickMove_) return;
    const bool isAuto = Rules().isAuto;
    // Looked at before Arrive, and AutoMove sets the time back to 0. The time is unscaled, so a
    // changed game speed does not alter how long a monster may take.
    if (isAuto && moveTimeCheck_ >= _MoveTimeOut) AutoMove(true);
    moveTimeCheck_ += Time::UnscaledDelta();
    // One that has strolled away is followed.
    if (Arrive(*summoner_) && isAuto) AutoMove(false);
}
