#include "sandbox/game/visit.h"

#include <algorithm>

#include "core/kinds.h"
#include "data/tables/item_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/static_tables.h"
#include "engine/text/format.h"
#include "engine/time/date_time.h"
#include "sandbox/game/rules/days.h"
#include "sandbox/game/rules/goods/equipment.h"
#include "sandbox/game/rules/quests.h"

namespace {

using Data::ITEM_TYPE;

template <class List>
auto& Owned(List& list, int64_t idx, int error = ERR_DB) {
    auto found = std::ranges::find(list, idx, [](const auto& each) { return each.idx; });
    if (found == list.end()) Refuse("the player has no number " + std::to_string(idx), error);
    return *found;
}

int AsInt(int64_t number) {
    return static_cast<int>(std::clamp<int64_t>(number, 0, std::numeric_limits<int>::max()));
}

// Real money is never asked for here.
const Data::Currency& CurrencyOf(int money) {
    const Data::Currency& currency = Data::Currency::Of(static_cast<ITEM_TYPE>(money));
    if (currency.field.empty()) Refuse("nobody holds money of kind " + std::to_string(money));
    return currency;
}

[[noreturn]] void RefusePoor(int row, int64_t held, int64_t wanted) {
    Refuse("the player has " + std::to_string(held) + " instead of " + std::to_string(wanted) + " of " +
               std::to_string(row),
           ERR_NOT_ENOUGH_CASH);
}

}  // namespace

std::string GameVisit::Date(int64_t day) {
    const DateTime date = DateTime::FromUnix(day * DAY);
    return Format("{0:0000}-{1:00}-{2:00}", date.Year(), date.Month(), date.Day());
}

void GameVisit::Pay(int money, int64_t amount) {
    if (amount == 0) return;
    if (amount < 0) Refuse("the price is negative");
    const Data::Currency& currency = CurrencyOf(money);
    const int64_t all = BalanceIn(me.user, currency);
    if (all < amount) RefusePoor(money, all, amount);
    if (money == static_cast<int>(ITEM_TYPE::CRISTAL))
        Remember(*this, GuildUI::QuestTrigger::DAILYCRYSTALUSECNT, static_cast<int>(amount));
    ForEachBalance(me.user, currency, [&]<class Number>(Number& held) {
        const auto paid = static_cast<Number>(std::min<int64_t>(held, amount));
        held -= paid;
        amount -= paid;
    });
}

void GameVisit::Earn(int money, int64_t amount) {
    if (amount <= 0) return;
    ForEachBalance(me.user, CurrencyOf(money), [&]<class Number>(Number& held) {
        constexpr int64_t MOST = std::numeric_limits<Number>::max();
        held = static_cast<Number>(std::min(held + std::exchange(amount, 0), MOST));
    });
}

int GameVisit::Count(int row) const {
    auto found = std::ranges::find(me.bag.stack, row, &StackItem::sidx);
    return found == me.bag.stack.end() ? 0 : found->cnt;
}

StackItem& GameVisit::Stack(int row) {
    auto found = std::ranges::find(me.bag.stack, row, &StackItem::sidx);
    if (found != me.bag.stack.end()) return *found;
    StackItem& stack = me.bag.stack.emplace_back(NewItem<StackItem>(row));
    stack.cnt = 0;
    return stack;
}

StackItem GameVisit::Take(int row, int count) {
    if (count < 0) Refuse("the count is negative");
    if (Count(row) < count) RefusePoor(row, Count(row), count);
    // An empty stack stays, so that the next of its kind has the same number.
    StackItem& stack = Stack(row);
    stack.cnt -= count;
    return stack;
}

StackItem GameVisit::Take(int64_t idx, int row, int count) {
    if (count < 1) Refuse("the count is " + std::to_string(count));
    if (Owned(me.bag.stack, idx).sidx != row) Refuse("that stack is of something else");
    return Take(row, count);
}

std::optional<StackItem> GameVisit::PayWith(int type, int row, int count) {
    if (type >= static_cast<int>(ITEM_TYPE::MONEY_TYPE_MAX)) return Take(row, count);
    Pay(type, count);
    return std::nullopt;
}

