/*
 * Writes a skill's description with its values, either at once or counted up by Frame. The share
 * rolled_ drives it: below 1 the text rolls, and Show, ShowMost and Hidden end that by setting it
 * to 1.
 */
#include "screens/growth/training/skill_text.h"

#include "data/model/items/skill_item_data.h"
#include "engine/number.h"
#include "engine/scene/object.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(SkillText)

void SkillText::Write(int value1, int value2, bool areMost) const {
    // Marks are held back until the last step of the count.
    Owner().Get<Label>()->SetText(
        GetSkillInfo(*skill_->skillTableData, value1, value2, areMost, rolled_ < 1 ? TalentMarks() : marks_));
}

void SkillText::Show(Skill skill) {
    skill_ = std::move(skill);
    marks_ = {};
    rolled_ = 1;
    Write(skill_->jam1, skill_->jam2);
}

void SkillText::ShowMost(Skill skill, int talent) {
    Show(std::move(skill));
    Write(talent, talent, true);
}

void SkillText::Roll(Skill skill, TalentMarks marks) {
    skill_ = std::move(skill);
    marks_ = std::move(marks);
    rolled_ = 0;
    Write(0, 0);
}

void SkillText::Frame() {
    if (rolled_ >= 1) return;
    // With a Delta of 0.25, a talent of 80 is written as 20, 40, 60 and 80; the cap makes the last
    // step exact.
    rolled_ = std::min(rolled_ + Time::Delta(), 1.0f);
    Write(ToInt(static_cast<float>(skill_->jam1) * rolled_),
          ToInt(static_cast<float>(skill_->jam2) * rolled_));
}

void SkillText::Hidden() {
    rolled_ = 1;
}
