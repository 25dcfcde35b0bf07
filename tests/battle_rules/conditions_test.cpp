/*
 * Checks what conditions do to a unit: how long they last, how they add up, what shields and
 * healing make of a number, and what is refused. The tests put conditions on one friend with Give,
 * or send it results as a skill of the foe would through ApplyAction, and then read its stats, its
 * list of conditions and the texts over its head. TurnProcess lets one turn of the unit pass and
 * is what makes conditions act and end. The unit begins with 1000 life and 100 attack.
 */
#include <gmock/gmock.h>

#include "battle/skills/guild_skill.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "tests/support/battle/plain_battle.h"

using Skill::Refer, Skill::Type;
using testing::Contains, testing::ElementsAre, testing::IsEmpty;

namespace {

class Conditions : public testing::Test {
protected:
    // A result from the foe's skill number 1 that has already been worked out. It does nothing
    // until ApplyAction or DamageIsDead gets it.
    ActionRef Result(Type type, Refer refer, float value) {
        auto result = std::make_shared<SkillActionData>();
        result->sidx = 1;
        result->caster = &foe;
        result->target = &my;
        result->type = type;
        result->refer = refer;
        result->value = value;
        return result;
    }
    // Hands the texts over and leaves the list empty, so the next check sees only what was said
    // since. Called without using the answer, it throws away what the preparation said.
    std::vector<std::string> Texts() { return std::exchange(my.texts, {}); }

    // Stands before the two units, which are taken from it when the fixture is built.
    PlainBattle battle;
    Fighter& my = battle.Friend(4);
    Fighter& foe = battle.Foe(1);
};

}  // namespace

TEST_F(Conditions, ActAsOftenAsTheyHaveTurns) {
    my.Give(Type::DOT, Refer::NONE, 50, 3);
    my.Give(Type::BUFF, Refer::PTK, 30, 1);
    std::vector<int> life;
    std::vector<float> attack;
    for (int turn = 0; turn < 4; ++turn) {
        // Says whether the unit loses this turn. Damage over time strikes in each of its three
        // turns, 950, 900, 850, and then stops. The buff of one turn still counts during that turn
        // and is gone with the next call.
        EXPECT_FALSE(my.TurnProcess());
        life.push_back(my.data->NOW_HP);
        attack.push_back(my.data->Get(Refer::PTK));
    }
    EXPECT_THAT(life, ElementsAre(950, 900, 850, 850));
    EXPECT_THAT(attack, ElementsAre(130, 100, 100, 100));
    EXPECT_THAT(my._Conditions.items, IsEmpty());

    my.Give(Type::STUN, Refer::NONE, 0, 1);
    EXPECT_TRUE(my.TurnProcess());
    EXPECT_TRUE(my.IsStun());
    EXPECT_FALSE(my.TurnProcess());
    EXPECT_FALSE(my.IsStun());
}

// Value and length are renewed apart from each other: 10 for 3 turns, 25 for 1 and 5 for 2 make
// one condition of 25 for 3 turns. Plain buffs are added on top, 25 + 10 + 10, and each stays an
// entry of its own.
TEST_F(Conditions, RenewedOnesKeepTheStronger) {
    my.Give(Type::BUFF_UPDATE, Refer::PTK, 10, 3);
    my.Give(Type::BUFF_UPDATE, Refer::PTK, 25, 1);
    my.Give(Type::BUFF_UPDATE, Refer::PTK, 5, 2);
    EXPECT_EQ(my.data->Get(Refer::PTK), 125);
    ASSERT_EQ(my._Conditions.items.size(), 1u);
    EXPECT_EQ(my._Conditions.items[0]->leftTurn, 3);
    my.Give(Type::BUFF, Refer::PTK, 10);
    my.Give(Type::BUFF, Refer::PTK, 10);
    EXPECT_EQ(my.data->Get(Refer::PTK), 145);
    // The attack gauge is filled at once and leaves no condition behind, so the list still has
    // three entries.
    my.Give(Type::BUFF, Refer::ATG, 300);
    EXPECT_EQ(my.data->normalRtime, 300);
    EXPECT_EQ(my._Conditions.items.size(), 3u);
}

