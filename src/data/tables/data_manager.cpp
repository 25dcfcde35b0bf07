/*
 * Reads the game's tables into the shared DataManager and prepares what is looked up often. Text
 * tables come first through InitStrTable and may be missing; game tables come through Init and
 * must all be read before Finish builds the skill rules, chat pattern, growth ranks and stat
 * ceilings and sets isInit. InitBeside does both from the asset cache without holding up the
 * frames, and InitFromBundles feeds both from loaded bundles. Dispose lowers the two flags so that
 * the next call reads again. GetStr draws on the text tables and falls back to the source text.
 */
#include "data/tables/data_manager.h"

#include <algorithm>

#include "core/assets/asset_data.h"
#include "core/assets/table_assets.h"
#include "core/at_restart.h"
#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/skills.h"
#include "data/tables/skill_rules.h"
#include "data/tables/taboo.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/log.h"
#include "engine/scene/tasks/beside.h"
#include "engine/text/replace.h"

// Belongs to the `extern template` in the header: the singleton's members are instantiated here
// and nowhere else.
template class TSingleton<DataManager>;

namespace {

const AtRestart forgetTables([] { DataManager::Instance().Dispose(); });

// A run of days must not fill the memory with countdowns.
constexpr size_t MOST_MISSING_TEXTS = 10000;

// The cache is asked for this order, bundle by bundle. "c_CafeTable" comes with the start-up's own list.
constexpr std::string_view LOAD_ORDER[] = {"c_altartable",
                                           "c_DailyStage",
                                           "c_equip_items",
                                           "c_GachaItem",
                                           "c_hatchtable",
                                           "c_materialtable",
                                           "c_petbook",
                                           "c_pettable",
                                           "c_premiumshop",
                                           "c_SelectBox",
                                           "c_skill_book_table",
                                           "c_stagetable",
                                           "c_trainingtable",
                                           "c_cookitemtable",
                                           "c_globalconfigtable",
                                           "c_guildshop",
                                           "c_guildquest",
                                           "c_guildskill",
                                           "c_blacksmith",
                                           "c_attendreward",
                                           "c_consumitem",
                                           "c_exptable",
                                           "c_equip_make_rate",
                                           "c_HonorShop",
                                           "c_GachaMoney",
                                           "c_Arena",
                                           "c_effect_list",
                                           "c_Assignment",
                                           "c_AbyssLabyrinth",
                                           "c_BattleConfig",
                                           "c_skill",
                                           "c_skill_role",
                                           "c_tutorial"};

AssetData Request(const TableAsset& table) {
    return {std::string(table.bundle), std::string(table.asset), AssetKind::Text};
}

std::string ChosenLanguage() {
    auto* global = Data::GlobalData::Instance();
    return global ? global->GetMyLanguage() : std::string();
}
std::string UserName() {
    auto* global = Data::GlobalData::Instance();
    return global ? global->userName : std::string();
}

// False for a missing or damaged table; that has then been reported.
bool Load(const TableAsset& table, StaticTables& tables, const DataManager::TextMap* assets) {
    // Owns the cached text while `source` points into it, so it has to live until the table has
    // been read.
    std::shared_ptr<const std::string> loaded;
    if (!assets) loaded = FindTableAsset(table.asset, TableFault::Report);
    const std::string* source = assets ? assets->Get(table.asset) : loaded.get();
    if (!source) return false;
    std::string json, reason;
    // Either step may fail, and each can leave its reason for the report below.
    if (DecipherTable(table.asset, *source, json, reason) && table.read(tables, json, &reason)) return true;
    ReportDamagedTable(table.asset, reason, TableFault::Report);
    return false;
}

const std::string* Translate(const OrderedMap<std::string, JsonData::TransStr>& texts,
                             std::string_view source) {
    const JsonData::TransStr* row = texts.Get(source);
    if (!row) return nullptr;
    // Any language but "KO", an empty one included, reads the English column. An empty cell counts
    // as no translation, so the search goes on in the next table. The pointer leads into the row
    // and is good only as long as the table is.
    const std::string& text = DataManager::Language == "KO" ? row->strDescKr : row->strDescEng;
    return text.empty() ? nullptr : &text;
}

template <class Table>
const std::string* Translate(const std::shared_ptr<const Table>& table, std::string_view source) {
    if (!table) return nullptr;
    // TransStr1 wins where both parts have the text.
    const std::string* text = Translate(table->TransStr1, source);
    return text ? text : Translate(table->TransStr2, source);
}

void RecordMissing(std::string_view source) {
    // Once full, nothing more is recorded, while GetStr goes on returning the source text.
    if (DataManager::uistring.size() >= MOST_MISSING_TEXTS) return;
    std::string line(source);
    // Line breaks are written out as \n, so each entry stays on one line; a text asked for again
    // keeps its one entry.
    ReplaceAll(line, "\n", "\\n");
    DataManager::uistring.try_emplace(line, line);
}

}  // namespace

