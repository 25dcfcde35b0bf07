// The arena's window: rivals, tickets, leagues and the shop.
#include "app/tour/arena_fight.h"
#include "data/arena/arena_rules.h"
#include "data/arena/colosseum_manager.h"
#include "data/model/summoner_data.h"
#include "data/model/user_data.h"
#include "engine/layout/event_call.h"
#include "engine/scene/world.h"
#include "engine/toolkit/list/scroll_view.h"
#include "screens/arena/colosseum_slot.h"
#include "signals/battle.h"
#include "tests/support/journey/journey.h"
#include "ui/menu/doors.h"
#include "ui/pets/pet_portrait.h"

using testing::HasSubstr;

namespace {

// A player with 520 league points who taps everything twice.
class Arena : public JourneyTest {
protected:
    Arena() {
        StartAs("veteran");
        client->isQuick = true;
    }
    void Enter() {
        Touch("TownArena/Sign");
        client->See("Standing");
        Agree();
    }
    void Change(const std::function<void(GameAccount&)>& work) {
        sandbox.Game().Change(PacketGlobal::uuid, work);
    }
    // The server refuses the next one, and the player is told.
    template <class Act>
    void Refused(HttpProtocol command, Act act) {
        sandbox.Game().RefuseNext(ERR_DB, 1, command);
        act();
        EXPECT_THAT(Answer(), HasSubstr("[" + std::to_string(ERR_DB) + "]"));
        Agree();
    }
    static Data::GlobalData& Player() { return *Data::GlobalData::Instance(); }
};

}  // namespace

TEST_F(Arena, ARivalIsChosenOnceTheDefenceStands) {
    Refused(HttpProtocol::P_PVP_MYRANK, [] { Doors::Enter("ColosseumMain"); });
    EXPECT_TRUE(client->Sees("Standing")) << "it goes on with what was known";

    Touch("DefenceTeam");
    Touch("Reset");
    Touch("TopBack");
    Touch("Rivals/0/Fight");
    EXPECT_THAT(Answer(), HasSubstr("방어덱을 설정해 주세요."));
    Touch("DefenceTeam");
    Touch("Pets/0");
    Touch("Place1");
    Touch("BattleStart");  // "close", here
    Agree();

    Touch("Rivals/0/Fight");
    client->See("DeckMain");
    Player().pvpTicket = 0;
    Touch("BattleStart");
    EXPECT_THAT(Answer(), HasSubstr("티켓이 부족합니다"));
    EXPECT_EQ(CountOf(HttpProtocol::P_PVP_START), 0u);
}

TEST_F(Arena, TheFirstAttackIsMadeByTheTeamOfThePathsAgainstEquals) {
    Enter();
    const Data::UserData& user = Data::UserData::Instance();
    const auto& offered = Colosseum::ColosseumManager::Instance().colosseumTargets.list;
    EXPECT_THAT(offered, testing::SizeIs(testing::Le(6u)));
    EXPECT_GE(std::ranges::count_if(offered,
                                    [&](const ColosseumRankList& rival) {
                                        return std::abs(rival.info.lv - user.summonerData->level) <= 13;
                                    }),
              4);

    Touch("Rivals/0/Fight");
    EXPECT_THAT(TextOf("RivalName"), HasSubstr(DisplayText(offered[0].info.name)));
    EXPECT_THAT(TextOf("BattleStart"), HasSubstr("|1|")) << "the ticket that goes";
    Touch("Reset");
    Touch("TopBack");
    Player().appData.isArenaTeamFilled = false;  // as on a new device
    ScrollView& list = *World::Current().FindObject("Rivals")->GetBelow<ScrollView>();
    const Vec3 place = list.ScrollPosition() + Vec3(0, 350, 0);
    list.SetScrollPosition(place);
    Touch("Rivals/4/Fight");
    Touch("TopBack");
    client->Pass(0.5);
    EXPECT_EQ(list.ScrollPosition(), place) << "the list stays where it was";
    list.ResetPosition();
    Touch("Rivals/0/Fight");
    client->See("DeckMain");
    EXPECT_THAT(user.TeamOf("pvp", "deck1"), testing::SizeIs(4));
    EXPECT_EQ(user.TeamOf("pvp", "deck1"), user.TeamOf("capture", "deck1"));
    Touch("TopBack");
    Agree();
}

