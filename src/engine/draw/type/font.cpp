/*
 * Turns characters into measures and into pictures on shared sheets. Font::Find asks the face
 * which file has the character, rounds the wanted size, outline and shift into a key, and has
 * FreeType draw the glyph only when that key is new. Measures come from unscaled font units, so
 * they do not depend on the window, while pictures are made in real pixels and scaled back on the
 * way out. Font::Version ties it together: when the screen changes or the sheets grow too many, it
 * drops them, and each face forgets its pictures at its next Find.
 */
#include "engine/draw/type/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/draw/screen.h"
#include "engine/draw/type/glyph_sheets.h"
#include "engine/log.h"

namespace {

constexpr const char* FOLDERS[] = {"fonts/", "/usr/share/fonts/truetype/nanum/",
                                   "/usr/share/fonts/truetype/noto/"};
// Find's key has 11 bits for four times the size; 250 makes that 1000, so a higher limit must stay
// below 512.
constexpr float LARGEST = 250;  // pixels; larger text is stretched
constexpr int SHIFTS = 4;
constexpr float SHIFTS_UP_TO = 40;  // pixels: in larger text nobody sees a quarter of one
// Of both kinds together; Version starts afresh once there are more.
constexpr int MOST_SHEETS = 12;

// Started at the first call and kept; the faces and strokers here are made from it.
FT_Library Library() {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

// A font file. Opened when first needed; a missing one has no characters.
class FontFile {
public:
    explicit FontFile(const char* name) {
        for (const char* folder : FOLDERS)
            if (FT_New_Face(Library(), (std::string(folder) + name).c_str(), 0, &face_) == 0) return;
        // Index and the line measures test for null, whatever the failed attempts left here.
        face_ = nullptr;
        Log::Warning("Font not found: ", name);
    }
    FT_Face Get() const { return face_; }
    // FreeType answers 0 for a character that a font lacks, so a missing file looks the same as a
    // font without it.
    FT_UInt Index(char32_t character) const { return face_ ? FT_Get_Char_Index(face_, character) : 0; }

private:
    FT_Face face_ = nullptr;
};

// One for all faces. LookUp names it in its list for each visible character, so it is opened at
// the first of them, even if that is a plain letter.
FontFile& Emoji() {
    static FontFile file("NotoColorEmoji.ttf");
    return file;
}

// What joins or varies its neighbours and is never seen itself.
bool IsInvisible(char32_t c) {
    // Joiners, variation selectors and skin tones are among these, and each character is drawn by
    // itself: a thumb followed by a skin tone shows as the plain thumb, and joined emoji show as
    // their separate parts.
    return c < 0x20 || (c >= 0x7F && c < 0xA0) || c == 0xAD || (c >= 0x200B && c <= 0x200F) ||
           (c >= 0x2028 && c <= 0x202E) || (c >= 0x2060 && c <= 0x206F) || (c >= 0xFE00 && c <= 0xFE0F) ||
           c == 0xFEFF || (c >= 0x1F3FB && c <= 0x1F3FF) || c >= 0xE0000;
}

GlyphSheets shades(Texture::Format::Shade);
GlyphSheets colours(Texture::Format::Colour);
uint32_t sheetVersion = 1;
// Screen::Version starts at 1, so the first call of Font::Version counts as a change.
uint32_t screenVersion = 0;

}  // namespace

// Takes the length from the first byte, gathers six bits from each byte after it and then judges
// the result: C3 A9 gives 3 << 6 | 0x29, which is U+00E9. The text must not be empty, as at least
// one byte is removed. Past the end `byte` gives 0, which is no continuation byte, so a character
// that is cut off reads as damaged.
char32_t NextCharacter(std::string_view& text) {
    auto byte = [&](size_t i) { return i < text.size() ? static_cast<uint8_t>(text[i]) : 0; };
    const uint8_t first = byte(0);
    // 0 marks a byte that cannot begin a character: a continuation byte, C0 and C1, which could
    // only start overlong forms, and F5 upwards, which would pass U+10FFFF.
    const size_t length = first < 0x80   ? 1
                          : first < 0xC2 ? 0
                          : first < 0xE0 ? 2
                          : first < 0xF0 ? 3
                          : first < 0xF5 ? 4
                                         : 0;
    char32_t character = length == 1   ? first
                         : length == 2 ? first & 0x1F
                         : length == 3 ? first & 0x0F
                                       : first & 0x07;
    bool sound = length > 0;
    for (size_t i = 1; i < length; ++i) {
        sound &= (byte(i) & 0xC0) == 0x80;
        character = character << 6 | (byte(i) & 0x3F);
    }
    // By length: what is smaller should have been written with fewer bytes. E0 80 AF would come
    // out as 0x2F, below 0x800, and is refused.
    constexpr char32_t SMALLEST[] = {0, 0, 0x80, 0x800, 0x10000};
    sound = sound && character >= SMALLEST[length] && character <= 0x10FFFF &&
            (character < 0xD800 || character > 0xDFFF);
    // Only one byte goes when it is damaged, so that a good character right behind survives: C3 41
    // reads as U+FFFD and then 'A'.
    text.remove_prefix(sound ? length : 1);
    return sound ? character : 0xFFFD;
}

// `characters` does not depend on size and is kept for good; `glyphs` points into the sheets and
// holds only as long as `version` equals Font::Version.
struct Font::Face {
    Face(const char* own, const char* spare) : own(own), spare(spare) {}

