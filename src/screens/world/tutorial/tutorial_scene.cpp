/*
 * Runs the tutorial field from the first talk to the fights and the choice at the gate. Started
 * reads the table, and GoOn resumes from tutoLine and tutoYoung. During the talk TutorialMsg hands
 * its events to EventProc; the End event runs CloseTalk, and FreeField then opens the field.
 * Triggers on the creatures and the gate call StartBattle and InitChoicePanel, and EndBattle
 * brings the field back and fills it again. These steps share course_, isBattle_ and isMsgEnd_,
 * and Frame shows the gate once talk and download are both done.
 */
#include "screens/world/tutorial/tutorial_scene.h"

#include <algorithm>

#include "battle/effects/effect_manager.h"
#include "battle/look/unit_model.h"
#include "core/assets/asset_bundle_manager.h"
#include "core/assets/table_assets.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/sound/sound_manager.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "engine/draw/screen.h"
#include "engine/random.h"
#include "engine/stage/camera/camera.h"
#include "engine/stage/camera/camera_fade.h"
#include "engine/stage/ground/agent.h"
#include "engine/stage/ground/trigger.h"
#include "engine/time/clock.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/widget.h"
#include "engine/tween/tween.h"
#include "net/commands/tutorial.h"
#include "screens/world/tutorial/tutorial_battle_map.h"
#include "screens/world/tutorial/tutorial_choice.h"
#include "screens/world/tutorial/tutorial_download.h"
#include "screens/world/tutorial/tutorial_item.h"
#include "screens/world/tutorial/tutorial_msg.h"
#include "screens/world/tutorial/tutorial_object_trigger.h"
#include "screens/world/tutorial/tutorial_rules.h"
#include "screens/world/walk/battle_swap.h"
#include "screens/world/walk/follow_camera.h"
#include "screens/world/walk/footsteps.h"
#include "screens/world/walk/habitat.h"
#include "screens/world/walk/monster_fms.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/window/shown.h"
#include "ui/pieces/window/slide_panel.h"

COMPONENT(TutorialScene)

using Data::GlobalData;

namespace {

constexpr int TALK_OVER = -1;  // in place of a line's number

void ShowArrival(const Object& whoever) {
    EffectManager::PlayEffect(whoever.WorldPosition(), "fx_EntryYoungPet");
}

// The effect is started first, at the place where the figure still stands.
void Leave(Object& whoever) {
    ShowArrival(whoever);
    whoever.SetActive(false);
}

// On the screen: whoever came there would stand on the toes of another, or be cut by the edge.
std::vector<Rect> TakenPlaces(const std::vector<UnitModel*>& figures, const Camera& camera) {
    constexpr float EDGE = 60 * Screen::UNITS_PER_PIXEL;
    constexpr float ASIDE = 0.4f;  // of a figure's height
    const Rect screen = Screen::World();
    std::vector<Rect> taken = {{screen.min, {screen.min.x + EDGE, screen.max.y}},
                               {{screen.max.x - EDGE, screen.min.y}, screen.max}};
    for (const UnitModel* each : figures) {
        const Rect place = SeenFrom(camera, *each).place;
        // A figure that is 100 high on the screen takes 40 more on its left and on its right,
        // while its height stays as it is.
        const Vec2 aside(place.Size().y * ASIDE, 0);
        taken.push_back({place.min - aside, place.max + aside});
    }
    return taken;
}

}  // namespace

// ---- The meadow ------------------------------------------------------------------------------------

void TutorialScene::Created() {
    swap_ = &Owner().Add<BattleSwap>();
    for (const Ref<Object>& each : Others()) StandInLight(UnitModel::Of(*each), "other");
    fade_ = _3DCamera->Owner().Get<CameraFade>();
}

