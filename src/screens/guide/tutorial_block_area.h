#pragma once

#include <array>

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"
#include "engine/tween/tween.h"

class Sprite;

// The mask of the guided tour. Four sheets cover the screen around a hole and take the touches there; a frame
// stands around the hole. Points are in the pixels of the overlay, y up.
class TutorialBlockArea : public Component {
public:
    enum class BLOCK_TYPE { TRANSPARENT, GREY };
    enum class POSITION { TOP, LEFT, BOTTOM, RIGHT, MAX };

    Event<> onBlockTouch;

    // Without a hole (all 0) everything is covered. Touches in the hole reach what lies below only when the
    // step waits for them (`blockTutorialStep`).
    void SetBlockArea(BLOCK_TYPE type, Vec2 leftTop, Vec2 rightBottom, bool blockTutorialStep);
    void Block() { onBlockTouch(); }
    // Grey sheets grow dark for a moment: only what lies in the hole can be used now.
    void Darken();

    void Hidden() override;

private:
    static constexpr float LIGHT = 0.05f, DARK = 0.44f;  // this takes a third of the town's light

    std::array<Ref<Sprite>, static_cast<size_t>(POSITION::MAX)> _BlockObject;
    Ref<Sprite> _AreaObject;
    Vec2 AreaPlusArea{20, -20};  // by how much the frame is larger than the hole

    float shade_ = LIGHT;
    Tween fade_;

    FIELDS(TutorialBlockArea, _BlockObject, _AreaObject, AreaPlusArea)
    ACTIONS(TutorialBlockArea, Block)
};
