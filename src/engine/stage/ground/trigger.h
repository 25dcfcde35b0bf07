#pragma once

#include <vector>

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Steps into the boxes on the ground. Only what has one does: the player's own summoner, for instance.
class Visitor : public Component {
public:
    float radius = 0.4f;

    void Shown() override;
    void Hidden() override;
    FIELDS(Visitor, radius)
};

// Told by the trigger on the same object.
class TriggerListener {
public:
    virtual void OnTriggerEnter(Object& visitor) = 0;
    virtual void OnTriggerLeave(Object& visitor) { (void)visitor; }

protected:
    ~TriggerListener() = default;
};

// A box on the ground that notices who comes and goes; heights do not matter. Compared once a frame, while
// the game's time runs. One that hides, or whose visitor does, tells of no leaving, and who is still there
// when both are back has entered anew.
class Trigger : public Component {
public:
    Vec3 center{0};
    Vec3 size{1};

    void Shown() override;
    void Hidden() override;
    // As they stand right now.
    bool Holds(const Visitor& visitor) const;

private:
    friend class Visitor;
    static void CompareAll();
    void Compare();

    std::vector<Ref<Visitor>> inside_;

public:
    FIELDS(Trigger, center, size)
};
