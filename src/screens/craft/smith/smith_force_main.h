/*
 * Declares the enchanting window and the handler for touches on its list. The two do not call each
 * other: the handler passes a piece straight to the anvil, while the window empties the anvil on a
 * change of tab and sends it results.
 */
#pragma once

#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "signals/craft.h"
#include "ui/items/list/list_item_mgr_base.h"
#include "ui/topbar/stack_window.h"

class SmithForceInfo;
class TabBar;

// The equipment beside the anvil: a touch lays a piece on it.
class SmithForceItemListMgr : public ListItemMgrBase {
public:
    void ItemTouch(const ItemRef& itemData) override;
    // Long presses and plain presses do nothing here; only a touch chooses a piece.
    void ItemLongPress(const ItemRef&) override {}
    void ItemPress(const ItemRef&, bool) override {}

private:
    Ref<SmithForceInfo> _Anvil;

    FIELDS_OF(SmithForceItemListMgr, ListItemMgrBase, _Anvil)
};

// The anvil, where the summoner's equipment is enchanted.
class SmithForceMain : public StackWindow, public SmithForceMainSignals {
public:
    // The values index the table of lists in OnChangeToggle, so both must change together.
    enum class TAB_NAME { WEAPON, ARMOR, ACCESSORY };

    void Created() override;
    void Frame() override;

private:
    std::string Title() const override { return "장비 강화"; }
    void Refresh() override;
    void OnChangeToggle(TAB_NAME tab);
    void ResultAniFinish();

    Ref<TabBar> _Tabs;
    Ref<ItemListView> _ItemListView;
    Ref<SmithForceInfo> _SmithForceInfo;

    FIELDS(SmithForceMain, _Tabs, _ItemListView, _SmithForceInfo)
};
ENUM_NAMES(SmithForceMain::TAB_NAME, {WEAPON, "무기"}, {ARMOR, "방어구"}, {ACCESSORY, "장신구"})
