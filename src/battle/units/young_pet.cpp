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
    data_ = std::move(data);
    auto info = std::make_shared<pet_info>();
    info->didx = data_->m_npointtoidx;
    petData_ = std::make_shared<PetData>();
    petData_->Init(info, false);
    petData_->InitBattle(BattleField::current->Basic().nRturnValue);
    petData_->controlType = Data::ControlType::Enemy;
    Model().StandOn("wild");
    _BasePos = Owner().WorldPosition();
    _BaseRotation = Owner().WorldRotation();
    turn_ = 0;
    hunger_ = static_cast<float>(Random::Range(data_->m_btyounghungermin, data_->m_btyounghungermax + 1));
    satis_ =
        static_cast<float>(Random::Range(data_->m_nyoungsatismin, data_->m_nyoungsatismax + 1)) * camPercent;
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
    return Share(hunger_, data_->m_btyounghungerbase);
}

float YoungPet::GetSatisPercent() const {
    return Share(satis_, data_->m_nyoungsatisbase);
}

float YoungPet::MissingSatisfaction() const {
    return static_cast<float>(data_->m_nyoungsatisbase) - satis_;
}

int YoungPet::GetCapturePetIdx() const {
    return data_->m_npointtoidx;
}

int YoungPet::GetYoungMonsterIdx() const {
    return data_->m_nidx;
}

bool YoungPet::Capture() const {
    return Random::Range(1, 100) <= ToInt(GetSatisPercent() * 100);
}

void YoungPet::EatFood(const JsonData::CookItemData& food) {
    hunger_ = std::max(hunger_ + static_cast<float>(food.m_nfoodfull), 0.0f);
    satis_ += static_cast<float>(food.m_nlike);
}

void YoungPet::TurnNormal() {
    if (++turn_ >= data_->m_byoungrateturn) {
        const int roll = Random::Range(0, data_->m_nescape + data_->m_nescapefail + data_->m_nproboke);
        if (roll <= data_->m_nescape) return Escape();
        if (roll <= data_->m_nescape + data_->m_nescapefail) return EscapeFail();
    }
    Attack();
}

void YoungPet::Attack() {
    const FoundSkill skill = FindSkill(*petData_->skill_normal, true);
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
