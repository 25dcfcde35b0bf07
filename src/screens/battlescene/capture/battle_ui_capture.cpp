/*
 * Lets the player, or the summoner by itself, deal with a young monster after a battle.
 * EnableButton opens a turn: by hand it shows the menu, by itself it asks CaptureChoice and goes
 * on through the same methods that the clicks use. Feeding, capturing and letting go are passed to
 * BattleMgrBase, which also supplies the young monster. ListFood sets the dishes, the selected
 * index and the mark of a proposal together, and they belong together until a dish is confirmed.
 */
#include "screens/battlescene/capture/battle_ui_capture.h"

#include <algorithm>

#include "battle/around/capture_choice.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/ground/battle_screen.h"
#include "battle/units/young_pet.h"
#include "core/texts/text.h"
#include "data/model/pets/pet_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/shops.h"
#include "engine/sound/cues.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "net/commands/item.h"
#include "net/http_manager.h"
#include "screens/battlescene/capture/battle_food_item.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/unfolding.h"
#include "ui/pieces/values/gauge_bar.h"

COMPONENT(BattleUICapture)

namespace {

// The text is held between 0 and 100 percent, while the gauge gets the share as it is: 1.2 reads
// as 100 percent.
void ShowShare(GaugeBar& gauge, float share) {
    gauge.Grow(share, 1, Format("{0:p0}", std::clamp(share, 0.0f, 1.0f)));
}

// What promises most before the next throw.
const char* AdviceFor(const YoungPet& young) {
    constexpr float CERTAIN = 0.99f;
    // Satisfaction goes before hunger: at 0.99 the advice is to capture, even if the monster could
    // still eat. The stock of dishes matters when neither limit is reached.
    if (young.GetSatisPercent() >= CERTAIN) return "마음을 열었어요. 포획해 보세요!";
    if (young.GetHungerPercent() >= 1) return "배가 불러요. 이제 포획해 보세요.";
    const bool hasDish = std::ranges::any_of(Data::UserData::Instance()._CookItemList,
                                             [](const auto& entry) { return entry.second->cnt > 0; });
    return hasDish ? "먹이면 마음을 열어요." : "줄 수 있는 요리가 없어요.";
}

// While it eats, or does what it likes.
constexpr std::string_view ITS_TURN = "어떻게 하나 지켜보세요...";

// The name, and how many of its kind the player has already.
std::string Introduce(const YoungPet& young) {
    const auto own = std::ranges::count_if(Data::UserData::Instance()._PetList, [&](const auto& entry) {
        return entry.second->idx() == young.GetCapturePetIdx();
    });
    if (own == 0) return young.GetName();
    return young.GetName() + "  [C9C9F0]" + Format(DisplayText("보유 {0:n0}"), own) + "[-]";
}

YoungPet* Young() {
    return BattleMgrBase::Instance ? BattleMgrBase::Instance->GetYoungPet() : nullptr;
}

}  // namespace

void BattleUICapture::Created() {
    _FoodGrid->chosen.Add({this, &BattleUICapture::OnClickFoodItem});
}

void BattleUICapture::Shown() {
    // The menu has to be set before RefreshCaptureInfo, which reads from it whose turn it is.
    ShowMenu(!IsAuto());
    ShowFood(false);
    ListFood();
    ExpectPictures(*_FoodSelect);
    const YoungPet* young = Young();
    if (!young) return;
    _InfoName->SetText(Introduce(*young));
    RefreshCaptureInfo();
    if (!IsAuto()) PlayCue(Cue::Summon);
}

void BattleUICapture::RefreshCaptureInfo() {
    const YoungPet* young = Young();
    if (!young) return;
    const bool isFull = young->GetHungerPercent() >= 1;
    ShowShare(*_Hunger, young->GetHungerPercent());
    ShowShare(*_Satis, young->GetSatisPercent());
    _FoodButtonOn->SetActive(!isFull);
    _FoodButtonOff->SetActive(isFull);
    // By hand, a hidden menu means that the monster is busy. When the summoner acts by itself the
    // menu is always hidden and tells nothing, hence the test of IsAuto.
    const bool isItsTurn = !IsAuto() && !_MenuSelect->ActiveSelf();
    _Advice->SetText(std::string(isItsTurn ? ITS_TURN : AdviceFor(*young)));
    _Advice->Owner().SetActive(true);
}

// ---- By itself -------------------------------------------------------------------------------------

bool BattleUICapture::IsAuto() const {
    const bool isFirst = BattleMgrBase::Instance && BattleMgrBase::Instance->isTutorial;
    // Three things must agree: an option is chosen for the field, nobody has stopped the summoner
    // in this battle, and it is not the tutorial.
    return ZoneManager::Instance().captureOption != CaptureOption::None && !isStopAuto_ && !isFirst;
}

