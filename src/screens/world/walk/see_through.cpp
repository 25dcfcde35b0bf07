/*
 * Decides which pieces of scenery vanish so that figures stay visible, by comparing distances from
 * the eye and pictures on the screen. Collect gathers the tall cards of a map and sorts them by
 * kind; Show moves their alpha a little each frame toward gone or there, and Hides and IsClear
 * read the same list. Collect therefore has to run before the others and again for new scenery.
 * Without a camera Show leaves all as it is, Hides and IsCutOff answer false, and IsClear answers
 * true.
 */
#include "screens/world/walk/see_through.h"

#include <algorithm>
#include <cmath>

#include "battle/look/summoner/summoner_appearance.h"
#include "battle/look/unit_model.h"
#include "engine/scene/object.h"
#include "engine/stage/camera/camera.h"
#include "engine/stage/ground/ground.h"
#include "engine/stage/ground/trigger.h"
#include "engine/stage/model/card.h"
#include "engine/stage/model/model.h"
#include "engine/time/clock.h"

namespace {

constexpr float TREE = 3;

// Something or somebody on the screen, and how far away.
struct Sight {
    float distance;
    Rect place;
    bool isSummoner = false;
};

constexpr float MUCH = 0.12f, HALF = 0.2f;  // of whoever stands behind

// Only what is nearer can cover, and the share is one of the area behind: a picture of 100 by 200
// is covered at 0.12 when more than 2400 of its 20000 are shared.
bool Covers(const Sight& front, const Sight& back, float much = MUCH) {
    const Vec2 shared = front.place.Within(back.place).Size(), whole = back.place.Size();
    return front.distance < back.distance && shared.x * shared.y > whole.x * whole.y * much;
}

Sight SightOf(const Card& card, const Camera& camera) {
    return {camera.GetEye().Distance(card.Owner().WorldPosition()),
            SeeThrough::PlaceOf(card, camera).value_or(Rect())};
}

std::vector<Sight> SightsOf(const std::vector<UnitModel*>& figures, const Camera& camera) {
    std::vector<Sight> sights;
    for (const UnitModel* each : figures) {
        const bool isSummoner = each->Owner().Get<SummonerAppearance>();
        Rect place = SeeThrough::PlaceOf(*each, camera);
        if (!isSummoner) {  // as wide as it is high
            // Half of the missing width goes to each side: 60 wide and 100 high grows by 20 left
            // and right.
            const float more = (place.Size().y - place.Size().x) / 2;
            place = {place.min - Vec2(more, 0), place.max + Vec2(more, 0)};
        }
        sights.push_back({camera.GetEye().Distance(each->Owner().WorldPosition()), place, isSummoner});
    }
    return sights;
}

// Where somebody of that height is seen, about as wide as the head.
Rect PlaceOf(const Vec3& foot, const Vec3& head, const Camera& camera) {
    constexpr float WIDTH = 0.6f;  // of its height
    Vec2 low(0), high(0);
    if (!camera.ToScreen(foot, low) || !camera.ToScreen(head, high)) return {};
    const float half = (high.y - low.y) * WIDTH / 2;
    return {{low.x - half, low.y}, {low.x + half, high.y}};
}

}  // namespace

// One walks through plants. Hedges and stones are in the way, lamps throw a light, and walls do both: they
// have a foot. Gates lead somewhere.
SeeThrough::Kind SeeThrough::KindOf(const Object& thing, float height) {
    const bool isObstacle = thing.Get<Obstacle>() != nullptr, hasParts = !thing.Children().empty();
    // The order of the tests counts. An obstacle higher than 3 is a tree even if it has parts or
    // stands below a trigger; a lower one with parts is no hedge but something that vanishes for
    // the walker alone.
    if (isObstacle && height > TREE) return Kind::Tree;
    if (thing.GetAbove<Trigger>() || (isObstacle && hasParts)) return Kind::Other;
    return isObstacle || hasParts ? Kind::Hedge : Kind::Plant;
}

void SeeThrough::Collect(const Object& scenery) {
    constexpr float TALL = 0.5f;
    tall_.clear();
    for (Card* card : scenery.GetAllBelow<Card>()) {
        const Object& thing = card->Owner();
        // Cards that belong to a model are parts of a figure and must not fade like scenery.
        if (card->Size().y <= TALL || thing.GetAbove<Model>()) continue;
        tall_.push_back({card, KindOf(thing, card->Size().y)});
    }
}

