// How the game sounds, measured in what it plays during a whole tour, and in all its sounds:
//
//     bench-sound           prints both, and ends with 1 when a limit is missed
//     bench-sound files     the sounds alone, in a moment
//     bench-sound battles   with this stop of the tour (./play --help) in the place of all
//
// Nothing is drawn, and played time passes as fast as the machine manages.
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <deque>
#include <filesystem>
#include <map>
#include <optional>

#include "app/tour/player.h"
#include "app/tour/tour.h"
#include "core/sound/sound_manager.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/log.h"
#include "engine/sound/output.h"
#include "engine/sound/voice.h"
#include "sandbox/sandbox.h"
#include "tests/support/sandbox/noon.h"
#include "tests/support/test_folder.h"
#include "tools/pack/sound/loudness.h"
#include "tools/pack/sound/player.h"

namespace {

// Plays a tour of the game into memory, then examines the sound files and the elements' effects,
// and holds what it hears against the limits below. During the tour a recorder listens to voices
// as they begin and are cut, and after each frame takes the sound that was mixed; the music that
// began last tells the place. Files are decoded whole and go through the same meter. A printed
// limit passes through one function that remembers a miss, which main turns into the exit code.
constexpr float HIGHEST_PEAK = -1;  // dBFS
constexpr float LOUDEST = -11;      // LUFS, in 0.4 s
constexpr float LEVEL_MISSED = 1;   // LU beside the table below
constexpr double LEAST_APART = 0.3;
constexpr double LARGEST = 4.1;    // MB of the download
constexpr float FADED = 0.25f;     // seconds at the end of a sound that nobody misses
constexpr double TOGETHER = 0.09;  // seconds within which the ear takes two sounds for one

// LUFS of the loudest tenth of a second; of music on the whole. Whatever is not named here is a blow.
constexpr float MUSIC = -22, BLOW = -17;
constexpr struct {
    float level;
    std::string_view sounds;
} LEVELS[] = {{-26, "se_step"},
              {-24, "se_close"},
              {-23, "se_popup se_click"},
              {-22, "se_coin"},
              {-18.5, "se_error se_turn se_cast se_throw se_heal se_shield se_weaken"},
              {-18.5, "se_chime se_swell se_fizzle se_wicker"},
              {-18, "sd_BattleLose"},
              {-16, "se_capture"},
              {-15, "se_reward se_levelup"},
              {-14, "sd_BattleWin"}};

// Where one is while a piece of music plays, by how its name begins: the first that fits.
constexpr struct {
    std::string_view music;
    const char* place;
} PLACES[] = {{"bgm_lobby", "town"},
              {"Battle_", "fight"},
              {"bgm_title", "start"},
              {"bgm_tutorial", "start"},
              {"", "field"}};

constexpr const char* ELEMENTS[] = {"Fire", "Water", "Wind", "Earth", "Light", "Dark"};

bool isFit = true;

// Does more than give the text: a miss stays in isFit, which nothing sets back to true.
const char* Mark(bool isMissed) {
    isFit &= !isMissed;
    return isMissed ? "  !" : "";
}

// Jingles go on as softly as music does, but are none.
bool IsPiece(const SoundClip& clip) {
    return !clip.Name().starts_with("se_") && !clip.Name().starts_with("sd_");
}

float LevelOf(const SoundClip& clip) {
    if (IsPiece(clip)) return MUSIC;
    // Looks for the name inside the row's text, so a part of a listed name fits too, and the first
    // row wins: "se_click" lies in "se_popup se_click" and gets -23.
    for (const auto& [level, sounds] : LEVELS)
        if (sounds.find(clip.Name()) != sounds.npos) return level;
    return BLOW;
}

const char* PlaceOf(const SoundClip& music) {
    // The last row has an empty name, which every name begins with, so a row is found for any
    // music. It has to stay last, or it would hide those after it.
    return std::ranges::find_if(PLACES, [&](const auto& row) { return music.Name().starts_with(row.music); })
        ->place;
}

// Takes power, so a peak has to be squared first: 0.5 gives 0.25 and about -6 dB. Silence ends at
// -120 instead of minus infinity.
double Decibels(double power) {
    return 10 * std::log10(std::max(power, 1e-12));
}

// Some sound in stereo pairs, all that is to be known of it.
class Heard {
public:
    LoudnessMeter loudness;
    double peak = 0, seconds = 0;

