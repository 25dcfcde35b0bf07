/*
 * Declares the rows of the cooking, smith, premium, guild and honor shops as plain structs, and
 * the table structs that hold them in maps keyed by int. A row with shared columns inherits them
 * and names that base in FIELDS_OF; other rows list their columns in FIELDS. Most rows also
 * inherit answers from a base that is given the row type itself, and override an answer only where
 * their columns call for another one. Rows refer to rows of other tables by number, so following
 * such a reference is left to code that holds the tables.
 */
#pragma once

#include "data/tables/rows/bases.h"

namespace JsonData {

// What every offer has that is paid with money.
struct OfferColumns {
    // A row that inherits these must pass OfferColumns to FIELDS_OF; with plain FIELDS the index
    // and the price would not be in its column list.
    int m_nidx = 0, m_btmoneytype = 0, m_nbuymoney = 0, n_View_Type = 0, m_nbuylimit = 0;
    FIELDS(OfferColumns, m_nidx, m_btmoneytype, m_nbuymoney, n_View_Type, m_nbuylimit)
};

// A dish or a material for cooking.
struct CookItemData : ItemAnswers<CookItemData, CookTableBase>, ItemColumns {
    std::string m_strname;
    int m_bttier = 0;
    int m_nfoodfull = 0;  // food points
    int m_nlike = 0;      // liked by young monsters
    int m_nactionpoint = 0;
    std::string m_strexplain;
    int m_btgrade = 0;
    FIELDS_OF(CookItemData, ItemColumns, m_strname, m_bttier, m_nfoodfull, m_nlike, m_nactionpoint,
              m_strexplain, m_btgrade)
};

// A recipe. Each of up to three materials is named by id or by tier, else by the kinds that are accepted.
struct CookLabData : ItemAnswers<CookLabData, CookTableBase> {
    // The columns run in three groups, one for each material, and the checks are numbered straight
    // through them: material n has checks 3n-2 to 3n. Material 2 thus reads m_nmaterialcheck4 to
    // m_nmaterialcheck6, but m_nitemtype2, m_nmaterialsicon2 and m_btcount2.
    int m_nidx = 0;
    std::string m_strname;
    int m_nmaterialcheck1 = 0, m_nmaterialcheck2 = 0;
    // The third check of each group is a list while the first two are single numbers, so code that
    // walks the checks has to treat it apart.
    std::vector<int> m_nmaterialcheck3;
    int m_nitemtype1 = 0;
    std::string m_nmaterialsicon1;
    int m_btcount1 = 0, m_bt2ndmaterial = 0, m_nmaterialcheck4 = 0, m_nmaterialcheck5 = 0;
    std::vector<int> m_nmaterialcheck6;
    int m_nitemtype2 = 0;
    std::string m_nmaterialsicon2;
    int m_btcount2 = 0, m_bt3rdmaterial = 0, m_nmaterialcheck7 = 0, m_nmaterialcheck8 = 0;
    std::vector<int> m_nmaterialcheck9;
    int m_nitemtype3 = 0;
    std::string m_nmaterialsicon3;
    // m_nitemtype without a digit belongs to the item that the row answers for below; m_nitemtype1
    // to m_nitemtype3 belong to the materials.
    int m_btcount3 = 0, m_nitemtype = 0, m_nitemidx = 0;
    std::string m_strIcon, m_strexplain, m_strlong1, m_strlong2, m_strlong3;

    // The cast checks no range, so a number outside the enumeration reaches the caller as it is.
    Data::ITEM_TYPE GetItemType() const override { return Data::ITEM_TYPE(m_nitemtype); }
    int GetItemIndex() const override { return m_nitemidx; }

