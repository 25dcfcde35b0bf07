#pragma once

#include <cstdint>
#include <string_view>

#include "core/kinds.h"

class PetData;
struct ColosseumWinLoseInfo;
struct P_GAME_BATTLE_END;
struct ShopItemInfo;
namespace Data {
class ItemDataBase;
}

namespace GuildUI {

struct MissionEvent;

// Tells the server what advances the player's quests, missions and assignments; the server counts them and
// answers how far they are. There is one operation for each kind of event, called by whoever has just seen
// it; what it counts for stands in the table of rules. An item or pet may be null when it is gone already:
// quests that ask what it was are then left out.
struct GuildQuestManager {
    // Items, money and shops.
    static void ItemCheck(const Data::ItemDataBase& itemData, int count);
    static void MoneyCheck(Data::ITEM_TYPE moneyType, int64_t count);  // below 0: spent
    static void ShopCheck(const Data::ItemDataBase* itemData);
    static void ItemBuyCheck(Data::SHOP_GROUP shop, const ShopItemInfo& item);
    static void ItemCraftCheck(const Data::ItemDataBase* itemData);
    static void CookItemCheck(const Data::ItemDataBase* itemData);
    static void DonateCheck(int64_t count);
    static void SmithCheck(const Data::ItemDataBase* itemData, bool success, int beforeValue);
    static void EquipCheck(const Data::ItemDataBase* itemData);
    static void GhostPieceCombineCheck(int index);

    // Pets.
    static void PetCheck(const PetData* petData);
    static void HatchCheck(const PetData* petData);
    static void ReBirthCheck(const PetData* petData);
    static void EvolutionCheck(int beforePetIndex, const PetData* petData, bool success);
    static void PetReinforceCheck(const PetData* petData, bool success);
    static void PetTrainingCheck(const PetData* petData, bool success);
    static void PetLevelCheck(const PetData* petData, int beforeValue);
    static void BattleResultCheck(const PetData* petData);
    static void EvolutionInfoCheck(int petIdx);

    // Battles, the arena, the summoner, quests and guild skills.
    static void BattleCheck(const P_GAME_BATTLE_END& battleData);
    static void PVPBattleWinLoseCheck(const ColosseumWinLoseInfo& winloseInfo);  // of before
    static void PVPBattleLPCheck(int beforelp, int nextlp);
    static void SummonerLevelCheck(int beforeValue);
    static void SummonerStatCheck(int point);
    static void QuestCheck(Data::QUEST_GROUP group);  // a reward was taken
    static void QuestClearCheck(int index);
    static void GuildSkillViewCheck(int index);
    static void DeckGuildSkillCheck(std::string_view deckField, int index);

    // What there is no operation for: it advances every quest in progress that waits for this.
    static void Report(const MissionEvent& event);
    static void SendData(Data::QUEST_GROUP group, int questIdx, int64_t count);
};

}  // namespace GuildUI
