/*
 * Keeps a button's look and width in step with its state and its texts. The sprite's name decides
 * whether the button counts as off: the methods that change it for that call ShowOff, which
 * compares it with the last state and swaps the text's colour. Resized works apart from that, from
 * the labels gathered in Created.
 */
#include "ui/pieces/button_face.h"

#include "engine/palette.h"
#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/touch/button.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/price_label.h"

COMPONENT(ButtonFace)

namespace {
constexpr const char* OFF = "button_off";
}  // namespace

void ButtonFace::Created() {
    for (Label* each : Owner().GetAllBelow<Label>(true)) {
        labels_.emplace_back(each);
        each->TellSizeTo(*this);
        const bool isPrice = each->Owner().GetAbove<PriceLabel>() != nullptr;  // on a dark plate of its own
        // A label that has a colour other than the default one keeps it.
        if (label && !isPrice && each->GetColor() == Color()) each->SetColor(label->GetColor());
    }
    if (auto* button = Owner().Get<Button>()) button->switched.Add({this, &ButtonFace::ShowOff});
    if (!text.empty()) SetText(text);
    ShowOff();
}

void ButtonFace::SetText(const std::string& source) {
    text = source;
    if (label) label->SetText(source);
}

void ButtonFace::SetOff(bool off) {
    auto* sprite = Owner().Get<Sprite>();
    // The kept name doubles as the flag for being off, so a second SetOff(true) cannot overwrite
    // the earlier look with the grey one.
    if (!sprite || off == !sprite_.empty()) return;
    if (off) sprite_ = sprite->SpriteName();
    sprite->SetSpriteName(off ? OFF : std::exchange(sprite_, ""));
    ShowOff();
}

void ButtonFace::SetMeaning(Meaning meaning) {
    struct Look {
        const char *sprite, *text;
    };
    constexpr Look LOOKS[] = {{"button_gold", "brown"}, {"button_blue", "white"}, {"button_red", "white"}};
    const Look& look = LOOKS[static_cast<size_t>(meaning)];
    if (auto* sprite = Owner().Get<Sprite>()) sprite->SetSpriteName(look.sprite);
    SetTextColor(NamedColor(look.text));
}

void ButtonFace::SetTextColor(const Color& colour) {
    if (isOff_)
        colour_ = colour;
    else if (label)
        label->SetColor(colour);
}

void ButtonFace::ShowOff() {
    const auto* sprite = Owner().Get<Sprite>();
    const bool isOff = sprite && sprite->SpriteName().ends_with("_off");
    // Goes on only when the state changes, or the grey would be kept as the text's own colour.
    if (!label || isOff == isOff_) return;
    isOff_ = isOff;
    if (isOff) colour_ = label->GetColor();
    label->SetColor(isOff ? NamedColor("off") : colour_);
}

void ButtonFace::Resized() {
    auto* widget = Owner().Get<Widget>();
    const auto* edges = Owner().Get<Edges>();
    if (!widget || (edges && edges->Left() && edges->Right())) return;  // else the two would never agree
    // A width that differs from the last result was set from outside and becomes the new least
    // one. Laid out at 200, a text of 180 makes it 236 with padding 28; a text of 100 brings it
    // back to 200.
    if (widget->Width() != width_) least_ = widget->Width();
    float width = least_;
    for (const Ref<Label>& each : labels_)
        if (each && each->Owner().ActiveSelf() && each->Width() > 0)
            width = std::max(width, each->Width() + 2 * padding);
    width_ = width;
    if (width == widget->Width()) return;
    widget->SetWidth(width);
    if (auto* row = Owner().Parent() ? Owner().Parent()->GetAbove<ChildLayout>() : nullptr) row->Reposition();
}
