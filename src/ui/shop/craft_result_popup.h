#pragma once

#include <string_view>

#include "ui/pieces/window/popup.h"

class Label;
class Sprite;
class UILabelLocalize;
struct CookLabData;

// Celebrates what has been made out of other things.
class CraftResultPopup : public Popup {
public:
    // Source texts; the second one follows the product's name. Nothing is shown of what the player does not
    // own.
    void Open(const CookLabData& recipe, int makeCount, std::string_view title = "제작 완료",
              std::string_view done = "을(를) 제작 하였습니다.");

private:
    Cue OpeningCue() const override { return Cue::Reward; }

    Ref<UILabelLocalize> _Title;
    Ref<Sprite> _Product;
    Ref<Label> _Name, _Done;

    FIELDS_OF(CraftResultPopup, Popup, _Title, _Product, _Name, _Done)
};
