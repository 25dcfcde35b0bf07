#include "app/tour/evening.h"

#include "app/tour/battles.h"
#include "app/tour/guide.h"
#include "app/tour/player.h"
#include "app/tour/stops/stops.h"
#include "battle/around/zone_manager.h"
#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "engine/draw/screen.h"
#include "screens/world/zone/zone.h"
#include "screens/world/zone/zone_scene.h"
#include "ui/pets/pet_list_view.h"
#include "ui/pets/pet_portrait.h"
#include "ui/topbar/top_panel.h"
#include "ui/tutorial_object.h"

namespace {

using Data::UserData;
using Tour::LookAfter, Tour::SOON;

constexpr double A_FIGHT = 300;

void FollowSteps(Player& player, const LookAfter& look) {
    Tour::FollowGuide(player,
                      [&](int step) { look("Tour", ("guide-" + std::to_string(step)).c_str(), SOON); });
}

void TapOn(Player& player, const Object& object) {
    player.Tap(Player::PlaceOf(object) / Screen::UNITS_PER_PIXEL);
    player.Pass(SOON);
}

// Somebody speaks; touches turn the pages.
void HearOut(Player& player) {
    player.Until("the end of the talk", [&] {
        if (!player.Sees("Tour")) return true;
        player.Tap({0, 350});
        player.Pass(SOON);
        return false;
    });
}

void ComeHome(Player& player) {
    if (player.Sees("FieldInterface")) player.Touch("Exit");
    player.See("LobbyScene");
    player.Pass(SOON);
    if (player.Sees("DailyLoginBonus")) Tour::LookAtGifts(player, [](auto&&...) {});
}

void OpenTeam(Player& player) {
    for (const char* place : {"TownAdventure", "Chapters/0", "StageRow1", "StageField"}) player.Touch(place);
    player.See("DeckMain");
    player.Pass(SOON);
}

void GoToPath(Player& player, const LookAfter& look) {
    if (!player.Sees("FieldInterface")) {
        player.See("LobbyScene");
        FollowSteps(player, look);
        if (player.Sees("SummonerInfoMain")) player.Touch("TopBack");  // the points can wait
    }
    if (player.Sees("LobbyMain") && !player.Sees("FieldInterface")) {
        OpenTeam(player);
        player.Touch("BattleStart");
    }
    player.See("FieldInterface");
    player.Pass(SOON);
    if (player.Sees("Tour")) FollowSteps(player, look);
}

// A creature of the path; afterwards the summoner stands still.
void MeetNearest(Player& player) {
    player.Touch("AutoButton");
    player.See("BattleUIPanel");
    ZoneScene::current->StopAuto();
}

// False when it was lost.
bool SeeWhoWins(Player& player, const LookAfter& look, const char* name) {
    player.See("BattleUIPanel");
    if (!ZoneManager::Instance().IsBattleAuto()) player.Touch("AutoButton");
    look("BattleUIPanel", name, SOON);
    player.Until(
        "the end of the fight",
        [&] { return player.Sees("BattleWin") || player.Sees("BattleLose") || player.Sees("CaptureButton"); },
        A_FIGHT);
    return !player.Sees("BattleLose");
}

// The letter at the left of a path leads to the guild's board, the town's guild does as well.
void TakeReward(Player& player, const LookAfter& look) {
    if (player.Sees("FieldInterface")) {
        look("QuestLetter/Letter", "letter", SOON);
        player.Touch("QuestLetter/Letter");
    } else {
        player.Touch("TownGuild");
        player.Touch("GuildQuest");
    }
    player.See("GuildQuestMain");
    player.Pass(SOON);
    HearOut(player);
    player.Touch("Quests/0/TakeReward");
    player.See("TourDialog");
    look("TourDialog", "quest-done", SOON);
    HearOut(player);
    look("RewardOk", "quest-reward", SOON);
    player.Touch("RewardOk");
    player.See("TourDialog");
    look("TourDialog", "next-quest", SOON);
    HearOut(player);
    player.Touch("TopBack");
    if (player.Sees("GuildMain")) player.Touch("TopBack");
    player.Pass(SOON);
}

void Train(Player& player) {
    MeetNearest(player);
    Tour::SeeFightOut(player, [&](auto&&, auto&&, double toSettle) { player.Pass(toSettle); }, "");
    player.See("FieldInterface");
    player.Pass(SOON);
}

// Now and then a beginner loses against a boss, does as she is advised, and goes again.
void WinPath(Player& player, const LookAfter& look, const char* name) {
    constexpr int MOST_DEFEATS = 5;
    Tour::WalkTo(player, "Boss");
    for (int defeats = 0; !SeeWhoWins(player, look, name); ++defeats) {
        if (defeats == MOST_DEFEATS) throw Player::Stuck(std::string("The boss cannot be beaten: ") + name);
        Tour::LeaveFight(player);
        player.Until("the way back",
                     [&] { return player.Sees("FieldInterface") || player.Sees("LobbyMain"); });
        player.Pass(SOON);
        GoToPath(player, look);
        Train(player);
        Tour::WalkTo(player, "Boss");
    }
    look("BattleWin", (std::string(name) + "-won").c_str(), SOON);
    Tour::LeaveFight(player);
    player.See("FieldInterface");
}

// ---- The evening, part by part ---------------------------------------------------------------------

void CatchTheWolf(Player& player, const LookAfter& look) {
    GoToPath(player, look);
    MeetNearest(player);
    if (!SeeWhoWins(player, look, "first-fight")) throw Player::Stuck("The first fight was lost");
    look("CaptureButton", "wolf", SOON);
    player.Touch("FeedButton");
    player.Touch("BattleCapture/0");
    player.Touch("FeedOk");
    player.Pass(SOON);
    player.Touch("CaptureButton");
    look("BattleWin", "wolf-caught", SOON);
    const auto isCaught = [&] { return player.Sees("BattleWin"); };
    while (!isCaught()) player.Touch("CaptureButton", 0, isCaught);  // it may jump out of the basket
    Tour::LeaveFight(player);
    player.See("FieldInterface");
}

void MeetWhoKnocks(Player& player, const LookAfter& look) {
    if (player.Sees("FieldInterface")) {
        player.Touch("QuestLetter/Letter");
        look("QuestWay", "way-to-the-altar", SOON);
        player.Touch("QuestWay");
        look("HatchAltarMain", "at-the-altar", SOON);
        player.Touch("TopBack");
    }
    ComeHome(player);
    look("LobbyScene", "somebody-knocks", SOON);
    player.Touch("TownAltar");
    look("HatchAltar", "altar", SOON);
    player.Touch("HatchAltar");
    look("HatchAltarMain", "knocking-stone", SOON);
    player.Touch("Nests/0");
    player.Touch("SkipReveal");
    look("HatchOk", "hatched", 1.5);
    player.Touch("HatchOk");
    player.Until("the nests again", [&] { return !player.Sees("HatchComplete"); });
    player.Touch("TopBack");
    player.Touch("TopBack");
    player.See("TownAdventure");
}

void GatherTeam(Player& player, const LookAfter& look) {
    ComeHome(player);
    OpenTeam(player);
    for (const char* place : {"Place1", "Place3"}) {
        for (const auto& [uid, pet] : UserData::Instance()._PetList) {
            if (pet->isEntry()) continue;
            const auto* list = World::Current().FindObject("DeckMain")->GetBelow<PetListView>();
            TapOn(player, list->GetPortrait(uid)->Owner());
            break;
        }
        if (player.Sees("Tour")) look("Tour", "guide-3011", SOON);
        player.Touch(place);
        player.Pass(SOON);
        if (player.Sees("Tour")) look("Tour", "guide-3013", SOON);
    }
    look("DeckMain", "team-of-three", SOON);
    player.Touch("BattleStart");
    player.See("FieldInterface");
}

void WinDewpath(Player& player, const LookAfter& look) {
    GoToPath(player, look);
    TakeReward(player, look);
    WinPath(player, look, "dewpath");
    look("Portal", "portal", SOON);
    TakeReward(player, look);
}

void WinBrambleLane(Player& player, const LookAfter& look) {
    GoToPath(player, look);
    const std::string path = ZoneManager::Instance().GetZoneIdxStr();
    Tour::WalkTo(player, "Portal");
    player.Until("Bramble Lane", [&] { return ZoneManager::Instance().GetZoneIdxStr() != path; });
    player.Until("the way there", [&] { return !player.Sees("FieldInterface"); });
    player.See("FieldInterface");
    WinPath(player, look, "bramble-lane");
    TakeReward(player, look);
}

void SpendPoints(Player& player, const LookAfter& look) {
    ComeHome(player);
    FollowSteps(player, look);
    for (const char* button : {"PlusCON", "PlusSTR", "ConfirmPoints", "PopupOkCancel/Ok"})
        player.Touch(button);
    player.Pass(SOON);
    player.Touch("TopBack");
}

// The hand waits for the next return from a path.
void LearnSummoning(Player& player, const LookAfter& look) {
    ComeHome(player);
    FollowSteps(player, look);
    if (!player.Sees("GuildSkillMain")) {
        GoToPath(player, look);
        Tour::FightOnField(player, look, "once-more");
        FollowSteps(player, look);
    }
    player.Touch("PayPoints");
    player.Until("the point", [] { return Data::GlobalData::Instance()->SkillPoint > 0; });
    player.Pass(SOON);
    TapOn(player, TutorialObject::Find(TutorialObject::GUILD_SKILL)->Owner());
    look("Learn", "summoning", SOON);
    player.Touch("Learn");
    player.Pass(SOON);
    player.Touch("TopBack");
    player.Touch("TopBack");
}

constexpr Tour::EveningPart PARTS[] = {GoToPath,   CatchTheWolf,   TakeReward,  MeetWhoKnocks, GatherTeam,
                                       WinDewpath, WinBrambleLane, SpendPoints, LearnSummoning};

}  // namespace

