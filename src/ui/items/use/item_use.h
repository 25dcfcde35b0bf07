#pragma once

#include <string>
#include <string_view>

#include "core/kinds.h"

namespace Data {
class ItemDataBase;
}

// Using things up: what each kind of item asks of the server. Bag, summoner and all others use this one way.
namespace ItemUse {

// What the window that asks for the number is called, a source text.
std::string_view TitleOf(Data::ITEM_TYPE kind);
// The most that can be used at once. 0, and the player is told, when there is no room for what is inside.
int MostOf(const Data::ItemDataBase& item);
// What so many bring, in the player's language: a meal's energy, or that it is too much. Empty for everything
// else.
std::string EffectOf(const Data::ItemDataBase& item, int count);
// Uses so many. Nothing is sent, and the player is told why, when the summoner cannot eat that much.
void Send(const Data::ItemDataBase& item, int count);

}  // namespace ItemUse
