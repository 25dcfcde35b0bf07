#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/sound/cues.h"
#include "engine/toolkit/tween/component_tween.h"

// Any popup: it opens and closes by the tween of its frame and covers the screen meanwhile. A popup of your
// own derives from it and says what it shows:
//
//     <Use layout="PopupFrame" name="Gifts" field="_Gifts">
//         <add.GiftPopup/>
//         <Use layout="PopupSheet" width="800" height="500"> <Use layout="Ribbon" text="선물"/> ... </Use>
//     </Use>
//
//     class GiftPopup : public Popup {
//         void Opened() override { _Gifts->Fill<CardCell>(...); }
//     };
class Popup : public Component {
public:
    // Opens it, also again while it is open or still closing.
    void Open();
    // Nothing happens when it is closing or closed already.
    void Close();
    // The same for a part of the window around it, which nobody has asked for: at once, and without a sound.
    void Appear();
    void Vanish();
    // Opened and not yet closing.
    bool IsOpen() const { return isOpen_; }

    // The frame has come to rest, open or closed.
    virtual void OnTweenComplete();

protected:
    // Fills what it shows, before the first picture of it.
    virtual void Opened() {}
    // It has begun to close.
    virtual void Closed() {}
    // The rest of a double tap is not meant for what opens. One beside a list answers false: whoever goes
    // through that quickly touches the next thing, and gets it.
    virtual bool HoldsTouches() const { return true; }
    // The sound that it opens with.
    virtual Cue OpeningCue() const { return Cue::Open; }

private:
    Ref<ComponentTween> _Tween;
    bool isOpen_ = false;

    FIELDS(Popup, OPTIONAL(_Tween))
    ACTIONS(Popup, Open, Close, OnTweenComplete)
};
