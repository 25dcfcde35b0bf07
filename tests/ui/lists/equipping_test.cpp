#include <gmock/gmock.h>

#include "data/model/items/equip_item_data.h"
#include "data/model/items/use_limit.h"
#include "data/tables/take_off_fee.h"
#include "data/texts/data_string_converter.h"
#include "screens/roster/items/equip_flow.h"
#include "tests/support/battle/sample_tables.h"
#include "ui/items/details/skill_detail_info.h"
#include "ui/items/details/stat_lines.h"
#include "ui/items/equip/exchange_compare.h"

using testing::ElementsAre;
using enum Data::Abilitys;

namespace {

constexpr int PLAIN_SWORD = 30101001, TALISMAN = 32101001;

// A piece with two main stats, an option, and one more stat than there are lines.
template <class Item, class Record>
Item Piece(int row) {
    SampleTables();
    DataStringConverter::Init();
    Record record;
    record.idx = record.cnt = 1;
    record.sidx = row;
    Item item(record);
    item.main = item.realMain = common_states();
    for (common_states* set : {&item.main, &item.realMain}) set->SetData(CRI, 10'000, 1);
    item.realMain.SetData(CRI, 12'500, 1);
    for (common_states* set : {&item.main, &item.realMain}) set->SetData(STR, 4'999);
    for (common_states* set : {&item.option, &item.realOption, &item.sub1, &item.realSub1, &item.sub2,
                               &item.realSub2, &item.sub3, &item.realSub3})
        set->SetData(CON, 3'000);
    for (common_states* set : {&item.sub4, &item.realSub4}) {
        set->SetData(AGI, 1'000);
        set->SetData(DEF, 1'000);
    }
    return item;
}

}  // namespace

TEST(EquipmentDetails, ShowSevenStatsAndWhatEnchantingAdded) {
    const auto sword = Piece<Data::EquipSummonerItemData, SummonerEquipItem>(PLAIN_SWORD);
    const std::vector<StatLine> lines = StatLinesOf(sword);
    std::vector<float> places;
    for (const StatLine& line : lines) places.push_back(line.y);
    EXPECT_THAT(places, ElementsAre(0, -30, -65, -90, -115, -140, -165));
    EXPECT_EQ(lines[0].value + lines[0].bonus, "[FFF7A1]4[-][256837](+0)[-]");
    EXPECT_EQ(lines[1].value + lines[1].bonus, "[FFF7A1]12%[-][256837](+2%)[-]")
        << "whole points on both sides";
    EXPECT_EQ(lines[2].name, "[3D89FF]체력[-]");

    const auto talisman = Piece<Data::EquipPetItemData, PetEquipItem>(TALISMAN);
    const StatLine plain = StatLinesOf(talisman)[1];
    EXPECT_EQ(plain.value + plain.bonus, "[FFF7A1]12%[-]") << "a pet's piece is not enchanted";
}

TEST(EquipmentDetails, ComparesStatByStat) {
    Data::EquipSummonerItemData chosen, worn;
    chosen.main.SetData(STR, 5'900);
    chosen.sub1.SetData(STR, 2'900);
    chosen.option.SetData(STR, 1'000, 1);
    chosen.sub2.SetData(CON, 3'000);
    worn.main.SetData(STR, 9'500);
    worn.sub3.SetData(CON, 3'800);
    worn.sub4.SetData(AGI, 8'000);
    using ExchangeCompare::Ability;
    EXPECT_THAT(ExchangeCompare::Difference(chosen, &worn),
                ElementsAre(Ability{STR, 0, 5 + 2 - 9}, Ability{STR, 1, 1}, Ability{CON, 0, 3 - 3},
                            Ability{AGI, 0, -8}))
        << "of what is written; what only the worn one has is lost";
    EXPECT_THAT(ExchangeCompare::Difference(chosen, nullptr),
                ElementsAre(Ability{STR, 0, 7}, Ability{STR, 1, 1}, Ability{CON, 0, 3}));
}

TEST(EquipFlow, AsksBeforeAnythingIsLostOrPaid) {
    using enum EquipFlow::Step;
    using enum EquipFlow::Choice;
    const EquipFlow summoner{.level = 10, .neededLevel = 10},
        pet{.isForPet = true, .level = 10, .neededLevel = 10};
    auto with = [](EquipFlow flow, auto change) {
        change(flow);
        return flow;
    };
    auto worn = [](EquipFlow& flow) { flow.isWorn = flow.isPlaceTaken = true; };
    auto taken = [](EquipFlow& flow) { flow.isPlaceTaken = true; };
    auto locked = [](EquipFlow& flow) { flow.isPlaceTaken = flow.isTakenLocked = true; };
    auto young = [](EquipFlow& flow) { flow.level = 9; };
    const struct {
        EquipFlow flow;
        EquipFlow::Choice choice;
        EquipFlow::Step step;
    } cases[] = {
        {summoner, Touch, PutOn},
        {with(summoner, young), Touch, RefuseLevel},
        {with(summoner, taken), Touch, Compare},
        {with(summoner, taken), Change, PutOn},
        {with(summoner, taken), Destroy, Nothing},
        {with(summoner, worn), Touch, TakeOff},
        {pet, Touch, PutOn},
        {with(pet, young), Touch, RefuseLevel},
        {with(pet, taken), Touch, Compare},
        {with(pet, taken), Change, ConfirmKeeping},
        {with(pet, taken), Destroy, ConfirmDestroying},
        {with(pet, locked), Change, ConfirmKeeping},
        {with(pet, locked), Destroy, RefuseLocked},
        {with(pet, worn), Touch, ConfirmKeeping},
    };
    for (const auto& each : cases) EXPECT_EQ(each.flow.Next(each.choice), each.step) << &each - cases;
}

TEST(TakeOffFee, RisesWithTierAndGrade) {
    EXPECT_EQ(TakeOffFee(100, 1, 1, 0), 100);
    EXPECT_EQ(TakeOffFee(100, 3, 2, 0), 800);
    EXPECT_EQ(TakeOffFee(100, 3, 2, 25), 600);
    EXPECT_EQ(TakeOffFee(100, 3, 2, 120), 0);
}

TEST(UseLimit, IsThatOfTheOperatorsOrOfTheStomach) {
    EXPECT_EQ(UseLimit(50, 10), 10);
    EXPECT_EQ(UseLimit(5, 10), 5);
    EXPECT_EQ(UseLimit(50, std::nullopt), 1);

    const struct {
        Fullness summoner;
        int held, portion, limit;
        bool isLimitTooMuch;
    } cases[] = {{{100, 80}, 5, 15, 1, false}, {{100, 95}, 5, 15, 1, true},  {{100, 70}, 2, 15, 2, false},
                 {{100, 10}, 5, 0, 1, false},  {{100, 130}, 5, 15, 1, true}, {{100, 0}, 3, 10, 3, false}};
    for (const auto& each : cases) {
        EXPECT_EQ(each.summoner.UseLimit(each.held, each.portion), each.limit) << &each - cases;
        EXPECT_EQ(each.summoner.IsExceededBy(each.portion, each.limit), each.isLimitTooMuch) << &each - cases;
    }
}

TEST(SkillDetails, TellHowOftenAPetUsesItsSkill) {
    SampleTables();
    EXPECT_EQ(SkillRateText(60, 39), "99% (60% + [FF9F28]39%[-])");
    EXPECT_EQ(SkillRateText(60, 40), "[E75D5D]상시발동[-]");
}
