#pragma once

#include <string>

#include "ui/pets/pet_order.h"
#include "ui/sorting/sort_panel.h"

class CheckSet;

namespace SummonerInfoUI {

// Sorts a list of pets, and lets only some grades and elements through. Layout: PetSortBar.
class SortingPet : public SortPanel {
public:
    enum TAB_NAME { PET_LIST, PET_BOOK };

    // Takes up the choice that was saved for this list.
    void SortingSaveValue() { Restore(static_cast<int>(PetSorting::INDEX), ORDERBY::ASC); }
    // After the list has changed.
    void RefreshSorting();
    // Lets everything through.
    void InitCheck();
    void FillterFunc();
    // The same for a list that was filled anew and stays where it was scrolled to.
    void FilterInPlace();
    void BtnSorting(std::string name);

    PetSorting Type() const { return static_cast<PetSorting>(sortingType); }

private:
    Saved& SavedChoices() const override;
    void SortCells(std::vector<Object*>& cells) const override;
    std::string_view KeyText(int type) const override { return EnumText(static_cast<PetSorting>(type)); }
    void ResetFilter() override;
    void Sorted() override { LayOutFromStart(); }

    void BtnGrade(std::string name);
    void BtnElement(std::string name);

    Ref<CheckSet> _GradeCheck, _ElementCheck;

    FIELDS_OF(SortingPet, SortPanel, OPTIONAL(_GradeCheck), OPTIONAL(_ElementCheck))
    ACTIONS_OF(SortingPet, SortPanel, BtnSorting, BtnGrade, BtnElement)
};

}  // namespace SummonerInfoUI
