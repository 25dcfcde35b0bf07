#pragma once

#include "data/model/progress/shop_data.h"
#include "engine/record/enum_names.h"
#include "screens/guild/institution/guild_window.h"
#include "signals/guild.h"

class Countdown;
class PurchaseFlow;
class TabBar;
namespace CashShopUI {
class CashShopItemList;
}  // namespace CashShopUI

namespace GuildUI {

// The guild sells things for contribution points: some always, some rare ones, and some that change by
// themselves or for a price.
class GuildShopMain : public GuildWindow, public GuildShopMainSignals {
public:
    enum class TAB_NAME { FIXED, SPECIAL, RANDOM };

    static Data::SHOP_GROUP GetShopGroup(TAB_NAME tab);

    void Created() override;
    void Frame() override;

private:
    std::string Title() const override { return "길드 상점"; }
    void Refresh() override;
    void OnChangeToggle(TAB_NAME tab);
    void SetShopTabData();

    Ref<TabBar> _Tabs;
    std::vector<Ref<Countdown>> _SpecialTimer;  // on its tab, once for each look
    Ref<PurchaseFlow> _Flow;
    Ref<CashShopUI::CashShopItemList> _ItemList;
    TAB_NAME activeTab_ = TAB_NAME::FIXED;
    bool isNew_ = false;  // the offers of the tab are on their way

    FIELDS(GuildShopMain, _Tabs, _SpecialTimer, _Flow, _ItemList)
};
ENUM_NAMES(GuildShopMain::TAB_NAME, FIXED, SPECIAL, RANDOM)

}  // namespace GuildUI
