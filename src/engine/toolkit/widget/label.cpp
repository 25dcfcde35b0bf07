/*
 * Lays out a text and draws it letter by letter. ShapeOf turns a text and a largest font size into
 * lines, by the rules of the overflow; GetShape keeps the result for the label's own text until
 * Reshape drops it. Sizes, places and Draw all read that kept shape, so every setter that alters
 * the layout has to go through Reshape. Sizes are in layout pixels, and the smallest font size
 * depends on the scale of a Fit or Room above.
 */
#include "engine/toolkit/widget/label.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/draw_list.h"
#include "engine/draw/type/font.h"
#include "engine/palette.h"
#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/text/text_layout.h"
#include "engine/toolkit/widget/anchor.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/one_size.h"

COMPONENT(Label)

// A text as it is shown, in layout pixels.
struct Label::Shape {
    TextLayout layout;
    float fontSize = 0;
};

namespace {

// Binds one font and size, so that TextLayout can measure letters without knowing fonts. It only
// refers to the font, which has to outlive it.
class FontWidths : public LetterWidths {
public:
    FontWidths(Font& font, float size) : font_(font), size_(size) {}
    float Advance(char32_t character) override { return font_.Advance(character, size_); }
    float Kerning(char32_t left, char32_t right) override { return font_.Kerning(left, right, size_); }

private:
    Font& font_;
    float size_;
};

constexpr float LOWEST = 3;     // pixels from a text to its shadow
constexpr float SMALLEST = 18;  // no text on the screen is smaller; one that would have to be is cut

// True if no channel of the text is darker than the outline's by 0.1 or more: 0.2 on 0.25 still
// counts as lighter.
bool IsLighter(const Color& text, const Color& outline) {
    constexpr float NEARLY = 0.1f;
    return std::min({text.r - outline.r, text.g - outline.g, text.b - outline.b}) > -NEARLY;
}

LineRules RulesOf(Font& font, float size) {
    LineRules rules;
    rules.lineHeight = font.LineHeight(size);
    rules.ascent = font.Ascent(size);
    return rules;
}

}  // namespace

// Defined here because the header only declares Shape, and the unique_ptr needs the whole type to
// delete it.
Label::Label() = default;
Label::~Label() = default;

void Label::Created() {
    if (auto* column = Owner().GetAbove<OneSize>()) TellSizeTo(*column);
}

float Label::SizeOf(Type type) {
    // Indexed by Type, so the order must be that of the enum.
    static constexpr float SIZES[] = {28, 24, 22, 20, 18, 44, 38, 44};
    return SIZES[static_cast<size_t>(type)];
}

float Label::SmallestSize() const {
    // At scale 0.75 the least is 18 / 0.75 = 24 layout pixels, which show as 18. The nearest Fit
    // goes before a Room, as its scale already stands for the whole.
    if (const auto* fit = Owner().GetAbove<Fit>()) return SMALLEST / fit->Scale();
    const auto* room = Owner().GetAbove<Room>();
    return SMALLEST / (room ? room->Scale() : 1);
}

float Label::FontSize() const {
    return std::max(SizeOf(type), SmallestSize());
}

Font& Label::GetFont() const {
    const bool isPlain = type == Type::Body || type == Type::Note || type == Type::Small;
    return bold || !isPlain ? Font::ExtraBold() : Font::Bold();
}

