/*
 * Fetches both sides of an arena battle from a running server into the global model. Read clears
 * the old user and arena data, lets Find sign in where the rival is ranked, then asks for the
 * player's own data one answer at a time and picks the team. The rival comes last. Each request
 * goes through Ask, which blocks until its answer has been handled, so every step can build on the
 * one before.
 */
#include "app/battles/arena_visit.h"

#include <chrono>
#include <stdexcept>
#include <thread>

#include "battle/around/team.h"
#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/arena/colosseum_manager.h"
#include "data/model/user_data.h"
#include "engine/scene/world.h"
#include "net/commands/battle.h"
#include "net/commands/guild.h"
#include "net/commands/item.h"
#include "net/commands/pet.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "signals/title.h"

using Colosseum::ColosseumManager;

namespace {

template <RequestPacket Packet>
void Ask(const Packet& packet) {
    // Turns a request with callbacks into a blocking call: frames of the current world are run
    // until one callback has set its flag. A refusal and thirty seconds without an answer both end
    // in the same exception.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    bool isAnswered = false, isRefused = false;
    HttpManager::SendPost(
        packet, LoadingOption::None, [&](const std::string&) { isAnswered = true; },
        [&] { isRefused = true; });
    while (!isAnswered && !isRefused && std::chrono::steady_clock::now() < end) {
        World::Current().RunFrame();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    if (!isAnswered)
        throw std::runtime_error("the server does not answer " + std::string(EnumName(Packet::cmd)));
}

// Signs in to the game server that calls somebody so: each has the names of its own language.
ColosseumRankList Find(const std::string& server, const std::string& account, const std::string& rival) {
    // A reference to the manager's own list, so each rank answer shows up here without another
    // lookup. The row found is returned as a copy, which outlasts the next page.
    const std::vector<ColosseumRankList>& page = ColosseumManager::Instance().colosseumRankList;
    for (const char* name : {Data::GlobalData::GLOBAL_SERVER_NAME, Data::GlobalData::KOREA_SERVER_NAME}) {
        HttpManager::SetGameServerURL(server + "/" + name);
        Ask(P_SET_SERVER_SEL{.uuid = account, .server = name});
        HttpManager::SetGameServerURL(server + "/" + name);  // the answer has chosen another one
        Ask(P_USER_LOGIN{.uuid = account});
        int number = 0;
        // Pages are asked for from 1 upwards until an empty one comes; then the next server is
        // tried.
        do {
            Ask(P_PVP_RANK_LIST{++number});
            for (const ColosseumRankList& row : page)
                if (row.info.name == rival || DisplayText(row.info.name) == rival) return row;
        } while (!page.empty());
    }
    throw std::runtime_error("the ranking does not know " + rival);
}

}  // namespace

void ArenaVisit::Read(const std::string& server, const std::string& account, const std::string& rival) {
    World world;
    Data::UserData::Delete();
    Data::UserData::Instance().Init();
    // Must happen before Find, which keeps a reference into the manager while it searches.
    ColosseumManager::Delete();
    TitleSteps::LoginSucc.take = nullptr;  // there is no title that would go on

    const ColosseumRankList found = Find(server, account, rival);
    // From here on the requests go to the server on which Find met the rival, so both sides come
    // from the same one.
    Ask(P_USER_GET_USER_INFO());
    Ask(P_PET_LIST());
    Ask(P_USER_ASSET_INFO{.type = ""});
    Ask(P_DECK_LIST());
    Ask(P_USER_SKILL_EQUIPLIST());
    Ask(P_ITEM_EQUIP_LIST());
    Ask(P_GUILD_SKILL_LIST());
    if (!TakeTeam("pvp", "deck1")) throw std::runtime_error(account + " has no team for the arena");

    ColosseumManager& arena = ColosseumManager::Instance();
    Data::GlobalData::Instance()->pvpTicket = 0;  // else the answer about the rival starts the battle
    // A bot is built from its ranking row alone; a real player has to be asked for by cidx. Either
    // way enemyData tells whether it worked.
    if (found.info.bot_sidx > 0)
        arena.InitColosseumUserDataFromBot(found);
    else
        Ask(P_PVP_INFO{found.cidx});
    if (!arena.enemyData) throw std::runtime_error(rival + " cannot be fought");
}
