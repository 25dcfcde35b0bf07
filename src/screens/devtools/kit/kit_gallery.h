#pragma once

#include <string_view>

#include "engine/layout/template.h"
#include "ui/items/list/item_tab.h"
#include "ui/topbar/stack_window.h"

class Grid;
class ItemBuyPopup;
class ItemBuyResultPopup;
class ItemListView;
class ItemSelectPopup;
class KitListMgr;
class TabBar;

enum class KitTab { Weapons, Armour, Jewellery, PetGear, Food, Materials, Skills };
ENUM_NAMES(KitTab, {Weapons, "무기"}, {Armour, "방어구"}, {Jewellery, "장신구"}, {PetGear, "소환수 장비"},
           {Food, "소비"}, {Materials, "재료"}, {Skills, "스킬"})

// The developer's window over the lobby: lists, popups and panels of the interface, with all that the player
// who is signed in has. What it sends is really done by the servers.
class KitGallery : public StackWindow {
public:
    struct Sample {
        std::string_view name;  // of its button
        void (*open)(KitGallery& kit);
    };

    static inline Ref<KitGallery> current;
    // In the lobby.
    static void OpenOverLobby();

    void Created() override;
    void OnOpen(std::string_view name);

    // The name of the list's first cell, to be touched.
    std::string FirstCell() const;

    void Sell();
    void Buy(bool isHidden);
    void ShowBought();
    void ShowResult();
    void ShowGains();
    void ShowPets();
    void OpenBox();
    void Lock();

private:
    std::string Title() const override { return "가방"; }
    void Refresh() override;
    void ShowTab(KitTab tab);

    Ref<TabBar> _Tabs;
    Ref<Grid> _Buttons;
    Ref<ItemBuyPopup> _Buy;
    Ref<ItemBuyResultPopup> _Bought;
    Ref<ItemSelectPopup> _Box;
    TemplateRef button;
    Ref<ItemListView> list_;  // both on the same object
    Ref<KitListMgr> manager_;

    FIELDS(KitGallery, _Tabs, _Buttons, _Buy, _Bought, _Box, button)
};
