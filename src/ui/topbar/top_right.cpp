/*
 * Switches the small menus of the bar and brings chat lines to its label. A new line comes in
 * through refreshChatLine, is written in Frame and passed on as chatLineShown, from which Started
 * takes the last one for a bar that has just been made. The menus only switch their objects on and
 * off.
 */
#include "ui/topbar/top_right.h"

#include "core/global/global_data.h"
#include "engine/scene/object.h"
#include "engine/toolkit/touch/button.h"
#include "engine/toolkit/widget/label.h"

using TopUI::Menu;
using TopUI::MenuGroup;
using TopUI::TopRight;
using TopUI::TopRightSubMenu;

COMPONENT(TopRightSubMenu)
COMPONENT(TopRight)
COMPONENT(Menu)
COMPONENT(MenuGroup)

void TopRightSubMenu::Created() {
    // Closing is added to whatever else a button does.
    for (Button* button : Owner().GetAllBelow<Button>(true))
        button->click.Add({this, [this](Object&) { Close(); }});
}

void TopRightSubMenu::Open() {
    Owner().SetActive(true);
}

void TopRightSubMenu::Close() {
    Owner().SetActive(false);
}

void TopRight::ShowChatLineText(bool flag) {
    _ChatLineObj->SetActive(flag);
}

void TopRight::OpenTopSubMenu() {
    _TopRightSubMenu->Open();
}

void TopRight::Started() {
    if (const std::string& line = chatLineShown.Get(); !line.empty()) _ChatLineText->SetText(line);
}

void TopRight::Frame() {
    if (_MenuButton->ActiveSelf() != HasMenu()) _MenuButton->SetActive(HasMenu());
    // An empty line means that nothing new has come, so the label keeps its text.
    if (const std::string line = refreshChatLine.Take(); !line.empty()) {
        _ChatLineText->SetText(line);
        chatLineShown.Raise(line);
    }
    if (refreshChatLineObj.Take()) ShowChatLineText(Data::GlobalData::Instance()->appData.isShowChatPreview);
}

void Menu::Show() {
    Owner().SetActive(true);
}

void Menu::Hide() {
    Owner().SetActive(false);
}

void MenuGroup::Started() {
    // Brings the menu in line with isMenuOpen_, which starts as false; otherwise the first touch
    // would show a menu that is already there.
    _Menu->Hide();
}

void MenuGroup::OnClickMenu() {
    isMenuOpen_ ? _Menu->Hide() : _Menu->Show();
    isMenuOpen_ = !isMenuOpen_;
}
