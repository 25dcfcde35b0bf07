#pragma once

class RowsView;
class TableFaultList;
struct ContentPlan;

// Works out what each scene loads before it opens, for every creature, weapon and map of the tables, and
// tells what the content does not have. A single missing asset ends in a restart at play time.
void CheckScenes(const ContentPlan& plan, const RowsView& rows, TableFaultList& faults);
