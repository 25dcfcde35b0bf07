/*
 * Checks the rules for showing, limiting and renewing shop offers, and for choosing materials. The
 * ShopRules tests build offers by hand with Offer, while the tests of renewal, contents and the
 * black market read the sample tables, so they also break when that data changes. MaterialChoice
 * is tested as a small state: Set fills places, MostOf tells what still fits, and IsEnough tells
 * when all are full.
 */
#include <climits>
#include <set>

#include "data/model/progress/material_choice.h"
#include "data/model/progress/shop_rules.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/shops.h"
#include "data/tables/shop_row.h"
#include "tests/model/player.h"
#include "tests/support/battle/sample_tables.h"

using namespace Data;
using testing::ElementsAre;

namespace {

// A negative limit means none. The index is set because an offer without one counts as unknown and
// is not listed.
ShopItemInfo Offer(VIEW_TYPE view, int bought, int limit) {
    ShopItemInfo offer;
    offer.ShopIndex = 1;
    offer.ViewType = view;
    offer.BuyCount = bought;
    offer.RemainCountMax = limit;
    return offer;
}

}  // namespace

TEST(ShopRules, ALimitDecidesWhatIsShownAndSaid) {
    DataManager::Delete();
    // Loaded texts would take the place of the built-in ones that the cases expect.
    DataManager::uistring.clear();  // which would say it in other words
    struct Case {
        VIEW_TYPE view;
        int bought, limit;
        bool isListed, isSoldOut, hasMark;
        ShopRules::LimitText text;
        std::string mark;
    };
    using enum VIEW_TYPE;
    // The limit is reached when bought equals it, so 0 of 0 is sold out from the start. REMOVE
    // takes such an offer off the list, SOLD_OUT keeps it with a mark, and DISABLE keeps it
    // without one. REMOVE also words the limit as what is left: 3 - 1 = 2.
    const Case cases[] = {
        {SOLD_OUT, 9, -1, true, false, false, {"구매 제한", "없음"}, ""},
        {REMOVE, 9, -1, true, false, false, {"구매 제한", "없음"}, ""},
        {REMOVE, 9, -7, true, false, false, {"구매 제한", "없음"}, ""},
        {SOLD_OUT, 1, 1200, true, false, false, {"구매 제한 (횟수)", "1/1,200"}, ""},
        {SOLD_OUT, 3, 3, true, true, true, {"구매 제한 (횟수)", "3/3"}, ""},
        {SOLD_OUT, 0, 0, true, true, true, {"구매 제한 (횟수)", "0/0"}, ""},
        {REMOVE, 1, 3, true, false, false, {"남은 수량", "2 개"}, "2회 한정"},
        {REMOVE, 3, 3, false, true, false, {"남은 수량", "0 개"}, "0회 한정"},
        {DISABLE, 3, 3, true, true, false, {}, ""},
        {MONTLY, 0, 1, true, false, false, {}, ""},
        {MONTLY, 1, 1, true, true, false, {}, "28회 남음"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(std::to_string(static_cast<int>(each.view)) + " " + std::to_string(each.bought) + "/" +
                     std::to_string(each.limit));
        const ShopItemInfo offer = Offer(each.view, each.bought, each.limit);
        EXPECT_EQ(ShopRules::IsListed(offer), each.isListed);
        EXPECT_EQ(ShopRules::IsSoldOut(offer), each.isSoldOut);
        EXPECT_EQ(ShopRules::HasSoldOutMark(offer), each.hasMark);
        EXPECT_EQ(ShopRules::LimitTextOf(offer), each.text);
        // The 28 are the days of a monthly offer, and they show up just when it has been bought.
        EXPECT_EQ(ShopRules::MarkTextOf(offer, 28), each.mark);
    }
    EXPECT_FALSE(ShopRules::IsListed(ShopItemInfo())) << "the tables do not know it";
}

TEST(ShopRules, APurchaseIsLimitedByTheOfferAndThePurse) {
    struct Case {
        int bought, limit, affordable, most;
    };
    // The smallest of what the limit leaves, what can be afforded and 100 wins: 7 of 10 bought
    // leaves 3, although 50 are affordable. An empty purse still gives 1, so the amount does not
    // drop to 0.
    for (const Case& each :
         {Case{7, 10, 50, 3}, Case{0, -1, 1000, 100}, Case{0, 250, 1000, 100}, Case{0, -1, 12, 12},
          Case{0, -1, 0, 1}, Case{9, 10, 1, 1}, Case{0, -1, INT_MAX, 100}})
        EXPECT_EQ(
            ShopRules::MostAtOnce(Offer(VIEW_TYPE::SOLD_OUT, each.bought, each.limit), each.affordable, 100),
            each.most);
    ShopItemInfo offer;
    offer.Price = 2'000'000'000;
    // The total is far beyond a 32-bit int, so the product has to be computed in a wider type.
    EXPECT_EQ(ShopRules::PriceOf(offer, 100), 200'000'000'000);
}

TEST(ShopRules, TheFirstOfferThatCanBeHadIsShownAtLarge) {
    std::vector<ShopItemInfo> offers(4, Offer(VIEW_TYPE::SOLD_OUT, 0, 3));
    for (int i = 0; i < 4; ++i) offers[static_cast<size_t>(i)].ShopIndex = i + 1;
    offers[0].BuyCount = 3;
    offers[2].TargetItemIndex = 20610026;
    auto proposed = [&](int shopIndex, int item) {
        // Null means that there is nothing to propose; the lambda turns it into 0, which no offer
        // here has as its index.
        const ShopItemInfo* offer = ShopRules::ProposalOf(offers, shopIndex, item);
        return offer ? offer->ShopIndex : 0;
    };
    EXPECT_EQ(proposed(0, 0), 2) << "the first one is sold out";
    EXPECT_EQ(proposed(0, 20610026), 3) << "what a quest wants";
    // The offer asked for by index goes before the one with the wanted item, as long as it can be
    // bought. Offer 1 is sold out, so the next call falls back to the first available.
    EXPECT_EQ(proposed(4, 20610026), 4) << "what was open last";
    EXPECT_EQ(proposed(1, 0), 2);
    for (ShopItemInfo& offer : offers) offer.BuyCount = 3;
    EXPECT_EQ(proposed(2, 20610026), 0);
    // The counts are still 3 of 3, so the group alone makes offer 1 available again.
    for (ShopItemInfo& offer : offers) offer.ShopGroup = SHOP_GROUP::BLACK_SHOP;
    EXPECT_EQ(proposed(0, 0), 1) << "recipes are never sold out";
}

TEST(BlackMarket, SellsNoMaterialThatNothingTakes) {
    const DataManager& tables = SampleTables();
    std::set<int> taken;
    for (const auto& [species, evolution] : tables._AltarTable->petevolutiontable)
        if (evolution.m_nevolutionsuccessidx1 != 0) taken.insert(evolution.m_npointtoidx2_1);
    for (const auto& [index, variation] : tables._AltarTable->PetVariationIdx)
        taken.insert({variation.nMaterialIdx2, variation.nNeedMaterial1, variation.nNeedMaterial2});
    for (const auto& [index, offer] : tables._PremiumShopTable->blackShop)
        if (offer.GetItemType() == ITEM_TYPE::ETC_MATERIAL)
            EXPECT_TRUE(taken.contains(offer.m_nitemidx)) << offer.m_strname;
}

TEST(MaterialChoice, NothingIsUsedTwiceNorMoreThanNeeded) {
    constexpr int EGG = 1, HONEY = 2;
    // Two places need 3 and 2 pieces for each of 4 rounds, so they hold 12 and 8.
    MaterialChoice choice({{.count = 3}, {.count = 2}}, 4);
    EXPECT_EQ(choice.MostOf(0, EGG, 100), 12);
    EXPECT_EQ(choice.MostOf(0, EGG, 9), 9);
    choice.Set(0, EGG, 5);
    EXPECT_EQ(choice.MostOf(0, EGG, 9), 9) << "its own pieces can stay";
    // 12 less the 5 eggs already there.
    EXPECT_EQ(choice.MostOf(0, HONEY, 100), 7) << "the rest of the place";
    // Of 9 eggs, 5 lie in the first place, which leaves 4 although the second has room for 8.
    EXPECT_EQ(choice.MostOf(1, EGG, 9), 4) << "the other place holds five";
    choice.Set(0, HONEY, 6);
    // Set is given no stock, so it takes 8 eggs besides the 5 already used; callers have to ask
    // MostOf first.
    choice.Set(1, EGG, 8);
    EXPECT_FALSE(choice.IsEnough()) << "11 of 12";
    choice.Set(0, HONEY, 7);
    EXPECT_TRUE(choice.IsEnough());
    choice.Set(1, EGG, 0);
    EXPECT_FALSE(choice.IsEnough());
    EXPECT_THAT(choice.List().Get(0)[0], ElementsAre(MaterialInfo{EGG, 5}, MaterialInfo{HONEY, 7}));
    // A choice without places is not enough, so an empty recipe cannot pass as complete.
    EXPECT_FALSE(MaterialChoice().IsEnough());
}

TEST(MaterialChoice, EveryMaterialHasItsOwnPlace) {
    JsonData::CookLabData recipe;
    recipe.m_btcount1 = 2;
    recipe.m_bt3rdmaterial = 1;
    recipe.m_btcount3 = 4;
    // The unused second place stays in the list, so the third keeps index 2. It must not hold up
    // IsEnough either.
    const auto places = MaterialsOf(recipe);
    MaterialChoice choice(places, 1);
    EXPECT_FALSE(places[1].IsUsed());
    // The same material serves places 0 and 2, and filling one does not count for the other.
    choice.Set(0, 1, 2);
    EXPECT_FALSE(choice.IsEnough());
    choice.Set(2, 1, 4);
    EXPECT_TRUE(choice.IsEnough());
}

TEST_F(PlayerTest, TheSheetSaysWhenALimitBeginsAnew) {
    struct Case {
        SHOP_GROUP shop;
        int offer;
        std::string text;
    };
    using enum SHOP_GROUP;
    const Case cases[] = {
        {CONTRIBUTION, 100400002, "제한은 매일 새로 시작돼요."},
        {NORMAL_HONOR_SHOP, 101400003, "제한은 매주 새로 시작돼요."},
        {SPECIAL_SHOP, 100800004, "제한은 30일마다 새로 시작돼요."},
        {MATERIAL, 100200002, "제한은 6시간마다 새로 시작돼요."},
        {SPECIAL_SHOP, 100800005, "한 번만 살 수 있어요."},
        {SPECIAL_SHOP, 100800001, ""},  // no limit
        {PACKAGE_SHOP, 101000017, ""},  // a pass
        {SPECIAL, 100600001, ""},       // its limit is not on show
        {RANDOM, 100500001, ""},        // others come in its place
        {SMITH, 100100001, ""},         // and here, as long as not all places are open
    };
    const StaticTables& tables = SampleTables();
    for (const Case& each : cases) {
        const auto& rules = *tables._GlobalConfigureTable->shopconfig.Get(static_cast<int>(each.shop));
        std::vector<ShopItem> offers;
        for (const int row : ListShopRows(tables, each.shop))
            if (static_cast<int>(offers.size()) < rules.m_bmaxslot) offers.push_back({.m_nidx = row});
        ShopConfigInfo settings;
        settings.m_nshopgroup = rules.m_nshopgruop;
        settings.m_nrefreshtime = rules.m_nrefreshtime;
        user()._ShopList[each.shop] = std::make_shared<ShopData>(settings, offers, 60);
        EXPECT_EQ(ShopRules::RenewalTextOf(ShopItemInfo(each.shop, ShopItem{.m_nidx = each.offer})),
                  each.text)
            << each.offer;
    }
    // The loop above has stored the smith's shop as its last case. The reference stays valid
    // because the list is not changed any more.
    const ShopData& smith = **user()._ShopList.Get(SMITH);
    user().summonerData->level = 9;  // and can wear seven of twelve
    for (const auto [places, keepsGoods] : {std::pair{6, false}, {7, true}, {8, false}, {12, true}}) {
        // Goods are kept when the open places match the seven that can be worn at this level, or
        // when all twelve are open; 6 and 8 are neither.
        GlobalData::Instance()->SmithShopSlotCount = places;
        EXPECT_EQ(ShopRules::KeepsGoods(smith), keepsGoods) << places;
    }
}

class ShopContents : public PlayerTest {
protected:
    // Runs after the base constructor, and the base destructor deletes the tables, so they are
    // fetched again for each test.
    ShopContents() { SampleTables(); }

    static std::vector<std::string> Of(SHOP_GROUP group, int index) {
        std::vector<std::string> lines;
        // Each part becomes one line of name and count, followed by "bonus" and the icon where
        // there is one.
        for (const ShopItemInfo& part : ShopRules::ContentsOf(ShopItemInfo(group, ShopItem{.m_nidx = index})))
            lines.push_back(part.ItemName + " " + std::to_string(part.TargetItemCount) +
                            (part.BonusItemCount > 0 ? " bonus" : "") +
                            (ShopRules::IconOf(part).empty() ? "" : " " + ShopRules::IconOf(part)));
        return lines;
    }
};

TEST_F(ShopContents, EverythingInAPurchaseIsTold) {
    EXPECT_THAT(Of(SHOP_GROUP::MONEY_SHOP, 100700004), ElementsAre("골드 10000 money_4"));
    // The bonus is a part of its own: 100000 bought and 10000 on top are not added up.
    EXPECT_THAT(Of(SHOP_GROUP::MONEY_SHOP, 100700005),
                ElementsAre("골드 100000 money_5", "골드 10000 bonus"));
    EXPECT_THAT(Of(SHOP_GROUP::SPECIAL_SHOP, 100800003), ElementsAre("강화석 20"));
    EXPECT_THAT(Of(SHOP_GROUP::PACKAGE_SHOP, 101000017),
                ElementsAre("크리스탈 220", "한 달 큰잔치 이용권 1"));
    EXPECT_THAT(Of(SHOP_GROUP::PACKAGE_SHOP, 101000003).size(), 5);
    EXPECT_EQ(Of(SHOP_GROUP::SPECIAL_SHOP, 100800005).front(), "크리스탈 (5 레벨) 50");
}
