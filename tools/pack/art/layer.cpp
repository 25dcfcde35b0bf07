/*
 * Paints one layer of a picture onto a canvas. DrawOn first draws the layer alone on an empty
 * canvas of the same size, as a shape from distances or as a picture that is fitted in. It then
 * either erases with it or adds the shadow, limits it by opacity and clip, and lays it over what
 * is there. Layers therefore depend on the order in which they are drawn, and clip and erase on
 * what earlier ones have left.
 */
#include "tools/pack/art/layer.h"

#include <algorithm>
#include <cmath>

namespace {

Vec4 Premultiplied(const Color& colour) {
    return {colour.r * colour.a, colour.g * colour.a, colour.b * colour.a, colour.a};
}

Vec2 Turned(Vec2 point, Vec2 centre, float degrees) {
    if (degrees == 0) return point;
    const float angle = glm::radians(degrees), c = std::cos(angle), s = std::sin(angle);
    const Vec2 from = point - centre;
    // Turns backwards, to find which point of the unturned shape lands here. At 90 degrees the
    // point below the centre reads the shape's right side, so the shape appears turned clockwise.
    return centre + Vec2(c * from.x + s * from.y, c * from.y - s * from.x);
}

void Tint(ArtCanvas& canvas, const Color& tint) {
    for (int y = 0; y < canvas.Height(); ++y)
        for (int x = 0; x < canvas.Width(); ++x) {
            Vec4& pixel = canvas.At(x, y);
            const float light = glm::dot(Vec3(pixel), Vec3(0.299f, 0.587f, 0.114f));
            // White under a tint of 0.5 becomes 0.8. Colour stays within the opacity, and `tint.a`
            // is only the strength of the change.
            const Vec3 tinted = glm::min(Vec3(tint.r, tint.g, tint.b) * light * 1.6f, pixel.a);
            pixel = Vec4(glm::mix(Vec3(pixel), tinted, tint.a), pixel.a);
        }
}

// A rim of one colour around everything that can be seen.
ArtCanvas Rim(const ArtCanvas& from, const ArtFill& fill, float width) {
    ArtCanvas rim(from.Width(), from.Height());
    const int reach = int(std::ceil(width)) + 1;
    for (int y = 0; y < rim.Height(); ++y)
        for (int x = 0; x < rim.Width(); ++x) {
            float cover = 0;
            for (int dy = -reach; dy <= reach; ++dy)
                for (int dx = -reach; dx <= reach; ++dx) {
                    // Fades over one pixel: with a width of 3, a neighbour at distance 3 counts
                    // half and one at 3.5 no longer.
                    const float near =
                        std::clamp(width + 0.5f - std::hypot(float(dx), float(dy)), 0.0f, 1.0f);
                    // Opacity is at most 1, so a neighbour whose `near` is no greater cannot raise
                    // the cover and need not be read.
                    if (near > cover) cover = std::max(cover, near * from.Read(x + dx, y + dy).a);
                }
            // The colours run across the whole canvas, not across the picture.
            rim.At(x, y) = fill.At({float(x) / rim.Width(), float(y) / rim.Height()}) * cover;
        }
    return rim;
}

}  // namespace

Vec4 ArtFill::At(Vec2 place) const {
    // Also keeps `colours.size() - 1` below from wrapping round.
    if (colours.empty()) return Vec4(0);
    const float along = way == Down ? place.y : way == Right ? place.x : glm::length(place - 0.5f) * 2;
    // Three colours at 0.75 give 1.5, halfway between the second and the third. At 1 both indices
    // are the last.
    const float at = std::clamp(along, 0.0f, 1.0f) * float(colours.size() - 1);
    const size_t first = std::min(size_t(at), colours.size() - 1),
                 next = std::min(first + 1, colours.size() - 1);
    return glm::mix(Premultiplied(colours[first]), Premultiplied(colours[next]), at - float(first));
}

ArtCanvas ArtLayer::DrawShape(int canvasWidth, int canvasHeight, float scale) const {
    ArtCanvas drawn(canvasWidth, canvasHeight);
    const Vec2 size = max - min, centre = (min + max) * 0.5f;
    ArtOutline placed = outline;
    if (kind == Path) {
        placed.Measure();
        // Paths are given in a square of 100, which is stretched to the layer's box.
        Vec2 from(0), stretch = size / 100.0f;
        if (keepRatio) {
            from = placed.Min();
            const Vec2 own = placed.Max() - from;
            stretch = Vec2(std::min(size.x / own.x, size.y / own.y));
            // Centres the path along the side with room to spare: 50 by 50 in a box of 200 by 100
            // is doubled, and `from` moves 25 to the left, which leaves 50 free on each side.
            from += (own - size / stretch) * 0.5f;
        }
        for (ArtOutline::Line& line : placed.lines)
            for (Vec2& point : line.points) point = min + (point - from) * stretch;
        // The points have moved, so the earlier measurements no longer fit them.
        placed.Measure();
    }
    // Without a rim, a width is that of the drawn line itself.
    const bool open = kind == Path && !placed.lines.empty() && width > 0 &&
                      (line.IsEmpty() || !placed.lines.front().closed);
    // Even a sharp border fades over one canvas pixel, which is 1 / scale in the layer's units.
    // `reach` takes in every distance at which the cover can still change.
    const float blur = std::max(soft, 0.5f / scale), reach = blur + width + std::abs(grow) + 1;
    for (int y = 0; y < canvasHeight; ++y)
        for (int x = 0; x < canvasWidth; ++x) {
            // From the middle of the pixel into the layer's units, with the turn and then the
            // mirroring undone.
            Vec2 point = Turned((Vec2(x, y) + 0.5f) / scale, centre, turn);
            if (mirror) point.x = 2 * centre.x - point.x;
            float distance =
                kind == Box ? BoxDistance(point, min, max, radii) : placed.Distance(point, reach);
            // An open line has no inside; both of its sides count alike.
            if (open) distance = std::abs(distance);
            distance -= grow + (open ? width / 2 : 0);
            auto cover = [&](float from) {
                // Falls from 1 at `-blur` to 0 at `blur`: with a blur of 4, a distance of 2 gives
                // 0.25, which the curve for soft layers lowers to about 0.16.
                const float share = std::clamp(0.5f - from / (2 * blur), 0.0f, 1.0f);
                return soft > 0 ? share * share * (3 - 2 * share) : share;
            };
            const float whole = cover(distance);
            if (whole <= 0) continue;
            const Vec2 place = (point - min) / size;
            if (open || line.IsEmpty()) {
                drawn.At(x, y) = fill.At(place) * whole;
                continue;
            }
            // The rim lies within the shape's border, between the whole shape and the same shape
            // shrunk by `width`.
            const float inner = cover(distance + width);
            const Vec4 rim = line.At(place);
            // Under a translucent rim the fill shows through by the part the rim leaves free.
            drawn.At(x, y) = fill.At(place) * (inner + (whole - inner) * (1 - rim.a)) + rim * (whole - inner);
        }
    return drawn;
}

