// Battles and the arena.
#include "battle/around/battle_reward.h"
#include "battle/around/team.h"
#include "battle/around/zone_manager.h"
#include "battle/flow/arena/cm_battle_mgr.h"
#include "battle/ground/battle_screen.h"
#include "core/files/file_save_load.h"
#include "data/battle/defeat_help.h"
#include "data/model/pets/attack_power.h"
#include "data/model/pets/experience.h"
#include "data/tables/rows/config.h"
#include "engine/files/files.h"
#include "engine/number.h"
#include "signals/battle.h"
#include "tests/support/journey/model_journey.h"

using testing::HasSubstr;

namespace {

// Poses as the field screen for as long as it lives: the constructor enters it in current and the
// destructor takes it out, so a test needs one in scope before it starts a battle. It plays
// nothing and just counts how often a battle was begun.
struct Map : FieldScreen {
    Map() { current = this; }
    ~Map() override { current = nullptr; }
    void StartBattle() override { ++battles; }
    void ActiveField() override {}
    int battles = 0;
};

// The same start request leads to two places. With isRestartBattle unset the field screen begins
// the battle. With it set the count stays at 1, the result panel gets its signal instead, and the
// flag is used up so that the next start is an ordinary one.
TEST_F(Journey, ABattleOpensWhereItIsFought) {
    Enter();
    const Map map;
    comingBattle.battleMode = BattleMode::CaptureBoss;
    Ask(P_GAME_BATTLE_START{1101, BattleType::Gate});
    EXPECT_EQ(map.battles, 1);
    comingBattle.isRestartBattle = true;
    Ask(P_GAME_BATTLE_START{1101, BattleType::Gate});
    EXPECT_EQ(map.battles, 1) << "the result panel begins again";
    EXPECT_TRUE(BattleResultPanelSignals::processRestartBattle.Take());
    EXPECT_FALSE(comingBattle.isRestartBattle);

    // The key is one too high at first, so the server has to turn the report down although
    // everything else in it fits. The same report passes once it carries the key of the running
    // battle.
    P_GAME_BATTLE_END end{.stageIdx = 1101,
                          .battleID = 11010,
                          .battleMode = BattleType::Gate,
                          .battlePets = {{wolf, WOLF, 0}},
                          .killMonster = {{300001, 1}},
                          .battleKey = global.battlekey + 1};
    Refused(end);
    end.battleKey = global.battlekey;
    Send(end);
    User().clearStageIdx = 1101;  // noted by the battle itself
    Send(P_GAME_BATTLE_START{1101, BattleType::Capture});
    end.battleMode = BattleType::Capture;
    // Another battle has been started since the last report, so the key is read again instead of
    // being reused.
    end.battleKey = global.battlekey;
    end.capturePetSidx = 106011;
    Ask(end);
    EXPECT_EQ(User()._PetList.size(), 2u) << "the captured one joined";
}

// The clock passes midnight between the start and the end of a daily battle, while the bag is
// already full. The clear noted on the day before must not count for the new day, and the client
// must end up with as many mails as the server holds.
TEST_F(Journey, AVisitFromYesterdayLeavesTodaysOpenAndAFullBagBringsMail) {
    constexpr int CHORE = 101;
    Own(20610042, 9);
    player.Change([](GameAccount& account) {
        SummonerEquipItem spare = account.bag.equip.front();
        // Fills the bag up to 300 pieces with copies of the first one. The copies must not count
        // as worn, hence isEquip = 0, and each takes a fresh number from lastIdx, because pieces
        // are told apart by idx.
        for (spare.isEquip = 0; account.bag.equip.size() < 300; account.bag.equip.push_back(spare))
            spare.idx = ++account.lastIdx;
    });
    Enter();
    comingBattle.battleMode = BattleMode::DailyStage;
    Send(P_GAME_BATTLE_START{CHORE, BattleType::DailyStage});
    User().dailyStageClearList = {CHORE};  // noted by the battle itself
    // 86400 seconds are one whole day, so the start lies on one date and the end on the next,
    // whatever the hour is.
    sandbox.Game().MoveClock(86400);
    // Adds a mail behind the client's back by doubling the first one. The two counts can then
    // agree at the end only if the client has fetched its mails again.
    player.Change([](GameAccount& account) { account.mails.push_back(account.mails.front()); });
    Send(P_GAME_BATTLE_END{
        .stageIdx = CHORE, .battleMode = BattleType::DailyStage, .battleKey = global.battlekey});
    EXPECT_TRUE(User().dailyStageClearList.empty());
    EXPECT_EQ(User()._MailList.size(), player.Account().mails.size());
}

// The servers as a program of their own: they have nothing that the client has loaded.
class Servers {
public:
    // With a copy of these accounts.
    explicit Servers(const std::filesystem::path& accounts) {
        // The copy lies inside the folder that is being read, so the loop may meet it as well. It
        // has no .json extension and is passed over, like everything else that is not an account
        // file.
        const std::filesystem::path own = accounts / "of-the-program";
        std::filesystem::create_directories(own);
        for (const auto& file : std::filesystem::directory_iterator(accounts))
            if (file.path().extension() == ".json") std::filesystem::copy(file, own);
        // popen does not tell the process number. The shell therefore prints its own with $$ and
        // then becomes the server through exec, which keeps the number. Without exec the signal in
        // the destructor would reach the shell and not the server.
        const std::string command =
            "echo $$; exec ./wildhollow-sandbox --port 0 --strangers 0 --accounts " + own.string();
        output_ = popen(command.c_str(), "r");
        process_ = std::stoi(Line());
        // The address is whatever follows the last blank of the second line. A line without a
        // blank is taken whole, since npos + 1 wraps round to 0. The two lines must be read in
        // this order, number first.
        const std::string told = Line();
        address = told.substr(told.rfind(' ') + 1);
    }
    // The signal has to come before pclose, which waits for the process to end and would otherwise
    // hang on a server that goes on running.
    ~Servers() {
        kill(process_, SIGTERM);
        pclose(output_);
    }
    // A copy would signal and close the same process a second time when it is destroyed.
    Servers(const Servers&) = delete;
    Servers& operator=(const Servers&) = delete;

