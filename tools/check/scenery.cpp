/*
 * Walks every layout from its root down and gives one fault text, with file and line, for each
 * obstacle in an element that has a Card but no Standing.
 */
#include "tools/check/scenery.h"

#include "tools/check/layout_book.h"
#include "tools/pack/fault.h"

namespace {

void AddHiding(const LayoutBook& layouts, const LayoutBook::Element& element,
               std::vector<std::string>& faults) {
    for (const Template::Node& child : element.node->children) {
        // Card and Standing are asked of the element around the obstacle, while the fault names
        // the obstacle's own line.
        if (child.tag == "add.Obstacle" && layouts.Has(element, "Card") && !layouts.Has(element, "Standing"))
            faults.emplace_back(ContentFault(*element.source, child.line,
                                             "this hides whoever is behind it: an obstacle with a picture "
                                             "needs <add.Standing rank=\"Thing\"/>")
                                    .what());
        // A child keeps the source of its parent.
        AddHiding(layouts, {element.source, &child}, faults);
    }
}

}  // namespace

std::vector<std::string> CheckScenery(const LayoutBook& layouts) {
    std::vector<std::string> faults;
    for (const auto& [name, root] : layouts.Roots()) AddHiding(layouts, root, faults);
    return faults;
}
