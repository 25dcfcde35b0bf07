#include "screens/guide/tutorial_pointer.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <string_view>
#include <utility>

#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/time/clock.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/label.h"
#include "ui/notices/free_room.h"
#include "ui/notices/line_text.h"
#include "ui/tutorial_object.h"

COMPONENT(TutorialPointer)

namespace {

constexpr std::string_view MONEY = "TopMoney";
constexpr float LOOKS_AGAIN = 0.2f;
constexpr float SETTLES = 0.35f;  // seconds until a window that has just opened stands still

// On narrow screens a building may stand half beyond the edge: the town moves.
void PushIntoSight(const TutorialObject& target, const Rect& place, const Rect& screen) {
    const auto* drag = target.Owner().GetAbove<DragScroll>();
    ScrollView* view = drag ? drag->GetScrollView() : nullptr;
    const float way = std::max(screen.min.x - place.min.x, 0.0f) + std::min(screen.max.x - place.max.x, 0.0f);
    if (view && view->CanMoveHorizontally() && std::abs(way) > 1)
        view->SpringTo(view->ScrollPosition() + Vec3(way, 0, 0));
}

}  // namespace

void TutorialPointer::Created() {
    widestLine_ = _BubbleTalkText->GivenWidth();
}

void TutorialPointer::Say(const std::string& text, Vec2 place) {
    bubblePlace_ = place;
    bearable_ = -1;
    _BubbleObj->SetActive(true);
    _BubbleTalkText->SetText(text);
    bar_ = PlaceInBar();
    FitWords();
}

void TutorialPointer::FallSilent() {
    _BubbleObj->SetActive(false);
}

bool TutorialPointer::Hides(const Rect& place) const {
    const Rect bubble = Placed(Affine::Of(_BubbleObj->WorldMatrix()), WidgetBounds(*_BubbleObj));
    return _BubbleObj->IsShown() && !bubble.Within(place).IsEmpty();
}

Rect TutorialPointer::BubbleShape() const {
    const Rect own = WidgetBounds(*_BubbleObj);
    const float scale = _BubbleObj->Scale().x;
    return {own.min * scale, own.max * scale};
}

void TutorialPointer::FitWords() {
    constexpr float HALF = 0.56f, MORE = 0.05f, WIDER = 1.45f, SPEAKER = 90, TITLE = 430;
    constexpr float PAPER = 165, LAPS = 20;  // around the words; who speaks may lap over a sheet's edge
    constexpr float WIDTH = 1280, SMALLEST = 0.78f;                                  // its words stay legible
    const float scale = std::clamp(Screen::LayoutSize().x / WIDTH, SMALLEST, 1.0f);  // as windows are
    _BubbleObj->SetScale(Vec3(scale));
    const float whole = _BubbleTalkText->WholeWidth() + 1, half = whole * HALF;
    if (!bar_.IsEmpty()) {  // in one line, if it has room there
        const float room = bar_.max.x + Screen::LayoutSize().x / 2 - TITLE * scale;
        const float least = bar_.Size().x / scale - SPEAKER, most = room / scale - SPEAKER;
        return _BubbleTalkText->SetWidth(std::max(least, whole <= most ? whole : half));
    }
    // Two longer lines rather than many short ones.
    const float most = WIDER * widestLine_, twoLines = 2.5f * _BubbleTalkText->Measure("0").y;
    const float beside = beside_ / scale - PAPER + LAPS;
    const bool isNarrow = whole > beside && half <= beside;
    for (float width = isNarrow ? half : std::max(half, widestLine_);; width += whole * MORE) {
        _BubbleTalkText->SetWidth(std::min(width, most));
        if (width >= most || _BubbleTalkText->Height() < twoLines) break;
    }
    Tighten(*_BubbleTalkText);
}

void TutorialPointer::FitBeside(const Rect& sheet) {
    const float beside =
        sheet.IsEmpty() ? 0 : std::round(Screen::LayoutSize().x / 2 - Room::FREE_EDGE - sheet.max.x);
    if (beside == std::exchange(beside_, beside)) return;
    FitWords();
    bearable_ = -1;
}

void TutorialPointer::PointAt(const std::string& target) {
    target_ = target;
    unsettled_ = SETTLES;
}

