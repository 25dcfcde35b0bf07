/*
 * Parses the text of a layout with pugixml and copies it into the template's own tree of nodes, so
 * nothing refers to the parsed document afterwards. Template::Read either returns a finished
 * template or null with a reason. Finding other layouts by name is left to a function that
 * SetFinder must have put in place; until then Find answers null. Plan works out how to copy a
 * template and keeps the result once it is complete.
 */
#include "engine/layout/template.h"

#include <algorithm>
#include <pugixml.hpp>

#include "engine/layout/plan.h"

namespace {

// The root has depth 0, so 100 levels may lie below it. This bounds the recursion of
// NodeReader::Read.
constexpr int DEEPEST = 100;

Template::Finder finder;

// Turns the parsed text into nodes and finds what no layout may hold.
class NodeReader {
public:
    NodeReader(std::string_view text, std::string& error) : text_(text), error_(error) {}

    // Asked for rising places only.
    int LineAt(std::ptrdiff_t place) {
        // Only the text since the last place is counted, so a whole layout is scanned once. The
        // clamp also turns the -1 of an unknown offset into 0, which leaves the line as it is.
        auto to = text_.begin() + std::clamp<std::ptrdiff_t>(place, 0, std::ssize(text_));
        if (to > counted_) {
            line_ += static_cast<int>(std::count(counted_, to, '\n'));
            counted_ = to;
        }
        return line_;
    }

    bool Read(const pugi::xml_node& from, Template::Node& node, int depth) {
        node.tag = from.name();
        node.line = LineAt(from.offset_debug());
        if (depth > DEEPEST) return Refuse(node.line, "too many elements inside each other");
        for (const pugi::xml_attribute& attribute : from.attributes()) {
            // Attribute() answers the first match, so a second value would be lost without a word.
            if (node.Attribute(attribute.name()))
                return Refuse(node.line, std::string("attribute twice: ") + attribute.name());
            node.attributes.emplace_back(attribute.name(), attribute.value());
        }
        for (const pugi::xml_node& child : from.children()) {
            // The default parse options drop comments and blank text, so they don't end up here.
            if (child.type() != pugi::node_element)
                return Refuse(LineAt(child.offset_debug()), "text outside of an attribute");
            // The reference to the new child is used only inside this call, before the next
            // emplace_back can move the children.
            if (!Read(child, node.children.emplace_back(), depth + 1)) return false;
        }
        return true;
    }

    bool Refuse(int line, const std::string& reason) {
        error_ = std::to_string(line) + ": " + reason;
        return false;
    }

private:
    std::string_view text_;
    std::string& error_;
    std::string_view::iterator counted_ = text_.begin();
    int line_ = 1;
};

bool ReadRoot(std::string_view xml, Template::Node& root, std::string& error) {
    NodeReader reader(xml, error);
    pugi::xml_document document;
    // With the encoding given as UTF-8 the offsets that pugixml reports can be counted in `xml`
    // itself.
    auto result = document.load_buffer(xml.data(), xml.size(), pugi::parse_default, pugi::encoding_utf8);
    if (!result) return reader.Refuse(reader.LineAt(result.offset), result.description());
    pugi::xml_node first = document.first_child();
    if (first.type() != pugi::node_element || first.next_sibling())
        return reader.Refuse(1, "a layout is one element");
    return reader.Read(first, root, 0);
}

}  // namespace

const std::string* Template::Node::Attribute(std::string_view name) const {
    for (const auto& [known, value] : attributes)
        if (known == name) return &value;
    return nullptr;
}

std::shared_ptr<const Template> Template::Read(std::string_view xml, std::string name, std::string* error) {
    std::shared_ptr<Template> read(new Template);
    std::string reason;
    read->name_ = std::move(name);
    // A fault reads like "Shop:12: attribute twice: x", with the layout, the line and the reason.
    if (ReadRoot(xml, read->root_, reason)) return read;
    if (error) *error = read->name_ + ":" + reason;
    return nullptr;
}

void Template::SetFinder(Finder next) {
    finder = std::move(next);
}

std::shared_ptr<const Template> Template::Find(std::string_view name) {
    return finder ? finder(name) : nullptr;
}

std::shared_ptr<const TemplatePlan> Template::Plan() const {
    if (plan_) return plan_;
    auto plan = std::make_shared<const TemplatePlan>(MakeTemplatePlan(*this));
    // A layout that it uses may still be on its way.
    if (plan->isComplete) plan_ = plan;
    return plan;
}
