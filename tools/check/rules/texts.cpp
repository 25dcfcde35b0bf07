/*
 * Finds texts that a player would see untranslated, and translations whose two languages do not
 * fit together. CheckTexts is the way in: it looks up the names of conditions, has
 * CheckBothLanguages compare the translation tables row by row, and then goes through the shown
 * columns of all maps. FindTranslation does the lookups, with the source text itself as the key.
 * Both translation tables must be loaded, or CheckTexts does nothing.
 */
#include <algorithm>
#include <set>

#include "battle/skills/effect_types.h"
#include "data/tables/rows/config.h"
#include "tools/check/faults.h"

namespace {

// Columns that are shown to the player, in whatever table they stand.
constexpr std::string_view SHOWN =
    "name info m_strname m_strName m_strpetname n_strpetname m_strskillname m_strexplain m_strtipdsc "
    "m_strshopname m_strword m_strTitle m_strInfo strDescTitle m_strchaptername m_strbosstitle "
    "m_strstagename m_strstageexplain strGroupName strStageName strStageExplain m_strquestname "
    "m_strquestdesc m_strnpcdesc m_strnpcdesc1 m_strnpcdesc2 m_strdsec1 m_strdsec2 m_strdsec strChapter "
    "strLockExplain strOpenExplain strIconSubject strMainSubject strDetailExplain strSummaryExplain strName "
    "strDialog strGradeName strNpcName m_strlong1 m_strlong2 m_strlong3";

// These hold a picture and a word to hide under such names.
constexpr std::string_view NOT_SHOWN[] = {"c_globalconfigtable.popupimg", "c_ZStringTable.chattaboo"};

// Names of pictures and the like are the same in every language.
bool NeedsTranslation(std::string_view text) {
    // In UTF-8 each byte of a Korean letter is 0x80 or above, so one such letter is enough, while
    // "icon_01" and an empty text need nothing. Without the cast, these bytes would be negative
    // where char is signed and never pass.
    return std::ranges::any_of(text, [](char letter) { return static_cast<unsigned char>(letter) >= 0x80; });
}

// What the game fills in: {0:n0} by its number, and a skill's [role,1,%] as it stands.
std::set<std::string_view> PlacesIn(std::string_view text) {
    // A set, because a translation may move or repeat its places. The views point into `text`,
    // which must outlive them.
    std::set<std::string_view> places;
    for (size_t open = 0; (open = text.find_first_of("{[", open)) != text.npos; ++open) {
        // "{0:n0}" has its end at 5, which leaves "0:n0" and then "0" before the colon. Brackets
        // count only with a comma inside, so a plain "[word]" is free to differ. Without an end,
        // the rest of the text is taken.
        const std::string_view inside = text.substr(open + 1, text.find_first_of("}]", open) - open - 1);
        if (text[open] == '{')
            places.insert(inside.substr(0, inside.find(':')));
        else if (inside.find(',') != inside.npos)
            places.insert(inside);
    }
    return places;
}

// English does not tell how strong a state was.
constexpr std::string_view WITHOUT_ITS_NUMBER = "{0}의 {1:N0}의 {2}이(가) 제거 되었습니다.";

// Each text is there in both languages. One that has a key of its own, and no other source, must not be shown
// as that key.
void CheckBothLanguages(const RowsView& rows, TableFaultList& faults) {
    auto check = [&](std::string_view table, std::string_view koreanColumn, std::string_view englishColumn) {
        const RowsView::Map* map = rows.Find(table);
        if (!map) return;
        for (const RowsView::Row& row : map->rows) {
            const std::string korean = map->Values(row, koreanColumn).at(0),
                              english = map->Values(row, englishColumn).at(0);
            // Two empty texts pass; only a text that one language lacks is a fault.
            if (korean.empty() != english.empty())
                faults.Add(*map, row.key, english.empty() ? "has no English text" : "has no Korean text");
            else if (PlacesIn(korean) != PlacesIn(english) && row.key != WITHOUT_ITS_NUMBER)
                faults.Add(*map, row.key, "the languages differ in the values that they show");
            // With the key "BTN_OK", the Korean "BTN_OK" and the English "OK" are a fault. If the
            // English is the key as well, the text is taken to be the same in both languages.
            if (!NeedsTranslation(row.key) && korean == row.key && english != row.key)
                faults.Add(*map, row.key, "the Korean text is only its key");
        }
    };
    for (std::string_view table : {"c_ZStringTable.TransStr1", "c_ZStringTable.TransStr2",
                                   "c_ZTransStr1.TransStr1", "c_ZTransStr1.TransStr2"})
        check(table, "strDescKr", "strDescEng");
    check("c_ZStringTable.uistring", "m_strdesckr", "m_strdescus");
}

}  // namespace

// The first map that has the source wins, even if its texts are empty. The result is null if none
// has it.
const JsonData::TransStr* FindTranslation(const StaticTables& tables, std::string_view source) {
    const JsonData::TransStr* found = nullptr;
    auto look = [&](const auto& table) {
        if (!table) return;
        for (const auto* texts : {&table->TransStr1, &table->TransStr2})
            if (!found) found = texts->Get(source);
    };
    look(tables._ZStringTable);
    look(tables._ZTransStr1);
    return found;
}

void CheckTexts(const RowsView& rows, const StaticTables& tables, TableFaultList& faults) {
    if (!tables._ZStringTable || !tables._ZTransStr1) return;
    for (Skill::Type type : EnumValues<Skill::Type>())
        if (EffectType::Of(type).apply == EffectType::Apply::Condition &&
            !FindTranslation(tables, EnumText(type)))
            faults.Add("c_ZStringTable",
                       "the condition \"" + std::string(EnumText(type)) + "\" is not translated");
    CheckBothLanguages(rows, faults);
    // A text that stands in many rows is reported once, at the first place where it is met.
    std::set<std::string> done;
    for (const RowsView::Map& map : rows.Maps()) {
        if (std::ranges::count(NOT_SHOWN, map.name)) continue;
        for (std::string_view column : Words(SHOWN)) {
            if (!map.FindColumn(column)) continue;
            for (const RowsView::Row& row : map.rows) {
                const std::string text = map.Values(row, column).at(0);
                // The order matters: texts that need no translation do not get into `done`, and a
                // text is looked up only when it is new there.
                if (!NeedsTranslation(text) || !done.insert(text).second) continue;
                const JsonData::TransStr* found = FindTranslation(tables, text);
                if (!found || found->strDescKr.empty() || found->strDescEng.empty())
                    faults.Add(map, row.key, std::string(column) + " \"" + text + "\" is not translated");
            }
        }
    }
}
