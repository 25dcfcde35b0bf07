/*
 * Applies the server's answers about hatching, evolution, rebirth, variation and soul power to the
 * player's model and then tells the views. Each answer type has one handler, and the table at the
 * end ties it to its HttpProtocol value. A handler passes the parts of its answer to the shared
 * steps, such as AddPetData and ApplyStacks, and raises its refresh signals last, so that a view
 * redrawing on them reads the new state.
 */
#include "handlers/steps.h"
#include "net/commands/pet.h"
#include "signals/growth.h"

// Hatching, evolution, rebirth, variation and soul power.
namespace MessageProc::Altar {

namespace {

// A number without a slot in the model is passed over; no slot is created here. The finish time
// arrives in seconds and is stored as a game date.
void PlaceHatch(const HatchInfo& info) {
    if (const auto slot = HatchSlot(info.hatcher_num))
        slot->SetHatchData(info.hatchstone_item_idx, info, DateOf(info.finish_time), info.total_time);
}

void P_HATCHER_LIST(const P_HATCHER_LIST_RESULT& answer) {
    for (const HatchInfo& info : answer.info) PlaceHatch(info);
    // Raised once after the loop, so the view redraws for the whole list and not for each slot.
    HatchAltarViewSignals::RefreshHatchSlotView.Raise();
}

void UpdateEvents(const std::optional<std::vector<HatcherPointsInfo>>& events) {
    if (events)
        for (const HatcherPointsInfo& event : *events) User().UpdateHatchEvent(event);
}

// An egg was put into a slot, or hatched at once.
void P_SET_HATCHER(const P_SET_HATCHER_RESULT& answer) {
    ApplyStacks(answer.hatch_stone_info, TELL_MISSIONS);
    ApplyStacks(answer.hatch_ticket_info, TELL_MISSIONS);
    // Signed, so that hatcher_num - 1 compares as a plain number even when it is -1. With 3 slots,
    // number 3 gives 2 < 3 and is placed, while number 4 gives 3 < 3 and is not.
    const auto slots = static_cast<int64_t>(User()._HatchSlotList.size());
    if (answer.hatch && answer.hatch_stone_info && answer.hatcher_num - 1 < slots) PlaceHatch(*answer.hatch);
    if (answer.pet_info) {
        HatchAltarViewSignals::CompleteSlot.Raise(0);
        AddPetData(answer.pet_info, TELL_MISSIONS, PetPopup::HATCH);
        HatchingBotSteps::PutHatchData(answer.pet_info->sidx);
    }
    UpdateEvents(answer.hatcher_points);
    HatchAltarViewSignals::NewHatchSlot.Raise(answer.hatcher_num);
    Raise(HatchAltarViewSignals::RefreshHatchSlotView, HatchAltarMainSignals::RefreshHatchEventInfo);
}

void P_SET_HATCHER_COMPLETE(const P_SET_HATCHER_COMPLETE_RESULT& answer) {
    // The completion signal needs a slot the model knows; the pet and the user record below are
    // applied either way.
    if (answer.hatcher && HatchSlot(answer.hatcher->hatcher_num))
        HatchAltarViewSignals::CompleteSlot.Raise(answer.hatcher->hatcher_num);
    AddPetData(answer.pet_info, TELL_MISSIONS, PetPopup::HATCH);
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    HatchAltarViewSignals::RefreshHatchSlotView.Raise();
}

void P_GET_HATCHER_POINTS_INFO(const P_GET_HATCHER_POINTS_INFO_RESULT& answer) {
    UpdateEvents(answer.hatcher_points);
    HatchAltarMainSignals::RefreshHatchEventInfo.Raise();
}

void P_HATCHER_POINTS_REWARD(const P_HATCHER_POINTS_REWARD_RESULT& answer) {
    // Without a point record nothing was paid out, so neither the line nor the mail request
    // follows, but the view is still refreshed.
    if (answer.hatcher_point) {
        User().UpdateHatchEvent(*answer.hatcher_point);
        ShowLine("이벤트 상품을 메일함에서 수령 해 주세요.");
        AskForMail();
    }
    HatchAltarMainSignals::RefreshHatchEventInfo.Raise();
}

void P_SET_PET_EVOLUTION(const P_SET_PET_EVOLUTION_RESULT& answer, const ::P_SET_PET_EVOLUTION& request) {
    // Success must be exactly 1 for the EVOLVED popup. The species before the attempt comes from
    // the request, because the answer describes the pet as it is afterwards.
    AddPetData(answer.pet_info, TELL_MISSIONS,
               answer.success == 1 ? PetPopup::EVOLVED : PetPopup::NOT_EVOLVED, request.pet_sidx);
    ApplyStacks(answer.marterial_items, TELL_MISSIONS);
    SetUserInfo(answer.user_info, TELL_MISSIONS);
}

void P_SET_PET_REBIRTH(const P_SET_PET_REBIRTH_RESULT& answer) {
    AddPetData(answer.pet_info, TELL_MISSIONS, PetPopup::REBIRTH);
    ApplyStacks(answer.marterial_item, TELL_MISSIONS);
    SetUserInfo(answer.user_info, TELL_MISSIONS);
}

void P_PET_VARIATION(const P_PET_VARIATION_RESULT& answer) {
    AddPetData(answer.pet_info, TELL_MISSIONS, PetPopup::VARIATION);
    ApplyStacks(answer.marterial_items, TELL_MISSIONS);
    SetUserInfo(answer.user_info, TELL_MISSIONS);
}

void P_PET_REFILL_GHOST(const P_PET_REFILL_GHOST_RESULT& answer) {
    ApplyStacks(answer.stack_item, SILENTLY);
    // The soul power is set to the constant maximum here and not read from the answer.
    if (const auto pet = User().GetPetData(answer.pet_idx))
        pet->ghostPoint() = Data::GlobalData::MAX_GHOSTPOINT;
    AltarSignal::RaiseAll();
}

const AnswerHandlers handlers{
    {HttpProtocol::P_HATCHER_LIST, &P_HATCHER_LIST},
    {HttpProtocol::P_SET_HATCHER, &P_SET_HATCHER},
    {HttpProtocol::P_SET_HATCHER_COMPLETE, &P_SET_HATCHER_COMPLETE},
    {HttpProtocol::P_GET_HATCHER_POINTS_INFO, &P_GET_HATCHER_POINTS_INFO},
    {HttpProtocol::P_HATCHER_POINTS_REWARD, &P_HATCHER_POINTS_REWARD},
    {HttpProtocol::P_SET_PET_EVOLUTION, &P_SET_PET_EVOLUTION},
    {HttpProtocol::P_SET_PET_REBIRTH, &P_SET_PET_REBIRTH},
    {HttpProtocol::P_PET_VARIATION, &P_PET_VARIATION},
    {HttpProtocol::P_PET_REFILL_GHOST, &P_PET_REFILL_GHOST},
};

}  // namespace

}  // namespace MessageProc::Altar
