// What the guild asks of the player, and what it gives.
#include <map>

#include "app/tour/battles.h"
#include "app/tour/guide.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/skills/guild_skill.h"
#include "battle/units/summoner/summoner_base.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/quest_row.h"
#include "data/tables/rows/quests.h"
#include "engine/draw/screen.h"
#include "engine/toolkit/touch/touch.h"
#include "missions/mission_rules.h"
#include "screens/guild/institution/quests/guild_quest_slot.h"
#include "screens/guild/institution/quests/quest_way.h"
#include "signals/guild.h"
#include "tests/support/journey/journey.h"
#include "ui/items/list/item_list_view.h"
#include "ui/items/tooltip/item_tooltip.h"
#include "ui/menu/doors.h"

namespace {

using Data::QUEST_GROUP;
using Data::UserData;

// Each test begins as the veteran, already started by the constructor. The helpers below open the
// doors of the guild from the town, so whoever calls Enter again must first have come back there.
class Guild : public JourneyTest {
protected:
    Guild() { StartAs("veteran"); }

    void Enter(const std::string& door) {
        Touch("TownGuild");
        Touch(door);
    }
    void OpenQuests(const std::string& tab) {
        Enter("GuildQuest");
        Tour::FollowGuide(*client);  // the next main quest
        Touch(tab);
        Agree();
    }
    // The server refuses the next one, and the player is told.
    template <class Act>
    void Refused(HttpProtocol command, Act act) {
        // The refusal is ordered before the act and holds for one request. The same act can be
        // repeated right afterwards and succeeds, which is how the tests use it. The refused
        // request still counts in CountOf.
        sandbox.Game().RefuseNext(ERR_DB, 1, command);
        act();
        EXPECT_THAT(Answer(), testing::HasSubstr("[" + std::to_string(ERR_DB) + "]"));
        Agree();
    }
    static std::shared_ptr<QuestData> Quest(QUEST_GROUP group, int index) {
        // Null when the player has no such quest. The tests use this to see that a quest has gone.
        return UserData::Instance().GetQuest(group, index);
    }
    static Data::GlobalData& Player() { return *Data::GlobalData::Instance(); }
};

}  // namespace

TEST_F(Guild, AQuestIsPlayedAndItsRewardIsOneTouchAway) {
    static constexpr int THREE_BATTLES = 300002;
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
        // Two of the three battles are already counted on the server, so the single fight below
        // finishes the quest. The quest must be in the account, since the result of find is used
        // unchecked.
        std::ranges::find(account.quests, THREE_BATTLES, &QuestInfo::qidx)->process_cnt = 2;
    });
    OpenQuests("DAILY");
    EXPECT_FALSE(Quest(QUEST_GROUP::DAILY, THREE_BATTLES)->isComplete());
    EXPECT_FALSE(client->Sees("Quests/0/TakeReward"));
    Touch("TopBack");
    Touch("TopBack");
    // The fight is fought without further touches.
    Data::GlobalData::Instance()->appData.battleAuto = true;
    Tour::SetOut(*client, {"Chapters/0", "StageRow1", "StageChallenge"});
    Touch("ExitBattle");
    client->See("LobbyScene");
    Agree();

    client->isQuick = true;
    OpenQuests("DAILY");
    const int64_t gold = Player().gold;
    // Touching the picture of the reward only explains it. The count two lines below makes sure
    // that nothing was asked of the server.
    Touch("Quests/0/Rewards/0");
    EXPECT_TRUE(ItemTooltip::Instance()->IsShown()) << "a reward says what it is";
    EXPECT_EQ(CountOf(HttpProtocol::P_USER_MISSION_REWARD), 0u);
    Refused(HttpProtocol::P_USER_MISSION_REWARD, [&] { Touch("Quests/0/TakeReward"); });
    Touch("Quests/0/TakeReward");
    client->See("GuildQuestReward");
    Agree();
    // Paid once, although the reward was asked for twice: the refused try brings nothing.
    EXPECT_EQ(Player().gold, gold + 500);
    EXPECT_EQ(Quest(QUEST_GROUP::DAILY, THREE_BATTLES), nullptr);
    // One refused and one granted.
    EXPECT_EQ(CountOf(HttpProtocol::P_USER_MISSION_REWARD), 2u);
}

