#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/kinds.h"
#include "core/singletons.h"
#include "data/skills/refer.h"
#include "data/tables/find_row.h"
#include "data/tables/static_tables.h"
#include "engine/record/ordered_map.h"
#include "engine/scene/tasks/task.h"
#include "engine/text/pattern.h"

struct AssetData;
class SkillRules;
namespace JsonData {
struct OperConfigData;
}

// Everything that the client knows from its tables, and the translation of every text that it shows. The
// texts are read at the start, the other tables after sign-in.
class DataManager : public TSingleton<DataManager>, public StaticTables {
public:
    // What has to be in the asset cache before the two readers below.
    static std::vector<AssetData> GetStrTableList();
    static std::vector<AssetData> GetLoadAssetList();

    // Both read from the asset cache, or from texts that the caller has loaded.
    using TextMap = OrderedMap<std::string, std::string>;
    // A text table that is missing or damaged is passed over: source texts are shown instead.
    void InitStrTable(const TextMap* assets = nullptr);
    // Stops at the first game table that is missing or damaged, and isInit stays false.
    void Init(const TextMap* assets = nullptr);
    // Both at once, from the asset cache, while frames go on.
    Task InitBeside();
    // Both will read again. What was read stays until it is replaced.
    void Dispose();
    // Reads everything from the loaded bundles, for those who do without a server.
    void InitFromBundles(const std::string& language);

    // The text of the current language for a Korean source text, or the source text itself.
    static std::string GetStr(std::string_view source);

    // What the operators have set under that name; null when they have not.
    RowRef<JsonData::OperConfigData> Setting(const std::string& name) const;
    // The same where it is a number.
    std::optional<int> NumberSetting(const std::string& name) const;
    // The highest value that the operators allow a stat.
    std::optional<int> StatCeiling(Skill::Refer stat) const;
    static std::optional<int> StatCeiling(const StaticTables& tables, Skill::Refer stat);
    // The letters of a growth value; "F" below all ranks.
    std::string GrowthRank(int value) const;
    // The text with "**" for every word that chat hides.
    std::string HideTaboo(const std::string& text) const { return taboo_.Replace(text, "**"); }

    // The language that GetStr gives, fixed when the text tables are read.
    static inline std::string Language;
    // Source texts that were asked for and have no translation.
    static inline OrderedMap<std::string, std::string> uistring;

    std::shared_ptr<const SkillRules> _SkillRules;  // skills and roles, ready for use

    std::string _TabooString;  // pattern of the words that chat hides

    bool isInitStrTable = false;
    bool isInit = false;

private:
    // Works out what is asked for all the time.
    void Finish();
    void Prepare();

    struct Rank {
        int from;
        std::string letters;
    };
    Pattern taboo_;
    std::vector<Rank> ranks_;  // ascending
    std::array<std::optional<int>, static_cast<size_t>(Skill::Refer::HPP_NOW_P) + 1> ceilings_;
};

extern template class TSingleton<DataManager>;
