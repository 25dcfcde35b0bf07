/*
 * Runs one meeting from Init to Leave: the models are set up, the summoner walks over, and then
 * the capture button appears. A try is decided at the touch of the button and revealed later by
 * CheckCapture; a failure leads through Dodge back to the button, a success sends a request.
 * Answers of the server reach the map as signals that Frame picks up, and they open the result or
 * hand the new list to the scene and leave. isCapturing_ holds off a second throw and isEnd_ a
 * second decision, so each path that gives the player another go has to clear its flag.
 */
#include "screens/world/tutorial/tutorial_battle_map.h"

#include "battle/effects/effect_base.h"
#include "battle/effects/effect_manager.h"
#include "battle/look/summoner/summoner_look.h"
#include "battle/look/unit_model.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "engine/random.h"
#include "engine/stage/world/sheet.h"
#include "engine/text/format.h"
#include "engine/toolkit/tween/component_tween.h"
#include "engine/toolkit/widget/label.h"
#include "engine/tween/tween.h"
#include "net/http_manager.h"
#include "screens/battlescene/capture/catch_stage.h"
#include "screens/battlescene/stage/battle_camera.h"
#include "screens/world/tutorial/tutorial_item.h"
#include "screens/world/tutorial/tutorial_result.h"
#include "screens/world/tutorial/tutorial_rules.h"
#include "screens/world/tutorial/tutorial_scene.h"
#include "ui/pieces/list/card_cell.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/window/popup.h"

COMPONENT(TutorialBattleMap)

using ResultMode = TutorialResult::ResultMode;

namespace {

const Quat RIGHT(glm::radians(Vec3(0, 90, 0)));
const Quat LEFT(glm::radians(Vec3(0, -90, 0)));
constexpr float TURNING = 0.1f;

}  // namespace

void TutorialBattleMap::Created() {
    _ChoiceGrid->chosen.Add({this, &TutorialBattleMap::OnClickChoiceItem});
}

void TutorialBattleMap::Frame() {
    if (const auto answer = result.Take()) ShowResult(*answer);
    if (const auto answer = addPetSucc.Take()) Renew(answer->pets_list);
    // Adding and replacing end alike: either answer carries a list of pets for the scene, and then
    // the battle is left.
    if (const auto answer = changePetSucc.Take()) Renew(answer->pets_list);
}

// ---- The meeting -----------------------------------------------------------------------------------

void TutorialBattleMap::Init(TutorialScene& scene, RowRef<JsonData::TutoYoungData> youngData,
                             RowRef<JsonData::TutoPetData> petData) {
    tutorialScene_ = &scene;
    youngPetData_ = std::move(youngData);
    petData_ = std::move(petData);
    // Satisfaction is rolled once for the meeting, so the chance stays the same for every try at
    // this creature.
    const int satisfaction = Random::Range(youngPetData_->nSatisMin, youngPetData_->nSatisMax);
    capturePercent_ = TutorialRules::CapturePercent(satisfaction, youngPetData_->nSatisMax);
    _CaptrueButton->SetActive(false);
    _ToastObj->SetActive(false);
    // The models have to stand before Announce and Approach, which take the place of the effect
    // and the path of the walk from them.
    StandModels();
    Announce();
    if (BattleCamera::current) {
        BattleCamera::current->Init(_CenterPos.get(), nullptr);
        BattleCamera::current->CameraChange(CameraPositon::Basic);
    }
    // This comes last because without models it calls HasApproached at once, and that shows the
    // button which was hidden above.
    Approach();
}

void TutorialBattleMap::StandModels() {
    const int gender = Data::UserData::Instance().Gender;
    summoner_ = UnitModel::Make(SummonerLook::Body(gender), _PlayerPos.get());
    youngPet_ = UnitModel::Make(std::to_string(youngPetData_->nModelprefab), _YoungPetPos.get(), false);
    // The tuples hold references to the members, so the loop works on summoner_ and youngPet_
    // themselves. The two are turned by 90 and -90 degrees about the y axis and so look in
    // opposite directions.
    const std::tuple<Ref<UnitModel>&, const char*, const Quat&> sides[] = {{summoner_, "own", RIGHT},
                                                                           {youngPet_, "wild", LEFT}};
    for (const auto& [unit, foot, turn] : sides) {
        if (!unit) continue;
        unit->StandOn(foot);
        unit->Owner().SetRotation(turn);
    }
}

