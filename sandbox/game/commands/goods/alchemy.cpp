// Pet equipment in the cauldron: several pieces into one, better lines, or back into materials.

#include <algorithm>
#include <cmath>
#include <tuple>

#include "data/tables/find_row.h"
#include "data/tables/rows/items.h"
#include "data/tables/static_tables.h"
#include "engine/number.h"
#include "net/commands/craft.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/rules/goods/equipment.h"

namespace {

using namespace JsonData;

RowRef<EquipPetItemsData> Row(const GameVisit& visit, const PetEquipItem& piece) {
    return Need(FindRow(visit.tables._EquipItems, &EquipItems::equippetitems, piece.sidx), "pet equipment");
}

// Takes a piece that nobody wears or keeps locked.
PetEquipItem Melt(GameVisit& visit, int64_t idx) {
    const PetEquipItem piece = visit.PetEquipment(idx);
    if (piece.isLock) Refuse("it is locked", ERR_EXISTS_EQUIP_ITEM);
    if (piece.pidx > 0) Refuse("a pet wears it", ERR_EXISTS_EQUIP_ITEM);
    std::erase_if(visit.me.bag.pet_item, [&](const auto& each) { return each.idx == idx; });
    return piece;
}

int Nearest(float number) {
    return ToInt(std::nearbyint(number));  // halves to even
}

// An average between two whole numbers comes to either, the nearer one more often.
int Around(GameVisit& visit, float average) {
    const float whole = std::floor(average);
    return ToInt(whole) + visit.Happens(ToInt((average - whole) * 100000));
}

P_ITEM_PET_EQUIP_ALCHEMY_RESULT Compose(GameVisit& visit, const P_ITEM_PET_EQUIP_ALCHEMY& ask) {
    const auto rules = Need(FindRow(visit.tables._EquipItems, &EquipItems::AlchemyConfig, 1), "rule");
    const int count = static_cast<int>(ask.alchemyData.size());
    const auto place = std::ranges::find(rules->nAlchemySum, count);
    if (place == rules->nAlchemySum.end()) Refuse("so many pieces cannot be melted");
    const int chance = rules->nChance.at(static_cast<size_t>(place - rules->nAlchemySum.begin()));

    int tiers = 0, grades = 0;
    for (const EquipAlchemyData& each : ask.alchemyData) {
        const PetEquipItem piece = Melt(visit, each.item_idx);
        const int tier = Row(visit, piece)->m_bttier;
        if (tier < rules->nTierLimit) Refuse("its tier is too low");
        tiers += tier;
        grades += piece.grade;
    }
    const float tier = static_cast<float>(tiers) / static_cast<float>(count);
    const float grade = static_cast<float>(grades) / static_cast<float>(count);
    visit.Pay(rules->nMoneyType, int64_t{Nearest(grade * tier * (grade * tier))} * rules->nMoneyCnt);
    const StackItem stones = visit.Take(rules->nItemIdx, Nearest(grade * (tier - 3)) * rules->nItemCnt);

    P_ITEM_PET_EQUIP_ALCHEMY_RESULT result{.stack_item = stones, .delete_item = ask.alchemyData};
    if (visit.Happens(chance)) {
        std::vector<int> pieces;
        const int newTier = Around(visit, tier);
        for (const auto& [index, row] : visit.tables._EquipItems->equippetitems)
            if (row.m_bttier == newTier) pieces.push_back(index);
        result.success = 1;
        result.pet_equip_item = NewPetEquipment(visit, visit.PickOne(pieces), Around(visit, grade));
    }
    result.user_info = visit.me.user;
    return result;
}

// As far as a player sees them.
bool HasSameLines(const PetEquipItem& one, const PetEquipItem& other) {
    constexpr int POINT = 1000;
    auto lines = [](const PetEquipItem& piece) {
        return std::tuple(piece.main1_value / POINT, piece.main2_value / POINT, piece.sub1_state,
                          piece.sub1_value / POINT);
    };
    return lines(one) == lines(other);
}

P_ITEM_PET_EQUIP_SOFTEN_RESULT Soften(GameVisit& visit, const P_ITEM_PET_EQUIP_SOFTEN& ask) {
    const PetEquipItem before = visit.PetEquipment(ask.targetItem.item_idx);
    const auto row = Row(visit, before);
    const auto& rules = visit.tables._EquipItems->SoftenConfig;
    const auto rule = std::ranges::find_if(rules, [&](const auto& each) {
        return each.second.nNamedType == row->nNamedType && each.second.nTierType == row->m_bttier;
    });
    if (rule == rules.end()) Refuse("this make cannot be softened");
    if (ask.materialItem.size() != 3) Refuse("it takes three pieces");
    for (const EquipAlchemyData& each : ask.materialItem) {
        const PetEquipItem piece = Melt(visit, each.item_idx);
        if (piece.idx == before.idx) Refuse("it cannot soften itself");
        if (piece.grade < before.grade || Row(visit, piece)->m_bttier < row->m_bttier)
            Refuse("the pieces are of a lower make");
    }
    const SoftenConfigData& price = rule->second;
    const int size = row->m_bttier * before.grade;
    visit.Pay(price.nMoneyType, int64_t{price.nMoneyCnt} * size * size);
    P_ITEM_PET_EQUIP_SOFTEN_RESULT result;
    result.stack_items.emplace();
    const int share = before.grade * std::max(row->m_bttier - 3, 0);
    const std::pair<int, int> materials[] = {{price.nItemIdx1, price.nItemCnt1},
                                             {price.nItemIdx2, price.nItemCnt2}};
    for (const auto& [item, count] : materials)
        if (item > 0) result.stack_items->push_back(visit.Take(item, share * count));

    PetEquipItem& target = visit.PetEquipment(before.idx);
    if (target.isLock || target.pidx > 0) Refuse("it is worn or locked", ERR_EXISTS_EQUIP_ITEM);
    // Who pays for other stats does not get the same ones.
    constexpr int MOST_ROLLS = 20;
    for (int i = 0; i < MOST_ROLLS && HasSameLines(target, before); ++i)
        RollLines(visit, target, row->m_bttier);
    result.pet_equip_item = target;
    result.user_info = visit.me.user;
    result.delete_item = ask.materialItem;
    return result;
}

P_ITEM_PET_EQUIP_DISASSEMBLE_RESULT Disassemble(GameVisit& visit, const P_ITEM_PET_EQUIP_DISASSEMBLE& ask) {
    const EquipItems& tables = *visit.tables._EquipItems;
    ItemList gained;
    OrderedMap<int, int> yields;
    auto yield = [&](int item, int count) {
        visit.Give(item, count, gained);
        yields[item] += count;
    };
    for (const ItemListInfo& each : ask.disassembleItem) {
        const auto row = Row(visit, Melt(visit, each.item_idx));
        bool isBroken = false;
        for (const auto& [key, rule] : tables.PetEqDecom) {
            if (rule.nNamedType != row->nNamedType || rule.nTierType != row->m_bttier) continue;
            isBroken = true;
            visit.Pay(rule.nMoneyType, rule.nMoneyCnt);
            yield(rule.nItemIdx, rule.nItemCnt);
            for (const auto& [bonusKey, bonus] : tables.BonusGroup)
                if (rule.nBonusGroup > 0 && bonus.nBonusGroup == rule.nBonusGroup &&
                    visit.Happens(rule.nBonusChance) && visit.Happens(bonus.nChance))
                    yield(bonus.nItemIdx, bonus.nItemCnt);
        }
        if (!isBroken) Refuse("this make cannot be taken apart");
    }
    P_ITEM_PET_EQUIP_DISASSEMBLE_RESULT result{.user_info = visit.me.user, .stack_items = gained.stack_items};
    result.add_items.emplace();
    for (const auto& [item, count] : yields) result.add_items->push_back({0, item, count});
    return result;
}

}  // namespace

const GameCommands ALCHEMY_COMMANDS{
    Command<&Compose>(),
    Command<&Soften>(),
    Command<&Disassemble>(),
};
