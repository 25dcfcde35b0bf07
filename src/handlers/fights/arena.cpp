/*
 * Applies the server's answers about the arena. Handlers store what came in the one
 * ColosseumManager or in the shared User() and Global() data, then raise signals that carry the
 * news on. Some answers lead to further requests: the end of a battle asks for opponents and
 * standing, and a claimed reward asks for the mail and the state of the rewards. The table at the
 * end ties each protocol to its handler.
 */
#include "battle/flow/battle_mgr_base.h"
#include "core/res_mgr.h"
#include "data/arena/colosseum_manager.h"
#include "data/tables/data_manager.h"
#include "handlers/steps.h"
#include "net/commands/item.h"
#include "net/commands/progress.h"
#include "signals/battle.h"
#include "ui/popup/popup_panel.h"

// The arena: opponents, battles, standing, tickets and rewards.
namespace MessageProc::Arena {

namespace {

using Colosseum::ColosseumManager;

ColosseumManager& Arena() {
    return ColosseumManager::Instance();
}

void P_PVP_INFO(const P_PVP_INFO_RESULT& answer) {
    Arena().InitColosseumUserData(answer);
    // The start is requested only after the user data from this answer is in place.
    Arena().SendPvpStart();
}

void P_PVP_START(const P_PVP_START_RESULT& answer) {
    SetUserInfo(answer.user_info, SILENTLY);
    ResMgr::LoadColosseum();
    // Null is passed only here; an answer without a list leaves the present opponents as they are.
    Arena().SetTargetList(nullptr);
}

void P_PVP_TARGET_LIST(const P_PVP_TARGET_LIST_RESULT& answer) {
    if (answer.rankList) Arena().SetTargetList(&answer);
}

// Taken by value so that the list can be moved out instead of copied.
void P_PVP_RANK_LIST(P_PVP_RANK_LIST_RESULT answer) {
    if (!answer.rankList) return;
    Arena().colosseumRankList = std::move(*answer.rankList);
    ColosseumMainSignals::isRefreshTab.Raise();
}

void P_PVP_MYRANK(const P_PVP_MYRANK_RESULT& answer) {
    ColosseumManager& arena = Arena();
    // Kept before Init and the new figures replace it; the mission check at the end needs the
    // earlier standing. It is empty if none was known, and then the check is left out.
    const auto before = arena.playerWinLose;
    arena.Init();
    arena.playerWinLose = answer.winLoseInfo;
    arena.playerRank = answer.myRank;
    arena.playerLp = answer.score;
    arena.playerEp = answer.ep_score;
    arena.playerLpData = arena.GetLpData(answer.score);
    // The end of a battle asked; the arena itself is not open.
    if (BattleMgrBase::Instance && std::exchange(BattleMgrBase::Instance->isSendBattleEndMyRank, false))
        return;
    // Reached only when no battle's end was waiting for this answer. That flag is cleared as it is
    // read, so it holds back the refresh and the mission check for one answer only.
    Raise(ColosseumMainSignals::isRefreshMyData, ColosseumMainSignals::isRefreshTab);
    if (before) GuildQuestManager::PVPBattleWinLoseCheck(*before);
}

void P_PVP_BATTLE_END(const P_PVP_BATTLE_END_RESULT& answer) {
    // Both requests go out whatever the result was; the mail is asked for only when firstClassUp
    // is above 0.
    Follow(::P_PVP_TARGET_LIST());
    Follow(::P_PVP_MYRANK(), LoadingOption::None);  // a victory counts at once
    if (answer.firstClassUp > 0) AskForMail();
    ColosseumMapMainSignals::ShowBattleEndPopup(answer);
    ColosseumMainSignals::firstClassUp.Raise(answer.firstClassUp);
    GuildQuestManager::PVPBattleLPCheck(answer.preLp, answer.nextLp);
}

void P_PVP_HISTORY(P_PVP_HISTORY_RESULT answer) {
    // Both lists are replaced together or not at all, so they keep belonging to the same answer.
    // The tab is refreshed either way.
    if (answer.history && answer.rankList) {
        Arena().colosseumHistoryList = std::move(*answer.history);
        Arena().colosseumHistoryListData = std::move(*answer.rankList);
    }
    ColosseumMainSignals::isRefreshTab.Raise();
}

void SetRefreshTime(int64_t seconds) {
    // The answer tells the time left. It is kept as a moment on the server's clock, so nobody has
    // to count it down.
    User()._TargetRefreshTime = Global().GetServerTime() + TimeSpan(seconds);
}
void P_PVP_TARGET_TIME(const P_PVP_TARGET_TIME_RESULT& answer) {
    SetRefreshTime(answer.refresh_left_time);
    ColosseumMainSignals::isRecvTargetRefreshTimeInfo.Raise();
}
void P_PVP_TARGET_REFRESH(const P_PVP_TARGET_REFRESH_RESULT& answer) {
    SetRefreshTime(answer.refresh_left_time);
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    // The refresh itself brings no opponents, so the new list is asked for separately.
    Follow(::P_PVP_TARGET_LIST());
}

void P_REWARD_ARENA_INFO(const P_REWARD_ARENA_INFO_RESULT& answer) {
    ColosseumMainSignals::dayReward.Raise(answer.day);
    ColosseumMainSignals::weekReward.Raise(answer.week);
    ColosseumMainSignals::isRefreshRewardBtn.Raise();
}
void P_REWARD_ARENA(P_REWARD_ARENA_RESULT answer) {
    // Mail and reward state are asked for even if the answer lists no rewards; only the signals
    // below need the list.
    AskForMail();
    Follow(::P_REWARD_ARENA_INFO());
    if (!answer.rewardList) return;
    // Raised ahead of the list, so the grade is already known when the rewards arrive.
    ColosseumMainSignals::rewardGradeKey.Raise(answer.grade_key);
    // The list is moved into one shared, constant vector, so receivers can hold on to it without
    // copies of their own.
    ColosseumMainSignals::arenaRewardList.Raise(
        std::make_shared<const std::vector<ArenaRewardInfo>>(std::move(*answer.rewardList)));
}

void P_ITEM_CALCUL_PVP_TICKET(const P_ITEM_CALCUL_PVP_TICKET_RESULT& answer) {
    SetUserInfo(answer.user_info, SILENTLY);
    ColosseumMainSignals::refreshTicketCount.Raise();
}
void P_ITEM_PVP_TICKET_BUY(const P_ITEM_PVP_TICKET_BUY_RESULT& answer) {
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    const auto ticket = FindRow(DataManager::Instance()._Arena, &JsonData::Arena::ArenaTicket, 1);
    // Without the table row or an open popup panel only the message is left out; the ticket count
    // is refreshed all the same.
    if (ticket && PopupPanel::current)
        PopupPanel::current->ShowGetMoney(DisplayText("투기장 티켓 구매 완료"),
                                          DisplayText("투기장 티켓이 10장 구매 되었습니다."),
                                          Data::ITEM_TYPE::ARENA_TICKET, ticket->nItemCnt);
    ColosseumMainSignals::refreshTicketCount.Raise();
}
void P_ITEM_PVP_TICKET_BUY_INFO(const P_ITEM_PVP_TICKET_BUY_INFO_RESULT& answer) {
    Global().pvpTicketBuyCount = answer.buyCnt;
    Global().pvpTicketBuyLimit = answer.limit;
    ColosseumMainSignals::isRecvTicketBuyInfo.Raise();
}

// Handlers that move lists out of their answer take it by value, the others by constant reference;
// the table accepts both.
const AnswerHandlers handlers{
    {HttpProtocol::P_PVP_INFO, &P_PVP_INFO},
    {HttpProtocol::P_PVP_START, &P_PVP_START},
    {HttpProtocol::P_PVP_TARGET_LIST, &P_PVP_TARGET_LIST},
    {HttpProtocol::P_PVP_RANK_LIST, &P_PVP_RANK_LIST},
    {HttpProtocol::P_PVP_MYRANK, &P_PVP_MYRANK},
    {HttpProtocol::P_PVP_BATTLE_END, &P_PVP_BATTLE_END},
    {HttpProtocol::P_PVP_HISTORY, &P_PVP_HISTORY},
    {HttpProtocol::P_PVP_TARGET_TIME, &P_PVP_TARGET_TIME},
    {HttpProtocol::P_PVP_TARGET_REFRESH, &P_PVP_TARGET_REFRESH},
    {HttpProtocol::P_REWARD_ARENA_INFO, &P_REWARD_ARENA_INFO},
    {HttpProtocol::P_REWARD_ARENA, &P_REWARD_ARENA},
    {HttpProtocol::P_ITEM_CALCUL_PVP_TICKET, &P_ITEM_CALCUL_PVP_TICKET},
    {HttpProtocol::P_ITEM_PVP_TICKET_BUY, &P_ITEM_PVP_TICKET_BUY},
    {HttpProtocol::P_ITEM_PVP_TICKET_BUY_INFO, &P_ITEM_PVP_TICKET_BUY_INFO},
};

}  // namespace

}  // namespace MessageProc::Arena
