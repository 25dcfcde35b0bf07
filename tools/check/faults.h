#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "tools/check/documents.h"
#include "tools/check/rows_view.h"
#include "tools/pack/json_file.h"

namespace JsonData {
struct TransStr;
}

// Collects faults with their place in the documents.
class TableFaultList {
public:
    explicit TableFaultList(const TableDocuments& documents) : documents_(documents) {}

    // The path leads to what is wrong: "pettable.100111".
    void Add(std::string_view asset, const std::string& reason, std::string_view path = {});
    void Add(const RowsView::Map& map, const std::string& key, const std::string& reason);
    void AddOther(std::string fault) { faults_.push_back(std::move(fault)); }  // that stands in no table
    // What the reader of a table has said.
    void AddError(std::string_view asset, const std::string& error);

    std::vector<std::string> Take() { return std::move(faults_); }

private:
    const std::string& TextOf(std::string_view asset) const;

    const TableDocuments& documents_;
    std::map<std::string, JsonPlaces, std::less<>> places_;  // of the documents with faults
    std::vector<std::string> faults_;
};

// The row that translates a source text, or null.
const JsonData::TransStr* FindTranslation(const StaticTables& tables, std::string_view source);

// The rules, by subject.
void CheckColumns(const RowsView& rows, const TableDocuments& documents, TableFaultList& faults);
void CheckLinks(const RowsView& rows, const StaticTables& tables, TableFaultList& faults);
void CheckNumbers(const RowsView& rows, const StaticTables& tables, TableFaultList& faults);
void CheckQuests(const RowsView& rows, const StaticTables& tables, TableFaultList& faults);
void CheckQuestTargets(const RowsView& rows, const StaticTables& tables, TableFaultList& faults);
void CheckSkills(const RowsView& rows, const StaticTables& tables, TableFaultList& faults);
void CheckSources(const RowsView& rows, const StaticTables& tables, TableFaultList& faults);
void CheckStages(const RowsView& rows, const StaticTables& tables, TableFaultList& faults);
void CheckTexts(const RowsView& rows, const StaticTables& tables, TableFaultList& faults);
void CheckTrade(const RowsView& rows, const StaticTables& tables, TableFaultList& faults);
void CheckValues(const RowsView& rows, TableFaultList& faults);
