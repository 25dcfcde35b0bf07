/*
 * Checks how pet skills are trained and changed, first through plain functions over sample tables,
 * then through the windows of a running client. The function tests build a pet and a core by hand
 * and compare places, rates and unmet conditions. The window tests sign in as a veteran, touch
 * their way to a hall and compare what the player owns with what was read before the touch. Rolls
 * and refusals are planned in the sandbox before the touch that sends the request, so that the
 * answer is known in advance.
 */
#include "data/growth/training.h"

#include "data/growth/skill_change.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "screens/growth/frame/pet_info_main.h"
#include "screens/growth/training/skill_text.h"
#include "screens/roster/pets/pet_info.h"
#include "signals/growth.h"
#include "tests/support/battle/sample_tables.h"
#include "tests/support/journey/journey.h"

using Data::UserData;
using testing::ContainsRegex;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

constexpr int FOX = 100122;  // rare, of fire

// Fire and Wind are written after SetInfoFromPacket, so they stand whatever the record brought.
// The three skills are fresh objects, and the passive one keeps its default index.
PetData Fox(int level = 20) {
    P_PET_LIST_INFO record;
    record.idx = 1;
    record.sidx = FOX;
    record.lv = level;
    record.grade = 2;
    PetData pet;
    pet.SetInfoFromPacket(record);
    pet.petInfo->pe1 = static_cast<int>(Data::Elemental::Fire);
    pet.petInfo->pe2 = static_cast<int>(Data::Elemental::Wind);
    for (auto* skill : {&pet.skill_normal, &pet.skill_active, &pet.skill_passive})
        *skill = std::make_shared<pet_skill_info>();
    pet.skill_normal->skill_idx = 11310001;
    pet.skill_active->skill_idx = 11320015;
    return pet;
}

}  // namespace

TEST(SkillTraining, KnowsPlacesRatesAndLimits) {
    const DataManager& tables = SampleTables();
    PetData pet = Fox();
    // PlaceOfSkill counts from 1, which leaves 0 to say that no place was found. FirstPlace below
    // counts from 0, so its 1 is the active skill.
    EXPECT_EQ(PlaceOfSkill(pet, 11320015), 2);
    EXPECT_EQ(PlaceOfSkill(pet, 0), 0);
    pet.skill_active->skill_idx = 11310001;
    EXPECT_EQ(PlaceOfSkill(pet, 11310001), 1) << "the first of two";
    pet.skill_normal->skill_idx = 11310010;  // cannot be trained
    EXPECT_EQ(FirstPlace(pet, *tables._SkillBookTable), 1);
    // With the normal skill untrainable and the active place emptied, the search moves on to 2,
    // the passive place.
    pet.skill_active->skill_idx = 0;
    EXPECT_EQ(FirstPlace(pet, *tables._SkillBookTable), 2);

    JsonData::TrainingTable training;
    // The increase for level 3 is stored at 2, so that level gives 15000 + 2500 = 17500. Level 0
    // adds nothing, and level 4 has no entry, which is told as nullopt and not as the bare rate.
    training.petPerEinchentChance[2].m_nincrease = 2500;
    JsonData::PetSkillBookData book;
    book.m_nskillrate = 15000;
    EXPECT_EQ(ActivationRate(book, 0, training), 15000);
    EXPECT_EQ(ActivationRate(book, 3, training), 17500);
    EXPECT_EQ(ActivationRate(book, 4, training), std::nullopt);

    // A second value of 0 does not count against the skill: 1500 with 0 reaches 1500, but 1500
    // with 1400 does not, since the second value falls short.
    const struct {
        int value1, value2, threshold;
        bool isNear;
    } cases[] = {{1500, 0, 1500, true}, {1500, 1400, 1500, false}, {0, 0, 1, false}, {0, 0, 0, true}};
    for (const auto& [value1, value2, threshold, isNear] : cases)
        EXPECT_EQ(IsNearMost(value1, value2, threshold), isNear) << value1 << " " << value2;

    constexpr int BITE = 11310001, CLAW = 11310002;  // that use one talent and both
    // Only a talent that the skill uses can be lost: for BITE the fall from 1240 to 1000 in the
    // second is ignored. Its own fall from 1100 to 1000 counts, while 1009 to 1000 and 950 to 800
    // do not. CLAW loses by its second talent, 1100 to 1000, even though the first one rises.
    const struct {
        int skill;
        Talents now, next;
        bool isLost;
    } changes[] = {{BITE, {1100, 800}, {1000, 1000}, true},
                   {BITE, {1100, 800}, {1130, 800}, false},
                   {BITE, {1009, 1240}, {1000, 1000}, false},
                   {BITE, {950, 800}, {800, 800}, false},
                   {CLAW, {900, 1100}, {1000, 1000}, true}};
    for (const auto& [skill, now, next, isLost] : changes)
        EXPECT_EQ(IsTrainingLost(skill, now, next, tables), isLost) << skill << " " << now[0];
}

