#pragma once

#include <memory>
#include <vector>

#include "engine/record/enum_names.h"
#include "screens/growth/training/skill_hall.h"
#include "signals/growth.h"

class CellGrid;
class ItemPortrait;
class PetSkillChangeContent;
class TabBar;
namespace Data {
class ItemDataBase;
}

// Where the new skill comes from.
enum class SkillSource { BASIC, CORE };
ENUM_NAMES(SkillSource, {BASIC, "기본"}, {CORE, "코어"})

// Skill change: one of the three skills gives way to another that the species can learn, or to that of a
// core, which is used up.
class PetSkillChange : public SkillHall, public PetSkillChangeSignals {
public:
    void Created() override;
    void Frame() override;

private:
    void Refresh() override;
    void Choose(int place);
    void ListSkills();
    void ListAgain();
    void ShowCandidate(ItemPortrait& cell, int index);
    void Touch(int index);

    int place_ = 0;
    std::vector<std::shared_ptr<Data::ItemDataBase>> candidates_;
    int touched_ = 0;
    Ref<TabBar> _Tabs;
    Ref<CellGrid> _PetSkillChangeList;
    Ref<PetSkillChangeContent> _PetSkillChangeContent;

    FIELDS_OF(PetSkillChange, SkillHall, _Tabs, _PetSkillChangeList, _PetSkillChangeContent)
};
