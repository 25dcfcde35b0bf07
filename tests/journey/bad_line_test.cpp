// An evening on a phone's bad line, on a device without game files. What is needed but does not come is asked
// about, the place of anything else stays empty, and what was paid for is had. Nobody is thrown out.
#include "app/tour/battles.h"
#include "app/tour/newcomer.h"
#include "battle/around/entry.h"
#include "battle/around/zone_manager.h"
#include "battle/flow/stage/battle_modes.h"
#include "core/sleep/sleep_mode.h"
#include "data/model/user_data.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/web/http.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "screens/world/zone/zone_scene.h"
#include "tests/support/journey/journey.h"
#include "ui/items/list/item_list_view.h"
#include "ui/menu/doors.h"

namespace {

using Trouble = WebServer::Trouble;

constexpr const char *FILES = "/patch", *ALL = "";

struct Weather {
    const char* name;
    Trouble trouble;
};

class WithoutFiles : public JourneyTest {
protected:
    WithoutFiles() {
        packaged = folder.path / "nothing";
        LoadedBundles::Clear();  // a new process knows none
    }
    void StartAsVeteran() {
        sandbox.Game().Settle(SOURCE_DIR "/sandbox/players/veteran.json");
        Tour::UseDeviceOf("veteran", folder.path / "veteran");
        Start("veteran");
    }
    // Up to the team's last button.
    void Choose(const char* way) {
        for (const char* place : {"TownAdventure", "Chapters/0", "StageRow1", way}) Touch(place);
        client->See("BattleStart");
    }
};

class BadLine : public WithoutFiles, public testing::WithParamInterface<Weather> {
protected:
    ~BadLine() override {
        Http::longestSilence = PATIENCE;
        SleepMode::sleepTime = 0;
    }

    void Lose(const char* road = GetParam().trouble.path.c_str()) {
        Trouble trouble = GetParam().trouble;
        trouble.count = Trouble::ALWAYS;
        trouble.path = road;
        sandbox.Web().Expect(trouble);
        Http::longestSilence = 1;
    }
    void Mend() {
        sandbox.Web().ForgetTroubles();
        Http::longestSilence = PATIENCE;
    }

    bool IsAsked() const {
        return client->Sees("PopupOkCancel") &&
               TextOf("PopupOkCancel").find("재시도 하시겠습니까?") != std::string::npos;
    }
    void AwaitQuestion() {
        client->Until("a question", [&] { return client->Sees("PopupOk") || IsAsked(); });
        if (!IsAsked()) throw Player::Stuck("no question, but " + TextOf("PopupOk"));
    }
    // As often as the player wants it.
    void AskAgain() {
        for (const bool isBack : {false, true}) {
            AwaitQuestion();
            if (isBack) Mend();
            // What was on its way in silence may come by itself now.
            client->Touch("PopupOkCancel/Ok", 0, [&] { return !IsAsked(); });
            client->Pass(0.5);
        }
    }
    // The line is lost at this touch.
    void Need(const std::string& goal, const char* touch) {
        Lose();
        Touch(touch);
        AskAgain();
        client->See(goal);
        Agree();
    }
    void DoWithout(const std::string& object, const char* touch) {
        Lose(FILES);
        Touch(touch);
        client->Pass(5);
        client->Until("the end of all patience", [] { return !Http::IsAnyRunning(); });
        client->Pass(0.5);
        EXPECT_FALSE(client->Sees(object) || client->Sees("PopupOk") || client->Sees("PopupOkCancel"));
        Mend();
        client->See(object);
    }

public:
    void EnterTown() {
        TouchPrompt();
        SkipGifts();
        client->See("PopupOkCancel");
        Need("LobbyScene", "Cancel");
    }
    void LookAtCreature() {
        Touch("MenuButton");
        Touch("Pets");
        client->See("PetInfoMain");
        client->Pass(1);
        DoWithout("PetInfoMain/103012", "PetStrip/4");
        Touch("TopBack");
    }
    void ChangeWeapon() {
        Touch("MenuButton");
        Touch("Summoner");
        Touch("WEAPON");
        client->See("EquipmentPage");
        const auto& things = Data::UserData::Instance()._SummonerEquipItemList;
        const auto staff =
            std::ranges::find_if(things, [](const auto& entry) { return entry.second->sidx == 30201001; });
        const auto* list = World::Current().FindObject("EquipmentPage")->GetBelow<ItemListView>();
        list->GetItemPortraitInfo(staff->first)->ShowTooltip();
        Touch("ItemAct");
        DoWithout("SummonerInfoMain/Summoner/30201001", "Exchange");
        Touch("TopBack");
    }
    void WalkPath() {
        Choose("StageField");
        Need("FieldInterface", "BattleStart");
    }
    // Somebody has joined the team whose model is not there yet.
    void SpendNightOnAuto() {
        constexpr double LONGEST = 1200;
        sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
            std::ranges::find(account.pets, 28, &P_PET_LIST_INFO::idx)->sidx = 111011;
        });
        HttpManager::SendPost(P_PET_LIST(), LoadingOption::None);
        Agree();
        ZoneManager::Instance().captureOption = CaptureOption::False;
        Touch("AutoButton");
        client->staysAwake = false;
        SleepMode::sleepTime = 1;
        client->Until("sleep", [] { return SleepMode::isSleepMode; });
        Lose();
        client->Frame();
        ZoneManager::Instance().monsters[0]->SetWorldPosition(ZoneScene::current->GetSummonerPos());
        AwaitQuestion();
        client->Pass(30);
        EXPECT_TRUE(IsAsked());
        Mend();
        client->Until(
            "the end of a fight", [&] { return CountOf(HttpProtocol::P_GAME_BATTLE_END) > 0; }, LONGEST);
        EXPECT_FALSE(IsAsked());
        SleepMode::sleepTime = 0;
        SleepMode::current->OnClickExitSleep();
        client->staysAwake = true;
        ResMgr::LoadLobby();
        client->See("LobbyScene");
        Agree();
    }
    void Fight() {
        const size_t fights = CountOf(HttpProtocol::P_GAME_BATTLE_END);
        const int points = Account().user.action_point;
        Choose("StageChallenge");
        Need("BattleUIPanel", "BattleStart");
        const auto price = PriceOf(*BattleModeRule::Of(comingBattle.battleMode), comingBattle.stageIdx);
        Tour::EndFight(*client);
        Tour::LeaveFight(*client);
        client->See("LobbyScene");
        Agree();
        EXPECT_EQ(CountOf(HttpProtocol::P_GAME_BATTLE_END), fights + 1);
        EXPECT_EQ(Account().user.action_point, points - price.value().points);
    }
    void FightInArena() {
        constexpr double LONGEST = 1200;
        const int tickets = Account().user.pvp_ticket;
        Doors::Enter("ColosseumMain");
        client->See("Standing");
        Agree();
        Touch("Rivals/0/Fight");
        client->See("BattleStart");
        Need("ColosseumUIPanel", "BattleStart");
        client->Until("the result", [&] { return client->Sees("ColosseumResult"); }, LONGEST);
        Agree();
        EXPECT_EQ(Account().user.pvp_ticket, tickets - 1);
    }
    void Restart() {
        Lose();
        ResMgr::LoadInit();
        for (const bool isBack : {false, true}) {
            client->See("Retry");
            if (isBack) Mend();
            Touch("Retry");
            client->Pass(0.5);
        }
        client->See("TitleScene");
    }
    void DownloadAll() {
        TouchPrompt();
        Http::longestSilence = 1;  // also of what is on its way when the line is lost
        Touch("PopupOkCancel/Ok");
        client->See("AllDownloadScene");
        Lose();
        AskAgain();
        client->See("LobbyScene");
        Agree();
    }

