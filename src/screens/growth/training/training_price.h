#pragma once

#include <array>

#include "data/tables/find_row.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class ButtonFace;
class ItemPortrait;
class Label;
class PriceLabel;
namespace JsonData {
struct TrainingCost;
}

// What a training costs: one of two materials, which the player chooses, and money. The button to begin
// stands on it.
class TrainingPrice : public Component {
public:
    enum class Material { First, AsBefore };

    // Without a cost there is nothing to see; what cannot be trained has no button.
    void Show(RowRef<JsonData::TrainingCost> cost, bool canTrain, Material material);
    // The number of the chosen material; stays from pet to pet.
    int UseItemIdx() const { return useItem_; }
    // The player can pay. Else says what is missing.
    bool Check() const;

    void Created() override;

private:
    struct Need {
        int type, item, count;
    };
    std::array<Need, 2> Needs() const;
    void Choose(size_t which);
    bool HasMaterial() const;

    std::array<Ref<ItemPortrait>, 2> _Items;
    std::array<Ref<Label>, 2> _Counts;
    Ref<ButtonFace> _Button;
    Ref<PriceLabel> _Price;
    RowRef<JsonData::TrainingCost> cost_;
    bool canTrain_ = false;
    int useItem_ = 0;

    FIELDS(TrainingPrice, _Items, _Counts, _Button, _Price)
};
