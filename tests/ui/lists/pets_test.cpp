/*
 * Tests the order of pets on bare sort keys, the list view together with its sorting bar, single
 * portraits, and the line of a pet's values. The list tests put pets into the static user data,
 * let the view build its cells from there, and then have SortingPet serve these cells. The chosen
 * sorting lives in the global data and outlasts the view, so the fixture disposes of it before
 * each test. Results are read back as pet ids in the order in which the cells stand.
 */
#include <algorithm>

#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/bases.h"
#include "engine/text/utf8.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/sprite.h"
#include "tests/support/battle/sample_tables.h"
#include "tests/ui/ui_screen.h"
#include "ui/pets/pet_list_view.h"
#include "ui/pets/pet_order.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pets/pet_stat_line.h"
#include "ui/pets/sorting_pet.h"
#include "ui/sorting/check_set.h"

using namespace SummonerInfoUI;
using testing::ElementsAre;

TEST(PetOrder, IsThatOfItsKeyWithTheTeamInFront) {
    // Fox and cub agree in all but level and uid, which shows how ties are settled. Ox has the
    // lowest grade and the highest index but is in the team, so it comes first in each of the
    // orders below.
    const PetSortKey fox{
        .isOwned = true, .grade = 2, .level = 30, .race = 3, .index = 100, .name = "여우", .uid = 5};
    const PetSortKey cub{
        .isOwned = true, .grade = 2, .level = 8, .race = 3, .index = 100, .name = "여우", .uid = 9};
    const PetSortKey owl{
        .isOwned = true, .grade = 4, .level = 30, .race = 1, .index = 90, .name = "부엉이", .uid = 1};
    const PetSortKey ox{.isOwned = true,
                        .isEntry = true,
                        .grade = 1,
                        .level = 20,
                        .race = 9,
                        .index = 200,
                        .name = "황소",
                        .uid = 7};
    const TextOrder korean("KO");
    auto sorted = [&](PetSorting by, int direction) {
        // Cub goes in before fox. The sort is stable, so a comparison that called them equal would
        // leave them that way round, while several orders below expect 5 before 9.
        std::vector<PetSortKey> pets = {cub, owl, ox, fox};
        std::ranges::stable_sort(pets, [&](const PetSortKey& a, const PetSortKey& b) {
            return ComparePets(a, b, by, direction, korean) < 0;
        });
        std::vector<int64_t> order;
        for (const PetSortKey& pet : pets) order.push_back(pet.uid);
        return order;
    };
    EXPECT_THAT(sorted(PetSorting::INDEX, 1), ElementsAre(7, 1, 5, 9));
    // The direction turns ties as well: fox and cub share index 100 and change places along with
    // the rest.
    EXPECT_THAT(sorted(PetSorting::INDEX, -1), ElementsAre(7, 9, 5, 1));
    EXPECT_THAT(sorted(PetSorting::LEVEL, 1), ElementsAre(7, 9, 1, 5)) << "equal levels by number";
    EXPECT_THAT(sorted(PetSorting::LEVEL, -1), ElementsAre(7, 5, 1, 9));
    EXPECT_THAT(sorted(PetSorting::GRADE, -1), ElementsAre(7, 1, 9, 5));
    EXPECT_THAT(sorted(PetSorting::RACE, 1), ElementsAre(7, 1, 5, 9));
    EXPECT_THAT(sorted(PetSorting::NAME, 1), ElementsAre(7, 1, 5, 9));
    EXPECT_THAT(sorted(PetSorting::UINDEX, 1), ElementsAre(7, 1, 5, 9));

    // Only the index is set here. It compares as equal to the fox, although that one also has a
    // name, a level and a uid.
    PetSortKey page;  // of the book
    page.index = 100;
    EXPECT_EQ(ComparePets(page, fox, PetSorting::INDEX, 1, korean), 0);
}

namespace {

class PetLists : public UiTest {
protected:
    // The saved sorting is static, so it is dropped before the layout is shown. Otherwise a test
    // would begin with the choice of the one before.
    PetLists() {
        SampleTables();
        Data::GlobalData::Dispose();
        Show(R"(<Use layout="MainPanel"><add.PetListView/>
            <Use layout="CellList" field="_Cells" cell="PetPortrait"/><Use layout="PetSortBar"/></Use>)");
    }
    // The pets are static too and would show up in the next test's list.
    ~PetLists() override { Data::UserData::Delete(); }

    // Builds the pet from a packet record and enters it in the user data. The false stands for
    // adding or updating; the same call with true takes a pet out. The pointer is returned so that
    // a test can hand over the very same pet again.
    static std::shared_ptr<PetData> Own(int64_t uid, int species, int level, int status = 0) {
        P_PET_LIST_INFO record;
        record.idx = uid;
        record.sidx = species;
        record.lv = level;
        record.status = status;
        auto pet = std::make_shared<PetData>();
        pet->SetInfoFromPacket(record);
        Data::UserData::Instance().UpdatePetData(pet, false);
        return pet;
    }
    // The pets in sight, as they stand.
    std::vector<int64_t> InSight() {
        // The order is read from where the cells stand, so a frame passes first to let them be
        // placed.
        Frame();
        std::vector<int64_t> pets;
        for (const PetPortrait* cell : InReadingOrder<PetPortrait>(List().Owner()))
            pets.push_back(cell->PetUID());
        return pets;
    }

