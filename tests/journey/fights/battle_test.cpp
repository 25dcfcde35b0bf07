// From the lobby through a battle and back.
#include "app/tour/battles.h"
#include "battle/around/entry.h"
#include "battle/flow/stage/battle_modes.h"
#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/battle/coming_battle.h"
#include "data/model/pets/experience.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "engine/draw/screen.h"
#include "engine/text/format.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "screens/battlescene/stage/battle_camera.h"
#include "tests/support/journey/journey.h"
#include "ui/pets/pet_portrait.h"

using testing::HasSubstr;

namespace {

// Plays battles as a player would, by touching named widgets through the client, and then compares
// three sides: what the screen shows, what the client holds in GlobalData, and what the sandbox's
// game server holds or was asked. Fight() leads from the lobby into a challenge and Leave() back
// out of it. A refusal by the server is armed with RefuseNext before the touch that sends the
// request it is meant for.
class BattleJourney : public JourneyTest {
protected:
    BattleJourney() { StartAs("veteran"); }

    // A challenge; the summoner plays it without help.
    void Fight() {
        Tour::SetOut(*client, {"Chapters/0", "StageRow1", "StageChallenge"});
        client->See("AutoButton");
        // The button is touched when the fight is not automatic yet; a touch in the other case
        // would switch the help off, and nobody would win.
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

    Data::GlobalData& global = *Data::GlobalData::Instance();
    const int points = global.actionCoin;
    // The client's own copy is emptied, not the server's, so the retry has to fail before a
    // request is sent; the count of starts below relies on that.
    global.actionCoin = 0;
    Touch("RetryBattle");
    EXPECT_THAT(Answer(), HasSubstr("행동력 부족"));
    global.actionCoin = points;  // a dish has helped
    sandbox.Game().RefuseNext(ERR_DB, 1, P_GAME_BATTLE_START);
    const auto price = PriceOf(*BattleModeRule::Of(comingBattle.battleMode), comingBattle.stageIdx);
    // The bracket pins the start of the number: a price of 5 is not found in a text that ends in
    // "]15".
    EXPECT_THAT(TextOf("RetryBattle"), HasSubstr("]" + std::to_string(price.value().points)));
    Touch("RetryBattle");
    EXPECT_THAT(Answer(), HasSubstr("[" + std::to_string(ERR_DB) + "]"));
    EXPECT_FALSE(comingBattle.isRestartBattle);
    Touch("RetryBattle");
    client->Until("the battle anew", [&] { return !client->Sees("BattleWin"); });
    // One start by Fight(), one that the server refused and one that succeeded make three; the
    // touch without points sent none.
    EXPECT_EQ(CountOf(P_GAME_BATTLE_START), 3u);
    Leave();
    EXPECT_EQ(CountOf(P_GAME_BATTLE_END), 1u) << "nothing is paid for a battle that was left";
}

TEST_F(BattleJourney, NewLevelsAreToldAsTheyAre) {
    constexpr int GAINED = 3;
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
        for (P_PET_LIST_INFO& pet : account.pets) {
            // A pet of level 10 gets the row of level 12 and one point less than level 13 asks
            // for. The smallest gain of the battle then lifts it by three levels at once, while
            // its stored level still says 10.
            const auto row = FindRow(DataManager::Instance()._ExpTable, &JsonData::ExpTable::exptable,
                                     pet.lv + GAINED - 1);
            pet.exp = AccExp(*row, pet.grade) + NeedExp(*row, pet.grade) - 1;
        }
    });
    // The change was made at the server; asking for the list again brings it to the client before
    // the fight.
    HttpManager::SendPost(P_PET_LIST(), LoadingOption::None);
    Agree();
    Fight();
    client->See("LevelUps");
    client->Pass(2);  // the levels run through to the last one
    Agree();
    const PetData& pet = *World::Current().FindObject("LevelUps")->GetBelow<PetPortrait>()->PetData;
    const std::vector<P_PET_LIST_INFO> pets = Account().pets;
    // The server's level after the battle is the measure, so the older level in the letter is this
    // one less GAINED. The list has a name because the iterator found in it is dereferenced.
    const int level = std::ranges::find(pets, pet.uid(), &P_PET_LIST_INFO::idx)->lv;
    std::string letter = Format("{0}|Lv.{1}|Lv.{2}|({3}▲)|", pet.GetName(), level - GAINED, level, GAINED);
    const PetBasicState before = pet.GetBasicState(level - GAINED), after = pet.GetBasicState(level);
    // The values are searched for as one unbroken string, so their order here is part of what is
    // tested.
    for (const auto& [name, stat] : {std::pair("힘", &PetBasicState::STR),
                                     {"지능", &PetBasicState::ITL},
                                     {"체력", &PetBasicState::CON},
                                     {"민첩성", &PetBasicState::AGI},
                                     {"방어력", &PetBasicState::DEF}}) {
        // Each value is rounded before the difference is taken: 10.4 and 12.6 become 10, 13 and a
        // gain of 3, although the unrounded gain of 2.2 would give 2.
        const auto points = [&](const PetBasicState& stats) {
            return static_cast<int>(
                std::lround(static_cast<float>(stats.*stat) / Data::GlobalData::STAT_SCALE));
        };
        letter += Format("{0}|{1}|({2}▲)|{3}|", points(before), points(after), points(after) - points(before),
                         DisplayText(name));
    }
    EXPECT_THAT(TextOf("LevelUps"), HasSubstr(letter));
}

TEST_F(BattleJourney, ARefusedResultLeadsHome) {
    sandbox.Game().RefuseNext(ERR_DB, 1, HttpProtocol::P_GAME_BATTLE_END);
    const int64_t gold = Gold();
    Fight();
    Answer();
    client->See("LobbyScene");
    Agree();
    EXPECT_EQ(Gold(), gold);
    // The refusal was meant for one result, so a second fight has to end in the usual way.
    Fight();
    client->See("BattleWin");
}

// On a field, where young monsters are met.
TEST_F(BattleJourney, AYoungMonsterIsFedAndThenCaptured) {
    const Data::PetMap& pets = Data::UserData::Instance()._PetList;
    const size_t before = pets.size();
    // Each round feeds once. If the first monster runs away and the second is caught, the loop
    // ends with meals at 2 and two feedings sent.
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
    // The touch on SideViewButton left the camera alone during the question, but the choice was
    // kept and has to hold on the next board.
    const bool isSide = Data::GlobalData::Instance()->appData.sideView;
    const CameraOption* view =
        BattleCamera::current->GetCameraPos(isSide ? CameraPositon::Side : CameraPositon::Back);
    EXPECT_GT(glm::dot(BattleCamera::current->Owner().Rotation(), view->Owner().Rotation()), 0.999f)
        << "from where the player has chosen to look";
}

}  // namespace
