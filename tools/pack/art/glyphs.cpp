/*
 * Turns a line of text into one outline. HarfBuzz chooses and spaces the glyphs, FreeType loads
 * each one and breaks it into moves, lines and curves, and the callbacks of TextPen collect these,
 * shifted to the glyph's place in the line. One Face is shared by all calls, with a lock held for
 * the whole text.
 */
#include "tools/pack/art/glyphs.h"

#include <hb-ft.h>

#include <memory>
#include <mutex>
#include <stdexcept>

#include FT_OUTLINE_H

namespace {

constexpr char TEXT_FONT[] = "/usr/share/fonts/truetype/nanum/NanumSquareRoundB.ttf";
constexpr int TEXT_SIZE = 100;

// A font that several threads may use in turn.
class Face {
public:
    Face(const char* path, int size) {
        if (FT_Init_FreeType(&library_) || FT_New_Face(library_, path, 0, &face_))
            throw std::runtime_error(std::string("the font ") + path + " is missing");
        // Must come before the shaper is made, which takes its scale from the size set on the
        // face.
        FT_Set_Pixel_Sizes(face_, 0, size);
        shaper_ = hb_ft_font_create(face_, nullptr);
    }
    ~Face() {
        // In this order, because the shaper uses the face and the face belongs to the library.
        hb_font_destroy(shaper_);
        FT_Done_Face(face_);
        FT_Done_FreeType(library_);
    }
    Face(const Face&) = delete;
    Face& operator=(const Face&) = delete;

    // Calls `work(glyph, pen)` for each glyph of a text, `pen` in 64ths of a pixel.
    template <class F>
    void ForEach(std::string_view text, int flags, F work) {
        // The face has a single glyph slot that each load overwrites, so `work` runs under the
        // lock too. It may not call ForEach on the same Face, which would wait for itself.
        std::lock_guard lock(mutex_);
        std::unique_ptr<hb_buffer_t, decltype(&hb_buffer_destroy)> buffer(hb_buffer_create(),
                                                                          hb_buffer_destroy);
        hb_buffer_add_utf8(buffer.get(), text.data(), int(text.size()), 0, int(text.size()));
        hb_buffer_guess_segment_properties(buffer.get());
        hb_shape(shaper_, buffer.get(), nullptr, 0);
        unsigned count = 0;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer.get(), &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer.get(), nullptr);
        int pen = 0;
        for (unsigned i = 0; i < count; ++i) {
            // After shaping, `codepoint` is the glyph's index in the font, and 0 stands for a
            // missing character.
            if (infos[i].codepoint == 0 || FT_Load_Glyph(face_, infos[i].codepoint, flags))
                throw std::runtime_error("the font has no picture for \"" + std::string(text) + "\"");
            work(face_->glyph, pen);
            pen += places[i].x_advance;
        }
    }

private:
    std::mutex mutex_;
    FT_Library library_ = nullptr;
    FT_Face face_ = nullptr;
    hb_font_t* shaper_ = nullptr;
};

// Fonts count upwards from the baseline, the art downwards from the top, so the baseline lies at
// 100. A point at (640, 4480) with the pen at 1280 becomes (30, 30).
Vec2 Point(const FT_Vector* at, float pen) {
    return {(at->x + pen) / 64.0f, TEXT_SIZE - at->y / 64.0f};
}

struct TextPen {
    ArtOutline outline;
    float x = 0;

    // FreeType hands `user` back untouched. The callbacks return 0 to go on; anything else would
    // end the glyph.
    static TextPen& Of(void* user) { return *static_cast<TextPen*>(user); }
    static int Move(const FT_Vector* to, void* user) {
        // Each contour begins with a move, so the other callbacks always find a last line with a
        // point in it.
        Of(user).outline.lines.push_back({{Point(to, Of(user).x)}, true});
        return 0;
    }
    static int Line(const FT_Vector* to, void* user) {
        Of(user).outline.lines.back().points.push_back(Point(to, Of(user).x));
        return 0;
    }
    static int Conic(const FT_Vector* control, const FT_Vector* to, void* user) {
        TextPen& pen = Of(user);
        const Vec2 start = pen.outline.lines.back().points.back(), middle = Point(control, pen.x),
                   end = Point(to, pen.x);
        // Raises a quadratic curve to the same cubic one: from (0, 0) over (30, 60) to (60, 0),
        // the controls become (20, 40) and (40, 40).
        pen.outline.AddCurve(glm::mix(start, middle, 2 / 3.0f), glm::mix(end, middle, 2 / 3.0f), end);
        return 0;
    }
    static int Cubic(const FT_Vector* first, const FT_Vector* second, const FT_Vector* to, void* user) {
        TextPen& pen = Of(user);
        pen.outline.AddCurve(Point(first, pen.x), Point(second, pen.x), Point(to, pen.x));
        return 0;
    }
};

}  // namespace

ArtOutline TextOutline(std::string_view text) {
    static Face face(TEXT_FONT, TEXT_SIZE);
    TextPen pen;
    const FT_Outline_Funcs funcs = {TextPen::Move, TextPen::Line, TextPen::Conic, TextPen::Cubic, 0, 0};
    // Without bitmaps the slot holds an outline to take apart; without hinting its shape is not
    // bent to the pixel grid.
    face.ForEach(text, FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING, [&](FT_GlyphSlot glyph, int x) {
        pen.x = float(x);
        FT_Outline_Decompose(&glyph->outline, &funcs, &pen);
    });
    // Spaces have glyphs but no contours, so a text of nothing else ends here.
    if (pen.outline.lines.empty()) throw std::runtime_error("a text without anything to see");
    // A member of a local object is not moved by itself; without this the outline would be copied.
    return std::move(pen.outline);
}
