/*
 * Places a shop's goods in a scroll view, on shelves or on a counter. Shelves spreads them over
 * the width and keeps the cell size and the lines, from which ShelfBoards sets the boards, fills
 * the room below with empty ones and seats the guest. It settles the goods before it reads them,
 * as old counts would put the boards in wrong places. CounterGoods works without these two, sizes
 * its goods itself and tells a ShopKeeper above it how high the counter is.
 */
#include "ui/shop/shelves.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/widget.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/shop/shop_keeper.h"

COMPONENT(Shelves)
COMPONENT(ShelfBoards)
COMPONENT(CounterGoods)

namespace {
constexpr float BOARD = 28;       // its front
constexpr float SKIRTING = 30;    // what the list keeps free above its first goods and below its last board
constexpr float HOUSEHOLD = 222;  // the width of what stands on the first empty board
constexpr float LARGEST = 1.25f;
constexpr float BEHIND_GOODS = 1.05f;  // of their height: a counter's back board
}  // namespace

Vec2 Shelves::PlaceOf(int index) const {
    const int line = index / std::max(inLine_, 1), along = index - line * inLine_;
    const Vec2 place = (Vec2(along, line) + 0.5f) * cell_;
    return {place.x - cell_.x * static_cast<float>(inLine_) / 2, -place.y};
}

Rect Shelves::Place(const std::vector<Object*>& children) {
    const auto* view = Owner().GetAbove<ScrollView>();
    const int count = static_cast<int>(children.size());
    inLine_ = lines_ = 0;
    if (!view || count == 0) return {};
    const float width = view->ViewSize().x;
    const int most = std::max(static_cast<int>(width / narrowest), 1);
    // Lines first, then the goods evenly among them: at a width of 800 there is room for 4, so 5
    // goods need 2 lines and get 3 places in each instead of 4 and 1.
    lines_ = (count + most - 1) / most;
    inLine_ = (count + lines_ - 1) / lines_;
    cell_ = {width / static_cast<float>(inLine_), height};
    for (int i = 0; i < count; ++i) {
        Object& tile = *children[static_cast<size_t>(i)];
        tile.SetPosition({PlaceOf(i), tile.Position().z});
    }
    return {{-width / 2, -height * static_cast<float>(lines_)}, {width / 2, 0}};
}

void ShelfBoards::Created() {
    if (Shelves* goods = Goods()) goods->TellSizeTo(*this);
}

Shelves* ShelfBoards::Goods() const {
    const auto* cells = Owner().GetAbove<CellGrid>();
    auto* goods = cells ? dynamic_cast<Shelves*>(cells->Layout()) : nullptr;
    if (goods) goods->Settle();  // its lines are those of what stands there now
    return goods;
}

Vec2 ShelfBoards::LargestCell() const {
    const Shelves* goods = Goods();
    return goods ? goods->LargestCell() * Vec2(goods->InLine(), 1) : Vec2(0);
}

int ShelfBoards::Boards() const {
    const Shelves* goods = Goods();
    const auto* view = Owner().GetAbove<ScrollView>();
    if (!goods || !view || goods->Lines() == 0) return 0;
    const float height = goods->LargestCell().y;
    const float free = view->ViewSize().y - height * static_cast<float>(goods->Lines());
    // The first empty board needs `least`, each further one a full height: a view of 800 with one
    // line of 257 has 543 free, which gives 1 + 1. Too little room is tested apart, because the
    // cast would turn a small negative quotient into 0 and still add a board.
    return goods->Lines() + (free < least ? 0 : 1 + static_cast<int>((free - least) / height));
}

void ShelfBoards::Resized() {
    Shelves* goods = Goods();
    if (!goods) return;
    const int taken = static_cast<int>(goods->Count()), boards = Boards();
    while (static_cast<int>(boards_.size()) < boards)
        boards_.emplace_back(Object::Instantiate(*board, &Owner()).Get<Widget>());
    for (int i = 0; i < static_cast<int>(boards_.size()); ++i)
        boards_[static_cast<size_t>(i)]->Owner().SetActive(i < boards);
    _Guest->SetActive(taken < boards * goods->InLine());
    _Household->Owner().SetActive(goods->Lines() < boards);
    Reposition();
}

