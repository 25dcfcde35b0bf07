#pragma once

#include <memory>
#include <string>
#include <vector>

#include "screens/roster/pets/pet_view.h"
#include "ui/topbar/stack_window.h"

class AltarPopups;
class EvolutionInfoPopup;
class PetBookInfoPopup;
class PetInfo;
class PetInfoBottom;

// The window in which a pet is looked at, or something is done to it: its title is that of the view that it
// opens with. Whatever PetView its layout holds is one, with a door of its own. Under all of them lies the
// strip of the player's pets.
class PetInfoMain : public StackWindow {
public:
    // What there is to know of the player's first pet.
    void Enter(WindowPage page) override;
    // On the way back to it, it is again what it was.
    void Open(bool isAddBackStep) override;
    // With a title as a source text: that view, on the player's first pet.
    void Open(bool isAddBackStep, const std::string& name);
    // And then the information on that pet.
    void Open(bool isAddBackStep, const std::string& name, const std::shared_ptr<PetData>& pet);
    void CloseViews(const PetView* but = nullptr);

    void Created() override;

    std::string ContentName;  // the title

private:
    std::string Title() const override { return ContentName; }
    void Refresh() override;
    // Through a door: that view afresh, whatever stood open. Without any pet the player is told so.
    void OpenAfresh(const std::string& name);
    // From whoever speaks of a pet to what there is to know of its species.
    void JoinWays();

    std::vector<PetView*> views_;
    Ref<::PetInfo> PetInfo;
    Ref<PetView> EvolutionAltarView;
    Ref<AltarPopups> _Altars;
    Ref<PetInfoBottom> _PetInfoBottom;
    Ref<::PetBookInfoPopup> PetBookInfoPopup;
    Ref<EvolutionInfoPopup> _EvolutionInfoPopup;

    FIELDS(PetInfoMain, PetInfo, EvolutionAltarView, _Altars, _PetInfoBottom, PetBookInfoPopup,
           _EvolutionInfoPopup)
};
