/*
 * Swaps a static table for a changed copy within a scope, and runs battle trials on the sample
 * content with only errors logged. Load must come before a Changed, which copies the table then in
 * place.
 */
#pragma once

#include <functional>
#include <memory>

#include "app/battles/battle_trial.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/stages.h"
#include "engine/log.h"

// The sample world with one table changed, as long as this lives.
template <class Table>
class Changed {
public:
    Changed(std::shared_ptr<const Table> StaticTables::* table, const std::function<void(Table&)>& change)
        : slot_(DataManager::Instance().*table), before_(slot_) {
        // The table is shared and const, so the change goes into a copy; whoever holds the old one
        // sees no difference.
        auto changed = std::make_shared<Table>(*before_);
        change(*changed);
        slot_ = std::move(changed);
    }
    ~Changed() { slot_ = before_; }
    Changed(const Changed&) = delete;
    Changed& operator=(const Changed&) = delete;

private:
    // Refers to the pointer inside DataManager itself. Two changes of one table must therefore end
    // in reverse order.
    std::shared_ptr<const Table>& slot_;
    std::shared_ptr<const Table> before_;
};

inline BattleTrial::Outcome Fight(BattleTrial trial) {
    Log::SetLowest(LogLevel::Error);
    // Tests that have changed a table already rely on this repeated call leaving it in place.
    BattleTrial::Load(BUILD_DIR "/content/server/Android");
    return trial.Fight();
}
