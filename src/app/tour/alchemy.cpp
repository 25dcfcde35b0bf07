#include "app/tour/alchemy.h"

#include <algorithm>

#include "app/tour/player.h"
#include "ui/items/list/item_list_view.h"

namespace {

// The cells of a view's list as they stand there.
std::vector<std::string> CellsOf(const std::string& view) {
    std::vector<const ItemPortrait*> cells;
    for (const auto& [key, cell] : World::Current().FindObject(view)->Get<ItemListView>()->GetItemList())
        if (cell) cells.push_back(cell.get());
    std::ranges::sort(cells, {}, [](const ItemPortrait* cell) {
        const Vec3& place = cell->Owner().Position();
        return std::pair(-place.y, place.x);
    });
    std::vector<std::string> names;
    for (const ItemPortrait* cell : cells) names.push_back(view + "/AlchemyList/" + cell->Owner().Name());
    return names;
}

}  // namespace

void Tour::LookAtAlchemy(Player& player,
                         const std::function<void(const char* object, const char* name)>& look,
                         const std::function<void(const char* object, const char* name)>& lookInAllShapes) {
    auto pick = [&](const std::string& view, size_t first, size_t end) {
        const std::vector<std::string> cells = CellsOf(view);
        for (size_t i = first; i < end; ++i) {
            player.Touch(cells.at(i));
            player.Touch(view + "/ItemAct");
            player.Pass(0.3);
        }
    };
    player.Touch("MenuButton");
    player.Touch("Alchemy");
    look("AlchemyCompose", "alchemy");
    player.Touch(CellsOf("AlchemyCompose").front());
    lookInAllShapes("AlchemyDetail", "alchemy-piece");
    player.Touch("AlchemyDetail/Close");
    player.Pass(0.3);
    pick("AlchemyCompose", 0, 5);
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
    pick("AlchemyDuctility", 0, 1);
    lookInAllShapes("AlchemyDuctility", "alchemy-softening");
    player.Touch("DISASSEMBLE");
    look("AlchemyDisassemble", "alchemy-nothing-apart");
    const std::vector<std::string> cells = CellsOf("AlchemyDisassemble");
    for (size_t i = 0; i < 8; ++i) player.Touch(cells.at(i));
    lookInAllShapes("AlchemyDisassemble", "alchemy-taking-apart");
    player.Touch("TopBack");
}
