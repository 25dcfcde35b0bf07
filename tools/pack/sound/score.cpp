/*
 * Turns a text in notation into a Score whose times are all in beats. Reader goes line by line: a
 * line that starts with a space or tab holds notes for the part begun last, any other a setting, a
 * phrase or the start of a part. Phrases are kept as words and read as notes where they are used.
 * Faults in a line are thrown as a plain runtime_error, to which Read adds file and line. Limits
 * that need the whole text are checked at the end.
 */
#include "tools/pack/sound/score.h"

#include <cmath>
#include <cstdlib>
#include <map>
#include <sstream>
#include <utility>

#include "engine/text/format.h"
#include "tools/pack/fault.h"

namespace {

constexpr double LONGEST = 4000, SHORTEST = 0.001;  // beats
constexpr double LONGEST_TIME = 1200;               // seconds

[[noreturn]] void Refuse(const std::string& reason) {
    throw std::runtime_error(reason);
}

double Number(const std::string& text) {
    char* end = nullptr;
    const double number = std::strtod(text.c_str(), &end);
    // strtod stops at the first character it cannot use, so "3x" is refused; a number too large
    // for a double becomes infinite and is refused too.
    if (text.empty() || *end || !std::isfinite(number)) Refuse("\"" + text + "\" is no number");
    return number;
}

double Between(double least, double most, const std::string& name, const std::string& text) {
    const double number = Number(text);
    if (number < least || number > most) Refuse(Format("{0} lies between {1} and {2}", name, least, most));
    return number;
}

// A setting of an instrument, and what it may be.
struct Setting {
    float* value;
    double least, most;
};

// "c4", "f#3", "bb5"; "x" is the usual pitch of a drum.
float Pitch(const std::string& text) {
    // An octave starts at c, so a and b are its highest steps.
    constexpr int STEPS[] = {9, 11, 0, 2, 4, 5, 7};  // a to g
    if (text == "x") return 45;
    if (text.size() < 2 || text[0] < 'a' || text[0] > 'g') Refuse("\"" + text + "\" is no note");
    size_t octave = 1;
    int step = STEPS[text[0] - 'a'];
    if (text[1] == '#') ++step, ++octave;
    if (text[1] == 'b') --step, ++octave;
    const double number = Number(text.substr(octave));
    if (number < 0 || number > 9) Refuse("\"" + text + "\" is no note");
    // c4 is 12 * 5 + 0 = 60 and bb5 is 12 * 6 + 10 = 82; a4 is 69, which Hertz in note.cpp turns
    // into 440.
    return float(12 * (number + 1) + step);
}

class Reader {
public:
    Score Read(const std::string& text, const std::string& fileName) {
        std::istringstream lines(text);
        int number = 0;
        for (std::string line; std::getline(lines, line);) {
            line_ = ++number;
            try {
                line.resize(std::min(line.find("//"), line.size()));
                const bool isNotes = !line.empty() && (line[0] == ' ' || line[0] == '\t');
                std::istringstream words(line);
                if (isNotes)
                    ReadNotes(Words(words));
                else
                    ReadSetting(Words(words));
            } catch (const std::runtime_error& fault) {
                throw ContentFault(fileName, line_, fault.what());
            }
        }
        if (score_.length <= 0) throw ContentFault(fileName, 0, "there is no note in it");
        // The tempo holds for the whole piece and may stand on any line, so the time is known only
        // now: 600 beats at 120 last 300 seconds.
        if (score_.length * 60 / score_.tempo > LONGEST_TIME)
            throw ContentFault(fileName, 0, "it lasts longer than 20 minutes");
        if (score_.loopStart >= score_.length)
            throw ContentFault(fileName, 0, "the loop starts after the end");
        // This empties the score, so a Reader serves one text only.
        return std::move(score_);
    }

private:
    using WordList = std::vector<std::string>;

    static WordList Words(std::istream& from) {
        WordList words;
        for (std::string word; from >> word;) words.push_back(word);
        return words;
    }

    void ReadSetting(const WordList& words) {
        if (words.empty()) return;
        const std::string& name = words[0];
        auto value = [&](double least, double most) {
            if (words.size() != 2) Refuse(name + " needs a number");
            return Between(least, most, "the " + name, words[1]);
        };
        if (name == "tempo") {
            score_.tempo = value(10, 1000);
        } else if (name == "level") {
            score_.level = float(value(-40, -10));
        } else if (name == "echo") {
            score_.echo = float(value(0, 1));
        } else if (name == "loop") {
            score_.loopStart = value(0, LONGEST);
        } else if (name == "phrase") {
            if (words.size() < 3) Refuse("a phrase has a name and notes");
            // The words are not looked at yet: a phrase may name one that comes later, and a fault
            // in it shows only when a line of notes uses it.
            phrases_[words[1]] = {WordList(words.begin() + 2, words.end()), line_};
        } else {
            StartPart(words);
        }
    }

