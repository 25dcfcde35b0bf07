/*
 * Sells and locks items in the gallery's lists, and checks that the bag leads to the right sale
 * from different windows. ItemJourney works on the list laid over the lobby and finds cells by
 * what their items are, not by position. Bag uses the plain journey fixture, opens BagMain
 * directly and follows SellThings to the strip where the sale takes place. Its cases cover windows
 * that are already open, points not yet settled and a player without creatures.
 */
#include "data/model/user_data.h"
#include "screens/devtools/kit/kit_gallery.h"
#include "screens/roster/pets/pet_info.h"
#include "tests/support/journey/journey.h"
#include "ui/items/list/item_list_view.h"
#include "ui/menu/doors.h"

namespace {

using Data::ItemDataBase;
using Data::UserData;

// The item lists on a player who has some of everything.
class ItemJourney : public JourneyTest {
protected:
    // The gallery is opened over the lobby, and its list must be on the screen before a test
    // touches it.
    ItemJourney() {
        StartAs("veteran");
        KitGallery::OpenOverLobby();
        client->See("KitGallery");
    }

    static ItemListView& List() { return *World::Current().Find<ItemListView>(); }
    template <class Fits>
    static ItemPortrait& CellOf(Fits fits) {
        // The reference is to a living cell and is good only as long as the list keeps it. Entries
        // without a cell are passed over.
        for (const auto& [key, cell] : List().GetItemList())
            if (cell && fits(*cell->ItemData)) return *cell;
        throw std::runtime_error("no such item in the list");
    }
    void TouchCell(const ItemPortrait& cell) { Touch("List/" + cell.Owner().Name()); }
    void ConfirmSale() {
        Touch("Sell");
        Touch("SellConfirm/Ok");
        Agree();
        // Two frames go by before the callers count cells and look for the strip.
        client->Frame();
        client->Frame();
    }
};

}  // namespace

TEST_F(ItemJourney, OnlyWhatIsFreeIsSold) {
    Touch("sell");
    // Worn but not locked, and the next one locked but not worn, so that each refusal can have
    // just one reason.
    const ItemPortrait& worn =
        CellOf([](const ItemDataBase& item) { return item.IsEquip() && !item.isLock; });
    TouchCell(worn);
    SeeLine("장비중인 아이템은 판매");
    const ItemPortrait& locked =
        CellOf([](const ItemDataBase& item) { return !item.IsEquip() && item.isLock; });
    TouchCell(locked);
    SeeLine("잠금중인 아이템은 판매");
    EXPECT_FALSE(worn.isSellChecked || locked.isSellChecked);
    Touch("Sell");
    SeeLine("아이템을 선택해 주세요.");

    std::vector<int64_t> sold;
    // Skips what is already chosen; otherwise the second round would touch the first cell again
    // and untick it.
    auto isNext = [&](const ItemDataBase& item) {
        return !item.IsEquip() && !item.isLock && std::ranges::count(sold, item.UIdx()) == 0;
    };
    for (int i = 0; i < 3; ++i) {
        const ItemPortrait& cell = CellOf(isNext);
        sold.push_back(cell.ItemData->UIdx());
        TouchCell(cell);
        EXPECT_TRUE(cell.isSellChecked);
    }
    TouchCell(*List().GetItemPortraitInfo(sold.back()));  // changes its mind
    // The third piece is given up by a second touch. It leaves the list of sold ones, and two are
    // sold instead of three.
    const int64_t kept = sold.back();
    sold.pop_back();
    const size_t before = List().GetItemList().size();
    ConfirmSale();
    EXPECT_EQ(List().GetItemList().size(), before - 2);
    for (const int64_t key : sold) EXPECT_EQ(UserData::Instance().GetItem(key), nullptr);
    EXPECT_NE(List().GetItemPortraitInfo(kept), nullptr);
    EXPECT_FALSE(client->Sees("SellStrip"));
}

