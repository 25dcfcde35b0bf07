#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/kinds.h"
#include "engine/record/ordered_map.h"
#include "ui/menu/menu_window.h"
#include "ui/popup/popup_base.h"

namespace Data {
class ItemDataBase;
}

// What the popup host opens for others and knows only by this much. Its layout may lack any of them.

// Items just received, page by page.
class ItemResultWindow : public PopupBase {
public:
    using PopupBase::Show;
    virtual void Show(const std::string& title, const std::vector<std::shared_ptr<Data::ItemDataBase>>& items,
                      PopupCallback callback) = 0;

protected:
    Cue OpeningCue() const override { return Cue::Reward; }
};

// Currencies, items or pets just received, in a grid.
class ItemGridWindow : public PopupBase {
public:
    // Currencies by their kind, items by their key, each with its count.
    virtual void ShowItemList(const std::string& title, const std::string& content,
                              const OrderedMap<int64_t, int>& items, PopupCallback callback) = 0;
    virtual void ShowPetList(const std::string& title, const std::string& content,
                             const std::vector<int64_t>& pets, PopupCallback callback) = 0;

protected:
    Cue OpeningCue() const override { return Cue::Reward; }
};

class DonatePointWindow : public Component {
public:
    virtual void Open(int gold, int cristal) = 0;
    virtual void Close() = 0;
};

class ArenaTicketWindow : public Component {
public:
    virtual void Open(int curBuy, int limitBuy, Data::ITEM_TYPE moneyType, int money) = 0;
};

class ChatWindow : public Component, public MenuWindow {
public:
    void Enter(WindowPage) override { Open(); }
    virtual void Open() = 0;
    virtual void Clear() = 0;
};
