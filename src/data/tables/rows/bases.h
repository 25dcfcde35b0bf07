/*
 * Lets code handle rows of different tables through a few abstract bases. A concrete row derives
 * from one of the Answers templates with itself as the argument and holds its columns as members.
 * A virtual call on the base lands in the template, which casts itself to the row and reads the
 * column chosen at compile time. The helper macros are undefined after the last template, so they
 * serve this header alone.
 */
#pragma once

#include <cstdint>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

#include "core/kinds.h"
#include "core/texts/text.h"
#include "engine/record/fields.h"
#include "engine/record/ordered_map.h"

// Rows that other code treats alike answer the questions of a common base: items, shop offers, quests.
// Nearly every answer follows from the columns that a row has, so the templates below look for them, and
// a row states only what it answers otherwise. Column names are those of the table documents.

// Whatever can be shown as an item or a creature.
class TableDataBase {
public:
    // Virtual, so that a row may be destroyed through a pointer to this base.
    virtual ~TableDataBase() = default;
    virtual int GetIndex() const = 0;
    virtual int GetTier() const = 0;
    virtual int GetGrade() const = 0;
    virtual Data::ITEM_TYPE GetItemType() const = 0;
    virtual std::string GetIconName() const = 0;
    virtual std::string GetName() const = 0;
    virtual std::string GetExplain() const = 0;
};

// An offer of a shop.
class ShopDataBase {
public:
    virtual ~ShopDataBase() = default;
    virtual int GetIndex() const = 0;
    virtual Data::ITEM_TYPE GetMoneyType() const = 0;
    virtual int GetPrice() const = 0;
    virtual Data::ITEM_TYPE GetItemType() const = 0;
    virtual int GetItemIndex() const = 0;
    virtual int GetItemCount() const = 0;
    virtual Data::VIEW_TYPE GetViewType() const = 0;
    virtual int GetBuyLimit() const = 0;
    virtual int GetShopSlot() const = 0;
    // Not pure, unlike the other questions: an offer without a count of its own answers -1, which
    // differs from a count of 0.
    virtual int GetEnableCount() const { return -1; }
};

