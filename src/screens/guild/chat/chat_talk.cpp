/*
 * Keeps the lines of the talk and shows them as slips whose height follows their text.
 * ChatTalk::Take moves waiting lines from UserData into lines_, drops the oldest beyond a limit
 * and refreshes the list, which calls ShowLine for its cells. A reader at the end is kept at the
 * end; for one further up the scroll position is corrected.
 */
#include "screens/guild/chat/chat_talk.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "data/looks/photo.h"
#include "data/model/user_data.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/list/cell_grid.h"

namespace ChatUI {

COMPONENT(ChatSlip)
COMPONENT(ChatTalk)

void ChatSlip::Created() {
    _Text->TellSizeTo(*this);
}

void ChatSlip::Show(const ChatData& line) {
    // A line without a sender comes from the system, so it is never compared with the player's
    // name.
    const bool isSystem = line.Sender.empty();
    const bool isOwn = !isSystem && line.Sender == Data::GlobalData::Instance()->userName;
    _System->SetActive(isSystem);
    _Own->SetActive(isOwn);
    _Other->SetActive(!isSystem && !isOwn);
    _Photo->SetSpriteName(PhotoOf(line.Sender));
    _Text->SetText(line.Text);
    Resized();
}

void ChatSlip::Resized() {
    constexpr float LEAST = 54, AROUND = 12, BELOW = 8;
    // A text 20 high gives max(44, 54) + 8 = 62; one 50 high gives 74 + 8 = 82.
    Owner().Get<Widget>()->SetHeight(std::max(_Text->Height() + 2 * AROUND, LEAST) + BELOW);
}

void ChatTalk::Created() {
    _List->Fill<ChatSlip>(0, {this, &ChatTalk::ShowLine});
    _List->Layout()->TellSizeTo(*this);
}

void ChatTalk::Take() {
    constexpr size_t MOST = 100;
    constexpr float NEARLY = 30;
    std::vector<ChatData>* news = Data::UserData::Instance()._ChatList.Get(Data::CHAT_GROUP::NORMAL);
    if (!news || news->empty()) return;
    ScrollView& view = *_List->View();
    // Measured before the list grows, as new lines would move the end away from the reader.
    isAtEnd_ = view.Beyond().y < NEARLY;
    lines_.insert(lines_.end(), news->begin(), news->end());
    news->clear();
    // With 95 lines kept and 10 new ones, 5 go.
    const size_t gone = lines_.size() - std::min(lines_.size(), MOST);
    const Object *first = _List->Cell(0), *next = _List->Cell(static_cast<int>(gone));
    // The height of the slips about to go, read from the old cells; after Refresh they show other
    // lines. It is 0 if either cell is missing.
    const float risen = first && next ? first->Position().y - next->Position().y : 0;
    lines_.erase(lines_.begin(), lines_.begin() + static_cast<std::ptrdiff_t>(gone));
    _List->Refresh(lines_.size());
    ShowWholeLines();
    if (isAtEnd_) return view.ResetPosition();
    view.SetScrollPosition(view.ScrollPosition() - Vec3(0, risen, 0));
    view.RestrictWithinBounds();
}

void ChatTalk::ShowWholeLines() {
    constexpr float APART = 10, A_LINE = 64;
    ChildLayout& slips = *_List->Layout();
    const float end = slips.Bounds().min.y;
    auto& edges = *_List->Owner().Get<Edges>();
    const float room = Owner().Get<Widget>()->Height() - edges.Bottom().value_or(0);
    float free = room - slips.Bounds().Size().y;
    // Looks for the first slip that fits whole between the top gap and the end. With a room of 500
    // and a slip whose top is 440 above the end, 50 stays free and becomes the top edge. At 400
    // above, 90 would be free, so the edge stays 0 and part of the slip before it shows.
    for (int i = 0; free < 0 && i < static_cast<int>(_List->Count()); ++i) {
        const Object& slip = *_List->Cell(i);
        free = room - APART - (slip.Position().y + slip.Get<Widget>()->Height() / 2 - end);
    }
    // Of a long one some lines are worth reading.
    edges.SetTop(slips.Bounds().Size().y > room && free < A_LINE ? free : 0);
}

void ChatTalk::Clear() {
    lines_.clear();
    _List->Refresh(0);
}

void ChatTalk::Resized() {
    ShowWholeLines();
    // The new edge moves the end, so the view must be reset after it.
    if (isAtEnd_) _List->View()->ResetPosition();
}

}  // namespace ChatUI
