/*
 * Leads the player over fields and through a labyrinth, with battles on the way, and visits each
 * map with paths once. A trip begins with SetOut or LoadZone, Arrive waits until the field is
 * ready, Fight plays one battle and returns to the field, and GoHome ends in the lobby, from where
 * the next SetOut can start. Monsters are removed before walks and quiet pictures, since meeting
 * one would begin a battle.
 */
#include "app/tour/stops/stops.h"

#include <set>

#include "app/tour/battles.h"
#include "app/tour/player.h"
#include "battle/around/team.h"
#include "battle/around/zone_manager.h"
#include "core/notices.h"
#include "core/res_mgr.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "engine/scene/world.h"
#include "screens/world/walk/follow_pet.h"
#include "screens/world/zone/zone.h"
#include "screens/world/zone/zone_scene.h"

namespace {

using Tour::LookAfter;

constexpr double ARRIVED = 1.5;

void Arrive(Player& player, const LookAfter& look, const std::string& place) {
    player.See("FieldInterface");
    // The field can be seen while answers are still outstanding; the picture waits until no
    // overlay is left.
    player.Until("the last answer", [] { return Notices::overlay == 0; });
    look("FieldInterface", place.c_str(), ARRIVED);
}

// The summoner looks for somebody to fight.
void Fight(Player& player, const LookAfter& look, const std::string& place) {
    // Set before the battle begins, so that it applies from the start.
    Tour::FightFast();
    player.Touch("AutoButton");
    constexpr double BEGUN = 1.25;  // the first names have yet to fade
    look("BattleUIPanel", (place + "-battle").c_str(), BEGUN);
    ZoneScene::current->StopAuto();  // else the next battle begins right after this one
    Tour::SeeFightOut(player, look, place + "-result");
    // Back on the field, so another Fight or GoHome can follow at once.
    player.See("FieldInterface");
}

void GoHome(Player& player) {
    player.Touch("Exit");
    player.See("LobbyScene");
}

}  // namespace

void Tour::SendMonstersAway() {
    // Entries can be empty, so each is tested before it is destroyed.
    for (const Ref<Object>& monster : ZoneManager::Instance().monsters)
        if (monster) monster->Destroy();
}

// Only sets her walking and does not wait for the arrival; the caller's next look waits for what
// opens there. See comes first because FindObject's result is used without a test.
void Tour::WalkTo(Player& player, const char* thing) {
    player.See(thing);
    player.Until("the last answer", [] { return Notices::overlay == 0; });  // it would stop her
    SendMonstersAway();
    ZoneScene::current->GetZone()->SeekOut(*World::Current().FindObject(thing));
}

// With no fights it only arrives and goes home.
void Tour::FightOnField(Player& player, const LookAfter& look, const std::string& place, int fights) {
    Arrive(player, look, place);
    for (int fight = 0; fight < fights; ++fight) Fight(player, look, place);
    GoHome(player);
}

void Tour::LookAtPaths(Player& player, const LookAfter& look) {
    ZoneManager& zone = ZoneManager::Instance();
    const auto& tables = DataManager::Instance()._StageTable;
    std::set<std::string> seen;
    for (const auto& [number, stage] : tables->stage) {
        if (stage.m_ncapturebattleidx.empty()) continue;  // it has no map
        if (!zone.Init(FindRow(tables, &JsonData::StageTable::stage, number))) continue;
        const std::string map = zone.GetScene().assetName;
        // The map is noted before the team is taken. Two stages on one map give one visit, and a
        // map for which no team could be taken is not tried again with a later stage.
        if (!seen.insert(map).second || !TakeTeam("capture", "deck1")) continue;
        ResMgr::LoadZone();
        player.Pass(0.5);
        Arrive(player, look, map);
        SendMonstersAway();
        // Walks for the five seconds that the next picture waits.
        ZoneScene::current->GetZone()->WalkTo({0, 0, 3});
        look("FieldInterface", (map + "-middle").c_str(), 5);
    }
    // The maps follow one another without a return to the lobby, so only the last one is left by
    // Exit.
    GoHome(player);
}

void Tour::LookAtFields(Player& player, const LookAfter& look) {
    SetOut(player, {"Chapters/0", "StageRow3", "StageField"});
    Arrive(player, look, "field");
    Fight(player, look, "field");
    look("FieldInterface", "field-after-battle", ARRIVED);
    SendMonstersAway();
    // Goes on once at least three pets that follow somebody are there.
    player.Until("other players with their pets",
                 [] { return World::Current().FindAll<FollowPet>().size() > 2; });
    look("FieldInterface", "field-others", SOON);
    // BossStages opens on arrival at the cave, without a touch.
    WalkTo(player, "Cave");
    look("BossStages", "field-bosses", SOON);
    player.Touch("ChallengeBoss");
    look("BattleUIPanel", "boss", ARRIVED);
    player.Touch("ExitButton");  // it is a long fight
    player.Touch("Ok");
    // Exit belongs to the field, so GoHome has to wait until the boss's battle has been left.
    player.See("FieldInterface");
    GoHome(player);
    SetOut(player, {"Difficulty", "Choices/1", "Chapters/1", "StageRow1", "StageField"});
    Arrive(player, look, "field-lake");
    GoHome(player);
    SetOut(player, {"EVENT", "Chapters/0", "StageField"});
    // Includes the way home, so the next SetOut begins in the lobby.
    FightOnField(player, look, "event");
    SetOut(player, {"LABYRINTH", "Chapters/0", "StageRow1", "StageEnter"});
    FightOnField(player, look, "labyrinth");
}
