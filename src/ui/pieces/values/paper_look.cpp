/*
 * Walks once from its own object down through the children, when it is created. On the way it
 * exchanges the pictures of sunk areas and recolours labels and symbols. A branch is left as it is
 * where something brings its own ground, so what lies deeper there is never looked at.
 */
#include "ui/pieces/values/paper_look.h"

#include <algorithm>
#include <string_view>
#include <utility>

#include "engine/palette.h"
#include "engine/scene/object.h"
#include "engine/toolkit/touch/button.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/list/card_cell.h"

COMPONENT(PaperLook)

namespace {

// Pictures of the interface, and those that stand for them on paper.
constexpr std::pair<std::string_view, const char*> EXCHANGED[] = {
    {"well", "paper_well"}, {"row", "paper_well"}, {"strip", "paper_well"}, {"box_off", "field"},
    {"more", "more_deep"},  {"less", "less_deep"}, {"same", "same_deep"},
};

// White, these symbols have a line of their own.
constexpr std::string_view LINED[] = {"s_lock", "s_unlock"};

// What lies on these has their ground, not the paper's.
constexpr std::string_view GROUNDS[] = {"button_", "round_", "gauge_", "panel", "ribbon",
                                        "tooltip", "plate",  "cost",   "price"};

bool IsGround(const Sprite& sprite) {
    // The beginning of the name decides, so "panel" stands for every sprite whose name starts with
    // it.
    return std::ranges::any_of(
        GROUNDS, [&sprite](std::string_view ground) { return sprite.SpriteName().starts_with(ground); });
}

// It lies below the text, as its Backing.
bool HasOwnGround(const Object& text) {
    // Only direct children are looked at; a ground further down does not count.
    return std::ranges::any_of(text.Children(), [](const Object* child) {
        const auto* sprite = child->Get<Sprite>();
        return sprite && IsGround(*sprite);
    });
}

bool HasOwnLine(const Sprite& sprite) {
    // Whole names count here, and only in the default colour. In another colour such a symbol is
    // recoloured like the rest.
    return sprite.GetColor() == Color() && std::ranges::count(LINED, sprite.SpriteName()) > 0;
}

// Tells whether the picture was one of the sunk ones, which LayOnPaper needs to know for buttons.
bool Exchange(Sprite& sprite) {
    for (const auto& [onLeather, onPaper] : EXCHANGED)
        if (sprite.SpriteName() == onLeather) {
            sprite.SetSpriteName(onPaper);
            return true;
        }
    return false;
}

void LayOnPaper(const Object& object) {
    auto* sprite = object.Get<Sprite>();
    // Returning here leaves out the object and all its children.
    if (object.Get<CardCell>() || (sprite && IsGround(*sprite))) return;
    if (object.Get<Label>() && HasOwnGround(object)) return;
    const bool isSymbol = sprite && sprite->SpriteName().starts_with("s_") && !HasOwnLine(*sprite);
    const bool isSunk = sprite && Exchange(*sprite);
    // A symbol is recoloured through its Widget just as a label is; any other sprite keeps its
    // colour.
    if (auto* text = object.Get<Widget>(); isSymbol || dynamic_cast<Label*>(text))
        text->SetColor(OnGround(text->GetColor(), false));
    // A button that was sunk now has a picture of paper, so its children are changed too. On any
    // other button they stay, though a label or symbol on the same object as the Button has been
    // recoloured by now.
    if (object.Get<Button>() && !isSunk) return;
    for (const Object* child : object.Children()) LayOnPaper(*child);
}

}  // namespace

void PaperLook::Created() {
    LayOnPaper(Owner());
}