// Changes nothing in the label, so it also serves to measure other texts and to find the size
// without the limit of a column.
Label::Shape Label::ShapeOf(std::string_view marked, float largest) const {
    const float least = SmallestSize(), normal = std::max(SizeOf(type), least);
    auto shape = [&](float size, float room, bool cut) {
        FontWidths widths(GetFont(), size);
        LineRules rules = RulesOf(GetFont(), size);
        rules.width = room;
        rules.cut = cut;
        rules.wholeWords = overflow == Overflow::Wrap;
        rules.maxLines = maxLines;
        rules.gap = lineSpacing;
        return Shape{TextLayout(markup ? ReadMarkup(marked) : ReadPlain(marked), widths, rules), size};
    };
    // Grow and Shrink are first laid out without a limit; Shrink needs that free width to work out
    // its size.
    const bool bounded = overflow != Overflow::Grow && overflow != Overflow::Shrink;
    Shape shaped = shape(std::clamp(largest, least, normal), bounded ? width : LineRules::ANY_WIDTH,
                         overflow == Overflow::Clip);
    if (overflow == Overflow::Shrink && shaped.layout.size.x > width) {
        // The width grows about evenly with the font size: 250 pixels at size 28 with room for 200
        // give 22.4. Below the least size the text is laid out at the least and cut instead.
        const float fitting = shaped.fontSize * width / shaped.layout.size.x;
        return fitting < least ? shape(least, width, true) : shape(fitting, LineRules::ANY_WIDTH, false);
    }
    if (overflow != Overflow::Wrap) return shaped;
    // Word breaks do not scale evenly, so the size goes down a pixel at a time until nothing is
    // cut or the least size is reached.
    while (shaped.layout.isCut && shaped.fontSize > least)
        shaped = shape(std::max(shaped.fontSize - 1, least), width, false);
    if (AlignedShare() == 0.5f && !shaped.layout.isCut) {
        // Lines of about the same length.
        const size_t lines = shaped.layout.lineWidths.size();
        // Halves the range between half and full width five times, looking for the narrowest room
        // that keeps the number of lines. For a width of 400 it tries 300, then 250 or 350, and
        // ends within about 6 pixels. Only a layout that fits replaces the last one.
        float narrow = width / 2, wide = width;
        for (int i = 0; i < 5 && lines > 1; ++i) {
            const float room = (narrow + wide) / 2;
            Shape even = shape(shaped.fontSize, room, false);
            const bool fits = even.layout.lineWidths.size() == lines && !even.layout.isCut;
            (fits ? wide : narrow) = room;
            if (fits) shaped = std::move(even);
        }
    }
    return shaped;
}

const Label::Shape& Label::GetShape() const {
    if (!shape_) shape_ = std::make_unique<Shape>(ShapeOf(text, largest_));
    return *shape_;
}

float Label::FittingSize() const {
    // Starts from the full font size, not from `largest_`; otherwise a limit once set by a column
    // would look like the label's own need and could never rise again.
    if (fitting_ == 0) fitting_ = ShapeOf(text, FontSize()).fontSize;
    return fitting_;
}

void Label::SetLargestSize(float size) {
    if (largest_ == size) return;
    largest_ = size;
    // Reshape forgets the fitting size, but that does not depend on the limit, so it is put back
    // instead of being worked out again.
    const float fitting = fitting_;
    Reshape();
    fitting_ = fitting;
}

void Label::Reshape() {
    // Both kept values go before anyone is told, so that whoever asks for the size in answer gets
    // the new one.
    shape_ = nullptr;
    fitting_ = 0;
    Changed();
    SizeChanged();
    // A row of texts gives each the room that it takes now.
    const Object* parent = Owner().Parent();
    if (auto* row = parent ? parent->Get<Table>() : nullptr) row->Reposition();
}

void Label::ReshapeBelow(const Object& room) {
    for (Label* label : room.GetAllBelow<Label>(true)) label->Reshape();
}

Vec2 Label::WholeSize(std::string_view marked) const {
    FontWidths widths(GetFont(), FontSize());
    return TextLayout(markup ? ReadMarkup(marked) : ReadPlain(marked), widths, RulesOf(GetFont(), FontSize()))
        .size;
}

Vec2 Label::Measure(std::string_view marked) const {
    // Who cuts a text decides what part of it is shown.
    return overflow == Overflow::Clip ? WholeSize(marked) : ShapeOf(marked, largest_).layout.size;
}

float Label::WholeWidth() const {
    return WholeSize(text).x;
}

void Label::SetText(std::string text) {
    if (this->text == text) return;
    this->text = std::move(text);
    Reshape();
}

Vec2 Label::Size() const {
    Vec2 size = GetShape().layout.size;
    // Lines that wrap or break keep the given width, even if the longest is shorter; only the
    // height follows the text.
    return overflow == Overflow::Wrap || overflow == Overflow::Break ? Vec2(width, size.y) : size;
}

void Label::SetSize(Vec2 size) {
    // Compared with the given size, not with Size(), which is that of the text.
    if (size == Vec2(width, height)) return;
    Widget::SetSize(size);
    Reshape();
}

void Label::SetType(Type type) {
    this->type = type;
    Reshape();
}

void Label::SetOverflow(Overflow overflow) {
    if (this->overflow == overflow) return;
    this->overflow = overflow;
    Reshape();
}

