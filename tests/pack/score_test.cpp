/*
 * Follows short songs written as text through their stages. ReadScore turns notation into parts
 * and notes or throws a ContentFault, PlayScore renders a score to samples, and PlaySound goes
 * from text to the finished sound in one call. LoudnessMeter judges the samples, and a last test
 * checks the meter itself against a sine wave of known loudness.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "tools/pack/fault.h"
#include "tools/pack/sound/loudness.h"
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
    // The harp sets the length: turn takes 2 + 0.5 and is played twice, up to 5, the rest takes a
    // step of 2 up to 7, and the chord ends at 9. The bar line takes no time.
    EXPECT_EQ(score.length, 9);
    ASSERT_EQ(score.parts.size(), 2u);
    const auto& notes = score.parts[0].notes;
    ASSERT_EQ(notes.size(), 6u);
    // With up=12 the harp's c4 becomes 72. An exclamation mark gives loudness 1.5, and the
    // question mark after the chord gives 0.55 to both of its notes.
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
    // at=1 delays the whole bass part, and the slide falls one octave, 12 semitones.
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
        {"phrase p c4 p\nharp\n  p", "song.txt:1: phrases that hold each other"},
        {"harp\n  c4\nphrase p c4 h4\nharp\n  p", "song.txt:3: \"h4\" is no note"},
        {"harp\n  c4*1000000000", "song.txt:2: the piece is too long"},
        {"harp at=-1\n  c4", "song.txt:1: at lies between 0 and 4000"},
        {"tempo 10\nharp\n  c4:4000", "song.txt: it lasts longer than 20 minutes"},
        {"loop 4\nharp\n  c4", "song.txt: the loop starts after the end"},
        {"harp", "song.txt: there is no note in it"},
    };
    for (const auto& [text, expected] : cases) {
        try {
            ReadScore(text, "song.txt");
            // Reached only if ReadScore accepted the text; an exception of another type leaves the
            // loop and fails the test.
            ADD_FAILURE() << text;
        } catch (const ContentFault& fault) {
            EXPECT_THAT(fault.what(), testing::StartsWith(expected));
        }
    }
}

TEST(Score, EveryInstrumentSoundsFromLowToHighAndFallsSilent) {
    // The names are std::string so that the song can be joined with +, which two plain literals do
    // not allow.
    for (const std::string name : {"harp", "box", "bell", "marimba", "flute", "strings", "horn", "bass",
                                   "tone", "wood", "paper", "wind", "kick", "drum", "snap", "shaker"})
        for (const char* note : {"c2", "c4", "c8"}) {
            const PlayedScore played = PlayScore(ReadScore(name + "\n  " + note + ":0.1", "song.txt"));
            EXPECT_NEAR(LoudnessMeter(played.samples).Loudest(0.1f), -17, 1) << name << note;
            // Samples hold two interleaved channels, so the bound is six seconds for a note of
            // length 0.1.
            EXPECT_LT(played.samples.size(), 2 * 6 * SOUND_RATE) << name << note;
        }
}

TEST(Score, TheSameNotationGivesTheSameBytes) {
    const std::string song = "echo 0.3\nloop 0\nharp\n  c4 e4\nsnap\n  x x";
    EXPECT_EQ(PlaySound(song, "song.txt"), PlaySound(song, "song.txt"));
}

TEST(Score, IsAsLoudAsItsLevelSays) {
    const struct {
        const char* text;
        float expected;  // LUFS
    } cases[] = {
        {"bell\n  a5", -17},
        {"horn volume=0.01\n  c3+e3+g3:4", -17},
        {"level -23\nmarimba\n  c6:0.05", -23},
        {"loop 0\nbell volume=9\n  a5 c4 - -", -22},
        {"loop 0\nstrings\n  c3+e3+g3:4", -22},
    };
    for (const auto& [text, expected] : cases) {
        const PlayedScore played = PlayScore(ReadScore(text, "song.txt"));
        const LoudnessMeter meter(played.samples);
        // Without a loop the loudest stretch must reach the level, by default -17; a looped piece
        // is judged by its mean, by default -22. The volume of a lone instrument therefore does
        // not change the result.
        EXPECT_NEAR(played.loopStart < 0 ? meter.Loudest(0.1f) : meter.Mean(), expected, 0.2f) << text;
    }
    // A blow with hardly any body to it leaves room for others that land with it.
    const std::vector<float> blow = PlayScore(ReadScore("snap decay=0.001\n  x!:0.01", "song.txt")).samples;
    // The projection compares magnitudes but max_element still yields the signed sample, hence the
    // second abs.
    EXPECT_LT(std::abs(*std::ranges::max_element(blow, {}, [](float s) { return std::abs(s); })), 0.36f);
}

TEST(Loudness, FollowsTheStandard) {
    // The standard's own measure: 997 Hz at full scale on one side is -3.01.
    std::vector<float> samples(2 * 2 * SOUND_RATE);
    // Steps over the right channel, which stays silent; i / 2 is the index in time.
    for (size_t i = 0; i < samples.size(); i += 2)
        samples[i] = static_cast<float>(std::sin(2 * M_PI * 997 * static_cast<double>(i / 2) / SOUND_RATE));
    EXPECT_NEAR(LoudnessMeter(samples).Mean(), -3.01f, 0.05f);
}
