/*
 * Finds the panel, the button's act and the hint for an item by its kind, from one table of
 * ranges. PlaceFor gives the hint of an item at hand, LevelFor that of goods on offer. Both ask
 * LevelText first, because a level not yet reached matters more than the place.
 */
#include "ui/items/tooltip/item_acts.h"

#include <algorithm>
#include <iterator>

#include "core/texts/text.h"
#include "data/model/items/equip_item_data.h"
#include "data/model/items/skill_item_data.h"
#include "engine/text/format.h"
#include "ui/pieces/values/stat_text.h"

namespace {

using enum Data::ITEM_TYPE;
using ActPanel = ItemActs::Panel;
using Act = ItemActs::Act;

// Lets a range begin just after a named kind or end just before one, without naming the kinds
// between.
constexpr Data::ITEM_TYPE Next(Data::ITEM_TYPE kind, int step = 1) {
    return static_cast<Data::ITEM_TYPE>(static_cast<int>(kind) + step);
}

// A row covers the kinds from first to last, both included, and the first match wins. The ranges
// rest on the order of the enum: a kind inserted between SWORD and RING gets the row for equipment
// without any change here.
constexpr ItemActs ACTS[] = {
    {COOK, COOK, ActPanel::Consum, Act::Use},
    {UNDEFINED_SKILL_BOOK, UNDEFINED_SKILL_BOOK, ActPanel::Skill, Act::Use,
     "소환술사 창의 소비에서 봉인을 풀 수 있어요."},
    {SKILL_BOOK, SKILL_BOOK, ActPanel::Skill, Act::Learn, "소환술사 창의 소비에서 배울 수 있어요."},
    {GACHA_BOX, GACHA_BOX, ActPanel::Gacha, Act::Use},
    {MONEY_POUCH, MONEY_POUCH, ActPanel::Gacha, Act::Use},
    {SELECT_BOX, SELECT_BOX, ActPanel::Consum, Act::Use},
    {UNDEFINED_PET_SKILL_BOOK, UNDEFINED_PET_SKILL_BOOK, ActPanel::Core, Act::Use},
    {PET_SKILL_BOOK, PET_SKILL_BOOK, ActPanel::Skill, Act::Learn},
    {PET_SKILL_CORE, PET_SKILL_CORE, ActPanel::Core, Act::TakeApart},
    {COMMON_SOUL_PIECE, EACH_SOUL_PIECE, ActPanel::Consum, Act::Compose},
    {SOUL_STONE, SOUL_STONE, ActPanel::Consum, Act::None, "부화의 제단에 올려 보세요."},
    {SWORD, RING, ActPanel::Equip, Act::Wear, "소환술사 창에서 착용할 수 있어요."},
    {Next(RING), Next(TALISMAN, -1), ActPanel::Consum, Act::Wear},
    {TALISMAN, STONE_PAE, ActPanel::Equip, Act::Wear, "소환수 창의 장비에서 달아 줄 수 있어요."},
    {PET_EQUIP_ITEM_MAX, PET_EQUIP_ITEM_MAX, ActPanel::Consum, Act::Wear},
    {ANIMALITY, GOLEM, ActPanel::Consum, Act::Use},
};
// Stands for the kinds that no row covers: panel Consum, no act, no place. Its own first and last
// are not compared with anything.
constexpr ItemActs OTHER{};

// Empty when somebody can wear it now, and for other things.
std::string LevelText(const Data::ItemDataBase& item) {
    const auto* gear = dynamic_cast<const Data::EquipItemData*>(&item);
    if (!gear || !gear->IsTooHigh()) return "";
    const bool isSummoners = dynamic_cast<const Data::EquipSummonerItemData*>(gear) != nullptr;
    return Format(
        DisplayText(isSummoners ? "레벨 {0}부터 착용할 수 있어요." : "레벨 {0}인 소환수부터 달 수 있어요."),
        gear->GetLimitLevel());
}

}  // namespace

const ItemActs& ItemActs::Of(Data::ITEM_TYPE kind) {
    const auto acts = std::ranges::find_if(
        ACTS, [&](const ItemActs& each) { return each.first <= kind && kind <= each.last; });
    // Either way the reference points to a constant of the program, so callers may keep it.
    return acts == std::end(ACTS) ? OTHER : *acts;
}

std::string ItemActs::PlaceFor(const Data::ItemDataBase& item) {
    const auto* book = dynamic_cast<const Data::SkillBookItemData*>(&item);
    if (item.IsEquip() || (book && book->skillItem->isLearn == 1)) return "";
    const std::string level = LevelText(item);
    return level.empty() ? DisplayText(Of(item.GetItemType()).place) : level;
}

std::string ItemActs::LevelFor(int row) {
    // LevelText needs an object to ask, so a passing item is made from the row number alone. If
    // none comes of it, or it is no equipment, the text is empty.
    ItemBase offered;
    offered.sidx = row;
    const auto item = Data::ItemDataBase::CreateItemData(offered);
    const std::string level = item ? LevelText(*item) : "";
    return level.empty() ? "" : LimitText(level, true);
}