    FIELDS(CookLabData, m_nidx, m_strname, m_nmaterialcheck1, m_nmaterialcheck2, m_nmaterialcheck3,
           m_nitemtype1, m_nmaterialsicon1, m_btcount1, m_bt2ndmaterial, m_nmaterialcheck4, m_nmaterialcheck5,
           m_nmaterialcheck6, m_nitemtype2, m_nmaterialsicon2, m_btcount2, m_bt3rdmaterial, m_nmaterialcheck7,
           m_nmaterialcheck8, m_nmaterialcheck9, m_nitemtype3, m_nmaterialsicon3, m_btcount3, m_nitemtype,
           m_nitemidx, m_strIcon, m_strexplain, m_strlong1, m_strlong2, m_strlong3)
};

// Unlike CookShopData this row has a count column, so one purchase can bring several pieces.
struct CookMaterialShopData : ShopAnswers<CookMaterialShopData>, OfferColumns {
    std::string m_strname;
    int m_bttier = 0, m_btitemtype = 0, m_nitemidx = 0, m_nitemcnt = 0;
    std::string m_strIcon, m_strexplain;
    int m_bbuycnt = 0;
    FIELDS_OF(CookMaterialShopData, OfferColumns, m_strname, m_bttier, m_btitemtype, m_nitemidx, m_nitemcnt,
              m_strIcon, m_strexplain, m_bbuycnt)
};

// Without a count column in the row, CountOf in shop_row.cpp falls back to one piece for each
// purchase.
struct CookShopData : ShopAnswers<CookShopData>, OfferColumns {
    std::string m_strname;
    int m_bttier = 0, m_btitemtype = 0, m_nitemidx = 0;
    std::string m_strIcon, m_strexplain;
    int m_bbuycnt = 0;
    FIELDS_OF(CookShopData, OfferColumns, m_strname, m_bttier, m_btitemtype, m_nitemidx, m_strIcon,
              m_strexplain, m_bbuycnt)
};

// Gives a dish with a buff for an item.
struct DailyCookData : ShopAnswers<DailyCookData> {
    // Index and price are declared here instead of coming from OfferColumns, because the price is
    // an item and there is no money type to store.
    int m_nidx = 0;
    std::string m_strname;
    int nItemType = 0;
    int nItemIdx = 0;  // the item that is paid
    int m_nbuymoney = 0, m_nslot = 0, m_nsellrefresh = 0, nTimeLimit = 0;
    std::vector<int> nBuffIdx, nBuffMultiple;
    int nCookItemIdx = 0;

    std::string GetName() const { return DisplayText(m_strname); }
    // nItemType is the kind of what is paid, not of what is given; the dish is named by
    // nCookItemIdx.
    Data::ITEM_TYPE GetMoneyType() const override { return Data::ITEM_TYPE(nItemType); }
    int GetMoneyIndex() const { return nItemIdx; }
    // No column holds a kind or a count of what is given, so both answers are fixed: -1 and 0.
    // Code that uses the kind to pick a table or an array entry has to test for -1 first.
    Data::ITEM_TYPE GetItemType() const override { return Data::ITEM_TYPE(-1); }
    int GetItemCount() const override { return 0; }

    FIELDS(DailyCookData, m_nidx, m_strname, nItemType, nItemIdx, m_nbuymoney, m_nslot, m_nsellrefresh,
           nTimeLimit, nBuffIdx, nBuffMultiple, nCookItemIdx)
};

struct BlackSmithShopData : ShopAnswers<BlackSmithShopData>, OfferColumns {
    int m_btitemtype = 0, m_nitemidx = 0, m_nitemcnt = 0;
    // Text despite its prefix, like m_nmaterialsicon1 in CookLabData.
    std::string m_nequipicon;

    // The row has no name column, so the name has to be worked out instead of read.
    std::string GetName() const;  // the kind of equipment

