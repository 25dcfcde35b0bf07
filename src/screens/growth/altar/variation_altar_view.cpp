#include "screens/growth/altar/variation_altar_view.h"

#include "core/notices.h"
#include "core/texts/text.h"
#include "data/growth/altar_recipe.h"
#include "data/growth/altars.h"
#include "data/tables/rows/pets.h"
#include "engine/text/format.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "screens/growth/altar/altar_popups.h"
#include "screens/growth/altar/popups/altar_material_popup.h"
#include "screens/growth/altar/popups/evolution_start_popup.h"
#include "ui/notices/refuse.h"
#include "ui/species/needs.h"

COMPONENT(VariationAltarView)

void VariationAltarView::Shown() {
    ShowCompletePopup.Raise({this, &VariationAltarView::VariationComplete});
}

std::string VariationAltarView::Needs() const {
    return VariationStateOf(*pet_, Rules()) == VariationState::Never
               ? DisplayText("개체변이 할 수 없는 소환수 입니다.")
               : NeedsOfVariation();
}

void VariationAltarView::ShowState() {
    ShowReadiness(VariationStateOf(*pet_, Rules()) == VariationState::Ready);
}

void VariationAltarView::BtnCantVariation() {
    if (!pet_) return;
    const VariationState state = VariationStateOf(*pet_, Rules());
    if (state == VariationState::Never) return Refuse("개체변이 할 수 없는 소환수 입니다.");
    const auto* need = Rules().PetVariationConfig.Get(1);
    if (state == VariationState::SoulTooWeak && need)
        Notices::ShowRefusal(Format(DisplayText("영혼력이 부족합니다. {0}% 이상 영혼력이 필요합니다."),
                                    SoulPercent(need->nNeedGhostPoint)));
}

void VariationAltarView::ShowVariationStartPopup() {
    if (!pet_) return;
    if (AsksForSkills()) return;
    if (RefusesCompanion("대표 소환수는 변이 할 수 없습니다.")) return;
    if (!AsksToLeaveDecks("소환수 진화", {this, &VariationAltarView::ChooseForm})) ChooseForm();
}

void VariationAltarView::ChooseForm() {
    Popups()._EvolutionStartPopup->OpenVariation(pet_, {this, &VariationAltarView::ChooseMaterials});
}

void VariationAltarView::ChooseMaterials(Form form) {
    if (!form) return;
    form_ = form;
    Popups()._MaterialPopup->Open("변이 방식 선택", "금단의 변이 주문서", RecipeOfVariation(*form, Rules()),
                                  {this, &VariationAltarView::VariationStartPopupOK});
}

void VariationAltarView::VariationStartPopupOK(int material) {
    LeaveDecks();
    Offer(RecipeOfVariation(*form_, Rules()), material);
    HttpManager::SendPost(
        P_PET_VARIATION{
            .pet_idx = pet_->uid(), .pet_sidx = pet_->idx(), .mat_sidx = material, .sel_sidx = form_->nIdx},
        LoadingOption::Full, {}, {this, &VariationAltarView::Refused});
}

void VariationAltarView::VariationComplete(const std::shared_ptr<PetData>& pet) {
    PetData::StayOutOfDecks();
    if (IsSeen()) Work(true, {this, [this, pet] { Introduce(pet); }});
}
