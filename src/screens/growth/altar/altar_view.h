#pragma once

#include <array>
#include <string>
#include <string_view>

#include "core/notices.h"
#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"
#include "screens/growth/altar/soul_panel.h"
#include "screens/roster/pets/pet_status.h"
#include "screens/roster/pets/pet_view.h"
#include "signals/growth.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/stage/model_stage.h"

class AltarPopups;
namespace JsonData {
struct Altartable;
}

// An altar with a pet before it: who it is, how strong its soul is, and whether the altar can do something
// for it. An altar adds what that takes, its first popup, its request and its outcome:
//
//     class RebirthAltarView : public AltarView {
//         void ShowState() override { ShowReadiness(CanBeReborn(*pet_, Rules())); }
//     };
//
// What comes after the first touch stands in popups that the altars share (AltarPopups).
class AltarView : public PetView {
public:
    // Altars change pets, so whoever an answer brings comes before them.
    void TakeRecord(const std::shared_ptr<PetData>& pet) override { Show(pet); }
    // The pet as it is now.
    void RefreshData();

    void BtnPetBook();
    void ShowSoulPointRecoveryPopup();
    // What the altar is for.
    void ShowEvolutionInfo();
    void HideEvolutionInfo();

    void Frame() override;
    void Hidden() override;

protected:
    // `refresh` says that soul power has changed.
    explicit AltarView(AltarSignal& refresh) : refresh_(refresh) {}

    virtual void ShowState() = 0;
    // What the altar asks of such a pet, as a display text.
    virtual std::string Needs() const = 0;
    // How well the pet grows; nobody knows before it has.
    virtual std::string Growth() const;

    // The golden button when the altar can do something, else the quiet one. With texts they say them. Who is
    // below the level that the altar asks for hears how to get there soon.
    void ShowReadiness(bool isReady, int level = 0, const std::string& act = "");
    void SetQuietTouchable(bool isTouchable);

    static const JsonData::Altartable& Rules();
    AltarPopups& Popups() const;
    // Whether the pet is the player's companion, who may not become another one. Then the player is told so,
    // and where another companion is chosen.
    bool RefusesCompanion(std::string_view refusal) const;
    // Whether the pet stands in a deck. Then the player is asked whether it may leave them all, and `then`
    // follows.
    bool AsksToLeaveDecks(std::string_view title, PopupCallback then);
    // So it does, once the last question is answered.
    void LeaveDecks();
    // An outcome that comes when nobody looks any more is not shown.
    bool IsSeen() const;

private:
    void Refresh() override { RefreshData(); }

    AltarSignal& refresh_;
    Ref<PetStatus> _PetStatus;
    Ref<ModelStage> _PetModel;
    Ref<SoulPanel> _Soul;
    Ref<Label> _Growth, _Needs;
    std::array<Ref<UILabelLocalize>, 2>
        _EvolutionLabel;  // what it says of a pet that is not ready, and of one that is
    std::array<Ref<ButtonFace>, 2> _EvolutionBtn;
    Ref<Object> _EvolutionInfo;

    FIELDS_OF(AltarView, PetView, _PetStatus, _PetModel, _Soul, _Growth, _Needs, _EvolutionLabel,
              _EvolutionBtn, _EvolutionInfo)
    ACTIONS(AltarView, BtnPetBook, ShowSoulPointRecoveryPopup, ShowEvolutionInfo, HideEvolutionInfo)
};
