/*
 * Checks how item records become items, what each kind allows and how the player's collections and
 * equipment follow changes. A record's table index selects its kind, and its own number plus a
 * digit for the list makes the key under which it is found. Items read their stats, skills and
 * prices from the tables loaded by the fixture. Several tests build up one player's state step by
 * step, so the order of their lines matters. Free places hold an empty item instead of a null
 * pointer.
 */
#include <tuple>

#include "data/model/items/item_kinds.h"
#include "data/model/items/unused_items.h"
#include "data/tables/rows/skills.h"
#include "engine/record/json.h"
#include "signals/player.h"
#include "tests/model/player.h"

using namespace Data;
using SummonerInfoUI::ITEM_SLOT;
using SummonerInfoUI::SLOT_TYPE;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Holds only the rows the tests need, and gaps are used on purpose: blacksmith level 4 and skill
// book 10399999 are absent so that failed lookups can be checked.
const std::map<std::string, std::string> ITEM_TABLES = {
    {"c_equip_items",
     R"({"equip_items": {"30800001": {"m_btitemtype": 308}, "30100001": {"m_btitemtype": 301, "m_nlimitLV": 7}}})"},
    {"c_equip_make_rate",
     R"({"equipmakerate": {"1": {"m_strStates": "STR"}, "2": {"m_strStates": "CRI", "m_bFlag": 1}}})"},
    {"c_blacksmith", R"({"blacksmithreinforce": {"3": {"m_fstatesinc": 1.15, "m_fallstatesinc": 1.5}}})"},
    {"c_skill_book_table", R"({
        "skill_book": {"10300001": {"m_btitemtype": 103, "m_npointtoidx": 500, "nSkillSlot": 2}},
        "petskillbook": {"11300001": {"m_npointtoidx": 500, "m_nskillrate": 2000}},
        "SkillCore": {"11400001": {"m_btitemtype": 114, "m_npointtoidx": 11300001}}})"},
    {"c_skill", R"({"skill": {"500": {"idx": 500}}})"},
    {"c_trainingtable", R"({"petPerEinchentChance": {"2": {"m_nincrease": 300}}})"},
    {"c_materialtable",
     R"({"materialitem": {"20500001": {"m_btitemtype": 205, "nSellMoney": 9, "nSellType": 1}}})"},
    {"c_cookitemtable",
     R"({"cookitemtable": {"10100001": {"m_btitemtype": 101, "nSellMoney": 9, "m_bttier": 3, "m_btgrade": 2}}})"},
};

// Fills only the three fields that the record types share; a test sets the others itself before
// building the item.
template <class Record>
Record Made(int64_t idx, int sidx, int cnt = 1) {
    Record record;
    record.idx = idx;
    record.sidx = sidx;
    record.cnt = cnt;
    return record;
}

class Items : public PlayerTest {
protected:
    Items() { Load(ITEM_TABLES); }

    // Adds the book through the player's list and then fetches it, because equipping has to work
    // on the object that the player owns. Skill books end in 4, so number 3 is found under key 34.
    std::shared_ptr<SkillBookItemData> Book(int64_t idx, int slot) {
        SkillItem record = Made<SkillItem>(idx, 10300001);
        record.slot = slot;
        user().UpdateSkillBookItemData({record}, false);
        return user().GetItem<SkillBookItemData>(idx * 10 + 4);
    }
};

}  // namespace

TEST_F(Items, KeysTellTheListsApart) {
    // Both ends of each range are tried. Types 301 to 308 end in 1, 321 to 326 in 2, 103 and 113
    // in 4, and 114 in 5. All others shown here, even zero and negative indexes, end in 3.
    const std::pair<int, int> digits[] = {{30099999, 3}, {30100000, 1}, {30899999, 1}, {30900000, 3},
                                          {32099999, 3}, {32100000, 2}, {32699999, 2}, {32700000, 3},
                                          {10300000, 4}, {11399999, 4}, {11400000, 5}, {11500000, 3},
                                          {10400000, 3}, {0, 3},        {-5, 3}};
    for (const auto& [sidx, digit] : digits)
        EXPECT_EQ(Made<ItemBase>(57, sidx).GetUIdx(), 570 + digit) << sidx;

    PetSkillCoreItem core;
    // Cores arrive with prefixed field names that have to land in the common ones, or the key
    // could not be formed: 42 × 10 + 5 = 425.
    ASSERT_TRUE(ReadJson(R"({"ps_idx": 42, "ps_core_sidx": 11400001, "ps_rdt_ts": "x"})", core));
    EXPECT_EQ(core.GetUIdx(), 425);
    EXPECT_EQ(core.reg_date, "x");
}