Rect ShelfBoards::Place(const std::vector<Object*>&) {
    Shelves* goods = Goods();
    const auto* view = Owner().GetAbove<ScrollView>();
    if (!goods || !view || goods->Lines() == 0) return {};
    const Vec2 size = LargestCell();
    const float sold = size.y * static_cast<float>(goods->Lines());
    const int empty = std::max(Boards() - goods->Lines(), 1);
    const float room = std::max((view->ViewSize().y - SKIRTING - sold) / static_cast<float>(empty), least);
    const auto middleOf = [&](int line) {
        const int free = line - goods->Lines();
        if (free < 0) return -size.y * (static_cast<float>(line) + 0.5f);
        // Each empty board has an equal share of the room and keeps to the lowest `least` of it: a
        // share of 200 leaves 66 free above.
        return -sold - room * static_cast<float>(free + 1) + least - size.y / 2;
    };
    for (int i = 0; i < static_cast<int>(boards_.size()); ++i) {
        boards_[static_cast<size_t>(i)]->SetSize(size);
        boards_[static_cast<size_t>(i)]->Owner().SetPosition({0, middleOf(i), 0});
    }

    // Both grow with the room above an empty board, as long as they have it side by side.
    const float stand = least - BOARD, place = size.x / static_cast<float>(goods->InLine());
    // With a room of 134 the first term is 0.9 and the clamp holds the scale at 1; 150 gives about
    // 1.05.
    const float large =
        std::clamp(std::min((room - BOARD) / stand - 0.1f, (size.x - place) / HOUSEHOLD), 1.0f, LARGEST);
    // The shift keeps the point that lies `stand` below the top where it was, so that what grows
    // still stands on its board: 257 high at 1.25, it moves down by about 5.6.
    const auto put = [&](Object& who, Vec2 middle, float scale) {
        who.SetScale(Vec3(scale, scale, 1));
        who.SetPosition({middle.x, middle.y + (1 - scale) * (size.y / 2 - stand), 0});
    };
    _Household->SetSize({size.x / large, size.y});
    put(_Household->Owner(), {0, middleOf(goods->Lines())}, large);
    const int taken = static_cast<int>(goods->Count()), line = taken / goods->InLine();
    const bool isAmongGoods = line < goods->Lines();
    put(*_Guest, {goods->PlaceOf(taken).x, middleOf(line)}, isAmongGoods ? 1 : large);
    return {};
}

Rect CounterGoods::Place(const std::vector<Object*>& children) {
    const auto* view = Owner().GetAbove<ScrollView>();
    const int count = static_cast<int>(children.size());
    if (!view || count == 0) return {};
    const Vec2 all = view->ViewSize();
    const bool isFew = count <= 2;
    const float below = count > 1 ? words : 0;
    const Vec2 room(count == 1 ? alone : isFew ? pair : all.x, all.y - below);
    const int most = isFew ? count : std::max(static_cast<int>(room.x / narrowest), 1);
    const int lines = (count + most - 1) / most, inLine = (count + lines - 1) / lines;
    const float height = std::clamp((room.y - (isFew ? 0 : face)) / static_cast<float>(lines), lowest,
                                    count == 1 ? highest : high);
    // Lines that fit stand at the bottom of the view; where they need more than the room, they
    // begin at 0 and run on below it.
    float top = std::min(height * static_cast<float>(lines) - room.y, 0.0f);
    if (auto* keeper = Owner().GetAbove<ShopKeeper>()) {
        const float before = height * static_cast<float>(lines - 1);
        keeper->SetCounter(board + below, before, isFew ? 0 : before + (height - board) * BEHIND_GOODS);
        keeper->SetWidth(count == 2 ? besidePair : 0);
        keeper->SetSeen(isFew || 2 * (room.y - height * static_cast<float>(lines)) >= face);
    }
    for (int first = 0; first < count; first += inLine, top -= height) {
        const int here = std::min(inLine, count - first);
        largest_ = {room.x / static_cast<float>(inLine), height};
        // Centres a shorter last line: 2 pieces where 3 have room begin half a place further in.
        const float free = static_cast<float>(inLine - here) / 2;
        for (int i = 0; i < here; ++i) {
            Object& piece = *children[static_cast<size_t>(first + i)];
            piece.Get<Widget>()->SetSize(largest_);
            piece.SetPosition(
                {(free + static_cast<float>(i) + 0.5f) * largest_.x - all.x / 2 + (count == 1 ? aside : 0),
                 top - height / 2, piece.Position().z});
        }
    }
    return {{-all.x / 2, top - below}, {all.x / 2, 0}};
}
