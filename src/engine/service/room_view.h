#pragma once

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Keeps an object in step with one of the same number on the other clients: tells them where it goes, or goes
// where its player takes it.
class RoomView : public Component {
public:
    static constexpr float INTERVAL = 0.1f;  // seconds from one message to the next

    // This player's own object.
    void Tell(int view);
    // Somebody else's.
    void Follow(int view);
    // The one that follows that number, or null.
    static RoomView* Following(int view);

    void GoTo(const Vec3& place, float angle);

    ~RoomView() override;
    void Frame() override;
    void AfterFrame() override;

private:
    int view_ = 0;
    bool tells_ = false;
    float wait_ = 0;
    bool isMoving_ = false;
    Vec3 place_{0};  // told last, or the goal
    Quat turn_{1, 0, 0, 0};
    float pace_ = 0;

public:
    FIELDS(RoomView)
};
