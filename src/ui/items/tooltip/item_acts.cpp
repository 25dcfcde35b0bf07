#include "ui/items/tooltip/item_acts.h"

#include <algorithm>
#include <iterator>

namespace {

using enum Data::ITEM_TYPE;
using ActPanel = ItemActs::Panel;
using Act = ItemActs::Act;

constexpr Data::ITEM_TYPE Next(Data::ITEM_TYPE kind, int step = 1) {
    return static_cast<Data::ITEM_TYPE>(static_cast<int>(kind) + step);
}

constexpr ItemActs ACTS[] = {
    {COOK, COOK, ActPanel::Consum, Act::Use},
    {UNDEFINED_SKILL_BOOK, UNDEFINED_SKILL_BOOK, ActPanel::Skill, Act::Use},
    {SKILL_BOOK, SKILL_BOOK, ActPanel::Skill, Act::Learn},
    {GACHA_BOX, GACHA_BOX, ActPanel::Gacha, Act::Use},
    {MONEY_POUCH, MONEY_POUCH, ActPanel::Gacha, Act::Use},
    {SELECT_BOX, SELECT_BOX, ActPanel::Consum, Act::Use},
    {UNDEFINED_PET_SKILL_BOOK, UNDEFINED_PET_SKILL_BOOK, ActPanel::Core, Act::Use},
    {PET_SKILL_BOOK, PET_SKILL_BOOK, ActPanel::Skill, Act::Learn},
    {PET_SKILL_CORE, PET_SKILL_CORE, ActPanel::Core, Act::TakeApart},
    {COMMON_SOUL_PIECE, EACH_SOUL_PIECE, ActPanel::Consum, Act::Compose},
    {SWORD, RING, ActPanel::Equip, Act::Wear},
    {Next(RING), Next(TALISMAN, -1), ActPanel::Consum, Act::Wear},
    {TALISMAN, STONE_PAE, ActPanel::Equip, Act::Wear},
    {PET_EQUIP_ITEM_MAX, PET_EQUIP_ITEM_MAX, ActPanel::Consum, Act::Wear},
    {ANIMALITY, GOLEM, ActPanel::Consum, Act::Use},
};
constexpr ItemActs OTHER{};

}  // namespace

const ItemActs& ItemActs::Of(Data::ITEM_TYPE kind) {
    const auto acts = std::ranges::find_if(
        ACTS, [&](const ItemActs& each) { return each.first <= kind && kind <= each.last; });
    return acts == std::end(ACTS) ? OTHER : *acts;
}
