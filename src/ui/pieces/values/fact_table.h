#pragma once

#include "engine/toolkit/list/grid.h"

// Values with their names above them, side by side. Where a narrow screen leaves no room for that, each
// stands in a line of its own behind its name:
//     <FactTable gapX="14"> <UILabelLocalize .../><Label .../> <UILabelLocalize .../><Label .../>
//     </FactTable>
class FactTable : public Table {
protected:
    Rect Place(const std::vector<Object*>& children) override;

    FIELDS_OF(FactTable, Table)
};
