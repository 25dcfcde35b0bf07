/*
 * Checks the texts that a player gets to read: labels for codes, growth ranks, language codes,
 * filtered chat lines and skill descriptions with their values filled in. It also covers the
 * search for an item's row by its kind. Where a test depends on tables, it loads small ones into
 * the shared data manager first, and the functions under test look there by themselves.
 */
#include <gtest/gtest.h>

#include "core/texts/language_helper.h"
#include "data/skills/enum_helper.h"
#include "data/skills/kinds.h"
#include "data/tables/rows/bases.h"
#include "data/tables/rows/items.h"
#include "data/tables/taboo.h"
#include "data/texts/data_string_converter.h"
#include "data/texts/skill_info.h"
#include "tests/tables/documents.h"

namespace Labels = DataStringConverter;

TEST(Labels, SpeakTheLanguageThatWasSetWhenTheyWereMade) {
    const std::map<std::string, std::string> texts = {
        {"c_ZStringTable",
         R"({"TransStr1": {"힘": {"strDescEng": "Strength"}, "[72A137]희귀[-]": {"strDescEng": "[72A137]Rare[-]"},
                           "골드": {"strDescEng": "Gold"}, "불": {"strDescEng": "Fire"}}})"}};
    LoadTables(texts, "EN");
    // Has to follow LoadTables: the labels are translated here once and keep the language of this
    // moment.
    Labels::Init();
    EXPECT_EQ(Labels::GetPetStatString("STR"), "Strength");
    // The same code has another source text for summoners than for pets, and the table above
    // translates just the one for pets.
    EXPECT_EQ(Labels::GetSummonerStatString("STR"), "무력") << "no translation: the source text";
    EXPECT_EQ(Labels::GetPetStatString("CAM"), "") << "pets have no charm";
    EXPECT_EQ(Labels::GetGradeString(2), "[72A137]Rare[-]");
    // The blank at the end belongs to the label.
    EXPECT_EQ(Labels::GetPetRaceString(6), "호랑이 ");
    EXPECT_EQ(Labels::GetItemTypeString(309), "");
    EXPECT_EQ(Labels::GetPayString(2), "Gold");
    EXPECT_EQ(Labels::GetElementalString(3), "Fire");
    EXPECT_EQ(Labels::GetElementalString(8), "");
}

TEST(Labels, CodesWithoutAnEntryAreHarmless) {
    EXPECT_EQ(Labels::GetPayIconName(2, 0), "comm_ico_gold");
    EXPECT_EQ(Labels::GetPayIconName(2, 3), "comm_ico_gold_3");
    // A code without an icon still gets its suffix; a suffix of 0 adds nothing.
    EXPECT_EQ(Labels::GetPayIconName(7, 2), "_2");
    EXPECT_EQ(Labels::GetPayIconName(-1, 0), "");
    EXPECT_EQ(Labels::GetPayString(10), "");
    EXPECT_EQ(Labels::GetGradeColor(7), "[ffffff]");
    EXPECT_EQ(Labels::GetGrowRankColor("SS"), "[d6bc45]");
    EXPECT_EQ(Labels::GetGrowRankColor("D+"), "[ffffff]");
    EXPECT_EQ(Labels::GetGrowRankColor(""), "[ffffff]");
}

