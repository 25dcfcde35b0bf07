#pragma once

#include <array>
#include <memory>
#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class ButtonFace;
class Label;
class PetData;
class PetSkillChangeConfirmPopup;
class PriceLabel;
class Sprite;
class UILabelLocalize;
namespace Data {
class ItemDataBase;
class PetSkillCoreItemData;
}  // namespace Data

// One thing that a core asks of a pet, and what the pet has of it.
class ConditionLine : public Component {
public:
    void Show(const std::string& wanted, const std::string& own, bool isMet);
    void Created() override;

private:
    std::string text;  // what it is about
    Ref<UILabelLocalize> _Name;
    Ref<Label> _Wanted, _Own;
    Ref<Sprite> _Mark;

    FIELDS(ConditionLine, text, _Name, _Wanted, _Own, _Mark)
};

// A skill that a pet could have: what it does, for a core what it asks for, and what the change costs.
class PetSkillChangeContent : public Component {
public:
    // For one of the pet's places. No candidate hides it all.
    void Show(const std::shared_ptr<PetData>& pet, int place,
              const std::shared_ptr<Data::ItemDataBase>& candidate);
    void BtnSkillChange();

private:
    // The core can be fitted.
    bool ShowConditions(const Data::PetSkillCoreItemData* core);
    void ShowPrice();
    bool CheckPrice() const;

    std::shared_ptr<PetData> petData_;
    std::shared_ptr<Data::ItemDataBase> skillData_;
    int place_ = 0;
    bool fits_ = false;
    Ref<Label> _SkillName, _SkillType, _SkillContent;
    Ref<Object> _ConditionGroup, _Large;  // what a core asks for; else there is room for a picture
    Ref<Sprite> _Picture;
    std::array<Ref<ConditionLine>, 6> _Conditions;  // by CoreCondition
    Ref<ButtonFace> _SkillChangeBtn;
    Ref<PriceLabel> _Price;
    Ref<PetSkillChangeConfirmPopup> _SkillChangeConfirmPopup;

    FIELDS(PetSkillChangeContent, _SkillName, _SkillType, _SkillContent, _ConditionGroup, _Large, _Picture,
           _Conditions, _SkillChangeBtn, _Price, _SkillChangeConfirmPopup)
    ACTIONS(PetSkillChangeContent, BtnSkillChange)
};
