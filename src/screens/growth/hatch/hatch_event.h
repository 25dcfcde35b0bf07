#pragma once

#include <memory>

#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "ui/pieces/laid_out.h"

class HatchEventData;
class Label;
class Sprite;
class UILabelLocalize;

// The banner of an event that counts hatched moonstones, with its present once there are enough.
class HatchEvent : public Component {
public:
    void SetHatchEvent(const std::shared_ptr<HatchEventData>& event);
    void RefreshRewardInfo();
    void SendHatchEventReward();

private:
    void SetHatchCount(int points);

    float barAlone = 0;     // how wide it is without a button,
    LaidOut besideButton_;  // and with one
    std::shared_ptr<HatchEventData> eventData_;
    Ref<Sprite> _Icon;
    Ref<Sprite> _Bar, _CountGage;
    Ref<Label> EventCount;
    Ref<UILabelLocalize> _EventTitle;
    Ref<Object> _CompleteBtn, _CompleteText;

    FIELDS(HatchEvent, barAlone, _Icon, _Bar, _CountGage, EventCount, _EventTitle, _CompleteBtn,
           _CompleteText)
    ACTIONS(HatchEvent, SendHatchEventReward)
};
