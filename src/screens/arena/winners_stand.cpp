/*
 * Takes the first three out of a ranking's rows and puts them with their teams on the steps of a
 * stand. The caller's rows are changed by this, so what remains in them is the list without the
 * winners. Created notes the heights as laid out, and Resized starts from these each time, so that
 * growth does not add up.
 */
#include "screens/arena/winners_stand.h"

#include <algorithm>

#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pets/pet_portrait.h"

namespace ColosseumUI {

COMPONENT(Winner)
COMPONENT(WinnersStand)

void Winner::Show(const ColosseumRankList* rival) {
    _Somebody->SetActive(rival != nullptr);
    if (!rival) return;
    ShowRival(*rival);
    _Medal->SetSpriteName(Format("medal_{0}", rival->rank));
    ShowTeam(*rival);
}

void Winner::ShowTeam(const ColosseumRankList& rival) {
    const std::vector<ArenaRules::TeamPet> team = TeamOf(rival);
    const std::array<Sprite*, 3> figures{_First.get(), _Others[0].get(), _Others[1].get()};
    _First->SetSize(Vec2(tallest));
    for (size_t i = 0; i < figures.size(); ++i) {
        // A place beyond the end of the team, or a species that the table lacks, gives null; its
        // figure and level are then hidden.
        const auto species = i < team.size() ? FindRow(DataManager::Instance()._PetTable,
                                                       &JsonData::PetTable::pettable, team[i].species)
                                             : nullptr;
        figures[i]->Owner().SetActive(species != nullptr);
        _Levels[i]->Owner().SetActive(species != nullptr);
        if (!species) continue;
        if (team[i] == ArenaRules::UNSEEN)
            figures[i]->SetSprite("999", species->GetIconName());
        else
            figures[i]->SetSprite("Creatures", std::to_string(species->m_nmodelprefab));
        _Levels[i]->SetText(Format("Lv.{0}", team[i].level));
        if (i == 0) _Foot->SetSpriteName(Format("foot_{0}", species->GetGrade()));
    }
    // Three figures have room, so a team of four shows this sign for the last.
    _Hidden->SetActive(team.size() > figures.size());
    _Unseen->SetPetInfo(PetPortrait::PET, ArenaRules::UNSEEN.species);
}

void WinnersStand::Created() {
    height_ = Owner().Get<Widget>()->Height();
    for (size_t i = 0; i < _Steps.size(); ++i) {
        heights_[i] = _Steps[i]->Owner().Get<Widget>()->Height();
        _Steps[i]->Front().TellSizeTo(*this);
    }
}

void WinnersStand::Resized() {
    constexpr float AROUND = 34;
    // Starting at 0 keeps the steps from shrinking below their layout. A front of 190 on a step of
    // 200 lacks 190 + 34 - 200 = 24, and all steps and the stand grow by 24.
    float more = 0;
    for (size_t i = 0; i < _Steps.size(); ++i)
        more = std::max(more, _Steps[i]->Front().Bounds().Size().y + AROUND - heights_[i]);
    for (size_t i = 0; i < _Steps.size(); ++i)
        _Steps[i]->Owner().Get<Widget>()->SetHeight(heights_[i] + more);
    auto& whole = *Owner().Get<Widget>();
    // At an unchanged height the list stays where the player has scrolled it.
    if (whole.Height() == height_ + more) return;
    whole.SetHeight(height_ + more);
    if (auto* list = Owner().GetAbove<ScrollView>()) list->ResetPosition();  // the list begins higher now
}

void WinnersStand::TakeFrom(std::vector<ColosseumSlot::Row>& rows) {
    constexpr std::array<int, 3> RANKS{2, 3, 1};
    bool isTaken = false;
    for (size_t i = 0; i < _Steps.size(); ++i) {
        // Finds the first row of that rank; a second one with the same rank stays in the list.
        const auto winner = std::ranges::find(rows, RANKS[i], [](const auto& row) { return row.rival.rank; });
        const bool isThere = winner != rows.end();
        _Steps[i]->Show(isThere ? &winner->rival : nullptr);
        // Comes after Show, because erasing moves the later rows and the iterator would no longer
        // point at the winner.
        if (isThere) rows.erase(winner);
        isTaken |= isThere;
    }
    Owner().SetActive(isTaken);
}

}  // namespace ColosseumUI
