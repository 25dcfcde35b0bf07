/*
 * Writes numbers and names over the heads of those who fight and keeps them legible. BattleHud is
 * one head: Add puts a text in its queue, Frame takes out what is due, and Say hands it to a
 * BattleHudSub, which runs through its short life by its age. Numbers come at once and look for a
 * free place; a name waits until its head is empty and no other is too near. All heads that are
 * shown share one list, through which they see each other's texts. Places are compared in world
 * units, but a text keeps its offset in its parent's.
 */
#include "screens/battlescene/units/battle_hud.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <optional>

#include "engine/assets/loaded_bundles.h"
#include "engine/draw/screen.h"
#include "engine/layout/template.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/time/clock.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/tween/ease.h"
#include "screens/battlescene/hud/battle_panel.h"
#include "screens/battlescene/stage/battle_camera.h"

COMPONENT(BattleHud)
COMPONENT(BattleHudSub)

namespace {

// A name that finds no room within its patience is dropped by Frame.
constexpr float NUMBER_STAYS = 1, NAME_STAYS = 0.9f, PATIENCE = 0.8f;  // seconds

// The last character decides, so a number with a word in the line above it is one, too.
bool IsNumber(const std::string& text) {
    return !text.empty() && std::isdigit(static_cast<unsigned char>(text.back()));
}

// For healing and lasting damage the same colour serves both, and the text itself tells them
// apart.
bool IsNameOf(const std::string& text, BattleColor color) {
    switch (color) {
        case BattleColor::DAMAGE:
        case BattleColor::CRITICAL:
        case BattleColor::MISS:
            return false;
        case BattleColor::HEAL:
        case BattleColor::DOT:
            return !IsNumber(text);
        default:
            return true;
    }
}

// Numbers as they are written everywhere; life and mana that were gained have a sign.
std::string Grouped(const std::string& text, BattleColor color) {
    // Anything but a plain whole number comes back as it was, 12a for example. A gain of 0 gets no
    // sign.
    int number = 0;
    const char* end = text.data() + text.size();
    if (text.empty() || std::from_chars(text.data(), end, number).ptr != end) return text;
    const bool isGain = color == BattleColor::HEAL || color == BattleColor::BUFF;
    return Format(isGain && number > 0 ? "+{0:n0}" : "{0:n0}", number);
}

// What does not fit into one line is parted near its middle.
std::string InLines(const Label& name, std::string text) {
    // The higher a name is than a single letter, the surer it has been wrapped, so the two heights
    // are compared.
    if (name.Measure(text).y <= name.Measure("A").y) return text;
    const size_t before = text.rfind(' ', text.size() / 2), after = text.find(' ', text.size() / 2);
    if (before == text.npos && after == text.npos) return text;
    // This compares the distances from the middle without halving. With 12 characters and blanks
    // at 4 and 9 the sum is 13, so the first is nearer: 2 away against 3.
    const bool isBefore = after == text.npos || (before != text.npos && before + after >= text.size());
    text[isBefore ? before : after] = '\n';
    return text;
}

// Filled by Shown and emptied by Hidden, so that hidden heads take no part in the search for room.
std::vector<BattleHud*>& Huds() {
    static std::vector<BattleHud*> huds;
    return huds;
}

// As high as a text can stand there: below the panels along the upper edge.
float HighestAt(const Rect& place) {
    // The panels are measured in layout pixels from the left and from the top, while texts lie in
    // world units with y upwards; hence the way there and back.
    const Rect screen = Screen::World();
    const auto pixels = [&](float x) { return (x - screen.min.x) / Screen::UNITS_PER_PIXEL; };
    const BattleCamera* camera = BattleCamera::current.get();
    const float end =
        BattlePanel::upper.EndOver(pixels(place.min.x), pixels(place.max.x), Screen::LayoutSize().x,
                                   camera && camera->GetFraming().hasBoss);
    return screen.max.y - end * Screen::UNITS_PER_PIXEL;
}

// Between two texts: beside each other they need more than the width of a digit, else 596 and 570 read as one
// number.
Vec2 Apart() {
    return Vec2(36, 4) * Screen::UNITS_PER_PIXEL;
}

Rect Moved(const Rect& place, Vec2 way) {
    return {place.min + way, place.max + way};
}

// The gap is added to one of the two only, so it counts once between them.
bool IsApart(const Rect& one, const Rect& other) {
    return one.Within({other.min - Apart(), other.max + Apart()}).IsEmpty();
}

// A place that was pushed exactly to the edge must not fail by a rounding error.
bool IsFree(const Rect& place, const std::vector<Rect>& taken) {
    constexpr float ROUNDING = 1e-4f;
    return place.max.y <= HighestAt(place) + ROUNDING &&
           std::ranges::all_of(taken, [&](const Rect& each) { return IsApart(place, each); });
}

// The shortest way to a place beside or above what is written.
Vec2 WayToRoom(const Rect& place, const std::vector<Rect>& taken) {
    // Slightly more than the gap that IsApart asks for, so that a place right beside a text
    // passes.
    const Vec2 apart = Apart() * 1.01f;
    const Rect screen = Screen::World();
    // Every text offers a way to its left, to its right and above it, and all ways across are
    // tried with all ways up. With 3 texts these are 7 * 4 = 28 places.
    std::vector<float> aside{0}, up{0};
    for (const Rect& each : taken) {
        aside.push_back(each.min.x - apart.x - place.max.x);
        aside.push_back(each.max.x + apart.x - place.min.x);
        up.push_back(each.max.y + apart.y - place.min.y);
    }
    std::optional<Vec2> shortest;
    for (const float x : aside) {
        // Staying where it is across is allowed even if the text reaches over the screen's edge;
        // moving there is not.
        if (x != 0 && (place.min.x + x < screen.min.x || place.max.x + x > screen.max.x)) continue;
        const float highest = HighestAt(Moved(place, {x, 0})) - place.max.y;
        for (const float y : up) {
            // Too high a place is brought down to just below the panels, which can make the way
            // lead downwards.
            const Vec2 way(x, std::min(y, highest));
            if ((!shortest || glm::length(way) < glm::length(*shortest)) && IsFree(Moved(place, way), taken))
                shortest = way;
        }
    }
    // With no free place it stays where it is, over other texts, and merely comes down from behind
    // the panels.
    return shortest.value_or(Vec2(0, std::min(HighestAt(place) - place.max.y, 0.0f)));
}

// A name that a whole team has to tell comes from one head after the other, a moment apart.
bool IsSaidAlready(const std::string& name) {
    struct Said {
        std::string name;
        double at;
    };
    // One list for all heads. Saying a name again renews its time: told at 0, 0.6 and 1.2 s it is
    // written once, since no gap reaches 0.9. Entries from later than now are dropped as well,
    // else a clock that began anew would hold names back.
    static std::vector<Said> said;
    const double now = Time::SinceStart();
    std::erase_if(said, [now](const Said& each) {
        return now > each.at + static_cast<double>(NAME_STAYS) || now < each.at;
    });
    const auto found = std::ranges::find(said, name, &Said::name);
    if (found == said.end()) {
        said.push_back({name, now});
        return false;
    }
    found->at = now;
    return true;
}

}  // namespace

