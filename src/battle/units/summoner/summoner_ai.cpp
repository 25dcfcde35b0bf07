/*
 * Picks a summoner's move when no player does. Summon clears the provisional placements, lets
 * AddPet fill free places from deckList_ and has manager_ summon what was placed. When no pet
 * came, TurnAction goes on to a skill or to gathering mana, while TurnSummon just ends the turn.
 */
#include "battle/units/summoner/summoner_ai.h"

#include <algorithm>

#include "battle/flow/player_mgr_base.h"
#include "battle/units/summoner/summoner_base.h"
#include "data/model/pets/pet_data.h"
#include "engine/log.h"

SummonerAI::SummonerAI(SummonerBase& summoner, PlayerMgrBase& side)
    : summonerBase_(summoner), manager_(side), deckList_(side.loadout.deck) {
    std::erase_if(deckList_, [](const Data::sentry_slot& slot) { return slot.m_petIdx == 0; });
    // The sort is stable, so slots with equal m_bEntry keep their deck order.
    std::ranges::stable_sort(deckList_, {}, &Data::sentry_slot::m_bEntry);
}

void SummonerAI::TurnAction(bool isSilence) {
    const Summoned summoned = Summon();
    if (summoned == Summoned::Pets) return;
    // A pet that is too dear also rules out the skill, whose cost would put the pet off further.
    if (summoned == Summoned::TooExpensive || isSilence)
        summonerBase_.Concentration();
    else
        UseActiveSkill();
}

void SummonerAI::TurnSummon() {
    if (Summon() != Summoned::Pets) summonerBase_.TurnEnd();
}

SummonerAI::Summoned SummonerAI::Summon() {
    manager_.RemoveTempAddPetAll();
    const Summoned summoned = AddPet();
    if (summoned == Summoned::Pets) manager_.SummonPet();
    return summoned;
}

SummonerAI::Summoned SummonerAI::AddPet() {
    std::vector<int64_t> placed;
    Summoned otherwise = Summoned::Nothing;
    for (const Data::sentry_slot& slot : deckList_) {
        const std::shared_ptr<PetData> pet = manager_.GetBattlePetData(slot.m_petIdx);
        if (!pet) {
            Log::Warning("Pet not found. - ", slot.m_petIdx);
            continue;
        }
        if (!manager_.IsEnoughSummonMP(pet->summonMP)) {
            otherwise = Summoned::TooExpensive;
            // Ends the search instead of trying cheaper pets further back, so the deck order
            // holds.
            break;
        }
        if (pet->summonState != SummonState::None) continue;
        pet->controlType = summonerBase_.GetState().controlType;
        BoardCell* cell = manager_.FreePlaceFor(slot.m_petIdx);
        if (!cell) break;
        if (manager_.TempAddPet(pet, *cell)) placed.push_back(slot.m_petIdx);
    }
    // Erased only after the loop, which still refers into deckList_.
    std::erase_if(deckList_, [&](const Data::sentry_slot& slot) {
        return std::ranges::find(placed, slot.m_petIdx) != placed.end();
    });
    return placed.empty() ? otherwise : Summoned::Pets;
}

void SummonerAI::UseActiveSkill() {
    const auto& books = manager_.loadout.skills;
    // The size is tested before books[1] is read. A refused skill falls back on Concentration,
    // which ends the turn.
    if (books.size() < 2 || !books[1] || !summonerBase_.UseActiveSkill(*books[1]))
        summonerBase_.Concentration();
}
