#include "screens/world/walk/see_through.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/object.h"
#include "engine/stage/camera/camera.h"
#include "engine/stage/model/card.h"
#include "engine/stage/model/model.h"
#include "engine/time/clock.h"

void SeeThrough::Collect(const Object& scenery) {
    constexpr float TALL = 0.5f;
    tall_.clear();
    for (Card* card : scenery.GetAllBelow<Card>())
        if (card->Size().y > TALL && !card->Owner().GetAbove<Model>()) tall_.emplace_back(card);
}

void SeeThrough::Show(const Vec3& walker) {
    constexpr float SECONDS = 0.25f;
    constexpr float BODY = 1.8f;  // to both sides: the pet walks there
    // Nearer than this part of the way to the walker, its foot is out of sight, and it fills the screen.
    constexpr float CLOSE = 0.6f;
    const Camera* camera = Camera::Seeing(0);
    if (!camera) return;
    const Eye eye = camera->GetEye();
    const float distance = eye.Distance(walker);
    const float step = Time::UnscaledDelta() / SECONDS;
    for (const Ref<Card>& card : tall_) {
        if (!card) continue;
        const Vec3 place = card->Owner().WorldPosition();
        const float near = eye.Distance(place);
        bool hides = near > 0 && near < distance;
        if (hides) {
            // Low things end below the line of sight to the walker's feet, others stand beside it.
            const Vec3 passed = eye.place + (walker - eye.place) * (near / distance);
            const float aside = std::abs(glm::dot(place - passed, eye.right));
            const Vec2 size = card->Size();
            hides = place.y + size.y > passed.y && aside < size.x / 2 + BODY * near / distance;
        }
        Color color = card->GetColor();
        const float wanted = hides || near < distance * CLOSE ? 0 : 1;
        if (color.a == wanted) continue;
        color.a += std::clamp(wanted - color.a, -step, step);
        card->SetColor(color);
    }
}

bool SeeThrough::Hides(const Vec3& place, const Rect& seen) const {
    constexpr float CHEST = 0.4f, FACE = 0.8f;  // of the figure's height
    constexpr float TREE = 3;
    // Of a tree's picture: where its crown begins, and half the width of its stem and crown.
    constexpr float CROWN = 0.35f, STEM = 0.1f, LEAVES = 0.42f;
    const Camera* camera = Camera::Seeing(0);
    if (!camera || seen.IsEmpty()) return false;
    const Eye eye = camera->GetEye();
    const float distance = eye.Distance(place);
    return std::ranges::any_of(tall_, [&](const Ref<Card>& card) {
        if (!card || card->Size().y < TREE || card->GetColor().a < 0.5f) return false;
        const float near = eye.Distance(card->Owner().WorldPosition());
        if (near <= 0 || near >= distance) return false;
        const auto tree = PlaceOf(*card, *camera);
        if (!tree) return false;
        auto covers = [&](float height) {
            const Vec2 point(seen.Centre().x, seen.min.y + seen.Size().y * height);
            const Vec2 share = (point - tree->min) / tree->Size();
            return share.y > 0 && share.y < 1 && std::abs(share.x - 0.5f) < (share.y < CROWN ? STEM : LEAVES);
        };
        return covers(CHEST) && covers(FACE);
    });
}

std::optional<Rect> SeeThrough::PlaceOf(const Card& card, const Camera& camera) {
    Card::Corners corners;
    card.Place(corners, camera.GetEye());
    Rect place;
    if (!camera.ToScreen(corners[0], place.min) || !camera.ToScreen(corners[2], place.max)) return {};
    return place;
}

bool SeeThrough::IsCutOff(const Vec3& place, const Vec3& walker) {
    constexpr float CLOSE = 0.74f;
    const Camera* camera = Camera::Seeing(0);
    if (!camera) return false;
    const Eye eye = camera->GetEye();
    return eye.Distance(place) < eye.Distance(walker) * CLOSE;
}
