/*
 * Shows the player's arena standing and the ticket count with its countdown. The standing is drawn
 * from what ColosseumManager holds, and the defenders from the player's own deck. For tickets, a
 * reply to a request only ends the wait here; the count is redrawn when Frame takes the refresh
 * signal. The countdown, a short delay and Ask form a loop that Hidden breaks off.
 */
#include "screens/arena/colosseum_standing.h"

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/arena/arena_rules.h"
#include "data/arena/colosseum_manager.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "net/commands/item.h"
#include "net/http_manager.h"
#include "ui/notices/refuse.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/countdown.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/values/stat_text.h"
#include "ui/popup/popup_panel.h"

namespace ColosseumUI {

COMPONENT(ColosseumStanding)
COMPONENT(ColosseumTickets)

using Colosseum::ColosseumManager;
using Data::GlobalData;

void ColosseumStanding::Show() {
    ColosseumManager& arena = ColosseumManager::Instance();
    // Without the win and loss record the labels keep what they had.
    if (!arena.playerWinLose) return;
    // Stored in the manager, not just shown: the statistics popup after a fight takes the player's
    // league sprite from there.
    arena.playerLpData = arena.GetLpData(arena.playerLp);
    _GradeIcon->SetSpriteName(arena.playerLpData.rankIcon);
    _GradeName->SetText(arena.playerLpData.rankName);
    // A rank of -1 leaves the label empty.
    _Rank->SetText(arena.playerRank == -1 ? "" : Format(DisplayText("{0}위"), arena.playerRank));
    _LP->SetText(Format("LP: {0}", arena.playerLpData.lp));
    _EP->SetText(NeedText(Format("EP: {0:n0}", arena.playerEp), arena.playerEp < arena.playerLp, "FFFFFF"));
    const ColosseumWinLoseInfo& fights = *arena.playerWinLose;
    _Wins->SetText(Format(DisplayText("승리 {0}회"), fights.up_att_win_cnt));
    _Losses->SetText(Format(DisplayText("패배 {0}회"), fights.up_att_lose_cnt));
    _AttackRate->SetText(Format("{0:P0}", ArenaRules::WinRate(fights.up_att_win_cnt, fights.up_att_lose_cnt,
                                                              fights.up_att_draw_cnt)));
    _DefenceRate->SetText(Format("{0:P0}", ArenaRules::WinRate(fights.up_def_win_cnt, fights.up_def_lose_cnt,
                                                               fights.up_def_draw_cnt)));
}

void ColosseumStanding::ShowDefenders() {
    const auto team = Data::UserData::Instance().TeamOf("pvp", "deck2");
    const int count = static_cast<int>(team.size());
    _Defenders->Clear();
    for (const auto& pet : team)
        if (auto* portrait = _Defenders->Add<PetPortrait>()) {
            portrait->SetPetInfo(PetPortrait::PET,
                                 pet->HasSpecies() ? pet->idx() : ArenaRules::UNSEEN.species);
            portrait->SetPortraitLevel(pet->level());
        }
    if (auto* grid = dynamic_cast<Grid*>(_Defenders->Layout()))
        grid->SetPerLine(count > 3 ? (count + 1) / 2 : 3);
}

void ColosseumTickets::Shown() {
    ShowCount();
    // Set before sending, so that an Ask from the countdown returns at once while this request is
    // out.
    isAsking_ = true;
    HttpManager::SendPost(P_ITEM_CALCUL_PVP_TICKET(), LoadingOption::Full,
                          {this, [this](const std::string&) { Answered(); }},
                          {this, &ColosseumTickets::Refused});
}

void ColosseumTickets::Hidden() {
    _TicketTime->Stop();
    // A delayed Ask would otherwise still send its request after the window has gone.
    CancelCall<&ColosseumTickets::Ask>();
}

void ColosseumTickets::Frame() {
    if (refreshTicketCount.Take()) ShowCount();
    if (isRecvTicketBuyInfo.Take()) OfferTickets();
}

void ColosseumTickets::ShowCount() {
    const GlobalData& global = *GlobalData::Instance();
    const auto rules = FindRow(DataManager::Instance()._Arena, &JsonData::Arena::ArenaTicket, 1);
    if (!rules) return;
    _TicketCount->SetText(Format("{0:n0} / {1:n0}", int{global.pvpTicket}, rules->nMaxFreeLimit));
    // With a limit of 5, a count of 5 or more hides and stops the clock; 4 starts it towards
    // pvpTicketTime.
    const bool isFull = global.pvpTicket >= rules->nMaxFreeLimit;
    _TicketTime->Owner().SetActive(!isFull);
    if (isFull)
        _TicketTime->Stop();
    else
        _TicketTime->Start(global.pvpTicketTime, {this, &ColosseumTickets::TicketTimer});
}

// One question at a time, and never many in a row: the server's clock may be a moment behind.
void ColosseumTickets::TicketTimer() {
    // Dropping the waiting call starts the half second anew, so several alarms within it lead to
    // one Ask.
    CancelCall<&ColosseumTickets::Ask>();
    CallAfter<&ColosseumTickets::Ask>(0.5f, TimeKind::Unscaled);
}

void ColosseumTickets::Ask() {
    if (isAsking_) return;
    isAsking_ = true;
    HttpManager::SendPost(P_ITEM_CALCUL_PVP_TICKET(), LoadingOption::None,
                          {this, [this](const std::string&) { Answered(); }},
                          {this, &ColosseumTickets::Refused});
}

void ColosseumTickets::Refused() {
    constexpr float PAUSE = 10;
    // The flag must fall first, or the retry would find isAsking_ set and return without sending.
    Answered();
    CancelCall<&ColosseumTickets::Ask>();
    // The refusal can arrive after Hidden has cancelled the calls; without this test it would
    // start the loop again.
    if (Owner().IsShown()) CallAfter<&ColosseumTickets::Ask>(PAUSE, TimeKind::Unscaled);
}

void ColosseumTickets::ShowArenaTicketPopup() {
    // No handler is given for the reply: OfferTickets runs once Frame takes isRecvTicketBuyInfo.
    HttpManager::SendPost(P_ITEM_PVP_TICKET_BUY_INFO(), LoadingOption::Full);
}

void ColosseumTickets::OfferTickets() {
    if (!PopupPanel::current) return;
    const GlobalData& global = *GlobalData::Instance();
    // The limit itself is already too many: 2 bought of 3 opens the purchase, 3 of 3 brings the
    // message.
    if (global.pvpTicketBuyCount < global.pvpTicketBuyLimit) return PopupPanel::current->ShowArenaTicketBuy();
    Tell("", Format(DisplayText("더 이상 투기장 티켓을 구매 할 수 없습니다.\n구매한도 : {0:n0}/{1:n0}"),
                    global.pvpTicketBuyCount, global.pvpTicketBuyLimit));
}

}  // namespace ColosseumUI