    struct Character {
        // Null when there is nothing to draw; the advance is then 0.
        const FontFile* file = nullptr;
        FT_UInt index = 0;
        float advance = 0;  // of size 1
        bool isStop = false;
    };
    // Failures are kept too, so LookUp logs a missing character once per face. The reference stays
    // good while more characters are added, as an unordered_map does not move its elements;
    // Kerning holds two at once.
    const Character& Find(char32_t character) {
        auto [place, isNew] = characters.try_emplace(character);
        if (isNew) place->second = LookUp(character);
        return place->second;
    }
    Character LookUp(char32_t character) {
        if (IsInvisible(character)) return {};
        for (const FontFile* file : std::initializer_list<const FontFile*>{&own, &spare, &Emoji()}) {
            FT_UInt index = file->Index(character);
            if (!index) continue;
            FT_Face face = file->Get();
            if (FT_IS_SCALABLE(face)) {
                // Unscaled, the advance is in font units: 600 of 1000 to the em gives 0.6, or 12
                // layout pixels at size 20.
                if (FT_Load_Glyph(face, index, FT_LOAD_NO_SCALE)) continue;
                return {file, index, float(face->glyph->advance.x) / float(face->units_per_EM),
                        character == '.'};
            }
            // A font of fixed pictures: made as wide as the picture, a little larger than the letters.
            FT_Select_Size(face, 0);
            // A picture 136 wide and 128 high advances by 1.1 * 136 / 128, about 1.17 of the
            // type's size.
            return {
                file, index,
                EMOJI_SIZE * float(face->available_sizes[0].width) / float(face->available_sizes[0].height)};
        }
        Log::Warning("No glyph for character ", static_cast<uint32_t>(character));
        return {};
    }

