/*
 * Drives a battle frame by frame. While no turn runs, time fills the gauges in fixed steps;
 * PushTurn queues a unit, PopTurn takes the front of the first filled queue in tier order, and
 * StartTurn makes that unit the holder. EndTurn only marks the turn as over; Frame calls
 * ProcessTurnEnd once EffectManager::isEffectLast() is true, and then the next turn may begin.
 * _TurnState, turnTarget_ and isTurnEnd_ together say where a turn stands. Reset has to come
 * before SetConfig, since closing the last battle also drops the current context.
 */
#include "battle/flow/battle_mgr_base.h"

#include <algorithm>
#include <utility>

#include "battle/effects/effect_manager.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/ground/battle_screen.h"
#include "battle/units/target_base.h"
#include "core/notices.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "engine/number.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/time/clock.h"

using Data::ControlType;

BattleMgrBase::BattleMgrBase(std::unique_ptr<BattleSide> player, std::unique_ptr<BattleSide> enemy)
    : _PlayerSide(std::move(player)), _EnemySide(std::move(enemy)) {
    current = Instance = this;
}

BattleMgrBase::~BattleMgrBase() {
    if (Instance == this) Instance = nullptr;
    if (BattleContext::current == &context_) BattleContext::current = nullptr;
}

void BattleMgrBase::ReportFaulty(const std::string& what) {
    Log::Error(what);
    PushFault(what);
}

// ---- Set-up ----------------------------------------------------------------------------------------

void BattleMgrBase::Reset() {
    // Has to come before places is filled anew, for it destroys the old map object that places
    // still holds.
    CloseBattle();
    isTutorial = false;
    battleResultState = GameState::None;
    turnTimeOut_ = sinceStep_ = 0;
    recoveryRTime_ = turnCount_ = 0;
    places = BattleScreen::current ? BattleScreen::current->Places() : BattlePlaces::Around(Owner());
    places.map = &Object::Make("Fighters", places.map.get());
    for (ControlType side : {ControlType::Player, ControlType::Enemy}) {
        const auto& positions = side == ControlType::Player ? places.player : places.enemy;
        for (size_t i = 0; i < positions.size(); ++i) Side(side).cells[i].position = positions[i];
    }
}

bool BattleMgrBase::SetConfig(int row) {
    const auto& tables = DataManager::Instance()._BattleConfig;
    const auto config = FindRow(tables, &JsonData::BattleConfig::BattleCfgData, row);
    // A missing row gives default numbers instead of those of the last battle. The context is
    // still set up; only the return value tells.
    _Config = config ? *config : JsonData::BattleCfgData();
    if (tables) _Config.Init(*tables);
    context_.BuffMin = Basic().nBuffMin;
    context_.BuffMax = Basic().nBuffMax;
    context_.summon = &Summon();
    context_.IsColosseum = IsColosseum();
    BattleContext::current = &context_;
    return config != nullptr;
}

void BattleMgrBase::CloseBattle() {
    CancelAllCalls();
    EffectManager::Clear();
    ForgetTurns();
    _GameState = GameState::None;
    isSelectMode = isSummon = false;
    _PlayerSide->Forget();
    _EnemySide->Forget();
    if (places.map) places.map->Destroy();
    battleTime_ = 0;
    if (BattleContext::current == &context_) BattleContext::current = nullptr;
}

const Loadout* BattleMgrBase::GetLoadout(ControlType side) {
    const PlayerMgrBase* summoning = GetPlayerMgr(side);
    return summoning ? &summoning->loadout : nullptr;
}

// ---- The frame -------------------------------------------------------------------------------------

void BattleMgrBase::Frame() {
    auto isIdle = [this] { return _TurnState == TurnState::None || _TurnState == TurnState::Wait; };
    if (isSimulate) {
        // A simulation only takes turns from the queues; gauges, clock and time limits stand
        // still.
        if (isIdle()) PopTurn();
    } else if (_GameState == GameState::Ing) {
        // Before FillGauges, so a turn already queued starts first and the gauges then stay as
        // they are.
        if (isIdle()) PopTurn();
        FillGauges();
        battleTime_ += Time::Delta();
        CheckTimeOut();
        CheckTurnTimeOut();
    }
    // Without a holder nobody could end the turn through EndTurn, and CheckTurnTimeOut skips such
    // a turn, so it would run for ever.
    if (_TurnState == TurnState::Turn && !isTurnEnd_ && !turnTarget_) {
        ReportFaulty("The unit whose turn runs is gone");
        isTurnEnd_ = true;
    }
    if (EffectManager::isEffectLast()) isTurnEnd_ ? ProcessTurnEnd() : ShowBeaten();
    hudDelay = 0;
}

