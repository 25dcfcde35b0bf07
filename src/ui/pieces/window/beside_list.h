#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Stands on a widget with two children, a list and the stage beside it. The stage takes all that the list has
// no need of; on a narrow screen it keeps its `least`, and the list has fewer columns:
//     <Widget><add.BesideList/><add.Edges .../> <Use layout="Trunk"/> <Sprite sprite="paper"/> </Widget>
class BesideList : public Component {
public:
    void Created() override { Resized(); }
    void Shown() override { Resized(); }
    void Resized() override;

private:
    float list = 494;
    float least = 646;

    FIELDS(BesideList, list, least)
};
