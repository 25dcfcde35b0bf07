#pragma once

#include <optional>

#include "engine/draw/shapes.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "screens/world/stages/entry_row.h"
#include "ui/pieces/list/cell_grid.h"

class Label;
class Sprite;
class TextureView;
class UILabelLocalize;
class Unfolding;
class Widget;

namespace StageUI {

class StageListItem;

// The card of a chapter, of an event, of a labyrinth. Its stages unfold beside it.
class ChapterItem : public Component, public GridCell {
public:
    void Show(const Chapter& chapter, StageDifficulty difficulty);
    void Toggle();
    void ShowPath(int stage);  // once it is open
    bool IsOpen() const;
    // How far its stages have unfolded, from 0 to 1.
    float OpenShare() const;
    // The size of the card, and that of its stages. A wide card shows more of the place.
    void SetRoom(Vec2 card, Vec2 stages, float gap, bool isWide);
    void Empty() override;

    void Shown() override { SetLock(); }

private:
    void SetLock();
    void ShowStage(StageListItem& row, int index);

    void ShowPicture();

    std::optional<Chapter> chapter_;
    bool isWide_ = false;
    Vec4 room_{0};  // of the card and of its stages
    Ref<Sprite> _Edge, _ChapterImage;
    Ref<TextureView> _WideImage;
    Ref<Widget> _Plate, _StagePanel;
    Ref<UILabelLocalize> _Title;
    Ref<Label> _Chapter, _Reason;
    Ref<Unfolding> _StageListBase;
    Ref<CellGrid> _StageList;
    Ref<Object> _Lock;
    Color _Normal, _Hard, _Hell;  // of the edge

    FIELDS(ChapterItem, _Edge, _ChapterImage, _WideImage, _Plate, _StagePanel, _Title, _Chapter,
           _StageListBase, _StageList, _Lock, _Reason, _Normal, _Hard, _Hell)
};

}  // namespace StageUI
