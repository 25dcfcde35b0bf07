/*
 * Watches the player's summoner on each frame and reacts when her state changes. Frame compares it
 * with isCalling_ and isHeld_ and rewrites the line only on a difference; when a choice begins,
 * Call adds the sound, the pulse and at most one hint. ExplainTheft runs earlier in the same
 * frame, so that its topic can keep Explain silent for that turn. Hidden drops the ring and the
 * thief's name.
 */
#include "screens/battlescene/hud/commands/turn_call.h"

#include <algorithm>
#include <utility>

#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/look/unit_model.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/sound/sound_manager.h"
#include "core/texts/text.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/pets/pet_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/items.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/layout/template.h"
#include "engine/palette.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/touch/button.h"
#include "engine/toolkit/touch/progress_bar.h"
#include "screens/battlescene/hud/commands/skill_button.h"
#include "screens/battlescene/hud/status/unit_gauges.h"
#include "ui/notices/line_text.h"
#include "ui/notices/unasked.h"
#include "ui/pieces/label_localize.h"

COMPONENT(TurnCall)

namespace {

// Looks at both sides, and only at _Conditions; passive ones do not count.
bool IsAnySignShown() {
    bool isAny = false;
    for (const auto side : {Data::ControlType::Player, Data::ControlType::Enemy})
        BattleMgrBase::Instance->Side(side).ForEach(
            [&](const TargetBase& unit) { isAny |= !unit._Conditions.items.empty(); });
    return isAny;
}

// Friends wait, and the summoner can pay for none of them.
bool IsFriendTooDear(const PlayerMgrBase& side) {
    return !side.CanSummon() && std::ranges::any_of(side.loadout.petDatas, [](const auto& entry) {
        return entry.second->summonState == SummonState::None;
    });
}

// For a friend, or for her skill.
bool IsManaShort() {
    constexpr size_t ACTIVE = 1;
    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    if (!side) return false;
    const auto& book = Data::UserData::Instance()._EquipSummonerSkill[ACTIVE];
    // An equipped skill matters only if there is one; with an empty slot the friends alone decide.
    return IsFriendTooDear(*side) || (book && !side->IsEnoughMP(book->tableData->m_nmana));
}

// Whoever holds her mana down; empty: nobody.
std::string ThiefOf(const SummonerBase& summoner) {
    // The first match wins, and _Conditions come before the passive ones. An effect without a
    // caster is skipped, as there is no name to tell.
    for (const ConditionList* list : {&summoner._Conditions, &summoner._PassiveConditions})
        for (const ConditionRef& each : list->items)
            if (each->condition == Skill::Refer::MPP && EffectType::Of(each->type).Change() < 0 &&
                each->caster)
                return each->caster->GetState().GetName();
    return "";
}

}  // namespace

void TurnCall::Frame() {
    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    SummonerBase* summoner = side ? side->_Summoner.get() : nullptr;
    const bool isByHand = summoner && !summoner->IsAuto();
    const bool isCalling = isByHand && summoner->IsChoosing();
    _Plate->SetActive(isByHand);
    if (isByHand) _Gauge->Set(isCalling ? 1 : UnitGauges::Of(*summoner).active);
    // ring_ itself tells whether a ring lies there, so one that Hidden took away comes back on the
    // next frame if she is still choosing.
    if (isCalling != static_cast<bool>(ring_)) Mark(isCalling ? summoner : nullptr);
    // A ring left after the line above means that she is choosing, so summoner is not null here.
    if (ring_) ring_->SetScale(Vec3(summoner->Model().Growth()));
    if (summoner) ExplainTheft(*summoner);
    const bool isHeld = isByHand && !isCalling && summoner->IsHeld(&EffectType::holdsSummoner);
    const bool isNew = std::exchange(isCalling_, isCalling) != isCalling;
    // The exchange has to stand first: behind !isNew it would be skipped on frames where the call
    // changes, and isHeld_ would keep an old value.
    if (std::exchange(isHeld_, isHeld) == isHeld && !isNew) return;
    _Line->SetText(isCalling ? "내 차례예요!" : isHeld ? "기절했어요!" : "내 차례까지");
    _Line->SetColor(NamedColor(isCalling ? "value" : isHeld ? "loss" : "soft"));
    // The end of a choice and a stun change only the words and their colour; the rest belongs to
    // the start of a choice.
    if (!isNew || !isCalling) return;
    Call();
    summoner->ShowHudText(DisplayText("내 차례예요!"), BattleColor::BUFF);
}