TEST_F(Items, KindsDecideWhatCanBeDone) {
    struct Case {
        int type;
        bool isStackable, isShown;
        ITEM_SLOT slot;
    };
    // Stands for items that cannot be worn.
    constexpr ITEM_SLOT NO = ITEM_SLOT::SLOT_MAX;
    // Stacking and being shown are independent: 110 stacks but yields no item, while 113 yields
    // one and does not stack.
    const Case cases[] = {{0, true, true, NO},
                          {13, true, true, NO},
                          {14, false, false, NO},
                          {101, true, true, NO},
                          {103, false, false, NO},
                          {104, false, false, NO},
                          {110, true, false, NO},
                          {111, true, true, NO},
                          {112, true, false, NO},
                          {113, false, true, NO},
                          {114, false, false, NO},
                          {203, true, false, NO},
                          {206, true, true, NO},
                          {207, false, false, NO},
                          {400, false, false, NO},
                          {411, true, true, NO},
                          {412, false, false, NO},
                          {309, false, false, NO},
                          {301, false, true, ITEM_SLOT::WEAPON},
                          {304, false, true, ITEM_SLOT::HAT},
                          {305, false, true, ITEM_SLOT::TOP},
                          {308, false, true, ITEM_SLOT::RING},
                          {323, false, true, ITEM_SLOT::PET_ACCESSORY},
                          {326, false, true, ITEM_SLOT::BO_PAE}};
    for (const Case& each : cases) {
        EXPECT_EQ(KindOf(each.type).isStackable, each.isStackable) << each.type;
        // None of these indexes has a table row, so the kind alone decides whether an item is
        // made.
        EXPECT_EQ(ItemDataBase::CreateItemData(Made<ItemBase>(1, each.type * KIND_STEP)) != nullptr,
                  each.isShown)
            << each.type;
        EXPECT_EQ(KindOf(each.type).slot, each.slot) << each.type;
    }
}

TEST_F(Items, EquipmentTurnsItsLinesIntoStats) {
    SummonerEquipItem record = Made<SummonerEquipItem>(57, 30100001, 9);
    // Each line pairs the id of a stat row with a value. Both main lines name row 1, so the later
    // 10 replaces 99 instead of being added to it.
    std::tie(record.main1_state, record.main1_value) = std::tuple(1, 99);
    std::tie(record.main2_state, record.main2_value) = std::tuple(1, 10);
    std::tie(record.option_state, record.option_value) = std::tuple(2, 3);
    std::tie(record.sub1_state, record.sub1_value) = std::tuple(77, 3);
    record.enchant = 3;
    record.isLock = record.isEquip = 1;
    record.reg_date = "2024";
    const EquipSummonerItemData sword(record);
    // The record says 9, but equipment never stacks.
    EXPECT_EQ(sword.cnt, 1);
    EXPECT_EQ(sword.GetLimitLevel(), 7);
    EXPECT_EQ(sword.main.GetData(Abilitys::STR), 10) << "the second line of a stat counts";
    // Level 3 raises main lines by 1.15 and options by 1.5: 10 becomes 11.5 and is kept as 11, 3
    // becomes 4.5 and is kept as 4.
    EXPECT_EQ(sword.realMain.GetData(Abilitys::STR), 11);
    EXPECT_EQ(sword.realOption.GetData(Abilitys::CRI), 4);
    EXPECT_EQ(sword.realOption.GetFlag(Abilitys::CRI), 1);
    // Stat id 77 has no row, so its line is left out without an error.
    EXPECT_FALSE((sword.realSub1 + common_states()).GetData(Abilitys::STR));

    const auto copy = sword.Clone();
    EXPECT_EQ(std::tuple(copy->UIdx(), copy->isLock, copy->IsEquip(), copy->reg_date),
              std::tuple(571, 1, true, "2024"));
    record.enchant = 4;  // no such level
    // With no row for the level, the raised stats lack the entry altogether; they do not fall back
    // to the plain 10.
    EXPECT_FALSE(EquipSummonerItemData(record).realMain.Has(Abilitys::STR));
}

// Every step builds on the one before: the count rises when something could fill a free place and
// falls once the place is taken.
TEST_F(Items, AreUnusedWhileTheirPlaceIsEmpty) {
    EXPECT_EQ(CountUnused(user()), 0);
    user().UpdateSummonerEquipItemData({Made<SummonerEquipItem>(1, 30100001)}, false);
    EXPECT_EQ(CountUnused(user()), 0) << "a sword for level 7";
    user().summonerData->level = 7;
    EXPECT_EQ(CountUnused(user()), 1);
    user().SetEquipItem(SLOT_TYPE::PVE, user().GetItem<EquipSummonerItemData>(11), true);
    user().UpdateSummonerEquipItemData({Made<SummonerEquipItem>(2, 30100001)}, false);
    // The new sword is not worn either, but its place is occupied, so there is nothing to point
    // out.
    EXPECT_EQ(CountUnused(user()), 0) << "a second sword";

    const auto book = Book(3, 0);
    EXPECT_TRUE(IsUnused(*book, user()));
    user().SetEquipSkill(book, 2);
    EXPECT_EQ(CountUnused(user()), 0);
    user().UpdateStackItemData({Made<StackItem>(4, 10200001)}, false);
    EXPECT_EQ(CountUnused(user()), 1) << "a sealed book";
    // This fills the other skill place. The sealed book is still owned, but no longer counts.
    user().SetEquipSkill(Book(5, 0), 1);
    EXPECT_EQ(CountUnused(user()), 0) << "one that may wait";
}

