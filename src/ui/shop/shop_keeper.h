#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "ui/pieces/laid_out.h"

class Edges;
class PopupStage;
class Sprite;

// Who keeps a shop and stands behind its ShopCounter, before the wall of the house: cat, cook, smith, tiger
// or panda.
//     <Use layout="ShopBuyBeside" field="_BuyPopup" who="cook"/>
// The figure may also stand alone. Whoever has come to a popup's stage is not on the page behind it as well.
class ShopKeeper : public Component {
public:
    ~ShopKeeper() override { ShopKeeper::Hidden(); }
    void Created() override;
    void Shown() override;
    void Hidden() override;
    void Frame() override;
    // 0: as wide as the layout has it.
    void SetWidth(float width);
    // How high its board lies, how much higher the keeper stands, so that goods leave the face free, and how
    // far up the counter hides the rest behind them.
    void SetCounter(float height, float goods = 0, float back = 0);
    // Not where the goods leave less than half a face free.
    void SetSeen(bool isSeen);

private:
    Ref<Sprite> wall, figure, front;
    Ref<Edges> place;
    Ref<Edges> above;  // the wall over the head
    std::string who = "cat";
    float counter = 52;
    LaidOut width_;
    Ref<PopupStage> stage_;  // of the popup that it stands in

    FIELDS(ShopKeeper, OPTIONAL(wall), figure, OPTIONAL(front), OPTIONAL(place), OPTIONAL(above), who,
           counter)
};