void BattleMgrBase::FillGauges() {
    if (_TurnState != TurnState::None) return;
    // Frame times summed as floats may end just short of STEP; the tolerance lets this count as a
    // full step.
    constexpr float ROUNDING = 1e-4f;
    sinceStep_ += Time::Delta();
    // The first full gauge ends it: what comes after depends on that turn.
    for (; sinceStep_ >= STEP - ROUNDING && _TurnState == TurnState::None && !IsTurnQueued();
         sinceStep_ -= STEP) {
        // A long frame makes up several steps: time for 3.5 steps runs three and keeps half a step
        // for the next frame, unless a turn gets queued on the way.
        TurnTimer();
        _PlayerSide->Update();
        _EnemySide->Update();
    }
}

bool BattleMgrBase::IsTurnQueued() const {
    return !std::ranges::all_of(turnQueues_, &std::vector<TurnData>::empty);
}

void BattleMgrBase::ProcessTurnEnd() {
    // Cleared first, so units that act on the turn's end find no turn running.
    _TurnState = TurnState::None;
    isTurnEnd_ = false;
    // When both fall together the player has lost.
    _PlayerSide->TurnEndprocess();
    _EnemySide->TurnEndprocess();
}

// Whoever strikes comes home first. As long as the summoner chooses, she may still heal the beaten.
void BattleMgrBase::ShowBeaten() {
    const TargetBase* holder = turnTarget_.get();
    if (_TurnState != TurnState::Turn || isSimulate || !holder || holder->IsChoosing() ||
        holder->IsStriking())
        return;
    for (const BattleSide* side : {_PlayerSide.get(), _EnemySide.get()})
        side->ForEach([holder](TargetBase& unit) {
            if (&unit != holder) unit.ShowBeaten();
        });
}

void BattleMgrBase::CheckTurnTimeOut() {
    constexpr float LONGEST = 90;
    const TargetBase* holder = turnTarget_.get();
    // A player may think for as long as they like. After EndTurn there is no holder, so waiting
    // for effects is not timed either.
    if (_TurnState != TurnState::Turn || !holder || (holder->IsSummoner() && !holder->IsAuto())) return;
    turnTimeOut_ += Time::Delta();
    if (turnTimeOut_ < LONGEST) return;
    auto word = [](bool value) { return value ? "True" : "False"; };
    ReportFaulty("Turn time out: " + Format("tName = {0}, isTurnEnd = {1}, isEffectLast = {2}",
                                            holder->Owner().Name(), word(isTurnEnd_),
                                            word(EffectManager::isEffectLast())));
    turnTimeOut_ = 0;
    ProcessTurnEnd();
}

void BattleMgrBase::TurnTimer() {
    recoveryRTime_ = ToInt(static_cast<double>(recoveryRTime_) +
                           ToInt(STEP * 1000 * static_cast<float>(Basic().nRturnValue)));
    if (recoveryRTime_ < Basic().nRturn) return;
    // What goes beyond nRturn is dropped: with 300 a step and a limit of 1000 it counts 300, 600,
    // 900, 1200 and starts again at 0, not 200.
    recoveryRTime_ = 0;
    ChangeDamageDec();
}

void BattleMgrBase::ChangeDamageDec() {
    // The second number is the cap: with {0, 50} and 20 a time the value goes from 0 to 20, 40, 50
    // and stays there.
    const std::vector<int>& range = Basic().nDamageDec;
    if (IsColosseum() && range.size() >= 2)
        _DamageDecValue = std::min(_DamageDecValue + Basic().nDamageDecTurn, range[1]);
}

// ---- Turns -----------------------------------------------------------------------------------------

