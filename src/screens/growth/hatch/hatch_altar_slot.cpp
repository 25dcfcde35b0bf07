#include "screens/growth/hatch/hatch_altar_slot.h"

#include <algorithm>
#include <array>

#include "core/texts/text.h"
#include "data/growth/hatching.h"
#include "data/looks/look.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/number.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/growth/hatch/hatch_altar_view.h"
#include "signals/growth.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/window/shown.h"

COMPONENT(HatchAltarSlotLock)
COMPONENT(HatchAltarSlotOn)
COMPONENT(HatchAltarSlotIng)
COMPONENT(HatchAltarSlotComplete)
COMPONENT(HatchAltarSlot)

namespace {

constexpr float TICK = 0.5f;

void ShowStone(const Ref<Sprite>& sprite, int stone) {
    if (const auto look = LookOf(Data::ITEM_TYPE::SOUL_STONE, stone); look && sprite)
        sprite->SetSprite(look->atlas, look->icon);
}

}  // namespace

// --- Locked ---

void HatchAltarSlotLock::Open(const HatchSlotData& slot) {
    Owner().SetActive(true);
    const int next = Data::UserData::Instance()._HatchSlotCount + 1;
    ShowPair({_Next, _Later}, slot.SlotNum == next);
    const auto row =
        FindRow(DataManager::Instance()._HatchTable, &JsonData::HatchTable::hatchunlock, slot.SlotNum);
    if (row)
        _Price->ShowPrice(static_cast<Data::ITEM_TYPE>(row->m_btincubatorunlockmoneytype),
                          row->m_btincubatorunlockmoney);
}

void HatchAltarSlotLock::Close() {
    Owner().SetActive(false);
}

// --- Empty ---

void HatchAltarSlotOn::Open(int number) {
    constexpr std::array FRIENDS{"104011", "104012", "103011", "100122"};
    _Waiting->SetSpriteName(FRIENDS[static_cast<size_t>(number) % FRIENDS.size()]);
    Owner().SetActive(true);
}

void HatchAltarSlotOn::Close() {
    Owner().SetActive(false);
}

// --- Hatching ---

void HatchAltarSlotIng::Open(const std::shared_ptr<HatchSlotData>& slot, CompleteCallback complete) {
    Owner().SetActive(true);
    StopTasks();
    slotData_ = slot;
    completeCallback_ = std::move(complete);
    const auto stone = Hatching::StoneOf(slot->HatchingStoneIdx);
    ShowStone(_Stone, slot->HatchingStoneIdx);
    const std::string name = stone ? stone->GetName() : "";
    SetText(_HachingPetName, Format("{0} {1}", DisplayText(name), DisplayText("부화중")));
    if (const auto rules = Hatching::RulesOf(slot->HatchingStoneIdx))
        money_ = static_cast<Data::ITEM_TYPE>(rules->m_bhatchmoneytype);

    const bool isNew = slot->SlotNum == HatchAltarViewSignals::NewHatchSlot.Get();
    if (isNew) {
        HatchAltarViewSignals::NewHatchSlot.Take();
        RollTimer();
    }
    CallEvery<&HatchAltarSlotIng::HatchTimer>(isNew ? 3.0f : TICK, TICK);
    if (!isNew) HatchTimer();
}

void HatchAltarSlotIng::Close() {
    Owner().SetActive(false);
}

void HatchAltarSlotIng::Hidden() {
    CancelCall<&HatchAltarSlotIng::HatchTimer>();
}

void HatchAltarSlotIng::HatchTimer() {
    ShowRemaining();
    ShowProgress();
}

void HatchAltarSlotIng::ShowRemaining() {
    const TimeSpan left = std::max(slotData_->RemainTime(), TimeSpan());
    SetText(RemainTimer_H, Format("{0:00}", left.Days() * 24 + left.Hours()));
    SetText(RemainTimer_M, Format("{0:00}", left.Minutes()));
    SetText(RemainTimer_S, Format("{0:00}", left.Seconds()));
}

