#include "screens/growth/altar/soul_panel.h"

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/growth/altars.h"
#include "data/model/items/item_data.h"
#include "data/model/user_data.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "screens/growth/altar/popups/item_one_use_popup.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/values/gauge_bar.h"

COMPONENT(SoulPanel)

namespace {

constexpr int FULL = Data::GlobalData::MAX_GHOSTPOINT;

std::shared_ptr<Data::ItemDataBase> Water() {
    return Data::UserData::Instance().GetItemUsingIdx(RECOVERY_ITEM_INDEX);
}

std::string PowerText(int ghostPoint) {
    return std::to_string(SoulPercent(ghostPoint)) + "%";
}

}  // namespace

void SoulPanel::Created() {
    Belongings::changed.Add({this, &SoulPanel::ShowWater});
}

void SoulPanel::ShowWater() {
    const int owned = Data::UserData::Instance().CountUsingIdx(RECOVERY_ITEM_INDEX);
    if (_RecoveryItemCount) _RecoveryItemCount->SetText(Format("X {0}", owned));
}

void SoulPanel::Show(const std::shared_ptr<PetData>& pet) {
    pet_ = pet;
    CancelCall<&SoulPanel::Fall>();
    _SoulPoint->Show(pet->ghostPoint(), FULL, PowerText(pet->ghostPoint()));
    ShowWater();
}

void SoulPanel::ShowLoss(const std::shared_ptr<PetData>& pet, int lost) {
    constexpr float SECONDS_BEFORE = 0.5f;
    Show(pet);
    const int before = std::min(pet->ghostPoint() + lost * (FULL / 100), FULL);
    _SoulPoint->Show(before, FULL, PowerText(before));
    CallAfter<&SoulPanel::Fall>(SECONDS_BEFORE);
    if (_SoulPointNotice)
        _SoulPointNotice->SetText(Format(DisplayText("영혼력이 {0}% 감소 하였습니다."), lost));
}

void SoulPanel::Fall() {
    _SoulPoint->Follow(pet_->ghostPoint(), FULL, PowerText(pet_->ghostPoint()));
}

void SoulPanel::ShowSoulPointRecoveryPopup(ItemOneUsePopup& popup) {
    if (!pet_) return;
    if (pet_->ghostPoint() >= FULL) return Refuse("영혼력이 가득 차 있습니다.");
    const auto water = Water();
    if (!water || water->cnt <= 0) return Refuse("영혼력 회복제 아이템이(가) 부족합니다.");
    popup.Show(DisplayText("영혼력 회복"), DisplayText("영혼 정화수 1개로 영혼력을 100% 회복할 수 있습니다."),
               RECOVERY_ITEM_INDEX, {this, &SoulPanel::SoulPointRecoveryOK});
}

void SoulPanel::SoulPointRecoveryOK(std::shared_ptr<Data::ItemDataBase> water) {
    if (water && pet_)
        HttpManager::SendPost(P_PET_REFILL_GHOST{.pet_idx = pet_->uid(), .pet_sidx = pet_->idx()},
                              LoadingOption::Full);
}
