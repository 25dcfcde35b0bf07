// From the lobby into a fight of the arena, and back.
#include "app/tour/arena_fight.h"
#include "battle/flow/arena/cm_battle_mgr.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/ground/battle_screen.h"
#include "battle/units/summoner/summoner_base.h"
#include "data/model/user_data.h"
#include "sandbox/game/rules/rivals.h"
#include "tests/battle/changed.h"
#include "tests/support/journey/journey.h"

namespace {

class ArenaJourney : public JourneyTest {
protected:
    ArenaJourney() { StartAs("veteran"); }

    // The fight runs; its names have gone.
    void Meet(int computer) { Meet(Tour::ComputerRival(computer)); }
    void Meet(const ColosseumRankList& rival) {
        Tour::MeetRival(*client, rival);
        client->Until("the fight", [] {
            return BattleMgrBase::Instance && BattleMgrBase::Instance->GetGameState() == GameState::Ing;
        });
    }
    void AwaitResult() {
        client->Until("the result", [&] { return client->Sees("ColosseumResult"); }, 1200);
        EXPECT_FALSE(IsMarked());
    }
    void StartAgain() {
        EXPECT_TRUE(IsMarked());
        client = nullptr;
        Start("veteran");
        TouchPrompt();
        ArriveInLobby();
    }
    void Win() {
        dynamic_cast<Colosseum::CmBattleMgr&>(*BattleMgrBase::Instance).BattleEnd(true);
        AwaitResult();
    }
    // As one whose end is not known.
    static bool IsMarked() { return Data::GlobalData::Instance()->appData.isInArenaFight; }
};

TEST_F(ArenaJourney, APlayersDeckIsBeatenForPoints) {
    constexpr int MIDDLE_OF_LEAGUE = 480;
    sandbox.Game().Change(PacketGlobal::uuid,
                          [](GameAccount& account) { account.arena.points = MIDDLE_OF_LEAGUE; });
    const int tickets = Account().user.pvp_ticket, points = Account().arena.points;
    const std::string bora = sandbox.Game().Settle(SOURCE_DIR "/sandbox/players/Bora.json");
    Meet(DescribePlayer(sandbox.Game().Account(bora)));
    AwaitResult();
    Agree();
    EXPECT_EQ(Account().user.pvp_ticket, tickets - 1);
    EXPECT_EQ(Account().arena.points, points + 20);
    EXPECT_EQ(CountOf(HttpProtocol::P_PVP_BATTLE_END), 1u);
    Touch("Statistics");
    EXPECT_THAT(TextOf("ColosseumBattleData"), testing::HasSubstr("Bora"));
    Touch("StatisticsOk");
    Touch("ResultOk");
    client->See("Standing");
    Agree();
}

// On a day on which new ones come, and when the servers have lost a model.
TEST_F(ArenaJourney, CreaturesThatCannotComeStayAtHomeOnBothSides) {
    constexpr int UNKNOWN = 199999, LOST = 109012;  // species
    const std::string bora = sandbox.Game().Settle(SOURCE_DIR "/sandbox/players/Bora.json");
    sandbox.Game().Change(bora, [](GameAccount& account) { account.pets.front().sidx = UNKNOWN; });
    const Changed<JsonData::PetTable> lost(&StaticTables::_PetTable,
                                           [](auto& pets) { pets.pettable[LOST].m_nmodelprefab = UNKNOWN; });
    const auto own = Data::UserData::Instance().TeamOf("pvp", "deck1");
    own.front()->model_idx = UNKNOWN;

    Meet(DescribePlayer(sandbox.Game().Account(bora)));
    const auto team = [](Data::ControlType side) {
        return BattleMgrBase::Instance->GetPlayerMgr(side)->loadout.deck.size();
    };
    EXPECT_EQ(team(Data::ControlType::Player), own.size() - 1);
    EXPECT_EQ(team(Data::ControlType::Enemy), 2u);
    AwaitResult();
    Agree();
}

TEST_F(ArenaJourney, GivingUpIsADefeat) {
    client->isQuick = true;
    Meet(1);
    Touch("ExitButton");
    Touch("Ok");
    client->See("Standing");
    Agree();
    EXPECT_EQ(CountOf(HttpProtocol::P_PVP_BATTLE_END), 1u);
    EXPECT_EQ(Account().arena.history.front().winLose, -1);
    EXPECT_FALSE(IsMarked());
}

TEST_F(ArenaJourney, WhoeverClosedTheGameInAFightHearsOfTheDefeat) {
    Meet(1);
    StartAgain();
    SeeLine("투기장 대전은 패배로");
    EXPECT_FALSE(IsMarked());
}

TEST_F(ArenaJourney, AWonFightWhoseAnswerIsLostIsNotToldAsADefeat) {
    Meet(1);
    const int wins = Account().arena.wins;
    // The standing is asked for first.
    sandbox.Web().SetChance(
        [asked = 0](const WebRequest& request) mutable -> std::optional<WebServer::Trouble> {
            if (request.path.find("game") == std::string::npos || asked++ == 0) return std::nullopt;
            return WebServer::Trouble{.kind = WebServer::Trouble::Drop};
        });
    dynamic_cast<Colosseum::CmBattleMgr&>(*BattleMgrBase::Instance).BattleEnd(true);
    client->Until("the end", [&] { return Account().arena.wins > wins; });
    sandbox.Web().SetChance(nullptr);
    StartAgain();
    client->Until("what the town says", [] { return !IsMarked(); });
    client->Pass(0.2);
    for (const Label* label : World::Current().FindAll<Label>())
        EXPECT_THAT(label->Text(), testing::Not(testing::HasSubstr("패배로 기록")));
}

TEST_F(ArenaJourney, AVictoryCountsForWhoeverClosesTheGameAtItsResult) {
    static constexpr int THREE_VICTORIES = 400003;
    const auto find = [](GameAccount& account) {
        return std::ranges::find(account.quests, THREE_VICTORIES, &QuestInfo::qidx);
    };
    sandbox.Game().Change(PacketGlobal::uuid, [&](GameAccount& account) {
        find(account)->process_cnt = 0;
        account.doneBefore[THREE_VICTORIES] = account.arena.wins;
    });
    Start("veteran");
    Return();
    Meet(1);
    Win();
    Agree();
    GameAccount account = Account();
    EXPECT_EQ(find(account)->process_cnt, 1);
}

TEST_F(ArenaJourney, NewGameFilesWaitForTheWayBack) {
    sandbox.Patch().ReplaceBundle("scene/battlebridge");
    Meet(1);
    Win();
    Touch("ResultOk");
    EXPECT_THAT(Answer(), testing::HasSubstr("데이터가 패치되었습니다."));
    client->See("TitleScene");
}

TEST_F(ArenaJourney, TheEndTakesAwayWhatWasOpen) {
    Meet(4);
    Touch("ExitButton");
    client->See("PopupOkCancel");
    BattleScreen::current->ShowBuffState(*BattleMgrBase::Instance->Side(Data::ControlType::Enemy)._Summoner);
    client->See("BattleBuffList");
    dynamic_cast<Colosseum::CmBattleMgr&>(*BattleMgrBase::Instance).BattleEndDraw();
    AwaitResult();
    EXPECT_FALSE(client->Sees("PopupOkCancel"));
    EXPECT_FALSE(client->Sees("BattleBuffList"));
    EXPECT_TRUE(client->Sees("ColosseumResult/Drawn"));
    EXPECT_EQ(Account().arena.history.front().winLose, 0);
    Agree();
}

TEST_F(ArenaJourney, ARefusedResultLeadsBackAndTheNextFightCounts) {
    sandbox.Game().RefuseNext(ERR_DB, 1, HttpProtocol::P_PVP_BATTLE_END);
    const int points = Account().arena.points;
    Meet(1);
    Answer();
    client->See("Standing");
    Agree();
    EXPECT_EQ(Account().arena.points, points);
    EXPECT_FALSE(IsMarked());
    Meet(1);
    AwaitResult();
    EXPECT_EQ(Account().arena.points, points - 10 + 20) << "the one without a result is lost";
}

}  // namespace
