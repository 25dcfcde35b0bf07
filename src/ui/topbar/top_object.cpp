/*
 * Makes the windows behind the menu once, hidden, and gives each to Doors under the name of its
 * layout, by which the Open operations enter it. From then on each frame looks for two things: a
 * player who stands in the town while the gifts of the day are due, and a raised wish to check the
 * red dots. The size of the menu and the dot on its button both follow from the doorways below the
 * grid.
 */
#include "ui/topbar/top_object.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/tables/data_manager.h"
#include "engine/files/files.h"
#include "engine/scene/world.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/widget.h"
#include "ui/menu/doorway.h"
#include "ui/pieces/values/red_dot.h"
#include "ui/popup/popup_panel.h"
#include "ui/topbar/top_panel.h"

using Data::GlobalData;

COMPONENT(TopObject)

void TopObject::Created() {
    current = this;
    // The windows come before RefreshMenu, because the menu shows only entries whose door leads
    // somewhere.
    for (const TemplateRef& window : _Windows) InstantiateObj(window, _Root.get());
    ways_ = _MenuGrid->Owner().GetAllBelow<Doorway>(true);
    RefreshMenu();
}

void TopObject::Shown() {
    // Looks again each second of real time, since the doors on the screen change without telling
    // the menu.
    CallEvery<&TopObject::ShowNews>(0, 1, TimeKind::Unscaled);
}

Object* TopObject::InstantiateObj(const TemplateRef& source, Object* root) {
    if (!source) return nullptr;
    Object& window = Object::Instantiate(*source, root, Visibility::Hidden);
    // This is only logged: the object is still registered and returned.
    if (!window.Get<MenuWindow>()) Log::Error("No component on the root of ", source->Name(), " is a window");
    window.SetActive(false);
    Doors::Add(source->Name(), window);
    return &window;
}

void TopObject::Started() {
    // Only noted here; Frame opens the rewards once the player stands in the town.
    openLoginBonusFlag_ = IsDayNew();
}

bool TopObject::IsDayNew() {
    const GlobalData& global = *GlobalData::Instance();
    const DateTime today = global.GetServerTime();
    // The server's date counts, not that of the device. A change of either part is enough: after 3
    // May, both 4 May and 3 June are new.
    return World::Current().ActiveScene() == "Lobby" && !global.appData.isLoginBonusPutOff &&
           (today.Month() != global.appData.LoginMonth || today.Day() != global.appData.LoginDay);
}

void TopObject::Frame() {
    const TopUI::BackStepData* top = TopUI::TopPanel::GetTopBackStepData();
    const bool isInTown = !top || top->isRoot || !top->window;
    // Midnight may have passed in a window.
    if (isInTown && !isInTown_ && Doors::HasNews("Attendance")) openLoginBonusFlag_ = IsDayNew();
    // Kept for the next frame, so that the date is looked at again only on the step from a window
    // into the town.
    isInTown_ = isInTown;
    // Whoever has come home for something sees that first.
    if (openLoginBonusFlag_ && isInTown) BeginDay();
    if (RefreshRedDot.Take()) CheckRedDot();
}

void TopObject::BeginDay() {
    // The flag and the saved date are settled before the window opens, so the following frames do
    // not open it again.
    openLoginBonusFlag_ = false;
    GlobalData& global = *GlobalData::Instance();
    const DateTime today = global.GetServerTime();
    global.Change(&Data::AppData::LoginMonth, today.Month());
    global.Change(&Data::AppData::LoginDay, today.Day());
    OpenLoginBonus();
}

void TopObject::OpenDonateBuyPopup() {
    if (PopupPanel::current) PopupPanel::current->ShowDonatePointBuy();
}

void TopObject::OpenArenaTicketBuyPopup() {
    if (PopupPanel::current) PopupPanel::current->ShowArenaTicketBuy();
}

void TopObject::OpenMoneyShop() {
    if (HasWayToMoney()) Doors::Enter("Money");
}

bool TopObject::HasWayToMoney() {
    const TopUI::BackStepData* top = TopUI::TopPanel::GetTopBackStepData();
    // Steps carry the translated title, so the shop has to be compared by its translated name too.
    // An empty stack does not stand in the way.
    return (!top || top->name != DisplayText("상점")) && Doors::LeadsSomewhere("Money");
}

void TopObject::CheckRedDot() {
    RefreshMenu();
    redDotsChecked();
}

void TopObject::RefreshMenu() {
    constexpr float EDGE = 20;
    constexpr int MOST_LINES = 4;  // that the screen has room for; more entries make them longer
    const Object& entries = _MenuGrid->Owner();
    // Has to come before the count, which goes by the entries that are switched on.
    Doorway::RefreshBelow(entries);
    const auto shown = static_cast<int>(std::ranges::count_if(entries.Children(), &Object::ActiveSelf));
    // Rounded up, so that the entries fit on four lines: 18 give (18 + 3) / 4 = 5 per line, while
    // up to 16 keep 4.
    _MenuGrid->SetPerLine(std::max(MOST_LINES, (shown + MOST_LINES - 1) / MOST_LINES));
    // At least one column, or an empty menu would divide by zero below. 18 entries at 5 per line
    // take 5 columns and 4 lines; 3 entries take 3 columns and 1 line.
    const int columns = std::clamp(shown, 1, _MenuGrid->PerLine());
    const int lines = (shown + columns - 1) / columns;
    _MenuSheet->SetSize(_MenuGrid->CellSize() * Vec2(columns, lines) + 2 * EDGE);
    ShowNews();
}

void TopObject::ShowNews() {
    // What the screen itself has a door to says so there, and once is enough.
    const std::vector<Doorway*> inSight = World::Current().FindAll<Doorway>();
    // The menu's own doorways are left out of those in sight; otherwise an open menu would find
    // each entry's door on the screen and silence its news.
    _MenuDot->Set(std::ranges::any_of(ways_, [&](const Doorway* way) {
        return way->HasNews() && std::ranges::none_of(inSight, [&](const Doorway* other) {
                   return std::ranges::find(ways_, other) == ways_.end() && other->To() == way->To();
               });
    }));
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
