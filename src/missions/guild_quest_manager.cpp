/*
 * Turns things that happen in the game into mission events and posts an update to the server for
 * each quest they advance. The Check functions fill a MissionEvent, some through the small
 * builders at the top, and pass it to Report. Report runs it past the quests in progress, lets
 * Advance decide how much it counts for, and hands each result to SendData. No progress is written
 * to the model here. Several checks compare an earlier value with the current one, so they must be
 * called after the model has been updated.
 */
#include "missions/guild_quest_manager.h"

#include <algorithm>
#include <limits>

#include "data/arena/colosseum_manager.h"
#include "data/model/items/equip_item_data.h"
#include "data/model/model_hooks.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/stages.h"
#include "engine/number.h"
#include "missions/mission_rules.h"
#include "missions/quest_kinds.h"
#include "net/commands/battle.h"
#include "net/commands/progress.h"
#include "net/http_manager.h"

namespace GuildUI {

namespace {

using Colosseum::ColosseumManager;
using Data::QUEST_GROUP;
using E = MissionEvent;

// Works on its own copy, so a builder's result can be passed straight in.
MissionEvent Tried(MissionEvent event, bool success) {
    event.success = success;
    return event;
}

MissionEvent ItemEvent(E::What what, const Data::ItemDataBase* item) {
    // Without an item just the kind of event is known, and the other fields keep their defaults.
    if (!item) return {.what = what};
    // Enchantment exists on equipment alone; for other items the level is UNKNOWN.
    const auto* equipment = dynamic_cast<const Data::EquipItemData*>(item);
    return {.what = what,
            .index = item->sidx,
            .kind = static_cast<int>(item->GetItemType()),
            .grade = item->GetGrade(),
            .tier = item->GetTier(),
            .level = equipment ? equipment->enchant : E::UNKNOWN};
}

// The kind of a pet event is its main element. The grade stands in the species' row, so a pet
// without one has an UNKNOWN grade but still its index and level.
MissionEvent PetEvent(E::What what, const PetData* pet) {
    if (!pet) return {.what = what};
    return {.what = what,
            .index = pet->idx(),
            .kind = static_cast<int>(pet->GetElementalMain()),
            .grade = pet->HasSpecies() ? pet->petTableData->GetGrade() : E::UNKNOWN,
            .level = pet->level()};
}
// For those that go by the species' row.
MissionEvent RowEvent(E::What what, const PetData* pet) {
    MissionEvent event = PetEvent(what, pet);
    // Replaces the pet's own index with that of the row. Testing the pet first matters, because
    // PetEvent accepts null too.
    event.index = pet && pet->HasSpecies() ? pet->petTableData->GetIndex() : E::UNKNOWN;
    return event;
}

// The model reports what it sees itself.
[[maybe_unused]] const bool entered = [] {
    // Runs during static initialisation; the variable exists to make that happen. The model calls
    // through these hooks and so needs no knowledge of the missions.
    ModelHooks::ItemCheck = &GuildQuestManager::ItemCheck;
    ModelHooks::QuestClearCheck = &GuildQuestManager::QuestClearCheck;
    return true;
}();

}  // namespace

// One event may advance several quests, and each gets its own request. The loops walk the model's
// own list, so nothing called from here may add quests to it or remove them.
void GuildQuestManager::Report(const MissionEvent& event) {
    for (const auto& [group, quests] : Data::UserData::Instance()._QuestDataList)
        for (const auto& quest : quests) {
            if (quest->QuestState != QuestData::PROCESSING || !quest->QuestTableData) continue;
            // The condition asks whether there is a count, not whether it is above zero: a count
            // of 0 would be sent as well.
            if (const auto count = Advance(event, *quest->QuestTableData))
                SendData(quest->QuestType, quest->QuestTableData->GetIndex(), *count);
        }
}

void GuildQuestManager::SendData(QUEST_GROUP group, int questIdx, int64_t count) {
    // Anyone may call this directly, so the quest is looked up again before a request goes out for
    // it.
    if (!Data::UserData::Instance().GetQuest(group, questIdx)) return;
    HttpManager::SendPost(P_USER_MISSION_UPDATE{.mission_sidx = questIdx,
                                                .type = RequestTypeOf(group),
                                                .count = ToInt(static_cast<double>(count))},
                          LoadingOption::Small);
}

// ---- Items, money and shops ----------------------------------------------------------------------------

void GuildQuestManager::ItemCheck(const Data::ItemDataBase& itemData, int count) {
    // Counts of 0 or below are no gain. The amount matters here, since the rules for gained items
    // count pieces and not events.
    if (count < 1) return;
    MissionEvent event = ItemEvent(E::ITEM_GAINED, &itemData);
    event.amount = count;
    Report(event);
}
// The sign becomes the success flag and the amount is the size of the change: -250 gives success
// false and amount 250. The lowest int64_t has no positive counterpart, so it is first raised by
// one.
void GuildQuestManager::MoneyCheck(Data::ITEM_TYPE moneyType, int64_t count) {
    if (count == 0) return;
    Report({.what = E::MONEY_CHANGED,
            .kind = static_cast<int>(moneyType),
            .success = count > 0,
            .amount = count > 0 ? count : -std::max(count, -std::numeric_limits<int64_t>::max())});
}
void GuildQuestManager::ShopCheck(const Data::ItemDataBase* itemData) {
    Report(ItemEvent(E::ITEM_BOUGHT, itemData));
}
// The shop alone decides; the item ordered is not looked at.
void GuildQuestManager::ItemBuyCheck(Data::SHOP_GROUP shop, const ShopItemInfo&) {
    Report({.what = E::SHOP_ORDERED, .kind = static_cast<int>(shop)});
}
void GuildQuestManager::ItemCraftCheck(const Data::ItemDataBase* itemData) {
    Report(ItemEvent(E::ITEM_CRAFTED, itemData));
}
void GuildQuestManager::CookItemCheck(const Data::ItemDataBase* itemData) {
    Report(ItemEvent(E::DISH_EATEN, itemData));
}
void GuildQuestManager::DonateCheck(int64_t count) {
    Report({.what = E::DONATED, .amount = count});
}
// The enchantment is read from the item as it is now, so the new value must be stored before this
// call.
void GuildQuestManager::SmithCheck(const Data::ItemDataBase* itemData, bool success, int) {
    Report(Tried(ItemEvent(E::ENCHANTED, itemData), success));
}
void GuildQuestManager::EquipCheck(const Data::ItemDataBase* itemData) {
    Report(ItemEvent(E::EQUIPPED, itemData));
}
void GuildQuestManager::GhostPieceCombineCheck(int index) {
    Report({.what = E::PIECES_COMPOSED, .index = index});
}

// ---- Pets ----------------------------------------------------------------------------------------------

void GuildQuestManager::PetCheck(const PetData* petData) {
    Report(PetEvent(E::PET_JOINED, petData));
}
void GuildQuestManager::HatchCheck(const PetData* petData) {
    Report(PetEvent(E::HATCHED, petData));
}
// Rebirth and evolution use the index of the species' row, which the rules compare with the target
// of the quest.
void GuildQuestManager::ReBirthCheck(const PetData* petData) {
    Report(RowEvent(E::REBORN, petData));
}
// The pet is the one that came out. The index names the species it has now and the field before
// names the one it had, so quests can ask for either.
void GuildQuestManager::EvolutionCheck(int beforePetIndex, const PetData* petData, bool success) {
    MissionEvent event = RowEvent(E::EVOLVED, petData);
    event.before = beforePetIndex;
    Report(Tried(event, success));
}
void GuildQuestManager::PetReinforceCheck(const PetData* petData, bool success) {
    Report(Tried(PetEvent(E::SKILL_REINFORCED, petData), success));
}
void GuildQuestManager::PetTrainingCheck(const PetData* petData, bool success) {
    Report(Tried(PetEvent(E::SKILL_TRAINED, petData), success));
}
// The pet must have its new level already. The rules look for a level that lies above beforeValue
// and not above the current one.
void GuildQuestManager::PetLevelCheck(const PetData* petData, int beforeValue) {
    MissionEvent event = PetEvent(E::PET_LEVEL, petData);
    event.before = beforeValue;
    Report(event);
}
void GuildQuestManager::BattleResultCheck(const PetData* petData) {
    constexpr int LEAST_LEVEL = 10;
    const auto& table = DataManager::Instance()._GlobalConfigureTable;
    // Growth counts from level 10 on, so even the rank rules that ask for no level of their own
    // see no younger pet.
    if (!petData || petData->level() < LEAST_LEVEL || !table) return;
    MissionEvent event = PetEvent(E::PET_GROWTH, petData);
    const int growth = petData->GetAverageGrothValue();
    event.rank = 0;
    // The rank is the number of thresholds above the pet's growth, so 0 is the best and the order
    // of the rows does not matter. With thresholds 90, 80 and 70, a growth of 75 gives rank 2, and
    // 60 gives rank 3, which equals ranks and means none was reached.
    for (const auto& [key, row] : table->PetPotenGrade) event.rank += growth < row.nPotenValue;
    event.ranks = static_cast<int>(table->PetPotenGrade.size());
    Report(event);
}
void GuildQuestManager::EvolutionInfoCheck(int petIdx) {
    Report({.what = E::EVOLUTION_VIEWED, .index = petIdx});
}

// ---- Battles, the arena, the summoner, quests and guild skills -------------------------------------------

void GuildQuestManager::BattleCheck(const P_GAME_BATTLE_END& battleData) {
    const DataManager& tables = DataManager::Instance();
    // Below 1 nobody was captured, so no row is searched and the grade stays UNKNOWN.
    const auto captured =
        battleData.capturePetSidx >= 1
            ? FindRow(tables._PetTable, &JsonData::PetTable::pettable, battleData.capturePetSidx)
            : nullptr;
    const auto stage = FindRow(tables._StageTable, &JsonData::StageTable::stage, battleData.stageIdx);
    // The event points to the caller's battle data and must not outlive this call.
    Report({.what = E::BATTLE_WON,
            .index = battleData.capturePetSidx,
            .grade = captured ? captured->GetGrade() : E::UNKNOWN,
            .difficulty = stage ? stage->m_btdifficulttype : E::UNKNOWN,
            .amount = static_cast<int64_t>(battleData.killMonster.size()),
            .battle = &battleData});
}
void GuildQuestManager::PVPBattleWinLoseCheck(const ColosseumWinLoseInfo& winloseInfo) {
    const auto& now = ColosseumManager::Instance().playerWinLose;
    // The argument holds the tally from before the fight and the manager the one after it: 4 wins
    // before and 5 now is a victory, while 4 and 4 is not.
    if (now && winloseInfo.up_att_win_cnt < now->up_att_win_cnt) Report({.what = E::ARENA_WON});
}
void GuildQuestManager::PVPBattleLPCheck(int beforelp, int nextlp) {
    const ColosseumManager& arena = ColosseumManager::Instance();
    // Points must rise and the league must differ. A rise within one league reports nothing, and
    // neither does a fall into another.
    if (beforelp < nextlp && arena.GetLpData(beforelp).key != arena.GetLpData(nextlp).key)
        Report({.what = E::LEAGUE_ROSE});
}
void GuildQuestManager::SummonerLevelCheck(int beforeValue) {
    // Reads the new level from the model, so summonerData must be set and already raised.
    Report({.what = E::SUMMONER_LEVEL,
            .before = beforeValue,
            .level = Data::UserData::Instance().summonerData->level});
}
// Counts the act of spending, whatever the number of points.
void GuildQuestManager::SummonerStatCheck(int) {
    Report({.what = E::STATS_SPENT});
}
void GuildQuestManager::QuestCheck(QUEST_GROUP group) {
    Report({.what = E::REWARD_TAKEN, .kind = static_cast<int>(group)});
}
// The quest must already be in the list and in progress when this is called, or Report will not
// come across it.
void GuildQuestManager::QuestClearCheck(int index) {
    Report({.what = E::QUEST_STORED, .index = index});
}
void GuildQuestManager::GuildSkillViewCheck(int index) {
    Report({.what = E::GUILD_SKILL_VIEWED, .index = index});
}
void GuildQuestManager::DeckGuildSkillCheck(std::string_view deckField, int index) {
    // Index 0 means that no skill was chosen, and clearing the field does not count.
    if (deckField == "capture" && index != 0) Report({.what = E::AREA_SKILL_CHOSEN});
}

}  // namespace GuildUI