    std::string address;

private:
    // Reads one line without its newline and blocks until it is there. At the end of the output it
    // returns what it has, possibly nothing, and std::stoi in the constructor then throws. The
    // letter is an int so that EOF stays distinct from every character.
    std::string Line() {
        std::string line;
        for (int letter; (letter = std::fgetc(output_)) != EOF && letter != '\n';)
            line += static_cast<char>(letter);
        return line;
    }
    FILE* output_ = nullptr;
    pid_t process_ = 0;
};

// Client and server each work out the power of the team, and the help after a defeat depends on
// it. The servers run as a separate process here, so they cannot borrow tables that the client has
// loaded. The experience they grant is compared with what the client's own power would give.
TEST_F(Journey, AfterADefeatTheServersReckonWithThePowerThatTheClientShows) {
    constexpr int STAGE = 1203, LEVEL = 11, MONSTERS = 5, WORTH = 150;
    const int64_t talisman = OwnPetEquipment(32101001, 0);
    player.Change([&](GameAccount& account) {
        account.user.stage = 1202;
        account.user.action_point = 100;
        account.defeats = 1;
        P_PET_LIST_INFO& pet = account.pets.front();
        pet.lv = LEVEL;
        // The total experience is set together with the level, so that the two agree when either
        // side derives one from the other.
        pet.exp = AccExp(*SampleTables()._ExpTable->exptable.Get(LEVEL), pet.grade);
        // The talisman is tied to the pet by pidx. Both names are references into the account, so
        // what the loop below adds to the piece is what gets saved.
        PetEquipItem& piece = account.bag.pet_item.back();
        piece.idx = talisman;
        piece.pidx = pet.idx;
        // Works out the help anew at each call, because piece is captured by reference and grows
        // by 5000 per round. The loop ends as soon as the help falls below its full value of 1.
        auto help = [&] {  // more than the smith ever made: one friend stands for a team
            const int power = ToInt(AttackPower(SampleTables(), pet, {piece}));
            return HelpAfterDefeat(SampleTables(), STAGE, {.defeats = 1, .power = power, .level = LEVEL});
        };
        while (help() == 1) piece.main1_value += 5000;
    });
    Enter();
    const BeatenTeam team{
        .defeats = 1, .power = ToInt(User().GetPetData(wolf)->GetAttackPower()), .level = LEVEL};
    const double help = HelpAfterDefeat(SampleTables(), STAGE, team);
    // At either end of the range a different power could give the same help, and the comparison
    // below would pass without proving anything.
    ASSERT_TRUE(0 < help && help < 1) << "so that more or less power shows: " << team.power;

    // The accounts are copied in the constructor, so this has to come after the changes above. The
    // player must then sign in again, as the new process knows of no earlier session.
    const Servers servers(folder.path);
    player.servers = servers.address;
    player.SignIn();
    // This answer comes straight from the other servers, so the key is taken from it and not from
    // global.battlekey.
    const int key =
        player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{STAGE, BattleType::Capture}).battle_key;
    const P_GAME_BATTLE_END end{.stageIdx = STAGE,
                                .battleMode = BattleType::Capture,
                                .battlePets = {{wolf, WOLF, 0}},
                                .battleKey = key};
    // Help works as an exponent: 0 leaves the experience as it is and 1 would double it. With 0.5,
    // 100 * 2^0.5 is cut to 141, one monster brings 150 * 141 / 100 = 211, and five bring 1055.
    // The cuts must fall in this order, per monster and before the multiplication by five, or the
    // totals drift apart.
    EXPECT_EQ(player.Ask<P_GAME_BATTLE_END_RESULT>(end).total_exp,
              MONSTERS * (WORTH * static_cast<int>(100 * std::exp2(help)) / 100));
}

