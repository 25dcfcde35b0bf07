/*
 * Checks how a species' values are worked out from its table row, and how the pet book lists,
 * filters and reopens. The journeys start from the menu with the veteran account and read the
 * cells by their place on the screen, so they test the visible order and not that of the data. The
 * last one follows a pet's figure through the windows that cover it.
 */
#include "ui/species/pet_book_main.h"

#include "data/growth/species_stats.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/toolkit/list/grid.h"
#include "screens/roster/pets/pet_info.h"
#include "tests/support/journey/journey.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/stage/model_stage.h"

using testing::DoubleNear;
using testing::ElementsAre;

TEST(SpeciesStats, FollowFromTheRow) {
    using enum Data::Abilitys;
    JsonData::PetBookData row;
    row.m_nstrength = 5555;
    row.m_nagile = 8001;
    row.m_nintelligence = 10600;
    row.m_nconstitution = 10200;
    row.m_ncriticaldamage = 150000;
    row.m_nstrengthincrease = 1139;
    row.m_nintelligenceincrease = 3829;
    // The row holds thousandths. PTK is three times STR, 3 x 5.555 = 16.665; PDF is constitution
    // plus half of STR, 10.2 + 2.7775 = 12.9775; HPP is twenty times constitution, 20 x 10.2 =
    // 204.
    const struct {
        Data::Abilitys stat;
        double value;
    } cases[] = {{STR, 5.555},   {PTK, 16.665}, {MTK, 31.8}, {SPD, 155.666},
                 {PDF, 12.9775}, {MDF, 15.5},   {HPP, 204},  {CRD, 150}};
    for (const auto& [stat, value] : cases)
        EXPECT_THAT(SpeciesStat(row, stat), DoubleNear(value, 1e-9)) << EnumName(stat);
    // Growth is cut to two decimals, not rounded: 1139 becomes 1.13. The sum adds the cut values,
    // 1.13 + 3.82 = 4.95, where the raw ones would give 4.968.
    EXPECT_DOUBLE_EQ(SpeciesGrowth(row, STR), 1.13);
    EXPECT_DOUBLE_EQ(SpeciesGrowth(row), 4.95) << "a sum of what is shown";
}

namespace {

class PetBook : public JourneyTest {
protected:
    PetBook() { StartAs("veteran"); }

    void OpenBook() {
        Touch("MenuButton");
        Touch("PetBook");
        client->See("BookPanel");
        client->Pass(0.5);
    }
    // As they stand on the screen.
    static std::vector<int> Species() {
        auto& list = *World::Current().FindObject("BookPanel")->GetBelow<CellGrid>();
        // The cells must have their final places before they are sorted by them.
        list.Layout()->Settle();
        std::vector<PetPortrait*> cells = list.Layout()->Owner().GetAllBelow<PetPortrait>();
        // Sorts from top to bottom and then from left to right; y grows upwards, hence the minus.
        // Rounding to hundredths keeps one line together: heights of 1.2003 and 1.1998 both give
        // -120, and x decides.
        std::ranges::sort(cells, {}, [](const PetPortrait* cell) {
            const Vec3 place = cell->Owner().WorldPosition();
            return std::pair(std::round(-place.y * 100), place.x);
        });
        std::vector<int> species;
        for (const PetPortrait* cell : cells) species.push_back(cell->TableData->GetIndex());
        return species;
    }
};

}  // namespace

TEST_F(PetBook, IsLeftAsItWas) {
    OpenBook();
    EXPECT_EQ(Species().size(), DataManager::Instance()._PetBookTable->petbook.size());
    SeeLine("[cda942]0[-]/34");
    Touch("RARE");
    Touch("Wind");
    client->Frame();
    EXPECT_THAT(Species(), ElementsAre(106021, 110011));
    Touch("BookOrder");
    client->Pass(0.1);
    EXPECT_THAT(Species(), ElementsAre(110011, 106021));
    Touch("BookPanel/Close");
    EXPECT_FALSE(client->Sees("BookPanel"));

    // Neither the filter nor the order is touched again, so both must have outlived the closed
    // panel.
    OpenBook();
    EXPECT_THAT(Species(), ElementsAre(110011, 106021));
}

TEST_F(PetBook, TellsOfThePetOnShow) {
    Touch("MenuButton");
    Touch("Pets");
    Touch("PetStrip/27");  // an owl, which can turn into another
    const auto figure = [] {
        return World::Current().Find<PetInfo>()->Owner().GetBelow<ModelStage>()->Figure();
    };
    // The wait below accepts any figure, so the strip gets time to change to the owl first.
    client->Pass(0.5);
    client->Until("the owl", [&] { return figure() != nullptr; });
    // Holds on to this very figure, so the later checks cannot be met by another one.
    const Ref<Object> owl = figure();
    Touch("Book");
    client->See("PetBookInfo");
    EXPECT_FALSE(owl->IsShown()) << "figures are hidden below it";
    Touch("VariationWay");
    client->Until("what becomes of it", [&] { return !client->Sees("PetBookInfo"); });
    // The book is closed, but EvolutionForms now covers the pet, so its figure must stay hidden
    // until that closes too.
    EXPECT_FALSE(owl->IsShown());
    Touch("EvolutionForms/Close");
    client->Until("the end", [&] { return !client->Sees("EvolutionForms"); });
    EXPECT_TRUE(owl->IsShown());
}
