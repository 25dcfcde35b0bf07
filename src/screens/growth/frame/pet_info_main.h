#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "screens/roster/pets/pet_view.h"
#include "ui/topbar/stack_window.h"

class AltarPopups;
class EvolutionInfoPopup;
class PetBookInfoPopup;
class PetInfo;
class PetInfoBottom;

// The window in which a pet is looked at, or something is done to it: its title says which of its views it
// opens with. Under all of them lies the strip of the player's pets.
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
    // From a hall of the town: that view afresh, whatever stood open. Without any pet the player is told so.
    void OpenAfresh(const std::string& name);
    void CloseViews(const PetView* but = nullptr);
    // What that title shows; null while nobody has made it.
    PetView* ViewOf(std::string_view title) const;

    void Created() override;

    std::string ContentName;  // the title

private:
    std::string Title() const override { return ContentName; }
    void Refresh() override;
    // From whoever speaks of a pet to what there is to know of its species.
    void JoinWays();

    Ref<::PetInfo> PetInfo;
    Ref<PetView> PetSkillTraining, _PetSkillRenforce, PetSkillChange;
    Ref<PetView> EvolutionAltarView, RebirthAltarView, VariationAltarView;
    Ref<AltarPopups> _Altars;
    Ref<PetInfoBottom> _PetInfoBottom;
    Ref<::PetBookInfoPopup> PetBookInfoPopup;
    Ref<EvolutionInfoPopup> _EvolutionInfoPopup;

    FIELDS(PetInfoMain, PetInfo, PetSkillTraining, _PetSkillRenforce, PetSkillChange, EvolutionAltarView,
           RebirthAltarView, VariationAltarView, _Altars, _PetInfoBottom, PetBookInfoPopup,
           _EvolutionInfoPopup)
};
