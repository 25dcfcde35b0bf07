#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths.h"

// One visible character of a text, its mark-up taken out.
struct Letter {
    char32_t character = 0;
    uint16_t color = 0;  // of MarkedText::colors; 0: as the label says
    Vec2 pen{0};         // where TextLayout put it: on the baseline, from the top left of the text
    uint16_t line = 0;
};

struct MarkedText {
    std::vector<Letter> letters;  // line ends included, as '\n'
    std::vector<Color> colors{Color()};
};

// Takes the mark-up out and chooses the form of Korean particles. Brackets that are none stay in the text.
MarkedText ReadMarkup(std::string_view text);
MarkedText ReadPlain(std::string_view text);
// The text without its mark-up.
std::string StripMarkup(std::string_view text);
// Ends everything that a line of mark-up has left open, so that text after it is not touched.
std::string CloseMarkup(std::string line);