void HatchAltarSlotIng::ShowProgress() {
    const float rate = std::clamp(slotData_->ProcessRate(), 0.0f, 1.0f);
    _RateSprite->SetFillAmount(1 - rate);
    SetText(_Rate, std::to_string(slotData_->ProcessPercent()) + "%");
    MoneyType->ShowPrice(money_, Hatching::PriceOfFinishing(slotData_->RemainTime()));
    if (slotData_->RemainTime() > TimeSpan() || !completeCallback_) return;
    CancelCall<&HatchAltarSlotIng::HatchTimer>();
    const CompleteCallback complete = completeCallback_;
    complete();
}

void HatchAltarSlotIng::RollTimer() {
    const TimeSpan left = slotData_->RemainTime();
    Run(Roll(RemainTimer_H, left.Days() * 24 + left.Hours(), 3));
    Run(Roll(RemainTimer_M, left.Minutes(), 2));
    Run(Roll(RemainTimer_S, left.Seconds(), 1));
    ShowProgress();
}

// The two digits spin through all values on their way, pale until they are right.
Task HatchAltarSlotIng::Roll(Ref<Label> label, int number, float seconds) {
    const auto end = static_cast<float>(number);
    for (float current = 0; current < end; current += end / seconds * Time::Delta()) {
        SetText(label, Format("[8C8CC4]{0:00}[-]", ToInt(current * 100) % 100));
        co_await NextFrame();
    }
    SetText(label, Format("{0:00}", number));
}

// --- Complete ---

void HatchAltarSlotComplete::Open(const HatchSlotData& slot) {
    Owner().SetActive(true);
    ShowStone(_Stone, slot.HatchingStoneIdx);
    const auto sure = FindRow(DataManager::Instance()._HatchTable, &JsonData::HatchTable::musthatchtable,
                              slot.HatchingStoneIdx);
    const auto stone = Hatching::StoneOf(slot.HatchingStoneIdx);
    const std::string name = sure ? sure->n_strpetname : stone ? stone->GetName() : "";
    SetText(_HachingPetName, Format("{0} {1}", DisplayText(name), DisplayText("부화 완료!!")));
}

void HatchAltarSlotComplete::Close() {
    Owner().SetActive(false);
}

// --- Each of them ---

void HatchAltarSlot::SetHatchAltarSlot(const std::shared_ptr<HatchSlotData>& slot) {
    slot_ = slot;
    // It may have ended while nobody looked.
    if (slot->IsReady()) slot->SlotState = SLOT_STATE::COMPLETE;
    SetText(SlotNum, std::to_string(slot->SlotNum));
    const SLOT_STATE state = slot->SlotState;
    _Number->SetActive(state != SLOT_STATE::LOCK);
    if (state != SLOT_STATE::LOCK) HatchAltarSlotLock->Close();
    if (state != SLOT_STATE::ON) HatchAltarSlotOn->Close();
    if (state != SLOT_STATE::HATCHING) HatchAltarSlotIng->Close();
    if (state != SLOT_STATE::COMPLETE) HatchAltarSlotComplete->Close();
    switch (state) {
        case SLOT_STATE::LOCK:
            return HatchAltarSlotLock->Open(*slot);
        case SLOT_STATE::ON:
            return HatchAltarSlotOn->Open(slot->SlotNum);
        case SLOT_STATE::HATCHING:
            return HatchAltarSlotIng->Open(slot, {this, &HatchAltarSlot::HatchComplete});
        case SLOT_STATE::COMPLETE:
            return HatchAltarSlotComplete->Open(*slot);
    }
}

int HatchAltarSlot::Number() const {
    return slot_ ? slot_->SlotNum : 0;
}

void HatchAltarSlot::HatchComplete() {
    slot_->SlotState = SLOT_STATE::COMPLETE;
    SetHatchAltarSlot(slot_);
}

void HatchAltarSlot::BtnSlot() {
    if (auto* altar = Owner().GetAbove<HatchAltarView>()) altar->TouchSlot(Number());
}
