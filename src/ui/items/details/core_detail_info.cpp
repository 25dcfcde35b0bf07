/*
 * Fills the detail card for a skill core or for the sealed book that holds one. Open has the base
 * class set up the card, works out type, learner and conditions, sets the button, and calls
 * Arrange last, once it is settled which lines and which button are shown. Conditions travel as
 * texts, in which "-" marks a line to hide.
 */
#include "ui/items/details/core_detail_info.h"

#include "data/growth/skill_change.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/texts/data_string_converter.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/items/details/fact_line.h"

COMPONENT(CoreDetailInfo)

namespace {
constexpr const char* NONE = "-";
constexpr int SOMEBODY = 104012;  // looks on where nobody knows who can take it
}  // namespace

CoreDetailInfo::Conditions CoreDetailInfo::ConditionsOf(const Data::PetSkillCoreItemData& core) {
    Conditions shown;
    shown.fill(NONE);
    const DataManager& tables = DataManager::Instance();
    // Set before the early return below, so that a core for one particular pet still shows its
    // level.
    if (core.petLv > 0) shown[5] = Format("{0:n0}", core.petLv);
    // A named pet is condition enough: race, element, grade, rank and stat then stay "-" and their
    // lines are hidden.
    if (const auto pet = FindRow(tables._PetTable, &JsonData::PetTable::pettable, core.petSidx)) {
        shown[0] = pet->GetName();
        return shown;
    }
    const auto rank = FindRow(tables._GlobalConfigureTable, &JsonData::GlobalConfigureTable::PetPotenGrade,
                              core.petPotenGrade);
    if (core.petRace != Data::PetRace::NONE)
        shown[1] = DataStringConverter::GetPetRaceString(static_cast<int>(core.petRace));
    shown[2] = DataStringConverter::GetElementalString(static_cast<int>(core.elemental));
    if (core.petGrade != Data::Grade::NONE)
        shown[3] = DataStringConverter::GetGradeString(static_cast<int>(core.petGrade));
    shown[4] = rank ? rank->strPotenGrade : "";
    shown[6] = DataStringConverter::GetPetStatString(EnumName(static_cast<Data::Abilitys>(core.petStat)));
    // An empty text, such as that of a rank without a row, becomes "-", so that its line is hidden
    // and not left blank.
    for (std::string& each : shown)
        if (each.empty()) each = NONE;
    return shown;
}

void CoreDetailInfo::Open(ItemCallback ok, ItemRef item) {
    if (!item) return;
    // Both arguments are moved away here, so the item is read through ItemData from now on. Begin
    // also hides the button, which is why ShowBtn has to come later.
    Begin(std::move(item), std::move(ok));
    Conditions conditions;
    int type = 0;
    if (const auto* core = dynamic_cast<const Data::PetSkillCoreItemData*>(ItemData.get())) {
        type = core->tableData->m_nskilltype;
        conditions = ConditionsOf(*core);
        ShowLearner(*core);
        ShowBtn(true, "분해");
        SetBtnMeaning(ButtonFace::Meaning::Destroys);
    } else {
        if (const auto* sealed = dynamic_cast<const Data::UnidentifiedSkillCoreItemData*>(ItemData.get()))
            type = sealed->tableData->m_nskilltype;
        _Learner->SetSpriteName(std::to_string(SOMEBODY));
        // "?" differs from NONE, so a sealed book shows all its lines without telling what the
        // core will ask for.
        conditions.fill("?");
        ShowBtn(true, "봉인해제");
        SetBtnMeaning(ButtonFace::Meaning::GoesOn);
    }
    _Type->Show(DataStringConverter::GetSkillType(type));
    // There are six lines here for seven conditions; the last one, the stat, goes to _PotenType.
    for (size_t i = 0; i < _Condition.size(); ++i) ShowCondition(*_Condition[i], conditions[i]);
    ShowCondition(*_PotenType, conditions.back());
    Arrange();
}

void CoreDetailInfo::ShowLearner(const Data::PetSkillCoreItemData& core) {
    const DataManager& tables = DataManager::Instance();
    const int model =
        ModelOfLearner(core, Data::UserData::Instance()._PetList, OrEmpty(tables._PetTable)->pettable,
                       OrEmpty(tables._GlobalConfigureTable)->PetPotenGrade);
    _Learner->SetSpriteName(std::to_string(model > 0 ? model : SOMEBODY));
}

// What it does not ask for needs no line.
void CoreDetailInfo::ShowCondition(FactLine& line, const std::string& condition) {
    condition == NONE ? line.Hide() : line.Show(condition);
}

void CoreDetailInfo::ShowBtn(bool isShown, const std::string& label) {
    SetBtnLabel(label);
    // Even when asked for, the button stays hidden if Open was given no callback.
    isShown ? ShowActiveBtn(BTN_TYPE::ACTIVE) : HideBtn();
}
