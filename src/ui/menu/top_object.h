#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/layout/template.h"
#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/object.h"
#include "signals/interface.h"
#include "ui/menu/menu_window.h"

class Grid;
class RedDot;
class Widget;

// The hub of the menu. It makes the windows that the menu leads to, out of sight, and opens them; a window
// whose layout does not exist is left out, and so is its place in the menu. On the first visit to the lobby
// of a day it opens the attendance rewards.
class TopObject : public Component, public TopObjectSignals {
public:
    static inline Ref<TopObject> current;

    void OpenSummonorInfo() { Enter(_SummonnorInfoMain); }
    void OpenFirend() { Enter(_FriendMain); }
    void OpenSetup() { Enter(_SetupMain); }
    void OpenMailBox() { Enter(_MailboxPopupMain); }
    void OpenLoginBonus() { EnterLoginBonus(MenuDoor::Front); }
    void OpenLoginBonus2() { EnterLoginBonus(MenuDoor::Again); }
    void OpenLoginTimeReward() { Enter(_LoginBonusMain, MenuDoor::TimeReward); }
    void OpenBag() { Enter(_BagMain); }
    void OpenAssignment() { Enter(_AssignmentMain); }
    void OpenCooklab() { Enter(_CookLabMain); }
    void OpenCookBuffShop() { Enter(_CookLabMain, MenuDoor::BuffShop); }
    void OnClickEquipAlchemy() { Enter(_EquipAlchemyMain); }
    void OpenPetBook();
    void OpenPetInfo();
    void OpenDeck();
    void OpenChat();
    void OpenEvent();
    void OpenNotice();
    void OpenDonateBuyPopup();
    void OpenArenaTicketBuyPopup();
    // Of crystals and of gold: both lead to the shop's page of currencies, unless the shop is open already.
    void OpenMoneyShop();

    // By the name of an entry of the menu, for whoever leads there, too.
    bool LeadsTo(std::string_view entry) const;
    void Enter(std::string_view entry);

    // Makes a window out of sight; null without a layout.
    static Object* InstantiateObj(const TemplateRef& source, Object* root);

    // Mail and finished assignments wait.
    void CheckRedDot();
    Event<> redDotsChecked;
    // For developers: writes all texts that have no translation into "string.txt".
    void SaveUIString() const;

    void Created() override;
    void Started() override;
    void Frame() override;

private:
    // An entry of the menu, by the name of its button.
    struct Entry {
        std::string_view name;
        void (TopObject::*open)();
        bool (*leadsSomewhere)(const TopObject& hub);
    };
    static const Entry ENTRIES[];
    static const Entry* FindEntry(std::string_view name);

    void Enter(const Ref<Object>& window, MenuDoor door = MenuDoor::Front) const;
    void EnterLoginBonus(MenuDoor door) const;
    // Only what leads somewhere stands in the menu.
    void RefreshMenu();

    Ref<Object> _Root;
    TemplateRef _SummonnorInfoMainObj, _FriendMainObj, _SetupMainObj, _MailboxPopupMainObj,
        _LoginBonusMainObj, _BagMainObj, _AssignmentMainObj, _CookLabMainObj, _EquipAlchemyObj;
    Ref<Object> _SummonnorInfoMain, _FriendMain, _SetupMain, _MailboxPopupMain, _LoginBonusMain, _BagMain,
        _AssignmentMain, _CookLabMain, _EquipAlchemyMain;
    std::vector<Ref<RedDot>> _MailRedDot, _AssignmentRedDot;
    Ref<Grid> _MenuGrid;
    Ref<Widget> _MenuSheet;
    bool OpenLoginBonusFlag = false;

    FIELDS(TopObject, _Root, _SummonnorInfoMainObj, _FriendMainObj, _SetupMainObj, _MailboxPopupMainObj,
           _LoginBonusMainObj, _BagMainObj, _AssignmentMainObj, _CookLabMainObj, _EquipAlchemyObj,
           _MailRedDot, _AssignmentRedDot, _MenuGrid, _MenuSheet)
    ACTIONS(TopObject, OpenSummonorInfo, OpenFirend, OpenSetup, OpenMailBox, OpenLoginBonus, OpenLoginBonus2,
            OpenLoginTimeReward, OpenBag, OpenAssignment, OpenCooklab, OpenCookBuffShop, OnClickEquipAlchemy,
            OpenPetBook, OpenPetInfo, OpenDeck, OpenChat, OpenEvent, OpenNotice, OpenDonateBuyPopup,
            OpenArenaTicketBuyPopup, OpenMoneyShop, RefreshMenu)
};
