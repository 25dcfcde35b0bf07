#pragma once

#include "engine/toolkit/list/grid.h"

// Values in the middle below their names, side by side and as far apart as `width` allows. Where a narrow
// screen leaves no room for that, each stands in a line of its own behind its name:
//     <FactTable width="264"> <UILabelLocalize .../><Label .../> <UILabelLocalize .../><Label .../>
//     </FactTable>
class FactTable : public Table {
protected:
    Rect Place(const std::vector<Object*>& children) override;

private:
    float width = 0;

    FIELDS_OF(FactTable, Table, width)
};
