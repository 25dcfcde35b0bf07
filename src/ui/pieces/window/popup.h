#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class ComponentTween;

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
    void Open();
    void Close();
    // Opened and not yet closing.
    bool IsOpen() const { return isOpen_; }

protected:
    // Fills what it shows, before the first picture of it; also when it is opened while it is open.
    virtual void Opened() {}
    // It has begun to close.
    virtual void Closed() {}

private:
    void OnTweenComplete();

    Ref<ComponentTween> _Tween;
    bool isOpen_ = false;

    FIELDS(Popup, _Tween)
    ACTIONS(Popup, Open, Close, OnTweenComplete)
};
