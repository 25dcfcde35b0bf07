/*
 * Takes a snapshot of what is on the screen and compares it with that of the frame before. Look
 * walks down the object tree and notes standing cards by their projected corners, and what lies
 * below a ScreenRoot by its matrix. Each entry has two sights: `own` decides whether something has
 * moved, `seen` is what gets reported. SinceLastFrame replaces the old snapshot, so it has to be
 * called once a frame, or several frames melt into one move.
 */
#include "app/tour/film/moves.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/screen.h"
#include "engine/maths.h"
#include "engine/scene/world.h"
#include "engine/stage/camera/camera.h"
#include "engine/stage/model/card.h"
#include "engine/stage/model/model.h"
#include "engine/toolkit/widget/panel.h"

namespace {

// `up` as it is in pixels, where y grows downwards.
float TiltOf(Vec2 up) {
    // Upright is (0, -1) and gives 0; (1, 0), which leans to the right, gives 90.
    return glm::degrees(std::atan2(up.x, -up.y));
}

// A card without a model above it stands for itself. Among cards of equal height the first one
// wins, so a figure is still reported once.
bool IsTallestOfFigure(const Card& card) {
    const auto* model = card.Owner().GetAbove<Model>();
    if (!model) return true;
    const auto cards = model->Owner().GetAllBelow<Card>();
    return *std::ranges::max_element(cards, {}, [](const Card* each) { return each->Size().y; }) == &card;
}

Sight SightOfWidget(const Object& object) {
    const Mat4& matrix = object.WorldMatrix();
    const auto* widget = object.Get<Widget>();
    const Vec2 scale =
        Vec2(glm::length(Vec3(matrix[0])), glm::length(Vec3(matrix[1]))) / Screen::UNITS_PER_PIXEL;
    // The matrix has y upwards, so its second axis is flipped before TiltOf takes it as pixels.
    return {.place = InPixels(Vec2(matrix[3])),
            .size = widget ? widget->Size() * scale : scale,
            .tilt = TiltOf(Vec2(matrix[1]) * Vec2(1, -1)),
            .alpha = AlphaAt(object)};
}

Sight OwnOf(const Object& object) {
    const auto* widget = object.Get<Widget>();
    const auto* panel = object.Get<Panel>();
    return {.place = Vec2(object.Position()),
            .size = widget ? widget->Size() * Vec2(object.Scale()) : Vec2(object.Scale()),
            .tilt = object.Rotation().z,
            .alpha = (widget ? widget->Alpha() : 1) * (panel ? panel->Alpha() : 1)};
}

}  // namespace

Vec2 InPixels(Vec2 place) {
    // The 2D screen reaches from -1 to 1 in height and from -aspect to aspect in width, so the
    // corner (-aspect, 1) becomes (0, 0).
    return (Vec2(Screen::Aspect(), 1) + place * Vec2(1, -1)) / Screen::UNITS_PER_PIXEL;
}

std::optional<Sight> SightOf(const Card& card) {
    const Camera* camera = card.GetPanel() ? nullptr : Camera::Seeing(card.Owner().Layer());
    if (!camera && !card.GetPanel()) return {};
    Card::Corners corners;
    if (card.Place(corners, camera ? camera->GetEye() : Eye{.flat = true}) >= 1) return {};
    Vec2 points[4];
    for (int i = 0; i < 4; ++i) {
        points[i] = Vec2(corners[i]);
        // One corner that cannot be projected is enough to give up the whole card.
        if (camera && !camera->ToScreen(corners[i], points[i])) return {};
        points[i] = InPixels(points[i]);
    }
    const Vec2 across = points[1] - points[0], up = points[3] - points[0];
    // With y downwards, across (1, 0) and up (0, -1) give -1, which is the plain case; across (-1,
    // 0) gives 1, and the width becomes negative.
    const bool isMirrored = across.x * up.y - across.y * up.x > 0;
    Model* model = card.Owner().GetAbove<Model>();
    return Sight{.place = (points[0] + points[1]) / 2.0f,
                 .size = {glm::length(across) * (isMirrored ? -1.0f : 1.0f), glm::length(up)},
                 .tilt = TiltOf(up),
                 .alpha = card.GetColor().a * (model ? model->GetColor().a * model->GetPose().alpha : 1)};
}

void Moves::Look(const Object& object, const std::string& path, bool isOnScreen, All& all) const {
    if (!object.ActiveSelf()) return;
    const std::string name = path + "/" + object.Name();
    isOnScreen = isOnScreen || object.Get<ScreenRoot>();
    if (const auto* card = object.Get<Card>(); card && card->GetPass() == Visual::Pass::Standing) {
        if (const auto sight = IsTallestOfFigure(*card) ? SightOf(*card) : std::nullopt)
            all[&object] = {name, *sight, *sight, object.Parent()};
    } else if (isOnScreen) {
        const Sight sight = SightOfWidget(object);
        // What is wholly transparent is left out with all below it, so a fade that reaches 0 is
        // told as going, not as moving.
        if (sight.alpha <= 0) return;
        all[&object] = {name, OwnOf(object), sight, object.Parent()};
    }
    for (const Object* child : object.Children()) Look(*child, name, isOnScreen, all);
}

std::vector<Moves::Move> Moves::SinceLastFrame() {
    All now;
    for (const Object* root : World::Current().Roots()) Look(*root, "", false, now);
    std::vector<Move> moves;
    // Without an earlier snapshot everything would seem to come.
    if (std::exchange(hasLooked_, true)) {
        for (const auto& [object, known] : now) {
            const auto before = before_.find(object);
            if (before == before_.end()) {
                // Of a window that opens with its buttons only the window is told: the buttons
                // have a parent that is new as well.
                if (!now.contains(known.above) || before_.contains(known.above))
                    moves.push_back({Move::Comes, known.name, known.seen});
            } else if (before->second.own != known.own)
                moves.push_back({Move::Moves, known.name, known.seen});
        }
        // The same the other way round: what goes together with its parent is left out. The sight
        // is the last one known, since there is no present one.
        for (const auto& [object, known] : before_)
            if (!now.contains(object) && (!before_.contains(known.above) || now.contains(known.above)))
                moves.push_back({Move::Goes, known.name, known.seen});
        // The map has no order of its own; sorted by path, the lists of two films can be compared
        // line by line.
        std::ranges::sort(moves, {}, &Move::object);
    }
    before_ = std::move(now);
    return moves;
}
