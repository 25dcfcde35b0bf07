/*
 * Walks the story's stages up to a last one and tells after each what it took. For a stage, Clear
 * trains on the paths, does the open quests if that is the player's habit, rehearses the boss, and
 * then fights it until it is beaten or has won too often. The open stages, the path in use and the
 * count of wins live in the object and carry over from stage to stage, while a Stay gathers the
 * numbers of one stage. Time is taken from the player's own clock, as differences of Hours().
 */
#include "tools/career/story_road.h"

#include <algorithm>
#include <utility>

#include "data/battle/battle_level.h"
#include "data/battle/battle_site.h"
#include "data/battle/stage_kinds.h"
#include "data/tables/quest_row.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/quests.h"
#include "data/tables/rows/stages.h"
#include "missions/quest_trigger.h"
#include "tools/career/time_taken.h"

using namespace JsonData;

namespace {

constexpr int FIRST = 1101, SECOND = 1102;                // stages
constexpr int ENOUGH = 40;                                // losses in a row at one boss
constexpr int BETWEEN_VISITS = 5, LONGEST_TRAINING = 10;  // fights
// What the day offers on the paths beside the quests: fights before each boss, from that stage on.
struct Pastime {
    int stage, fights;
};
// Ascending by stage, because PastimeBefore lets the last row that fits win.
constexpr Pastime PASTIMES[] = {{1101, 0}, {2101, 15}, {3101, 53}};

// The rows are not added up: stage 2105 gives 15 and every stage from 3101 on gives 53. A stage
// before the first row gives 0.
int PastimeBefore(int stage) {
    int fights = 0;
    for (const Pastime& each : PASTIMES)
        if (each.stage <= stage) fights = each.fights;
    return fights;
}

// Whether this creature is met on the stage's path: as a monster, or young.
bool IsMetOn(int stage, int creature) {
    for (int battle : Tables()._StageTable->stage.Get(stage)->m_ncapturebattleidx) {
        if (std::ranges::count(OpponentsOf(Tables(), battle).kinds, creature) > 0) return true;
        // Young ones are listed by an id of their own. The pet's row with that id names the
        // creature, and this is what is compared.
        for (int young : Tables()._StageTable->battledata.Get(battle)->m_nyoungmonsterid)
            if (OrEmpty(FindRow(Tables()._PetTable, &PetTable::youngmonster, young))->m_npointtoidx ==
                creature)
                return true;
    }
    return false;
}

// An open quest of the story that something else than a boss at the end of a stage brings forward.
const QuestInfo* NextQuest(const std::vector<QuestInfo>& quests) {
    // Quests for a boss at the end of a path are left to the visits in Clear, so FollowQuests does
    // not wait for them.
    auto isForBoss = [](const QuestInfo& quest) {
        return quest.variableidx == static_cast<int>(GuildUI::QuestTrigger::IDXSTAGECLEAR) &&
               SiteOf(Tables(), FindQuestRow(Tables(), quest.qidx)->GetCheckIdx()).path;
    };
    const auto next = std::ranges::find_if(quests, [&](const QuestInfo& quest) {
        return Tables()._GuildQuestTable->mainquest.contains(quest.qidx) && quest.isReward == 0 &&
               !isForBoss(quest);
    });
    return next == quests.end() ? nullptr : &*next;
}

}  // namespace

// -----------------------------------------------------------------------------------------

void StoryRoad::Go(int last, const std::function<void(const Stay&)>& tell) {
    // The stage that was not cleared is told as well, before the walk ends. Those past the last
    // one are passed over.
    for (const auto& [stage, row] : Tables()._StageTable->stage) {
        if (!IsStory(row) || stage > last) continue;
        const Stay stay = Clear(stage);
        tell(stay);
        if (!stay.IsCleared()) return;
    }
}

