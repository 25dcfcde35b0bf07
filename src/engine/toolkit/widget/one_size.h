#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Texts of a column, or of a row, that have to shrink do so together: all of one type are as large as the one
// with the least room.
//     <Grid ...><add.OneSize/> ... </Grid>
class OneSize final : public Component {
public:
    // One of them has changed; each label tells the OneSize above it.
    void Resized() override;

    FIELDS(OneSize)
};
