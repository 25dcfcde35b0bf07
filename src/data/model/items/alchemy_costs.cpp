/*
 * Works out what composing, softening and taking apart pet equipment costs or yields. Rows of the
 * tables hold unit amounts, which are multiplied by sizes made from tier and grade. Composing uses
 * averages over all pieces, while softening and taking apart look up a rule by make and tier
 * through RuleFor. The functions only calculate: they return a Bill and leave paying to the
 * caller.
 */
#include "data/model/items/alchemy_costs.h"

#include <algorithm>
#include <cmath>

#include "data/model/items/equip_item_data.h"
#include "data/tables/rows/items.h"
#include "engine/number.h"

namespace AlchemyCosts {

namespace {

// From this tier on pieces take materials, more with each one.
constexpr int LAST_SIMPLE_TIER = 3;

// Divides by the number of pieces, so callers must turn away an empty span first.
float Average(Pieces pieces, int Piece::* value) {
    int sum = 0;
    for (const Piece& piece : pieces) sum += piece.*value;
    return static_cast<float>(sum) / static_cast<float>(pieces.size());
}

// The server counts the same way: halves go to the even number.
int64_t Nearest(float number) {
    // 2.5 becomes 2 and 3.5 becomes 4, as long as the default rounding mode is set, which
    // nearbyint follows.
    return ToInt64(std::nearbyint(number));
}

// Make and tier must both match; null if no rule does.
template <class Rules>
const auto* RuleFor(const Rules& rules, const Piece& piece) {
    const auto rule = std::ranges::find_if(rules, [&](const auto& each) {
        return each.second.nNamedType == piece.make && each.second.nTierType == piece.tier;
    });
    return rule != rules.end() ? &rule->second : nullptr;
}

// Keeps one entry for each kind and item, so a bonus of the same material raises its count instead
// of listing it twice.
void Add(std::vector<Material>& materials, int kind, int item, int count) {
    const auto type = static_cast<Data::ITEM_TYPE>(kind);
    const auto known = std::ranges::find_if(
        materials, [&](const Material& each) { return each.kind == type && each.item == item; });
    if (known != materials.end())
        known->count += count;
    else
        materials.push_back({type, item, count});
}

}  // namespace

Piece Piece::Of(const Data::ItemDataBase& item) {
    // Anything but pet equipment gets the make -1, yet keeps its tier and grade.
    const auto* gear = dynamic_cast<const Data::EquipPetItemData*>(&item);
    return {gear ? gear->tableData->nNamedType : -1, item.GetTier(), item.GetGrade()};
}

Around AverageOf(Pieces pieces, int Piece::* value) {
    if (pieces.empty()) return {};
    const float average = Average(pieces, value);
    const int low = ToInt(average);
    // An average that is whole gives the same number twice: tiers 4 and 4 make 4 and 4. Otherwise
    // high is one above low.
    return {low, static_cast<float>(low) < average ? low + 1 : low};
}

Bill ComposeCost(const JsonData::AlchemyConfigData& rules, Pieces pieces) {
    if (pieces.empty()) return {};
    const float tier = Average(pieces, &Piece::tier), grade = Average(pieces, &Piece::grade);
    // Averages are rounded only after they have been multiplied together, but before the unit
    // amount. Tiers 4 and 5 with grades 3 and 3 give 4.5 * 3 = 13.5, squared 182.25, so 182 times
    // nMoneyCnt; the materials come to 3 * 1.5 = 4.5, so 4 times nItemCnt.
    const float size = grade * tier;
    return {static_cast<Data::ITEM_TYPE>(rules.nMoneyType),
            Nearest(size * size) * rules.nMoneyCnt,
            {{static_cast<Data::ITEM_TYPE>(rules.nItemType), rules.nItemIdx,
              Nearest(grade * (tier - LAST_SIMPLE_TIER)) * rules.nItemCnt}}};
}

std::optional<int> ComposeChance(const JsonData::AlchemyConfigData& rules, size_t count) {
    // The two lists run in parallel: the place of the count in nAlchemySum is the place of its
    // chance in nChance.
    const auto place = std::ranges::find(rules.nAlchemySum, static_cast<int>(count));
    const auto index = static_cast<size_t>(place - rules.nAlchemySum.begin());
    // Covers both a count that is not listed, whose index is then the size of the list, and a list
    // of chances that is too short.
    if (index >= std::min(rules.nAlchemySum.size(), rules.nChance.size())) return std::nullopt;
    return rules.nChance[index];
}

std::optional<Bill> SoftenCost(const JsonData::EquipItems& tables, const Piece& target) {
    const auto* rule = RuleFor(tables.SoftenConfig, target);
    if (!rule) return std::nullopt;
    // Widened before multiplying, so that the products are formed in 64 bits. Tier 5 and grade 4
    // give a size of 20, hence 400 times nMoneyCnt, and a share of 4 * 2 = 8.
    const int64_t size = int64_t{target.tier} * target.grade;
    const int64_t share = int64_t{target.grade} * std::max(target.tier - LAST_SIMPLE_TIER, 0);
    Bill bill{static_cast<Data::ITEM_TYPE>(rule->nMoneyType), rule->nMoneyCnt * size * size, {}};
    // An index of 0 means that the rule has no such material. Up to tier 3 the share is 0, and a
    // named material is listed with a count of 0.
    if (rule->nItemIdx1 > 0)
        bill.materials.push_back(
            {static_cast<Data::ITEM_TYPE>(rule->nItemType1), rule->nItemIdx1, share * rule->nItemCnt1});
    if (rule->nItemIdx2 > 0)
        bill.materials.push_back(
            {static_cast<Data::ITEM_TYPE>(rule->nItemType2), rule->nItemIdx2, share * rule->nItemCnt2});
    return bill;
}

Bill DisassembleYield(const JsonData::EquipItems& tables, Pieces pieces) {
    Bill bill;
    for (const Piece& piece : pieces) {
        const auto* rule = RuleFor(tables.PetEqDecom, piece);
        if (!rule) continue;
        // The amounts of all pieces go into one sum, and moneyType keeps the default of Bill.
        bill.money += rule->nMoneyCnt;
        Add(bill.materials, rule->nItemType, rule->nItemIdx, rule->nItemCnt);
        // Ends the work on this piece only; its main yield has been added already.
        if (rule->nBonusGroup <= 0) continue;
        // Every row of the group is added; nothing is drawn by chance here.
        for (const auto& [key, bonus] : tables.BonusGroup)
            if (bonus.nBonusGroup == rule->nBonusGroup)
                Add(bill.materials, bonus.nItemType, bonus.nItemIdx, bonus.nItemCnt);
    }
    return bill;
}

}  // namespace AlchemyCosts
