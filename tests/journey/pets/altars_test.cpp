/*
 * Checks the altars' calculations directly, then plays evolution, variation and rebirth through a
 * simulated client against a sandboxed game server. A journey opens a window, chooses a pet by its
 * uid and plans the server's roll or refusal before the step that sends the request, because a
 * later plan would miss it. In these journeys a roll of 1 succeeds and 100000 fails. A changed pet
 * stays at status 1 until its skills are chosen, which brings it back to 0, and several tests
 * leave it in between to see how the windows and teams cope.
 */
#include "data/growth/altars.h"
#include "data/growth/altar_recipe.h"
#include "data/growth/evolution.h"
#include "data/growth/skill_keeping.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/toolkit/touch/touch.h"
#include "net/commands/pet.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "screens/growth/altar/evolution_altar_view.h"
#include "screens/growth/frame/pet_info_main.h"
#include "tests/support/journey/journey.h"
#include "ui/items/tooltip/item_tooltip.h"
#include "ui/pets/pet_list_view.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/stage/model_stage.h"

using Data::UserData;
using testing::ContainsRegex;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

TEST(Altars, MeasureSoulAndChancesInPercent) {
    // Soul power counts in thousandths of a percent and is rounded down: 29999 gives 29, and 99999
    // still gives 99, so 100 stands for full power alone.
    const std::pair<int, int> souls[] = {{0, 0}, {29000, 29}, {29999, 29}, {99999, 99}, {100000, 100}};
    for (const auto& [power, percent] : souls) EXPECT_EQ(SoulPercent(power), percent);
    // The first number is the failure rate in thousandths of a percent, the second the failures so
    // far. A rate of 30000 gives a chance of 70 with a separate bonus of 14 after one failure, but
    // a plain 100 without bonus after three. A rate of 100000 stays at 0 even after nine failures.
    const struct {
        int failure, failures;
        float chance, bonus;
    } odds[] = {{30000, 1, 70, 14}, {30000, 3, 100, 0}, {0, 0, 100, 0}, {100000, 9, 0, 0}};
    for (const auto& each : odds) {
        const EvolutionOdds is = OddsOfEvolution(each.failure, each.failures);
        EXPECT_FLOAT_EQ(is.chance, each.chance) << each.failure << " " << each.failures;
        EXPECT_FLOAT_EQ(is.bonus, each.bonus) << each.failure << " " << each.failures;
    }
}

TEST(Altars, KeepOldSkillsWhereNoNewOneIsChosen) {
    auto skill = [](int index) {
        return std::make_shared<pet_skill_info>(pet_skill_info{.skill_idx = index});
    };
    // The arguments are the old skills, the new ones, and the places where a new one is wanted,
    // counted from 1. {3, 2} asks for the third and the second: the third gets 13, the second has
    // nothing new and keeps 2, and the first was not asked for and keeps 1.
    const auto skills = SkillsAfter({skill(1), skill(2), nullptr}, {skill(11), nullptr, skill(13)}, {3, 2});
    EXPECT_EQ(skills[0].skill->skill_idx, 1);
    EXPECT_EQ(skills[1].skill->skill_idx, 2) << "there is no new one";
    EXPECT_FALSE(skills[1].isNew);
    EXPECT_EQ(skills[2].skill->skill_idx, 13);
    EXPECT_TRUE(skills[2].isNew);
}

namespace {

class AtTheAltar : public JourneyTest {
protected:
    AtTheAltar() { StartAs("veteran"); }

