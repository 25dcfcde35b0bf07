/*
 * Leads from the smithy to its shop or its anvil, closing both windows before opening one, so that
 * they never stand open together.
 */
#include "screens/craft/smith/smith_main.h"

#include "engine/scene/world.h"
#include "screens/craft/smith/smith_force_main.h"
#include "screens/craft/smith/smith_shop_main.h"

COMPONENT(SmithMain)

void SmithMain::Shown() {
    // Looked up once and kept; a window not found is tried again at the next showing.
    if (!smithShop_) smithShop_ = World::Current().Find<SmithShopMain>(true);
    if (!smithForce_) smithForce_ = World::Current().Find<SmithForceMain>(true);
}

void SmithMain::OpenSmithShopUI() {
    CloseAllWindow();
    if (smithShop_) smithShop_->Open(true);
}

void SmithMain::OpenSmithForceUI() {
    CloseAllWindow();
    if (smithForce_) smithForce_->Open(true);
}

void SmithMain::CloseAllWindow() {
    if (smithShop_) smithShop_->Close();
    if (smithForce_) smithForce_->Close();
}
