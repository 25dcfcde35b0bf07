/*
 * Plays the game as a person with one finger would: it pushes input events, steps the world and
 * finds objects by their names. Time goes on in Frame alone; Pass and Until call it in a loop, and
 * See, Touch and Write rest on those two. A wait that comes to nothing throws Stuck with a text
 * that tells what was awaited. Two clocks are at work: the game's own, which moves by `step` a
 * frame, and the real one, which servers and loading follow.
 */
#include "app/tour/player.h"

#include <algorithm>
#include <chrono>
#include <cstring>
#include <thread>

#include "core/res_mgr.h"
#include "engine/draw/input.h"
#include "engine/draw/screen.h"
#include "engine/stage/camera/camera_fade.h"
#include "engine/stage/world/collider.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/touch/input_field.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/web/http.h"
#include "ui/pieces/list/unfolding.h"

namespace {

void Send(InputEvent::Kind kind, Vec2 place) {
    Input::Push({.kind = kind, .place = place});
}

// Climbs from the object until it meets `whole` or runs out of parents; null is within nothing,
// and an object is within itself.
bool IsWithin(const Object* object, const Object& whole) {
    while (object && object != &whole) object = object->Parent();
    return object;
}

// From the outermost object on.
std::string PathOf(const Object* object) {
    if (!object) return "nothing";
    return object->Parent() ? PathOf(object->Parent()) + "/" + object->Name() : object->Name();
}

// Goes down depth first and returns the first match. Inactive objects are passed over with all
// below them, so a hidden window does not hide a shown one of the same name.
Object* FindBelow(const Object& top, const std::string& name) {
    for (Object* child : top.Children()) {
        if (!child->ActiveSelf()) continue;
        if (child->Name() == name) return child;
        if (Object* found = FindBelow(*child, name)) return found;
    }
    return nullptr;
}

// Where it lies in a part of its list that is not in sight.
void ScrollTo(const Object& object, Vec2 place) {
    // Without this, a row below the edge of its list could never be hit, however often the touch
    // is tried.
    auto* list = object.GetAbove<ScrollView>();
    if (list && !list->WorldView().Contains(place)) BringIntoView(*list, object);
}

// A new scene comes out of it once it has been drawn.
bool IsInTheDark() {
    return ResMgr::IsHurried() ||
           std::ranges::any_of(World::Current().FindAll<CameraFade>(),
                               [](const CameraFade* fade) { return fade->Value() > 0; });
}

// A late answer takes a few frames more.
void AwaitAnswers(std::chrono::milliseconds longest) {
    // Bounded by the real clock, as the game's clock stands still in here. Poll is called in the
    // loop so that requests can come to an end without a frame.
    const auto end = std::chrono::steady_clock::now() + longest;
    while (Http::IsAnyRunning() && std::chrono::steady_clock::now() < end) {
        std::this_thread::sleep_for(std::chrono::microseconds(200));
        Http::Poll();
    }
}

}  // namespace

// The place of an object in the units of the 2D screen. The middle of its collider is taken where
// there is one, since the origin may lie outside of what can be hit. Below a ScreenRoot the
// world's x and y are the place already; elsewhere the point is projected.
Vec2 Player::PlaceOf(const Object& object) {
    const auto* body = object.Get<Collider>();
    const Vec3 point = body ? Vec3(object.WorldMatrix() * Vec4(body->Center(), 1)) : object.WorldPosition();
    Vec2 place(point);
    if (!object.GetAbove<ScreenRoot>()) Follow::GetProjection()(point, object.Layer(), place);
    return place;
}

