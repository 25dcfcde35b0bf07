#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/notices.h"
#include "data/tables/find_row.h"
#include "engine/record/fields.h"
#include "ui/pieces/window/popup.h"
#include "ui/popup/callback_obj.h"

class CellGrid;
class Label;
class ModelStage;
class PetData;
class PetPortrait;
class UILabelLocalize;
namespace JsonData {
struct PetVariationIdxData;
}

// The last question before a pet becomes another one: who it is now, who it may be, and how likely that is.
// What an evolution brings is left to chance; a variation is the player's choice.
class EvolutionStartPopup : public Popup {
public:
    using Form = RowRef<JsonData::PetVariationIdxData>;

    void OpenEvolution(const std::shared_ptr<PetData>& pet, PopupCallback callback);
    void OpenVariation(const std::shared_ptr<PetData>& pet, PopupCallbackObj<Form> callback);

    void Created() override;

private:
    void Open(const std::shared_ptr<PetData>& pet, const std::string& title, std::vector<int> forms);
    void TouchAfterPet(int index);
    void BtnOK();
    void BtnCancle() { Close(); }

    PopupCallback evolve_;
    PopupCallbackObj<Form> vary_;
    std::vector<int> forms_;      // species
    std::vector<Form> variants_;  // of a variation, in the same order
    size_t chosen_ = 0;
    float arrow_ = 0;  // where it stands beside a full list
    Ref<UILabelLocalize> _Title, _Content;
    Ref<ModelStage> _Figure;
    Ref<PetPortrait> _BeforePortrait;  // what it would say of the figure
    Ref<Object> _Change, _Arrow;       // from the one to the others
    Ref<Label> _BeforePetName, _RateLabel;
    Ref<CellGrid> _PetList;
    Ref<Object> _Chance;  // says that the player cannot choose

    FIELDS_OF(EvolutionStartPopup, Popup, _Title, _Content, _Change, _Arrow, _Figure, _BeforePortrait,
              _BeforePetName, _RateLabel, _PetList, _Chance)
    ACTIONS_OF(EvolutionStartPopup, Popup, BtnOK, BtnCancle)
};
