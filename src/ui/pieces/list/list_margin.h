#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Stands on what lies above or below a panel's list only now and then. While it is there, the list leaves it
// that much room, and stays where it was scrolled to:
//     <Widget height="52"><add.ListMargin top="66"/> ... </Widget>
class ListMargin : public Component {
public:
    void Shown() override { MakeRoom(true); }
    void Hidden() override { MakeRoom(false); }

private:
    void MakeRoom(bool isShown);

    float top = 0, bottom = 0;
    bool isShown_ = false;

    FIELDS(ListMargin, top, bottom)
};
