/*
 * Finds rows of the stage, labyrinth, battle configuration, guild skill and assignment tables that
 * contradict each other or themselves. CheckStages is the way in and hands each table that is
 * loaded to its own check; one that is null is passed over. StageCheck follows the numbers from
 * battles to waves and from waves through their turns to monsters, while the other checks are
 * plain functions. The checks share nothing but the list of faults, so their order matters only
 * for the order of the reports, and one row can be reported several times.
 */
#include <algorithm>
#include <numeric>

#include "data/tables/rows/quests.h"
#include "data/tables/rows/stages.h"
#include "tools/check/faults.h"

namespace {

using namespace JsonData;

// Battles of this type look up their waves in wavecapture, the others in waves.
constexpr int CAPTURE_BATTLE = 2;
constexpr size_t CELLS = 12;  // of one side of the board

class StageCheck {
public:
    StageCheck(const RowsView& rows, const StageTable& stages, TableFaultList& faults)
        : rows_(rows), stages_(stages), faults_(faults) {}

    void Run() {
        for (const auto& [key, battle] : stages_.battledata) CheckBattle(key, battle);
        for (const auto& [key, role] : stages_.waverole) CheckRole(key, role);
        for (const auto& [key, wave] : stages_.waves) CheckWave(key, wave);
        // A maximum of 0 is fine as long as no monsters are to follow.
        for (const auto& [key, wave] : stages_.wavecapture)
            if (wave.m_baftermonster > 0 && wave.m_bturnsummonmax < 1)
                Add("wavecapture", key, "monsters are to follow, but none may come in a turn");
    }

private:
    // `member` is the part of the map's name after "c_stagetable." and must name an existing map,
    // since the result of Find is used unchecked.
    void Add(std::string_view member, int key, const std::string& reason) {
        faults_.Add(*rows_.Find("c_stagetable." + std::string(member)), std::to_string(key), reason);
    }

    void CheckBattle(int key, const BattleData& battle) {
        const bool isCapture = battle.m_bbattletype == CAPTURE_BATTLE;
        if (battle.m_bbattletype < 1 || battle.m_bbattletype > 3)
            Add("battledata", key, "unknown battle type");
        if (battle.m_nwaves.empty()) Add("battledata", key, "a battle needs a wave");
        // A wave number that stands only in the table for the other type of battle is a fault too.
        // A battle of unknown type, say 4, is reported above and still has its waves looked up
        // among the ordinary ones.
        for (int wave : battle.m_nwaves)
            if (!(isCapture ? stages_.wavecapture.contains(wave) : stages_.waves.contains(wave)))
                Add("battledata", key,
                    "there is no wave " + std::to_string(wave) + " for this type of battle");
        CheckWeights(battle.m_btyoungmonsterchance, battle.m_nyoungmonsterid,
                     [&](const std::string& reason) { Add("battledata", key, reason); });
    }

    // The faults go through `report`, so that they land on the row of the caller. A single weight
    // of 50 for two monsters brings both faults: 1 is not 2, and 50 is below 90. Two empty lists
    // bring none, as a battle may do without young monsters.
    template <class Report>
    static void CheckWeights(const std::vector<int>& weights, const std::vector<int>& monsters,
                             Report report) {
        const int sum = std::accumulate(weights.begin(), weights.end(), 0);
        if (weights.size() != monsters.size()) report("young monsters and their weights differ in number");
        // One draw in sum + 1 brings none.
        if (!weights.empty() && sum < 90)
            report("the weights of young monsters add up to " + std::to_string(sum) +
                   " instead of about 100 or more");
    }

    // The number of monsters is what both other lists are measured by; if both are off, it is
    // still one fault. Twelve monsters pass, thirteen do not.
    void CheckRole(int key, const WaveRole& role) {
        const size_t count = role.m_nmonsterid.size();
        if (role.m_bsummonwhere.size() != count || role.m_bmonsterlevel.size() != count)
            Add("waverole", key, "monsters, places and levels differ in number");
        if (count > CELLS) Add("waverole", key, "there are more monsters than cells");
    }

    void CheckWave(int key, const Waves& wave) {
        // Counted over all turns of the wave, not for each: two turns with one boss each make 2
        // and are a fault, and a turn that is listed twice counts twice. Turns without a role row
        // and ids without a monster row add nothing.
        int bosses = 0;
        for (int turn : wave.m_nturnidx)
            if (const WaveRole* role = stages_.waverole.Get(turn))
                for (int id : role->m_nmonsterid)
                    if (const Monster* monster = stages_.monster.Get(id))
                        bosses += monster->m_bmonstertype == monster->BOSS;
        if (bosses > 1) Add("waves", key, "there is a panel for one boss only");
    }