// ---- One text --------------------------------------------------------------------------------------

void BattleHudSub::Start(const std::string& text, BattleColor color, float size) {
    isName_ = IsNameOf(text, color);
    // Names keep their full size; the crowd makes numbers smaller, not them.
    size_ = isName_ ? 1 : size;
    color_ = color;
    // The word in the first line goes into its own label, and the number below it is grouped
    // alone.
    const size_t line = text.find('\n');
    const std::string word = line == text.npos ? "" : text.substr(0, line);
    _Name->Owner().SetActive(isName_);
    _Text->Owner().SetActive(!isName_);
    _Option->Owner().SetActive(!word.empty());
    if (isName_) {
        const bool isBad = color == BattleColor::DEBUFF || color == BattleColor::DOT;
        _Name->SetText(InLines(*_Name, Grouped(text, color)));
        _Name->SetColor(isBad ? bad : good);
    } else {
        _Text->SetType(IsGold() ? Label::Type::Critical : Label::Type::Damage);
        _Text->SetText(Grouped(line == text.npos ? text : text.substr(line + 1), color));
        _Text->SetColor(BattleColors::Of(color));
        _Option->SetText(word);
    }
    // Everything from the text's last use has to go, as it is taken again and again. Say asks for
    // its place right after this.
    age_ = 0;
    aside_ = Vec2(0);
    up_ = 0;
    isSeen_ = true;
    Owner().SetActive(true);
    Pose();
}

void BattleHudSub::Repeat() {
    age_ = 0;
    Pose();
}

