#pragma once

#include "core/global/app_data.h"
#include "data/tables/find_row.h"
#include "engine/time/date_time.h"
#include "net/error_code.h"
#include "sandbox/game/account.h"
#include "sandbox/game/dice.h"

struct StaticTables;
namespace JsonData {
struct ItemColumns;
}

// A command that is not carried out, with the reason for developers to read. Whatever it had changed is
// forgotten.
struct Refusal {
    std::string reason;
    int error;
};
[[noreturn]] inline void Refuse(std::string reason, int error = ERR_DB) {
    throw Refusal{std::move(reason), error};
}
// For rows that a command cannot do without.
template <class Row>
RowRef<Row> Need(RowRef<Row> row, const char* what) {
    if (!row) Refuse(std::string("there is no such ") + what);
    return row;
}

// Other players and the world around, as far as commands look at them.
class GameWorld {
public:
    virtual ~GameWorld() = default;
    virtual std::vector<const GameAccount*> Players() const = 0;  // those with a character
    virtual int64_t NewCharacter() const = 0;                     // its number
    virtual std::vector<EventList> Events() const = 0;
    virtual std::string ChatAddress() const = 0;
};

// Rows of MailLimit; tables name further ones.
enum class MailKind { Welcome = 1, Shop = 3, Attendance, Arena = 6, Assignment, Altar, Coupon, Found };

// One request of one player while it is carried out. Commands change the copy of the account in here.
class GameVisit {
public:
    GameVisit(GameAccount& account, const StaticTables& rows, const GameWorld& others, int64_t time,
              Dice& chance)
        : me(account), tables(rows), world(others), now(time), dice_(chance) {}

    GameAccount& me;
    const StaticTables& tables;
    const GameWorld& world;
    const int64_t now;  // seconds since 1970

    int64_t Today() const { return DayOf(now); }
    // What clocks show in Korea, where days change at midnight.
    static DateTime ClockAt(int64_t time) { return DateTime::FromUnix(time + 9 * 3600); }
    static int64_t DayOf(int64_t time) { return ClockAt(time).ToUnix() / 86400; }
    static std::string Date(int64_t day);

    int64_t NewIdx() { return ++me.lastIdx; }
    // One of a row, not yet in the bag.
    template <class Item>
    Item NewItem(int row) {
        Item item;
        item.idx = NewIdx();
        item.cidx = me.user.cidx;
        item.sidx = row;
        item.cnt = 1;
        item.status = 1;
        item.reg_date = Date(Today());
        return item;
    }
    int Roll(int least, int most) { return dice_.Roll(least, most); }
    // Chances are out of 100000.
    bool Happens(int chance) { return Roll(1, 100000) <= chance; }
    template <class List>
    auto& PickOne(List& list) {
        if (std::empty(list)) Refuse("there is nothing to pick from");
        return list[static_cast<size_t>(Roll(0, static_cast<int>(std::size(list)) - 1))];
    }
    // The same, out of the list.
    template <class List>
    auto TakeOne(List& list) {
        const auto picked = PickOne(list);
        std::erase(list, picked);
        return picked;
    }

    // Money of a kind. Refuses when there is not enough, and real money, which nobody holds here.
    void Pay(int money, int64_t amount);
    void Earn(int money, int64_t amount);
    // Takes from a stack and answers what is left of it. Refuses when there is not enough.
    StackItem Take(int row, int count);
    // The same for a stack that a request names by its server number too.
    StackItem Take(int64_t idx, int row, int count);
    // For prices that can be money or an item; money leaves no stack.
    std::optional<StackItem> PayWith(int type, int row, int count);
    // Goods are named by their table row, money by its kind. What came into the bag is added to `gained`.
    void Give(int goods, int count, ItemList& gained);
    // Tables name both kind and row; for money only the kind counts.
    static int Goods(int type, int row) {
        return type < static_cast<int>(Data::ITEM_TYPE::MONEY_TYPE_MAX) ? type : row;
    }
    // Goods into the mailbox.
    void Mail(MailKind kind, std::vector<MailItem> goods);

    // The percentage of a running event or cook buff; 0 when there is none.
    int EventValue(Data::EVENT_TYPE event) const;
    int64_t WithEvent(Data::EVENT_TYPE event, int64_t amount) const;

    // The player's own things; refuse when there is no such one.
    P_PET_LIST_INFO& Pet(int64_t idx);
    SummonerEquipItem& Equipment(int64_t idx);
    PetEquipItem& PetEquipment(int64_t idx);
    SkillItem& Book(int64_t idx);
    PetSkillCoreItem& Core(int64_t idx);
    int Count(int row) const;
    // The columns that all items share.
    const JsonData::ItemColumns& Item(int row) const;

private:
    StackItem& Stack(int row);

    Dice& dice_;
};
