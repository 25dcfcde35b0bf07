#pragma once

#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;
class Sprite;

// On a map, what the player has to pay its fights with: energy, or the tickets that they cost there.
class FightPurse : public Component {
public:
    void Created() override;
    void Shown() override { Refresh(); }

private:
    void Refresh();

    std::vector<Ref<Object>> _Energy;
    Ref<Sprite> _Ticket;
    Ref<Label> _TicketCount;

    FIELDS(FightPurse, _Energy, _Ticket, _TicketCount)
};
