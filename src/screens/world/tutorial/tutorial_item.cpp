/*
 * Puts captured creatures on cards: Fill gives a grid one cell per entry, Init draws a cell's own
 * card, and the static Show draws on a card that belongs to no grid.
 */
#include "screens/world/tutorial/tutorial_item.h"

#include "data/texts/data_string_converter.h"
#include "ui/pieces/list/card_cell.h"

COMPONENT(TutorialItem)

void TutorialItem::Fill(CellGrid& grid, const std::vector<CaptureData>& creatures) {
    // The lambda holds its own copy of the list, so the cells don't depend on the caller's vector.
    grid.Fill<TutorialItem>(creatures.size(), [creatures](TutorialItem& cell, int index) {
        cell.Init(creatures[static_cast<size_t>(index)]);
    });
}

void TutorialItem::Show(CardCell& cell, const JsonData::TutoPetData& pet) {
    cell.SetPicture("Creatures", std::to_string(pet.nModelPrefab));
    cell.SetGrade(pet.nPetGrade);
    cell.SetElements(DataStringConverter::GetElementalIconName(pet.nPetElemental1),
                     DataStringConverter::GetElementalIconName(pet.nPetElemental2));
}

void TutorialItem::Init(const CaptureData& data) {
    Show(*Owner().Get<CardCell>(), *data.petData);
}