TEST_F(Guild, EveryWayToAQuestLeadsSomewhere) {
    client->See("TownGuild");
    // Many quests share a door, and emplace keeps the first that came. Each door is therefore
    // tried once, with a main quest before a side quest, an assignment or a daily mission.
    std::map<std::string_view, const JsonData::QuestDataBase*> ways;  // by their doors
    std::vector<int> nowhere;
    auto follow = [&](const auto& quests) {
        for (const auto& [index, quest] : quests)
            if (const std::string_view door = GuildUI::WayTo(quest); !door.empty())
                ways.emplace(door, &quest);
            else
                nowhere.push_back(index);
    };
    const auto& tables = *DataManager::Instance()._GuildQuestTable;
    follow(tables.mainquest);
    follow(tables.subquest);
    follow(DataManager::Instance()._AssignmentTable->AssignmentList);
    follow(tables.dailymission);
    EXPECT_GT(ways.size(), 8u);
    for (const auto& [door, quest] : ways) {
        SCOPED_TRACE(door);
        // A window is opened on purpose before each way is taken, to see that GoTo closes it and
        // does not leave it above the target.
        Doors::Enter("AssignmentMain");
        client->See("AssignmentMain");
        GuildUI::GoTo(*quest);
        const std::string window(Doors::WindowBehind(door));
        // A door without a window of its own is expected to lead to the BookPanel.
        client->See(window.empty() ? "BookPanel" : window);
        EXPECT_FALSE(client->Sees("AssignmentMain")) << "it would lie above";
        Agree();
    }
    for (const GuildUI::MissionRule& rule : GuildUI::MissionRules())
        EXPECT_TRUE(rule.door.empty() || Doors::LeadsSomewhere(rule.door)) << rule.door;
    // Rewards that add up, and being there.
    EXPECT_THAT(nowhere, testing::ElementsAre(601025, 602025, 300001, 300005));

    for (const int lanternsOrSecondFloor : {100089, 100097}) {
        GuildUI::GoTo(*tables.mainquest.Get(lanternsOrSecondFloor));
        client->See("StageRow1/StageEnter");
    }
    const auto &bramble = *tables.mainquest.Get(100013), &glade = *tables.mainquest.Get(100005);
    // From here on the same call is made from different places. On the path of another quest, GoTo
    // leads to the choice of stages, where the right row still has to be touched.
    GuildUI::GoTo(bramble);
    Touch("StageRow2/StageField");
    Touch("BattleStart");
    client->See("FieldInterface");
    GuildUI::GoTo(glade);
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) { account.user.stage = 1102; });
    Touch("StageRow3/StageField");
    Touch("BattleStart");
    client->See("FieldInterface");
    Touch("QuestLetter/Letter");
    client->See("GuildQuestMain");
    Tour::FollowGuide(*client);
    GuildUI::GoTo(*tables.subquest.Get(200001));
    SeeLine("바로 여기예요!");  // its mushrooms live on the first path, too
    // This time the player is already on the path that the quest means, so the call goes straight
    // into the battle and offers no choice of stages.
    GuildUI::GoTo(glade);
    client->See("BattleUIPanel");
    EXPECT_EQ(comingBattle.battleMode, BattleMode::CaptureBoss) << "who is there sets out for the boss";
}

