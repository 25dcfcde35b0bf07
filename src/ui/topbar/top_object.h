#pragma once

#include <vector>

#include "engine/layout/template.h"
#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/object.h"
#include "signals/interface.h"
#include "ui/menu/doors.h"

class Doorway;
class Grid;
class RedDot;
class Widget;

// The hub of the menu. It makes the windows that the menu leads to, out of sight, and has an operation for
// the way into each. On the first visit to the lobby of a day it opens the attendance rewards.
class TopObject : public Component, public TopObjectSignals {
public:
    static inline Ref<TopObject> current;

    void OpenSummonorInfo() { Doors::Enter("SummonerInfoMain"); }
    void OpenFirend() { Doors::Enter("FriendMain"); }
    void OpenSetup() { Doors::Enter("SetupMain"); }
    void OpenMailBox() { Doors::Enter("MailboxPopupMain"); }
    void OpenLoginBonus() { Doors::Enter("LoginBonusMain"); }
    void OpenLoginBonus2() { Doors::Enter("Attendance"); }
    void OpenLoginTimeReward() { Doors::Enter("TimeGifts"); }
    void OpenBag() { Doors::Enter("BagMain"); }
    void OpenAssignment() { Doors::Enter("AssignmentMain"); }
    void OpenCooklab() { Doors::Enter("CookLabMain"); }
    void OpenCookBuffShop() { Doors::Enter("FestiveFood"); }
    void OnClickEquipAlchemy() { Doors::Enter("EquipAlchemyMain"); }
    void OpenPetBook() { Doors::Enter("PetBook"); }
    void OpenPetInfo() { Doors::Enter("PetInfoMain"); }
    void OpenChat() { Doors::Enter("Chat"); }
    void OpenEvent() { Doors::Enter("Event"); }
    void OpenNotice() { Doors::Enter("Notice"); }
    void OpenDonateBuyPopup();
    void OpenArenaTicketBuyPopup();
    // Of crystals and of gold: both lead to the shop's page of currencies, unless the shop is open already.
    void OpenMoneyShop();
    static bool HasWayToMoney();

    // Makes a window out of sight, for doors to lead into; null without a layout.
    static Object* InstantiateObj(const TemplateRef& source, Object* root);

    // What waits behind the doors may be another thing now.
    void CheckRedDot();
    Event<> redDotsChecked;
    // For developers: writes all texts that have no translation into "string.txt".
    void SaveUIString() const;

    void Created() override;
    void Shown() override;
    void Started() override;
    void Frame() override;

private:
    // Only what leads somewhere stands in the menu.
    void RefreshMenu();
    // The menu's button tells of whatever waits behind one of its entries.
    void ShowNews();
    static bool IsDayNew();
    // The first visit of a day begins with its gifts.
    void BeginDay();

    Ref<Object> _Root;
    std::vector<TemplateRef> _Windows;
    Ref<Grid> _MenuGrid;
    Ref<Widget> _MenuSheet;
    Ref<RedDot> _MenuDot;
    std::vector<Doorway*> ways_;  // out of the menu
    bool openLoginBonusFlag_ = false;
    bool isInTown_ = false;  // and in none of its windows

    FIELDS(TopObject, _Root, _Windows, _MenuGrid, _MenuSheet, _MenuDot)
    ACTIONS(TopObject, OpenSummonorInfo, OpenFirend, OpenSetup, OpenMailBox, OpenLoginBonus, OpenLoginBonus2,
            OpenLoginTimeReward, OpenBag, OpenAssignment, OpenCooklab, OpenCookBuffShop, OnClickEquipAlchemy,
            OpenPetBook, OpenPetInfo, OpenChat, OpenEvent, OpenNotice, OpenDonateBuyPopup,
            OpenArenaTicketBuyPopup, OpenMoneyShop, RefreshMenu)
};
