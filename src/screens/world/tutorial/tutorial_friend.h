#pragma once

#include "engine/record/fields.h"
#include "screens/world/tutorial/capture_data.h"
#include "ui/pieces/list/cell_grid.h"

class ModelStage;
class UILabelLocalize;

// A kept creature at the gate, on its foot and with its name. The fewer there are, the larger they stand.
class TutorialFriend : public Component, public GridCell {
public:
    void Show(const CaptureData& data, size_t count, bool isChosen);
    static float WidthAmong(size_t count, float room);

    void Created() override;
    void Empty() override {}

private:
    Ref<ModelStage> _Stage;
    Ref<UILabelLocalize> _Name;
    Ref<Object> _Chosen;

    FIELDS(TutorialFriend, _Stage, _Name, _Chosen)
};
