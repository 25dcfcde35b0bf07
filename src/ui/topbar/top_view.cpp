#include "ui/topbar/top_view.h"

#include "core/global/global_data.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "ui/topbar/top_parts.h"

using TopUI::MoneyGroup;
using TopUI::TopUIView;

COMPONENT(MoneyGroup)
COMPONENT(TopUIView)

void MoneyGroup::RefreshMoneyGroup() {
    const Data::GlobalData& global = *Data::GlobalData::Instance();
    auto show = [](const Ref<Label>& label, int64_t amount) {
        if (label) label->SetText(Format("{0:n0}", amount));
    };
    show(_Gold, global.gold);
    show(_Diamond, global.Diamond);
    show(_Cristal, global.Cristal);
    show(_Honor, global.honerPoint);
    show(_DonatePoint, global.contributePoint);
}

void TopUIView::RefreshView() {
    if (_MoneyGroup) _MoneyGroup->RefreshMoneyGroup();
    if (_PlayerGroup) _PlayerGroup->RefreshPlayerGroup();
}

void TopUIView::ShowBtnBack(bool flag) {
    if (_BtnBack) _BtnBack->SetActive(flag);
}

void TopUIView::SetBackStepName(const std::string& name) {
    if (_BackStepName) _BackStepName->SetText(name);
}

void TopUIView::ShowPageTuto(bool) {
    if (_TutorialBtn) _TutorialBtn->SetActive(false);
}
