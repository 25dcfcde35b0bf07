#pragma once

#include "engine/scene/object.h"

// Keeps its object turned towards a target.
class LookAt : public Component {
public:
    void Frame() override;

    Ref<Object> target;
    FIELDS(LookAt, target)
};
