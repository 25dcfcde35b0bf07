#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"
#include "ui/notices/free_room.h"

class UILabelLocalize;

// Messages that slide in from the side of the screen, stay for two seconds and slide out. There is a fixed
// number of places; further messages wait for a free one, in order, unless what they tell of is over. Where
// lines have a place of their own (LinePlace), they come there as lines. Texts are translated.
class ToastMessage : public Component {
public:
    // While this is to be seen they wait too: it has yet to say what they would give away, or is a feast that
    // nothing shall hide.
    static inline Ref<Object> secret;

    void AddMessage(const std::string& text, const Color& color, Callback<bool()> isOver = {});
    // One of them lies over this part of the screen.
    static bool Hides(const Rect& place);

    void Created() override;
    void Frame() override;

private:
    struct MessageValue {
        std::string text;
        Color color;
        Callback<bool()> isOver;
    };
    void ShowMessage();
    // What they cover in their place, in the pixels of their panel.
    Rect Covered() const;
    static inline Ref<ToastMessage> current_;
    void ToastMsgFinish(size_t idx);

    std::vector<Ref<UILabelLocalize>> _MsgList;  // the labels of the places
    std::vector<char> isUse_;                    // by place
    std::deque<MessageValue> msgQueue_;
    Vec3 home_{0};
    Vec2 paper_{0};    // around each text
    StepAside aside_;  // all of them, up or down the edge

    FIELDS(ToastMessage, _MsgList)
};
