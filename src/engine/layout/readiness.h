#pragma once

#include <vector>

#include "engine/layout/template.h"

// Working out how to copy a layout takes longer than copying it. While a scene is being loaded there is time
// for that.
void MakeReady(const Template& source);
// Those that the components of a layout are given by name, as a rule to copy them when they come to life.
std::vector<TemplateRef> LayoutsHeldBy(const Template& source);
