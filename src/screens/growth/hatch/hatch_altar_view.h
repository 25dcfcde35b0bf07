#pragma once

#include <memory>

#include "data/model/items/item_data.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/growth.h"

class CellGrid;
class HatchAltarSlot;
class HatchAniEffect;
class HatchCompletePopup;
class HatchMonsterSelectPopup;
class HatchSelectPopup;
class MoneyOkCanclePopup;

// The nests of the hatching altar and what can be done with each: unlock it, put a moonstone in, finish at
// once, and take out who has hatched. That creature is revealed first and then introduced.
class HatchAltarView : public Component, public HatchAltarViewSignals {
public:
    using StoneRef = std::shared_ptr<Data::ItemDataBase>;

    // The nests from the first one on, or all as they are now.
    void InitHatchAltarView();
    void RefreshHatchAltarView();

    // Does what its state allows.
    void TouchSlot(int slot);
    void ShowSlotUnlockPopup(int slot);
    void ShowHatchMonsterSelectPopup(int slot);
    void ShowPayHatchPopup(int slot);
    void BtnGetHatchCompletePet(int slot);

    void PayPopupOK();
    void HatchMonsterSelectPopupOK(StoneRef stone);
    void NormalHatchOK(StoneRef stone);
    void TicketHatchOK(StoneRef stone);
    void PayHatchPopupOK();
    void ShowHatchCompletePopup();
    void ShowHatchCompletePopup(const std::shared_ptr<PetData>& pet);

    void Frame() override;
    void Hidden() override { EndWaiting(); }

private:
    void ShowSlot(HatchAltarSlot& cell, int index);
    // Nothing is in it any more; true when somebody was taken out.
    bool Empty(int slot);
    void Reveal(const PetData& pet);
    void EndWaiting();

    int selectSlot_ = 0;
    int overlay_ = 0;  // until the nests are shown anew
    Ref<CellGrid> _Slots;
    Ref<::HatchAniEffect> HatchAniEffect;
    Ref<MoneyOkCanclePopup> PayPopup;
    Ref<::HatchMonsterSelectPopup> HatchMonsterSelectPopup;
    Ref<::HatchSelectPopup> HatchSelectPopup;
    Ref<::HatchCompletePopup> HatchCompletePopup;

    FIELDS(HatchAltarView, _Slots, HatchAniEffect, PayPopup, HatchMonsterSelectPopup, HatchSelectPopup,
           HatchCompletePopup)
};
