#include "battle/units/summoner/summoner_ai.h"

#include <algorithm>

#include "battle/flow/player_mgr_base.h"
#include "battle/units/summoner/summoner_base.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/pets/pet_data.h"
#include "engine/log.h"

SummonerAI::SummonerAI(SummonerBase& summoner, PlayerMgrBase& side)
    : _SummonerBase(summoner), _Manager(side), _DeckList(side.loadout.deck) {
    std::erase_if(_DeckList, [](const Data::sentry_slot& slot) { return slot.m_petIdx == 0; });
    std::ranges::stable_sort(_DeckList, {}, &Data::sentry_slot::m_bEntry);
}

void SummonerAI::TurnAction(bool isSilence) {
    const Summoned summoned = Summon();
    if (summoned == Summoned::Pets) return;
    if (summoned == Summoned::TooExpensive || isSilence)
        _SummonerBase.Concentration();
    else
        UseActiveSkill();
}

void SummonerAI::TurnSummon() {
    if (Summon() != Summoned::Pets) _SummonerBase.TurnEnd();
}

SummonerAI::Summoned SummonerAI::Summon() {
    _Manager.RemoveTempAddPetAll();
    const Summoned summoned = AddPet();
    if (summoned == Summoned::Pets) _Manager.SummonPet();
    return summoned;
}

SummonerAI::Summoned SummonerAI::AddPet() {
    std::vector<int64_t> placed;
    Summoned otherwise = Summoned::Nothing;
    for (const Data::sentry_slot& slot : _DeckList) {
        const std::shared_ptr<PetData> pet = _Manager.GetBattlePetData(slot.m_petIdx);
        if (!pet) {
            Log::Warning("Pet not found. - ", slot.m_petIdx);
            continue;
        }
        if (!_Manager.IsEnoughSummonMP(pet->summonMP)) {
            otherwise = Summoned::TooExpensive;
            break;
        }
        if (pet->summonState != SummonState::None) continue;
        pet->controlType = _SummonerBase.GetState().controlType;
        BoardCell* cell = _Manager.FreePlaceFor(slot.m_petIdx);
        if (!cell) break;
        if (_Manager.TempAddPet(pet, *cell)) placed.push_back(slot.m_petIdx);
    }
    std::erase_if(_DeckList, [&](const Data::sentry_slot& slot) {
        return std::ranges::find(placed, slot.m_petIdx) != placed.end();
    });
    return placed.empty() ? otherwise : Summoned::Pets;
}

void SummonerAI::UseActiveSkill() {
    const auto& books = _Manager.loadout.skills;
    if (books.size() < 2 || !books[1] || !_SummonerBase.UseActiveSkill(*books[1]))
        _SummonerBase.Concentration();
}