TEST_F(Guild, AQuestLeadsToThePathOnWhichItIsMeant) {
    // Each row sets how far the story is cleared and names the path expected for a quest. With
    // 2201 cleared, the next path has no boss dungeon, so quest 100061 leads back to 2103; with
    // 2202 cleared, quest 200009 leads on to 2203.
    const struct {
        const char* wanted;
        int quest, cleared, path;
    } cases[] = {
        {"a boss dungeon, of which the next path has none", 100061, 2201, 2103},
        {"the newest boss dungeon", 200009, 2202, 2203},
        {"a monster of Normal, for who has run ahead", 100047, 2203, 1102},
        {"a creature of Normal, for who has run ahead", 100014, 3101, 1102},
        {"a creature of every path, on the one that is named", 100000, 1102, 1101},
        {"a monster of several paths, on the one that is named", 100017, 1203, 1103},
        {"a monster that the story wants in Hard", 100024, 3202, 2201},
        {"a monster that no chapter of the story is about", 200005, 3202, 1201},
        {"a level, on the newest path", 100012, 3101, 3102},
    };
    for (const auto& each : cases) {
        // PathTo depends on this progress. Every round sets it anew, so the rows do not influence
        // each other.
        UserData::Instance().clearStageIdx = each.cleared;
        EXPECT_EQ(GuildUI::PathTo(*FindQuestRow(DataManager::Instance(), each.quest)), each.path)
            << each.wanted;
    }
}

TEST_F(Guild, AFullBoardHasRoomForItsWordsBeforeTheServerAnswers) {
    // Gathers the widths of the texts in all slots; slots without Words are passed over. Comparing
    // two such lists also notices a slot that was added or lost.
    auto room = [] {
        std::vector<float> widths;
        for (const auto* quest : World::Current().FindAll<GuildUI::GuildQuestSlot>())
            if (const Object* words = quest->Owner().Find("Words"))
                widths.push_back(words->Get<Widget>()->Size().x);
        return widths;
    };
    Enter("GuildQuest");
    Tour::FollowGuide(*client);
    for (const char* tab : {"SUB", "MAIN", "WEEKLY"}) {  // the story's only quest has the window for itself
        // With the answers held back, the one frame after the touch shows the board as it is
        // before the server has spoken. Without this, both measurements could be of the finished
        // board.
        HoldAnswers();
        Touch(tab);
        client->Frame();
        const auto before = room();
        ReleaseAnswers();
        Agree();
        EXPECT_EQ(before, room()) << tab;
    }
    SeeLine("그때까지 안 받은 보상은 사라져요.");
}

TEST_F(Guild, NewSideQuestsReplaceThoseThatWereNotBegun) {
    OpenQuests("SUB");
    Touch("NewQuests");
    // Read before the refused try, so the price of 10 below also proves that the refusal cost
    // nothing.
    const int crystals = Player().Cristal;
    Refused(HttpProtocol::P_USER_SUBQUEST_REFRESH, [&] { Touch("QuestReset/Ok"); });
    Touch("NewQuests");
    Touch("QuestReset/Ok");
    Agree();
    EXPECT_EQ(Player().Cristal, crystals - 10);
    // New quests replace only those without progress. This one is finished but its reward has not
    // been taken, so it has to survive.
    EXPECT_NE(Quest(QUEST_GROUP::SUB, 200008), nullptr) << "it waits for its reward";
    for (int notBegun : {200004, 200007}) EXPECT_EQ(Quest(QUEST_GROUP::SUB, notBegun), nullptr);

    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) { account.nextSubQuests = 1; });
    // The account was changed behind the game's back. Leaving the tab and coming back lets the
    // window learn of it.
    Touch("DAILY");
    Touch("SUB");
    Agree();
    Touch("NewQuests");
    EXPECT_THAT(Answer("QuestReset"), testing::HasSubstr("무료"));
    Agree();
    // Still only the 10 from before, since this time the question promises that it is free.
    EXPECT_EQ(Player().Cristal, crystals - 10);

    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
        for (QuestInfo& quest : account.quests)
            if (Data::QuestGroupOf(quest.qidx) == QUEST_GROUP::SUB)
                quest.process_cnt = std::max(quest.process_cnt, 1);
    });
    Touch("DAILY");
    Touch("SUB");
    Agree();
    Touch("NewQuests");
    SeeLine("모두 진행 중이라");
    EXPECT_FALSE(client->Sees("QuestReset"));
}

