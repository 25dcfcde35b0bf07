#pragma once

#include <array>
#include <string>

#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "ui/topbar/stack_window.h"

class ChildLayout;
class HatchAltarMain;
class PetInfoMain;
class RedDot;

// The altars where creatures hatch, evolve, are born again and turn into others: the hub behind one building
// of the town. The first is a window of its own, the others are views of the pets' window; whichever that
// window lacks has no entry here.
class AltarMain : public StackWindow {
public:
    enum RED_DOT { HATCH, MAX };

    void OpenHatchAlterUI();
    void OpenEvolutionAlterUI();
    void OpenRebirthAltarUI();
    void OpenVariationAltarUI();
    void ShowRedDot();

    void Shown() override;
    void Hidden() override;

private:
    std::string Title() const override { return "소환수 제단"; }
    void Refresh() override;
    // By the title that the pets' window knows it by.
    void OpenAltar(const std::string& title);
    void ShowEntries();

    Ref<::HatchAltarMain> HatchAltarMain;
    Ref<::PetInfoMain> PetInfoMain;
    std::array<Ref<RedDot>, MAX> _RedDot;
    Ref<ChildLayout> _Altars;
    Ref<Object> _Hatch, _Evolution, _Rebirth, _Variation;  // the entries

    FIELDS(AltarMain, _RedDot, _Altars, _Hatch, _Evolution, _Rebirth, _Variation)
    ACTIONS(AltarMain, OpenHatchAlterUI, OpenEvolutionAlterUI, OpenRebirthAltarUI, OpenVariationAltarUI)
};
