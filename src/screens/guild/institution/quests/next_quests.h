#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Countdown;
class DateTime;

namespace GuildUI {

// Tells when other sub quests can be had for nothing, or that they can now.
class FreeRenewal : public Component {
public:
    void Start(const DateTime& freeAt);

private:
    Ref<Object> _Until, _Now;
    Ref<Countdown> _Left;

    FIELDS(FreeRenewal, _Until, _Now, _Left)
};

}  // namespace GuildUI
