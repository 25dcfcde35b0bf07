/*
 * Handles the answers of sign-in, server choice, the tutorial, the player's record and the server
 * clock. Sign-in stores the account's identity and goes on to the title steps or to character
 * creation; registering or creating a character leads back to the login. The server choice runs in
 * two steps: P_GET_MYSERVER picks a name and posts it, and P_SET_SERVER_SEL then turns that name
 * into the game server's address. Later handlers update the player's record, often reading the old
 * value first to see what changed.
 */
#include "engine/service/services.h"
#include "engine/text/read_number.h"
#include "handlers/steps.h"
#include "net/commands/guild.h"
#include "net/commands/item.h"
#include "net/commands/pet.h"
#include "net/commands/progress.h"
#include "net/commands/shop.h"
#include "net/commands/tutorial.h"
#include "net/commands/user.h"
#include "net/packet_global.h"
#include "signals/interface.h"
#include "signals/player.h"
#include "signals/roster.h"
#include "signals/title.h"
#include "signals/world.h"
#include "ui/notices/refuse.h"

// Sign-in, the first tutorial, the player's own record and the clock.
namespace MessageProc::Account {

namespace {

// Returns the reason for refusing the answer, or an empty string when it is accepted. Both checks
// come before the first assignment, so a refused answer leaves the stored identity as it was.
std::string P_USER_LOGIN(const P_USER_LOGIN_RESULT& answer) {
    const std::optional<int> rnd = ReadNumber(answer.rnd);
    const bool hasCharacter = answer.info.reg_status == 1;
    if (!rnd) return "its rnd is no whole number";
    if (!hasCharacter && answer.info.reg_status != 0) return "reg_status is neither 0 nor 1";
    PacketGlobal::uuid = answer.info.uuid;
    PacketGlobal::cidx = answer.info.cidx;
    PacketGlobal::rnd = *rnd;
    Data::UserData& user = User();
    user.Gender = answer.info.sex;
    user.HairType = answer.info.hairstyle;
    user.HairColor = answer.info.haircolor;
    user.summonerData->name = Global().userName = answer.info.name;
    // A reg_status of 1 goes on with the login, and 0 raises the signal for creating a character.
    // Other values were turned away above.
    hasCharacter ? TitleSteps::LoginSucc() : TitleSceneSignals::isCharacterCreate.Raise();
    return {};
}

// A new account, and a new character, sign in again.
void LoginAgain() {
    TitleSteps::LOGIN();
}

void P_USER_CHECK_NICKNAME() {
    CharacterSelectPanelSignals::isNickNameOk.Raise();
}

void P_GET_MYSERVER(const P_GET_MYSERVER_RESULT& answer) {
    Data::GlobalData& global = Global();
    // A forced server counts once: the exchange empties it as it is read, so the next answer uses
    // the server's own choice again.
    const std::string chosen = std::exchange(Data::GlobalData::forcedServerChange, {});
    global.currentServerName = chosen.empty() ? answer.server : chosen;
    // The name is saved before the request goes out, and P_SET_SERVER_SEL reads it back from the
    // global data, as its answer carries nothing.
    global.lastUUID.serverName = global.currentServerName;
    global.SaveUUID();
    HttpManager::SendPost(::P_SET_SERVER_SEL{.uuid = global.appData.uuid, .server = global.currentServerName},
                          LoadingOption::Full, {}, [] { TitleSteps::ServerRefused(); });
}

void P_SET_SERVER_SEL() {
    const Data::GlobalData& global = Global();
    const std::string address = global.GetGameServerUrl(global.currentServerName);
    if (address.empty())
        Log::Error("The start-up file has no address for the server \"", global.currentServerName, "\"");
    HttpManager::SetGameServerURL(address);
    TitleSceneSignals::recvServerSelect.Raise();
}

void P_GET_NEW_TUTO(const P_GET_NEW_TUTO_RESULT& answer) {
    TitleSteps::CheckTutorial(answer);
}

// Hands the record to the screen that waits for it.
template <class Answer>
void HandOver(Signal<std::shared_ptr<const Answer>>& signal, Answer answer) {
    // Listeners share one constant copy, so a large record is moved once and not copied for each
    // of them.
    signal.Raise(std::make_shared<const Answer>(std::move(answer)));
}

void P_GET_TUTO_TAMING_LIST(P_GET_TUTO_TAMING_LIST_RESULT answer) {
    // The list is raised before the tutorial is started, so the data goes out ahead of the step
    // that follows.
    HandOver(TutorialSceneSignals::tutoTamingList, std::move(answer));
    TitleSteps::StartTutorial();
}
void P_SET_ADD_TUTO_PET(P_SET_ADD_TUTO_PET_RESULT answer) {
    HandOver(TutorialBattleMapSignals::addPetSucc, std::move(answer));
}
void P_SET_TEMP_TUTO_PET(P_SET_TEMP_TUTO_PET_RESLUT answer) {
    HandOver(TutorialBattleMapSignals::result, std::move(answer));
}
void P_SET_CHANGE_TUTO_PET(P_SET_CHANGE_TUTO_PET_RESULT answer) {
    HandOver(TutorialBattleMapSignals::changePetSucc, std::move(answer));
}
void P_SET_SEL_TUTOPET() {
    TutorialSceneSignals::isSelPetSucc.Raise();
}
void P_SET_NEW_TUTO() {
    TutorialSceneSignals::isTutoComplete.Raise();
}

void P_USER_GET_USER_INFO(const P_USER_GET_USER_INFO_RESULT& answer) {
    SetUserInfo(answer.user_info, SILENTLY);
}

void P_SERVER_TIME(P_SERVER_TIME_RESULT answer) {
    Data::GlobalData& global = Global();
    const DateTime before = DateOf(global.ServerTime).Date();
    // Both the old date and the running time stamp have to be read before SetServerTime replaces
    // the clock.
    const int64_t shown = global.GetServerTimeStamp();
    global.SetServerTime(answer.server_time);
    // The flag is raised when the calendar day differs and is not lowered here, so later answers
    // on the same day leave it standing.
    if (DateOf(global.ServerTime).Date() != before) global.changeDay = true;
    if (answer.evt) global.eventList = std::move(*answer.evt);
    constexpr int64_t MINUTE = 60;
    // Small differences are ignored. With 1000 shown, an answer of 950 is above 940 and ends here,
    // while 940 or less means the clock ran a minute or more ahead, and the timed records are
    // asked for again.
    if (answer.server_time > shown - MINUTE) return;
    // The clock was ahead: what has ended by it goes on.
    Follow(::P_HATCHER_LIST(), LoadingOption::None);
    Follow(::P_GET_BUFF_INFO(), LoadingOption::None);
    Follow(::P_ACC_CONNECT_INFO(), LoadingOption::None);
}

void P_USER_CHECK_DAILY(P_USER_CHECK_DAILY_RESULT answer) {
    Global().actionCoin = answer.action_point;
    TopPanelSignals::RefreshPlayerInfo.Raise();
    // The answer names stacks whose contents are not in it, so they are requested in a second
    // step. An empty list sends no request.
    if (answer.stack_lists && !answer.stack_lists->empty())
        FollowForGoods(P_ITEM_STACK_LIST{.stack_lists = std::move(*answer.stack_lists)}, LoadingOption::None);
}

void P_USER_LEVEL_UP(const P_USER_LEVEL_UP_RESULT& answer) {
    // A reference to the live record and not a copy, so summoner.level below is the new level once
    // SetUserInfo has run. The old level has to be kept in its own variable.
    const SummonerData& summoner = *User().summonerData;
    const int before = summoner.level;
    SetUserInfo(answer.user_info, SILENTLY);
    if (summoner.level > before) {
        LevelUpNoticeSignals::SummonerGrew.Raise();
        GuildQuestManager::SummonerLevelCheck(before);
    }
    AskForMail();  // of growth packs
    const auto& attribution = Services::Get().attribution;
    // The attribution service may be absent, and the level comes from the answer, so nothing is
    // sent without user info.
    if (answer.user_info && attribution)
        attribution->Send("af_level_achieved", {{"af_level", std::to_string(answer.user_info->lv)}});
}

void P_USER_SET_STAT(const P_USER_SET_STAT_RESULT& answer) {
    if (answer.stat) {
        const int before = User().summonerData->saveStatPoint;
        SetUserInfo(answer.stat, SILENTLY);
        // Fewer points left means that some were spent: going from 5 to 2 reports 3 to the quest
        // check. If the number stayed or rose, nothing was spent and the check is skipped.
        if (answer.stat->save_states_up < before)
            GuildQuestManager::SummonerStatCheck(before - answer.stat->save_states_up);
    }
    SummonerInfoStatusSignals::RefreshSummonerInfo.Raise();
}

// What was paid or given back.
void TakeUserInfo(const P_USER_GET_USER_INFO_RESULT& answer) {
    SetUserInfo(answer.user_info, TELL_MISSIONS);
}

void P_USER_SET_MAIN_PET(const P_USER_SET_MAIN_PET_RESULT& answer) {
    // Without a pet in the answer the id becomes 0, which stands for no main pet, and the display
    // is refreshed in either case.
    Global().representPetUID = answer.pet_info ? answer.pet_info->idx : 0;
    ShowRepresentPet();
}

void P_USER_USE_COUPON(const P_USER_USE_COUPON_RESULT& answer) {
    // A refused coupon ends here without a message from this handler.
    if (!answer.success) return;
    AskForMail();
    Tell("쿠폰 사용 성공", "우편함에서 보상을 확인 하세요.");
}

void P_ITEM_CALCUL_FOODFULL(const P_ITEM_CALCUL_FOODFULL_RESULT& answer) {
    SetUserInfo(answer.user_info, SILENTLY);
}

void P_CHAT_GET_CHANNEL_IP(P_CHAT_GET_CHANNEL_IP_RESULT answer) {
    Data::GlobalData& global = Global();
    global.HandleKeyData = std::move(answer.keyData);
    global.ChattingServerURL = std::move(answer.ip);
}

// Protocols whose answers need the same treatment share a handler, as with LoginAgain and
// TakeUserInfo. A new protocol needs a row here as well as a function.
const AnswerHandlers handlers{
    {HttpProtocol::P_USER_LOGIN, &P_USER_LOGIN},
    {HttpProtocol::P_USER_REGISTER, &LoginAgain},
    {HttpProtocol::P_USER_CREATE_CHAR, &LoginAgain},
    {HttpProtocol::P_USER_CHECK_NICKNAME, &P_USER_CHECK_NICKNAME},
    {HttpProtocol::P_GET_MYSERVER, &P_GET_MYSERVER},
    {HttpProtocol::P_SET_SERVER_SEL, &P_SET_SERVER_SEL},
    {HttpProtocol::P_GET_NEW_TUTO, &P_GET_NEW_TUTO},
    {HttpProtocol::P_GET_TUTO_TAMING_LIST, &P_GET_TUTO_TAMING_LIST},
    {HttpProtocol::P_SET_ADD_TUTO_PET, &P_SET_ADD_TUTO_PET},
    {HttpProtocol::P_SET_TEMP_TUTO_PET, &P_SET_TEMP_TUTO_PET},
    {HttpProtocol::P_SET_CHANGE_TUTO_PET, &P_SET_CHANGE_TUTO_PET},
    {HttpProtocol::P_SET_SEL_TUTOPET, &P_SET_SEL_TUTOPET},
    {HttpProtocol::P_SET_NEW_TUTO, &P_SET_NEW_TUTO},
    {HttpProtocol::P_USER_GET_USER_INFO, &P_USER_GET_USER_INFO},
    {HttpProtocol::P_SERVER_TIME, &P_SERVER_TIME},
    {HttpProtocol::P_USER_CHECK_DAILY, &P_USER_CHECK_DAILY},
    {HttpProtocol::P_USER_LEVEL_UP, &P_USER_LEVEL_UP},
    {HttpProtocol::P_USER_SET_STAT, &P_USER_SET_STAT},
    {HttpProtocol::P_USER_STAT_RESET, &TakeUserInfo},
    {HttpProtocol::P_USER_HATCH_UNLOCK, &TakeUserInfo},
    {HttpProtocol::P_USER_SET_MAIN_PET, &P_USER_SET_MAIN_PET},
    {HttpProtocol::P_USER_USE_COUPON, &P_USER_USE_COUPON},
    {HttpProtocol::P_ITEM_CALCUL_FOODFULL, &P_ITEM_CALCUL_FOODFULL},
    {HttpProtocol::P_CHAT_GET_CHANNEL_IP, &P_CHAT_GET_CHANNEL_IP},
};

}  // namespace

}  // namespace MessageProc::Account
