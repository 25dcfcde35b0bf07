/*
 * Asks for the last consent to an evolution or a variation, with the pet on one side and its
 * possible forms on the other. OpenEvolution and OpenVariation each set their own callback and
 * texts and share the private Open for the figure and the list. Whether evolve_ is set tells the
 * two apart afterwards, so it has to be right before Open runs. In a variation TouchAfterPet keeps
 * the chosen form, and BtnOK hands that one over.
 */
#include "screens/growth/altar/popups/evolution_start_popup.h"

#include <algorithm>

#include "core/texts/text.h"
#include "data/growth/altars.h"
#include "data/growth/evolution.h"
#include "data/model/pets/pet_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/label.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/species/evolution_info_popup.h"

using JsonData::Altartable;

COMPONENT(EvolutionStartPopup)

void EvolutionStartPopup::Created() {
    _PetList->chosen.Add({this, &EvolutionStartPopup::TouchAfterPet});
    // The arrow's place is read once, so that each Open shifts it from there and the shifts do not
    // add up.
    arrow_ = _Arrow->Position().x;
}

void EvolutionStartPopup::OpenEvolution(const std::shared_ptr<PetData>& pet, PopupCallback callback) {
    const auto row = FindRow(DataManager::Instance()._AltarTable, &Altartable::petevolutiontable, pet->idx());
    // Without a row it returns before anything has changed, and the popup does not open.
    if (!row) return Log::Warning("Can't find petevolutiontable PetIndex :", pet->idx());
    evolve_ = std::move(callback);
    // Without variants, a touch on a form changes neither the marks nor the text.
    variants_.clear();
    Open(pet, "진화 시작", FormsOf(*row));
    _Content->SetText(
        "진화를 시도할 시 진화재료와 영혼력이 소모되며,\n성공할 시 1레벨의 상위등급의 소환수로 "
        "진화합니다.\n"
        "(진화시 잠재력이 소폭 변동될 수 있습니다.)");
    const EvolutionOdds odds = OddsOfEvolution(row->m_evolutionfaillper, pet->Revise());
    _RateLabel->SetText(Format(DisplayText("[00FF00]성공률\n{0:n2}%(+{1:n2}%)[-]"), odds.chance, odds.bonus));
}

void EvolutionStartPopup::OpenVariation(const std::shared_ptr<PetData>& pet,
                                        PopupCallbackObj<Form> callback) {
    const auto& altars = DataManager::Instance()._AltarTable;
    if (!FindRow(altars, &Altartable::PetVariation, pet->idx()))
        return Log::Warning("Can't find petevolutiontable PetIndex :", pet->idx());
    vary_ = std::move(callback);
    evolve_ = nullptr;
    variants_ = VariantsOf(altars, pet->idx());
    std::vector<int> forms;
    // Both lists keep the same order, because chosen_ is an index into forms_ as well as
    // variants_.
    for (const Form& variant : variants_) forms.push_back(variant->nPetVariationIdx);
    Open(pet, "변이 시작", std::move(forms));
    _RateLabel->SetText(Format(DisplayText("[00FF00]성공률\n{0:n2}%[-]"), 100.0f));
    // Chooses the first form and writes the text that names it; the cells must be there by now,
    // and Open takes the marks off them.
    TouchAfterPet(0);
}

void EvolutionStartPopup::Open(const std::shared_ptr<PetData>& pet, const std::string& title,
                               std::vector<int> forms) {
    Popup::Open();
    forms_ = std::move(forms);
    // A list that is not full begins further right, and the arrow stands half way to its first form.
    const float place = _PetList->Layout()->LargestCell().x;
    const int free =
        static_cast<int>(_PetList->Owner().Get<Widget>()->Width() / place) - static_cast<int>(forms_.size());
    // In a list 500 wide with cells of 100, three forms leave 2 places free. Centred, they begin
    // 100 further right, so the arrow moves by half of that, 2 * 100 / 4 = 50. More forms than
    // places give a negative number, which counts as 0.
    const float halfWay = static_cast<float>(std::max(free, 0)) * place / 4;
    _Arrow->SetPosition({arrow_ + halfWay, _Arrow->Position().y, 0});
    _Change->SetPosition({forms_.size() == 1 ? halfWay : 0, 0, 0});  // the middle of both
    _Title->SetText(title);
    _Figure->ShowPet(*pet);
    _BeforePortrait->SetPetInfo(pet);
    _BeforePortrait->SetEntryMark(false);
    _BeforePetName->SetText(pet->HasSpecies() ? pet->petTableData->GetName() : "");
    _PetList->Fill<EvolutionInfoItem>(forms_.size(), [this](EvolutionInfoItem& cell, int index) {
        cell.InitItem(forms_[static_cast<size_t>(index)]);
        cell.Owner().GetBelow<PetPortrait>(true)->SetSelected(false);
    });
    // A single form leaves nothing to chance, and in a variation the player chooses.
    _Chance->SetActive(evolve_ && forms_.size() > 1);
}

void EvolutionStartPopup::TouchAfterPet(int index) {
    chosen_ = static_cast<size_t>(index);
    if (chosen_ >= variants_.size()) return;
    for (int i = 0; i < static_cast<int>(forms_.size()); ++i)
        if (const Object* cell = _PetList->Cell(i))
            cell->GetBelow<PetPortrait>(true)->SetSelected(i == index);
    const auto species =
        FindRow(DataManager::Instance()._PetTable, &JsonData::PetTable::pettable, forms_[chosen_]);
    _Content->SetText(Format(DisplayText("{0}(으)로 변이됩니다.\n복구는 불가능하니, 신중히 선택 해 주세요, "
                                         "진행하시겠습니까?"),
                             species ? species->GetName() : DisplayText("소환수이름")));
}

void EvolutionStartPopup::BtnOK() {
    if (!IsOpen()) return;
    // A variation has set evolve_ to null, so a callback from an earlier evolution cannot run in
    // its place.
    if (evolve_)
        evolve_();
    else if (chosen_ < variants_.size())
        vary_(variants_[chosen_]);
    Close();
}
