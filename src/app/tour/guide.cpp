#include "app/tour/guide.h"

#include "app/tour/battles.h"
#include "app/tour/player.h"
#include "app/tour/stops/fields.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "screens/guide/tutorial_manager.h"
#include "ui/topbar/top_panel.h"
#include "ui/tutorial_object.h"

namespace {

// What the present step waits for, or null: then any touch will do.
const TutorialObject* Wanted(const TutorialManager& guide) {
    const auto row =
        FindRow(DataManager::Instance()._TutorialTable, &JsonData::TutorialTable::tutorialdesc, guide.Step());
    return row && guide.IsTouchAwaited() ? TutorialObject::Find(row->m_strobject) : nullptr;
}

}  // namespace

void Tour::FollowGuide(Player& player, const std::function<void(int step)>& seen) {
    constexpr double SOON = 0.4, DONE = 2;
    constexpr int PATIENCE = 40;  // touches
    int last = 0, tries = 0;
    for (double quiet = 0; quiet < DONE; quiet += SOON) {
        player.Pass(SOON);
        if (!player.Sees("Tour")) continue;
        quiet = 0;
        const TutorialManager& guide = *TutorialManager::current;
        const int step = guide.Step();
        if (std::exchange(last, step) != step) {
            tries = 0;
            if (seen) seen(step);
        }
        if (++tries > PATIENCE) throw Player::Stuck("The guide stays at step " + std::to_string(step));
        const TutorialObject* wanted = Wanted(guide);
        player.Tap(wanted ? wanted->GetRect(guide.Owner()).Centre() : Vec2(0, 350));
    }
}

void Tour::LookAtGuide(Player& player, const LookAfter& look) {
    auto follow = [&] {
        FollowGuide(player, [&](int step) { look("Tour", ("guide-" + std::to_string(step)).c_str(), 0.3); });
    };
    follow();  // to the guild's board
    player.Touch("TopBack");
    follow();  // the kitchen
    player.Touch("CraftOk");
    player.Touch("TopBack");
    follow();  // the team
    player.Touch("BattleStart");
    FightOnField(player, look, "first-field", 2);  // the second brings a new level
    follow();                                      // the summoner
    player.Touch("TopBack");
    follow();  // the guild's skills
    World::Current().Find<TopUI::TopPanel>()->OpenPageTutorial();
    look("PageTutorial", "help-page", 0.6);
    player.Touch("CloseHelp");
    player.Touch("TopBack");
    player.Touch("GuildQuest");
    FollowGuide(player);
    player.Touch("Quests/0");
    look("GuildQuestDetail", "main-quest", 0.6);
    player.Touch("CloseQuest");
    player.Touch("TopBack");
    player.Touch("TopBack");

    SetOut(player, {"LABYRINTH", "Chapters/0", "StageRow1", "StageEnter"});
    FightOnField(player, look, "too-early");
}