    const RowsView& rows_;
    const StageTable& stages_;
    TableFaultList& faults_;
};

// Applies the rules on following monsters and on the number of weights that stages have as well.
// The sum of the weights is not looked at here.
void CheckLabyrinth(const RowsView& rows, const AbyssLabyrinth& labyrinth, TableFaultList& faults) {
    for (const auto& [key, battle] : labyrinth.LabyBattleData) {
        const RowsView::Map& map = *rows.Find("c_AbyssLabyrinth.LabyBattleData");
        if (battle.nBossIdx.size() != battle.nBossPos.size())
            faults.Add(map, std::to_string(key), "bosses and their places differ in number");
        if (battle.nAfterMonster > 0 && battle.nTurnSummonMax < 1)
            faults.Add(map, std::to_string(key), "monsters are to follow, but none may come in a turn");
    }
    for (const auto& [key, floor] : labyrinth.LabyStageData)
        if (floor.nYoungMonsterChance.size() != floor.nYoungMonsterIdx.size())
            faults.Add(*rows.Find("c_AbyssLabyrinth.LabyStageData"), std::to_string(key),
                       "young monsters and their weights differ in number");
}

void CheckConfigs(const RowsView& rows, const BattleConfig& config, TableFaultList& faults) {
    // The smallest of the six decides, so a single 0 is enough, and a row is reported once however
    // many of its values are too low.
    for (const auto& [key, row] : config.AttributeCfg)
        if (std::min({row.nCounterD, row.nCounterC, row.nCounterP, row.nNoCounterD, row.nNoCounterC,
                      row.nNoCounterP}) <= 0)
            faults.Add(*rows.Find("c_BattleConfig.AttributeCfg"), std::to_string(key),
                       "every value must be above 0");
    for (const auto& [key, row] : config.SummonCfg) {
        // Each cost is tested by itself, so a row can bring up to six of these faults.
        for (const auto* cost : {&row.nNormalInc, &row.nRareInc, &row.nSoleInc, &row.nHeroInc,
                                 &row.nLegendInc, &row.nMythologyInc})
            if (cost->size() != 2)
                faults.Add(*rows.Find("c_BattleConfig.SummonCfg"), std::to_string(key),
                           "a cost is two numbers: the base and the growth per level");
        // An empty list counts as sorted and needs its own test. {1, 10} passes, {10, 1} does not.
        if (row.nMultiSummon.empty() || !std::ranges::is_sorted(row.nMultiSummon))
            faults.Add(*rows.Find("c_BattleConfig.SummonCfg"), std::to_string(key),
                       "nMultiSummon must be rising numbers");
    }
    for (const auto& [key, row] : config.BasicCfg)
        if (row.nDamageDec.size() != 2)
            faults.Add(*rows.Find("c_BattleConfig.BasicCfg"), std::to_string(key),
                       "nDamageDec must be two numbers");
}

// Each level of a guild skill has its numbers in a row; a skill that is not learnt reads that of level 0,
// which must not exist.
void CheckGuildSkills(const RowsView& rows, const GuildSkillTable& guild, TableFaultList& faults) {
    for (const auto& [key, skill] : guild.guildskillpassive) {
        const RowsView::Map& map = *rows.Find("c_guildskill.guildskillpassive");
        // With a highest level of 3, the rows for levels 1, 2 and 3 must exist, and each missing
        // one is a fault of its own. Level 0 follows the opposite rule and is tested after the
        // loop, even for a skill whose highest level is 0.
        for (int level = 1; level <= skill.mn_bmaxskilllv; ++level)
            if (!guild.guildskillrole.contains(GuildSkillTable::RoleOf(key, level)))
                faults.Add(map, std::to_string(key), "level " + std::to_string(level) + " has no role row");
        if (guild.guildskillrole.contains(GuildSkillTable::RoleOf(key, 0)))
            faults.Add(map, std::to_string(key), "the role row before its first one must stay free");
    }
}

void CheckAssignments(const RowsView& rows, const AssignmentTable& assignments, TableFaultList& faults) {
    // One open assignment is enough for the whole table. Its m_nquestopenidx must be exactly {0},
    // so {} and {0, 5} do not count, and its chapter must have a 0 in nGroupRefer. The chapter is
    // tested for null before that list is read, since the group may have no row.
    const bool isOpen = std::ranges::any_of(assignments.AssignmentList, [&](const auto& entry) {
        const AssignmentListData& row = entry.second;
        const AssignmentConfigData* chapter = assignments.AssignmentConfig.Get(row.nAssginmentGroup);
        return row.m_nquestopenidx == std::vector{0} && chapter &&
               std::ranges::count(chapter->nGroupRefer, 0) > 0;
    });
    // The fault belongs to the table as a whole, hence the empty key.
    if (!isOpen)
        faults.Add(*rows.Find("c_Assignment.AssignmentList"), "",
                   "no assignment is open from the start, so all stay locked");
}

}  // namespace

void CheckStages(const RowsView& rows, const StaticTables& tables, TableFaultList& faults) {
    if (tables._StageTable) StageCheck(rows, *tables._StageTable, faults).Run();
    if (tables._AbyssLabyrinth) CheckLabyrinth(rows, *tables._AbyssLabyrinth, faults);
    if (tables._BattleConfig) CheckConfigs(rows, *tables._BattleConfig, faults);
    if (tables._GuildSkillTable) CheckGuildSkills(rows, *tables._GuildSkillTable, faults);
    if (tables._AssignmentTable) CheckAssignments(rows, *tables._AssignmentTable, faults);
}
