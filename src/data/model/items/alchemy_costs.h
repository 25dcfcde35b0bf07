#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "core/kinds.h"

namespace JsonData {
struct AlchemyConfigData;
struct EquipItems;
}  // namespace JsonData

namespace Data {
class ItemDataBase;
}

// What the alchemy of pet equipment takes and brings.
namespace AlchemyCosts {

// What counts about a piece.
struct Piece {
    int make = 0;  // nNamedType of its row
    int tier = 0, grade = 0;

    static Piece Of(const Data::ItemDataBase& item);
};
using Pieces = std::span<const Piece>;

struct Material {
    Data::ITEM_TYPE kind = Data::ITEM_TYPE::DIAMOND;
    int item = 0;
    int64_t count = 0;
    bool operator==(const Material&) const = default;
};
struct Bill {
    Data::ITEM_TYPE moneyType = Data::ITEM_TYPE::GOLD;
    int64_t money = 0;
    std::vector<Material> materials;
    bool operator==(const Bill&) const = default;
};

// The whole numbers around an average: the new piece's tier or grade is one of them.
struct Around {
    int low = 0, high = 0;
    bool operator==(const Around&) const = default;
};
Around AverageOf(Pieces pieces, int Piece::* value);

// For two pieces or more.
Bill ComposeCost(const JsonData::AlchemyConfigData& rules, Pieces pieces);
// Out of GlobalData::MAX_RATE; none when so many pieces have no chance of their own.
std::optional<int> ComposeChance(const JsonData::AlchemyConfigData& rules, size_t count);

// None for a make that cannot be softened.
std::optional<Bill> SoftenCost(const JsonData::EquipItems& tables, const Piece& target);

// The price, and what the pieces turn into, with all that comes on top. A piece of an unknown make counts
// for nothing.
Bill DisassembleYield(const JsonData::EquipItems& tables, Pieces pieces);

}  // namespace AlchemyCosts
