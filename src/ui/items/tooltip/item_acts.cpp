#include "ui/items/tooltip/item_acts.h"

#include <algorithm>
#include <iterator>

namespace {

using enum Data::ITEM_TYPE;
using Panel = ItemActs::Panel;
using Act = ItemActs::Act;

constexpr Data::ITEM_TYPE Next(Data::ITEM_TYPE kind, int step = 1) {
    return static_cast<Data::ITEM_TYPE>(static_cast<int>(kind) + step);
}

constexpr ItemActs ACTS[] = {
    {COOK, COOK, Panel::Consum, Act::Use},
    {UNDEFINED_SKILL_BOOK, UNDEFINED_SKILL_BOOK, Panel::Skill, Act::Use},
    {SKILL_BOOK, SKILL_BOOK, Panel::Skill, Act::Learn},
    {GACHA_BOX, GACHA_BOX, Panel::Gacha, Act::Use},
    {MONEY_POUCH, MONEY_POUCH, Panel::Gacha, Act::Use},
    {SELECT_BOX, SELECT_BOX, Panel::Consum, Act::Use},
    {UNDEFINED_PET_SKILL_BOOK, UNDEFINED_PET_SKILL_BOOK, Panel::Core, Act::Use},
    {PET_SKILL_BOOK, PET_SKILL_BOOK, Panel::Skill, Act::Learn},
    {PET_SKILL_CORE, PET_SKILL_CORE, Panel::Core, Act::TakeApart},
    {COMMON_SOUL_PIECE, EACH_SOUL_PIECE, Panel::Consum, Act::Compose},
    {SWORD, RING, Panel::Equip, Act::Wear},
    {Next(RING), Next(TALISMAN, -1), Panel::Consum, Act::Wear},
    {TALISMAN, STONE_PAE, Panel::Equip, Act::Wear},
    {PET_EQUIP_ITEM_MAX, PET_EQUIP_ITEM_MAX, Panel::Consum, Act::Wear},
    {ANIMALITY, GOLEM, Panel::Consum, Act::Use},
};
constexpr ItemActs OTHER{};

}  // namespace

const ItemActs& ItemActs::Of(Data::ITEM_TYPE kind) {
    const auto acts = std::ranges::find_if(
        ACTS, [&](const ItemActs& each) { return each.first <= kind && kind <= each.last; });
    return acts == std::end(ACTS) ? OTHER : *acts;
}