void SeeThrough::Show(const Vec3& walker, const std::vector<UnitModel*>& others) {
    constexpr float SECONDS = 0.25f, LONGER = 1.5f;
    constexpr float BODY = 1.8f;  // to both sides: the pet walks there
    // Nearer than this part of the way to the walker, its foot is out of sight, and it fills the screen.
    constexpr float CLOSE = 0.6f;
    const Camera* camera = Camera::Seeing(0);
    if (!camera) return;
    const Eye eye = camera->GetEye();
    const float distance = eye.Distance(walker);
    // A whole fade takes a quarter of a second in unscaled time, so it goes on while the game's
    // time stands still.
    const float step = Time::UnscaledDelta() / SECONDS;
    const std::vector<Sight> sights = SightsOf(others, *camera);
    const auto hidesAnother = [&](const Card& card, Kind kind) {
        // Trees and the other things give way to the walker alone, never to somebody else.
        if (kind != Kind::Plant && kind != Kind::Hedge) return false;
        const Sight sight = SightOf(card, *camera);
        return std::ranges::any_of(sights, [&](const Sight& other) {
            return kind == Kind::Plant ? Covers(sight, other)
                                       : other.isSummoner && Covers(sight, other, HALF);
        });
    };
    for (auto& [card, kind, stays] : tall_) {
        if (!card) continue;
        const Vec3 place = card->Owner().WorldPosition();
        const float near = eye.Distance(place);
        bool hides = near > 0 && near < distance;
        if (hides) {
            // Low things end below the line of sight to the walker's feet, others stand beside it.
            const Vec3 passed = eye.place + (walker - eye.place) * (near / distance);
            const float aside = std::abs(glm::dot(place - passed, eye.right));
            const Vec2 size = card->Size();
            // The room beside the walker shrinks toward the eye. For a card at 5 of a distance of
            // 10, the 1.8 become 0.9, so one that is 2 wide hides the walker when its middle is
            // less than 1.9 from the line of sight.
            hides = place.y + size.y > passed.y && aside < size.x / 2 + BODY * near / distance;
        }
        Color color = card->GetColor();
        // With the walker at 10, a tree goes as soon as it is nearer than 10, whatever its side,
        // and everything else when nearer than 6.
        const bool isInTheWay = hides || near < distance * (kind == Kind::Tree ? 1 : CLOSE);
        stays -= Time::UnscaledDelta();
        // Each frame in which it hides another starts the 1.5 seconds anew. What went for the
        // walker's sake alone comes back without that delay.
        if (!isInTheWay && hidesAnother(*card, kind)) stays = LONGER;
        const float wanted = isInTheWay || stays > 0 ? 0 : 1;
        if (color.a == wanted) continue;
        color.a += std::clamp(wanted - color.a, -step, step);
        card->SetColor(color);
    }
}

bool SeeThrough::Hides(const Vec3& place, const Rect& seen) const {
    constexpr float CHEST = 0.4f, FACE = 0.8f;  // of the figure's height
    // Of a tree's picture: where its crown begins, and half the width of its stem and crown.
    constexpr float CROWN = 0.35f, STEM = 0.1f, LEAVES = 0.42f;
    const Camera* camera = Camera::Seeing(0);
    if (!camera || seen.IsEmpty()) return false;
    const Eye eye = camera->GetEye();
    const float distance = eye.Distance(place);
    return std::ranges::any_of(tall_, [&](const Thing& thing) {
        const Ref<Card>& card = thing.card;
        // The height decides here and not the kind, so anything of 3 or more counts. One that has
        // faded below half no longer hides anybody.
        if (!card || card->Size().y < TREE || card->GetColor().a < 0.5f) return false;
        const float near = eye.Distance(card->Owner().WorldPosition());
        if (near <= 0 || near >= distance) return false;
        const auto tree = PlaceOf(*card, *camera);
        if (!tree) return false;
        auto covers = [&](float height) {
            const Vec2 point(seen.Centre().x, seen.min.y + seen.Size().y * height);
            const Vec2 share = (point - tree->min) / tree->Size();
            // The picture is taken as a narrow stem below 0.35 of its height and a wide crown
            // above. A point 0.2 across is 0.3 off the middle: halfway up it lies in the crown, at
            // 0.3 of the height it misses the stem.
            return share.y > 0 && share.y < 1 && std::abs(share.x - 0.5f) < (share.y < CROWN ? STEM : LEAVES);
        };
        // One and the same tree has to cover both points; a chest behind one and a face behind
        // another still counts as seen.
        return covers(CHEST) && covers(FACE);
    });
}

std::optional<Rect> SeeThrough::PlaceOf(const Card& card, const Camera& camera) {
    Card::Corners corners;
    card.Place(corners, camera.GetEye());
    Rect place;
    // Two opposite corners are enough for the rectangle, and both must have a place on the screen.
    if (!camera.ToScreen(corners[0], place.min) || !camera.ToScreen(corners[2], place.max)) return {};
    return place;
}

Rect SeeThrough::PlaceOf(const UnitModel& figure, const Camera& camera) {
    // The leading colons are needed: inside the class the plain name would find only the members.
    return ::PlaceOf(figure.Owner().WorldPosition(), figure.GetHudPos().WorldPosition(), camera);
}

bool SeeThrough::IsClear(const Vec3& place, const std::vector<UnitModel*>& others,
                         const std::vector<Rect>& widgets) const {
    constexpr Vec3 CREATURE{0, 1.2f, 0};
    const Camera* camera = Camera::Seeing(0);
    if (!camera) return true;
    const Sight own{camera->GetEye().Distance(place), ::PlaceOf(place, place + CREATURE, *camera)};
    // The slightest overlap with a widget is enough to refuse the place, unlike the shares that
    // are asked of scenery and figures.
    if (std::ranges::any_of(widgets, [&](const Rect& each) { return !each.Within(own.place).IsEmpty(); }))
        return false;
    return std::ranges::none_of(tall_,
                                [&](const Thing& thing) {
                                    // Plants are left out, since Show takes them away before any
                                    // figure. Hedges count, because they go only before summoners.
                                    return thing.kind != Kind::Plant && thing.card &&
                                           Covers(SightOf(*thing.card, *camera), own);
                                }) &&
           std::ranges::none_of(SightsOf(others, *camera),
                                [&](const Sight& other) { return Covers(other, own) || Covers(own, other); });
}

bool SeeThrough::IsCutOff(const Vec3& place, const Vec3& walker) {
    constexpr float CLOSE = 0.74f;
    const Camera* camera = Camera::Seeing(0);
    if (!camera) return false;
    const Eye eye = camera->GetEye();
    // With the walker at a distance of 10, whatever is nearer than 7.4 is cut off.
    return eye.Distance(place) < eye.Distance(walker) * CLOSE;
}
