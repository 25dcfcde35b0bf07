#include "screens/world/stages/chapter_item.h"

#include "engine/scene/object.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/world/stages/stage_list_item.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/unfolding.h"
#include "ui/pieces/window/shown.h"
#include "ui/tutorial_object.h"

namespace StageUI {

COMPONENT(ChapterItem)

void ChapterItem::Show(const Chapter& chapter, StageDifficulty difficulty) {
    chapter_ = chapter;
    if (chapter.type == StageType::STORY && chapter.number == 1 && difficulty == StageDifficulty::NORMAL)
        TutorialObject::Mark(Owner(), TutorialObject::CHAPTER);
    if (_Chapter) _Chapter->SetText(chapter.ButtonFace());
    if (_Title) _Title->SetText(chapter.title);
    if (_ChapterImage) _ChapterImage->SetSpriteName(chapter.Picture());
    if (_Edge) {
        const Color colours[] = {_Normal, _Hard, _Hell};
        const bool isHard = chapter.type > StageType::SPECIAL;
        const bool isStory = chapter.type == StageType::STORY;
        _Edge->SetColor(isHard ? _Hell : isStory ? colours[static_cast<size_t>(difficulty) - 1] : _Normal);
    }
    SetLock();
}

void ChapterItem::Empty() {
    if (_StageListBase) _StageListBase->Fold();
    chapter_.reset();
}

bool ChapterItem::IsOpen() const {
    return _StageListBase && _StageListBase->IsOpen();
}

void ChapterItem::SetLock() {
    SetShown(_Lock, chapter_ && chapter_->IsLocked());
}

void ChapterItem::Toggle() {
    if (!chapter_ || !_StageListBase) return;
    _StageListBase->Toggle();
    if (IsOpen() && _StageList)
        _StageList->Fill<StageListItem>(chapter_->rows.size(), {this, &ChapterItem::ShowStage});
}

void ChapterItem::ShowStage(StageListItem& row, int index) {
    row.Show(chapter_->rows[static_cast<size_t>(index)], index);
}

}  // namespace StageUI
