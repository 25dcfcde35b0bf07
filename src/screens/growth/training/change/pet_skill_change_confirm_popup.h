#pragma once

#include <memory>

#include "ui/pieces/window/popup.h"

class ItemPortrait;
class Label;
class PetData;
namespace Data {
class ItemDataBase;
class PetSkillBookItemData;
}  // namespace Data

// A skill on one side of an arrow. There may be none.
class ChangedSkill : public Component {
public:
    void Show(const std::shared_ptr<Data::ItemDataBase>& skill);

private:
    Ref<ItemPortrait> _Portrait;
    Ref<Label> _Name, _Content;

    FIELDS(ChangedSkill, _Portrait, _Name, _Content)
};

// The skill before and after the change, and the last question.
class PetSkillChangeConfirmPopup : public Popup {
public:
    // `after` is a skill of the species or a core.
    void Open(const std::shared_ptr<PetData>& pet, const std::shared_ptr<Data::PetSkillBookItemData>& before,
              const std::shared_ptr<Data::ItemDataBase>& after);
    void BtnOK();

    void Hidden() override { Close(); }

private:
    Ref<ChangedSkill> _BeforeSkill, _AfterSkill;
    std::shared_ptr<PetData> _PetData;
    std::shared_ptr<Data::ItemDataBase> _AfterSkillBookData;

    FIELDS_OF(PetSkillChangeConfirmPopup, Popup, _BeforeSkill, _AfterSkill)
    ACTIONS_OF(PetSkillChangeConfirmPopup, Popup, BtnOK)
};
