/*
 * Plays short battles with a summoner and checks how weapon, skill books, mana and conditions
 * shape her turns, both when a player chooses and when she plays by herself. The tests fill the
 * player's loadout before they add the summoner, then drive turns with Play, or with Begin, some
 * choices and Finish. Choice bundles this setup for the tests in which a skill is picked, with a
 * BlindScreen that shows what is asked and marked. Results are read from life, mana, animator
 * states and the bout's journal.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/model/items/equip_item_data.h"
#include "data/model/items/skill_item_data.h"
#include "engine/scene/object.h"
#include "engine/tween/animation.h"
#include "tests/support/battle/bout.h"

using Data::ControlType, Data::ITEM_TYPE, Skill::Refer, Skill::Type, testing::Contains, testing::IsEmpty,
    testing::Not;

namespace {

constexpr int TWIN_CUT = 10310001, ORB = 10310002;                // normal: for a sword, for a staff
constexpr int STAR = 10310005, SONG = 10310006, OATH = 10310008;  // active: a foe, a friend, nobody is picked

std::shared_ptr<Data::SkillBookItemData> Book(int row) {
    SkillItem record;
    record.idx = record.sidx = row;
    record.jam1 = record.jam2 = 1000;
    return std::make_shared<Data::SkillBookItemData>(record);
}

std::shared_ptr<Data::EquipSummonerItemData> Piece(int row) {
    SummonerEquipItem record;
    record.idx = record.sidx = row;
    return std::make_shared<Data::EquipSummonerItemData>(record);
}

// A player's summoner with a staff in its active turn, and one creature on each side.
struct Choice {
    Bout bout;
    BlindScreen screen;
    // Entry 0 is the weapon, here a staff. The loadout gets only a pointer to this set.
    SummonerEquipSet equip{Piece(30201001)};
    SummonerBase* summoner;
    PetBase *own, *foe;

    Choice() {
        bout.player.loadout.equip = &equip;
        summoner = &bout.AddSummoner(ControlType::Player);
        // Far more than she can hold: the sum is cut to her limit, so each choice starts with 306
        // mana.
        summoner->MpChange(1000);
        own = &bout.Add(ControlType::Player, 1, Bout::Creature());
        foe = &bout.Add(ControlType::Enemy, 1, Bout::Creature());
        bout.journal.clear();
        bout.Begin(*summoner, TurnType::Active);
    }
    bool IsOver() const { return !bout.journal.empty(); }
};

}  // namespace

// Weapon 0 leaves the slot empty, and she then fights just as with 30101001. In each row mp is
// three tenths of mpp with the fraction cut off: 255 gives 76 and 306 gives 91.
TEST(Summoner, FightsByItsWeapon) {
    const struct {
        int weapon;
        float speed, hpp, mpp, crd;
        int mp;
        const char* state;
    } cases[] = {{0, 1.5f, 1100, 255, 0, 76, "sword_attack_00"},
                 {30101001, 1.5f, 1100, 255, 0, 76, "sword_attack_00"},
                 {30201001, 0.5f, 1000, 306, 0, 91, "staff_attack_00"},
                 {30301001, 1.25f, 1000, 255, 30, 76, "bow_attack_00"}};
    for (const auto& row : cases) {
        Bout bout;
        SummonerEquipSet equip;
        if (row.weapon) equip[0] = Piece(row.weapon);
        bout.player.loadout.equip = &equip;
        SummonerBase& summoner = bout.AddSummoner(ControlType::Player);
        PetBase& foe = bout.Add(ControlType::Enemy, 1, Bout::Creature());
        EXPECT_EQ(summoner._AttackSPDWeight, row.speed) << row.weapon;
        EXPECT_EQ(summoner.GetState().Get(Refer::HPP), row.hpp) << row.weapon;
        EXPECT_EQ(summoner.GetState().Get(Refer::MPP), row.mpp) << row.weapon;
        EXPECT_EQ(summoner.GetState().GetPassiveBuffs(Refer::CRD), row.crd) << row.weapon;
        EXPECT_EQ(summoner.GetMp(), row.mp) << row.weapon;

        std::vector<std::string> states;
        // Names are collected while the turn runs, so the listener is added before Play.
        summoner.Model().GetAnimator()->left.Add([&](const std::string& state) { states.push_back(state); });
        EXPECT_GT(bout.Play(summoner, TurnType::Normal), 0) << row.weapon;
        EXPECT_THAT(states, Contains(row.state));
        EXPECT_LT(foe.GetState().NOW_HP, 1000) << row.weapon;
    }
}

// A normal book replaces the plain attack only if she can use it. TWIN_CUT costs 12: with 100 mana
// she strikes twice and keeps 88, with 11 she is one short and strikes once for nothing. ORB wants
// a staff, which she lacks here, and OATH is an active skill, so both rows end in the plain blow.
TEST(Summoner, UsesItsNormalBookWhenItCan) {
    const struct {
        int book, mana, cost;
        size_t blows;
    } cases[] = {{TWIN_CUT, 100, 12, 2}, {TWIN_CUT, 11, 0, 1}, {ORB, 100, 0, 1}, {OATH, 100, 0, 1}};
    for (const auto& [book, mana, cost, blows] : cases) {
        Bout bout;
        bout.player.loadout.skills = {Book(book)};
        SummonerBase& summoner = bout.AddSummoner(ControlType::Player);
        PetBase& foe = bout.Add(ControlType::Enemy, 1, Bout::Creature());
        // MpChange adds, so the difference sets an exact amount: from the starting 76 it takes 24
        // to reach 100 and -65 to reach 11.
        summoner.MpChange(mana - summoner.GetMp());
        bout.Begin(summoner, TurnType::Normal);
        // Begin alone has queued the blows and taken the price; no time has run yet.
        EXPECT_EQ(summoner._ActionList.size(), blows) << book;
        EXPECT_EQ(summoner.GetMp(), mana - cost) << book;
        int changes = 0;
        for (int life = 1000, i = 0; i < 150; ++i) {
            bout.Run(0.02);
            if (std::exchange(life, foe.GetState().NOW_HP) != life) ++changes;
        }
        EXPECT_EQ(static_cast<size_t>(changes), blows) << "each at its own moment";
    }
}

TEST(Summoner, GathersManaFasterWhileConcentrating) {
    Bout bout;
    SummonerBase& summoner = bout.AddSummoner(ControlType::Player);
    summoner.GetState().statesData->SetData(Data::Abilitys::RMP, 10'000);
    auto gain = [&] {
        // 255 is all she can hold without a weapon, so this empties her and the returned mana is
        // the gain alone.
        summoner.MpChange(-255);
        summoner.TurnRecovery();
        return summoner.GetMp();
    };
    EXPECT_EQ(gain(), 50) << "from the beginning";
    BlindScreen screen;
    // The active turn ends the concentration she enters the battle with, which halves the gain
    // until she chooses it again.
    bout.Begin(summoner, TurnType::Active);
    EXPECT_EQ(gain(), 25);
    summoner.Concentration();
    bout.Finish();
    EXPECT_EQ(gain(), 50);
}

// A touch, a button or the automatic play can come at any time: only one choice counts, and only in the turn.
TEST(Summoner, OneChoiceForEachTurn) {
    {
        Choice choice;
        EXPECT_TRUE(choice.screen.asks);
        EXPECT_TRUE(choice.summoner->OnSelectTarget(*Book(STAR)));
        EXPECT_EQ(choice.screen.marks, ControlType::Enemy);
        choice.summoner->OnSelected(*choice.own);
        EXPECT_EQ(choice.summoner->GetMp(), 306) << "no pick: it is on the wrong side";
        choice.summoner->OnSelected(*choice.foe);
        EXPECT_EQ(choice.summoner->GetMp(), 306 - 40);
        // The valid pick has spent the turn. Neither a second touch nor Concentration nor the
        // automatic play may charge another 40, so she stays at 266.
        choice.summoner->OnSelected(*choice.foe);
        choice.summoner->Concentration();
        choice.summoner->SetAuto(true);
        EXPECT_GT(choice.bout.Finish(), 0);
        EXPECT_LT(choice.foe->GetState().NOW_HP, 1000);
        EXPECT_EQ(choice.summoner->GetMp(), 306 - 40);
    }
    using Ending = void (*)(SummonerBase&);
    // Each lambda has a type of its own; turning them into Ending gives the braced list the single
    // type that the loop needs.
    for (const Ending end : {Ending([](SummonerBase& s) { s.Concentration(); }),
                             Ending([](SummonerBase& s) { s.SetAuto(true); }),
                             Ending([](SummonerBase& s) { s.SummonAction(); })}) {
        Choice choice;
        // The pick is left pending on purpose: whatever ends the turn must also withdraw the
        // marks, and touches before or after Finish must no longer cast STAR.
        choice.summoner->OnSelectTarget(*Book(STAR));
        end(*choice.summoner);
        EXPECT_EQ(choice.screen.marks, ControlType::None);
        choice.summoner->OnSelected(*choice.foe);
        EXPECT_GT(choice.bout.Finish(), 0);
        choice.summoner->OnSelected(*choice.foe);
        choice.bout.Run(2);
        EXPECT_EQ(choice.foe->GetState().NOW_HP, 1000);
        EXPECT_THAT(choice.bout.journal, Not(Contains("ended out of turn")));
    }
}

TEST(Summoner, GoesOnChoosingWhenASkillIsMissing) {
    Choice choice;
    // A book without a skill is refused and does not use up the turn: SONG can still be chosen,
    // and after CancelSelect so can Concentration.
    EXPECT_FALSE(choice.summoner->OnSelectTarget(Data::SkillBookItemData()));
    EXPECT_TRUE(choice.summoner->OnSelectTarget(*Book(SONG)));
    EXPECT_EQ(choice.screen.marks, ControlType::Player);
    choice.summoner->CancelSelect();
    choice.summoner->Concentration();
    EXPECT_GT(choice.bout.Finish(), 0);
}

TEST(Summoner, SingsForNobodyWhenAlone) {
    Choice choice;
    EXPECT_TRUE(choice.summoner->HasTarget(*Book(SONG)));
    choice.own->GetState().NOW_HP = 0;
    choice.own->Dead();
    EXPECT_FALSE(choice.summoner->HasTarget(*Book(SONG))) << "she cannot be picked herself";
    EXPECT_TRUE(choice.summoner->HasTarget(*Book(STAR)));
    EXPECT_TRUE(choice.summoner->HasTarget(*Book(OATH))) << "nobody has to be picked";
}

TEST(Summoner, MayUseASkillInsteadOfSummoning) {
    Choice choice;
    choice.summoner->Concentration();
    choice.bout.Finish();
    choice.bout.Begin(*choice.summoner, TurnType::Summon);
    // False means here that no pick is awaited, not that the skill failed: OATH needs nobody, goes
    // off at once and leaves her with the shield.
    EXPECT_FALSE(choice.summoner->OnSelectTarget(*Book(OATH)));
    EXPECT_GT(choice.bout.Finish(), 0);
    EXPECT_TRUE(choice.summoner->IsShield());
}

TEST(Summoner, FallsToDamageOverTimeWithoutAnAttack) {
    Bout bout;
    SummonerBase& summoner = bout.AddSummoner(ControlType::Player);
    PetBase& foe = bout.Add(ControlType::Enemy, 1, Bout::Creature());
    auto poison = std::make_shared<SkillActionData>();
    poison->type = poison->addCondition->type = Type::DOT;
    poison->addCondition->leftTurn = 3;
    // Enough to fell her before she strikes, so the foe keeps its 1000.
    poison->addCondition->value = 5000;
    summoner.AddCondition(poison);
    EXPECT_GT(bout.Play(summoner, TurnType::Normal), 0);
    bout.Run(2);
    EXPECT_EQ(foe.GetState().NOW_HP, 1000);
    // Counted after more time has run, so a defeat reported twice would show.
    EXPECT_EQ(std::ranges::count(bout.journal, "lost"), 1);
    EXPECT_EQ(summoner.Model().GetAnimator()->Current(), "die") << "and stays down";
}

// With 100 mana she pays 30 and 40 + 10 and keeps 20, too little for 50 + 20. With 255 all three
// cost 30 + 50 + 70 = 150, which leaves 105. With 20 she can afford neither the first pet nor the
// skill, which costs 35.
TEST(SummonerAI, BringsWhatItCanPayFor) {
    // The deck's pets cost 30, 40 and 50, and the second and third of a turn 10 and 20 more.
    const struct {
        int mana;
        bool hasSkill, isSilenced;
        int summoned, left;  // pets, mana
    } cases[] = {{100, false, false, 2, 20},
                 {255, true, false, 3, 105},
                 {20, true, false, 0, 20},
                 {255, true, true, 3, 105}};
    for (const auto& row : cases) {
        Bout bout;
        Loadout& side = bout.player.loadout;
        // The list runs 50, 30, 40 while m_bEntry says 3, 1, 2. Bringing pets in list order would
        // leave 10 mana in the first row instead of 20.
        for (int i : {2, 0, 1}) {
            auto pet = Bout::Creature();
            pet->summonMP = 30 + 10 * i;
            side.petDatas[pet->uid()] = pet;
            // All three want slot 5, counted from 1, which is Of(4) below; only the first can have
            // it.
            side.deck.push_back({.m_bSlotNum = 5, .m_bEntry = i + 1, .m_petIdx = pet->uid()});
        }
        // The first book is null, so the search for a skill has to step over an empty slot.
        side.skills = {nullptr, row.hasSkill ? Book(OATH) : nullptr};
        SummonerBase& summoner = bout.AddSummoner(ControlType::Player);
        summoner.MpChange(row.mana - summoner.GetMp());
        auto silence = std::make_shared<SkillActionData>();
        silence->type = silence->addCondition->type = Type::SILENCE;
        // Long enough to cover both turns played below.
        silence->addCondition->leftTurn = 9;
        if (row.isSilenced) summoner.AddCondition(silence);

        EXPECT_GT(bout.Play(summoner, TurnType::Active), 0);
        // One place on the board is the summoner's own and is not counted as a pet.
        EXPECT_EQ(Board::COUNT - 1 - bout.player.GetEmptyCount(), row.summoned) << row.mana;
        EXPECT_TRUE(row.summoned == 0 || bout.player.At(CellPos::Of(4))) << "the first one on its own place";
        EXPECT_EQ(summoner.GetMp(), row.left) << row.mana;

        // With nobody left to bring it uses its skill, if it may.
        if (row.summoned < 3) continue;
        // Silence stops the skill but not the summoning: of the two rows with 255 mana, one goes
        // from 105 to 70 and gains the shield, the other keeps 105.
        const bool casts = !row.isSilenced;
        bout.Play(summoner, TurnType::Active);
        EXPECT_EQ(summoner.GetMp(), casts ? row.left - 35 : row.left);
        EXPECT_EQ(summoner.IsShield(), casts);
    }
}
