#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class ScrollView;

// Shows at both sides of a list of WholeCells, where none peeps out, that more of them follow there, and
// brings them at a touch. Stands behind the list:
//     <ScrollView movement="Horizontal" ...> ... </ScrollView> <Use layout="MoreAside"/>
class MoreAside : public Component {
public:
    void Created() override;
    void AfterFrame() override;

private:
    void GoLeft() { GoOn(-1); }
    void GoRight() { GoOn(1); }
    void GoOn(float side);

    Ref<ScrollView> view_;
    Ref<Object> left, right;
    float least = 60;  // of a cell; less is only its edge

    FIELDS(MoreAside, left, right, least)
    ACTIONS(MoreAside, GoLeft, GoRight)
};
