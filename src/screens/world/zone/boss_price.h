#pragma once

#include <optional>

#include "battle/around/entry.h"
#include "engine/draw/shapes.h"
#include "engine/record/fields.h"
#include "engine/scene/object.h"

class Follow;
class Label;
class PriceLabel;
class Widget;

// Over the boss of a map: what it takes to fight it, and to a team that is too weak, how strong it should be.
// Each of them hides where a letter or button lies, or the advice moves aside where that is enough.
// Whoever walks up to the boss has decided.
class BossPrice : public Component {
public:
    void ShowOver(Object& boss, const EntryPrice& price, int advisedPower);
    void Show();         // again, since the team may have grown
    Rect Place() const;  // of the plate, on the screen; empty while there is none

    static constexpr int ORDER = 1100;  // when the plate has followed
    void Created() override;
    void AfterFrame() override;

private:
    // False where there is no room for the advice.
    bool PlaceNote();

    std::optional<EntryPrice> price_;
    int advisedPower_ = 0;   // 0: nobody has tried
    bool wasOnTop_ = false;  // nothing lay above the map
    Rect seen_;              // the plate, when it last gave way
    Ref<Follow> _Follow;
    Ref<PriceLabel> _Price;
    Ref<Widget> _Plate;
    Ref<Object> _Note;
    Ref<Label> _Advice;

    FIELDS(BossPrice, _Follow, _Price, _Plate, _Note, _Advice)
};