    FIELDS_OF(BlackSmithShopData, OfferColumns, m_btitemtype, m_nitemidx, m_nitemcnt, m_nequipicon)
};

// Effect and price of an enchant level.
struct BlackSmithReinforceData {
    // The level is not a column: it is only the key in blacksmithreinforce, so a row passed on
    // alone no longer tells which level it is for.
    float m_fstatesinc = 0, m_fallstatesinc = 0;
    int m_bitemtype = 0, m_breinforcemoney = 0, m_brstone = 0, m_badvancerstone = 0;
    FIELDS(BlackSmithReinforceData, m_fstatesinc, m_fallstatesinc, m_bitemtype, m_breinforcemoney, m_brstone,
           m_badvancerstone)
};

// Settings and not an offer, hence no index, no price and no shop answers.
struct ReinforceConfigData {
    int m_bitemtype1 = 0, m_npointoidx = 0, m_bitemtype2 = 0, m_npointtoidx = 0, m_bgsuccessvalue = 0,
        m_bsuccessvalue = 0, m_nfailvalue = 0, m_ngfailvalue = 0;
    FIELDS(ReinforceConfigData, m_bitemtype1, m_npointoidx, m_bitemtype2, m_npointtoidx, m_bgsuccessvalue,
           m_bsuccessvalue, m_nfailvalue, m_ngfailvalue)
};

// Holds two pairs of kind and count. CountOf reads m_nitemcnt alone, so the second amount has to
// be taken from m_nitemcnt2 by whoever needs it.
struct MoneyShopData : PremiumShopAnswers<MoneyShopData>, OfferColumns {
    int m_nshopgroup = 0;
    std::string m_strname;
    int m_btitemtype = 0, m_nitemcnt = 0, m_btitemtype2 = 0, m_nitemcnt2 = 0, m_nslot = 0, m_nsellrefresh = 0,
        m_nmailuse = 0;
    std::string m_stricon;
    FIELDS_OF(MoneyShopData, OfferColumns, m_nshopgroup, m_strname, m_btitemtype, m_nitemcnt, m_btitemtype2,
              m_nitemcnt2, m_nslot, m_nsellrefresh, m_nmailuse, m_stricon)
};

// HonorShopTable uses this type for two of its tables as well, so a column added or renamed here
// changes them too.
struct MaterialShopData : PremiumShopAnswers<MaterialShopData>, OfferColumns {
    int m_nshopgroup = 0;
    std::string m_strname;
    int m_btitemtype = 0, m_nitemidx = 0, m_nitemcnt = 0, m_nslot = 0, m_nsellrefresh = 0, m_nmailuse = 0;
    std::string m_stricon;
    int m_bbuycnt = 0;
    FIELDS_OF(MaterialShopData, OfferColumns, m_nshopgroup, m_strname, m_btitemtype, m_nitemidx, m_nitemcnt,
              m_nslot, m_nsellrefresh, m_nmailuse, m_stricon, m_bbuycnt)
};

// Sells a group of things rather than one item, so there are no item columns and the kind is
// fixed. A row with m_ngetpackagegroup 7 stands for the packagegroup rows whose m_npackagegroupidx
// is 7.
struct PackageShopData : PremiumShopAnswers<PackageShopData>, OfferColumns {
    int m_nshopgroup = 0;
    std::string m_strname;
    int m_ngetpackagegroup = 0;  // its contents: packagegroup rows of this group
    int m_nslot = 0;
    // Text here and in BoxShopData, but a number in MoneyShopData, MaterialShopData and
    // DailyCookData, so shared code cannot treat the column as one type.
    std::string m_nsellrefresh;
    int m_nmailuse = 0;
    std::string m_stricon;

    Data::ITEM_TYPE GetItemType() const override { return Data::ITEM_TYPE::PACKAGE; }

    FIELDS_OF(PackageShopData, OfferColumns, m_nshopgroup, m_strname, m_ngetpackagegroup, m_nslot,
              m_nsellrefresh, m_nmailuse, m_stricon)
};

// Has the same columns as MaterialShopData except for the type of m_nsellrefresh, which keeps the
// two from sharing one struct.
struct BoxShopData : PremiumShopAnswers<BoxShopData>, OfferColumns {
    int m_nshopgroup = 0;
    std::string m_strname;
    int m_btitemtype = 0, m_nitemidx = 0, m_nitemcnt = 0, m_nslot = 0;
    std::string m_nsellrefresh;
    int m_nmailuse = 0;
    std::string m_stricon;
    int m_bbuycnt = 0;
    FIELDS_OF(BoxShopData, OfferColumns, m_nshopgroup, m_strname, m_btitemtype, m_nitemidx, m_nitemcnt,
              m_nslot, m_nsellrefresh, m_nmailuse, m_stricon, m_bbuycnt)
};

struct HatchingStoneShopData : PremiumShopAnswers<HatchingStoneShopData>, OfferColumns {
    int m_nshopgroup = 0;
    std::string m_strname;
    int nMailLimitIdx = 0, m_btitemtype = 0, m_nitemidx = 0, m_nitemcnt = 0, m_nslot = 0;
    std::string m_stricon, m_strexplain;
    int m_bbuycnt = 0;

    // Fixed at 1 although there is a count column, which CountOf reads directly. With m_nitemcnt 5
    // this answers 1 and ShopRow::Count gives 5.
    int GetItemCount() const override { return 1; }

