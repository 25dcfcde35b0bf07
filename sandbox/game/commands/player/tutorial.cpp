// The first tutorial, in which a new player catches some creatures and keeps one; and the guided tour.

#include <algorithm>

#include "data/tables/guide_steps.h"
#include "data/tables/rows/quests.h"
#include "data/tables/static_tables.h"
#include "net/commands/tutorial.h"
#include "net/commands/user.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/rules/creatures.h"
#include "sandbox/game/rules/decks.h"
#include "sandbox/game/rules/gifts.h"
#include "sandbox/game/rules/hatch_points.h"

namespace {

P_GET_NEW_TUTO_RESULT IsTutorialDone(GameVisit& visit, const P_GET_NEW_TUTO&) {
    return {visit.me.tutorial.isDone ? 1 : 0};
}

P_GET_TUTO_TAMING_LIST_RESULT ListKept(GameVisit& visit, const P_GET_TUTO_TAMING_LIST&) {
    return {visit.me.tutorial.kept};
}

P_SET_TEMP_TUTO_PET_RESLUT Capture(GameVisit& visit, const P_SET_TEMP_TUTO_PET& ask) {
    if (!visit.tables._TutorialTable->TutoPet.contains(ask.pet_sidx))
        Refuse("nobody meets this one", ERR_NOT_FOUND_PET);
    TutoPetInfo& pet = visit.me.tutorial.captured.emplace();
    pet.sidx = ask.pet_sidx;
    RollGrowth(visit, pet);
    // Its card knows nothing of what a sum beyond full hundreds adds to each stat.
    pet.CONJ = (100 - (pet.STRJ + pet.AGIJ + pet.ITLJ + pet.DEFJ) % 100) % 100;
    return {pet};
}

TutoPetInfo TakeCaptured(GameVisit& visit) {
    if (!visit.me.tutorial.captured) Refuse("nothing has been captured");
    return *std::exchange(visit.me.tutorial.captured, std::nullopt);
}

P_SET_ADD_TUTO_PET_RESULT Keep(GameVisit& visit, const P_SET_ADD_TUTO_PET&) {
    std::vector<TutoPetInfo>& kept = visit.me.tutorial.kept;
    if (kept.size() >= MOST_TUTO_PETS) Refuse("there is no more room");
    kept.push_back(TakeCaptured(visit));
    return {kept};
}

TutoPetInfo& KeptAt(GameVisit& visit, int place) {
    std::vector<TutoPetInfo>& kept = visit.me.tutorial.kept;
    if (place < 0 || static_cast<size_t>(place) >= kept.size()) Refuse("there is no such companion");
    return kept[static_cast<size_t>(place)];
}

P_SET_CHANGE_TUTO_PET_RESULT ExchangeKept(GameVisit& visit, const P_SET_CHANGE_TUTO_PET& ask) {
    KeptAt(visit, ask.sel_idx) = TakeCaptured(visit);
    return {{visit.me.tutorial.kept}};
}

void ChooseKept(GameVisit& visit, const P_SET_SEL_TUTOPET& ask) {
    KeptAt(visit, ask.sel_idx);
    visit.me.tutorial.chosen = ask.sel_idx;
}

// The chosen creature joins the player, first in the team of the paths; the client fills the others from it
// when they are first needed. Another one knocks at home.
void EndTutorial(GameVisit& visit, const P_SET_NEW_TUTO&) {
    TutorialState& tutorial = visit.me.tutorial;
    if (tutorial.isDone) return;
    const TutoPetInfo chosen = KeptAt(visit, tutorial.chosen);
    P_PET_LIST_INFO& pet = NewPet(visit, chosen.sidx);
    pet.STRJ = chosen.STRJ;
    pet.AGIJ = chosen.AGIJ;
    pet.ITLJ = chosen.ITLJ;
    pet.DEFJ = chosen.DEFJ;
    pet.CONJ = chosen.CONJ;
    const int64_t idx = pet.idx;
    visit.me.decks.push_back({.idx = visit.NewIdx(),
                              .cidx = visit.me.user.cidx,
                              .type = PATH_DECKS,
                              .deck = 1,
                              .S2E = 1,
                              .S2P = idx});
    visit.me.user.main_pet_idx = idx;
    constexpr int HATCHED_FOR = 300;  // seconds
    visit.me.hatches.push_back({.cidx = visit.me.user.cidx,
                                .hatcher_num = 1,
                                .total_time = HATCHED_FOR,
                                .finish_time = visit.now,
                                .hatchstone_item_idx = FIRST_NEST});
    CountHatch(visit);
    tutorial.isDone = true;
}

P_USER_SET_TUTORIAL_RESULT SaveTour(GameVisit& visit, const P_USER_SET_TUTORIAL& ask) {
    int& step = visit.me.user.tutorial_proc;
    const bool isUpdate = ask.tuto > step;
    step = std::max(step, ask.tuto);
    if (ask.tuto == GuideStep::FIRST_PATH) visit.me.canCook = true;  // the kitchen's last step
    return {isUpdate};
}

}  // namespace

const GameCommands TUTORIAL_COMMANDS{
    Command<&IsTutorialDone>(), Command<&ListKept>(),   Command<&Capture>(),     Command<&Keep>(),
    Command<&ExchangeKept>(),   Command<&ChooseKept>(), Command<&EndTutorial>(), Command<&SaveTour>(),
};
