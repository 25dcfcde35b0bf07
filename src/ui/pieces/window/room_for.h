#pragma once

#include "engine/record/fields.h"
#include "engine/scene/object.h"

// What is only there where a higher (or wider: leastWidth="600") screen leaves room for it, as large as the
// widget on this object:
//     <Widget><add.RoomFor least="126"/><add.Edges top="482" bottom="100"/> <Object field="what" .../>
//     </Widget>
class RoomFor : public Component {
public:
    void Shown() override { Resized(); }
    void Resized() override;

private:
    float least = 0, leastWidth = 0;
    Ref<Object> what;

    FIELDS(RoomFor, least, leastWidth, what)
};
