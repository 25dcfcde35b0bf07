#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class ScrollView;

// Shows beside a text that there is more of it than one sees, and where in it one is. Stands behind its list:
//     <ScrollView ...> <Label .../> </ScrollView> <Use layout="ScrollBar"/>
class ScrollBar : public Component {
public:
    void Created() override;
    void AfterFrame() override;

private:
    Ref<ScrollView> view_;
    Ref<Object> bar;

    FIELDS(ScrollBar, bar)
};