// Prepares an account for repeated wins. The progress and the large store of action points are set
// in the constructor, before a test calls Enter, so that the client loads them with everything
// else and dozens of fights in a row can be paid for.
class Victory : public Journey {
protected:
    Victory() {
        player.Change([](GameAccount& account) {
            account.user.stage = 3202;
            account.user.action_point = 2000;
        });
    }
    // Fights on the field of a late stage, and wins against so many.
    BattleReward Win(size_t monsters) {
        // The reward does not come back from Ask but through the popup signal, which fills this
        // local. If no popup is raised, the caller gets an empty reward.
        BattleReward shown;
        BattleMapMainSignals::ShowBattleEndPopup.Add([&](const BattleReward& reward) { shown = reward; });
        Ask(P_GAME_BATTLE_START{3203, BattleType::Capture});
        // Round brackets make a list of that many equal entries, so Win(3) reports three times
        // {300006, 40}. The key is the one that the start just before it has set.
        Ask(P_GAME_BATTLE_END{.stageIdx = 3203,
                              .battleID = 32031,
                              .battleMode = BattleType::Capture,
                              .battlePets = {{wolf, WOLF, 0}},
                              .killMonster = std::vector<KillMonster>(monsters, {300006, 40}),
                              .battleKey = global.battlekey});
        // The handler refers to a local of this call, so it must be gone before the return. A
        // later battle would otherwise write to a dead variable.
        BattleMapMainSignals::ShowBattleEndPopup.Clear();
        return shown;
    }
};

TEST_F(Victory, BringsLevelsMoneyAndGoods) {
    Enter();
    const int64_t gold = global.gold;
    // Levels are noted before the battle because the popup is checked from both ends: curLevel
    // must match these, and nowLevel must match what the player data says afterwards.
    const int level = User().summonerData->level, petLevel = User().GetPetData(wolf)->level();
    const BattleReward reward = Win(3);
    EXPECT_EQ(global.gold, gold + reward.gold);
    ASSERT_EQ(reward.pets.size(), 1u);
    EXPECT_EQ(reward.summoner.info.curLevel, level);
    EXPECT_EQ(reward.pets[0].info.curLevel, petLevel);
    EXPECT_GT(reward.pets[0].info.nLevelUpCount, 1);
    EXPECT_EQ(User().summonerData->level, reward.summoner.info.nowLevel);
    EXPECT_EQ(User().GetPetData(wolf)->level(), reward.pets[0].info.nowLevel);
    EXPECT_FALSE(reward.items.empty());
}

