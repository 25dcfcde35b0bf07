#include <limits>

#include "data/model/registration.h"
#include "data/tables/rows/quests.h"
#include "signals/player.h"
#include "tests/model/player.h"

using namespace Data;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

const std::map<std::string, std::string> USER_TABLES = {
    {"c_guildquest",
     R"({"mainquest": {"100001": {"m_nidx": 100001, "m_ncheckvalue": 5}, "100002": {"m_nidx": 100002, "m_ncheckvalue": 1}},
        "dailymission": {"300002": {"m_nidx": 300002}, "300001": {"m_nidx": 300001}}})"},
    {"c_Assignment", R"({
        "AssignmentConfig": {"1": {"nGroupRefer": [0], "nRewardGroup": 600009}, "2": {"nGroupRefer": [1], "nRewardGroup": 0}},
        "AssignmentList": {
            "600001": {"m_nidx": 600001, "nAssginmentGroup": 1, "m_nquestopenidx": [0], "m_ncheckvalue": 2, "strMainSubject": "첫걸음"},
            "600002": {"m_nidx": 600002, "nAssginmentGroup": 1, "m_nquestopenidx": [600001], "m_ncheckvalue": 2},
            "600009": {"m_nidx": 600009, "nAssginmentGroup": 1, "m_nquestopenidx": [], "m_ncheckvalue": 2},
            "600010": {"m_nidx": 600010, "nAssginmentGroup": 2, "m_nquestopenidx": [0], "m_ncheckvalue": 2},
            "600011": {"m_nidx": 600011, "nAssginmentGroup": 3, "m_nquestopenidx": [0], "m_ncheckvalue": 2}}})"},
    {"c_globalconfigtable",
     R"({"MailLimit": {"1": {"m_strTitle": "선물", "m_nday": 364}, "2": {"m_nday": 365}}})"},
    {"c_exptable",
     R"({"exptable": {"1": {"nSummonerAccExp": 0}, "2": {"nSummonerAccExp": 100}, "3": {"nSummonerAccExp": 300}}})"},
    {"c_guildskill", R"({"guildskillpassive": {"7": {}, "8": {}}})"},
    {"c_hatchtable", R"({"hatchunlock": {"1": {"m_nIncubator": 1}, "2": {"m_nIncubator": 2}},
        "HatchPointGroup": {"4": {"nMaxPoint": 10, "nRepeatCnt": 2}}})"},
    {"c_cookitemtable",
     R"({"cookmaterialshop": {"1": {"m_nidx": 1, "m_btitemtype": 101, "m_nitemidx": 10100001, "m_nitemcnt": 5, "m_nslot": 1},
        "2": {"m_nidx": 2}}, "cookitemtable": {"10100001": {"m_strname": "콩"}},
        "cooklab": {"3": {"m_nidx": 3, "m_nitemtype": 101, "m_nitemidx": 10100001}}})"},
    {"c_premiumshop",
     R"({"packageshop": {"1": {"m_nidx": 1, "m_strname": "꾸러미", "m_ngetpackagegroup": 77}},
        "moneyshop": {"1": {"m_nidx": 1, "m_strname": "금화", "m_btitemtype": 2, "m_nitemcnt": 50, "m_btitemtype2": 1, "m_nitemcnt2": 3}}})"},
    {"c_blacksmith", R"({"blacksmithshop": {"1": {"m_btitemtype": 301}, "2": {"m_btitemtype": 302}}})"},
};

class User : public PlayerTest {
protected:
    User() { Load(USER_TABLES); }

    QuestData::QUEST_STATE Quest(int qidx, int count, int isReward = 0) {
        QuestInfo info;
        info.qidx = qidx;
        info.process_cnt = count;
        info.isReward = isReward;
        user().UpdateQuestList(Data::QuestGroupOf(qidx), info);
        return State(qidx);
    }
    QuestData::QUEST_STATE State(int qidx) {
        const auto* list = user().GetQuestList(Data::QuestGroupOf(qidx));
        if (list)
            for (const auto& quest : *list)
                if (quest->QuestTableData->GetIndex() == qidx) return quest->QuestState;
        return QuestData::NONE;
    }
    static ShopItem Entry(int nidx, int slot) {
        ShopItem entry;
        entry.m_nidx = nidx;
        entry.m_nslot = slot;
        entry.buy_cnt = 4;
        return entry;
    }
    std::shared_ptr<ShopData> Shop(SHOP_GROUP group, std::vector<ShopItem> entries) {
        ShopConfigInfo config;
        config.m_nshopgroup = static_cast<int>(group);
        user().UpdateShopItem(config, std::move(entries), 90);
        return user()._ShopList[group];
    }
};

}  // namespace