// The order counts: without the table nothing else is set up, configData_ is a row of it, and the
// camera needs the summoner to know where to look. GoOn comes last because it may start a battle
// or make creatures at once.
void TutorialScene::Started() {
    tutorialTable_ = ReadEncipheredTable<JsonData::TutorialTable>("c_tutorial");
    if (!tutorialTable_) return;
    if (_Bgm) SoundManager::Instance()->ChangeBGM(_Bgm, true);
    if (const auto map = AssetBundleManager::Instance()->GetAsset<Template>("Tutorial_Battle"))
        battleMap_ = Object::Instantiate(*map, nullptr, Visibility::Hidden).Get<TutorialBattleMap>();
    SetShown(battleMap_, false);
    configData_ = FindRow(tutorialTable_, &JsonData::TutorialTable::TutoConfig, _ConfigIdx);
    GlobalData::Instance()->mapMode = Data::MapMode::Zone;
    StandSummoner();
    _Download->Owner().SetActive(true);
    // Before GoOn, which takes up the talk only while capturePet_ is empty.
    if (const auto kept = tutoTamingList.Take()) RenewCapturePet(kept->pets);
    // A share of 1 puts the camera at its goal at once, where AfterFrame would let it glide there.
    CameraMove(1);
    OpenFromDark(fade_.get());
    GoOn();
}

// Where the player has left, also on another device.
void TutorialScene::GoOn() {
    const auto [line, young] =
        std::pair(GlobalData::Instance()->appData.tutoLine, GlobalData::Instance()->appData.tutoYoung);
    if (line != TALK_OVER && capturePet_.empty()) return _TutorialMsg->Init(*this, tutorialTable_, line);
    for (const Ref<Object>& each : Others()) each->SetActive(false);
    FreeField();
    using Table = JsonData::TutorialTable;
    const auto met = FindRow(tutorialTable_, &Table::TutoYoung, young);
    const auto pet = met ? FindRow(tutorialTable_, &Table::TutoPet, met->nPointToIdx) : nullptr;
    pet ? StartBattle(met, pet) : TellWhatToDo();
}

// Who talks with the player, and the creatures that came with them.
std::vector<Ref<Object>> TutorialScene::Others() const {
    std::vector<Ref<Object>> others = _Pets;
    others.insert(others.end(), {_IeanModel, _ElcaricsModel});
    return others;
}

void TutorialScene::StandSummoner() {
    summoner_ = MakeSummoner(Data::UserData::Instance().Gender, _StartPosition.get(),
                             {_Speed, _Acceleration, _AngularSpeed});
    // Without a summoner the scene runs on, so whatever uses summoner_ later has to check it
    // first.
    if (!summoner_) return;
    summoner_->SetTouchable(false);
    StandInLight(*summoner_, "own", MapRank::Walker);
    summoner_->Owner().Add<Visitor>();
    summoner_->Owner().Add<Footsteps>();
}

void TutorialScene::Frame() {
    if (isSelPetSucc.Take()) _Choice->FinishTutorial();
    if (isTutoComplete.Take()) _Choice->SetOut();
    CallAgain();
    _InvenButton->SetActive(!capturePet_.empty() && !_Choice->IsOpen());  // its popup shows them, too
    // The gate needs both the end of the talk and the finished download, in whichever order they
    // come. Once it is active this returns early, so its effect is played a single time.
    if (!isMsgEnd_ || !_Download->IsFinished() || _ExitPotal->ActiveSelf()) return;
    _ExitPotal->SetActive(true);
    ShowArrival(*_ExitPotal);
}

void TutorialScene::AfterFrame() {
    if (!summoner_) return;
    // Moves after the frame's other work, a part of the way each time, so the camera trails behind
    // its goal.
    CameraMove(CameraShare(_SmoothSpeed));
    if (Arrive(*summoner_) && IsWithOthers())
        Tween(summoner_->Owner()).LookAt(_IeanModel->WorldPosition(), 0.3f);
}

