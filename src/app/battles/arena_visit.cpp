#include "app/battles/arena_visit.h"

#include <algorithm>
#include <chrono>
#include <stdexcept>
#include <thread>

#include "battle/around/team.h"
#include "core/global/global_data.h"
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

ColosseumRankList Find(const std::string& rival) {
    const std::vector<ColosseumRankList>& page = ColosseumManager::Instance().colosseumRankList;
    for (int number = 1;; ++number) {
        Ask(P_PVP_RANK_LIST{number});
        const auto found =
            std::ranges::find(page, rival, [](const ColosseumRankList& row) { return row.info.name; });
        if (found != page.end()) return *found;
        if (page.empty()) throw std::runtime_error("the ranking does not know " + rival);
    }
}

}  // namespace

void ArenaVisit::Read(const std::string& server, const std::string& account, const std::string& rival) {
    World world;
    Data::UserData::Delete();
    Data::UserData::Instance().Init();
    ColosseumManager::Delete();
    HttpManager::SetGameServerURL(server + "/game_en");
    TitleSteps::LoginSucc.take = nullptr;  // there is no title that would go on

    Ask(P_USER_LOGIN{.uuid = account});
    Ask(P_USER_GET_USER_INFO());
    Ask(P_PET_LIST());
    Ask(P_USER_ASSET_INFO{.type = ""});
    Ask(P_DECK_LIST());
    Ask(P_USER_SKILL_EQUIPLIST());
    Ask(P_ITEM_EQUIP_LIST());
    Ask(P_GUILD_SKILL_LIST());
    if (!TakeTeam("pvp", "deck1")) throw std::runtime_error(account + " has no team for the arena");

    ColosseumManager& arena = ColosseumManager::Instance();
    const ColosseumRankList found = Find(rival);
    Data::GlobalData::Instance()->pvpTicket = 0;  // else the answer about the rival starts the battle
    if (found.info.bot_sidx > 0)
        arena.InitColosseumUserDataFromBot(found);
    else
        Ask(P_PVP_INFO{found.cidx});
    if (!arena.enemyData) throw std::runtime_error(rival + " cannot be fought");
}
