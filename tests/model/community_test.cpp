// Rules of attendance, assignments and chat.
#include <gmock/gmock.h>

#include "core/texts/time_in_words.h"
#include "data/model/progress/assignments.h"
#include "data/model/progress/attendance.h"
#include "data/model/progress/chat_guard.h"
#include "data/tables/rows/quests.h"

// Days before the current one count as taken. The flag speaks for the current day only, so day 6
// stays unmarked even when it is true.
TEST(Community, CardsOfGiftsMarkWhatIsTakenAndWhatIsDue) {
    EXPECT_EQ(MarksOfDay(4, 5, false), (GiftMarks{.isTaken = true, .isHighlighted = false}));
    EXPECT_EQ(MarksOfDay(5, 5, false), (GiftMarks{.isTaken = false, .isHighlighted = true}));
    EXPECT_EQ(MarksOfDay(5, 5, true), (GiftMarks{.isTaken = true, .isHighlighted = true}));
    EXPECT_EQ(MarksOfDay(6, 5, true), GiftMarks());
    // 1000 seconds of 600 and of 1800.
    EXPECT_EQ(MarksOfStay(0, 0, 1000, 600), (GiftMarks{.isTaken = false, .isHighlighted = true}));
    // The second argument counts the gifts already taken: with one taken, gift 0 is no longer due
    // although the time has been reached.
    EXPECT_EQ(MarksOfStay(0, 1, 1000, 600), (GiftMarks{.isTaken = true, .isHighlighted = false}));
    EXPECT_EQ(MarksOfStay(1, 0, 1000, 1800), GiftMarks());
}

TEST(Community, ChaptersAndAssignmentsOpen) {
    using enum QuestData::QUEST_STATE;
    // A locked chapter closes an assignment in progress, but one already rewarded keeps its look.
    const struct {
        QuestData::QUEST_STATE state;
        bool isChapterLocked;
        AssignmentLook look;
    } looks[] = {{LOCK, false, AssignmentLook::Locked},      {PROCESSING, false, AssignmentLook::Open},
                 {PROCESSING, true, AssignmentLook::Locked}, {COMPLETE, false, AssignmentLook::Open},
                 {REWARD, true, AssignmentLook::Rewarded},   {REWARD, false, AssignmentLook::Rewarded}};
    for (const auto& [state, isChapterLocked, look] : looks)
        EXPECT_EQ(LookOfAssignment(state, isChapterLocked), look) << state << isChapterLocked;

    QuestData completion(0);
    JsonData::AssignmentConfigData chapter;
    // A zero among the groups before opens the chapter whatever the completion says. An empty list
    // keeps it locked, even with the completion in progress.
    const struct {
        std::vector<int> before;
        QuestData::QUEST_STATE completion;
        bool isLocked;
    } chapters[] = {
        {{5, 0}, LOCK, false}, {{5}, LOCK, true}, {{5}, PROCESSING, false}, {{}, PROCESSING, true}};
    for (const auto& [before, state, isLocked] : chapters) {
        completion.QuestState = state;
        chapter.nGroupRefer = before;
        EXPECT_EQ(IsLockedInMenu(chapter, &completion), isLocked) << testing::PrintToString(before);
    }
    // Without a completion record, a chapter that waits for group 5 stays locked.
    chapter.nGroupRefer = {5};
    EXPECT_TRUE(IsLockedInMenu(chapter, nullptr));
}

TEST(Community, TimeIsToldInItsLargestUnit) {
    const TimeWords words{.days = "{0} d", .hours = "{0} h", .minutes = "{0} min"};
    // Smaller units are cut off, not rounded: 5 h 40 min is told as 5 h. A negative span stops at
    // zero minutes.
    EXPECT_EQ(InWords(TimeSpan(2, 5, 0, 0), words), "2 d");
    EXPECT_EQ(InWords(TimeSpan(0, 5, 40, 0), words), "5 h");
    EXPECT_EQ(InWords(TimeSpan(0, 0, 40, 30), words), "40 min");
    EXPECT_EQ(InWords(TimeSpan(-20), words), "0 min") << "a mail that is about to go";
}

TEST(Community, NobodyFloodsTheChat) {
    using enum ChatGuard::Verdict;
    constexpr int PAUSE = 3, MOST = 3;
    ChatGuard guard;
    // Makes one step more than asked, so wait(PAUSE) passes 4 seconds and is clearly beyond the
    // pause, while wait(1) passes 2 and stays within it.
    auto wait = [&](int seconds) {
        for (int i = 0; i <= seconds; ++i) guard.Pass(1, PAUSE);
    };
    EXPECT_EQ(guard.Check("hi", MOST), Send);
    wait(1);
    EXPECT_EQ(guard.Check("hi", MOST), TooSoon);
    wait(PAUSE);
    EXPECT_EQ(guard.Check("hi", MOST), Send) << "what came too soon did not count";
    wait(PAUSE);
    // This would be the third "hi" in a row. The refusal starts no new pause, so "hello" goes out
    // at once and also breaks the row, letting "hi" through again.
    EXPECT_EQ(guard.Check("hi", MOST), Repeated);
    EXPECT_EQ(guard.Check("hello", MOST), Send);
    wait(PAUSE);
    EXPECT_EQ(guard.Check("hi", MOST), Send);
    // The last "hi" went out just now, so the pause has to be lifted here before the unlimited
    // messages can pass.
    guard.Pass(1, std::nullopt);
    for (int i = 0; i < 9; ++i) EXPECT_EQ(guard.Check("hi", std::nullopt), Send) << "without limits";
}
