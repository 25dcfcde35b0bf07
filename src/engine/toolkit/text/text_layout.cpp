/*
 * Places letters in one pass from left to right, breaking a line when the next letter would pass
 * the width. EndLine gives the letters of a finished line their height and number and records its
 * width; AccompanyLastWord may then pull a word down from the line above. Cutting comes last,
 * since it replaces letters and so would upset the indices the pass works with. Throughout, the
 * line numbers in the letters must match the positions in lineWidths.
 */
#include "engine/toolkit/text/text_layout.h"

#include <algorithm>
#include <utility>

namespace {

constexpr int DOTS = 3;

constexpr char32_t BREAK = 0x200B;  // has no width: a word may go on in the next line there
bool IsSpace(char32_t character) {
    return character == ' ' || character == '\t' || character == 0x3000 || character == BREAK;
}

// Chinese and Japanese have no spaces: their lines may break after every character.
bool BreaksAnywhere(char32_t character) {
    return (character >= 0x2E80 && character < 0xA000) || (character >= 0x20000 && character < 0x30000);
}

}  // namespace

TextLayout::TextLayout(MarkedText marked, LetterWidths& widths, const LineRules& rules)
    : text(std::move(marked)) {
    std::vector<Letter>& letters = text.letters;
    size_t first = 0;    // of the line
    // Equal to `first` as long as the line has offered no place to break.
    size_t breakAt = 0;  // where the next line can begin
    float x = 0;
    float indent = 0;  // of a line as it was written: what is broken off keeps it
    bool isIndent = true;
    for (size_t i = 0; i < letters.size(); ++i) {
        Letter& letter = letters[i];
        if (letter.character == '\n') {
            letter.pen.x = x;
            EndLine(first, i + 1, widths, rules);
            AccompanyLastWord(i, widths, rules);
            first = breakAt = i + 1;
            x = indent = 0;
            isIndent = true;
            continue;
        }
        if (i > first) x += widths.Kerning(letters[i - 1].character, letter.character);
        float advance = widths.Advance(letter.character);
        // A line keeps at least one letter, however narrow the width, or the loop would never get
        // on. With whole words a line without a breaking place runs over and is cut later.
        const bool canBreak = !rules.cut && i > first && (breakAt > first || !rules.wholeWords);
        if (canBreak && x + advance > rules.width && !IsSpace(letter.character)) {
            size_t next = breakAt > first ? breakAt : i;
            EndLine(first, next, widths, rules);
            first = breakAt = next;
            x = indent;
            // The loop steps on to `next`, so letters already placed behind the break are placed
            // again in the new line.
            i = next - 1;
            continue;
        }
        // True just once per written line, at its first letter that is no blank. The indent is
        // held to a quarter of the width: at width 200, blanks of 80 give 50.
        if (std::exchange(isIndent, isIndent && IsSpace(letter.character)) && !isIndent)
            indent = std::min(x, rules.width / 4);
        letter.pen.x = x;
        x += advance;
        if (IsSpace(letter.character) || BreaksAnywhere(letter.character)) breakAt = i + 1;
    }
    if (letters.empty()) return;
    // Text that ends with a line end gets an empty last line, of width 0.
    if (first < letters.size() || letters.back().character == '\n')
        EndLine(first, letters.size(), widths, rules);
    if (letters.back().character != '\n') AccompanyLastWord(letters.size(), widths, rules);

    if (rules.cut || rules.wholeWords)
        for (size_t line = 0; line < lineWidths.size(); ++line)
            if (lineWidths[line] > rules.width) CutLine(line, widths, rules);
    if (size_t most = static_cast<size_t>(rules.maxLines); most > 0 && lineWidths.size() > most) {
        std::erase_if(letters, [most](const Letter& letter) { return letter.line >= most; });
        lineWidths.resize(most);
        CutLine(most - 1, widths, rules);
    }
    // No gap follows the last line: three lines of 20 with gaps of 4 make 68.
    size = {*std::max_element(lineWidths.begin(), lineWidths.end()),
            static_cast<float>(lineWidths.size()) * (rules.lineHeight + rules.gap) - rules.gap};
}

