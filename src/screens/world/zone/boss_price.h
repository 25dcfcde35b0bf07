#pragma once

#include <optional>

#include "battle/around/entry.h"
#include "engine/draw/shapes.h"
#include "engine/record/fields.h"
#include "engine/scene/object.h"

class Follow;
class PriceLabel;
class Widget;

// Over the boss of a map, unless a letter or button lies there: what it takes to fight it. Whoever walks up
// to it has decided.
class BossPrice : public Component {
public:
    void ShowOver(Object& boss, const EntryPrice& price);
    Rect Place() const;  // of the plate, on the screen; empty while there is none

    static constexpr int ORDER = 1100;  // when the plate has followed
    void Created() override;
    void AfterFrame() override;

private:
    void Show();

    std::optional<EntryPrice> price_;
    Ref<Follow> _Follow;
    Ref<PriceLabel> _Price;
    Ref<Widget> _Plate;

    FIELDS(BossPrice, _Follow, _Price, _Plate)
};
