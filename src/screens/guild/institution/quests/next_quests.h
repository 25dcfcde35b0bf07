#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Countdown;
class DateTime;

namespace GuildUI {

// Tells when there are other quests: sub quests for nothing, or new missions of a day, a week or a month.
class NextQuests : public Component {
public:
    void ShowFree(const DateTime& at);
    // The old missions take rewards that nobody has claimed along.
    void ShowEnd(const DateTime& at, bool isAnyLeft);

private:
    Ref<Object> _Until, _Now, _End, _Loss;
    Ref<Countdown> _Left, _EndLeft;

    FIELDS(NextQuests, _Until, _Now, _End, _Loss, _Left, _EndLeft)
};

}  // namespace GuildUI
