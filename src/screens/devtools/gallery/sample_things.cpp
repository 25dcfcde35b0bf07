/*
 * Gives card cells sample contents worked out from a number, so the same number brings the same
 * look each time. Numbers past the end of a list wrap around, and they are expected to start at 0.
 */
#include "screens/devtools/gallery/sample_things.h"

#include <algorithm>
#include <array>

#include "engine/draw/picture/atlas.h"

namespace {

constexpr int GRADES = 6;

struct SampleCreature {
    const char* atlas;
    const char* face;
    const char* element;
};
constexpr std::array<SampleCreature, GRADES> SAMPLE_CREATURES = {{{"101", "101012", "Chapro_light"},
                                                                  {"106", "106021", "Chapro_Earth"},
                                                                  {"100", "100122", "Chapro_fire"},
                                                                  {"112", "112011", "Chapro_wind"},
                                                                  {"100", "100133", "Chapro_water"},
                                                                  {"102", "102012", "Chapro_dark"}}};

}  // namespace

void ShowSampleThing(CardCell& cell, int kind, int number) {
    constexpr std::array ATLASES = {"EquipItemAtlas", "CookMaterialAtlas", "MaterialAtlas"};
    const char* name = ATLASES[static_cast<size_t>(kind) % ATLASES.size()];
    const AtlasRef atlas = Atlas::Named(name);
    // Without this an atlas with no names would make the modulo below divide by zero. The cell is
    // left as it was.
    if (!atlas || atlas->Names().empty()) return;
    cell.SetPicture(name, atlas->Names()[static_cast<size_t>(number) % atlas->Names().size()]);
    // The grade falls by one every seven numbers: 0 to 6 give 6, 7 to 13 give 5, and from 35 on it
    // stays at 1.
    cell.SetGrade(GRADES - std::min(number / 7, GRADES - 1));
    // Kind 0 shows an enhancement of 0, 3, 6 or 9, the others a count from 1 to 90: number 13
    // gives 1 + 91 % 90 = 2.
    if (kind == 0)
        cell.SetEnhancement(number % 4 * 3);
    else
        cell.SetCount(1 + number * 7 % 90);
}

void ShowSampleCreature(CardCell& cell, int number) {
    const SampleCreature& creature = SAMPLE_CREATURES[static_cast<size_t>(number) % SAMPLE_CREATURES.size()];
    cell.SetPicture(creature.atlas, creature.face);
    cell.SetGrade(number % GRADES + 1);
    cell.SetLevel(8 + number * 6);
    cell.SetElements(creature.element, number == 1 ? "Chapro_water" : "");
}