    // Takes left and right in turn, in pieces of any length: what does not fill a spectrum of
    // 2,048 pairs waits in both_ for the next call.
    void Add(std::span<const float> pairs) {
        loudness.Add(pairs);
        seconds += double(pairs.size()) / 2 / SOUND_RATE;
        for (size_t i = 0; i + 1 < pairs.size(); i += 2) {
            peak = std::max({peak, std::abs(double(pairs[i])), std::abs(double(pairs[i + 1]))});
            both_.push_back((pairs[i] + pairs[i + 1]) / 2);
            if (both_.size() == 2 * BANDS) CountBands();
        }
    }
    // How much of its power lies between two pitches.
    double Share(double from, double to) const {
        double within = 0, all = 1e-20;
        for (size_t i = 0; i < BANDS; ++i) {
            const double pitch = double(i) * SOUND_RATE / 2 / BANDS;
            all += power_[i];
            // The upper end is left out, so ranges side by side never count a band twice.
            if (pitch >= from && pitch < to) within += power_[i];
        }
        return within / all;
    }
    // Counts the rest that is shorter than a spectrum. Without it a sound of fewer than 2,048
    // pairs would have no bands at all.
    void End() {
        if (!both_.empty()) CountBands();
    }

private:
    static constexpr size_t BANDS = 1024;

    void CountBands() {
        const std::vector<float> bands = SpectrumOf(both_, BANDS, SpectrumWindow::Hanning);
        for (size_t i = 0; i < BANDS; ++i) power_[i] += double(bands[i]) * bands[i];
        both_.clear();
    }

    std::vector<float> both_;  // sides together, until there are enough for a spectrum
    std::array<double, BANDS> power_{};
};

// From 0, the same sound, to 1, nothing in common: the power that lies in other thirds of an octave.
double Distance(const Heard& a, const Heard& b) {
    // Compares shares, not levels, so how loud the two are makes no difference. The steps are 50
    // to 63 Hz, 63 to 79 and so on; halving makes it 1 when all of one sound lies in one step and
    // all of the other in another.
    double apart = 0;
    for (double pitch = 50; pitch < 16000; pitch *= std::exp2(1 / 3.0)) {
        const double next = pitch * std::exp2(1 / 3.0);
        apart += std::abs(a.Share(pitch, next) - b.Share(pitch, next)) / 2;
    }
    return apart;
}

Heard Listen(const SoundClip& clip) {
    Heard heard;
    const std::unique_ptr<SoundFile> file = clip.Decode();
    std::vector<int16_t> samples(size_t(file->Frames()) * file->Channels());
    file->Read(0, samples);
    std::vector<float> pairs;
    // A mono sample runs through sides 1 and 2 and goes in twice, a stereo sample through side 2
    // and goes in once, so both end up as pairs. Dividing by 32768 brings them to -1 to 1.
    for (size_t i = 0; i < samples.size(); ++i)
        for (int side = file->Channels(); side <= 2; ++side) pairs.push_back(samples[i] / 32768.0f);
    heard.Add(pairs);
    heard.End();
    return heard;
}

// ---- The tour --------------------------------------------------------------------------------------

class Recorder {
public:
    // The listener is shared by all voices and holds this object, so there can be one recorder at
    // a time, and the destructor has to take it out again.
    Recorder() {
        Voice::listener.begun = [this](const SoundClip& clip) { Begin(clip); };
        // A sound that ends within its last 0.25 s, or after FANFARE, is not counted as cut: with
        // a FANFARE of 2 s or more, a sound of 2 s may end at 1.8 s but not at 1 s.
        Voice::listener.cut = [this](const SoundClip& clip, float after) {
            if (!IsPiece(clip) && after < std::min(clip.Length() - FADED, SoundManager::FANFARE))
                sounds_[clip.Name()].cuts.push_back(after);
        };
    }
    ~Recorder() { Voice::listener = {}; }

    void Frame() {
        const std::vector<float> pairs = SoundOutput::Advance(Player::STEP);
        // Sets the peak to 0 so that Add finds that of this frame alone; the last line puts the
        // highest back. With 0.5 before and 0.9 now, 0.9 is remembered, as -0.9 dBFS lies above
        // -1, and stays the highest.
        const double before = std::exchange(all_.peak, 0);
        all_.Add(pairs);
        places_[place_].Add(pairs);
        if (Decibels(all_.peak * all_.peak) > HIGHEST_PEAK) Remember(all_.peak);
        all_.peak = std::max(all_.peak, before);
    }

