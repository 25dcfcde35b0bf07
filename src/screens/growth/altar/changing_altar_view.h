#pragma once

#include "screens/growth/altar/altar_view.h"
#include "screens/growth/hatch/hatch_complete_popup.h"

// An altar after which a pet is somebody else. The newcomer is introduced and then chooses between old and
// new skills. Until then it waits, and meets the player with that choice whenever it is shown here.
class ChangingAltarView : public AltarView {
public:
    void Show(const std::shared_ptr<PetData>& pet) override;

protected:
    struct Change {
        int status = 0;  // of a pet whose skills are still to be chosen
        HatchCompletePopup::POPUP_TYPE kind{};
        std::string oldSkills, newSkills;  // headings
    };
    ChangingAltarView(Signal<>& refresh, Change change) : AltarView(refresh), change_(std::move(change)) {}

    // The outcome of an answer.
    void Introduce(const std::shared_ptr<PetData>& pet);

private:
    void ShowSuccess();

    const Change change_;
};
