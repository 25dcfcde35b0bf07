#pragma once

#include <span>

#include "ui/screen_hooks.h"

// The guided tour runs over the ordinary screens. A touch leads from one step of a chapter to the next; where
// the player has to do something first, it goes on with the moment at which that is done.
struct TourRule {
    TourMoment moment;
    int step;  // that the tour must have come to
    int next;
    int mainQuest = 0;  // that must be on the guild's board; 0: whatever is there
};

std::span<const TourRule> TourRules();
// The step that begins with a moment, or 0.
int NextTourStep(TourMoment moment, int step);
