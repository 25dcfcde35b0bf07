/*
 * Keeps a list of the bosses present and shows the last of it on a single panel. Init adds a boss
 * and Leave takes it out, falling back to the one before or firing `gone` when the list is empty.
 * Updates may come for any boss: IsOf drops those that are not about the one on show. The list
 * holds bare pointers, so a boss has to Leave before it is destroyed.
 */
#include "screens/battlescene/hud/status/boss_status.h"

#include <vector>

#include "battle/units/target_base.h"
#include "core/global/global_data.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/pets/pet_data.h"
#include "data/model/pets/skill_item.h"
#include "data/texts/data_string_converter.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/battlescene/hud/status/battle_buff_icon.h"
#include "screens/battlescene/hud/status/magic_balls.h"
#include "screens/battlescene/hud/status/unit_gauges.h"
#include "ui/items/item_portrait.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/values/gauge_bar.h"

COMPONENT(BossStatus)

void BossStatus::Init(const TargetBase& boss) {
    bosses_.push_back(&boss);
    Show(boss);
}

void BossStatus::Leave(const TargetBase& boss) {
    // Asked before the erase, since IsOf looks at the end of the list. When another than the shown
    // boss leaves, the panel stays as it is.
    const bool wasShown = IsOf(boss);
    std::erase(bosses_, &boss);
    if (bosses_.empty())
        gone();
    else if (wasShown)
        Show(*bosses_.back());
}

void BossStatus::Show(const TargetBase& boss) {
    _Name->SetText(boss.GetState().GetName());
    const auto element = static_cast<int>(boss.GetState().GetElementalMain());
    _Elemental->SetSpriteName(DataStringConverter::GetElementalIconName(element));
    if (const auto* pet = dynamic_cast<const PetData*>(&boss.GetState())) SetSkill(*pet);
    // Comes before UpdateState: it forgets the last boss's conditions, so that those this one
    // brings along do not flash.
    _BuffIcon->Init(boss);
    UpdateState(boss, true);
    UpdateTimeBar(boss);
}

void BossStatus::SetSkill(const PetData& boss) {
    // Brings a chance in percent to the scale of MAX_RATE: 100 becomes MAX_RATE itself.
    constexpr float PERCENT = Data::GlobalData::MAX_RATE / 100.0f;
    std::vector<std::shared_ptr<Data::PetSkillBookItemData>> skills;
    for (const auto& skill : {boss.skill_normal, boss.skill_active, boss.skill_passive}) {
        // An index of 0 means that there is no skill, and it gets no cell.
        if (skill->skill_idx == 0) continue;
        skills.push_back(SkillItemOf(skill->skill_idx));
        if (skill == boss.skill_active)
            skills.back()->ActiveRate = PERCENT * static_cast<float>(boss.GetSkillChance());
    }
    // The list is captured by copy, because it is local here and the cells may be filled after the
    // return.
    _Skills->Fill<ItemPortrait>(skills.size(), [this, skills](ItemPortrait& cell, int index) {
        cell.SetItemInfo(skills[static_cast<size_t>(index)]);
        cell.HideItemCount();
        cell.SetTooltipInfo(ItemTooltip::TYPE::PET_SKILL, *_TooltipPos,
                            {ItemTooltip::PIVOT::MAX, ItemTooltip::PIVOT::MAX}, {}, {});
        cell.SetEnableTooltip(true, true);
        cell.SetTouchEnable(true);
    });
}

void BossStatus::UpdateState(const TargetBase& boss, bool refreshBuff) {
    if (!IsOf(boss)) return;
    _HpBar->Set(UnitGauges::Of(boss).life);
    _BallGrid->Show(boss.GetState().magicBallStack);
    // Life and studs are set at each call, the conditions only when asked for, as their icons are
    // gathered anew each time.
    if (refreshBuff) _BuffIcon->SetBuffIcon(boss);
}

void BossStatus::UpdateTimeBar(const TargetBase& boss) {
    if (!IsOf(boss)) return;
    const UnitGauges gauges = UnitGauges::Of(boss);
    _NormalTimeBar->Set(gauges.normal);
    _ActiveTimeBar->Set(gauges.active);
}

void BossStatus::ShowConditions(const TargetBase& boss, bool isShown) {
    if (IsOf(boss)) _BuffIcon->Owner().SetActive(isShown);
}