void BattleUICapture::EnableButton(bool isEnable) {
    ShowMenu(isEnable && !IsAuto());
    if (isEnable)
        RefreshCaptureInfo();
    else
        _Advice->SetText(std::string(ITS_TURN));
    const YoungPet* young = Young();
    // From here on the summoner decides by itself. The end of a turn, a player who chooses, and a
    // missing monster all stop here.
    if (!isEnable || !IsAuto() || !young) return;
    const CaptureChoice choice =
        CaptureChoice::Of(ZoneManager::Instance().captureOption, young->GetHungerPercent(),
                          young->GetSatisPercent(), Data::UserData::Instance()._CookItemList);
    switch (choice.act) {
        case CaptureChoice::Act::Feed:
            return Feed(*choice.dish, true);
        case CaptureChoice::Act::Capture:
            return OnClickCapture();
        case CaptureChoice::Act::GiveUp:
            return OnClickCancel();
        case CaptureChoice::Act::AskPlayer:
            return;
    }
}

// ---- By hand ---------------------------------------------------------------------------------------

void BattleUICapture::ShowMenu(bool isShown) {
    // Seconds until it can be seen. Whatever is touched before was meant for other things.
    constexpr float ARRIVAL = 0.5f;
    // Pauses when the menu newly appears. If it is shown already, another call does not lock the
    // player out for half a second again.
    if (isShown && !_MenuSelect->IsShown()) Touch::Pause(ARRIVAL);
    _MenuSelect->SetActive(isShown);
    Touch::PauseAfterClick();  // dishes and commands lie in the same place
}
void BattleUICapture::ShowFood(bool isShown) {
    _FoodSelect->SetActive(isShown);
}

void BattleUICapture::OnClickCapture() {
    ShowMenu(false);
    _Advice->Owner().SetActive(false);
    if (BattleMgrBase::Instance) BattleMgrBase::Instance->SummonerCapture();
}

void BattleUICapture::OnClickCancel() {
    ShowMenu(false);
    // Letting the monster go ends the battle in the same state as a failed capture.
    if (BattleMgrBase::Instance) BattleMgrBase::Instance->AllBattleEnd(CaptureState::Fail);
}

void BattleUICapture::OnClickGiveFood() {
    ShowMenu(false);
    ShowFood(true);
    ListFood();
    // The cells need their final places before the view can scroll to the proposed one.
    _FoodGrid->Layout()->Settle();
    if (const Object* proposed = _FoodGrid->Cell(selectFood_)) BringIntoView(*_FoodGrid->View(), *proposed);
}

// The best liked first.
void BattleUICapture::ListFood() {
    dishes_.clear();
    for (const auto& [key, dish] : Data::UserData::Instance()._CookItemList)
        if (dish->cnt > 0) dishes_.push_back(dish);
    // Stable, so dishes that are liked equally keep the order of the player's list.
    std::ranges::stable_sort(dishes_, std::greater(),
                             [](const auto& dish) { return dish->tableData->m_nlike; });
    // -1 stands for no choice, here and in ShowChoice and OnClickGiveFoodOk.
    selectFood_ = Young() ? ProposedDish(dishes_, Young()->MissingSatisfaction()) : -1;
    isProposed_ = true;
    _FoodGrid->Fill<BattleFoodItem>(dishes_.size(), [this](BattleFoodItem& row, int index) {
        row.Init(dishes_[static_cast<size_t>(index)]);
        row.SetSelect(index == selectFood_);
    });
    ShowChoice();
}

void BattleUICapture::ShowChoice() {
    _Feed->SetOff(selectFood_ < 0);
}

void BattleUICapture::OnClickFoodItem(int index) {
    // A first touch on the proposed dish agrees.
    selectFood_ = index == selectFood_ && !isProposed_ ? -1 : index;
    // Cleared after the line above has read it. With dish 2 proposed, a first touch on 2 keeps it
    // and a second one gives -1; a touch on 4 selects 4 at once.
    isProposed_ = false;
    Touch::PauseAfterClick();  // a double tap chooses, too
    _FoodGrid->Refresh();
    ShowChoice();
}

void BattleUICapture::OnClickGiveFoodOk() {
    if (selectFood_ < 0)
        return Refuse(dishes_.empty() ? "줄 수 있는 요리가 없어요." : "줄 요리를 골라 주세요.");
    // Copies the pointer, so the dish stays alive during Feed even if ListFood empties dishes_
    // meanwhile.
    const auto dish = dishes_[static_cast<size_t>(selectFood_)];
    // The count was tested when the list was made, but the dish is shared with the player's stock
    // and may have run out since.
    if (dish->cnt <= 0) return;
    ShowFood(false);
    Feed(*dish, false);
}

void BattleUICapture::OnClickGiveFoodCancel() {
    ShowFood(false);
    ShowMenu(true);
}

void BattleUICapture::Feed(const Data::CookItemData& dish, bool isByItself) {
    // The battle is told first and does not wait for the server's answer to the request below.
    if (BattleMgrBase::Instance) BattleMgrBase::Instance->GiveFood(dish.tableData);
    HttpManager::SendPost(P_ITEM_GIVE_FOOD{dish.idx, dish.sidx, 1},
                          isByItself ? LoadingOption::Full : LoadingOption::Small);
}
