/*
 * Checks how much experience a won battle gives, depending on the gap in level, on earlier defeats
 * and on how far the story has come. The tests write the wanted state into the account, start a
 * battle to get its key, and end it with that key. The first two tests compare the experience in
 * the answer, while those on Beaten mostly look at the levels that pets reach or at the defeats
 * counted. A start that is never followed by an end stands for a lost battle.
 */
#include "data/tables/rows/config.h"
#include "net/commands/battle.h"
#include "tests/support/battle/sample_tables.h"
#include "tests/support/sandbox/commands.h"

namespace {

TEST_F(CommandTest, WhoeverIsBehindLearnsMore) {
    constexpr int DEWPATH = 1102, GLADE = 1103, BEE = 300002;
    constexpr int FOUGHT = 60, GIVEN_UP = 15;  // seconds
    constexpr int FIRST_TIME = 4 * 4;          // fights on its path, with four monsters each
    // Against level 5 the percentage halves with each level that the team gains: 800 at level 1,
    // 200 at 3, 100 at 4, 50 at 5. It does not sink to nothing, as level 60 still gets 12. Real
    // defeats lift level 4 at the gate to the 200 percent of level 3, but defeats given up after
    // 15 seconds change nothing, nor do any help on the earlier path.
    const struct {
        int team, stage;  // its level, and the last stage won before
        BattleType type;
        int percent;
        int defeats = 0, seconds = FOUGHT;  // before the boss of the glade
        int path = GLADE, bee = 5;          // the level of those who live there
    } cases[] = {{1, 1102, BattleType::Capture, 800},
                 {3, 1102, BattleType::Capture, 200},
                 {4, 1102, BattleType::Capture, 100},
                 {5, 1102, BattleType::Capture, 50},
                 {60, 1102, BattleType::Capture, 12},
                 {3, 1102, BattleType::Gate, FIRST_TIME * 200},
                 {3, 1103, BattleType::Gate, 100},  // a boss that is beaten again
                 {4, 1102, BattleType::Capture, 100, 9, GIVEN_UP},
                 {4, 1102, BattleType::Capture, 25, 9, FOUGHT, DEWPATH, 3},
                 {4, 1102, BattleType::Gate, FIRST_TIME * 200, 9}};
    for (const auto& each : cases) {
        // All rows share one account, so stage, points, level and defeats are set again each time.
        // The stage also decides whether a win at the gate is the first one.
        player.Change([&](GameAccount& account) {
            account.user.stage = each.stage;
            account.user.action_point = 100;
            Raise(account.pets.front(), each.team);
            account.defeats = 0;
        });
        // These battles are started and never ended. They follow each other with no other fight
        // between, and such a series counts as one defeat, as WhoeverComesRightBackHasLostOnce
        // shows.
        for (int lost = 0; lost < each.defeats; ++lost) {
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{GLADE, BattleType::Gate});
            sandbox.Game().MoveClock(each.seconds);
        }
        const int key =
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{each.path, each.type}).battle_key;
        // One bee is worth 30 + 10 * level: 80 at level 5 and 60 at level 3. Fractions are cut
        // off, so 12 percent of 80 gives 9, while the first win at the gate gives 80 * 3200 / 100
        // = 2560.
        EXPECT_EQ(player
                      .Ask<P_GAME_BATTLE_END_RESULT>(P_GAME_BATTLE_END{.stageIdx = each.path,
                                                                       .battleMode = each.type,
                                                                       .battlePets = {{wolf, WOLF, 0}},
                                                                       .killMonster = {{BEE, each.bee}},
                                                                       .battleKey = key})
                      .total_exp,
                  (30 + 10 * each.bee) * each.percent / 100)
            << "a team of level " << each.team << " after " << each.defeats << " defeats";
    }
    // Builds on the last row, whose win at the gate cleared the count. The boss of the glade is
    // now one that was beaten before.
    player.Change([](GameAccount& account) {
        EXPECT_EQ(account.defeats, 0) << "the boss is beaten";
        account.defeats = 2;  // before the next one
    });
    int key = 0;
    // The first visit is left open and so is lost; the second overwrites the key and is won below.
    // Neither may move the count away from 2.
    for (int visit = 0; visit < 2; ++visit) {
        key = player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{GLADE, BattleType::Gate}).battle_key;
        sandbox.Game().MoveClock(FOUGHT);
    }
    player.Ask<P_GAME_BATTLE_END_RESULT>(
        P_GAME_BATTLE_END{.stageIdx = GLADE, .battleMode = BattleType::Gate, .battleKey = key});
    player.Change([](const GameAccount& account) {
        EXPECT_EQ(account.defeats, 2) << "an earlier boss neither teaches nor makes forget";
    });
}

