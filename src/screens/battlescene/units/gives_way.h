#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Panel;

// A panel that fades while a text rises over it: <add.GivesWay width="100" height="44" y="-6"/>
class GivesWay : public Component {
public:
    static constexpr int ORDER = 1100;  // when all that follows a head has been moved
    void Created() override;
    void AfterFrame() override;

private:
    float width = 100, height = 44, y = 0;  // of what shall not be written over

    Ref<Panel> panel_;

    FIELDS(GivesWay, width, height, y)
};