    // Needs the town on the screen, since TownAltar is touched first. A test that stands at one
    // altar has to call GoAway before it opens another.
    void Open(const std::string& altar) {
        Touch("TownAltar");
        Touch(altar);
        client->See("PetInfoMain");
        client->Pass(0.5);
    }
    // The pet may stand where the strip has to be scrolled to.
    void Choose(int64_t pet) {
        Object& cell = World::Current()
                           .FindObject("PetInfoMain")
                           ->GetBelow<PetListView>(true)
                           ->GetPortrait(pet)
                           ->Owner();
        // The click handler is called directly instead of tapping a spot on the screen, so a cell
        // outside the visible part of the strip is reached without scrolling.
        TouchArea::On(cell).click(cell);
        client->Pass(0.1);
    }
    // Takes back the two steps of Open, so that TownAltar can be touched again.
    void GoAway() {
        Touch("TopBack");
        Touch("TopBack");
    }
    // Goes from the altar to the request: materials first, then the last question. It suits pets
    // that stand in no team. For one that does, such as FOX, a PopupOkCancel comes right after
    // Evolve, so those tests touch the steps one by one.
    void StartEvolution() {
        Touch("Evolve");
        Touch("AltarMaterials/Next");
        client->See("EvolutionStart");
        EXPECT_THAT(TextOf("EvolutionStart"), HasSubstr("Lv.")) << "the level that is lost";
        Touch("EvolutionStart/Ok");
    }
    // Wherever the finger comes down.
    void SkipWork() {
        client->See("AltarWork");
        client->Pass(0.5);
        client->Tap({0, 0});
    }
    static std::shared_ptr<PetData> Pet(int64_t pet) { return UserData::Instance().GetPetData(pet); }
    // Gives a reference into the account, so a test can also change the amount in place. The item
    // has to exist there, because the result of the lookup is dereferenced. The using declaration
    // below keeps the base class's CountOf for requests visible, which this overload would
    // otherwise hide.
    static int& CountOf(int item) { return UserData::Instance().GetItemUsingIdx(item)->cnt; }
    using JourneyTest::CountOf;
};

constexpr int NEWT = 21, WATER = 20610001;

}  // namespace

TEST_F(AtTheAltar, APetEvolvesAndKeepsTheSkillsThatThePlayerChooses) {
    Open("EvolutionAltar");
    Choose(NEWT);
    // Both are kept as plain numbers from before the evolution, because Pet reads the account anew
    // at each call and will show the new form later.
    const int species = Pet(NEWT)->idx(), kept = Pet(NEWT)->skillList()[1]->skill_idx;
    client->isQuick = true;  // every tap comes twice
    sandbox.Game().PlanRoll(1);
    StartEvolution();
    SkipWork();
    client->See("HatchComplete");
    client->Pass(1);
    EXPECT_TRUE(client->Sees("HatchComplete")) << "the second tap was not meant for it";
    Agree();
    EXPECT_NE(Pet(NEWT)->idx(), species);
    EXPECT_EQ(Pet(NEWT)->status(), 1);
    Touch("HatchComplete/Book");
    Touch("EvolutionWay");
    Touch("EvolutionForms/0");  // the form after this one
    Touch("PetBookInfo/Close");
    Touch("EvolutionForms/Close");

    Touch("Later");
    client->Until("the altar again", [&] { return !client->Sees("HatchComplete"); });
    Choose(NEWT);
    // t_skillList holds the skills on offer. Only the first place is switched to its new skill
    // below, so in the end place 0 must hold taken and place 1 still kept.
    const int taken = Pet(NEWT)->t_skillList()[0]->skill_idx;
    Touch("ChooseSkills");
    EXPECT_THAT(TextOf("SkillSelect"), ContainsRegex("19.0%.*19.0%")) << "the new one is used as often";
    Touch("Normal/New");
    Touch("SkillsOk");
    EXPECT_TRUE(client->Sees("SkillConfirm/TrainingLost"));
    // The first attempt is refused to show that the choice outlives it: the selection stays open,
    // and SkillsOk works again without choosing anew.
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_SET_PET_SKILL);
    Touch("SkillConfirm/Ok");
    EXPECT_THAT(Answer(), HasSubstr("-1001"));
    Touch("SkillsOk");  // is still open
    Touch("SkillConfirm/Ok");
    Agree();
    EXPECT_EQ(Pet(NEWT)->status(), 0);
    EXPECT_EQ(Pet(NEWT)->skillList()[0]->skill_idx, taken);
    EXPECT_EQ(Pet(NEWT)->skillList()[1]->skill_idx, kept);
    // Although the taps came twice, the altar was asked a single time.
    EXPECT_EQ(CountOf(HttpProtocol::P_SET_PET_EVOLUTION), 1u);
}

