#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/toolkit/list/grid.h"

class Label;
class ModelStage;
class PetData;
class Sprite;

namespace ColosseumUI {

// A pet on the banner of a fight, on the foot of its side.
class BannerPet : public Component {
public:
    void Show(const PetData& pet);

private:
    Ref<Sprite> _Figure, _Foot;
    Ref<Label> _Level;

    FIELDS(BannerPet, _Figure, _Foot, _Level)
};

// A team of them: two rows, the shorter one before the gaps of the other.
class BannerRows : public ChildLayout {
public:
    Vec2 LargestCell() const override { return {width, height}; }

private:
    Rect Place(const std::vector<Object*>& children) override;

    float width = 120, height = 136;  // of a place
    FIELDS(BannerRows, width, height)
};

// Puts the summoners of the present fight on two stages of a window, face to face.
void ShowFighters(ModelStage& player, ModelStage& opponent);

}  // namespace ColosseumUI
