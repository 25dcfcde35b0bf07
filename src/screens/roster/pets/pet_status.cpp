/*
 * Fills a panel with one pet's name, level, growth, skills and lock. SetPetStatus stores the pet
 * first, and the Show methods then read it from petData_, skipping parts that the layout lacks.
 * Pressing a lock button only sends a request; the icons change when Frame takes
 * RefreshPetLockInfo and calls RefreshLockUI. The layout of the details depends on the width
 * around them and is worked out apart from the pet.
 */
#include "screens/roster/pets/pet_status.h"

#include "core/texts/text.h"
#include "data/growth/training.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/pets/pet_data.h"
#include "data/model/pets/skill_item.h"
#include "data/tables/rows/pets.h"
#include "data/texts/data_string_converter.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "ui/items/tooltip/explained.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pets/pet_skill_line.h"
#include "ui/pets/pet_stat_line.h"
#include "ui/pieces/values/gauge_bar.h"
#include "ui/pieces/values/stat_text.h"
#include "ui/pieces/window/shown.h"
#include "ui/pieces/window/slide_panel.h"

namespace Text = DataStringConverter;

COMPONENT(PetStatus)

namespace {

// GetOri gives the total and GetStates the basic part of it. A total of 1234 is written as
// "1,234".
PetStatLine::Texts TextsOf(const PetData& pet, Data::Abilitys stat, bool isPercent) {
    const float total = pet.GetOri(stat), basic = pet.GetStates(stat);
    // At level 1 nothing has grown yet, so growth reads "?" and the rank text comes from
    // GetLevelOneRate instead of a measured rate.
    const bool isKnown = pet.level() > 1;
    const std::string rank = isKnown ? pet.GetRateString(stat) : "";
    return {.total = Format("{0:n0}", total),
            .parts = Format("({0:n0}[a7cb60]+{1:n0}[-])", basic, BonusShown(total, basic)),
            .whole = StatText(total, basic, isPercent),
            .rank = isKnown ? InColourOf(rank, rank) : pet.GetLevelOneRate(stat),
            .growth = isKnown ? InColourOf(rank, Format("{0:0.00}", pet.GetRate(stat))) : "?"};
}

}  // namespace

// RefreshLockUI comes last because it also repositions the rows, which must happen after their
// texts are set. With null the old texts stay on screen, but petData_ is null from then on and the
// lock buttons do nothing.
void PetStatus::SetPetStatus(const std::shared_ptr<PetData>& pet) {
    petData_ = pet;
    if (!pet) return;
    ShowWho();
    ShowLevel();
    ShowGrowth();
    ShowSkills();
    RefreshLockUI();
}

void PetStatus::ShowWho() {
    const JsonData::PetTableData& species = *petData_->petTableData;
    if (_PetPortrait) {
        _PetPortrait->SetPetInfo(petData_);
        _PetPortrait->SetEntryMark(false);
    }
    // GetGradeColor opens a colour and "[-]" ends it. The colour follows the grade of this pet,
    // while _Grade below names the grade of its species.
    SetText(_Name, Text::GetGradeColor(petData_->grade) + DisplayText(species.m_strpetname) + "[-]");
    SetText(_Tribe, Text::GetPetRaceString(species.m_brace));
    SetText(_Grade, Text::GetGradeString(species.m_bpetgrade));
    // An element without an icon name hides its sprite, so that no icon of the pet shown before is
    // left standing.
    auto showElement = [](const Ref<Sprite>& sprite, int element) {
        const std::string icon = Text::GetElementalIconName(element);
        SetShown(sprite, !icon.empty());
        if (sprite && !icon.empty()) sprite->SetSpriteName(icon);
    };
    showElement(_Element, species.GetMainElemental());
    showElement(_SubElement, species.GetSubElemntal());
}

void PetStatus::ShowLevel() {
    SetText(_LevelText, Format("{0}/{1}", petData_->level(), petData_->levelMax()));
    if (!_ExpBar) return;
    const int64_t exp = petData_->GetExp(), most = petData_->expMax();
    // A pet at its top level gets a full bar. So does one whose expMax is zero or less, which also
    // keeps the division below from dividing by zero.
    if (petData_->level() >= petData_->levelMax() || most <= 0) return _ExpBar->Show(1, 1, "MAX");
    // Divided as doubles, since whole numbers would give 0 for any unfinished level: 250 of 1000
    // is a share of 0.25.
    const double share = static_cast<double>(exp) / static_cast<double>(most);
    _ExpBar->Show(share, 1, Format("{0:n0}/{1:n0}({2:p0})", exp, most, share));
}

