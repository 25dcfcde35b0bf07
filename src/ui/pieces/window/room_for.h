#pragma once

#include "engine/record/fields.h"
#include "engine/scene/object.h"

// What is only there where a higher screen leaves room for it, as high as the widget on this object:
//     <Widget><add.RoomFor least="126"/><add.Edges top="482" bottom="100"/> <Object field="what" .../>
//     </Widget>
class RoomFor : public Component {
public:
    void Shown() override { Resized(); }
    void Resized() override;

private:
    float least = 0;
    Ref<Object> what;

    FIELDS(RoomFor, least, what)
};
