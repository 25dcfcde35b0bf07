/*
 * Ties the press and the long press of a touch area to a pet's window, asking `petOf` only when
 * the touch happens, so the answer fits what the area shows then.
 */
#include "ui/pets/pet_hold.h"

#include "data/model/user_data.h"
#include "engine/toolkit/touch/touch.h"
#include "ui/items/tooltip/item_tooltip.h"
#include "ui/notices/refuse.h"
#include "ui/screen_hooks.h"

void OpenInfoWhenHeld(TouchArea& area, Callback<std::shared_ptr<PetData>(Object&)> petOf) {
    area.press.Add([petOf](Object& held, bool down) {
        const bool canOpen = ScreenHooks::OpenPetInfoOf && !ScreenHooks::IsTouchAwaited();
        // A release passes false without asking `petOf`.
        ItemTooltip::ShowPress(down && canOpen && petOf(held));
    });
    area.longPress.Add([petOf](Object& held) {
        if (ScreenHooks::IsTouchAwaited()) return;
        if (Data::UserData::Instance()._PetList.empty()) return Refuse("보유중인 소환수가 없습니다.");
        if (const auto pet = petOf(held)) ScreenHooks::OpenPetInfoOf(pet);
    });
}
