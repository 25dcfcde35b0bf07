/*
 * Lets the player pick one of a pet's skills and have its two talents rolled again. ShowBefore
 * keeps the old talents in before_, Send raises isAwaited_, and ShowOutcome compares the renewed
 * skill with before_ to choose the marks and the pet's reaction. Texts and stage report their size
 * here, so the sheets grow with what is written on them. TrainingView calls these steps in order
 * and holds the skill they share.
 */
#include "screens/growth/training/pet_skill_training.h"

#include <algorithm>

#include "data/model/items/skill_item_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "engine/toolkit/widget/label.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "screens/growth/training/skill_text.h"
#include "ui/notices/line_text.h"
#include "ui/notices/refuse.h"
#include "ui/pets/pet_skill_line.h"
#include "ui/pieces/window/shown.h"

COMPONENT(PetSkillTraining)

namespace {

// Values from which on the player is warned.
int GetMaxSkillValue(int grade) {
    const auto row = FindRow(DataManager::Instance()._GlobalConfigureTable,
                             &JsonData::GlobalConfigureTable::petskillvaluemax, grade);
    return row ? row->mMaxPopup : 0;
}

Talents TalentsOf(const Data::PetSkillBookItemData& skill) {
    return {skill.jam1, skill.jam2};
}

}  // namespace

void PetSkillTraining::Created() {
    _SkillPick->touched.Add({this, &PetSkillTraining::Choose});
    // Stage and texts both lead to Resized: one sets the room there is, the others the room they
    // need.
    _Compare->TellSizeTo(*this);
    for (const Ref<Label>& text : _Texts) text->TellSizeTo(*this);
}

// A narrow screen shows all smaller but texts, whose lines have room below there.
void PetSkillTraining::Resized() {
    constexpr float LOWEST = 174, HEADING = 64, LINE = 30, ABOVE_EDGE = 20;
    constexpr int LINES = 5;
    // With a stage 400 high, spare is 200 + 20 - 174 = 46, which allows 5 + 1 lines and sheets up
    // to 220 high. A text 150 high then asks for 64 + 150 = 214 and gets it.
    const float spare = std::max(_Compare->Height() / 2 + ABOVE_EDGE - LOWEST, 0.0f);
    // While values count up, the sheets start from their present height, so they may grow but do
    // not shrink between frames.
    float height = IsTelling() ? _Sheets->Height() : LOWEST;  // the numbers of an outcome get longer
    for (const Ref<Label>& text : _Texts) {
        text->SetMaxLines(LINES + static_cast<int>(spare / LINE));
        if (text->Owner().IsShown()) height = std::max(height, HEADING + text->Height());
    }
    _Sheets->SetHeight(std::min(height, LOWEST + spare));
}

void PetSkillTraining::Refresh() {
    ShowPet();
    const auto& books = DataManager::Instance()._SkillBookTable;
    // Without the table of books the first place is marked. Its skill may be missing, which
    // ShowSkill takes as an empty hall.
    const int place = books ? FirstPlace(*pet_, *books) : 0;
    _SkillPick->Mark(place);
    ShowSkill(SkillsOf(*pet_)[static_cast<size_t>(place)]->skill_idx);
}

void PetSkillTraining::Choose(int place) {
    const int skill = SkillsOf(*pet_)[static_cast<size_t>(place)]->skill_idx;
    // A touch on a place without a skill leaves mark, notices and the skill on show as they are.
    if (skill <= 0) return;
    if (LinePlace* lines = LinePlace::Current()) lines->Clear();  // it was about the other skill
    _SkillPick->Mark(place);
    ShowSkill(skill);
}

RowRef<JsonData::TrainingCost> PetSkillTraining::CostOf(int species) const {
    return FindRow(DataManager::Instance()._TraningTable, &JsonData::TrainingTable::petskillvalueenchant,
                   species);
}

bool PetSkillTraining::CanTrain() const {
    return skill_->tableData->m_breinforce == 1 && !IsComplete();
}

bool PetSkillTraining::IsComplete() const {
    // The same condition as in CanTrain: a skill that cannot be trained is neither trainable nor
    // complete, so it gets no button and no note of full training.
    return skill_->tableData->m_breinforce == 1 &&
           IsFullyTrained(skill_->sidx, TalentsOf(*skill_), pet_->grade, DataManager::Instance());
}

void PetSkillTraining::Send(int place, int material) {
    // Must follow ShowBefore, which lowers the flag; BtnTrain keeps that order. Raised before the
    // request goes out, it is up whenever the answer comes.
    isAwaited_ = true;
    HttpManager::SendPost(P_SET_PET_SKILL_TRAINING{.pet_idx = pet_->uid(),
                                                   .pet_sidx = pet_->idx(),
                                                   .skill_sidx = skill_->sidx,
                                                   .target_seq = place,
                                                   .mat_sidx = material},
                          LoadingOption::Full, {}, {this, [this] { isAwaited_ = false; }});
    Report("skill_training");
}

void PetSkillTraining::ShowBefore() {
    _SkillLine->Show(skill_);
    _SkillContent->SetText(skill_->GetDescription());
    before_ = TalentsOf(*skill_);
    isAwaited_ = false;
}

void PetSkillTraining::ShowPossible() {
    ShowPair(_TrainingResultText, skill_->tableData->m_breinforce == 1);
    // A complete skill shows its own values; another shows both talents at the best its pet's
    // grade allows.
    if (IsComplete())
        _ResultContent->Show(skill_);
    else
        _ResultContent->ShowMost(skill_, BestTalent(pet_->grade, DataManager::Instance()));
}

bool PetSkillTraining::IsTelling() const {
    return _ResultContent->IsRolling();
}

void PetSkillTraining::ShowOutcome() {
    const Talents now = TalentsOf(*skill_);
    _ResultContent->Roll(skill_, {TalentMark(before_[0], now[0]), TalentMark(before_[1], now[1])});
    ShowPrice(TrainingPrice::Material::AsBefore);
    // The flag is used up here, so a later change of the pet rolls the text again but brings no
    // second reaction.
    if (std::exchange(isAwaited_, false)) {
        // Both talents must be equal to count as unchanged: {12, 30} after {12, 30} is refused,
        // {15, 30} is met with joy.
        if (now == before_)
            Refuse("예전 방식이 더 나았어요. 그대로 둘게요.");
        else
            React(Feeling::Joy);
    }
    if (IsNearMost(skill_->jam1, skill_->jam2, GetMaxSkillValue(pet_->petTableData->GetGrade())))
        Tell("주의",
             "스킬의 계수가 최대치에 가깝습니다.\n\n계속 강화 진행시 스킬 수치가 하락 할 수 있습니다.");
}