TEST(SkillChange, AsksWhatTheCoreAsks) {
    const DataManager& tables = SampleTables();
    const GrowthRanks& ranks = tables._GlobalConfigureTable->PetPotenGrade;
    const PetData pet = Fox();
    // Applies the given changes to a core that asks for nothing and returns the indices of the
    // conditions that the pet fails. Each call also checks that ConditionCheck agrees with the
    // list, so the short answer and the detailed one cannot drift apart.
    auto unmet = [&](auto... conditions) {
        // Element and grade are cleared by hand because a core left at its defaults fails the
        // check, as the sealed one below shows.
        Data::PetSkillCoreItemData core;
        core.elemental = Data::Elemental::None;
        core.petGrade = Data::Grade::NONE;
        (conditions(core), ...);
        std::vector<int> missing;
        const MetConditions met = ConditionsMet(pet, core, ranks);
        for (int i = 0; i < CONDITIONS; ++i)
            if (!met[static_cast<size_t>(i)]) missing.push_back(i);
        EXPECT_EQ(ConditionCheck(pet, core, ranks), missing.empty());
        return missing;
    };
    EXPECT_THAT(unmet(), ElementsAre());
    EXPECT_THAT(unmet([](auto& core) { core.petSidx = 100133; }), ElementsAre(SPECIES));
    EXPECT_THAT(unmet([](auto& core) { core.petRace = Data::PetRace::DRAGON; }), ElementsAre(RACE));
    EXPECT_THAT(unmet([](auto& core) { core.elemental = Data::Elemental::Wind; }), ElementsAre())
        << "its second one";
    EXPECT_THAT(unmet([](auto& core) { core.elemental = Data::Elemental::Dark; }), ElementsAre(ELEMENT));
    EXPECT_THAT(unmet([](auto& core) { core.petGrade = Data::Grade::RARE; }), ElementsAre());
    EXPECT_THAT(unmet([](auto& core) { core.petGrade = Data::Grade::UNIQUE; }), ElementsAre(GRADE));
    EXPECT_THAT(unmet([](auto& core) { core.petPotenGrade = 15; }), ElementsAre(RANK));
    EXPECT_THAT(unmet([](auto& core) { core.petPotenGrade = 99; }), ElementsAre()) << "no such rank";
    EXPECT_THAT(unmet([](auto& core) { core.petPotenGrade = 4, core.petStat = -1; }), ElementsAre(RANK));
    EXPECT_EQ(pet.GetRateString(static_cast<Data::Abilitys>(-1)), "") << "of a core that names no stat";
    // The level is an inclusive lower limit: a pet of level 20 meets 20 and fails 21.
    EXPECT_THAT(unmet([](auto& core) { core.petLv = 20; }), ElementsAre());
    EXPECT_THAT(unmet([](auto& core) { core.petLv = 21; }), ElementsAre(LEVEL));
    const Data::PetSkillCoreItemData sealed;  // says nothing of itself
    EXPECT_FALSE(ConditionCheck(pet, sealed, ranks));

    Data::PetSkillCoreItemData core;
    core.elemental = Data::Elemental::None;
    core.petGrade = Data::Grade::NONE;
    const Data::PetMap pets = {{1, std::make_shared<PetData>(pet)}};
    // The lambda holds the core by reference, so each call sees the fields set since the last one.
    // The order of choice shows in the three answers: an owned pet that fits, then some pet of the
    // wanted race from the table, and a named species before both, although the race is still set
    // to DRAGON.
    const auto learner = [&] { return ModelOfLearner(core, pets, tables._PetTable->pettable, ranks); };
    EXPECT_EQ(learner(), pet.model_idx) << "the player's own";
    core.petRace = Data::PetRace::DRAGON;
    const int dragon = learner();
    EXPECT_TRUE(std::ranges::any_of(tables._PetTable->pettable, [&](const auto& each) {
        return each.second.m_nmodelprefab == dragon && each.second.m_brace == int(Data::PetRace::DRAGON);
    }));
    core.petSidx = pet.idx();
    EXPECT_EQ(learner(), pet.petTableData->m_nmodelprefab) << "whom it names";

    JsonData::PetSkillChangeData species;
    // The skill that the pet already has in this place and 999, which the book table does not
    // know, are dropped. The others keep the order of the list.
    species.nPetNormalSkill = {11310001, 11310007, 999, 11310005};
    EXPECT_THAT(SkillsToLearn(pet, 0, species, *tables._SkillBookTable), ElementsAre(11310007, 11310005));
}

