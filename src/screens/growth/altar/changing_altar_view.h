#pragma once

#include "screens/growth/altar/altar_view.h"
#include "screens/growth/reveal/altar_suspense.h"
#include "screens/growth/reveal/hatch_complete_popup.h"

// An altar after which a pet may be somebody else. It works for a while before it says how that ended. The
// newcomer is introduced and then chooses between old and new skills. Until then it waits, and meets the
// player with that choice whenever it is shown here.
class ChangingAltarView : public AltarView {
public:
    void Show(const std::shared_ptr<PetData>& pet) override;
    void Hidden() override;
    // Its skills are still to be chosen here.
    bool HasChanged(const PetData& pet) const { return pet.status() == change_.status; }

protected:
    struct Change {
        int status = 0;  // of a pet whose skills are still to be chosen
        HatchCompletePopup::POPUP_TYPE kind{};
        std::string oldSkills, newSkills;  // headings
    };
    ChangingAltarView(AltarSignal& refresh, Change change) : AltarView(refresh), change_(std::move(change)) {}

    // Whether the pet's skills are still to be chosen, from whichever change. No altar changes it before they
    // are: the player is led to that choice, or told of it where another altar has to ask.
    bool AsksForSkills();
    // With the request: the pet gives what the recipe takes with that one of its two goods.
    void Offer(const AltarRecipe& recipe, int material);
    void Refused();
    // The answer is there: the altar works, and then `tell` says how it ended.
    void Work(bool isLucky, PopupCallback tell);
    // Who has come of it.
    void Introduce(const std::shared_ptr<PetData>& pet);

private:
    void Withdraw() { offering_ = {}; }
    void ShowSuccess();

    const Change change_;
    Offering offering_;  // from the request until the outcome is told
};
