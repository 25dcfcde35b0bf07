#include "app/restless/restless_fingers.h"

#include <algorithm>
#include <cmath>

#include "core/res_mgr.h"
#include "core/texts/text.h"
#include "engine/draw/input.h"
#include "engine/draw/screen.h"
#include "engine/scene/component_type.h"
#include "engine/scene/component_types.h"
#include "engine/sound/output.h"
#include "engine/stage/camera/camera.h"
#include "engine/stage/world/collider.h"
#include "engine/time/clock.h"
#include "engine/toolkit/toolkit.h"
#include "engine/toolkit/touch/fingers.h"
#include "engine/toolkit/touch/input_field.h"
#include "engine/toolkit/widget/label.h"
#include "ui/menu/menu_window.h"
#include "ui/pieces/window/popup.h"

namespace {

using Kind = InputEvent::Kind;

// Somebody hears what happens to it; a mere cover only keeps touches away.
bool Listens(const TouchArea& area) {
    if (!area.click.Empty() || !area.press.Empty() || !area.drag.Empty() || !area.dragEnd.Empty())
        return true;
    for (const auto& component : area.Owner().Components())
        if (component->Enabled() && dynamic_cast<const TouchListener*>(component.get())) return true;
    return false;
}

// What a window is called in the figures; rows and cells of the same kind share a name.
std::string NameOf(const Object& object) {
    std::string name = object.Name();
    if (std::ranges::all_of(name, [](unsigned char letter) { return std::isdigit(letter); })) return "#";
    return name;
}

bool IsWindow(const Component& component) {
    return dynamic_cast<const MenuWindow*>(&component) || dynamic_cast<const Popup*>(&component);
}

// What all popups are made of, and what only developers open.
constexpr std::string_view NOT_IN_THE_GAME[] = {"PopupBase", "KitGallery", "ItemBuyResultPopup",
                                                "SamplePopup", "SampleWindow"};

// Of a spot's name.
std::string WindowOf(const std::string& spot) {
    return spot.substr(0, spot.find('/'));
}

const Object* WindowAround(const Object& object) {
    const Object* around = &object;
    while (around->Parent() &&
           std::ranges::none_of(around->Components(), [](const auto& each) { return IsWindow(*each); }))
        around = around->Parent();
    return around;
}

// The quit question is the only one that holds this text.
bool IsLeaving(Vec2 place) {
    const Object* touched = Toolkit::Current().GetFingers().TopmostAt(place);
    if (!touched || touched->Name() != "Ok") return false;
    const std::string question = DisplayText("종료 하시겠습니까?");
    for (const Label* label : WindowAround(*touched)->GetAllBelow<Label>())
        if (label->Text() == question) return true;
    return false;
}

void Send(Kind kind, Vec2 place = Vec2(0), int finger = 0) {
    if (kind == Kind::Press && IsLeaving(place)) return;
    Input::Push({.kind = kind, .finger = finger, .place = place});
}

}  // namespace

RestlessFingers::RestlessFingers(Player& player, uint64_t seed, std::ofstream& trail)
    : player_(player), seed_(seed << 32), trail_(trail) {}

int RestlessFingers::Roll(int least, int most) {
    return std::uniform_int_distribution(least, most)(source_);
}

Vec2 RestlessFingers::Somewhere() {
    const Rect screen = Screen::World();
    const Vec2 share(static_cast<float>(Roll(0, 1000)) / 1000, static_cast<float>(Roll(0, 1000)) / 1000);
    return screen.min + screen.Size() * share;
}

void RestlessFingers::LookAfresh() {
    last_.clear();
    unanswered_ = 0;
    blocked_ = 0;
}

