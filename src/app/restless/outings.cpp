#include "app/restless/outings.h"

#include <algorithm>
#include <string>
#include <type_traits>

#include "app/tour/battles.h"
#include "app/tour/guide.h"
#include "app/tour/stops/stops.h"
#include "data/growth/altars.h"
#include "data/model/items/item_data.h"
#include "engine/scene/world.h"
#include "screens/world/zone/zone_scene.h"
#include "ui/items/list/item_list_view.h"
#include "ui/menu/doors.h"
#include "ui/pieces/list/reading_order.h"

using Outings::Outing;

namespace {

using Data::ITEM_TYPE;
using Data::ItemDataBase;

void Press(Player& player, const std::vector<const char*>& places) {
    for (const char* place : places) player.Touch(place);
}

// --- Fights ---

constexpr double LONGEST_FIGHT = 240;  // seconds of play

void ToArena(Player& player, const Outings::Look&) {
    Doors::Enter("ColosseumMain");  // it stands at the edge of the town
    Press(player, {"FIGHT", "Rivals/0/Fight", "BattleStart"});
}

void FightInArena(Player& player, const Outings::Look& look) {
    ToArena(player, look);
    player.See("ColosseumUIPanel");
    player.Until("the result", [&] { return player.Sees("ColosseumResult"); }, LONGEST_FIGHT);
    look.look();
}

void FightToTheEnd(Player& player, const Outings::Look& look) {
    Tour::FightFast();
    player.See("BattleUIPanel");
    player.Until(
        "the end of the fight", [&] { return player.Sees("BattleWin") || player.Sees("BattleLose"); },
        LONGEST_FIGHT);
    look.look();
}

// Past those who want to fight on the way.
void MeetBoss(Player& player, const Outings::Look& look) {
    const auto isFighting = [&] { return player.Sees("BattleUIPanel"); };
    Tour::FightFast();
    do {
        if (isFighting()) {
            Tour::EndFight(player);
            Tour::LeaveFight(player);
        }
        player.See("FieldInterface");
        player.Until("the path", [] { return ZoneScene::current && ZoneScene::current->IsInSight(); });
        player.Touch("Cave");
        player.Until("the cave", [&] { return player.Sees("BossStages") || isFighting(); });
    } while (isFighting());
    look("BossStages");
    player.Touch("ChallengeBoss");
}

// --- Things ---

using Fits = bool(const ItemDataBase& thing);

const ItemPortrait* FirstThat(Fits fits, const std::string& page) {
    std::vector<const ItemPortrait*> fitting;
    for (const auto& [key, cell] : World::Current().FindObject(page)->GetAbove<ItemListView>()->GetItemList())
        if (cell && cell->ItemData && fits(*cell->ItemData)) fitting.push_back(cell.get());
    const auto first = std::ranges::min_element(
        fitting, {}, [](const ItemPortrait* cell) { return ReadingOrder(cell->Owner()); });
    return first == fitting.end() ? nullptr : *first;
}
void TouchThing(Player& player, const std::string& page, Fits fits) {
    player.See(page);
    player.Until("something that fits on " + page, [&] { return FirstThat(fits, page) != nullptr; });
    player.Touch(page + "/" + FirstThat(fits, page)->Owner().Name());
}
template <ITEM_TYPE Kind>
bool Is(const ItemDataBase& thing) {
    return thing.GetItemType() == Kind;
}
bool IsForSale(const ItemDataBase& thing) {
    return !thing.IsEquip() && thing.isLock == 0 && thing.GetSellType() != Data::SELL_TYPE::NO;
}

void SellThings(Player& player, const Outings::Look& look) {
    TouchThing(player, "GoodsPage", &IsForSale);
    Press(player, {"SellStackStrip/Max", "SellStackStrip/Sell"});
    look("SellConfirm");
}

void SellPetGear(Player& player, const Outings::Look& look) {
    TouchThing(player, "EquipPage", &IsForSale);
    player.Touch("SellStrip/Sell");
    look("SellGearConfirm");
}

void OpenBox(Player& player, const Outings::Look& look) {
    TouchThing(player, "GoodsPage", &Is<ITEM_TYPE::SELECT_BOX>);
    Press(player, {"ItemAct", "ItemSelect/0", "ItemSelect/Ok"});
    look("ItemUseSelect");
}

void Unpack(Player& player, const Outings::Look& look) {
    TouchThing(player, "GoodsPage", &Is<ITEM_TYPE::GACHA_BOX>);
    Press(player, {"ItemAct", "ItemCountOk"});
    look("ItemResult");
}

void LearnSkill(Player& player, const Outings::Look& look) {
    look("GoodsPage");
    Tour::LearnFromBook(player, look);
}

void ChangeWeapon(Player& player, const Outings::Look& look) {
    TouchThing(player, "EquipmentPage", &IsForSale);
    player.Touch("ItemAct");
    look("EquipExchange");
}

// --- At the altars ---

void Evolve(Player& player, const Outings::Look& look) {
    player.See("Sign");
    Tour::ChoosePet(player, Tour::CanEvolve);
    Press(player, {"Evolve", "AltarMaterials/Next", "EvolutionStart/Ok"});
    player.Until("an outcome", [&] { return player.Sees("HatchComplete") || player.Sees("FailOk"); });
    look.look();
}

void BeBornAgain(Player& player, const Outings::Look&) {
    player.See("Sign");
    Tour::ChoosePet(player, CanBeReborn);
    Press(player, {"Rebirth", "AltarMaterials/Next", "RebirthStart/Ok"});
}

// --- The rest ---

// What the guild's master says comes first.
void OpenQuest(Player& player, const Outings::Look&) {
    Tour::FollowGuide(player);
    player.Touch("Quests/0/Head");
}

void LookAtOptions(Player& player, const Outings::Look& look) {
    constexpr const char* CHOICES[][2] = {
        {"ChangePet", "LeaderPetSelect"}, {"Language", "LanguageSelect"}, {"Server", "ServerSelect"}};
    for (const auto& [button, popup] : CHOICES) {
        player.Touch(button);
        look(popup);
        player.Touch(std::string(popup) + "/SelectCancel");
    }
    player.Touch("Coupon");
}

// All that the tour shows of it.
template <auto& LookAt>
void SeeAll(Player& player, const Outings::Look& look) {
    if constexpr (std::is_invocable_v<decltype(LookAt), Player&, const Outings::Look&, const Outings::Look&>)
        LookAt(player, look, look);
    else
        LookAt(player, look);
}

}  // namespace