void TutorialBattleMap::Announce() {
    _InfoContent->SetText(Format(DisplayText("{0} 이/가 등장했다!"), DisplayText(petData_->strName)));
    TutorialItem::Show(*_InfoPortrate, *petData_);
    if (youngPet_) EffectManager::PlayEffect(youngPet_->Owner().WorldPosition(), "fx_EntryYoungPet");
    _InfoPopup->Owner().SetActive(true);
    // Rewinding first lets the popup play from its beginning in a later meeting, too.
    _InfoPopup->ResetToStart();
    _InfoPopup->PlayForward();
}

void TutorialBattleMap::Approach() {
    constexpr float ROOM = 1, SECONDS = 1;
    if (!summoner_ || !youngPet_) return HasApproached();
    const Vec3 there = youngPet_->Owner().WorldPosition();
    // A unit vector from the creature towards the summoner, along which she stops short of it.
    // With the creature at x 2, the summoner at x -4 and front distances of 0.5 each, the gap is
    // 0.5 + 0.5 + 1 = 2 and she halts at x 0.
    const Vec3 way = glm::normalize(summoner_->Owner().WorldPosition() - there);
    summoner_->Play("run");
    summoner_->EndWayIn(SECONDS);
    Tween(summoner_->Owner())
        .MoveTo(there + way * (summoner_->GetFrontDist() + youngPet_->GetFrontDist() + ROOM), SECONDS)
        .Then({this, &TutorialBattleMap::HasApproached});
    _Catch->Begin(*_Glade, *summoner_, *youngPet_);
}

void TutorialBattleMap::HasApproached() {
    if (summoner_) summoner_->Play("idle");
    _CaptrueButton->SetActive(true);
}

void TutorialBattleMap::DestroyData() {
    _Catch->End();
    for (Ref<UnitModel>* unit : {&summoner_, &youngPet_})
        if (*unit) (*unit)->Owner().Destroy();
    // OnClickTaming and OnClickCancel leave this set when the battle ends; the next meeting on the
    // same map must be open to a decision again.
    isEnd_ = false;
}

// ---- Capture ---------------------------------------------------------------------------------------

void TutorialBattleMap::OnClickCapture() {
    constexpr int LONGEST = 3;
    if (std::exchange(isCapturing_, true)) return;
    if (summoner_) summoner_->Play("charge");
    if (youngPet_)
        captureEffect_ = EffectManager::PlayEffect(youngPet_->Owner().WorldPosition(), "fx_CaptureWait");
    _Catch->Throw();
    _CaptrueButton->SetActive(false);
    // The outcome is settled here, and CheckCapture only reveals it. A success waits the full
    // three seconds, while a failure waits a random number of whole seconds, so the creature can
    // break out early.
    isCapture_ = Random::Range(1, 100) <= capturePercent_;
    CallAfter<&TutorialBattleMap::CheckCapture>(
        static_cast<float>(isCapture_ ? LONGEST : Random::Range(1, LONGEST + 1)));
}

void TutorialBattleMap::CheckCapture() {
    // Cleared for both outcomes. After a success the button is still hidden, so no new throw can
    // start from it unless Refused brings it back.
    isCapturing_ = false;
    if (captureEffect_) captureEffect_->StopPlay();
    captureEffect_ = nullptr;
    if (!isCapture_) {
        _Catch->BreakOut();
        ShowFailure();
        return Dodge();
    }
    if (summoner_) summoner_->Play("win");
    _Catch->Celebrate(DisplayText("포획에 성공했다!"), CatchFeast::Length::Full);
    // There is no success handler here: ShowResult runs when Frame finds the answer in the result
    // signal.
    HttpManager::SendPost(P_SET_TEMP_TUTO_PET{.pet_sidx = petData_->nIdx}, LoadingOption::Full, {},
                          {this, &TutorialBattleMap::Refused});
}

// A refused request turns the success into a failed try: the summoner goes back to idle and the
// same creature can be tried again.
void TutorialBattleMap::Refused() {
    _Catch->BreakOut();
    HasApproached();
}

void TutorialBattleMap::Dodge() {
    constexpr float ASIDE = 0.9f;
    if (summoner_) summoner_->Play("idle");
    if (youngPet_) {
        youngPet_->Play("run");
        // Aside and back take 0.1 + 0.9 + 0.1 + 0.9 = 2 seconds, the delay after which EscYoungPet
        // puts the creature back to idle and shows the button. Change these times together.
        Tween(youngPet_->Owner())
            .RotateTo(RIGHT, TURNING)
            .MoveLocalX(1, ASIDE)
            .RotateTo(LEFT, TURNING)
            .MoveLocalX(0, ASIDE);
    }
    CallAfter<&TutorialBattleMap::EscYoungPet>(2);
}

