/*
 * Fills the status part of the species popup from one row of the book. Names and grades become
 * coloured text, each stat line is asked which stat it stands for, and growth is shown in the
 * colour of one fixed rank. Nothing is kept between calls, so each call must set every part anew.
 */
#include "ui/species/pet_book_status.h"

#include "data/growth/species_stats.h"
#include "data/model/pets/skill_item.h"
#include "data/tables/rows/pets.h"
#include "data/texts/data_string_converter.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pets/pet_skill_line.h"
#include "ui/pets/pet_stat_line.h"
#include "ui/pieces/window/shown.h"
#include "ui/pieces/window/slide_panel.h"

namespace Text = DataStringConverter;

COMPONENT(PetBookStatus)

namespace {

constexpr std::string_view RANK = "A";  // a species grows like the best of its kind

void ShowElement(const Ref<Sprite>& sprite, int element) {
    const std::string icon = Text::GetElementalIconName(element);
    // An element without an icon name hides its sprite, so the one from the species shown before
    // does not linger.
    SetShown(sprite, !icon.empty());
    if (sprite && !icon.empty()) sprite->SetSpriteName(icon);
}

PetStatLine::Texts TextsOf(const JsonData::PetBookData& species, const PetStatLine& line) {
    const std::string value =
        Format(line.IsPercent() ? "{0:n0}%" : "{0:n0}", SpeciesStat(species, line.Stat()));
    // A species has no parts to add up, so total and whole are the same text and parts stays
    // empty.
    return {.total = value,
            .parts = "",
            .whole = value,
            .rank = InColourOf(RANK, std::string(RANK)),
            .growth = InColourOf(RANK, Format("{0:0.00}", SpeciesGrowth(species, line.Stat())))};
}

}  // namespace

void PetBookStatus::SetPetStatus(const JsonData::PetBookData& species) {
    // The closing [-] ends the grade's colour after the name.
    _Name->SetText(Text::GetGradeColor(species.m_bpetgrade) + species.GetName() + "[-]");
    _Tribe->SetText(Text::GetPetRaceString(species.m_brace));
    _Grade->SetText(Text::GetGradeString(species.m_bpetgrade));
    ShowElement(_Element, species.m_bpetelemental1);
    ShowElement(_SubElement, species.m_bpetelemental2);
    for (const Ref<PetStatLine>& line : _Stats) line->Show(TextsOf(species, *line));
    _AverageString->SetText(InColourOf(RANK, std::string(RANK)));
    _AverageRate->SetText(InColourOf(RANK, Format("{0:0.00}", SpeciesGrowth(species))));
    const int skills[] = {species.m_npetskill1, species.m_npetskill2, species.m_npetskill3};
    for (size_t i = 0; i < _Skills.size(); ++i)
        _Skills[i]->Show(skills[i] > 0 ? SkillItemOf(skills[i]) : nullptr);
}

void PetBookStatus::OnClickDetail() {
    _Detail->Toggle();
}
