#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/singletons.h"
#include "data/model/items/equip_item_data.h"
#include "data/model/items/item_shelf.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/pets/decks.h"
#include "data/model/pets/hatch_data.h"
#include "data/model/pets/pet_data.h"
#include "data/model/progress/quest_data.h"
#include "data/model/progress/shop_data.h"
#include "data/model/progress/social_data.h"
#include "data/model/summoner_data.h"
#include "net/packets/quests.h"
#include "signals/signal.h"

namespace Data {

// The signed-in player: summoner, pets, decks, items, quests, shops, mails and chat. The server's answers
// keep it current; every screen reads it. A restart begins with a fresh one.
//
// With `questCheck` the missions hear of what was gained.
class UserData : public TSingleton<UserData> {
public:
    UserData();

    // Once the tables are loaded.
    void Init();
    void InitQuestList();
    void InitEventList();
    // As many open slots as _HatchSlotCount says.
    void InitHatchSlot();

    // A summoner's skill book has been learned.
    static inline SignalEvent<const std::shared_ptr<SkillBookItemData>&> ShowSkillLearnPopup;

    std::shared_ptr<SummonerData> summonerData;
    int Gender = 0, HairType = 0, HairColor = 0;
    int SkinIdx = 0, WeaponDataIdx = 0;  // looks that are shown now

    // ---- Items -------------------------------------------------------------------------------------
    // An owned item is in the collection of its class and in _AllItemList, as one object. Three operations
    // keep it so; all others go through them.

    // Adds an item or replaces the one under its key. A count of 0 takes it out.
    void Put(const std::shared_ptr<ItemDataBase>& item, bool questCheck);
    // The same for an item that is owned already; nothing otherwise.
    void SetCount(int64_t key, int count, bool questCheck);
    void Remove(int64_t key);

    OwnedItems<ItemDataBase> _AllItemList;
    OwnedItems<EquipSummonerItemData> _SummonerEquipItemList;
    OwnedItems<EquipPetItemData> _PetEquipItemList;
    OwnedItems<CookItemData> _CookItemList;
    OwnedItems<UnidentifiedSkillBookItemData> _UnidentifiedSkillBookItemList;
    OwnedItems<HatchingStoneItemData> _HatchingStoneItemList;
    OwnedItems<GachaItemData> _GachaItemList;
    OwnedItems<GachaMoneyData> _GachaMoneyList;
    OwnedItems<GhostPieceItemData> _GhostPieceItemList;
    OwnedItems<MaterialItemData> _MaterialItemList;
    OwnedItems<SkillBookItemData> _SkillBookItemList;
    OwnedItems<UnidentifiedSkillCoreItemData> _UnidentifiedSkillCoreItemList;
    OwnedItems<PetSkillCoreItemData> _PetSkillCoreItemList;
    OwnedItems<SelectBoxItemData> _SelectBoxItemList;

    // Records of the server: add, replace or (stacks of none) take out.
    void UpdateUserItemData(const P_USER_ASSET_INFO_RESULT& items, bool questCheck);
    void UpdateSummonerEquipItemData(const std::vector<SummonerEquipItem>& records, bool questCheck);
    void UpdatePetEquipItemData(const std::vector<PetEquipItem>& records, bool questCheck);
    void UpdateStackItemData(const std::vector<StackItem>& records, bool questCheck);
    void UpdateSkillBookItemData(const std::vector<SkillItem>& records, bool questCheck);
    void UpdatePetSkillCoreItemData(const std::vector<PetSkillCoreItem>& records, bool questCheck);
    // Only new counts, of any kind of record.
    void UpdateItemCount(const ItemBase& record, bool questCheck);
    template <class Record>
    void UpdateItemCount(const std::vector<Record>& records, bool questCheck) {
        for (const Record& record : records) UpdateItemCount(record, questCheck);
    }

