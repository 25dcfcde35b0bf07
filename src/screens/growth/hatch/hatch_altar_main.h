#pragma once

#include "engine/record/fields.h"
#include "signals/growth.h"
#include "ui/topbar/stack_window.h"

class ChildLayout;
class HatchAltarView;
class HatchEvent;
class Label;
class Popup;

// The hatching altar: the nests, and above them up to two events that count what hatches.
class HatchAltarMain : public StackWindow, public HatchAltarMainSignals {
public:
    void SetHatchEvent();
    void ShowEventDetailPopup();
    void HideEventDetailPopup();

    void Frame() override;

private:
    std::string Title() const override { return "부화의 제단"; }
    void Refresh() override;

    Ref<::HatchAltarView> HatchAltarView;
    Ref<HatchEvent> HatchEvent_1, HatchEvent_2;
    Ref<ChildLayout> _Events;
    Ref<Popup> _EventDetailPopup;
    Ref<Object> _EventDetailBtn;
    Ref<Label> _EventTitle, _EventContent;

    FIELDS(HatchAltarMain, HatchAltarView, HatchEvent_1, HatchEvent_2, _Events, _EventDetailPopup,
           _EventDetailBtn, _EventTitle, _EventContent)
    ACTIONS(HatchAltarMain, ShowEventDetailPopup, HideEventDetailPopup)
};
