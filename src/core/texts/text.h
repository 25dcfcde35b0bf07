#pragma once

#include <string>
#include <string_view>

// Tables and code write their texts in Korean; whatever is shown passes through here.

// The text of the current language. While no tables are loaded, the source text itself.
std::string DisplayText(std::string_view source);
// The same with every "{user}" replaced by the player's name.
std::string DisplayTextWithUser(std::string_view source);
// Picks from a pair of columns: the first for Korean, the second for every other language.
const std::string& ByLanguage(const std::string& korean, const std::string& other);

// What these three need to know; filled in when the string tables are read.
struct TextSource {
    std::string (*translate)(std::string_view source) = nullptr;
    std::string (*language)() = nullptr;  // the code that was chosen, such as "KO"
    std::string (*userName)() = nullptr;
};
void SetTextSource(const TextSource& source);
