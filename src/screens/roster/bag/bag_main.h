#pragma once

#include <memory>

#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/roster.h"
#include "ui/items/list/item_tab.h"
#include "ui/menu/menu_window.h"

class ItemListView;
class ItemUsePopup;
class ListItemMgrBase;
class TabBar;

namespace BagUI {

enum class TAB_NAME { WEAPON, ARMOR, ACCESSORY, PETEQUIP, CONSUM, MATERIAL, CORE };
ENUM_NAMES(TAB_NAME, {WEAPON, "무기"}, {ARMOR, "방어구"}, {ACCESSORY, "장신구"}, {PETEQUIP, "소환수 장비"},
           {CONSUM, "소비"}, {MATERIAL, "재료"}, {CORE, "코어"})

// What such a page lists.
ItemTab ListOf(TAB_NAME tab);

// All that the player owns, in a window over everything. Food, boxes and the like can be used here.
class BagMain : public Component, public MenuWindow, public BagMainSignals {
public:
    void Open();
    void Close();
    void ShowItemList(TAB_NAME tab);

    void Enter(WindowPage) override { Open(); }
    void Created() override;
    void Frame() override;

private:
    void OnChangeToggle(TAB_NAME tab);
    // Leads to the window that sells what is listed.
    void OnSell();
    void CookItemUse(std::shared_ptr<Data::ItemDataBase> item);
    void UseOK(std::shared_ptr<Data::ItemDataBase> item, int count);

    Ref<TabBar> _Tabs;
    Ref<ItemListView> _ItemListView;
    Ref<ListItemMgrBase> _ListItemMgr;
    Ref<ItemUsePopup> _ItemUsePopup;
    Ref<Object> _SellBtn;

    FIELDS(BagMain, _Tabs, _ItemListView, _ListItemMgr, _ItemUsePopup, _SellBtn)
    ACTIONS(BagMain, Close, OnSell)
};

}  // namespace BagUI
