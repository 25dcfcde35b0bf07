/*
 * Runs the book of species: a panel made from a loaded asset on first use, with grade and element
 * tabs, a sortable list and two popups. Find makes or returns the panel, and Enter shows it,
 * wiring the parts up only the first time. After that, a change of tab refills shown_ and the
 * list, and a touched cell opens the species at that index of shown_.
 */
#include "ui/species/pet_book_main.h"

#include "core/assets/asset_bundle_manager.h"
#include "core/global/global_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "ui/menu/doors.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pets/sorting_pet.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/species/evolution_info_popup.h"
#include "ui/species/pet_book_info_popup.h"

using SummonerInfoUI::PetSorting;

COMPONENT(PetBookItem)
COMPONENT(PetBookMain)

const Doors::Way wayToBook("PetBook", &PetBookMain::IsThere, &PetBookMain::Find);

namespace {

const std::string PANEL = "BookPanel";

template <class Tab>
bool Lets(Tab tab, int value) {
    // All lets everything through; other tabs compare their number. RARE is 2, so it passes
    // species whose grade is 2 and no others.
    return tab == Tab::All || static_cast<int>(tab) == value;
}

}  // namespace

void PetBookItem::SetPetBookItem(const JsonData::PetBookData& species) {
    Portrait->SetPetInfo(PetPortrait::PET, species.m_nidx);
    Name->SetText(species.GetName());
}

bool PetBookMain::IsThere() {
    // Asks for the asset, not for current, so the answer does not depend on a panel having been
    // made.
    return AssetBundleManager::Instance()->IsLoadAsset(PANEL);
}

Object* PetBookMain::Find() {
    // Makes a panel only while current is empty. If the asset can't be had, current stays empty
    // and the result is null, which Open takes as nothing to enter.
    if (!current)
        if (const auto panel = AssetBundleManager::Instance()->GetAsset<Template>(PANEL))
            current = Object::Instantiate(*panel).Get<PetBookMain>();
    return current ? &current->Owner() : nullptr;
}

void PetBookMain::Open() {
    if (Find()) current->Enter(WindowPage::Front);
}

void PetBookMain::Enter(WindowPage) {
    Data::GlobalData::Instance()->HideUiModels();
    Owner().SetActive(true);
    // The exchange clears the flag as it reads it, so a later visit does not add the handlers a
    // second time and the chosen tabs are left alone.
    if (std::exchange(isNew_, false)) OpenThis();
}

void PetBookMain::OpenThis() {
    _EvolutionInfoPopup->Join(*PetBookInfoPopup);
    const auto& book = DataManager::Instance()._PetBookTable;
    _Elements->Open<BookElement>([this](BookElement) { OpenPetBookList(); });
    _Grades->Open<BookGrade>([this](BookGrade) { OpenPetBookList(); });
    _List->chosen.Add({this, &PetBookMain::ItemTouch});
    SortingPet->Serve(*_List);
    SortingPet->SortingSaveValue();
    ShowOrder();
    _Petcount->SetText(Format("[cda942]{0:n0}[-]/{1:n0}", 0, book ? book->petbook.size() : 0));
}

void PetBookMain::Close() {
    Data::GlobalData::Instance()->ShowUiModels();
    Owner().SetActive(false);
}

void PetBookMain::BtnSorting() {
    // Switches between two orders: INDEX goes to NAME, and whatever else is set goes back to
    // INDEX. ShowOrder must follow, since it reads the new type.
    SortingPet->BtnSorting(SortingPet->Type() == PetSorting::INDEX ? "NAME" : "INDEX");
    ShowOrder();
}

void PetBookMain::ShowOrder() {
    _SortingName->SetText(SortingPet->Type() == PetSorting::INDEX ? "종족순 정렬" : "이름순 정렬");
}

void PetBookMain::OpenPetBookList() {
    const auto& book = DataManager::Instance()._PetBookTable;
    const auto grade = _Grades->Chosen<BookGrade>();
    const auto element = _Elements->Chosen<BookElement>();
    shown_.clear();
    // Without the table shown_ stays empty and the list is still filled, with no cells, so old
    // entries go.
    if (book)
        for (const auto& [index, species] : book->petbook)
            if (Lets(grade, species.m_bpetgrade) && Lets(element, species.m_bpetelemental1))
                shown_.emplace_back(book, &species);
    _List->Fill<PetBookItem>(shown_.size(), [this](PetBookItem& cell, int index) {
        cell.SetPetBookItem(*shown_[static_cast<size_t>(index)]);
    });
}

void PetBookMain::ItemTouch(int index) {
    PetBookInfoPopup->Open(shown_[static_cast<size_t>(index)], true);
}
