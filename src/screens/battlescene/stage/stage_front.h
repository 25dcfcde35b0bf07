#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// The frame of a battle's stage. Its curtain makes room while somebody stands where it hangs.
class StageFront : public Component {
public:
    void Frame() override;

private:
    Ref<Object> _Left, _Right;  // the curtain's two sides
    float open_ = 0;            // 1: they are out of sight

    FIELDS(StageFront, _Left, _Right)
};
