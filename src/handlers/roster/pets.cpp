/*
 * Applies the server's answers about pets, decks, pet equipment and pet skills to the player's
 * model, then raises the signals that refresh the pet views. Handlers look pets and items up by
 * the numbers in the answer, or in the request where the answer is not asked for them, and pass
 * over what the model does not hold. Selling and disassembling share RemovePet, and both kinds of
 * skill change share ChangeSkill. Where missions are told about a pet, the model is updated first,
 * because the event is read from the pet itself.
 */
#include <algorithm>

#include "data/tables/rows/pets.h"
#include "handlers/steps.h"
#include "net/commands/pet.h"
#include "signals/growth.h"
#include "signals/roster.h"

// Pets, decks, pet equipment and the skills of pets.
namespace MessageProc::Pets {

namespace {

void P_PET_LIST(const P_PET_LIST_RESULT& answer) {
    // Silent, because a list of what is owned already is no gain and must not advance quests.
    for (const P_PET_LIST_INFO& pet : answer.info) AddPetData(pet, SILENTLY);
}

void P_DECK_LIST(const P_DECK_LIST_RESULT& answer) {
    User().SetDeck(Decks::FromRecords(answer.info));
}

void P_PET_LOCK(const P_PET_LOCK_RESULT& answer) {
    // The state is taken from the answer and not toggled, so a repeated answer does no harm to it.
    if (const auto pet = User().GetPetData(answer.pet_idx)) pet->IsLock() = answer.isLock;
    Raise(PetStatusSignals::RefreshPetLockInfo, PetInfoBottomSignals::RefreshPetInfo);
}

void RemovePet(const std::shared_ptr<PetData>& pet) {
    // The views hear of it while the model still holds the pet; afterwards a lookup by this uid
    // could no longer find it.
    PetInfoBottomSignals::DeletePetInfo(pet->uid());
    User().UpdatePetData(pet, true);
}

void P_PET_SELL(const P_PET_SELL_RESULT& answer) {
    if (const auto pet = User().GetPetData(answer.pet_idx)) RemovePet(pet);
    PetInfoBottomSignals::RefreshPetInfo.Raise();
    SetUserInfo(answer.user_info, TELL_MISSIONS);
}

// The pet is gone once its soul pieces are there.
void P_SET_PET_DISASSEMBLE(const P_SET_PET_DISASSEMBLE_RESULT& answer,
                           const ::P_SET_PET_DISASSEMBLE& request) {
    // The pet is found through the request. It is removed if the items of the answer include the
    // one its species row points to: if m_npointtoidx is 500, a stack with sidx 500 must be
    // listed. Otherwise the pet stays, and the stacks are applied all the same.
    const auto pet = User().GetPetData(request.pet_idx);
    if (pet && pet->petTableData &&
        std::ranges::count(answer.item, pet->petTableData->m_npointtoidx, &StackItem::sidx) > 0)
        RemovePet(pet);
    PetInfoBottomSignals::RefreshPetInfo.Raise();
    ApplyStacks(answer.item, TELL_MISSIONS);
}

std::shared_ptr<Data::EquipPetItemData> PetItem(int64_t idx) {
    return User().GetItem<Data::EquipPetItemData>(ItemKey(idx, LIST_TYPE::PET_ITEM));
}

void P_PET_EQUIP_ITEM(const P_PET_EQUIP_ITEM_RESULT& answer) {
    // The item decides which slot is meant, so without it nothing can be compared or put on.
    const auto item = PetItem(answer.pet_item_idx);
    if (!item) return;
    // The piece that was worn there is destroyed.
    if (const auto pet = User().GetPetData(answer.pet_idx))
        if (const auto worn = pet->GetEquipItem(item->GetEquipSlot()); worn && worn != item)
            User().Remove(worn->UIdx());
    // This must follow the lookup of the worn piece, since afterwards the slot would already give
    // the new one. The test worn != item keeps a piece that is put on again in its own slot from
    // being destroyed.
    User().SetPetEquipItem(answer.pet_idx, item, true);
    Raise(PetInfoSignals::RefreshPetEquipItem, PetInfoSignals::RefreshPetWeaponList);
}

void P_PET_UNEQUIP_ITEM(const P_PET_UNEQUIP_ITEM_RESULT& answer) {
    // Comes before the early return, so that the user record is applied even if the item is
    // unknown here.
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    const auto item = PetItem(answer.pet_item_idx);
    if (!item) return;
    // Unlike a piece that is replaced when equipping, one that is taken off is not removed from
    // the model.
    User().SetPetEquipItem(answer.pet_idx, item, false);
    Raise(PetInfoSignals::RefreshPetEquipItem, PetInfoSignals::RefreshPetWeaponList,
          EquipItemListMgrSignals::SendPetEquipChange);
}

void P_SET_PET_SKILL(const P_SET_PET_SKILL_RESULT& answer) {
    AddPetData(answer.pet_info, SILENTLY);
}

void P_SET_PET_SKILL_ENCHANT(const P_SET_PET_SKILL_ENCHANT_RESULT& answer) {
    AddPetData(answer.pet_info, SILENTLY);
    ApplyStacks(answer.marterial_item, TELL_MISSIONS);
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    // The pet is fetched after AddPetData, so the mission event carries its new state.
    if (const auto pet = User().GetPetData(answer.pet_info.idx))
        GuildQuestManager::PetReinforceCheck(pet.get(), answer.success > 0);
    // With success 1 and great 0 this raises 2, and with success 0 and great 1 it raises 4.
    PetSkillReinforceResultSignals::EnchantResult.Raise(ResultCode(answer.success, answer.great));
    PetInfoBottomSignals::RefreshPetInfo.Raise();
}

void P_SET_PET_SKILL_TRAINING(const P_SET_PET_SKILL_TRAINING_RESULT& answer) {
    AddPetData(answer.pet_info, SILENTLY);
    ApplyStacks(answer.marterial_item, TELL_MISSIONS);
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    // Training is reported as successful every time, so it advances quests that count attempts as
    // well as those that count successes.
    if (const auto pet = User().GetPetData(answer.pet_info.idx))
        GuildQuestManager::PetTrainingCheck(pet.get(), true);
    PetInfoBottomSignals::RefreshPetInfo.Raise();
}

// `core` is the one that was used up, if any.
void ChangeSkill(const P_SET_EQUIP_SKILL_CORE_RESULT& answer, int64_t core) {
    AddPetData(answer.pet_info, SILENTLY);
    ApplyStacks(answer.stack_info, SILENTLY);
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    User().Remove(core);
    ShowLine("스킬교체가 완료 되었습니다.");
    Raise(PetInfoBottomSignals::RefreshPetInfo, PetSkillChangeSignals::RefreshPetSkillChange);
}
void P_SET_EQUIP_SKILL_CORE(const P_SET_EQUIP_SKILL_CORE_RESULT& answer,
                            const ::P_SET_EQUIP_SKILL_CORE& request) {
    // The key of the core is built from the request, which names the core that was spent.
    ChangeSkill(answer, ItemKey(request.skill_core_idx, LIST_TYPE::PET_SKILL_CORE));
}
void P_SET_SKILL_TRAIN_CHANGE(const P_SET_SKILL_TRAIN_CHANGE_RESULT& answer) {
    // No core is spent on this way of changing a skill, so 0 stands in its place.
    ChangeSkill(answer, 0);
}

const AnswerHandlers handlers{
    {HttpProtocol::P_PET_LIST, &P_PET_LIST},
    {HttpProtocol::P_DECK_LIST, &P_DECK_LIST},
    {HttpProtocol::P_PET_LOCK, &P_PET_LOCK},
    {HttpProtocol::P_PET_SELL, &P_PET_SELL},
    {HttpProtocol::P_SET_PET_DISASSEMBLE, &P_SET_PET_DISASSEMBLE},
    {HttpProtocol::P_PET_EQUIP_ITEM, &P_PET_EQUIP_ITEM},
    {HttpProtocol::P_PET_UNEQUIP_ITEM, &P_PET_UNEQUIP_ITEM},
    {HttpProtocol::P_SET_PET_SKILL, &P_SET_PET_SKILL},
    {HttpProtocol::P_SET_PET_SKILL_ENCHANT, &P_SET_PET_SKILL_ENCHANT},
    {HttpProtocol::P_SET_PET_SKILL_TRAINING, &P_SET_PET_SKILL_TRAINING},
    {HttpProtocol::P_SET_EQUIP_SKILL_CORE, &P_SET_EQUIP_SKILL_CORE},
    {HttpProtocol::P_SET_SKILL_TRAIN_CHANGE, &P_SET_SKILL_TRAIN_CHANGE},
};

}  // namespace

}  // namespace MessageProc::Pets
