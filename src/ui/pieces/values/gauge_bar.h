#pragma once

#include <string>

#include "engine/toolkit/touch/progress_bar.h"

class Label;

// A progress bar in the look of the kit, as long and high as its layout says: <Use layout="Gauge"
// width="300"/>.
class GaugeBar : public ProgressBar {
public:
    // The share of a value in its largest one, with the text in the middle if there is any.
    void Show(double value, double max, const std::string& text = "");
    // The same thing a little later: a pale trail shows for a moment how much it has lost. So it is with Set.
    void Follow(double value, double max, const std::string& text = "");
    // The same for what may grow: a gain is pale at once, and then fills up.
    void Grow(double value, double max, const std::string& text = "");
    // One of the sprites gauge_green, gauge_blue, gauge_gold, gauge_red.
    void SetColour(const std::string& sprite);

    void Created() override;
    void Resized() override;
    void Hidden() override;

protected:
    void ShowValue() override;

private:
    void ShowTrail(float share);
    void EndTrail();

    Ref<Sprite> trail;
    Ref<Label> label;
    std::string colour = "gauge_green";
    std::string lowColour;  // below a quarter, if it has one
    float trailed_ = 0;

    FIELDS_OF(GaugeBar, ProgressBar, OPTIONAL(trail), OPTIONAL(label), colour, lowColour)
};
