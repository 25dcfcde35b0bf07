/*
 * Walks each layout and scene down from its root and reports a companion whose sibling just before
 * it has no ScrollView. That sibling may come from a used layout, as the children are taken
 * merged.
 */
#include "tools/check/lists.h"

#include "tools/check/layout_book.h"
#include "tools/pack/fault.h"

namespace {

constexpr std::string_view COMPANIONS[] = {"ScrollBar", "MoreAside"};

void Walk(const LayoutBook& layouts, const LayoutBook::Element& element, std::vector<std::string>& faults) {
    const std::vector<LayoutBook::Element> children = layouts.Children(element);
    // Starts at the element's own objects: of 5 children with 2 of its own, at 3. The others are
    // visited from the root of their own layout, so nothing is reported twice and a layout that
    // uses itself does not recurse forever.
    for (size_t i = children.size() - LayoutBook::CountObjects(*element.node); i < children.size(); ++i) {
        for (const std::string_view companion : COMPANIONS)
            if (layouts.Has(children[i], companion) &&
                (i == 0 || !layouts.Has(children[i - 1], "ScrollView")))
                faults.emplace_back(
                    ContentFault(*element.source, children[i].node->line,
                                 std::string(companion) + " stands right behind a ScrollView, or nowhere")
                        .what());
        Walk(layouts, children[i], faults);
    }
}

}  // namespace

std::vector<std::string> CheckLists(const LayoutBook& layouts) {
    std::vector<std::string> faults;
    for (const auto& [name, root] : layouts.Roots()) Walk(layouts, root, faults);
    return faults;
}