namespace {

class TrainingHall : public JourneyTest {
protected:
    TrainingHall() { StartAs("veteran"); }

    // May be called from the town or from within the training menu, as the town's button is
    // touched only when the menu is not in sight.
    void Enter(const std::string& hall) {
        if (!client->Sees("PetTrainingMain")) Touch("TownTraining");
        Touch(hall);
        client->See("PetInfoMain");
        client->Pass(0.5);
    }
    // Looks the pet up at each call, so a test reads the present state even if an answer has put
    // another object in its place.
    static std::shared_ptr<PetData> Pet(int64_t uid) { return UserData::Instance().GetPetData(uid); }
    static std::pair<int, int> Values(const pet_skill_info& skill) { return {skill.value1, skill.value2}; }
    // Leaves while the answer is still on its way.
    void LeaveAtOnce() {
        // The window is closed and opened by direct calls, which spend no time on the way out. The
        // two seconds at the end let a late answer arrive before the caller compares anything.
        World::Current().Find<PetInfoMain>()->Close();
        Agree();
        World::Current().Find<PetInfoMain>(true)->Open(false);
        client->Pass(2);
    }
};

}  // namespace

TEST_F(TrainingHall, RetrainsASkill) {
    Enter("SkillTraining");
    SeeLine("최대 150%");
    const auto before = Values(*Pet(1)->skill_normal);
    const int64_t money = Data::GlobalData::Instance()->gold;
    const int pieces = Owned(20202013);
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_SET_PET_SKILL_TRAINING);
    Touch("Train");
    EXPECT_THAT(Answer(), HasSubstr("-1001"));
    EXPECT_EQ(Values(*Pet(1)->skill_normal), before);

    // One training uses two rolls, one for each value of the skill, so they are planned in pairs.
    sandbox.Game().PlanRoll(1480);
    sandbox.Game().PlanRoll(1480);
    client->isQuick = true;
    Touch("Train");
    client->isQuick = false;
    Agree();
    // The two requests are the refused one and this one, even with isQuick set. The price below is
    // taken once, so the refusal cost nothing.
    EXPECT_EQ(CountOf(HttpProtocol::P_SET_PET_SKILL_TRAINING), 2u);
    // Pairs compare by their first value and look at the second only when the first ones are
    // equal.
    EXPECT_GT(Values(*Pet(1)->skill_normal), before);
    EXPECT_EQ(Data::GlobalData::Instance()->gold, money - 9000);
    EXPECT_EQ(Owned(20202013), pieces - 6);

    // Touches are ignored while the text rolls, as the three taps further down show, so the next
    // training has to wait for it.
    client->Until("the new values", [] { return !World::Current().Find<SkillText>()->IsRolling(); });
    const auto best = Values(*Pet(1)->skill_normal);
    sandbox.Game().PlanRoll(900);
    sandbox.Game().PlanRoll(900);
    Touch("Train");
    SeeLine("예전 방식이 더 나았어요. 그대로 둘게요.");
    EXPECT_EQ(Values(*Pet(1)->skill_normal), best);

    client->Until("the old values", [] { return !World::Current().Find<SkillText>()->IsRolling(); });
    sandbox.Game().PlanRoll(1500);  // as strong as can be
    sandbox.Game().PlanRoll(1500);
    Touch("Train");
    client->See("Complete");
    EXPECT_FALSE(client->Sees("Train"));
    Touch("Skill2");
    EXPECT_FALSE(client->Sees("Complete"));
    Touch("Material2");
    // No rolls are planned here, because the lack of pieces stops the training before a request is
    // sent.
    Touch("Train");
    SeeLine("영혼 조각이 부족합니다.");
    Touch("Skill3");
    SeeLine("재훈련이 불가능한 스킬입니다");
    EXPECT_FALSE(client->Sees("Train"));

    Touch("Skill2");
    sandbox.Game().PlanRoll(1);
    sandbox.Game().PlanRoll(1);
    Touch("Train");
    client->Until("the new values roll", [] { return World::Current().Find<SkillText>()->IsRolling(); });
    for (int tap = 0; tap < 3; ++tap) Touch("Train");
    // Without this the count below would prove nothing, since the taps might have come after the
    // rolling had ended.
    ASSERT_TRUE(World::Current().Find<SkillText>()->IsRolling());
    // The five are the refusal, the 1480, the 900, the 1500 and the roll of 1. Neither the lack of
    // pieces nor the three taps sent anything.
    EXPECT_EQ(CountOf(HttpProtocol::P_SET_PET_SKILL_TRAINING), 5u) << "over a result that nobody has read";
    client->Until("the new values", [] { return !World::Current().Find<SkillText>()->IsRolling(); });

    Touch("Train");
    LeaveAtOnce();
    EXPECT_EQ(CountOf(HttpProtocol::P_SET_PET_SKILL_TRAINING), 6u);
}

