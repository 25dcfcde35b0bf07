#pragma once

#include "engine/record/fields.h"
#include "ui/menu/doors.h"
#include "ui/topbar/stack_window.h"

// The altars where creatures hatch, evolve, are born again and turn into others: the hub behind one building
// of the town. Its entries are doors (Doorway).
class AltarMain : public StackWindow {
public:
    void OpenHatchAlterUI() { Doors::Enter("HatchAltarMain"); }
    void OpenEvolutionAlterUI() { Doors::Enter("EvolutionAltar"); }
    void OpenRebirthAltarUI() { Doors::Enter("RebirthAltar"); }
    void OpenVariationAltarUI() { Doors::Enter("VariationAltar"); }

    void Shown() override;

private:
    std::string Title() const override { return "소환수 제단"; }
    void Refresh() override;

    FIELDS(AltarMain)
    ACTIONS(AltarMain, OpenHatchAlterUI, OpenEvolutionAlterUI, OpenRebirthAltarUI, OpenVariationAltarUI)
};