TEST_F(Conditions, LastingValuesOfOneOriginDoNotAddUp) {
    auto lasting = [&](float value) {
        // The same number and name each time, which makes the three one origin. Of these only the
        // strongest counts, so 8 after 10 changes nothing and 20 replaces it.
        ConditionRef condition = GuildSkill::MakeCondition(7, "PTK");
        condition->condition = Refer::PTK;
        condition->value = value;
        my.AddPassiveValueList({condition});
        return my.data->Get(Refer::PTK);
    };
    EXPECT_EQ(lasting(10), 110);
    EXPECT_EQ(lasting(8), 110);
    EXPECT_EQ(lasting(20), 120);
    // Lasting values are not among the conditions that a skill can take away.
    my.RemoveBuffDebuff(Type::BUFF);
    EXPECT_EQ(my.data->Get(Refer::PTK), 120);
}

TEST_F(Conditions, ShieldsTakeDamageFirst) {
    auto small = my.Give(Type::SHIELD, Refer::SHIELD, 30), large = my.Give(Type::SHIELD, Refer::SHIELD, 50);
    EXPECT_EQ(my.data->shield, 80);
    Texts();
    // The older shield goes first: 60 uses up its 30 and takes 30 of the 50. The next hit of 40
    // meets the 20 that are left and costs 20 life. The texts name the whole hit and not what came
    // through.
    EXPECT_FALSE(my.Damage(1, 60, false));
    EXPECT_EQ(my.data->NOW_HP, 1000);
    EXPECT_EQ(small->leftTurn, 0);
    EXPECT_EQ(large->value, 20);
    EXPECT_FALSE(my.Damage(1, 40, true));
    EXPECT_EQ(my.data->NOW_HP, 980);
    EXPECT_EQ(my.data->shield, 0);
    EXPECT_THAT(Texts(), ElementsAre("60", "치명타\n40"));
    // True means that the unit has died of it; life stops at 0 however large the hit.
    EXPECT_TRUE(my.Damage(1, 5000, false));
    EXPECT_EQ(my.data->NOW_HP, 0);
}

TEST_F(Conditions, AHitWakesButNotTheOneThatBroughtTheSleep) {
    // The number of the skill that brought the sleep. A hit with the same number belongs to it and
    // does not wake.
    my.Give(Type::SLEEP)->sidx = 1;
    my.Damage(1, 10, false);
    EXPECT_TRUE(my.IsSleep());
    my.Damage(2, 10, false);
    EXPECT_FALSE(my.IsSleep());
}

// DamageIsDead settles a hit before it lands. Of the 50 held back, the weak hit uses 30 and is
// left with 0; the strong one uses the other 20 and keeps 60. That leaves 40 of 100 life, so a
// further 40 is deadly although each hit alone would not be.
TEST_F(Conditions, ForetoldDeathsCountWhatIsOnItsWay) {
    my.data->NOW_HP = 100;
    my.data->damageDecValue = 50;
    auto hit = [&](float value) { return Result(Type::PHYSICAL_ATT, Refer::NONE, value); };
    auto weak = hit(30), strong = hit(80);
    EXPECT_FALSE(my.DamageIsDead(weak));
    EXPECT_EQ(weak->value, 0);
    EXPECT_EQ(my.data->damageDecValue, 20);
    EXPECT_FALSE(my.DamageIsDead(strong));
    EXPECT_EQ(strong->value, 60);
    EXPECT_TRUE(my.DamageIsDead(hit(40)));

    // The foretold death stays marked, so it is taken back before the second part asks whether an
    // invincible unit gets the mark.
    my.data->isTempDead = false;
    my.Give(Type::INVINCIBLE);
    EXPECT_FALSE(my.DamageIsDead(hit(5000)));
    EXPECT_FALSE(my.data->isTempDead);
}

