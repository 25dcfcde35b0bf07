#include "ui/topbar/top_view.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/label.h"
#include "ui/menu/doors.h"
#include "ui/pieces/values/rolling_number.h"
#include "ui/topbar/player_group.h"

using TopUI::MoneyGroup;
using TopUI::TopUIView;

COMPONENT(MoneyGroup)
COMPONENT(TopUIView)

void MoneyGroup::RefreshMoneyGroup() {
    const Data::GlobalData& global = *Data::GlobalData::Instance();
    auto show = [](const Ref<Label>& label, int64_t amount) {
        if (!label) return;
        if (auto* rolling = label->Owner().Get<RollingNumber>())
            rolling->Set(amount);
        else
            label->SetText(Format("{0:n0}", amount));
    };
    show(_Gold, global.gold);
    show(_Diamond, global.Diamond);
    show(_Cristal, global.Cristal);
    show(_Honor, global.honerPoint);
    show(_DonatePoint, global.contributePoint);
    for (const Ref<Object>& plus : _Plus) plus->SetActive(Doors::LeadsSomewhere("Money"));
}

void MoneyGroup::Show(const std::vector<Data::ITEM_TYPE>& money) {
    using Data::ITEM_TYPE;
    static const std::vector USUAL = {ITEM_TYPE::DIAMOND, ITEM_TYPE::CRISTAL, ITEM_TYPE::GOLD};
    const std::vector<ITEM_TYPE>& shown = money.empty() ? USUAL : money;
    const std::pair<ITEM_TYPE, const Ref<Label>*> plates[] = {{ITEM_TYPE::DIAMOND, &_Diamond},
                                                              {ITEM_TYPE::CRISTAL, &_Cristal},
                                                              {ITEM_TYPE::GOLD, &_Gold},
                                                              {ITEM_TYPE::ARENA_POINT, &_Honor},
                                                              {ITEM_TYPE::CONTRIBUTION_POINT, &_DonatePoint}};
    for (const auto& [type, label] : plates)
        if (*label) (*label)->Owner().Parent()->SetActive(std::ranges::count(shown, type) > 0);
    if (auto* row = Owner().Get<ChildLayout>()) row->Reposition();
}

void MoneyGroup::LeaveRoom(bool forMenu) {
    _MenuRoom->SetActive(forMenu);
    if (auto* row = Owner().Get<ChildLayout>()) row->Reposition();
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
    constexpr float BESIDE = 126, ALONE = 52;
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
