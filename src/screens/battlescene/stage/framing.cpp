/*
 * Searches for the largest figures and the nearest view at which everybody still has room.
 * Framing::Of tries one growth after the other, from large to small, and builds a Sight for each;
 * that one moves the view forward as far as it can, and is then asked whether strips, bodies or
 * free places are covered. The first that passes is turned into a Framing by Take. World places
 * become distances to the right, up and forward once, in Sight's constructor; all later steps turn
 * these into layout pixels, whose y grows downwards.
 */
#include "screens/battlescene/stage/framing.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "battle/ground/battle_places.h"
#include "engine/draw/screen.h"
#include "engine/draw/shapes.h"

namespace {

using Kind = CastMember::Kind;

constexpr float HALF = Screen::LAYOUT_HEIGHT / 2;

const BattlePlaces::Room& RoomOf(Kind kind) {
    return kind == Kind::Pet        ? BattlePlaces::PET
           : kind == Kind::Summoner ? BattlePlaces::SUMMONER
                                    : BattlePlaces::BOSS;
}

// The same as the last step for a crowd in Framing::Of: 1 + 12 * 0.05 = 1.6. Change both together.
constexpr float BESIDE_OTHERS = 1.6f;  // grows at most who has a neighbour

// Where panels and curtain leave off, in layout pixels from the upper left corner.
constexpr float EDGE = 42;

// A smaller result lies higher on the screen. While the meter is closed its 0 gives -40 here,
// which changes nothing.
float Highest(const Framing::View& view, bool hasBoss, float left, float right) {
    const float highest = view.above.EndOver(left, right, view.width, hasBoss);
    const bool isBelowMeter = right > 428 && left < view.width - 120;
    constexpr float TEXTS = 40;  // may rise behind it
    return isBelowMeter ? std::max(highest, view.meter - TEXTS) : highest;
}

// The order matters, as the first case that fits wins: an open panel goes before the arena, and
// the wide corner on the right before the narrower strip beside it. Somebody who reaches to 100
// pixels from the right edge gets 578 even if the player fights by hand, not 620.
float Lowest(const Framing::View& view, float left, float right) {
    if (view.isPanelOpen) return right < 368 ? 632 : 572;
    if (view.isArena) return right > view.width - 140 ? 632 : 652;
    if (right > view.width - 392) return 578;
    if (view.isByHand && right > view.width - 618) return 620;
    return left < 368 ? 632 : 652;
}

// A view that has come nearer: what is seen where from there.
class Sight {
public:
    // Growth is fixed for the whole life of a Sight; what ComeNear changes is nearer_ alone. The
    // view is kept by reference and has to outlive it.
    Sight(const std::vector<CastMember>& all, const Framing::View& view, float growth, float leader)
        : view_(view), growth_{.growth = growth, .leader = leader} {
        for (const CastMember& each : all) {
            const Vec3 way = each.place - view.eye.place;
            seen_.push_back({each.kind,
                             each.isAwaited,
                             each.isGuest,
                             growth_.GrowthOf(each.kind),
                             {glm::dot(way, view.eye.right), glm::dot(way, view.eye.up),
                              glm::dot(way, view.eye.forward)}});
            hasBoss_ |= each.kind == Kind::Boss;
            isSummoning_ |= each.isAwaited;
        }
        const auto depth = [](const Seen& each) { return each.way.z; };
        if (!seen_.empty())
            middle_ =
                (depth(std::ranges::min(seen_, {}, depth)) + depth(std::ranges::max(seen_, {}, depth))) / 2;
    }

    // As near as everybody has room, or not at all.
    bool ComeNear() {
        // The limit is where the foot of the nearest one, not grown, would be 136 pixels wide.
        // From there the view goes back in 40 equal steps; the last, step 0, stays at the view's
        // own distance but may still move aside and up. If the limit is not before that place,
        // nothing is tried.
        constexpr int STEPS = 40;
        constexpr float WIDEST_FOOT = 136;
        if (seen_.empty()) return false;
        const float nearest = std::ranges::min(seen_, {}, [](const Seen& each) { return each.way.z; }).way.z;
        const float most = nearest - HALF * BattlePlaces::PET.foot / (WIDEST_FOOT * view_.eye.slope);
        for (int step = STEPS; step >= 0 && most > 0; --step)
            if (StandAt(most * static_cast<float>(step) / STEPS)) return true;
        return false;
    }

