/*
 * Finds where a quest can be done and takes the player there. GoTo gets the door from WayTo; for
 * adventures it first tries the present map with IsDoneHere and BeginHere, and otherwise has
 * PathTo choose a path, which is announced by a signal. IsDoneOn is the shared test of whether a
 * path serves a quest, and the quest's trigger decides what its check index refers to. A path of 0
 * means that none in particular was found.
 */
#include "screens/guild/institution/quests/quest_way.h"

#include <algorithm>
#include <tuple>

#include "battle/around/zone_manager.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/battle/battle_site.h"
#include "data/battle/stage_kinds.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/bases.h"
#include "data/tables/rows/quests.h"
#include "data/tables/rows/stages.h"
#include "missions/mission_rules.h"
#include "signals/craft.h"
#include "signals/world.h"
#include "ui/menu/doors.h"
#include "ui/topbar/top_panel.h"

namespace GuildUI {

namespace {

using enum QuestTrigger;

bool HasBossDungeon(const JsonData::Stage& path) {
    const auto map =
        FindRow(DataManager::Instance()._StageTable, &JsonData::StageTable::capturefieldconfig, path.m_nidx);
    // A path without a row in that table counts as having no boss dungeon.
    return map && !map->m_nbossstageidx.empty();
}

bool IsDoneOn(const JsonData::Stage& path, const JsonData::QuestDataBase& quest) {
    const int target = quest.GetCheckIdx();
    switch (static_cast<QuestTrigger>(quest.GetVariableIdx())) {
        case IDXSTAGECLEAR:
            // Compared by address, so path has to be the table's own row; a copy of it would not
            // match.
            return SiteOf(DataManager::Instance(), target).path == &path;
        case MONSTERKILLIDX:
            return std::ranges::count(path.m_monsteridx, target) > 0;
        case CAPTUREIDXCNT:
            return std::ranges::count(path.m_ngetpetidx, target) > 0;
        case ALLPETLVVALUE:
        case SUMMONERLVVALUE:
            // The check index plays no part here: a path of the story will do for gaining levels.
            return IsStory(path);
        case BOSSSTAGECLEARCNT:
            return HasBossDungeon(path);
        default:
            return false;
    }
}

// Of a labyrinth the first floor, from which its stairs lead on, or a daily stage; 0: it is neither's battle.
int EntranceTo(int battle) {
    const BattleSite site = SiteOf(DataManager::Instance(), battle);
    if (site.challenge) return site.challenge->nIdx;
    if (!site.floor) return 0;
    const auto first =
        std::ranges::find_if(DataManager::Instance()._AbyssLabyrinth->LabyStage, [&](const auto& each) {
            // The first floor is the one of the same group that names no previous stage. Each
            // group in the table needs such a floor, as the result is dereferenced below.
            return each.second.nGroupNum == site.floor->nGroupNum && each.second.nPrevStageIdx.empty();
        });
    return first->first;
}

bool IsForSomebody(const JsonData::QuestDataBase& quest) {
    const auto trigger = static_cast<QuestTrigger>(quest.GetVariableIdx());
    return trigger == MONSTERKILLIDX || trigger == CAPTUREIDXCNT;
}

// Whoever has run ahead does not meet somebody there who is asked for here: a quest of the story stays in the
// difficulty of the boss whom it wanted before, any other in that of the first path that has him.
int DifficultyOf(const JsonData::QuestDataBase& quest) {
    const auto& paths = DataManager::Instance()._StageTable->stage;
    const auto& story = DataManager::Instance()._GuildQuestTable->mainquest;
    auto isDoneOn = [](const JsonData::QuestDataBase& each) {
        return [&each](const auto& path) { return IsDoneOn(path.second, each); };
    };
    // Goes back from the quest itself through the main quests that open one another, up to the
    // nearest boss quest with a known path. If quest 7 wants a monster, 6 a level and 5 a boss on
    // a path of difficulty 1, the result is 1. A quest that is not in the main table skips the
    // loop.
    for (const auto* each = story.Get(quest.GetIndex()); each; each = story.Get(each->m_nquestopenidx))
        if (static_cast<QuestTrigger>(each->m_variableidx) == IDXSTAGECLEAR)
            if (const auto path = std::ranges::find_if(paths, isDoneOn(*each)); path != paths.end())
                return path->second.m_btdifficulttype;
    const auto first = std::ranges::find_if(paths, isDoneOn(quest));
    return first != paths.end() ? first->second.m_btdifficulttype : 0;
}

// Whoever is asked for lives on several paths: he is met on the one that the quest names, else on the first,
// where he is weakest.
int HomeOf(const JsonData::QuestDataBase& quest) {
    const int difficulty = DifficultyOf(quest);
    const std::string words = quest.GetQuestContent();
    const auto& paths = DataManager::Instance()._StageTable->stage;
    const auto home = std::ranges::max_element(paths, {}, [&](const auto& entry) {
        const JsonData::Stage& path = entry.second;
        // Tuples compare from the left: serving the quest counts before the difficulty, and that
        // before a name found in the quest's words, so (true, true, false) beats (true, false,
        // true). Among equals max_element keeps the first.
        return std::tuple(IsDoneOn(path, quest), path.m_btdifficulttype == difficulty,
                          words.find(DisplayText(path.m_strstagename)) != std::string::npos);
    });
    // If no path serves the quest, the maximum is one that does not, so it is tested once more.
    return home != paths.end() && IsDoneOn(home->second, quest) ? home->first : 0;
}

// On the very map where the player walks.
bool IsDoneHere(const JsonData::QuestDataBase& quest) {
    if (!FieldScreen::current) return false;
    const ZoneManager& map = ZoneManager::Instance();
    const int path = PathTo(quest);
    const bool isPath = map.GetStage() && map.GetStage()->m_nidx == path;
    switch (static_cast<QuestTrigger>(quest.GetVariableIdx())) {
        case IDXSTAGECLEAR: {
            const bool isFloor = map.GetFloor() && map.GetFloor()->nBStageIdx == quest.GetCheckIdx();
            return (isPath || isFloor) && !map.isClear();  // a beaten boss is only challenged again
        }
        case BOSSSTAGECLEARCNT:
            return !map.GetBossStages().empty();
        case MONSTERKILLIDX:
        case CAPTUREIDXCNT:
            // Here the path need not be the one that PathTo would choose; it is enough that the
            // creature is found on it.
            return map.GetStage() && IsDoneOn(*map.GetStage(), quest);
        default:
            // With no particular path to go to, the present map counts as the place.
            return isPath || path == 0;
    }
}

// Needs a field screen, which IsDoneHere has checked before GoTo comes here.
void BeginHere(const JsonData::QuestDataBase& quest) {
    Doors::ClearTheWay();
    TopUI::TopPanel::LeaveWindows();
    switch (static_cast<QuestTrigger>(quest.GetVariableIdx())) {
        case IDXSTAGECLEAR:
            return FieldScreen::current->WalkToBoss(BossPlace::Field);
        case BOSSSTAGECLEARCNT:
            return FieldScreen::current->WalkToBoss(BossPlace::Entrance);
        default:
            return Notices::ShowLine(DisplayText("바로 여기예요! 돌아다니는 상대에게 다가가 보세요."),
                                     Notices::YELLOW);
    }
}

}  // namespace

std::string_view WayTo(const JsonData::QuestDataBase& quest) {
    const MissionRule* rule = RuleOf(quest);
    return rule ? rule->door : std::string_view();
}

int PathTo(const JsonData::QuestDataBase& quest) {
    const auto trigger = static_cast<QuestTrigger>(quest.GetVariableIdx());
    if (trigger == IDXSTAGECLEAR)
        if (const int entrance = EntranceTo(quest.GetCheckIdx())) return entrance;
    if (IsForSomebody(quest)) return HomeOf(quest);
    const Data::UserData& user = Data::UserData::Instance();
    int found = 0;
    // The first match is kept even if it is closed, so that there is some answer; later ones
    // replace it if they belong to the story and are open. Of the matches 101, 102 and 103 with
    // 102 alone open, the result is 102.
    for (const auto& [index, path] : DataManager::Instance()._StageTable->stage)
        if (IsDoneOn(path, quest) && (found == 0 || (IsStory(path) && user.HasCleared(path.m_nstageopen))))
            found = index;
    return found;
}

void GoTo(const JsonData::QuestDataBase& quest) {
    const std::string_view door = WayTo(quest);
    if (door == ADVENTURES && IsDoneHere(quest)) return BeginHere(quest);
    const int path = door == ADVENTURES ? PathTo(quest) : 0;
    const bool isForItem = static_cast<QuestTrigger>(quest.GetVariableIdx()) == BUYITEMIDXCNT;
    const int item = isForItem ? quest.GetCheckIdx() : 0;
    // The callback holds the two numbers and not the quest, so it does not depend on how long the
    // quest lives. A 0 raises no signal.
    Doors::EnterAtHome(door, [path, item] {
        if (path > 0) LobbySceneSignals::wantedPath.Raise(path);
        if (item > 0) CashShopMainSignals::wantedItem.Raise(item);
    });
}

}  // namespace GuildUI
