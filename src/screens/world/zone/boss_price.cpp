#include "screens/world/zone/boss_price.h"

#include <algorithm>
#include <utility>

#include "battle/around/team.h"
#include "core/global/belongings.h"
#include "core/texts/text.h"
#include "engine/draw/screen.h"
#include "engine/text/format.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/widget.h"
#include "screens/world/zone/zone_scene.h"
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
    const bool isOnTop = ZoneScene::AreButtonsOnTop();
    if (!std::exchange(wasOnTop_, isOnTop) && isOnTop) Show();  // the team may be another one since
    const Rect place = PlaceOnScreen(*_Plate);
    const bool isDue = place != seen_ || ZoneScene::current->IsTimeToGiveWay();
    if (!isDue || !isOnTop) return;
    seen_ = place;
    if (auto& note = *_Note->Get<Widget>(); _Note->ActiveSelf()) note.SetAlpha(PlaceNote() ? 1 : 0);
    _Follow->Owner().Get<Panel>()->SetAlpha(IsBelowWidget(place) ? 0 : 1);
}

bool BossPrice::PlaceNote() {
    constexpr float ASIDE = 0.5f;     // of its width, so that it still lies on the price
    constexpr float MARGIN = 0.015f;  // on a screen that is two high
    constexpr int STEPS = 7;
    const auto& note = *_Note->Get<Widget>();
    const float y = _Note->Position().y, edge = Screen::LayoutSize().x / Screen::LAYOUT_HEIGHT;
    auto isFreeAt = [&](float x) {
        _Note->SetPosition({x, y, 0});
        Rect place = PlaceOnScreen(note);
        if (x != 0 && std::max(-place.min.x, place.max.x) > edge) return false;
        place.min.x -= MARGIN;
        place.max.x += MARGIN;
        return !IsBelowWidget(place);
    };
    if (isFreeAt(0)) return true;
    for (float free : {ASIDE * note.Width(), -ASIDE * note.Width()}) {
        if (!isFreeAt(free)) continue;
        float taken = 0;
        for (int i = 0; i < STEPS; ++i) {
            const float middle = (free + taken) / 2;
            (isFreeAt(middle) ? free : taken) = middle;
        }
        return isFreeAt(free);
    }
    return false;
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
