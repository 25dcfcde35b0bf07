#include "screens/world/zone/boss_price.h"

#include <utility>

#include "battle/around/team.h"
#include "battle/around/zone_manager.h"
#include "core/global/belongings.h"
#include "core/texts/text.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/widget.h"
#include "screens/world/walk/standing.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/values/stat_text.h"

COMPONENT(BossPrice)

void BossPrice::Created() {
    Belongings::changed.Add({this, &BossPrice::Show});
}

void BossPrice::ShowOver(Object& boss, int advisedPower) {
    advisedPower_ = advisedPower;
    _Follow->SetTarget(&boss);
    Owner().SetActive(true);
    Show();
}

void BossPrice::AfterFrame() {
    const bool isOnTop = Standing::AreControlsOnTop();
    if (!std::exchange(wasOnTop_, isOnTop) && isOnTop) Show();  // the team may be another one since
}

void BossPrice::Show() {
    constexpr float ROOM = 28;
    const auto price = ZoneManager::Instance().BossPrice();
    if (!price) return;
    _Price->ShowEntry(*price);
    const bool isTooWeak = TeamPower() < advisedPower_;
    _Note->SetActive(isTooWeak);
    if (!isTooWeak) return;
    _Advice->SetText(DisplayText("권장전투력") + " " + NeedText(Format("{0:n0}", advisedPower_), true));
    _Note->Get<Widget>()->SetWidth(_Advice->Width() + ROOM);
}
