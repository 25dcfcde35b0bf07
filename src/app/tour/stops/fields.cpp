#include "app/tour/stops/fields.h"

#include "app/tour/battles.h"
#include "app/tour/player.h"
#include "battle/around/zone_manager.h"
#include "core/notices.h"
#include "engine/scene/world.h"
#include "screens/world/walk/follow_pet.h"
#include "screens/world/zone/zone.h"
#include "screens/world/zone/zone_scene.h"

namespace {

// Nobody is left who could begin a battle in the middle of something else.
void SendMonstersAway() {
    for (const Ref<Object>& monster : ZoneManager::Instance().monsters)
        if (monster) monster->Destroy();
}

void WalkTo(Player& player, const char* thing) {
    player.See(thing);
    ZoneScene::current->GetZone()->WalkTo(World::Current().FindObject(thing)->WorldPosition());
}

}  // namespace

void Tour::LookAtFields(Player& player, const std::function<void(const char*, const char*, double)>& look) {
    constexpr double SOON = 0.6, ARRIVED = 1.5;
    auto arrive = [&](const char* name) {
        player.See("FieldInterface");
        player.Until("the last answer", [] { return Notices::overlay == 0; });
        look("FieldInterface", name, ARRIVED);
    };
    auto leave = [&] {
        player.Touch("Exit");
        player.See("LobbyScene");
    };
    auto fight = [&](const char* name) {
        look("BattleUIPanel", name, ARRIVED);
        ZoneScene::current->StopAuto();  // else the next battle begins right after this one
        EndFight(player);
        LeaveFight(player);
        player.See("FieldInterface");
    };
    SetOut(player, {"Chapters/0", "StageRow3", "StageField"});
    arrive("field");
    FightFast();
    player.Touch("AutoButton");
    fight("field-battle");
    look("FieldInterface", "field-after-battle", ARRIVED);
    SendMonstersAway();
    player.Until("other players with their pets",
                 [] { return World::Current().FindAll<FollowPet>().size() > 2; });
    look("FieldInterface", "field-others", SOON);
    WalkTo(player, "Cave");
    look("BossStages", "field-bosses", SOON);
    player.Touch("ChallengeBoss");
    look("BattleUIPanel", "boss", ARRIVED);
    player.Touch("ExitButton");  // it is a long fight
    player.Touch("Ok");
    player.See("FieldInterface");
    leave();
    SetOut(player, {"Difficulty", "Choices/1", "Chapters/1", "StageRow1", "StageField"});
    arrive("field-lake");
    leave();
    SetOut(player, {"LABYRINTH", "Chapters/0", "StageRow1", "StageEnter"});
    arrive("labyrinth");
    player.Touch("AutoButton");
    fight("labyrinth-battle");
    leave();
}
