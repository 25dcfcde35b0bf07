#include "tools/check/doors.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/layout/template.h"
#include "engine/layout/value_text.h"
#include "tools/pack/fault.h"
#include "tools/pack/plan.h"
#include "ui/menu/doors.h"

namespace {

class DoorCheck {
public:
    explicit DoorCheck(const ContentPlan& plan) {
        for (const auto& [name, place] : plan.assets) {
            const BundlePart part = place.asset.part;
            if (part != BundlePart::Template && part != BundlePart::Scene) continue;
            const std::string& source = place.asset.source;
            if (const auto layout = Template::Read(plan.texts.at(source), name))
                layouts_[name] = {source, layout};
        }
    }

    std::vector<std::string> Run() {
        for (const auto& [name, layout] : layouts_) CollectWindows(layout.content->Root());
        for (const auto& [name, layout] : layouts_) Walk(layout.source, layout.content->Root());
        return std::move(faults_);
    }

private:
    struct Layout {
        std::string source;
        TemplateRef content;
    };

    void CollectWindows(const Template::Node& node) {
        std::vector<std::string> windows;
        if (const std::string* list = node.Attribute("_Windows")) ReadText(*list, windows);
        windows_.insert(windows.begin(), windows.end());
        // The pets' window gives a door to each of its views, which have titles.
        const Template::Node* piece = PieceOf(node);
        if (piece && piece->Attribute("title")) windows_.insert(*node.Attribute("layout"));
        for (const Template::Node& child : node.children) CollectWindows(child);
    }

    // The root of the layout that stands there; null when it is no <Use>.
    const Template::Node* PieceOf(const Template::Node& node) const {
        const std::string* used = node.tag == "Use" ? node.Attribute("layout") : nullptr;
        const auto piece = used ? layouts_.find(*used) : layouts_.end();
        return piece != layouts_.end() ? &piece->second.content->Root() : nullptr;
    }

    // The component itself, or a piece that has it on its root.
    bool IsDoorway(const Template::Node& node) const {
        if (node.tag == "Doorway" || node.tag == "add.Doorway") return true;
        const Template::Node* piece = PieceOf(node);
        return piece && std::ranges::any_of(piece->children, [](const Template::Node& child) {
                   return child.tag == "add.Doorway";
               });
    }

    void Walk(const std::string& source, const Template::Node& node) {
        const std::string* to = node.Attribute("to");
        if (to && IsDoorway(node)) {
            const std::string window(Doors::WindowBehind(*to));
            if (!window.empty() && !windows_.contains(window))
                faults_.emplace_back(
                    ContentFault(
                        source, node.line,
                        "this leads to " + window + ", which is in no list _Windows and no view with a title")
                        .what());
        }
        for (const Template::Node& child : node.children) Walk(source, child);
    }

    std::map<std::string, Layout, std::less<>> layouts_;
    std::set<std::string> windows_;
    std::vector<std::string> faults_;
};

}  // namespace

std::vector<std::string> CheckDoors(const ContentPlan& plan) {
    return DoorCheck(plan).Run();
}
