/*
 * Holds the arena's leagues and the opponent of the next battle, and keeps the opponents on offer
 * in a file of the signed-in player. Init must run before GetLpData and ChangeOf, because both
 * search the grade list that it fills and sorts. SetTargetList merges a new answer into the old
 * offer, raises a signal and saves. enemyData is built from a server answer or from a bot's row,
 * while SendPvpStart sends only target_cidx.
 */
#include "data/arena/colosseum_manager.h"

#include <algorithm>
#include <cstdint>
#include <functional>

#include "core/at_restart.h"
#include "core/files/file_save_load.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/arena/colosseum_user_data.h"
#include "data/tables/data_manager.h"
#include "engine/random.h"
#include "net/http_manager.h"
#include "signals/battle.h"

template class TSingleton<Colosseum::ColosseumManager>;

namespace Colosseum {

using JsonData::ArenaLeagueGrade;

namespace {

constexpr size_t MOST_TARGETS = 6;

const AtRestart forgetArena(&ColosseumManager::Delete);

// Empty while nobody is signed in.
std::string TargetFile() {
    const Data::GlobalData* global = Data::GlobalData::Instance();
    if (!global || global->lastUUID.uuid.empty()) return {};
    return Data::PlayerFileName(global->currentServerName, global->lastUUID.uuid, "colosseum_target");
}

// The good entries of a file that may be damaged; none when it is no such file.
std::optional<std::vector<ColosseumRankList>> ReadTargets(const std::string& file) {
    std::string text;
    if (!FileSaveLoad::LoadText(text, file, true)) return std::nullopt;
    const JsonDocument document(text);
    if (!document) return std::nullopt;
    const JsonValue entries = document.Root()["list"];
    std::vector<ColosseumRankList> targets;
    for (size_t i = 0; i < entries.Size() && targets.size() < MOST_TARGETS; ++i) {
        ColosseumRankList target;
        if (JsonDocument::Read(entries[i], target) && target.cidx != 0) targets.push_back(std::move(target));
    }
    return targets;
}

}  // namespace

void ColosseumManager::Init() {
    // A file that cannot be read leaves the offer in memory as it is; a readable one replaces it,
    // even with an empty list.
    if (const std::string file = TargetFile(); !file.empty())
        if (auto targets = ReadTargets(file)) colosseumTargets.list = std::move(*targets);
    grade.clear();
    const auto& table = DataManager::Instance()._Arena;
    if (!table) return;
    for (const auto& [key, row] : table->ArenaLeagueGrade) {
        grade.push_back(row);
        grade.back().nIdx = key;
    }
    std::ranges::stable_sort(grade, {}, &ArenaLeagueGrade::nPreLp);
}

void ColosseumManager::SetTargetList(const P_PVP_TARGET_LIST_RESULT* answer) {
    std::vector<ColosseumRankList>& list = colosseumTargets.list;
    const std::vector<ColosseumRankList> before = std::exchange(list, {});
    if (answer && answer->rankList) list = *answer->rankList;
    // Brings those who were on offer before to the front; others is the rest behind them.
    const auto others = std::ranges::partition(list, [&](const ColosseumRankList& each) {
        return std::ranges::count(before, each.cidx, &ColosseumRankList::cidx) > 0;
    });
    // Fills the places after the known ones by chance. With 10 opponents of whom 4 are known,
    // places 4 and 5 are drawn from the other 6. The draw starts at i, so nobody is drawn twice.
    for (size_t i = list.size() - others.size(); i < std::min(list.size(), MOST_TARGETS); ++i)
        std::swap(
            list[i],
            list[static_cast<size_t>(Random::Range(static_cast<int>(i), static_cast<int>(list.size())))]);
    if (list.size() > MOST_TARGETS) list.resize(MOST_TARGETS);
    std::ranges::stable_sort(list, std::greater(), &ColosseumRankList::ep_score);
    // The sort by score may have moved those who stay, so each is swapped back into the former
    // row; newcomers take what is left.
    for (size_t row = 0; row < std::min(list.size(), before.size()); ++row)
        if (const auto same = std::ranges::find(list, before[row].cidx, &ColosseumRankList::cidx);
            same != list.end())
            std::swap(list[row], *same);
    ColosseumMainSignals::isRefreshTab.Raise();
    if (const std::string file = TargetFile(); !file.empty())
        FileSaveLoad::SaveFile(colosseumTargets, file, true);
}

void ColosseumManager::InitColosseumUserData(const P_PVP_INFO_RESULT& answer) {
    enemyData = std::make_shared<ColosseumUserData>(answer);
}
void ColosseumManager::InitColosseumUserDataFromBot(const ColosseumRankList& row) {
    if (auto bot = ColosseumUserData::FromBot(row)) enemyData = std::move(bot);
}

void ColosseumManager::SendPvpStart() {
    const Data::GlobalData* global = Data::GlobalData::Instance();
    if (!global || global->pvpTicket <= 0)
        return Notices::Show(DisplayText("오류"), DisplayText("투기장 티켓이 부족합니다."));
    // Until another result is stored, the battle counts as lost.
    gameState = GameState::Lose;
    HttpManager::SendPost(P_PVP_START{.target_idx = target_cidx}, LoadingOption::Full);
}

std::vector<Data::sentry_slot> ColosseumManager::DeckListFromPacket(const P_DECK_LIST_INFO* deck) {
    return deck ? Decks::SlotsOf(*deck) : std::vector<Data::sentry_slot>();
}

LpData ColosseumManager::GetLpData(int lp) const {
    LpData data;
    // The league is the last row whose nPreLp is not above lp; below the first row, data keeps key
    // 0 and no name.
    const auto above = std::ranges::upper_bound(grade, lp, {}, &ArenaLeagueGrade::nPreLp);
    if (above != grade.begin()) {
        const ArenaLeagueGrade& league = above[-1];
        data.key = league.nIdx;
        data.rankName = DisplayText(league.strGradeName);
        data.rankIcon = std::to_string(league.nLeagueGradeIco);
    }
    const auto shown =
        std::ranges::find_if(grade, [lp](const auto& each) { return each.nExpressMaxLp >= lp; });
    // The points come from the first row that still reaches lp, which need not be the row of the
    // name. With nMinLp 200, 250 points show as 50; the subtraction in 64 bits cannot overflow.
    if (shown != grade.end())
        data.lp = static_cast<int>(std::clamp<int64_t>(int64_t{lp} - shown->nMinLp, 0, 100));
    return data;
}

// A rise starts between nMaxLp and nExpressMaxLp and ends at nNextLp or more. A fall starts from
// nPreLp to just under nMinLp and ends under nPreLp: with 180 and 200, going from 190 to 170 is
// one. When several rows match, the last decides.
LeagueChange ColosseumManager::ChangeOf(int before, int after) const {
    LeagueChange change = LeagueChange::None;
    for (const ArenaLeagueGrade& each : grade) {
        if (before >= each.nMaxLp && before <= each.nExpressMaxLp && after >= each.nNextLp)
            change = LeagueChange::Rise;
        else if (before >= each.nPreLp && before < each.nMinLp && after < each.nPreLp)
            change = LeagueChange::Fall;
    }
    return change;
}

}  // namespace Colosseum
