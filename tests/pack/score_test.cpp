#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tools/pack/fault.h"
#include "tools/pack/sound/player.h"

TEST(Score, ReadsNotesChordsPhrasesAndTimes) {
    const Score score = ReadScore(R"(// a comment
tempo 120
loop 2
phrase turn c4 e4!:0.5
harp step=2 up=12
  turn*2 | - c4+g#4?
bass at=1
  a2>a1
)",
                                  "song.txt");
    EXPECT_EQ(score.tempo, 120);
    EXPECT_EQ(score.loopStart, 2);
    EXPECT_EQ(score.length, 9);
    ASSERT_EQ(score.parts.size(), 2u);
    const auto& notes = score.parts[0].notes;
    ASSERT_EQ(notes.size(), 6u);
    const struct {
        double start, length;
        float pitch, loudness;
    } expected[] = {{0, 2, 72, 1},        {2, 0.5, 76, 1.5f}, {2.5, 2, 72, 1},
                    {4.5, 0.5, 76, 1.5f}, {7, 2, 72, 0.55f},  {7, 2, 80, 0.55f}};
    for (size_t i = 0; i < notes.size(); ++i) {
        EXPECT_EQ(notes[i].start, expected[i].start) << i;
        EXPECT_EQ(notes[i].length, expected[i].length) << i;
        EXPECT_EQ(notes[i].from, expected[i].pitch) << i;
        EXPECT_EQ(notes[i].loudness, expected[i].loudness) << i;
    }
    EXPECT_EQ(score.parts[1].notes[0].start, 1);
    EXPECT_EQ(score.parts[1].notes[0].from - score.parts[1].notes[0].to, 12);
}

TEST(Score, FaultsNameFileLineAndReason) {
    const struct {
        const char* text;
        const char* fault;
    } cases[] = {
        {"harp\n  c4 h4", "song.txt:2: \"h4\" is no note"},
        {"tuba\n  c4", "song.txt:1: there is no instrument \"tuba\""},
        {"  c4", "song.txt:1: notes before any instrument"},
        {"harp\n  c4:0", "song.txt:2: a note needs a length"},
        {"harp loud=1\n  c4", "song.txt:1: an instrument has no \"loud\""},
        {"tempo 0\nharp\n  c4", "song.txt:1: the tempo"},
        {"phrase p c4 p\nharp\n  p", "song.txt:3: phrases that hold each other"},
        {"harp\n  c4*1000000000", "song.txt:2: the piece is too long"},
        {"loop 4\nharp\n  c4", "song.txt: the loop starts after the end"},
        {"harp", "song.txt: there is no note in it"},
    };
    for (const auto& [text, expected] : cases) {
        try {
            ReadScore(text, "song.txt");
            ADD_FAILURE() << text;
        } catch (const ContentFault& fault) {
            EXPECT_THAT(fault.what(), testing::StartsWith(expected));
        }
    }
}

TEST(Score, TheSameNotationGivesTheSameBytes) {
    const std::string song = "echo 0.3\nloop 0\nharp\n  c4 e4\nsnap\n  x x";
    EXPECT_EQ(PlaySound(song, "song.txt"), PlaySound(song, "song.txt"));
}
