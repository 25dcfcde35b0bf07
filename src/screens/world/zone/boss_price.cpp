#include "screens/world/zone/boss_price.h"

#include "core/global/belongings.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/widget.h"
#include "screens/world/zone/zone_summoner_info.h"
#include "ui/pieces/price_label.h"

COMPONENT(BossPrice)

void BossPrice::Created() {
    Belongings::changed.Add({this, &BossPrice::Show});
}

void BossPrice::ShowOver(Object& boss, const EntryPrice& price) {
    price_ = price;
    _Follow->SetTarget(&boss);
    Owner().SetActive(true);
    Show();
}

Rect BossPrice::Place() const {
    return Owner().IsShown() && _Follow->IsVisible() ? PlaceOnScreen(*_Plate) : Rect{};
}

void BossPrice::AfterFrame() {
    _Follow->Owner().Get<Panel>()->SetAlpha(IsBelowWidget(PlaceOnScreen(*_Plate)) ? 0 : 1);
}

void BossPrice::Show() {
    if (price_) _Price->ShowEntry(*price_);
}