TEST_F(TrainingHall, TrainsHowOftenASkillIsUsed) {
    Enter("SkillReinforcing");
    auto level = [] { return Pet(1)->skill_active->enchant; };
    const int first = level();
    // The levels are counted from the first one and add up over the rounds: the roll of 1 brings
    // two, 60 brings one more, and 80 and 99 leave the sum at 3.
    const struct {
        int roll, levels;
        const char* word;
    } outcomes[] = {{1, 2, "대성공!"}, {60, 3, "성공!"}, {80, 3, "실패"}, {99, 3, "대실패"}};
    for (const auto& [roll, levels, word] : outcomes) {
        sandbox.Game().PlanRoll(roll);
        Touch("Train");
        // The whole text has to match, because the word for a success is also the end of the word
        // for a great one, and the same holds for the failures.
        client->Until(word, [&, word = word] {
            const Object* outcome = World::Current().FindObject("Outcome");
            return outcome && std::ranges::any_of(outcome->GetAllBelow<Label>(),
                                                  [&](const Label* label) { return label->Text() == word; });
        });
        Agree();
        EXPECT_EQ(level(), first + levels) << word;
    }

    // What was not told before it was left is not told later.
    sandbox.Game().PlanRoll(1);
    Touch("Train");
    client->See("Wait");
    World::Current().Find<PetInfoMain>()->Close();
    World::Current().Find<PetInfoMain>(true)->Open(false);
    client->Pass(2);
    EXPECT_FALSE(client->Sees("Wait"));
    // The result has to be back at 0, or the window would play an old outcome when it is opened
    // again.
    EXPECT_EQ(PetSkillReinforceResultSignals::EnchantResult.Get(), 0);
    SeeLine("?%");

    sandbox.Game().PlanRoll(1);
    Touch("Train");
    client->See("Complete");
    EXPECT_EQ(level(), 20);
    EXPECT_FALSE(client->Sees("Train"));
    Agree();
}