    // The owned item if it is of that class, else null.
    template <class Item = ItemDataBase>
    std::shared_ptr<Item> GetItem(int64_t uidx) const {
        const auto* item = _AllItemList.Get(uidx);
        return item ? std::dynamic_pointer_cast<Item>(*item) : nullptr;
    }
    // How many of it there are, 0 when it is not owned.
    int CountOf(int64_t uidx) const;
    // The last owned item of a table id, or null.
    std::shared_ptr<ItemDataBase> GetItemUsingIdx(int itemIdx) const;
    // How many of it there are.
    int CountUsingIdx(int itemIdx) const;
    // How many of a monthly pass (or other material) there are.
    int CheckMonthlyItem(int sidx) const;

    // ---- Equipment ---------------------------------------------------------------------------------
    // Free places hold the empty item of their class, never null.
    std::array<SummonerEquipSet, 2> _equipItem;  // by SLOT_TYPE and ITEM_SLOT
    std::array<std::shared_ptr<SkillBookItemData>, 2> _EquipSummonerSkill;

    void SetEquipItem(SummonerInfoUI::SLOT_TYPE slotType, const std::shared_ptr<EquipSummonerItemData>& item,
                      bool equip);
    const std::shared_ptr<EquipSummonerItemData>& GetEquipItem(SummonerInfoUI::SLOT_TYPE slotType,
                                                               SummonerInfoUI::ITEM_SLOT slot) const {
        return _equipItem.at(static_cast<size_t>(slotType)).at(static_cast<size_t>(slot));
    }
    const SummonerEquipSet& GetSummonerEquipItemData(SummonerInfoUI::SLOT_TYPE slotType) const {
        return _equipItem.at(static_cast<size_t>(slotType));
    }
    // Into slot 1 or 2.
    void SetEquipSkill(const std::shared_ptr<SkillBookItemData>& book, int slot);
    void SetPetEquipItem(int64_t uid, const std::shared_ptr<EquipPetItemData>& item, bool equip);

    // ---- Pets and decks ----------------------------------------------------------------------------
    PetMap _PetList;
    DeckFields _DeckFields;
    // The slots of the deck chosen for the next battle. Null before any was chosen.
    std::shared_ptr<DeckSlots> _BattleDeck;
    std::string battleDeckTab = "deck1";  // of the paths, which the town shows
    int selectAreaSkill = 0;

    std::shared_ptr<PetData> GetPetData(int64_t uid) const;
    std::shared_ptr<PetData> GetRepresentPet() const;
    // Who stands in a deck, in entry order.
    std::vector<std::shared_ptr<PetData>> TeamOf(const std::string& field, const std::string& tab) const;
    // Whether a pet may enter one of the decks, in the place of another one or (none) on an empty place.
    Decks::Refusal CheckDeck(const sentry_slots& tab, const PetData& pet, const PetData* replaced) const;
    // One that stays at home although there is room.
    bool CouldJoin(const sentry_slots& tab, const PetData& pet) const;
    // One for whom somebody else could stay at home.
    bool CouldReplace(const sentry_slots& tab, const PetData& pet) const;
    // Adds, replaces, or removes the pet together with what it wears. A new record keeps equipment and
    // places.
    void UpdatePetData(const std::shared_ptr<PetData>& pet, bool removePet);
    // Replaces all decks; each owned pet learns its places.
    void SetDeck(DeckFields decks);
    void SetBattleDeck(std::string tab, std::shared_ptr<DeckSlots> slots);

    int _HatchSlotCount = 0;  // open slots of the incubator
    std::vector<std::shared_ptr<HatchSlotData>> _HatchSlotList;
    OrderedMap<int, std::shared_ptr<HatchEventData>> _HatchEventList;
    void UpdateHatchEvent(const HatcherPointsInfo& info);
    // An egg waits to be taken out.
    bool CompleteHatchInfo() const;

