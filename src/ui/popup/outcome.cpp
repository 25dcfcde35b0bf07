/*
 * Lays out a result screen from the sizes of its parts. Resized takes the one grid that Things
 * finds, adds up the height of the letter from its lines, and then places everything downwards
 * from top. Up to three things stand above the letter at a fixed height; more are part of the
 * letter and add to its height.
 */
#include "ui/popup/outcome.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(Outcome)

namespace {
constexpr size_t FEW = 3;
constexpr float ONE = 2.1f, TWO_OR_THREE = 1.6f;      // how large the things are
constexpr float MIDDLE_OF_FEW = 96, BELOW_FEW = -58;  // heights on the screen
constexpr float LETTER = 560, BESIDE_THINGS = 36;
constexpr float MOST_LINES = 3;  // of things; more get smaller
constexpr float ABOVE_LINES = 54, BETWEEN_LINES = 10, LOWER_EDGE = 38;
constexpr float TO_BUTTONS = 56, BUTTONS = 92;  // from the letter's edge to their middle, to their lower edge
}  // namespace

void Outcome::Created() {
    // The layout depends on the sizes of lines and grids, so each is asked to tell this component
    // about its own.
    for (const Ref<Label>& line : lines) line->TellSizeTo(*this);
    for (const Ref<Grid>& grid : things) grid->TellSizeTo(*this);
}

Grid* Outcome::Things() const {
    const auto shown = std::ranges::find_if(
        things, [](const Ref<Grid>& grid) { return grid->Owner().IsShown() && grid->Count() > 0; });
    // Null when no shown grid has cells; Resized then counts 0 things and lays out the letter
    // alone.
    return shown == things.end() ? nullptr : shown->get();
}

void Outcome::Resized() {
    Grid* grid = Things();
    const size_t count = grid ? grid->Count() : 0;
    const bool areFew = count <= FEW;
    const Vec2 size = grid ? grid->Bounds().Size() : Vec2(0);
    // Cells 100 high in a grid 400 high give 300 / 400 = 0.75; a grid 200 high stays at 1. grid is
    // not null in the last branch, as count is above 3 there.
    const float scale = count == 1 ? ONE
                        : areFew   ? TWO_OR_THREE
                                   : std::min(MOST_LINES * grid->LargestCell().y / size.y, 1.0f);

    float height = ABOVE_LINES;
    for (const Ref<Label>& line : lines)
        if (!line->Text().empty()) height += line->Height() + BETWEEN_LINES;
    const bool hasLines = height > ABOVE_LINES;
    const float below = height;  // of the lines
    if (!areFew) height += size.y * scale;
    // The gap after the last part gives way to the lower edge: two lines of 20 with few things
    // make 54 + 60 + 28 = 142.
    if (!areFew || hasLines) height += LOWER_EDGE - BETWEEN_LINES;

    // With many things, letter and buttons together are centred on 0: a height of 342 gives a top
    // of 217, and the buttons end at -217.
    const float top = areFew ? BELOW_FEW : (height + BUTTONS) / 2;
    letter->SetSpriteName(areFew && !hasLines ? "" : "letter");
    letter->SetSize({areFew ? LETTER : std::max(LETTER, size.x * scale + 2 * BESIDE_THINGS), height});
    letter->Owner().SetPosition({0, top - height / 2, 0});
    title->Owner().SetPosition({0, top, 0});
    float at = top - ABOVE_LINES;
    for (const Ref<Label>& line : lines) {
        if (line->Text().empty()) continue;
        line->Owner().SetPosition({0, at - line->Height() / 2, 0});
        at -= line->Height() + BETWEEN_LINES;
    }
    if (grid) {
        grid->Owner().SetScale(Vec3(scale, scale, 1));
        grid->Owner().SetPosition({0, areFew ? MIDDLE_OF_FEW : top - below - size.y * scale / 2, 0});
    }
    buttons->SetPosition({0, top - height - TO_BUTTONS, 0});
}
