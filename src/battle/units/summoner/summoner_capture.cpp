/*
 * Plays the scenes in which the summoner tries to catch or feed the young creature, as chains of
 * callbacks. MoveCapturePos leads to CapturePosComplete, and Capture leads after a wait to
 * CheckCapture. GiveFood runs over, feeds and runs back before it ends the turn. cookItem_ and
 * youngPet_ last for one feeding, isCapture_ and captureEffect_ serve one try.
 */
#include "battle/effects/effect_manager.h"
#include "battle/ground/battle_field.h"
#include "battle/ground/battle_screen.h"
#include "battle/look/unit_model.h"
#include "battle/units/summoner/summoner_base.h"
#include "battle/units/young_pet.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/tables/rows/shops.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"

namespace {
constexpr float SPACE = 1, STEP = 0.3f;  // between summoner and creature; towards it with a dish
}

void SummonerBase::MoveCapturePos(YoungPet& youngPet) {
    constexpr float SECONDS = 1;
    RunTo(MovePosition(youngPet, SPACE), SECONDS, Ease::Linear, youngPet.Owner().WorldPosition(),
          {this, &SummonerBase::CapturePosComplete});
}

void SummonerBase::CapturePosComplete() {
    // The spot beside the creature becomes home, and GiveFoodAniComplete later runs back to it.
    _BasePos = Owner().WorldPosition();
    SettleHome();
    if (BattleScreen::current) BattleScreen::current->ChangeCapture();
}

void SummonerBase::Capture() {
    constexpr float SUCCESS = 3;
    _ActionType = TurnType::Capture;
    Model().Play("charge");
    BattleField& field = *BattleField::current;
    const YoungPet* young = field.GetYoungPet();
    if (!young) {
        Log::Error("YpungPet data is null");
        field.AllBattleEnd(CaptureState::Fail);
        if (BattleScreen::current) BattleScreen::current->EnableCapture(false);
        return;
    }
    captureEffect_ = EffectManager::PlayEffect(young->Owner().WorldPosition(), "fx_CaptureWait");
    if (BattleScreen::current) BattleScreen::current->ShowThrow();
    // The outcome is settled here and only revealed by CheckCapture, after 3 seconds for a success
    // or a random time from Range(1, 4) for a failure.
    isCapture_ = young->Capture();
    CallAfter<&SummonerBase::CheckCapture>(isCapture_ ? SUCCESS : static_cast<float>(Random::Range(1, 4)));
}

void SummonerBase::CheckCapture() {
    if (captureEffect_) captureEffect_->StopPlay();
    captureEffect_ = nullptr;
    BattleField& field = *BattleField::current;
    const YoungPet* young = field.GetYoungPet();
    if (!young) {
        Log::Error("CheckCapture() YoungPet is null");
        field.EndTurn(nullptr);
        return;
    }
    const std::string line =
        Format(DisplayText(isCapture_ ? "{0} 포획에 성공 했다!" : "{0} 포획에 실패 했다!"), young->GetName());
    // A toast stands in when there is no screen or ShowCatch answers false.
    if (!BattleScreen::current || !BattleScreen::current->ShowCatch(isCapture_, line))
        Notices::ShowToast(line, &BattleField::IsPast);
    if (!isCapture_) {
        field.EndTurn(nullptr);
        return;
    }
    field.AllBattleEnd(CaptureState::Succ);
    if (BattleScreen::current) BattleScreen::current->EnableCapture(false);
}

void SummonerBase::GiveFood(RowRef<JsonData::CookItemData> food, YoungPet& youngPet) {
    cookItem_ = std::move(food);
    youngPet_ = &youngPet;
    _ActionType = TurnType::GiveFood;
    // The distance passed is 1 - 0.3 = 0.7, closer than the 1 used in MoveCapturePos.
    RunTo(MovePosition(youngPet, SPACE - STEP), _MoveDuration, Ease::Linear, youngPet.Owner().WorldPosition(),
          {this, &SummonerBase::GFMoveComplete});
}

void SummonerBase::GFMoveComplete() {
    if (BattleScreen::current && cookItem_) BattleScreen::current->ShowFeeding(*cookItem_);
    // If the animation cannot play, AnimationLeft will not report its end, so the next step is
    // called directly; else the turn would hang.
    if (!Model().Play("give_food")) GiveFoodAniComplete();
}

void SummonerBase::GiveFoodAniComplete() {
    // Either may be gone by now. The way back is run all the same, since only its end closes the
    // turn.
    if (youngPet_ && cookItem_) youngPet_->EatFood(*cookItem_);
    if (BattleScreen::current) BattleScreen::current->RefreshCaptureInfo();
    // A step backwards.
    const Vec3 front = youngPet_ ? youngPet_->Owner().WorldPosition() : _BasePos;
    RunTo(_BasePos, _MoveDuration, Ease::Linear, front, {this, &SummonerBase::GFMoveBackComplete});
}

void SummonerBase::GFMoveBackComplete() {
    // Released only here, as GiveFoodAniComplete still needs both.
    cookItem_ = nullptr;
    youngPet_ = nullptr;
    SettleHome();
    EndTurn();
}
