#include <algorithm>

#include "engine/text/utf8.h"
#include "tests/ui/ui_screen.h"
#include "ui/pets/pet_order.h"

using namespace SummonerInfoUI;
using testing::ElementsAre;

TEST(PetOrder, IsThatOfItsKeyWithTheTeamInFront) {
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
        std::vector<PetSortKey> pets = {cub, owl, ox, fox};
        std::ranges::stable_sort(pets, [&](const PetSortKey& a, const PetSortKey& b) {
            return ComparePets(a, b, by, direction, korean) < 0;
        });
        std::vector<int64_t> order;
        for (const PetSortKey& pet : pets) order.push_back(pet.uid);
        return order;
    };
    EXPECT_THAT(sorted(PetSorting::INDEX, 1), ElementsAre(7, 1, 5, 9));
    EXPECT_THAT(sorted(PetSorting::INDEX, -1), ElementsAre(7, 9, 5, 1));
    EXPECT_THAT(sorted(PetSorting::LEVEL, 1), ElementsAre(7, 9, 1, 5)) << "equal levels by number";
    EXPECT_THAT(sorted(PetSorting::LEVEL, -1), ElementsAre(7, 5, 1, 9));
    EXPECT_THAT(sorted(PetSorting::GRADE, -1), ElementsAre(7, 1, 9, 5));
    EXPECT_THAT(sorted(PetSorting::RACE, 1), ElementsAre(7, 1, 5, 9));
    EXPECT_THAT(sorted(PetSorting::NAME, 1), ElementsAre(7, 1, 5, 9));
    EXPECT_THAT(sorted(PetSorting::UINDEX, 1), ElementsAre(7, 1, 5, 9));

    PetSortKey page;  // of the book
    page.index = 100;
    EXPECT_EQ(ComparePets(page, fox, PetSorting::INDEX, 1, korean), 0);
}
