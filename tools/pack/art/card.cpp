/*
 * Turns a vector drawing into a paper cut-out. CutOut paints it small to measure what is seen,
 * then again at FINE times the final size, clears loose specks and recolours it. The paper's shape
 * comes from distance fields: the picture is grown, its small holes are filled, and it is shrunk
 * back to the width of the outline. Edge, paper and picture are then laid over each other, trimmed
 * and averaged down to the final size.
 */
#include "tools/pack/art/card.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr Vec3 PAPER = Vec3(255, 243, 217) / 255.0f;
constexpr Vec3 EDGE = Vec3(201, 166, 116) / 255.0f;
constexpr float SPECK = 0.022f;  // of the largest part's area
constexpr float HOLE = 0.012f;   // of the square of the height
constexpr float DROP = 0.55f;    // how far the edge shows below, in widths of the outline
constexpr int FINE = 2;          // drawn larger by this, for smooth outlines

// A yes or no, or a number, for each pixel.
template <class T>
struct Field {
    int width, height;
    std::vector<T> at;

    Field(int width, int height, T value = {})
        : width(width), height(height), at(size_t(width) * height, value) {}
    // Hands out a real reference, which std::vector<bool> cannot give; masks therefore hold
    // uint8_t.
    T& operator()(int x, int y) { return at[size_t(y) * width + x]; }
    T operator()(int x, int y) const { return at[size_t(y) * width + x]; }
};
using Mask = Field<uint8_t>;

// Calls `work(pixels, touchesTheEdge)` for each connected part of a mask.
template <class F>
void ForEachPart(const Mask& mask, F work) {
    Mask seen(mask.width, mask.height);
    // Both the queue of the flood fill and its result. It is reused for the next part, so `work`
    // may not keep a reference to it.
    std::vector<size_t> part;
    for (size_t start = 0; start < mask.at.size(); ++start) {
        if (!mask.at[start] || seen.at[start]) continue;
        part.assign(1, start);
        seen.at[start] = 1;
        bool atEdge = false;
        // Goes by index, since push_back may move the vector's memory.
        for (size_t next = 0; next < part.size(); ++next) {
            const int x = int(part[next] % mask.width), y = int(part[next] / mask.width);
            atEdge |= x == 0 || y == 0 || x == mask.width - 1 || y == mask.height - 1;
            // Only the four direct neighbours count, so pixels that touch at a corner belong to
            // different parts.
            for (auto [dx, dy] : {std::pair(1, 0), {-1, 0}, {0, 1}, {0, -1}}) {
                if (x + dx < 0 || y + dy < 0 || x + dx >= mask.width || y + dy >= mask.height) continue;
                const size_t beside = part[next] + dx + ptrdiff_t(dy) * mask.width;
                if (!mask.at[beside] || seen.at[beside]) continue;
                // Marked when queued, not when visited, or a pixel could enter the list twice and
                // spoil its size.
                seen.at[beside] = 1;
                part.push_back(beside);
            }
        }
        work(part, atEdge);
    }
}

// Along one line: the smallest of `from[i] + (i - x)^2` for each x, found as the lower hull of parabolas.
void SpreadLine(const std::vector<float>& from, std::vector<float>& to, int count) {
    // `peak[k]` is where the k-th parabola of the hull stands, and `border[k]` is the x from which
    // it is the lowest. The buffers are kept between calls because this runs once per row and
    // column.
    thread_local std::vector<int> peak;
    thread_local std::vector<float> border;
    peak.resize(count);
    border.resize(count + 1);
    int last = -1;
    for (int i = 0; i < count; ++i) {
        // An infinite start has no parabola, and infinity minus infinity below would be NaN.
        if (from[i] == std::numeric_limits<float>::infinity()) continue;
        float cross = -std::numeric_limits<float>::infinity();
        while (last >= 0) {
            const int other = peak[last];
            // Where the two parabolas meet: with 0 at both 0 and 4 it is 16 / 8 = 2. If that is
            // not right of where the older one begins, the older one is nowhere the lowest and is
            // dropped.
            cross = (from[i] + float(i) * i - from[other] - float(other) * other) / (2.0f * (i - other));
            if (cross > border[last]) break;
            --last;
        }
        if (last < 0) cross = -std::numeric_limits<float>::infinity();
        peak[++last] = i;
        border[last] = cross;
        border[last + 1] = std::numeric_limits<float>::infinity();
    }
    if (last < 0) {
        std::fill_n(to.begin(), count, std::numeric_limits<float>::infinity());
        return;
    }
    // `k` only moves forward, as x does, so the line costs linear time. The infinite border after
    // the last parabola stops it.
    for (int x = 0, k = 0; x < count; ++x) {
        while (border[k + 1] < float(x)) ++k;
        to[x] = from[peak[k]] + float(x - peak[k]) * float(x - peak[k]);
    }
}