private:
    static inline const long PATIENCE = Http::longestSilence;
};

TEST_P(BadLine, TakesNothingFromAnEvening) {
    constexpr struct {
        const char* name;
        void (BadLine::*play)();
    } MOMENTS[] = {
        {"the way into town", &BadLine::EnterTown},       {"a creature looked at", &BadLine::LookAtCreature},
        {"a weapon changed", &BadLine::ChangeWeapon},     {"a path", &BadLine::WalkPath},
        {"a night on Auto", &BadLine::SpendNightOnAuto},  {"a paid fight", &BadLine::Fight},
        {"a match in the arena", &BadLine::FightInArena}, {"a restart", &BadLine::Restart},
        {"the full download", &BadLine::DownloadAll},
    };
    StartAsVeteran();
    Tour::FightFast();
    for (const auto& [name, play] : MOMENTS) {
        SCOPED_TRACE(name);
        try {
            (this->*play)();
        } catch (const Player::Stuck& stuck) {
            FAIL() << stuck.what();
        }
    }
}

TEST_P(BadLine, LeavesNobodyOnTheFirstMeadow) {
    Start();
    SignInAsGuest();
    Create("Harin");
    SkipGifts();
    const auto lose = [&](const char*, const char* picture, double) {
        if (picture == std::string("first-download")) Lose(FILES);
    };
    Tour::PlayFirstEvening(*client, lose, [](const char*, const char*) {});
    AskAgain();
    client->See("LobbyScene");
    Agree();
}

// It takes longer, and that is all.
TEST_F(WithoutFiles, OnASlowLineNobodyIsAsked) {
    StartAsVeteran();
    TouchPrompt();
    SkipGifts();
    client->See("PopupOkCancel");
    sandbox.Web().Expect(
        {.kind = Trouble::Delay, .count = Trouble::ALWAYS, .seconds = 0.05f, .bytes = 2 << 20});
    Touch("Cancel");
    client->See("LobbyScene");
    Choose("StageField");
    client->eachFrame = [&] { EXPECT_FALSE(client->Sees("PopupOkCancel") || client->Sees("PopupOk")); };
    Touch("BattleStart");
    client->See("FieldInterface");
    client->eachFrame = {};
}

const Weather WEATHERS[] = {
    {"LostFiles", {.kind = Trouble::Drop, .path = FILES}},
    {"SilentFiles", {.kind = Trouble::Silence, .path = FILES}},
    {"AHotelsPage", {.kind = Trouble::Refuse, .status = 200, .path = FILES}},
    {"NoNetwork", {.kind = Trouble::Refuse, .path = ALL}},
};

INSTANTIATE_TEST_SUITE_P(With, BadLine, testing::ValuesIn(WEATHERS),
                         [](const auto& weather) { return weather.param.name; });

}  // namespace
