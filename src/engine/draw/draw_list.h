#pragma once

#include <optional>
#include <span>
#include <string_view>

#include "engine/draw/mesh.h"
#include "engine/draw/picture/atlas.h"
#include "engine/draw/shapes.h"
#include "engine/draw/type/font.h"
#include "engine/draw/veil.h"

// What a panel shows. It is filled when something in it changed; otherwise the driver still has it, and
// moving, fading, clipping or hiding the whole list costs next to nothing.
//
//     list.Clear();
//     list.SetPen(Affine::Of(placeOfTheWidgetInThePanel));
//     list.AddSprite(*sprite, Rect::Around({0, 0}, sprite->size), color);
//     list.AddText(Font::Bold(), "Hello", {-40, 0}, 20, white);
//
// Later additions lie on top of earlier ones. A list shows itself on the screen while it is shown.
class DrawList {
public:
    DrawList();
    ~DrawList();
    DrawList(const DrawList&) = delete;
    DrawList& operator=(const DrawList&) = delete;

    // Contents, in layout pixels.
    void Clear();
    bool IsEmpty() const { return mesh_.IsEmpty(); }
    // Moves everything that is added from now on.
    void SetPen(const Affine& pen);
    void AddRect(const Rect& place, const Color& color);
    void AddPicture(const TextureRef& texture, const Rect& place, const Color& color,
                    const Rect& uv = {{0, 1}, {1, 0}});
    // Stretched to `place`; only the part of it that lies in `part` (0 to 1 both ways) is drawn.
    void AddSprite(const SpriteArt& sprite, const Rect& place, const Color& color,
                   const Rect& part = {{0, 0}, {1, 1}});
    // The same as a nine-slice: its edges keep their width.
    void AddSliced(const SpriteArt& sprite, const Rect& place, const Color& color,
                   const Rect& part = {{0, 0}, {1, 1}});
    // One glyph with its pen at `pen`; the caller advances. See Font::Find for `outline`.
    void AddGlyph(Font& font, char32_t character, Vec2 pen, float size, const Color& color,
                  float outline = 0);
    // The same over its own outline, which is darker: however faint both are, no outline shines through.
    void AddGlyphOn(const Color& outline, Font& font, char32_t character, Vec2 pen, float size,
                    const Color& color);
    // One line of text without mark-up from `pen` on; answers its width.
    float AddText(Font& font, std::string_view text, Vec2 pen, float size, const Color& color,
                  float outline = 0);
    // Any triangles: three indices each, uv from 0 to 1 and growing downwards.
    struct Corner {
        Vec2 place;
        Vec2 uv;
        Color color;
    };
    void AddTriangles(const TextureRef& texture, std::span<const Corner> corners,
                      std::span<const uint16_t> indices);
    // Nothing shines through what was added there with this picture: what lies below is not painted. Pictures
    // and shapes that are opaque themselves need not be told, and small places make no difference.
    void AddSolid(const TextureRef& picture, const Rect& place, const Ink& ink) {
        AddSolid(picture, place, ink, 0);
    }
    // A sheet of that colour between this list and all that lies below it, over the whole screen.
    void AddVeil(const Color& color) { veil_ = color; }
    // For what paints itself.
    Mesh& Contents() { return mesh_; }
    // False when glyph pictures have moved since it was filled: fill it again.
    bool IsFresh() const { return glyphVersion_ == 0 || glyphVersion_ == Font::Version(); }

    // How the whole list stands on the screen. None of this refills anything.
    void SetShown(bool shown) { shown_ = shown; }
    // Higher ones lie on top; of equal ones that with the higher place, then the later one.
    void SetDepth(int depth, int place = 0);
    void SetMatrix(const Mat4& matrix) { matrix_ = matrix; }  // the world matrix of the panel's object
    void SetAlpha(float alpha) { alpha_ = alpha; }
    // Only what lies in this rectangle is drawn. World units of the 2D screen: its height is 2.
    void SetClip(const std::optional<Rect>& clip) { clip_ = clip; }
    // World units, like the clip.
    void SetFade(const SoftEdges& fade) { fade_ = fade; }
    // Cameras that see this layer show it.
    void SetLayer(int layer) { layer_ = layer; }
    // Stands in the 3D world instead of on the flat screen.
    void SetInWorld(bool inWorld) { inWorld_ = inWorld; }
    bool IsShown() const { return shown_; }
    int Depth() const { return depth_; }
    int PlaceInDepth() const { return place_; }
    const Mat4& Matrix() const { return matrix_; }
    float Alpha() const { return alpha_; }
    const std::optional<Rect>& Clip() const { return clip_; }
    const SoftEdges& Fade() const { return fade_; }

    // All lists there are, in order of depth.
    static std::span<DrawList* const> All();

private:
    friend class Renderer;
    void AddSolid(const TextureRef& picture, const Rect& place, const Ink& ink, uint32_t from);
    void Quad(const TextureRef& texture, const Rect& place, const Rect& uv, const Ink& ink);
    void AddGlyph(Font& font, char32_t character, Vec2 pen, float size, const Ink& ink, float alpha,
                  float outline);

    Mesh mesh_;
    std::vector<Mesh::Corner> placed_;  // kept for its memory
    struct Solid {
        Rect place;
        const Texture* picture;
        uint32_t from;  // what comes before this index of the mesh lies below it
    };
    std::vector<Solid> solids_;
    Color veil_{0, 0, 0, 0};
    Affine pen_;
    float penScale_ = 1;
    bool penUpright_ = true;
    Mat4 matrix_{1};
    Mat4 drawnMatrix_{0};
    size_t solidsAbove_ = 0;  // of other lists, when the renderer last looked
    std::optional<Rect> clip_;
    SoftEdges fade_;
    float alpha_ = 1;
    int depth_ = 0;
    int place_ = 0;
    uint64_t number_;
    int layer_ = 0;
    bool shown_ = true;
    bool inWorld_ = false;
    uint32_t glyphVersion_ = 0;
};