    // ---- Limits ------------------------------------------------------------------------------------
    // Tells the server when the experience has passed the summoner's level.
    void CheckLevelUp();
    // The level that the experience has passed; 0 when there is nothing to tell.
    int PassedLevel() const;
    // What the player has of a currency.
    int64_t BalanceOf(ITEM_TYPE moneyType) const;
    // How many times the price can be paid.
    int MoneyCheck(ITEM_TYPE moneyType, int64_t price) const;
    // Whether there is room for so many more; if not, a message says so when asked.
    bool CheckSummonerEquipItem(bool showPopup, int pieces = 1) const;
    bool CheckPetEquipItem(bool showPopup, int pieces = 1) const;
    bool CheckPetCount(bool showPopup) const;
    bool CheckSkillCoreCount(bool showPopup) const;
    int GetPetEquipItemCount() const;  // that no pet wears
    // 0: yes; 1: no room for summoner equipment; 2: none for pet equipment.
    int CanBuyItem(ITEM_TYPE itemType, bool showPopup, int pieces = 1) const;

    // ---- Quests ------------------------------------------------------------------------------------
    using QuestList = std::vector<std::shared_ptr<QuestData>>;
    OrderedMap<QUEST_GROUP, QuestList> _QuestDataList;
    DateTime _FreeQuestRefreshTime;

    // The missions hear of it, so that they may report at once; but not of the answer to a report that moved
    // nothing, or they would report without end.
    void UpdateQuestList(QUEST_GROUP group, const QuestInfo& info, bool isAnswerToReport = false);
    // Opens the assignment that closes the chapter of this one.
    void ChapterOpenCheck(int assignment);
    void DeleteQuest(QUEST_GROUP group, int quest);
    // The quest of a group's list, or null.
    std::shared_ptr<QuestData> GetQuest(QUEST_GROUP group, int quest) const;
    QuestList* GetQuestList(QUEST_GROUP group) { return _QuestDataList.Get(group); }
    // A reward of the group waits.
    bool CompleteQuestCheck(QUEST_GROUP group) const;

    // ---- Shops, guild skills, mail, friends, chat --------------------------------------------------
    OrderedMap<SHOP_GROUP, std::shared_ptr<ShopData>> _ShopList;
    void UpdateShopItem(const ShopConfigInfo& config, std::vector<ShopItem> entries, int leftTime);
    void UpdateShopItemCount(const LimitItemInfo& info);

    OrderedMap<int, std::shared_ptr<GuildSkillData>> _GUildSkillData;
    void UpdataGuildSkillList(const OrderedMap<int, int>& levels);

    std::vector<std::shared_ptr<MailData>> _MailList;  // of the page on show
    int curPage = 1;
    void UpdateMailList(const MailInfo& info);
    void AddMailList(std::shared_ptr<MailData> mail) { _MailList.push_back(std::move(mail)); }
    std::vector<std::shared_ptr<MailData>>& GetMailList() { return _MailList; }

    OrderedMap<FRIEND_GROUP, std::vector<std::shared_ptr<FriendData>>> _FriendList;  // nothing fills it
    auto* GetFriendList(FRIEND_GROUP group) { return _FriendList.Get(group); }

    OrderedMap<CHAT_GROUP, std::vector<ChatData>> _ChatList;  // the last 100 lines of each
    void AddChatMsg(ChatData chat);

    // ---- Progress ----------------------------------------------------------------------------------
    DateTime _TargetRefreshTime;  // new arena opponents from then on
    int clearStageIdx = 0;
    // Its boss has been beaten once.
    bool HasCleared(int stage) const { return clearStageIdx >= stage; }
    int tutorialStep = 0;
    bool isTutorial = true;
    OrderedMap<int, std::vector<int>> labyrinthLevel;  // cleared floors by labyrinth
    std::vector<int> dailyStageClearList;

private:
    template <class Model, class Record>
    void PutAll(const std::vector<Record>& records, bool questCheck) {
        for (const Record& record : records) Put(std::make_shared<Model>(record), questCheck);
    }
    // Whoever wears the old piece wears its new record, or nothing in its place.
    void ReplaceWorn(const std::shared_ptr<ItemDataBase>& old, const std::shared_ptr<ItemDataBase>& now);
    // The summoner fights in the first set, everywhere.
    void DressSummoner();

    int reportedLevel_ = 0;
};

}  // namespace Data

extern template class TSingleton<Data::UserData>;
