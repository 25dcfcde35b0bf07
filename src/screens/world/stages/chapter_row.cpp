/*
 * Lays out the chapter cards of a page. Up to FEW cards divide the width of the window, and Share
 * blends them between two arrangements, all side by side or one open beside its stages, by how far
 * the open card has unfolded. A longer row gets cards of a fixed shape scaled to the height of the
 * window, which Table then places.
 */
#include "screens/world/stages/chapter_row.h"

#include "engine/scene/object.h"
#include "engine/toolkit/list/scroll_view.h"
#include "screens/world/stages/chapter_item.h"

namespace StageUI {

COMPONENT(ChapterRow)

namespace {
constexpr float FREE_ABOVE = 6, FREE_RIGHT = 44, GAP = 16;
constexpr float OPEN_WIDTH = 400;                 // of a card beside its stages
constexpr Vec2 CARD(236, 604);                    // one of many, on the lowest screen
constexpr float LIST_WIDTH = 650, LIST_GAP = 14;  // of its stages
}  // namespace

// Without a scroll view above it, the row takes the size of a single card.
Vec2 ChapterRow::Room() const {
    const auto* view = Owner().GetAbove<ScrollView>();
    return view ? view->ViewSize() - Vec2(0, 2 * FREE_ABOVE) : CARD;
}

Rect ChapterRow::Place(const std::vector<Object*>& children) {
    const Vec2 room = Room();
    if (children.size() <= FEW) return Share(children, room - Vec2(FREE_RIGHT, 0));
    // The proportions of CARD are kept: a room 755 high gives a factor of 1.25 and cards of 295 by
    // 755.
    for (const Object* child : children)
        child->Get<ChapterItem>()->SetRoom(CARD * (room.y / CARD.y), {LIST_WIDTH, room.y}, LIST_GAP, false);
    return Table::Place(children);
}

Rect ChapterRow::Share(const std::vector<Object*>& cards, Vec2 room) const {
    const auto count = static_cast<float>(cards.size());
    // Three cards in a room 932 wide get (932 - 32) / 3 = 300 each. The lower bound of one keeps
    // an empty row from dividing by zero.
    const float width = (room.x - GAP * (count - 1)) / std::max(count, 1.0f);
    const ChapterItem* open = nullptr;
    for (const Object* child : cards)
        if (const auto* card = child->Get<ChapterItem>(); card->OpenShare() > 0) open = card;
    const float share = open ? open->OpenShare() : 0;
    for (size_t i = 0; i < cards.size(); ++i) {
        auto* card = cards[i]->Get<ChapterItem>();
        const float home = static_cast<float>(i) * (width + GAP);
        // The open card goes to the left edge, all others to one place beyond the right one.
        const float goal = card == open ? 0 : room.x + FREE_RIGHT + GAP;
        const float shown = card == open ? glm::mix(width, OPEN_WIDTH, share) : width;
        card->SetRoom({shown, room.y}, {room.x - OPEN_WIDTH - GAP, room.y}, GAP, true);
        // Home and goal are left edges, while the position is that of the centre, hence half the
        // width on top.
        cards[i]->SetPosition({glm::mix(home, goal, share) + shown / 2, 0, cards[i]->Position().z});
    }
    return {{0, -room.y / 2}, {room.x, room.y / 2}};
}

}  // namespace StageUI
