/*
 * Lists the moments of the game that last a while, each as three steps with a number of seconds
 * between the second and the third. A row takes its steps either from Touches and Sees, which
 * build small closures, or from the functions here, which lead the player through longer ways. The
 * steps of a row hand nothing to each other: what one leaves behind lies in the current world, the
 * running battle, the zone and the seeded chance. So prepare, begin and end must run in this order
 * and on the same player.
 */
#include "tests/journey/calls/moments.h"

#include "app/battles/battle_trial.h"
#include "app/tour/arena_fight.h"
#include "app/tour/battles.h"
#include "app/tour/newcomer.h"
#include "app/tour/stops/stops.h"
#include "battle/around/zone_manager.h"
#include "battle/flow/battle_mgr_base.h"
#include "core/notices.h"
#include "core/res_mgr.h"
#include "engine/draw/input.h"
#include "engine/scene/world.h"
#include "ui/items/list/item_list_view.h"
#include "ui/menu/doors.h"
#include "ui/pieces/list/reading_order.h"

namespace {

using Step = Moment::Step;

void GoOn(Player&) {}

// The list is captured by value because the step outlives this call. Only the pointers are copied,
// though, so the texts must live as long as the step, as literals do.
Step Touches(std::vector<const char*> places) {
    return [places](Player& player) {
        for (const char* place : places) player.Touch(place);
    };
}
Step Sees(const char* object) {
    return [object](Player& player) { player.See(object); };
}

// --- In the town ---

// Five pieces are sure to become one.
void PutFivePiecesIn(Player& player) {
    Touches({"MenuButton", "Alchemy"})(player);
    player.See("AlchemyCompose");
    player.Pass(0.5);
    // The cells can be read only now that the window has been seen and half a second has passed.
    const auto* list = World::Current().FindObject("AlchemyCompose")->Get<ItemListView>();
    std::vector<const Object*> cells;
    for (const auto& [key, cell] : list->GetItemList()) cells.push_back(&cell->Owner());
    // The list is walked by its keys, which need not follow the screen, so the cells are sorted
    // into reading order before the first five are taken.
    std::ranges::sort(cells, {}, [](const Object* cell) { return ReadingOrder(*cell); });
    // At least five cells must be there. With fewer, resize would add null pointers, and the next
    // loop reads a name from each.
    cells.resize(5);
    std::vector<std::string> names;
    for (const Object* cell : cells) names.push_back("AlchemyCompose/AlchemyList/" + cell->Name());
    // The paths were all written down before the first touch, so this loop depends neither on the
    // cells nor on their order any more.
    for (const std::string& name : names) {
        player.Touch(name);
        player.Touch("AlchemyCompose/ItemAct");
        player.Pass(0.3);
    }
    player.Touch("Compose");
}

void OpenChat(Player&) {
    Doors::Enter("Chat");
}
void Type(const char* text) {
    Input::Push({.kind = InputEvent::Kind::Text, .text = text});
}
// Types only the first half of a greeting. EndTheLine adds the rest and presses Enter, so the
// middle of the moment falls into a line that is still being written.
void BeginALine(Player& player) {
    player.Touch("Say");
    Type("안녕");
}
void EndTheLine(Player& player) {
    Type("하세요");
    Input::Push({.kind = InputEvent::Kind::KeyDown, .key = Key::Enter});
    player.Pass(2);
}

// --- Fights ---

// It goes by itself, and whatever had to be loaded is there.
void AwaitFight(Player& player) {
    player.Until("the fight", [] {
        // Instance is tested first, since there may be no battle yet while this is asked again and
        // again.
        return BattleMgrBase::Instance && BattleMgrBase::Instance->GetGameState() == GameState::Ing;
    });
    // Seeded only once the fight is running, so whatever was drawn on the way there has no
    // influence on it.
    BattleTrial::SeedChance(1);
}
void GoIntoAHardFight(Player& player) {
    Tour::FightFast();
    Tour::SetOut(player, {"Difficulty", "Choices/2", "Chapters/0", "StageRow1", "StageChallenge"});
    AwaitFight(player);
}
void GoIntoTheArena(Player& player) {
    constexpr int EQUAL = 25;
    Tour::MeetRival(player, Tour::ComputerRival(EQUAL));
    AwaitFight(player);
}

// --- On paths ---

// Only one creature is left, far off.
void GoToPath(Player& player) {
    Tour::FightFast();
    Tour::SetOut(player, {"Chapters/0", "StageRow3", "StageField"});
    player.See("FieldInterface");
    auto& creatures = ZoneManager::Instance().monsters;
    // Counting starts at 1 to spare the first creature, which is moved below. The path must
    // therefore hold at least one.
    for (size_t i = 1; i < creatures.size(); ++i) creatures[i]->Destroy();
    player.Until("the last answer", [] { return Notices::overlay == 0; });
    creatures[0]->SetWorldPosition({0, 0, 12});
}
void WalkToPortal(Player& player) {
    Tour::WalkTo(player, "PortalBack");
}
void ArriveBeyond(Player& player) {
    // Any zone but 1103 counts as the other path, so this tells an arrival only for a player who
    // set out from 1103.
    player.Until("the other path", [] { return ZoneManager::Instance().GetZoneIdxStr() != "1103"; });
    player.See("FieldInterface");
}
void MeetYoungMonster(Player& player) {
    constexpr int LUCKY = 2;  // one comes along at once
    GoToPath(player);
    player.Touch("AutoButton");
    // The seed comes right before the check that draws from it. Set any earlier, the touch on
    // AutoButton could use up draws and change who comes along.
    BattleTrial::SeedChance(LUCKY);
    ZoneManager::Instance().CheckFieldBattle();
    Tour::MeetYoungMonster(player);
}
// A throw can end in two ways, and both are fine here: the battle is won, or the button is back
// for another try.
void SeeWhetherItIsCaught(Player& player) {
    player.Until("the end of the throw",
                 [&] { return player.Sees("BattleWin") || player.Sees("CaptureButton"); });
}

// --- Arrivals ---

void GoToTitle(Player& player) {
    ResMgr::LoadInit();
    player.See("TouchToStart");
}
// What is missing comes on the way.
void ArriveInTown(Player& player) {
    const auto isAsked = [&] { return player.Sees("PopupOkCancel"); };
    player.Until("the town", [&] {
        // The question about the town also clears its own way: whenever the popup is there as it
        // is asked, Cancel is touched, with the popup's absence as the sign that the touch has
        // worked.
        if (isAsked()) player.Touch("Cancel", 0, [&] { return !isAsked(); });
        return player.Sees("TownAdventure");
    });
}

void MeetFirstCreature(Player& player) {
    // The empty callbacks take any arguments and ignore them, as nothing has to be done at the
    // stations of the tour.
    Tour::WalkToTheOthers(player, [](auto&&...) {});
    Tour::HearThemOut(player, [](auto&&...) {});
    player.See("Creatures");
    // This is a vector of its own, so destroying creatures does not disturb the loop that walks
    // over it.
    const std::vector<Object*> creatures = World::Current().FindObject("Creatures")->Children();
    for (size_t i = 1; i < creatures.size(); ++i) creatures[i]->Destroy();  // the same each time
    Tour::MeetYoungPet(player);
}

}  // namespace

