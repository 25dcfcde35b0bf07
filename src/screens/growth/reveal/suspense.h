#pragma once

#include "core/notices.h"
#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "engine/tween/tween.h"

class Sprite;

// The moments before something is known. It covers the whole screen, and ends in a flash behind which
// whatever comes next stands ready. One of your own derives from it and says what happens meanwhile:
//
//     <Panel name="..." depth="12" active="false">
//         <add.AltarSuspense/><add.Edges left="0" right="0" top="0" bottom="0"/>
//         <Cover name="Anywhere" click="Close"/>
//         <Use layout="SuspenseScene"> what is to be seen </Use>
//         <Use layout="SuspenseFlash"/>
//     </Panel>
class Suspense : public Component {
public:
    // A touch: on to what comes next, unless touches are blocked.
    void Close();
    // On in any case.
    void BtnSkip();
    void RealeseBlock() { BlockTouch = false; }
    // Gone at once, for a window that is left: nothing comes next.
    void Abandon();

protected:
    void Begin(PopupCallback next);
    // It is over, and nothing of it may go on.
    virtual void Ended() {}

    bool BlockTouch = false;
    Ref<Object> _Skip;
    Ref<Sprite> _Flash;

private:
    void Vanish();
    Tween& Fade(float from, float to, float seconds);

    Tween fade_;
    PopupCallback callback_;
    Ref<Object> _Scene;

    FIELDS(Suspense, _Skip, _Flash, _Scene)
    ACTIONS(Suspense, Close, BtnSkip, RealeseBlock)
};
