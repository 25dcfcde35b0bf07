#pragma once

#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Grid;
class Label;
class Object;
class Sprite;

// Tells what has come of something: the things themselves, large, and below them a letter with a title and
// what is to be said. From four things on they are smaller and stand on the letter, below the lines. The
// buttons follow its lower edge.
class Outcome : public Component {
public:
    void Created() override;
    void Shown() override { Resized(); }
    void Resized() override;

private:
    Grid* Things() const;

    Ref<Sprite> letter;
    Ref<Label> title;
    std::vector<Ref<Label>> lines;  // an empty one takes no room
    std::vector<Ref<Grid>> things;  // one of them has cells
    Ref<Object> buttons;

    FIELDS(Outcome, letter, title, OPTIONAL(lines), things, buttons)
};
