#include "screens/world/zone/boss_price.h"

#include "battle/around/team.h"
#include "core/global/belongings.h"
#include "core/texts/text.h"
#include "engine/text/format.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/widget.h"
#include "screens/world/zone/zone_summoner_info.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/values/stat_text.h"

COMPONENT(BossPrice)

void BossPrice::Created() {
    Belongings::changed.Add({this, &BossPrice::Show});
}

void BossPrice::ShowOver(Object& boss, const EntryPrice& price, int advisedPower) {
    price_ = price;
    advisedPower_ = advisedPower;
    _Follow->SetTarget(&boss);
    Owner().SetActive(true);
    Show();
}

Rect BossPrice::Place() const {
    return Owner().IsShown() && _Follow->IsVisible() ? PlaceOnScreen(*_Plate) : Rect{};
}

void BossPrice::AfterFrame() {
    if (auto& note = *_Note->Get<Widget>(); _Note->ActiveSelf())
        note.SetAlpha(IsBelowWidget(PlaceOnScreen(note)) ? 0 : 1);
    _Follow->Owner().Get<Panel>()->SetAlpha(IsBelowWidget(PlaceOnScreen(*_Plate)) ? 0 : 1);
}

void BossPrice::Show() {
    constexpr float ROOM = 28;
    if (!price_) return;
    _Price->ShowEntry(*price_);
    const bool isTooWeak = TeamPower() < advisedPower_;
    _Note->SetActive(isTooWeak);
    if (!isTooWeak) return;
    _Advice->SetText(DisplayText("권장전투력") + " " + NeedText(Format("{0:n0}", advisedPower_), true));
    _Note->Get<Widget>()->SetWidth(_Advice->Width() + ROOM);
}
