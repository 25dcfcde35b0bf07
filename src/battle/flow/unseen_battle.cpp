/*
 * Plays the screen's part without a picture. The battle's calls just raise flags, and Frame
 * answers them later through BattleMgrBase::Instance, in the order banner, capture, team, command.
 * Each flag is lowered before its answer, so one that is raised again during the answer is kept
 * for the next frame.
 */
#include "battle/flow/unseen_battle.h"

#include <utility>

#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/units/summoner/summoner_base.h"
#include "battle/units/young_pet.h"

COMPONENT(UnseenBattle)

UnseenBattle::~UnseenBattle() {
    // A newer screen may have become the current one, and it must stay so.
    if (current == this) current = nullptr;
}

// The dishes left over and isByHand outlast a restart.
void UnseenBattle::RestartBattle() {
    wave = ownTurns = choices = 0;
    isOver = hasBanner_ = waitsForCapture_ = waitsForTeam_ = waitsForCommand_ = false;
}

void UnseenBattle::ShowWave(int number) {
    wave = number;
    hasBanner_ = true;
}

void UnseenBattle::Frame() {
    if (std::exchange(hasBanner_, false)) BattleMgrBase::Instance->BattleStart();
    // The exchange comes first, so the flag is lowered even when the battle is over.
    if (std::exchange(waitsForCapture_, false) && !isOver) TryToCapture();
    if (std::exchange(waitsForTeam_, false)) CallTeam();
    if (std::exchange(waitsForCommand_, false)) GiveCommand();
}

void UnseenBattle::CallTeam() {
    BattleMgrBase::Instance->OnClickTeam();
    BattleMgrBase::Instance->SummonerSummon();
}

void UnseenBattle::GiveCommand() {
    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    SummonerBase* summoner = side ? side->_Summoner.get() : nullptr;
    if (!summoner || !summoner->IsChoosing()) return;
    const auto& books = side->loadout.skills;
    // The skill is the second book; with fewer than two there is none to cast.
    const auto* skill = books.size() > 1 ? books[1].get() : nullptr;
    const bool canSummon = side->CanSummon(),
               canCast = skill && !summoner->IsSilence() && summoner->CanCast(*skill);
    ++ownTurns;
    choices += canSummon || canCast;
    if (canSummon) return CallTeam();
    // Mana is also gathered when the skill was possible but UseActiveSkill refuses it.
    if (!canCast || !summoner->UseActiveSkill(*skill)) summoner->Concentration();
}

void UnseenBattle::TryToCapture() {
    constexpr float CONTENT = 0.5f, FULL = 1;
    BattleMgrBase& battle = *BattleMgrBase::Instance;
    const YoungPet* young = battle.GetYoungPet();
    // Each call gives one dish, the last in the list, and the next waits until the battle asks
    // again. At a satisfaction of 0.5, or once the hunger gauge reaches 1, it captures even with
    // dishes left.
    if (dishes.empty() || !young || young->GetSatisPercent() >= CONTENT || young->GetHungerPercent() >= FULL)
        return battle.SummonerCapture();
    const auto dish = std::move(dishes.back());
    dishes.pop_back();
    battle.GiveFood(dish);
}
