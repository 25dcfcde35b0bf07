/*
 * Finds where something that comes over the screen hides least. The constructor walks the active
 * scene once and notes rectangles with a worth, in the overlay's pixels; sheets then cut and shade
 * what lies below them, and what a higher page or stage hides is dropped. After that the object is
 * a snapshot: Hidden adds up worth by area, and WayAside and PlaceFor try positions and keep the
 * cheapest. StepAside makes a new snapshot for each look, and needs Begin before LookAgain can
 * move anything.
 */
#include "ui/notices/free_room.h"

#include <algorithm>

#include "engine/draw/screen.h"
#include "engine/scene/world.h"
#include "engine/time/clock.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/toolkit.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/sprite.h"
#include "engine/tween/tween.h"
#include "ui/pieces/stage/popup_stage.h"

namespace {

constexpr float NAME = 3, BUTTON = 1.5f, PICTURE = 1;

// What keeps its borders when it is stretched, or was stretched out of shape, is a ground for other things.
bool IsGround(const Sprite& sprite) {
    // Evenly scaled art remains a picture, with some tolerance: 100 by 100 drawn at 140 by 120
    // gives 1.4 against 1.2 * 1.2 = 1.44 and passes; at 150 by 120 it is ground.
    constexpr float ALIKE = 1.2f;
    const AtlasRef& atlas = sprite.GetAtlas();
    if (!atlas || !atlas->Has(sprite.SpriteName())) return true;
    const SpriteArt& art = *atlas->Find(sprite.SpriteName());
    if (art.border != Vec4(0)) return true;
    if (!sprite.IsStretched()) return false;
    const Vec2 stretched = sprite.Size() / art.size;
    return std::max(stretched.x, stretched.y) > ALIKE * std::min(stretched.x, stretched.y);
}

float WorthOf(const Object& object, const Widget* widget) {
    // The order decides for objects that are several things: a label counts by its text even if it
    // can be touched, and an empty one is worth nothing.
    if (const auto* label = dynamic_cast<const Label*>(widget)) return label->Text().empty() ? 0 : NAME;
    if (const auto* area = object.Get<TouchArea>()) return area->IsGround() ? 0 : BUTTON;
    if (const auto* sprite = dynamic_cast<const Sprite*>(widget)) return IsGround(*sprite) ? 0 : PICTURE;
    return dynamic_cast<const TextureView*>(widget) ? PICTURE : 0;
}

// Of a large picture only the middle is looked at; of a figure, which keeps its shape, the face.
Rect LookedAt(const Rect& picture, bool keepsShape) {
    constexpr float LARGE = 200, SHARE = 0.6f;
    const Vec2 size = picture.Size();
    if (std::min(size.x, size.y) < LARGE) return picture;
    // Moves the part up until its top meets the picture's: at a height of 400 the part is 240 high
    // and its centre goes up by 80, and 80 + 120 = 200 is half the height.
    const Vec2 up(0, keepsShape ? size.y * (1 - SHARE) / 2 : 0);
    return Rect::Around(picture.Centre() + up, size * SHARE);
}

std::pair<int, int> LevelOf(const Panel* panel) {
    return panel ? std::pair(panel->Content().ShownDepth(), panel->Content().Place()) : std::pair(0, 0);
}

// From one to the other, straight or across; 0 where they touch.
float Gap(const Rect& one, const Rect& other) {
    return glm::length(glm::max(glm::max(one.min - other.max, other.min - one.max), Vec2(0)));
}

// How far it lies across the sheet's edge, seen from where less of it is.
float Across(const Rect& sheet, const Rect& part) {
    const Rect shared = part.Within(sheet);
    if (shared.IsEmpty()) return 0;
    const Vec2 less = glm::min(shared.Size(), part.Size() - shared.Size());
    return std::max(less.x, less.y);
}

// What is to be seen of it beside a sheet that lies over it.
Rect Beside(const Rect& sheet, const Rect& thing) {
    if (sheet.Within(thing).IsEmpty()) return thing;
    const auto area = [](const Rect& part) { return part.IsEmpty() ? 0.0f : part.Size().x * part.Size().y; };
    // The rest may have the shape of an L or a frame, but one rectangle has to do: the largest of
    // the strips left, right, below and above. Strips turned inside out count as 0.
    return std::ranges::max(
        {Rect{thing.min, {sheet.min.x, thing.max.y}}, Rect{{sheet.max.x, thing.min.y}, thing.max},
         Rect{thing.min, {thing.max.x, sheet.min.y}}, Rect{{thing.min.x, sheet.max.y}, thing.max}},
        {}, area);
}

}  // namespace

