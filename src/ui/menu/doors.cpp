/*
 * Leads the player from a name to a menu window and tells whether there is news behind a name. For
 * entering, a registered Way comes before the DOORS table, and a name found in neither is taken as
 * that of a layout. Windows are made known through Add; Enter picks the newest of the layout and
 * gives ComeIn the remaining steps, which clear the sight, note what has been seen and turn to the
 * page. HasNews compares present counts with those kept in AppData, which entering brings up to
 * date.
 */
#include "ui/menu/doors.h"

#include <algorithm>
#include <ranges>
#include <string>
#include <vector>

#include "core/global/global_data.h"
#include "core/res_mgr.h"
#include "data/model/items/unused_items.h"
#include "data/model/pets/calling.h"
#include "data/model/progress/time_gifts.h"
#include "data/model/user_data.h"
#include "engine/layout/event_call.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/sprite.h"
#include "missions/quest_kinds.h"
#include "signals/battle.h"
#include "signals/world.h"
#include "ui/menu/menu_window.h"
#include "ui/pieces/window/popup.h"

namespace {

using Data::GlobalData;
using Data::UserData;

// Without a `window` of its own, a door's name is also its layout. A row that sets `calls` must
// set `seen` as well, because LookInto and CallsForMore use it unasked.
struct Door {
    std::string_view name;
    std::string_view window = name;  // its layout
    WindowPage page = WindowPage::Front;
    // What waits until it is done.
    bool (*hasNews)(const UserData& user) = nullptr;
    // What may wait for as long as the player likes: how much it is, and was at the last look. Only more is
    // news.
    int (*calls)(const UserData& user) = nullptr;
    int Data::AppData::* seen = nullptr;
};

template <class Calls>
int CountCalling(const UserData& user, Calls calls) {
    return static_cast<int>(
        std::ranges::count_if(user._PetList, [&](const auto& entry) { return calls(*entry.second); }));
}

void LookInto(const Door& door) {
    GlobalData::Instance()->Change(door.seen, door.calls(UserData::Instance()));
}

// Not a mere question, as it may store the count. With 3 seen, 5 is news; 2 is none, but lowers
// the mark to 2, so that a later 3 is news again. Before the first look the present count is
// stored and nothing is announced.
bool CallsForMore(const Door& door, const UserData& user) {
    if (!door.calls) return false;
    const int calls = door.calls(user), seen = GlobalData::Instance()->appData.*door.seen;
    if (seen == Data::AppData::NEVER || calls < seen) LookInto(door);
    return seen != Data::AppData::NEVER && calls > seen;
}

bool HasHatched(const UserData& user) {
    return user.CompleteHatchInfo();
}

bool HasPresentOfTheDay(const UserData&) {
    const GlobalData& global = *GlobalData::Instance();
    // Putting the bonus off silences both kinds, the daily one and the one for new players.
    return !global.appData.isLoginBonusPutOff &&
           ((global.DailyLoginBonusDay > 0 && !global.isRecvDailyLoginReward) ||
            (global.NewLoginBonusDay > 0 && !global.isRecvNewLoginBonusReward));
}

constexpr Door DOORS[] = {
    {.name = "MailboxPopupMain", .hasNews = [](const UserData& user) { return !user._MailList.empty(); }},
    {.name = "AssignmentMain",
     .hasNews = [](const UserData& user) { return user.CompleteQuestCheck(Data::QUEST_GROUP::ASSIGNMENT); }},
    {.name = "AltarMain", .hasNews = &HasHatched},
    {.name = "HatchAltarMain", .hasNews = &HasHatched},
    {.name = "SummonerInfoMain",
     .hasNews = &Data::HasUnusedSkill,
     .calls = &Data::CountForSummoner,
     .seen = &Data::AppData::summonerCallsSeen},
    {.name = "PetInfoMain",
     .calls = [](const UserData& user) { return CountCalling(user, &Data::CallsForSkills); },
     .seen = &Data::AppData::creatureCallsSeen},
    {.name = "DeckMain",
     .hasNews =
         [](const UserData& user) {
             return CountCalling(user, [&](const PetData& pet) { return Data::CallsForTeam(pet, user); }) > 0;
         }},
    {.name = "ColosseumMain",
     .hasNews =
         [](const UserData&) {
             return ColosseumMainSignals::dayReward.Get() > 0 || ColosseumMainSignals::weekReward.Get() > 0;
         }},
    {.name = "SummonerPoints", .window = "SummonerInfoMain", .page = WindowPage::Points},
    {.name = "SummonerSkills", .window = "SummonerInfoMain", .page = WindowPage::Skills},
    {.name = "GuildMain", .hasNews = [](const UserData&) { return GuildUI::HasGuildReward(); }},
    {.name = "Attendance",
     .window = "LoginBonusMain",
     .page = WindowPage::Again,
     .hasNews = &HasPresentOfTheDay},
    {.name = "TimeGifts",
     .window = "LoginBonusMain",
     .page = WindowPage::TimeReward,
     .hasNews = [](const UserData&) { return TimeGifts::IsNextReady(); }},
    {.name = "FestiveFood", .window = "CookLabMain", .page = WindowPage::BuffShop},
    {.name = "Money", .window = "CashShopMain", .page = WindowPage::Money},
    {.name = "TeamSetting", .window = "DeckMain", .page = WindowPage::TeamSetting},
};

// The fallback only borrows the caller's string, so the Door, and what WindowBehind returns from
// it, must not outlive that string.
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
    // From the back, since Add appends. Windows that are gone leave empty refs, which are passed
    // over here until the next Add removes them.
    for (auto window = windows.rbegin(); window != windows.rend(); ++window)
        if (window->object && window->layout == layout) return window->object.get();
    return nullptr;
}