TEST_F(User, TellsAFieldWhatItLooksLikeAndWhere) {
    user().HairType = 2;
    user().HairColor = 3;
    EXPECT_THAT(Registration(11030, {1, 0, -4.5f}).s, ElementsAre(11030, 2, 3, 0, 0, 1, 0, -4.5, 0));
    EXPECT_THAT(GetData(Registration(200000, {})), HasSubstr(R"("s":[200000,2,3,)")) << "read as integers";
}

TEST_F(User, ExperiencePassesLevels) {
    struct Case {
        int level;
        int64_t exp;
        int passed;
    };
    const Case cases[] = {{1, 99, 0}, {1, 100, 2}, {1, 299, 2}, {2, 150, 0}, {1, 300, 0}};
    for (const Case& each : cases) {
        user().summonerData->level = each.level;
        user().summonerData->exp = each.exp;
        EXPECT_EQ(user().PassedLevel(), each.passed) << each.level << " " << each.exp;
    }
}

TEST_F(User, MoneyPaysAPriceSoManyTimes) {
    global.gold = 1000;
    global.contributePoint = std::numeric_limits<int64_t>::max();
    struct Case {
        ITEM_TYPE type;
        int64_t price;
        int times;
    };
    const Case cases[] = {{ITEM_TYPE::GOLD, 300, 3},        {ITEM_TYPE::GOLD, 0, 10000000},
                          {ITEM_TYPE::GOLD, -1, 0},         {ITEM_TYPE::SOCIAL_POINT, 1, 0},
                          {ITEM_TYPE::GOLD, 5000000000, 0}, {ITEM_TYPE::CONTRIBUTION_POINT, 1, 2147483647}};
    for (const Case& each : cases)
        EXPECT_EQ(user().MoneyCheck(each.type, each.price), each.times) << each.price;
}

TEST_F(User, BagsCanBeFull) {
    global.MAX_PET_EQUIP_ITEM = global.MAX_EQUIP_ITEM = 2;
    std::vector<PetEquipItem> pieces(3);
    for (int i = 0; i < 3; ++i) {
        pieces[i].idx = i + 1;
        pieces[i].sidx = 32100001;
        pieces[i].pidx = i == 0 ? 5 : 0;
    }
    user().UpdatePetEquipItemData({pieces[0], pieces[1]}, false);
    EXPECT_EQ(user().CanBuyItem(ITEM_TYPE::TALISMAN, true), 0) << "worn pieces take no room";
    user().UpdatePetEquipItemData(pieces, false);
    EXPECT_EQ(user().CanBuyItem(ITEM_TYPE::TALISMAN, true), 2);
    EXPECT_FALSE(user().CheckPetEquipItem(true));
    EXPECT_EQ(user().CanBuyItem(ITEM_TYPE::RING, true), 0);
    EXPECT_EQ(user().CanBuyItem(ITEM_TYPE::COOK, true), 0);
    EXPECT_THAT(Taken(), ElementsAre("소환수 장비 인벤토리 공간이 부족합니다.",
                                     "소환수 장비 인벤토리 공간이 부족합니다.\n[3/2]"));
}

