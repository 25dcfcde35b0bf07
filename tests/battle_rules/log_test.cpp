/*
 * Feeds hand-made results to the battle log and compares the sentence that reaches the listener
 * with the expected one. The same call also adds to the totals of caster and target, so both are
 * checked together. At the end come a blow on an invincible unit, the removal of a condition and
 * the copy of the line that goes to the chat list.
 */
#include "battle/skills/log/log_system.h"

#include <gmock/gmock.h>

#include "data/model/user_data.h"
#include "tests/support/battle/plain_battle.h"
#include "tests/support/battle/sample_tables.h"

using Skill::Refer, Skill::Type;

// What the log says of a result on an enemy named Mudling, and what it adds to the totals of both units.
TEST(BattleLog, TellsOfEveryResult) {
    SampleTables();  // they have the particles that suit a name
    PlainBattle battle;
    Fighter &my = battle.Friend(4), &foe = battle.Foe(1);
    foe.data->name = "Mudling";
    // Static, because the listener below captures nothing and can only reach a variable that
    // outlives the call.
    static std::string said;
    LogSystem::listener = [](const std::string& line) { said = line; };

    struct Case {
        // The type decides whether a flag matters: 'r' turns the line of a STUN into one of
        // resistance, but leaves those of MAGIC_ATT and DEBUFF_REP as they are.
        Type type;
        // The text rounds while the totals cut off: 1234.6 is told as 1,235 and counted as 1234.
        float value;
        // A DOT counts in full at once, 100 over 3 turns as 300. With -2 turns it counts a single
        // time and the text names no length.
        int turns;  // of its condition
        char flag;  // c critical, i immune, m evaded, r resisted
        const char* line;
        // What the caster dealt, which must equal what the target suffered, and what the caster
        // healed. A negative recovery lowers the latter: -40 is told as a loss of 40.
        int attack, heal;
    } cases[]{
        {Type::PHYSICAL_ATT, 1234.6f, 0, 'c', "Mudling에게 1,235의 치명적인 물리공격 피해를 입혔습니다.",
         1234, 0},
        {Type::MAGIC_ATT, 80, 0, 'r', "Mudling에게 80의 마법공격 피해를 입혔습니다.", 80, 0},
        {Type::PHYSICAL_ATT, 80, 0, 'm', "Mudling 회피 하였습니다.", 0, 0},
        {Type::STUN, 0, 2, ' ', "Mudling이/가 2턴간 행동불능이 되었습니다.", 0, 0},
        {Type::STUN, 0, 2, 'r', "Mudling이/가 행동불능을/를 저항 하였습니다.", 0, 0},
        {Type::DEBUFF, 30, 3, 'i', "Mudling이/가 생명력 감소를 면역 하였습니다.", 0, 0},
        {Type::DEBUFF_REP, 30, 3, 'r', "Mudling이/가 30의 생명력 감소효과를 3턴간 받았습니다.", 0, 0},
        {Type::DEBUFF_REP, 30, 0, ' ', "Mudling이/가 30의 생명력이/가 감소 하였습니다.", 0, 0},
        {Type::DEBUFF_REP, 0, 0, ' ', "", 0, 0},
        {Type::BUFF, 30, 0, ' ', "Mudling이/가 30의 생명력 증가효과를 받았습니다.", 0, 0},
        {Type::DOT, 100, 3, ' ', "Mudling이/가 100의 지속피해 효과를 3턴간 받았습니다.", 300, 0},
        {Type::DOT, 100, -2, ' ', "Mudling이/가 100의 지속피해 효과를 받았습니다.", 100, 0},
        {Type::SHIELD, 1500, -2, ' ', "Mudling이/가 1500의 보호막을 받았습니다.", 0, 0},
        {Type::RECOVERY, -40, 0, ' ', "Mudling이/가 40의 생명력이/가 감소 하였습니다.", 0, -40},
        {Type::IMMUNE, 0, 2, ' ', "", 0, 0},
    };
    for (const Case& each : cases) {
        SkillActionData result;
        result.caster = &my;
        result.target = &foe;
        result.type = each.type;
        // Value and stat go into the result as well as its condition, so a row need not know which
        // of the two the log reads for its type.
        result.value = result.addCondition->value = each.value;
        result.refer = result.addCondition->condition = Refer::HPP_NOW;
        result.addCondition->leftTurn = each.turns;
        result.isCritical = each.flag == 'c';
        result.isImmune = each.flag == 'i';
        result.isMiss = each.flag == 'm';
        result.isReg = each.flag == 'r';
        // Without this, a row that expects silence would still see the sentence of the row before.
        said.clear();
        my.data->attackValue = my.data->healValue = foe.data->damageValue = 0;
        LogSystem::LogBattle(result);
        EXPECT_EQ(said, *each.line ? std::string("    ▶ ") + each.line : "");
        EXPECT_EQ(my.data->attackValue, each.attack) << each.line;
        EXPECT_EQ(foe.data->damageValue, each.attack) << each.line;
        EXPECT_EQ(my.data->healValue, each.heal) << each.line;
    }

    // Nothing in the blow itself says that it fails; the log has to find that out from the state
    // of the target, and then must leave the totals alone.
    foe.Give(Type::INVINCIBLE);
    my.data->attackValue = foe.data->damageValue = 0;
    SkillActionData blow;
    blow.caster = &my;
    blow.target = &foe;
    blow.type = Type::PHYSICAL_ATT;
    blow.value = 100;
    LogSystem::LogBattle(blow);
    EXPECT_EQ(said, "    ▶ Mudling이/가 공격에 다치지 않았습니다.");
    EXPECT_EQ(my.data->attackValue + foe.data->damageValue, 0);

    SPCondition over;
    over.caster = &foe;
    over.type = Type::BUFF;
    over.condition = Refer::PTK;
    over.value = 10;
    LogSystem::LogRemoveBuffDebuff(foe, over);
    EXPECT_EQ(said, "    ◁ Mudling의 10의 물리공격력 증가효과가 제거 되었습니다.");
    // Later lines of the log should no longer end up in this test's string.
    LogSystem::listener = nullptr;
    const auto* lines = Data::UserData::Instance()._ChatList.Get(Data::CHAT_GROUP::BATTLE);
    // Stops here if the list is missing or empty, since the next line reads its last entry.
    ASSERT_TRUE(lines && !lines->empty());
    // The chat gets the same sentence wrapped in colour tags, while the listener above got it
    // without them.
    EXPECT_EQ(lines->back().Text, "    ◁ [FFFFFFFF]Mudling의 10의 물리공격력 증가효과가 제거 되었습니다.[-]");
}