std::span<const Tour::EveningPart> Tour::EveningParts() {
    return PARTS;
}

void Tour::LookAtEvening(Player& player, const LookAfter& look) {
    for (EveningPart play : PARTS) play(player, look);
    player.Touch("TownGuild");
    player.Touch("GuildSkill");
    player.See("GuildSkillMain");
    World::Current().Find<TopUI::TopPanel>()->OpenPageTutorial();
    look("PageTutorial", "help-page", SOON);
    player.Touch("CloseHelp");
    player.Touch("TopBack");
    player.Touch("TopBack");
    Tour::SetOut(player, {"LABYRINTH", "Chapters/0", "StageRow1", "StageEnter"});
    FightOnField(player, look, "too-early");
}

void Tour::LookAtFirstDish(Player& player, const LookAfter& look) {
    FollowSteps(player, look);  // to the tabs of the guild's board
    player.Touch("MAIN");
    player.Touch("Quests/0/Head");
    look("GuildQuestDetail", "main-quest", SOON);
    player.Touch("CloseQuest");
    player.Touch("DAILY");
    player.Touch("Quests/0/TakeReward");
    look("RewardOk", "present-of-the-day", SOON);
    player.Touch("RewardOk");
    player.Touch("TopBack");
    FollowSteps(player, look);
    player.Touch("TopBack");
    FollowSteps(player, look);
    player.Touch("CraftOk");
    player.Touch("TopBack");
}