void GameVisit::Give(int row, int count, ItemList& gained) {
    if (count <= 0) return;
    if (row < static_cast<int>(ITEM_TYPE::MONEY_TYPE_MAX)) return Earn(row, count);
    // Boxes that celebrate a level are opened on the spot: no bag has a place for them.
    for (const auto& [key, box] : tables._ConsumItemTable->lvupdonepoint)
        if (box.m_bitemidx == row)
            return Earn(static_cast<int>(ITEM_TYPE::CONTRIBUTION_POINT),
                        int64_t{box.m_nincdonepoint} * count);
    switch (ListTypeOf(row)) {
        case LIST_TYPE::SUMMONER_ITEM:
            for (int i = 0; i < count; ++i) gained.equip_infos.push_back(NewEquipment(*this, row));
            break;
        case LIST_TYPE::PET_ITEM:
            for (int i = 0; i < count; ++i) gained.pet_equip_items.push_back(NewPetEquipment(*this, row));
            break;
        case LIST_TYPE::STACK_ITEM: {
            Item(row);
            StackItem& stack = Stack(row);
            stack.cnt = AsInt(int64_t{stack.cnt} + count);
            std::erase_if(gained.stack_items, [&](const StackItem& each) { return each.sidx == row; });
            gained.stack_items.push_back(stack);
            break;
        }
        default:
            Refuse("books and cores come only from their sealed forms");
    }
}

void GameVisit::Mail(MailKind kind, std::vector<MailItem> goods) {
    const int type = static_cast<int>(kind);
    const auto row = FindRow(tables._GlobalConfigureTable, &JsonData::GlobalConfigureTable::MailLimit, type);
    me.mails.push_back({.m_idx = NewIdx(),
                        .cidx = me.user.cidx,
                        .mail_type = type,
                        .expire = now + (row ? row->m_nday : 30) * DAY,
                        .time_read_mail = {},
                        .itemList = std::move(goods),
                        .regdt = Date(Today())});
}

int GameVisit::EventValue(Data::EVENT_TYPE event) const {
    std::vector<EventList> running = world.Events();
    if (me.buff && me.buffEnds > now) running = RunningEvents(running, BuffAsEvents(*me.buff, now));
    for (const EventList& each : running)
        if (each.gi_idx == static_cast<int>(event) && each.gi_status == 1) return each.gi_value;
    return 0;
}
int64_t GameVisit::WithEvent(Data::EVENT_TYPE event, int64_t amount) const {
    const int percentage = EventValue(event);
    return percentage > 0 ? amount * percentage / 100 : amount;
}

P_PET_LIST_INFO& GameVisit::Pet(int64_t idx) {
    return Owned(me.pets, idx, ERR_NOT_FOUND_PET);
}
SummonerEquipItem& GameVisit::Equipment(int64_t idx) {
    return Owned(me.bag.equip, idx, ERR_EXISTS_EQUIP_ITEM);
}
PetEquipItem& GameVisit::PetEquipment(int64_t idx) {
    return Owned(me.bag.pet_item, idx, ERR_EXISTS_EQUIP_ITEM);
}
SkillItem& GameVisit::Book(int64_t idx) {
    return Owned(me.bag.skill_book, idx);
}
PetSkillCoreItem& GameVisit::Core(int64_t idx) {
    return Owned(me.bag.pet_skill_core, idx);
}

const JsonData::ItemColumns& GameVisit::Item(int row) const {
    const auto type = Data::ItemTypeOf(row);
    const JsonData::ItemColumns* found = nullptr;
    if (type == ITEM_TYPE::SKILL_BOOK) {
        const auto book = FindRow(tables._SkillBookTable, &JsonData::SkillBookTable::skill_book, row);
        found = book.get();
    } else if (const auto item = FindItemRow(tables, type, row)) {
        found = dynamic_cast<const JsonData::ItemColumns*>(item.get());
    }
    if (!found) Refuse("there is no item " + std::to_string(row));
    return *found;
}