void BattleHudSub::Vanish() {
    isSeen_ = false;
    Owner().SetActive(false);
}

float BattleHudSub::Stays() const {
    return isName_ ? NAME_STAYS : NUMBER_STAYS;
}

// The age can be moved on but not back, so asking in every frame does not make the text stay. With
// 0.2 left, a number of age 0.3 jumps to 0.8.
void BattleHudSub::Fade(float within) {
    age_ = std::max(age_, Stays() - within);
}

void BattleHudSub::Advance(float seconds) {
    // What goes over to aside_ is taken from up_, so their sum, on which Place rests, stays the
    // same. Of 12 to go, 0.015 seconds take a quarter: 3 now, 9 later.
    constexpr float MAKES_ROOM = 0.06f;
    const float step = up_ * std::min(seconds / MAKES_ROOM, 1.0f);
    aside_.y += step;
    up_ -= step;
    age_ += seconds;
    if (age_ < Stays())
        Pose();
    else
        Vanish();
}

void BattleHudSub::Pose() {
    // It springs from 0.6 to 1.1 in 0.12 seconds and is back at 1 after 0.2, while it rises the
    // last 8 units. The fading is counted from the end, which is why Fade only has to change the
    // age.
    constexpr float GROWS = 0.12f, SETTLES = 0.08f, FIRST = 0.6f, MOST = 1.1f, RISES = 8;
    const float scale = age_ < GROWS ? std::lerp(FIRST, MOST, Eased(Ease::OutQuad, age_ / GROWS))
                                     : std::lerp(MOST, 1.0f, std::min((age_ - GROWS) / SETTLES, 1.0f));
    const float risen = Eased(Ease::OutQuad, std::min(age_ / (GROWS + SETTLES), 1.0f));
    Owner().SetPosition({aside_.x, aside_.y + (risen - 1) * RISES, 0});
    Owner().SetScale(Vec3(scale * size_));
    _Widget->SetAlpha(std::clamp((Stays() - age_) / FADES, 0.0f, 1.0f));
}

// Where the text will come to rest, not where it is drawn now: the springing and rising are left
// out and the way still to go is in it. So others make room for it at once.
Rect BattleHudSub::Place() const {
    const Label& text = isName_ ? *_Name : *_Text;
    const Vec2 aside = aside_ + Vec2(0, up_), foot = Vec2(text.Owner().Position());
    Rect place{aside + size_ * (text.LocalRect().min + foot), aside + size_ * (text.LocalRect().max + foot)};
    // The word stands above the number and belongs to its place.
    if (_Option->Owner().ActiveSelf())
        place.max.y = aside.y + size_ * (_Option->Owner().Position().y + _Option->Height());
    return Placed(Affine::Of(Owner().Parent()->WorldMatrix()), place);
}

// The way comes in world units; the parent's scale across turns it into the text's own. Heads that
// are turned or stretched would need more than this.
void BattleHudSub::StandAside(Vec2 way) {
    aside_ += way / Affine::Of(Owner().Parent()->WorldMatrix()).x.x;
    Pose();
}

// Goes both ways. If the top is 2 too high, it comes down by 2; when there are 5 free later, it
// goes back up, but not beyond its usual place at 0.
void BattleHudSub::StayBelow(float highest) {
    const float lower = (highest - Place().max.y) / Affine::Of(Owner().Parent()->WorldMatrix()).x.x;
    aside_.y = std::min(aside_.y + lower, 0.0f);
    Pose();
}

// Advance carries it there little by little, while Place already counts it as arrived.
void BattleHudSub::GoUp(float way) {
    up_ += way / Affine::Of(Owner().Parent()->WorldMatrix()).x.x;
}

// ---- One head --------------------------------------------------------------------------------------

void BattleHud::Init(Object& head, Object& foot, Data::ControlType side) {
    side_ = side;
    _Follow->SetTarget(&head);
    _Follow->SetFoot(&foot);
    _Follow->Settle();
}

void BattleHud::Created() {
    // The head's own text is the first one, so there is one to fall back on if no further can be
    // made.
    texts_ = {_Hud};
}

void BattleHud::Shown() {
    Huds().push_back(this);
}

void BattleHud::Hidden() {
    std::erase(Huds(), this);
}