ArtCanvas ArtLayer::PaintDrawing(Vec2 pixels) const {
    if (card) return CutOut(*drawing, *card, colours, int(pixels.x), int(pixels.y));
    // Painted at the very size it will have, so that it need not be resampled later.
    const Vec2 size =
        glm::round(drawing->Size() * std::min(pixels.x / drawing->Size().x, pixels.y / drawing->Size().y));
    ArtCanvas painted = drawing->Paint(std::max(1, int(size.x)), std::max(1, int(size.y)));
    Recolour(painted, colours);
    return painted;
}

ArtCanvas ArtLayer::DrawPicture(int canvasWidth, int canvasHeight, float scale) const {
    // The rim is added outside the picture, so room for it is kept on both sides.
    const Vec2 room = (max - min) * scale - (line.IsEmpty() ? 0.0f : 2 * width * scale);
    const Vec2 centre = (min + max) * 0.5f * scale;
    ArtCanvas from = picture;
    if (drawing)
        from = PaintDrawing(room);
    else
        Recolour(from, colours);
    if (tint.a > 0) Tint(from, tint);
    const float fit = drawing ? 1 : std::min(room.x / from.Width(), room.y / from.Height());
    ArtCanvas drawn(canvasWidth, canvasHeight);
    // Laying on whole pixels keeps the picture sharp, where Place would filter it.
    if (fit == 1 && turn == 0 && !mirror)
        drawn.Lay(from, int(std::lround(centre.x - from.Width() * 0.5f)),
                  int(std::lround(centre.y - from.Height() * 0.5f)));
    else
        drawn.Place(from, centre, fit, turn, mirror);
    if (!line.IsEmpty()) {
        // Made from the picture already turned and scaled, so that its width is the same all
        // round.
        ArtCanvas rim = Rim(drawn, line, width * scale);
        rim.Lay(drawn);
        return rim;
    }
    return drawn;
}

void ArtLayer::DrawOn(ArtCanvas& canvas, float scale) const {
    ArtCanvas drawn = kind == Picture ? DrawPicture(canvas.Width(), canvas.Height(), scale)
                                      : DrawShape(canvas.Width(), canvas.Height(), scale);
    // Only the layer's opacity matters here; shadow, clip and `alpha` are not applied.
    if (erase) {
        for (int y = 0; y < canvas.Height(); ++y)
            for (int x = 0; x < canvas.Width(); ++x) canvas.At(x, y) *= 1 - drawn.At(x, y).a;
        return;
    }
    if (shadow.a > 0) {
        ArtCanvas cast(canvas.Width(), canvas.Height());
        const int right = int(std::lround(shadowOffset.x * scale)),
                  down = int(std::lround(shadowOffset.y * scale));
        for (int y = 0; y < cast.Height(); ++y)
            for (int x = 0; x < cast.Width(); ++x)
                cast.At(x, y) = Premultiplied(shadow) * drawn.Read(x - right, y - down).a;
        if (shadowBlur > 0) cast.Blur(shadowBlur * scale);
        // Takes the shadow away beneath the layer, so that it does not darken a translucent one.
        // From an opacity of two thirds it is gone entirely; at 0.4, 40 percent of it stays.
        for (int y = 0; y < cast.Height(); ++y)
            for (int x = 0; x < cast.Width(); ++x)
                if (drawn.At(x, y).a > 0) cast.At(x, y) *= 1 - std::min(1.0f, drawn.At(x, y).a * 1.5f);
        cast.Lay(drawn);
        // Layer and shadow are one from here on, so opacity and clip act on both.
        drawn = std::move(cast);
    }
    // Clipping keeps the layer to where earlier layers have left something, in proportion to its
    // opacity.
    if (clip || alpha != 1)
        for (int y = 0; y < canvas.Height(); ++y)
            for (int x = 0; x < canvas.Width(); ++x) drawn.At(x, y) *= alpha * (clip ? canvas.At(x, y).a : 1);
    canvas.Lay(drawn);
}
