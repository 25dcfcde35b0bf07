/*
 * Lets pets fight on a small board and checks the rules of a turn: running and striking, states,
 * casting, passive skills, death and the price of summoning. Bout owns both sides and the clock;
 * Play() takes a pet through a whole turn and returns its seconds, while Begin() with Run() and
 * Finish() allows a look in between. Results show in the pets' state, in the cells and in the
 * bout's journal. Pets that die are removed when a turn ends, so references to them do not outlast
 * it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/skills/log/log_system.h"
#include "engine/scene/object.h"
#include "engine/stage/model/model.h"
#include "tests/support/battle/bout.h"

using Data::ControlType, Skill::Refer, Skill::Type, testing::Contains, testing::IsEmpty, testing::Not;

namespace {

constexpr int BITE = 1100001, GLOW = 1100007;  // one runs to its target, the other stays

// As a skill of the unit itself would leave it.
void Give(TargetBase& unit, Type type, int turns, float value = 0) {
    auto result = std::make_shared<SkillActionData>();
    result->type = result->addCondition->type = type;
    result->target = &unit;
    result->addCondition->leftTurn = turns;
    result->addCondition->value = value;
    unit.AddCondition(result);
}

ActionRef Hit(TargetBase& target, float value) {
    auto result = std::make_shared<SkillActionData>();
    result->type = Type::PHYSICAL_ATT;
    result->target = &target;
    result->value = value;
    return result;
}

}  // namespace

TEST(Pets, RunToTheirTargetStrikeAndComeHome) {
    Bout bout;
    // The three numbers are the skills for the normal turn, for the active turn and for passive
    // use; 0 leaves a place empty.
    PetBase& fox = bout.Add(ControlType::Player, 1, Bout::Creature({BITE, 0, 0}));
    PetBase& foe = bout.Add(ControlType::Enemy, 1, Bout::Creature());
    const Vec3 home = fox.Owner().WorldPosition();

    bout.Begin(fox, TurnType::Normal);
    bout.Run(0.6);
    EXPECT_NEAR(glm::distance(fox.Owner().WorldPosition(), foe.Owner().WorldPosition()),
                fox.Model().GetFrontDist() + foe.Model().GetFrontDist(), 0.01);
    EXPECT_EQ(foe.GetState().NOW_HP, 1000) << "the blow falls when the animation says so";
    EXPECT_NEAR(bout.Finish(), 0.7 + 0.5, 0.15) << "the rest of the attack and the way home";
    EXPECT_LT(foe.GetState().NOW_HP, 1000);
    EXPECT_NEAR(glm::distance(fox.Owner().WorldPosition(), home), 0, 0.001);
}

TEST(Pets, StopBetweenTheSidesBeforeWhoIsProtected) {
    Bout bout;
    PetBase& fox = bout.Add(ControlType::Player, 4, Bout::Creature({BITE, 0, 0}));
    PetBase& guard = bout.Add(ControlType::Enemy, 1, Bout::Creature());
    PetBase& foe = bout.Add(ControlType::Enemy, 4, Bout::Creature());
    // With the guard out of the choice, the fox must aim at the foe in cell 4. It still does not
    // run past the guard: it halts at the middle of the field and strikes from there.
    Give(guard, Type::HIDING, 9);  // nobody aims at it
    bout.Begin(fox, TurnType::Normal);
    bout.Run(0.6);
    EXPECT_NEAR(fox.Owner().WorldPosition().x, bout.places._CenterPos.x, 0.01);
    EXPECT_GT(bout.Finish(), 0);
    EXPECT_LT(foe.GetState().NOW_HP, 1000);
}

// Whatever happens to the model, the attack takes place once and the turn ends.
TEST(Pets, NoAttackIsLost) {
    for (const bool isStruck : {true, false}) {
        Bout bout;
        PetBase& fox = bout.Add(ControlType::Player, 1, Bout::Creature({GLOW, 0, 0}));
        PetBase& foe = bout.Add(ControlType::Enemy, 1, Bout::Creature());
        const auto still = std::make_shared<Choreography>();
        if (!isStruck) fox.Owner().Get<Model>()->SetMoves(still);  // knows no attack

        bout.Begin(fox, TurnType::Normal);
        // No step lies between the beginning and this blow, so the wince competes with the attack
        // animation. The attack must not depend on which of them is played.
        if (isStruck) fox.Damage(Hit(fox, 10));  // winces in the frame in which the attack was to begin
        EXPECT_GT(bout.Finish(), 0) << isStruck;
        EXPECT_LT(foe.GetState().NOW_HP, 1000) << isStruck;
        EXPECT_THAT(bout.journal, Not(Contains("ended out of turn"))) << isStruck;
    }
}

TEST(Pets, StatesThatCostATurn) {
    const struct {
        Type type;
        bool attacks, casts;
    } cases[] = {{Type::STUN, false, false},
                 {Type::SLEEP, false, false},
                 {Type::SILENCE, true, false},
                 {Type::IMMUNE, true, true}};
    for (const auto& [type, attacks, casts] : cases) {
        Bout bout;
        PetBase& fox = bout.Add(ControlType::Player, 1, Bout::Creature({BITE, BITE, 0}));
        PetBase& foe = bout.Add(ControlType::Enemy, 1, Bout::Creature());
        Give(fox, type, 1);
        // With 3 balls the cast is expected to succeed unless a state forbids it. A cast uses them
        // all up, while a turn lost to a state leaves all 3.
        fox.GetState().magicBallStack = 3;
        bout.Play(fox, TurnType::Active);
        EXPECT_EQ(foe.GetState().NOW_HP < 1000, casts) << EnumName(type);
        EXPECT_EQ(fox.GetState().magicBallStack, casts ? 0 : 3) << EnumName(type);

        foe.GetState().NOW_HP = 1000;
        bout.Play(fox, TurnType::Normal);  // only this one counts it down
        EXPECT_EQ(foe.GetState().NOW_HP < 1000, attacks) << EnumName(type);
        // The state was given for one turn and the normal turn before used it up, so now even the
        // stunned pet attacks.
        bout.Play(fox, TurnType::Normal);
        EXPECT_LT(foe.GetState().NOW_HP, 1000) << EnumName(type) << " has passed";
        EXPECT_THAT(fox._Conditions.items, IsEmpty());
    }
}

TEST(Pets, EveryFailedCastMakesTheNextLikelier) {
    Bout bout;
    auto data = Bout::Creature({BITE, BITE, 0});
    PetBase& fox = bout.Add(ControlType::Player, 1, data);
    bout.Add(ControlType::Enemy, 1, Bout::Creature());
    data->skill_active_rate = 0;
    bout.Play(fox, TurnType::Active);
    EXPECT_EQ(data->magicBallStack, 1) << "no chance at all";
    int casts = 0;
    for (int i = 0; i < 200; ++i) {
        // Put back each time, because a cast empties the balls and a failure adds one. Two balls
        // on a basic rate of 0 give 30 of 99, so about 60 casts in 200 turns. The standard
        // deviation is about 6.5, well inside the tolerance of 25.
        data->magicBallStack = 2;
        bout.Play(fox, TurnType::Active);
        if (data->magicBallStack == 0) ++casts;
    }
    EXPECT_NEAR(casts, 200 * 30 / 99, 25) << "15 percent for each ball";
}

TEST(Pets, WithoutASkillTheTurnEndsOnce) {
    Bout bout;
    PetBase& fox = bout.Add(ControlType::Player, 1, Bout::Creature({0, 4711, 0}));
    fox.GetState().magicBallStack = 3;
    EXPECT_GT(bout.Play(fox, TurnType::Normal), 0);
    EXPECT_GT(bout.Play(fox, TurnType::Active), 0);
    EXPECT_THAT(bout.journal, Not(Contains("ended out of turn")));
}

TEST(Pets, TheFallenLeaveWithWhatTheyGaveToTheirSide) {
    constexpr int PACK = 1300002;  // 7 percent more attack for the whole side
    Bout bout;
    PetBase& other = bout.Add(ControlType::Enemy, 1, Bout::Creature());
    PetBase& fox = bout.Add(ControlType::Player, 1, Bout::Creature());
    PetBase& leader = bout.Add(ControlType::Enemy, 0, Bout::Creature({BITE, 0, PACK}));
    // The leader came last, so its gift also reaches a pet that was already there: 100 becomes
    // 107. The fox on the other side keeps 100.
    EXPECT_EQ(other.GetState().Get(Refer::PTK), 107);
    EXPECT_EQ(fox.GetState().Get(Refer::PTK), 100);

    leader.Damage(Hit(leader, 5000));
    EXPECT_FALSE(leader.IsDead()) << "it stands until the turn is over";
    // Taken before the turn, at whose end the leader is destroyed; the plain reference must not be
    // used after that.
    const Ref<PetBase> fallen = &leader;
    bout.Play(fox, TurnType::Normal);
    EXPECT_FALSE(fallen);
    EXPECT_FALSE(bout.enemy.cells[0].isOnboardPet);
    EXPECT_EQ(other.GetState().Get(Refer::PTK), 100);
    EXPECT_EQ(std::ranges::count(bout.journal, "monster killed"), 1);
}

TEST(Pets, DamageOverTimeKillsBeforeTheAttack) {
    Bout bout;
    PetBase& fox = bout.Add(ControlType::Player, 1, Bout::Creature());
    PetBase& foe = bout.Add(ControlType::Enemy, 1, Bout::Creature());
    // 1000 is all the health the fox has, so it dies at the start of its own turn, which must
    // still come to an end.
    Give(fox, Type::DOT, 2, 1000);
    EXPECT_GT(bout.Play(fox, TurnType::Normal), 0);
    EXPECT_EQ(foe.GetState().NOW_HP, 1000);
    EXPECT_EQ(bout.player.GetEmptyCount(), Board::COUNT);
}

TEST(Pets, DieOnce) {
    constexpr int LAST_EMBER = 1300009, HORNS = 1300010;  // a last blow, and an answer to every blow
    Bout bout;
    bout.Add(ControlType::Player, 1, Bout::Creature({BITE, 0, LAST_EMBER})).GetState().NOW_HP = 1;
    PetBase& deer = bout.Add(ControlType::Enemy, 1, Bout::Creature({BITE, 0, HORNS}));
    // The deer's blow kills the fox, whose last blow strikes the deer, and the deer answers that
    // too. The answer reaches a pet that is already dying and must not set off a second last blow.
    // Static, so that the listener needs no capture, and therefore set to 0 by hand.
    static int embers;
    embers = 0;
    LogSystem::listener = [](const std::string& line) { embers += line.find("마지막 불꽃") != line.npos; };
    bout.Play(deer, TurnType::Normal);
    LogSystem::listener = nullptr;
    EXPECT_EQ(embers, 1);
    EXPECT_EQ(bout.player.GetEmptyCount(), Board::COUNT);
}

TEST(Pets, UseTheirPassiveSkillOnItsOccasion) {
    constexpr int SHELL = 1200004;  // an active skill that strikes nobody
    using Happens = void (*)(Bout&, PetBase& fox, PetBase& foe);
    const std::pair<std::string, Happens> occasions[] = {
        {"struck", [](Bout& bout, PetBase&, PetBase& foe) { bout.Play(foe, TurnType::Normal); }},
        {"strikes", [](Bout& bout, PetBase& fox, PetBase&) { bout.Play(fox, TurnType::Normal); }},
        {"kills",
         [](Bout& bout, PetBase& fox, PetBase& foe) {
             foe.GetState().NOW_HP = 1;
             bout.Play(fox, TurnType::Normal);
         }},
        {"casts",
         [](Bout& bout, PetBase& fox, PetBase&) {
             fox.GetState().magicBallStack = 3;
             bout.Play(fox, TurnType::Active);
         }},
        {"recovers", [](Bout&, PetBase& fox, PetBase&) { fox.TurnRecovery(); }},
        {"resists",
         [](Bout& bout, PetBase& fox, PetBase&) {
             auto stun = std::make_shared<SkillActionData>();
             stun->type = Type::STUN;
             stun->target = &fox;
             // Marks the stun as resisted, so adding it gives the occasion without costing the fox
             // a turn.
             stun->isReg = true;
             fox.AddCondition(stun);
             bout.player.TurnEndprocess();
         }},
    };
    // A passive is tried on all occasions, so it must also stay silent on the wrong ones. Killing
    // includes striking, which is why 1300013 answers to both, while 1300007 needs the kill. The
    // lists follow the order of the occasions, because they are compared as sequences.
    const struct {
        int passive;
        std::vector<std::string> comesWhenIt;
    } cases[] = {{1300004, {"struck"}}, {1300013, {"strikes", "kills"}}, {1300007, {"kills"}},
                 {1300016, {"casts"}},  {1300014, {"recovers"}},         {1300012, {"resists"}}};
    static std::string skill;
    static bool isUsed;
    for (const auto& each : cases) {
        skill = SampleTables()._SkillRules->Get(each.passive)->name;
        std::vector<std::string> comes;
        for (const auto& [occasion, happens] : occasions) {
            isUsed = false;
            // A passive may depend on a draw, so up to 20 seeds are tried, each with fresh pets,
            // until it is used once. Only if none brings it does the occasion count as wrong.
            for (unsigned chance = 0; chance < 20 && !isUsed; ++chance) {
                Bout bout;
                PetBase& fox = bout.Add(ControlType::Player, 1, Bout::Creature({BITE, SHELL, each.passive}));
                PetBase& foe = bout.Add(ControlType::Enemy, 1, Bout::Creature());
                // Set after the pets are made, so that the draws of the occasion depend on this
                // number alone.
                Well512::SetSeed(chance);
                LogSystem::listener = [](const std::string& line) {
                    isUsed |= line.find(skill) != line.npos;
                };
                happens(bout, fox, foe);
                LogSystem::listener = nullptr;
            }
            if (isUsed) comes.push_back(occasion);
        }
        EXPECT_EQ(comes, each.comesWhenIt) << skill;
    }
}

// A step's second and third pet cost more than the first.
TEST(SummonStep, PaysForEachPetAtOnce) {
    Bout bout;
    SummonerBase& summoner = bout.AddSummoner(ControlType::Player);
    summoner.MpChange(255);
    std::vector<std::shared_ptr<PetData>> pets;
    for (int i = 0; i < 3; ++i) {
        pets.push_back(Bout::Creature());
        pets.back()->summonMP = 30;
        EXPECT_TRUE(bout.player.TempAddPet(pets.back(), bout.player.cells[static_cast<size_t>(i)]));
    }
    // Each pet already placed in the step adds 10 to the price of the next: 30, 40 and 50 leave
    // 135.
    EXPECT_EQ(summoner.GetMp(), 255 - 30 - 40 - 50);
    EXPECT_FALSE(bout.player.TempAddPet(pets[0], bout.player.cells[5])) << "placed already";
    bout.player.RemoveTempAddPet(*pets[0]);
    EXPECT_EQ(summoner.GetMp(), 255 - 30 - 40) << "gives back the price of the last one";
    bout.player.RemoveTempAddPetAll();
    // The first removal gave back 50, though the pet removed was the one placed for 30. The last
    // two bring 30 each, so 185 becomes 245 and 10 are lost.
    EXPECT_EQ(summoner.GetMp(), 255 - 10) << "the surcharge is spent";
    EXPECT_FALSE(bout.player.cells[1].isOnboardPet);
    auto strange = Bout::Creature();
    strange->model_idx = 1;
    EXPECT_FALSE(bout.player.TempAddPet(strange, bout.player.cells[0])) << "has no model";
    EXPECT_EQ(summoner.GetMp(), 255 - 10);
}