TEST_F(AtTheAltar, TheTownShowsTheNewFormOfTheCompanion) {
    // The figure is named after its model's number. While there is none the name is empty, which
    // equals no number, so the wait at the end simply goes on.
    const auto companion = [] {
        const Object* figure = World::Current().FindObject("TownPet")->Get<ModelStage>()->Figure();
        return figure ? figure->Name() : std::string();
    };
    Open("EvolutionAltar");
    Choose(NEWT);
    sandbox.Game().PlanRoll(1);
    Touch("Evolve");
    // Sent directly while the altar's window is open, so the pet becomes the companion in the
    // middle of its evolution and the town has to exchange the figure afterwards.
    HttpManager::SendPost(P_USER_SET_MAIN_PET{.pet_idx = NEWT}, LoadingOption::Full);
    Agree();
    Touch("AltarMaterials/Next");
    Touch("EvolutionStart/Ok");
    Touch("Later");
    GoAway();
    client->Until("the new form", [&] { return companion() == std::to_string(Pet(NEWT)->model_idx); });
}

TEST_F(AtTheAltar, TheWindowOfAPetLeadsThere) {
    Touch("MenuButton");
    Touch("Pets");
    client->See("PetInfoMain");
    client->Pass(0.5);
    constexpr int YOUNG = 46;
    Choose(YOUNG);
    Touch("EvolutionInfo");
    // The expected text is built from the recipe and the account rather than written down.
    // Somebody who owns 3 pieces, for example, has to read "3 / ".
    const int piece = RecipeOfEvolution(*Pet(YOUNG), *DataManager::Instance()._AltarTable)->either[0].item;
    const int owned = UserData::Instance().CountUsingIdx(piece);
    EXPECT_THAT(TextOf("EvolutionForms"), HasSubstr(std::to_string(owned) + " / "));
    Touch("EvolutionForms/Material1");
    EXPECT_TRUE(ItemTooltip::Instance()->IsShown()) << "a material says what it is";
    Touch("EvolutionForms/Close");
    Choose(NEWT);
    // Doubled from here on, because the altar has a button of the same name: the first tap leads
    // there, and the second must not press Evolve again.
    client->isQuick = true;
    Touch("Evolve");
    client->See("EvolutionAltar");
    client->Pass(0.5);
    EXPECT_FALSE(client->Sees("AltarMaterials")) << "the second tap was not meant for it";
    Touch("Evolve");
    client->See("AltarMaterials");
}

TEST_F(AtTheAltar, AFailedEvolutionCostsSoulPowerWhichWaterRestores) {
    Open("EvolutionAltar");
    Choose(NEWT);
    // With full soul power the altar answers with a line instead of offering water.
    Touch("RefillSoul");
    SeeLine("영혼력이 가득 차 있습니다.");

    // This roll fails, which costs 40 percent: soul power falls from 100000 to 60000, and the line
    // names the same 40%.
    sandbox.Game().PlanRoll(100000);
    StartEvolution();
    client->See("EvolutionFail");
    Agree();
    EXPECT_EQ(Pet(NEWT)->ghostPoint(), 60000);
    SeeLine("영혼력이 40% 감소 하였습니다.");
    Touch("FailOk");

    // A copy on purpose, although CountOf gives a reference: the checks below need the amount from
    // before the water was used.
    const int waters = CountOf(WATER);
    Touch("RefillSoul");
    Touch("SoulWater/Ok");
    Agree();
    EXPECT_EQ(Pet(NEWT)->ghostPoint(), 100000);
    EXPECT_EQ(CountOf(WATER), waters - 1);
    SeeLine("X " + std::to_string(waters - 1));
}

TEST_F(AtTheAltar, WhoeverFailsToEvolveReturnsToItsTeams) {
    constexpr int FOX = 8;
    Open("EvolutionAltar");
    Choose(FOX);
    // In the first round the player stays and confirms the failure. In the second the window is
    // closed before the answer has been waited for, so there is no FailOk to touch. The pet has to
    // be back in its teams both times.
    for (const bool isLeft : {false, true}) {
        SCOPED_TRACE(isLeft);
        sandbox.Game().PlanRoll(100000);
        Touch("Evolve");
        Touch("PopupOkCancel/Ok");
        Touch("AltarMaterials/Next");
        Touch("EvolutionStart/Ok");
        if (isLeft) World::Current().Find<PetInfoMain>()->Close();
        Agree();
        // Revise counts the failures: 1 after the first round and 2 after the second, whether or
        // not the window was open.
        EXPECT_EQ(Pet(FOX)->Revise(), isLeft ? 2 : 1);
        EXPECT_TRUE(Pet(FOX)->isEntry());
        if (!isLeft) Touch("FailOk");
    }
}

