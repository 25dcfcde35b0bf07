/*
 * Sorts and filters the cells of a pet list by the player's choices. Sorting turns the active
 * portraits into keys and leaves the comparison to ComparePets. Filtering reads the grade and
 * element ticks once and then judges each portrait. The buttons change a choice and apply it at
 * once; FillterFunc also goes back to the start of the list, FilterInPlace does not.
 */
#include "ui/pets/sorting_pet.h"

#include <map>

#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/text/utf8.h"
#include "engine/toolkit/list/grid.h"
#include "ui/pets/pet_portrait.h"
#include "ui/sorting/check_set.h"

using SummonerInfoUI::SortingPet;

COMPONENT(SortingPet)

namespace {

// What is ticked, read once for all cells of a list.
template <class E>
class Ticks {
public:
    // Without a CheckSet the map stays empty, so Of answers none for every value and that
    // criterion hides nothing.
    explicit Ticks(const Ref<CheckSet>& checks) {
        for (E value : EnumValues<E>())
            if (checks && checks->Has(EnumName(value))) ticks_[value] = checks->IsSet(EnumName(value));
    }
    // None for a value without a mark.
    std::optional<bool> Of(E value) const {
        const auto tick = ticks_.find(value);
        return tick == ticks_.end() ? std::nullopt : std::optional(tick->second);
    }

private:
    std::map<E, bool> ticks_;
};

}  // namespace

// Hands out a reference into the global data, so all pet lists share one saved choice and a change
// to it needs no copying back.
SortPanel::Saved& SortingPet::SavedChoices() const {
    return Data::GlobalData::Instance()->petsortingSave;
}

void SortingPet::SortCells(std::vector<Object*>& cells) const {
    const TextOrder names(DataManager::Language);
    SortBy(
        cells,
        [](Object& cell) -> std::optional<PetSortKey> {
            const auto* portrait = cell.ActiveSelf() ? cell.GetBelow<PetPortrait>(true) : nullptr;
            // Inactive cells and those without an active portrait get no key, so they take no part
            // in the comparison.
            if (!portrait || !portrait->Owner().ActiveSelf()) return std::nullopt;
            return SortKeyOf(*portrait);
        },
        [&](const PetSortKey& a, const PetSortKey& b) {
            return ComparePets(a, b, Type(), Direction(orderBy), names);
        });
}

void SortingPet::RefreshSorting() {
    Sorting(sortingType, orderBy);
    FillterFunc();
}

// Sets the ticks and the filter sign only; cells hidden before stay so until a filter pass runs,
// as in ResetFilter.
void SortingPet::InitCheck() {
    for (const Ref<CheckSet>& checks : {_GradeCheck, _ElementCheck})
        if (checks) checks->SetAll(true);
    ShowFilter(false);
}

void SortingPet::FillterFunc() {
    FilterInPlace();
    LayOutFromStart();
}

void SortingPet::FilterInPlace() {
    const Ticks<Data::Elemental> elements(_ElementCheck);
    const Ticks<Data::Grade> grades(_GradeCheck);
    FilterCells<PetPortrait>([&](const PetPortrait& portrait) -> std::optional<bool> {
        const auto& pet = portrait.PetData;
        // Pets that the player does not own, and creatures of a table, get no verdict from the
        // ticks.
        if (!pet || !Data::UserData::Instance()._PetList.Get(pet->uid())) return std::nullopt;
        const auto element = elements.Of(pet->GetElementalMain());
        const auto grade = grades.Of(static_cast<Data::Grade>(pet->petTableData->GetGrade()));
        // Both ticks must be set, but a value without a mark overrules the other: a pet whose
        // element has no mark stays visible even with its grade unticked.
        return !element || !grade || (*element && *grade);  // there must be a way to see each pet
    });
    // The sign of an active filter depends on the ticks, not on whether a pet was really hidden.
    auto hidesSome = [](const Ref<CheckSet>& checks) { return checks && !checks->AreAllSet(); };
    ShowFilter(hidesSome(_GradeCheck) || hidesSome(_ElementCheck));
    if (_Grid) _Grid->Reposition();
}

void SortingPet::ResetFilter() {
    InitCheck();
    FillterFunc();
}

void SortingPet::BtnSorting(std::string name) {
    // A name that is no PetSorting value changes nothing.
    if (const auto type = EnumValue<PetSorting>(name)) Choose(static_cast<int>(*type));
}

void SortingPet::BtnGrade(std::string name) {
    if (_GradeCheck) _GradeCheck->Press(name);
    FillterFunc();
}

void SortingPet::BtnElement(std::string name) {
    if (_ElementCheck) _ElementCheck->Press(name);
    FillterFunc();
}