    // The character must have a file; Font::Find turns away those without one.
    Glyph Draw(const Character& character, float pixels, float outline, int shift) {
        return FT_IS_SCALABLE(character.file->Get()) ? DrawShape(character, pixels, outline, shift)
                                                     : DrawPicture(character, pixels);
    }
    Glyph DrawShape(const Character& character, float pixels, float outline, int shift) {
        FT_Face face = character.file->Get();
        // FreeType counts in 64ths of a point, and at 72 dots per inch a point is a pixel: 20.25
        // pixels are 1296.
        FT_Set_Char_Size(face, 0, std::lround(pixels * 64), 72, 72);
        FT_Glyph shape = nullptr;
        if (FT_Load_Glyph(face, character.index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT) ||
            FT_Get_Glyph(face->glyph, &shape))
            return {};
        // These fonts let full stops hang below the line, where small ones look like commas.
        const FT_Glyph_Metrics& metrics = face->glyph->metrics;
        // How far the stop reaches below the baseline, in 64ths of a pixel: 128 high with its top
        // at 96 is lifted by 32, half a pixel.
        const FT_Pos lift = character.isStop ? metrics.height - metrics.horiBearingY : 0;
        if (outline > 0) {
            FT_Stroker stroker = nullptr;
            FT_Stroker_New(Library(), &stroker);
            FT_Stroker_Set(stroker, std::lround(outline * 64), FT_STROKER_LINECAP_ROUND,
                           FT_STROKER_LINEJOIN_ROUND, 0);
            // Takes the outer border alone, which fills to a widened letter, and frees the shape
            // that it replaces.
            FT_Glyph_StrokeBorder(&shape, stroker, false, true);
            FT_Stroker_Done(stroker);
        }
        // In 64ths of a pixel: step 3 of 4 gives 48, three quarters of a pixel to the right.
        FT_Vector offset{shift * 64 / SHIFTS, lift};
        Glyph glyph;
        // On success the bitmap takes the place of the outline, which is freed; on failure `shape`
        // is still the outline. Either way one FT_Done_Glyph remains to be called.
        if (FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, &offset, true) == 0) {
            auto* picture = reinterpret_cast<FT_BitmapGlyph>(shape);
            const FT_Bitmap& bitmap = picture->bitmap;
            // FreeType's rows may be longer than the picture is wide, but the sheet wants them
            // without gaps. A space has no pixels, and Add then gives a null texture.
            std::vector<uint8_t> packed(size_t(bitmap.width) * bitmap.rows);
            for (unsigned row = 0; row < bitmap.rows; ++row)
                std::copy_n(bitmap.buffer + ptrdiff_t(row) * bitmap.pitch, bitmap.width,
                            &packed[size_t(row) * bitmap.width]);
            auto place = shades.Add(int(bitmap.width), int(bitmap.rows), packed.data());
            glyph.texture = place.texture;
            glyph.uv = place.uv;
            // `top` counts upwards from the baseline to the first row: left 1, top 14 and 10 x 16
            // pixels reach from (1, -2) to (11, 14).
            glyph.place = {{picture->left, picture->top - int(bitmap.rows)},
                           {picture->left + int(bitmap.width), picture->top}};
        }
        FT_Done_Glyph(shape);
        return glyph;
    }
    // Reduces the font's fixed picture to the wanted size; outline and shift have no effect on it.
    Glyph DrawPicture(const Character& character, float pixels) {
        FT_Face face = character.file->Get();
        FT_Select_Size(face, 0);
        // The loops below read four bytes per pixel, so another pixel format must not get through.
        if (FT_Load_Glyph(face, character.index, FT_LOAD_COLOR) ||
            face->glyph->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA)
            return {};
        const FT_Bitmap& bitmap = face->glyph->bitmap;
        // For 32 pixels and a picture 128 high this is 1.1 * 32 / 128 = 0.275, so 136 columns
        // become 37.
        const float scale = EMOJI_SIZE * pixels / float(face->available_sizes[0].height);
        const int width = std::max(1, int(std::lround(bitmap.width * scale)));
        const int height = std::max(1, int(std::lround(bitmap.rows * scale)));
        std::vector<uint8_t> smaller(size_t(width) * height * 4);
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                // The mean of all pixels that this one covers.
                const unsigned left = x * bitmap.width / width,
                               right = std::max(left + 1, (x + 1) * bitmap.width / width);
                // From 136 columns to 37, pixel 1 covers columns 3 to 6 and pixel 2 starts at 7,
                // so none is left out or counted twice. When enlarging, the + 1 keeps at least one
                // row and column, and `count` above 0.
                const unsigned top = y * bitmap.rows / height,
                               bottom = std::max(top + 1, (y + 1) * bitmap.rows / height);
                unsigned sum[4] = {};
                for (unsigned row = top; row < bottom; ++row)
                    for (unsigned column = left; column < right; ++column)
                        for (int part = 0; part < 4; ++part)
                            sum[part] += bitmap.buffer[ptrdiff_t(row) * bitmap.pitch + column * 4 + part];
                const unsigned count = (right - left) * (bottom - top);
                uint8_t* pixel = &smaller[4 * (size_t(y) * width + x)];
                // From FreeType's blue, green, red, alpha to red, green, blue, alpha. The colours
                // are already multiplied by alpha, so a plain mean is right at see-through edges.
                for (int part = 0; part < 4; ++part)
                    pixel[part == 3 ? 3 : 2 - part] = uint8_t(sum[part] / count);
            }
        auto place = colours.Add(width, height, smaller.data());
        const int low = int(std::lround(-EMOJI_DROP * pixels));
        return {place.texture, {{0, low}, {width, low + height}}, place.uv, true};
    }

    // Height of an emoji for a type size of 1. LookUp and DrawPicture must share it, or the
    // advance would no longer fit the picture.
    static constexpr float EMOJI_SIZE = 1.1f;
    static constexpr float EMOJI_DROP = 0.2f;  // below the baseline

    FontFile own;
    FontFile spare;
    std::unordered_map<char32_t, Character> characters;
    std::unordered_map<uint64_t, Glyph> glyphs;
    uint32_t version = 0;
};

// The face is made first, because the font keeps a reference to it.
Font& Font::Bold() {
    static Face face("NanumSquareRoundB.ttf", "NanumGothicBold.ttf");
    static Font font(face);
    return font;
}

Font& Font::ExtraBold() {
    static Face face("NanumSquareRoundEB.ttf", "NanumGothicExtraBold.ttf");
    static Font font(face);
    return font;
}