    // Has to come after ComeNear, as the two below: all of them measure with the nearer_ that it
    // found. Summoners and bosses are left out as owners of a strip, but not as faces.
    bool IsStripOnAFace() const {
        for (const Seen& strip : seen_) {
            if (strip.kind != Kind::Pet || !Counts(strip)) continue;
            const Rect place = StripOf(strip);
            for (const Seen& face : seen_)
                if (&face != &strip && Counts(face) && !FaceOf(face).Within(place).IsEmpty()) return true;
        }
        return false;
    }

    // Which of the two is in front makes no difference: every pair is looked at both ways round.
    bool IsBodyOnAFace() const {
        for (const Seen& body : seen_)
            for (const Seen& face : seen_)
                if (&face != &body && Counts(body) && Counts(face) &&
                    !FaceOf(face).Within(BodyOf(body)).IsEmpty())
                    return true;
        return false;
    }

    // Somebody stands before a place that the player may want to touch.
    bool IsPlaceHidden() const {
        // Awaited places have no body of their own here, so they cannot hide one another.
        for (const Seen& free : seen_)
            for (const Seen& body : seen_)
                if (free.isAwaited && Counts(body) && !FootOf(free).Within(BodyOf(body)).IsEmpty())
                    return true;
        return false;
    }

    Framing Take() const {
        // With a horizon at 240 the cloth may shrink to 1 - 24 / 240 = 0.9. If the farthest place
        // back is drawn at 324, it becomes (324 - 24) / 240 = 1.25 times as large.
        constexpr float ABOVE = 24, LARGEST = 1.42f;  // how much of the cloth may be missing below
        Framing framing{.nearer = nearer_,
                        .growth = growth_.growth,
                        .leader = growth_.leader,
                        .size = growth_.growth * ScaleAt(middle_),
                        .hasShortStrips = HasShortStrips(),
                        .hasBoss = hasBoss_};
        float highest = Screen::LAYOUT_HEIGHT;
        // The highest place on the screen is the smallest y. For the curtain the bare figure is
        // measured, without the strip that StandAt makes room for.
        for (const Seen& each : seen_) {
            const Vec2 place = PlaceOf(each);
            const float half = RoomOf(each.kind).figure.x / 2 * each.growth * Scale(each);
            highest = std::min(highest, place.y);
            framing.isWide |= place.x - half < EDGE || place.x + half > view_.width - EDGE;
        }
        // Without a horizon, or with nobody there, the cloth keeps its size of 1 and nothing is
        // divided by zero.
        if (const float horizon = view_.horizon; horizon > 0 && !seen_.empty())
            framing.hills = std::clamp((highest - ABOVE) / horizon, 1 - ABOVE / horizon, LARGEST);
        return framing;
    }

private:
    struct Seen {
        Kind kind;
        bool isAwaited;
        bool isGuest;
        float growth;
        Vec3 way;  // to the right, up and forward from the view's own place
    };

    // Nobody may cover him, nor he anybody else.
    static bool Counts(const Seen& each) { return !each.isAwaited && !each.isGuest; }
    // Layout pixels for one unit of the world, so far away from the view's own place.
    float ScaleAt(float depth) const { return HALF / ((depth - nearer_.z) * view_.eye.slope); }
    // Everybody has a scale of his own, by his depth. nearer_.z has to stay before the nearest
    // one, else this would divide by zero or turn negative; ComeNear's limit sees to that.
    float Scale(const Seen& each) const { return ScaleAt(each.way.z); }
    // Long strips need an open panel, nobody awaited, and enough room in a row. The row is
    // measured as it lies on the screen, so a slanting view makes it shorter. Above the crowd's
    // growth nobody has a neighbour and the room need not be asked; the 0.01 takes up rounding.
    bool HasShortStrips() const {
        constexpr float ROOM = 122;  // from one place to the next
        const Vec2 row = Vec2(view_.eye.right.x, view_.eye.up.x) * BattlePlaces::ROW;
        if (!view_.isPanelOpen || isSummoning_) return true;
        return growth_.growth < BESIDE_OTHERS + 0.01f && glm::length(row) * ScaleAt(middle_) < ROOM;
    }
    // From the upper left corner.
    Vec2 PlaceOf(const Seen& each) const {
        const Vec2 aside = (Vec2(each.way) - Vec2(nearer_)) * Scale(each);
        return {view_.width / 2 + aside.x, HALF - aside.y};
    }

