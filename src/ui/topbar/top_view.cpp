/*
 * Fills one look of the top bar and passes over the parts that its layout lacks. TopUIView hands
 * the currencies to MoneyGroup and the profile to PlayerGroup. MoneyGroup makes its chips when a
 * call first needs them and later only switches them on and off. Refreshing renews the amounts,
 * while Show chooses which chips stand there.
 */
#include "ui/topbar/top_view.h"

#include <algorithm>
#include <ranges>

#include "core/global/global_data.h"
#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/values/rolling_number.h"
#include "ui/topbar/player_group.h"
#include "ui/topbar/top_object.h"

using TopUI::MoneyChip;
using TopUI::MoneyGroup;
using TopUI::TopUIView;

COMPONENT(MoneyChip)
COMPONENT(MoneyGroup)
COMPONENT(TopUIView)

void MoneyChip::Created() {
    _Amount->icon = &_Icon->Owner();
}

void MoneyChip::Refresh() {
    _Icon->SetSpriteName(std::string(money->icon));
    _Amount->Set(Data::GlobalData::Instance()->purse[money->kind]);
    ShowWay();
}

void MoneyChip::ShowWay() {
    using More = Data::Currency::More;
    // Asked anew on each call, because the answer changes with the step on top: inside the shop
    // the plus goes.
    if (_ToShop) _ToShop->SetActive(money->more == More::Shop && TopObject::HasWayToMoney());
    if (_ToGuild) _ToGuild->SetActive(money->more == More::Guild);
}

const std::vector<Ref<MoneyChip>>& MoneyGroup::Chips() {
    if (!chips_.empty()) return chips_;
    // The chips are made in the reverse order of the table. A currency that no price asks for gets
    // none, so naming it in Show has no effect.
    for (const Data::Currency& each : Data::Currency::ALL | std::views::reverse) {
        if (!(each.uses & Data::Currency::PRICES)) continue;
        const TemplateRef& layout = each.more == Data::Currency::More::Nowhere ? chip : chipWithMore;
        // The currency is set right away, since Refresh and ShowWay read it without a check.
        chips_.emplace_back(Object::Instantiate(*layout, &Owner()).Get<MoneyChip>())->money = &each;
    }
    // Has to follow the loop: Show calls Chips again, which now returns the finished chips instead
    // of making them a second time.
    Show({});
    return chips_;
}

void MoneyGroup::RefreshMoneyGroup() {
    for (const Ref<MoneyChip>& each : Chips()) each->Refresh();
}

void MoneyGroup::Show(const std::vector<Data::ITEM_TYPE>& money) {
    using Data::ITEM_TYPE;
    static const std::vector USUAL = {ITEM_TYPE::DIAMOND, ITEM_TYPE::CRISTAL, ITEM_TYPE::GOLD};
    // An empty list stands for the usual three, not for an empty row.
    const std::vector<ITEM_TYPE>& shown = money.empty() ? USUAL : money;
    for (const Ref<MoneyChip>& each : Chips()) {
        each->Owner().SetActive(std::ranges::count(shown, each->money->kind) > 0);
        // A new step may have opened or closed the way to the shop, so the plus is settled here
        // too, without waiting for a refresh of the amounts.
        each->ShowWay();
    }
    // Laid out after the switching, for the chips that are there now.
    if (auto* row = Owner().Get<ChildLayout>()) row->Reposition();
}

void MoneyGroup::LeaveRoom(bool forMenu) {
    constexpr float BESIDE_MENU = 132;
    Owner().Get<Edges>()->SetRight(forMenu ? BESIDE_MENU : Room::FREE_EDGE);
}

void TopUIView::RefreshView() {
    if (_MoneyGroup) _MoneyGroup->RefreshMoneyGroup();
    if (_PlayerGroup) _PlayerGroup->RefreshPlayerGroup();
}

void TopUIView::ShowMoney(const std::vector<Data::ITEM_TYPE>& money) {
    if (_MoneyGroup) _MoneyGroup->Show(money);
}

void TopUIView::LeaveRoom(bool forMenu) {
    if (_MoneyGroup) _MoneyGroup->LeaveRoom(forMenu);
}

// The title stands beside it, or in its place.
void TopUIView::ShowBtnBack(bool flag) {
    constexpr float BESIDE = 126, ALONE = 44;
    // A look without the button leaves its title where the layout has put it.
    if (!_BtnBack) return;
    _BtnBack->SetActive(flag);
    if (auto* title = _BackStepName ? _BackStepName->Owner().Get<Edges>() : nullptr)
        title->SetLeft(flag ? BESIDE : ALONE);
}

void TopUIView::SetBackStepName(const std::string& name) {
    if (_BackStepName) _BackStepName->SetText(name);
}

void TopUIView::ShowPageTuto(bool) {
    if (_TutorialBtn) _TutorialBtn->SetActive(false);
}