TEST_F(CommandTest, NobodyLearnsPastTheStory) {
    constexpr int PATH = 2101, FLOOR = 10021;  // of level 15 and 32
    constexpr int ALONE = 0, MONSTERS = 5;
    // Alone, a monster of level 15 gives 180 * 12 / 100 = 21, so five give 105. The friend of
    // level 1 would earn far more, but the share stops at 2300, or at 4600 while the event doubles
    // it. On the floor of level 32 the share is 5 * 350 / 2 = 875, which stays below such a limit.
    const struct {
        int friendly, place;  // the level of the only friend
        int64_t share;
        int event = 100;                                      // percent
    } cases[] = {{ALONE, PATH, MONSTERS * (180 * 12 / 100)},  // as for any team of level 29
                 {1, PATH, 2300},                             // what takes the summoner to the next level
                 {1, PATH, 2 * 2300, 200},                    // the young learn from events, too
                 {21, FLOOR, MONSTERS * 350 / 2}};            // all that its level is worth, and no more
    for (const auto& each : cases) {
        // Set for every row, also at 100 percent, so that the 200 of one row does not last into
        // the next.
        sandbox.Game().SetEvents({{static_cast<int>(Data::EVENT_TYPE::EXP), each.event, 1}});
        player.Change([&](GameAccount& account) {
            account.user.stage = 1203;
            // Back to the table's value for level 29, as the reward of the row before would change
            // how much is missing to the next level.
            account.user.exp = SampleTables()._ExpTable->exptable.Get(29)->nSummonerAccExp;
            account.user.action_point = 100;
            account.labyrinth[1] = {1001};
            Raise(account.pets.front(), std::max(each.friendly, 1));
        });
        const auto type = each.place == PATH ? BattleType::Capture : BattleType::Labyrinth;
        // No kills are listed here, yet the expected shares count five monsters.
        P_GAME_BATTLE_END end{.stageIdx = each.place, .battleMode = type};
        if (each.friendly != ALONE) end.battlePets = {{wolf, WOLF, 0}};
        end.battleKey =
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{each.place, type}).battle_key;
        EXPECT_EQ(player.Ask<P_GAME_BATTLE_END_RESULT>(end).per_exp, each.share)
            << "with a friend of level " << each.friendly;
    }
}

// Teams on the path to the boss of the glade, who has level 6 and asks for a power of about a thousand.
class Beaten : public CommandTest {
protected:
    static constexpr int GLADE = 1103, BOSS_LEVEL = 6;

    // Friends of that level, and so many lost fights.
    void Stand(int level, int friends, int defeats) {
        // The first pet serves as the pattern: copies are added until there are more pets than
        // friends, and then the pattern itself is erased. With one friend, the list grows from one
        // to two and shrinks to one again. There are four species, so four friends are the most.
        // Each copy gets a new idx, so tests must take it from the account and not from wolf.
        player.Change([&](GameAccount& account) {
            account.user.stage = 1102;
            account.user.exp = 1000;  // a place for everybody
            account.user.action_point = 1000;
            account.defeats = defeats;
            account.pets.resize(1);
            for (const int species : {WOLF, 100122, 101111, 103011}) {
                if (std::ssize(account.pets) > friends) break;
                account.pets.push_back(account.pets.front());
                account.pets.back().idx = ++account.lastIdx;
                account.pets.back().sidx = species;
            }
            account.pets.erase(account.pets.begin());
            for (P_PET_LIST_INFO& pet : account.pets) Raise(pet, level);
        });
    }
    // Wins on the path, and answers the level that the strongest then has.
    int Fight(int times = 1, bool isTold = true) {
        // The team is read once, so it must not change between the fights. Each report sends the
        // same 1 and 3 whatever has been earned; the levels to look at are those in the server's
        // answer.
        P_GAME_BATTLE_END end{.stageIdx = GLADE,
                              .battleMode = BattleType::Capture,
                              .killMonster = {{300002, 5}, {300001, 5}, {410031, 5}, {300002, 5}}};
        P_GAME_PET_LEVEL_UP raised;
        for (const auto& pet : player.Account().pets) {
            end.battlePets.push_back({pet.idx, pet.sidx, 0});
            raised.pets.push_back({pet.idx, pet.sidx, 1, 3});
        }
        for (int fight = 0; fight < times; ++fight) {
            end.battleKey =
                player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{GLADE, BattleType::Capture})
                    .battle_key;
            player.Ask<P_GAME_BATTLE_END_RESULT>(end);
            if (isTold) player.Ask<P_GAME_PET_LEVEL_UP_RESULT>(raised);
        }
        // Asked once more in any case: without isTold this is the only report after all the
        // fights. The team must not be empty, since max needs at least one element.
        const auto pets = player.Ask<P_GAME_PET_LEVEL_UP_RESULT>(raised).pets_info;
        return std::ranges::max(pets, {}, &P_PET_LIST_INFO::lv).lv;
    }
};

