/*
 * Dresses a keeper and the wall after `who`, fits them to the counter, and fades a keeper who is
 * also on a popup's stage. Those on a stage enter a list shared by all keepers in Shown and leave
 * it in Hidden; the others look through it in each Frame.
 */
#include "ui/shop/shop_keeper.h"

#include <algorithm>
#include <vector>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/stage/popup_stage.h"
#include "ui/pieces/window/popup.h"

COMPONENT(ShopKeeper)

namespace {
std::vector<const ShopKeeper*> onStages;
}

void ShopKeeper::Created() {
    if (wall) wall->SetSpriteName("stall_" + who);
    figure->SetSpriteName("keeper_" + who);
    SetCounter(counter);
}

void ShopKeeper::Shown() {
    const auto* popup = Owner().GetAbove<Popup>();
    stage_ = popup ? popup->Owner().GetBelow<PopupStage>() : nullptr;
    if (stage_) onStages.push_back(this);
}

void ShopKeeper::Hidden() {
    // The destructor comes here too, so that no dead pointer stays in the list; for a keeper who
    // is not in it nothing happens.
    std::erase(onStages, this);
}

void ShopKeeper::Frame() {
    if (stage_) return;
    float there = 0;
    for (const ShopKeeper* other : onStages)
        if (other->who == who) there = std::max(there, other->stage_->Presence());
    figure->SetAlpha(1 - there);
}

void ShopKeeper::SetWidth(float width) {
    const float own = width_.Keep(figure->Width());
    figure->SetWidth(width > 0 ? width : own);
}

void ShopKeeper::SetCounter(float height, float goods, float back) {
    if (front) front->SetHeight(height + back);
    if (place) place->SetBottom(height + goods);
    constexpr float TALL = 300;
    if (above) above->SetBottom(height + goods + TALL);
}

void ShopKeeper::SetSeen(bool isSeen) {
    figure->Owner().SetActive(isSeen);
}
