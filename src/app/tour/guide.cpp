/*
 * Follows the tutorial by tapping where its present step wants a touch. FollowGuide looks at the
 * guide every 0.4 played seconds and returns when it has been out of sight for a while.
 */
#include "app/tour/guide.h"

#include "app/tour/player.h"
#include "core/res_mgr.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "screens/guide/tutorial_manager.h"
#include "ui/tutorial_object.h"

namespace {

// What the present step waits for, or null: then any touch will do.
const TutorialObject* Wanted(const TutorialManager& guide) {
    // The step is looked up in the tutorial's table, whose row names the object to touch.
    const auto row =
        FindRow(DataManager::Instance()._TutorialTable, &JsonData::TutorialTable::tutorialdesc, guide.Step());
    return row && guide.IsTouchAwaited() ? TutorialObject::Find(row->m_strobject) : nullptr;
}

}  // namespace

void Tour::FollowGuide(Player& player, const std::function<void(int step)>& seen) {
    constexpr double SOON = 0.4, DONE = 2;
    constexpr int PATIENCE = 40;  // touches
    int last = 0, tries = 0;
    // Counts the time without the guide. Each sight of it, and each loading, starts the count
    // again, so a short gap between two steps does not end the loop.
    for (double quiet = 0; quiet < DONE; quiet += SOON) {
        player.Pass(SOON);
        if (player.Sees("Tour") || ResMgr::IsHurried()) quiet = 0;
        if (!player.Sees("Tour")) continue;
        const TutorialManager& guide = *TutorialManager::current;
        const int step = guide.Step();
        // No step has been told yet when `last` is 0. A new step gets its full number of tries.
        if (std::exchange(last, step) != step) {
            tries = 0;
            if (seen) seen(step);
        }
        if (!ResMgr::IsHurried() && ++tries > PATIENCE)  // how long the servers take is up to them
            throw Player::Stuck("The guide stays at step " + std::to_string(step));
        const TutorialObject* wanted = Wanted(guide);
        // When no object is wanted, a place away from the middle is tapped to go on.
        player.Tap(wanted ? wanted->GetRect(guide.Owner()).Centre() : Vec2(0, 350));
    }
}