std::vector<AssetData> DataManager::GetStrTableList() {
    std::vector<AssetData> list;
    for (const TableAsset& table : StringTables()) list.push_back(Request(table));
    return list;
}

std::vector<AssetData> DataManager::GetLoadAssetList() {
    std::vector<AssetData> list;
    // Each name in LOAD_ORDER must also be in GameTables(), because the result of the search is
    // used without a check.
    for (std::string_view asset : LOAD_ORDER)
        list.push_back(Request(*std::ranges::find(GameTables(), asset, &TableAsset::asset)));
    return list;
}

void DataManager::InitStrTable(const TextMap* assets) {
    if (isInitStrTable) return;
    SetTextSource({&DataManager::GetStr, &ChosenLanguage, &UserName});
    Language = ChosenLanguage();
    // The results are ignored on purpose of the fallback in GetStr: the flag is set even if a
    // table failed, and that table is not tried again before Dispose.
    for (const TableAsset& table : StringTables()) Load(table, *this, assets);
    isInitStrTable = true;
}

void DataManager::Init(const TextMap* assets) {
    if (isInit) return;
    Log::Info("DataManager Init() !!!!");
    // Leaving early skips Finish, which needs every game table. Tables read so far stay, and the
    // next call starts again from the first.
    for (const TableAsset& table : GameTables())
        if (!Load(table, *this, assets)) return;
    Finish();
}

Task DataManager::InitBeside() {
    struct Text {
        const TableAsset* table;
        std::shared_ptr<const std::string> source;
        std::string fault;
    };
    struct Tables {
        StaticTables read;
        std::vector<Text> texts;
    };
    const std::shared_ptr<DataManager> self = Shared();
    // The work starts from a copy of the present tables, so one that is missing or cannot be
    // deciphered keeps its earlier content, and the manager itself stays unchanged until the work
    // is done.
    Tables tables{*self, {}};
    for (const TableAsset& table : StringTables())
        if (auto source = FindTableAsset(table.asset, TableFault::Report))
            tables.texts.push_back({&table, source, {}});
    for (const TableAsset& table : GameTables()) {
        auto source = FindTableAsset(table.asset, TableFault::Report);
        // A missing game table ends everything before anything has been replaced; a missing text
        // table was merely left out above.
        if (!source) co_return;
        tables.texts.push_back({&table, std::move(source), {}});
    }
    // The work owns all that it touches, moved in here and handed back as its result. Faults are
    // noted with their text and reported after the wait; one damaged table does not stop the
    // others.
    auto reading = Beside([tables = std::move(tables)]() mutable {
        for (auto& [table, source, fault] : tables.texts) {
            std::string json;
            if (DecipherTable(table->asset, *source, json, fault)) table->read(tables.read, json, &fault);
        }
        return std::move(tables);
    });
    tables = co_await reading;

    // Replaces the part with the tables in one go and leaves flags, ranks and ceilings alone;
    // Finish renews those.
    static_cast<StaticTables&>(*self) = std::move(tables.read);
    SetTextSource({&DataManager::GetStr, &ChosenLanguage, &UserName});
    Language = ChosenLanguage();
    self->isInitStrTable = true;
    bool isWhole = true;
    for (const Text& text : tables.texts) {
        if (text.fault.empty()) continue;
        ReportDamagedTable(text.table->asset, text.fault, TableFault::Report);
        // Damaged text tables are forgiven. One damaged game table is enough to leave Finish out,
        // although the tables that could be read are already in place.
        isWhole = isWhole && std::ranges::find(StringTables(), text.table->asset, &TableAsset::asset) !=
                                 StringTables().end();
    }
    if (isWhole) self->Finish();
}

