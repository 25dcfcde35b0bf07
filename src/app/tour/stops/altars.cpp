/*
 * Visits the altars one after the other: a creature hatches, then pets evolve, are born again and
 * vary. Each helper starts in the altars' main window, opens its own altar, has ChoosePet pick a
 * pet by a rule, goes through the windows up to the outcome and returns with TopBack, where the
 * next one begins. ChoosePet reads the user's pets and speaks to the strip of pets directly, while
 * the other steps go through the Player's touches.
 */
#include "app/tour/stops/stops.h"

#include "app/tour/player.h"
#include "data/growth/altars.h"
#include "data/growth/evolution.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "engine/scene/world.h"
#include "screens/roster/pets/pet_info_bottom.h"

namespace {

using Tour::CanEvolve, Tour::ChoosePet, Tour::Look, Tour::LookAfter, Tour::SOON;

// Played seconds between the first sight of an outcome and its picture or the next touch.
constexpr double JOY = 1.5;
constexpr double WORKING = 2.4;  // the altar shines, and has not ended

// A plain function, since ChoosePet takes a function pointer and not a lambda with captures.
bool IsTooYoung(const PetData& pet, const JsonData::Altartable& rules) {
    return EvolutionStateOf(pet, rules) == EvolutionState::NotYet;
}
bool CanVary(const PetData& pet, const JsonData::Altartable& rules) {
    return VariationStateOf(pet, rules) == VariationState::Ready;
}

void Evolve(Player& player, const LookAfter& look, const Look& lookInAllShapes) {
    player.Touch("EvolutionAltar");
    // ChoosePet does not wait for the strip of pets, so the altar has to be open before it is
    // called.
    player.See("Sign");
    ChoosePet(player, CanEvolve);
    lookInAllShapes("Evolve", "evolution");
    player.Touch("Sign");
    look("InfoGround", "evolution-explained", SOON);
    player.Touch("InfoGround");
    // No touch lies between this choice and the next picture: choosing a pet that is not ready has
    // to bring up EvolutionNeeds.
    ChoosePet(player, IsTooYoung);
    look("EvolutionNeeds", "evolution-too-early", SOON);
    player.Touch("EvolutionNeeds");
    look("EvolutionForms", "evolution-information", SOON);
    player.Touch("EvolutionForms/Close");
    // Back to a pet that is ready, for the one chosen last cannot evolve.
    ChoosePet(player, CanEvolve);
    player.Touch("Evolve");
    look("AltarMaterials", "evolution-materials", SOON);
    player.Touch("AltarMaterials/Next");
    look("EvolutionStart", "evolution-begins", SOON);
    player.Touch("EvolutionStart/Ok");
    look("AltarWork", "evolution-works", WORKING);
    // Evolution can fail, so either window ends the wait. Waiting for HatchComplete alone would
    // end in a Stuck after a failure.
    player.Until("an outcome", [&] { return player.Sees("HatchComplete") || player.Sees("FailOk"); });
    player.Pass(JOY);
    look("PetInfoMain", "evolution-outcome", SOON);
    // The two outcomes are left by different buttons: FailOk after a failure, Later after a
    // success.
    player.Touch(player.Sees("FailOk") ? "FailOk" : "Later");
    player.Touch("TopBack");
}

void BeBornAgain(Player& player, const LookAfter& look, const Look& lookInAllShapes) {
    player.Touch("RebirthAltar");
    player.See("Sign");
    ChoosePet(player, CanBeReborn);
    look("Rebirth", "rebirth", SOON);
    player.Touch("Rebirth");
    player.Touch("AltarMaterials/Next");
    look("RebirthStart", "rebirth-begins", SOON);
    player.Touch("RebirthStart/Ok");
    player.See("Reborn");
    player.Pass(JOY);
    lookInAllShapes("RebornOk", "reborn");
    player.Touch("RebornOk");
    player.Touch("RefillSoul");
    look("SoulWater", "soul-power", SOON);
    // The window is only looked at; Cancel leaves it without a refill.
    player.Touch("SoulWater/Cancel");
    player.Touch("TopBack");
}

void BecomeAnother(Player& player, const LookAfter& look) {
    player.Touch("VariationAltar");
    player.See("Sign");
    ChoosePet(player, CanVary);
    look("Vary", "variation", SOON);
    player.Touch("Vary");
    // Here EvolutionStart comes before the materials, while in Evolve it comes after them.
    look("EvolutionStart", "variation-forms", SOON);
    player.Touch("EvolutionStart/Ok");
    look("AltarMaterials", "variation-materials", SOON);
    player.Touch("AltarMaterials/Next");
    player.See("HatchComplete");
    player.Pass(JOY);
    look("HatchComplete", "varied", SOON);
    player.Touch("ChooseSkills");
    player.Touch("Normal/New");
    look("SkillSelect", "skills-to-keep", SOON);
    player.Touch("SkillsOk");
    look("SkillConfirm", "skills-kept", SOON);
    player.Touch("SkillConfirm/Ok");
    player.Touch("TopBack");
}

}  // namespace

