/*
 * Shows what a species can become, by evolution or by variation, and hands a touched form on to
 * the species popup. Join links the two both ways: it puts callbacks into that popup's ways and
 * keeps a reference for the way back. Open stores the type before it looks up the forms, since the
 * lookup depends on it, then fills texts, materials and list. The forms stay in a member because
 * the cells and the touch handler both index into it.
 */
#include "ui/species/evolution_info_popup.h"

#include "core/global/global_data.h"
#include "data/growth/altars.h"
#include "data/growth/evolution.h"
#include "data/looks/look.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/item_portrait.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/pieces/values/stat_text.h"
#include "ui/pieces/window/shown.h"
#include "ui/species/needs.h"
#include "ui/species/pet_book_info_popup.h"

using JsonData::Altartable;

COMPONENT(EvolutionInfoItem)
COMPONENT(EvolutionInfoPopup)

namespace {

RowRef<JsonData::PetTableData> SpeciesOf(int species) {
    return FindRow(DataManager::Instance()._PetTable, &JsonData::PetTable::pettable, species);
}

}  // namespace

void EvolutionInfoItem::InitItem(int species) {
    _PetIcon->SetPetInfo(PetPortrait::PET, species);
    const auto row = SpeciesOf(species);
    // A species without a row gets an empty name, so no earlier text stays in the cell.
    _PetName->SetText(row ? row->GetName() : "");
}

void EvolutionInfoPopup::Created() {
    _EvolutionPetList->chosen.Add({this, &EvolutionInfoPopup::OnEvolutionPetItem});
}

void EvolutionInfoPopup::Join(PetBookInfoPopup& species) {
    petBookInfoPopup_ = &species;
    // The species popup asks whether this one is open before it hides or shows the figures behind,
    // so they stay hidden while one popup hands over to the other.
    species.ways.end = this;
    species.ways.evolution = {
        this, [this](int index, bool isPetBook) { Open(index, isPetBook, POPUP_TYPE::EVOLUTION); }};
    species.ways.variation = {
        this, [this](int index, bool isPetBook) { Open(index, isPetBook, POPUP_TYPE::VARIATION); }};
}

void EvolutionInfoPopup::Open(int species, bool isPetBook, POPUP_TYPE type) {
    const auto row = SpeciesOf(species);
    if (!row) return;
    const bool varies = type == POPUP_TYPE::VARIATION;
    popupType_ = type;
    isPetBook_ = isPetBook;
    // Closed tests the same flag, which keeps hiding and showing paired. The book hides the models
    // itself when it is entered.
    if (!isPetBook_) Data::GlobalData::Instance()->HideUiModels();
    Popup::Open();
    _Title->SetText(varies ? "변이 정보" : "진화 정보");
    _ResultText->SetText(varies ? "변이 결과" : "진화 결과");
    _ContentText->SetText(varies ? "탭 시 변이 정보를 확인 할 수 있습니다."
                                 : "탭 시 진화체 정보를 확인 할 수 있습니다.");
    _Name->SetText(row->GetName());
    _PetIcon->SetPetInfo(PetPortrait::PET, species);
    _EvolutionText->SetText(varies ? NeedsOfVariation() : NeedsOfEvolution(row->m_bpetgrade));
    forms_ = FormsOfSpecies(species);
    ShowPair({_Next, _Final}, !forms_.empty());
    // With nothing further to become, the species itself is shown as the final form, its grade at
    // the foot.
    if (forms_.empty()) {
        _FinalName->SetText(row->GetName());
        _Figure->SetFoot(std::to_string(row->m_bpetgrade));
        _Figure->ShowPet(row->m_nmodelprefab);
    }
    _MaterialGroup->SetActive(!varies && !forms_.empty());
    if (!varies && !forms_.empty()) ShowMaterials(species);
    _EvolutionPetList->Fill<EvolutionInfoItem>(forms_.size(), [this](EvolutionInfoItem& cell, int index) {
        cell.InitItem(forms_[static_cast<size_t>(index)]);
    });
}

void EvolutionInfoPopup::ShowMaterials(int species) {
    const auto row = FindRow(DataManager::Instance()._AltarTable, &Altartable::petevolutiontable, species);
    if (!row) return;
    const std::pair<int, int> materials[] = {{row->m_npointtoidx1_1, row->m_npointcnt1_1},
                                             {row->m_npointtoidx1_2, row->m_npointcnt1_2},
                                             {row->m_npointtoidx2_1, row->m_npointcnt2_1}};
    // Stops at the shorter of the two: with two icons, only the first two of the three materials
    // appear. _Owned is read at the same index, so it needs a label for each icon filled.
    for (size_t i = 0; i < std::min(_MaterialIcon.size(), std::size(materials)); ++i) {
        const auto& [item, count] = materials[i];
        _MaterialIcon[i]->SetItemInfo(ItemTypeOf(item), item);
        _MaterialIcon[i]->SetCount(count);
        _MaterialIcon[i]->ExplainAtTouch();
        const int owned = Data::UserData::Instance().CountUsingIdx(item);
        // With 3 owned and 5 needed, 3 < 5 marks the first number as lacking and " / 5" follows.
        // With 5 owned the test is false: an equal number is enough.
        _Owned[i]->SetText(NeedText(Format("{0:n0}", owned), owned < count) + Format(" / {0:n0}", count));
    }
}

std::vector<int> EvolutionInfoPopup::FormsOfSpecies(int species) const {
    const auto& altars = DataManager::Instance()._AltarTable;
    if (popupType_ != POPUP_TYPE::VARIATION) {
        const auto row = FindRow(altars, &Altartable::petevolutiontable, species);
        return row ? FormsOf(*row) : std::vector<int>();
    }
    std::vector<int> forms;
    for (const auto& variant : VariantsOf(altars, species)) forms.push_back(variant->nPetVariationIdx);
    return forms;
}

void EvolutionInfoPopup::OnEvolutionPetItem(int index) {
    // A form that the book table lacks gives an empty row, on which the species popup returns
    // without opening.
    if (petBookInfoPopup_)
        petBookInfoPopup_->Open(FindRow(DataManager::Instance()._PetBookTable,
                                        &JsonData::PetBookTable::petbook, forms_[static_cast<size_t>(index)]),
                                isPetBook_);
}

void EvolutionInfoPopup::Closed() {
    if (!isPetBook_) Data::GlobalData::Instance()->ShowUiModels();
}
