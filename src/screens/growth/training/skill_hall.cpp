/*
 * Fills the strip of skills, puts the pet on its stage and lets it react to outcomes. Touches on a
 * place go out through touched with its index, and the listener answers with Mark. Renew swaps
 * pet_ for the player's present record, so it has to come before ShowPet when the pet has changed.
 */
#include "screens/growth/training/skill_hall.h"

#include "data/growth/training.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/pets/skill_item.h"
#include "data/model/user_data.h"
#include "data/tables/rows/items.h"
#include "engine/scene/object.h"
#include "engine/sound/cues.h"
#include "engine/toolkit/touch/touch.h"
#include "ui/items/item_portrait.h"

COMPONENT(SkillPick)

void SkillPick::Created() {
    for (size_t i = 0; i < _Places.size(); ++i)
        TouchArea::On(*_Places[i]).click.Add({this, [this, i](Object&) { touched(static_cast<int>(i)); }});
}

void SkillPick::Show(const PetData& pet) {
    const auto skills = SkillsOf(pet);
    for (size_t i = 0; i < skills.size(); ++i) {
        const int skill = skills[i]->skill_idx;
        const auto book = skill > 0 ? SkillItemOf(skill, &pet) : nullptr;
        _Skills[i]->Owner().SetActive(book != nullptr);
        if (!book) continue;
        _Skills[i]->SetItemInfo(book);
        // The area around the place reports the touch, so the portrait takes none itself.
        _Skills[i]->SetTouchEnable(false);
        _Skills[i]->SetEnable(!isForTraining || book->tableData->m_breinforce == 1);
    }
}

void SkillPick::Mark(int place) {
    for (size_t i = 0; i < _Marks.size(); ++i) _Marks[i]->SetActive(static_cast<int>(i) == place);
}

void SkillHall::Hidden() {
    _Glory->SetActive(false);
    PetView::Hidden();
}

void SkillHall::React(Feeling feeling) {
    const struct {
        Cue cue;
        // Indexed by Feeling, so the rows must keep its order: Dismay, Joy, Triumph.
        const char* state;
    } reactions[] = {{Cue::Refusal, "damage"}, {Cue::Reward, "skill01"}, {Cue::LevelUp, "attack"}};
    const auto& [cue, state] = reactions[static_cast<size_t>(feeling)];
    PlayCue(cue);
    _PetModel->Play(state);
    // Also puts out the glory of an earlier triumph when the next feeling is a lesser one.
    _Glory->SetActive(feeling == Feeling::Triumph);
}

void SkillHall::ShowPet() {
    _Glory->SetActive(false);
    _PetModel->ShowPet(*pet_);
    _PetStatus->SetPetStatus(pet_);
    if (_SkillPick) _SkillPick->Show(*pet_);
}

bool SkillHall::Renew() {
    const auto now = pet_ ? Data::UserData::Instance().GetPetData(pet_->uid()) : nullptr;
    // When the pet is gone, pet_ keeps the old record, so callers have to heed the false.
    if (now) pet_ = now;
    return now != nullptr;
}
