#pragma once

#include <limits>
#include <vector>

#include "engine/toolkit/text/markup.h"

// How wide letters are; the type itself or, in tests, anything else.
class LetterWidths {
public:
    virtual float Advance(char32_t character) = 0;
    virtual float Kerning(char32_t left, char32_t right) = 0;

protected:
    ~LetterWidths() = default;
};

struct LineRules {
    static constexpr float ANY_WIDTH = std::numeric_limits<float>::max();
    float width = ANY_WIDTH;  // a longer line is broken ...
    bool cut = false;         // ... or cut, so that it ends with dots
    bool wholeWords = false;  // a word that is wider than a line is cut, not broken
    int maxLines = 0;         // 0: any number; when there are more, the last one ends with dots
    float lineHeight = 1;
    float gap = 0;  // between lines
    float ascent = 1;
};

// Where every letter of a text stands. Words stay whole if they fit into a line of their own. What is broken
// off an indented line keeps its indent. With whole words, none is left alone on a last line.
struct TextLayout {
    MarkedText text;
    std::vector<float> lineWidths;
    Vec2 size{0};
    bool isCut = false;  // something is missing

    TextLayout() = default;
    TextLayout(MarkedText marked, LetterWidths& widths, const LineRules& rules);

private:
    void EndLine(size_t first, size_t end, LetterWidths& widths, const LineRules& rules);
    void AccompanyLastWord(size_t end, LetterWidths& widths, const LineRules& rules);
    void CutLine(size_t line, LetterWidths& widths, const LineRules& rules);
};
