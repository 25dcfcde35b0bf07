#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/notices.h"
#include "data/growth/skill_keeping.h"
#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "ui/pieces/window/popup.h"
#include "ui/popup/callback_obj.h"

class ItemPortrait;
class Label;
class PetData;
class Toggle;
class UILabelLocalize;

// A skill that a pet has or could have. A long press tells more about it. On a toggle it can be chosen, if
// there is a skill at all.
class SkillCard : public Component {
public:
    void Show(const pet_skill_info* skill, const PetData& pet);
    // Of those to confirm: whether it is a new one.
    void ShowChange(bool isNew);
    Toggle* Choice() const;

    void Created() override;

private:
    Ref<ItemPortrait> _Portrait;
    Ref<Label> _Name, _Rate;
    Ref<Object> _Change, _Keep;

    FIELDS(SkillCard, _Portrait, _Name, _Rate, OPTIONAL(_Change), OPTIONAL(_Keep))
};

// For each of the three skills of a pet that has become another one: the old or the new one.
class EvolutionSkillSelectPopup : public Popup {
public:
    // Headings are source texts. The callback gets the places, from 1, that take the new skill.
    void Open(const PetData& pet, const std::string& oldHeading, const std::string& newHeading,
              PopupCallbackObj<const std::vector<int>&> callback);

private:
    // The popup stays: what was chosen is yet to be confirmed.
    void BtnOK();

    PopupCallbackObj<const std::vector<int>&> callback_;
    std::array<Ref<SkillCard>, 3> _Old, _New;
    Ref<UILabelLocalize> _BeforeText, _AgterText;

    FIELDS_OF(EvolutionSkillSelectPopup, Popup, _Old, _New, _BeforeText, _AgterText)
    ACTIONS_OF(EvolutionSkillSelectPopup, Popup, BtnOK)
};

// The three skills that come of it.
class EvolutionSkillConfirmPopup : public Popup {
public:
    void Open(const PetData& pet, const std::array<KeptSkill, 3>& skills, PopupCallback callback);

private:
    void BtnOK();

    PopupCallback callback_;
    std::array<Ref<SkillCard>, 3> _Skills;
    Ref<Object> _TrainingLost;

    FIELDS_OF(EvolutionSkillConfirmPopup, Popup, _Skills, _TrainingLost)
    ACTIONS_OF(EvolutionSkillConfirmPopup, Popup, BtnOK)
};
