#include "screens/growth/altar/rebirth_altar_view.h"

#include "data/growth/altar_recipe.h"
#include "data/growth/altars.h"
#include "data/tables/rows/pets.h"
#include "engine/log.h"
#include "engine/service/services.h"
#include "engine/text/format.h"
#include "net/commands/pet.h"
#include "net/error_code.h"
#include "net/http_manager.h"
#include "screens/growth/altar/altar_popups.h"
#include "screens/growth/altar/popups/altar_material_popup.h"
#include "screens/growth/altar/popups/altar_outcome_popup.h"
#include "screens/growth/altar/popups/rebirth_start_popup.h"
#include "ui/notices/refuse.h"
#include "ui/pets/pet_stat_line.h"
#include "ui/popup/money_popups.h"
#include "ui/species/needs.h"

COMPONENT(RebirthAltarView)

void RebirthAltarView::Shown() {
    ShowCompletePopup.Raise({this, &RebirthAltarView::ShowRebirthSuccessPopup});
}

std::string RebirthAltarView::Needs() const {
    return NeedsOfRebirth(pet_->grade);
}

std::string RebirthAltarView::Growth() const {
    if (pet_->level() <= 1) return AltarView::Growth();
    const std::string rank = pet_->GetAverageRateString();
    return InColourOf(rank, Format("{0} {1:f}", rank, pet_->GetTotalRate()));
}

void RebirthAltarView::ShowState() {
    const auto* need = Rules().rebirthconfig.Get(pet_->grade);
    ShowReadiness(CanBeReborn(*pet_, Rules()), need ? need->m_brebirthneedlevel : 0);
}

void RebirthAltarView::BtnCantRebirth() {
    const auto* need = pet_ ? Rules().rebirthconfig.Get(pet_->grade) : nullptr;
    if (!need) return;
    // In the words in which the server refuses.
    const bool isYoung = pet_->level() < need->m_brebirthneedlevel;
    Refuse(std::to_string(isYoung ? ERR_PET_NOT_ENOUGH_LEVEL : ERR_NOT_ENOUGH_GHOSTPOINT));
}

void RebirthAltarView::ShowRebirthSelectPopup() {
    if (!pet_) return;
    if (!Rules().petrebirthtable.Get(pet_->idx()))
        return Log::Warning("Can't find petrebirthtable PetIndex :", pet_->idx());
    if (!AsksToLeaveDecks("소환수 환생", {this, &RebirthAltarView::ChooseMaterials})) ChooseMaterials();
}

void RebirthAltarView::ChooseMaterials() {
    if (const auto recipe = RecipeOfRebirth(*pet_, Rules()))
        Popups()._MaterialPopup->Open("환생 방식 선택", "공용 영혼조각", *recipe,
                                      {this, &RebirthAltarView::RebirthSelectNext});
}

void RebirthAltarView::RebirthSelectNext(int material) {
    rebirthType_ = material;
    const auto* cost = Rules().rebirthconfig.Get(pet_->grade);
    if (!cost || !DataStringConverter::MoneyCheckPopup(static_cast<Data::ITEM_TYPE>(cost->m_btitemtype),
                                                       cost->m_nneedmoney))
        return;
    Popups()._RebirthStartPopup->Open(pet_, {this, &RebirthAltarView::RebirthStartPopupOK});
}

void RebirthAltarView::RebirthStartPopupOK() {
    LeaveDecks();
    HttpManager::SendPost(
        P_SET_PET_REBIRTH{.pet_idx = pet_->uid(), .pet_sidx = pet_->idx(), .mtlIdx = rebirthType_},
        LoadingOption::Full, {}, &PetData::ReturnToDecks);
    if (const auto& analytics = Services::Get().analytics)
        analytics->Send("pet_rebirth", {{"rebirth_type", std::to_string(rebirthType_)},
                                        {"pet_sidx", std::to_string(pet_->idx())}});
}

void RebirthAltarView::ShowRebirthSuccessPopup(const std::shared_ptr<PetData>& pet, int lost) {
    PetData::StayOutOfDecks();
    if (!IsSeen()) return;
    Popups()._RebirthSuccessPopup->Open(pet, lost);
    Show(pet);
}