void RestlessFingers::Act() {
    source_.seed(seed_ + static_cast<uint64_t>(gestures_) * 1'000'003);  // whatever took its time before
    LookAround();
    if (spots_.empty() && ResMgr::IsHurried()) {  // how long that takes is up to the machine
        unanswered_ = 0;
        Tap(Somewhere());
        return Pass(10);
    }
    ++gestures_;
    const int kind = Roll(1, 100);
    if (spots_.empty() || kind <= 3) {
        Note("tap somewhere");
        Tap(Somewhere());
    } else if (kind <= 6) {
        Note("back");
        Send(Kind::Back);
    } else if (kind <= 7) {
        PutAway();
    } else {
        const Spot spot = Choose();
        ++memories_[spot.name].touches;
        ++touches_[WindowOf(spot.name)];
        last_ = spot.name;
        if (kind <= 12) {
            const Vec2 to = Chance(50) ? Choose().place : Somewhere();
            Note("drag " + spot.name);
            Drag(spot.place, to);
        } else if (kind <= 16) {
            const Spot other = Choose();
            Note("two fingers on " + spot.name + " and " + other.name);
            TapWithTwoFingers(spot.place, other.place);
        } else if (kind <= 19) {
            Note("hold " + spot.name);
            Send(Kind::Press, spot.place);
            Pass(25);
            Send(Kind::Release, spot.place);
        } else {
            Note("tap " + spot.name);
            Tap(spot.place);
            if (kind <= 29) {
                trail_ << "  twice\n";
                Tap(spot.place);
            }
        }
    }
    player_.Frame();
    if (Input::IsTextWanted() && Chance(70)) Write();
    // Mostly as people do, sometimes faster than the game can follow.
    Pass(Chance(20) ? 0 : Roll(2, 15));
}

