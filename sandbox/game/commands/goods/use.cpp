// Using things up: food, boxes, pouches, sealed books and cores, soul pieces.

#include <algorithm>

#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/shops.h"
#include "data/tables/static_tables.h"
#include "net/commands/item.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/rules/goods/books.h"
#include "sandbox/game/rules/goods/loot.h"
#include "sandbox/game/rules/quests.h"

namespace {

using namespace JsonData;
using Data::ITEM_TYPE;

P_SKILL_BOOK_LEARN_RESULT LearnBook(GameVisit& visit, const P_SKILL_BOOK_LEARN& ask) {
    if (visit.Book(ask.item_idx).isLearn) Refuse("it is learnt already");
    const int row = visit.Book(ask.item_idx).sidx;
    std::erase_if(visit.me.bag.skill_book, [&](const SkillItem& other) {
        return other.sidx == row && other.isLearn && other.idx != ask.item_idx;
    });
    visit.Book(ask.item_idx).isLearn = 1;
    return {row, ask.item_idx};
}

// One that is not in the bag yet, as long as there is such a skill.
int PickSkill(GameVisit& visit, const std::vector<int>& skills) {
    std::vector<int> news;
    std::ranges::copy_if(skills, std::back_inserter(news), [&](int skill) {
        return std::ranges::count(visit.me.bag.skill_book, skill, &SkillItem::sidx) == 0;
    });
    return visit.PickOne(news.empty() ? skills : news);
}

P_SKILL_BOOK_UNLOCK_RESULT UnsealBooks(GameVisit& visit, const P_SKILL_BOOK_UNLOCK& ask) {
    const auto sealed =
        Need(FindRow(visit.tables._SkillBookTable, &SkillBookTable::unidentified_skill_book, ask.item_sidx),
             "sealed book");
    P_SKILL_BOOK_UNLOCK_RESULT result{visit.Take(ask.item_idx, ask.item_sidx, ask.cnt)};
    std::vector<int> fitting;
    for (const auto& [index, row] : visit.tables._SkillBookTable->skill_book)
        if (row.m_nuseweapone == sealed->m_nuseweapone) fitting.push_back(index);
    for (int i = 0; i < ask.cnt; ++i) result.skills.push_back(NewBook(visit, PickSkill(visit, fitting)));
    return result;
}

P_ITEM_PET_SKILL_CORE_UNLOCK_RESULT UnsealCores(GameVisit& visit, const P_ITEM_PET_SKILL_CORE_UNLOCK& ask) {
    const auto sealed =
        Need(FindRow(visit.tables._SkillBookTable, &SkillBookTable::UnidentifiedSkillCore, ask.item_sidx),
             "sealed core");
    P_ITEM_PET_SKILL_CORE_UNLOCK_RESULT result{visit.Take(ask.item_idx, ask.item_sidx, ask.cnt)};
    std::vector<int> fitting;
    for (const auto& [index, row] : visit.tables._SkillBookTable->SkillCore)
        if (row.m_nskilltype == sealed->m_nskilltype) fitting.push_back(index);
    for (int i = 0; i < ask.cnt; ++i)
        result.skills.push_back(NewCore(visit, visit.PickOne(fitting), ask.item_sidx));
    return result;
}

// Up to the most that the level allows; what is above it stays.
void Fill(int& value, int gain, int most) {
    value = std::max(value, std::min(value + gain, most));
}

P_ITEM_ADD_FOOD_RESULT Eat(GameVisit& visit, const P_ITEM_ADD_FOOD& ask) {
    const auto food =
        Need(FindRow(visit.tables._CookItemTable, &CookItemTable::cookitemtable, ask.item_sidx), "food");
    const auto limits =
        Need(FindRow(visit.tables._GlobalConfigureTable, &GlobalConfigureTable::costconfig, visit.me.user.lv),
             "level");
    const StackItem stack = visit.Take(ask.item_idx, ask.item_sidx, ask.cnt);
    Remember(visit, GuildUI::QuestTrigger::COOKITEMUSECNT);
    Fill(visit.me.user.foodfull, food->m_nfoodfull * ask.cnt, limits->m_nhungerp);
    Fill(visit.me.user.action_point, food->m_nactionpoint * ask.cnt, limits->m_nactiop);
    return {stack, visit.me.user};
}

P_ITEM_GIVE_FOOD_RESULT Feed(GameVisit& visit, const P_ITEM_GIVE_FOOD& ask) {
    return {visit.Take(ask.item_idx, ask.item_sidx, 1)};
}

P_ITEM_COMBINE_RESULT Combine(GameVisit& visit, const P_ITEM_COMBINE& ask) {
    const auto piece = Need(
        FindRow(visit.tables._MaterialTable, &MaterialTable::ghostpieceitem, ask.item_sidx), "soul piece");
    if (piece->m_npointitemidx == 0) Refuse("these pieces make nothing");
    ItemList gained;
    std::vector<StackItem> changed = {visit.Take(ask.item_sidx, piece->m_bthatchingcomplete)};
    visit.Give(piece->m_npointitemidx, 1, gained);
    changed.push_back(gained.stack_items.front());
    ++visit.me.combined[ask.item_sidx];
    return {changed};
}

P_ITEM_GACHA_ITEM_RESULT OpenBoxes(GameVisit& visit, const P_ITEM_GACHA_ITEM& ask) {
    const auto box =
        Need(FindRow(visit.tables._GachaItemTable, &GachaItemTable::gachaitem, ask.item_sidx), "box");
    P_ITEM_GACHA_ITEM_RESULT result{visit.Take(ask.item_idx, ask.item_sidx, ask.cnt), ItemList()};
    for (int i = 0; i < ask.cnt; ++i) OpenBox(visit, box->m_btitemgrade, *result.itemList);
    return result;
}

P_ITEM_GACHA_MONEY_RESULT OpenPouches(GameVisit& visit, const P_ITEM_GACHA_MONEY& ask) {
    const auto pouch =
        Need(FindRow(visit.tables._GachaMoneyTable, &GachaMoneyTable::GachaMoney, ask.item_sidx), "pouch");
    const StackItem stack = visit.Take(ask.item_idx, ask.item_sidx, ask.cnt);
    int gold = 0;
    for (int i = 0; i < ask.cnt; ++i) gold += pouch->nGetMoneyGroup * visit.Roll(500, 1500);
    constexpr int GOLD = static_cast<int>(ITEM_TYPE::GOLD);
    visit.Earn(GOLD, gold);
    return {stack, visit.me.user, std::vector<MoneyGachaItemInfoData>{{GOLD, gold}}};
}

P_ITEM_BUY_ITEM_RESULT Choose(GameVisit& visit, const P_ITEM_BUY_ITEM& ask) {
    const auto box =
        Need(FindRow(visit.tables._SelectBoxTable, &SelectBoxTable::SelectBox, ask.item_sidx), "box");
    const auto& choices = visit.tables._SelectBoxTable->SelectGroup;
    const auto choice = std::ranges::find_if(choices, [&](const auto& each) {
        return each.second.nGroupIdx == box->nSelectGroup && each.second.nItemIdx == ask.target_item_sidx;
    });
    if (choice == choices.end()) Refuse("that is not in the box");
    P_ITEM_BUY_ITEM_RESULT result{{visit.Take(ask.item_idx, ask.item_sidx, ask.cnt), ItemList()}};
    visit.Give(ask.target_item_sidx, choice->second.nItemCnt * ask.cnt, *result.itemList);
    return result;
}

}  // namespace

const GameCommands USE_COMMANDS{
    Command<&LearnBook>(), Command<&UnsealBooks>(), Command<&UnsealCores>(),
    Command<&Eat>(),       Command<&Feed>(),        Command<&Combine>(),
    Command<&OpenBoxes>(), Command<&OpenPouches>(), Command<&Choose>(),
};
