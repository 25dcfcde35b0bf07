/*
 * Compares what the skills of the sample tables do, and what their texts say, with a table of rows
 * written by hand. For each row a scene is set up, the row is turned into the expected changes per
 * cell, the skill is cast and the difference between before and after is compared with them.
 * Skills that depend on chance are cast many times with different seeds. Finally the numbers in
 * the English and Korean texts must all occur in the rows of that skill.
 */
#include <gmock/gmock.h>

#include <map>
#include <regex>
#include <set>

#include "battle/skills/effect_types.h"
#include "battle/skills/formulas.h"
#include "data/texts/skill_info.h"
#include "engine/number.h"
#include "tests/support/battle/plain_battle.h"
#include "tests/support/battle/sample_tables.h"

using Skill::Refer, Skill::Type, Skill::Use;

namespace {

// Where the skills are cast; the front ranks are above.
//
//      own side                        enemies, on every cell
//                 FRIEND                  hidden     hidden     hidden
//      STRONGEST  ME                      .          FOE        .
//      TROUBLED            HURT           SHIELDED   WEAK       .
//                                         .          SUMMONER   .
//
// Sets of cells: the enemies first, then the own side.
using Units = unsigned;
// Bit n stands for cell n. The own side follows after the Board::COUNT cells of the enemies, so
// with 12 of those ME on 16 is the own cell 4.
constexpr Units Cells(std::initializer_list<int> cells) {
    Units units = 0;
    for (const int cell : cells) units |= 1u << cell;
    return units;
}
constexpr Units FOE = Cells({4}), SHIELDED = Cells({6}), WEAK = Cells({7}), SUMMONER = Cells({10}),
                FRIEND = Cells({13}), STRONGEST = Cells({15}), ME = Cells({16}), TROUBLED = Cells({18}),
                HURT = Cells({20});
// Around FOE, and everybody.
constexpr Units RANK = Cells({3, 4, 5}), COLUMN = Cells({1, 4, 7, 10}), CROSS = RANK | Cells({1, 7}),
                AROUND = CROSS | Cells({0, 2, 6, 8}), ENEMIES = (1u << Board::COUNT) - 1,
                TEAM = FRIEND | STRONGEST | ME | TROUBLED | HURT;
// It has no bits, so loops over cells pass it by and the code has to ask for it by comparison.
constexpr Units ANY = 0;  // one of the enemies that are not hidden, now this one, now that one
constexpr int MY_LIFE = 40, OFTEN_CRITICAL = 30;  // percent
constexpr float FULL_GAUGE = 1000, BLOW = 200;    // the blow is what passive skills answer to

// What becomes of them.
constexpr Type STRUCK = Type::PHYSICAL_ATT, HARMED = Type::FIX_DAMAGE, HEALED = Type::RECOVERY,
               GAINS = Type::RECOVERY, LOSES = Type::MINUS, SPARED = Type::DAMAGE_DEC, MORE = Type::BUFF,
               LESS = Type::DEBUFF, WOUNDED = Type::DOT, MENDED = Type::HOT, SHIELD = Type::SHIELD,
               STUNNED = Type::STUN, ASLEEP = Type::SLEEP, SILENT = Type::SILENCE,
               UNHEALED = Type::UNRECOVERY, IMMUNE = Type::IMMUNE, INVINCIBLE = Type::INVINCIBLE,
               HIDES = Type::HIDING, ACTS = Type::TURN_RECOVERY, CURED = Type::CRECOVERY,
               STRIPPED = Type::BUFF_REMOVE;

// By how much of what: in percent of a stat of its own or the caster's, or so many.
struct Of {
    Refer stat = Refer::NONE;
    // Says whose stat the percentage is taken from: that of the affected unit, or that of ME.
    // Points skips the stat, so the value is the amount itself.
    enum { Own, Mine, Points } how = Own;
};
constexpr Of MyAttack{Refer::PTK, Of::Mine}, MyMagic{Refer::MTK, Of::Mine}, MyDefence{Refer::PDF, Of::Mine},
    MyLife{Refer::HPP, Of::Mine}, TheBlow{Refer::DAMAGE}, Life{Refer::HPP}, Attack{Refer::PTK},
    Magic{Refer::MTK}, Defence{Refer::PDF}, MagicDefence{Refer::MDF}, Speed{Refer::ASP}, Mana{Refer::MPP},
    Gauge{Refer::ATG}, Balls{Refer::MBL, Of::Points}, Aim{Refer::HIT, Of::Points},
    Dodging{Refer::DOG, Of::Points}, Resistance{Refer::EFR, Of::Points},
    CriticalChance{Refer::CRI, Of::Points}, CriticalDamage{Refer::CRD, Of::Points};

// Lengths that are no count of turns. They become part of a condition's name in NameOf, so a buff
// that ends at a different time than promised does not match.
constexpr int THIS_TURN = -1, WHOLE_BATTLE = -2, WHILE_I_STAND = -3;

struct Effect {
    // The order of effects in a row matters for TheBlow: it refers to the damage of the last
    // strike before it, or to BLOW if there was none.
    Units who;
    Type deed;
    float value = 0;  // for states the turns
    Of of = {};
    int turns = 0;
    // Effects with less than 100 on the same cell must come together or not at all, because Try
    // knows only an outcome with luck and one without.
    int chance = 100;
};
constexpr Effect Sometimes(int chance, Effect effect) {
    effect.chance = chance;
    return effect;
}

struct Row {
    std::string name;
    std::vector<Effect> effects;
    // A skill with several occasions has one row for each, under the same name.
    Use when = Use::ATTACK;
};

// Claw's wound is given the critical chance of ME, so it is expected as often as ME lands a
// critical hit.
const Row ROWS[]{
    // Of summoners.
    {"Sword Swing", {{FOE, STRUCK, 100, MyAttack}}},
    {"Bow Shot", {{FOE, STRUCK, 100, MyAttack}}},
    {"Staff Bolt", {{FOE, STRUCK, 100, MyMagic}}},
    {"Twin Cut", {{FOE, STRUCK, 70, MyAttack}, {FOE, STRUCK, 70, MyAttack}}},
    {"Spirit Orb", {{FOE, STRUCK, 140, MyMagic}}},
    {"Aimed Shot", {{FOE, STRUCK, 120, MyAttack}, {FOE, LESS, 10, Defence, 2}}},
    {"Resonant Circle", {{TEAM, MORE, 20, Attack, 3}, {TEAM, MORE, 20, Magic, 3}}},
    {"Falling Star", {{CROSS, STRUCK, 210, MyMagic}}},
    {"Mending Song", {{HURT, HEALED, 260, MyMagic}}},
    {"Arrow Shower", {{ENEMIES, STRUCK, 95, MyAttack}}},
    {"Oath of Shields", {{TEAM, SHIELD, 18, Life, 3}}},
    // Basic ones of creatures.
    {"Bite", {{FOE, STRUCK, 100, MyAttack}}},
    {"Claw", {{FOE, STRUCK, 95, MyAttack}, Sometimes(OFTEN_CRITICAL, {FOE, WOUNDED, 20, MyAttack, 2})}},
    {"Headbutt", {{FOE, STRUCK, 90, MyAttack}, Sometimes(12, {FOE, STUNNED, 1})}},
    {"Ember Spit", {{FOE, STRUCK, 100, MyMagic}}},
    {"Bubble Shot", {{FOE, STRUCK, 92, MyMagic}, {FOE, LOSES, 8, Gauge}}},
    {"Feather Darts", {{ANY, STRUCK, 58, MyAttack}, {ANY, STRUCK, 58, MyAttack}}},
    {"Glimmer", {{FOE, STRUCK, 75, MyMagic}, {HURT, HEALED, 25, MyMagic}}},
    {"Vine Whip", {{RANK, STRUCK, 78, MyAttack}}},
    {"Shadow Nip", {{FOE, STRUCK, 88, MyMagic}, {ME, HEALED, 25, TheBlow}}},
    {"Pebble Toss", {{FOE, STRUCK, 105, MyAttack}}},
    // Active ones.
    {"Flame Stomp", {{ENEMIES, STRUCK, 95, MyMagic}}},
    {"Foxfire Dance",
     {{ANY, STRUCK, 72, MyMagic},
      {ANY, STRUCK, 72, MyMagic},
      {ANY, STRUCK, 72, MyMagic},
      {ANY, WOUNDED, 22, MyMagic, 3}}},
    {"Moonlit Howl", {{TEAM, MORE, 25, Attack, 3}, {FOE, STRUCK, 110, MyAttack}}},
    {"Shell Fortress", {{TEAM, SHIELD, 14, MyLife, 3}}},
    {"Tidal Sweep", {{COLUMN, STRUCK, 140, MyMagic}, {COLUMN, LESS, 15, Speed, 2}}},
    {"Dragon's Breath", {{ENEMIES, STRUCK, 115, MyMagic}, Sometimes(40, {ENEMIES, WOUNDED, 20, MyMagic, 2})}},
    {"Rockslide", {{AROUND, STRUCK, 150, MyAttack}}},
    {"Starlight Lullaby", {{RANK, ASLEEP, 2}, {RANK, LESS, 20, MagicDefence, 2}}},
    {"Morning Dew", {{TEAM, HEALED, 95, MyMagic}, {TROUBLED, CURED}}},
    {"Headlong Charge", {{FOE, STRUCK, 190, MyAttack}, Sometimes(45, {FOE, STUNNED, 1})}},
    {"Razor Gale", {{CROSS, STRUCK, 125, MyAttack}, {ME, MORE, 10, Dodging, 2}}},
    {"Star Sting", {{FOE, STRUCK, 150, MyAttack}, {FOE, WOUNDED, 35, MyAttack, 3}, {FOE, UNHEALED, 2}}},
    {"Goblin Prank", {{SHIELDED, STRIPPED}, {FOE, STRUCK, 160, MyMagic}, {FOE, SILENT, 2}}},
    {"Deep Dive", {{FOE, STRUCK, 185, MyMagic}, {ME, HIDES, 1}}},
    {"Hurrah for the Sun", {{STRONGEST, ACTS}, {TEAM, GAINS, 1, Balls}}},
    {"Heart of Stone", {{ME, INVINCIBLE, 1}, {TEAM, SPARED, 120, MyDefence}}},
    {"Hollow Gaze", {{ENEMIES, HARMED, 9, Life}, {ENEMIES, LESS, 12, Aim, 2}}},
    {"Honeypot Feast", {{TEAM, MENDED, 7, Life, 3}, {HURT, IMMUNE, 2}}},
    {"Moon Pounce", {{WEAK, STRUCK, 200, MyAttack}, {ME, MORE, 20, CriticalChance, 2}}},
    {"Mist Raid", {{FOE, STRUCK, 165, MyAttack}, {ME, HIDES, 1}}},
    // Passive ones.
    {"Warm Company", {{TEAM, MORE, 6, Life, WHILE_I_STAND}, {TEAM, HEALED, 6, Life}}},
    {"Pack Spirit", {{TEAM, MORE, 7, Attack, WHILE_I_STAND}}},
    {"Whisper from Below", {{ENEMIES, LESS, 8, MagicDefence, WHILE_I_STAND}}},
    {"Thorny Coat", {{FOE, HARMED, 18, TheBlow}}, Use::ATTACKED},
    {"Opening Cheer", {{TEAM, MORE, 12, Speed, 3}}, Use::CREATED},
    {"Woodland Grit", {{ME, MORE, 20, Defence, WHOLE_BATTLE}}, Use::CREATED},
    {"Hunter's Instinct", {{ME, HEALED, 15, MyLife}, {ME, GAINS, 1, Balls}}, Use::KILL},
    {"One Dewdrop", {Sometimes(35, {HURT, HEALED, 40, MyMagic})}, Use::NORMAL_TURN},
    {"Last Ember", {{ENEMIES, STRUCK, 70, MyMagic}}, Use::DIE},
    {"Answering Horns", {Sometimes(25, {FOE, HARMED, 45, MyAttack})}, Use::ATTACKED},
    {"Fearless Heart", {{ME, MORE, 35, Attack, THIS_TURN}}, Use::NORMAL_TURN},
    {"Clear Eyes", {{ME, MORE, 15, Resistance, WHOLE_BATTLE}}, Use::CREATED},
    {"Clear Eyes", {{ME, GAINS, 25, Gauge}}, Use::DEBUFF_REG},
    {"Uneasy Dreams", {Sometimes(35, {FOE, LESS, 12, Attack, 2})}, Use::DAMAGED},
    {"Wave Rider", {Sometimes(50, {ME, SHIELD, 6, MyLife, 2})}, Use::RECOVERY_TURN},
    {"Mist Step", {{ME, HIDES, 1}}, Use::CREATED},
    {"Mist Step", {{ME, MORE, 40, CriticalDamage, 2}}, Use::HIDING_ADD},
    {"Rising Magic", {{ME, MORE, 18, Magic, THIS_TURN}}, Use::ACTIVE_ATT},
    {"Mana Snatch", {{SUMMONER, LESS, 90, Mana}}, Use::CREATED},
    {"Trample", {{FOE, HARMED, 97, Life}}, Use::CREATED},
    {"Sit Down", {{FOE, HARMED, 85, Life}}, Use::CREATED},
};

// What has changed about one unit, by name and amount; and about all of them, by their cells.
using Changes = std::map<std::string, int>;
using Outcome = std::map<int, Changes>;

// Gives a condition a name that the promise and the real one share. Types that raise a stat are
// treated alike, as are those that lower one and the kinds of shield. The stat is named only for
// raising and lowering: a shield promised as a part of life thus matches one that carries another
// stat.
std::string NameOf(Type type, Refer stat, int turns) {
    const EffectType& row = EffectType::Of(type);
    const int change = row.Change();
    type = change > 0 ? MORE : change < 0 ? LESS : row.IsShield() ? SHIELD : type;
    return std::string(EnumName(type)) + (change == 0 ? "" : " " + std::string(EnumName(stat))) + " for " +
           std::to_string(turns);
}

// One battle for a single cast. Promised is asked before Cast, while the units still have the
// stats they were given.
class Scene {
public:
    explicit Scene(unsigned chance) {
        using enum Data::Abilitys;
        for (int cell = 0; cell < 2 * SIDE; ++cell) {
            // Enemies stand on every cell, but the own side only on the five named ones.
            if (!((ENEMIES | TEAM) >> cell & 1)) continue;
            Fighter& unit = cell < SIDE ? battle_.Foe(cell) : battle_.Friend(cell - SIDE);
            // A gauge of 500 leaves room both ways, for a loss of 80 by Bubble Shot as well as a
            // gain of 250 by Clear Eyes.
            unit.Set(HPP, 10'000).Set(MDF, 150).Set(REP, 5).data->normalRtime = 500;
            units_[cell] = &unit;
            // The first rank hides, so skills that pick an enemy must pass it by.
            if (cell < 3) unit.Give(HIDES);
            // Healing can only be seen on units that lack life; 2,000 missing is more than the 600
            // that Warm Company restores.
            if (cell >= SIDE) unit.data->NOW_HP = 8'000;
        }
        At(SUMMONER).Set(REP, 0).Set(MPP, 300).data->passiveState =
            std::make_shared<common_states>(DIC_TYPE::PLAYER_STATES);
        // Much more attack than the others have, which makes it the one that Hurrah for the Sun
        // should choose.
        At(STRONGEST).Set(PTK, 900);
        // Physical and magic attack differ, so a skill that uses the wrong one gives a wrong
        // amount. One percent of this life is 200, hence the 200 * MY_LIFE below.
        At(ME).Set(HPP, 20'000).Set(PTK, 300).Set(MTK, 500).Set(CRI, OFTEN_CRITICAL);
        // FOE outlives Trample, which takes 9,700 of its 9,800. SHIELDED has less life than WEAK,
        // but bears 3,200 with its shield against 1,500, so Moon Pounce goes for WEAK.
        for (auto [unit, life] :
             {std::pair{FOE, 9'800}, {SHIELDED, 1'200}, {WEAK, 1'500}, {ME, 200 * MY_LIFE}, {HURT, 2'000}})
            At(unit).data->NOW_HP = life;
        // One harmful condition here against two on TROUBLED, so Morning Dew has to pick the unit
        // with more of them.
        At(FRIEND).Give(WOUNDED);
        // The shield must stay first, as Look reads its value from there. Both units get exactly
        // two conditions, the number that Add takes off for a cure or a stripping.
        given_ = {At(SHIELDED).Give(SHIELD, Refer::SHIELD, 2000), At(SHIELDED).Give(MORE, Refer::PTK, 1),
                  At(TROUBLED).Give(LESS, Refer::PTK, 1), At(TROUBLED).Give(WOUNDED)};
        // Comes last, so that nothing drawn while setting up shifts the numbers of the cast.
        Well512::SetSeed(chance);
    }

    Outcome Cast(const SkillRule& skill, Use when) {
        const Outcome before = Look();
        // When ME is attacked or dies, the blow comes from FOE; on the other occasions ME deals
        // it.
        const bool isAnswer = when == Use::ATTACKED || when == Use::DIE;
        const auto blow = std::make_shared<SkillActionData>();
        blow->type = STRUCK;
        blow->value = BLOW;
        // Roles for kills give no result unless their cause killed; other rows are not meant to
        // mind.
        blow->isKill = true;
        blow->caster = &At(isAnswer ? FOE : ME);
        blow->target = &At(isAnswer ? ME : FOE);
        // Ordinary skills take this way too, with Use::ATTACK as their occasion.
        for (const auto& tree : SkillManager::UsePassiveSkill(skill, At(ME), when, blow, {1000, 1000}, true))
            At(ME).ApplyActions(tree, false);
        Outcome after = Look();
        for (auto& [cell, changes] : after) {
            // Leaves only the differences. A condition that is gone appears with a negative
            // amount, and one whose turns changed shows up twice, since the turns are in its name.
            // Zeros are dropped because a promise does not list what stays the same.
            for (const auto& [name, value] : before.at(cell)) changes[name] -= value;
            std::erase_if(changes, [](const auto& change) { return change.second == 0; });
        }
        return after;
    }

    // What the row says; without luck, only what always comes.
    Outcome Promised(const Row& row, bool isLucky) {
        Outcome outcome;
        // Thorny Coat has no strike of its own and so returns 18 percent of 200, which is 36.
        int blow = ToInt(BLOW);
        for (const Effect& effect : row.effects) {
            if (!isLucky && effect.chance < 100) continue;
            for (const auto& [cell, unit] : units_)
                if (effect.who >> cell & 1) Add(effect, *unit, outcome[cell], blow);
            // Measured on FOE, whoever is hit in the end. That works because the enemies that are
            // not hidden have the same defence.
            if (effect.who == ANY) Add(effect, At(FOE), outcome[SOMEBODY], blow);
        }
        return outcome;
    }

    // SOMEBODY lies below the number of any cell, so it can be a key in the same map.
    static constexpr int SIDE = static_cast<int>(Board::COUNT), SOMEBODY = -1;

private:
    // Expects a set of a single cell; of several it would take the lowest.
    Fighter& At(Units unit) { return *units_.at(std::countr_zero(unit)); }

    Outcome Look() {
        Outcome outcome;
        for (const auto& [cell, unit] : units_) {
            Changes& seen = outcome[cell];
            seen = {{"life", unit->data->NOW_HP},
                    {"gauge", unit->data->normalRtime},
                    {"balls", unit->data->magicBallStack},
                    {"spared", unit->data->damageDecValue},
                    {"turns", static_cast<int>(std::ranges::count(battle_.turns, unit, &Turn::second))}};
            // Conditions given by the scene are only counted, so that losing them shows up apart
            // from what the skill adds. States without a value count as 1, to match the single
            // step that Add takes for them.
            for (const ConditionList* list : {&unit->_Conditions, &unit->_PassiveConditions})
                for (const ConditionRef& each : list->items)
                    if (std::ranges::count(given_, each))
                        ++seen["had before"];
                    else
                        seen[NameOf(each->type, each->condition, each->leftTurn)] +=
                            std::max(ToInt(each->value), 1);
        }
        // Life and shield are added up, so a blow costs the same whether the shield catches it or
        // not. The value is read from the kept condition, not from the unit, so stripping the
        // shield does not look like a loss of life.
        outcome[std::countr_zero(SHIELDED)]["life"] += ToInt(given_[0]->value);
        return outcome;
    }

    void Add(const Effect& effect, Fighter& unit, Changes& to, int& blow) {
        const Refer stat = effect.of.stat;
        // The amount that stands for 100 percent. Points have to be asked for first, because their
        // stat would otherwise be looked up: with 100 here, a value of 1 gives exactly one ball.
        const float whole = effect.of.how == Of::Points ? 100
                            : stat == Refer::DAMAGE     ? static_cast<float>(blow)
                            : stat == Refer::ATG
                                ? FULL_GAUGE
                                : (effect.of.how == Of::Mine ? At(ME) : unit).data->GetOri(stat);
        const int amount = ToInt(whole * effect.value / 100);
        if (effect.deed == STRUCK) {
            // The stat behind a strike decides which defence it meets.
            const Refer defence = stat == Refer::PTK ? Refer::PDF : Refer::MDF;
            // Kept for later effects of the row: Shadow Nip heals 25 percent of this damage, after
            // defence, and not of the attack.
            blow = Formulas::GetDamage(amount, ToInt(unit.data->GetOri(defence)), 0, Formulas::NONE);
            to["life"] -= blow;
        } else if (effect.deed == HARMED) {
            to["life"] -= amount;
        } else if (effect.deed == HEALED || effect.deed == LOSES) {
            // Healing and other gains are the same type, so the stat decides whether life, gauge
            // or balls change.
            to[stat == Refer::ATG   ? "gauge"
               : stat == Refer::MBL ? "balls"
                                    : "life"] += effect.deed == LOSES ? -amount : amount;
        } else if (effect.deed == SPARED) {
            to["spared"] += amount;
        } else if (effect.deed == ACTS) {
            ++to["turns"];
        } else if (effect.deed == CURED || effect.deed == STRIPPED) {
            to["had before"] -= 2;
        } else if (stat == Refer::NONE) {
            // For plain states the value holds the turns, so it goes into the name and the amount
            // is one.
            ++to[NameOf(effect.deed, stat, ToInt(effect.value))];
        } else {
            to[NameOf(effect.deed, stat, effect.turns)] += amount;
        }
    }

    using Turn = std::pair<TurnType, TargetBase*>;
    PlainBattle battle_;
    // They point into the battle above and last just as long.
    std::map<int, Fighter*> units_;
    std::vector<ConditionRef> given_;  // by us: a shield and another blessing, two things that harm
};

// Casts it once, or as often as chances need to show.
void Try(const Row& row, const SkillRule& skill) {
    const bool isOnSomebody = std::ranges::count(row.effects, ANY, &Effect::who) > 0;
    const bool isByLuck =
        std::ranges::any_of(row.effects, [](const Effect& effect) { return effect.chance < 100; });
    // The number of the cast is the seed, so a row gives the same result on each run. A single
    // cast is enough where nothing is left to chance.
    const int casts = isOnSomebody || isByLuck ? 300 : 1;
    std::map<int, int> lucky;  // how often, by cells
    std::set<int> reached;
    for (int cast = 0; cast < casts; ++cast) {
        Scene scene(static_cast<unsigned>(cast));
        Outcome promised = scene.Promised(row, true), always = scene.Promised(row, false);
        for (auto& [cell, changes] : scene.Cast(skill, row.when)) {
            // It is not known which enemy was hit, so the changes on all of them are taken off one
            // common promise. Nothing may be left over at the end.
            if (isOnSomebody && cell < Scene::SIDE) {
                if (!changes.empty()) reached.insert(cell);
                for (const auto& [name, value] : changes) always[Scene::SOMEBODY][name] -= value;
            } else if (changes == promised[cell]) {
                // Untouched cells land here as well, since nothing happened and nothing was
                // promised. That does no harm: the count is read only where an effect has a
                // chance.
                ++lucky[cell];
            } else {
                // Without luck the effects that are certain must still be there, and nothing else.
                ASSERT_EQ(changes, always[cell]) << "on cell " << cell;
            }
        }
        for (const auto& [name, missing] : always[Scene::SOMEBODY]) ASSERT_EQ(missing, 0) << name;
    }
    // At 300 casts a chance of 50 percent strays by about 3 points, so 8 leaves room for that and
    // still notices a wrong chance.
    for (const Effect& effect : row.effects)
        for (int cell = 0; cell < 2 * Scene::SIDE; ++cell)
            if (effect.chance < 100 && effect.who >> cell & 1)
                EXPECT_NEAR(lucky[cell] * 100 / casts, effect.chance, 8);
    // Over all casts each visible enemy must have been hit at least once, and none of the hidden
    // ones on cells 0 to 2.
    if (isOnSomebody) EXPECT_EQ(reached, (std::set{3, 4, 5, 6, 7, 8, 9, 10, 11}));
}

// Every number that players read there.
std::set<float> NumbersIn(const std::string& text) {
    std::set<float> numbers;
    // Colour tags go first, as their digits would be taken for numbers: [FF9F28] would yield 9 and
    // 28.
    const std::string plain = std::regex_replace(text, std::regex(R"(\[[0-9A-F]{6}\])"), "");
    const std::regex number(R"(\d+(\.\d+)?)");
    for (std::sregex_iterator found(plain.begin(), plain.end(), number), end; found != end; ++found)
        numbers.insert(std::stof(found->str()));
    return numbers;
}

}  // namespace

TEST(Skills, DoWhatTheirTextsSay) {
    const DataManager& tables = SampleTables();
    for (const auto& [idx, skill] : tables._Skills->skill) {
        // The rows use English names. It has to be set for each skill, because the loop below ends
        // with Korean.
        DataManager::Language = "EN";
        const std::string name = skill.GetName();
        SCOPED_TRACE(name);
        // Where it is trained, "up to" stands before each number.
        EXPECT_THAT(GetSkillInfo(skill, 1000, 1000, true),
                    testing::Not(testing::ContainsRegex("(\\b[Aa] |[+])\\[FF9F28\\]up to")));
        // Numbers that the texts may mention, gathered from all rows of this skill.
        std::set<float> told;
        for (const Row& row : ROWS) {
            if (row.name != name) continue;
            Try(row, *tables._SkillRules->Get(idx));
            for (const Effect& effect : row.effects)
                for (const float number : {effect.value, 1.0f * effect.turns, 1.0f * effect.chance})
                    told.insert(number);
        }
        // A skill that is added to the sample tables without a row here fails at this point.
        EXPECT_FALSE(told.empty()) << "has no row";
        // Zeros come from effects without a value or turns and would otherwise let a text pass
        // that promises 0.
        told.erase(0);
        // Texts may name this share of life as a condition, which no effect in the rows contains.
        told.insert(MY_LIFE);
        for (const char* language : {"EN", "KO"}) {
            DataManager::Language = language;
            const std::string text = GetSkillInfo(skill, 1000, 1000, false);
            // Works one way only: a number in the text that no row has is found, but not one that
            // the text leaves out. Both sets are sorted, as std::ranges::includes requires.
            EXPECT_TRUE(std::ranges::includes(told, NumbersIn(text))) << text;
        }
    }
}