TEST_F(TrainingHall, ChangesASkill) {
    Enter("SkillChange");
    // No core has been chosen yet, so the change would be paid with fragments, and those are too
    // few.
    Touch("Change");
    SeeLine("코어 파편이(가) 부족합니다.");
    Touch("CORE");
    Touch("Candidates/1");
    EXPECT_THAT(TextOf("Conditions"), HasSubstr("레벨|10|")) << "also of a core for one species";
    Touch("Change");
    SeeLine("조건에 맞지 않아요.");

    Touch("PetStrip/4");  // a tiger
    client->Pass(0.5);
    // The strip counts from 0, so its entry 4 is the pet with the id 5.
    const int normal = Pet(5)->skill_normal->skill_idx, passive = Pet(5)->skill_passive->skill_idx;
    Touch("Skill2");
    Touch("Change");
    EXPECT_THAT(TextOf("PetSkillChangeConfirm"), ContainsRegex("19.0%.*19.0%")) << "trained for the place";
    EXPECT_TRUE(client->Sees("PetSkillChangeConfirm/TrainingLost"));
    Touch("PetSkillChangeConfirm/Cancel");
    Touch("Skill3");
    Touch("Change");
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_SET_SKILL_TRAIN_CHANGE);
    Touch("PetSkillChangeConfirm/Ok");
    EXPECT_THAT(Answer(), HasSubstr("-1001"));
    EXPECT_EQ(Pet(5)->skill_passive->skill_idx, passive);
    Touch("Change");
    Touch("PetSkillChangeConfirm/Ok");
    SeeLine("스킬교체가 완료 되었습니다.");
    Agree();
    EXPECT_NE(Pet(5)->skill_passive->skill_idx, passive);

    const size_t cores = UserData::Instance()._PetSkillCoreItemList.size();
    Touch("Skill1");
    Touch("CORE");
    Touch("Change");
    EXPECT_THAT(Answer("PetSkillChangeConfirm", "Cancel"), Not(HasSubstr("코어"))) << "the skill itself";
    Touch("Change");
    Touch("PetSkillChangeConfirm/Ok");
    // The change holds even though the window is left before its answer: the skill is another one,
    // and exactly one core is gone.
    LeaveAtOnce();
    EXPECT_NE(Pet(5)->skill_normal->skill_idx, normal);
    EXPECT_EQ(UserData::Instance()._PetSkillCoreItemList.size(), cores - 1);
}

// The window of the pets serves several ends, each with a way back of its own.
TEST_F(TrainingHall, LeadsToThePetsAndBack) {
    Enter("SkillTraining");
    Touch("MenuButton");
    Touch("Pets");
    client->See("InfoPage");
    // Both pages belong to PetInfoMain, so each step has to hide one as it shows the other. The
    // way back passes the training page and the training menu before it reaches the lobby.
    EXPECT_FALSE(client->Sees("PetSkillTraining"));
    Touch("TopBack");
    client->See("PetSkillTraining");
    EXPECT_FALSE(client->Sees("InfoPage"));
    Touch("TopBack");
    client->See("PetTrainingMain");
    Touch("TopBack");
    client->See("LobbyMain");
}