// Uses summoner_ without a check, so callers must make sure of it. With the others the view hangs
// on the summoner's place alone; on the open field it looks at a point ahead of her. The rotations
// are set in degrees.
TutorialScene::View TutorialScene::ViewOf(bool isWithOthers) const {
    const Object& summoner = summoner_->Owner();
    return {isWithOthers ? summoner.WorldPosition() + _ZoomOffset
                         : Ahead(summoner) + _FrontOffset + _CameraOffset,
            Quat(glm::radians(isWithOthers ? _ZoomRotate : _CameraRotate))};
}

void TutorialScene::CameraMove(float share) {
    if (!summoner_) return;
    const View goal = ViewOf(IsWithOthers());
    Object& camera = _3DCamera->Owner();
    camera.SetWorldPosition(glm::mix(camera.WorldPosition(), goal.place, share));
    camera.SetWorldRotation(glm::slerp(camera.WorldRotation(), goal.turn, share));
}

void TutorialScene::GoTo(Object& goal) {
    OnMapClick(goal.WorldPosition());
    // Has to follow OnMapClick, which clears goal_ because a touch on the bare ground leads to no
    // object.
    goal_ = &goal;
}

void TutorialScene::OnMapClick(const Vec3& place) {
    goal_ = nullptr;
    // Touches on the ground don't move her while she is with the others or in a battle, and the
    // message stays as it is then.
    if (IsWithOthers() || !summoner_ || isBattle_) return;
    _TutorialMsg->Hide();  // the call has been heard
    WalkWhereTouched(*summoner_, place);
}

// ---- The talk --------------------------------------------------------------------------------------

void TutorialScene::EventProc(TutoEventFlag flag) {
    switch (flag) {
        case TutoEventFlag::MapGuid:
            _TutorialMsg->Hide();
            return _MapGuid->SetActive(true);
        case TutoEventFlag::SpawnElcarics:
            _ElcaricsModel->SetActive(true);
            ShowArrival(*_ElcaricsModel);
            return;
        case TutoEventFlag::SpawnMonster:
            return MakeMonster();
        case TutoEventFlag::End:
            // Relies on the order of Course: from Leaving on, another End event doesn't start a
            // second farewell.
            if (course_ < Course::Leaving) Run(CloseTalk());
            return;
        case TutoEventFlag::None:
        case TutoEventFlag::GetGlasses:
            return;
    }
}

bool TutorialScene::IsTalking() const {
    return _TutorialMsg->IsTalking();
}

bool TutorialScene::IsWalking() const {
    // Answers false as well when there is no summoner or she has no agent.
    const Agent* agent = summoner_ ? summoner_->Owner().Get<Agent>() : nullptr;
    return agent && agent->HasPath();
}

bool TutorialScene::IsIdle() const {
    return !IsTalking() && !IsWithOthers() && CanMeet() && summoner_ && !IsWalking();
}

// Whoever was not heard says it again.
void TutorialScene::CallAgain() {
    constexpr float PATIENCE = 8;
    if (!_MapGuid->IsShown() || !IsIdle()) return;
    // Only idle time is counted, and a walk in between doesn't set it back here: 5 seconds, a walk
    // and 3 more make the 8.
    silence_ += Time::Delta();
    if (silence_ < PATIENCE) return;
    silence_ = 0;
    _TutorialMsg->Repeat();
}

// Called by the last mark of the way, and by TutorialMsg::Init when it passes over this part of
// the talk. EventCheck has held the talk at the MapGuid line, so the step to the next one is made
// here.
void TutorialScene::MapGuidEnd() {
    course_ = Course::Talking;
    _MapGuid->SetActive(false);
    _TutorialMsg->NextMsg();
    if (!summoner_) return;
    StandStill(*summoner_);
    // If no walk to the place can be started she is set down there, so that the talk doesn't go on
    // without her.
    if (!WalkTo(*summoner_, _PlayerPos->WorldPosition()))
        summoner_->Owner().SetWorldPosition(_PlayerPos->WorldPosition());
}

void TutorialScene::EndMsg() {
    // Frame waits for this before it shows the gate.
    isMsgEnd_ = true;
    _TutorialMsg->Hide();
}

