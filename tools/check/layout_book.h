#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/layout/template.h"

class Component;
struct ContentPlan;

// All layouts and scenes of the content, to follow what they use of each other.
class LayoutBook {
public:
    struct Element {
        const std::string* source;  // the file in which it stands
        const Template::Node* node;
    };

    explicit LayoutBook(const ContentPlan& plan);
    LayoutBook(const LayoutBook&) = delete;
    LayoutBook& operator=(const LayoutBook&) = delete;

    // The roots, by name.
    const std::map<std::string, Element, std::less<>>& Roots() const { return roots_; }

    // All that describes one object: the element itself, the root of the layout that it uses, and so on.
    std::vector<Element> Descriptions(const Element& element) const;
    bool Has(const Element& element, std::string_view component) const;
    // Whether one of the object's components is of that kind.
    bool HasAny(const Element& element, const std::function<bool(const Component&)>& isIt) const;
    // The objects in it, in their order: what a piece brings comes before what its user adds.
    std::vector<Element> Children(const Element& element) const;
    static size_t CountObjects(
        const Template::Node& node);  // of these, those that stand in the element itself

private:
    std::vector<std::pair<std::string, TemplateRef>> files_;
    std::map<std::string, Element, std::less<>> roots_;
};
