/*
 * Turns the camera with the mouse while the right button is held and, once locked, eases it to a
 * fixed 15-degree tilt. DrawFinished switches Frame to this second mode for good, as nothing here
 * takes the flag back.
 */
#include "screens/devtools/animations/camera_rig_for_mouse.h"

#include "engine/draw/input.h"
#include "engine/log.h"
#include "engine/scene/world.h"
#include "screens/devtools/animations/mouse_look.h"

COMPONENT(CameraRigForMouse)

void CameraRigForMouse::Started() {
    constexpr float TILT = 15;
    mouseLook_ = Owner().Get<MouseLook>();
    lockRotation_ = glm::angleAxis(glm::radians(TILT), Vec3(1, 0, 0));
}

void CameraRigForMouse::LookAround(bool isOn) {
    lookOn_ = isOn;
    if (mouseLook_) mouseLook_->SetEnabled(isOn);
}

void CameraRigForMouse::Frame() {
    constexpr float HASTE = 5;
    if (drawFinished_) {
        // Capped at 1 so that a long frame lands on the target instead of past it: 0.1 s gives
        // 0.5, and 0.2 s or more gives 1.
        const float share = std::min(HASTE * Time::UnscaledDelta(), 1.0f);
        return Owner().SetRotation(glm::slerp(Owner().Rotation(), lockRotation_, share));
    }
    if (Input::WasHeard(InputEvent::Kind::RightPress)) LookAround(true);
    if (lookOn_ && Input::WasHeard(InputEvent::Kind::RightRelease)) LookAround(false);
}

void CameraRigForMouse::DrawFinished() {
    Log::Info("Camera Locked");
    LookAround(false);
    drawFinished_ = true;
    if (Object* parent = World::Current().FindObject("Parent")) Owner().SetParent(parent, true);
}