// The others leave, and the field is the player's.
Task TutorialScene::CloseTalk() {
    constexpr float APART = 0.5f;
    // Set before the first wait, so that an End event in the meantime finds the farewell under
    // way.
    course_ = Course::Leaving;
    Leave(*_IeanModel);
    co_await Seconds(APART);
    Leave(*_ElcaricsModel);
    for (size_t i = 0; i < _Pets.size(); ++i) {
        // With two pets the figures leave at 0, 0.5, 1 and 1.5 seconds, and the field opens right
        // after the last.
        co_await Seconds(APART);
        Leave(*_Pets[i]);
    }
    FreeField();
    TellWhatToDo();
}

// Reached after the farewell, or straight from GoOn when the talk is skipped. Storing TALK_OVER
// makes the next start skip it too.
void TutorialScene::FreeField() {
    // Before MakeMonster, because new creatures ask IsTalkOver whether their triggers may work.
    course_ = Course::Free;
    GlobalData::Instance()->Change(&Data::AppData::tutoLine, TALK_OVER);
    MakeMonster();
    // Creatures that came during the talk may still have their triggers off. Places in the list
    // can be empty.
    for (const Ref<Object>& monster : monsters_)
        if (monster) monster->Get<TutorialObjectTrigger>()->SetEnabled(true);
    EndMsg();
}

void TutorialScene::TellWhatToDo() {
    if (Notices::messages)
        Notices::messages->ShowT2(DisplayText("tuto_end_title"), DisplayText("tuto_end"), {});
}

// ---- The creatures ---------------------------------------------------------------------------------

void TutorialScene::MakeMonster() {
    if (!summoner_) return;
    const Habitat habitat{.centre = _Center->WorldPosition(),
                          .range = _MonsterRange,
                          .most = _MaxMonster,
                          .visitor = summoner_->Owner().WorldPosition(),
                          .shyness = 0};
    // They come where they will be seen as soon as the field is the player's.
    Object& camera = _3DCamera->Owner();
    // The test for a clear place looks through the real camera, so the camera is moved to the
    // walking view for the search and put back below. A return in between would leave it there.
    const View now{camera.WorldPosition(), camera.WorldRotation()}, then = ViewOf(false);
    camera.SetWorldPosition(then.place);
    camera.SetWorldRotation(then.turn);
    const auto isClear = [&](const Vec3& place) {
        // The taken places are worked out anew for each try, so a creature that was just made
        // counts for the next one.
        return Standing::IsClear(place, TakenPlaces(_Root->GetAllBelow<UnitModel>(), *_3DCamera));
    };
    Populate(habitat, monsters_, isClear, [this](const Vec3& place) { return MakeYoungPet(place); });
    camera.SetWorldPosition(now.place);
    camera.SetWorldRotation(now.turn);
}

// Answers null when there are no settings, when the drawn kind is already there often enough, or
// when a row or the model can't be had. A kind that is turned down isn't drawn again here.
Object* TutorialScene::MakeYoungPet(const Vec3& place) {
    using Table = JsonData::TutorialTable;
    if (!configData_) return nullptr;
    const int draw = Random::Range(0, TutorialRules::SumOfChances(*configData_) + 1);
    const int kind = TutorialRules::PickYoung(*configData_, draw);
    // Empty places and creatures without a young row don't count.
    const auto alike = std::ranges::count_if(monsters_, [kind](const Ref<Object>& each) {
        const auto* monster = each ? each->Get<TutorialObjectTrigger>() : nullptr;
        return monster && monster->Young() && monster->Young()->nIdx == kind;
    });
    // With a chance of 30 in 100 and _MaxMonster at 5, MostOf reckons with 6 and allows 2, so a
    // third of that kind is refused.
    if (alike >= TutorialRules::MostOf(*configData_, kind, _MaxMonster + 1)) return nullptr;
    const auto young = FindRow(tutorialTable_, &Table::TutoYoung, kind);
    const auto pet = young ? FindRow(tutorialTable_, &Table::TutoPet, young->nPointToIdx) : nullptr;
    UnitModel* model =
        pet ? UnitModel::Make(std::to_string(young->nModelprefab), _Center.get(), false) : nullptr;
    if (!model) return nullptr;
    // Before the rank is set, since the Standing is used below without a check.
    StandWild(*model, place, {_Speed, _Acceleration, _AngularSpeed});
    model->Owner().Get<Standing>()->SetRank(MapRank::Young, model);
    TutorialObjectTrigger& trigger = model->Owner().Add<TutorialObjectTrigger>();
    trigger.SetMonster(young, pet);
    // A creature that appears during the talk can't be met until FreeField turns its trigger on.
    trigger.SetEnabled(IsTalkOver());
    return &model->Owner();
}