TEST_F(Guild, AMainQuestEndsWithAWordAndLeadsToTheNext) {
    Enter("GuildQuest");
    Tour::FollowGuide(*client);
    // Kept to be compared after the reward: the quest that then stands first must have a higher
    // index.
    const int before =
        UserData::Instance().GetQuestList(QUEST_GROUP::MAIN)->front()->QuestTableData->GetIndex();
    Touch("Quests/0/Rewards/2");
    EXPECT_TRUE(ItemTooltip::Instance()->IsShown())
        << "a box is no thing of the bag, and still says what it is";
    Touch("Quests/0/TakeReward");
    Tour::FollowGuide(*client);
    Agree();
    Touch("RewardOk");
    client->See("TourDialog");
    Tour::FollowGuide(*client);
    EXPECT_GT(UserData::Instance().GetQuestList(QUEST_GROUP::MAIN)->front()->QuestTableData->GetIndex(),
              before);
    Touch("TopBack");
    Touch("GuildQuest");
    // Time for the dialog to appear, if it were to come again. Looking at once would prove little.
    client->Pass(1);
    EXPECT_FALSE(client->Sees("TourDialog")) << "once is enough";
}

TEST_F(Guild, WhoeverFollowedAMainQuestFindsItsRewardWhenHeComesBack) {
    OpenQuests("MAIN");
    QuestData& quest = *UserData::Instance().GetQuestList(QUEST_GROUP::MAIN)->front();
    // Only the game's own copy is set back; the account on the server still has the quest as done.
    // The signal makes the window draw the changed state.
    quest.QuestState = QuestData::PROCESSING;
    quest.CheckValue = 0;
    GuildQuestMainSignals::RefreshQuestList.Raise();
    Touch("Quests/0/Head");
    Touch("GoToQuest");
    client->See("ChapterPanel");
    // Coming back has to replace the outdated copy, otherwise there would be no reward to take.
    Doors::Enter("GuildQuestMain");  // the servers know that it is done
    Touch("Quests/0/TakeReward");
}

TEST_F(Guild, ARewardThatDidNotReachTheBagIsThereBackInTown) {
    Enter("GuildQuest");
    Tour::FollowGuide(*client);
    // Not the reward is refused but the request for the player's assets. The server has paid, and
    // the game does not know of it.
    sandbox.Game().RefuseNext(ERR_DB, 1, HttpProtocol::P_USER_ASSET_INFO);
    Touch("Quests/0/TakeReward");
    Tour::FollowGuide(*client);
    Answer();
    // Makes sure that the two really differ at this point. If they did not, the rest would show
    // nothing about catching up.
    EXPECT_NE(Knowledge::Difference(Account()), "");
    ResMgr::LoadLobby();
    client->See("TownGuild");
    Agree();
}

