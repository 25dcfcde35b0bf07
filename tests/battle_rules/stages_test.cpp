// The list of adventures: what stands in it, and which ways are open.
#include <gmock/gmock.h>

#include "data/model/user_data.h"
#include "engine/scene/world.h"
#include "screens/world/stages/entry_row.h"
#include "tests/support/battle/sample_tables.h"

using Data::UserData;
using testing::ElementsAre;

namespace StageUI {
namespace {

// The members are set up before the constructor body runs, so `user` already refers to a fresh
// UserData when the sample tables are loaded and Init is called on it. What a test sets on `user`
// therefore starts from nothing.
class StageListTest : public testing::Test {
protected:
    StageListTest() {
        SampleTables();
        user.Init();
    }
    void Own(int thing, int count) {
        StackItem record;
        record.idx = record.sidx = thing;
        record.cnt = count;
        record.status = 1;
        user.UpdateStackItemData({record}, false);
    }

    World world;
    // Renewed deletes the shared instance before asking for it again. Without that, items or
    // cleared stages from one test would open ways in the next.
    UserData& user = Renewed();

private:
    static UserData& Renewed() {
        UserData::Delete();
        return UserData::Instance();
    }
};

TEST_F(StageListTest, EachWayOpensInItsTime) {
    constexpr int CHORE_KEY = 20610042;
    user.clearStageIdx = 1101;
    user.labyrinthLevel[1] = {1001, 1002};
    user.dailyStageClearList = {101};
    using enum StageType;
    // This check must come before Own: while the key is missing the daily stage is locked for want
    // of a ticket, and none of the daily cases below expects that lock any more.
    EXPECT_EQ(MakePage(DAILYSTAGE, {}).chapters[1].rows[0].GetLock(Way::Daily), Lock::Ticket);
    Own(CHORE_KEY, 1);
    const struct {
        StageType type;
        int number;
        Way way;
        // With 1101 as the last cleared stage, 1101 is open both ways, 1102 can be walked but not
        // challenged until it is itself beaten, and 1103 waits for an earlier one. Missing means
        // that the row has no such way at all, as for the challenge of event 11.
        Lock lock;
    } cases[] = {
        {STORY, 1101, Way::Field, Lock::None},      {STORY, 1101, Way::Challenge, Lock::None},
        {STORY, 1102, Way::Field, Lock::None},      {STORY, 1102, Way::Challenge, Lock::Itself},
        {STORY, 1103, Way::Field, Lock::Earlier},   {EVENT, 11, Way::Field, Lock::None},
        {EVENT, 11, Way::Challenge, Lock::Missing}, {SPECIAL, 21, Way::Challenge, Lock::None},
        {SPECIAL, 21, Way::Field, Lock::Missing},   {LABYRINTH, 1001, Way::Floor, Lock::None},
        {LABYRINTH, 1003, Way::Floor, Lock::Boss},  {DAILYSTAGE, 101, Way::Daily, Lock::Done},
        {DAILYSTAGE, 102, Way::Daily, Lock::None},  {DAILYSTAGE, 201, Way::Daily, Lock::None},
    };
    for (const auto& each : cases) {
        // Stays null when no row has the number, which the assertion below turns into a failure
        // instead of a crash. The pointer leads into `page`, so it may not be used after this turn
        // of the loop.
        const EntryRow* row = nullptr;
        const Page page = MakePage(each.type, StageDifficulty::NORMAL);
        for (const Chapter& chapter : page.chapters)
            for (const EntryRow& entry : chapter.rows)
                if (entry.number == each.number) row = &entry;
        ASSERT_TRUE(row) << each.number;
        EXPECT_EQ(row->GetLock(each.way), each.lock) << each.number << " " << static_cast<int>(each.way);
    }
    // 1003 was locked by its boss in the cases above, when the list held 1001 and 1002. The page
    // is made anew after the change.
    user.labyrinthLevel[1].push_back(1003);
    const Page labyrinth = MakePage(LABYRINTH, {});
    EXPECT_EQ(labyrinth.chapters[0].rows[1].GetLock(), Lock::None);
    EXPECT_EQ(labyrinth.chapters[0].rows[0].Price(Way::Floor).value().points, 5) << "of each fight there";
}

TEST_F(StageListTest, TwoStagesOfADayAreToldApartByWhoWaitsThere) {
    constexpr int MUSHROOM = 300001, RAT = 300003, FROG = 300004;
    // The chapter is copied out of the temporary page, so the references taken from it below stay
    // valid.
    const Chapter morning = MakePage(StageType::DAILYSTAGE, {}).chapters[0];
    const Opponents &easy = morning.rows[0].opponents, &hard = morning.rows[1].opponents;
    EXPECT_EQ(easy.LevelOf(RAT), 8);
    EXPECT_EQ(hard.LevelOf(RAT), 34);
    EXPECT_EQ(hard.LevelOf(MUSHROOM), 33) << "each kind has its own";
    // A kind that is not among the opponents has level 0, so asking for it is no error.
    EXPECT_EQ(hard.LevelOf(FROG), 0);
}

TEST_F(StageListTest, AFloorNamesWhoWaitsThereAndWhatIsStillToBeFound) {
    constexpr int RAT = 300003, BAT = 512011, KEEPER = 300301, SCROLL = 20610010;
    // Makes a new page on every call and returns the row by value, so the same expression shows
    // the state before and after the floor is beaten.
    const auto first = [] { return MakePage(StageType::LABYRINTH, {}).chapters[0].rows[0]; };
    EXPECT_EQ(first().opponents.LevelOf(RAT), 22);
    EXPECT_EQ(first().opponents.LevelOf(KEEPER), 22);
    EXPECT_THAT(first().items, ElementsAre(20490003, SCROLL, 20610011));
    EXPECT_THAT(first().monsters, ElementsAre(RAT, BAT, KEEPER));
    // With 1001 in the list, the scroll and the keeper drop out of what the row names, while the
    // order of the rest is kept.
    user.labyrinthLevel[1] = {1001};
    EXPECT_THAT(first().items, ElementsAre(20490003, 20610011)) << "its keeper is beaten";
    EXPECT_THAT(first().monsters, ElementsAre(RAT, BAT));
}

TEST_F(StageListTest, AClosedPathNamesTheDifficultyOfItsKeyWhereItIsAnotherOne) {
    const auto reason = [](int chapter) {
        const Page hard = MakePage(StageType::STORY, StageDifficulty::HARD);
        // The lock is handed in directly, so the wording is tested whatever the player has
        // cleared. The first chapter's text names the normal difficulty because its key lies there
        // and not in this hard page; the second names just the place.
        return LockText(Lock::Earlier, hard.chapters[static_cast<size_t>(chapter)].rows[0]);
    };
    EXPECT_EQ(reason(0), "보통 난이도 먹물 여울 끝의 보스를 이기면 열려요.");
    EXPECT_EQ(reason(1), "사슴왕의 빈터 끝의 보스를 이기면 열려요.");
}

TEST_F(StageListTest, ChaptersStandInTheOrderOfTheirNumbers) {
    const Page hell = MakePage(StageType::STORY, StageDifficulty::HELL);
    std::vector<std::string> pictures;
    for (const Chapter& chapter : hell.chapters) pictures.push_back(chapter.Picture());
    // Twelve comes after two by number; as plain text without the leading zero it would come
    // first.
    EXPECT_THAT(pictures, ElementsAre("Chapter01", "Chapter02", "Chapter12"));
    EXPECT_EQ(hell.chapters[2].Heading(), "12 챕터");
    // The same page gives another answer after the change from 3202 to 3203, so IsLocked looks at
    // the player's progress when it is called and not when the page was made.
    user.clearStageIdx = 3202;
    EXPECT_TRUE(hell.chapters[2].IsLocked());
    user.clearStageIdx = 3203;
    EXPECT_FALSE(hell.chapters[2].IsLocked());

    const Page labyrinth = MakePage(StageType::LABYRINTH, StageDifficulty::HELL);
    ASSERT_EQ(labyrinth.chapters.size(), 1u);
    EXPECT_EQ(labyrinth.chapters[0].rows.size(), 2u) << "the other floors are reached on foot";
    EXPECT_EQ(MakePage(StageType::EVENT, StageDifficulty::HELL).ticket, 20610040);
}

}  // namespace
}  // namespace StageUI
