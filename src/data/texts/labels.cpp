/*
 * Keeps the labels of stats, grades, equipment, races, weapons and skills in the language set when
 * Init last ran. Init translates the constant source tables below into global Labels maps, and the
 * getters only look up in those. It has to run before the first getter and again after a change of
 * language. GetLengthString stands apart: it translates its formats at each call and needs no
 * Init.
 */
#include <iterator>
#include <span>

#include "core/texts/text.h"
#include "data/tables/rows/shops.h"
#include "data/texts/data_string_converter.h"
#include "engine/text/format.h"

namespace {

struct StatLabel {
    std::string_view key, summoner, pet;  // an empty one is none
};
// One key may read differently for the two sides: "STR" has its own word for each, while "CAM"
// exists for summoners only and "SRS" for pets only.
constexpr StatLabel STATS[] = {
    {"STR", "무력", "힘"},
    {"ITL", "지력", "지능"},
    {"CON", "체력", "체력"},
    {"AGI", "순발력", "민첩성"},
    {"DEF", "정신력", "방어력"},
    {"PTK", "물리공격력", "물리공격력"},
    {"MTK", "마법공격력", "마법공격력"},
    {"PDF", "물리방어력", "물리방어력"},
    {"MDF", "마법방어력", "마법방어력"},
    {"SPD", "공격속도", "공격속도"},
    {"HPP", "생명력", "생명력"},
    {"CRI", "치명타확률", "치명타확률"},
    {"CRD", "치명타데미지", "치명타데미지"},
    {"DFP", "방어관통", "방어관통"},
    {"EFR", "저항력", "상태이상저항력"},
    {"REP", "저항관통", "상태이상저항관통"},
    {"HIT", "명중률", "명중률"},
    {"DOG", "회피율", "회피율"},
    {"HPR", "생명력재생", "생명력재생"},
    {"SAR", "통솔력", "스킬발동률"},
    {"CAM", "매력", ""},
    {"MPP", "소환마력", ""},
    {"RMP", "소환마력회복", ""},
    {"SCB", "친화력", ""},
    {"SRS", "", "스킬공격속도"},
};

struct CodeLabel {
    int code;
    std::string_view label;
};
// The colours repeat GRADE_COLORS in codes.cpp, so a change has to be made in both. Here the
// closing [-] is part of the label.
constexpr CodeLabel GRADES[] = {
    {0, "[ffffff]없음[-]"}, {1, "[ABBBC4]일반[-]"}, {2, "[72A137]희귀[-]"}, {3, "[166AD7]유일[-]"},
    {4, "[9C0CBD]영웅[-]"}, {5, "[E12222]전설[-]"}, {6, "[E3CA15]신화[-]"},
};
// The codes have gaps, such as 309 to 320, so each is written out instead of being an index.
constexpr CodeLabel EQUIPMENT[] = {
    {301, "한손검"},   {302, "지팡이"}, {303, "활"},   {304, "투구"}, {305, "갑옷"},
    {306, "신발"},     {307, "목걸이"}, {308, "반지"}, {321, "부적"}, {322, "뼈장식"},
    {323, "이빨장식"}, {324, "마력원"}, {325, "목패"}, {326, "석패"},
};
constexpr CodeLabel RACES[] = {
    {0, "없음"}, {1, "늑대"}, {2, "개"},    {3, "여우"},  {4, "거북"},  {5, "용족"},  {6, "호랑이 "},
    {7, "곰"},   {8, "표범"}, {9, "어류"},  {10, "조류"}, {11, "요정"}, {12, "악어"}, {13, "식물"},
    {14, "말"},  {15, "소"},  {16, "돼지"}, {17, "골렘"}, {18, "마족"},
};
constexpr CodeLabel WEAPONS[] = {{0, "공용"}, {1, "한손검"}, {2, "지팡이"}, {3, "활"}, {4, "소환수"}};
constexpr CodeLabel SKILLS[] = {{0, "기본스킬"}, {1, "발동스킬"}, {2, "패시브스킬"},
                                {3, "회복"},     {4, "보조"},     {5, "공격"}};

// Labels as Init translated them.
template <class Key>
class Labels {
public:
    void Clear() { shown_.clear(); }
    void Add(Key key, std::string_view source) {
        // An empty source is not stored, so asking for the summoner's "SRS" gives the same empty
        // text as an unknown key.
        if (!source.empty()) shown_[key] = DisplayText(source);
    }
    // Translated once more, which changes nothing unless the label is a source text itself.
    std::string Of(typename OrderedMap<Key, std::string>::Key key) const {
        const std::string* label = shown_.Get(key);
        return label ? DisplayText(*label) : std::string();
    }

private:
    OrderedMap<Key, std::string> shown_;
};

Labels<std::string> summonerStats, petStats;
Labels<int> grades, equipment, races, weapons, skills;

// Cleared first, so that a second Init leaves nothing of the former language behind.
void Fill(Labels<int>& labels, std::span<const CodeLabel> source) {
    labels.Clear();
    for (const CodeLabel& entry : source) labels.Add(entry.code, entry.label);
}

}  // namespace

namespace DataStringConverter {

void Init() {
    summonerStats.Clear();
    petStats.Clear();
    for (const StatLabel& stat : STATS) {
        summonerStats.Add(std::string(stat.key), stat.summoner);
        petStats.Add(std::string(stat.key), stat.pet);
    }
    Fill(grades, GRADES);
    Fill(equipment, EQUIPMENT);
    Fill(races, RACES);
    Fill(weapons, WEAPONS);
    Fill(skills, SKILLS);
}

std::string GetSummonerStatString(std::string_view ability) {
    return summonerStats.Of(ability);
}
std::string GetPetStatString(std::string_view ability) {
    return petStats.Of(ability);
}
std::string GetLengthString(int seconds) {
    // 9600 seconds make 2 hours and 2400 seconds over, which are 40 minutes. Seconds below a full
    // minute are dropped.
    const int hours = seconds / 3600, minutes = seconds % 3600 / 60;
    if (hours > 0 && minutes > 0) return Format(DisplayText("{0:n0}시간 {1:n0}분"), hours, minutes);
    // 7200 gives the hours alone. Without a full hour the minutes are shown even when they are 0,
    // so 59 seconds read as 0 minutes and the text is not empty.
    return hours > 0 ? Format(DisplayText("{0:n0}시간"), hours) : Format(DisplayText("{0:n0}분"), minutes);
}

std::string GetGradeString(int grade) {
    return grades.Of(grade);
}
std::string GetItemTypeString(int type) {
    return equipment.Of(type);
}
std::string GetPetRaceString(int race) {
    return races.Of(race);
}
std::string GetUseWeaponType(int type) {
    return weapons.Of(type);
}
std::string GetSkillType(int type) {
    return skills.Of(type);
}

}  // namespace DataStringConverter

std::string JsonData::BlackSmithShopData::GetName() const {
    // Depends on Init like the getter it calls: before that, the name is empty.
    return DataStringConverter::GetItemTypeString(m_btitemtype);
}
