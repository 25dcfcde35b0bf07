/*
 * Builds the menu's windows once, keeps them inactive and opens them on request. Created makes
 * them before RefreshMenu, because the tests in ENTRIES read those references to decide which
 * buttons to show. A request by name goes through ENTRIES to an operation; many operations end in
 * the private Enter, which hands the window a page, while others pass on to PetBookMain,
 * ScreenHooks, PopupPanel or Links. Started only notes that the daily rewards are due; Frame opens
 * them and also brings the red dots up to date.
 */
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
#include "ui/species/pet_book_main.h"
#include "ui/topbar/top_panel.h"

using Data::GlobalData;
using Data::UserData;
using TopUI::TopPanel;

COMPONENT(TopObject)

namespace {

// The name on the stack is compared with the displayed text, so the key must be the one whose
// DisplayText the window is listed under. Without a top entry the answer is false.
bool IsOnTop(std::string_view window) {
    const TopUI::BackStepData* top = TopPanel::GetTopBackStepData();
    return top && top->name == DisplayText(window);
}

}  // namespace

// Each name must match the entry's button below _MenuGrid, where RefreshMenu looks it up, and the
// name that callers pass to LeadsTo and Enter. Attendance and TimeGifts share one window and
// differ in the page they open.
const TopObject::Entry TopObject::ENTRIES[] = {
    {"Summoner", &TopObject::OpenSummonorInfo,
     [](const TopObject& hub) { return static_cast<bool>(hub._SummonnorInfoMain); }},
    {"Pets", &TopObject::OpenPetInfo,
     [](const TopObject&) { return static_cast<bool>(ScreenHooks::OpenPetInfo); }},
    {"Team", &TopObject::OpenDeck, [](const TopObject&) { return static_cast<bool>(ScreenHooks::OpenDeck); }},
    {"PetBook", &TopObject::OpenPetBook, [](const TopObject&) { return PetBookMain::IsThere(); }},
    {"Bag", &TopObject::OpenBag, [](const TopObject& hub) { return static_cast<bool>(hub._BagMain); }},
    {"Kitchen", &TopObject::OpenCooklab,
     [](const TopObject& hub) { return static_cast<bool>(hub._CookLabMain); }},
    {"Alchemy", &TopObject::OnClickEquipAlchemy,
     [](const TopObject& hub) { return static_cast<bool>(hub._EquipAlchemyMain); }},
    {"Mail", &TopObject::OpenMailBox,
     [](const TopObject& hub) { return static_cast<bool>(hub._MailboxPopupMain); }},
    {"Assignments", &TopObject::OpenAssignment,
     [](const TopObject& hub) { return static_cast<bool>(hub._AssignmentMain); }},
    {"Attendance", &TopObject::OpenLoginBonus2,
     [](const TopObject& hub) { return static_cast<bool>(hub._LoginBonusMain); }},
    {"TimeGifts", &TopObject::OpenLoginTimeReward,
     [](const TopObject& hub) { return static_cast<bool>(hub._LoginBonusMain); }},
    {"Friends", &TopObject::OpenFirend,
     [](const TopObject& hub) { return static_cast<bool>(hub._FriendMain); }},
    {"Chat", &TopObject::OpenChat,
     [](const TopObject&) { return PopupPanel::current && PopupPanel::current->HasChat(); }},
    {"Event", &TopObject::OpenEvent, [](const TopObject&) { return Links::HasArticle("event"); }},
    {"Notice", &TopObject::OpenNotice, [](const TopObject&) { return Links::HasArticle("notice"); }},
    {"Options", &TopObject::OpenSetup,
     [](const TopObject& hub) { return static_cast<bool>(hub._SetupMain); }},
};

void TopObject::Created() {
    current = this;
    _SummonnorInfoMain = InstantiateObj(_SummonnorInfoMainObj, _Root.get());
    _FriendMain = InstantiateObj(_FriendMainObj, _Root.get());
    _SetupMain = InstantiateObj(_SetupMainObj, _Root.get());
    _MailboxPopupMain = InstantiateObj(_MailboxPopupMainObj, _Root.get());
    _LoginBonusMain = InstantiateObj(_LoginBonusMainObj, _Root.get());
    _BagMain = InstantiateObj(_BagMainObj, _Root.get());
    _AssignmentMain = InstantiateObj(_AssignmentMainObj, _Root.get());
    _CookLabMain = InstantiateObj(_CookLabMainObj, _Root.get());
    _EquipAlchemyMain = InstantiateObj(_EquipAlchemyObj, _Root.get());
    RefreshMenu();
}