void Label::SetMaxLines(int lines) {
    if (maxLines == lines) return;
    maxLines = lines;
    Reshape();
}

void Label::SetMarkup(bool markup) {
    if (this->markup == markup) return;
    this->markup = markup;
    Reshape();
}

void Label::SetVisibleCharacters(int count) {
    if (visible_ == count) return;
    // No Reshape: the layout stays that of the whole text, so letters do not move while it is
    // typed out.
    visible_ = count;
    Changed();
}

int Label::CharacterCount() const {
    return static_cast<int>(GetShape().layout.text.letters.size());
}

Rect Label::TextRect() const {
    const Rect room = LocalRect();
    const float longest = GetShape().layout.size.x, start = LineStart(longest);
    return {{start, room.min.y}, {start + longest, room.max.y}};
}

// 0 is left, 0.5 the middle and 1 right. Left, Center and Right are 1, 2 and 3 in the enum, hence
// less 1 and halved.
float Label::AlignedShare() const {
    return align == Align::Auto ? PivotPoint(GetPivot()).x + 0.5f
                                : static_cast<float>(static_cast<int>(align) - 1) / 2;
}

float Label::LineStart(float lineWidth) const {
    const Rect rect = LocalRect();
    // In a rectangle from -100 to 100 a line of 120 leaves 80 free; aligned right it starts at
    // -20, centred at -60.
    return rect.min.x + (rect.Size().x - lineWidth) * AlignedShare();
}

// Paints the same letters in several passes, from back to front: shadow and outline first, the
// text itself last. Each pass stops at the same number of visible letters.
void Label::Draw(DrawList& list, const Color& shown) {
    const Shape& shape = GetShape();
    const std::vector<Letter>& letters = shape.layout.text.letters;
    const size_t count =
        visible_ < 0 ? letters.size() : std::min(letters.size(), static_cast<size_t>(visible_));
    const float top = LocalRect().max.y;
    const bool onDark = shown.r + shown.g + shown.b > 1.5f;  // who writes light writes on dark
    // With a colour given, all letters take it, for effects; with null each has its own colour
    // from the mark-up, or else `shown`.
    auto write = [&](Vec2 offset, float outline, const Color* color) {
        uint16_t line = 0;
        float start = count ? LineStart(shape.layout.lineWidths[0]) : 0;
        for (size_t i = 0; i < count; ++i) {
            const Letter& letter = letters[i];
            // Blanks draw nothing, though they count as letters for the number that is visible.
            if (letter.character <= ' ') continue;
            if (letter.line != line) start = LineStart(shape.layout.lineWidths[line = letter.line]);
            Color ink = color ? *color : letter.color ? shape.layout.text.colors[letter.color] : shown;
            if (!color && letter.color) ink = OnGround(ink, onDark);
            // `shown` has its alpha already; every other colour has to fade along with the label
            // here.
            if (color || letter.color) ink.a *= shown.a;
            const Vec2 pen = Vec2(start, top) + letter.pen + offset;
            if (!color && effect == Effect::Outline && IsLighter(ink, effectColor))
                list.AddGlyphOn(effectColor, GetFont(), letter.character, pen, shape.fontSize, ink);
            else
                list.AddGlyph(GetFont(), letter.character, pen, shape.fontSize, ink, outline);
        }
    };
    if (effect == Effect::Outline) {
        // Neighbours' outlines and shadows lie on one another: only together they are as dense as the text.
        constexpr float SHARE = 0.3f;
        Color edge = effectColor;
        // write multiplies by `shown.a` again, so the division cancels out and an opaque edge ends
        // at 1 - (1 - a)^0.3: 1 at full alpha, about 0.19 at half. The lower bound keeps a faded
        // label from dividing by 0.
        edge.a *= (1 - std::pow(1 - shown.a, SHARE)) / std::max(shown.a, 0.01f);
        Color shade = edge;
        shade.a *= 0.45f;
        write({0, -std::min(2 * effectSize, LOWEST)}, effectSize, &shade);
        write({0, 0}, effectSize, &edge);
    }
    if (effect == Effect::Shadow)
        // Below it, and a fine edge at its other sides, of the same glyphs as the text.
        for (const Vec2 side : {Vec2(-0.6f, 0), Vec2(0.6f, 0), Vec2(0, 0.6f), Vec2(0.5f, -1)})
            write(side * effectSize, 0, &effectColor);
    write({0, 0}, 0, nullptr);
}