// The answer does not come, whether the altar has worked or not, and the player chooses the restart.
TEST_F(AtTheAltar, WhoeverGivesUpWaitingFindsTheFriendInItsTeamsUnlessItHasEvolved) {
    using Trouble = WebServer::Trouble;
    constexpr int FOX = 8;
    for (const Trouble::Kind kind : {Trouble::Refuse, Trouble::Drop}) {
        Open("EvolutionAltar");
        Choose(FOX);
        // The decks are kept as text, so that one comparison covers all of them: while the answer
        // is missing, and again after the restart.
        const std::string teams = WriteJson(Account().decks);
        sandbox.Game().PlanRoll(1);
        sandbox.Web().SetChance([kind](const WebRequest& request) {
            // Only the evolution is disturbed, recognised by its command number in the field.
            // Other requests get nullopt and pass, among them the one that changes the decks.
            const bool isEvolution = request.Field("enc").find("\"cmd\":2007") != std::string_view::npos;
            return isEvolution ? std::optional(Trouble{.kind = kind}) : std::nullopt;
        });
        Touch("Evolve");
        Touch("PopupOkCancel/Ok");
        Touch("AltarMaterials/Next");
        Touch("EvolutionStart/Ok");
        EXPECT_THAT(Answer("PopupOkCancel", "Cancel"), HasSubstr("재시도"));
        // The pet has already left its decks at this point, even where the evolution itself was
        // refused. That is why the restart has something to put back.
        EXPECT_NE(WriteJson(Account().decks), teams);
        sandbox.Web().SetChance(nullptr);
        Return();
        Agree();
        // Drop loses the answer after the altar has worked, so the pet has evolved, waits at
        // status 1 and stays out of its teams. Refuse stops the request before it works, so the
        // status stays 0 and the decks must read as they did before.
        EXPECT_EQ(Pet(FOX)->status(), kind == Trouble::Drop ? 1 : 0);
        EXPECT_EQ(WriteJson(Account().decks) == teams, kind == Trouble::Refuse);
        // Whichever way it went, no pet may be left noted for a later return to its teams.
        EXPECT_EQ(Data::GlobalData::Instance()->appData.leftTeams.pet, 0);
    }
}

TEST_F(AtTheAltar, NobodyIsChangedAgainBeforeItsSkillsAreChosen) {
    constexpr int CHICK = 35, FOX = 8;  // the chick grows into one that can vary
    Open("EvolutionAltar");
    Choose(CHICK);
    sandbox.Game().PlanRoll(1);
    StartEvolution();
    Touch("Later");
    GoAway();
    Open("VariationAltar");
    Choose(CHICK);
    Touch("Vary");
    // The chick's skills were put off with Later, so the other altar answers with a line and does
    // not get as far as the form question.
    SeeLine("스킬 선택을 하지 않았습니다.");
    EXPECT_FALSE(client->Sees("EvolutionStart"));

    Choose(FOX);
    Touch("Vary");
    Touch("PopupOkCancel/Ok");
    Touch("EvolutionStart/1");  // can vary, too
    Touch("EvolutionStart/Ok");
    Touch("AltarMaterials/Next");
    Touch("Later");
    client->Until("the altar again", [&] { return !client->Sees("HatchComplete"); });
    Touch("Vary");
    Touch("ChooseSkills");
}

TEST_F(AtTheAltar, NothingIsTakenFromWhoIsShortOrRefused) {
    Open("EvolutionAltar");
    Choose(NEWT);
    const int piece = RecipeOfEvolution(*Pet(NEWT), *DataManager::Instance()._AltarTable)->either[0].item;
    // Only the client is made to look short: exchange writes 1 into the account's item and hands
    // back the real amount, which is restored before Next is touched again.
    const int owned = std::exchange(CountOf(piece), 1);
    Touch("Evolve");
    Touch("AltarMaterials/Next");
    SeeLine("제단에 바칠 재료가 부족해요.");
    Touch("COMMON");  // of those there are enough
    CountOf(piece) = owned;
    Touch("AltarMaterials/Next");
    // Next was touched twice, once with too little and once with enough, but without the Ok of the
    // last question nothing may have been sent.
    EXPECT_EQ(CountOf(HttpProtocol::P_SET_PET_EVOLUTION), 0u);

    sandbox.Game().RefuseNext(-2009, 1, HttpProtocol::P_SET_PET_EVOLUTION);
    Touch("EvolutionStart/Ok");
    EXPECT_THAT(Answer(), HasSubstr("-2009"));
    Agree();
    EXPECT_TRUE(client->Sees("Evolve"));
}

