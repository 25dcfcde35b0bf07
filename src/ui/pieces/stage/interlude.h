#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// On the stage of a popup: while the server answers what a closing popup has asked for, only its sheet goes
// and the stage stays, so that the page does not flash up before the result. If the answer opens nothing, or
// does not come for a second, the stage goes, too.
class Interlude : public Component {
public:
    void Shown() override;
    void Hidden() override;
    void AfterFrame() override;

private:
    void Begin();
    void End();
    void FadeSheet(float alpha);

    bool wasOpen_ = false;
    bool isPlaying_ = false;
    double begun_ = 0;
    int answeredFor_ = 0;  // frames
    float sheet_ = 1;      // its alpha

    FIELDS(Interlude)
};
