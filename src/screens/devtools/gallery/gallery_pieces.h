#pragma once

#include <vector>

#include "engine/layout/template.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class FieldLook;
class GaugeBar;
class InputField;
class ListState;
class PriceLabel;
class RedDot;
class SamplePopup;
class ScrollView;
class ToastMessage;

// The gallery's page with the interface's pieces: brings those into their states that only code can reach.
class GalleryPieces : public Component {
public:
    // One screen further down; false at the end.
    bool ScrollOn();
    void OpenPopup();
    void ClosePopup();

    void Shown() override;
    void Started() override;

private:
    void ShowCells();
    void Write();
    void Wound();
    void OnToast();

    Ref<Object> _Things, _Creatures, _States;
    Ref<GaugeBar> _Life, _Exp;
    Ref<RedDot> _Dot;
    Ref<PriceLabel> _Enough, _Short;
    Ref<InputField> _Written;
    Ref<FieldLook> _Refused;
    std::vector<Ref<ListState>> _ListStates;
    Ref<ToastMessage> _Toasts;
    Ref<SamplePopup> _Popup;
    Ref<ScrollView> _Scroll;
    TemplateRef thing;
    TemplateRef creature;

    FIELDS(GalleryPieces, _Things, _Creatures, _States, _Life, _Exp, _Dot, _Enough, _Short, _Written,
           _Refused, _ListStates, _Toasts, _Popup, _Scroll, thing, creature)
    ACTIONS(GalleryPieces, OnToast, OpenPopup)
};