TEST_F(AtTheAltar, APetLeavesItsDecksToBeBornAgain) {
    constexpr int CHICK = 19;
    Open("RebirthAltar");
    Choose(CHICK);
    Touch("Rebirth");
    Touch("PopupOkCancel/Cancel");
    Touch("Rebirth");
    Touch("PopupOkCancel/Ok");
    // A common piece can be chosen without money, which is asked for before the last question.
    const int64_t gold = Data::GlobalData::Instance()->gold;
    Data::GlobalData::Instance()->gold = 0;
    Touch("AltarMaterials/COMMON");
    Touch("AltarMaterials/Next");
    EXPECT_THAT(Answer("PopupOkCancel", "Cancel"), HasSubstr("골드가 부족"));
    Data::GlobalData::Instance()->gold = gold;

    // The refusal hits the request that takes the pet out of its decks, not the rebirth. The first
    // round therefore brings two messages: -1001 for the decks, then -2008 for the rebirth of a
    // pet that is still in one. The second round goes through.
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_SET_PET_DECK);
    for (const bool isRefused : {true, false}) {
        Agree();
        EXPECT_TRUE(Pet(CHICK)->isEntry()) << "as long as the altar has not taken anything";
        Touch("Rebirth");
        Touch("PopupOkCancel/Ok");
        Touch("AltarMaterials/Next");
        client->See("RebirthStart");
        EXPECT_THAT(TextOf("RebirthStart"), HasSubstr("Lv."));
        Touch("RebirthStart/Ok");
        if (!isRefused) continue;
        WaitFor("PopupOk", "-1001");
        Touch("PopupOk/Ok");
        WaitFor("PopupOk", "-2008");  // it still stands in a deck
        Answer();
    }
    Touch("RebornOk");
    Agree();
    // Rebirth leads back to level 1. That is too low for another one, so the altar now offers
    // NotReborn with its explanation.
    EXPECT_EQ(Pet(CHICK)->level(), 1);
    EXPECT_FALSE(Pet(CHICK)->isEntry());
    EXPECT_THAT(TextOf("RebirthAltar"), HasSubstr("종합|?|"));
    Touch("NotReborn");
    SeeLine("소환수의 레벨이 낮아요.");
}

TEST_F(AtTheAltar, APetTurnsIntoTheOneThatIsChosen) {
    constexpr int FOX = 8, OTHER = 6;  // the third of its forms
    Open("VariationAltar");
    Choose(33);
    Touch("NotVaried");
    SeeLine("개체변이 할 수 없는 소환수 입니다.");
    Choose(FOX);
    // The present companion cannot be varied. The fox takes that part just long enough to meet the
    // refusal, and the former companion is put back before the loop.
    const int64_t companion = Data::GlobalData::Instance()->representPetUID;
    HttpManager::SendPost(P_USER_SET_MAIN_PET{.pet_idx = FOX}, LoadingOption::Full);
    Agree();
    Touch("Vary");
    SeeLine("다른 대표 소환수는 설정에서");
    EXPECT_FALSE(client->Sees("PopupOkCancel"));
    HttpManager::SendPost(P_USER_SET_MAIN_PET{.pet_idx = companion}, LoadingOption::Full);
    Agree();
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_PET_VARIATION);
    for (const bool isRefused : {true, false}) {
        Touch("Vary");
        Touch("PopupOkCancel/Ok");
        // Forms are counted from 0, so 2 is the third one, and the row named by OTHER tells which
        // species has to come out.
        Touch("EvolutionStart/2");
        Touch("EvolutionStart/Ok");
        // The steps run in another order than at the evolution altar: here the question comes
        // before the materials. Nothing has been sent yet, and the pet must still stand in its
        // teams until Next.
        EXPECT_TRUE(Pet(FOX)->isEntry());
        Touch("AltarMaterials/Next");
        if (!isRefused) continue;
        Answer();
        Agree();
        EXPECT_TRUE(Pet(FOX)->isEntry()) << "it has come back into its teams";
    }
    client->See("HatchComplete");
    Agree();
    EXPECT_FALSE(Pet(FOX)->isEntry());
    EXPECT_EQ(Pet(FOX)->idx(),
              DataManager::Instance()._AltarTable->PetVariationIdx.Get(OTHER)->nPetVariationIdx);
    Touch("Offer/ItemPortrait");
    client->See("SkillDetail");
    EXPECT_THAT(TextOf("SkillDetail"), AllOf(HasSubstr("%"), Not(HasSubstr("]0.00%"))));
    client->Tap({0, 0});
    Touch("ChooseSkills");
    Touch("SkillsOk");
    Touch("SkillConfirm/Ok");
    Agree();
    EXPECT_EQ(Pet(FOX)->status(), 0) << "all old skills stay";
}

