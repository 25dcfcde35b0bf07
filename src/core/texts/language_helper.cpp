/*
 * Maps a device language to the game's code through one table, searched either by position or by
 * device name, with EN for whatever is not found.
 */
#include "core/texts/language_helper.h"

#include <iterator>
#include <string_view>

#include "engine/files/device.h"

namespace {

struct Language {
    std::string_view device;  // as devices name it today
    // Can differ from the device's name: "he" becomes "IW" and "id" becomes "IN".
    std::string_view nation;
};

// The place is the platform's number.
constexpr Language LANGUAGES[] = {
    {"af", "AF"}, {"ar", "AR"}, {"eu", "EU"}, {"be", "BY"}, {"bg", "BG"}, {"ca", "CA"}, {"zh", "ZH"},
    {"cs", "CS"}, {"da", "DA"}, {"nl", "NL"}, {"en", "EN"}, {"et", "ET"}, {"fo", "FO"}, {"fi", "FI"},
    {"fr", "FR"}, {"de", "DE"}, {"el", "EL"}, {"he", "IW"}, {"hu", "HU"}, {"is", "IS"}, {"id", "IN"},
    {"it", "IT"}, {"ja", "JA"}, {"ko", "KO"}, {"lv", "LV"}, {"lt", "LT"}, {"no", "NO"}, {"pl", "PL"},
    {"pt", "PT"}, {"ro", "RO"}, {"ru", "RU"}, {"sh", "SH"}, {"sk", "SK"}, {"sl", "SL"}, {"es", "ES"},
    {"sv", "SV"}, {"th", "TH"}, {"tr", "TR"}, {"uk", "UK"}, {"vi", "VI"}};
// The index is the key, so 23 must stay "KO"; an entry put in or left out shifts all behind it.
// The count catches that, but not two entries that changed places.
static_assert(std::size(LANGUAGES) == 40);

constexpr std::string_view OTHERS = "EN";

}  // namespace

std::string LanguageHelper::GetNationCode(int systemLanguage) {
    bool isKnown = systemLanguage >= 0 && systemLanguage < static_cast<int>(std::size(LANGUAGES));
    return std::string(isKnown ? LANGUAGES[systemLanguage].nation : OTHERS);
}

std::string LanguageHelper::GetNationCode() {
    const std::string device = Device::Language();
    for (const Language& language : LANGUAGES)
        if (language.device == device) return std::string(language.nation);
    return std::string(OTHERS);
}
