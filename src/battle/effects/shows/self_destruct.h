#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

namespace ProjectilesVFX {

// Takes its object away after a while; 0: never.
class SelfDestruct : public Component {
public:
    void Created() override;

private:
    void End();

    float selfdestruct_in = 4;  // seconds

    FIELDS(SelfDestruct, selfdestruct_in)
};

}  // namespace ProjectilesVFX
