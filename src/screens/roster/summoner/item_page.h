#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "ui/items/list/item_tab.h"

namespace SummonerInfoUI {

// A page with a list of things that the summoner can wear or use: stands beside the list and its manager.
class ItemPage : public Component {
public:
    void Show(ItemTab tab);

    void Created() override;

    FIELDS(ItemPage)
};

}  // namespace SummonerInfoUI