    FIELDS_OF(HatchingStoneShopData, OfferColumns, m_nshopgroup, m_strname, nMailLimitIdx, m_btitemtype,
              m_nitemidx, m_nitemcnt, m_nslot, m_stricon, m_strexplain, m_bbuycnt)
};

// Several rows can share a group, so m_npackagegroupidx is not the key of the table: collecting
// the contents of a package means walking the rows and comparing the group.
struct PackageGroupData {
    int m_npackagegroupidx = 0, m_btitemtype = 0, m_nitemidx = 0, m_nitemcnt = 0;
    FIELDS(PackageGroupData, m_npackagegroupidx, m_btitemtype, m_nitemidx, m_nitemcnt)
};

// A gift for reaching a level.
struct LvUPBonusData {
    int m_nidx = 0;  // the pack that it belongs to: an item of kind BUFF_ITEM, which has no other row
    // As m_nidx names the pack, it can repeat from row to row; the key in lvupbonus is what tells
    // the gifts apart.
    int m_nlevelcondition = 0, m_btitemtype = 0, m_nitemidx = 0, m_nitemcnt = 0;
    int m_nmoney = 0;  // amount given
    FIELDS(LvUPBonusData, m_nidx, m_nlevelcondition, m_btitemtype, m_nitemidx, m_nitemcnt, m_nmoney)
};

// The three guild rows share item, count and slot. This one adds a group and a chance, the fixed
// one leaves these two out, and the special one also lacks m_bbuycnt.
struct GuildShopRandomData : ShopAnswers<GuildShopRandomData>, OfferColumns {
    int m_shopgruop = 0, m_btitemtype = 0, m_nitemidx = 0, m_nitemcnt = 0, m_nslot = 0, m_nchance = 0,
        m_bbuycnt = 0;
    FIELDS_OF(GuildShopRandomData, OfferColumns, m_shopgruop, m_btitemtype, m_nitemidx, m_nitemcnt, m_nslot,
              m_nchance, m_bbuycnt)
};

struct GuildShopFixedData : ShopAnswers<GuildShopFixedData>, OfferColumns {
    int m_btitemtype = 0, m_nitemidx = 0, m_nitemcnt = 0, m_nslot = 0, m_bbuycnt = 0;
    FIELDS_OF(GuildShopFixedData, OfferColumns, m_btitemtype, m_nitemidx, m_nitemcnt, m_nslot, m_bbuycnt)
};

struct GuildShopSpecialData : ShopAnswers<GuildShopSpecialData>, OfferColumns {
    int m_btitemtype = 0, m_nitemidx = 0, m_nitemcnt = 0, m_nslot = 0;
    FIELDS_OF(GuildShopSpecialData, OfferColumns, m_btitemtype, m_nitemidx, m_nitemcnt, m_nslot)
};

// The two shop tables are reached through FindShopRow and cooklab through FindRecipeRow. The other
// two are in neither lookup and have to be read from here.
struct CookItemTable {
    OrderedMap<int, CookItemData> cookitemtable;
    OrderedMap<int, CookLabData> cooklab;  // recipes
    OrderedMap<int, CookMaterialShopData> cookmaterialshop;
    OrderedMap<int, CookShopData> cookshop;
    OrderedMap<int, DailyCookData> DailyCook;
    FIELDS(CookItemTable, cookitemtable, cooklab, cookmaterialshop, cookshop, DailyCook)
};

struct BlackSmithTable {
    OrderedMap<int, BlackSmithShopData> blacksmithshop;
    OrderedMap<int, BlackSmithReinforceData> blacksmithreinforce;  // by enchant level, from 0
    OrderedMap<int, ReinforceConfigData> reinforceconfig;          // row 1
    FIELDS(BlackSmithTable, blacksmithshop, blacksmithreinforce, reinforceconfig)
};

// blackShop holds recipes among the offers: its rows name materials instead of a money price, so
// it is served by FindRecipeRow and not by FindShopRow.
struct PremiumShopTable {
    OrderedMap<int, MoneyShopData> moneyshop;
    OrderedMap<int, MaterialShopData> materialshop;
    OrderedMap<int, PackageShopData> packageshop;
    OrderedMap<int, BoxShopData> boxshop;
    OrderedMap<int, CookLabData> blackShop;
    OrderedMap<int, HatchingStoneShopData> hatchingstoneshop;
    OrderedMap<int, PackageGroupData> packagegroup;
    OrderedMap<int, LvUPBonusData> lvupbonus;
    FIELDS(PremiumShopTable, moneyshop, materialshop, packageshop, boxshop, blackShop, hatchingstoneshop,
           packagegroup, lvupbonus)
};

// Each table has a shop group of its own, and equal keys may occur in more than one of them, so a
// key means an offer only together with its group.
struct GuildShopTable {
    OrderedMap<int, GuildShopRandomData> guildshoprandom;
    OrderedMap<int, GuildShopFixedData> guildshopfixed;
    OrderedMap<int, GuildShopSpecialData> guildshopspecial;
    FIELDS(GuildShopTable, guildshoprandom, guildshopfixed, guildshopspecial)
};

struct HonorShopTable {
    OrderedMap<int, MaterialShopData> NormalHornorShop;
    OrderedMap<int, MaterialShopData> LimitHornorShop;
    OrderedMap<int, CookLabData> TrophyShop;
    FIELDS(HonorShopTable, NormalHornorShop, LimitHornorShop, TrophyShop)
};

}  // namespace JsonData
