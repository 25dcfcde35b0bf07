#pragma once

#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "signals/battle.h"

class CellGrid;
class Countdown;
class Label;
class Sprite;

namespace ColosseumUI {

// How the player stands in the arena: league, place and points, and how many fights were won.
class ColosseumStanding : public Component {
public:
    // Nothing changes before the server has told it.
    void Show();

    void Shown() override { ShowDefenders(); }

private:
    void ShowDefenders();

    Ref<CellGrid> _Defenders;
    Ref<Sprite> _GradeIcon;
    Ref<Label> _GradeName, _Rank, _LP, _EP, _Wins, _Losses, _AttackRate, _DefenceRate;

    FIELDS(ColosseumStanding, _Defenders, _GradeIcon, _GradeName, _Rank, _LP, _EP, _Wins, _Losses,
           _AttackRate, _DefenceRate)
};

// The arena's tickets, and the time to the next free one. It stands beside the window's component.
class ColosseumTickets : public Component, public ColosseumMainSignals {
public:
    void ShowArenaTicketPopup();

    void Shown() override;
    void Hidden() override;
    void Frame() override;

private:
    void ShowCount();
    // The clock of a ticket has run out; the server says how many there are now.
    void TicketTimer();
    void Ask();
    void Answered() { isAsking_ = false; }
    void Refused();
    void OfferTickets();

    bool isAsking_ = false;
    Ref<Label> _TicketCount;
    Ref<Countdown> _TicketTime;

    FIELDS(ColosseumTickets, _TicketCount, _TicketTime)
    ACTIONS(ColosseumTickets, ShowArenaTicketPopup)
};

}  // namespace ColosseumUI
