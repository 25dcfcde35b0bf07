/*
 * Starts the tutorial step that the caller's pairs give for the user's present one.
 */
#include "ui/tour_steps.h"

#include "data/model/user_data.h"
#include "ui/screen_hooks.h"

void ContinueTour(std::initializer_list<TourStep> steps) {
    const Data::UserData& user = Data::UserData::Instance();
    if (!user.isTutorial) return;
    // The first match ends it: with {3, 4} and {4, 5}, step 3 starts 4 and goes no further.
    for (const TourStep& step : steps)
        if (step.from == user.tutorialStep) return ScreenHooks::StartTutorial(step.to);
}
