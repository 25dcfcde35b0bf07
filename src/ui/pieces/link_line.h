#pragma once

#include "engine/maths.h"
#include "engine/scene/component.h"

// A line that joins two things of a tree or a board: <Use layout="LinkLine"/>, copied by code into the object
// that the places are measured in.
class LinkLine : public Component {
public:
    // As long as the way between the two, or only as the part of it that leads sideways.
    enum class Length { Whole, Sideways };

    void Join(Vec2 from, Vec2 to, Length length = Length::Whole);
};
