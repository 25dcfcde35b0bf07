#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/layout/template.h"
#include "engine/maths.h"
#include "engine/scene/component_type.h"

// How to copy a template: one flat list of objects, parents first, with the layouts that it uses filled in
// and all names looked up. Its texts are those of the layouts. What has a line has the use of a layout that
// it comes from, too (`file`): 0 is the template itself, n is used[n - 1].
struct TemplatePlan {
    struct Value {
        const Field* field;
        std::string_view text;
        int file;
        int line;
    };
    struct Part {
        const ComponentType* type;
        std::vector<Value> values;
        int file;
        int line;
        bool enabled = true;
    };
    struct Item {
        int parent = -1;
        int children = 0;
        int line = 0;
        std::string_view name = {};
        int layer = -1;  // as the parent
        bool active = true;
        Vec3 position{0};
        Quat rotation{1, 0, 0, 0};
        Vec3 scale{1};
        std::vector<Part> parts = {};
    };
    struct Place {
        int item = -1;
        int part = -1;  // none: the object itself
    };
    // The object, or a component on it, goes into a field of the owner.
    struct Binding {
        Place owner;
        const Field* field;
        int element;  // of a list, else -1
        Place bound;
        int file;
        int line;
    };
    struct List {
        Place owner;
        const Field* field;
        int length;
    };
    struct EventBinding {
        Place source;
        std::string_view event;
        Place target;  // none: the nearest above the copy that has the operation, when it happens
        const Action* action;
        std::string_view operation;
        int file;
        int line;
    };

    std::vector<TemplateRef> used;
    std::vector<Item> items;
    std::vector<List> lists;
    std::vector<Binding> bindings;
    std::vector<EventBinding> events;
    std::vector<std::string> faults;
    bool isComplete = true;  // all layouts that it uses were there
};

TemplatePlan MakeTemplatePlan(const Template& source);
// What its components lack, in the words of a fault.
std::vector<std::string> ListMissingParts(const Template& source);
