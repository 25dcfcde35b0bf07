#pragma once

#include <optional>

#include "engine/draw/shapes.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "screens/world/stages/entry_row.h"
#include "ui/pieces/list/cell_grid.h"

class Label;
class Sprite;
class UILabelLocalize;
class Unfolding;

namespace StageUI {

class StageListItem;

// The card of a chapter, of an event, of a labyrinth. Its stages unfold beside it.
class ChapterItem : public Component, public GridCell {
public:
    void Show(const Chapter& chapter, StageDifficulty difficulty);
    void Toggle();
    bool IsOpen() const;
    void Empty() override;

    void Shown() override { SetLock(); }

private:
    void SetLock();
    void ShowStage(StageListItem& row, int index);

    std::optional<Chapter> chapter_;
    Ref<Sprite> _Edge, _ChapterImage;
    Ref<UILabelLocalize> _Title;
    Ref<Label> _Chapter;
    Ref<Unfolding> _StageListBase;
    Ref<CellGrid> _StageList;
    Ref<Object> _Lock;
    Color _Normal, _Hard, _Hell;  // of the edge

    FIELDS(ChapterItem, _Edge, _ChapterImage, _Title, _Chapter, _StageListBase, _StageList, _Lock, _Normal,
           _Hard, _Hell)
};

}  // namespace StageUI