void BattleHud::Add(const std::string& text, BattleColor color, float delay) {
    // This has to come before IsSaidAlready, which notes the name as it asks: one from a head that
    // is leaving would silence the same name elsewhere.
    if (isLeaving_) return;
    const bool isName = IsNameOf(text, color);
    if (isName && IsSaidAlready(text)) return;
    waiting_.push_back({text, color, Time::SinceStart() + static_cast<double>(delay), isName});
}

void BattleHud::Leave() {
    // Numbers that still wait are written. Frame destroys the head once nothing waits and nothing
    // is seen.
    isLeaving_ = true;
    std::erase_if(waiting_, &Waiting::isName);
}

void BattleHud::FallSilent(float within) {
    // Here the numbers go as well, and what is written fades within the given time.
    waiting_.clear();
    for (const Ref<BattleHudSub>& text : texts_) text->Fade(within);
    Leave();
}

template <class Fits>
const BattleHudSub* BattleHud::FindSeen(const Fits& fits) {
    for (const BattleHud* hud : Huds())
        for (const Ref<BattleHudSub>& text : hud->texts_)
            if (text->IsSeen() && fits(*hud, *text)) return text.get();
    return nullptr;
}

bool BattleHud::IsWritten(const Rect& place) {
    return FindSeen(
        [&](const BattleHud&, const BattleHudSub& text) { return !text.Place().Within(place).IsEmpty(); });
}

bool BattleHud::IsOnAnother(const BattleHudSub& text) {
    return FindSeen([&](const BattleHud&, const BattleHudSub& other) {
        return &other != &text && !other.Place().Within(text.Place()).IsEmpty();
    });
}

// Names of neighbours would run into each other.
bool BattleHud::MayName() const {
    // Near means less than 150 pixels across and less than 40 up or down, whichever side the head
    // belongs to; the limit of two names is for one side.
    constexpr int MOST = 2;
    constexpr Vec2 ROOM{150, 40};
    int names = 0;
    for (const BattleHud* hud : Huds()) {
        if (!hud->IsNaming()) continue;
        const Vec2 way = glm::abs(Vec2(hud->Owner().WorldPosition() - Owner().WorldPosition()));
        if (glm::all(glm::lessThan(way, ROOM * Screen::UNITS_PER_PIXEL))) return false;
        names += hud->side_ == side_;
    }
    return names < MOST;
}

void BattleHud::FindPlace(BattleHudSub& number) const {
    // Each gain is made 20 pixels narrower on both sides. The gap of 36 is then 16 between two
    // gains.
    const Vec2 sign(20 * Screen::UNITS_PER_PIXEL, 0);  // it parts gains, which may stand so much closer
    std::vector<Rect> taken;
    BattleHudSub* golden = nullptr;  // can make room
    for (const BattleHud* hud : Huds())
        for (const Ref<BattleHudSub>& other : hud->texts_) {
            if (!other->IsSeen() || other.get() == &number) continue;
            // This head's golden number is left out of the first search, because it may give way.
            // Another golden one has it as firmly as any text.
            if (hud == this && !golden && other->IsGold() && !number.IsGold())
                golden = other.get();
            else if (const Rect place = other->Place(); number.IsGain() && other->IsGain())
                taken.push_back({place.min + sign, place.max - sign});
            else
                taken.push_back(place);
        }
    const Rect start = number.Place();
    Vec2 way = WayToRoom(start, taken);
    if (golden) {
        const Rect place = golden->Place();
        // So far it has to go up for its lower edge to lie one gap above the new number.
        const float up = start.max.y + way.y + Apart().y - place.min.y;
        if (!IsApart(Moved(start, way), place)) {
            if (IsFree(Moved(place, {0, up}), taken))
                golden->GoUp(up);
            else {
                // It cannot move, so it counts like the others and the number looks for a place
                // again.
                taken.push_back(place);
                way = WayToRoom(start, taken);
            }
        }
    }
    number.StandAside(way);
}

// A name gives way to a number: its text is taken over at once. Beyond that a new text is made and
// kept for later; if its template is not loaded, the first one is overwritten even while it is
// read.
BattleHudSub& BattleHud::FreeText() {
    const auto free = std::ranges::find_if(
        texts_, [](const Ref<BattleHudSub>& text) { return !text->IsSeen() || text->IsName(); });
    if (free != texts_.end()) return **free;
    const TemplateRef text = LoadedBundles::FindTemplate("BattleHudSub");
    return text ? *texts_.emplace_back(Object::Instantiate(*text, &Owner()).Get<BattleHudSub>()) : *_Hud;
}

