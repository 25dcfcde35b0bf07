// From the lobby through a battle and back.
#include "app/tour/battles.h"
#include "core/global/global_data.h"
#include "data/battle/coming_battle.h"
#include "data/model/user_data.h"
#include "engine/draw/screen.h"
#include "screens/battlescene/stage/battle_camera.h"
#include "screens/battlescene/stage/battle_map.h"
#include "tests/support/journey/journey.h"

using testing::HasSubstr;

namespace {

class BattleJourney : public JourneyTest {
protected:
    BattleJourney() { StartAs("veteran"); }

    // A challenge; the summoner plays it without help.
    void Fight() {
        Tour::SetOut(*client, {"Chapters/0", "StageRow1", "StageChallenge"});
        client->See("AutoButton");
        if (!Data::GlobalData::Instance()->appData.battleAuto) Touch("AutoButton");
    }
    void Leave() {
        Touch("ExitButton");
        Touch("Ok");
        client->See("LobbyScene");
        Agree();
    }
    static int64_t Gold() { return Data::GlobalData::Instance()->gold; }
};

TEST_F(BattleJourney, AWinIsPaidOnceAndCanBeRepeatedWhenTheServerAgrees) {
    using enum HttpProtocol;
    const int64_t gold = Gold();
    Fight();
    Touch("BookButton");  // the fight goes on meanwhile
    Touch("BookPanel/Close");
    client->See("BattleWin");
    Agree();
    EXPECT_GT(Gold(), gold);
    EXPECT_EQ(CountOf(P_GAME_BATTLE_END), 1u);

    sandbox.Game().RefuseNext(ERR_DB, 1, P_GAME_BATTLE_START);
    Touch("RetryBattle");
    EXPECT_THAT(Answer(), HasSubstr("[" + std::to_string(ERR_DB) + "]"));
    EXPECT_FALSE(comingBattle.isRestartBattle);
    Touch("RetryBattle");
    client->Until("the battle anew", [&] { return !client->Sees("BattleWin"); });
    EXPECT_EQ(CountOf(P_GAME_BATTLE_START), 3u);
    Leave();
    EXPECT_EQ(CountOf(P_GAME_BATTLE_END), 1u) << "nothing is paid for a battle that was left";
}

TEST_F(BattleJourney, ARefusedResultLeadsHome) {
    sandbox.Game().RefuseNext(ERR_DB, 1, HttpProtocol::P_GAME_BATTLE_END);
    const int64_t gold = Gold();
    Fight();
    Answer();
    client->See("LobbyScene");
    Agree();
    EXPECT_EQ(Gold(), gold);
    Fight();
    client->See("BattleWin");
}

// On a field, where young monsters are met.
TEST_F(BattleJourney, AYoungMonsterIsFedAndThenCaptured) {
    const Data::PetMap& pets = Data::UserData::Instance()._PetList;
    const size_t before = pets.size();
    for (size_t meals = 1; pets.size() == before; ++meals) {  // some run away
        Tour::MeetYoungMonster(*client);
        // The finger was meant for the fight.
        client->Tap(Player::PlaceOf(*World::Current().FindObject("LetGoButton")) / Screen::UNITS_PER_PIXEL);
        client->Pass(0.1);
        ASSERT_TRUE(client->Sees("LetGoButton"));
        const Vec3 fromCloseBy = BattleCamera::current->Owner().WorldPosition();
        Touch("SideViewButton");
        client->Pass(0.6);
        EXPECT_EQ(BattleCamera::current->Owner().WorldPosition(), fromCloseBy);
        Touch("FeedButton");
        Touch("FeedOk");  // the dish that is proposed
        client->Until("its turn", [&] { return !client->Sees("CaptureButton"); });
        while (!client->Sees("BattleWin")) {
            if (client->Sees("CaptureButton")) Touch("CaptureButton");
            client->Pass(0.5);
        }
        EXPECT_EQ(CountOf(HttpProtocol::P_ITEM_GIVE_FOOD), meals);
        Agree();
    }
    if (client->Sees("LevelUps")) Touch("LevelUps/Close");
    client->See("Goods/PetPortrait");  // the find of the battle
    EXPECT_FALSE(client->Sees("NothingFound"));

    Tour::LeaveFight(*client);
    client->See("BattleUIPanel");  // the next monsters, on the same board
    client->Pass(1);
    const Vec3 middle = World::Current().Find<BattleMap>()->GetCenterPos()->WorldPosition();
    const bool isSide = Data::GlobalData::Instance()->appData.sideView;
    const CameraOption* view =
        BattleCamera::current->GetCameraPos(isSide ? CameraPositon::Side : CameraPositon::Back);
    EXPECT_LT(glm::distance(BattleCamera::current->Owner().WorldPosition(), middle + view->offset), 1)
        << "from where the player has chosen to look";
}

}  // namespace
