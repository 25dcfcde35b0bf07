// The roster and the decks, what pets wear, and parting with them.

#include <algorithm>

#include "data/model/items/item_kinds.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/static_tables.h"
#include "data/tables/take_off_fee.h"
#include "engine/number.h"
#include "net/commands/pet.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/rules/creatures.h"
#include "sandbox/game/rules/decks.h"

namespace {

P_PET_LIST_RESULT ListPets(GameVisit& visit, const P_PET_LIST&) {
    return {visit.me.pets};
}
P_DECK_LIST_RESULT ListDecks(GameVisit& visit, const P_DECK_LIST&) {
    return {visit.me.decks};
}

void SaveDeck(GameVisit& visit, const P_SET_PET_DECK& ask) {
    const PetDeck& sent = ask.deck;
    if (Decks::IdxToFieldString(sent.type).empty() || Decks::IdxToDeckString(sent.deck).empty())
        Refuse("there is no such deck");
    auto& decks = visit.me.decks;
    auto deck = std::ranges::find_if(
        decks, [&](const auto& each) { return each.type == sent.type && each.deck == sent.deck; });
    if (deck == decks.end())
        deck = decks.insert(
            decks.end(),
            {.idx = visit.NewIdx(), .cidx = visit.me.user.cidx, .type = sent.type, .deck = sent.deck});
    deck->guildSkillNum = sent.guildSkillNum;
    for (size_t i = 0; i < std::size(DECK_PLACES); ++i) {
        const Data::sentry_slot* slot = sent.slots.Get("S" + std::to_string(i + 1));
        (*deck).*DECK_PLACES[i].entry = slot ? slot->m_bEntry : 0;
        (*deck).*DECK_PLACES[i].pet = slot ? slot->m_petIdx : 0;
    }
}

P_PET_LOCK_RESULT LockPet(GameVisit& visit, const P_PET_LOCK& ask) {
    P_PET_LIST_INFO& pet = visit.Pet(ask.pet_idx);
    pet.isLock = static_cast<int>(ask.LOCK);
    return {pet.idx, pet.sidx, pet.isLock};
}

P_PET_EQUIP_ITEM_RESULT EquipPet(GameVisit& visit, const P_PET_EQUIP_ITEM& ask) {
    const P_PET_LIST_INFO& pet = visit.Pet(ask.pet_idx);
    PetEquipItem& piece = visit.PetEquipment(ask.pet_item_idx);
    const auto row = FindRow(visit.tables._EquipItems, &JsonData::EquipItems::equippetitems, piece.sidx);
    if (!row || pet.lv < row->m_nlimitLV) Refuse("it is for higher levels");
    if (piece.pidx > 0) Refuse("a pet wears it", ERR_EXISTS_EQUIP_ITEM);
    // What was worn there breaks.
    auto isReplaced = [&](const PetEquipItem& other) {
        return other.pidx == pet.idx && other.equip_slot == piece.equip_slot;
    };
    if (std::ranges::any_of(visit.me.bag.pet_item,
                            [&](const auto& other) { return isReplaced(other) && other.isLock; }))
        Refuse("the one to be replaced is locked", ERR_EXISTS_EQUIP_ITEM);
    const P_PET_EQUIP_ITEM_RESULT result{piece.idx, piece.sidx, pet.idx, pet.sidx};
    std::erase_if(visit.me.bag.pet_item, isReplaced);
    visit.PetEquipment(ask.pet_item_idx).pidx = pet.idx;
    return result;
}

P_PET_UNEQUIP_ITEM_RESULT UnequipPet(GameVisit& visit, const P_PET_UNEQUIP_ITEM& ask) {
    PetEquipItem& piece = visit.PetEquipment(ask.pet_item_idx);
    const auto price = OrEmpty(FindRow(visit.tables._EquipItems, &JsonData::EquipItems::PetEqTakeOff, 1));
    const auto row =
        OrEmpty(FindRow(visit.tables._EquipItems, &JsonData::EquipItems::equippetitems, piece.sidx));
    if (piece.pidx != ask.pet_idx || ask.pet_idx <= 0) Refuse("this pet does not wear it");
    visit.Pay(price->nItemType, TakeOffFee(price->nBasicPrice, row->m_bttier, piece.grade,
                                           visit.EventValue(Data::EVENT_TYPE::UNEQUIP)));
    piece.pidx = 0;
    return {visit.me.user, piece.idx, piece.sidx, ask.pet_idx, ask.pet_sidx};
}

// A copy of a pet that its player may part with, and its species.
std::pair<P_PET_LIST_INFO, RowRef<JsonData::PetTableData>> Free(GameVisit& visit, int64_t idx) {
    const P_PET_LIST_INFO& pet = visit.Pet(idx);
    if (pet.isLock) Refuse("it is locked", ERR_LOCKED_PET);
    if (IsInDeck(visit, idx)) Refuse("it is in a deck", ERR_INCLUDE_DECK);
    if (std::ranges::any_of(visit.me.bag.pet_item,
                            [&](const auto& piece) { return piece.pidx == idx && piece.isLock; }))
        Refuse("it wears something locked", ERR_EXISTS_EQUIP_ITEM);
    return {pet, OrEmpty(FindRow(visit.tables._PetTable, &JsonData::PetTable::pettable, pet.sidx))};
}

P_PET_SELL_RESULT SellPet(GameVisit& visit, const P_PET_SELL& ask) {
    const auto [pet, species] = Free(visit, ask.pet_idx);
    visit.Earn(species->nMoneyType, ToInt(species->fSellValue * static_cast<float>(pet.lv * pet.lv * pet.lv) +
                                          static_cast<float>(species->nSellMoney)));
    RemovePet(visit, pet.idx);
    return {pet.sidx, pet.idx, visit.me.user};
}

P_SET_PET_DISASSEMBLE_RESULT DisassemblePet(GameVisit& visit, const P_SET_PET_DISASSEMBLE& ask) {
    const auto [pet, species] = Free(visit, ask.pet_idx);
    ItemList gained;
    visit.Give(species->m_npointtoidx, std::max(species->m_npointcnt, 1), gained);
    RemovePet(visit, pet.idx);
    return {gained.stack_items};
}

}  // namespace

const GameCommands PET_COMMANDS{
    Command<&ListPets>(), Command<&ListDecks>(),  Command<&SaveDeck>(), Command<&LockPet>(),
    Command<&EquipPet>(), Command<&UnequipPet>(), Command<&SellPet>(),  Command<&DisassemblePet>(),
};
