#pragma once

#include <memory>

#include "screens/guild/institution/guild_window.h"
#include "screens/roster/bag/bag_main.h"
#include "signals/guild.h"

class ButtonFace;
class Label;

namespace GuildUI {

class DonateItemListMgr;
class DonateResultPopup;

// The player gives things to the guild, which thanks with contribution points. What is to be donated stands
// in a list of its own until the player agrees.
class GuildDonateMain : public GuildWindow, public GuildDonateMainSignals {
public:
    using TAP_NAME = BagUI::TAB_NAME;
    using ItemRef = std::shared_ptr<Data::ItemDataBase>;

    // Of a stack the player says how many.
    void ChooseItem(const ItemRef& item);
    void AddDonateItem(ItemRef item, int count);
    void RemoveDonateItem(const ItemRef& item);
    void BtnDonate();

    void Created() override;
    void Frame() override;

private:
    std::string Title() const override { return "기부"; }
    void Refresh() override;
    void InitGuildDonateMain();
    void OnChangeToggle(TAP_NAME tab);
    void ShowItemList();
    void ShowDonated();
    void DonateOK();
    void Donated(const std::string& answer);

    Ref<TabBar> _Tabs;
    Ref<ItemListView> _ItemListView, _DonateListView;
    Ref<DonateItemListMgr> _ItemListMgr, _DonateListMgr;
    Ref<ItemUsePopup> _ItemUsePopup;
    Ref<Label> _DonatePoint;
    Ref<ButtonFace> _Donate;
    Ref<DonateResultPopup> _DonateResultPopup;
    TAP_NAME activeTab_ = TAP_NAME::WEAPON;

    FIELDS(GuildDonateMain, _Tabs, _ItemListView, _DonateListView, _ItemListMgr, _DonateListMgr,
           _ItemUsePopup, _DonatePoint, _Donate, _DonateResultPopup)
    ACTIONS(GuildDonateMain, BtnDonate)
};

}  // namespace GuildUI
