#pragma once

#include <string>
#include <vector>

#include "core/kinds.h"
#include "engine/layout/template.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;
class PlayerGroup;
class RollingNumber;
class Sprite;

namespace TopUI {

// A currency of the player on a plate as wide as its amount, with a plus where there is a way to more of it.
class MoneyChip : public Component {
public:
    const Data::Currency* money = nullptr;
    void Created() override;
    void Refresh();
    // The plus is there only where it leads somewhere.
    void ShowWay();

private:
    Ref<Sprite> _Icon;
    Ref<RollingNumber> _Amount;
    Ref<Object> _ToShop, _ToGuild;

    FIELDS(MoneyChip, _Icon, _Amount, OPTIONAL(_ToShop), OPTIONAL(_ToGuild))
};

// The chips in the top bar: one for each currency that prices ask for.
class MoneyGroup : public Component {
public:
    void RefreshMoneyGroup();
    // Which ones are there: diamonds, crystals and gold unless said.
    void Show(const std::vector<Data::ITEM_TYPE>& money);
    // Leaves room for the menu's button beside them.
    void LeaveRoom(bool forMenu);

private:
    const std::vector<Ref<MoneyChip>>& Chips();

    TemplateRef chip, chipWithMore;
    std::vector<Ref<MoneyChip>> chips_;

    FIELDS(MoneyGroup, chip, chipWithMore)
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
