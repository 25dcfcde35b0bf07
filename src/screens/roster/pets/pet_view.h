#pragma once

#include <memory>
#include <string>

#include "data/model/pets/pet_data.h"
#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"
#include "signals/roster.h"
#include "ui/menu/menu_window.h"

// Whatever shows one pet above the strip of all pets: its information, the altars, the training. The strip
// (PetInfoBottom) hands a touched pet to the view that is in sight, and another one when that pet leaves the
// player. A view derives from this and says what it shows:
//
//     class RebirthAltarView : public PetView {
//         void Refresh() override { _PetStatus->SetPetStatus(pet_); ... }
//     };
//
// Its layout says under which title its window shows it: <RebirthAltarView title="환생의 제단">. Doors lead
// to it by the name of that layout.
class PetView : public Component, public MenuWindow {
public:
    std::string title;
    Callback<void()> entered;  // what its window does then

    void Enter(WindowPage) override { entered(); }
    void ComeIn(const PopupCallback& enter) override;
    // Comes into sight with that pet, or changes to it. No pet changes nothing.
    virtual void Show(const std::shared_ptr<PetData>& pet);
    virtual void Close();
    const std::shared_ptr<PetData>& Pet() const { return pet_; }

    // An answer has brought the record of a pet, new or changed, while this is in sight. It matters here when
    // it is the one on show; altars, whose pets change, take any.
    virtual void TakeRecord(const std::shared_ptr<PetData>& pet);
    // Something has changed about the pets, and the strip is up to date again: the moment to show the result
    // of a training.
    virtual void PetsChanged() {}

    // A view that went out of sight with its window is not there when the window comes back.
    void Hidden() override { Close(); }

protected:
    // Shows `pet_`, which is never null here.
    virtual void Refresh() = 0;

    std::shared_ptr<PetData> pet_;

    FIELDS(PetView, title)
};