TEST_F(Conditions, Healing) {
    my.data->NOW_HP = 100;
    my.Give(Type::RECOVERY_UP, Refer::NONE, 50);
    // The flag decides whether the bonus counts: without it 100 becomes 150, with it exactly 100
    // arrive. A ban on healing stops both kinds.
    my.Heal(100, false);
    EXPECT_EQ(my.data->NOW_HP, 250);
    my.Heal(100, true);
    EXPECT_EQ(my.data->NOW_HP, 350);
    my.Give(Type::UNRECOVERY);
    Texts();
    my.Heal(100, true);
    EXPECT_EQ(my.data->NOW_HP, 350);
    EXPECT_THAT(Texts(), ElementsAre("회복불가"));
}

TEST_F(Conditions, ArrivingResults) {
    my.data->normalRtime = 100;
    // The gauge holds 100 and loses 150, but stops at 0.
    my.ApplyAction(Result(Type::MINUS, Refer::ATG, 150), false);
    EXPECT_EQ(my.data->normalRtime, 0);
    EXPECT_THAT(Texts(), ElementsAre("공격게이지 감소"));
    my.ApplyAction(Result(Type::RECOVERY, Refer::MBL, 2), false);
    EXPECT_EQ(my.data->magicBallStack, 2);
    my.ApplyAction(Result(Type::SKILL_TURN_RECOVERY, Refer::NONE, 0), false);
    // The turn is not played on the spot: it is asked of the battle, which here only notes it.
    EXPECT_THAT(battle.turns, ElementsAre(std::pair(TurnType::Active, static_cast<TargetBase*>(&my))));

    my.Give(Type::STUN);
    my.Give(Type::BUFF, Refer::PTK, 10);
    // One good and one bad condition, so that each of the two removals can be seen to leave the
    // other kind alone.
    my.ApplyAction(Result(Type::CRECOVERY, Refer::NONE, 0), false);
    EXPECT_FALSE(my.IsDebuff());
    EXPECT_TRUE(my.IsBuff());
    my.ApplyAction(Result(Type::BUFF_REMOVE, Refer::NONE, 0), false);
    EXPECT_FALSE(my.IsBuff());
}

TEST_F(Conditions, WhatIsRefusedIsSaidAndRemembered) {
    auto arrive = [&](Type type, Refer stat, bool isMiss, bool isReg) {
        const ActionRef result = Result(type, stat, 10);
        // The condition to be added travels inside the result and has a type and stat of its own.
        // Both are set alike, as the texts are made from them.
        result->addCondition->type = type;
        result->addCondition->condition = stat;
        result->addCondition->leftTurn = 2;
        result->isMiss = isMiss;
        result->isReg = isReg;
        my.ApplyAction(result, false);
        return Texts();
    };
    EXPECT_THAT(arrive(Type::STUN, Refer::NONE, false, true), ElementsAre("행동불능 저항"));
    // Only the resisted stun is remembered. Neither the miss nor the later resistance through
    // STUN_REG adds an entry, so the list still has one at the end.
    EXPECT_EQ(my._DebuffRegList.size(), 1u);
    EXPECT_THAT(arrive(Type::DEBUFF, Refer::PTK, true, false), ElementsAre("물리공격력 감소 회피"));
    EXPECT_THAT(arrive(Type::DEBUFF, Refer::PTK, false, false), ElementsAre("물리공격력감소"));
    my.Give(Type::STUN_REG);
    EXPECT_THAT(arrive(Type::STUN, Refer::NONE, false, false), ElementsAre("행동불능 저항"));
    EXPECT_EQ(my._DebuffRegList.size(), 1u);
    my.Give(Type::IMMUNE);
    Texts();
    EXPECT_THAT(arrive(Type::SLEEP, Refer::NONE, false, false), ElementsAre("수면 면역"));
    EXPECT_FALSE(my.IsStun() || my.IsSleep());
}

