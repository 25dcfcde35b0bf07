/*
 * Gathers the JSON text of the tables by asset name, from a folder or from the plan of a bundle,
 * and checks it. CheckDocuments first reads the texts into the static tables, and then the rules
 * go over the rows and add to one shared list of faults. The reading has to come first, because
 * most rules see only what has arrived in the tables.
 */
#include "tools/check/documents.h"

#include <algorithm>

#include "engine/files/files.h"
#include "tools/check/faults.h"
#include "tools/pack/plan.h"

TableDocuments ReadTableDocuments(const std::filesystem::path& folder) {
    TableDocuments documents;
    // A folder that is not there gives no documents, where the iterator would throw.
    if (!std::filesystem::exists(folder)) return documents;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.path().extension() == ".json")
            documents[entry.path().stem().string()] = ReadWholeFile(entry.path().string()).value_or("");
    return documents;
}

TableDocuments ReadTableDocuments(const ContentPlan& plan) {
    TableDocuments documents;
    // Tables for which the plan has no asset are left out, and so are not read later.
    for (const auto* list : {&GameTables(), &StringTables()})
        for (const TableAsset& table : *list)
            if (const ContentAsset* asset = plan.Find(BundlePart::Text, table.asset))
                documents[std::string(table.asset)] = plan.texts.at(asset->source);
    return documents;
}

std::vector<std::string> CheckDocuments(const TableDocuments& documents, StaticTables& tables) {
    TableFaultList faults(documents);
    std::vector<std::string> known;
    for (const auto* list : {&GameTables(), &StringTables()})
        for (const TableAsset& table : *list) {
            known.emplace_back(table.asset);
            // A table without a document is no fault. One that cannot be read is reported, and the
            // others are still read.
            auto document = documents.find(known.back());
            std::string error;
            if (document != documents.end() && !table.read(tables, document->second, &error))
                faults.AddError(table.asset, error);
        }
    // Finds misspelt names, which the loop above passes over since it asks only for known tables.
    for (const auto& [asset, text] : documents)
        if (std::ranges::find(known, asset) == known.end()) faults.Add(asset, "there is no such table");

    const RowsView rows(tables);
    CheckColumns(rows, documents, faults);
    CheckValues(rows, faults);
    CheckLinks(rows, tables, faults);
    CheckNumbers(rows, tables, faults);
    CheckQuests(rows, tables, faults);
    CheckSkills(rows, tables, faults);
    CheckStages(rows, tables, faults);
    CheckTexts(rows, tables, faults);
    // These follow goods and quests through all tables.
    if (std::ranges::all_of(GameTables(), [&](const TableAsset& table) { return table.get(tables); })) {
        // One absent game table is enough to leave these out, since what it holds would seem to be
        // missing everywhere else. String tables do not matter here.
        CheckQuestTargets(rows, tables, faults);
        CheckSources(rows, tables, faults);
        CheckTrade(rows, tables, faults);
    }
    return faults.Take();
}
