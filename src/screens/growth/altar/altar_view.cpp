/*
 * Shows one pet at an altar and holds the checks made before something is done with it. Frame
 * calls RefreshData when a refresh is pending, and that fills the panels from pet_.
 * RefusesCompanion and AsksToLeaveDecks return true when they have stepped in, so the caller must
 * then stop.
 */
#include "screens/growth/altar/altar_view.h"

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/pets/pet_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/toolkit/touch/button.h"
#include "screens/growth/altar/altar_popups.h"
#include "ui/pets/pet_stat_line.h"
#include "ui/popup/asked_about.h"

void AltarView::RefreshData() {
    if (!pet_) return;
    _PetStatus->SetPetStatus(pet_);
    _PetModel->ShowPet(*pet_);
    _Soul->Show(pet_);
    _Growth->SetText(Growth());
    _Needs->SetText(Needs());
    ShowState();
}

// At level 1 the rank is hidden behind a question mark; from level 2 it appears in its own colour.
std::string AltarView::Growth() const {
    const std::string rank = pet_->GetAverageRateString();
    return pet_->level() > 1 ? InColourOf(rank, rank) : "?";
}

// Index 0 is the quiet label and button, index 1 the ready pair, and just one pair is active. The
// quiet text depends on whether the pet is below the level; an empty act leaves the button's text
// alone.
void AltarView::ShowReadiness(bool isReady, int level, const std::string& act) {
    const size_t shown = isReady ? 1 : 0;
    _EvolutionLabel[0]->SetText(pet_->level() < level ? "어린 친구들만 데리고 나가 보게. 금방 배운다네."
                                                      : "제단이 잠들어 있어요.");
    for (size_t i = 0; i < 2; ++i) {
        _EvolutionLabel[i]->Owner().SetActive(i == shown);
        _EvolutionBtn[i]->Owner().SetActive(i == shown);
    }
    if (!act.empty()) _EvolutionBtn[shown]->SetText(act);
}

void AltarView::SetQuietTouchable(bool isTouchable) {
    _EvolutionBtn[0]->Owner().Get<Button>()->SetInteractive(isTouchable);
}

// Falls back to an empty row, so callers get a valid reference even without the table.
const JsonData::Altartable& AltarView::Rules() {
    const auto& rules = DataManager::Instance()._AltarTable;
    return rules ? *rules : *EmptyRow<JsonData::Altartable>();
}

AltarPopups& AltarView::Popups() const {
    return *Owner().GetAbove<AltarPopups>();
}

bool AltarView::RefusesCompanion(std::string_view refusal) const {
    if (Data::GlobalData::Instance()->representPetUID != pet_->uid()) return false;
    Notices::ShowRefusal(DisplayText(refusal) + "\n" +
                         DisplayText("다른 대표 소환수는 설정에서 고를 수 있습니다."));
    return true;
}

// True means that the question is open and the act goes on through then, not in the caller. The
// pet must be set.
bool AltarView::AsksToLeaveDecks(std::string_view title, PopupCallback then) {
    if (!pet_->isEntry()) return false;
    AskAbout({Subject(*pet_)}, title, "엔트리 중인 소환수입니다.\n엔트리에서 해제 하시겠습니까?",
             std::move(then));
    return true;
}

void AltarView::LeaveDecks() {
    if (!pet_->isEntry()) return;
    pet_->removeEntry();
    PetInfoBottomSignals::RefreshPetInfo.Raise();
}

bool AltarView::IsSeen() const {
    return Owner().IsShown();
}

void AltarView::BtnPetBook() {
    if (pet_) Popups().showInBook(pet_->idx());
}

void AltarView::ShowSoulPointRecoveryPopup() {
    _Soul->ShowSoulPointRecoveryPopup(*Popups()._ItemOneUsePopup);
}

void AltarView::ShowEvolutionInfo() {
    _EvolutionInfo->SetActive(true);
}

void AltarView::HideEvolutionInfo() {
    _EvolutionInfo->SetActive(false);
}

void AltarView::Frame() {
    if (refresh_.Take()) RefreshData();
}

void AltarView::Hidden() {
    HideEvolutionInfo();
    PetView::Hidden();
}