TEST_F(Guild, GiftsPayForSkillsThatHelpInBattle) {
    constexpr int MAGIC_CHARGE = GuildSkill::MagicCharge;
    client->isQuick = true;
    Enter("GuildDonate");
    Touch("MATERIAL");
    client->Pass(0.5);
    // Looked up at each call, because the first cell can be another one after a gift or a redrawn
    // list.
    auto first = [] { return World::Current().FindObject("Owned")->Get<ItemListView>()->First(); };
    constexpr int HATCH_TICKET = 20510001;
    Object& useless = World::Current()
                          .FindObject("Owned")
                          ->Get<ItemListView>()
                          ->GetItemPortraitInfo(UserData::Instance().GetItemUsingIdx(HATCH_TICKET)->UIdx())
                          ->Owner();
    // The click is handed to the cell itself, so it does not matter whether the ticket is in view
    // or scrolled away.
    TouchArea::On(useless).click(useless);
    SeeLine("길드에는 쓸모없는 물건이에요.");
    EXPECT_FALSE(client->Sees("HowMany"));

    // The key stays with the item, whatever becomes of its cell. That is how its count is found
    // again after the donation.
    const int64_t key = first()->ItemData->UIdx();
    const int before = first()->ItemData->cnt;
    const int64_t points = Player().contributePoint;
    // The touch on the item counts as the first, so three touches on the plus make four.
    auto giveFour = [&] {
        Touch("Owned/" + first()->Owner().Name());
        for (int i = 1; i < 4; ++i) Touch("HowMany/ItemCountPlus");
    };
    client->isQuick = false;  // the plus counts every touch
    giveFour();
    Touch("ItemCountOk");
    client->isQuick = true;
    auto donate = [&] {
        Touch("Donate");
        Touch("PopupOkCancel/Ok");
    };
    Refused(HttpProtocol::P_ITEM_CONTRIBUTE_GUILD, donate);
    // A refused gift takes nothing. The choice of four stays as well, since the same donate is
    // repeated without choosing again.
    EXPECT_EQ(UserData::Instance().GetItem(key)->cnt, before);
    donate();
    Touch("ResultOk");
    Agree();
    EXPECT_EQ(UserData::Instance().GetItem(key)->cnt, before - 4);
    // Four pieces at 100 points each.
    EXPECT_EQ(Player().contributePoint, points + 4 * 100);
    EXPECT_FALSE(first()->isSellChecked);

    Touch("TopBack");
    Touch("GuildSkill");
    const int skillPoints = Player().SkillPoint;
    auto buy = [&] {
        Touch("BuyPoints");
        Touch("PayPoints");
    };
    Refused(HttpProtocol::P_BUY_SKILL_POINT, buy);
    buy();
    Agree();
    EXPECT_EQ(Player().SkillPoint, skillPoints + 1);
    auto learn = [&] {
        Touch(std::to_string(MAGIC_CHARGE));
        Touch("Learn");
    };
    Refused(HttpProtocol::P_GUILD_SKILLUP, learn);
    learn();
    Agree();
    Player().SkillPoint = 0;  // the button in its place says so
    Touch(std::to_string(MAGIC_CHARGE));
    client->See("TooDear");
    auto place = [](const char* button) { return World::Current().FindObject(button)->Position().x; };
    // The two buttons must stand side by side, the second well to the right of the first, not one
    // upon the other.
    EXPECT_GT(place("TooDear"), place("KeepLevel") + 150);
    Touch("KeepLevel");
    const int level = UserData::Instance()._GUildSkillData.Get(MAGIC_CHARGE)->get()->Level;
    // One level was gained from the one accepted request; the refused one may not have added
    // another.
    EXPECT_EQ(level, 4);
    Touch("TopBack");
    Touch("TopBack");

    Tour::SetOut(*client, {"Chapters/0", "StageRow1", "StageChallenge"});
    client->See("AutoButton");
    // The battle exists only once its button has been seen, so the instance may not be used any
    // earlier.
    TargetBase& summoner = *BattleMgrBase::Instance->Side(Data::ControlType::Player)._Summoner;
    // What the skill should give at this level is worked out anew and looked for among the
    // conditions the summoner carries, by skill, kind and value.
    const auto learned = GuildSkill::Conditions(summoner, MAGIC_CHARGE, level);
    for (const ConditionRef& each : learned)
        EXPECT_TRUE(summoner._PassiveConditions.HasOne([&](const SPCondition& real) {
            return real.skillIdx == MAGIC_CHARGE && real.condition == each->condition &&
                   real.value == each->value;
        }));
    // If the skill gave nothing at all, the loop above would have passed without a single check.
    EXPECT_FALSE(learned.empty());
}

TEST_F(Guild, WhoeverTapsASkillTwiceOnlyLooksAtIt) {
    Enter("GuildSkill");
    Touch(std::to_string(GuildSkill::MagicCharge));
    client->See("Learn");
    // The place is taken while the button is there and turned from units into pixels for Tap.
    // Later the same spot is tapped with the window closed.
    const Vec2 learn = Player::PlaceOf(*World::Current().FindObject("Learn")) / Screen::UNITS_PER_PIXEL;
    Touch("KeepLevel");
    client->Pass(0.5);
    // Short frames, so that the 0.26 seconds between the taps are kept closely: about sixteen
    // frames.
    client->step = 1 / 60.0;
    client->Tap(learn);  // another skill lies there
    client->Pass(0.26);  // a slow thumb
    // By now the window of the skill that the first tap opened has its Learn button under the
    // finger. This second tap must not count as a decision, which the absence of any request
    // confirms.
    client->Tap(learn);
    client->See("Learn");
    Agree();
    EXPECT_EQ(CountOf(HttpProtocol::P_GUILD_SKILLUP), 0u);
}