Stay StoryRoad::Clear(int stage) {
    // The new stage has to be open before any training, since Train starts on the newest path and
    // falls back from there to the older ones.
    stages_.push_back(stage);
    field_ = stages_.size() - 1;
    Stay stay;
    BossVisits& boss = stay.boss;
    boss.stage = stage;
    const double begun = player_.Hours();
    // The way to its end leads through the field. On the first evening only one fight is in the way.
    const int fights = stage == FIRST ? 1 : stage == SECOND ? 0 : 2;
    for (int i = 0; i < fights; ++i) Train(stay);
    if (player_.Ways().followsQuests) {
        FollowQuests(stay);
        // These come on top of the two fights above: 17 before the boss of 2101, unless the quests
        // ask for more.
        for (int i = 0; i < PastimeBefore(stage); ++i) Train(stay);
    }
    // After the quests and the training, so that power and chances are those of the team that
    // makes the first visit.
    LookAhead(boss);
    const double arrived = player_.Hours();
    const int before = stay.battles;
    // The first visit comes without further training. After one loss there are 2 fights before the
    // next visit, after three 6, and from the fifth on 10. If the losses run out, isBeaten stays
    // false and Go stops.
    while (!boss.isBeaten && stay.losses < ENOUGH) {
        // The longer, the oftener one has lost.
        for (int i = 0; i < std::min(2 * stay.losses, LONGEST_TRAINING); ++i) Train(stay);
        ++stay.battles;
        ++boss.visits;
        // Giving up leaves isBeaten false, so it counts as a visit and a loss, and more training
        // follows just as after a real defeat.
        if (player_.Ways().isCunning && !IsLikelyToWin(stage))
            player_.GiveUp(stage);
        else
            boss.isBeaten = player_.Challenge(stage);
        stay.losses += !boss.isBeaten;
        player_.Visit();
    }
    // A boss beaten at the second visit has taken 4 fights: two visits and the two of training
    // after the loss.
    boss.fights = stay.battles - before;
    boss.minutes = static_cast<float>(60 * (player_.Hours() - arrived));
    boss.hours = static_cast<float>(player_.Hours());
    stay.level = player_.Account().user.lv;
    for (const P_PET_LIST_INFO& pet : player_.Account().pets) stay.pets = std::max(stay.pets, pet.lv);
    // From the opening of the stage, with quests and training, whereas boss.minutes begins at the
    // first visit.
    stay.hours = player_.Hours() - begun;
    stay.days = player_.Days();
    stay.choices = player_.TakeChoices();
    stay.ledger = player_.TakeLedger();
    stay.gold = player_.Account().user.gold;
    stay.crystals = player_.Crystals();
    return stay;
}

// Does what the story asks for before its next boss.
void StoryRoad::FollowQuests(Stay& stay) {
    constexpr int PATIENCE = 30;  // steps for one quest at a time
    std::vector<Errand>& errands = stay.boss.errands;
    int steps = 0;
    while (const QuestInfo* next = NextQuest(player_.Account().quests)) {
        // Steps in a row for the same quest share one errand and add up their minutes. Another
        // quest opens a new errand and gets its full patience.
        if (errands.empty() || errands.back().quest != next->qidx) {
            errands.push_back({next->qidx});
            steps = 0;
        }
        // Thirty steps are taken, and instead of the next one the player goes on to the boss. The
        // quest stays open and is tried anew at the next stage.
        if (++steps > PATIENCE) return;
        const double begun = player_.Hours();
        // Passed as a copy, because next points into the account's list, which may change while
        // the quest is followed.
        const bool isOnItsWay = Follow(QuestInfo(*next), stay);
        errands.back().minutes += static_cast<float>(60 * (player_.Hours() - begun));
        if (!isOnItsWay) return;
    }
}

