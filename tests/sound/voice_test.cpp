#include "engine/sound/voice.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "engine/assets/bundle.h"
#include "engine/sound/output.h"
#include "tools/pack/sound/player.h"

namespace {

SoundRef Clip(const std::string& notation) {
    std::string error;
    SoundRef clip = SoundClip::Read(PlaySound(notation, "test"), "test", &error);
    EXPECT_TRUE(clip) << error;
    return clip;
}

float Loudest(const std::vector<float>& heard) {
    float loudest = 0;
    for (float sample : heard) loudest = std::max(loudest, std::abs(sample));
    return loudest;
}

// How often the left channel swings in a second: its pitch.
float Swings(const std::vector<float>& heard) {
    int swings = 0;
    for (size_t i = 2; i < heard.size(); i += 2) swings += heard[i - 2] < 0 && heard[i] >= 0;
    return float(swings) * 44100 / (float(heard.size()) / 2);
}

class Voices : public testing::Test {
protected:
    static void SetUpTestSuite() { SoundOutput::UseMemory(); }
    // One second of the concert pitch.
    SoundRef tone = Clip("tone volume=1\n  a4");
};

}  // namespace

TEST_F(Voices, PlayAClipToItsEnd) {
    Voice voice;
    voice.Play();
    EXPECT_FALSE(voice.IsPlaying()) << "without a clip";
    voice.SetClip(tone);
    EXPECT_FALSE(voice.IsPlaying());
    voice.Play();
    const std::vector<float> heard = SoundOutput::Advance(0.5f);
    EXPECT_GT(Loudest(heard), 0.1f);
    EXPECT_NEAR(Swings(heard), 440, 5);
    EXPECT_NEAR(voice.Position(), 0.5f, 0.03f);
    SoundOutput::Advance(1);
    EXPECT_FALSE(voice.IsPlaying());
    EXPECT_EQ(Loudest(SoundOutput::Advance(0.1f)), 0);
}

TEST_F(Voices, PitchAndVolume) {
    Voice voice;
    voice.SetClip(tone);
    voice.SetPitch(2);
    voice.Play();
    const std::vector<float> heard = SoundOutput::Advance(0.1f);
    EXPECT_NEAR(Swings(heard), 880, 10);
    voice.SetVolume(0.5f);
    SoundOutput::Advance(0.1f);
    EXPECT_NEAR(Loudest(SoundOutput::Advance(0.1f)) / Loudest(heard), 0.31f, 0.03f) << "half as loud";
    voice.SetVolume(0);
    SoundOutput::Advance(0.1f);
    EXPECT_LT(Loudest(SoundOutput::Advance(0.1f)), 0.001f);
    SoundOutput::Advance(0.3f);
    EXPECT_FALSE(voice.IsPlaying()) << "twice as fast, over in half the time";
}

// An introduction at 440, then a part at 880 that repeats: as an effect, and as music, which is decoded while
// it plays.
TEST_F(Voices, LoopsReturnToTheirStart) {
    for (const float part : {1, 5}) {
        Voice voice;
        voice.SetClip(Clip("tempo " + std::to_string(60 / part) + "\nloop 1\ntone volume=1\n  a4 a5"));
        EXPECT_EQ(voice.Clip()->IsMusic(), part == 5);
        voice.SetLoop(true);
        voice.Play();
        EXPECT_NEAR(Swings(SoundOutput::Advance(part * 0.9f)), 440, 10);
        for (int round = 0; round < 3; ++round) {
            SoundOutput::Advance(part * 0.4f);
            EXPECT_NEAR(Swings(SoundOutput::Advance(part * 0.6f)), 880, 25) << round;
            EXPECT_NEAR(voice.Position(), part * 1.9f, 0.05f) << round;
        }
        voice.SetLoop(false);
        EXPECT_TRUE(voice.IsPlaying());
        SoundOutput::Advance(part * 1.2f);  // music may have begun the next round
        EXPECT_FALSE(voice.IsPlaying());
        voice.Play();
        EXPECT_NEAR(Swings(SoundOutput::Advance(0.5f)), 440, 10) << "from the start again";
        voice.Stop();
        EXPECT_EQ(Loudest(SoundOutput::Advance(0.1f)), 0);
    }
}

TEST_F(Voices, SpectrumPeaksAtTheTone) {
    Voice voice;
    voice.SetClip(tone);
    EXPECT_THAT(voice.Spectrum(64, SpectrumWindow::Blackman), testing::Each(0));
    voice.Play();
    SoundOutput::Advance(0.3f);
    for (SpectrumWindow window :
         {SpectrumWindow::Rectangular, SpectrumWindow::Triangle, SpectrumWindow::Hamming,
          SpectrumWindow::Hanning, SpectrumWindow::Blackman, SpectrumWindow::BlackmanHarris}) {
        const std::vector<float> bands = voice.Spectrum(1024, window);
        ASSERT_EQ(bands.size(), 1024u);
        const auto peak = std::max_element(bands.begin(), bands.end()) - bands.begin();
        EXPECT_NEAR(float(peak) * 22050 / 1024, 440, 25);
    }
}

TEST_F(Voices, ASecondOfSoundIsSmall) {
    const std::filesystem::path sounds = BUILD_DIR "/content/server/Android/sound";
    for (const auto& file : std::filesystem::recursive_directory_iterator(sounds)) {
        if (!file.is_regular_file()) continue;
        const BundleRef bundle = Bundle::Open(file.path());
        ASSERT_TRUE(bundle);
        float seconds = 0;
        for (const std::string& name : bundle->Names(BundlePart::Sound))
            seconds += bundle->ReadSound(name)->Length();
        EXPECT_LT(float(file.file_size()) / seconds, 32 * 1024) << file.path();
    }
}

TEST_F(Voices, DamagedSoundsAreRefused) {
    const std::string good = PlaySound("tone\n  a4", "test");
    for (const std::string& bytes :
         {std::string(), std::string("RIFF"), std::string(4000, 'x'), good.substr(0, good.size() / 2)}) {
        std::string error;
        EXPECT_FALSE(SoundClip::Read(bytes, "bad", &error));
        EXPECT_NE(error, "");
    }
}
