#pragma once

#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/roster.h"
#include "ui/popup/asked_about.h"

class TabBar;

namespace SummonerInfoUI {

enum class TAP_NAME { STATUS, WEAPON, ARMOR, ACCESSORIES, ITEM, MATERIAL, CORE };
ENUM_NAMES(TAP_NAME, {STATUS, "정보"}, {WEAPON, "무기"}, {ARMOR, "방어구"}, {ACCESSORIES, "장신구"},
           {ITEM, "소비"}, {MATERIAL, "재료"}, {CORE, "코어"})

class ItemPage;
class SummonerInfoStatus;

// The tabs of the summoner's window. There are three pages: the summoner's own, one for equipment and one for
// all that is used; the latter two show the list of their tab.
class SummonerInfoTap : public Component, public SummonerInfoTapSignals {
public:
    void ShowToggleTab(TAP_NAME tab);
    // The list of skills, over the summoner's own page.
    void ShowSkills();
    // Where they are spent.
    void ShowPoints();
    // Some were put on stats, but are not confirmed.
    bool HasUnspentPoints() const;
    Subjects Growth() const;

    void Created() override;
    void Shown() override { ShowNews(); }
    void Frame() override;

private:
    void OnChangeToggle(TAP_NAME tab);
    // Opens the list to pick from it what shall be sold.
    void Sell(ItemTab list);
    // Shows what can be done with something that the summoner can use.
    void Choose(int64_t key);
    // The list of the tab, if it has one.
    void InitSummonerInfo(TAP_NAME tab);
    const Ref<ItemPage>& PageOf(TAP_NAME tab) const;
    // Red dots lead to what the summoner could wear or learn.
    void ShowNews();

    Ref<TabBar> _ToggleTab;
    Ref<SummonerInfoStatus> _Status;
    Ref<ItemPage> _Equipment, _Goods;

    FIELDS(SummonerInfoTap, _ToggleTab, _Status, _Equipment, _Goods)
};

}  // namespace SummonerInfoUI