FreeRoom::FreeRoom(const Object& overlay, bool withWalkers) : withWalkers_(withWalkers) {
    constexpr float EDGE = 20;
    const Vec2 half = Screen::LayoutSize() / 2.0f - Vec2(Room::FREE_EDGE, EDGE);
    screen_ = {-half, half};
    for (const Object* root : World::Current().Roots())
        if (root->ActiveSelf()) Gather(*root, overlay);
    for (const Sheet& sheet : sheets_) Darken(sheet);
    // Only now is `stage_` final, since the walk may meet a page after things that lie below it.
    // Darken comes first because it can leave places empty.
    std::erase_if(seen_, [&](const Seen& each) { return each.level < stage_ || each.place.IsEmpty(); });
}

void FreeRoom::Darken(const Sheet& sheet) {
    constexpr float IN_SHADE = 0.5f;
    for (Seen& each : seen_)
        if (each.level < sheet.level) {
            each.place = Beside(sheet.place, each.place);
            each.light = IN_SHADE;
        }
}

void FreeRoom::Gather(const Object& object, const Object& overlay) {
    constexpr float GROUND = 0.3f, FAINT = 0.1f;  // share of the screen; alpha
    constexpr Vec2 WALKER(110, 130);              // below its plate
    const bool isPlate = object.Get<Follow>() != nullptr;
    // Leaving here skips all children too, so the overlay's whole content is left out; the same
    // goes for a faint widget below.
    if (&object == &overlay || (isPlate && !withWalkers_)) return;
    const auto* widget = object.Get<Widget>();
    if (widget && widget->Alpha() < FAINT) return;
    if (isPlate) {
        const Vec2 plate = PointOn(overlay, Vec2(object.WorldPosition()));
        KeepFree(Rect::Around(plate - Vec2(0, WALKER.y / 2), WALKER).Within(screen_), NAME);
    }
    const bool isPage = object.Get<Cover>() && dynamic_cast<const TextureView*>(widget);
    if (const auto* stage = object.Get<PopupStage>(); stage && stage->ShowsPage()) {
        const Rect sheet = Placed(Affine::Of(object.WorldMatrix()), stage->Sheet());
        sheets_.push_back(
            {{PointOn(overlay, sheet.min), PointOn(overlay, sheet.max)}, LevelOf(object.GetAbove<Panel>())});
    } else if (isPage || stage) {
        // Raises the level below which the constructor drops everything. A stage that shows the
        // page must not do so, as what lies beside its sheet still counts.
        stage_ = std::max(stage_, LevelOf(object.GetAbove<Panel>()));
    }
    if (const float worth = WorthOf(object, widget); worth > 0) {
        const auto* panel = object.GetAbove<Panel>();
        const auto corner = [&](Vec2 point) {
            return PointOn(overlay, Vec2(object.WorldMatrix() * Vec4(point, 0, 1)));
        };
        const auto* label = dynamic_cast<const Label*>(widget);
        const auto* picture = dynamic_cast<const Sprite*>(widget);
        const Rect own = label     ? label->TextRect()
                         : picture ? picture->PictureRect()
                         : widget  ? widget->LocalRect()
                                   : object.Get<TouchArea>()->TouchRect();
        Rect place = Rect{corner(own.min), corner(own.max)}.Within(screen_);
        if (const auto clip = panel ? panel->Content().Clip() : std::nullopt)
            place = place.Within({PointOn(overlay, clip->min), PointOn(overlay, clip->max)});
        // Measured after clipping: a long list entry counts by what its panel lets through. From
        // 30 percent of `screen_` on, a thing is ground, whatever its worth.
        const Vec2 size = place.Size(), whole = screen_.Size();
        if (!place.IsEmpty() && size.x * size.y < GROUND * whole.x * whole.y)
            seen_.push_back({worth == NAME ? place : LookedAt(place, picture && !picture->IsStretched()),
                             worth, LevelOf(panel)});
    }
    for (const Object* child : object.Children())
        if (child->ActiveSelf()) Gather(*child, overlay);
}

void FreeRoom::KeepFree(const Rect& part, float worth) {
    seen_.push_back({part, worth});
}

Rect FreeRoom::TopSheet() const {
    const auto top = std::ranges::max_element(sheets_, {}, &Sheet::level);
    return top == sheets_.end() || top->level < stage_ ? Rect() : top->place;
}

// Overlapping 10 by 20 pixels costs 3 * 200 + 12000 = 12600 for a name, 1.5 * 200 + 4000 = 4300
// for a button and 200 for a picture, each times its light. From `most` on the sum is cut short,
// so it then only tells that the limit is reached.
float FreeRoom::Hidden(const Rect& part, float most) const {
    constexpr float CUT_NAME = 12000, CUT_BUTTON = 4000;
    float sum = 0;
    for (const auto& [place, worth, level, light] : seen_) {
        if (sum >= most) break;
        const Rect shared = place.Within(part);
        if (shared.IsEmpty()) continue;
        const Vec2 size = shared.Size();
        const float cut = worth >= NAME ? CUT_NAME : worth >= BUTTON ? CUT_BUTTON : 0;
        sum += light * (worth * size.x * size.y + cut);
    }
    return sum;
}