// Finds are sold or donated right after a win, so the number of owned pieces must not move. When
// the server refuses the donation, the pieces have to stay in the bag and the player has to be
// told.
TEST_F(Victory, UnwantedEquipmentIsSoldAtOnceAndKeptWhenThatIsRefused) {
    Offer(200004);
    Enter();
    Data::AppData& wishes = global.appData;
    wishes.activeAutoSell = wishes.activeSummonerEquip = wishes.activePetEquip = true;
    // Tier and grade are set so high that the finds of this stage fall under the rule. A piece
    // above the limits would be kept and upset the count.
    wishes.autoSellTier = 99;
    wishes.autoSellGrade = Data::Grade::MYTHOLOGY;
    auto owned = [] { return User()._SummonerEquipItemList.size() + User()._PetEquipItemList.size(); };
    const size_t before = owned();
    const int donated = Progress(200004);
    for (const Data::AutoSellType type : {Data::AutoSellType::SELL, Data::AutoSellType::DONATE}) {
        wishes.autoSellType = type;
        bool isTold = false;
        // A single win may bring no equipment, so thirty are fought and one report of the right
        // kind is enough. The |= still evaluates Win in each round, even after isTold has become
        // true.
        for (int i = 0; i < 30; ++i) isTold |= Win(1).disposal == type;
        EXPECT_TRUE(isTold) << "else it looks as if nothing had been found";
        EXPECT_EQ(owned(), before);
        EXPECT_EQ(Shown(), "");
        EXPECT_FALSE(BattleWinPopupSignals::areFindsKept.Take());
    }
    EXPECT_EQ(Progress(200004), donated) << "the player has not given anything away";
    // The loop above ended with DONATE, so that wish is still active and the refusal strikes the
    // request it leads to. With SELL as the last entry nothing would be refused here.
    sandbox.Game().RefuseNext(ERR_DB, 20, HttpProtocol::P_ITEM_CONTRIBUTE_GUILD);
    // Stops at the first win that leaves something in the bag. Sixty tries are the limit, so that
    // a failure ends the loop too.
    for (int i = 0; i < 60 && owned() == before; ++i) Win(1);
    EXPECT_GT(owned(), before);
    EXPECT_TRUE(BattleWinPopupSignals::areFindsKept.Take()) << "else it is told as donated";
}

TEST_F(Journey, ArenaFightsMoveTheStanding) {
    Enter();
    auto& arena = Colosseum::ColosseumManager::Instance();
    Ask(P_PVP_TARGET_LIST());
    // A reference, not a copy: further down it shows the list being used up by a battle and filled
    // again after it. The iterator to the bot, in contrast, may be used only until the list
    // changes.
    const auto& targets = arena.colosseumTargets.list;
    ASSERT_EQ(targets.size(), 5u);
    EXPECT_TRUE(std::ranges::is_sorted(targets, std::greater(), &ColosseumRankList::ep_score));
    const auto bot = std::ranges::find_if(targets, [](const auto& row) { return row.info.bot_sidx > 0; });
    ASSERT_NE(bot, targets.end());
    arena.InitColosseumUserDataFromBot(*bot);
    ASSERT_NE(arena.enemyData, nullptr);
    EXPECT_FALSE(arena.enemyData->petList.empty());
    EXPECT_NE(arena.enemyData->equipItem[0]->idx, 0) << "a weapon";

    arena.target_cidx = 501;
    Ask(P_PVP_INFO{501});  // goes on to the battle by itself
    EXPECT_EQ(arena.enemyData->userName, arena.enemyData->summoner->name);
    EXPECT_EQ(Decks::Filled(arena.enemyData->battleDeck).size(), arena.enemyData->petList.size());
    EXPECT_EQ(global.pvpTicket, 9);
    EXPECT_TRUE(targets.empty()) << "used up";

    // The popup tells the points that the battle led to. They are kept here and compared with the
    // standing that the server reports afterwards.
    int league = 0;
    ColosseumMapMainSignals::ShowBattleEndPopup.Add([&](const auto& result) { league = result.nextLp; });
    Ask(P_PVP_BATTLE_END{501, 1});
    EXPECT_EQ(targets.size(), 5u);
    Ask(P_PVP_MYRANK());
    EXPECT_EQ(arena.playerLp, league);
    EXPECT_EQ(Progress(400003), 1) << "a victory";
    // The battle is already settled, so a second report of the same victory must bring nothing.
    Refused(P_PVP_BATTLE_END{501, 1});
    Ask(P_PVP_HISTORY());
    EXPECT_EQ(arena.colosseumHistoryList.size(), arena.colosseumHistoryListData.size());
    Ask(P_PVP_RANK_LIST());
    EXPECT_EQ(arena.colosseumRankList.size(), 10u);

    Ask(P_PVP_TARGET_REFRESH{1});
    EXPECT_GT(User()._TargetRefreshTime, global.GetServerTime());
    // Wiped so that the next check proves something: the time can lie in the future again only if
    // the answer has set it.
    User()._TargetRefreshTime = {};
    Ask(P_PVP_TARGET_TIME());
    EXPECT_GT(User()._TargetRefreshTime, global.GetServerTime());
    Ask(P_ITEM_PVP_TICKET_BUY());
    Ask(P_ITEM_PVP_TICKET_BUY_INFO());
    EXPECT_EQ(global.pvpTicketBuyCount, 1);
    Ask(P_REWARD_ARENA_INFO());
    EXPECT_EQ(ColosseumMainSignals::dayReward.Take(), 1);
    Ask(P_REWARD_ARENA{P_REWARD_ARENA::REWARD_TYPE::DAILY});
    EXPECT_FALSE(ColosseumMainSignals::arenaRewardList.Take()->empty());

    // Emptied in the client alone. The message has to come from the check in SendPvpStart, before
    // a battle is begun.
    global.pvpTicket = 0;
    arena.SendPvpStart();
    EXPECT_THAT(Shown(), HasSubstr("투기장 티켓이 부족합니다."));
}

