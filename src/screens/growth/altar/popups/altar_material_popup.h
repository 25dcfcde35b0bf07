#pragma once

#include <string>

#include "data/growth/altar_recipe.h"
#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "ui/pieces/window/popup.h"
#include "ui/popup/callback_obj.h"

class ButtonFace;
class CellGrid;
class ItemPortrait;
class Label;
class PriceLabel;
class TabBar;
class UILabelLocalize;

// One thing that an altar takes, and how many the player has of it.
class AltarMaterial : public Component {
public:
    void Show(const AltarRecipe::Good& good);

private:
    Ref<ItemPortrait> _Portrait;
    Ref<Label> _Name, _Count;

    FIELDS(AltarMaterial, _Portrait, _Name, _Count)
};

// What an altar asks for. The player chooses one of two things, sees all that is needed with it, and goes on
// when everything is at hand.
class AltarMaterialPopup : public Popup {
public:
    enum class Way { OWN, COMMON };
    using Chosen = PopupCallbackObj<int>;

    // Texts are source texts, the second one for what replaces the pet's own soul pieces. The callback gets
    // the table number of the thing chosen.
    void Open(const std::string& title, const std::string& commonName, AltarRecipe recipe, Chosen callback);

    void Created() override;

private:
    void ChooseWay(Way way);
    bool HasGoods() const;
    bool HasMoney() const;
    void BtnNext();
    void BtnCancle() { Close(); }

    AltarRecipe recipe_;
    Chosen callback_;
    size_t way_ = 0;
    Ref<UILabelLocalize> _Title, _CommonTicketName;
    Ref<TabBar> _EvolutionToggle;
    Ref<ItemPortrait> _PetSoulPiecePortrait, _CommonSoulPiecePortrait;
    Ref<CellGrid> _Materials;
    Ref<PriceLabel> _EvolutionMoney;
    Ref<ButtonFace> _BtnNext;

    FIELDS_OF(AltarMaterialPopup, Popup, _Title, _CommonTicketName, _EvolutionToggle, _PetSoulPiecePortrait,
              _CommonSoulPiecePortrait, _Materials, _EvolutionMoney, _BtnNext)
    ACTIONS_OF(AltarMaterialPopup, Popup, BtnNext, BtnCancle)
};
ENUM_NAMES(AltarMaterialPopup::Way, OWN, COMMON)
