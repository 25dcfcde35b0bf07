// The player's own record, quests, rewards and the guild.
#include "engine/service/local.h"
#include "net/commands/guild.h"
#include "net/commands/shop.h"
#include "signals/guild.h"
#include "signals/player.h"
#include "signals/roster.h"
#include "tests/support/journey/model_journey.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

namespace {

// Experience is changed on the server alone, and the client has to notice the new level from the
// next user info and ask for the rest.
TEST_F(Journey, TheSummonerGrows) {
    constexpr int REACH_LEVEL_26 = 100011;
    // The quest is added before Enter so that the client loads it with the others.
    player.Change([](GameAccount& account) {
        account.user.lv = 1, account.user.exp = 0;
        account.quests.push_back({.qidx = REACH_LEVEL_26, .process_finish_cnt = 1});
    });
    Enter();
    player.Change([](GameAccount& account) { account.user.exp = 400; });
    Ask(P_USER_GET_USER_INFO());
    EXPECT_EQ(User().summonerData->level, 3) << "the client asked for the level by itself";
    EXPECT_TRUE(LevelUpNoticeSignals::SummonerGrew.Take());
    // Two levels gained, from 1 to 3, bring 3 points each.
    EXPECT_EQ(User().summonerData->saveStatPoint, 6);
    // The cast to a reference throws if another attribution service is installed, so a wrong setup
    // cannot pass unnoticed.
    const auto& told = dynamic_cast<LocalAttribution&>(*Services::Get().attribution).events;
    ASSERT_FALSE(told.empty());
    EXPECT_THAT(told.back().parameters, ElementsAre(Pair("af_level", "3")));
    // 7 is one more than the 6 points there are; the next request spends 4 + 2, exactly all of
    // them.
    Refused(P_USER_SET_STAT{{.STR = 7}});
    Ask(P_USER_SET_STAT{{.STR = 4, .CON = 2}});
    EXPECT_TRUE(SummonerInfoStatusSignals::RefreshSummonerInfo.Take());
    Ask(P_USER_STAT_RESET());
    EXPECT_EQ(User().summonerData->saveStatPoint, 6);
    EXPECT_EQ(Progress(300004), 20) << "crystals were spent";
    // Level 3 is not enough, so the quest stays at 0 until the larger experience below lifts the
    // summoner far enough.
    EXPECT_EQ(Progress(REACH_LEVEL_26), 0);
    player.Change([](GameAccount& account) { account.user.exp = 100'000; });
    Ask(P_USER_GET_USER_INFO());
    EXPECT_EQ(Progress(REACH_LEVEL_26), 1);

    Ask(P_USER_SET_MAIN_PET{wolf});
    EXPECT_EQ(global.representPetUID, wolf);
    // 0 stands for no main pet.
    Ask(P_USER_SET_MAIN_PET{0});
    EXPECT_EQ(global.representPetUID, 0);
    Ask(P_USER_USE_COUPON{"WILDHOLLOW"});
    EXPECT_THAT(Shown(), HasSubstr("우편함에서 보상을 확인 하세요."));
    Refused(P_USER_USE_COUPON{"WILDHOLLOW"}, ERR_COUPON_ALEADY_USE);
}

TEST_F(Journey, ANewDayAsksForNewQuests) {
    Enter();
    Ask(P_USER_MISSION_UPDATE{300002, QUEST_TYPE::DAILY, 1});
    Ask(P_SERVER_TIME());
    EXPECT_EQ(Progress(300002), 1);
    // 86400 seconds are one day. The client finds out through the next server time, and the daily
    // count of 1 is back at 0.
    sandbox.Game().MoveClock(86400);
    // The end, 1LL << 40, lies far beyond any time the test reaches, so the event is active.
    sandbox.Game().SetEvents({{.gi_idx = 1, .gi_value = 50, .gi_status = 1, .gi_end = 1LL << 40}});
    Ask(P_SERVER_TIME());
    EXPECT_EQ(global.isActiveEvent(Data::EVENT_TYPE::EXP), 50);
    EXPECT_EQ(Progress(300002), 0);
}

TEST_F(Journey, ABoxForALevelIsOpenedOnTheSpot) {
    player.Change([](GameAccount& account) {
        // Count and goal are both 1, so the reward can be collected at once without playing the
        // quest.
        account.quests.push_back({.idx = ++account.lastIdx,
                                  .qidx = 100010,
                                  .quest_type = 1,
                                  .process_cnt = 1,
                                  .process_finish_cnt = 1});
    });
    Enter();
    const int64_t before = global.contributePoint;
    Ask(P_USER_MISSION_REWARD{100010, QUEST_TYPE::MAIN});
    // Both parts, 1500 and 500, must have arrived after this one command, without the test asking
    // for anything else.
    EXPECT_EQ(global.contributePoint, before + 1500 + 500);
}

TEST_F(Journey, QuestsAreRewardedAndGoOn) {
    player.Change([](GameAccount& me) { me.pets.front().sidx = 103011; });  // the first one wants a wolf
    Enter();
    // Refused because the quest is not complete yet; the update with 50 completes it.
    Refused(P_USER_MISSION_REWARD{100000, QUEST_TYPE::MAIN});
    Ask(P_USER_MISSION_UPDATE{100000, QUEST_TYPE::MAIN, 50});
    EXPECT_TRUE(User().GetQuest(Data::QUEST_GROUP::MAIN, 100000)->isComplete());
    Ask(P_USER_MISSION_REWARD{100000, QUEST_TYPE::MAIN});
    EXPECT_EQ(GuildQuestMainSignals::CompleteQuestData.Take()->QuestTableData->GetIndex(), 100000);
    // A rewarded main quest leaves the client's list, which gives -1, and the next one, 100003,
    // opens at 0.
    EXPECT_EQ(Progress(100000), -1);
    EXPECT_EQ(Progress(100003), 0);

    // A single reward moves two other quests on: 300005 among the daily ones and 400001 in another
    // group.
    Ask(P_USER_MISSION_REWARD{300001, QUEST_TYPE::DAILY});
    EXPECT_EQ(Progress(300005), 1) << "a daily mission was rewarded";
    EXPECT_EQ(Progress(400001), 1);

    Ask(P_USER_MISSION_UPDATE{601001, QUEST_TYPE::ASSIGNMENT, 1});
    EXPECT_THAT(Shown(), HasSubstr("완료 하였습니다."));
    Ask(P_USER_MISSION_REWARD{601001, QUEST_TYPE::ASSIGNMENT});
    EXPECT_EQ(Progress(601025), 1) << "the chapter counts it";
    EXPECT_EQ(Progress(601002), 0) << "open now";
    EXPECT_THAT(Shown(), HasSubstr("보상을 메일함에서 수령 해주세요."));

    // A report of the chapter was lost.
    player.Change([](GameAccount& account) {
        for (QuestInfo& quest : account.quests)
            if (quest.qidx == 601025) quest.process_cnt = 0;
    });
    // Asking for the list makes the count right again, back from the 0 written above to 1.
    Ask(P_GUILD_QUEST_LIST{QUEST_TYPE::ASSIGNMENT});
    EXPECT_EQ(Progress(601025), 1);

    sandbox.Game().MoveClock(86400);
    Ask(P_SERVER_TIME());
    Ask(P_GUILD_QUEST_LIST{QUEST_TYPE::SUB});
    // The free refresh is due while its time lies in the past. Using it moves the time into the
    // future.
    EXPECT_LT(User()._FreeQuestRefreshTime, global.GetServerTime()) << "free until it is used";
    Ask(P_USER_SUBQUEST_REFRESH{1});
    EXPECT_GT(User()._FreeQuestRefreshTime, global.GetServerTime());
    EXPECT_TRUE(GuildQuestMainSignals::RefreshQuestList.Take());
}

// No mission update is sent here; the server has to count these quests from the commands
// themselves.
TEST_F(Journey, TheStoryCountsWhatNobodyReports) {
    constexpr int CAPTURE_A_CAT = 100014, BUY_SIX_POINTS = 100007;
    constexpr int CAT_STONE = 20403011, TICKET = 20510001;
    Own(CAT_STONE, 1);
    Own(TICKET, 8);
    player.Change([](GameAccount& me) {
        // Emptied so that nest 1 is free for the stone.
        me.hatches.clear();
        me.user.contribute_point = 1'000'000;
        me.quests.push_back({.qidx = CAPTURE_A_CAT, .process_finish_cnt = 1});
        me.quests.push_back({.qidx = BUY_SIX_POINTS, .process_finish_cnt = 6});
    });
    Enter();
    Ask(P_SET_HATCHER{1, CAT_STONE, P_SET_HATCHER::HATCH_TYPE::TICKET});
    EXPECT_EQ(Progress(CAPTURE_A_CAT), 1) << "one that hatches is a friend as well";
    // Each point costs more than the one before, so the price of six is their sum, 5470, and it
    // has to be sent along with the number.
    Ask(P_BUY_SKILL_POINT{6, 500 + 654 + 816 + 986 + 1164 + 1350});
    EXPECT_EQ(Progress(BUY_SIX_POINTS), 6) << "all that were bought at once";
}

TEST_F(Journey, DaysAndMailsBringRewards) {
    using ATTEND = P_USER_ATTEND_REWARD::ATTEND_TYPE;
    Enter();
    EXPECT_EQ(global.DailyLoginBonusDay, 1);
    Ask(P_USER_ATTEND_REWARD{ATTEND::DAILY});
    EXPECT_TRUE(LoginBonusMainSignals::RecvDailyBonus.Take());
    Ask(P_USER_ATTEND_REWARD_INFO());
    EXPECT_TRUE(global.isRecvDailyLoginReward);
    // Once a day: the second request is refused until the clock has moved on by a day.
    Refused(P_USER_ATTEND_REWARD{ATTEND::DAILY});
    sandbox.Game().MoveClock(86400);
    Ask(P_SERVER_TIME());
    Ask(P_USER_ATTEND_REWARD_INFO());
    EXPECT_EQ(global.DailyLoginBonusDay, 2);
    EXPECT_FALSE(global.isRecvDailyLoginReward);

    player.Change([](GameAccount& account) {
        // The day of the last reward is kept from the existing record, so both series count as not
        // yet collected today.
        const int64_t yesterday = account.attendance.front().lastDay;
        // 28 taken days wrap round to day 1, while 6 taken days of the second series lead to day
        // 7, its last.
        account.attendance = {{.type = 1, .taken = 28, .lastDay = yesterday},
                              {.type = 2, .taken = 6, .lastDay = yesterday}};
    });
    Ask(P_USER_ATTEND_REWARD_INFO());
    EXPECT_EQ(global.DailyLoginBonusDay, 1) << "after the 28th day it begins again";
    EXPECT_EQ(global.NewLoginBonusDay, 7);
    for (const ATTEND series : {ATTEND::DAILY, ATTEND::NEW}) Ask(P_USER_ATTEND_REWARD{series});
    sandbox.Game().MoveClock(86400);
    Ask(P_SERVER_TIME());
    Ask(P_USER_ATTEND_REWARD_INFO());
    EXPECT_EQ(global.DailyLoginBonusDay, 2);
    EXPECT_EQ(global.NewLoginBonusDay, 0) << "nobody is new for longer than seven days";
    Refused(P_USER_ATTEND_REWARD{ATTEND::NEW});

    Ask(P_ACC_CONNECT_INFO());
    Refused(P_REWARD_ACC_CONNECT());
    // Two polls 300 seconds apart make 600 seconds of connected time; before them the same reward
    // was refused.
    for (int poll = 0; poll < 2; ++poll) {
        sandbox.Game().MoveClock(300);
        Ask(P_USER_CHECK_DAILY());
    }
    Ask(P_REWARD_ACC_CONNECT());
    EXPECT_EQ(global.AccConnectRewardCount, 1);
    EXPECT_TRUE(LoginBonusMainSignals::RecvAccReward.Take());

    player.Change([](GameAccount& account) {
        MailInfo mail;
        mail.m_idx = 7;
        mail.mail_type = 1;
        mail.expire = 1LL << 40;
        // Pairs of row and count, the same pairs that RecvMailReward must hand over below.
        mail.itemList = {{2, 100}, {10110001, 2}};
        account.mails = {mail};
    });
    Ask(P_MAIL_LIST{0});
    EXPECT_EQ(User().GetMailList().size(), 1u);
    // The player is now on page 1, so the answer for page 2 comes too late and must not replace
    // the list.
    MailboxPopupMainSignals::PageOnShow.Raise(1);
    Ask(P_MAIL_LIST{2});
    EXPECT_EQ(User().GetMailList().size(), 1u) << "the player has turned back since";
    MailboxPopupMainSignals::PageOnShow.Take();
    // 0 collects every letter: the one here has number 7, and the list is empty afterwards.
    Ask(P_MAIL_RECEIVE{0});
    EXPECT_TRUE(User().GetMailList().empty());
    EXPECT_THAT(MailboxPopupMainSignals::RecvMailReward.Take(), ElementsAre(Pair(10110001, 2), Pair(2, 100)));
    Refused(P_MAIL_RECEIVE{12345});
}

TEST_F(Journey, TheGuildTakesAndTeaches) {
    const int64_t food = Own(10110001, 5);
    player.Change([](GameAccount& account) { account.user.guild_skill_point = 3; });
    Enter();
    // The starting count is read instead of assumed, so the check holds for whatever progress
    // there is.
    const int donated = Progress(200004);
    Ask(P_ITEM_CONTRIBUTE_GUILD{{{food, 10110001, 3}}});
    // The client's key is the server's number times ten plus 3 for this kind of item: number 12
    // becomes 123.
    EXPECT_EQ(User().GetItem(food * 10 + 3)->cnt, 2);
    EXPECT_EQ(Progress(200004), donated + 3);
    // Of 5 there are 2 left, too few to give 3 again.
    Refused(P_ITEM_CONTRIBUTE_GUILD{{{food, 10110001, 3}}}, ERR_EXISTS_EQUIP_ITEM);

    Ask(P_BUY_DONATE_POINT{2});
    EXPECT_EQ(global.DonationByGold, 4200) << "the next one is dearer";
    EXPECT_TRUE(DonatePointBuyPopupSignals::RefreshDonateBuy.Take());
    // Asks for the crystal price alone; the gold price of 4200 learnt before must survive the
    // answer.
    Ask(P_GET_DONATE_POINT_INFO{1});
    EXPECT_EQ(global.DonationByCristal, 10);
    EXPECT_EQ(global.DonationByGold, 4200) << "each currency has its own price";
    EXPECT_TRUE(DonatePointBuyPopupSignals::RefreshDonateBuy.Take());
    Ask(P_GUILD_SKILLUP{5100101, 2});
    EXPECT_EQ(User()._GUildSkillData.Get(5100101)->get()->Level, 2);
    Refused(P_GUILD_SKILLUP{5100101, 1}, ERR_NOT_ENOUGH_CASH);
    Ask(P_GUILD_RESET_SKILL());
    EXPECT_EQ(User()._GUildSkillData.Get(5100101)->get()->Level, 0);
    // All three points are back, so the two levels were refunded in full.
    EXPECT_EQ(global.SkillPoint, 3);

    // The price sent must be exact: 499 is refused where 500 is accepted.
    Refused(P_BUY_SKILL_POINT{1, 499});
    // Clears what earlier commands raised, so the check at the end proves that this purchase
    // raised the signal.
    GuildSkillMainSignals::RefreshRemainSkillPoint.Take();
    Ask(P_BUY_SKILL_POINT{1, 500});
    EXPECT_EQ(global.SkillPoint, 4);
    EXPECT_EQ(global.BuySkillPoint, 1) << "the next one is dearer";
    EXPECT_TRUE(GuildSkillMainSignals::RefreshRemainSkillPoint.Take());
}

}  // namespace
