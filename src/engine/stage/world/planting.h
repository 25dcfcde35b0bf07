#pragma once

#include <string>
#include <vector>

#include "engine/layout/template.h"
#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Trees, bushes and stones that stand about: between two distances from its own place, or along the edge of
// a sheet of paper. They leave paths and ponds free (see GroundPaper::bare), keep away from all that stands
// there already and never hide a place that notices who comes. Each scene has its own order of them, always
// the same.
//
//     <Planting plant="FieldTree" sprites="tree,pine" count="50" from="17" to="26" apart="2.6" seed="3"/>
//     <Planting plant="FieldPlant" sprites="reed" count="30" along="Pond" apart="0.8"/>
class Planting : public Component {
public:
    // Once. The packer calls it, too, before it bakes the ground. Answers how many have found room.
    int Plant();
    void Created() override { Plant(); }

private:
    TemplateRef plant;  // a Card
    std::vector<std::string> sprites;
    int count = 20;
    float from = 0, to = 16;
    float front = -14;  // nothing stands nearer to the one who looks
    std::string along;
    float apart = 1;
    float size = 1;
    float vary = 0.2f;  // how far their sizes differ
    int seed = 1;

public:
    FIELDS(Planting, plant, sprites, count, from, to, front, along, apart, size, vary, seed)
};