std::span<const Moment> Moments() {
    // Built at the first call and kept until the program ends, so the returned span stays valid.
    // Rows that name no kind are Plays. Hatching, for example, touches TownAltar and HatchAltar,
    // begins with Nests/0, has its middle 8 seconds later and ends when Hint is seen.
    static const Moment ALL[] = {
        {"Hatching", Touches({"TownAltar", "HatchAltar"}), Touches({"Nests/0"}), 8, Sees("Hint")},
        {"Fusing", &PutFivePiecesIn, Touches({"PopupOkCancel/Ok"}), 0.5, Sees("AlchemySuccess")},
        {"Cooking",
         Touches({"TownCookLab", "Recipes/0", "Cook", "Materials/0", "ItemUse/Max", "ItemCountOk"}),
         Touches({"CookMake"}), 0.3, Sees("CraftResult"), Moment::Waits},
        {"ChoiceOfPoints", Touches({"MenuButton", "Summoner", "PlusCON"}), Touches({"PlusSTR"}), 1, &GoOn},
        {"Line", &OpenChat, &BeginALine, 0.5, &EndTheLine},
        {"Fight", &GoIntoAHardFight, &GoOn, 15, Sees("BattleWin")},
        {"ArenaFight", &GoIntoTheArena, &GoOn, 8, Sees("ColosseumResult")},
        {"Catch", &MeetYoungMonster, Touches({"CaptureButton"}), 1, &SeeWhetherItIsCaught},
        {"WalkByItself", &GoToPath, Touches({"AutoButton"}), 1, Sees("BattleWin")},
        {"Portal", &GoToPath, &WalkToPortal, 1, &ArriveBeyond, Moment::Waits},
        {"Arrival", &GoToTitle, Touches({"TouchToStart"}), 0.5, &ArriveInTown, Moment::Waits},
        {"FirstCatch", &MeetFirstCreature, Touches({"CaptureButton"}), 1, Sees("CapturedButtons"),
         Moment::PlaysFirst},
    };
    return ALL;
}