void RestlessFingers::LookAround() {
    World& world = World::Current();
    const Fingers& fingers = Toolkit::Current().GetFingers();
    std::vector<Spot> seen;
    size_t picture = 0;
    auto add = [&](const Object& object, Vec2 place) {
        seen.push_back({place, NameOf(*WindowAround(object)) + "/" + NameOf(object)});
    };
    for (const TouchArea* area : world.FindAll<TouchArea>()) {
        if (!area->IsRunning() || !Listens(*area)) continue;
        const Object& object = area->Owner();
        const Vec2 centre(object.WorldMatrix() * Vec4(area->TouchRect().Centre(), 0, 1));
        if (Screen::World().Contains(centre) && fingers.TopmostAt(centre) == &object) {
            add(object, centre);
            continue;
        }
        // Large ones are often touched beside what lies on them.
        if (const Vec2 place = Somewhere(); fingers.TopmostAt(place) == &object) add(object, place);
    }
    for (const Collider* body : world.FindAll<Collider>()) {
        if (!body->IsRunning()) continue;
        // The ground is touched anywhere: whoever stands in its middle would not move.
        for (const Vec2 place : {Somewhere(), Player::PlaceOf(body->Owner())}) {
            if (!Screen::World().Contains(place) || Touch::IsOnWidget(place) ||
                Collider::At(place) != &body->Owner())
                continue;
            add(body->Owner(), place);
            break;
        }
    }
    for (const Label* label : world.FindAll<Label>())
        picture = picture * 31 + std::hash<std::string>{}(label->Text());
    for (const Spot& spot : seen) picture = picture * 31 + std::hash<std::string>{}(spot.name);
    for (const Camera* camera : world.FindAll<Camera>()) {  // it tells of steps on a map
        const Vec3 place = camera->Owner().WorldPosition() * 10.0f;
        picture = picture * 31 +
                  static_cast<size_t>(static_cast<int64_t>(place.x) * 10'000 + static_cast<int64_t>(place.z));
    }

    unanswered_ = std::exchange(picture_, picture) == picture ? unanswered_ + 1 : 0;
    if (!seen.empty()) blocked_ = 0;
    spots_ = std::move(seen);
    LookAtWindows();

    if (last_.empty()) return;
    constexpr double FARTHER = 0.9;
    double beyond = 0;
    for (const Spot& spot : spots_)
        if (spot.name != last_) beyond = std::max(beyond, Worth(spot.name) * FARTHER);
    memories_[last_].beyond = beyond;
    last_.clear();
}

void RestlessFingers::LookAtWindows() {
    std::set<std::string> open{"scene " + World::Current().ActiveScene()};
    for (const Component* component : World::Current().FindAll<Component>(true)) {
        if (!IsWindow(*component)) continue;
        const std::string name = NameOf(component->Owner());
        present_.insert(name);
        classes_.insert(component->Type().name);
        if (component->IsRunning()) open.insert(name);
    }
    for (const std::string& name : open)
        if (!open_.contains(name)) ++visits_[name];
    open_ = std::move(open);
}

std::set<std::string> RestlessFingers::Unseen() const {
    std::set<std::string> unseen;
    for (const std::string& name : present_)
        if (!visits_.contains(name)) unseen.insert(name);
    for (const ComponentType* type : AllComponentTypes())
        if (type->make && !classes_.contains(type->name) &&
            std::ranges::count(NOT_IN_THE_GAME, type->name) == 0 && IsWindow(*type->make()))
            unseen.insert(std::string(type->name));
    return unseen;
}

double RestlessFingers::Worth(const std::string& name) const {
    constexpr double LONG = 10;  // touches after which a window loses half its charm
    const auto window = touches_.find(WindowOf(name));
    const double charm = window == touches_.end() ? 1 : LONG / (LONG + window->second);
    const auto known = memories_.find(name);
    if (known == memories_.end()) return charm;
    return std::max(charm / (1 + known->second.touches), known->second.beyond);
}

const RestlessFingers::Spot& RestlessFingers::Choose() {
    if (Chance(15)) return spots_[static_cast<size_t>(Roll(0, static_cast<int>(spots_.size()) - 1))];
    // Many cells of a kind are worth no more than one.
    std::map<std::string, int> kinds;
    for (const Spot& spot : spots_) ++kinds[spot.name];
    std::vector<double> worths;
    for (const Spot& spot : spots_) worths.push_back(std::pow(Worth(spot.name), 3) / kinds[spot.name]);
    return spots_[std::discrete_distribution<size_t>(worths.begin(), worths.end())(source_)];
}

void RestlessFingers::Tap(Vec2 place, int finger) {
    Send(Kind::Press, place, finger);
    if (Chance(80)) player_.Frame();
    Send(Kind::Release, place, finger);
}

void RestlessFingers::Drag(Vec2 from, Vec2 to) {
    const int steps = Roll(1, 12);
    Send(Kind::Press, from);
    for (int step = 1; step <= steps; ++step) {
        player_.Frame();
        Send(Kind::Move, glm::mix(from, to, static_cast<float>(step) / static_cast<float>(steps)));
    }
    Send(Chance(10) ? Kind::Cancel : Kind::Release, to);
}

void RestlessFingers::TapWithTwoFingers(Vec2 first, Vec2 second) {
    Send(Kind::Press, first, 0);
    if (Chance(50)) player_.Frame();
    Send(Kind::Press, second, 1);
    player_.Frame();
    const int early = Roll(0, 1);
    Send(Kind::Release, early ? second : first, early);
    if (Chance(50)) player_.Frame();
    Send(Kind::Release, early ? first : second, 1 - early);
}

void RestlessFingers::Write() {
    static const std::string TEXTS[] = {"Harin",
                                        "Mori",
                                        "12",
                                        "1",
                                        "99999999999999999999",
                                        "-1",
                                        "하린",
                                        "ㅎㅎ",
                                        " ",
                                        "'; --\"<b>{0}%s\\",
                                        "[ff0000]red[/url]",
                                        "🐺🐺",
                                        "harin@example.com",
                                        std::string(500, 'w'),
                                        "/clear\n\n"};
    constexpr Key KEYS[] = {Key::Enter, Key::Tab,  Key::Backspace, Key::Delete,
                            Key::Left,  Key::Home, Key::End};
    std::string text = TEXTS[Roll(0, std::size(TEXTS) - 1)];
    if (Chance(30)) text += std::to_string(Roll(0, 9999));
    trail_ << "  writes " << text.substr(0, 30) << "\n";
    if (Chance(80)) {  // in the place of what stands there
        Input::Push({.kind = Kind::KeyDown, .key = Key::End});
        for (int i = 0; i < 40; ++i) Input::Push({.kind = Kind::KeyDown, .key = Key::Backspace});
    }
    Input::Push({.kind = Kind::Text, .text = text});
    if (Chance(20)) Input::Push({.kind = Kind::Composing, .text = "하"});
    for (int count = Roll(0, 3); count > 0; --count)
        Input::Push({.kind = Kind::KeyDown, .key = KEYS[Roll(0, std::size(KEYS) - 1)]});
    Pass(2);
    if (Chance(60)) Input::Push({.kind = Kind::KeyDown, .key = Key::Enter});
    player_.Frame();
}

// Something else has the phone for a while: touches end, nothing is heard, and no frame passes.
void RestlessFingers::PutAway() {
    const int seconds = Chance(50) ? Roll(1, 5) : Roll(30, 400);
    Note("away for " + std::to_string(seconds) + " s");
    Send(Kind::Cancel);
    SoundOutput::SetPaused(true);
    player_.Frame();
    player_.Skip(seconds);
    Time::SkipAbsence();
    SoundOutput::SetPaused(false);
    Send(Kind::Return);
}

void RestlessFingers::Pass(int frames) {
    for (int i = 0; i < frames; ++i) player_.Frame();
    if (spots_.empty()) blocked_ += frames * Player::STEP;
}

void RestlessFingers::Note(const std::string& gesture) {
    trail_ << gestures_ << " [" << World::Current().ActiveScene() << "] " << gesture << std::endl;
}