// Notes whether the battle is left.
struct ArenaScreen final : BattleScreen {
    ArenaScreen() { current = this; }
    ~ArenaScreen() override { current = nullptr; }
    BattlePlaces Places() override { return {}; }
    void ShowWave(int) override {}
    void LeaveBattle() override { isLeft = true; }
    bool isLeft = false;
};

// A battle tells its outcome to the server once, whatever calls follow. In the second half the
// server refuses the report, and the player has to be led out of the battle with nothing added to
// the record.
TEST_F(Journey, AnArenaBattleEndsOnce) {
    TestPlayer rival(sandbox, "guest-2");
    rival.Begin("Dalrae");
    // Signing up the rival has made that account the one in use, and the requests below must count
    // for the first player again.
    player.Envelope(P_SERVER_TIME());  // back to the player
    Enter();
    ASSERT_TRUE(TakeTeam("capture", "deck1"));  // as the first attack does
    auto& arena = Colosseum::ColosseumManager::Instance();
    arena.target_cidx = rival.cidx;
    Ask(P_PVP_INFO{rival.cidx});
    EXPECT_EQ(arena.enemyData->userName, "Dalrae");

    auto& battle = Object::Make("Map").Add<Colosseum::CmBattleMgr>();
    battle.StartBattle();
    battle.BattleStart();
    battle.BattleEnd(true);
    // The victory is already on its way, so this defeat, the draw and the late start must all be
    // ignored. Should one get through, the tally of (1, 0, 0) or the state Win would no longer
    // hold.
    battle.BattleEnd(false);
    battle.BattleEndDraw();
    battle.BattleStart();
    Ask(P_PVP_MYRANK());
    EXPECT_EQ(battle.GetGameState(), GameState::Win);
    EXPECT_FALSE(battle.isSendBattleEndMyRank);
    const ArenaState kept = player.Account().arena;
    EXPECT_EQ(std::tuple(kept.wins, kept.losses, kept.draws), std::tuple(1, 0, 0));
    EXPECT_EQ(arena.playerLp, kept.points);

    // No ticket was paid for this one.
    battle.StartBattle();
    // The screen is made only for the battle that gets refused, since leaving it is what shows
    // that the refusal was handled.
    const ArenaScreen screen;
    battle.BattleEnd(false);
    Ask(P_PVP_MYRANK());
    EXPECT_THAT(Shown(), HasSubstr("[" + std::to_string(ERR_DB) + "]"));
    EXPECT_TRUE(screen.isLeft);
    EXPECT_EQ(player.Account().arena.losses, 0);
}