TEST_F(Items, BooksAndCoresFindTheirSkills) {
    PetSkillCoreItem record = Made<PetSkillCoreItem>(1, 11400001);
    record.ps_condition = R"({"nPetStat": 1, "m_brace": 3})";
    const PetSkillCoreItemData core(record);
    // The core leads to its skill in two steps: its row names pet book 11300001, and that book's
    // row names skill 500.
    EXPECT_EQ(core.skillTableData->idx, 500);
    // The condition counts stats from 1, the item from 0.
    EXPECT_EQ(core.petStat, 0);
    EXPECT_EQ(core.petRace, PetRace::FOX);
    // A value of the wrong type or text that is not JSON must not throw; the condition then names
    // no element.
    for (const char* none : {"", "{\"nPetLv\": \"high\"}", "nonsense"}) {
        record.ps_condition = none;
        EXPECT_EQ(PetSkillCoreItemData(record).elemental, Elemental::Max) << none;
    }
    PetSkillBookItemData book(Made<ItemBase>(0, 11300001));
    const std::pair<int, float> rates[] = {
        {0, 2000}, {3, 2300}, {9, 2300}};  // an unknown level changes nothing
    // One book goes through all levels: 2000 from its own row plus 300 is 2300. Level 9 neither
    // adds the 300 again nor falls back to 2000.
    for (const auto& [enchant, rate] : rates) {
        book.SetActiveRate(enchant);
        EXPECT_EQ(book.ActiveRate, rate) << enchant;
    }
    // A book missing from the tables still has skill data, with index 0, so the pointer can be
    // read.
    EXPECT_EQ(SkillBookItemData(Made<SkillItem>(1, 10399999)).skillTableData->idx, 0);
}

TEST_F(Items, AnswersOfStacks) {
    const MaterialItemData ticket(Made<ItemBase>(57, 20500001, 8));
    // The row does name a price of 9, but the material answers 0; the dish below passes its price
    // on.
    EXPECT_EQ(std::tuple(ticket.UIdx(), ticket.cnt, ticket.GetSellMoney(), ticket.GetSellType()),
              std::tuple(573, 8, 0, SELL_TYPE::NO))
        << "materials are never sold";
    const CookItemData dish(Made<ItemBase>(57, 10100001, 8));
    EXPECT_EQ(std::tuple(dish.GetSellMoney(), dish.GetTier(), dish.GetGrade()), std::tuple(9, 3, 2));
    // For money the table index itself is the type, and 14 lies outside the known ones.
    EXPECT_EQ(MoneyItemData(Made<ItemBase>(0, 2)).GetItemType(), ITEM_TYPE::GOLD);
    EXPECT_EQ(MoneyItemData(Made<ItemBase>(0, 14)).GetItemType(), ITEM_TYPE::MONEY_TYPE_MAX);
}

