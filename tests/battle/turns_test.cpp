/*
 * Checks how BattleMgrBase hands out turns: in what order, to whom, and how a turn ends. Actors
 * write their turns into the shared journal and by default end them at once, while a test that
 * sets act keeps the turn open or spoils it. The tests push turns, let the stepped world run for
 * some seconds, and then read the journal or the state of the manager. Nothing moves between two
 * calls of Run, so turns pushed together meet in the same queue.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/flow/battle_mgr_base.h"
#include "engine/scene/object.h"
#include "engine/scene/stepped_world.h"
#include "tests/support/battle/plain_battle.h"

using Data::ControlType, testing::ElementsAre, testing::IsEmpty;

namespace {

std::vector<std::string> journal;

// Notes its turns. It ends them by itself unless told otherwise.
class Actor : public Fighter {
public:
    // Replaces the ending of the turn too: an empty function holds the turn until somebody else
    // ends it, and nullptr brings the usual behaviour back.
    std::function<void()> act;

    void TurnNormal() override { Act("normal"); }
    void TurnActive() override { Act("active"); }
    void TurnSummon() override { Act("summon"); }

private:
    void Act(const std::string& turn) {
        // Written before act runs, so a turn that throws or destroys its unit is still in the
        // journal.
        journal.push_back(Owner().Name() + " " + turn);
        act ? act() : BattleField::current->EndTurn(this);
    }
};

class TestManager : public BattleMgrBase {
public:
    TestManager()
        : BattleMgrBase(std::make_unique<BattleSide>(ControlType::Player),
                        std::make_unique<BattleSide>(ControlType::Enemy)) {
        JsonData::BattleConfig config;
        JsonData::BasicCfg& basic = config.BasicCfg[1];
        basic.nTurn = basic.nAturn = 1'000'000'000;
        basic.nRturn = 1000;
        basic.nRturnValue = 10;  // full in a tenth of a second
        // The growth of the damage that the last test counts: 15 more each time the gauge is full,
        // and never above 50.
        basic.nDamageDec = {10, 50};
        basic.nDamageDecTurn = 15;
        _Config.nBasicCfgIdx = 1;
        _Config.Init(config);
        _GameState = GameState::Ing;
    }
    bool isArena = false;
    bool IsColosseum() const override { return isArena; }
    void RestartBattle() override {}
    void BattleStart() override {}
    void BattleEnd(bool) override {}
    void AllBattleEnd(CaptureState) override {}
};

// The world is a base and not a member, so it is there before the manager below is made in it.
class TurnTest : public testing::Test, public SteppedWorld {
protected:
    using SteppedWorld::Run;  // testing::Test has one too

    // The journal belongs to the whole file and would else still hold the turns of the test
    // before.
    TurnTest() { journal.clear(); }

    Actor& Add(const std::string& name, float agility = 0) {
        Actor& actor = Object::Make(name).Add<Actor>();
        actor.Set(Data::Abilitys::AGI, agility);
        return actor;
    }

    TestManager& manager = Object::Make("Manager").Add<TestManager>();
};

}  // namespace

// The tiers go first, T1 to T3. Within T2 the quick one with agility 9 passes the slow one with 5,
// though pushed later. Within T3 the turn of late, pushed last but with true, passes the two
// pushed with false, and these keep their order although quick has more agility.
TEST_F(TurnTest, TheMoreUrgentComeFirst) {
    Actor &slow = Add("slow", 5), &quick = Add("quick", 9), &late = Add("late", 20);
    const Ref<Actor> gone = &Add("gone");
    manager.PushTurn(TurnType::Normal, &slow, TurnTier::T3, false);
    manager.PushTurn(TurnType::Active, &quick, TurnTier::T3, false);
    manager.PushTurn(TurnType::Normal, gone.get(), TurnTier::T3, true);
    manager.PushTurn(TurnType::Normal, &late, TurnTier::T3, true);  // given back by a skill
    manager.PushTurn(TurnType::Summon, &slow, TurnTier::T2, true);
    manager.PushTurn(TurnType::Summon, &quick, TurnTier::T2, true);
    manager.PushTurn(TurnType::FirstSummon, &slow, TurnTier::T1, true);
    // Its turn is still in the queue and must be passed over without a trace in the journal.
    gone->Owner().Destroy();
    // Keeps the T1 turn open for 1.2 seconds, so that the next push falls into a later second
    // while the T2 turns are still waiting.
    slow.act = [] {};
    Run(1.2);
    // In a later second agility does not help any more.
    manager.PushTurn(TurnType::Summon, &late, TurnTier::T2, true);
    slow.act = nullptr;
    manager.EndTurn(&slow);
    Run(1);
    EXPECT_THAT(journal, ElementsAre("slow summon", "quick summon", "slow summon", "late summon",
                                     "late normal", "slow normal", "quick active"));
}

TEST_F(TurnTest, TheDeadHaveNoTurns) {
    Actor &dead = Add("dead"), &fallen = Add("fallen"), &other = Add("other");
    for (Actor* unit : {&dead, &fallen, &other})
        for (TurnTier tier : {TurnTier::T1, TurnTier::T2, TurnTier::T3})
            manager.PushTurn(TurnType::Normal, unit, tier, false);
    // Two ways to lose one's turns: dead is taken out of the queue, while the turns of fallen stay
    // in it and are dropped when they come up. Of nine turns the three of other are left, one from
    // each tier.
    manager.DeleteQueue(dead);
    fallen._IsDead = true;
    Run(1);
    EXPECT_THAT(journal, ElementsAre("other normal", "other normal", "other normal"));
}

// Whatever becomes of a turn, the next one comes.
TEST_F(TurnTest, NoTurnHoldsTheBattleUp) {
    const struct {
        const char* what;
        TurnType turn;
        std::function<void(Actor&)> act;
        // Seconds until the next unit has its turn. A turn that nobody ends is given up after 90.
        double lasts;
    } cases[] = {
        {"a fault", TurnType::Normal, [](Actor&) { throw std::runtime_error("no skill"); }, 0},
        {"the unit is gone", TurnType::Normal, [](Actor& unit) { unit.Owner().Destroy(); }, 0},
        {"a turn of no kind", TurnType::GiveFood, [](Actor&) {}, 0},
        {"it never ends", TurnType::Normal, [](Actor&) {}, 90},
    };
    for (const auto& row : cases) {
        journal.clear();
        Actor &faulty = Add("faulty"), &next = Add("next");
        // In none of the cases does the unit call EndTurn, so the manager has to get on by itself.
        faulty.act = [&] { row.act(faulty); };
        manager.PushTurn(row.turn, &faulty, TurnTier::T3, false);
        manager.PushTurn(TurnType::Normal, &next, TurnTier::T3, false);
        double seconds = 0;
        // The bound of 100 lies above the longest wait of 90, so a battle that hangs gives a wrong
        // time and not an endless loop.
        for (; seconds < 100 && (journal.empty() || journal.back() != "next normal"); seconds += 0.05)
            Run(0.05);
        EXPECT_NEAR(seconds, row.lasts, 0.2) << row.what;
    }
}

TEST_F(TurnTest, OnlyTheHolderEndsItsTurn) {
    Actor &holder = Add("holder"), &other = Add("other");
    holder.act = [] {};
    manager.PushTurn(TurnType::Normal, &holder, TurnTier::T3, false);
    Run(0.1);
    manager.EndTurn(&other);
    manager.EndTurn(nullptr);
    Run(0.1);
    EXPECT_EQ(manager.GetTurnState(), TurnState::Turn);
    // The delay runs in the time of the world: after 0.2 seconds the turn is still held, after 0.4
    // the 0.3 are over.
    manager.EndTurnDelay(holder, 0.3f);
    Run(0.2);
    EXPECT_EQ(manager.GetTurnState(), TurnState::Turn);
    Run(0.2);
    EXPECT_EQ(manager.GetTurnState(), TurnState::None);
}

TEST_F(TurnTest, DamageGrowsInTheArenaAlone) {
    for (bool isArena : {false, true}) {
        manager.isArena = isArena;
        // Starts at the first value of nDamageDec. Each Run fills the gauge once: 10 becomes 25,
        // then 40, then 55 is cut to 50 and stays there. Outside the arena the value is not
        // touched.
        manager._DamageDecValue = isArena ? 10 : 0;
        std::vector<int> values;
        for (int i = 0; i < 4; ++i) {
            Run(0.1);
            values.push_back(manager._DamageDecValue);
        }
        EXPECT_EQ(values, isArena ? std::vector({25, 40, 50, 50}) : std::vector({0, 0, 0, 0}));
    }
}
