#pragma once

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class ChildLayout;
class ComponentTween;
class ScrollView;

// What unfolds from a cell of a list when the cell is touched. The list makes room for it and moves as far as
// is needed to show all of it; it cannot be dragged until the cell is folded again, and then goes back.
//
//     <Object name="Detail" x="132" active="false">
//         <add.TweenScale from="0.02,1,1" to="1,1,1" duration="0.2" unscaled="true"/><add.Unfolding
//         field="_Detail"/>
//     </Object>
class Unfolding : public Component {
public:
    void Open();
    void Close();
    void Toggle() { isOpen_ ? Close() : Open(); }
    // At once, for a cell that shows something else now. The list stays where it is.
    void Fold();
    bool IsOpen() const { return isOpen_; }

    void Frame() override;

private:
    ComponentTween* Move() const;
    ScrollView* List() const;
    // The cell is the child of the list's layout.
    ChildLayout* Cells() const;
    void Reveal(ScrollView& list) const;

    bool isOpen_ = false;
    Vec3 earlier_{0};  // where the list stood
    Vec3 size_{0};     // that the list has made room for

    FIELDS(Unfolding)
};

// Moves a list as far as is needed to show all of one of its cells.
void BringIntoView(ScrollView& list, const Object& cell, float around = 0);
// How far [from, to] has to move to lie within the view; when it is longer, its end counts.
float WayIntoView(float from, float to, float viewFrom, float viewTo);