void TurnCall::Hidden() {
    Mark(nullptr);
    thief_.clear();
}

void TurnCall::Call() {
    if (SoundManager* sounds = SoundManager::Instance()) sounds->PlaySE(_Sound);
    Pulse();
    Explain();
}

void TurnCall::Explain() {
    if (isTheftTopic_ || !Unasked::MayCome(Owner())) return;  // another turn comes
    Data::GlobalData& global = *Data::GlobalData::Instance();
    auto tell = [&](bool Data::AppData::* isTold, std::string_view text) {
        global.Change(isTold, true);
        Notices::ShowLine(DisplayText(text), Notices::YELLOW);
    };
    // One branch per call, so the hints spread over several turns: someone short of mana hears of
    // focusing first, of the signs in a later turn and of the balls after that.
    if (!global.appData.isFocusTold && IsManaShort())
        tell(&Data::AppData::isFocusTold, "소환마력이 모자라면 집중하세요. 두 배로 차올라요.");
    else if (!global.appData.isSignsTold && IsAnySignShown())
        tell(&Data::AppData::isSignsTold, "머리 옆 그림이 궁금하면 그 친구나 적을 눌러 보세요.");
    else if (!global.appData.isBallsTold)
        tell(&Data::AppData::isBallsTold, "마력구슬이 세 개면 스킬이 반드시 발동합니다.");
}

void TurnCall::ExplainTheft(SummonerBase& summoner) {
    Data::GlobalData& global = *Data::GlobalData::Instance();
    // The topic ends with her choice. Until then it outweighs isTheftTold, so the line can return
    // within the turn if its place becomes free.
    isTheftTopic_ &= summoner.IsChoosing();
    if (global.appData.isTheftTold && !isTheftTopic_) return;
    if (thief_.empty()) thief_ = ThiefOf(summoner);  // it may have fallen by the time of the turn
    LinePlace* place = LinePlace::Current();
    // Until all of this holds nothing is marked as told, and the next frame tries again with the
    // name kept in thief_. The side is not null, since Frame took the summoner from it.
    if (thief_.empty() || !(summoner.IsAuto() || summoner.IsChoosing()) || !place || place->IsTaken() ||
        !IsFriendTooDear(*PlayerMgrBase::OfPlayer()) || !Unasked::MayCome(Owner()))
        return;
    global.Change(&Data::AppData::isTheftTold, true);
    // This line already speaks of focusing, so the separate hint about it is used up too.
    global.Change(&Data::AppData::isFocusTold, true);
    isTheftTopic_ = !summoner.IsAuto();
    Notices::ShowLine(Format(DisplayText("오동: {0}이(가) 훔쳐 간 소환마력, 집중해서 되찾게!"), thief_),
                      Notices::YELLOW);
    place->KeepWhile({&summoner, [&summoner] { return summoner.IsChoosing() && !summoner.IsAuto(); }});
}

// Each object starts 0.09 s after the one before: the plate at 0, the first command at 0.09, the
// second at 0.18. One pulse takes 0.14 + 0.26 = 0.4 s, so they overlap.
void TurnCall::Pulse() {
    constexpr float LARGE = 1.16f, GROWS = 0.14f, SHRINKS = 0.26f, APART = 0.09f;
    float wait = 0;
    auto pulse = [&](Object& object) {
        Tween(object)
            .Wait(wait)
            .ScaleTo(LARGE, GROWS)
            .Ease(Ease::OutQuad)
            .ScaleTo(1, SHRINKS)
            .Ease(Ease::OutBack);
        wait += APART;
    };
    pulse(*_Plate);
    // A command that cannot be pressed is left out and adds no wait, so the row has no gap.
    for (const SkillButton* command : Owner().Parent()->GetAllBelow<SkillButton>())
        if (const auto* button = command->Owner().Get<Button>(); button && button->IsInteractive())
            pulse(command->Owner());
}

// The old ring goes first, so there is never more than one. The new one hangs beside the summoner,
// not below her, and lies at _BasePos; it does not follow her own movements.
void TurnCall::Mark(const SummonerBase* summoner) {
    if (ring_) ring_->Destroy();
    ring_ = nullptr;
    const TemplateRef ring = summoner ? LoadedBundles::FindTemplate("TurnRing") : nullptr;
    if (!ring) return;
    ring_ = &Object::Instantiate(*ring, summoner->Owner().Parent());
    ring_->SetWorldPosition(summoner->_BasePos);
}