// Smaller where many are hit at once.
float BattleHud::SizeOfNumbers() {
    // Up to 3 stay at full size, 5 come to 0.84, and from 7 on it is 0.68. Those that are due but
    // not yet written count too, so numbers that are struck together look alike.
    constexpr int FEW = 3;
    constexpr float EACH = 0.08f, SMALLEST = 0.68f;
    int numbers = 0;
    for (const BattleHud* hud : Huds()) {
        for (const Ref<BattleHudSub>& text : hud->texts_) numbers += text->IsSeen() && !text->IsName();
        for (const Waiting& each : hud->waiting_) numbers += !each.isName && Time::HasCome(each.due);
    }
    return std::clamp(1 - EACH * static_cast<float>(numbers - FEW), SMALLEST, 1.0f);
}

void BattleHud::Say(std::vector<Waiting>::iterator next) {
    // A second miss does not get a text of its own while the first is seen; that one begins again.
    const auto miss = std::ranges::find_if(
        texts_, [](const Ref<BattleHudSub>& text) { return text->IsSeen() && text->IsMiss(); });
    if (next->color == BattleColor::MISS && miss != texts_.end()) {
        (*miss)->Repeat();
        waiting_.erase(next);
        return;
    }
    BattleHudSub& text = FreeText();
    // The size is found before the entry leaves the queue, so this number is among those counted.
    text.Start(next->text, next->color, SizeOfNumbers());
    if (next->isName) {
        text.StayBelow(HighestAt(text.Place()));
        // The entry stays in the queue, and Frame tries again until the name's patience ends.
        if (IsOnAnother(text)) return text.Vanish();  // it waits
    } else
        FindPlace(text);
    // Every number leaves the queue here or with the miss above; the loop in Frame ends by that.
    // The iterator is of no use afterwards.
    waiting_.erase(next);
}

// A name comes down, unless whoever says it has run into other texts. A number that the camera carries up
// there has been read.
void BattleHud::KeepBelowPanels(BattleHudSub& text) {
    // A number may reach 6 pixels behind the panels before it fades, so a small move of the camera
    // does not cost it.
    constexpr float SLACK = 6;
    const float highest = HighestAt(text.Place());
    if (text.IsName()) {
        text.StayBelow(highest);
        if (IsOnAnother(text)) text.Fade();
    } else if (text.Place().max.y > highest + SLACK * Screen::UNITS_PER_PIXEL)
        text.Fade();
}

void BattleHud::Frame() {
    bool isCounting = false, isSeen = false;
    // A text can vanish while it advances, so it is asked again whether it is seen before its
    // place counts.
    for (const Ref<BattleHudSub>& text : texts_) {
        if (text->IsSeen()) text->Advance(Time::Delta());
        if (text->IsSeen()) KeepBelowPanels(*text);
        isSeen |= text->IsSeen();
        isCounting |= text->IsSeen() && !text->IsName();
    }
    // Whoever is struck may run home; his numbers stay, and so beside all others.
    if (!isCounting) _Follow->Hold(false);
    // While anything waits the head is not destroyed, even if nothing is seen.
    if (!waiting_.empty()) {
        const auto find = [this](bool isName) {
            return std::ranges::find_if(waiting_, [isName](const Waiting& each) {
                return each.isName == isName && Time::HasCome(each.due);
            });
        };
        // All that are due come in the same frame. Each Say changes the queue, so the search
        // starts anew.
        for (auto number = find(false); number != waiting_.end(); number = find(false)) {
            _Follow->Hold(true);
            Say(number);
            isCounting = isSeen = true;
        }
        // One name at most in a frame, and none over numbers that have just come.
        if (const auto name = find(true); !isSeen && name != waiting_.end() && MayName()) Say(name);
        // A name's patience begins when the numbers before it have gone.
        for (Waiting& each : waiting_)
            if (isCounting && each.isName) each.due = std::max(each.due, Time::SinceStart());
        // Take a name due at 2.0 while numbers stay until 3.0: its time has been moved along with
        // them, so it is given up at about 3.8, not at 2.8.
        std::erase_if(waiting_, [](const Waiting& each) {
            return each.isName && Time::HasCome(each.due + static_cast<double>(PATIENCE));
        });
    } else if (isLeaving_ && !isSeen)
        Owner().Destroy();
}