// Someone who looks at the list should not see opponents jump about when it is fetched again.
// Known ones keep their rows while their data is renewed, and a newcomer fills the gap of whoever
// left.
TEST_F(Journey, ArenaOpponentsStayInTheirRowsWithTheirPresentTeams) {
    auto& arena = Colosseum::ColosseumManager::Instance();
    auto offer = [&](std::vector<int64_t> cidxs, int level) {
        P_PVP_TARGET_LIST_RESULT answer{.rankList = std::vector<ColosseumRankList>()};
        for (const int64_t cidx : cidxs) {
            // Scores differ on purpose: 6 and above get 900, the first five 100. If the list were
            // simply sorted again, opponent 6 would move to the top instead of taking the row of
            // 3.
            answer.rankList->push_back({.cidx = cidx, .ep_score = cidx > 5 ? 900 : 100});
            answer.rankList->back().info.lv = level;
        }
        arena.SetTargetList(&answer);
        std::vector<int64_t> rows;
        for (const ColosseumRankList& each : arena.colosseumTargets.list) {
            EXPECT_EQ(each.info.lv, level);
            rows.push_back(each.cidx);
        }
        return rows;
    };
    std::vector<int64_t> rows = offer({1, 2, 3, 4, 5}, 10);
    // The order is turned round and the level raised nine times. The rows must stay the same while
    // the check inside offer sees the new level in each of them.
    for (int level = 11; level < 20; ++level) EXPECT_EQ(offer({5, 4, 3, 2, 1}, level), rows);
    std::ranges::replace(rows, 3, 6);
    EXPECT_EQ(offer({6, 1, 2, 4, 5}, 20), rows) << "whoever is new takes the free row";
    // Ten are offered, among them the five already shown. Those five keep their rows, and of the
    // newcomers 7 to 11 only one gets in, as the list stops at six.
    const std::vector<int64_t> many = offer({11, 10, 9, 8, 7, 6, 5, 4, 2, 1}, 21);
    EXPECT_EQ(std::vector(many.begin(), many.begin() + 5), rows);
    EXPECT_EQ(many.size(), 6u);
}

TEST_F(Journey, ArenaOpponentsAreKeptOnTheDevice) {
    Enter();
    // These characters mean something in paths or are not allowed in file names everywhere, so the
    // list is found again only if the name is built to cope with them.
    global.lastUUID.uuid = "../x:%";
    Ask(P_PVP_TARGET_LIST());
    // Fetches the manager at each call, because Delete throws the instance away and a kept
    // reference would dangle. For the same reason the offered list below is copied.
    auto arena = [] { return Colosseum::ColosseumManager::Shared(); };
    const std::vector<ColosseumRankList> offered = arena()->colosseumTargets.list;
    Colosseum::ColosseumManager::Delete();
    arena()->Init();
    EXPECT_EQ(WriteJson(arena()->colosseumTargets.list), WriteJson(offered));

    const std::string file =
        Data::PlayerFileName(global.currentServerName, global.lastUUID.uuid, "colosseum_target");
    const std::string good = WriteJson(offered[0]);
    std::string many = good;
    for (int i = 0; i < 8; ++i) many += "," + good;
    // Each text is paired with the number of opponents that should survive it. In the first, null,
    // 5, the empty object and the one with a text as its cidx drop out, which leaves the good one.
    // The second holds nine good entries and is cut to six. The rest yield an empty list, even the
    // last, which is not complete JSON.
    const std::pair<std::string, size_t> files[] = {
        {R"({"list": [null, 5, {}, {"cidx": "x"}, )" + good + "]}", 1},
        {R"({"list": [)" + many + "]}", 6},
        {R"({"list": null})", 0},
        {"{}", 0},
        {"[", 0}};
    for (const auto& [text, count] : files) {
        ASSERT_TRUE(FileSaveLoad::SaveText(text, file, true)) << file;
        Colosseum::ColosseumManager::Delete();
        arena()->Init();
        EXPECT_EQ(arena()->colosseumTargets.list.size(), count) << text.substr(0, 60);
    }
}

}  // namespace