    PetListView& List() { return *world.Find<PetListView>(); }
};

}  // namespace

TEST_F(PetLists, ShowWhoIsThereInTheChosenOrder) {
    PetListView& list = List();
    SortingPet& sorting = *world.Find<SortingPet>();
    Own(1, 100122, 30);
    const auto cub = Own(2, 100111, 8);
    Own(3, 102013, 20, 1);
    Own(4, 102013, 20, 2);  // away
    list.InitMyPetListView();
    // The cub has a cell already and the null has no pet. Neither may add a cell.
    list.AddListViewItem(cub);
    list.AddListViewItem(nullptr);
    sorting.Serve(*list.Cells());
    sorting.InitCheck();
    sorting.SortingSaveValue();
    // By species number: 100111, 100122, 102013. The pet with status 2 is left out, the one with
    // status 1 is not.
    EXPECT_THAT(InSight(), ElementsAre(2, 1, 3)) << "by number, each once";

    sorting.BtnSorting("LEVEL");
    sorting.BtnOrderByASC();
    // Levels now fall from 30 over 20 to 8, and the choice is written to the global data at once.
    EXPECT_THAT(InSight(), ElementsAre(1, 3, 2));
    EXPECT_EQ(Data::GlobalData::Instance()->petsortingSave[SortingPet::PET_LIST].orderby, 1);

    // A pet leaves while the list is open; its cell must not come back with the filter.
    Data::UserData::Instance().UpdatePetData(cub, true);
    // The cells are built again from the user data and then sorted by the choice still in force,
    // so levels 30 and 20 keep their order.
    list.InitMyPetListView();
    sorting.RefreshSorting();
    EXPECT_THAT(InSight(), ElementsAre(1, 3));
}

TEST_F(PetLists, HideOnlyPetsThatTheFilterHasMarksFor) {
    Own(1, 100122, 30);  // of fire
    Own(2, 103011, 20);
    Own(3, 7, 1);  // no table knows this species
    List().InitMyPetListView();
    SortingPet& sorting = *world.Find<SortingPet>();
    sorting.Serve(*List().Cells());
    // 99 is no sorting key, and the bar has to fall back to the index.
    Data::GlobalData::Instance()->petsortingSave[SortingPet::PET_LIST] = {99, 0};
    sorting.SortingSaveValue();
    EXPECT_EQ(sorting.Type(), PetSorting::INDEX) << "nothing is sorted by a saved key that does not exist";
    // With its mark renamed, the filter finds none for the element of pet 1.
    world.FindObject("Fire", true)->SetName("Other");
    for (CheckSet* checks : sorting.Owner().GetAllBelow<CheckSet>(true)) checks->SetAll(false);
    sorting.FillterFunc();
    // All marks are off, yet only pet 2 is hidden. Pet 1 has no mark that could hide it, and pet 3
    // has no table row to tell its element. Index 7 stands before 100122.
    EXPECT_THAT(InSight(), ElementsAre(3, 1));
}

TEST_F(PetLists, ShowCreaturesOfTablesAndKeepTheirLookWithoutARow) {
    PetListView& list = List();
    // The number is asked for as a monster but is found among the species.
    list.AddListViewItem(PetPortrait::STAGE_MONSTER, 100122);  // no monster, but a species
    PetPortrait& fox = *list.GetPortrait(100122);
    ASSERT_TRUE(fox.TableData);
    EXPECT_EQ(fox.TableData->GetIndex(), 100122);
    // The same portrait is given a species without a row. Its table data must go, while the face
    // still gets a picture of the usual kind.
    fox.SetPetInfo(PetPortrait::PET, 7);
    EXPECT_FALSE(fox.TableData);
    EXPECT_EQ(fox.Owner().Find("Face")->GetBelow<Sprite>()->SpriteName().substr(0, 6), "Chabg_");
}

// Nobody knows more than a range before its first level.
TEST_F(UiTest, AYoungFriendsGrowthIsReadOnATablet) {
    Screen::SetSize(960, 720);
    Object& screen = Show(R"(<Panel><add.Fit/><Use layout="PetStat"/></Panel>)");
    screen.GetBelow<PetStatLine>()->Show({"28", "(18+10)", "", "A+ ~ SS", "?"});
    Frame();
    const std::vector<Label*> labels = screen.GetAllBelow<Label>();
    const Label& rank = **std::ranges::find(labels, "A+ ~ SS", &Label::Text);
    // The text must fit into the width given to its label, or part of it would be lost.
    EXPECT_LE(rank.WholeWidth(), rank.GivenWidth());
    // The right edge of the label with this text, measured in the space of the screen so that
    // labels under different parents can be compared.
    const auto right = [&](const char* text) {
        return WidgetBounds((**std::ranges::find(labels, text, &Label::Text)).Owner(), &screen).max.x;
    };
    // Neither the value nor its sum may reach into the rank beside them.
    EXPECT_LE(std::max(right("28"), right("(18+10)")), WidgetBounds(rank.Owner(), &screen).min.x);
}
