/*
 * Compares the doors in the layouts with the windows that exist. A first pass over all layouts
 * collects the names in lists _Windows and the views with titles, and checks the listed windows on
 * the way. A second pass looks at every Doorway and reports those whose window was not collected.
 * Both passes add to the same list of faults.
 */
#include "tools/check/doors.h"

#include <set>

#include "engine/layout/value_text.h"
#include "engine/scene/component.h"
#include "tools/check/layout_book.h"
#include "tools/pack/fault.h"
#include "ui/menu/doors.h"
#include "ui/menu/menu_window.h"

namespace {

class DoorCheck {
public:
    explicit DoorCheck(const LayoutBook& layouts) : layouts_(layouts) {}

    std::vector<std::string> Run() {
        // Has to be finished for all layouts before the doors are looked at, since a door may lead
        // to a window that a later layout lists.
        for (const auto& [name, root] : layouts_.Roots()) CollectWindows(root);
        for (const auto& [name, root] : layouts_.Roots()) Walk(root);
        return std::move(faults_);
    }

private:
    using Element = LayoutBook::Element;

    // Goes down through the children. A listed name without a layout of its own is not checked
    // here, but still counts as a window that doors may lead to.
    void CollectWindows(const Element& element) {
        const Template::Node& node = *element.node;
        std::vector<std::string> windows;
        if (const std::string* list = node.Attribute("_Windows")) ReadText(*list, windows);
        for (const std::string& window : windows)
            if (const auto root = layouts_.Roots().find(window); root != layouts_.Roots().end())
                CheckWindow(element, window, root->second);
        windows_.insert(windows.begin(), windows.end());
        // The pets' window gives a door to each of its views, which have titles.
        const std::vector<Element> all = layouts_.Descriptions(element);
        // Such a view is entered under the name in its layout attribute, which is the name a door
        // to it gives.
        if (all.size() > 1 && all[1].node->Attribute("title")) windows_.insert(*node.Attribute("layout"));
        for (const Template::Node& child : node.children) CollectWindows({element.source, &child});
    }

    // Those of the menu lie above any scene, each on a screen of its own; others on the screen of their
    // scene. A door opens the root, so what it leads into stands there.
    void CheckWindow(const Element& list, const std::string& name, const Element& root) {
        const bool isOfMenu = layouts_.Has(list, "TopObject");
        // Wrong in both directions: a window of the menu without a ScreenRoot, and any other
        // window with one.
        if (layouts_.Has(root, "ScreenRoot") != isOfMenu)
            Report(
                root,
                name + (isOfMenu
                            ? " needs a ScreenRoot as its root, since it stands in the menu's list _Windows"
                            : " has a ScreenRoot as its root, which only the menu's windows have: "
                              "<Use layout=\"Window\">"));
        // The cast accepts every class derived from MenuWindow, so a new kind of window needs no
        // entry here.
        if (!layouts_.HasAny(
                root, [](const Component& component) { return dynamic_cast<const MenuWindow*>(&component); }))
            Report(root, name +
                             " stands in a list _Windows, and no component of its root is a window: "
                             "<add.SomeWindow/>");
    }

    void Walk(const Element& element) {
        const std::string* to = element.node->Attribute("to");
        if (to && layouts_.Has(element, "Doorway")) {
            // Empty if the target names no window, and then there is nothing to look for. An
            // attribute "to" on an element without a Doorway is ignored.
            const std::string window(Doors::WindowBehind(*to));
            if (!window.empty() && !windows_.contains(window))
                Report(element,
                       "this leads to " + window + ", which is in no list _Windows and no view with a title");
        }
        // The child keeps the source of its parent, so that a fault names the right document
        // together with the child's line.
        for (const Template::Node& child : element.node->children) Walk({element.source, &child});
    }

    void Report(const Element& element, const std::string& reason) {
        // The fault is not thrown. It only puts document, line and reason into one text.
        faults_.emplace_back(ContentFault(*element.source, element.node->line, reason).what());
    }

    const LayoutBook& layouts_;
    std::set<std::string> windows_;
    std::vector<std::string> faults_;
};

}  // namespace

std::vector<std::string> CheckDoors(const LayoutBook& layouts) {
    return DoorCheck(layouts).Run();
}