void TutorialBattleMap::EscYoungPet() {
    CancelCall<&TutorialBattleMap::EscYoungPet>();
    if (youngPet_) {
        Tween(youngPet_->Owner()).RotateTo(LEFT, TURNING);
        youngPet_->Play("idle");
    }
    _CaptrueButton->SetActive(true);
}

void TutorialBattleMap::ShowFailure() {
    constexpr float POP = 0.2f;
    // The colour markup stays outside DisplayText, which gets the plain sentence alone.
    _ToastMsg->SetText("[A4A4A4]" + DisplayText("포획에 실패했다...") + "[-]");
    _ToastObj->SetActive(true);
    // Starting from nothing lets the toast grow. It takes 0.2 + 1 + 0.2 = 1.4 seconds and so is
    // gone before the button returns after 2.
    _ToastObj->SetScale(Vec3(0));
    Tween(*_ToastObj).ScaleTo(1, POP).Wait(1).ScaleTo(0, POP);
}

void TutorialBattleMap::ShowResult(const P_SET_TEMP_TUTO_PET_RESLUT& answer) {
    // Index -1 marks it as just captured, without a place among the kept ones.
    data_ = CaptureData(-1, petData_, answer.temp_info);
    _Result->Init(*tutorialScene_->Table(), data_, ResultMode::Basic);
    _Book->Init(*tutorialScene_->Table(), data_, ResultMode::Book);
    _Book->Owner().SetActive(false);
    _InfoPopup->Owner().SetActive(false);
    // The panel waits for the feast to end, and the feast leaves only once the panel has been
    // opened.
    _Catch->Feast()->Then({this, [this] {
                               if (summoner_) summoner_->Owner().SetActive(false);  // the rays lie above her
                               _ResultPanel->Open();
                               _Catch->Feast()->Leave();
                           }});
}

void TutorialBattleMap::OnClickShowBook() {
    _Book->Toggle();
}

// ---- Keep it or let it go --------------------------------------------------------------------------

void TutorialBattleMap::OnClickTaming() {
    // isEnd_ stays set while the choice is open. OnClickChoiceCancel or a refused request clears
    // it through Reopen.
    if (std::exchange(isEnd_, true)) return;
    if (tutorialScene_->IsMaxCaputrePet()) return ShowChoice();
    HttpManager::SendPost(P_SET_ADD_TUTO_PET(), LoadingOption::Full, {}, {this, &TutorialBattleMap::Reopen});
}

void TutorialBattleMap::OnClickCancel() {
    // Letting it go needs no request, so the battle ends at once.
    if (!std::exchange(isEnd_, true)) Leave();
}

void TutorialBattleMap::Renew(const std::vector<TutoPetInfo>& kept) {
    tutorialScene_->RenewCapturePet(kept);
    Leave();
}

void TutorialBattleMap::Leave() {
    for (const Ref<Popup>& popup : {_ResultPanel, _ChoicePanel, _ComparePanel}) {
        popup->Close();
        popup->Owner().SetActive(false);  // its tween would rest with the field's return
    }
    tutorialScene_->EndBattle();
}

void TutorialBattleMap::ShowChoice() {
    const std::vector<CaptureData>& kept = tutorialScene_->GetCapturePetList();
    TutorialItem::Fill(*_ChoiceGrid, kept);
    _ChoicePanel->Open();
}

void TutorialBattleMap::OnClickChoiceItem(int index) {
    // The cells were filled from this same list, so the cell's index is also the place in the
    // list. The copy keeps the index that OnClickChange sends.
    changeData_ = tutorialScene_->GetCapturePetList()[static_cast<size_t>(index)];
    _CompareLeft->Init(*tutorialScene_->Table(), changeData_, ResultMode::ChoiceOld);
    _CompareRight->Init(*tutorialScene_->Table(), data_, ResultMode::ChoiceNew);
    _ComparePanel->Open();
}

void TutorialBattleMap::OnClickChange() {
    // Success comes back as changePetSucc, and Renew then closes the panels. Until then they stay
    // open.
    HttpManager::SendPost(P_SET_CHANGE_TUTO_PET{.sel_idx = changeData_.index}, LoadingOption::Full);
}

void TutorialBattleMap::OnClickCompareCancel() {
    // Only the comparison closes. The choice below stays open for another pick, and isEnd_ stays
    // set.
    _ComparePanel->Close();
}

void TutorialBattleMap::OnClickChoiceCancel() {
    _ChoicePanel->Close();
    Reopen();
}