TEST_F(Guild, SkillsAreForgottenForAPrice) {
    Enter("GuildSkill");
    auto forget = [&] {
        Touch("ResetSkills");
        Touch("SkillReset/Ok");
    };
    Refused(HttpProtocol::P_GUILD_RESET_SKILL, forget);
    forget();
    Agree();
    // Forgotten skills stay in the list with level 0; they are not removed from it.
    for (const auto& [index, skill] : UserData::Instance()._GUildSkillData) EXPECT_EQ(skill->Level, 0);
    Touch("ResetSkills");
    SeeLine("아직 배운 길드 스킬이 없어요.");
    EXPECT_FALSE(client->Sees("SkillReset")) << "nothing is left to forget";
}

TEST_F(Guild, ItsShopTakesContributionPointsAndHelpsWithMore) {
    constexpr int TICKET = 20510001;
    Enter("GuildShop");
    client->See("Offers/0");
    Agree();
    // Nothing has been bought yet, so new stock would change nothing and the shop does not even
    // ask. After the purchase below the same button does bring the question.
    Touch("RefreshOffers");
    SeeLine("갱신해도 그대로예요.");
    EXPECT_FALSE(client->Sees("RestockQuestion")) << "the same things would come again";
    const int64_t points = Player().contributePoint;
    const int tickets = Owned(TICKET);
    auto buy = [&] {
        Touch("Offers/1");
        Touch("BuySheet/Buy");
    };
    Refused(HttpProtocol::P_SHOP_ITEM_BUY, buy);
    EXPECT_EQ(Player().contributePoint, points);
    buy();
    Answer("ItemGet");
    Agree();
    EXPECT_EQ(Player().contributePoint, points - 5000);
    EXPECT_EQ(Owned(TICKET), tickets + 1);
    Touch("RefreshOffers");
    // Cancelled, so this question costs nothing and does not enter into the sums below.
    EXPECT_THAT(Answer("RestockQuestion", "RestockQuestion/Cancel"),
                testing::HasSubstr("산 만큼만 다시 채워져요."));

    Touch("TAB_RANDOM");
    Agree();
    auto restock = [&] {
        Touch("RefreshOffers");
        Touch("RestockQuestion/Ok");
    };
    Refused(HttpProtocol::P_SHOP_REFRESH_ITEM_LIST, restock);
    restock();
    Agree();
    // 5000 for the purchase and 1000 for the new stock. The refused try was free.
    EXPECT_EQ(Player().contributePoint, points - 6000);

    Touch("TAB_SPECIAL");
    Agree();
    Touch("Offers/0");  // 90,000
    // The price is more than the player has, so instead of buying, the shop offers to make up
    // points with gold.
    Touch("BuySheet/Buy");
    Answer("PopupOkCancel");
    Agree();
    const int64_t gold = Player().gold;
    EXPECT_EQ(Player().DonationByGold, 3500);
    Touch("PayGold");
    Agree();
    // 3500 gold bring 5000 points, which leaves the player 1000 below where he began.
    EXPECT_EQ(Player().contributePoint, points - 6000 + 5000);
    EXPECT_EQ(Player().gold, gold - 3500);
    EXPECT_EQ(Player().DonationByGold, 4200) << "the next ones are dearer";

    Touch("DonatePointBuy/Close");
    // Puts every pet one level below what the offer asks for, so none of them can meet it. Only
    // the game's own data is changed.
    for (const auto& [uid, pet] : UserData::Instance()._PetList) pet->petInfo->wLV = 34;
    Touch("Offers/2");
    WaitFor("BuySheet", "레벨 35인 소환수부터");
}