TEST_F(Arena, OpponentsShowTheirTeamsOfToday) {
    const std::string bora = sandbox.Game().Settle(SOURCE_DIR "/sandbox/players/Bora.json");
    Change([&](GameAccount& account) { account.arena.targets = {sandbox.Game().Account(bora).user.cidx}; });
    Enter();
    const auto levelOf = [] {
        const auto& rivals = Colosseum::ColosseumManager::Instance().colosseumTargets.list;
        const auto found = std::ranges::find(rivals, "Bora", [](const auto& each) { return each.info.name; });
        return found == rivals.end() ? 0 : found->info.lv;
    };
    ASSERT_GT(levelOf(), 0);
    Touch("TopBack");
    sandbox.Game().Change(bora, [](GameAccount& account) { account.user.lv = 77; });
    Enter();
    EXPECT_EQ(levelOf(), 77);
    EXPECT_THAT(TextOf("Rivals"), HasSubstr("77"));
}

TEST_F(Arena, ALeagueRisesAndFalls) {
    Change([](GameAccount& account) {
        account.arena.points = 395;
        account.arena.best = 3;
    });
    const size_t mails = Account().mails.size();
    Tour::MeetRival(*client, Tour::ComputerRival(1));  // the weakest of all
    client->Until("the result", [&] { return client->Sees("ColosseumResult"); }, 1200);
    Touch("RankOk");  // the new league comes over the result after a moment
    Touch("ResultOk");
    WaitFor("LeagueReward", "첫 승급 보상");
    Touch("RewardOk");
    WaitFor("Standing", "무쇠방패");
    EXPECT_EQ(Account().mails.size(), mails + 1);
    Agree();

    Change([](GameAccount& account) { account.arena.points = 401; });
    Touch("Rivals/0/Fight");
    Touch("BattleStart");
    Touch("ExitButton");
    Touch("PopupOkCancel/Ok");
    WaitFor("Standing", "나무방패");
    EXPECT_EQ(Account().arena.points, 391);
    Agree();
}

TEST_F(Arena, TicketsRewardsAndNewRivalsAreHadOnce) {
    Enter();
    const size_t mails = Account().mails.size();
    Refused(HttpProtocol::P_REWARD_ARENA, [&] { Touch("TakeDaily"); });
    Touch("TakeDaily");
    CallAbove(*World::Current().FindObject("TakeDaily"), "OnClickDailyReward", {});  // a thumb that is late
    WaitFor("LeagueReward", "무쇠방패 일간 보상");
    EXPECT_EQ(CountOf(HttpProtocol::P_REWARD_ARENA), 2u);
    Touch("RewardOk");
    Agree();
    EXPECT_FALSE(client->Sees("TakeDaily"));
    EXPECT_TRUE(client->Sees("TakeWeekly"));
    EXPECT_EQ(Account().mails.size(), mails + 1);

    const int tickets = Player().pvpTicket;
    Refused(HttpProtocol::P_ITEM_PVP_TICKET_BUY, [&] {
        Touch("MoreTickets");
        Touch("BuyTickets");
    });
    Touch("MoreTickets");
    Touch("BuyTickets");
    EXPECT_THAT(Answer("PopupMoneyGetOk"), HasSubstr("10장"));
    WaitFor("Standing", std::to_string(tickets + 10) + " / 10");
    Change([](GameAccount& account) { account.today.ticketsBought = 5; });
    Touch("MoreTickets");
    EXPECT_THAT(Answer(), HasSubstr("5/5"));
    Agree();

    const int crystals = Player().Cristal;
    for (const int paid : {0, 10, 10}) {
        Touch("NewRivals");
        Touch("NewRivalsQuestion/Ok");
        Agree();
        EXPECT_EQ(Player().Cristal, crystals - paid);
        if (paid > 0) sandbox.Game().MoveClock(600);
    }
}

TEST_F(Arena, ARewardWithoutThingsIsNotOfferedAgain) {
    Change([](GameAccount& account) { account.arena.points = -1; });  // below all leagues
    Enter();
    Touch("TakeDaily");
    Agree();
    EXPECT_FALSE(client->Sees("TakeDaily"));
    EXPECT_FALSE(client->Sees("LeagueReward"));
    EXPECT_TRUE(client->Sees("TakeWeekly"));
}

// The free ticket comes by itself while one watches.
TEST_F(Arena, ATicketComesBackAfterAWhile) {
    Enter();
    const int tickets = Player().pvpTicket;
    const size_t asked = CountOf(HttpProtocol::P_ITEM_CALCUL_PVP_TICKET);
    sandbox.Game().RefuseNext(ERR_DB, 1, HttpProtocol::P_ITEM_CALCUL_PVP_TICKET);
    sandbox.Game().MoveClock(1800);
    Player().pvpTicketTime = Player().GetServerTime();
    ColosseumMainSignals::refreshTicketCount.Raise();
    Answer();
    WaitFor("Standing", std::to_string(tickets + 1) + " / 10");
    EXPECT_EQ(CountOf(HttpProtocol::P_ITEM_CALCUL_PVP_TICKET), asked + 2);
}

