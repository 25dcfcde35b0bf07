#include "tools/check/doors.h"

#include <set>

#include "engine/layout/value_text.h"
#include "tools/check/layout_book.h"
#include "tools/pack/fault.h"
#include "ui/menu/doors.h"

namespace {

class DoorCheck {
public:
    explicit DoorCheck(const LayoutBook& layouts) : layouts_(layouts) {}

    std::vector<std::string> Run() {
        for (const auto& [name, root] : layouts_.Roots()) CollectWindows(root);
        for (const auto& [name, root] : layouts_.Roots()) Walk(root);
        return std::move(faults_);
    }

private:
    using Element = LayoutBook::Element;

    void CollectWindows(const Element& element) {
        const Template::Node& node = *element.node;
        std::vector<std::string> windows;
        if (const std::string* list = node.Attribute("_Windows")) ReadText(*list, windows);
        // Those of the menu lie above any scene, each on a screen of its own.
        if (layouts_.Has(element, "TopObject"))
            for (const std::string& window : windows) {
                const auto root = layouts_.Roots().find(window);
                if (root != layouts_.Roots().end() && !layouts_.Has(root->second, "ScreenRoot"))
                    Report(element,
                           window + " needs a ScreenRoot as its root to stand in this list _Windows");
            }
        windows_.insert(windows.begin(), windows.end());
        // The pets' window gives a door to each of its views, which have titles.
        const std::vector<Element> all = layouts_.Descriptions(element);
        if (all.size() > 1 && all[1].node->Attribute("title")) windows_.insert(*node.Attribute("layout"));
        for (const Template::Node& child : node.children) CollectWindows({element.source, &child});
    }

    void Walk(const Element& element) {
        const std::string* to = element.node->Attribute("to");
        if (to && layouts_.Has(element, "Doorway")) {
            const std::string window(Doors::WindowBehind(*to));
            if (!window.empty() && !windows_.contains(window))
                Report(element,
                       "this leads to " + window + ", which is in no list _Windows and no view with a title");
        }
        for (const Template::Node& child : element.node->children) Walk({element.source, &child});
    }

    void Report(const Element& element, const std::string& reason) {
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
