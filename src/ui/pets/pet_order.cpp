/*
 * Reduces a portrait to a plain key and compares two such keys without going back to the cells.
 * ComparePets asks first for the deck, then for the chosen criterion, then for the table index and
 * last for the uid.
 */
#include "ui/pets/pet_order.h"

#include "data/model/pets/pet_data.h"
#include "data/tables/rows/bases.h"
#include "engine/text/utf8.h"
#include "ui/pets/pet_portrait.h"
#include "ui/sorting/compare.h"

using namespace SummonerInfoUI;

namespace {

int CompareBy(const PetSortKey& a, const PetSortKey& b, PetSorting by, const TextOrder& names) {
    switch (by) {
        case PetSorting::GRADE:
            return Compare(a.grade, b.grade);
        case PetSorting::LEVEL:
            return Compare(a.level, b.level);
        case PetSorting::RACE:
            return Compare(a.race, b.race);
        case PetSorting::NAME:
            return Compare(names.Compare(a.name, b.name), 0);
        case PetSorting::UINDEX:
            return Compare(a.uid, b.uid);
        // NONE and INDEX tie here, which leaves the decision to the index comparison in
        // ComparePets.
        default:
            return 0;
    }
}

}  // namespace

PetSortKey SummonerInfoUI::SortKeyOf(const PetPortrait& portrait) {
    PetSortKey key;
    if (const auto& row = portrait.TableData) {
        key.grade = row->GetGrade();
        key.race = row->GetRace();
        key.index = row->GetIndex();
        key.name = row->GetName();
    }
    if (const auto& pet = portrait.PetData) {
        key.isOwned = true;
        key.isEntry = pet->isEntry();
        key.level = pet->level();
        key.uid = pet->uid();
    }
    return key;
}

int SummonerInfoUI::ComparePets(const PetSortKey& a, const PetSortKey& b, PetSorting by, int direction,
                                const TextOrder& names) {
    // Returns before `direction` is applied, which keeps deck pets in front either way.
    if (a.isOwned && b.isOwned && a.isEntry != b.isEntry) return a.isEntry ? -1 : 1;
    int order = CompareBy(a, b, by, names);
    if (order == 0) order = Compare(a.index, b.index);
    if (order == 0 && a.isOwned && b.isOwned) order = Compare(a.uid, b.uid);
    // The tie-breakers turn round as well: with -1, level 30 comes before 10, and among equal
    // levels the higher index comes first.
    return order * direction;
}
