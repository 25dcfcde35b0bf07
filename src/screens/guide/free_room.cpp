/*
 * Finds where a shape can lie on the screen while hiding as little as possible. The constructor
 * walks the scene and notes in seen_ the rectangles worth seeing, in the overlay's coordinates,
 * each with a worth and a level. What lies under the highest shade is then dropped. PlaceFor tries
 * places and weighs what Hidden finds under the shape against the distance from the thing it
 * belongs to; the lowest cost wins.
 */
#include "screens/guide/free_room.h"

#include <algorithm>

#include "engine/draw/screen.h"
#include "engine/scene/world.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/sprite.h"

namespace {

// Cost for each unit of area hidden, so a name weighs three times a picture of the same size.
constexpr float NAME = 3, BUTTON = 1.5f, PICTURE = 1;

// The order decides where an object is several things: a label counts by its text even if it can
// be touched, and a touchable ground is worth 0 whatever is drawn on it.
float WorthOf(const Object& object, const Widget* widget) {
    if (const auto* label = dynamic_cast<const Label*>(widget)) return label->Text().empty() ? 0 : NAME;
    if (const auto* area = object.Get<TouchArea>()) return area->IsGround() ? 0 : BUTTON;
    // What windows are made of is no picture, but for signs, plates and letters.
    constexpr float HIGHEST_PLATE = 60;
    if (const auto* sprite = dynamic_cast<const Sprite*>(widget)) {
        const bool isWindow = !sprite->GetAtlas() || sprite->GetAtlas()->Name() == "Interface";
        // A window sprite 60 high still counts as a picture, one 61 high does not, unless it is a
        // letter.
        return isWindow && sprite->Height() > HIGHEST_PLATE && sprite->SpriteName() != "letter" ? 0 : PICTURE;
    }
    return dynamic_cast<const TextureView*>(widget) ? PICTURE : 0;
}

// Of a large picture only the middle is looked at.
Rect MiddleOf(const Rect& picture) {
    constexpr float LARGE = 200, SHARE = 0.6f;
    const Vec2 size = picture.Size();
    // The shorter side decides: 300 by 250 shrinks to 180 by 150 around its centre, 300 by 150
    // stays whole.
    return std::min(size.x, size.y) < LARGE ? picture : Rect::Around(picture.Centre(), size * SHARE);
}

std::pair<int, int> LevelOf(const Panel* panel) {
    // Pairs compare by depth first and by place only at equal depth.
    return panel ? std::pair(panel->Content().ShownDepth(), panel->Content().Place()) : std::pair(0, 0);
}

// From one to the other, straight or across; 0 where they touch.
float Gap(const Rect& one, const Rect& other) {
    // If one ends at (10, 10) and the other begins at (13, 14), the gap is (3, 4), so 5. Overlap
    // on an axis gives a negative value there, which becomes 0.
    return glm::length(glm::max(glm::max(one.min - other.max, other.min - one.max), Vec2(0)));
}

}  // namespace

FreeRoom::FreeRoom(const Object& overlay) {
    constexpr float EDGE = 20, TOP_BAR = 76;
    const Vec2 half = Screen::LayoutSize() / 2.0f - Vec2(Room::FREE_EDGE, EDGE);
    screen_ = {-half, half};
    for (const Object* root : World::Current().Roots())
        if (root->ActiveSelf()) Gather(*root, overlay);
    // Waits for the whole walk, as a shade may turn up after things that lie below it. What is
    // level with the shade stays.
    std::erase_if(seen_, [&](const Seen& each) { return each.level < shade_; });
    // Title, money and menu, whatever the screen.
    KeepFree({{-half.x, Screen::LAYOUT_HEIGHT / 2 - TOP_BAR}, Screen::LayoutSize() / 2.0f}, PICTURE);
}

