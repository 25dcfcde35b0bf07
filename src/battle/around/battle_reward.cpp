/*
 * Books what the server granted into the player's data and gathers the same gains for the result
 * screen. ApplyBattleReward adds the gold, raises the summoner and the pets, stores the drops
 * through Keep and tells the top panel at the end. SellDrops works on a list that is not stored
 * yet: what it takes out goes to the server instead, and comes into the bag only through the
 * callback for a refusal.
 */
#include "battle/around/battle_reward.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "data/model/pets/experience.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/items.h"
#include "missions/guild_quest_manager.h"
#include "net/commands/battle.h"
#include "net/commands/item.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "signals/battle.h"
#include "signals/interface.h"

using Data::UserData;

namespace {

constexpr bool TELL_MISSIONS = true;  // the missions hear of it

// `reached` may lie below the level when the server's record is odd; nobody loses a level.
ExpGain GainOf(int64_t gained, const LevelProgress& before, const LevelProgress& reached) {
    // A record that reaches level 11 for somebody who stands at 12 gives 12 again, and so no
    // level-up, instead of minus one.
    const int now = std::max(before.level, reached.level);
    return {.pet = nullptr,
            .info = {.nGetExp = gained,
                     .curLevel = before.level,
                     .nowLevel = now,
                     .nLevelUpCount = now - before.level,
                     .nExpNow = reached.exp,
                     .nExpMax = reached.need},
            .before = before.Fill(),
            .after = reached.Fill()};
}

ExpGain RaiseSummoner(const P_GAME_BATTLE_END_RESULT& result) {
    SummonerData& summoner = *UserData::Instance().summonerData;
    // Reckoned before the new experience is written below, because the old state of the bar is
    // read from the summoner itself.
    const ExpGain gain = GainOf(result.per_exp, {summoner.level, summoner.GetExp(), summoner.maxExp},
                                SummonerProgress(result.current_exp));
    summoner.exp = result.current_exp;
    if (gain.info.nLevelUpCount > 0)
        HttpManager::SendPost(P_USER_LEVEL_UP{gain.info.curLevel, gain.info.nowLevel}, LoadingOption::Small);
    return gain;
}

// Records of pets that are gone, or that no level fits, are passed over.
std::vector<ExpGain> RaisePets(const P_GAME_BATTLE_END_RESULT& result) {
    std::vector<ExpGain> gains;
    // Collects the level-ups of the whole team, so that one request reports them together after
    // the loop.
    P_GAME_PET_LEVEL_UP raised;
    for (const P_PET_LIST_INFO& record : result.pets_info) {
        const auto pet = UserData::Instance().GetPetData(record.idx);
        const auto reached = PetProgress(record.grade, record.exp);
        if (!pet || !reached || record.lv > HighestLevel()) continue;
        // Has to come before SetInfoFromPacket, which puts the record over the level and
        // experience that are read here as the old state. Each pet is credited with the full
        // per_exp; it is not divided among them.
        ExpGain gain = GainOf(result.per_exp, {pet->level(), pet->GetExp(), pet->expMax()}, *reached);
        gain.pet = pet;
        if (gain.info.nLevelUpCount > 0)
            raised.pets.push_back({record.idx, record.sidx, record.lv, gain.info.nowLevel});
        pet->SetInfoFromPacket(record);
        gains.push_back(std::move(gain));
    }
    if (!raised.pets.empty()) HttpManager::SendPost(raised, LoadingOption::Small);
    return gains;
}

using Items = std::vector<std::shared_ptr<Data::ItemDataBase>>;

template <class Record>
void ShowNew(Items& items, const std::vector<Record>& records) {
    for (const Record& record : records)
        if (const auto item = UserData::Instance().GetItem(record.GetUIdx())) {
            // A clone, because the count is set to 1 for display and the item in the bag must not
            // change with it.
            items.push_back(item->Clone());
            items.back()->cnt = 1;
        }
}

Items Keep(const ItemList& drops) {
    UserData& user = UserData::Instance();
    Items items;
    // Storing comes first: ShowNew looks the pieces up in the player's data by their unique id and
    // passes over those it does not find.
    user.UpdateSummonerEquipItemData(drops.equip_infos, TELL_MISSIONS);
    ShowNew(items, drops.equip_infos);
    user.UpdatePetEquipItemData(drops.pet_equip_items, TELL_MISSIONS);
    ShowNew(items, drops.pet_equip_items);
    for (const StackItem& record : drops.stack_items) {
        // The count must be read before the update, since the gain is the difference: 5 before and
        // 8 after shows 3. A stack that did not grow, or is not found afterwards, is not shown.
        const int before = user.CountOf(record.GetUIdx());
        user.UpdateStackItemData({record}, TELL_MISSIONS);
        const auto item = user.GetItem(record.GetUIdx());
        if (!item || item->cnt <= before) continue;
        items.push_back(item->Clone());
        items.back()->cnt = item->cnt - before;
    }
    return items;
}

// Moves what may go from `drops` to the end of the list that is sent.
template <class Record, class Rows>
std::vector<Record> TakeUnwanted(std::vector<Record>& drops, const Rows& rows) {
    const Data::AppData& wishes = Data::GlobalData::Instance()->appData;
    // True means that the drop stays. It goes only when it has a table row and neither its grade
    // nor its tier is above the limit: with limits of grade 2 and tier 3, a drop of grade 2 and
    // tier 3 goes, one of grade 3 and tier 1 stays. The order within both parts is kept.
    const auto unwanted = std::stable_partition(drops.begin(), drops.end(), [&](const Record& drop) {
        const auto* row = rows.Get(drop.sidx);
        return !row || drop.grade > static_cast<int>(wishes.autoSellGrade) ||
               row->GetTier() > wishes.autoSellTier;
    });
    // Copied before the erase, which ends the life of these elements and makes the iterator
    // invalid.
    std::vector<Record> taken(unwanted, drops.end());
    drops.erase(unwanted, drops.end());
    return taken;
}

}  // namespace