// How far each pixel is from the nearest one whose mask is `target`.
Field<float> DistancesTo(const Mask& mask, bool target) {
    Field<float> distance(mask.width, mask.height);
    // Rows and columns share the buffers, so these must hold the longer of the two.
    const int longest = std::max(mask.width, mask.height);
    std::vector<float> from(longest), to(longest);
    for (int x = 0; x < mask.width; ++x) {
        for (int y = 0; y < mask.height; ++y)
            from[y] = (mask(x, y) != 0) == target ? 0 : std::numeric_limits<float>::infinity();
        // Columns first, leaving squared distances; the rows then add the squared sideways step.
        // For a target 3 across and 4 down that is 16, then 16 + 9 = 25, and the root is 5.
        // Without any target, everything stays infinite.
        SpreadLine(from, to, mask.height);
        for (int y = 0; y < mask.height; ++y) distance(x, y) = to[y];
    }
    for (int y = 0; y < mask.height; ++y) {
        for (int x = 0; x < mask.width; ++x) from[x] = distance(x, y);
        SpreadLine(from, to, mask.width);
        for (int x = 0; x < mask.width; ++x) distance(x, y) = std::sqrt(to[x]);
    }
    return distance;
}

void RemoveSpecks(ArtCanvas& canvas) {
    Mask mask(canvas.Width(), canvas.Height());
    for (int y = 0; y < mask.height; ++y)
        for (int x = 0; x < mask.width; ++x) {
            mask(x, y) = canvas.At(x, y).a > 8 / 255.0f;
            // Trimmed keeps much fainter pixels than this limit, so a leftover fringe would widen
            // the box of what is seen.
            if (!mask(x, y)) canvas.At(x, y) = Vec4(0);  // no fringe may stay of what goes
        }
    size_t largest = 0;
    ForEachPart(mask, [&](const auto& part, bool) { largest = std::max(largest, part.size()); });
    ForEachPart(mask, [&](const auto& part, bool) {
        // If the largest part has 10000 pixels, one of 200 goes and one of 300 stays. The largest
        // itself always stays.
        if (float(part.size()) >= SPECK * float(largest)) return;
        for (size_t pixel : part) canvas.At(int(pixel % mask.width), int(pixel / mask.width)) = Vec4(0);
    });
}

// The paper behind a picture: 1 inside, soft at its border.
Field<float> PaperBehind(const ArtCanvas& picture, float line, float size) {
    // The picture needs an empty margin wider than the grown outline, as nothing beyond the canvas
    // counts as open.
    Mask solid(picture.Width(), picture.Height());
    for (int y = 0; y < solid.height; ++y)
        for (int x = 0; x < solid.width; ++x) solid(x, y) = picture.At(x, y).a > 0.45f;
    // Grown by more than the outline and shrunk again, so that narrow notches stay filled.
    const float notch = line * 0.9f;
    // For a line of 10 the notch is 9: the shape grows by 19 and later shrinks by 9, which leaves
    // 10. Gaps up to about 38 wide close in between and do not open again.
    const Field<float> outside = DistancesTo(solid, true);
    Mask paper(solid.width, solid.height), open = paper;
    for (size_t i = 0; i < paper.at.size(); ++i) {
        paper.at[i] = outside.at[i] <= line + notch;
        open.at[i] = !paper.at[i];
    }
    ForEachPart(open, [&](const auto& hole, bool atEdge) {
        // A part at the edge is the surroundings, not a hole. Holes are measured after growing:
        // with a size of 500, those under about 3000 pixels are filled.
        if (atEdge || float(hole.size()) >= HOLE * size * size) return;
        for (size_t pixel : hole) paper.at[pixel] = 1;
    });
    Field<float> inside = DistancesTo(paper, false);
    // Shrinks the paper and softens its border over one pixel: with a notch of 9, a distance of
    // 8.5 gives 0, 9 gives a half and 9.5 gives 1.
    for (float& each : inside.at) each = std::clamp(each - notch + 0.5f, 0.0f, 1.0f);
    return inside;
}

ArtCanvas Halved(const ArtCanvas& from) {
    // An odd last row or column is left out.
    ArtCanvas half(from.Width() / FINE, from.Height() / FINE);
    for (int y = 0; y < half.Height(); ++y)
        for (int x = 0; x < half.Width(); ++x) {
            Vec4 sum(0);
            for (int dy = 0; dy < FINE; ++dy)
                for (int dx = 0; dx < FINE; ++dx) sum += from.At(x * FINE + dx, y * FINE + dy);
            half.At(x, y) = sum / float(FINE * FINE);
        }
    return half;
}

}  // namespace

