#pragma once

#include "screens/roster/pets/parting.h"
#include "ui/pieces/window/popup.h"

class CheckSet;

// Asks of which grades all plain pets shall be picked in one go.
class PetBetchSelect : public Popup {
public:
    using Callback = ::Callback<void(const Parting::Grades&)>;

    void Show(Callback callback);

private:
    void BtnGrade(std::string name);
    void OnClickOk();

    Ref<CheckSet> _CheckObj;  // its marks are named like the grades
    Callback callback_;

    FIELDS_OF(PetBetchSelect, Popup, _CheckObj)
    ACTIONS_OF(PetBetchSelect, Popup, BtnGrade, OnClickOk)
};