void FreeRoom::Gather(const Object& object, const Object& overlay) {
    constexpr float GROUND = 0.3f, FAINT = 0.1f;  // share of the screen; alpha
    // What hangs over a figure walks on with it, and who reads is not to run after the words.
    if (&object == &overlay || object.Get<Follow>()) return;
    const auto* widget = object.Get<Widget>();
    if (widget && widget->Alpha() < FAINT) return;
    if (dynamic_cast<const Sprite*>(widget) && object.Get<Cover>())
        shade_ = std::max(shade_, LevelOf(object.GetAbove<Panel>()));
    if (const float worth = WorthOf(object, widget); worth > 0) {
        const auto* panel = object.GetAbove<Panel>();
        const auto corner = [&](Vec2 point) {
            return PointOn(overlay, Vec2(object.WorldMatrix() * Vec4(point, 0, 1)));
        };
        const auto* label = dynamic_cast<const Label*>(widget);
        const Rect own = label    ? label->TextRect()
                         : widget ? widget->LocalRect()
                                  : object.Get<TouchArea>()->TouchRect();
        Rect place = Rect{corner(own.min), corner(own.max)}.Within(screen_);
        if (const auto clip = panel ? panel->Content().Clip() : std::nullopt)
            place = place.Within({PointOn(overlay, clip->min), PointOn(overlay, clip->max)});
        const Vec2 size = place.Size(), whole = screen_.Size();
        // What covers 0.3 of the screen or more is ground and is not noted, but its children are
        // still visited. Names are kept whole, since hiding their edge already spoils them.
        if (!place.IsEmpty() && size.x * size.y < GROUND * whole.x * whole.y)
            seen_.push_back({worth == NAME ? place : MiddleOf(place), worth, LevelOf(panel)});
    }
    for (const Object* child : object.Children())
        if (child->ActiveSelf()) Gather(*child, overlay);
}

void FreeRoom::KeepFree(const Rect& part, float worth) {
    seen_.push_back({part, worth});
}

float FreeRoom::Hidden(const Rect& part, float most) const {
    constexpr float CUT_NAME = 6000, CUT_BUTTON = 1500;
    float sum = 0;
    for (const auto& [place, worth, level] : seen_) {
        // The caller has no use for a sum beyond most, so a result that reaches it may be
        // incomplete.
        if (sum >= most) break;
        const Rect shared = place.Within(part);
        if (shared.IsEmpty()) continue;
        const Vec2 size = shared.Size();
        sum += worth * size.x * size.y;
        // Touching a name or button costs a fixed amount besides its area: 100 by 20 of a name
        // gives 6000 + 6000, 40 by 25 of a button 1500 + 1500.
        if (worth >= BUTTON) sum += worth >= NAME ? CUT_NAME : CUT_BUTTON;
    }
    return sum;
}

Vec2 FreeRoom::PlaceFor(const Rect& shape, const Rect& thing, Vec2 present, float better) const {
    constexpr float STEP = 20, FAR = 12, ASIDE = 2, MARGIN = 6;
    // A place is the offset added to shape, so these are the offsets that put it at the screen's
    // lower and upper edges.
    const Vec2 least = screen_.min - shape.min, most = screen_.max - shape.max;
    const Vec2 beside = thing.Centre() - shape.Centre();
    // For a shape larger than the screen, most lies below least; the inner max keeps the clamp's
    // range valid.
    const auto onScreen = [&](Vec2 place) { return glm::clamp(place, least, glm::max(least, most)); };
    Vec2 best = onScreen(beside);
    float lowest = std::numeric_limits<float>::max();
    const auto weigh = [&](Vec2 place) {
        const Rect there{shape.min + place, shape.max + place};
        const float cost =
            (thing.IsEmpty() ? 0 : FAR * Gap(there, thing)) + ASIDE * glm::length(place - beside);
        // What may still be hidden before this place loses to the best so far. A place too far off
        // is dropped without a look at what it hides.
        const float bearable = lowest - cost;
        if (bearable <= 0) return;
        const float hidden = Hidden({there.min - MARGIN, there.max + MARGIN}, bearable);
        if (hidden >= bearable) return;
        lowest = cost + hidden;
        best = place;
    };
    weigh(onScreen(present));
    // Holds the shape still over small gains: if the present place costs 500 and better is 200,
    // another has to cost less than 300.
    lowest -= better;
    // Tried before the grid, because a low cost found early lets most of the later places be
    // dropped quickly.
    weigh(onScreen(beside));
    for (float y = least.y; y <= most.y; y += STEP)
        for (float x = least.x; x <= most.x; x += STEP) weigh({x, y});
    return best;
}