void BattleMgrBase::PushTurn(TurnType type, TargetBase* pet, TurnTier tier, bool isFirst) {
    if (!pet) return;
    std::vector<TurnData>& queue = turnQueues_[static_cast<size_t>(tier)];
    queue.insert(isFirst ? queue.begin() : queue.end(), {type, GetBattleTime(), pet});
    // T3 keeps the order of pushing. In the other tiers sorting overrides isFirst except between
    // equals: second 11 comes before second 12, and within 12 agility 100 before 80.
    if (tier == TurnTier::T3) return;
    // The earlier second first, then the more agile.
    std::ranges::stable_sort(queue, {}, [](const TurnData& turn) {
        const TargetBase* unit = turn.turnTarget.get();
        return std::pair(turn.battleTime, unit ? -unit->GetState().GetOri(Skill::Refer::AGI) : 0.0f);
    });
}

void BattleMgrBase::DeleteQueue(const TargetBase& pet) {
    for (std::vector<TurnData>& queue : turnQueues_)
        std::erase_if(queue, [&](const TurnData& turn) { return turn.turnTarget == &pet; });
}

void BattleMgrBase::ForgetTurns() {
    turnQueues_ = {};
    // A delayed end left running would strike later: during a capture EndTurn calls CaptureEndTurn
    // even without a unit.
    CancelCall<&BattleMgrBase::EndTempTurn>();
    turnTarget_ = tempTarget_ = nullptr;
    _TurnState = TurnState::None;
    isTurnEnd_ = false;
}

void BattleMgrBase::PopTurn() {
    const auto filled = std::ranges::find(turnQueues_, false, &std::vector<TurnData>::empty);
    if (filled == turnQueues_.end()) return;
    // Copied and removed before it runs, because the queues may change while the unit acts.
    const TurnData turn = filled->front();
    filled->erase(filled->begin());
    TargetBase* unit = turn.turnTarget.get();
    // The turn of a gone or dead unit is dropped without starting; a later frame takes the next
    // one.
    if (!unit || unit->IsDead()) return;
    StartTurn(*unit);
    ++turnCount_;
    try {
        switch (turn.turnType) {
            case TurnType::Normal:
                return unit->TurnNormal();
            case TurnType::Active:
                return unit->TurnActive();
            case TurnType::Summon:
            case TurnType::FirstSummon:
                return unit->TurnSummon();
            default:
                EndTurn(unit);
        }
    } catch (const std::exception& fault) {
        ReportFaulty("A turn of " + unit->Owner().Name() + " failed: " + fault.what());
        if (turnTarget_) EndTurn(turnTarget_.get());
    }
}

void BattleMgrBase::StartTurn(TargetBase& turnTarget) {
    if (_GameState != GameState::Capture) _TurnState = TurnState::Turn;
    turnTarget_ = &turnTarget;
    turnTimeOut_ = sinceStep_ = 0;
}

void BattleMgrBase::EndTurn(TargetBase* turnTarget) {
    auto nameOf = [](const TargetBase* unit) { return unit ? unit->Owner().Name() : std::string(); };
    if (IsOver()) return;  // turns that were still running
    if (_GameState == GameState::Capture)
        CaptureEndTurn();
    else if (_TurnState != TurnState::Turn)
        Log::Error("EndTurn() ", EnumName(_TurnState));
    else if (!turnTarget)
        Log::Error("EndTurn() turnTarget is null");
    else if (turnTarget_ != turnTarget)
        Log::Error(Format("Different turn target st = {0}, et = {1}", nameOf(turnTarget_.get()),
                          nameOf(turnTarget)));
    else {
        // _TurnState stays Turn until ProcessTurnEnd. A second EndTurn of the same unit is
        // therefore logged as a different target and changes nothing.
        turnTarget_ = nullptr;
        isTurnEnd_ = true;
    }
}

void BattleMgrBase::EndTurnDelay(TargetBase& turnTarget, float duration) {
    // A second call replaces the first: one unit waits and one timer runs.
    tempTarget_ = &turnTarget;
    CancelCall<&BattleMgrBase::EndTempTurn>();
    CallAfter<&BattleMgrBase::EndTempTurn>(duration);
}

void BattleMgrBase::EndTempTurn() {
    EndTurn(std::exchange(tempTarget_, nullptr).get());
}

void BattleMgrBase::TouchUnit(TargetBase& unit) {
    // The finger that picks a target does not ask about it.
    if (isSelectMode) return OnSelectTargetBase(unit);
    if (BattleScreen::current) BattleScreen::current->ShowBuffState(unit);
}
