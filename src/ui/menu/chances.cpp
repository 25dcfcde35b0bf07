/*
 * Lists the hatching stones that may bring one of several species, with the number of species and
 * the chance of each. The list is built anew whenever the page opens.
 */
#include "ui/menu/chances.h"

#include "core/texts/text.h"
#include "data/growth/hatching.h"
#include "data/looks/look.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/list/cell_grid.h"

COMPONENT(ChanceRow)
COMPONENT(ChancesPopup)

void ChanceRow::Show(int stone, size_t species) {
    if (const auto look = LookOf(Data::ItemTypeOf(stone), stone)) {
        _Icon->SetSprite(look->atlas, look->icon);
        _Name->SetText(look->name);
    }
    _Species->SetText(Format(DisplayText("{0}종"), species));
    // The whole divided evenly: 8 species show 12.5 each. The caller must not pass 0.
    _Chance->SetText(Format(DisplayText("{0:n1}%씩"), 100.0 / static_cast<double>(species)));
}

void ChancesPopup::Opened() {
    const DataManager& tables = DataManager::Instance();
    _Stones->Clear();
    for (const auto& [index, stone] : tables._HatchTable->hatchingstoneitem) {
        if (tables._HatchTable->musthatchtable.contains(index)) continue;  // it is known who comes
        const size_t species = Hatching::SpeciesOf(tables, stone.m_btitemgrade).size();
        // With a single species there is no chance to tell, and an empty grade would make Show
        // divide by zero.
        if (species > 1) _Stones->Add<ChanceRow>()->Show(index, species);
    }
    _Stones->ShowFromStart();
}