TEST_F(User, QuestsMoveThroughTheirStates) {
    EXPECT_FALSE(user().GetQuestList(QUEST_GROUP::MAIN));
    EXPECT_EQ(user().GetQuestList(QUEST_GROUP::DAILY)->front()->QuestTableData->GetIndex(), 300002);
    EXPECT_EQ(Quest(100001, 7), QuestData::COMPLETE);
    EXPECT_TRUE(user().CompleteQuestCheck(QUEST_GROUP::MAIN));
    EXPECT_EQ(Quest(100001, 3), QuestData::PROCESSING);
    EXPECT_EQ(Quest(100001, 9, 1), QuestData::REWARD);
    EXPECT_EQ(user().GetQuestList(QUEST_GROUP::MAIN)->front()->CheckValue, 5);
    EXPECT_EQ(Quest(100099, 1), QuestData::NONE);
    EXPECT_EQ(user().GetQuestList(QUEST_GROUP::MAIN)->size(), 1u) << "an unknown quest is left out";
    EXPECT_FALSE(user().CompleteQuestCheck(QUEST_GROUP::MAIN));
    user().DeleteQuest(QUEST_GROUP::MAIN, 100002);
    user().DeleteQuest(QUEST_GROUP::MAIN, 100001);
    EXPECT_THAT(*user().GetQuestList(QUEST_GROUP::MAIN), IsEmpty());
}

TEST_F(User, AssignmentsOpenChapterByChapter) {
    const std::pair<int, QuestData::QUEST_STATE> atFirst[] = {{600001, QuestData::PROCESSING},
                                                              {600002, QuestData::LOCK},
                                                              {600009, QuestData::LOCK},
                                                              {600010, QuestData::LOCK},
                                                              {600011, QuestData::LOCK}};
    for (const auto& [quest, state] : atFirst) EXPECT_EQ(State(quest), state) << quest;
    EXPECT_EQ(Quest(600001, 2), QuestData::COMPLETE);
    const size_t said = told.size();
    EXPECT_GT(said, 0u);
    EXPECT_EQ(Quest(600001, 2), QuestData::COMPLETE);
    EXPECT_EQ(told.size(), said) << "one deed, one line";
    EXPECT_EQ(State(600009), QuestData::PROCESSING) << "the one that closes the chapter";
    EXPECT_EQ(Quest(600001, 1), QuestData::COMPLETE) << "an assignment stays complete";
    EXPECT_EQ(Quest(600001, 2, 1), QuestData::REWARD);
    EXPECT_THAT(Taken(), ElementsAre("첫걸음을(를) 완료 하였습니다.", "첫걸음을(를) 완료 하였습니다."));
}

TEST_F(User, ShopsShowTheirEntriesBySlot) {
    const auto food = Shop(SHOP_GROUP::MATERIAL, {Entry(9, 3), Entry(1, 1), Entry(2, 2), Entry(2, 2)});
    std::vector<int> order;
    for (const auto& [key, info] : food->ShopItemList) order.push_back(key);
    EXPECT_THAT(order, ElementsAre(1, 2, 9));
    const ShopItemInfo& beans = food->ShopItemList[1];
    EXPECT_EQ(std::tuple(beans.ItemName, beans.TargetItemCount, beans.BuyCount, beans.BonusItemCount),
              std::tuple("콩", 1, 4, 0));
    EXPECT_EQ(food->ShopItemList[9].EnableCount, -1);
    EXPECT_NEAR(food->RemainRefreshTime().TotalSeconds(), 90, 2);
    EXPECT_EQ(Shop(SHOP_GROUP::SMITH, {Entry(2, 9), Entry(1, 1)})->ShopItemList.begin()->first, 2);

    const ShopItemInfo package = Shop(SHOP_GROUP::PACKAGE_SHOP, {Entry(1, 1)})->ShopItemList[1];
    EXPECT_EQ(std::tuple(package.ItemName, package.TargetItemIndex, package.TargetItemCount),
              std::tuple("꾸러미", 77, 1));
    const ShopItemInfo money = Shop(SHOP_GROUP::MONEY_SHOP, {Entry(1, 1)})->ShopItemList[1];
    EXPECT_EQ(std::tuple(money.ItemName, money.TargetItemCount, money.BonusItemCount),
              std::tuple("금화", 50, 3));
    const ShopItemInfo recipe(SHOP_GROUP::COOKLAB, 3);
    EXPECT_EQ(std::tuple(recipe.ItemName, recipe.ShopIndex, recipe.EnableCount), std::tuple("콩", 3, 0));

    LimitItemInfo bought;
    bought.m_nshopgroup = static_cast<int>(SHOP_GROUP::MATERIAL);
    bought.m_nidx = 1;
    bought.buy_cnt = 8;
    user().UpdateShopItemCount(bought);
    EXPECT_EQ(food->ShopItemList[1].BuyCount, 8);
}

