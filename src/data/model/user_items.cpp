/*
 * Keeps the user's items in two indexes, a shelf for the kind and one list across kinds, and keeps
 * what is worn in step with them. Put and Remove change both indexes and then call ReplaceWorn,
 * which finds worn pieces by pointer and swaps or clears them; SetCount edits the owned object in
 * place. The equip methods move pieces between cells and write the place back into the piece.
 */
#include "data/model/items/item_kinds.h"
#include "data/model/model_hooks.h"
#include "data/model/user_data.h"
#include "engine/log.h"

namespace Data {

// Adds an item or replaces the one under the same key; a count of 0 or less removes it. The hook
// gets the gain, not the total: with 3 owned, an item with count 5 reports 2, and a drop reports
// nothing. It runs before the indexes change.
void UserData::Put(const std::shared_ptr<ItemDataBase>& item, bool questCheck) {
    const int type = item->GetItemTypeToSidx();
    const ItemKind& kind = KindOf(type);
    if (!kind.shelf || item->UIdx() != item->GetUIdx()) {
        Log::Warning("No place for an item of the kind ", KindName(type), ": ", item->sidx);
        return;
    }
    const int64_t key = item->UIdx();
    const auto owned = GetItem(key);
    const int before = owned ? owned->cnt : 0;
    if (questCheck && item->cnt > before && ModelHooks::ItemCheck)
        ModelHooks::ItemCheck(*item, item->cnt - before);
    if (item->cnt <= 0) {
        Remove(key);
        return;
    }
    kind.shelf(*this).Put(item);
    _AllItemList.Put(item);
    // owned keeps the old object alive after both indexes let it go, and its address is what the
    // worn cells are searched for.
    if (owned) ReplaceWorn(owned, item);
}

// Takes the new total, not a difference. A key that is not owned is ignored, so a count alone
// creates no item.
void UserData::SetCount(int64_t key, int count, bool questCheck) {
    const auto owned = GetItem(key);
    if (!owned) return;
    if (questCheck && count > owned->cnt && ModelHooks::ItemCheck)
        ModelHooks::ItemCheck(*owned, count - owned->cnt);
    if (count <= 0) return Remove(key);
    owned->cnt = count;
    Belongings::Mark();
}

void UserData::Remove(int64_t key) {
    const auto owned = GetItem(key);
    if (!owned) return;
    KindOf(owned->GetItemTypeToSidx()).shelf(*this).Take(key);
    _AllItemList.Take(key);
    ReplaceWorn(owned, nullptr);
}

void UserData::ReplaceWorn(const std::shared_ptr<ItemDataBase>& old,
                           const std::shared_ptr<ItemDataBase>& now) {
    for (SummonerEquipSet& set : _equipItem)
        for (auto& cell : set)
            if (cell == old) {
                cell = std::dynamic_pointer_cast<EquipSummonerItemData>(now);
                // A removed item, or one of another type, casts to null. Cells hold an empty item
                // instead, since SetEquipItem reads the old cell without a null check.
                if (!cell) cell = EmptyItem<EquipSummonerItemData>();
                DressSummoner();
            }
    const auto piece = old->IsEquip() ? std::dynamic_pointer_cast<EquipPetItemData>(old) : nullptr;
    const auto pet = piece ? GetPetData(piece->pIdx) : nullptr;
    if (!pet || pet->GetEquipItem(piece->GetEquipSlot()) != piece) return;
    const auto next = std::dynamic_pointer_cast<EquipPetItemData>(now);
    // The new item takes over the slot only if it names the same pet. If pIdx went from 7 to 9,
    // pet 7 loses the piece here, and UpdatePetEquipItemData fits it to pet 9.
    pet->SetEquipItem(piece->GetEquipSlot(), next && next->pIdx == piece->pIdx ? next : nullptr);
}

void UserData::DressSummoner() {
    summonerData->Wear(GetSummonerEquipItemData(SummonerInfoUI::SLOT_TYPE::PVE));
    Belongings::Mark();
}

void UserData::UpdateUserItemData(const P_USER_ASSET_INFO_RESULT& items, bool questCheck) {
    UpdateSummonerEquipItemData(items.equip, questCheck);
    UpdatePetEquipItemData(items.pet_item, questCheck);
    UpdateStackItemData(items.stack, questCheck);
    UpdateSkillBookItemData(items.skill_book, questCheck);
    UpdatePetSkillCoreItemData(items.pet_skill_core, questCheck);
}

void UserData::UpdateSummonerEquipItemData(const std::vector<SummonerEquipItem>& records, bool questCheck) {
    PutAll<EquipSummonerItemData>(records, questCheck);
}
void UserData::UpdatePetEquipItemData(const std::vector<PetEquipItem>& records, bool questCheck) {
    PutAll<EquipPetItemData>(records, questCheck);
    for (const PetEquipItem& record : records)
        if (record.pidx > 0)
            if (const auto item = GetItem<EquipPetItemData>(record.GetUIdx()))
                SetPetEquipItem(record.pidx, item, true);
}
void UserData::UpdateSkillBookItemData(const std::vector<SkillItem>& records, bool questCheck) {
    PutAll<SkillBookItemData>(records, questCheck);
}
void UserData::UpdatePetSkillCoreItemData(const std::vector<PetSkillCoreItem>& records, bool questCheck) {
    PutAll<PetSkillCoreItemData>(records, questCheck);
}
void UserData::UpdateStackItemData(const std::vector<StackItem>& records, bool questCheck) {
    for (const StackItem& record : records) {
        const ItemKind& kind = KindOf(record.GetItemTypeToSidx());
        if (kind.isStackRecord) Put(kind.make(record), questCheck);
    }
}

void UserData::UpdateItemCount(const ItemBase& record, bool questCheck) {
    const int type = record.GetItemTypeToSidx();
    // A pet skill book without a shelf is passed over in silence; other kinds without one are
    // logged as an error.
    if (KindOf(type).shelf)
        SetCount(record.GetUIdx(), record.cnt, questCheck);
    else if (type != static_cast<int>(ITEM_TYPE::PET_SKILL_BOOK))
        Log::Error("Can't UpdateItemCount ITEM_TYPE :", KindName(type));
}

int UserData::CountOf(int64_t uidx) const {
    const auto item = GetItem(uidx);
    return item ? item->cnt : 0;
}

// Several items can share an index; the last one in the list's order wins. CountUsingIdx therefore
// gives the count of one item and not a sum: stacks of 5 and then 3 give 3.
std::shared_ptr<ItemDataBase> UserData::GetItemUsingIdx(int itemIdx) const {
    std::shared_ptr<ItemDataBase> last;
    for (const auto& [key, item] : _AllItemList)
        if (item->sidx == itemIdx) last = item;
    return last;
}

int UserData::CountUsingIdx(int itemIdx) const {
    const auto item = GetItemUsingIdx(itemIdx);
    return item ? item->cnt : 0;
}

int UserData::CheckMonthlyItem(int sidx) const {
    for (const auto& [key, item] : _MaterialItemList)
        if (item->sidx == sidx) return item->cnt;
    return 0;
}

void UserData::SetEquipItem(SummonerInfoUI::SLOT_TYPE slotType,
                            const std::shared_ptr<EquipSummonerItemData>& item, bool equip) {
    const auto slot = static_cast<size_t>(item->GetEquipSlot());
    const auto set = static_cast<size_t>(slotType);
    // The casts turn a negative slot or set into a huge number, so this test covers both ends.
    if (set >= _equipItem.size() || slot >= _equipItem[set].size()) return;
    std::shared_ptr<EquipSummonerItemData>& cell = _equipItem[set][slot];
    // The old mark goes first, so that putting on a piece already in this cell ends with its mark
    // set.
    if (cell->UIdx() > 0) cell->isEquip = 0;
    cell = EmptyItem<EquipSummonerItemData>();
    if (equip) {
        // A piece is worn in one set at a time.
        for (SummonerEquipSet& other : _equipItem)
            if (other[slot] == item) other[slot] = EmptyItem<EquipSummonerItemData>();
        cell = item;
        // 0 means not worn, so set 0 is written as 1.
        item->isEquip = static_cast<int>(set) + 1;
    }
    DressSummoner();
}

// Slots count from 1 and the array from 0; slots other than 1 and 2 change nothing. A book without
// a UIdx above 0 clears the slot.
void UserData::SetEquipSkill(const std::shared_ptr<SkillBookItemData>& book, int slot) {
    auto place = [this](int number) -> std::shared_ptr<SkillBookItemData>* {
        return number == 1 || number == 2 ? &_EquipSummonerSkill[static_cast<size_t>(number - 1)] : nullptr;
    };
    auto* to = place(slot);
    if (!to) return;
    if ((*to)->idx >= 1)
        if (const auto owned = GetItem<SkillBookItemData>((*to)->UIdx())) owned->skillItem->slot = 0;
    // A book moved from slot 1 to slot 2 leaves an empty item in slot 1, so it is not equipped
    // twice.
    if (auto* from = place(book->skillItem->slot)) *from = EmptyItem<SkillBookItemData>();
    const bool isBook = book->UIdx() > 0;
    *to = isBook ? book : EmptyItem<SkillBookItemData>();
    if (isBook) book->skillItem->slot = slot;
    Belongings::Mark();
}

void UserData::SetPetEquipItem(int64_t uid, const std::shared_ptr<EquipPetItemData>& item, bool equip) {
    const auto pet = GetPetData(uid);
    if (!pet) return;
    item->isEquip = equip ? 1 : 0;
    // ReplaceWorn finds the pet through pIdx, so it must change together with the pet's slot.
    item->pIdx = equip ? pet->uid() : 0;
    pet->SetEquipItem(item->GetEquipSlot(), equip ? item : nullptr);
}

}  // namespace Data
