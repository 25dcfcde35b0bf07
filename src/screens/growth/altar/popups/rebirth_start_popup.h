#pragma once

#include <memory>

#include "core/notices.h"
#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "ui/pieces/window/popup.h"

class Label;
class ModelStage;
class PetData;
class PetPortrait;

// The last question before a pet is born again. It warns when that will leave little of its soul power.
class RebirthStartPopup : public Popup {
public:
    void Open(const std::shared_ptr<PetData>& pet, PopupCallback callback);

private:
    void BtnOK();
    void BtnCancle() { Close(); }

    PopupCallback callback_;
    Ref<ModelStage> _Figure;
    Ref<PetPortrait> _BeforePortrait;  // what it would say of the figure
    Ref<Label> _BeforePetName;
    Ref<Object> _WarningText;

    FIELDS_OF(RebirthStartPopup, Popup, _Figure, _BeforePortrait, _BeforePetName, _WarningText)
    ACTIONS_OF(RebirthStartPopup, Popup, BtnOK, BtnCancle)
};
