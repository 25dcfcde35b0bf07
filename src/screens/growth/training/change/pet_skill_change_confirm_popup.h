#pragma once

#include <memory>
#include <string>

#include "ui/pieces/window/popup.h"

class ItemPortrait;
class Label;
class PetData;
namespace Data {
class ItemDataBase;
}  // namespace Data

// A skill on one side of an arrow. There may be none.
class ChangedSkill : public Component {
public:
    // Its rate is that of its place, which a core does not know.
    void Show(const std::shared_ptr<Data::ItemDataBase>& skill, const std::string& rate);

private:
    Ref<ItemPortrait> _Portrait;
    Ref<Label> _Name, _Rate, _Content;

    FIELDS(ChangedSkill, _Portrait, _Name, _Rate, _Content)
};

// The skill before and after the change, and the last question.
class PetSkillChangeConfirmPopup : public Popup {
public:
    // For one of the pet's places. `after` is a skill of the species or a core.
    void Open(const std::shared_ptr<PetData>& pet, int place,
              const std::shared_ptr<Data::ItemDataBase>& after);
    void BtnOK();

    void Hidden() override { Close(); }

private:
    Ref<ChangedSkill> _BeforeSkill, _AfterSkill;
    Ref<Object> _TrainingLost;
    std::shared_ptr<PetData> petData_;
    std::shared_ptr<Data::ItemDataBase> afterSkillBookData_;

    FIELDS_OF(PetSkillChangeConfirmPopup, Popup, _BeforeSkill, _AfterSkill, _TrainingLost)
    ACTIONS_OF(PetSkillChangeConfirmPopup, Popup, BtnOK)
};
