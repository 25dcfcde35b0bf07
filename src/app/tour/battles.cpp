#include "app/tour/battles.h"

#include "app/tour/player.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/ground/battle_screen.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/global/global_data.h"
#include "core/res_mgr.h"
#include "engine/toolkit/touch/button.h"

namespace {

constexpr double WITH_BARS = 3;

bool IsOver(const Player& player) {
    return player.Sees("BattleWin") || player.Sees("BattleLose");
}

}  // namespace

void Tour::LookAtBattles(Player& player, const LookAfter& look, const Look& lookInAllShapes) {
    SetOut(player, {"Difficulty", "Choices/2", "Chapters/0", "StageRow1", "StageChallenge"});
    look("SummonDone", "battle-summoning", SOON);
    player.Touch("0");  // the first pet of the deck
    look("SummonDone", "battle-free-places", SOON);
    player.Touch("PetFootBoard4");
    look("SummonDone", "battle-placed", SOON);
    player.Touch("SummonDone");
    player.Until("the summoner's turn", [] {
        const Object* command = World::Current().FindObject("FocusButton");
        return command && command->Get<Button>()->IsInteractive();
    });
    look("SkillButton", "battle-commands", SOON);
    player.Touch("SkillButton");
    look("SkillClose", "battle-skill", SOON);
    player.Touch("SkillClose");
    player.Touch("DealMetaButton");
    look("DealMeter", "battle-meter", SOON);
    player.Touch("DealMetaButton");
    player.Touch("BookButton");
    look("BookPanel", "battle-book", SOON);
    player.Touch("BookPanel/Close");
    BattleScreen::current->ShowBuffState(*BattleMgrBase::Instance->Side(Data::ControlType::Player)._Summoner);
    look("BattleBuffList", "battle-conditions", SOON);
    player.Touch("Close");
    player.Touch("AutoButton");
    player.Pass(12);
    look("BattleUIPanel", "battle-on-its-way", SOON);
    look("BattleWin", "battle-result", WITH_BARS);
    LeaveFight(player);
    player.See("LobbyScene");

    MeetYoungMonster(player);
    player.Pass(2);
    lookInAllShapes("CaptureButton", "capture");
    player.Touch("ExitButton");
    look("PopupOkCancel", "capture-leaving", SOON);
    player.Touch("PopupOkCancel/Cancel");
    player.Touch("FeedButton");
    look("FeedOk", "capture-food", SOON);
    player.Touch("FeedOk");
    EndFight(player);
    look("BattleWin", "capture-given-up", WITH_BARS);
    ResMgr::LoadLobby();

    SetOut(player, {"SPECIAL", "Chapters/0", "StageChallenge"});
    look("BattleUIPanel", "special-battle", WITH_BARS);
    SeeFightOut(player, look, "special-result");
    SetOut(player, {"DAILYSTAGE", "Chapters/1", "StageRow1", "StageEnter"});
    look("BattleUIPanel", "daily-battle", WITH_BARS);
    SeeFightOut(player, look, "daily-result");
    player.See("LobbyScene");
}

void Tour::SetOut(Player& player, std::initializer_list<const char*> places) {
    player.Touch("TownAdventure");
    for (const char* place : places) player.Touch(place);
    player.Touch("BattleStart");
}

void Tour::FightFast() {
    Data::AppData& wishes = Data::GlobalData::Instance()->appData;
    wishes.battleAuto = true;
    wishes.battleSpeed = 1;
}

void Tour::EndFight(Player& player) {
    constexpr double LONGEST = 600;
    player.Until(
        "the end of the fight", [&] { return IsOver(player) || player.Sees("LetGoButton"); }, LONGEST);
    if (player.Sees("LetGoButton")) player.Touch("LetGoButton");
}

void Tour::LeaveFight(Player& player) {
    // On a map it goes away by itself, too.
    player.Until("the result", [&] { return IsOver(player) || player.Sees("FieldInterface"); });
    if (player.Sees("LevelUps")) player.Touch("LevelUps/Close");
    if (IsOver(player)) player.Touch("ExitBattle");
}

void Tour::SeeFightOut(Player& player, const LookAfter& look, const std::string& picture) {
    EndFight(player);
    player.Until("the result", [&] { return IsOver(player); });
    player.Pass(SOON);
    if (player.Sees("LevelUps")) {
        look("LevelUps", (picture + "-levels").c_str(), WITH_BARS);
        player.Touch("LevelUps/Close");
    }
    look(player.Sees("BattleWin") ? "BattleWin" : "BattleLose", picture.c_str(), WITH_BARS);
    LeaveFight(player);
}

void Tour::MeetYoungMonster(Player& player) {
    FightFast();
    if (player.Sees("TownAdventure")) {
        SetOut(player, {"Chapters/0", "StageRow1", "StageField"});
        player.See("FieldInterface");
        player.Touch("AutoButton");
    }
    constexpr double TWENTY_BATTLES = 3000;  // about every second one brings one along
    player.Until("a young monster", [&] { return player.Sees("CaptureButton"); }, TWENTY_BATTLES);
}
