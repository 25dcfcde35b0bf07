#pragma once

#include <memory>
#include <vector>

#include "battle/around/zone_manager.h"
#include "data/model/items/item_data.h"
#include "data/model/items/item_shelf.h"

// What the summoner does by itself, face to face with a young monster.
struct CaptureChoice {
    enum class Act { AskPlayer, Feed, Capture, GiveUp };
    Act act = Act::AskPlayer;
    std::shared_ptr<Data::CookItemData> dish = {};  // to feed

    // The gauges are shares of a full one. Only plain dishes that young ones like are given away unasked.
    static CaptureChoice Of(CaptureOption option, float hunger, float satisfaction,
                            const OwnedItems<Data::CookItemData>& dishes);
};

// What a player is offered to feed first, of dishes that stand with the best liked one first: the smallest
// that brings the `missing` satisfaction, or the best when none does. -1: none would help.
int ProposedDish(const std::vector<std::shared_ptr<Data::CookItemData>>& dishes, float missing);