// The null for a missing template carries through: the stored reference is empty, the entry's test
// fails, and its button is switched off.
Object* TopObject::InstantiateObj(const TemplateRef& source, Object* root) {
    if (!source) return nullptr;
    Object& window = Object::Instantiate(*source, root, Visibility::Hidden);
    window.SetActive(false);
    return &window;
}

const TopObject::Entry* TopObject::FindEntry(std::string_view name) {
    const auto* entry = std::ranges::find(ENTRIES, name, &Entry::name);
    return entry != std::end(ENTRIES) ? entry : nullptr;
}

bool TopObject::LeadsTo(std::string_view entry) const {
    const Entry* found = FindEntry(entry);
    return found && found->leadsSomewhere(*this);
}

// An unknown name does nothing. Whether the entry leads somewhere is not asked here; LeadsTo
// answers that.
void TopObject::Enter(std::string_view entry) {
    if (const Entry* found = FindEntry(entry)) (this->*found->open)();
}

void TopObject::Started() {
    if (World::Current().ActiveScene() != "Lobby") return;
    GlobalData& global = *GlobalData::Instance();
    const DateTime today = global.GetServerTime();
    // Both marks are stored below as soon as this check is passed, so coming back to the lobby on
    // the same server day ends here.
    if (today.Month() == global.appData.LoginMonth && today.Day() == global.appData.LoginDay) return;
    global.Change(&Data::AppData::LoginMonth, today.Month());
    global.Change(&Data::AppData::LoginDay, today.Day());
    OpenLoginBonusFlag = true;
}

void TopObject::Frame() {
    // The exchange clears the flag before the window opens, so one visit opens it once.
    if (std::exchange(OpenLoginBonusFlag, false)) OpenLoginBonus();
    if (RefreshRedDot.Take()) CheckRedDot();
}

void TopObject::Enter(const Ref<Object>& window, MenuDoor door) const {
    if (!window) return;
    // A MenuWindow learns which page is meant; for a plain WindowInterface the door is dropped and
    // it just opens.
    if (auto* entered = window->GetBelow<MenuWindow>(true))
        entered->Enter(door);
    else if (auto* fullScreen = window->GetBelow<WindowInterface>(true))
        fullScreen->Open(true);
}

// Posts the request for the attendance information, then enters. The window is checked first, so
// that no request goes out without one. OpenLoginTimeReward does not come through here and sends
// no request.
void TopObject::EnterLoginBonus(MenuDoor door) const {
    if (!_LoginBonusMain) return;
    HttpManager::SendPost(P_USER_ATTEND_REWARD_INFO(), LoadingOption::Full);
    Enter(_LoginBonusMain, door);
}

void TopObject::OpenPetBook() {
    PetBookMain::Open();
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
    // Raised after the dots are set, so listeners find them up to date.
    redDotsChecked();
}

void TopObject::RefreshMenu() {
    constexpr float EDGE = 20;
    if (!_MenuGrid) return;
    int shown = 0;
    // An entry without a button is passed over and not counted, so `shown` is the number of active
    // buttons among the entries.
    for (const Entry& entry : ENTRIES)
        if (Object* button = _MenuGrid->Owner().Find(entry.name)) {
            button->SetActive(entry.leadsSomewhere(*this));
            shown += button->ActiveSelf();
        }
    _MenuGrid->Reposition();
    if (!_MenuSheet) return;
    // With 4 per line, 10 buttons give 4 columns and (10 + 3) / 4 = 3 lines; 3 buttons give 3
    // columns and 1 line. The lower bound of 1 keeps the next line from dividing by zero when
    // nothing is shown, which gives 1 column and 0 lines. PerLine must be at least 1, as clamp
    // requires.
    const int columns = std::clamp(shown, 1, _MenuGrid->PerLine());
    const int lines = (shown + columns - 1) / columns;
    // EDGE counts twice, once for each side, so 40 is added to the size of the cells.
    _MenuSheet->SetSize(_MenuGrid->CellSize() * Vec2(columns, lines) + 2 * EDGE);
}

void TopObject::SaveUIString() const {
    std::string lines;
    // One key per line; the translations themselves are not written.
    for (const auto& [text, translation] : DataManager::uistring) lines += text + "\n";
    std::string error;
    if (WriteWholeFile(DataFolder() + "/string.txt", lines, &error))
        Log::Info("Save Complete!");
    else
        Log::Error("The texts were not saved: ", error);
}