BattleReward ApplyBattleReward(const P_GAME_BATTLE_END_RESULT& result) {
    BattleReward reward{.exp = result.total_exp, .gold = result.gold};
    // Added to the present amount, so a second call with the same answer would count the gold
    // twice.
    Data::GlobalData::Instance()->gold += result.gold;
    GuildUI::GuildQuestManager::MoneyCheck(Data::ITEM_TYPE::GOLD, result.gold);
    reward.summoner = RaiseSummoner(result);
    reward.pets = RaisePets(result);
    if (result.itemList) reward.items = Keep(*result.itemList);
    if (result.pet_info) {
        reward.captured = std::make_shared<PetData>();
        reward.captured->SetInfoFromPacket(*result.pet_info);
    }
    // Raised last, so that whoever listens finds gold, levels and items already booked.
    TopPanelSignals::RefreshPlayerInfo.Raise();
    return reward;
}

std::optional<Data::AutoSellType> SellDrops(ItemList& drops) {
    const Data::AppData& wishes = Data::GlobalData::Instance()->appData;
    const auto& tables = DataManager::Instance()._EquipItems;
    if (!wishes.activeAutoSell || !tables) return {};
    std::vector<SummonerEquipItem> ofSummoner;
    std::vector<PetEquipItem> ofPets;
    if (wishes.activeSummonerEquip) ofSummoner = TakeUnwanted(drops.equip_infos, tables->equip_items);
    if (wishes.activePetEquip) ofPets = TakeUnwanted(drops.pet_equip_items, tables->equippetitems);

    std::vector<ItemListInfo> list;
    for (const SummonerEquipItem& item : ofSummoner) list.push_back({item.idx, item.sidx, 1});
    for (const PetEquipItem& item : ofPets) list.push_back({item.idx, item.sidx, 1});
    if (list.empty()) return {};
    // Reset before the request goes out, because the answer to it may raise this signal.
    BattleWinPopupSignals::areFindsKept.Reset();
    // Runs when the server refuses, long after this function has returned; therefore it holds
    // copies of both lists and not references. The pieces enter the bag here for the first time.
    const auto keep = [ofSummoner, ofPets] {
        UserData::Instance().UpdateSummonerEquipItemData(ofSummoner, TELL_MISSIONS);
        UserData::Instance().UpdatePetEquipItemData(ofPets, TELL_MISSIONS);
        BattleWinPopupSignals::areFindsKept.Raise();
    };
    if (wishes.autoSellType == Data::AutoSellType::SELL)
        HttpManager::SendPost(P_ITEM_SELL{list}, LoadingOption::Full, {}, keep);
    else
        HttpManager::SendPost(P_ITEM_CONTRIBUTE_GUILD{list}, LoadingOption::Full, {}, keep);
    return wishes.autoSellType;
}
