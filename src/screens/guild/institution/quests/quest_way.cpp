#include "screens/guild/institution/quests/quest_way.h"

#include <algorithm>

#include "core/res_mgr.h"
#include "data/tables/rows/bases.h"
#include "missions/quest_trigger.h"
#include "signals/world.h"
#include "ui/menu/doors.h"

namespace GuildUI {

namespace {

using enum QuestTrigger;

constexpr std::string_view ADVENTURES = "ChapterPanel";

struct Way {
    QuestTrigger first, last;
    std::string_view door;
};
constexpr Way WAYS[] = {
    {MONSTERKILL, IDXSTAGECLEAR, ADVENTURES},
    {DONATECNT, DONATECNT, "GuildDonateMain"},
    {BUYITEMCNT, BUYITEMIDXCNT, "CashShopMain"},
    {CAPTURECNT, CAPTUREFAILCNT, ADVENTURES},
    {EVOLUTIONCNT, LEGENDEVOSUCCNT, "AltarMain"},
    {SKILLREINFORCECNT, REINFORCEFAILCNT, "PetTrainingMain"},
    {REBIRTHCNT, REBIRTHCNT, "AltarMain"},
    {TRAININGCNT, TRAININGSUCCNT, "PetTrainingMain"},
    {HATCHCOMPLETECNT, LEGENDHATCHCNT, "HatchAltarMain"},
    {EQUIPREINFORCECNT, EQUIPREINFORCEVALUE, "SmithMain"},
    {COOKMAKECNT, COOKMAKECNT, "CookLabMain"},
    {COOKITEMUSECNT, COOKITEMUSECNT, "BagMain"},
    {CAPTUREIDXCNT, CAPTUREIDXGRADEFCNT, ADVENTURES},
    {BOSSSTAGECLEARCNT, BOSSSTAGECLEARCNT, ADVENTURES},
    {BUYSKILLPOINTCNT, SHOWGUILDSKILLINFO, "GuildSkillMain"},
    {ARENAWINCNT, ARENAUPGRADECNT, "ColosseumMain"},
};

}  // namespace

std::string_view WayTo(const JsonData::QuestDataBase& quest) {
    const auto trigger = static_cast<QuestTrigger>(quest.GetVariableIdx());
    const auto* way = std::ranges::find_if(
        WAYS, [trigger](const Way& each) { return each.first <= trigger && trigger <= each.last; });
    if (way == std::end(WAYS) || (way->door == ADVENTURES && !Doors::LeadsSomewhere(ADVENTURES))) return {};
    return way->door;
}

void GoThrough(std::string_view door) {
    if (Doors::LeadsSomewhere(door)) return Doors::Enter(door);
    LobbySceneSignals::comeFor.Raise(std::string(door));
    ResMgr::LoadLobby();
}

}  // namespace GuildUI
