#pragma once

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class MouseLook;

// Holds a camera and looks around while the right button of the mouse is down, until the view is locked.
class CameraRigForMouse : public Component {
public:
    // The view stays: from now on it goes along with the object "Parent", and turns to look straight ahead.
    void DrawFinished();

    void Started() override;
    void Frame() override;

private:
    void LookAround(bool isOn);

    Ref<MouseLook> mouseLook_;  // on the same object
    bool lookOn_ = false, drawFinished_ = false;
    Quat lockRotation_{1, 0, 0, 0};

    FIELDS(CameraRigForMouse)
    ACTIONS(CameraRigForMouse, DrawFinished)
};
