/*
 * Writes a won battle into the user's progress at once and remembers which parts it changed, so
 * that TakeBack undoes just those. TakeBack keeps its flags, so call it at most once for each
 * note: a second call could remove an older entry of the same floor.
 */
#include "battle/flow/stage/progress.h"

#include <algorithm>

#include "battle/around/zone_manager.h"
#include "data/model/user_data.h"

NotedProgress NotedProgress::Note(const BattleModeRule& mode, int stageIdx, int labyGroup) {
    Data::UserData& user = Data::UserData::Instance();
    NotedProgress noted;
    noted.stage_ = stageIdx;
    noted.labyGroup_ = labyGroup;
    // Read before SetClear, so that it holds the value from before this win.
    noted.earlierStage_ = user.clearStageIdx;
    ZoneManager& zone = ZoneManager::Instance();
    if (mode.isFieldBoss) {
        noted.isStage_ = true;
        zone.SetClear(stageIdx);
    }
    if (mode.isFloorBoss) {
        noted.isFloor_ = true;
        user.labyrinthLevel[labyGroup].push_back(stageIdx);
        zone.colState = ZoneManager::ColliderState::None;
    }
    std::vector<int>& daily = user.dailyStageClearList;
    // A stage already in the list leaves isDaily_ false, and TakeBack then spares the earlier
    // entry.
    if (mode.isOnceADay && std::ranges::find(daily, stageIdx) == daily.end()) {
        noted.isDaily_ = true;
        daily.push_back(stageIdx);
    }
    return noted;
}

void NotedProgress::TakeBack() const {
    Data::UserData& user = Data::UserData::Instance();
    // If another stage has been noted since, that newer value stays.
    if (isStage_ && user.clearStageIdx == stage_) user.clearStageIdx = earlierStage_;
    auto takeLast = [this](std::vector<int>& list) {
        const auto last = std::find(list.rbegin(), list.rend(), stage_);
        // The base of a reverse iterator lies one past its element, hence the step. Taking back 3
        // from 3, 5, 3 leaves 3, 5.
        if (last != list.rend()) list.erase(std::next(last).base());
    };
    if (isFloor_) takeLast(user.labyrinthLevel[labyGroup_]);
    if (isDaily_) takeLast(user.dailyStageClearList);
}