void Player::Frame() {
    // Without a window the game is played unseen, and nothing can stop it from outside.
    if (window_ && !window_->Update()) throw Stopped();
    stepped_.StepOnce(step);
    if (eachFrame) eachFrame();
    // Comes after the step, so that answers to what this frame has asked are there before the next
    // one.
    if (awaitsAnswers) AwaitAnswers(longestAnswer);
    // Servers and those who read files need time, too.
    if (!awaitsAnswers || ResMgr::IsHurried()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

// Plays whole frames and ends with the first that reaches the time: 0.8 seconds at a step of 1/60
// are about 48 frames. Zero seconds play none.
void Player::Pass(double seconds) {
    for (const double end = stepped_.clock->now + seconds; stepped_.clock->now < end;) Frame();
}

void Player::Until(const std::string& what, const std::function<bool()>& hasComeAbout, double played) {
    Until([&] { return what; }, hasComeAbout, played);
}

// Asks before each frame, so what is true already costs no time. `what` is a function because its
// text may change while waiting; it is called only when the wait fails.
void Player::Until(const std::function<std::string()>& what, const std::function<bool()>& hasComeAbout,
                   double played) {
    using Now = std::chrono::steady_clock;
    constexpr auto LONGEST_LOADING = std::chrono::minutes(1);
    const auto start = Now::now();
    const auto end = start + std::chrono::duration<double>(patience);
    // From a length of time it becomes a moment on the game's clock.
    played += stepped_.clock->now;
    while (!hasComeAbout()) {
        if (staysAwake) Send(InputEvent::Kind::Release, Vec2(0));  // of no touch: a sign of life
        // Both clocks have to run out. A slow machine may use up the patience after few frames,
        // and a fast one may play the seconds before a server can answer.
        if (Now::now() > end && stepped_.clock->now > played)
            throw Stuck(what() + " did not come about in the scene \"" + stepped_.world.ActiveScene() + "\"");
        // Moves the end along with the frame, so that loading does not count as played time. After
        // a real minute it counts again, or a loading that hangs would be waited for without end.
        if (ResMgr::IsHurried() && Now::now() < start + LONGEST_LOADING) played += step;
        Frame();
    }
}

// The first part of a path is looked up in the whole world, each further part at any depth below
// the one before. "BagMain/SortBy" thus finds SortBy even when it is not a direct child of
// BagMain.
Object* Player::Find(const std::string& object) const {
    size_t end = object.find('/');
    Object* found = stepped_.world.FindObject(object.substr(0, end));
    while (found && end != std::string::npos) {
        const size_t start = end + 1;
        end = object.find('/', start);
        found = FindBelow(*found, object.substr(start, end - start));
    }
    return found;
}

bool Player::Sees(const std::string& object) const {
    const Object* found = Find(object);
    return found && found->IsShown();
}

void Player::See(const std::string& object) {
    Until("\"" + object + "\"", [&] { return Sees(object); });
    // The darkness waits for a drawn scene, so one is drawn here.
    if (window_ && IsInTheDark()) window_->Draw();
}

// Tries until the press lands on the object or something inside it, and then lifts the finger
// after `held` seconds. `isNeedless` ends the attempt as a success without a touch. On failure the
// message tells what was hit instead.
void Player::Touch(const std::string& object, double held, const std::function<bool()>& isNeedless) {
    // Far outside the screen, so that the first place found cannot equal it.
    Vec2 before{1e9f};
    std::string hit;  // instead
    Until([&] { return "a touch on \"" + object + "\"" + hit; },
          [&] {
              if (isNeedless && isNeedless()) return true;
              const Object* found = Sees(object) ? Find(object) : nullptr;
              if (!found) return false;
              const Vec2 place = PlaceOf(*found);
              // The place has to be the same at two looks in a row: a button that still slides in
              // would be missed.
              if (std::exchange(before, place) != place) return false;
              // The press may destroy the object within the next frame; the reference is tested
              // again before it is used.
              const Ref<const Object> touched(found);
              Send(InputEvent::Kind::Press, place);
              Frame();
              const bool isHit = touched && IsWithin(::Touch::Current().pressed.get(), *touched);
              if (isHit) Pass(held);
              hit = ", but one on " + PathOf(::Touch::Current().pressed.get());
              // Something else lay there, perhaps because the object is scrolled out of its list.
              // After scrolling the place differs, so the next try waits until the list is at
              // rest.
              if (!isHit && touched) ScrollTo(*touched, place);
              // A press on the wrong object is cancelled, not released, so that it does not count
              // as a touch there.
              Send(isHit ? InputEvent::Kind::Release : InputEvent::Kind::Cancel, place);
              Frame();
              // A scene that arrives in between ends all touches: then a person tries again, too.
              if (isHit && held == 0 && !::Touch::Current().isLifted) return false;
              // The second touch goes to the same place at once, whatever lies there by now, as
              // with a finger that taps twice.
              if (isHit && isQuick) {
                  Send(InputEvent::Kind::Press, place);
                  Frame();
                  Send(InputEvent::Kind::Release, place);
                  Frame();
              }
              return isHit;
          },
          longest);
}

// Unlike Touch, it neither waits nor looks at what is hit. The place is in pixels from the middle
// of the screen, with y upwards.
void Player::Tap(Vec2 place) {
    for (int tap = 0; tap < (isQuick ? 2 : 1); ++tap)
        for (InputEvent::Kind kind : {InputEvent::Kind::Press, InputEvent::Kind::Release}) {
            Send(kind, place * Screen::UNITS_PER_PIXEL);
            Frame();
        }
}

void Player::Write(const std::string& field, const std::string& text) {
    Touch(field);
    InputField* input = stepped_.world.FindObject(field)->Get<InputField>();
    if (!input) throw Stuck("\"" + field + "\" is no input field");
    // The old text goes one backspace a frame. End comes first each time, as the touch may have
    // put the cursor in the middle, where backspace would stop at the beginning and leave the
    // rest.
    while (!input->Text().empty()) {
        Input::Push({.kind = InputEvent::Kind::KeyDown, .key = Key::End});
        Input::Push({.kind = InputEvent::Kind::KeyDown, .key = Key::Backspace});
        Frame();
    }
    Input::Push({.kind = InputEvent::Kind::Text, .text = text});
    Input::Push({.kind = InputEvent::Kind::KeyDown, .key = Key::Enter});
    Frame();
}

// Does nothing without a window, not even pass the time to settle.
void Player::SavePicture(const std::filesystem::path& file, double toSettle) {
    if (!window_) return;
    Pass(toSettle);
    const std::vector<uint8_t> pixels = window_->SavePicture(file).pixels;
    if (pixels.empty()) throw Stuck("no picture " + file.string());
    // Compares the pixels with themselves, moved on by the four bytes of one pixel. They are equal
    // only if the whole picture has a single colour.
    if (std::memcmp(pixels.data(), pixels.data() + 4, pixels.size() - 4) == 0)  // each is like the one before
        throw Stuck("nothing is to be seen on " + file.string());
}
