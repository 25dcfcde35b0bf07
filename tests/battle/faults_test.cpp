/*
 * Takes pieces out of the stage table, one at a time, and fights the battle all the same. It must
 * come to an end: a win over whoever is left, or None when there is nothing to fight. Each change
 * works on a copy that lasts for one row. The last test goes the other way and puts more monsters
 * into a group than the board can hold.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "net/commands/battle.h"
#include "tests/battle/changed.h"

using JsonData::StageTable;

namespace {

// Of the battle 11030: three waves; the first brings two monsters, nobody, and a third one.
constexpr int BATTLE = 11030, WAVES[] = {110301, 110302, 110303}, FIRST_ROLE = 1103011;

}  // namespace

TEST(MissingData, NeitherHangsNorWins) {
    BattleTrial::Load(BUILD_DIR "/content/server/Android");
    // Whole, this battle brings 8 kills. Without its second wave 6 are left and without its first
    // 5, so those bring 2 and 3. The last row still reaches 8, because the zeros and the unknown
    // group 9 are passed over.
    const struct {
        const char* what;
        std::function<void(StageTable&)> change;
        GameState end;
        size_t kills;
    } cases[] = {
        {"the battle", [](StageTable& all) { all.battledata.erase(BATTLE); }, GameState::None, 0},
        {"its configuration", [](StageTable& all) { all.battledata[BATTLE].m_nbattleconfig = 77; },
         GameState::None, 0},
        {"the second wave", [](StageTable& all) { all.waves.erase(WAVES[1]); }, GameState::Win, 6},
        {"the first wave", [](StageTable& all) { all.waves.erase(WAVES[0]); }, GameState::Win, 5},
        {"all waves",
         [](StageTable& all) {
             for (int wave : WAVES) all.waves.erase(wave);
         },
         GameState::None, 0},
        {"the list of waves", [](StageTable& all) { all.battledata[BATTLE].m_nwaves.clear(); },
         GameState::None, 0},
        {"a group of monsters", [](StageTable& all) { all.waverole.erase(FIRST_ROLE); }, GameState::Win, 6},
        {"all monsters", [](StageTable& all) { all.monster.clear(); }, GameState::None, 0},
        {"a model", [](StageTable& all) { all.monster[300001].m_nmodelprefep = 5; }, GameState::Win, 5},
        {"the last turns' monsters",
         [](StageTable& all) { all.waves[WAVES[2]].m_nturnidx = {1103031, 0, 0, 9, 0}; }, GameState::Win, 8},
    };
    for (const auto& row : cases) {
        // Made inside the loop, so the table is whole again before the next row changes it.
        const Changed<StageTable> without(&StaticTables::_StageTable, row.change);
        const auto outcome = Fight({.battle = BATTLE, .level = 25});
        EXPECT_EQ(outcome.state, row.end) << row.what;
        EXPECT_EQ(outcome.report->killMonster.size(), row.kills) << row.what;
        // The report names a kind of battle only after a win; otherwise it keeps its empty value.
        EXPECT_EQ(outcome.report->battleMode != BattleType{}, row.end == GameState::Win) << row.what;
    }
}

TEST(MissingData, AGroupLargerThanTheBoardComesAsFarAsItFits) {
    BattleTrial::Load(BUILD_DIR "/content/server/Android");
    const Changed<StageTable> crowd(&StaticTables::_StageTable, [](StageTable& all) {
        // Fifteen of one kind in a single group, and the lines below leave this group as the only
        // one of the only wave.
        all.waverole[FIRST_ROLE] = {FIRST_ROLE, std::vector<int>(15, 300001), {99}, {1}};
        all.battledata[BATTLE].m_nwaves = {WAVES[0]};
        all.waves[WAVES[0]].m_nturnidx = {FIRST_ROLE};
    });
    const auto outcome = Fight({.battle = BATTLE, .level = 30});
    EXPECT_EQ(outcome.state, GameState::Win);
    // Twelve find a place. The three left over neither come later nor keep the battle from being
    // won.
    EXPECT_EQ(outcome.report->killMonster.size(), 12u);
}
