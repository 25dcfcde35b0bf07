/*
 * Collects the marked grades and hands them to the callback as flags, starting from cleared marks
 * each time.
 */
#include "screens/roster/pets/pet_betch_select.h"

#include "core/kinds.h"
#include "ui/sorting/check_set.h"

COMPONENT(PetBetchSelect)

void PetBetchSelect::Show(Callback callback) {
    callback_ = std::move(callback);
    _CheckObj->SetAll(false);
    Open();
}

void PetBetchSelect::BtnGrade(std::string name) {
    _CheckObj->Press(name);
}

void PetBetchSelect::OnClickOk() {
    Parting::Grades grades{};
    // Grades that have no place in the array are left out.
    for (Data::Grade grade : _CheckObj->ListSet<Data::Grade>())
        if (static_cast<size_t>(grade) < grades.size()) grades[static_cast<size_t>(grade)] = true;
    // The callback finds the popup closed already.
    Close();
    callback_(grades);
}