void Outing::Go(Player& player, const Outings::Look& look) const {
    Press(player, places);
    if (then) then(player, look);
}

// What resembles each other lies far apart, so that a short evening sees something of everything.
const std::vector<Outing>& Outings::All() {
    static const std::vector<Outing> ALL = {
        {"fight",
         {"TownAdventure", "Chapters/0", "StageRow1", "StageChallenge", "BattleStart"},
         &FightToTheEnd},
        {"anvil", {"TownSmithy", "SmithForce", "Pieces/0", "Enchant"}},
        {"altars", {}, &SeeAll<Tour::LookAtAltars>},
        {"field", {"TownAdventure", "Chapters/0", "StageRow1", "StageField", "BattleStart"}},
        {"things to sell", {"MenuButton", "Summoner", "ITEM", "GoodsPage/SellItems"}, &SellThings},
        {"hatch", {"TownAltar", "HatchAltar", "PutIn", "HatchStones/0", "SelectOk", "InItsTime", "Finish"}},
        {"arena's fight", {}, &FightInArena},
        {"training", {}, &SeeAll<Tour::LookAtTraining>},
        {"arena", {}, &ToArena},
        {"box", {"MenuButton", "Summoner", "ITEM"}, &OpenBox},
        {"smith's shop", {"TownSmithy", "SmithShop", "Offers/0"}},
        {"alchemy", {}, &SeeAll<Tour::LookAtAlchemy>},
        {"options", {"MenuButton", "Options"}, &LookAtOptions},
        {"pets to sell",
         {"MenuButton", "Pets", "ShowAll", "SellMode", "SellMany", "NORMAL", "PetBetchSelect/Ok",
          "SellPets"}},
        {"workshops", {}, &SeeAll<Tour::LookAtWorkshops>},
        {"rebirth", {"TownAltar", "RebirthAltar"}, &BeBornAgain},
        {"skill book", {"MenuButton", "Summoner", "ITEM"}, &LearnSkill},
        {"labyrinth", {"TownAdventure", "LABYRINTH", "Chapters/0", "StageRow1", "StageEnter", "BattleStart"}},
        {"guild's skills anew", {"TownGuild", "GuildSkill", "ResetSkills"}},
        {"evolution", {"TownAltar", "EvolutionAltar"}, &Evolve},
        {"community", {}, &SeeAll<Tour::LookAtCommunity>},
        {"quests", {"TownGuild", "GuildQuest"}, &OpenQuest},
        {"weapon", {"MenuButton", "Summoner", "WEAPON"}, &ChangeWeapon},
        {"bosses", {"TownAdventure", "Chapters/0", "StageRow3", "StageField", "BattleStart"}, &MeetBoss},
        {"pet's skill", {"TownTraining", "SkillChange", "PetStrip/4", "CORE", "Change"}},
        {"farewell", {"MenuButton", "Options", "Secession"}},
        {"guild", {}, &SeeAll<Tour::LookAtGuild>},
        {"stats anew", {"MenuButton", "Summoner", "ResetPoints"}},
        {"smith's room", {"TownSmithy", "SmithShop", "MoreSlots"}},
        {"hard fight",
         {"TownAdventure", "Difficulty", "Choices/2", "Chapters/0", "StageRow1", "StageChallenge",
          "BattleStart"},
         &FightToTheEnd},
        {"pets to decompose",
         {"MenuButton", "Pets", "ShowAll", "DecomposeMode", "DecomposeMany", "NORMAL", "PetBetchSelect/Ok",
          "DecomposePets"}},
        {"shops", {}, &SeeAll<Tour::LookAtShops>},
        {"package", {"MenuButton", "Summoner", "ITEM"}, &Unpack},
        {"arena's rooms", {}, &SeeAll<Tour::LookAtArena>},
        {"stock anew", {"TownGuild", "GuildShop", "TAB_RANDOM", "RefreshOffers"}},
        {"pet's gear to sell", {"MenuButton", "Pets", "Equip", "SellGear"}, &SellPetGear},
    };
    return ALL;
}