    // "harp volume=0.5 pan=-0.2 step=0.5 up=12"
    void StartPart(const WordList& words) {
        const Instrument* instrument = FindInstrument(words[0]);
        if (!instrument) Refuse("there is no instrument \"" + words[0] + "\"");
        // The part gets its own copy of the instrument, so a setting such as decay=2 changes no
        // other part.
        ScorePart part{*instrument, 0.5f, 0, {}};
        float step = 1, at = 0;
        up_ = 0;
        // PlayNote divides by attack and release, so these stay above 0; decay may be 0, which
        // makes the note hold.
        constexpr double LEAST_RING = 0.0001, LONGEST_RING = 60;  // seconds
        // The pointers lead into part and the locals, so part may move into the score only after
        // the last setting is read.
        const std::map<std::string, Setting> settings = {
            {"volume", {&part.volume, 0, 100}},
            {"pan", {&part.pan, -1, 1}},
            {"step", {&step, 0, LONGEST}},
            {"up", {&up_, -120, 120}},
            {"at", {&at, 0, LONGEST}},
            {"attack", {&part.instrument.attack, LEAST_RING, LONGEST_RING}},
            {"decay", {&part.instrument.decay, 0, LONGEST_RING}},
            {"release", {&part.instrument.release, LEAST_RING, LONGEST_RING}},
            {"vibrato", {&part.instrument.vibrato, 0, 120}}};
        for (size_t i = 1; i < words.size(); ++i) {
            const size_t sign = words[i].find('=');
            if (sign == std::string::npos) Refuse("\"" + words[i] + "\" should be name=value");
            auto setting = settings.find(words[i].substr(0, sign));
            if (setting == settings.end())
                Refuse("an instrument has no \"" + words[i].substr(0, sign) + "\"");
            const auto& [value, least, most] = setting->second;
            *value = float(Between(least, most, setting->first, words[i].substr(sign + 1)));
        }
        step_ = step;
        // Every part has its own clock, so parts can sound together: with at=4 and step=0.5 the
        // notes start at beats 4, 4.5, 5 and so on.
        time_ = at;
        score_.parts.push_back(std::move(part));
    }

    void ReadNotes(const WordList& words, int depth = 0) {
        if (words.empty()) return;
        if (score_.parts.empty()) Refuse("notes before any instrument");
        // A phrase that names itself would never end; eight inside each other are still allowed.
        if (depth > 8) Refuse("phrases that hold each other");
        for (const std::string& word : words) {
            if (word == "|") continue;
            const size_t star = word.find('*');
            const std::string name = word.substr(0, star);
            const double times = star == std::string::npos ? 1 : Number(word.substr(star + 1));
            auto phrase = phrases_.find(name);
            // c4*3 plays three times, c4*2.5 also three times, and c4*0 not at all.
            for (int i = 0; i < times; ++i) {
                if (phrase != phrases_.end()) {
                    // A fault inside a phrase is reported at the phrase's own line. When one is
                    // thrown, line_ is not set back, and Read relies on that.
                    const int user = std::exchange(line_, phrase->second.line);
                    ReadNotes(phrase->second.words, depth + 1);
                    line_ = user;
                } else {
                    ReadNote(name);
                }
                // Checked in each round, so c4*1000000 in steps of one beat stops just past 4000
                // beats instead of adding all its notes first.
                if (time_ > LONGEST) Refuse("the piece is too long");
            }
        }
    }

    // "c4", "c4+e4:2" (a chord of two beats), "c4>g5" (a glide), "-" (a rest); "!" loud, "?" soft.
    void ReadNote(std::string word) {
        double length = step_;
        // The length is cut off first, so a mark stands before it: "c4!:2".
        if (size_t colon = word.find(':'); colon != word.npos) {
            length = Number(word.substr(colon + 1));
            word.resize(colon);
        }
        float loudness = 1;
        if (word.ends_with('!')) loudness = 1.5f, word.pop_back();
        if (word.ends_with('?')) loudness = 0.55f, word.pop_back();
        // Also catches notes without a length of their own in a part with step=0. PlayNote divides
        // by the length.
        if (length < SHORTEST) Refuse("a note needs a length");
        // A rest is a chord without notes: nothing is added, but the time moves on.
        std::istringstream chord(word == "-" ? "" : word);
        for (std::string note; std::getline(chord, note, '+');) {
            const size_t glide = note.find('>');
            // Both ends of a glide are shifted: with up=12, "c4>g5" goes from 72 to 91.
            const float from = Pitch(note.substr(0, glide)) + up_;
            const float to = glide == note.npos ? from : Pitch(note.substr(glide + 1)) + up_;
            score_.parts.back().notes.push_back({time_, length, from, to, loudness});
        }
        time_ += length;
        // The part that ends last sets the length, and rests at its end count.
        score_.length = std::max(score_.length, time_);
    }

    Score score_;
    struct Phrase {
        WordList words;
        int line;
    };
    std::map<std::string, Phrase> phrases_;
    int line_ = 0;  // that is read: inside a phrase its own
    double time_ = 0;
    double step_ = 1;
    float up_ = 0;
};

}  // namespace

Score ReadScore(const std::string& text, const std::string& fileName) {
    return Reader().Read(text, fileName);
}
