#include "tools/pack/sound/score.h"

#include <cstdlib>
#include <map>
#include <sstream>
#include <utility>

#include "tools/pack/fault.h"

namespace {

constexpr double LONGEST = 4000;  // beats

[[noreturn]] void Refuse(const std::string& reason) {
    throw std::runtime_error(reason);
}

double Number(const std::string& text) {
    char* end = nullptr;
    const double number = std::strtod(text.c_str(), &end);
    if (text.empty() || *end) Refuse("\"" + text + "\" is no number");
    return number;
}

// "c4", "f#3", "bb5"; "x" is the usual pitch of a drum.
float Pitch(const std::string& text) {
    constexpr int STEPS[] = {9, 11, 0, 2, 4, 5, 7};  // a to g
    if (text == "x") return 45;
    if (text.size() < 2 || text[0] < 'a' || text[0] > 'g') Refuse("\"" + text + "\" is no note");
    size_t octave = 1;
    int step = STEPS[text[0] - 'a'];
    if (text[1] == '#') ++step, ++octave;
    if (text[1] == 'b') --step, ++octave;
    return float(12 * (Number(text.substr(octave)) + 1) + step);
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
        if (score_.loopStart >= score_.length)
            throw ContentFault(fileName, 0, "the loop starts after the end");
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
        auto value = [&] {
            return words.size() == 2 ? Number(words[1]) : (Refuse(name + " needs a number"), 0.0);
        };
        if (name == "tempo") {
            score_.tempo = value();
            if (score_.tempo < 10 || score_.tempo > 1000) Refuse("the tempo lies between 10 and 1000");
        } else if (name == "level") {
            score_.level = float(value());
            if (*score_.level < -40 || *score_.level > -10) Refuse("the level lies between -40 and -10");
        } else if (name == "echo") {
            score_.echo = float(value());
        } else if (name == "loop") {
            score_.loopStart = value();
        } else if (name == "phrase") {
            if (words.size() < 3) Refuse("a phrase has a name and notes");
            phrases_[words[1]] = {WordList(words.begin() + 2, words.end()), line_};
        } else {
            StartPart(words);
        }
    }

    // "harp volume=0.5 pan=-0.2 step=0.5 up=12"
    void StartPart(const WordList& words) {
        const Instrument* instrument = FindInstrument(words[0]);
        if (!instrument) Refuse("there is no instrument \"" + words[0] + "\"");
        ScorePart part{*instrument, 0.5f, 0, {}};
        float step = 1, at = 0;
        up_ = 0;
        const std::map<std::string, float*> settings = {{"volume", &part.volume},
                                                        {"pan", &part.pan},
                                                        {"step", &step},
                                                        {"up", &up_},
                                                        {"at", &at},
                                                        {"attack", &part.instrument.attack},
                                                        {"decay", &part.instrument.decay},
                                                        {"release", &part.instrument.release},
                                                        {"vibrato", &part.instrument.vibrato}};
        for (size_t i = 1; i < words.size(); ++i) {
            const size_t sign = words[i].find('=');
            if (sign == std::string::npos) Refuse("\"" + words[i] + "\" should be name=value");
            auto setting = settings.find(words[i].substr(0, sign));
            if (setting == settings.end())
                Refuse("an instrument has no \"" + words[i].substr(0, sign) + "\"");
            *setting->second = float(Number(words[i].substr(sign + 1)));
        }
        if (part.instrument.attack <= 0 || part.instrument.release <= 0)
            Refuse("attack and release lie above 0");
        step_ = step;
        time_ = at;
        score_.parts.push_back(std::move(part));
    }

    void ReadNotes(const WordList& words, int depth = 0) {
        if (words.empty()) return;
        if (score_.parts.empty()) Refuse("notes before any instrument");
        if (depth > 8) Refuse("phrases that hold each other");
        for (const std::string& word : words) {
            if (word == "|") continue;
            const size_t star = word.find('*');
            const std::string name = word.substr(0, star);
            const double times = star == std::string::npos ? 1 : Number(word.substr(star + 1));
            auto phrase = phrases_.find(name);
            for (int i = 0; i < times; ++i) {
                if (phrase != phrases_.end()) {
                    const int user = std::exchange(line_, phrase->second.line);
                    ReadNotes(phrase->second.words, depth + 1);
                    line_ = user;
                } else {
                    ReadNote(name);
                }
                if (time_ > LONGEST) Refuse("the piece is too long");
            }
        }
    }

    // "c4", "c4+e4:2" (a chord of two beats), "c4>g5" (a glide), "-" (a rest); "!" loud, "?" soft.
    void ReadNote(std::string word) {
        double length = step_;
        if (size_t colon = word.find(':'); colon != word.npos) {
            length = Number(word.substr(colon + 1));
            word.resize(colon);
        }
        float loudness = 1;
        if (word.ends_with('!')) loudness = 1.5f, word.pop_back();
        if (word.ends_with('?')) loudness = 0.55f, word.pop_back();
        if (!(length > 0)) Refuse("a note needs a length");
        std::istringstream chord(word == "-" ? "" : word);
        for (std::string note; std::getline(chord, note, '+');) {
            const size_t glide = note.find('>');
            const float from = Pitch(note.substr(0, glide)) + up_;
            const float to = glide == note.npos ? from : Pitch(note.substr(glide + 1)) + up_;
            score_.parts.back().notes.push_back({time_, length, from, to, loudness});
        }
        time_ += length;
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
