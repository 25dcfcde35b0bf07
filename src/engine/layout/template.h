#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// A layout that has been read: what Object::Instantiate copies. Immutable and shared.
//
// Each element is a scene object whose tag is a component type (or <Object> for none, or <Use layout="Name">
// for another layout). Inside it, <add.Type .../> gives that same object a further component.
//   name, tag, layer, active="false", x y z, scale, rotation      place and state of the object
//   field="_Title"     binds the object (or the fitting component on it) to the nearest component above
//                      that has such a field; a field that is a list or array takes one after the other
//   click="OnOk"       (also press, longpress, dragstart, drag, drop, change, submit, finished) binds the
//                      event to the nearest component above that has such an operation
//   any other          sets the field of that name of the element's component: numbers, texts, colours
//                      "RRGGBB[AA]", vectors "1,2,3", enumerators by name, templates by layout name
class Template {
public:
    // Refuses damaged text: answers null and puts the place and the reason in `error`.
    static std::shared_ptr<const Template> Read(std::string_view xml, std::string name, std::string* error);
    // Where layouts used inside layouts are found by name. Filled in by the asset layer.
    using Finder = std::function<std::shared_ptr<const Template>(std::string_view name)>;
    static void SetFinder(Finder finder);

    const std::string& Name() const { return name_; }
    // Everything in it that no component knows: tags, fields, operations. For the packer.
    std::vector<std::string> Faults() const;

    struct Node;
    const Node& Root() const { return *root_; }
    ~Template();

private:
    Template() = default;
    std::string name_;
    std::unique_ptr<Node> root_;
};

using TemplateRef = std::shared_ptr<const Template>;
