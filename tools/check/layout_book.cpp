/*
 * Parses the templates and scenes of a content plan and shows each object as it results from the
 * layouts it uses. The constructor fills files_ and indexes the roots by name. Descriptions
 * follows Use elements through that index, and the questions about components and children all
 * build on its list. Elements are bare pointers into files_, so they are valid only while the book
 * lives.
 */
#include "tools/check/layout_book.h"

#include <algorithm>

#include "engine/scene/component.h"
#include "engine/scene/component_type.h"
#include "tools/pack/plan.h"

namespace {

// Marks a child that is a further component of its parent and no object of its own: "add.Button"
// has the type "Button".
constexpr std::string_view FURTHER = "add.";

bool IsObject(const Template::Node& node) {
    return !node.tag.starts_with(FURTHER);
}

std::string_view TypeOf(const Template::Node& node) {
    return IsObject(node) ? std::string_view(node.tag) : std::string_view(node.tag).substr(FURTHER.size());
}

bool Is(const Template::Node& node, std::string_view component) {
    return TypeOf(node) == component;
}

}  // namespace

LayoutBook::LayoutBook(const ContentPlan& plan) {
    files_.reserve(plan.assets.size());  // elements refer to them
    for (const auto& [name, place] : plan.assets) {
        const BundlePart part = place.asset.part;
        if (part != BundlePart::Template && part != BundlePart::Scene) continue;
        TemplateRef layout = Template::Read(plan.texts.at(place.asset.source), name);
        // A layout that cannot be read gets no root, so a Use of its name ends the chain in
        // Descriptions.
        if (!layout) continue;
        const auto& [source, content] = files_.emplace_back(place.asset.source, std::move(layout));
        roots_[name] = {&source, &content->Root()};
    }
}

std::vector<LayoutBook::Element> LayoutBook::Descriptions(const Element& element) const {
    std::vector<Element> all{element};
    // Without a circle a chain meets each root at most once, so with 3 roots it has at most 4
    // entries, the element included, and the limit cuts off nothing real.
    while (all.size() <= roots_.size()) {  // a layout may use itself, which is a fault of its own
        const Template::Node& last = *all.back().node;
        const std::string* used = last.tag == "Use" ? last.Attribute("layout") : nullptr;
        const auto piece = used ? roots_.find(*used) : roots_.end();
        if (piece == roots_.end()) break;
        all.push_back(piece->second);
    }
    return all;
}

bool LayoutBook::Has(const Element& element, std::string_view component) const {
    return std::ranges::any_of(Descriptions(element), [&](const Element& each) {
        // The tag of an object is itself a component, hence both tests. Child objects are left
        // out, since their components are their own.
        return Is(*each.node, component) ||
               std::ranges::any_of(each.node->children, [&](const Template::Node& child) {
                   return !IsObject(child) && Is(child, component);
               });
    });
}

bool LayoutBook::HasAny(const Element& element, const std::function<bool(const Component&)>& isIt) const {
    for (const Element& each : Descriptions(element)) {
        std::vector<const Template::Node*> parts{each.node};
        for (const Template::Node& child : each.node->children)
            if (!IsObject(child)) parts.push_back(&child);
        for (const Template::Node* part : parts) {
            const ComponentType* type = ComponentType::Find(TypeOf(*part));
            // The component is made only to be asked: attributes from the layout are not applied
            // to it. Tags without a known type or a make function are passed over.
            if (type && type->make && isIt(*type->make())) return true;
        }
    }
    return false;
}

std::vector<LayoutBook::Element> LayoutBook::Children(const Element& element) const {
    std::vector<Element> children;
    const std::vector<Element> all = Descriptions(element);
    // Backwards, from the innermost layout to the element. If it has 2 objects and uses a layout
    // with 3, those 3 get the places 0 to 2 and its own 3 and 4. CheckLists relies on its own
    // being last.
    for (auto each = all.rbegin(); each != all.rend(); ++each)
        for (const Template::Node& child : each->node->children)
            if (IsObject(child)) children.push_back({each->source, &child});
    return children;
}

size_t LayoutBook::CountObjects(const Template::Node& node) {
    return size_t(std::ranges::count_if(node.children, IsObject));
}