    void Print() {
        std::printf("%.1f minutes played\n", all_.seconds / 60);
        const double peak = Decibels(all_.peak * all_.peak);
        const double loudest = all_.loudness.Loudest(0.4f);
        std::printf("%-32s %6.1f dBFS  (at most %.0f)%s\n", "highest peak", peak, HIGHEST_PEAK,
                    Mark(peak > HIGHEST_PEAK));
        std::printf("%-32s %6.1f LUFS  (at most %.0f)%s\n", "loudest 0.4 s", loudest, LOUDEST,
                    Mark(loudest > LOUDEST));
        for (const auto& [what, names] : {std::pair{"jingles cut", std::array{"sd_", "sd_"}},
                                          {"rewards cut", {"se_reward", "se_levelup"}}})
            PrintCuts(what, names);
        std::printf("%-32s %6d of %d\n", "sounds twice within 90 ms", doubled_, begun_);
        for (auto& [place, heard] : places_)
            std::printf("%-32s %6.2f %%  %5.1f LUFS on average, %.1f minutes\n",
                        ("3 to 8 kHz, " + std::string(place)).c_str(), 100 * heard.Share(3000, 8000),
                        heard.loudness.Mean(), heard.seconds / 60);
        // Loudest first, and of equals the earlier. This loses the order of time, on which
        // Remember relies, so printing comes after the last frame.
        std::ranges::stable_sort(moments_, std::greater(), &Moment::peak);
        for (size_t i = 0; i < std::min<size_t>(moments_.size(), 5); ++i)
            std::printf("  %+5.1f dBFS after %4.0f s in the %s:%s\n",
                        Decibels(moments_[i].peak * moments_[i].peak), moments_[i].at, moments_[i].place,
                        moments_[i].sounds.c_str());
    }
    void PrintSounds() const {
        std::printf("\n%-16s %6s %6s\n", "sound", "played", "cut");
        for (const auto& [name, sound] : sounds_)
            std::printf("%-16s %6d %6zu\n", name.c_str(), sound.begun, sound.cuts.size());
    }

private:
    struct Sound {
        int begun = 0;
        std::vector<float> cuts;  // after so many seconds
        double last = -1;
    };
    struct Moment {
        double peak, at;
        const char* place;
        std::string sounds;  // that have just begun
    };

    void Begin(const SoundClip& clip) {
        // Played time, which moves on only with Frame: sounds begun between two frames share one
        // time.
        const double now = all_.seconds;
        if (IsPiece(clip)) {
            place_ = PlaceOf(clip);
            return;
        }
        Sound& sound = sounds_[clip.Name()];
        ++sound.begun;
        ++begun_;
        // Measured from the last time it began, counted or not: 3.00, 3.05 and 3.10 s make two
        // doubles.
        doubled_ += sound.last >= 0 && now - sound.last < TOGETHER;
        sound.last = now;
        fresh_.push_back({now, clip.Name()});
    }
    // One for each second.
    void Remember(double peak) {
        while (!fresh_.empty() && fresh_.front().first < all_.seconds - 0.4) fresh_.pop_front();
        std::string sounds;
        for (const auto& [at, name] : fresh_) sounds += " " + name;
        // Within a second of the last moment, a louder peak replaces it but keeps its time, so the
        // second is not stretched: peaks at 10.0, 10.4 and 11.1 s leave two moments, at 10.0 and
        // 11.1.
        if (!moments_.empty() && all_.seconds - moments_.back().at < 1) {
            if (peak > moments_.back().peak) moments_.back() = {peak, moments_.back().at, place_, sounds};
        } else
            moments_.push_back({peak, all_.seconds, place_, sounds});
    }
    void PrintCuts(const char* what, const std::array<const char*, 2>& names) const {
        int begun = 0, cut = 0;
        float earliest = 1000;
        for (const auto& [name, sound] : sounds_) {
            if (std::ranges::none_of(names, [&](const char* each) { return name.starts_with(each); }))
                continue;
            begun += sound.begun;
            cut += int(sound.cuts.size());
            for (const float after : sound.cuts) earliest = std::min(earliest, after);
        }
        std::printf("%-32s %6d of %d", what, cut, begun);
        if (cut) std::printf(", the first after %.2f s", earliest);
        std::printf("%s\n", Mark(cut > 0));
    }

