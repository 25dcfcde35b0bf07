#pragma once

class CardCell;
namespace Data {
class ItemDataBase;
}

// The card of an item, with its count.
void ShowItem(CardCell& cell, const Data::ItemDataBase& item);
