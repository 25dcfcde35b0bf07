#pragma once

#include <vector>

#include "engine/toolkit/touch/touch.h"

class ToggleGroup;

// A switch. A touch turns it over; inside a group a touch turns it on and the others off.
class Toggle : public TouchArea, public TouchListener {
public:
    Event<Toggle&> change;
    Event<> again;  // one of a group was touched that is on already

    bool IsOn() const { return on_; }
    // Tells only when the state really changes. A value set before the first showing replaces `startOn`.
    void Set(bool on, bool notify = true);

    // The toggle whose change is being told, for handlers that serve many; null when called directly.
    static Toggle* Current();
    const std::string& Name() const;

    bool Listen(std::string_view event, Callback<void(const EventArgs&)> listener) override;
    bool IsButton() const override { return true; }
    void Created() override;
    void Started() override;
    void OnTouchClick() override;

private:
    friend class ToggleGroup;
    void ShowState();

    bool startOn = false;     // tells when it is first shown
    bool canTurnOff = false;  // in a group: a touch may leave all off
    Ref<Object> mark;         // shown while it is on
    Ref<Object> offMark;      // shown while it is off
    bool on_ = false;
    bool isSet_ = false;

public:
    FIELDS_OF(Toggle, TouchArea, startOn, canTurnOff, mark, offMark)
};

// Of the toggles below it (down to the next group) at most one is on.
class ToggleGroup : public Component {
public:
    std::vector<Toggle*> Toggles() const;  // hidden ones included
    // So that the next Set(true) is a real change whichever was on before.
    void SetAllOff(bool notify = true);
    FIELDS(ToggleGroup)
};
