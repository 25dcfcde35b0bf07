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
    _CaptureEffect = EffectManager::PlayEffect(young->Owner().WorldPosition(), "fx_CaptureWait");
    if (BattleScreen::current) BattleScreen::current->ShowThrow();
    _IsCapture = young->Capture();
    CallAfter<&SummonerBase::CheckCapture>(_IsCapture ? SUCCESS : static_cast<float>(Random::Range(1, 4)));
}

void SummonerBase::CheckCapture() {
    if (_CaptureEffect) _CaptureEffect->StopPlay();
    _CaptureEffect = nullptr;
    BattleField& field = *BattleField::current;
    const YoungPet* young = field.GetYoungPet();
    if (!young) {
        Log::Error("CheckCapture() YoungPet is null");
        field.EndTurn(nullptr);
        return;
    }
    const std::string line =
        Format(DisplayText(_IsCapture ? "{0} 포획에 성공 했다!" : "{0} 포획에 실패 했다!"), young->GetName());
    if (!BattleScreen::current || !BattleScreen::current->ShowCatch(_IsCapture, line))
        Notices::ShowToast(line, &BattleField::IsPast);
    if (!_IsCapture) {
        field.EndTurn(nullptr);
        return;
    }
    field.AllBattleEnd(CaptureState::Succ);
    if (BattleScreen::current) BattleScreen::current->EnableCapture(false);
}

void SummonerBase::GiveFood(RowRef<JsonData::CookItemData> food, YoungPet& youngPet) {
    _CookItem = std::move(food);
    _YoungPet = &youngPet;
    _ActionType = TurnType::GiveFood;
    RunTo(MovePosition(youngPet, SPACE - STEP), _MoveDuration, Ease::Linear, youngPet.Owner().WorldPosition(),
          {this, &SummonerBase::GFMoveComplete});
}

void SummonerBase::GFMoveComplete() {
    if (BattleScreen::current && _CookItem) BattleScreen::current->ShowFeeding(*_CookItem);
    if (!Model().Play("give_food")) GiveFoodAniComplete();
}

void SummonerBase::GiveFoodAniComplete() {
    if (_YoungPet && _CookItem) _YoungPet->EatFood(*_CookItem);
    if (BattleScreen::current) BattleScreen::current->RefreshCaptureInfo();
    // A step backwards.
    const Vec3 front = _YoungPet ? _YoungPet->Owner().WorldPosition() : _BasePos;
    RunTo(_BasePos, _MoveDuration, Ease::Linear, front, {this, &SummonerBase::GFMoveBackComplete});
}

void SummonerBase::GFMoveBackComplete() {
    _CookItem = nullptr;
    _YoungPet = nullptr;
    SettleHome();
    EndTurn();
}
