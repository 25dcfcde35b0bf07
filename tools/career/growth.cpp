// What a player does for single friends: the altar and the training hall.
#include <algorithm>
#include <functional>
#include <set>
#include <utility>

#include "data/growth/evolution.h"
#include "data/model/pets/pet_data.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "net/commands/pet.h"
#include "sandbox/game/rules/creatures.h"
#include "tools/career/player.h"

using namespace JsonData;
using GuildUI::QuestTrigger;

namespace {

constexpr int SKILLS = 3;  // of each friend

// The rule for evolution works on PetData, so the packet is converted first. Evolve and LittleOnes
// both ask here and so agree on who is ready.
EvolutionState StateOf(const P_PET_LIST_INFO& pet) {
    PetData data;
    data.SetInfoFromPacket(pet);
    return EvolutionStateOf(data, *Tables()._AltarTable);
}

}  // namespace

// Of each species one stays, those of the team first. The others leave pieces of their souls.
void CareerPlayer::PartWithTwins() {
    const std::vector<const P_PET_LIST_INFO*> team = BestPets();
    std::set<int> species;
    for (const P_PET_LIST_INFO* pet : team) species.insert(pet->sidx);
    std::vector<P_PET_LIST_INFO> others;
    // Compares addresses: the team points into me_.pets, so this must be done before any request
    // can change that list. The others are copied for the same reason.
    for (const P_PET_LIST_INFO& pet : me_.pets)
        if (std::ranges::count(team, &pet) == 0) others.push_back(pet);
    // The most experienced of a species comes first and is therefore the one that stays.
    std::ranges::stable_sort(others, std::greater(), &P_PET_LIST_INFO::exp);
    // insert fails when the species is already there. With two of a species outside the team, at
    // 500 and 200 exp, the first stays and the second goes; if the team has that species, both go.
    for (const P_PET_LIST_INFO& pet : others)
        if (!species.insert(pet.sidx).second) Try(P_SET_PET_DISASSEMBLE{pet.idx, pet.sidx});
}

std::vector<int64_t> CareerPlayer::LittleOnes() const {
    std::vector<P_PET_LIST_INFO> young;
    std::ranges::copy_if(me_.pets, std::back_inserter(young),
                         [](const P_PET_LIST_INFO& pet) { return StateOf(pet) == EvolutionState::NotYet; });
    // Needed before the minimum below, which must not be taken of an empty list.
    if (young.empty()) return {};
    // Only the lowest grade among those not yet ready counts, so the answer may leave out many who
    // still have to grow.
    const int grade = std::ranges::min(young, {}, &P_PET_LIST_INFO::grade).grade;
    std::vector<int64_t> little;
    for (const P_PET_LIST_INFO& pet : young)
        if (pet.grade == grade) little.push_back(pet.idx);
    return little;
}

bool CareerPlayer::Evolve() {
    // Copies, because a request may change me_.pets while the loop runs. One success ends the
    // call, so the caller has to ask again for the next.
    std::vector<P_PET_LIST_INFO> ready;
    std::ranges::copy_if(me_.pets, std::back_inserter(ready),
                         [](const P_PET_LIST_INFO& pet) { return StateOf(pet) == EvolutionState::Ready; });
    // The team misses a common one least.
    std::ranges::stable_sort(ready, {},
                             [](const P_PET_LIST_INFO& pet) { return std::pair(pet.grade, pet.lv); });
    for (const P_PET_LIST_INFO& pet : ready) {
        const auto price = FindRow(Tables()._AltarTable, &Altartable::petevolutiontable, pet.sidx);
        for (int piece : {price->m_npointtoidx1_1, price->m_npointtoidx1_2})
            while (Try(P_SET_PET_EVOLUTION{.pet_idx = pet.idx, .pet_sidx = pet.sidx, .mtlIdx = piece})) {
                // The outcome stands in the player's own list and not in the copy, so the creature
                // is looked up again.
                P_PET_LIST_INFO grown = *std::ranges::find(me_.pets, pet.idx, &P_PET_LIST_INFO::idx);
                // An accepted request can still fail, so the same piece is tried again until the
                // request itself is refused; then the other piece has its turn.
                if (grown.status == 0) continue;  // it failed
                P_SET_PET_SKILL choice{.pet_idx = grown.idx, .pet_sidx = grown.sidx};
                for (int slot = 1; slot <= SKILLS; ++slot) {
                    const SkillSlot skill = SlotOf(grown, slot);
                    // New values are taken only where their sum is better: 25 + 28 replaces 30 +
                    // 20, but 24 + 26 does not.
                    if (skill.newValue1 + skill.newValue2 > skill.value1 + skill.value2)
                        choice.targetSkills.push_back(slot);
                }
                Try(choice);
                Report(QuestTrigger::EVOLUTIONSUCCNT);
                return true;
            }
    }
    return false;
}

// The weakest skill of the team first.
bool CareerPlayer::TrainSkill(bool isAskedFor) {
    struct Lesson {
        int potency;  // of both values
        P_PET_LIST_INFO pet;
        int slot, skill;
    };
    std::vector<Lesson> lessons;
    for (const P_PET_LIST_INFO* friendly : BestPets()) {
        // The lesson keeps its own copy, since the pointers from BestPets go into a list that
        // training may change.
        P_PET_LIST_INFO pet = *friendly;
        const auto limits = OrEmpty(
            FindRow(Tables()._GlobalConfigureTable, &GlobalConfigureTable::petskillvaluemax, pet.grade));
        for (int slot = 1; slot <= SKILLS; ++slot) {
            const SkillSlot skill = SlotOf(pet, slot);
            const auto book =
                OrEmpty(FindRow(Tables()._SkillBookTable, &SkillBookTable::petskillbook, skill.skill));
            // Measured against the lowest plus the highest value allowed, which is what two
            // middling values add up to. With a range of 10 to 50 the bound is 60, so 35 + 20 is
            // still trained and 35 + 25 is not.
            const int potency = skill.value1 + skill.value2;
            // As long as every other lesson brings something.
            const bool isWorthIt = potency < limits->m_nskillvaluemin + limits->m_nskillvaluetmax;
            // A lesson that is asked for skips the question of worth, but the skill must be marked
            // as trainable in either case.
            if (book->m_breinforce == 1 && (isAskedFor || isWorthIt))
                lessons.push_back({potency, pet, slot, skill.skill});
        }
    }
    std::ranges::stable_sort(lessons, {}, &Lesson::potency);
    for (const Lesson& lesson : lessons) {
        const auto price =
            FindRow(Tables()._TraningTable, &TrainingTable::petskillvalueenchant, lesson.pet.sidx);
        // One that is too dear does not end the search, as the next creature may have another
        // price.
        if (!price || !Affords(P_SET_PET_SKILL_TRAINING::cmd,
                               static_cast<Data::ITEM_TYPE>(price->m_btitemtype), price->m_nneedmoney))
            continue;
        for (int piece : {price->m_npointtoidx1, price->m_npointtoidx2})
            if (Try(P_SET_PET_SKILL_TRAINING{lesson.pet.idx, lesson.pet.sidx, lesson.skill, lesson.slot,
                                             piece})) {
                Report(QuestTrigger::TRAININGCNT);
                // One lesson for each call: its values have changed, so the next call ranks all
                // skills anew.
                return true;
            }
    }
    return false;
}
