/*
 * Chooses between the two written forms of a Korean particle by how the word before it ends.
 * ChooseParticles compares each place in the letters with the table of written pairs and asks
 * EndingOf about the last letter of the word. The letters are changed in place: the fitting form
 * overwrites the start of the pair, and what is left of it is erased.
 */
#include "engine/toolkit/text/korean.h"

#include <algorithm>
#include <optional>
#include <string_view>

namespace {

struct Particle {
    std::u32string_view written, afterConsonant, afterVowel;
    // After a final L this particle takes its vowel form: a word ending in 울 gets 로, not 으로.
    bool countsLAsVowel = false;
};
constexpr Particle PARTICLES[] = {
    {U"이(가)", U"이", U"가"},         {U"이/가", U"이", U"가"},  {U"을(를)", U"을", U"를"},
    {U"을/를", U"을", U"를"},          {U"은(는)", U"은", U"는"}, {U"은/는", U"은", U"는"},
    {U"(으)로", U"으로", U"로", true},
};

enum class Ending { Vowel, L, Consonant };

// How a word with this last letter ends when it is spoken. None for what is neither Korean nor a digit.
std::optional<Ending> EndingOf(char32_t letter) {
    using enum Ending;
    constexpr Ending DIGITS[] = {Consonant, L, Vowel, Consonant, Vowel, Vowel, Consonant, L, L, Vowel};
    constexpr char32_t FIRST = U'가', LAST = U'힣', FINALS = 28, FINAL_L = 8;
    if (letter >= U'0' && letter <= U'9') return DIGITS[letter - U'0'];
    if (letter < FIRST || letter > LAST) return std::nullopt;
    // Each run of 28 syllables starts with one that has no final: 곰 is 240 after 가, remainder 16,
    // a consonant; 대 is 1792 after it, remainder 0, a vowel.
    const char32_t final = (letter - FIRST) % FINALS;
    return final == 0 ? Vowel : final == FINAL_L ? L : Consonant;
}

bool StandsAt(const std::vector<Letter>& letters, size_t at, std::u32string_view written) {
    return at + written.size() <= letters.size() &&
           std::equal(written.begin(), written.end(), letters.begin() + static_cast<ptrdiff_t>(at),
                      [](char32_t character, const Letter& letter) { return character == letter.character; });
}

}  // namespace

void ChooseParticles(std::vector<Letter>& letters) {
    for (size_t at = 1; at < letters.size(); ++at)
        for (const Particle& particle : PARTICLES) {
            if (!StandsAt(letters, at, particle.written)) continue;
            // A particle belongs to its word, also where a blank stands between them.
            const size_t word = letters[at - 1].character == U' ' && at > 1 ? at - 2 : at - 1;
            const std::optional<Ending> ending = EndingOf(letters[word].character);
            // After a Latin letter, for instance, both forms stay as written.
            if (!ending) break;
            const bool isVowel =
                *ending == Ending::Vowel || (*ending == Ending::L && particle.countsLAsVowel);
            const std::u32string_view fitting = isVowel ? particle.afterVowel : particle.afterConsonant;
            for (size_t i = 0; i < fitting.size(); ++i) letters[at + i].character = fitting[i];
            const auto begin = letters.begin();
            // The tail goes first: taking out the blank before the particle would shift `at`.
            letters.erase(begin + static_cast<ptrdiff_t>(at + fitting.size()),
                          begin + static_cast<ptrdiff_t>(at + particle.written.size()));
            letters.erase(begin + static_cast<ptrdiff_t>(word + 1), begin + static_cast<ptrdiff_t>(at));
            break;
        }
}
