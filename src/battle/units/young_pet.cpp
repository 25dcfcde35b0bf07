#include "battle/units/young_pet.h"

#include <algorithm>

#include "battle/effects/effect_manager.h"
#include "battle/ground/battle_field.h"
#include "battle/ground/battle_screen.h"
#include "battle/look/unit_model.h"
#include "battle/units/find_skill.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/shops.h"
#include "engine/number.h"
#include "engine/random.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"

COMPONENT(YoungPet)

namespace {

constexpr float FLIGHT = 3, MESSAGE = 1, WAY_BACK = 1;  // seconds

float Share(float value, int whole) {
    return whole == 0 ? 0 : value / static_cast<float>(whole);
}

}  // namespace

void YoungPet::Init(RowRef<JsonData::YoungMonster> data, float camPercent) {
    constexpr float ENTRY = 2;
    _Data = std::move(data);
    auto info = std::make_shared<pet_info>();
    info->didx = _Data->m_npointtoidx;
    _PetData = std::make_shared<PetData>();
    _PetData->Init(info, false);
    _PetData->InitBattle(BattleField::current->Basic().nRturnValue);
    _PetData->controlType = Data::ControlType::Enemy;
    Model().StandOn("wild");
    _BasePos = Owner().WorldPosition();
    _BaseRotation = Owner().WorldRotation();
    _Turn = 0;
    _Hunger = static_cast<float>(Random::Range(_Data->m_btyounghungermin, _Data->m_btyounghungermax + 1));
    _Satis =
        static_cast<float>(Random::Range(_Data->m_nyoungsatismin, _Data->m_nyoungsatismax + 1)) * camPercent;
    _IsTurnLoop = _IsInit = true;
    CallAfter<&YoungPet::EntryEffect>(ENTRY);
}

void YoungPet::Tell(std::string_view text) const {
    Notices::ShowToast(Format(DisplayText(text), GetName()), &BattleField::IsPast);
}

void YoungPet::EntryEffect() {
    EffectManager::PlayEffect(Owner().WorldPosition(), "fx_BuffHoly");
    Tell("포획 가능한 {0}이(가) 등장하였습니다.");
}

float YoungPet::GetHungerPercent() const {
    return Share(_Hunger, _Data->m_btyounghungerbase);
}

float YoungPet::GetSatisPercent() const {
    return Share(_Satis, _Data->m_nyoungsatisbase);
}

float YoungPet::MissingSatisfaction() const {
    return static_cast<float>(_Data->m_nyoungsatisbase) - _Satis;
}

int YoungPet::GetCapturePetIdx() const {
    return _Data->m_npointtoidx;
}

int YoungPet::GetYoungMonsterIdx() const {
    return _Data->m_nidx;
}

bool YoungPet::Capture() const {
    return Random::Range(1, 100) <= ToInt(GetSatisPercent() * 100);
}

void YoungPet::EatFood(const JsonData::CookItemData& food) {
    _Hunger = std::max(_Hunger + static_cast<float>(food.m_nfoodfull), 0.0f);
    _Satis += static_cast<float>(food.m_nlike);
}

void YoungPet::TurnNormal() {
    if (++_Turn >= _Data->m_byoungrateturn) {
        const int roll = Random::Range(0, _Data->m_nescape + _Data->m_nescapefail + _Data->m_nproboke);
        if (roll <= _Data->m_nescape) return Escape();
        if (roll <= _Data->m_nescape + _Data->m_nescapefail) return EscapeFail();
    }
    Attack();
}

void YoungPet::Attack() {
    const FoundSkill skill = FindSkill(*_PetData->skill_normal, true);
    if (!skill) return EndTurn();
    _NowSkill = skill.skill;
    _ActionType = TurnType::Normal;
    // In a fight everybody attacks; here nobody expects it.
    if (BattleField::current->IsCapturing())
        Tell(GetSatisPercent() < 1 ? "{0}이(가) 놀라서 덥석 물었어요!" : "{0}이(가) 신나서 깨물었어요!");
    CalcSkill(skill.potential);
}

void YoungPet::Escape() {
    if (!BattleScreen::current) return EscapeComplete();
    const Vec3 away = BattleField::current->places.escape;
    RunTo(away, FLIGHT, Ease::Linear, away, {this, &YoungPet::EscapeComplete});
    motion_.At(MESSAGE, {this, &YoungPet::EscapeMsg});
}

void YoungPet::EscapeMsg() {
    Tell("{0}이(가) 도주 했다!");
}

void YoungPet::EscapeComplete() {
    if (BattleScreen::current) BattleScreen::current->UnFollowObject();
    BattleField::current->YoungMonsterEscape();
    EndTurn();
    Owner().Destroy();
}

void YoungPet::EscapeFail() {
    if (!BattleScreen::current) return EscapeFailComplete();
    const Vec3 away = BattleField::current->places.escape;
    RunTo(away, FLIGHT, Ease::Linear, away, nullptr);
    motion_.At(MESSAGE, {this, &YoungPet::EscapeFailMsg});
}

void YoungPet::EscapeFailMsg() {
    Tell("{0}이(가) 도주에 실패 했다!");
    RunHome(WAY_BACK, Ease::Linear, {this, &YoungPet::EscapeFailComplete});
}

void YoungPet::EscapeFailComplete() {
    SettleHome();
    EndTurn();
}