// Takes the first pet, in the order of the list, that is not entered, has status 0 and satisfies
// the given rule. When none does, nothing is chosen and only the time passes, so a missing pet
// shows in the caller's next step, which waits in vain for its window.
void Tour::ChoosePet(Player& player, bool (*fits)(const PetData&, const JsonData::Altartable&)) {
    for (const auto& [uid, pet] : Data::UserData::Instance()._PetList)
        if (!pet->isEntry() && pet->status() == 0 && fits(*pet, *DataManager::Instance()._AltarTable)) {
            auto& strip = *World::Current().Find<PetInfoBottom>();
            // Called directly rather than through a touch, as the pet's cell may lie outside the
            // visible part of the strip.
            strip.PetTouch(pet);
            strip.MoveScollView(uid);  // there it would have been touched
            break;
        }
    player.Pass(SOON);
}

bool Tour::CanEvolve(const PetData& pet, const JsonData::Altartable& rules) {
    return EvolutionStateOf(pet, rules) == EvolutionState::Ready;
}

void Tour::LookAtAltars(Player& player, const LookAfter& look, const Look& lookInAllShapes) {
    // How long the second picture of the reveal waits, so that it shows a later moment than the
    // first.
    constexpr double GATHERING = 9;
    player.Touch("TownAltar");
    lookInAllShapes("AltarMain", "altars");
    player.Touch("HatchAltar");
    lookInAllShapes("HatchAltarMain", "hatching");
    player.Touch("AboutEvent");
    look("EventDetail", "hatching-event", SOON);
    player.Touch("EventOk");
    player.Touch("PutIn");
    player.Touch("HatchStones/1");
    look("HatchStones", "hatching-stones", SOON);
    player.Touch("SelectOk");
    look("HatchWay", "hatching-way", SOON);
    // The slow way is chosen and then finished at a price, which brings PricePopup into the
    // pictures and spares the wait.
    player.Touch("InItsTime");
    player.Touch("Finish");
    look("PricePopup", "hatching-at-once", SOON);
    player.Touch("PricePopup/Ok");
    look("HatchReveal", "reveal-begins", SOON);
    look("HatchReveal", "reveal", GATHERING);
    // Hint marks the end of the reveal; HatchReveal is touched only after it has come up.
    player.Until("the end of the reveal", [&] { return player.Sees("Hint"); });
    look("HatchReveal", "reveal-ends", 1);
    player.Touch("HatchReveal");
    player.See("HatchComplete");
    player.Pass(JOY);
    lookInAllShapes("HatchComplete", "hatched");
    player.Touch("HatchComplete/Book");
    look("PetBookInfo", "hatched-in-book", SOON);
    player.Touch("PetBookInfo/Close");
    player.Touch("HatchOk");
    player.Touch("TopBack");
    // These three rely on AltarMain being open, which the TopBack above has seen to. The last
    // TopBack leaves it for the lobby.
    Evolve(player, look, lookInAllShapes);
    BeBornAgain(player, look, lookInAllShapes);
    BecomeAnother(player, look);
    player.Touch("TopBack");
}