RowRef<JsonData::OperConfigData> DataManager::Setting(const std::string& name) const {
    return FindRow(_GlobalConfigureTable, &JsonData::GlobalConfigureTable::OperConfig, name);
}

std::optional<int> DataManager::NumberSetting(const std::string& name) const {
    const auto row = Setting(name);
    return row ? std::optional(row->nValue) : std::nullopt;
}

void DataManager::Finish() {
    // Must come before isInit is set, since the flag tells that the prepared values are there too.
    Prepare();
    if (auto* global = Data::GlobalData::Instance())
        global->SetLimitData(NumberSetting("MAX_PET"), NumberSetting("MAX_EQUIP_ITEM"),
                             NumberSetting("MAX_PET_EQUIP_ITEM"));
    isInit = true;
}

void DataManager::Dispose() {
    isInitStrTable = isInit = false;
}

void DataManager::InitFromBundles(const std::string& language) {
    TextMap texts;
    for (const auto* list : {&StringTables(), &GameTables()})
        for (const TableAsset& table : *list)
            if (const BundleRef bundle = LoadedBundles::Holding(BundlePart::Text, table.asset))
                texts[std::string(table.asset)] = bundle->ReadText(table.asset).value_or("");
    InitStrTable(&texts);
    // Has to follow InitStrTable, which sets Language to the player's chosen one.
    Language = language;
    Init(&texts);
}

void DataManager::Prepare() {
    // The skill tables and the configuration table are used unchecked, so all game tables must
    // have been read. _ZStringTable is a text table and may be absent, hence the check further
    // down.
    _SkillRules = std::make_shared<SkillRules>(*_Skills, *_SkillRoles);

    std::vector<std::string> words;
    if (_ZStringTable)
        for (const auto& [key, row] : _ZStringTable->chattaboo) words.push_back(row.m_strword);
    _TabooString = TabooPattern(words);
    // Without any words the default Pattern is used instead of one made from an empty text.
    taboo_ = _TabooString.empty() ? Pattern() : Pattern(_TabooString);

    // Prepare runs again after a Dispose and a new reading, so old ranks must go first.
    ranks_.clear();
    for (const auto& [key, row] : _GlobalConfigureTable->PetPotenGrade)
        ranks_.push_back({row.nPotenValue, row.strPotenGrade});
    // GrowthRank searches by halves and needs ascending order. Among equal values the table's
    // order is kept, and the last one wins there.
    std::ranges::stable_sort(ranks_, {}, &Rank::from);

    // The index is the number of the Refer value. Looking up each name once here spares GetOri a
    // search by text at every call.
    for (size_t stat = 0; stat < ceilings_.size(); ++stat)
        ceilings_[stat] = StatCeiling(*this, static_cast<Skill::Refer>(stat));
}

std::string DataManager::GetStr(std::string_view source) {
    if (source.empty()) return {};
    // Declared outside the block because `source` may look into it until the end. Carriage returns
    // are dropped before the search, so they are also gone from a source text that is returned
    // untranslated.
    std::string clean;
    if (source.find('\r') != source.npos) {
        clean = source;
        std::erase(clean, '\r');
        source = clean;
    }
    const DataManager& tables = Instance();
    const std::string* text = Translate(tables._ZStringTable, source);
    if (!text) text = Translate(tables._ZTransStr1, source);
    if (text) return *text;
    RecordMissing(source);
    return std::string(source);
}

std::optional<int> DataManager::StatCeiling(Skill::Refer stat) const {
    // Empty for every stat until Prepare has run. A value past HPP_NOW_P makes at() throw.
    return ceilings_.at(static_cast<size_t>(stat));
}

std::optional<int> DataManager::StatCeiling(const StaticTables& tables, Skill::Refer stat) {
    // The operators' setting bears the name of the stat itself; without such a row there is no
    // ceiling.
    const auto row = FindRow(tables._GlobalConfigureTable, &JsonData::GlobalConfigureTable::OperConfig,
                             std::string(EnumName(stat)));
    return row ? std::optional(row->nValue) : std::nullopt;
}

std::string DataManager::GrowthRank(int value) const {
    // Finds the first rank above the value; the one before it applies. With ranks from 10 and 20,
    // a value of 20 gets the second, 19 the first, and 9 has none before it and gets "F".
    auto above = std::ranges::upper_bound(ranks_, value, {}, &Rank::from);
    return above == ranks_.begin() ? "F" : std::prev(above)->letters;
}