// Both altars ask through EvolutionStart. The fox's forms, where the player may choose, are opened
// and cancelled first, so that a tick left over from them would show up among the sprout's.
TEST_F(AtTheAltar, OfSeveralFormsNoneIsTickedWhereChanceDecides) {
    constexpr int FOX = 8, SPROUT = 39;
    Open("VariationAltar");
    Choose(FOX);
    Touch("Vary");
    Touch("PopupOkCancel/Ok");
    Touch("EvolutionStart/Cancel");
    GoAway();
    Open("EvolutionAltar");
    Choose(SPROUT);
    Touch("Evolve");
    Touch("AltarMaterials/Next");
    client->See("EvolutionStart");
    EXPECT_THAT(TextOf("EvolutionStart"), HasSubstr("운이 정해요"));
    for (const PetPortrait* form : World::Current().FindObject("EvolutionStart")->GetAllBelow<PetPortrait>())
        EXPECT_FALSE(form->isSelected);
}

TEST_F(AtTheAltar, NobodyKnowsHowItEndsWhileTheAltarWorks) {
    Open("EvolutionAltar");
    Choose(NEWT);
    // Failure comes first, because it leaves the newt as it is and lets it try again once its soul
    // power is refilled. Success ends the test.
    for (const auto& [roll, outcome] : {std::pair(100000, "EvolutionFail"), std::pair(1, "HatchComplete")}) {
        sandbox.Game().PlanRoll(roll);
        StartEvolution();
        client->See("AltarWork");
        // After three seconds both rolls must still look alike, with the work on the screen and
        // neither outcome to be seen.
        client->Pass(3);
        EXPECT_TRUE(client->Sees("AltarWork"));
        EXPECT_FALSE(client->Sees("EvolutionFail") || client->Sees("HatchComplete"));
        client->See(outcome);
        // The outcome appears while the work is still fading, so FailOk is touched only when that
        // has gone.
        client->Until("the end of the flash", [&] { return !client->Sees("AltarWork"); });
        if (roll == 1) break;
        Touch("FailOk");
        Touch("RefillSoul");
        Touch("SoulWater/Ok");
        Agree();
    }
}

TEST_F(AtTheAltar, WhoLeavesWhileItWorksMeetsTheNewcomerLater) {
    Open("EvolutionAltar");
    Choose(NEWT);
    sandbox.Game().PlanRoll(1);
    StartEvolution();
    client->See("AltarWork");
    World::Current().Find<PetInfoMain>()->Close();
    // Long enough for the work to run out behind the closed window, since the test above still
    // sees it after three seconds. Reopening alone must not show the newcomer; choosing the pet
    // does.
    client->Pass(6);
    World::Current().Find<PetInfoMain>(true)->Open(false);
    client->Pass(0.5);
    EXPECT_FALSE(client->Sees("AltarWork") || client->Sees("HatchComplete"));
    Choose(NEWT);
    client->See("HatchComplete");
    Agree();
}

// The answer comes when the window is closed; the choice of skills waits until the pet is looked at again.
TEST_F(AtTheAltar, AnAnswerAfterTheWindowWasClosedIsMetLater) {
    Open("EvolutionAltar");
    Choose(NEWT);
    sandbox.Game().PlanRoll(1);
    StartEvolution();
    // Closed right after the request, without waiting for AltarWork as the test above does, so the
    // answer finds no open window.
    World::Current().Find<PetInfoMain>()->Close();
    Agree();
    EXPECT_EQ(Pet(NEWT)->status(), 1);
    World::Current().Find<PetInfoMain>(true)->Open(false);
    client->Pass(0.5);
    EXPECT_FALSE(client->Sees("HatchComplete"));
    Choose(NEWT);
    client->See("HatchComplete");
}