bool StoryRoad::Follow(const QuestInfo& quest, Stay& stay) {
    const int target = FindQuestRow(Tables(), quest.qidx)->GetCheckIdx();
    const auto deed = static_cast<GuildUI::QuestTrigger>(quest.variableidx);
    switch (deed) {
        case GuildUI::QuestTrigger::MONSTERKILLIDX:
        case GuildUI::QuestTrigger::CAPTUREIDXCNT: {
            // From the newest open stage back to the oldest, so the latest path where the creature
            // is met is taken. These fights leave field_ and wins_ as they are.
            const auto path = std::ranges::find_if(stages_.rbegin(), stages_.rend(),
                                                   [&](int stage) { return IsMetOn(stage, target); });
            if (path == stages_.rend()) return false;
            ++stay.battles;
            stay.fieldLosses += !player_.Meet(*path);
            if (stay.battles % BETWEEN_VISITS == 0) player_.Visit();
            return true;
        }
        case GuildUI::QuestTrigger::IDXSTAGECLEAR:
            // A failed try still counts as a step, and the fight after it makes the team stronger
            // for the next one.
            if (!player_.Win(target)) Train(stay);
            return true;
        case GuildUI::QuestTrigger::EVOLUTIONSUCCNT:
            if (player_.Evolve()) {
                player_.Visit();
            } else {
                // The little ones come along for this one fight, and the empty list afterwards
                // ends that, so that later training is not done with them.
                player_.TakeAlong(player_.LittleOnes());
                Train(stay);
                player_.TakeAlong({});
            }
            return true;
        case GuildUI::QuestTrigger::TRAININGCNT:
            if (!player_.TrainSkill(true)) Train(stay);
            return true;
        case GuildUI::QuestTrigger::CAPTURESUCCNT:
        case GuildUI::QuestTrigger::MONSTERKILL:
        case GuildUI::QuestTrigger::ALLPETLVVALUE:
        case GuildUI::QuestTrigger::SUMMONERLVVALUE:
            Train(stay);
            return true;
        default: {  // of matches all that were ever won count
            const bool isMatch = deed == GuildUI::QuestTrigger::ARENAWINCNT;
            const int wanted = quest.process_finish_cnt;
            // Matches are remembered over the whole career: after a quest for 3 wins, one for 10
            // takes 7 more, which is 15 + 7 * 55 = 400 seconds. Other quests take what is missing
            // from their own count.
            const int before = isMatch ? std::exchange(matches_, wanted) : quest.process_cnt;
            player_.Pass(TimeTaken::InTown(deed, wanted - before));
            player_.Finish(quest);
            player_.Visit();
            return true;
        }
    }
}

// One fight, on the path that suits the team: three wins in a row lead one path further, a loss
// leads one back and starts the count again. At either end of the open stages the player stays
// where he is.
void StoryRoad::Train(Stay& stay) {
    ++stay.battles;
    // Study chooses among the open stages itself, so field_ and wins_ play no part here.
    if (player_.Ways().isStudious) {
        stay.fieldLosses += !player_.Study(stages_);
    } else if (!player_.Meet(stages_[field_])) {
        ++stay.fieldLosses;
        wins_ = 0;
        if (field_ > 0) --field_;
    } else if (++wins_ >= 3 && field_ + 1 < stages_.size()) {
        ++field_;
        wins_ = 0;
    }
    // Boss fights and those for quests count too, so the visit comes at every fifth battle of the
    // stay and not after five trainings.
    if (stay.battles % BETWEEN_VISITS == 0) player_.Visit();
}

// Rehearses with the same four seeds at each call, and two wins are enough, so an even chance is
// taken.
bool StoryRoad::IsLikelyToWin(int stage) const {
    constexpr uint64_t TRIALS = 4;
    const int battle = Tables()._StageTable->stage.Get(stage)->m_nchellengbattleidx;
    uint64_t won = 0;
    for (uint64_t seed = 1; seed <= TRIALS; ++seed)
        won += player_.Rehearse({.battle = battle, .seed = seed}).state == GameState::Win;
    return 2 * won >= TRIALS;
}

// Fills in what is expected of the first visit. Life and fallen are means over the fights won, the
// chances and ownTurns over all: with 15 wins in 20, chance is 0.75 and life is divided by 15.
void StoryRoad::LookAhead(BossVisits& boss) const {
    boss.power = player_.Power();
    const int battle = Tables()._StageTable->stage.Get(boss.stage)->m_nchellengbattleidx;
    float won = 0;
    for (uint64_t seed = 1; seed <= static_cast<uint64_t>(trials_.onAutomatic); ++seed) {
        const auto outcome = player_.Rehearse({.battle = battle, .seed = seed});
        if (outcome.state != GameState::Win) continue;
        ++won;
        boss.life += outcome.team.life;
        boss.fallen += static_cast<float>(outcome.team.fallen);
    }
    // The lower bounds of 1 keep everything at 0 when there are no trials or no wins, instead of
    // dividing by zero.
    boss.chance = won / static_cast<float>(std::max(trials_.onAutomatic, 1));
    boss.life /= std::max(won, 1.0f);
    boss.fallen /= std::max(won, 1.0f);
    // May be 0, since the loop that divides by it does not run then.
    const auto trials = static_cast<float>(trials_.byHand);
    for (uint64_t seed = 1; seed <= static_cast<uint64_t>(trials_.byHand); ++seed) {
        const auto outcome = player_.Rehearse({.battle = battle, .seed = seed, .isByHand = true});
        boss.byHand += static_cast<float>(outcome.state == GameState::Win) / trials;
        boss.ownTurns += static_cast<float>(outcome.ownTurns) / trials;
    }
}
