#pragma once

#include <string>
#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "ui/pieces/window/popup.h"

class CellGrid;
class ItemPortrait;
class Label;
class ModelStage;
class PetBookInfoPopup;
class PetPortrait;
class UILabelLocalize;

// A species that another one can become.
class EvolutionInfoItem : public Component {
public:
    void InitItem(int species);

private:
    Ref<PetPortrait> _PetIcon;
    Ref<Label> _PetName;

    FIELDS(EvolutionInfoItem, _PetIcon, _PetName)
};

// What a species can become, and what that takes. It speaks of species, not of the player's pets:
//
//     <Use layout="EvolutionInfo" field="_EvolutionInfoPopup"/>
//     _EvolutionInfoPopup->Open(pet->idx(), false, EvolutionInfoPopup::POPUP_TYPE::EVOLUTION);
class EvolutionInfoPopup : public Popup {
public:
    enum class POPUP_TYPE { EVOLUTION, VARIATION, MAX };

    // Leads from there to here, and from here to whatever species is touched.
    void Join(PetBookInfoPopup& species);

    // Nothing opens for an unknown species.
    void Open(int species, bool isPetBook, POPUP_TYPE type);

    void Created() override;

private:
    void Closed() override;
    void ShowMaterials(int species);
    std::vector<int> FormsOfSpecies(int species) const;
    void OnEvolutionPetItem(int index);

    POPUP_TYPE popupType_ = POPUP_TYPE::MAX;
    Ref<PetBookInfoPopup> petBookInfoPopup_;
    bool isPetBook_ = false;  // opened from the book
    std::vector<int> forms_;
    Ref<UILabelLocalize> _Title, _ResultText, _ContentText;
    Ref<Label> _Name, _EvolutionText;
    Ref<PetPortrait> _PetIcon;
    Ref<Object> _MaterialGroup;
    std::vector<Ref<ItemPortrait>> _MaterialIcon;  // one of the first two is enough
    std::vector<Ref<Label>> _Owned;
    Ref<CellGrid> _EvolutionPetList;
    Ref<Object> _Next, _Final;  // with further forms, and without
    Ref<ModelStage> _Figure;
    Ref<Label> _FinalName;

    FIELDS_OF(EvolutionInfoPopup, Popup, _Title, _ResultText, _ContentText, _Name, _EvolutionText, _PetIcon,
              _MaterialGroup, _MaterialIcon, _Owned, _EvolutionPetList, _Next, _Final, _Figure, _FinalName)
};