TEST_F(Beaten, ATeamLearnsFasterAndNeverMuch) {
    // One defeat is enough to bring level 4 to 5 in a single fight. A team at the boss's own level
    // needs two to reach 7, whether it has one friend or four.
    const struct {
        int level, friends, defeats, after;
    } cases[] = {{4, 1, 0, 4}, {4, 1, 1, 5}, {6, 1, 0, 6}, {6, 1, 1, 6},
                 {6, 1, 2, 7}, {6, 4, 0, 6}, {6, 4, 2, 7}};
    for (const auto& each : cases) {
        Stand(each.level, each.friends, each.defeats);
        EXPECT_EQ(Fight(), each.after)
            << each.friends << " of level " << each.level << " after " << each.defeats << " defeats";
    }
}

TEST_F(Beaten, NobodyGetsFarAheadByLosing) {
    for (const bool isTold : {true, false}) {
        // Starts at level 1 with eight defeats, so thirty wins must end between levels 6 and 10.
        Stand(1, 1, 8);
        const int level = Fight(30, isTold);
        EXPECT_GE(level, BOSS_LEVEL) << "defeats teach";
        EXPECT_LE(level, BOSS_LEVEL + 4) << "also when the client tells its levels late";
    }
}

TEST_F(Beaten, WhoeverComesRightBackHasLostOnce) {
    Stand(1, 1, 0);
    for (const int defeats : {1, 2}) {
        for (int visit = 0; visit < 3; ++visit) {
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{GLADE, BattleType::Gate});
            sandbox.Game().MoveClock(60);
        }
        // A win on the path ends the series of visits without clearing the count, so the next
        // three make the second defeat.
        Fight();
        EXPECT_EQ(player.Account().defeats, defeats);
    }
}

TEST_F(Beaten, WhoeverHasGrownUpHoldsNobodyBack) {
    constexpr int LAST = 31202, END = 81, YOUNG = 40;  // of the list of levels
    Stand(END, 2, 9);
    // The first friend lies one point below what Raise gave it for level 81, and the second is at
    // 40. What little the first can still take must not limit the second, who has to gain more
    // than two levels from one battle.
    player.Change([](GameAccount& account) {
        account.user.stage = 31201;
        --account.pets.front().exp;
        Raise(account.pets.back(), YOUNG);
    });
    P_GAME_BATTLE_END end{.stageIdx = LAST, .battleMode = BattleType::Capture};
    for (const auto& pet : player.Account().pets) end.battlePets.push_back({pet.idx, pet.sidx, 0});
    end.battleKey =
        player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{LAST, BattleType::Capture}).battle_key;
    player.Ask<P_GAME_BATTLE_END_RESULT>(end);
    const P_PET_LIST_INFO young = player.Account().pets.back();
    const auto taught =
        player.Ask<P_GAME_PET_LEVEL_UP_RESULT>(P_GAME_PET_LEVEL_UP{{{young.idx, young.sidx, 1, 3}}});
    EXPECT_GT(taught.pets_info.front().lv, YOUNG + 2);
}

TEST_F(Beaten, AnEventHasNoBossWhoTeaches) {
    Stand(1, 1, 1);
    // With no stage won and one defeat counted, battle 11 must still start and end. No amounts are
    // compared; the two answers are what counts.
    player.Change([](GameAccount& account) { account.user.stage = 0; });
    Own(20610040, 9);
    const int key =
        player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{11, BattleType::Capture}).battle_key;
    player.Ask<P_GAME_BATTLE_END_RESULT>(
        P_GAME_BATTLE_END{.stageIdx = 11, .battleMode = BattleType::Capture, .battleKey = key});
}

}  // namespace