const TutorialObject* TutorialPointer::Target() const {
    return target_.empty() ? nullptr : TutorialObject::Find(target_);
}

void TutorialPointer::Follow(bool isTouchAwaited) {
    const TutorialObject* target = Target();
    const Rect screen = Rect::Around(Vec2(0), Screen::LayoutSize());
    const Rect whole = target ? target->GetRect(Owner()) : Rect();
    if (target) PushIntoSight(*target, whole, screen);
    const Rect found = whole.Within(screen);
    const Rect before =
        std::exchange(hole_, found.IsEmpty() ? Rect() : Rect{glm::round(found.min), glm::round(found.max)});
    _Hand->SetActive(!hole_.IsEmpty() && isTouchAwaited);
    if (hole_.IsEmpty() != before.IsEmpty()) bearable_ = -1;
    const bool wasMoving = unsettled_ > 0;
    unsettled_ = hole_ != before ? SETTLES : unsettled_ - Time::UnscaledDelta();
    if (wasMoving && unsettled_ <= 0) bearable_ = -1;  // now it is known what there is to hide
    if (wasMoving || unsettled_ > 0) return FindRoom(false);
    if (unsettled_ > -LOOKS_AGAIN) return;
    unsettled_ = 0;
    FindRoom(true);
}

void TutorialPointer::FindRoom(bool isRead) {
    constexpr float NEVER = 100, CLOSE = 5, SELDOM = 3, HARDLY = 1, GAP = 12, WORSE = 4000;
    const bool hasHole = !hole_.IsEmpty();
    if (!_BubbleObj->ActiveSelf() && !_Hand->ActiveSelf()) return;
    FreeRoom room(Owner(), !isRead);
    // Beside a part with a mark of its own, the hand may lie on the rest.
    if (!TutorialObject::Find(target_ + "Button")) room.KeepFree(hole_, SELDOM);
    // What a button changes can bear a mark, too: one looks at it while pressing.
    if (const TutorialObject* value = TutorialObject::Find(target_ + "Value"))
        room.KeepFree(value->GetRect(Owner()), NEVER);
    if (_BubbleObj->ActiveSelf()) StandInBar();
    if (!bar_.IsEmpty()) {
        const Rect bubble = BubbleShape();
        const Vec2 place(_BubbleObj->Position());
        room.KeepFree({bubble.min + place, bubble.max + place}, NEVER);
    }
    if (!isRead) hand_ = _Hand->ActiveSelf() ? ShowHand(room) : Rect();
    room.KeepFree(hand_, NEVER);
    if (!_BubbleObj->ActiveSelf() || !bar_.IsEmpty()) return;
    if (hasHole) {
        room.KeepFree(hole_, NEVER);
        room.KeepFree({hole_.min - GAP, hole_.max + GAP}, CLOSE);
        if (const TutorialObject* target = TutorialObject::Find(target_))
            room.KeepFree(target->GetSurroundings(Owner()), HARDLY);
    }
    const Rect sheet = room.TopSheet();
    room.KeepWhole(sheet);
    FitBeside(sheet);
    const Rect bubble = BubbleShape();
    const bool hasPlace = bubblePlace_ != Vec2(0);
    // Above a window's popup it keeps to what it points at, else to the corner, where only the window's title
    // is.
    const Vec2 corner = Screen::LayoutSize() * Vec2(-0.5f, 0.5f);
    // It stays near to the place of its row, unless that hides much more there. A mere point would not hold
    // it.
    const Vec2 holds(hasHole ? 1 : 0);
    const Rect thing = hasHole && !hasPlace ? hole_
                       : !hasPlace && TutorialObject::Find(MONEY)
                           ? Rect{corner, corner}
                           : Rect::Around(bubblePlace_ + bubble.Centre(), holds);
    // Who reads is not to run after the words: it stays until its place has become bad.
    if (room.Cost(bubble, thing, Vec2(_BubbleObj->Position())) <= bearable_) return;
    const Vec2 place = room.PlaceFor(bubble, thing);
    _BubbleObj->SetPosition({place, 0});
    bearable_ = room.Cost(bubble, thing, place) + WORSE;
}

