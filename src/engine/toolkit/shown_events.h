#pragma once

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"
#include "engine/scene/event_source.h"

// Tells others that its object came into sight or went out of it, by itself or with what is above it. Layouts
// that bind shown="..." or hidden="..." add it by themselves.
class ShownEvents : public Component, public EventSource {
public:
    Event<> shown;
    Event<> hidden;

    bool Listen(std::string_view event, Callback<void(const EventArgs&)> listener) override;
    void Shown() override { shown(); }
    void Hidden() override { hidden(); }
    FIELDS(ShownEvents)
};