TEST_F(Arena, RankingAndRecordShowNamesAsTheyAreWrittenOnOneLine) {
    const std::string rival = sandbox.Game().Settle(SOURCE_DIR "/sandbox/players/Bora.json");
    sandbox.Game().Change(rival, [](GameAccount& account) {
        account.user.name = "[FF0000]Bo\nra";
        account.arena.points = 700;
    });
    Enter();
    Touch("RANK");
    WaitFor("Rivals", "[FF0000]Bora|");
    Refused(HttpProtocol::P_PVP_RANK_LIST, [&] { Touch("Pages/2"); });
    Refused(HttpProtocol::P_PVP_HISTORY, [&] { Touch("RECORD"); });
    EXPECT_EQ(TextOf("Rivals").find("Bora"), std::string::npos) << "not the ranking";
    Touch("FIGHT");
    Touch("RECORD");
    WaitFor("Rivals", "1시간전|");
}

TEST_F(Arena, TheFirstThreeStandAboveTheRanking) {
    Enter();
    Touch("RANK");
    WaitFor("Rivals", "4위");
    auto& ranking = Colosseum::ColosseumManager::Instance().colosseumRankList;
    std::ranges::reverse(ranking);  // their rank decides, not their place in the list
    ColosseumMainSignals::isRefreshTab.Raise();
    client->Frame();
    for (const auto& [step, rank] : {std::pair("FirstStep", 1), {"SecondStep", 2}, {"ThirdStep", 3}}) {
        const auto rival = std::ranges::find(ranking, rank, &ColosseumRankList::rank);
        ASSERT_NE(rival, ranking.end());
        EXPECT_THAT(TextOf(step), HasSubstr(ColosseumUI::Rival::NameOf(*rival)));
    }
    EXPECT_EQ(TextOf("Rows").find("3위"), std::string::npos) << "told twice";

    std::erase_if(ranking, [](const ColosseumRankList& rival) { return rival.rank <= 3; });
    ColosseumMainSignals::isRefreshTab.Raise();
    client->Frame();
    EXPECT_FALSE(client->Sees("Winners"));
}

TEST_F(Arena, APetOfNoKnownSpeciesHasNobodysFace) {
    Enter();
    ColosseumRankList rival{.cidx = 1};
    rival.info.name = "Mo";
    rival.userDeck.S1E = 1, rival.userDeck.S1P = 5;
    rival.petInfo[5] = {.idx = 5, .sidx = 999};
    Colosseum::ColosseumManager::Instance().colosseumTargets.list = {rival};
    ColosseumMainSignals::isRefreshTab.Raise();
    client->Frame();
    const auto* pet = World::Current().FindObject("Rivals")->GetBelow<PetPortrait>();
    EXPECT_EQ(pet->TableData->GetIndex(), ArenaRules::UNSEEN.species);
}

TEST_F(Arena, HonourAndTrophiesBuyThings) {
    Enter();
    Touch("SHOP");
    const int honour = Player().honerPoint;
    Touch("ArenaShop/Offers/0");
    Touch("ArenaShop/BuySheet/Buy");
    Answer("ItemGet");
    Touch("LIMITED");
    client->Until("the limited goods",
                  [&] { return TextOf("ArenaShop").find("배부른 달돌") != std::string::npos; });
    Touch("ArenaShop/Offers/0");
    Touch("ArenaShop/BuySheet/Buy");
    Answer("ItemGet");
    Agree();
    EXPECT_EQ(Player().honerPoint, honour - 1250);
    EXPECT_EQ(TextOf("ArenaShop").find("배부른 달돌"), std::string::npos) << "the only one is sold";

    Touch("TROPHY");
    Touch("ArenaShop/Offers/1");
    Touch("ArenaShop/CookMaterial/Materials/0");
    Touch("ItemUse/Max");
    Touch("ItemCountOk");
    Touch("ArenaShop/CookMaterial/CookMake");
    client->See("ArenaShop/CraftResult");
    EXPECT_THAT(TextOf("ArenaShop"), HasSubstr("교환 하였습니다"));
    Touch("ArenaShop/CraftResult/CraftOk");
    Agree();
    EXPECT_EQ(CountOf(HttpProtocol::P_ITEM_COMBINE_TROPHY_SHOP), 1u);
}