Rect TutorialPointer::PlaceInBar() const {
    const TutorialObject* money = bubblePlace_ == Vec2(0) ? TutorialObject::Find(MONEY) : nullptr;
    return money && !Cover::LiesAbove(money->Owner()) ? money->GetRect(Owner()) : Rect();
}

void TutorialPointer::StandInBar() {
    constexpr float MARGIN = 8, TOP = Screen::LAYOUT_HEIGHT / 2 - 4;
    const Rect bar = PlaceInBar();
    if (bar != bar_) {
        bar_ = bar;
        FitWords();
        bearable_ = -1;
    }
    if (bar.IsEmpty()) return;
    const Rect bubble = BubbleShape();
    const float y = std::min(bar.Centre().y - bubble.Centre().y, TOP - bubble.max.y);
    _BubbleObj->SetPosition({bar.max.x + MARGIN - bubble.max.x, y, 0});
}

// Its tip lies on the edge of what it points at, all else beside it; on a corner where there are words on all
// sides. Of several buttons one can bear a mark of its own. A card as high as the window has room for the
// whole hand, above whoever stands on it.
Rect TutorialPointer::ShowHand(const FreeRoom& room) {
    constexpr float LENGTH = 95, HALF = 34, TOUCHES = 16, ASIDE = 10, CORNER = 9000;
    constexpr float HIGH = 500, RIM = 16;
    constexpr struct {
        Vec2 way;  // from the thing to the hand
        float turn, cost;
    } SIDES[] = {{{0, -1}, 0, 0},         {{0, 1}, 180, 500},     {{1, 0}, 90, 1000},
                 {{-1, 0}, -90, 1500},    {{1, 1}, 135, CORNER},  {{1, -1}, 45, CORNER},
                 {{-1, 1}, -135, CORNER}, {{-1, -1}, -45, CORNER}};
    const TutorialObject* button = TutorialObject::Find(target_ + "Button");
    const Rect thing = button ? button->GetRect(Owner()) : hole_;
    const Rect screen = Rect::Around(Vec2(0), Screen::LayoutSize());
    const auto point = [&](Vec2 tip, Vec2 way, float turn) {
        _Hand->SetPosition({tip, 0});
        _Hand->SetRotation(Turned(glm::radians(turn)));
        _Hand->SetScale({way.x > 0 ? -1 : 1, 1, 1});  // the thumb is above
    };
    if (thing.Size().y > HIGH) {
        const Vec2 tip(thing.Centre().x, thing.max.y - RIM - LENGTH);
        point(tip, {0, 1}, 180);
        return {tip - Vec2(HALF, 0), tip + Vec2(HALF, LENGTH)};
    }
    Rect taken;
    float lowest = std::numeric_limits<float>::max();
    for (const auto& [way, turn, cost] : SIDES)
        for (const float aside : {0.0f, -0.25f, 0.25f, -0.5f, 0.5f}) {
            const bool isCorner = way.x * way.y != 0;
            if (isCorner && aside != 0) continue;
            const Vec2 across = isCorner ? Vec2(0) : glm::abs(Vec2(way.y, way.x));
            const Vec2 edge = thing.Centre() + thing.Size() * (way / 2.0f + across * aside);
            const Vec2 tip = edge - way * (isCorner ? TOUCHES / 2 : TOUCHES), end = tip + way * LENGTH;
            const Rect hand{glm::min(edge, end) - across * HALF, glm::max(edge, end) + across * HALF};
            const float all =
                cost + std::abs(aside) * ASIDE * glm::dot(thing.Size(), across) + room.Hidden(hand);
            if (all >= lowest || hand.Within(screen) != hand) continue;
            lowest = all;
            taken = hand;
            point(tip, way, turn);
        }
    return taken;
}

void TutorialPointer::WaveHand() {
    constexpr float AWAY = 0.15f, BACK = 0.3f;
    if (wave_.IsRunning()) return;
    const float length = WidgetBounds(*_Arm).Size().y;
    wave_ = Tween(*_Arm);
    wave_.MoveLocalTo({0, -length, 0}, AWAY)
        .Ease(Ease::OutQuad)
        .MoveLocalTo(Vec3(0), BACK)
        .Ease(Ease::InOutQuad)
        .Unscaled();
}
