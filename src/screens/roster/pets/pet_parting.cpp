// Selling and decomposing pets of the list.

#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "engine/text/format.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/label.h"
#include "screens/roster/pets/pet_betch_select.h"
#include "screens/roster/pets/pet_info_bottom.h"
#include "ui/items/popups/sell_confirm_popup.h"
#include "ui/notices/refuse.h"
#include "ui/pets/pet_list_view.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/button_face.h"
#include "ui/popup/asked_about.h"

// Sell and Decom share the count group, while the gold group shows in Sell alone. With None every
// group is hidden.
void PetInfoBottom::SwitchGroup(SelectMode mode) {
    mode_ = mode;
    Touch::PauseAfterClick();  // other buttons come to lie under the finger
    const bool isSelling = mode == SelectMode::Sell, isDecomposing = mode == SelectMode::Decom;
    _GroupBasic->SetActive(mode == SelectMode::Basic);
    _GroupSell->SetActive(isSelling);
    _GroupDecom->SetActive(isDecomposing);
    _GroupGetGold->SetActive(isSelling);
    _GroupSelectPet->SetActive(isSelling || isDecomposing);
    // Cleared before ShowPicked, which reads pick_: the other way round the checks, price and
    // count of the old pick would stay on screen.
    pick_.Clear();
    ShowPicked();
    MarkShown(selected_);
}

void PetInfoBottom::ShowPicked() {
    // Set on every portrait, picked or not, so that a check from an earlier pick goes away too.
    for (const auto& [uid, portrait] : _PetList->GetPetList()) portrait->SetSellCheck(pick_.Has(uid));
    _GetGold->SetText(Format("{0:n0}", Parting::PriceOf(Picked())));
    _SeletedPet->SetText(Format("{0}/{1}", pick_.Count(), Data::GlobalData::Instance()->MAX_SELECT_PET));
    for (const Ref<ButtonFace>& part : _Part) part->SetOff(pick_.Count() == 0);
}

// Looks each picked uid up again at every call. A pet that is no longer found is left out, so the
// result can be shorter than pick_.Count(), or empty.
std::vector<std::shared_ptr<PetData>> PetInfoBottom::Picked() const {
    std::vector<std::shared_ptr<PetData>> pets;
    for (const Pick::Entry& entry : pick_.Entries())
        if (const auto pet = Data::UserData::Instance().GetPetData(entry.key)) pets.push_back(pet);
    return pets;
}

// Serves decomposing as well as selling. An empty hindrance means that the pet may go; showMsg
// only decides whether the reason is told.
bool PetInfoBottom::CanSell(const PetData& pet, bool showMsg) const {
    const std::string_view hindrance = Parting::Hindrance(pet, Data::GlobalData::Instance()->representPetUID,
                                                          Parting::First::Representative);
    if (showMsg && !hindrance.empty()) Refuse(hindrance);
    return hindrance.empty();
}

void PetInfoBottom::PickPet(const PetData& pet) {
    if (!CanSell(pet, true)) return;
    // A false result is taken to mean that the limit is reached.
    if (!pick_.Toggle(pet.uid(), Data::GlobalData::Instance()->MAX_SELECT_PET))
        Notices::ShowRefusal(
            Format(DisplayText("판매, 분해 소환수는 최대 {0:n0}마리 까지 선택 할 수 있습니다."),
                   Data::GlobalData::Instance()->MAX_SELECT_PET));
}

void PetInfoBottom::OnClickBatchSelect() {
    _PetBetchSelect->Show({this, &PetInfoBottom::BatchSelect});
}

void PetInfoBottom::BatchSelect(const Parting::Grades& grades) {
    // Cleared first, so that Toggle meets no pet picked earlier.
    pick_.Clear();
    for (const auto& [uid, portrait] : _PetList->GetPetList()) {
        const PetData& pet = *portrait->PetData;
        // Portraits that are switched off are passed over. CanSell stays silent here, or one batch
        // could raise a message for each hindered pet; Toggle's result is ignored, so running into
        // the limit is silent as well.
        if (portrait->Owner().ActiveSelf() && Parting::IsPlain(pet, grades) && CanSell(pet, false))
            pick_.Toggle(uid, Data::GlobalData::Instance()->MAX_SELECT_PET);
    }
}

void PetInfoBottom::OnClickSellItem() {
    // One list serves the check, the question, the warning and the price, so they all speak of the
    // same pets.
    const auto pets = Picked();
    if (pets.empty()) return Refuse("소환수를 선택해 주세요.");
    const std::string warning = Parting::WarningFor(pets);
    _SellConfirmPopup->ShowAbout(AllOf(pets));
    _SellConfirmPopup->Open(DisplayText("소환수 판매"), Parting::SaleQuestion(pets), warning,
                            Parting::PriceOf(pets), !warning.empty(), {this, &PetInfoBottom::SellItemOK}, {});
}

void PetInfoBottom::SellItemOK() {
    // Sell needs the pick before OnClickCancel, whose SwitchGroup empties it. The list is built
    // anew here, so pets that went while the popup was open are not in it.
    Parting::Sell(Picked());
    OnClickCancel();
}

// Runs like the sale, but passes 0 as the price, and its question says that equipment worn by the
// pets is destroyed.
void PetInfoBottom::OnClickDecomItem() {
    const auto pets = Picked();
    if (pets.empty()) return Refuse("소환수를 선택해 주세요.");
    const std::string warning = Parting::WarningFor(pets);
    _DecomConfirmPopup->ShowAbout(AllOf(pets));
    _DecomConfirmPopup->Open(
        DisplayText("소환수 분해"),
        Parting::ReleaseQuestion(
            "선택한 소환수들을 분해하시겠습니까?\n분해시 착용중이던 소환 수 장비는 파괴 됩니다.", pets),
        warning, 0, !warning.empty(), {this, &PetInfoBottom::DecomItemOK}, {});
}

void PetInfoBottom::DecomItemOK() {
    // As in SellItemOK, the pick must be used before the cancel drops it.
    Parting::Decompose(Picked());
    OnClickCancel();
}
