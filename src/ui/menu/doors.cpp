#include "ui/menu/doors.h"

#include <algorithm>
#include <string>
#include <vector>

#include "core/global/global_data.h"
#include "data/model/items/unused_items.h"
#include "data/model/progress/time_gifts.h"
#include "data/model/user_data.h"
#include "data/tables/guide_steps.h"
#include "engine/scene/object.h"
#include "missions/quest_kinds.h"
#include "signals/battle.h"
#include "ui/menu/links.h"
#include "ui/menu/menu_window.h"
#include "ui/popup/popup_panel.h"
#include "ui/species/pet_book_main.h"
#include "ui/topbar/top_panel.h"

namespace {

using Data::UserData;

struct Door {
    std::string_view name;
    std::string_view window = name;  // its layout
    WindowPage page = WindowPage::Front;
    bool (*hasNews)(const UserData& user) = nullptr;
    // For what is no window of the scene.
    bool (*isThere)() = nullptr;
    void (*open)() = nullptr;
};

// A friend whom the team's window has not shown yet, and who could come along. The first one needs no call.
bool HasNewPetForTeam(const UserData& user) {
    const auto team = Decks::Find(user._DeckFields, "capture", user.battleDeckTab);
    if (!team || !user.summonerData || user.tutorialStep < GuideStep::ON_A_PATH) return false;
    const int64_t seen = Data::GlobalData::Instance()->appData.newestPetSeen;
    return std::ranges::any_of(user._PetList, [&](const auto& entry) {
        return entry.first > seen && user.CouldJoin(*team, *entry.second);
    });
}

constexpr Door DOORS[] = {
    {.name = "MailboxPopupMain", .hasNews = [](const UserData& user) { return !user._MailList.empty(); }},
    {.name = "AssignmentMain",
     .hasNews = [](const UserData& user) { return user.CompleteQuestCheck(Data::QUEST_GROUP::ASSIGNMENT); }},
    {.name = "AltarMain", .hasNews = [](const UserData& user) { return user.CompleteHatchInfo(); }},
    {.name = "SummonerInfoMain",
     .hasNews =
         [](const UserData& user) {
             return user.summonerData && (user.summonerData->saveStatPoint > 0 || Data::HasUnused(user));
         }},
    // Somebody whose skills are still to be chosen.
    {.name = "PetInfoMain",
     .hasNews =
         [](const UserData& user) {
             return std::ranges::any_of(user._PetList,
                                        [](const auto& entry) { return entry.second->status() > 0; });
         }},
    {.name = "DeckMain", .hasNews = &HasNewPetForTeam},
    {.name = "ColosseumMain",
     .hasNews =
         [](const UserData&) {
             return ColosseumMainSignals::dayReward.Get() > 0 || ColosseumMainSignals::weekReward.Get() > 0;
         }},
    {.name = "SummonerSkills", .window = "SummonerInfoMain", .page = WindowPage::Skills},
    {.name = "GuildMain", .hasNews = [](const UserData&) { return GuildUI::HasGuildReward(); }},
    {.name = "Attendance", .window = "LoginBonusMain", .page = WindowPage::Again},
    {.name = "TimeGifts",
     .window = "LoginBonusMain",
     .page = WindowPage::TimeReward,
     .hasNews = [](const UserData&) { return TimeGifts::IsNextReady(); }},
    {.name = "FestiveFood", .window = "CookLabMain", .page = WindowPage::BuffShop},
    {.name = "Money", .window = "CashShopMain", .page = WindowPage::Money},
    {.name = "TeamSetting", .window = "DeckMain", .page = WindowPage::TeamSetting},
    {.name = "PetBook", .isThere = &PetBookMain::IsThere, .open = &PetBookMain::Open},
    {.name = "Chat",
     .isThere = [] { return PopupPanel::current && PopupPanel::current->HasChat(); },
     .open = [] { PopupPanel::current->OpenChat(); }},
    {.name = "Event",
     .isThere = [] { return Links::HasArticle("event"); },
     .open = [] { Links::OpenArticle("event"); }},
    {.name = "Notice",
     .isThere = [] { return Links::HasArticle("notice"); },
     .open = [] { Links::OpenArticle("notice"); }},
};

Door FindDoor(std::string_view name) {
    const auto* door = std::ranges::find(DOORS, name, &Door::name);
    return door != std::end(DOORS) ? *door : Door{.name = name};
}

struct MadeWindow {
    std::string layout;
    Ref<Object> object;
};
std::vector<MadeWindow> windows;  // in the order in which they were made

// The newest of that name: while scenes change, those of the old one may still be there.
MenuWindow* FindWindow(std::string_view layout) {
    for (auto window = windows.rbegin(); window != windows.rend(); ++window)
        if (window->object && window->layout == layout) return window->object->GetBelow<MenuWindow>(true);
    return nullptr;
}

}  // namespace

void Doors::Add(std::string_view layout, Object& window) {
    std::erase_if(windows, [](const MadeWindow& each) { return !each.object; });
    windows.push_back({std::string(layout), &window});
}

std::string_view Doors::WindowBehind(std::string_view name) {
    const Door door = FindDoor(name);
    return door.isThere ? std::string_view() : door.window;
}

bool Doors::LeadsSomewhere(std::string_view name) {
    const Door door = FindDoor(name);
    return door.isThere ? door.isThere() : FindWindow(door.window) != nullptr;
}

void Doors::Enter(std::string_view name) {
    const Door door = FindDoor(name);
    if (door.isThere) {
        if (door.isThere()) door.open();
    } else if (MenuWindow* window = FindWindow(door.window)) {
        // A full-screen window takes the place of the present one.
        auto* next = dynamic_cast<WindowInterface*>(window);
        const TopUI::BackStepData* top = TopUI::TopPanel::GetTopBackStepData();
        if (!next || (top && top->window == next)) return window->Enter(door.page);
        TopUI::TopPanel::Leave([next = Ref(next), page = door.page] {
            if (next) next->Enter(page);
        });
    }
}

bool Doors::HasNews(std::string_view name) {
    const Door door = FindDoor(name);
    return door.hasNews && door.hasNews(UserData::Instance());
}