void Recolour(ArtCanvas& canvas, const CardColours& colours) {
    // Unchanged colours leave the pixels exactly as they are, without rounding errors.
    if (colours.hue == 0 && colours.saturation == 1 && colours.light == 1) return;
    for (int y = 0; y < canvas.Height(); ++y)
        for (int x = 0; x < canvas.Width(); ++x) {
            Vec4& pixel = canvas.At(x, y);
            // Works on premultiplied colour directly: hue and saturation are ratios, from which
            // the opacity cancels out. Only the brightness carries it, and is held below
            // `pixel.a`.
            const float most = std::max({pixel.r, pixel.g, pixel.b});
            const float spread = most - std::min({pixel.r, pixel.g, pixel.b});
            // Black has no hue to turn, and `most` is a divisor below.
            if (pixel.a <= 0 || most <= 0) continue;
            float hue = 0;
            if (spread > 0)
                hue = most == pixel.r   ? (pixel.g - pixel.b) / spread
                      : most == pixel.g ? (pixel.b - pixel.r) / spread + 2
                                        : (pixel.r - pixel.g) / spread + 4;
            // The hue runs from 0 to 6, with red at 0, green at 2 and blue at 4, so 60 degrees are
            // one step.
            hue += colours.hue / 60;
            const float saturation = std::min(spread / most * colours.saturation, 1.0f);
            const float light = std::min(most * colours.light, pixel.a);
            auto part = [&](float offset) {
                // Brings any hue, negative ones too, into 0 to 6. Red turned by 120 degrees has
                // hue 2: the offsets 5, 3 and 1 give 1, 5 and 3, so only the middle part, green,
                // stays bright.
                const float at = hue + offset - 6 * std::floor((hue + offset) / 6);
                return light * (1 - saturation * std::clamp(std::min(at, 4 - at), 0.0f, 1.0f));
            };
            pixel = {part(5), part(3), part(1), pixel.a};
        }
}

ArtCanvas CutOut(const ArtDrawing& drawing, float line, const CardColours& colours, int width, int height) {
    // A first look tells how much of the drawing is filled, and so how large it can be.
    constexpr int LOOK = 256;
    const Vec2 shape = drawing.Size() / std::max(drawing.Size().x, drawing.Size().y);
    ArtCanvas look = drawing.Paint(int(std::ceil(LOOK * shape.x)), int(std::ceil(LOOK * shape.y)));
    RemoveSpecks(look);
    look = look.Trimmed();
    if (!look.Width()) throw std::runtime_error("a drawing without anything to see");
    // Goes by the height, or by 0.8 of the width for wide pictures: 200 by 100 counts as 160, so a
    // line of 5 is 8 wide.
    auto outline = [&](Vec2 size) { return std::max(size.y, size.x * 0.8f) * line / 100; };
    const Vec2 seen(look.Width(), look.Height());
    const float rim = outline(seen);
    const Vec2 room = Vec2(width, height) - 1.0f;  // outlines are rounded
    // Room is needed for the outline on both sides, and below also for the edge. For that 200 by
    // 100 picture in 433 by 433, 432 / 216 = 2 is less than 432 / 120.4, so the scale is 2 times
    // FINE.
    const float scale = std::min(room.x / (seen.x + 2 * rim), room.y / (seen.y + (2 + DROP) * rim)) * FINE;

    // The size of the whole drawing, with the empty border that trimming takes off again.
    const Vec2 whole = Vec2(LOOK) * shape * scale;
    ArtCanvas picture =
        drawing.Paint(std::max(1, int(std::lround(whole.x))), std::max(1, int(std::lround(whole.y))));
    RemoveSpecks(picture);
    picture = picture.Trimmed();
    Recolour(picture, colours);
    if (line <= 0) return Halved(picture);

    // Measured afresh, as the large painting may trim a little differently from the first look.
    const float wide = outline(Vec2(picture.Width(), picture.Height()));
    // The grown paper reaches 1.9 outlines beyond the picture and must stay clear of the border.
    const int margin = int(wide * 3) + 6;
    ArtCanvas padded(picture.Width() + 2 * margin, picture.Height() + 2 * margin);
    padded.Lay(picture, margin, margin);
    const Field<float> paper =
        PaperBehind(padded, wide, std::max(float(picture.Height()), picture.Width() * 0.8f));
    const int drop = int(std::lround(wide * DROP));
    ArtCanvas card(padded.Width(), padded.Height());
    for (int y = 0; y < card.Height(); ++y)
        for (int x = 0; x < card.Width(); ++x) {
            // The edge is the same paper read `drop` rows higher, which moves it down.
            const float low = y < drop ? 0 : paper(x, y - drop), cover = paper(x, y);
            const Vec4 ground = Vec4(EDGE, 1) * low;
            const Vec4 sheet = Vec4(PAPER, 1) * cover + ground * (1 - cover);
            const Vec4& above = padded.At(x, y);
            card.At(x, y) = above + sheet * (1 - above.a);
        }
    // An even size, cut to what can be seen.
    card = card.Trimmed();
    // Rounded up, so that Halved does not cut off the last row or column.
    ArtCanvas even((card.Width() + 1) / FINE * FINE, (card.Height() + 1) / FINE * FINE);
    even.Lay(card);
    return Halved(even);
}
