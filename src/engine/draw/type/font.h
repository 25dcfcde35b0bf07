#pragma once

#include <cstdint>
#include <string_view>

#include "engine/draw/picture/texture.h"
#include "engine/draw/shapes.h"

// The next character of a UTF-8 text, which loses it; a damaged byte reads as U+FFFD.
char32_t NextCharacter(std::string_view& text);

// The game's type. Sizes, advances and places are layout pixels (720 to a screen's height), so a text
// takes the same room in every window; its glyphs are drawn at the size that the window needs.
// What the face lacks comes from the colour emoji font. A glyph that nobody has takes no room and is
// logged once.
class Font {
public:
    static Font& Bold();
    static Font& ExtraBold();

    float Advance(char32_t character, float size);
    // Added between two neighbours; mostly negative.
    float Kerning(char32_t left, char32_t right, float size);
    float LineHeight(float size) const;
    // From the baseline up to the top of the line, and down to its bottom (positive).
    float Ascent(float size) const;
    float Descent(float size) const;
    // Width of one line of text.
    float Width(std::string_view text, float size);

    // The picture of a glyph. `place` is relative to the pen on the baseline.
    struct Glyph {
        TextureRef texture;  // null: nothing to see (a space, a missing glyph)
        Rect place;
        Rect uv;
        bool coloured = false;  // an emoji: only the alpha of the text's colour applies
    };
    // `outline` widens the glyph on every side: draw it first, in the outline's colour.
    // `scale` says how much larger than its size the text is shown; `shift` (0 to 1) how far right of a
    // whole pixel its pen stands. The answer holds until the next call.
    const Glyph& Find(char32_t character, float size, float outline = 0, float scale = 1, float shift = 0);

    // Grows when the glyph pictures have moved: lists that hold glyphs must then be filled again.
    // (Happens when the window changes its size, or after very many different glyphs.)
    static uint32_t Version();

private:
    struct Face;
    explicit Font(Face& face) : face_(face) {}
    Face& face_;
};
