/*
 * Walks through teams, summoner, bag, pets and the book of pets, each part starting at the lobby's
 * menu button and ending back in the lobby, so that the next can start there. Most touches name
 * fixed buttons, but goods depend on what the player owns: those are looked up in UserData by a
 * condition, scrolled into view and touched through their list. The parts that use up goods share
 * the summoner's page and have to run while it is open.
 */
#include "app/tour/stops/stops.h"

#include "app/tour/player.h"
#include "data/model/user_data.h"
#include "data/tables/rows/items.h"
#include "engine/text/utf8.h"
#include "engine/toolkit/list/scroll_view.h"
#include "ui/items/list/item_list_view.h"
#include "ui/items/list/list_item_mgr_base.h"
#include "ui/pieces/list/unfolding.h"

using Data::UserData;

namespace {

using Tour::LearnFromBook, Tour::Look;

// The page must be in the current world and have an item list below it, since both results are
// used unchecked.
const ItemListView& ListOn(const std::string& page) {
    return *World::Current().FindObject(page)->GetBelow<ItemListView>();
}

// Cells have no fixed name to ask for, so the name is read from the list's first cell and joined
// to the page, as in "GoodsPage/" and that name. The list must not be empty.
void TouchFirst(Player& player, const std::string& page) {
    player.Touch(page + "/" + ListOn(page).First()->Owner().Name());
}

// The details of the first thing that fits, however far down it is.
template <class Items, class Fits>
void ShowAmongGoods(const Items& items, const Fits& fits) {
    // The goods page must be open on the tab that holds these items, because their portraits are
    // taken from its list by key.
    constexpr float FOR_SEAL = 24;
    const ItemListView& list = ListOn("GoodsPage");
    for (const auto& [key, item] : items) {
        if (!fits(*item)) continue;
        ItemPortrait& portrait = *list.GetItemPortraitInfo(key);
        // The cell may lie outside the visible part of the list, so it is scrolled there before
        // its tooltip and its touch.
        BringIntoView(*portrait.Owner().GetAbove<ScrollView>(), portrait.Owner(), FOR_SEAL);
        portrait.ShowTooltip();
        // Only the first match is used; the touch goes straight to the list's manager instead of
        // through Player.
        return list.Owner().Get<ListItemMgrBase>()->ItemTouch(item);
    }
    // Ends the tour as any other missing object would: Take catches Stuck, saves a picture of the
    // screen and passes it on.
    throw Player::Stuck("there is no such thing");
}

void ChooseFromBox(Player& player, const Look& look) {
    // Boxes whose nOpenType is 0 are passed over, as the steps below need one that offers a
    // choice.
    ShowAmongGoods(UserData::Instance()._SelectBoxItemList,
                   [](const auto& box) { return box.tableData->nOpenType != 0; });
    player.Touch("ItemAct");
    player.Touch("ItemSelect/0");
    player.Touch("ItemSelect/Ok");
    look("ItemUseSelect", "box");
    player.Touch("ItemUseSelect/Ok");
    look("ItemGet", "box-opened");
    player.Touch("ItemGet/Ok");
}

void Unseal(Player& player, const Look& look) {
    // Any sealed book will do, so the first in the list is taken.
    ShowAmongGoods(UserData::Instance()._UnidentifiedSkillBookItemList, [](const auto&) { return true; });
    player.Touch("SkillAct");
    player.Touch("ItemUse/ItemCountOk");
    look("ItemResult", "skill-book-unsealed");
    player.Touch("ItemResult/Ok");
}

void LookAtTeams(Player& player, const Look& look) {
    player.Touch("MenuButton");
    player.Touch("Team");
    look("DeckMain", "team");
    player.Touch("Circle");
    look("Choices", "team-circles");
    player.Touch("3");
    // This second choice is the one pictured as refused; 5 then leads on to the place for a pet.
    player.Touch("7");
    look("DeckMain", "team-refused");
    player.Touch("5");
    look("AddMark", "team-place-for-a-pet");
    player.Touch("TopBack");
    player.Touch("MenuButton");
    player.Touch("Options");
    player.Touch("GAME");
    look("SetupGame", "options-game");
    player.Touch("DeckSetting");
    player.Touch("Field");
    look("Choices", "team-fields");
    player.Touch("2");
    look("ArenaTabs", "team-arena");
    player.Touch("TopBack");
}

void LookAtSummoner(Player& player, const Look& look) {
    player.Touch("MenuButton");
    player.Touch("Summoner");
    player.Touch("PlusITL");
    look("ConfirmPoints", "summoner");
    player.Touch("AllStats");
    look("StatusDetail", "summoner-all-stats");
    player.Touch("STATUS/PointLine");
    look("WordDetail", "summoner-stat-explained");
    player.Touch("CloseStats");
    // Two points go to STR and one to CON, so there is something to confirm; the question is then
    // cancelled, as is the reset after it.
    for (const char* plus : {"PlusSTR", "PlusSTR", "PlusCON"}) player.Touch(plus);
    player.Touch("ConfirmPoints");
    look("PopupOkCancel", "summoner-points-asked");
    player.Touch("PopupOkCancel/Cancel");
    player.Touch("ResetPoints");
    look("StatReset", "summoner-reset-asked");
    player.Touch("StatReset/Cancel");
    player.Touch("ChangeLook");
    player.Touch("HairColour/3");
    look("LookEditor", "summoner-hair");
    player.Touch("KeepLook");
    player.Touch("Skill1");
    look("SkillList", "summoner-skills");
    player.Touch("CloseSkills");
    for (const char* tab : {"WEAPON", "ITEM", "MATERIAL", "CORE"}) {
        player.Touch(tab);
        look("DetailsOverFigure", ("summoner-" + LowerCase(tab)).c_str());
    }
    // CORE was the last tab of the loop, so the first of the goods is now a core. Another order of
    // tabs would open something else here.
    TouchFirst(player, "GoodsPage");
    look("CoreDetail", "core");
    player.Touch("ITEM");
    TouchFirst(player, "GoodsPage");
    player.Touch("CoreAct");
    look("ItemUse", "how-many");
    player.Touch("ItemUse/Cancel");
    // These three look for their goods on the page that ITEM has opened, so they come before the
    // change to WEAPON.
    ChooseFromBox(player, look);
    Unseal(player, look);
    LearnFromBook(player, look);
    player.Touch("WEAPON");
    TouchFirst(player, "EquipmentPage");
    look("ItemDetail", "weapon");
    player.Touch("ItemAct");
    look("EquipExchange", "weapons-compared");
    player.Touch("KeepWorn");
    player.Touch("TopBack");
}

void LookAtBag(Player& player, const Look& look) {
    player.Touch("MenuButton");
    player.Touch("Bag");
    look("BagMain", "bag");
    player.Touch("PETEQUIP");
    TouchFirst(player, "BagMain");
    look("ItemDetail", "bag-gear");
    player.Touch("CONSUM");
    look("BagMain", "bag-food");
    player.Touch("Close");
}

void LookAtPets(Player& player, const Look& look) {
    player.Touch("MenuButton");
    player.Touch("Pets");
    player.Pass(0.4);
    look("PetInfoMain", "pet");
    if (player.Sees("Detail")) player.Touch("Detail");  // a wide screen shows them from the start
    look("AllStats", "pet-stats");
    player.Touch("Equip");
    player.Pass(0.4);
    look("EquipPage", "pet-equipment");
    player.Touch("Talisman");
    look("ItemDetail", "pet-equipment-worn");
    player.Touch("ItemDetail/ItemAct");
    look("EquipConfirm", "pet-equipment-off");
    player.Touch("EquipConfirm/Cancel");
    player.Touch("ShowAll");
    player.Touch("SellMode");
    player.Touch("SellMany");
    player.Touch("NORMAL");
    look("PetBetchSelect", "pets-by-grade");
    player.Touch("PetBetchSelect/Ok");
    look("Sheet", "pets-to-sell");
    player.Touch("SellPets");
    look("SellPetsConfirm", "pets-to-sell-asked");
    // The sale is declined, and ShowRow then undoes ShowAll before the way back.
    player.Touch("SellPetsConfirm/Cancel");
    player.Touch("ShowRow");
    player.Touch("TopBack");
}

void LookAtBook(Player& player, const Look& look, const Look& lookInAllShapes) {
    player.Touch("MenuButton");
    player.Touch("PetBook");
    lookInAllShapes("BookPanel", "book");
    player.Touch("List/3");
    player.Pass(0.4);
    look("PetBookInfo", "book-species");
    player.Touch("Detail");
    look("AllStats", "book-stats");
    player.Touch("PetBookInfo/Close");
    player.Touch("BookPanel/Close");
}

}  // namespace

void Tour::LearnFromBook(Player& player, const Look& look) {
    // The first equipped skill sets what to look for, so that slot must be filled. A book fits if
    // it has the same sidx and its own skill is not learnt yet, which leads to the comparison of
    // the two.
    const int known = UserData::Instance()._EquipSummonerSkill[0]->sidx;
    ShowAmongGoods(UserData::Instance()._SkillBookItemList,
                   [&](const auto& book) { return book.sidx == known && book.skillItem->isLearn == 0; });
    look("SkillDetail", "skill-book");
    player.Touch("SkillAct");
    look("SkillExchange", "skill-book-compared");
    player.Touch("SkillExchange/Ok");
    look("SkillBookUse", "skill-book-learnt");
    player.Touch("SkillBookUse/Ok");
}

void Tour::LookAtRoster(Player& player, const Look& look, const Look& lookInAllShapes) {
    // Each call relies on the one before it having come back to the lobby.
    LookAtTeams(player, look);
    LookAtSummoner(player, look);
    LookAtBag(player, look);
    LookAtPets(player, look);
    LookAtBook(player, look, lookInAllShapes);
}