void PetStatus::ShowGrowth() {
    // Each line knows its own stat and whether it is a percentage; here it only gets the texts for
    // it.
    for (const Ref<PetStatLine>& line : _Stats)
        if (line) line->Show(TextsOf(*petData_, line->Stat(), line->IsPercent()));
    // The same limit as in TextsOf, so that the average and the single stats become known at the
    // same level.
    const bool isKnown = petData_->level() > 1;
    const std::string rank = petData_->GetAverageRateString();
    SetText(_AverageString, isKnown ? InColourOf(rank, rank) : "?");
    SetText(_AverageRate, isKnown ? InColourOf(rank, Format("{0:0.00}", petData_->GetTotalRate())) : "?");
    SetShown(_AverageRate, isKnown);  // one question mark will do
    // Stats rise by whole points, so the first levels say little of what a pet was born with.
    for (const Ref<Explained>& help : _GrowthHelp)
        help->SetText(
            isKnown ? "지금까지 레벨마다 자란 정도예요. F가 가장 낮고 SS가 가장 높아요. 능력치는 1씩 "
                      "오르기 때문에 처음 몇 레벨은 들쭉날쭉하지만, 자랄수록 타고난 등급에 가까워져요."
                    : "타고난 성장 등급이 이 사이에 있어요. F가 가장 낮고 SS가 가장 높아요. 레벨이 오르면 "
                      "실제로 자란 정도가 나와요.");
}

// While one of them is still to be chosen, none is shown.
void PetStatus::ShowSkills() {
    // A status of 1 or more means that a skill is still to be chosen.
    const bool isChosen = petData_->status() < 1;
    const auto skills = SkillsOf(*petData_);
    for (size_t i = 0; i < _Skills.size(); ++i) {
        // Read before the slot is tested, so SkillsOf has to give an entry for each of the three
        // slots, even where the layout has none.
        const int skill = skills[i]->skill_idx;
        // An unchosen or missing skill is passed on as null instead of being skipped, so the line
        // hears of it when the pet changes.
        if (_Skills[i])
            _Skills[i]->Show(isChosen && skill > 0 ? SkillItemOf(skill, petData_.get()) : nullptr);
    }
}

void PetStatus::RefreshLockUI() {
    if (!petData_) return;
    SetShown(_Lock, petData_->IsLock() != 0);
    SetShown(_Unlock, petData_->IsLock() == 0);
    // Rows of texts and buttons are as wide as what is in them now.
    for (ChildLayout* row : Owner().GetAllBelow<ChildLayout>()) row->Reposition();
}

// Changes nothing on screen by itself. The request names the pet by both its uid and its idx.
void PetStatus::SendLock(bool isLocked) {
    if (!petData_) return;
    Log::Info(isLocked ? "Lock Pet ID :" : "UnLock Pet ID :", petData_->uid());
    HttpManager::SendPost(P_PET_LOCK{.pet_idx = petData_->uid(),
                                     .pet_sidx = petData_->idx(),
                                     .LOCK = isLocked ? LOCK_TYPE::LOCK : LOCK_TYPE::UNLOCK},
                          LoadingOption::Full);
}

void PetStatus::OnClickDetail() {
    if (_Detail) _Detail->Toggle();
}

// With the default detailFrom of 1050, a width of 1100 has room: the stats get 1100 - 692 = 408
// and the facts 692. A width of 900 has none: the stats get 892, the facts all 900, and the detail
// button appears. A layout that has _AllStats must have _Facts and _Detail too, as they are used
// unchecked.
void PetStatus::ShowDetailIfThereIsRoom() {
    constexpr float FACTS = 692, FREE = 8;
    const Widget* around = _AllStats ? _AllStats->Owner().Parent()->Get<Widget>() : nullptr;
    const bool hasRoom = around && around->Width() >= detailFrom;
    if (around) {
        _AllStats->Owner().Get<Widget>()->SetWidth(around->Width() - (hasRoom ? FACTS : FREE));
        // Bottom is read before SetBottom below overwrites it.
        const float aboveButtons = aboveButtons_.Keep(_AllStats->Bottom().value_or(0));
        _AllStats->SetBottom(hasRoom ? FREE : aboveButtons);
        _Facts->SetWidth(hasRoom ? FACTS : around->Width());
    }
    SetShown(_DetailButton, !hasRoom);
    // Only opens: without room, the panel is left as it was.
    if (hasRoom) _Detail->Open();
}

void PetStatus::Frame() {
    // _Lock is tested first, so a layout without it does not take the signal.
    if (_Lock && RefreshPetLockInfo.Take()) RefreshLockUI();
}
