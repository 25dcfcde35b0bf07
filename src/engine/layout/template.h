#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct TemplatePlan;

// A layout that has been read: what Object::Instantiate copies. Immutable and shared.
//
// Each element is a scene object whose tag is a component type, or <Object> for none. Inside it,
// <add.Type .../> gives that same object a further component.
//   name, layer, active="false", x y z, scale, rotation      place and state of the object; scale is
//                      one number or "1,2,1", rotation is degrees to the left or "x,y,z"
//   enabled="false"    the component is switched off at first
//   field="_Title"     binds the object (or the fitting component on it) to the nearest component above
//                      that has such a field; a field that is a list or array takes one after the other.
//                      Several names are separated by blanks
//   click="OnOk"       (also press longpress dragstart drag dragend drop change submit finished shown
//                      hidden) binds the event to the nearest component, from this object upwards, that has
//                      such an operation; in a layout that code copies also to one above the place where the
//                      copy stands. An object with nothing touchable on it becomes a TouchArea
//   any other          sets the field of that name of the element's component: numbers, texts, colours
//                      "RRGGBB[AA]", vectors "1,2,3", enumerators by name, templates by layout name,
//                      lists with commas
//
// <Use layout="Name"> stands for the root of another layout. Its attributes, components and children are
// added to that root. Names that the other layout does not know itself are looked up in the one that uses
// it; a layout made only for that says piece="true" at its root.
//
// A layout whose root is <Scene> makes a scene of several objects at its top.
class Template {
public:
    struct Node {
        std::string tag;
        int line = 0;
        std::vector<std::pair<std::string, std::string>> attributes;
        std::vector<Node> children;  // add.Type elements, too

        const std::string* Attribute(std::string_view name) const;
    };

    // Refuses damaged text: answers null and puts the place and the reason in `error`.
    static std::shared_ptr<const Template> Read(std::string_view xml, std::string name,
                                                std::string* error = nullptr);
    // Where layouts used inside layouts are found by name. Filled in by the asset layer.
    using Finder = std::function<std::shared_ptr<const Template>(std::string_view name)>;
    static void SetFinder(Finder finder);
    static std::shared_ptr<const Template> Find(std::string_view name);

    const std::string& Name() const { return name_; }
    // Everything in it that no component knows: tags, fields, operations, unreadable values. For the packer.
    std::vector<std::string> Faults() const;
    // The parts that components lack, in this layout and in those that its components make copies of.
    // Whatever is not OPTIONAL in a field list must be there. A piece is only whole where it is used. For the
    // packer, too.
    std::vector<std::string> MissingParts() const;
    const Node& Root() const { return root_; }

private:
    friend class TemplateCopy;
    Template() = default;
    // How to copy it, worked out at the first copy.
    std::shared_ptr<const TemplatePlan> Plan() const;

    std::string name_;
    Node root_;
    mutable std::shared_ptr<const TemplatePlan> plan_;
};

using TemplateRef = std::shared_ptr<const Template>;

// A field that holds a template is set by the name of a layout.
template <class V>
struct FieldTraits;
template <>
struct FieldTraits<TemplateRef> {
    static bool Read(std::string_view text, TemplateRef& value) {
        value = Template::Find(text);
        return value != nullptr;
    }
};
