#pragma once

#include <array>

#include "net/commands/progress.h"
#include "screens/arena/colosseum_slot.h"
#include "signals/battle.h"
#include "ui/topbar/stack_window.h"

class CellGrid;
class MoneyOkCanclePopup;
class TabBar;
class ToggleGroup;

namespace ColosseumUI {

class ColosseumRankInfo;
class ColosseumRewardPopup;
class ColosseumShopMain;
class ColosseumStanding;
class WinnersStand;

// The arena's window in the town: opponents to choose from, the last fights, the ranking and the shop, and
// beside them how the player stands, with the rewards of the league.
class ColosseumMain : public StackWindow, public ColosseumMainSignals {
public:
    void Enter(WindowPage page) override;
    // With a step it waits for the player's standing, for which somebody has asked.
    void Open(bool isAddBackStep) override;
    void Close() override;

    void Created() override;
    void Frame() override;

private:
    using REWARD_TYPE = P_REWARD_ARENA::REWARD_TYPE;

    std::string Title() const override { return "투기장"; }
    void Refresh() override;
    std::vector<Data::ITEM_TYPE> Spends() const override {
        return {Data::ITEM_TYPE::ARENA_POINT, Data::ITEM_TYPE::CRISTAL, Data::ITEM_TYPE::GOLD};
    }
    void ShowLoading(bool isLoading);

    void OnChangeToggle(TAB_NAME tab);
    void DrawTab();
    std::vector<ColosseumSlot::Row> ListRows() const;
    void ShowRow(ColosseumSlot& slot, int index);
    void ChooseRankPage(int page, bool isAsked);
    void OnClickRankPage();

    void StandingArrived();
    void ShowFirstPromotion();
    void ShowGranted();
    void OnClickDailyReward() { TakeReward(REWARD_TYPE::DAILY); }
    void OnClickWeeklyReward() { TakeReward(REWARD_TYPE::WEEKLY); }
    void TakeReward(REWARD_TYPE type);

    void BtnRefreshTargetList();
    void AskForNewTargets();
    void RefreshTargetOK();

    void Fight(const ColosseumRankList& rival, const std::string& league);
    void OnClickDefDeck();
    void OpenRankInfoPopup();

    TAB_NAME activeTab_ = TAB_NAME::FIGHT;
    REWARD_TYPE sendRewardType_ = REWARD_TYPE::NONE;
    std::vector<ColosseumSlot::Row> rows_;  // on show
    int rankPage_ = 0;                      // whose ranking is on show

    Ref<TabBar> _Tabs;
    Ref<Object> _LoadingGroup, _ContentGroup, _ListGroup;
    Ref<Object> _InfoGroup, _RankGroup;  // above the list
    Ref<ToggleGroup> _RankPages;
    Ref<CellGrid> _Rows;
    Ref<WinnersStand> _Winners;  // above the rows of a ranking
    Ref<ColosseumStanding> _Standing;
    std::array<Ref<Object>, 2> _DailyReward, _WeeklyReward;  // can be taken; cannot,
    std::array<Ref<Object>, 2> _RewardTaken, _RewardLater;   // since it has been, or nothing was earned yet
    Ref<ColosseumShopMain> _Shop;
    Ref<ColosseumRewardPopup> _RewardPopup;
    Ref<ColosseumRankInfo> _RankInfo;
    Ref<MoneyOkCanclePopup> _RefreshPopup;

    FIELDS(ColosseumMain, _Tabs, _LoadingGroup, _ContentGroup, _ListGroup, _InfoGroup, _RankGroup, _RankPages,
           _Rows, _Winners, _Standing, _DailyReward, _WeeklyReward, _RewardTaken, _RewardLater, _Shop,
           _RewardPopup, _RankInfo, _RefreshPopup)
    ACTIONS(ColosseumMain, OnClickRankPage, OnClickDailyReward, OnClickWeeklyReward, BtnRefreshTargetList,
            OnClickDefDeck, OpenRankInfoPopup)
};

}  // namespace ColosseumUI
