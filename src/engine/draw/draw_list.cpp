/*
 * Turns rectangles, sprites, glyphs and triangles into one mesh, moving each corner by the pen
 * that is set at the time. Pictures and glyphs all end in Quad, which also notes large opaque
 * places as solids; triangles go straight to the mesh. Every list enters itself in a common
 * register, which All sorts by depth when it is next asked. Clear also resets the pen, so SetPen
 * comes after it.
 */
#include "engine/draw/draw_list.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/all_of.h"
#include "engine/draw/screen.h"

namespace {

// Shared by all lists. A new list or a changed depth only clears it, so many changes cost one sort
// in All.
bool inOrder = true;

// Cuts `part` (0 to 1 both ways) out of a picture laid on a place.
void Cut(Rect& place, Rect& uv, const Rect& part) {
    // Both sizes are taken before the corners change. A range may be negative, as with a picture
    // whose uv runs from 1 to 0; the sums still hold.
    Vec2 size = place.Size(), range = uv.Size();
    place = {place.min + size * part.min, place.min + size * part.max};
    uv = {uv.min + range * part.min, uv.min + range * part.max};
}

}  // namespace

DrawList::DrawList() {
    // Counts up and is not reused, so among lists of equal depth and place the later one sorts
    // last.
    static uint64_t number = 0;
    number_ = ++number;
    AllOf<DrawList>().push_back(this);
    inOrder = false;
}

DrawList::~DrawList() {
    // Erasing keeps the order of the rest, so no new sort is needed.
    std::erase(AllOf<DrawList>(), this);
}

void DrawList::SetDepth(int depth, int place) {
    if (depth == depth_ && place == place_) return;
    depth_ = depth;
    place_ = place;
    inOrder = false;
}

std::span<DrawList* const> DrawList::All() {
    std::vector<DrawList*>& all = AllOf<DrawList>();
    if (!inOrder)
        std::ranges::sort(all, {}, [](const DrawList* list) {
            return std::tie(list->depth_, list->place_, list->number_);
        });
    inOrder = true;
    return all;
}

void DrawList::Clear() {
    mesh_.Clear();
    // Zero stands for a list without glyphs, which IsFresh accepts whatever the font's version.
    glyphVersion_ = 0;
    solids_.clear();
    veil_.a = 0;
    SetPen({});
}

void DrawList::SetPen(const Affine& pen) {
    pen_ = pen;
    // The root of the area factor: a pen that scales by 2 and 8 gives 4, a plain rotation 1. The
    // absolute value lets mirrored pens through.
    penScale_ = std::sqrt(std::abs(pen.x.x * pen.y.y - pen.x.y * pen.y.x));
    // No rotation, and the same positive scale both ways; AddGlyph relies on this when it divides
    // by pen_.x.x.
    penUpright_ = pen.x.y == 0 && pen.y.x == 0 && pen.x.x == pen.y.y && pen.x.x > 0;
}

void DrawList::Quad(const TextureRef& texture, const Rect& place, const Rect& uv, const Ink& ink) {
    const Vec3 corners[4] = {Vec3(pen_(place.min), 0), Vec3(pen_({place.max.x, place.min.y}), 0),
                             Vec3(pen_(place.max), 0), Vec3(pen_({place.min.x, place.max.y}), 0)};
    // Taken before the quad is added, so that the solid covers what came earlier and not the quad
    // itself.
    const uint32_t from = mesh_.IndexCount();
    mesh_.AddQuad(texture, corners, uv, ink);
    if (texture->IsOpaque()) AddSolid(texture, place, ink, from);
}

void DrawList::AddSolid(const TextureRef& picture, const Rect& place, const Ink& ink, uint32_t from) {
    constexpr float LARGE = 100 * 100;
    // A turned place is no longer a rectangle along the axes, which is all that a Solid can
    // describe.
    if (!ink.IsOpaque() || pen_.x.y != 0 || pen_.y.x != 0) return;
    // The pen may mirror, which swaps the corners; hence the absolute size here and the sorted
    // corners below. The area counts after the pen: 200 by 50 is just enough, 99 by 100 is not.
    const Vec2 a = pen_(place.min), b = pen_(place.max), size = glm::abs(b - a);
    if (size.x * size.y >= LARGE) solids_.push_back({{glm::min(a, b), glm::max(a, b)}, picture.get(), from});
}

void DrawList::AddRect(const Rect& place, const Color& color) {
    // All corners take the same point in the middle of the white picture, so the colour is even.
    Quad(Texture::White(), place, {{0.5f, 0.5f}, {0.5f, 0.5f}}, color);
}

void DrawList::AddPicture(const TextureRef& texture, const Rect& place, const Color& color, const Rect& uv) {
    if (texture) Quad(texture, place, uv, color);
}

void DrawList::AddSprite(const SpriteArt& sprite, const Rect& place, const Color& color, const Rect& part) {
    Rect shown = place, uv = sprite.uv;
    Cut(shown, uv, part);
    if (!shown.IsEmpty()) Quad(sprite.texture, shown, uv, color);
}

