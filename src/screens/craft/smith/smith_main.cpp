#include "screens/craft/smith/smith_main.h"

#include "engine/scene/world.h"
#include "screens/craft/smith/smith_force_main.h"
#include "screens/craft/smith/smith_shop_main.h"

COMPONENT(SmithMain)

void SmithMain::Shown() {
    if (!_SmithShop) _SmithShop = World::Current().Find<SmithShopMain>(true);
    if (!_SmithForce) _SmithForce = World::Current().Find<SmithForceMain>(true);
}

void SmithMain::OpenSmithShopUI() {
    CloseAllWindow();
    if (_SmithShop) _SmithShop->Open(true);
}

void SmithMain::OpenSmithForceUI() {
    CloseAllWindow();
    if (_SmithForce) _SmithForce->Open(true);
}

void SmithMain::CloseAllWindow() {
    if (_SmithShop) _SmithShop->Close();
    if (_SmithForce) _SmithForce->Close();
}