TEST_F(User, MailsAddUpTheirRewards) {
    MailInfo info;
    info.mail_type = 3;
    user().UpdateMailList(info);
    EXPECT_THAT(user().GetMailList(), IsEmpty());
    info.mail_type = 1;
    info.itemList = {{10100001, 2}, {2, 500}, {10100001, 3}};
    user().UpdateMailList(info);
    info.mail_type = 2;
    user().UpdateMailList(info);
    ASSERT_EQ(user().GetMailList().size(), 2u);
    const MailData& gift = *user().GetMailList()[0];
    EXPECT_EQ(gift.Title, "선물");
    EXPECT_FALSE(gift.Notimer);
    EXPECT_TRUE(user().GetMailList()[1]->Notimer);
    ASSERT_EQ(gift.RewardItemList.size(), 2u);
    EXPECT_EQ(gift.RewardItemList[0].RewardItemType, ITEM_TYPE::COOK);
    EXPECT_EQ(gift.RewardItemList[0].RewardItemCount, 5);
    EXPECT_EQ(gift.RewardItemList[1].RewardItemType, ITEM_TYPE::GOLD);
}

TEST_F(User, ChatKeepsAHundredLines) {
    auto say = [&](const std::string& sender, const std::string& text) {
        user().AddChatMsg(ChatData::CreateChat(CHAT_GROUP::NORMAL, sender, text, false));
    };
    say("Ann", "first");
    EXPECT_EQ(TopRightSignals::refreshChatLine.Get(), "");
    for (int i = 0; i < 100; ++i) say("", std::to_string(i));
    EXPECT_EQ(TopRightSignals::refreshChatLine.Get(), "");
    say("Ann", "a\\nb\n[FF0000]c");
    EXPECT_EQ(TopRightSignals::refreshChatLine.Take(), "[url=Ann$Ann][EDDB98]Ann :[-][/url] ab[FF0000][-]c");
    EXPECT_EQ(user()._ChatList[CHAT_GROUP::NORMAL].size(), 100u);
    EXPECT_EQ(user()._ChatList[CHAT_GROUP::NORMAL].front().Text, "1");
}

TEST_F(User, IncubatorEventsAndGuildSkills) {
    user()._HatchSlotCount = 1;
    user().InitHatchSlot();
    ASSERT_EQ(user()._HatchSlotList.size(), 2u);
    EXPECT_EQ(user()._HatchSlotList[0]->SlotState, SLOT_STATE::ON);
    EXPECT_EQ(user()._HatchSlotList[1]->SlotState, SLOT_STATE::LOCK);
    HatchSlotData& slot = *user()._HatchSlotList[0];
    slot.SetHatchData(1, {}, global.GetServerTime() + TimeSpan(60), 120);
    EXPECT_EQ(slot.SlotState, SLOT_STATE::HATCHING);
    EXPECT_NEAR(slot.ProcessRate(), 0.5f, 0.02f);
    slot.SetHatchData(1, {}, global.GetServerTime() + TimeSpan(47), 100);
    EXPECT_EQ(slot.ProcessPercent(), 53);
    slot.SetHatchData(1, {}, global.GetServerTime(), 120);
    EXPECT_TRUE(user().CompleteHatchInfo());

    HatcherPointsInfo points;
    points.hr_group = 4;
    points.hr_point = 3;
    points.hr_reward_cnt = 1;
    user().UpdateHatchEvent(points);
    EXPECT_EQ(user()._HatchEventList[4]->CurPoint, 3);
    points.hr_reward_cnt = 2;
    user().UpdateHatchEvent(points);
    EXPECT_EQ(user()._HatchEventList[4]->CurPoint, 10);
    EXPECT_FALSE(user()._HatchEventList[4]->canRecvReward());

    user().UpdataGuildSkillList({});
    user().UpdataGuildSkillList({{8, 3}, {99, 1}});
    ASSERT_EQ(user()._GUildSkillData.size(), 2u);
    EXPECT_EQ(user()._GUildSkillData[7]->Level + user()._GUildSkillData[8]->Level, 3);
}
