/*
 * Shows one chapter as a card and unfolds its stages beside it. Show keeps a copy of the chapter,
 * from which picture, lock and rows are drawn until Empty drops it. Toggle fills the list on
 * opening, and the list calls ShowStage for its rows. SetRoom may come before Show, as the picture
 * waits for a chapter.
 */
#include "screens/world/stages/chapter_item.h"

#include "engine/draw/picture/texture.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/world/stages/stage_list_item.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/unfolding.h"
#include "ui/tutorial_object.h"

namespace StageUI {

COMPONENT(ChapterItem)

void ChapterItem::Show(const Chapter& chapter, StageDifficulty difficulty) {
    chapter_ = chapter;
    if (chapter.type == StageType::STORY && chapter.number == 1 && difficulty == StageDifficulty::NORMAL)
        TutorialObject::Mark(Owner(), TutorialObject::CHAPTER);
    _Chapter->SetText(chapter.Heading());
    _Title->SetText(chapter.title);
    ShowPicture();
    const Color colours[] = {_Normal, _Hard, _Hell};
    const bool isHard = chapter.type > StageType::SPECIAL;
    const bool isStory = chapter.type == StageType::STORY;
    // Difficulty counts from 1 here: 2 gives index 1, _Hard. It matters for stories only; types
    // ordered after SPECIAL take _Hell.
    _Edge->SetColor(isHard ? _Hell : isStory ? colours[static_cast<size_t>(difficulty) - 1] : _Normal);
    SetLock();
}

void ChapterItem::Empty() {
    _StageListBase->Fold();
    chapter_.reset();
}

bool ChapterItem::IsOpen() const {
    return _StageListBase->IsOpen();
}

float ChapterItem::OpenShare() const {
    const Object& stages = _StageListBase->Owner();
    // A list that is switched off counts as 0, whatever scale it was left with.
    return stages.ActiveSelf() ? stages.Scale().x : 0;
}

void ChapterItem::SetRoom(Vec2 card, Vec2 stages, float gap, bool isWide) {
    constexpr float PLATE_FREE = 16, PLATE_FREE_BELOW = 18, WIDE_PLATE = 1.16f;
    // Stands before the size check, so that a change of isWide alone still swaps the picture.
    if (std::exchange(isWide_, isWide) != isWide) ShowPicture();
    if (room_ == Vec4(card, stages)) return;
    room_ = Vec4(card, stages);
    Owner().Get<Widget>()->SetSize(card);
    _StagePanel->SetSize(stages);
    _StageListBase->Owner().SetPosition({card.x / 2 + gap, 0, 0});
    // Its letters grow with it.
    const float scale = isWide ? WIDE_PLATE : 1;
    // Divided by the scale that follows: a wide card of 580 gives 580 / 1.16 - 32 = 468, drawn
    // about 543 wide.
    _Plate->SetWidth(card.x / scale - 2 * PLATE_FREE);
    _Plate->Owner().SetScale({scale, scale, 1});
    // Measured up from the lower edge: card height 400, plate height 60 and scale 1 give 18 + 30 -
    // 200 = -152.
    _Plate->Owner().SetPosition({0, (PLATE_FREE_BELOW + _Plate->Height() / 2) * scale - card.y / 2, 0});
}

void ChapterItem::ShowPicture() {
    _ChapterImage->Owner().SetActive(!isWide_);
    _WideImage->Owner().SetActive(isWide_);
    if (!chapter_) return;
    if (isWide_)
        _WideImage->SetTexture(Texture::Named(chapter_->Picture() + "_wide"));
    else
        _ChapterImage->SetSpriteName(chapter_->Picture());
}

void ChapterItem::SetLock() {
    const bool isLocked = chapter_ && chapter_->IsLocked();
    _Lock->SetActive(isLocked);
    // Needs at least one row in a locked chapter.
    if (isLocked) _Reason->SetText(LockText(Lock::Earlier, chapter_->rows.front()));
}

void ChapterItem::Toggle() {
    if (!chapter_) return;
    _StageListBase->Toggle();
    // Asked after the toggle, so closing fills nothing and each opening fills the rows anew.
    if (IsOpen()) _StageList->Fill<StageListItem>(chapter_->rows.size(), {this, &ChapterItem::ShowStage});
}

void ChapterItem::ShowPath(int stage) {
    // Matches the stage's number, not its index; without a match nothing unfolds.
    for (size_t i = 0; i < chapter_->rows.size(); ++i)
        if (chapter_->rows[i].number == stage)
            _StageList->Cell(static_cast<int>(i))->Get<StageListItem>()->Unfold();
}

void ChapterItem::ShowStage(StageListItem& row, int index) {
    row.Show(chapter_->rows[static_cast<size_t>(index)], index, static_cast<int>(chapter_->rows.size()) - 1);
}

}  // namespace StageUI
