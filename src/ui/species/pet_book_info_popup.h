#pragma once

#include "data/tables/find_row.h"
#include "ui/pieces/window/popup.h"

class Edges;
class ModelStage;
class PetBookStatus;
namespace JsonData {
struct PetBookData;
}

// All about a species: its figure, its stats and skills, and the ways to what can become of it. The book
// opens it, and whoever shows a pet: <Use layout="PetBookInfo" field="PetBookInfoPopup"/>
//
//     PetBookInfoPopup->Open(pet->idx());
class PetBookInfoPopup : public Popup {
public:
    // What the species can become. A way that nobody has made, or that leads nowhere, has no button.
    struct Ways {
        Callback<void(int species, bool isPetBook)> evolution, variation;
        Ref<Popup> end;  // what they open; while it is there, it sees to the figures behind
    };
    Ways ways;

    void Open(const RowRef<JsonData::PetBookData>& species, bool isPetBook);
    // From a pet; nothing happens when the book lacks its species.
    void Open(int species);

    void OpenEvolutionInfoPopup();
    void OpenVariationInfoPopup();

    void Hidden() override;

private:
    void Closed() override;
    void ShowWays();
    bool HidesFigures() const;

    Ref<ModelStage> _PetModel;
    Ref<PetBookStatus> PetStatus;
    Ref<Edges> _Theatre;  // higher where no buttons stand below it
    Ref<Object> _EvolutionInfoBtn, _VariationInfoBtn;
    bool isPetBook_ = false;  // opened from the book
    RowRef<JsonData::PetBookData> petData_;

    FIELDS_OF(PetBookInfoPopup, Popup, _PetModel, PetStatus, _Theatre, _EvolutionInfoBtn, _VariationInfoBtn)
    ACTIONS_OF(PetBookInfoPopup, Popup, OpenEvolutionInfoPopup, OpenVariationInfoPopup)
};
