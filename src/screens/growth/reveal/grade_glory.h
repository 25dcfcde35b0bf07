#pragma once

#include <string>
#include <vector>

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/object.h"

class Widget;

// Light and paper in the air for a creature that has just come: the higher its grade, the more there is, and
// all in the grade's colour.
//
//     <GradeGlory field="_Glory"> <Sprite field="_Parts _Tinted" .../> <Use layout="Confetti"
//     field="_Parts"/> ... </GradeGlory>
class GradeGlory : public Component {
public:
    void Show(int grade);
    void Hide();

private:
    std::vector<Color> colours;       // of the first grade and on
    std::vector<Ref<Object>> _Parts;  // as many as the grade's number
    std::vector<Ref<Widget>> _Tinted;

    FIELDS(GradeGlory, colours, _Parts, _Tinted)
};
