#include "screens/growth/training/skill_text.h"

#include "data/model/items/skill_item_data.h"
#include "engine/number.h"
#include "engine/scene/object.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(SkillText)

void SkillText::Write(int value1, int value2, bool isHidden) const {
    Owner().Get<Label>()->SetText(GetSkillInfo(*skill_->skillTableData, value1, value2, isHidden,
                                               rolled_ < 1 ? TalentMarks() : marks_));
}

void SkillText::Show(Skill skill, bool isConcealed) {
    skill_ = std::move(skill);
    marks_ = {};
    rolled_ = 1;
    Write(skill_->jam1, skill_->jam2, isConcealed);
}

void SkillText::Roll(Skill skill, TalentMarks marks) {
    skill_ = std::move(skill);
    marks_ = std::move(marks);
    rolled_ = 0;
    Write(0, 0, false);
}

void SkillText::Frame() {
    if (rolled_ >= 1) return;
    rolled_ = std::min(rolled_ + Time::Delta(), 1.0f);
    Write(ToInt(static_cast<float>(skill_->jam1) * rolled_),
          ToInt(static_cast<float>(skill_->jam2) * rolled_), false);
}

void SkillText::Hidden() {
    rolled_ = 1;
}
