/*
 * Turns the integer columns of a species row into points or percent. InThousandths reads or
 * derives a stat in the scale of the columns, and SpeciesStat divides the result once. Growth
 * takes a separate path through GrowthOf and is cut to hundredths while still an integer.
 */
#include "data/growth/species_stats.h"

#include "data/tables/rows/pets.h"

using Data::Abilitys;
using JsonData::PetBookData;

namespace {

constexpr double POINT = 1000;  // columns are in thousandths
constexpr Abilitys PRIMARY[] = {Abilitys::STR, Abilitys::ITL, Abilitys::CON, Abilitys::AGI, Abilitys::DEF};

// Only the five primary stats grow; another stat gives 0, so callers need not check first.
int GrowthOf(const PetBookData& species, Abilitys stat) {
    switch (stat) {
        case Abilitys::STR:
            return species.m_nstrengthincrease;
        case Abilitys::ITL:
            return species.m_nintelligenceincrease;
        case Abilitys::CON:
            return species.m_nconstitutionincrease;
        case Abilitys::AGI:
            return species.m_nagileincrease;
        case Abilitys::DEF:
            return species.m_ndefenceincrease;
        default:
            return 0;
    }
}

// Derived stats are worked out from the primary columns in the same scale: a strength of 10000
// gives a PTK of 30000, which SpeciesStat returns as 30.
double InThousandths(const PetBookData& species, Abilitys stat) {
    const int strength = species.m_nstrength, intelligence = species.m_nintelligence,
              constitution = species.m_nconstitution, agility = species.m_nagile;
    switch (stat) {
        case Abilitys::STR:
            return strength;
        case Abilitys::ITL:
            return intelligence;
        case Abilitys::CON:
            return constitution;
        case Abilitys::AGI:
            return agility;
        case Abilitys::DEF:
            return species.m_ndefence;
        case Abilitys::PTK:
            return strength * 3.0;
        case Abilitys::MTK:
            return intelligence * 3.0;
        case Abilitys::SPD:
            // The 150 is in points and must be scaled up before it is added. Both divisions are
            // between integers and drop fractions of a thousandth. Strength 10000 and agility 5000
            // give 3000 + 150000 + 2500 = 155500, so 155.5.
            return strength * 3 / 10 + 150 * POINT + agility / 2;
        case Abilitys::PDF:
            return strength * 0.5 + constitution;
        case Abilitys::MDF:
            return intelligence * 0.5 + constitution;
        case Abilitys::HPP:
            return constitution * 20.0;
        case Abilitys::HPR:
            return species.m_bthpregen;
        case Abilitys::CRI:
            return species.m_ncriticalrate;
        case Abilitys::CRD:
            return species.m_ncriticaldamage;
        case Abilitys::HIT:
            return species.m_nhitrate;
        case Abilitys::DFP:
            return species.m_ndefencepiercing;
        case Abilitys::EFR:
            return species.m_nregist;
        case Abilitys::REP:
            return species.m_nregistpiercing;
        case Abilitys::DOG:
            return species.m_ndodgerate;
        default:
            return 0;
    }
}

}  // namespace

double SpeciesStat(const PetBookData& species, Abilitys stat) {
    return InThousandths(species, stat) / POINT;
}

double SpeciesGrowth(const PetBookData& species, Abilitys stat) {
    // The integer division has to come first, as it drops the last digit: 1239 becomes 123, then
    // 1.23.
    return GrowthOf(species, stat) / 10 / 100.0;
}

double SpeciesGrowth(const PetBookData& species) {
    int hundredths = 0;
    // Each stat is cut before it is added, so the total agrees with the single growths: 1239 twice
    // gives 2.46, where cutting the sum would give 2.47.
    for (Abilitys stat : PRIMARY) hundredths += GrowthOf(species, stat) / 10;
    return hundredths / 100.0;
}
