#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "tools/check/documents.h"
#include "tools/check/rows_view.h"

namespace JsonData {
struct TransStr;
}

// Collects faults with their place in the documents.
class TableFaultList {
public:
    explicit TableFaultList(const TableDocuments& documents) : documents_(documents) {}

    void Add(std::string_view asset, const std::string& reason, int line = 1);
    void Add(const RowsView::Map& map, const std::string& key, const std::string& reason);

    std::vector<std::string> Take() { return std::move(faults_); }

private:
    const TableDocuments& documents_;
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