bool TutorialScene::CanMeet() const {
    return !isBattle_ && !Touch::IsOnWidget(Vec2(0));
}

void TutorialScene::StartBattle(const RowRef<JsonData::TutoYoungData>& young,
                                const RowRef<JsonData::TutoPetData>& pet) {
    // A second creature met at the same moment changes nothing, and without a battle map no battle
    // begins.
    if (isBattle_ || !battleMap_) return;
    isBattle_ = true;
    // Kept here because the creature that passed the rows destroys itself right after this call,
    // while ShowBattle still needs them.
    met_ = {young, pet};
    // Stored before the battle is shown, so that GoOn can return to it after a break.
    GlobalData::Instance()->Change(&Data::AppData::tutoYoung, young->nIdx);
    if (summoner_) StandStill(*summoner_);
    swap_->Begin(fade_.get(), {}, {this, &TutorialScene::ShowBattle});
}

void TutorialScene::ShowBattle() {
    _Root->SetActive(false);
    SetShown(battleMap_, true);
    OpenFromDark(battleMap_->Owner().GetBelow<CameraFade>());
    battleMap_->Init(*this, met_.first, met_.second);
}

void TutorialScene::EndBattle() {
    isBattle_ = false;
    // Clears the stored creature, or the next start would lead back into this battle.
    GlobalData::Instance()->Change(&Data::AppData::tutoYoung, 0);
    battleMap_->DestroyData();
    SetShown(battleMap_, false);
    _Root->SetActive(true);
    OpenFromDark(fade_.get());
    // Fills the place of the creature that was met, which is gone from the field.
    MakeMonster();
}

// ---- Who is kept -------------------------------------------------------------------------------------

void TutorialScene::RenewCapturePet(const std::vector<TutoPetInfo>& list) {
    // Replaces the whole list. An entry without a row in the table is left out, but the others
    // keep their index in the given list: if the second of three is unknown, 0 and 2 remain.
    capturePet_.clear();
    for (size_t i = 0; i < list.size(); ++i)
        if (auto row = FindRow(tutorialTable_, &JsonData::TutorialTable::TutoPet, list[i].sidx))
            capturePet_.emplace_back(static_cast<int>(i), std::move(row), list[i]);
}

bool TutorialScene::IsMaxCaputrePet() const {
    return capturePet_.size() >= MOST_TUTO_PETS;
}

void TutorialScene::OnClickInven() {
    constexpr float RIM = 25, PLACE = 101;
    if (_Inven->IsOpen()) return _Inven->Close();
    // The window grows with its contents: three creatures make 25 + 3 * 101 = 328. A second click
    // closes it before any of this.
    _Inven->Owner().Get<Widget>()->SetHeight(RIM + PLACE * static_cast<float>(capturePet_.size()));
    _Inven->Open();
    TutorialItem::Fill(*_InvenGrid, capturePet_);
}

void TutorialScene::InitChoicePanel() {
    // The gate may ask again while the panel is open, and that must not open it anew.
    if (_Choice->IsOpen() || !CanMeet()) return;
    // She stops first, so that she doesn't walk on behind the panel.
    if (summoner_) StandStill(*summoner_);
    _Choice->Open(tutorialTable_, capturePet_);
}
