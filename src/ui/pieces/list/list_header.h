#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Stands on what lies above a panel's list. While it is there, the list begins below it.
class ListHeader : public Component {
public:
    void Shown() override { MakeRoom(true); }
    void Hidden() override { MakeRoom(false); }

private:
    void MakeRoom(bool isShown);

    float height = 66;
    bool isShown_ = false;

    FIELDS(ListHeader, height)
};
