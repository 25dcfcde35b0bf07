/*
 * Goes from the lobby into the training hall and through its three windows in turn, picturing a
 * skill before and after it is retrained and reinforced, then steps back out. Each touch needs
 * what the touches before it have opened, so the order is fixed.
 */
#include "app/tour/stops/stops.h"

#include "app/tour/player.h"

void Tour::LookAtTraining(Player& player, const LookAfter& look, const Look& lookInAllShapes) {
    // Seconds to settle before the picture, against Journey's usual 0.6.
    constexpr double ROLLED = 1.5;
    player.Touch("TownTraining");
    lookInAllShapes("PetTrainingMain", "training");
    player.Touch("SkillTraining");
    lookInAllShapes("PetSkillTraining", "retraining");
    player.Touch("Train");
    look("PetSkillTraining", "retrained", ROLLED);
    player.Touch("Skill3");
    look("PetSkillTraining", "retraining-impossible", SOON);
    player.Touch("TopBack");
    player.Touch("SkillReinforcing");
    lookInAllShapes("PetSkillReinforce", "skill-rate");
    player.Touch("Train");
    look("Wait", "skill-rate-begins", SOON);
    look("PetSkillReinforce", "skill-rate-trained", ROLLED);
    player.Touch("TopBack");
    player.Touch("SkillChange");
    player.Touch("PetStrip/4");
    player.Pass(SOON);
    lookInAllShapes("PetSkillChange", "skill-change");
    player.Touch("CORE");
    player.Touch("Candidates/1");
    look("Conditions", "skill-core", SOON);
    player.Touch("Skill2");
    player.Touch("Change");
    look("PetSkillChangeConfirm", "skill-change-asked", SOON);
    // The question is pictured and then declined, so the change is not confirmed.
    player.Touch("PetSkillChangeConfirm/Cancel");
    player.Touch("TopBack");
    player.Touch("TopBack");
}
