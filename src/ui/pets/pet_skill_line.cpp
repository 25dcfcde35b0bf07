/*
 * Fills one line with the icon, name and kind of a pet's skill and switches on the icon's tooltip,
 * or hides the whole line when there is no skill.
 */
#include "ui/pets/pet_skill_line.h"

#include "data/model/items/skill_item_data.h"
#include "data/tables/rows/items.h"
#include "data/texts/data_string_converter.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/item_portrait.h"

COMPONENT(PetSkillLine)

void PetSkillLine::Show(const std::shared_ptr<Data::PetSkillBookItemData>& skill) {
    Owner().SetActive(skill != nullptr);
    // A hidden line keeps its old contents until the next skill replaces them.
    if (!skill) return;
    _Portrait->SetItemInfo(skill);
    _Portrait->SetTooltipInfo(ItemTooltip::TYPE::PET_SKILL, {}, {});
    _Portrait->SetEnableTooltip(true, true);
    _Portrait->SetTouchEnable(true);
    if (_Name) _Name->SetText(skill->GetName());
    if (_Kind) _Kind->SetText(DataStringConverter::GetSkillType(skill->tableData->m_nskilltype));
}
