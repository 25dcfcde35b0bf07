#include "tools/check/quoted_texts.h"

#include <algorithm>

#include "engine/files/files.h"
#include "engine/text/replace.h"
#include "engine/text/trim.h"
#include "tools/check/faults.h"
#include "tools/pack/fault.h"
#include "tools/pack/plan.h"

namespace fs = std::filesystem;

namespace {

struct QuotedText {
    std::string text;
    size_t place;
};

// The texts between quotes. Those with nothing but blanks between them are one, as in C++.
std::vector<QuotedText> FindQuoted(std::string_view source) {
    std::vector<QuotedText> found;
    size_t end = source.npos;  // of the text before
    for (size_t at = 0; at < source.size(); ++at) {
        if (source.substr(at, 2) == "//") {
            at = std::min(source.find('\n', at), source.size());
            continue;
        }
        if (source[at] != '"') continue;
        const bool isContinued = end != source.npos && Trim(source.substr(end, at - end)).empty();
        if (!isContinued) found.push_back({"", at});
        std::string& text = found.back().text;
        for (++at; at < source.size() && source[at] != '"'; ++at) {
            if (source[at] == '\\' && at + 1 < source.size())
                text += source[++at] == 'n' ? '\n' : source[at];
            else
                text += source[at];
        }
        end = at + 1;
    }
    return found;
}

// Between the first and the last syllable of the Korean script.
bool IsKorean(std::string_view text) {
    for (size_t i = 0; i + 2 < text.size(); ++i) {
        const std::string_view letter = text.substr(i, 3);
        if (letter >= "\uAC00" && letter <= "\uD7A3") return true;
    }
    return false;
}

// Players do not read what the columns of the skill tables may say, which stands in headers of their own, nor
// the names of what the guided tour points at, the particles that the engine knows and what the developers'
// own players write.
bool IsRead(const fs::path& file) {
    constexpr std::string_view UNREAD[] = {"data/skills/kinds.h",  "data/skills/refer.h",
                                           "ui/tutorial_object.h", "toolkit/text/korean.cpp",
                                           "src/app/tour/",        "src/app/restless/"};
    const std::string path = file.generic_string(), ending = file.extension().string();
    return (ending == ".cpp" || ending == ".h" || ending == ".xml") &&
           std::ranges::none_of(UNREAD, [&](std::string_view part) { return path.find(part) != path.npos; });
}

bool IsShown(std::string_view source, size_t place) {
    const size_t begin = source.rfind('\n', place) + 1;
    const std::string_view line = source.substr(begin, source.find('\n', place) - begin);
    const std::string_view before = line.substr(0, place - begin), behind = line.substr(place - begin);
    return before.find("Log::") == before.npos && behind.find("// not shown") == behind.npos &&
           behind.find("<!-- not shown") == behind.npos;
}

}  // namespace

std::vector<std::string> ListUntranslated(const fs::path& root, const StaticTables& tables) {
    std::vector<std::string> list;
    for (const char* folder : {"src", "content/layouts", "content/scenes"}) {
        for (const fs::path& file : ListFiles(root / folder)) {
            if (!IsRead(file)) continue;
            std::string source = ReadWholeFile(file.string()).value_or("");
            // Layouts write a line end in their own way.
            ReplaceAll(source, "&#10;", "\\n");
            for (const QuotedText& quoted : FindQuoted(source)) {
                // "집|House" brings its translation along.
                const bool isPair = quoted.text.find('|') != quoted.text.npos;
                if (!IsKorean(quoted.text) || isPair || FindTranslation(tables, quoted.text)) continue;
                if (!IsShown(source, quoted.place)) continue;
                list.push_back(file.lexically_relative(root).generic_string() + ":" +
                               std::to_string(LineOf(source, quoted.place)) + ": " + quoted.text);
            }
        }
    }
    std::ranges::sort(list);
    return list;
}
