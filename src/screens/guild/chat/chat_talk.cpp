#include "screens/guild/chat/chat_talk.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "data/looks/photo.h"
#include "data/model/user_data.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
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
    isAtEnd_ = view.Beyond().y < NEARLY;
    lines_.insert(lines_.end(), news->begin(), news->end());
    news->clear();
    const size_t gone = lines_.size() - std::min(lines_.size(), MOST);
    const Object *first = _List->Cell(0), *next = _List->Cell(static_cast<int>(gone));
    const float risen = first && next ? first->Position().y - next->Position().y : 0;
    lines_.erase(lines_.begin(), lines_.begin() + static_cast<std::ptrdiff_t>(gone));
    _List->Refresh(lines_.size());
    if (isAtEnd_) return view.ResetPosition();
    view.SetScrollPosition(view.ScrollPosition() - Vec3(0, risen, 0));
    view.RestrictWithinBounds();
}

void ChatTalk::Clear() {
    lines_.clear();
    _List->Refresh(0);
}

void ChatTalk::Resized() {
    if (isAtEnd_) _List->View()->ResetPosition();
}

}  // namespace ChatUI