// A passive skill answers while the list that it changes is being walked.
TEST_F(Conditions, MayChangeWhileTheyEnd) {
    const TestSkill skill({{"again", "'use': 'BD제거시', 'type': '상태이상회복', 'target': '자신'"}},
                          "패시브");
    my.passive = &*skill;
    // All four have no turns left and end in the same TurnProcess. The passive answers the end of
    // a condition by removing others from the list being walked, so the walk must bear entries
    // that vanish under it. The attack has to be back at 100 too.
    for (Type type : {Type::DEBUFF, Type::DEBUFF, Type::STUN, Type::SLEEP}) my.Give(type, Refer::PTK, 10, 0);
    my.TurnProcess();
    EXPECT_THAT(my._Conditions.items, IsEmpty());
    EXPECT_EQ(my.data->Get(Refer::PTK), 100);
}

TEST_F(Conditions, OfGuildSkills) {
    auto table = std::make_shared<JsonData::GuildSkillTable>();
    // The rows of a skill follow one another by level: level 3 of FirePower is found at + 2 and
    // level 1 at + 0.
    for (int row : {GuildSkill::FirePower + 2, GuildSkill::DarkPower + 0, GuildSkill::AdvancedummonArea2 + 0})
        table->guildskillrole[row] = {row, 5, 4.9f, 7, 0};
    DataManager::Instance()._GuildSkillTable = table;
    my.Elements(Data::Elemental::Fire, Data::Elemental::Dark)
        .Set(Data::Abilitys::PTK, 1234)
        .Set(Data::Abilitys::MTK, 500);

    auto text = [](const std::vector<ConditionRef>& conditions) {
        std::string all;
        // Cuts the fraction off, so 5% of 1234, which is 61.7, reads 61, and 4.9 reads 4.
        for (const ConditionRef& each : conditions)
            all += each->roldIdx + std::to_string(static_cast<int>(each->value)) + " ";
        return all;
    };
    EXPECT_EQ(text(GuildSkill::Conditions(my, GuildSkill::FirePower, 3)), "PTK61 MTK25 ");
    // A rise in attack is a share of the unit's own attack; these two are the plain numbers of the
    // table.
    EXPECT_EQ(text(GuildSkill::Conditions(my, GuildSkill::DarkPower, 1)), "CRD5 CRI4 ");
    EXPECT_EQ(text(GuildSkill::Conditions(my, GuildSkill::FirePower, 0)), "");
    // The foe lacks the element that the skill asks for. Level 0 in the line before means that the
    // skill is not learned.
    EXPECT_EQ(text(GuildSkill::Conditions(foe, GuildSkill::FirePower, 3)), "");
    EXPECT_EQ(text(GuildSkill::Conditions(my, GuildSkill::BeastsPower, 1)), "");  // the summoner's
    // The last number is the cell. 7 belongs to the area and 8 does not; 7% of the 500 magic
    // attack gives 35.
    EXPECT_EQ(text(GuildSkill::AreaConditions(my, GuildSkill::AdvancedummonArea2, 1, 7)), "SAR7 MTK35 ");
    EXPECT_EQ(text(GuildSkill::AreaConditions(my, GuildSkill::AdvancedummonArea2, 1, 8)), "");

    // The deck shows the same values on its cells.
    auto learned = std::make_shared<GuildSkillData>();
    learned->Level = 1;
    Data::UserData::Instance()._GUildSkillData[GuildSkill::AdvancedummonArea2] = learned;
    const auto contents = GuildSkill::AreaContents(GuildSkill::AdvancedummonArea2);
    ASSERT_EQ(contents.size(), 6u);
    EXPECT_EQ(contents[1].pos, 4);
    EXPECT_EQ(GuildSkill::GetContentStr(GuildSkill::AdvancedummonArea2, contents[1].content),
              "물리공격력+4%\n마법공격력+4%");
    // The user data share this object, so the change is seen there without storing it again. A
    // skill that is not learned has no text for its cells.
    learned->Level = 0;
    EXPECT_EQ(GuildSkill::GetContentStr(GuildSkill::AdvancedummonArea2, contents[1].content), "");
}
