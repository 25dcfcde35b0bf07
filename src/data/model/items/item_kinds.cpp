/*
 * Answers what can be done with an item type: whether it stacks, which model shows it, which
 * collection of the player holds it and which slot it fits. KindOf searches one constant table
 * whose rows each cover a range of ITEM_TYPE values. The make and shelf columns are plain function
 * pointers, so callers can build or store an item without knowing its class.
 * ItemDataBase::CreateItemData tests isShown and then calls make unchecked, so a row marked as
 * shown must have a make function.
 */
#include "data/model/items/item_kinds.h"

#include "data/model/user_data.h"
#include "engine/record/enum_names.h"

namespace Data {

namespace {

using SummonerInfoUI::ITEM_SLOT;
using enum ITEM_TYPE;

// Gives the constructors of different models one signature, so that their addresses fit the make
// column. Model needs a constructor that takes an ItemBase.
template <class Model>
std::shared_ptr<ItemDataBase> Make(const ItemBase& record) {
    return std::make_shared<Model>(record);
}
// Turns a member of UserData into a function that returns it as an ItemShelf. The collection is
// fixed at compile time and the player is given at the call, so the table holds no reference to a
// user.
template <auto Collection>
ItemShelf& Shelf(UserData& user) {
    return user.*Collection;
}

// Named because two rows share it: COOK and the range from ANIMALITY to GOLEM go into the same
// collection.
constexpr auto COOKED = &Shelf<&UserData::_CookItemList>;
constexpr auto WORN = &Shelf<&UserData::_SummonerEquipItemList>;
constexpr auto PET_WORN = &Shelf<&UserData::_PetEquipItemList>;

// The values follow the field order of ItemKind: not stackable, shown, not in stack records. Both
// ends of the range belong to it, so SWORD, BOW and all values between them take the WEAPON slot.
constexpr ItemKind Worn(ITEM_TYPE first, ITEM_TYPE last, ITEM_SLOT slot) {
    return {first, last, false, true, false, &Make<EquipSummonerItemData>, WORN, slot};
}
// Differs from Worn in the model and the collection, which keeps the equipment of pets apart from
// that of the summoner.
constexpr ItemKind PetWorn(ITEM_TYPE first, ITEM_TYPE last, ITEM_SLOT slot) {
    return {first, last, false, true, false, &Make<EquipPetItemData>, PET_WORN, slot};
}

// The same value as the default of ItemKind::slot, so a row without a slot and an unknown type
// look alike to callers.
constexpr ITEM_SLOT NO = ITEM_SLOT::SLOT_MAX;

// clang-format off
constexpr ItemKind KINDS[] = {
    // first, last                                 stackable shown stacks  model                                  owned in                                          slot
    {DIAMOND, ELO,                                 true,  true,  false, &Make<MoneyItemData>,                 nullptr,                                           NO},
    {COOK, COOK,                                   true,  true,  true,  &Make<CookItemData>,                  COOKED,                                            NO},
    {UNDEFINED_SKILL_BOOK, UNDEFINED_SKILL_BOOK,   true,  true,  true,  &Make<UnidentifiedSkillBookItemData>, &Shelf<&UserData::_UnidentifiedSkillBookItemList>, NO},
    {SKILL_BOOK, SKILL_BOOK,                       false, false, false, nullptr,                              &Shelf<&UserData::_SkillBookItemList>,             NO},
    {GACHA_BOX, GACHA_BOX,                         true,  true,  true,  &Make<GachaItemData>,                 &Shelf<&UserData::_GachaItemList>,                 NO},
    {N_LEVEL_REWARD_BOX, N_LEVEL_REWARD_BOX,       false, false, false, nullptr,                              nullptr,                                           NO},
    {MONEY_POUCH, MONEY_POUCH,                     true,  false, true,  &Make<GachaMoneyData>,                &Shelf<&UserData::_GachaMoneyList>,                NO},
    {SELECT_BOX, SELECT_BOX,                       true,  true,  true,  &Make<SelectBoxItemData>,             &Shelf<&UserData::_SelectBoxItemList>,             NO},
    {UNDEFINED_PET_SKILL_BOOK, UNDEFINED_PET_SKILL_BOOK,
                                                   true,  false, true,  &Make<UnidentifiedSkillCoreItemData>, &Shelf<&UserData::_UnidentifiedSkillCoreItemList>, NO},
    {PET_SKILL_BOOK, PET_SKILL_BOOK,               false, true,  false, &Make<PetSkillBookItemData>,          nullptr,                                           NO},
    {PET_SKILL_CORE, PET_SKILL_CORE,               false, false, true,  &Make<PetSkillCoreItemData>,          &Shelf<&UserData::_PetSkillCoreItemList>,          NO},
    {COOK_BUFF_ITEM, COOK_BUFF_ITEM,               false, false, false, nullptr,                              nullptr,                                           NO},
    {COMMON_SOUL_PIECE, EACH_SOUL_PIECE,           true,  true,  true,  &Make<GhostPieceItemData>,            &Shelf<&UserData::_GhostPieceItemList>,            NO},
    {SOUL_POINT_RECOVERY, SOUL_POINT_RECOVERY,     true,  false, false, nullptr,                              nullptr,                                           NO},
    {SOUL_STONE, SOUL_STONE,                       true,  true,  true,  &Make<HatchingStoneItemData>,         &Shelf<&UserData::_HatchingStoneItemList>,         NO},
    {HATCH_TICKET, ETC_MATERIAL,                   true,  true,  true,  &Make<MaterialItemData>,              &Shelf<&UserData::_MaterialItemList>,              NO},
    {ANIMALITY, GOLEM,                             true,  true,  true,  &Make<CookItemData>,                  COOKED,                                            NO},
    {GUILD_SKILL_PASSIVE, GUILD_SKILL_ACTIVE,      false, false, false, nullptr,                              nullptr,                                           NO},
    Worn(SWORD, BOW, ITEM_SLOT::WEAPON),
    Worn(HAT, HAT, ITEM_SLOT::HAT),
    Worn(TOP, TOP, ITEM_SLOT::TOP),
    Worn(SHOES, SHOES, ITEM_SLOT::SHOES),
    Worn(NECKLESS, NECKLESS, ITEM_SLOT::NECKLESS),
    Worn(RING, RING, ITEM_SLOT::RING),
    PetWorn(TALISMAN, TALISMAN, ITEM_SLOT::TALISMAN),
    PetWorn(BONE_ACCESSORY, TOOTH_ACCESSORY, ITEM_SLOT::PET_ACCESSORY),
    PetWorn(MAGICPOWER_CIRCLE, MAGICPOWER_CIRCLE, ITEM_SLOT::MAGICPOWER_CIRCLE),
    PetWorn(WOOD_PAE, STONE_PAE, ITEM_SLOT::BO_PAE),
};
// clang-format on

}  // namespace

// The first row whose range holds the type wins, so ranges must not overlap. They rest on the
// numeric order of ITEM_TYPE: a value added between two ends joins that row by itself, and one
// outside all ranges needs a row of its own.
const ItemKind& KindOf(ITEM_TYPE type) {
    for (const ItemKind& kind : KINDS)
        if (kind.first <= type && type <= kind.last) return kind;
    // All flags are false and both function pointers null, so a caller has to test make and shelf
    // before use. Being static, it can be returned by reference like the rows of the table.
    static constexpr ItemKind nothing{};
    return nothing;
}

// A type without an enum name comes out as its digits, so the log still tells which value arrived.
std::string KindName(int type) {
    const std::string_view name = EnumName(static_cast<ITEM_TYPE>(type));
    return name.empty() ? std::to_string(type) : std::string(name);
}

}  // namespace Data