TEST_F(Items, CollectionsStayInStep) {
    // Always record 7, which has key 73, so each call changes the same stack.
    const auto stack = [&](int count) { return std::vector{Made<StackItem>(7, 20500001, count)}; };
    user().UpdateStackItemData(stack(3), true);
    user().UpdateStackItemData({Made<StackItem>(8, 20500002, 1)}, false);
    user().UpdateStackItemData(stack(5), true);
    user().UpdateStackItemData(stack(4), true);
    // Only growth is reported, and as the difference: 3, then 5 - 3 = 2. The drop to 4 is silent,
    // and so is the update passed with false.
    EXPECT_THAT(Taken(), ElementsAre("gained 3 of 20500001", "gained 2 of 20500001"));
    EXPECT_EQ(user()._MaterialItemList.begin()->first, 73) << "a replaced item keeps its place";
    // The common list and the list of materials share one object, so a change of count shows in
    // both.
    EXPECT_EQ(user().GetItem(73), *user()._MaterialItemList.Get(73));
    EXPECT_EQ(user().CheckMonthlyItem(20500001), 4);
    EXPECT_EQ(user().GetItemUsingIdx(20500002)->idx, 8);
    // Asking for the wrong type gives null, even though the key exists.
    EXPECT_FALSE(user().GetItem<CookItemData>(73));

    user().UpdateItemCount(stack(9), true);
    EXPECT_EQ(user().GetItem(73)->cnt, 9);
    // Nobody owns record 99, and a change of count does not create it. The one gain reported is 9
    // - 4 = 5 from the call before.
    user().UpdateItemCount(std::vector{Made<StackItem>(99, 20500001, 5), Made<StackItem>(7, 2, 5)}, true);
    EXPECT_THAT(Taken(), ElementsAre("gained 5 of 20500001"));
    // A count of zero removes the stack from both lists.
    user().UpdateItemCount(stack(0), true);
    // Record 8 goes the same way. Money and skill books are not kept when they arrive as stacks,
    // so the lists end up empty.
    user().UpdateStackItemData(
        {Made<StackItem>(8, 20500002, 0), Made<StackItem>(1, 2, 5), Made<StackItem>(1, 10300001)}, true);
    EXPECT_THAT(user()._AllItemList, IsEmpty());
    EXPECT_THAT(user()._MaterialItemList, IsEmpty());

    user().UpdateStackItemData({Made<StackItem>(1, 11100001, 5)}, false);
    user().UpdateItemCount(Made<StackItem>(1, 11100001, 2), false);
    EXPECT_EQ((*user()._SelectBoxItemList.Get(13))->cnt, 2) << "choice boxes are used up like every stack";
}

TEST_F(Items, EquipmentSetsHoldWhatIsOwned) {
    user().UpdateSummonerEquipItemData(
        {Made<SummonerEquipItem>(1, 30800001), Made<SummonerEquipItem>(2, 30800001)}, false);
    const auto first = user().GetItem<EquipSummonerItemData>(11),
               second = user().GetItem<EquipSummonerItemData>(21);
    user().SetEquipItem(SLOT_TYPE::PVP, first, true);
    // The second ring takes the place of the first, which has to lose its mark for this set. It is
    // then worn in PVE only, hence 1 against 2.
    user().SetEquipItem(SLOT_TYPE::PVP, second, true);
    user().SetEquipItem(SLOT_TYPE::PVE, first, true);
    EXPECT_EQ(first->isEquip, 1);
    EXPECT_EQ(second->isEquip, 2);
    EXPECT_EQ(user().GetEquipItem(SLOT_TYPE::PVP, ITEM_SLOT::RING), second);

    // These records do not mention being worn. The sets must survive the refresh and point to the
    // items the list holds now, or later changes would reach stale ones.
    user().UpdateSummonerEquipItemData(
        {Made<SummonerEquipItem>(1, 30800001), Made<SummonerEquipItem>(2, 30800001)}, false);
    EXPECT_EQ(user().GetEquipItem(SLOT_TYPE::PVE, ITEM_SLOT::RING), user().GetItem(11));
    EXPECT_EQ(user().GetEquipItem(SLOT_TYPE::PVP, ITEM_SLOT::RING), user().GetItem(21));
    user().Remove(11);
    // An update without records removes nothing, so ring 21 remains, while the place of the
    // removed ring 11 now holds the empty item.
    user().UpdateSummonerEquipItemData({}, false);
    EXPECT_EQ(user().GetEquipItem(SLOT_TYPE::PVE, ITEM_SLOT::RING)->UIdx(), 0);
    user().SetEquipItem(SLOT_TYPE::PVP, user().GetItem<EquipSummonerItemData>(21), false);
    EXPECT_EQ(user().GetEquipItem(SLOT_TYPE::PVP, ITEM_SLOT::RING)->UIdx(), 0);
}

TEST_F(Items, SkillBooksChangePlaces) {
    const auto first = Book(1, 0), second = Book(2, 0);
    user().SetEquipSkill(first, 1);
    user().SetEquipSkill(second, 2);
    // Moving the book pushes the first one out and frees its old place, so no book stands in two
    // places. Places count from 1, the array from 0.
    user().SetEquipSkill(second, 1);
    EXPECT_EQ(user()._EquipSummonerSkill[0], second);
    EXPECT_EQ(user()._EquipSummonerSkill[1]->UIdx(), 0);
    EXPECT_EQ(first->skillItem->slot, 0);
    EXPECT_EQ(second->skillItem->slot, 1);
    // There is no third place, so the book stays unequipped.
    user().SetEquipSkill(first, 3);
    EXPECT_FALSE(first->IsEquip());
    // Equipping the empty book frees the place. It must not be marked as equipped itself, or every
    // other free place would look taken.
    user().SetEquipSkill(Data::EmptyItem<Data::SkillBookItemData>(), 1);
    EXPECT_FALSE(user()._EquipSummonerSkill[0]->IsEquip()) << "all free places share the empty book";
}
