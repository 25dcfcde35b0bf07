#include "app/restless/known_things.h"

#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/quests.h"

std::vector<std::string> KnownToClient() {
    KnownThings lines;
    const Data::UserData& user = Data::UserData::Instance();
    const Data::GlobalData& global = *Data::GlobalData::Instance();
    const SummonerData& summoner = *user.summonerData;
    for (const Data::Currency& each : Data::Currency::ALL)
        if (each.uses & Data::Currency::PRICES) lines.Add("money", each.field, global.purse[each.kind]);
    lines.Add("points", int{global.SkillPoint}, summoner.saveStatPoint, int{global.pvpTicket});
    lines.Add("summoner", summoner.name, summoner.level, summoner.exp, user.clearStageIdx);
    lines.Add("slots", user._HatchSlotCount, global.SmithShopSlotCount);
    for (const auto& [key, item] : user._AllItemList) {
        const auto* equipment = dynamic_cast<const Data::EquipItemData*>(item.get());
        const auto* book = dynamic_cast<const Data::SkillBookItemData*>(item.get());
        if (equipment)
            lines.Add("equipment", item->idx, item->sidx, "worn", equipment->isEquip, equipment->pIdx,
                      "enchant", equipment->enchant, "lock", item->isLock, equipment->main1_value);
        else if (book)
            lines.Add("book", item->idx, item->sidx, book->skillItem->isLearn, book->skillItem->slot);
        else
            lines.Add("item", item->idx, item->sidx, item->cnt);
    }
    for (const auto& [uid, pet] : user._PetList) {
        const auto& skills = pet->petInfo->skills;
        const auto& offered = pet->petInfo->t_skills;
        lines.Pet(P_PET_LIST_INFO{.idx = pet->uid(),
                                  .sidx = pet->idx(),
                                  .lv = pet->level(),
                                  .exp = pet->exp(),
                                  .SKILL1 = skills[0]->skill_idx,
                                  .SKILL1_ENCHANT = skills[0]->enchant,
                                  .SKILL2 = skills[1]->skill_idx,
                                  .SKILL2_ENCHANT = skills[1]->enchant,
                                  .SKILL3 = skills[2]->skill_idx,
                                  .SKILL3_ENCHANT = skills[2]->enchant,
                                  .NSV1 = skills[0]->value1,
                                  .NSV2 = skills[0]->value2,
                                  .nGhostPoint = pet->ghostPoint(),
                                  .T_SKILL1 = offered[0]->skill_idx,
                                  .T_SKILL2 = offered[1]->skill_idx,
                                  .T_SKILL3 = offered[2]->skill_idx,
                                  .isLock = pet->IsLock()});
    }
    for (const auto& [index, skill] : user._GUildSkillData)
        if (skill->Level > 0) lines.Add("guild skill", index, skill->Level);
    for (const auto& [group, quests] : user._QuestDataList)
        for (const auto& quest : quests)
            if (quest->QuestState != QuestData::LOCK)
                lines.Add("quest", quest->QuestTableData->GetIndex(), quest->CheckValue,
                          quest->QuestState == QuestData::REWARD);
    return lines.Take();
}

std::vector<std::string> TeamsKnownToClient() {
    KnownThings lines;
    for (const auto& [field, tabs] : Data::UserData::Instance()._DeckFields)
        for (const auto& [name, tab] : tabs.deck) {
            std::string pets;
            for (const Data::sentry_slot* slot : Decks::Filled(*tab))
                pets += " " + std::to_string(slot->m_bSlotNum) + ":" + std::to_string(slot->m_petIdx);
            lines.Add("team", field, name, pets);
        }
    return lines.Take();
}
