/*
 * Drives the arena window from two sides: presses and tab changes send requests, and Frame picks
 * up the signals that tell what has arrived. A fresh visit shows the loading group until the
 * player's standing is in, then moves to the opponents. DrawTab rebuilds rows_ from
 * ColosseumManager, and the grid reads rows_ by index, so rows_ must be replaced before the grid
 * is filled. Choosing a rival leaves the choice in ColosseumManager and opens the attack deck; the
 * fight itself does not start here.
 */
#include "screens/arena/colosseum_main.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/arena/arena_rules.h"
#include "data/arena/colosseum_manager.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "engine/scene/world.h"
#include "engine/text/format.h"
#include "engine/text/read_number.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/touch/toggle.h"
#include "net/http_manager.h"
#include "screens/arena/colosseum_popups.h"
#include "screens/arena/colosseum_standing.h"
#include "screens/arena/shop/colosseum_shop_main.h"
#include "screens/arena/winners_stand.h"
#include "screens/roster/deck/deck_main.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/list_state.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/pieces/window/shown.h"
#include "ui/popup/money_popups.h"

namespace ColosseumUI {

COMPONENT(ColosseumMain)

using Colosseum::ColosseumManager;
using JsonData::Arena;

namespace {

// Counts the targets looked at, not the rows shown: with eight known and one of the first five
// unfit to show, four rows remain and the sixth target does not move up.
constexpr size_t MOST_TARGETS = 5;  // more are known

void OpenDeck(DeckUI::DeckFT key, const char* tab) {
    if (auto* deck = World::Current().Find<DeckUI::DeckMain>(true))
        deck->Open(std::string(EnumName(key)), tab, false, true);
}

}  // namespace

void ColosseumMain::Created() {
    ColosseumManager::Instance().Init();
}

// A refusal raises the same signal that Frame waits for, since nothing else here would end the
// loading view.
void ColosseumMain::Enter(WindowPage) {
    // Refused: it goes on with what was known.
    HttpManager::SendPost(P_PVP_MYRANK(), LoadingOption::Full, {}, {this, [] { isRefreshMyData.Raise(); }});
    Open(true);
}

// With a step it is a fresh visit: first tab, no rows, loading view. Without one the player comes
// back, so tab and rows stay and the content shows at once.
void ColosseumMain::Open(bool isAddBackStep) {
    if (Owner().ActiveSelf()) return;
    if (isAddBackStep) {
        // A signal left over from before would end the loading in the next Frame, ahead of the
        // answer to this visit's request.
        isRefreshMyData.Take();  // of an earlier question
        activeTab_ = TAB_NAME::FIGHT;
        rows_.clear();
    }
    ShowLoading(isAddBackStep);
    StackWindow::Open(isAddBackStep);
}

void ColosseumMain::Close() {
    _Shop->Close();
    StackWindow::Close();
}

// Exactly one of the two groups is active. The loading group also serves as the state "still
// waiting for the standing", which StandingArrived reads.
void ColosseumMain::ShowLoading(bool isLoading) {
    _LoadingGroup->SetActive(isLoading);
    _ContentGroup->SetActive(!isLoading);
}

void ColosseumMain::Refresh() {
    _Tabs->Open<TAB_NAME>({this, &ColosseumMain::OnChangeToggle}, activeTab_);
    // The opponents stay, but not their teams.
    const bool areSomeOnShow = !ColosseumManager::Instance().colosseumTargets.list.empty();
    // The full loading display is kept for an empty list; known opponents stay visible while their
    // data is renewed.
    HttpManager::SendPost(P_PVP_TARGET_LIST(), areSomeOnShow ? LoadingOption::None : LoadingOption::Full);
    _Standing->Show();
    HttpManager::SendPost(P_REWARD_ARENA_INFO(), LoadingOption::Full);
}

// Take empties a signal as it reads it, so each is handled once. arenaRewardList is only looked at
// here, because ShowGranted takes it.
void ColosseumMain::Frame() {
    if (isRefreshTab.Take()) DrawTab();
    if (isRefreshMyData.Take()) StandingArrived();
    if (isRefreshRewardBtn.Take()) {
        ShowPair(_DailyReward, dayReward.Get() != 0);
        ShowPair(_WeeklyReward, weekReward.Get() != 0);
        const auto& fights = ColosseumManager::Instance().playerWinLose;
        // Only attacks count, whatever their result: 0 wins, 1 loss and 0 draws make 1, so the
        // tick shows. Without a record, or with three zeros, the word for "later" shows. Both
        // rewards share this answer.
        const bool hasFought =
            fights && fights->up_att_win_cnt + fights->up_att_lose_cnt + fights->up_att_draw_cnt > 0;
        for (const Ref<Object>& tick : _RewardTaken) tick->SetActive(hasFought);
        for (const Ref<Object>& word : _RewardLater) word->SetActive(!hasFought);
    }
    if (arenaRewardList.Get()) ShowGranted();
    if (isRecvTargetRefreshTimeInfo.Take()) AskForNewTargets();
}

// Tabs and lists.

void ColosseumMain::OnChangeToggle(TAB_NAME tab) {
    // Set first, because DrawTab and ListRows read the tab from here.
    activeTab_ = tab;
    if (tab == TAB_NAME::SHOP) return DrawTab();
    // Before the first answer rankPage_ is 0, which becomes page 1; a player who last saw page 3
    // gets page 3 again.
    if (tab == TAB_NAME::RANK) ChooseRankPage(std::max(rankPage_, 1), true);
    // Opponents and ranking are drawn from what is known in a coming Frame. The record asks for
    // its fights first, and a refusal still draws the tab with the old ones.
    if (tab != TAB_NAME::RECORD) return isRefreshTab.Raise();
    HttpManager::SendPost(P_PVP_HISTORY(), LoadingOption::Full, {}, {this, [] { isRefreshTab.Raise(); }});
}

void ColosseumMain::DrawTab() {
    const bool isShop = activeTab_ == TAB_NAME::SHOP;
    _ListGroup->SetActive(!isShop);
    if (isShop) {
        // A redraw while the shop is already open must not open it again.
        if (!_Shop->Owner().ActiveSelf()) _Shop->Open();
        return;
    }
    _Shop->Close();
    _InfoGroup->SetActive(activeTab_ == TAB_NAME::FIGHT);
    _RankGroup->SetActive(activeTab_ == TAB_NAME::RANK);
    // The same people stay where they were, so that whoever comes back from the team finds the next one.
    std::vector<ColosseumSlot::Row> rows = ListRows();
    _Winners->Owner().SetActive(false);
    // Comes before the comparison and the fill, so that both work on the rows as the winners'
    // stand leaves them.
    if (activeTab_ == TAB_NAME::RANK) _Winners->TakeFrom(rows);
    // The tab belongs to the identity: the same person as opponent and in the ranking has one cidx
    // but two tabName values, so a change of tab does not count as the same list.
    auto who = [](const ColosseumSlot::Row& row) { return std::pair(row.rival.tabName, row.rival.cidx); };
    // Order matters: 11, 12, 13 against 11, 13, 12 is a new list. A changed team alone is not, and
    // an empty list never counts as the same.
    const bool isSame = !rows.empty() && std::ranges::equal(rows, rows_, {}, who, who);
    rows_ = std::move(rows);
    // Read before the fill and put back after it, and only for the same people.
    const Vec3 place = _Rows->View()->ScrollPosition();
    _Rows->Fill<ColosseumSlot>(rows_.size(), {this, &ColosseumMain::ShowRow});
    if (_Winners->Owner().ActiveSelf()) _Rows->State()->Hide();
    if (isSame) _Rows->View()->SetScrollPosition(place);
}

std::vector<ColosseumSlot::Row> ColosseumMain::ListRows() const {
    const ColosseumManager& arena = ColosseumManager::Instance();
    std::vector<ColosseumSlot::Row> rows;
    auto add = [&](const ColosseumRankList& rival, std::optional<ColosseumHistory> fight = {}) {
        if (!ColosseumSlot::CanShow(rival)) return;
        rows.push_back({rival, fight});
        // Written to the row's own copy; the manager's data keeps its value.
        rows.back().rival.tabName = static_cast<int>(activeTab_);
    };
    if (activeTab_ == TAB_NAME::FIGHT) {
        const auto& targets = arena.colosseumTargets.list;
        for (size_t i = 0; i < std::min(targets.size(), MOST_TARGETS); ++i) add(targets[i]);
    } else if (activeTab_ == TAB_NAME::RANK) {
        for (const ColosseumRankList& rival : arena.colosseumRankList) add(rival);
    } else {
        const auto& rivals = arena.colosseumHistoryListData;
        for (const ColosseumHistory& fight : arena.colosseumHistoryList) {
            // Each fight gives its own row, so three fights against one rival give three. A fight
            // whose rival is not in the list data is left out.
            const auto rival = std::ranges::find(rivals, fight.cidx, &ColosseumRankList::cidx);
            if (rival != rivals.end()) add(*rival, fight);
        }
    }
    return rows;
}

void ColosseumMain::ShowRow(ColosseumSlot& slot, int index) {
    slot.Init(rows_[static_cast<size_t>(index)]);
    slot.fight = {this, &ColosseumMain::Fight};
}

// The toggles carry their page number as their name, so page 3 is the one named "3". If no name
// fits, all stay off.
void ColosseumMain::ChooseRankPage(int page, bool isAsked) {
    _RankPages->SetAllOff(false);
    for (Toggle* each : _RankPages->Toggles())
        if (each->Name() == std::to_string(page)) each->Set(true, isAsked);
}

void ColosseumMain::OnClickRankPage() {
    const Toggle* chosen = Toggle::Current();
    // A toggle that went off, or whose name is no number, gives 0 and asks for nothing. rankPage_
    // changes only with the answer: if page 4 is refused while page 2 is on show, the mark returns
    // to 2.
    const int page = chosen && chosen->IsOn() ? ReadNumber(chosen->Name()).value_or(0) : 0;
    if (page <= 0) return;
    // Refused: back to the page whose names are on show.
    HttpManager::SendPost(P_PVP_RANK_LIST{.page = page}, LoadingOption::Full,
                          {this, [this, page](const std::string&) { rankPage_ = page; }},
                          {this, [this] { ChooseRankPage(rankPage_, false); }});
}

// The player's own standing and what the league gives for it.

void ColosseumMain::StandingArrived() {
    _Standing->Show();
    // Midnight asks for it, too, and leaves everybody where they are.
    if (_LoadingGroup->ActiveSelf()) {
        ShowLoading(false);
        _Tabs->Choose(TAB_NAME::FIGHT);
    }
    // Taken even if no reward is found, so one promotion is announced at most once.
    if (firstClassUp.Take() > 0) ShowFirstPromotion();
}

void ColosseumMain::ShowFirstPromotion() {
    const auto& tables = DataManager::Instance()._Arena;
    const ColosseumManager& arena = ColosseumManager::Instance();
    // The league is worked out from the player's points. Missing tables and a missing reward both
    // end as 0, and then no popup opens.
    const int reward = tables ? ArenaRules::FindReward(*tables, arena.GetLpData(arena.playerLp).key,
                                                       ArenaRules::FIRST_PROMOTION)
                              : 0;
    if (reward > 0) _RewardPopup->Open(DisplayText("첫 승급 보상"), reward);
}

void ColosseumMain::TakeReward(REWARD_TYPE type) {
    // What has been asked for is not there a second time; each answer and each refusal asks what still is.
    if ((type == REWARD_TYPE::WEEKLY ? weekReward : dayReward).Take() == 0) return;
    // Kept until the answer, because ShowGranted needs the type for its title and the granted list
    // does not bring it.
    sendRewardType_ = type;
    HttpManager::SendPost(P_REWARD_ARENA{.type = type}, LoadingOption::Full, {},
                          [] { HttpManager::SendPost(P_REWARD_ARENA_INFO(), LoadingOption::Full); });
}

void ColosseumMain::ShowGranted() {
    const auto granted = arenaRewardList.Take();
    // Both are cleared before the check for an empty list, so an old type cannot name a later
    // reward. NONE means this window asked for nothing, and no popup opens.
    const REWARD_TYPE type = std::exchange(sendRewardType_, REWARD_TYPE::NONE);
    if (granted->empty()) return;
    const auto league =
        FindRow(DataManager::Instance()._Arena, &Arena::ArenaLeagueGrade, rewardGradeKey.Take());
    if (league && type != REWARD_TYPE::NONE)
        _RewardPopup->Open(Format("{0} {1}", DisplayText(league->strGradeName),
                                  DisplayText(type == REWARD_TYPE::WEEKLY ? "주간 보상" : "일간 보상")),
                           *granted);
}

// Other opponents, for free now and then, else for a price.

void ColosseumMain::BtnRefreshTargetList() {
    // Only asks for the time. The popup follows from Frame once that is known, as it decides
    // between free and paid.
    HttpManager::SendPost(P_PVP_TARGET_TIME(), LoadingOption::Full);
}

void ColosseumMain::AskForNewTargets() {
    const auto price = FindRow(DataManager::Instance()._Arena, &Arena::ArenaMatching, 1);
    if (!price) return;
    Subjects replaced;
    for (const ColosseumSlot::Row& row : rows_) replaced.push_back(Rival::SubjectOf(row.rival));
    _RefreshPopup->ShowAbout(std::move(replaced));
    _RefreshPopup->Open("대전상대 초기화",
                        "대전상대를 초기화 하시겠습니까?\n초기화 할 때 재화가 소모 됩니다.", "초기화 (상대)",
                        static_cast<Data::ITEM_TYPE>(price->nRefreshMoneyType), price->nRefreshMoneyCnt,
                        {this, &ColosseumMain::RefreshTargetOK});
    _RefreshPopup->SetRemainTimer(Data::UserData::Instance()._TargetRefreshTime);
}

void ColosseumMain::RefreshTargetOK() {
    // Judged again at the moment of consent, since the wait may have ended while the popup was
    // open. With a refresh time of 1000, server time 999 is paid and 1000 is free.
    const bool isFree =
        Data::UserData::Instance()._TargetRefreshTime <= Data::GlobalData::Instance()->GetServerTime();
    const auto price = FindRow(DataManager::Instance()._Arena, &Arena::ArenaMatching, 1);
    // Without a price row nothing can be charged, and the request goes out as FREE.
    const bool isPaid = !isFree && price;
    if (isPaid && !DataStringConverter::MoneyCheckPopup(
                      static_cast<Data::ITEM_TYPE>(price->nRefreshMoneyType), price->nRefreshMoneyCnt))
        return;
    const int type = isPaid ? P_PVP_TARGET_REFRESH::PAID : P_PVP_TARGET_REFRESH::FREE;
    HttpManager::SendPost(P_PVP_TARGET_REFRESH{.type = type}, LoadingOption::Full);
}

// Into a fight.

void ColosseumMain::Fight(const ColosseumRankList& rival, const std::string& league) {
    // The defence deck is demanded before an attack, though the attack deck is what opens next.
    const auto defence = Decks::Find(Data::UserData::Instance()._DeckFields, "pvp", "deck2");
    if (!defence || Decks::Filled(*defence).empty()) return Tell("경고", "방어덱을 설정해 주세요.");
    ColosseumManager& arena = ColosseumManager::Instance();
    // The manager must hold the whole target before the deck window opens. A bot_sidx above 0
    // marks a bot, whose user data is built from the rival entry itself.
    arena.target_cidx = rival.cidx;
    arena.isBot = rival.info.bot_sidx > 0;
    if (arena.isBot) arena.InitColosseumUserDataFromBot(rival);
    arena.rivalName = ColosseumSlot::NameOf(rival);
    arena.enemyRankMarkIco = league;
    OpenDeck(DeckUI::DeckFT::pvpAtt, "deck1");
}

void ColosseumMain::OnClickDefDeck() {
    // The same deck that Fight requires to be filled.
    OpenDeck(DeckUI::DeckFT::pvpDef, "deck2");
}

void ColosseumMain::OpenRankInfoPopup() {
    _RankInfo->Open();
}

}  // namespace ColosseumUI
