#pragma once

#include <memory>

#include "core/kinds.h"
#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/object.h"
#include "engine/scene/tasks/task.h"

class Label;
class PriceLabel;
class Sprite;
struct HatchSlotData;

// A nest that is still locked. The next one to be opened has its price on it.
class HatchAltarSlotLock : public Component {
public:
    void Open(const HatchSlotData& slot);
    void Close();

private:
    Ref<Object> _Next, _Later;
    Ref<PriceLabel> _Price;

    FIELDS(HatchAltarSlotLock, _Next, _Later, _Price)
};

class HatchAltarSlotOn : public Component {
public:
    void Open(int number);
    void Close();

private:
    Ref<Sprite> _Waiting;  // somebody who looks forward to the next one, at each nest another

    FIELDS(HatchAltarSlotOn, _Waiting)
};

// A moonstone hatches: how long it still takes, and what it costs to finish at once.
class HatchAltarSlotIng : public Component {
public:
    using CompleteCallback = Callback<void()>;

    // `complete` is called when the time has come, while this is in sight.
    void Open(const std::shared_ptr<HatchSlotData>& slot, CompleteCallback complete);
    void Close();
    void HatchTimer();

    void Hidden() override;

private:
    void ShowRemaining();
    void ShowProgress();
    // The digits of a hatch that has just begun spin up to their values.
    void RollTimer();
    static Task Roll(Ref<Label> label, int number, float seconds);

    std::shared_ptr<HatchSlotData> slotData_;
    CompleteCallback completeCallback_;
    Ref<Sprite> _Stone;
    Ref<Sprite> _RateSprite;  // what is still to come
    Ref<Label> _Rate, RemainTimer_H, RemainTimer_M, RemainTimer_S, _HachingPetName;
    Ref<PriceLabel> MoneyType;
    Data::ITEM_TYPE money_{};

    FIELDS(HatchAltarSlotIng, _Stone, _RateSprite, _Rate, RemainTimer_H, RemainTimer_M, RemainTimer_S,
           _HachingPetName, MoneyType)
};

// Somebody knocks from inside.
class HatchAltarSlotComplete : public Component {
public:
    void Open(const HatchSlotData& slot);
    void Close();

private:
    Ref<Sprite> _Stone;
    Ref<Label> _HachingPetName;

    FIELDS(HatchAltarSlotComplete, _Stone, _HachingPetName)
};

// One nest of the hatching altar, in the look of its state.
class HatchAltarSlot : public Component {
public:
    void SetHatchAltarSlot(const std::shared_ptr<HatchSlotData>& slot);
    // From 1; 0 while it shows none.
    int Number() const;
    void HatchComplete();

private:
    // Whatever can be done with it now, is up to the altar.
    void BtnSlot();

    std::shared_ptr<HatchSlotData> slot_;
    Ref<Label> SlotNum;
    Ref<Object> _Number;  // what the label stands on
    Ref<::HatchAltarSlotLock> HatchAltarSlotLock;
    Ref<::HatchAltarSlotOn> HatchAltarSlotOn;
    Ref<::HatchAltarSlotIng> HatchAltarSlotIng;
    Ref<::HatchAltarSlotComplete> HatchAltarSlotComplete;

    FIELDS(HatchAltarSlot, SlotNum, _Number, HatchAltarSlotLock, HatchAltarSlotOn, HatchAltarSlotIng,
           HatchAltarSlotComplete)
    ACTIONS(HatchAltarSlot, BtnSlot)
};