float FreeRoom::WayAside(const Rect& part, std::optional<float> present) const {
    // Each pixel aside costs 20, so the farthest way costs 4800: less than the 12000 for touching
    // one name in full light.
    constexpr float FARTHEST = 240, STEP = 5, ASIDE = 20, GAIN = 4000, MARGIN = 6;
    float best = present.value_or(0), lowest = std::numeric_limits<float>::max();
    const auto costAt = [&](float y) {
        const Rect there{part.min + Vec2(0, y) - MARGIN, part.max + Vec2(0, y) + MARGIN};
        return ASIDE * std::abs(y) + Hidden(there, lowest);
    };
    // Another way must beat the present one by more than 4000; otherwise small changes would make
    // the notice wander. Where the present cost is below that, `lowest` is negative and nothing
    // can win.
    if (present) lowest = costAt(*present) - GAIN;
    for (float way = 0; way <= FARTHEST; way += STEP)
        for (const float y : {way, -way}) {
            const float cost = costAt(y);
            if (cost >= lowest) continue;
            lowest = cost;
            best = y;
        }
    return best;
}

float FreeRoom::Cost(const Rect& shape, const Rect& thing, Vec2 place, float most) const {
    constexpr float FAR = 100, ASIDE = 2, MARGIN = 6, ACROSS = 300;
    const Rect there{shape.min + place, shape.max + place};
    // Ten pixels of gap cost 1000, ten across the sheet's edge 3000, ten between the centres only
    // 20. When this alone reaches `most`, the scan of what is hidden is spared.
    const float way = (thing.IsEmpty() ? 0 : FAR * Gap(there, thing)) +
                      ASIDE * glm::length(there.Centre() - thing.Centre()) + ACROSS * Across(whole_, there);
    return way >= most ? way : way + Hidden({there.min - MARGIN, there.max + MARGIN}, most - way);
}

Vec2 FreeRoom::PlaceFor(const Rect& shape, const Rect& thing) const {
    constexpr float STEP = 20;
    // A shape larger than the screen would put `most` below `least`; raised to it, the clamp stays
    // valid and the grid has at least one position.
    const Vec2 least = screen_.min - shape.min, most = glm::max(least, screen_.max - shape.max);
    const Vec2 middle = glm::clamp(thing.Centre() - shape.Centre(), least, most);
    Vec2 best = middle;
    float lowest = Cost(shape, thing, best);
    for (float y = least.y; y <= most.y; y += STEP)
        for (float x = least.x; x <= most.x; x += STEP)
            if (const float cost = Cost(shape, thing, {x, y}, lowest); cost < lowest) {
                lowest = cost;
                best = {x, y};
            }
    const Vec2 straight(middle.x, best.y);  // between two steps
    return Cost(shape, thing, straight, lowest) < lowest ? straight : best;
}

void StepAside::Begin(Object& notice, const Vec3& place, const Rect& part) {
    StopTweens(notice);
    notice_ = &notice;
    place_ = place;
    // `part` belongs to `place`, not to where the notice is now, for `way_` is an offset from
    // there. The panel's owner is the overlay, so nothing on that panel is counted.
    way_ = FreeRoom(notice.GetAbove<Panel>()->Owner(), false).WayAside(part);
    notice.SetPosition(place_ + Vec3(0, way_, 0));
    lookedAt_ = Time::UnscaledSinceStart();
}

void StepAside::LookAgain(const Rect& part) {
    constexpr float PAUSE = 0.2f, SECONDS = 0.2f;
    constexpr float SLIDING = 0.6f;  // into its place, whatever has come
    const double now = Time::UnscaledSinceStart();
    const long changes = Toolkit::Current().Changes();
    if (std::exchange(changes_, changes) != changes) movesUntil_ = now + SLIDING;
    // A change at 10.0 allows looks until 10.6 and one more after it: `lookedAt_` passes
    // `movesUntil_` only by a look, so the last one comes when the sliding time is over.
    if (!notice_ || now < lookedAt_ + PAUSE || lookedAt_ > movesUntil_) return;
    lookedAt_ = now;
    const float way = FreeRoom(notice_->GetAbove<Panel>()->Owner(), false).WayAside(part, way_);
    if (std::exchange(way_, way) == way) return;
    Tween(*notice_).MoveLocalTo(place_ + Vec3(0, way_, 0), SECONDS).Ease(Ease::OutCubic).Unscaled();
}
