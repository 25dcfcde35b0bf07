#include "ui/menu/top_object.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "engine/files/files.h"
#include "engine/scene/world.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/widget.h"
#include "net/commands/progress.h"
#include "net/http_manager.h"
#include "ui/menu/links.h"
#include "ui/pieces/values/red_dot.h"
#include "ui/popup/popup_panel.h"
#include "ui/screen_hooks.h"
#include "ui/topbar/top_panel.h"

using Data::GlobalData;
using Data::UserData;
using TopUI::TopPanel;

COMPONENT(TopObject)

namespace {

bool IsOnTop(std::string_view window) {
    const TopUI::BackStepData* top = TopPanel::GetTopBackStepData();
    return top && top->name == DisplayText(window);
}

}  // namespace

const TopObject::Entry TopObject::ENTRIES[] = {
    {"Summoner", [](const TopObject& hub) { return static_cast<bool>(hub._SummonnorInfoMain); }},
    {"Pets", [](const TopObject&) { return static_cast<bool>(ScreenHooks::OpenPetInfo); }},
    {"Team", [](const TopObject&) { return static_cast<bool>(ScreenHooks::OpenDeck); }},
    {"PetBook", [](const TopObject&) { return static_cast<bool>(ScreenHooks::OpenPetBook); }},
    {"Bag", [](const TopObject& hub) { return static_cast<bool>(hub._BagMain); }},
    {"Kitchen", [](const TopObject& hub) { return static_cast<bool>(hub._CookLabMain); }},
    {"Alchemy", [](const TopObject& hub) { return static_cast<bool>(hub._EquipAlchemyMain); }},
    {"Mail", [](const TopObject& hub) { return static_cast<bool>(hub._MailboxPopupMain); }},
    {"Assignments", [](const TopObject& hub) { return static_cast<bool>(hub._AssignmentMain); }},
    {"Attendance", [](const TopObject& hub) { return static_cast<bool>(hub._LoginBonusMain); }},
    {"Friends", [](const TopObject& hub) { return static_cast<bool>(hub._FriendMain); }},
    {"Chat", [](const TopObject&) { return PopupPanel::current && PopupPanel::current->HasChat(); }},
    {"Event", [](const TopObject&) { return Links::HasArticle("event"); }},
    {"Notice", [](const TopObject&) { return Links::HasArticle("notice"); }},
    {"Options", [](const TopObject& hub) { return static_cast<bool>(hub._SetupMain); }},
};

void TopObject::Created() {
    current = this;
    _SummonnorInfoMain = InstantiateObj(_SummonnorInfoMainObj);
    _FriendMain = InstantiateObj(_FriendMainObj);
    _SetupMain = InstantiateObj(_SetupMainObj);
    _MailboxPopupMain = InstantiateObj(_MailboxPopupMainObj);
    _LoginBonusMain = InstantiateObj(_LoginBonusMainObj);
    _BagMain = InstantiateObj(_BagMainObj);
    _AssignmentMain = InstantiateObj(_AssignmentMainObj);
    _CookLabMain = InstantiateObj(_CookLabMainObj);
    _EquipAlchemyMain = InstantiateObj(_EquipAlchemyObj);
    RefreshMenu();
}

Object* TopObject::InstantiateObj(const TemplateRef& source) const {
    if (!source) return nullptr;
    Object& window = Object::Instantiate(*source, _Root.get(), Visibility::Hidden);
    window.SetActive(false);
    return &window;
}

void TopObject::Started() {
    if (World::Current().ActiveScene() != "Lobby") return;
    GlobalData& global = *GlobalData::Instance();
    const DateTime today = global.GetServerTime();
    if (today.Month() == global.appData.LoginMonth && today.Day() == global.appData.LoginDay) return;
    global.Change(&Data::AppData::LoginMonth, today.Month());
    global.Change(&Data::AppData::LoginDay, today.Day());
    OpenLoginBonusFlag = true;
}

void TopObject::Frame() {
    if (std::exchange(OpenLoginBonusFlag, false)) OpenLoginBonus();
    if (RefreshRedDot.Take()) CheckRedDot();
}

void TopObject::Enter(const Ref<Object>& window, MenuDoor door) const {
    if (!window) return;
    if (auto* entered = window->GetBelow<MenuWindow>(true))
        entered->Enter(door);
    else if (auto* fullScreen = window->GetBelow<WindowInterface>(true))
        fullScreen->Open(true);
}

void TopObject::EnterLoginBonus(MenuDoor door) const {
    if (!_LoginBonusMain) return;
    HttpManager::SendPost(P_USER_ATTEND_REWARD_INFO(), LoadingOption::Full);
    Enter(_LoginBonusMain, door);
}

void TopObject::OpenPetBook() {
    ScreenHooks::OpenPetBook();
}

void TopObject::OpenPetInfo() {
    if (UserData::Instance()._PetList.empty())
        return Notices::ShowRefusal(DisplayText("보유중인 소환수가 없습니다."));
    if (!IsOnTop("소환수 정보")) ScreenHooks::OpenPetInfo();
}

void TopObject::OpenDeck() {
    if (!IsOnTop("팀 관리")) ScreenHooks::OpenDeck();
}

void TopObject::OpenChat() {
    if (PopupPanel::current) PopupPanel::current->OpenChat();
}

void TopObject::OpenEvent() {
    Links::OpenArticle("event");
}

void TopObject::OpenNotice() {
    Links::OpenArticle("notice");
}

void TopObject::OpenDonateBuyPopup() {
    if (PopupPanel::current) PopupPanel::current->ShowDonatePointBuy();
}

void TopObject::OpenArenaTicketBuyPopup() {
    if (PopupPanel::current) PopupPanel::current->ShowArenaTicketBuy();
}

void TopObject::OpenMoneyShop() {
    if (!IsOnTop("상점")) ScreenHooks::OpenMoneyShop();
}

void TopObject::CheckRedDot() {
    const UserData& user = UserData::Instance();
    auto show = [](const std::vector<Ref<RedDot>>& dots, bool on) {
        for (const Ref<RedDot>& dot : dots)
            if (dot) dot->Set(on);
    };
    show(_MailRedDot, !user._MailList.empty());
    show(_AssignmentRedDot, user.CompleteQuestCheck(Data::QUEST_GROUP::ASSIGNMENT));
}

void TopObject::RefreshMenu() {
    constexpr float EDGE = 20;
    if (!_MenuGrid) return;
    int shown = 0;
    for (const Entry& entry : ENTRIES)
        if (Object* button = _MenuGrid->Owner().Find(entry.name)) {
            button->SetActive(entry.leadsSomewhere(*this));
            shown += button->ActiveSelf();
        }
    _MenuGrid->Reposition();
    if (!_MenuSheet) return;
    const int columns = std::clamp(shown, 1, _MenuGrid->PerLine());
    const int lines = (shown + columns - 1) / columns;
    _MenuSheet->SetSize(_MenuGrid->CellSize() * Vec2(columns, lines) + 2 * EDGE);
}

void TopObject::SaveUIString() const {
    std::string lines;
    for (const auto& [text, translation] : DataManager::uistring) lines += text + "\n";
    std::string error;
    if (WriteWholeFile(DataFolder() + "/string.txt", lines, &error))
        Log::Info("Save Complete!");
    else
        Log::Error("The texts were not saved: ", error);
}