float Font::Advance(char32_t character, float size) {
    return face_.Find(character).advance * size;
}

float Font::Kerning(char32_t left, char32_t right, float size) {
    // Only Latin letters have pairs in these fonts.
    if (left <= ' ' || right <= ' ' || left >= 0x250 || right >= 0x250) return 0;
    const Face::Character& before = face_.Find(left);
    const Face::Character& after = face_.Find(right);
    FT_Vector move{};
    // A kerning table knows only the glyph numbers of its own file, so a pair from two files gets
    // nothing.
    if (!before.file || before.file != after.file || !FT_HAS_KERNING(before.file->Get())) return 0;
    FT_Get_Kerning(before.file->Get(), before.index, after.index, FT_KERNING_UNSCALED, &move);
    return float(move.x) / float(before.file->Get()->units_per_EM) * size;
}

// Without its own file a face has ascent `size` and descent 0, so a line is still as high as its
// type.
float Font::Ascent(float size) const {
    FT_Face face = face_.own.Get();
    return face ? size * float(face->ascender) / float(face->units_per_EM) : size;
}

float Font::Descent(float size) const {
    FT_Face face = face_.own.Get();
    // FreeType gives the descender as negative below the baseline.
    return face ? size * float(-face->descender) / float(face->units_per_EM) : 0;
}

float Font::LineHeight(float size) const {
    return Ascent(size) + Descent(size);
}

float Font::Width(std::string_view text, float size) {
    float width = 0;
    // Kerning gives 0 for anything up to a space, so this 0 means no neighbour yet.
    char32_t before = 0;
    while (!text.empty()) {
        char32_t character = NextCharacter(text);
        width += Kerning(before, character, size) + Advance(character, size);
        before = character;
    }
    return width;
}

// Asking can itself drop the sheets. A dropped texture lives on while a list still holds its
// TextureRef, but new glyphs go elsewhere.
uint32_t Font::Version() {
    if (screenVersion != Screen::Version() || shades.SheetCount() + colours.SheetCount() > MOST_SHEETS) {
        screenVersion = Screen::Version();
        shades.Clear();
        colours.Clear();
        ++sheetVersion;
    }
    return sheetVersion;
}

const Font::Glyph& Font::Find(char32_t character, float size, float outline, float scale, float shift) {
    static const Glyph NONE;
    const Face::Character& found = face_.Find(character);
    if (!found.file || size <= 0 || scale <= 0) return NONE;
    // Must come before the search below, which would otherwise find places in sheets that were
    // dropped.
    if (face_.version != Version()) {
        face_.version = Version();
        face_.glyphs.clear();
    }
    // Sizes are told apart in quarters of a pixel.
    const float wanted = size * scale * Screen::PixelScale();
    // Size 15.1 on a screen 1080 high wants 22.65 pixels and gets 22.75. Rounding lets nearly
    // equal sizes share a picture.
    const float pixels = std::clamp(std::round(wanted * 4) / 4, 1.0f, LARGEST);
    // At least a quarter, because a thin outline rounded to 0 would be drawn as none.
    const float border =
        outline > 0 ? std::max(0.25f, std::round(outline * scale * Screen::PixelScale() * 4) / 4) : 0;
    // A shift of 0.6 gives step 2, half a pixel; a shift of 1 would give 4 and is held at 3.
    const int step = pixels <= SHIFTS_UP_TO ? std::clamp(int(shift * SHIFTS), 0, SHIFTS - 1) : 0;
    // The character has bits 0 to 20, enough for U+10FFFF, four times the size 21 to 31, four
    // times the border 32 to 47, and the step those from 48. Both measures are whole quarters, so
    // nothing is lost in the conversion.
    const uint64_t key =
        uint64_t(character) | uint64_t(pixels * 4) << 21 | uint64_t(border * 4) << 32 | uint64_t(step) << 48;
    auto [drawn, isNew] = face_.glyphs.try_emplace(key);
    // A glyph that fails to draw stays as an empty entry and is not tried again until the version
    // changes.
    if (isNew) drawn->second = face_.Draw(found, pixels, border, step);
    // From pixels to the text's own measure, which differs between texts that share a picture.
    static Glyph glyph;
    // A copy, as the kept glyph must stay in pixels for the next size that uses it.
    glyph = drawn->second;
    // Also undoes `scale`, the rounding and the limit: size 400 at 1080 wants 600 pixels, gets
    // 250, and each of them then spans 1.6 layout pixels.
    const float back = size / pixels;
    glyph.place = {glyph.place.min * back, glyph.place.max * back};
    return glyph;
}