    Heard all_;
    // The keys point at the literals in PLACES or at "start" below, which live as long as the
    // program.
    std::map<std::string_view, Heard> places_;
    const char* place_ = "start";
    std::map<std::string, Sound> sounds_;
    std::deque<std::pair<double, std::string>> fresh_;
    std::vector<Moment> moments_;  // that are too loud
    int begun_ = 0, doubled_ = 0;
};

void MeasureTour(const std::string& stop) {
    // Made first and so destroyed last: the sandbox keeps its accounts in here.
    const TestFolder folder;
    Sandbox sandbox({.content = BUILD_DIR "/content/server", .accounts = folder.path / "accounts"});
    StartAtNoon(sandbox);
    BuildSettings::Get() = sandbox.Settings();
    // Has to follow the line above, which replaces the settings as a whole.
    BuildSettings::Get().packagedAssets = BUILD_DIR "/content/packaged";
    sandbox.Rooms().Invite(3);
    sandbox.Game().Settle(SOURCE_DIR "/sandbox/players/veteran.json");
    Recorder recorder;
    Tour::Take(folder.path / "device", {.player = stop.empty() ? "" : "veteran",
                                        .only = stop,
                                        .film = {},
                                        .isSeen = false,
                                        .eachFrame = [&] { recorder.Frame(); }});
    sandbox.Stop();
    recorder.Print();
    recorder.PrintSounds();
}

// ---- The sounds ------------------------------------------------------------------------------------

void MeasureFiles() {
    // Sorted by name; a name found in several bundles is measured once, as the last one read.
    std::map<std::string, SoundRef> clips;
    double megabytes = 0;
    for (const auto& file :
         std::filesystem::recursive_directory_iterator(BUILD_DIR "/content/server/Android/sound")) {
        const BundleRef bundle = file.is_regular_file() ? Bundle::Open(file.path()) : nullptr;
        if (!bundle) continue;
        megabytes += double(file.file_size()) / 1e6;
        for (const std::string& name : bundle->Names(BundlePart::Sound))
            clips[name] = bundle->ReadSound(name);
    }
    std::printf("\n%-18s %7s %6s %6s %8s %9s\n", "file", "seconds", "LUFS", "page", "peak", "< 500 Hz");
    for (const auto& [name, clip] : clips) {
        const Heard heard = Listen(*clip);
        const float level = IsPiece(*clip) ? heard.loudness.Mean() : heard.loudness.Loudest(0.1f);
        const float wanted = LevelOf(*clip);
        // Too quiet is a miss like too loud: with -23 wanted, -21.9 and -24.1 are marked, -22.5 is
        // not.
        std::printf("%-18s %7.2f %6.1f %6.1f %8.1f %7.0f %%%s\n", name.c_str(), heard.seconds, level, wanted,
                    Decibels(heard.peak * heard.peak), 100 * heard.Share(0, 500),
                    Mark(std::abs(level - wanted) > LEVEL_MISSED));
    }
    std::printf("%-32s %6.2f MB  (at most %.1f)%s\n", "all sounds", megabytes, LARGEST,
                Mark(megabytes > LARGEST));
}

void MeasureElements() {
    LoadedBundles::AddFolder(BUILD_DIR "/content/server/Android");
    std::vector<Heard> sounds;
    std::printf("\n%-8s", "apart");
    for (const char* element : ELEMENTS) {
        const TemplateRef effect = LoadedBundles::FindTemplate(std::string("fx_") + element);
        const std::string* name = effect ? effect->Root().Attribute("audioClip") : nullptr;
        const SoundRef clip = name ? LoadedBundles::FindSound(*name) : nullptr;
        // A missing effect, attribute or sound ends the program through main's handler, before
        // anything is compared.
        if (!clip) throw std::runtime_error(std::string(element) + " is silent");
        sounds.push_back(Listen(*clip));
        std::printf("%7s", element);
    }
    for (size_t i = 0; i < sounds.size(); ++i) {
        std::printf("\n%-8s", ELEMENTS[i]);
        bool isAlike = false;
        // Only the elements before this one, so each pair is compared once and the first row stays
        // empty. The mark stands at the row of the later of two that are alike.
        for (size_t j = 0; j < i; ++j) {
            const double distance = Distance(sounds[i], sounds[j]);
            isAlike |= distance < LEAST_APART;
            std::printf("%7.2f", distance);
        }
        std::printf("%s", Mark(isAlike));
    }
    std::printf("\n");
}

}  // namespace

int main(int count, char** arguments) try {
    const std::string stop = count > 1 ? arguments[1] : "";
    Log::SetLowest(LogLevel::Error);
    // Before the tour, as the recorder fetches the mixed sound from memory frame by frame.
    SoundOutput::UseMemory();
    if (stop != "files") MeasureTour(stop);
    MeasureFiles();
    MeasureElements();
    if (!isFit) std::printf("! misses a limit\n");
    return isFit ? 0 : 1;
} catch (const std::exception& fault) {
    std::fprintf(stderr, "bench-sound: %s\n", fault.what());
    return 1;
}