MenuWindow* WindowOn(const Object* object) {
    return object ? object->GetBelow<MenuWindow>(true) : nullptr;
}

// The part itself counts too, then its parents up to the root.
bool IsOnStack(const Object& part) {
    for (const Object* object = &part; object; object = object->Parent())
        if (const auto* window = object->Get<MenuWindow>(); window && window->IsOnStack()) return true;
    return false;
}

}  // namespace

void Doors::Add(std::string_view layout, Object& window) {
    std::erase_if(windows, [](const MadeWindow& each) { return !each.object; });
    windows.push_back({std::string(layout), &window});
}

std::string_view Doors::WindowBehind(std::string_view name) {
    // Empty for a Way, which has no layout to name here.
    return FindWay(name) ? std::string_view() : FindDoor(name).window;
}

bool Doors::LeadsSomewhere(std::string_view name) {
    const Way* way = FindWay(name);
    return way ? way->isThere() : WindowOn(FindObject(FindDoor(name).window)) != nullptr;
}

void Doors::Approach(std::string_view name) {
    const Object* curtain = World::Current().FindObject("WindowRoom", true);  // above every window
    for (const Object* each : {FindObject(FindDoor(name).window), curtain})
        if (each) ExpectPictures(*each);
}

// Does nothing when the way is closed or the window is not there; neither callback is then called.
// `before` runs ahead of any change of page or game, `then` after it.
void Doors::Enter(std::string_view name, PopupCallback then, PopupCallback before) {
    const Way* way = FindWay(name);
    if (way && !way->isThere()) return;
    if (way && way->leaveGame) {
        // Leaving needs no window, so this path ends before one is looked for.
        before();
        way->leaveGame();
        return then();
    }
    const Door door = FindDoor(name);
    const Ref<const Object> object(way ? way->window() : FindObject(door.window));
    MenuWindow* window = WindowOn(object.get());
    if (!window) return;
    // The steps are handed over rather than run here, so the lambda owns its callbacks and takes
    // the page by value. It holds the object by Ref and looks the window up again, since it may be
    // gone by then.
    window->ComeIn([object, page = door.page, then = std::move(then), before = std::move(before)] {
        MenuWindow* entered = WindowOn(object.get());
        if (!entered) return;
        ClearTheWay();
        before();
        // Goes by window, not by the name used: entering by SummonerSkills also marks the calls of
        // SummonerInfoMain as seen, because both open the same window.
        for (const Door& each : DOORS)
            if (each.calls && WindowOn(FindObject(each.window)) == entered) LookInto(each);
        entered->Enter(page);
        then();
    });
}

// Where the window is not at hand, the name is left with `comeFor` before the lobby is loaded.
// `before` then runs at once, not on entering.
void Doors::EnterAtHome(std::string_view name, PopupCallback before) {
    if (LeadsSomewhere(name)) return Enter(name, {}, std::move(before));
    before();
    LobbySceneSignals::comeFor.Raise(std::string(name));
    ResMgr::LoadLobby();
}

// What stands in a window of the stack comes back with it, and a message waits for its answer.
void Doors::ClearTheWay() {
    const std::vector<Ref<Cover>> covers = Cover::InSight();
    // Works on a list of refs taken beforehand, from its end to its start. Closing one cover can
    // take others with it, hence the test for empty and hidden ones at each step.
    for (const Ref<Cover>& cover : covers | std::views::reverse) {
        if (!cover || !cover->Owner().IsShown()) continue;
        const Object& ground = cover->Owner();
        if (IsOnStack(ground) || ground.GetAbove<MessageHost>()) continue;
        // A popup is made to vanish directly; anything else is asked to close by the "Close" call
        // sent upwards from it.
        if (auto* popup = ground.GetAbove<Popup>())
            popup->Vanish();
        else
            CallAbove(ground, "Close", {});
    }
}

bool Doors::HasNews(std::string_view name) {
    const Door door = FindDoor(name);
    const UserData& user = UserData::Instance();
    // CallsForMore stands first so that its mark is kept up to date even when `hasNews` alone
    // would settle the answer.
    return CallsForMore(door, user) || (door.hasNews && door.hasNews(user));
}
