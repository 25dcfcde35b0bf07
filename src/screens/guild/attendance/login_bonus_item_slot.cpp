/*
 * Fills a card with the gifts for attending, by day or by time spent in the game.
 * FillLoginBonusList has Days or Stays turn table rows and the player's progress into entries of
 * one form, then makes a slot for each. Progress is read from GlobalData at that moment, so a card
 * has to be filled again to show a change.
 */
#include "screens/guild/attendance/login_bonus_item_slot.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "data/texts/data_string_converter.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/item_portrait.h"
#include "ui/pieces/list/cell_grid.h"

using Data::GlobalData;

namespace LoginBonusUI {

COMPONENT(LoginBonusItemSlot)

Attendance AttendanceIn(LOGIN_REWARD_GROUP group) {
    const GlobalData& global = *GlobalData::Instance();
    if (group == LOGIN_REWARD_GROUP::DAILY) return {global.DailyLoginBonusDay, global.isRecvDailyLoginReward};
    // Stands for every group but DAILY. TIME has no day to count and goes through Stays instead.
    return {global.NewLoginBonusDay, global.isRecvNewLoginBonusReward};
}

void ShowGift(ItemPortrait& cell, const Gift& gift) {
    cell.SetItemInfo(static_cast<Data::ITEM_TYPE>(gift.type), gift.item);
    cell.SetCount(gift.count);
}

void LoginBonusItemSlot::SetLoginBonusItemSlot(const std::string& when, const Gift& gift, GiftMarks marks) {
    _DayLabel->SetText(when);
    ShowGift(*_Portrait, gift);
    _RecvMark->SetActive(marks.isTaken);
    _RecvEffect->SetActive(marks.isHighlighted);
}

void LoginBonusItemSlot::ExplainGift(bool isExplained) {
    _Portrait->ExplainAtTouch();
    _Portrait->SetTouchEnable(isExplained);
}

namespace {

struct Entry {
    std::string when;
    Gift gift;
    GiftMarks marks;
};

std::vector<Entry> Days(LOGIN_REWARD_GROUP group) {
    const auto [today, isTaken] = AttendanceIn(group);
    std::vector<Entry> days;
    for (const auto& [key, row] : DataManager::Instance()._AttendRewardTable->attendreward)
        if (row.m_battendmode == static_cast<int>(group))
            days.push_back({std::to_string(row.m_battendcount),
                            {row.m_bitemtype, row.m_npointitemidx, row.m_nitemcount},
                            MarksOfDay(row.m_battendcount, today, isTaken)});
    return days;
}

// Korean always names both, other languages only what there is.
std::string LengthOf(int seconds) {
    // Whole hours, then the whole minutes left over: 5459 seconds give 1 and 30, and the last 59
    // seconds are dropped.
    return ByLanguage(Format(DisplayText("{0:n0}시간 {1:n0}분"), seconds / 3600, seconds % 3600 / 60),
                      DataStringConverter::GetLengthString(seconds));
}

std::vector<Entry> Stays() {
    const GlobalData& global = *GlobalData::Instance();
    const auto stayed = static_cast<double>(global.GetAccConnectTime().TotalSeconds());
    std::vector<Entry> stays;
    for (const auto& [key, row] : DataManager::Instance()._AttendRewardTable->AccumulateReward)
        stays.push_back(
            {LengthOf(row.nTime),
             {row.nItemType, row.nItemIdx, row.nItemCnt},
             MarksOfStay(static_cast<int>(stays.size()), global.AccConnectRewardCount, stayed, row.nTime)});
    return stays;
}

}  // namespace

void FillLoginBonusList(CellGrid& list, LOGIN_REWARD_GROUP group) {
    // Days and Stays read the table unchecked, so this has to come first. Without a table the card
    // keeps what it shows.
    if (!DataManager::Instance()._AttendRewardTable) return;
    const bool isForStaying = group == LOGIN_REWARD_GROUP::TIME;
    const std::vector<Entry> entries = isForStaying ? Stays() : Days(group);
    // Found before any slot is made, since one highlighted gift changes them all: touches then
    // explain no gift on the card, not even those that are not due. Cards of days keep their
    // explanations, highlighted or not.
    const bool isTakenByTouch = isForStaying && std::ranges::any_of(entries, [](const Entry& each) {
                                    return each.marks.isHighlighted;
                                });
    list.Clear();
    for (const auto& [when, gift, marks] : entries) {
        auto* slot = list.Add<LoginBonusItemSlot>();
        if (!slot) continue;
        slot->SetLoginBonusItemSlot(when, gift, marks);
        slot->ExplainGift(!isTakenByTouch);
    }
}

}  // namespace LoginBonusUI
