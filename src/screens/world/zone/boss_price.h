#pragma once

#include "engine/record/fields.h"
#include "engine/scene/object.h"

class Follow;
class Label;
class PriceLabel;

// Over the boss of a map: what it takes to fight it, and to a team that is too weak, how strong it should be.
// Whoever walks up to the boss has decided.
class BossPrice : public Component {
public:
    void ShowOver(Object& boss, int advisedPower);
    void Show();  // again, since the team may have grown, or a dish is over

    void Created() override;
    void AfterFrame() override;

private:
    int advisedPower_ = 0;   // 0: nobody has tried
    bool wasOnTop_ = false;  // nothing lay above the map
    Ref<Follow> _Follow;
    Ref<PriceLabel> _Price;
    Ref<Object> _Note;
    Ref<Label> _Advice;

    FIELDS(BossPrice, _Follow, _Price, _Note, _Advice)
};
