#pragma once

#include <array>

#include "engine/record/fields.h"
#include "ui/pieces/window/popup.h"

class Label;
class ModelStage;
class PriceLabel;

namespace BattleUI {

// The ways on from a result: <Use layout="ResultButtons" field="_ButtonGrid"/>. A retry tells its price.
// Where there is none, leaving is the golden one.
class ResultButtons : public Component {
public:
    void Show(bool hasRetry);

    void Created() override;

private:
    void ShowPrice();

    std::array<Ref<Object>, 2> _Exit;  // golden, plain
    Ref<Object> _Retry;
    Ref<PriceLabel> _Price;

    FIELDS(ResultButtons, _Exit, _Retry, _Price)
};

// After a lost battle: the summoner, the friend who comforts her, what helps the next time, and the ways out.
class BattleLosePopup : public Popup {
private:
    void Opened() override;

    void ShowBoth() const;

    Ref<ResultButtons> _ButtonGrid;
    Ref<ModelStage> _SummonerStage, _PetStage;
    Ref<Label> _Advice;

    FIELDS_OF(BattleLosePopup, Popup, _ButtonGrid, _SummonerStage, _PetStage, _Advice)
};

}  // namespace BattleUI