void DrawList::AddSliced(const SpriteArt& sprite, const Rect& place, const Color& color, const Rect& part) {
    const Vec4& border = sprite.border;
    if (sprite.repeat) {
        // Whole tiles only, at least one each way, stretched to fill: a width of 240 with a sprite
        // of 100 gives 2 tiles of 120.
        const Vec2 count = glm::max(glm::round(place.Size() / sprite.size), Vec2(1));
        const Vec2 step = place.Size() / count;
        for (float row = 0; row < count.y; ++row)
            for (float column = 0; column < count.x; ++column) {
                const Vec2 corner = place.min + step * Vec2(column, row);
                AddSprite(sprite, {corner, corner + step}, color, part);
            }
        return;
    }
    if (border == Vec4(0)) return AddSprite(sprite, place, color, part);
    const Ink ink(color);
    const Vec2 size = place.Size();
    const Rect shown{place.min + size * part.min, place.min + size * part.max};
    // Where the four lines of the slices lie, on the screen and in the picture. Edges that do not fit
    // shrink together, so that round corners stay round.
    const Vec2 room = glm::max(Vec2(border.x + border.z, border.y + border.w), Vec2(1e-6f));
    // One factor for both directions: borders of 20 and 20 in a width of 30 give 0.75, so each
    // becomes 15 wide, and the upper and lower ones shrink by at least as much.
    const float fit = std::min({size.x / room.x, size.y / room.y, 1.0f});
    const float x[4] = {place.min.x, place.min.x + border.x * fit, place.max.x - border.z * fit, place.max.x};
    const float y[4] = {place.min.y, place.min.y + border.y * fit, place.max.y - border.w * fit, place.max.y};
    const Rect& uv = sprite.uv;
    const Vec4& uvBorder = sprite.uvBorder;
    // Not multiplied by `fit`: a shrunken edge still shows its whole strip of the picture, only
    // smaller.
    const float u[4] = {uv.min.x, uv.min.x + uvBorder.x, uv.max.x - uvBorder.z, uv.max.x};
    const float v[4] = {uv.min.y, uv.min.y + uvBorder.y, uv.max.y - uvBorder.w, uv.max.y};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            Rect piece{{x[column], y[row]}, {x[column + 1], y[row + 1]}};
            Rect seen = piece.Within(shown);
            if (seen.IsEmpty()) continue;
            Rect pieceUv{{u[column], v[row]}, {u[column + 1], v[row + 1]}};
            if (seen != piece) {
                // The visible part as a share of this piece: of a piece from 20 to 80 seen up to
                // 50, it is 0 to 0.5. Cut then trims place and picture alike.
                Rect inside{(seen.min - piece.min) / piece.Size(), (seen.max - piece.min) / piece.Size()};
                Cut(piece, pieceUv, inside);
            }
            Quad(sprite.texture, piece, pieceUv, ink);
        }
}

void DrawList::AddGlyph(Font& font, char32_t character, Vec2 pen, float size, const Color& color,
                        float outline) {
    AddGlyph(font, character, pen, size, color, color.a, outline);
}

void DrawList::AddGlyphOn(const Color& outline, Font& font, char32_t character, Vec2 pen, float size,
                          const Color& color) {
    // What is lacking from one colour to the other is added: light upon light.
    const Vec3 more = glm::max(Vec3(color.r, color.g, color.b) - Vec3(outline.r, outline.g, outline.b), 0.0f);
    // With an outline of 0.2 in each channel and a text of 1, 0.6 and 0.1, it adds 0.8, 0.4 and 0.
    // Only the glyph is drawn here; the outline has to be in the list already.
    AddGlyph(font, character, pen, size, Ink({more.r, more.g, more.b, color.a}, true), color.a, 0);
}

void DrawList::AddGlyph(Font& font, char32_t character, Vec2 pen, float size, const Ink& ink, float alpha,
                        float outline) {
    // Upright text lies on whole pixels, which keeps it sharp. The glyph comes in a few versions that
    // differ in how far it stands off to the right, so that letters keep their distances.
    float grid = Screen::PixelScale();
    Vec2 place = pen;
    float shift = 0;
    if (penUpright_) {
        // At a grid of 2 with a pen that changes nothing, x 10.3 becomes pixel 20.6: the glyph is
        // placed at pixel 20 and asked for with a shift of 0.6. Vertically it is simply rounded.
        Vec2 pixel = pen_(pen) * grid;
        pixel.y = std::round(pixel.y);
        shift = pixel.x - std::floor(pixel.x);
        pixel.x = std::floor(pixel.x);
        // Back to the units before the pen, because Quad applies the pen again.
        place = (pixel / grid - pen_.origin) / pen_.x.x;
    }
    const Font::Glyph& glyph = font.Find(character, size, outline, penScale_, shift);
    glyphVersion_ = Font::Version();
    if (!glyph.texture) return;
    Rect quad{glyph.place.min + place, glyph.place.max + place};
    // Coloured glyphs keep their own colours and take only the alpha of the text.
    Quad(glyph.texture, quad, glyph.uv, glyph.coloured ? Ink({1, 1, 1, alpha}) : ink);
}

float DrawList::AddText(Font& font, std::string_view text, Vec2 pen, float size, const Color& color,
                        float outline) {
    float start = pen.x;
    char32_t before = 0;
    while (!text.empty()) {
        // Takes the character off the front of `text`, on which the end of the loop depends.
        char32_t character = NextCharacter(text);
        pen.x += font.Kerning(before, character, size);
        AddGlyph(font, character, pen, size, color, outline);
        pen.x += font.Advance(character, size);
        before = character;
    }
    // The pen is a copy, so the caller's stays where it was; the width includes kerning and the
    // last advance.
    return pen.x - start;
}

// Adds no solid, even for an opaque picture; a caller who knows of a covered rectangle can tell it
// through AddSolid.
void DrawList::AddTriangles(const TextureRef& texture, std::span<const Corner> corners,
                            std::span<const uint16_t> indices) {
    if (!texture) return;
    placed_.clear();
    for (const Corner& corner : corners)
        placed_.push_back({Vec3(pen_(corner.place), 0), corner.uv, corner.color});
    mesh_.AddTriangles(texture, placed_, indices);
}
