#pragma once

#include <string>
#include <vector>

#include "core/kinds.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;
class PlayerGroup;

namespace TopUI {

// The player's currencies, as far as the layout shows them.
class MoneyGroup : public Component {
public:
    void RefreshMoneyGroup();
    // Which ones are there: diamonds, crystals and gold unless said.
    void Show(const std::vector<Data::ITEM_TYPE>& money);
    // Leaves room for the menu's button beside them.
    void LeaveRoom(bool forMenu);

private:
    Ref<Label> _Diamond, _Cristal, _Gold, _Honor, _DonatePoint;
    std::vector<Ref<Object>> _Plus;  // lead to the shop, once there is one
    Ref<Object> _MenuRoom;

    FIELDS(MoneyGroup, _Diamond, _Cristal, _Gold, OPTIONAL(_Honor), OPTIONAL(_DonatePoint), _Plus, _MenuRoom)
};

// One look of the top bar.
class TopUIView : public Component {
public:
    void RefreshView();
    void ShowMoney(const std::vector<Data::ITEM_TYPE>& money);
    void LeaveRoom(bool forMenu);
    void ShowBtnBack(bool flag);
    void SetBackStepName(const std::string& name);
    // The button is hidden whatever is asked: nothing opens the help pages at present.
    void ShowPageTuto(bool flag);

private:
    Ref<Label> _BackStepName;
    Ref<Object> _BtnBack;
    Ref<MoneyGroup> _MoneyGroup;
    Ref<PlayerGroup> _PlayerGroup;
    Ref<Object> _TutorialBtn;

    FIELDS(TopUIView, OPTIONAL(_BackStepName), OPTIONAL(_BtnBack), OPTIONAL(_MoneyGroup),
           OPTIONAL(_PlayerGroup), OPTIONAL(_TutorialBtn))
};

}  // namespace TopUI
