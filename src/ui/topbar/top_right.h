#pragma once

#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "signals/player.h"

class Label;

namespace TopUI {

// A small menu that closes with the first touch, on one of its buttons or beside it.
class TopRightSubMenu : public Component {
public:
    void Created() override;
    void Open();
    void Close();

private:
    void BtnClose() { Close(); }

    FIELDS(TopRightSubMenu)
    ACTIONS(TopRightSubMenu, Open, Close, BtnClose)
};

// The right end of the top bar: the newest line of the chat and a small menu.
class TopRight : public Component, public TopRightSignals {
public:
    void ShowChatLineText(bool flag);
    void OpenTopSubMenu();
    // The menu's button is there as soon as the menu has an entry.
    bool HasMenu() const { return _MenuEntries->ChildCount() > 0; }

    void Started() override;
    void Frame() override;

private:
    Ref<TopRightSubMenu> _TopRightSubMenu;
    Ref<Object> _ChatLineObj;
    Ref<Label> _ChatLineText;
    Ref<Object> _MenuButton;
    Ref<Object> _MenuEntries;

    FIELDS(TopRight, _TopRightSubMenu, _ChatLineObj, _ChatLineText, _MenuButton, _MenuEntries)
    ACTIONS(TopRight, OpenTopSubMenu)
};

class Menu : public Component {
public:
    void Show();
    void Hide();
    FIELDS(Menu)
};

// A button that opens and closes its menu.
class MenuGroup : public Component {
public:
    void Started() override;

private:
    void OnClickMenu();
    void OnClickMail() {}

    Ref<Menu> _Menu;
    bool isMenuOpen_ = false;

    FIELDS(MenuGroup, _Menu)
    ACTIONS(MenuGroup, OnClickMenu, OnClickMail)
};

}  // namespace TopUI
