/*
 * Plays through the alchemy from the menu: five pieces are fused, one is softened with four
 * others, and eight are chosen to be taken apart, with pictures between the steps. The helpers
 * turn the cells of a view's list into paths that Player::Touch can find. They read the list as it
 * stands at that moment, so a view has to be open before they are called, and its list is read
 * again after a step that changes it. An empty list ends in a Stuck, and one that is merely too
 * short in the exception of at().
 */
#include "app/tour/stops/stops.h"

#include <algorithm>

#include "app/tour/player.h"
#include "data/model/items/item_data.h"
#include "ui/items/list/item_list_view.h"
#include "ui/pieces/list/reading_order.h"

namespace {

// What can be seen of a view's list, in its order.
std::vector<const ItemPortrait*> ShownCells(const std::string& view) {
    // More than the eight cells that the longest loop below touches. Cells after these are left
    // out, as a finger might not reach them.
    constexpr size_t IN_SIGHT = 12;
    std::vector<const ItemPortrait*> cells;
    for (const auto& [key, cell] : World::Current().FindObject(view)->Get<ItemListView>()->GetItemList())
        if (cell) cells.push_back(cell.get());
    // Sorted by place on the screen, so that the cut below keeps the first cells in reading order.
    std::ranges::sort(cells, {}, [](const ItemPortrait* cell) { return ReadingOrder(cell->Owner()); });
    if (cells.size() > IN_SIGHT) cells.resize(IN_SIGHT);
    return cells;
}

std::vector<std::string> NamesOf(const std::string& view, const std::vector<const ItemPortrait*>& cells) {
    std::vector<std::string> names;
    // The view stands in front because several views have an AlchemyList.
    for (const ItemPortrait* cell : cells) names.push_back(view + "/AlchemyList/" + cell->Owner().Name());
    // Callers may therefore take front() of the result without asking whether it is empty.
    if (names.empty()) throw Player::Stuck("there is nothing in " + view);
    return names;
}
std::vector<std::string> CellsOf(const std::string& view) {
    return NamesOf(view, ShownCells(view));
}
// What softens a piece must not be weaker.
std::vector<std::string> WeakestOf(const std::string& view) {
    std::vector<const ItemPortrait*> cells = ShownCells(view);
    // Tier counts before grade. Equal pieces keep their reading order, as the sort is stable.
    std::ranges::stable_sort(cells, {}, [](const ItemPortrait* cell) {
        return std::pair(cell->ItemData->GetTier(), cell->ItemData->GetGrade());
    });
    // The least grade is that of the first cell after sorting, read once before anything is
    // erased. With (tier, grade) of (1,3), (1,4) and (2,2) it is 3, so (2,2) goes although its
    // tier is higher.
    std::erase_if(cells, [&, least = cells.empty() ? 0 : cells.front()->ItemData->GetGrade()](
                             const ItemPortrait* cell) { return cell->ItemData->GetGrade() < least; });
    return NamesOf(view, cells);
}

}  // namespace

void Tour::LookAtAlchemy(Player& player, const Look& look, const Look& lookInAllShapes) {
    auto add = [&](const std::string& view, const std::string& cell) {
        player.Touch(cell);
        player.Touch(view + "/ItemAct");
        player.Pass(0.3);
    };
    player.Touch("MenuButton");
    player.Touch("Alchemy");
    look("AlchemyCompose", "alchemy");
    player.Touch(CellsOf("AlchemyCompose").front());
    lookInAllShapes("AlchemyDetail", "alchemy-piece");
    player.Touch("AlchemyDetail/Close");
    player.Pass(0.3);
    const std::vector<std::string> pieces = CellsOf("AlchemyCompose");
    // All five names were taken before the first piece goes in, so an index means the same piece
    // throughout the loop.
    for (size_t i = 0; i < 5; ++i) add("AlchemyCompose", pieces.at(i));  // as many are sure to become one
    lookInAllShapes("AlchemyCompose", "alchemy-fusing");
    player.Touch("Compose");
    look("PopupOkCancel", "alchemy-question");
    player.Touch("PopupOkCancel/Ok");
    look("Melting", "alchemy-melting");
    player.See("AlchemySuccess");
    player.Pass(0.5);
    lookInAllShapes("AlchemySuccess", "alchemy-fused");
    player.Touch("AlchemySuccess/ItemAct");

    player.Touch("DUCTILITY");
    look("AlchemyDuctility", "alchemy-softening-nothing");
    add("AlchemyDuctility", CellsOf("AlchemyDuctility").front());
    lookInAllShapes("AlchemyDuctility", "alchemy-softening");
    player.Touch("AlchemyDuctility/Target");
    const std::vector<std::string> weak = WeakestOf("AlchemyDuctility");
    for (size_t i = 0; i < 4; ++i) add("AlchemyDuctility", weak.at(i));
    player.Touch("Soften");
    player.Touch("PopupOkCancel/Ok");
    lookInAllShapes("AlchemySoftened", "alchemy-softened");
    player.Touch("SoftenedOk");
    player.Touch("DISASSEMBLE");
    look("AlchemyDisassemble", "alchemy-nothing-apart");
    const std::vector<std::string> cells = CellsOf("AlchemyDisassemble");
    for (size_t i = 0; i < 8; ++i) player.Touch(cells.at(i));
    lookInAllShapes("AlchemyDisassemble", "alchemy-taking-apart");
    player.Touch("TopBack");
}