void TextLayout::EndLine(size_t first, size_t end, LetterWidths& widths, const LineRules& rules) {
    std::vector<Letter>& letters = text.letters;
    size_t line = lineWidths.size();
    for (size_t i = first; i < end; ++i) {
        letters[i].line = static_cast<uint16_t>(line);
        letters[i].pen.y = -rules.ascent - static_cast<float>(line) * (rules.lineHeight + rules.gap);
    }
    // Blanks at its end take no room.
    while (end > first && (IsSpace(letters[end - 1].character) || letters[end - 1].character == '\n')) --end;
    // Read off the last visible letter, so the pens of the line must be set before it is ended.
    lineWidths.push_back(end == first ? 0
                                      : letters[end - 1].pen.x + widths.Advance(letters[end - 1].character));
}

// When the line that ends here is a single word, the last one of the line above joins it, unless another one
// would then stand alone there.
void TextLayout::AccompanyLastWord(size_t end, LetterWidths& widths, const LineRules& rules) {
    std::vector<Letter>& letters = text.letters;
    const size_t line = lineWidths.size() - 1;
    // This line will be dropped anyway; moving a word into it would lose that word too.
    const bool isLost = rules.maxLines > 0 && line >= static_cast<size_t>(rules.maxLines);
    if (!rules.wholeWords || line == 0 || isLost) return;
    struct Word {
        size_t begin, end;
    };
    auto wordBefore = [&](size_t to) {
        while (to > 0 && IsSpace(letters[to - 1].character)) --to;
        size_t from = to;
        while (from > 0 && !IsSpace(letters[from - 1].character) && letters[from - 1].character != '\n')
            --from;
        return Word{from, to};
    };
    auto isIn = [&](Word word, size_t where) {
        return word.begin < word.end && letters[word.begin].line == where;
    };
    // The last three words, going backwards. A search that meets a line end gives an empty word,
    // which isIn refuses, so words never move across a line break that was written.
    const Word alone = wordBefore(end), joins = wordBefore(alone.begin), stays = wordBefore(joins.begin);
    if (!isIn(alone, line) || !isIn(joins, line - 1) || !isIn(stays, line - 1)) return;

    auto endOf = [&](size_t to) { return letters[to - 1].pen.x + widths.Advance(letters[to - 1].character); };
    const float start = letters[alone.begin].pen.x, from = letters[joins.begin].pen.x;
    // How far the lone word is pushed right. With letters 10 wide, "one two six" over "ten" gives
    // 40: the last line grows from 30 to 70, the one above shrinks from 110 to 70, and the word
    // moves.
    const float longer = endOf(alone.begin) - from;
    const float above = endOf(stays.end), below = lineWidths[line] + longer;
    if (below > lineWidths[line - 1] || (below > above && !isIn(wordBefore(stays.begin), line - 1))) return;
    // The joining word and its blanks go to where the lone word began, the lone word behind them:
    // in the example "six" from 80 to 0, "ten" from 0 to 40.
    for (size_t i = joins.begin; i < end; ++i) {
        letters[i].pen = {letters[i].pen.x + (i < alone.begin ? start - from : longer),
                          letters[alone.begin].pen.y};
        letters[i].line = static_cast<uint16_t>(line);
    }
    lineWidths[line - 1] = above;
    lineWidths[line] = below;
}

void TextLayout::CutLine(size_t line, LetterWidths& widths, const LineRules& rules) {
    std::vector<Letter>& letters = text.letters;
    auto inLine = [line](const Letter& letter) { return letter.line == line; };
    auto first = std::find_if(letters.begin(), letters.end(), inLine);
    auto end = std::find_if_not(first, letters.end(), inLine);
    if (first == end) return;
    isCut = true;

    const float dot = widths.Advance('.');
    const float room = rules.width - DOTS * dot;
    auto last = end;
    auto widthUpTo = [&](auto letter) {
        return (letter - 1)->pen.x + widths.Advance((letter - 1)->character);
    };
    // One letter always stays, even if the dots alone are too wide. Blanks go too, so that the
    // dots touch a word. At width 100, letters of 10 and dots of 5 leave room for 85: eight
    // letters stay and the line becomes 95 wide.
    while (last - first > 1 &&
           (IsSpace((last - 1)->character) || (last - 1)->character == '\n' || widthUpTo(last) > room))
        --last;
    float x = widthUpTo(last);
    // Copies of the last letter kept, so the dots take over its colour, height and line.
    std::vector<Letter> dots(DOTS, *(last - 1));
    for (Letter& letter : dots) {
        letter.character = '.';
        letter.pen.x = x;
        x += dot;
    }
    lineWidths[line] = x;
    // A line end that goes with the letters is no longer needed: every letter knows its line.
    letters.insert(letters.erase(last, end), dots.begin(), dots.end());
}
