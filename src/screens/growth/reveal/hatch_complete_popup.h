#pragma once

#include <array>
#include <memory>
#include <vector>

#include "core/notices.h"
#include "engine/layout/template.h"
#include "engine/record/fields.h"
#include "ui/pieces/window/popup.h"

class GradeGlory;
class ModelStage;
class PetBookInfoPopup;
class PetData;
class PetSkillLine;
class PetStatus;
class UILabelLocalize;

// Introduces a creature that has hatched, evolved or turned into another: there it stands, with its stats.
// The altars use it with `<Use layout="HatchComplete" field="HatchCompletePopup"/>`.
class HatchCompletePopup : public Popup {
public:
    enum class POPUP_TYPE { HATCH, EVOLUTION, VARIATION, MAX };

    // `next` is what follows with the golden button: the choice of its skills. Without one that button only
    // closes.
    void Open(const std::shared_ptr<PetData>& pet, PopupCallback next, POPUP_TYPE type);
    void BtnSkillChange();
    void BtnCancle() { Close(); }
    void BtnPetBook();

    void Hidden() override;

protected:
    Cue OpeningCue() const override { return Cue::Summon; }

private:
    void Appear(Object& figure);

    POPUP_TYPE popupType_ = POPUP_TYPE::MAX;
    std::shared_ptr<PetData> petData_;
    PopupCallback next_;
    Ref<UILabelLocalize> Title;
    Ref<::PetStatus> PetStatus;
    Ref<ModelStage> _PetModel;
    Ref<Object> _Jump;  // it grows from here
    Ref<GradeGlory> _Glory;
    std::vector<Ref<Object>> _Gems;  // lit up to the creature's grade
    Ref<Object> _Shell;              // what it has just left
    Ref<Object> _Offer;              // the skills that it brings, while they are to be chosen
    std::array<Ref<PetSkillLine>, 3> _NewSkills;
    TemplateRef _PetBookInfo, _EvolutionInfo;  // made when they are asked for
    Ref<PetBookInfoPopup> petBookInfoPopup_;
    Ref<Object> _SkillBtn, _OkBtn, _LaterBtn, _BookBtn;

    FIELDS_OF(HatchCompletePopup, Popup, Title, PetStatus, _PetModel, _Jump, _Glory, _Gems, _Shell, _Offer,
              _NewSkills, _PetBookInfo, _EvolutionInfo, _SkillBtn, _OkBtn, _LaterBtn, _BookBtn)
    ACTIONS_OF(HatchCompletePopup, Popup, BtnSkillChange, BtnCancle, BtnPetBook)
};
