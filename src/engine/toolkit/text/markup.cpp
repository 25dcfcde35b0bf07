/*
 * Turns text with bracketed marks into letters that carry the index of their colour. MarkAt alone
 * decides what is a mark, so reading, stripping and closing agree on it, and what it refuses is
 * kept as ordinary text. ReadMarkup keeps a stack of open colours on its way and hands the
 * finished letters to ChooseParticles.
 */
#include "engine/toolkit/text/markup.h"

#include <optional>

#include "engine/draw/type/font.h"
#include "engine/toolkit/text/korean.h"

namespace {

struct Mark {
    enum Kind { COLOR, CLOSE_COLOR, LINK } kind = COLOR;
    size_t length = 0;  // with its brackets
    Color color;
};

// The mark that `text` begins with, if it does.
std::optional<Mark> MarkAt(std::string_view text) {
    if (!text.starts_with('[')) return std::nullopt;
    constexpr std::string_view CLOSE_LINK = "[/url]";
    if (text.starts_with("[-]")) return Mark{Mark::CLOSE_COLOR, 3, {}};
    if (text.starts_with(CLOSE_LINK)) return Mark{Mark::LINK, CLOSE_LINK.size(), {}};
    const bool isLink = text.starts_with("[url=");
    // The closing bracket must be among the first ten characters, which leaves at most eight for
    // the colour itself. A link may be of any length.
    constexpr size_t LONGEST_COLOR = 10;
    const size_t end = text.substr(0, isLink ? text.size() : LONGEST_COLOR).find(']');
    if (end == std::string_view::npos) return std::nullopt;
    if (isLink) return Mark{Mark::LINK, end + 1, {}};
    Mark mark{Mark::COLOR, end + 1, {}};
    return ReadColor(text.substr(1, end - 1), mark.color) ? std::optional(mark) : std::nullopt;
}

}  // namespace

MarkedText ReadMarkup(std::string_view text) {
    MarkedText read;
    // Indices into the colours. The 0 at the bottom is never popped, so a surplus [-] does nothing
    // and back() always has something to give.
    std::vector<uint16_t> open{0};
    while (!text.empty()) {
        if (std::optional<Mark> mark = MarkAt(text)) {
            text.remove_prefix(mark->length);
            switch (mark->kind) {
                case Mark::COLOR:
                    open.push_back(static_cast<uint16_t>(read.colors.size()));
                    read.colors.push_back(mark->color);
                    break;
                case Mark::CLOSE_COLOR:
                    if (open.size() > 1) open.pop_back();
                    break;
                case Mark::LINK:
                    break;
            }
            continue;
        }
        char32_t character = NextCharacter(text);
        if (character != '\r') read.letters.push_back({character, open.back(), {}, 0});
    }
    // Must wait until the marks are gone: a colour that ends between a name and its particle would
    // otherwise part them.
    ChooseParticles(read.letters);
    return read;
}

MarkedText ReadPlain(std::string_view text) {
    MarkedText read;
    while (!text.empty()) read.letters.push_back({NextCharacter(text), 0, {}, 0});
    return read;
}

std::string StripMarkup(std::string_view text) {
    std::string plain;
    while (!text.empty())
        if (std::optional<Mark> mark = MarkAt(text)) {
            text.remove_prefix(mark->length);
        } else {
            plain += text[0];
            text.remove_prefix(1);
        }
    return plain;
}

std::string CloseMarkup(std::string line) {
    // Colours not yet closed: two begun and one closed leave 1, so a single [-] is added.
    size_t open = 0;
    for (std::string_view rest = line; !rest.empty();) {
        const std::optional<Mark> mark = MarkAt(rest);
        rest.remove_prefix(mark ? mark->length : 1);
        if (!mark) continue;
        if (mark->kind == Mark::COLOR) ++open;
        if (mark->kind == Mark::CLOSE_COLOR && open > 0) --open;
    }
    while (open-- > 0) line += "[-]";
    return line;
}