TEST_F(ItemJourney, SomeOfAStackAreSoldAndALockIsShownAtOnce) {
    Touch("Food");
    Touch("SortBy");
    Touch("COOK");
    client->Frame();
    Touch("sell");
    Touch("List/" + KitGallery::current->FirstCell());
    // Max takes the whole stack and Minus gives one back, so exactly one is left after the sale.
    Touch("Max");
    Touch("Minus");
    int64_t key = 0;
    for (const auto& [each, portrait] : List().GetItemList())
        if (portrait->isSellChecked) key = each;
    // If nothing is ticked the key stays 0, and there would be no item to read below.
    ASSERT_NE(key, 0);
    ConfirmSale();
    EXPECT_EQ(UserData::Instance().GetItem(key)->cnt, 1);

    Touch("Weapons");
    client->Frame();
    client->Frame();
    const auto* first = World::Current().FindObject(KitGallery::current->FirstCell())->Get<ItemPortrait>();
    // Whether the first weapon begins locked or free does not matter; the touch has to turn it
    // round.
    const int before = first->ItemData->isLock;
    Touch("lock");
    client->Until("the lock", [&] { return first->ItemData->isLock != before; });
    Agree();
}

using Bag = JourneyTest;
TEST_F(Bag, LeadsToTheSaleOfWhatItListsWhereverThePlayerStands) {
    StartAs("veteran");
    // The key of the pet shown before Evolve is touched.
    constexpr int64_t READY_TO_EVOLVE = 21;
    // way lists the touches that open windows before the bag, tab is the bag's tab, and sale is
    // the strip expected at the end. Stacks and armour are sold at the summoner, pet equipment at
    // the pets.
    const struct {
        std::vector<const char*> way;
        const char *tab, *sale;
    } cases[] = {
        {{}, "CONSUM", "SummonerInfoMain/SellStackStrip"},
        {{}, "PETEQUIP", "PetInfoMain/SellStrip"},
        {{"TownSummoner", "ChangeLook"}, "ARMOR", "SummonerInfoMain/SellStrip"},
        {{"TownAltar", "RebirthAltar"}, "PETEQUIP", "PetInfoMain/SellStrip"},
        {{"LobbyPets", "ShowAll"}, "PETEQUIP", "PetInfoMain/SellStrip"},
        {{"LobbyPets", "Evolve"}, "PETEQUIP", "PetInfoMain/SellStrip"},
    };
    for (const auto& [way, tab, sale] : cases) {
        for (const char* step : way) {
            // Compares the text; two plain char pointers would be compared by address.
            if (step == std::string_view("Evolve"))
                World::Current().Find<PetInfo>()->Show(UserData::Instance().GetPetData(READY_TO_EVOLVE));
            Touch(step);
        }
        Doors::Enter("BagMain");
        Touch(tab);
        Touch("SellThings");
        client->See(sale);
        Touch("SellCancel");
        while (client->Sees("TopBack")) Touch("TopBack");
    }
}

TEST_F(Bag, SellsOnceThePointsBelowAreGivenUp) {
    StartAs("veteran");
    Touch("PlayerProfile/SummonerFace");
    // Leaves a point spent but not settled, which makes the way to the sale ask first.
    Touch("PlusSTR");
    Doors::Enter("BagMain");
    Touch("PETEQUIP");
    Touch("SellThings");
    Touch("PopupOkCancel/Cancel");
    // Time for the bag to close, if Cancel wrongly let the sale begin.
    client->Pass(0.3);
    EXPECT_TRUE(client->Sees("BagMain"));
    Touch("SellThings");
    Touch("PopupOkCancel/Ok");
    client->See("PetInfoMain/SellStrip");
    EXPECT_FALSE(client->Sees("BagMain"));
}

// Whoever owns no creature has no window where their things are sold.
TEST_F(Bag, BeginsNoSaleThatNobodySees) {
    StartAs("veteran");
    // Empties the client's list alone and keeps the creatures aside; the account on the server is
    // not touched.
    auto pets = std::exchange(UserData::Instance()._PetList, {});
    Doors::Enter("BagMain");
    Touch("PETEQUIP");
    Touch("SellThings");
    SeeLine("보유중인 소환수가 없습니다.");
    // With the creatures back, the pets' window can open. A sale remembered from the failed
    // attempt would then show its strip.
    UserData::Instance()._PetList = std::move(pets);
    Touch("LobbyPets");
    client->Pass(0.5);
    EXPECT_FALSE(client->Sees("PetInfoMain/SellStrip"));
}
