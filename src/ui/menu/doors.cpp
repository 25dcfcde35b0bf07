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
#include "engine/toolkit/widget/sprite.h"
#include "missions/quest_kinds.h"
#include "signals/battle.h"
#include "ui/menu/menu_window.h"

namespace {

using Data::UserData;

struct Door {
    std::string_view name;
    std::string_view window = name;  // its layout
    WindowPage page = WindowPage::Front;
    bool (*hasNews)(const UserData& user) = nullptr;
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

bool HasHatched(const UserData& user) {
    return user.CompleteHatchInfo();
}

constexpr Door DOORS[] = {
    {.name = "MailboxPopupMain", .hasNews = [](const UserData& user) { return !user._MailList.empty(); }},
    {.name = "AssignmentMain",
     .hasNews = [](const UserData& user) { return user.CompleteQuestCheck(Data::QUEST_GROUP::ASSIGNMENT); }},
    {.name = "AltarMain", .hasNews = &HasHatched},
    {.name = "HatchAltarMain", .hasNews = &HasHatched},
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
};

Door FindDoor(std::string_view name) {
    const auto* door = std::ranges::find(DOORS, name, &Door::name);
    return door != std::end(DOORS) ? *door : Door{.name = name};
}

const Doors::Way* FindWay(std::string_view name) {
    const Doors::Way* way = Doors::Way::first;
    while (way && way->door != name) way = way->next;
    return way;
}

struct MadeWindow {
    std::string layout;
    Ref<Object> object;
};
std::vector<MadeWindow> windows;  // in the order in which they were made

// The newest of that name: while scenes change, those of the old one may still be there.
const Object* FindObject(std::string_view layout) {
    for (auto window = windows.rbegin(); window != windows.rend(); ++window)
        if (window->object && window->layout == layout) return window->object.get();
    return nullptr;
}

MenuWindow* FindWindow(std::string_view layout) {
    const Object* window = FindObject(layout);
    return window ? window->GetBelow<MenuWindow>(true) : nullptr;
}

}  // namespace

void Doors::Add(std::string_view layout, Object& window) {
    std::erase_if(windows, [](const MadeWindow& each) { return !each.object; });
    windows.push_back({std::string(layout), &window});
}

std::string_view Doors::WindowBehind(std::string_view name) {
    return FindWay(name) ? std::string_view() : FindDoor(name).window;
}

bool Doors::LeadsSomewhere(std::string_view name) {
    const Way* way = FindWay(name);
    return way ? way->isThere() : FindWindow(FindDoor(name).window) != nullptr;
}

void Doors::Approach(std::string_view name) {
    if (const Object* window = FindObject(FindDoor(name).window)) ExpectPictures(*window);
}

void Doors::Enter(std::string_view name) {
    const Door door = FindDoor(name);
    if (const Way* way = FindWay(name)) {
        if (way->isThere()) way->open();
    } else if (MenuWindow* window = FindWindow(door.window)) {
        window->ComeIn(door.page);
    }
}

bool Doors::HasNews(std::string_view name) {
    const Door door = FindDoor(name);
    return door.hasNews && door.hasNews(UserData::Instance());
}
