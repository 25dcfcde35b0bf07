#pragma once

#include <memory>
#include <string>

#include "engine/toolkit/text/markup.h"
#include "engine/toolkit/widget/widget.h"

class Font;

// Text. Mark-up: [RRGGBB] or [RRGGBBAA] colours what follows up to [-] (nested); the marks of a link,
// [url=key]...[/url], are not shown. Brackets that are no mark-up show as they are; broken mark-up harms
// nothing after it.
//
// Width() and Height() are those of the text as soon as it is set, even if the label was never shown.
class Label : public Widget {
public:
    // What happens to text that is wider than `width`.
    enum class Overflow {
        Grow,    // nothing: the label is as large as its text
        Shrink,  // it is made smaller until it fits, but not below 18; then it ends with "..."
        Wrap,    // it breaks into lines between its words; the label is as high as they are. Where a word is
                 // too wide or there are too many lines, it is made smaller, as by Shrink, before it is cut
        Break,   // it breaks into lines wherever it has to: for what players write, of which nothing may be
                 // lost
        Clip,    // it ends with "..."
    };
    enum class Align { Auto, Left, Center, Right };  // Auto: as the pivot says
    // Outline is for text on pictures, and brings a soft shadow. On panels text has neither.
    enum class Effect { None, Outline, Shadow };
    // What the text is there for; says how large it is. The last three are for the numbers of a battle.
    enum class Type { Title, Heading, Body, Note, Small, Victory, Damage, Critical };
    static float SizeOf(Type type);

    Label();
    ~Label() override;
    void Created() override;

    const std::string& Text() const { return text; }
    void SetText(std::string text);
    // Of the text as it is shown now, without the room of an effect.
    Vec2 Size() const override;
    // The width that Shrink, Wrap and Clip keep to.
    float GivenWidth() const { return width; }
    // Where its letters stand, around its object's position.
    Rect TextRect() const;
    // The size that another text would have in this label.
    Vec2 Measure(std::string_view marked) const;
    // How long its own text would be if it had all the room it wants.
    float WholeWidth() const;
    void SetSize(Vec2 size) override;

    // Unless it has to shrink: as its type says, or larger where a narrow screen shows all smaller, since
    // nobody reads less than 18.
    float FontSize() const;
    void SetType(Type type);
    void SetOverflow(Overflow overflow);
    void SetMarkup(bool markup);
    void SetMaxLines(int lines);
    Type GetType() const { return type; }
    bool CanShrink() const { return overflow == Overflow::Shrink || overflow == Overflow::Wrap; }
    // For texts of one size (OneSize): the font size in which it would have room by itself, and the largest
    // that the others leave it.
    float FittingSize() const;
    void SetLargestSize(float size);
    // For a room that has changed its scale.
    static void ReshapeBelow(const Object& room);

    // Shows only the first characters (mark-up not counted); -1 shows all. For text that is typed out.
    void SetVisibleCharacters(int count);
    int CharacterCount() const;

protected:
    void Draw(DrawList& list, const Color& shownColor) override;

private:
    Vec2 WholeSize(std::string_view marked) const;
    struct Shape;
    Shape ShapeOf(std::string_view marked, float largest) const;
    const Shape& GetShape() const;
    void Reshape();
    float SmallestSize() const;
    Font& GetFont() const;
    float AlignedShare() const;  // of the free room that is left of a line
    float LineStart(float lineWidth) const;

    std::string text;
    Type type = Type::Body;
    bool bold = false;  // even more than all text, as titles are: for numbers, tabs and buttons
    Overflow overflow = Overflow::Grow;
    Align align = Align::Auto;
    bool markup = true;  // false: every bracket shows as it is
    int maxLines = 0;    // 0: any number
    float lineSpacing = 3;
    Effect effect = Effect::None;
    Color effectColor{0x17 / 255.0f, 0x15 / 255.0f, 0x2E / 255.0f, 1};  // ink
    float effectSize = 1.5f;
    int visible_ = -1;
    float largest_ = 1000;       // no limit
    mutable float fitting_ = 0;  // 0: not known yet
    mutable std::unique_ptr<Shape> shape_;

public:
    FIELDS_OF(Label, Widget, text, markup, type, bold, overflow, align, maxLines, lineSpacing, effect,
              effectColor, effectSize)
};

ENUM_NAMES(Label::Type, Title, Heading, Body, Note, Small, Victory, Damage, Critical)
ENUM_NAMES(Label::Overflow, Grow, Shrink, Wrap, Break, Clip)
ENUM_NAMES(Label::Align, Auto, Left, Center, Right)
ENUM_NAMES(Label::Effect, None, Outline, Shadow)