    // In the middle of what is free across, and rather low.
    bool StandAt(float nearer) {
        // Everybody allows a range of places for the view, and narrow keeps what is common to all;
        // once nothing is left, this distance is given up. The order counts: the depth is set
        // first because each scale needs it, then the place across, because the panels' edges
        // depend on where somebody stands from left to right, and the height last.
        constexpr float STRIP = 112, FROM_BELOW = 0.2f;
        nearer_ = {0, 0, nearer};
        Vec2 across(-1e6f, 1e6f), up(-1e6f, 1e6f);
        auto narrow = [](Vec2& free, float least, float most) {
            free = {std::max(free.x, least), std::min(free.y, most)};
            return free.x <= free.y;
        };
        // A pet that fights needs at least the 112 pixels of its strip, however small its figure
        // is.
        auto half = [&](const Seen& each) {
            const float figure = RoomOf(each.kind).figure.x * each.growth * Scale(each);
            return std::max(figure, each.kind == Kind::Pet && Counts(each) ? STRIP : 0) / 2;
        };
        for (const Seen& each : seen_) {
            const float room = (view_.width / 2 - EDGE - half(each)) / Scale(each);
            if (!narrow(across, each.way.x - room, each.way.x + room)) return false;
        }
        nearer_.x = (across.x + across.y) / 2;
        for (const Seen& each : seen_) {
            const bool isHigh = each.kind != Kind::Pet;
            const bool isLarge = growth_.leader > growth_.growth;  // with texts over the head, too
            // With somebody awaited no room is kept over the heads. Otherwise texts get 46 pixels,
            // and high ones 10 unless the leaders have grown beyond the rest.
            const float above = isSummoning_ ? 0 : isHigh && !isLarge ? 10 : 46;
            const float below = isHigh || each.isAwaited ? 24 : 54;
            const float scale = Scale(each), middle = PlaceOf(each).x;
            const float left = middle - half(each), right = middle + half(each);
            const float head = RoomOf(each.kind).figure.y * each.growth * scale;
            const float highest = std::max(Highest(view_, hasBoss_, left, right) + above + head,
                                           view_.isArena ? 240.0f : 200.0f);
            const float lowest = Lowest(view_, left, right) - below;
            // Pixels become world units at this one's depth. If the foot may rise to 100 pixels
            // above the middle and a unit is 50 pixels, the view may lie up to 2 units below the
            // foot, but no lower.
            if (!narrow(up, each.way.y + (highest - HALF) / scale, each.way.y + (lowest - HALF) / scale))
                return false;
        }
        // The higher the view, the lower they all appear. Of a free range from 1 to 2 it takes
        // 1.8.
        nearer_.y = glm::mix(up.y, up.x, FROM_BELOW);
        return true;
    }

    // A short strip shrinks towards the foot: 100 pixels of width become 75, and its lower edge
    // comes from 46 up to 34.5.
    Rect StripOf(const Seen& each) const {
        const float size = HasShortStrips() ? PetStrip::SHORT : 1;
        const float width = BattlePlaces::PET.foot * each.growth * Scale(each);
        const Vec2 foot = PlaceOf(each) - Vec2(0, PetStrip::OnTheRim(width));
        return {foot + Vec2(-50, 3) * size, foot + Vec2(50, 46) * size};
    }

    // Without feet and the tips of ears; high ones have it in their upper half.
    Rect FaceOf(const Seen& each) const {
        // Of a pet drawn 100 pixels high the face reaches from 25 to 92 above its place, of the
        // others from 50 to 92. All are 84 % of the figure's width.
        const Vec2 size = RoomOf(each.kind).figure * each.growth * Scale(each), foot = PlaceOf(each);
        const float chin = each.kind == Kind::Pet ? 0.25f : 0.5f;
        return {foot - size * Vec2(0.42f, 0.92f), foot + size * Vec2(0.42f, -chin)};
    }

    // Most of it.
    Rect FootOf(const Seen& each) const {
        // Of a foot 100 pixels wide a box of 60 by 24 counts.
        constexpr float SHARE = 0.3f, FLAT = 0.4f;  // to each side; as high as it is wide
        const Vec2 half = Vec2(1, FLAT) * (SHARE * BattlePlaces::PET.foot * each.growth * Scale(each));
        return Rect::Around(PlaceOf(each), half * 2.0f);
    }

