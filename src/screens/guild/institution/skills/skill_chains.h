#pragma once

#include <vector>

#include "engine/toolkit/widget/widget.h"

namespace GuildUI {

// The chains between the skills of a tree: gold as far as the way is open, then only dotted.
class SkillChains : public Widget {
public:
    // From the right edge of one skill to the left edge of the next. Where they stand in other rows, it
    // bends.
    struct Chain {
        Vec2 from{0}, to{0};
        float open = 0;  // share of the way
    };
    void Show(std::vector<Chain> chains);
    void SetOpen(size_t chain, float share);

protected:
    void Draw(DrawList& list, const Color& shownColor) override;

private:
    std::vector<Chain> chains_;
    std::vector<std::vector<Vec2>> dots_;  // of each

    FIELDS_OF(SkillChains, Widget)
};

}  // namespace GuildUI
