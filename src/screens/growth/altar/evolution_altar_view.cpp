/*
 * Leads a ready pet through the questions before an evolution, sends the request and shows how it
 * ended. ShowEvolutionSelectPopup runs the checks, ChooseMaterials opens the choice of goods,
 * EvolutionSelectNext keeps the chosen item in evolutionType_, and EvolutionStartPopupOK posts it.
 * EvolutionComplete takes the outcome and settles the decks, then lets the base class play the
 * wait before the newcomer or the failure is shown.
 */
#include "screens/growth/altar/evolution_altar_view.h"

#include "core/texts/text.h"
#include "data/growth/altar_recipe.h"
#include "data/growth/evolution.h"
#include "data/tables/rows/pets.h"
#include "engine/log.h"
#include "engine/service/services.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "screens/growth/altar/altar_popups.h"
#include "screens/growth/altar/popups/altar_material_popup.h"
#include "screens/growth/altar/popups/altar_outcome_popup.h"
#include "screens/growth/altar/popups/evolution_start_popup.h"
#include "ui/species/needs.h"

COMPONENT(EvolutionAltarView)

void EvolutionAltarView::Shown() {
    ShowCompletePopup.Raise({this, &EvolutionAltarView::EvolutionComplete});
}

std::string EvolutionAltarView::Needs() const {
    return EvolutionStateOf(*pet_, Rules()) == EvolutionState::FinalForm
               ? DisplayText("이미 가장 높은 모습이에요.")
               : NeedsOfEvolution(pet_->grade);
}

void EvolutionAltarView::ShowState() {
    const EvolutionState state = EvolutionStateOf(*pet_, Rules());
    // Indexed by the state's number below, so the order must follow the values of EvolutionState.
    const char* const acts[] = {"진화 가능", "진화 정보", "완전체"};
    // Only a pet that is not ready yet gets a level to reach; in the other states, or without a
    // row for its grade, ShowReadiness gets 0.
    const auto* need = state == EvolutionState::NotYet ? Rules().evolutionconfig.Get(pet_->grade) : nullptr;
    ShowReadiness(state == EvolutionState::Ready, need ? need->m_bevolutionuselevel : 0,
                  acts[static_cast<size_t>(state)]);
    SetQuietTouchable(state != EvolutionState::FinalForm);
}

void EvolutionAltarView::ShowEvolutionCondition() {
    if (pet_) Popups().showEvolution(pet_->idx());
}

void EvolutionAltarView::ShowEvolutionSelectPopup() {
    if (!pet_) return;
    if (EvolutionStateOf(*pet_, Rules()) != EvolutionState::Ready) return ShowEvolutionCondition();
    if (AsksForSkills()) return;
    if (RefusesCompanion("대표 소환수는 진화 할 수 없습니다.")) return;
    // AsksToLeaveDecks returns true when it asks, and the answer then leads to ChooseMaterials;
    // otherwise the call here goes on at once.
    if (!AsksToLeaveDecks("소환수 진화", {this, &EvolutionAltarView::ChooseMaterials})) ChooseMaterials();
}

void EvolutionAltarView::ChooseMaterials() {
    const auto recipe = RecipeOfEvolution(*pet_, Rules());
    if (!recipe) return Log::Warning("Can't find petevolutiontable PetIndex :", pet_->idx());
    Popups()._MaterialPopup->Open("진화 방식 선택", "공용 영혼조각", *recipe,
                                  {this, &EvolutionAltarView::EvolutionSelectNext});
}

void EvolutionAltarView::EvolutionSelectNext(int material) {
    evolutionType_ = material;
    Popups()._EvolutionStartPopup->OpenEvolution(pet_, {this, &EvolutionAltarView::EvolutionStartPopupOK});
}

void EvolutionAltarView::EvolutionStartPopupOK() {
    LeaveDecks();
    // The offer has to stand before the answer comes, because Work skips the wait when there is
    // none.
    if (const auto recipe = RecipeOfEvolution(*pet_, Rules())) Offer(*recipe, evolutionType_);
    HttpManager::SendPost(P_SET_PET_EVOLUTION{.pet_idx = pet_->uid(),
                                              .pet_sidx = pet_->idx(),
                                              .mtlIdx = evolutionType_,
                                              .checkPoten = pet_->GetAverageGrothValue()},
                          LoadingOption::Full, {}, {this, &EvolutionAltarView::Refused});
    if (const auto& analytics = Services::Get().analytics)
        analytics->Send("pet_evolution", {{"evolution_type", std::to_string(evolutionType_)},
                                          {"pet_sidx", std::to_string(pet_->idx())}});
}

void EvolutionAltarView::EvolutionComplete(const std::shared_ptr<PetData>& pet, int lost, bool success) {
    // The decks are settled before the check for being seen, so this happens even when the player
    // has left and no popup follows.
    success ? PetData::StayOutOfDecks() : PetData::ReturnToDecks();
    if (!IsSeen()) return;
    Work(success, {this, [this, pet, lost, success] {
                       if (success) return Introduce(pet);
                       Popups()._EvolutionFailPopup->Open(pet, lost);
                   }});
}
