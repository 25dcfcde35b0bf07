/*
 * Sends the movement of this player's objects and replays that of the others. After Tell,
 * AfterFrame compares the object with what was last told and sends a move at most every INTERVAL.
 * After Follow, the view is in a list where Following finds it by number; GoTo then sets a goal,
 * and Frame walks the object there.
 */
#include "engine/service/room_view.h"

#include <algorithm>
#include <cmath>

#include "engine/all_of.h"
#include "engine/scene/object.h"
#include "engine/service/services.h"
#include "engine/time/clock.h"

COMPONENT(RoomView)

namespace {

constexpr float JUMP = 5;  // further than that it is put there

float AngleOf(const Quat& turn) {
    // Only the direction around the upright axis is kept, any tilt is lost. Forward along z gives
    // 0 degrees, along x 90, which GoTo turns back into the same rotation.
    const Vec3 front = turn * Vec3(0, 0, 1);
    return glm::degrees(std::atan2(front.x, front.z));
}

}  // namespace

RoomView::~RoomView() {
    // Only following views are in the list; for the others this finds nothing. Without it
    // Following could return a dead object.
    std::erase(AllOf<RoomView>(), this);
}

void RoomView::Tell(int view) {
    view_ = view;
    tells_ = true;
    wait_ = 0;
    place_ = Owner().WorldPosition();
    turn_ = Owner().WorldRotation();
    isMoving_ = true;  // where it stands now is news
}

void RoomView::Follow(int view) {
    view_ = view;
    place_ = Owner().WorldPosition();
    turn_ = Owner().WorldRotation();
    AllOf<RoomView>().push_back(this);
}

RoomView* RoomView::Following(int view) {
    const auto found = std::ranges::find(AllOf<RoomView>(), view, &RoomView::view_);
    return found == AllOf<RoomView>().end() ? nullptr : *found;
}

void RoomView::GoTo(const Vec3& place, float angle) {
    const float distance = glm::distance(Owner().WorldPosition(), place);
    place_ = place;
    turn_ = glm::angleAxis(glm::radians(angle), Vec3(0, 1, 0));
    // The way is spread over one interval, so that the object arrives about when the next message
    // is due: 0.5 units make a pace of 5 a second.
    pace_ = distance / INTERVAL;
    if (distance > JUMP) Owner().SetWorldPosition(place);
}

// Others walk on while the time of this player's game stands still.
void RoomView::Frame() {
    if (tells_ || !view_) return;
    const Vec3 way = place_ - Owner().WorldPosition();
    const float rest = glm::length(way), step = pace_ * Time::UnscaledDelta();
    // With 0.5 to go, a pace of 5 and a frame of 0.02 s, the step is 0.1 and four fifths of the
    // way remain. The last step lands exactly on the goal, and `rest > 0` prevents a division by
    // zero.
    if (rest > 0) Owner().SetWorldPosition(step >= rest ? place_ : place_ - way * (1 - step / rest));
    const Quat now = Owner().WorldRotation();
    if (now != turn_)
        Owner().SetWorldRotation(glm::slerp(now, turn_, std::min(1.0f, Time::UnscaledDelta() / INTERVAL)));
}

void RoomView::AfterFrame() {
    // The wait runs on below zero while nothing happens, so a first movement after a pause is sent
    // at once.
    if (!tells_ || (wait_ -= Time::UnscaledDelta()) > 0) return;
    const Vec3 place = Owner().WorldPosition();
    const Quat turn = Owner().WorldRotation();
    const bool hasMoved = place != place_ || turn != turn_;
    // After the last movement one more message goes out, marked as rest, and then silence.
    // `place_` changes only when something is sent, so small movements between messages are not
    // lost.
    if (!hasMoved && !isMoving_) return;
    place_ = place;
    turn_ = turn;
    isMoving_ = hasMoved;
    wait_ = INTERVAL;
    if (RoomService* rooms = Services::Get().rooms.get())
        rooms->SendMove(view_, place, AngleOf(turn), !hasMoved);
}