namespace JsonData {

class PetTableBase : public TableDataBase {
public:
    virtual int GetMainElemental() const = 0;
    virtual int GetSubElemntal() const = 0;
    virtual int GetRace() const = 0;
};

class CookTableBase : public TableDataBase {
public:
    // Shop questions on an item base, with 0 as the default, so that a row which is not on offer
    // need not answer them.
    virtual int GetShopGroup() const { return 0; }
    virtual int GetItemIndex() const { return 0; }
    virtual Data::ITEM_TYPE GetMoneyType() const { return {}; }
    virtual int GetPrice() const { return 0; }
};

class PremiumShopDataBase : public ShopDataBase {
public:
    virtual Data::SHOP_GROUP GetShopGroup() const = 0;
    virtual Data::ITEM_TYPE GetBonusItemType() const = 0;
    virtual int GetBonusItemIndex() const = 0;
    virtual int GetBonusItemCount() const = 0;
};

// Quests, missions and assignments. Up to two rewards in money, two in items, and experience.
class QuestDataBase {
public:
    virtual ~QuestDataBase() = default;
    virtual int GetIndex() const = 0;
    virtual int GetCheckValue() const = 0;
    virtual int GetCheckIdx() const = 0;
    virtual int GetVariableIdx() const = 0;
    virtual std::string GetQuestIcon() const = 0;
    virtual std::string GetQuestTitle() const = 0;
    virtual std::string GetQuestContent() const = 0;
    // Reward types are plain ints here; RewardsOf turns them into ITEM_TYPE.
    virtual int GetRewardMoneyType_1() const = 0;
    virtual int GetRewardMoney_1() const = 0;
    virtual int GetRewardMoneyType_2() const = 0;
    virtual int GetRewardMoney_2() const = 0;
    virtual int GetRewardItemType_1() const = 0;
    virtual int GetRewardItemIndex_1() const = 0;
    virtual int GetRewardItemCount_1() const = 0;
    virtual int GetRewardItemType_2() const = 0;
    virtual int GetRewardItemIndex_2() const = 0;
    virtual int GetRewardItemCount_2() const = 0;
    virtual int GetRewarrdExp() const = 0;
    // These three texts are optional; a row without them answers with an empty string.
    virtual std::string GetBoardText() const { return {}; }
    virtual std::string GetStartNPCTalkText() const { return {}; }
    virtual std::string GetEndNPCTalkText() const { return {}; }
};

// The value of a column if the row has it, else something else.
#define COLUMN_OR(column, other)                \
    [&](const auto& row) {                      \
        if constexpr (requires { row.column; }) \
            return row.column;                  \
        else                                    \
            return other;                       \
    }(static_cast<const Row&>(*this))
// The choice depends on whether the member exists, not on its value. A misspelt column name
// therefore still compiles and gives 0.
#define NUMBER(column) COLUMN_OR(column, 0)
// The fallback is a std::string and not a literal, so that callers can test it with empty() and
// return it as text.
#define WORDS(column) COLUMN_OR(column, std::string())

// Row has to be the class that derives from this template, since the macros cast *this to it; any
// other type would make the cast invalid. Base lets a richer interface, such as PetTableBase, take
// the place of TableDataBase.
template <class Row, class Base = TableDataBase>
class ItemAnswers : public Base {
public:
    int GetIndex() const override { return NUMBER(m_nidx); }
    int GetTier() const override { return NUMBER(m_bttier); }
    int GetGrade() const override {
        // The first column that exists wins, even if it holds 0: a row with m_btgrade 0 and
        // nItemGrade 3 answers 0. nItemGrade counts only when the row has none of the other three.
        return COLUMN_OR(m_btgrade, COLUMN_OR(m_btitemgrade, COLUMN_OR(m_bpetgrade, NUMBER(nItemGrade))));
    }
    Data::ITEM_TYPE GetItemType() const override { return Data::ITEM_TYPE(NUMBER(m_btitemtype)); }
    std::string GetIconName() const override { return COLUMN_OR(m_strIcon, WORDS(m_strpetico)); }
    std::string GetName() const override {
        // The source text is picked first and then goes through DisplayText once, whichever column
        // it came from.
        return DisplayText(
            COLUMN_OR(m_strname, COLUMN_OR(m_strName, COLUMN_OR(m_strpetname, WORDS(m_strskillname)))));
    }
    std::string GetExplain() const override {
        const std::string source = WORDS(m_strexplain);
        // An empty text is returned as it is and does not reach DisplayText.
        return source.empty() ? source : DisplayText(source);
    }
};

// Passes Row on to ItemAnswers, so the casts there still reach the final row and not this class in
// between.
template <class Row>
class PetAnswers : public ItemAnswers<Row, PetTableBase> {
public:
    int GetMainElemental() const override { return NUMBER(m_bpetelemental1); }
    int GetSubElemntal() const override { return NUMBER(m_bpetelemental2); }
    int GetRace() const override { return NUMBER(m_brace); }
};

template <class Row, class Base = ShopDataBase>
class ShopAnswers : public Base {
public:
    int GetIndex() const override { return NUMBER(m_nidx); }
    Data::ITEM_TYPE GetMoneyType() const override { return Data::ITEM_TYPE(NUMBER(m_btmoneytype)); }
    int GetPrice() const override { return NUMBER(m_nbuymoney); }
    Data::ITEM_TYPE GetItemType() const override { return Data::ITEM_TYPE(NUMBER(m_btitemtype)); }
    int GetItemIndex() const override { return NUMBER(m_nitemidx); }
    // Only the cash shop sells several at once, whatever the column says.
    int GetItemCount() const override { return 1; }
    Data::VIEW_TYPE GetViewType() const override { return Data::VIEW_TYPE(NUMBER(n_View_Type)); }
    int GetBuyLimit() const override { return NUMBER(m_nbuylimit); }
    // Without a slot column the index serves as the slot: an offer with m_nidx 7 then sits in slot
    // 7.
    int GetShopSlot() const override { return COLUMN_OR(m_nslot, NUMBER(m_nidx)); }
    // Falls back to -1 and not 0, in line with the default of ShopDataBase.
    int GetEnableCount() const override { return COLUMN_OR(m_bbuycnt, -1); }
};

template <class Row>
class PremiumShopAnswers : public ShopAnswers<Row, PremiumShopDataBase> {
public:
    // Not virtual, and ShopDataBase has no such question, so it can be called only where the type
    // of the row is known.
    std::string GetName() const { return DisplayText(WORDS(m_strname)); }
    // Brings the count column back into use, which ShopAnswers ignores; a row without it still
    // sells one.
    int GetItemCount() const override { return COLUMN_OR(m_nitemcnt, 1); }
    Data::SHOP_GROUP GetShopGroup() const override { return Data::SHOP_GROUP(NUMBER(m_nshopgroup)); }
    Data::ITEM_TYPE GetBonusItemType() const override { return Data::ITEM_TYPE(NUMBER(m_btitemtype2)); }
    // Fixed at 0: a row whose bonus needs an index has to override this.
    int GetBonusItemIndex() const override { return 0; }
    int GetBonusItemCount() const override { return NUMBER(m_nitemcnt2); }
};

template <class Row>
class QuestAnswers : public QuestDataBase {
public:
    int GetIndex() const override { return NUMBER(m_nidx); }
    int GetCheckValue() const override { return NUMBER(m_ncheckvalue); }
    int GetCheckIdx() const override { return NUMBER(m_ncheckidx); }
    int GetVariableIdx() const override { return NUMBER(m_variableidx); }
    // Either column has to hold text, nIcon too, as the answer is a string.
    std::string GetQuestIcon() const override { return COLUMN_OR(m_strquesticon, WORDS(nIcon)); }
    std::string GetQuestTitle() const override { return DisplayText(WORDS(m_strquestname)); }
    std::string GetQuestContent() const override { return DisplayText(WORDS(m_strquestdesc)); }
    int GetRewardMoneyType_1() const override { return NUMBER(m_bitemtype1); }
    int GetRewardMoney_1() const override { return NUMBER(m_ncleargold1); }
    // The second money reward is empty unless a row overrides both this and the amount; with an
    // amount of 0, RewardsOf drops it.
    int GetRewardMoneyType_2() const override { return 0; }
    int GetRewardMoney_2() const override { return 0; }
    // The columns count all rewards in one series while the questions count money and items apart,
    // so number 2 here is the first item.
    int GetRewardItemType_1() const override { return NUMBER(m_bitemtype2); }
    int GetRewardItemIndex_1() const override { return NUMBER(m_npointitemidx2); }
    int GetRewardItemCount_1() const override { return NUMBER(m_nitemcount2); }
    // As with the second money, a row with a second item has to override type, index and count
    // together.
    int GetRewardItemType_2() const override { return 0; }
    int GetRewardItemIndex_2() const override { return 0; }
    int GetRewardItemCount_2() const override { return 0; }
    int GetRewarrdExp() const override { return NUMBER(m_nrewordexp4); }
};

#undef WORDS
#undef NUMBER
#undef COLUMN_OR

// What every kind of item has: what it brings when sold or donated, and its look.
struct ItemColumns {
    // A row that inherits these columns needs no declarations of its own for index, kind and icon:
    // the lookup in ItemAnswers finds inherited members as well.
    int m_nidx = 0, nSellType = 0, nMoneyType = 0, nSellMoney = 0, m_ncontributepoint = 0, m_btitemtype = 0;
    std::string m_strIcon;
    FIELDS(ItemColumns, m_nidx, nSellType, nMoneyType, nSellMoney, m_ncontributepoint, m_btitemtype,
           m_strIcon)
};

}  // namespace JsonData
