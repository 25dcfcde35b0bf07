#pragma once

#include "engine/maths.h"
#include "engine/scene/component.h"

// A line that joins two things of a tree or a board: <Use layout="LinkLine"/>, copied by code into the object
// that the places are measured in. Lines that meet at a corner share it.
class LinkLine : public Component {
public:
    void Join(Vec2 from, Vec2 to);
};
