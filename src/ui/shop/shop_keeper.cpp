#include "ui/shop/shop_keeper.h"

#include "engine/scene/object.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(ShopKeeper)

void ShopKeeper::Created() {
    if (wall) wall->SetSpriteName("stall_" + who);
    figure->SetSpriteName("keeper_" + who);
    SetCounter(counter);
}

void ShopKeeper::SetWidth(float width) {
    figure->SetWidth(width);
}

void ShopKeeper::SetCounter(float height, float goods, float back) {
    if (front) front->SetHeight(height + back);
    if (place) place->SetBottom(height + goods);
    constexpr float TALL = 300;
    if (above) above->SetBottom(height + goods + TALL);
}
