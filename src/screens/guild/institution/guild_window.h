#pragma once

#include "ui/topbar/stack_window.h"

namespace GuildUI {

// A window of the guild in which contribution points count.
class GuildWindow : public StackWindow {
protected:
    std::vector<Data::ITEM_TYPE> Spends() const override {
        return {Data::ITEM_TYPE::CONTRIBUTION_POINT, Data::ITEM_TYPE::CRISTAL, Data::ITEM_TYPE::GOLD};
    }
};

}  // namespace GuildUI
