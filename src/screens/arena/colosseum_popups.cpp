/*
 * Fills the arena's popups from the tables and from what the callers hand over. Both public ways
 * to open the reward popup turn their input into one list of goods and meet in the private Open,
 * which keeps it for the grid to read by index. The league list takes its order and the player's
 * place from ColosseumManager. The ticket popup stores its price when it opens and uses that when
 * the player buys.
 */
#include "screens/arena/colosseum_popups.h"

#include <algorithm>

#include "core/texts/text.h"
#include "data/arena/arena_rules.h"
#include "data/arena/colosseum_manager.h"
#include "data/looks/look.h"
#include "data/tables/data_manager.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "net/commands/item.h"
#include "net/http_manager.h"
#include "ui/items/item_portrait.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/unfolding.h"
#include "ui/pieces/price_label.h"
#include "ui/popup/money_popups.h"

namespace ColosseumUI {

COMPONENT(ColosseumRewardIcon)
COMPONENT(ColosseumRewardPopup)
COMPONENT(LeagueRow)
COMPONENT(ColosseumRankInfo)
COMPONENT(ColosseumTicketBuyPopup)

using Data::ITEM_TYPE;

// The count has a label of its own, so the portrait's is hidden. An item without a look gets an
// empty name.
void ColosseumRewardIcon::InitRewardIcon(int itemType, int itemIdx, int count) {
    const auto look = LookOf(itemType, itemIdx);
    _Name->SetText(look ? look->name : "");
    _Portrait->SetItemInfo(static_cast<ITEM_TYPE>(itemType), itemIdx);
    _Portrait->HideItemCount();
    _Portrait->ExplainAtTouch();
    _Count->SetText(Format(DisplayText("{0:n0}개"), count));
}

void ColosseumRewardPopup::Open(const std::string& title, int reward) {
    const auto& tables = DataManager::Instance()._Arena;
    // Without tables the popup still opens, with its title and no goods.
    Open(title, tables ? ArenaRules::GoodsOf(*tables, reward) : Goods());
}

void ColosseumRewardPopup::Open(const std::string& title, const std::vector<ArenaRewardInfo>& granted) {
    Goods goods;
    for (const ArenaRewardInfo& each : granted) {
        // A granted entry has one number for both kinds. Below MONEY_TYPE_MAX it is itself the
        // item type; from there on the type is looked up. Were the limit 100, 3 would give type 3
        // and index 3, while 2001 would give the type found for 2001 and index 2001.
        const bool isMoney = each.sidx < static_cast<int>(ITEM_TYPE::MONEY_TYPE_MAX);
        goods.push_back({.nItemType = isMoney ? each.sidx : static_cast<int>(ItemTypeOf(each.sidx)),
                         .nItemIdx = each.sidx,
                         .nItemCnt = each.cnt});
    }
    Open(title, std::move(goods));
}

void ColosseumRewardPopup::Open(const std::string& title, Goods goods) {
    rewardList_ = std::move(goods);
    // Done before the fill, whose size comes from this list: counts of 100, 0 and 5 give two
    // cells.
    std::erase_if(rewardList_, [](const auto& each) { return each.nItemCnt == 0; });
    _Title->SetText(title);
    // The class's own Open overloads hide the inherited one, so it must be named in full.
    Popup::Open();
    _Grid->Fill<ColosseumRewardIcon>(rewardList_.size(), {this, &ColosseumRewardPopup::AddRewardItem});
}

void ColosseumRewardPopup::AddRewardItem(ColosseumRewardIcon& icon, int index) {
    const auto& goods = rewardList_[static_cast<size_t>(index)];
    icon.InitRewardIcon(goods.nItemType, goods.nItemIdx, goods.nItemCnt);
}

void LeagueRow::Show(const JsonData::ArenaLeagueGrade& league, bool isOwn) {
    using REWARD = P_REWARD_ARENA::REWARD_TYPE;
    _GradeIcon->SetSpriteName(std::to_string(league.nLeagueGradeIco));
    for (const Ref<Label>& name : _GradeName) name->SetText(DisplayText(league.strGradeName));
    _Own->SetActive(isOwn);
    // The arena tables must be loaded before a row is shown.
    const JsonData::Arena& tables = *DataManager::Instance()._Arena;
    // Runs the same steps for both grids. Each is cleared first, so a row that is shown again does
    // not add to its old goods.
    for (const auto& [cells, type] : {std::pair(&_Daily, REWARD::DAILY), {&_Weekly, REWARD::WEEKLY}}) {
        (*cells)->Clear();
        const int reward = ArenaRules::FindReward(tables, league.nIdx, static_cast<int>(type));
        for (const auto& goods : ArenaRules::GoodsOf(tables, reward))
            if (auto* cell = (*cells)->Add<ItemPortrait>()) {
                cell->SetItemInfo(static_cast<ITEM_TYPE>(goods.nItemType), goods.nItemIdx);
                cell->SetCount(goods.nItemCnt);
                cell->ExplainAtTouch();
            }
    }
}

void ColosseumRankInfo::Created() {
    _Rules->TellSizeTo(*this);
}

void ColosseumRankInfo::Resized() {
    constexpr float GAP = 12;
    const float below = _Rules->Owner().Get<Edges>()->Bottom().value_or(0);
    // The list ends above the rules: with the rules 20 from the bottom and 150 high, its own
    // bottom edge is 20 + 150 + 12 = 182.
    _Room->SetBottom(below + _Rules->Bounds().Size().y + GAP);
}

void ColosseumRankInfo::Opened() {
    // The list's room must be settled before a cell is scrolled into view in it.
    Resized();
    const auto& arena = Colosseum::ColosseumManager::Instance();
    std::vector<JsonData::ArenaLeagueGrade> leagues(arena.grade.rbegin(), arena.grade.rend());
    // The leagues are captured by copy, since the local list ends with this method. The manager is
    // a singleton and can be captured by reference.
    _Leagues->Fill<LeagueRow>(leagues.size(), [&arena, leagues](LeagueRow& row, int index) {
        const auto& league = leagues[static_cast<size_t>(index)];
        row.Show(league, league.nIdx == arena.playerLpData.key);
    });
    // The player's own is seen with the one below it, so that it does not fade at the list's edge. All are
    // whole.
    constexpr float AROUND = 9;
    const auto own = std::ranges::find(leagues, arena.playerLpData.key, &JsonData::ArenaLeagueGrade::nIdx);
    // Of five leagues, place 2 gives 3, and the last, 4, stays 4. If the player's league is not
    // found, the result means nothing and the check below skips the scrolling.
    const auto below = std::min(own - leagues.begin() + 1, std::ssize(leagues) - 1);
    if (own != leagues.end())
        BringIntoView(*_Leagues->View(), *_Leagues->Cell(static_cast<int>(below)), AROUND);
}

void ColosseumTicketBuyPopup::Open(int curBuy, int limitBuy, ITEM_TYPE moneyType, int money) {
    // Type and price are kept so that the purchase is checked against the same amount that was
    // shown.
    moneyType_ = moneyType;
    money_ = money;
    _Limit->SetText(Format(DisplayText("구매 한도 : {0:n0}/{1:n0}"), curBuy, limitBuy));
    _Price->ShowPrice(moneyType, money);
    if (const auto offer = FindRow(DataManager::Instance()._Arena, &JsonData::Arena::ArenaTicket, 1))
        _Tickets->ShowAmount(ITEM_TYPE::ARENA_TICKET, offer->nItemCnt);
    _Popup->Open();
}

void ColosseumTicketBuyPopup::Close() {
    _Popup->Close();
}

void ColosseumTicketBuyPopup::BtnBuyCristal() {
    // A further press after closing sends nothing. The popup closes whether or not the money was
    // enough, but only a passed check sends the request.
    if (!_Popup->IsOpen()) return;
    if (DataStringConverter::MoneyCheckPopup(moneyType_, money_))
        HttpManager::SendPost(P_ITEM_PVP_TICKET_BUY(), LoadingOption::Full);
    Close();
}

}  // namespace ColosseumUI
