#pragma once

#include <initializer_list>

// The guided tour goes on from its present step, if that is one of these.
struct TourStep {
    int from, to;
};
void ContinueTour(std::initializer_list<TourStep> steps);