TEST(Labels, GrowthRanksAndCeilingsComeFromTheTables) {
    // The ranks are out of order on purpose. The one with the highest threshold that the value
    // reaches must win: 899 reaches 500 but not 900, which makes it B. Below the lowest threshold
    // the rank is F.
    DataManager& tables = LoadTables({{"c_globalconfigtable", R"({
        "PetPotenGrade": {"1": {"nPotenValue": 900, "strPotenGrade": "S"}, "2": {"nPotenValue": 100, "strPotenGrade": "D"},
                          "3": {"nPotenValue": 500, "strPotenGrade": "B"}},
        "OperConfig": {"CRI": {"nValue": 100}}})"}});
    const std::pair<int, std::string> cases[] = {{99, "F"}, {100, "D"}, {899, "B"}, {900, "S"}, {5000, "S"}};
    for (const auto& [value, rank] : cases) EXPECT_EQ(Labels::GetGrowRankString(value), rank) << value;
    EXPECT_EQ(tables.StatCeiling(Skill::Refer::CRI), 100);
    // A stat without a row has no ceiling at all, which is not the same as a ceiling of 0.
    EXPECT_FALSE(tables.StatCeiling(Skill::Refer::CRD));
}

TEST(Languages, HaveACodeByNumber) {
    const std::pair<int, std::string> cases[] = {{23, "KO"}, {17, "IW"}, {39, "VI"}, {40, "EN"}, {-1, "EN"}};
    for (const auto& [number, code] : cases) EXPECT_EQ(LanguageHelper::GetNationCode(number), code);
    // The start of the epoch comes out as nine o'clock, nine hours ahead of UTC.
    EXPECT_EQ(ConvertTimestampToDateTime(0), DateTime(1970, 1, 1, 9));
}

TEST(ChatFilter, HidesEveryWordWhateverTheWordsAre) {
    struct Case {
        std::string words, line, shown;
    };
    // The words are patterns, matched without regard to case, and a hit becomes two asterisks
    // however long it was. An empty word is passed over. "(bad" is no valid pattern and is taken
    // letter by letter, without spoiling "go+d" beside it, which still matches "good".
    const Case cases[] = {
        {R"({"2": {"m_strword": "damn"}, "1": {"m_strword": "바보"}})", "DAMN, 이 바보야", "**, 이 **야"},
        {R"({"1": {"m_strword": "h[ae]ck"}})", "hack heck", "** **"},
        {R"({"1": {"m_strword": ""}, "2": {"m_strword": "x"}})", "a x", "a **"},
        {R"({"1": {"m_strword": "(bad"}, "2": {"m_strword": "go+d"}})", "(bad good", "** **"},
        {R"({"1": {"m_strword": "a*"}})", "a*b aab", "**b aab"},  // would match between all letters
        {"{}", "anything", "anything"},
    };
    for (const Case& each : cases) {
        LoadTables({{"c_ZStringTable", "{\"chattaboo\": " + each.words + "}"}});
        EXPECT_EQ(Labels::FilterChange(each.line), each.shown) << each.words;
    }
    EXPECT_EQ(TabooPattern({"a", "b", "c"}), "a|b|c");
}

TEST(ItemRows, StandInTheTableOfTheirKind) {
    LoadTables({{"c_guildskill", R"({"guildskillpassive": {"51500001": {"m_nidx": 51500001}}})"},
                {"c_skill_book_table", R"({"skill_book": {"10300001": {}}})"},
                {"c_cookitemtable", R"({"cookitemtable": {"40500001": {"m_nidx": 40500001}}})"}});
    using Data::ITEM_TYPE;
    EXPECT_TRUE(Labels::GetTableData<TableDataBase>(ITEM_TYPE(515), 51500001));
    EXPECT_TRUE(Labels::GetTableData<TableDataBase>(ITEM_TYPE(405), 40500001));
    // The row is there but has another type, so the caller gets nothing instead of a row cast
    // wrongly.
    EXPECT_FALSE(Labels::GetTableData<JsonData::EquipItemsData>(ITEM_TYPE(405), 40500001)) << "another type";
    // The table does hold this row, yet this search does not answer for skill books.
    EXPECT_FALSE(Labels::GetTableData<TableDataBase>(ITEM_TYPE::SKILL_BOOK, 10300001));
}

TEST(SkillInfo, ShowsTheValuesOfItsRoles) {
    // The second argument of a mark picks the value: 1 the rate, 2 the referAValue. "short" has
    // one number where a value takes two, and so counts as 0.
    SkillRoles roles;
    roles.skillRole["1001"].rateValue = {30, 1};
    roles.skillRole["1001"].referAValue = {8, 2};
    roles.skillRole["short"].rateValue = {5};
    struct Case {
        std::string info;
        bool areMost;
        std::string shown;
    };
    // The rate is scaled by the first number in thousandths, 30 * 1500 / 1000 = 45, and the refer
    // value by the second, 8 * 2000 / 1000 = 16. A role or value that does not exist shows 0.00.
    // Brackets that are no such mark, colours among them, stay as they are.
    const Case cases[] = {
        {"[1001,1,%]", false, "[FF9F28]45.00%[-]"},
        {"[1001,1,%]", true, "[FF9F28]최대 45%[-]"},
        {"x [ 1001,2 ] y [1001,1]", false, "x [FF9F28]16.00[-] y [FF9F28]45.00[-]"},
        {"[1001,3]", false, "[FF9F28]0.00[-]"},
        {"[none,1][short,1]", false, "[FF9F28]0.00[-][FF9F28]0.00[-]"},
        {"[ff0000]red[-] [] [open", false, "[ff0000]red[-] [] [open"},
    };
    for (const Case& each : cases) {
        SkillData skill;
        skill.info = each.info;
        EXPECT_EQ(GetSkillInfo(skill, 1500, 2000, each.areMost, &roles), each.shown) << each.info;
    }
    SkillData skill;
    skill.info = "[1001,1,%] [1001,2]";
    // Factors of 1000 leave the values unchanged. The extra texts are handed out in the order of
    // the marks, each behind the closing tag of its value.
    EXPECT_EQ(GetSkillInfo(skill, 1000, 1000, false, &roles, {"+", "-"}),
              "[FF9F28]30.00%[-]+ [FF9F28]8.00[-]-");
    EXPECT_TRUE(isPercentState(Skill::Refer::CRI) && isPercentState(Skill::Refer::SAR));
    EXPECT_FALSE(isPercentState(Skill::Refer::HPP) || isPercentState(Skill::Refer::FIXED));
}

TEST(EnumHelper, ReadsTheTextsOfTheTables) {
    EXPECT_EQ(EnumHelper::GetEnum<Skill::Use>(" 공격 "), Skill::Use::ATTACK);
    // What counts is the text written in the tables, with blanks around it ignored; the name used
    // in the code is not understood.
    EXPECT_EQ(EnumHelper::GetEnum<Skill::Use>("ATTACK"), Skill::Use::NONE);
    EXPECT_EQ(EnumHelper::GetEnum<Skill::InvokeRate>("턴"), Skill::InvokeRate::NT);
    // The same text means different things by enum, so each enum needs its own list.
    EXPECT_EQ(EnumHelper::GetEnum<Skill::Refer>("턴"), Skill::Refer::TURN);
    EXPECT_EQ(EnumHelper::GetDescription(Skill::Refer::HPP_NOW_P), "생명력P");
}