    // The face, drawn down to the place where he stands.
    Rect BodyOf(const Seen& each) const {
        const Rect face = FaceOf(each);
        return {face.min, {face.max.x, PlaceOf(each).y}};
    }

    const Framing::View& view_;
    Framing growth_;  // of everybody
    std::vector<Seen> seen_;
    bool hasBoss_ = false;
    bool isSummoning_ = false;
    float middle_ = 1;  // between the nearest and the farthest
    Vec3 nearer_{0};
};

// Measured in places, without the height: next to each other is 1, across a corner is 2 and too
// far. The 0 keeps somebody from being his own neighbour, since everybody is compared with the
// whole list.
bool AreNeighbours(const CastMember& one, const CastMember& other) {
    const Vec3 way = glm::abs(one.place - other.place);
    const float across = way.x / BattlePlaces::ROW, deep = way.z / BattlePlaces::COLUMN;
    // High ones stand half a place nearer.
    return across + deep < 1.4f && std::max(across, deep) > 0;
}

}  // namespace

// Only the three lerped values glide. The place, the size and the flags are the other framing's
// from the start, whatever the share.
Framing Framing::Towards(const Framing& other, float share) const {
    Framing between = other;
    between.growth = std::lerp(growth, other.growth, share);
    between.leader = std::lerp(leader, other.leader, share);
    between.hills = std::lerp(hills, other.hills, share);
    return between;
}

// At a growth of 1.6 a boss is drawn at 1.25, at 1.1 like the pets. The leader's growth does not
// touch him.
float Framing::GrowthOf(CastMember::Kind kind) const {
    constexpr float BOSS = 1.25f;  // is high already
    return kind == Kind::Boss ? std::min(growth, BOSS) : kind == Kind::Summoner ? leader : growth;
}

Framing Framing::Of(const std::vector<CastMember>& all, const View& view) {
    // Steps. Beyond the usual ones nobody may stand before another's face.
    constexpr float STEP = 0.05f;
    // Each step adds 0.05, so these end at 2.2, 1.6, 1.25 and 1.7.
    constexpr int ALONE = 24, CROWD = 12, USUAL = 5, LEADER = 14;
    const bool isCrowd = std::ranges::any_of(all, [&](const CastMember& one) {
        return std::ranges::any_of(all, [&](const CastMember& other) { return AreNeighbours(one, other); });
    });
    const auto see = [&](int step, int leader) -> std::optional<Framing> {
        Sight sight(all, view, 1 + STEP * static_cast<float>(step), 1 + STEP * static_cast<float>(leader));
        const bool isUsual = std::max(step, leader) <= USUAL;
        // ComeNear has to be asked first, because the other questions need the place it finds.
        if (!sight.ComeNear() || sight.IsStripOnAFace() || sight.IsPlaceHidden() ||
            (!isUsual && sight.IsBodyOnAFace()))
            return {};
        return sight.Take();
    };
    const bool isComplete = std::ranges::none_of(all, &CastMember::isAwaited);
    // As long as somebody may still come, the search begins at the usual steps, so that figures
    // don't have to shrink much when he does.
    for (int step = !isComplete ? USUAL : isCrowd ? CROWD : ALONE; step >= 0; --step) {
        // First with one growth for all. It is the measure for the leaders: they may grow further
        // as long as the others' size in the middle of the depth is not less than here.
        const std::optional<Framing> together = see(step, step);
        if (!together) continue;
        // Nobody else becomes smaller for it.
        for (int leader = LEADER; leader > step; --leader)
            if (const auto framing = see(step, leader); framing && framing->size >= together->size)
                return *framing;
        return *together;
    }
    // Nothing fits, not even at a growth of 1: then the view stays in its own place, without
    // ComeNear, and somebody may be covered.
    return Sight(all, view, 1, 1).Take();
}

// A foot of 98 pixels gives 0. One of 126 gives -4, which lets the strip hang lower; one of 70
// would give 4 and is held at 2.
float PetStrip::OnTheRim(float footWidth) {
    constexpr float RIM = 0.143f;  // share of its width that lies before its place
    constexpr float HIGHEST = 2;   // else it covers the figure's own feet
    return std::min((USUAL_FOOT - footWidth) * RIM, HIGHEST);
}
