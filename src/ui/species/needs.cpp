/*
 * Builds the requirement texts for evolution, rebirth and variation from the altar tables. Each
 * function looks up one configuration row, returns an empty string if there is none, and otherwise
 * fills a display text with the row's numbers.
 */
#include "ui/species/needs.h"

#include "core/texts/text.h"
#include "data/growth/altars.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "data/texts/data_string_converter.h"
#include "engine/text/format.h"

using JsonData::Altartable;

std::string NeedsOfEvolution(int grade) {
    const auto need = FindRow(DataManager::Instance()._AltarTable, &Altartable::evolutionconfig, grade);
    if (!need) return "";
    // DisplayText gets the text with its placeholders still in it and Format fills what comes
    // back, so that text must keep {0} to {2} in these meanings.
    return Format(DisplayText("레벨 [a7cb60]{0:n0}[-]이상\n성장 잠재력 [a7cb60]{1}[-]이상\n보유 영혼력 "
                              "[a7cb60]{2:n0}%[-]이상"),
                  need->m_bevolutionuselevel, DataStringConverter::GetGrowRankString(need->m_nneedpotential),
                  SoulPercent(need->m_nneedghostpoint));
}

std::string NeedsOfRebirth(int grade) {
    const auto need = FindRow(DataManager::Instance()._AltarTable, &Altartable::rebirthconfig, grade);
    if (!need) return "";
    return Format(DisplayText("레벨 [a7cb60]{0:n0}[-]이상\n보유 영혼력 [a7cb60]{1:n0}%[-]이상"),
                  need->m_brebirthneedlevel, SoulPercent(need->m_nrebirthneedghostpoint));
}

std::string NeedsOfVariation() {
    // Variation takes no grade: row 1 serves for every species, and the level is part of the text
    // itself.
    const auto need = FindRow(DataManager::Instance()._AltarTable, &Altartable::PetVariationConfig, 1);
    if (!need) return "";
    return Format(DisplayText("레벨 1이상\n보유 영혼력 [a7cb60]{0:n0}%[-]이상"),
                  SoulPercent(need->nNeedGhostPoint));
}
