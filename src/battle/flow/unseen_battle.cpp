#include "battle/flow/unseen_battle.h"

#include <utility>

#include "battle/flow/battle_mgr_base.h"
#include "battle/units/young_pet.h"
#include "engine/scene/object.h"

COMPONENT(UnseenBattle)

UnseenBattle::~UnseenBattle() {
    if (current == this) current = nullptr;
}

void UnseenBattle::RestartBattle() {
    wave = 0;
    isOver = hasBanner_ = waitsForCapture_ = false;
}

void UnseenBattle::ShowWave(int number) {
    wave = number;
    hasBanner_ = true;
}

void UnseenBattle::Frame() {
    if (std::exchange(hasBanner_, false)) BattleMgrBase::Instance->BattleStart();
    if (std::exchange(waitsForCapture_, false) && !isOver) TryToCapture();
}

void UnseenBattle::TryToCapture() {
    constexpr float CONTENT = 0.5f, FULL = 1;
    BattleMgrBase& battle = *BattleMgrBase::Instance;
    const YoungPet* young = battle.GetYoungPet();
    if (dishes.empty() || !young || young->GetSatisPercent() >= CONTENT || young->GetHungerPercent() >= FULL)
        return battle.SummonerCapture();
    const auto dish = std::move(dishes.back());
    dishes.pop_back();
    battle.GiveFood(dish);
}
