/*
 * Turns the tree of a layout into the flat lists from which copies are made, with the layouts
 * named by Use built in. A first pass over the nodes adds items, parts and values and notes the
 * names in field and event attributes as wishes. These are resolved afterwards, because a name may
 * belong to a component that is added further down. What does not fit becomes a line in `faults`,
 * and the work goes on. CheckParts is a step of its own that looks for required fields left
 * without objects.
 */
#include "engine/layout/plan.h"

#include <algorithm>
#include <array>
#include <map>
#include <tuple>

#include "engine/layout/event_call.h"
#include "engine/layout/template.h"
#include "engine/layout/value_text.h"
#include "engine/scene/component.h"
#include "engine/scene/component_types.h"
#include "engine/scene/layers.h"

namespace {

constexpr size_t MOST_OBJECTS = 20'000;
// Attributes with these names bind an operation and are not looked up as fields.
constexpr std::array<std::string_view, 12> EVENTS = {"click",  "press",    "longpress", "dragstart",
                                                     "drag",   "dragend",  "drop",      "change",
                                                     "submit", "finished", "shown",     "hidden"};

class PlanMaker {
public:
    explicit PlanMaker(const Template& source) {
        const std::string* piece = source.Root().Attribute("piece");
        isPiece_ = piece && *piece == "true";
        isScreen_ = source.Root().tag == "Scene" || source.Root().tag == "ScreenRoot";
        files_.push_back({&source, -1});
        AddObject(source.Root(), 0, -1);
        // Other objects start with their tag as name; a root that is still without one takes that
        // of its layout.
        if (plan.items[0].name.empty()) plan.items[0].name = source.Name();
        // Taken in the order in which they were noted, which is also the order of the elements in
        // a list.
        for (const Wish& wish : wishes_) wish.event.empty() ? BindField(wish) : BindEvent(wish);
        plan.items.shrink_to_fit();
        plan.bindings.shrink_to_fit();
        plan.events.shrink_to_fit();
    }

    void CheckParts() {
        // Counts the objects bound to each field of each part, to compare them with its places. A
        // fixed list of 3 with 2 bindings lacks a part; a list of open length is content with 1.
        std::map<std::tuple<int, int, const Field*>, size_t> bound;
        for (const TemplatePlan::Binding& each : plan.bindings)
            ++bound[{each.owner.item, each.owner.part, each.field}];
        for (int item = 0; item < static_cast<int>(plan.items.size()); ++item)
            for (int part = 0; part < static_cast<int>(Item(item).parts.size()); ++part) {
                const TemplatePlan::Part& owner = *Part({item, part});
                if (!owner.type->record) continue;
                for (const Field& field : owner.type->record->fields)
                    if (!field.isOptional && HoldsObjects(field) &&
                        bound[{item, part, &field}] < PlacesOf(*owner.type, field))
                        Fault(owner.file, owner.line,
                              std::string(owner.type->name) + " lacks its part " + std::string(field.name));
            }
    }

    TemplatePlan plan;

private:
    using Node = Template::Node;
    using Place = TemplatePlan::Place;

    // One entry for each time a layout is built in, so the same layout may have several. usedBy is
    // the index of the file with the Use element, and -1 for the outermost.
    struct File {
        const Template* source;
        int usedBy;
    };
    // A name that is looked up once all objects are known.
    struct Wish {
        // Where the attribute stands: the object that a field is to hold, or the source of an
        // event.
        Place place;
        std::string_view event;  // none: a field
        std::string_view name;
        int file;
        int line;
    };

    void Fault(int file, int line, const std::string& reason) {
        plan.faults.push_back(files_[static_cast<size_t>(file)].source->Name() + ":" + std::to_string(line) +
                              ": " + reason);
    }

    int AddObject(const Node& node, int file, int parent) {
        // A Use whose layout cannot be had falls through and becomes a plain object, so that its
        // attributes and children are still looked at.
        if (node.tag == "Use")
            if (TemplateRef used = FindUsed(node, file)) {
                // Both lists grow together, before the recursion adds more: file n is always
                // used[n - 1].
                files_.push_back({used.get(), file});
                plan.used.push_back(used);
                // The root of the used layout takes the place of the Use element, for which no
                // object is made. Describe then puts the attributes of the Use over what that root
                // brought along, and adds its children.
                int item = AddObject(used->Root(), static_cast<int>(files_.size()) - 1, parent);
                // Set before Describe, so that a name given on the Use element wins.
                if (!used->Root().Attribute("name")) Item(item).name = used->Name();
                Describe(node, file, item);
                return item;
            }
        // An item is added before its children, so parents have the lower index and a copy can be
        // built in one pass. Items are reached by index throughout, since adding one may move the
        // others in memory.
        int item = static_cast<int>(plan.items.size());
        plan.items.push_back({.parent = parent, .line = node.line});
        if (parent >= 0) ++plan.items[static_cast<size_t>(parent)].children;
        bool isPlain = node.tag == "Object" || node.tag == "Use" || (node.tag == "Scene" && parent < 0);
        if (parent >= 0) Item(item).name = node.tag;
        if (!isPlain) AddPart(node.tag, node, file, item);
        Describe(node, file, item);
        return item;
    }

    TemplateRef FindUsed(const Node& node, int file) {
        const std::string* name = node.Attribute("layout");
        if (!name) {
            Fault(file, node.line, "which layout to use?");
            return nullptr;
        }
        // Goes outwards through the files that led here. If A uses B and B uses A, the second A is
        // met again at file 0 and refused, which ends the recursion. Using B twice side by side is
        // allowed.
        for (int outer = file; outer >= 0; outer = files_[static_cast<size_t>(outer)].usedBy)
            if (files_[static_cast<size_t>(outer)].source->Name() == *name) {
                Fault(file, node.line, "the layout " + *name + " uses itself");
                return nullptr;
            }
        TemplateRef used = Template::Find(*name);
        if (!used) {
            // Set for a missing layout only; the other faults leave it alone.
            plan.isComplete = false;
            Fault(file, node.line, "no layout named " + *name);
        }
        return used;
    }

    TemplatePlan::Item& Item(int item) { return plan.items[static_cast<size_t>(item)]; }
    // The pointer holds until the next part or item is added.
    TemplatePlan::Part* Part(Place place) {
        return place.part < 0 ? nullptr : &Item(place.item).parts[static_cast<size_t>(place.part)];
    }

    int AddPart(std::string_view type, const Node& node, int file, int item) {
        const ComponentType* known = ComponentType::Find(type);
        // A type that is known but cannot be made counts as unknown.
        if (!known || !known->make) {
            Fault(file, node.line, "no component named " + std::string(type));
            return -1;
        }
        auto& parts = Item(item).parts;
        parts.push_back({known, {}, file, node.line});
        parts.back().values.reserve(node.attributes.size());
        return static_cast<int>(parts.size()) - 1;
    }

    // All that the element says about its object.
    void Describe(const Node& node, int file, int item) {
        // Attributes go to part 0, which is the component named by the tag if there is one. A Use
        // has no component of its own and gets -1, so that DescribePart searches the root for one
        // with the field.
        Place place{item, node.tag == "Use" || Item(item).parts.empty() ? -1 : 0};
        for (const auto& [name, value] : node.attributes) {
            if (name == "layout" && node.tag == "Use") continue;
            if (name == "piece" && &node == &files_[static_cast<size_t>(file)].source->Root()) continue;
            bool fits = true;
            if (!SetOnObject(Item(item), name, value, fits))
                DescribePart(node, name, value, file, place);
            else if (!fits)
                Fault(file, node.line, "unreadable value " + name + "=\"" + value + "\"");
        }
        for (const Node& child : node.children) {
            // Tested before each child, since layouts multiply: one that uses a layout of 200
            // objects 200 times would have 40,000 and stops at 20,000.
            if (plan.items.size() >= MOST_OBJECTS) {
                Fault(file, child.line, "too many objects");
                return;
            }
            // A child "add.Label" becomes a further component of type "Label" on this object; any
            // other child becomes an object below it.
            if (!child.tag.starts_with("add.")) {
                AddObject(child, file, item);
                continue;
            }
            if (!child.children.empty()) Fault(file, child.line, "a further component has no children");
            int part = AddPart(std::string_view(child.tag).substr(4), child, file, item);
            if (part < 0) continue;
            for (const auto& [name, value] : child.attributes)
                DescribePart(child, name, value, file, {item, part});
        }
    }

    // False when the attribute is none that every object has.
    static bool SetOnObject(TemplatePlan::Item& item, std::string_view name, const std::string& value,
                            bool& fits) {
        // The comma makes the answer true whether the value could be read or not. `fits` tells the
        // two apart.
        if (name == "name") return item.name = value, true;
        if (name == "layer") return item.layer = Layers::Number(value), true;
        if (name == "active") return fits = ReadText(value, item.active), true;
        if (name == "x") return fits = ReadText(value, item.position.x), true;
        if (name == "y") return fits = ReadText(value, item.position.y), true;
        if (name == "z") return fits = ReadText(value, item.position.z), true;
        if (name == "scale") {
            // A single number counts for all three axes; other text is read as one number for
            // each.
            float all = 1;
            if (ReadText(value, all))
                item.scale = Vec3(all);
            else
                fits = ReadText(value, item.scale);
            return true;
        }
        if (name == "rotation") {
            // A single number is a turn about z, three are one for each axis. They are given in
            // degrees, while glm builds the rotation from radians. Unreadable text leaves the old
            // rotation.
            Vec3 degrees{0};
            fits = ReadText(value, degrees.z) || ReadText(value, degrees);
            if (fits) item.rotation = Quat(glm::radians(degrees));
            return true;
        }
        return false;
    }

    void DescribePart(const Node& node, const std::string& name, const std::string& value, int file,
                      Place place) {
        if (name == "field") {
            // Names are separated by spaces, and a double space gives no empty name: "a  b" gives
            // the names at 0 and 3. The views point into the text of the node, which must outlast
            // the wishes.
            for (size_t start = 0; start < value.size();) {
                size_t end = std::min(value.find(' ', start), value.size());
                if (end > start)
                    wishes_.push_back(
                        {place, "", std::string_view(value).substr(start, end - start), file, node.line});
                start = end + 1;
            }
            return;
        }
        if (std::ranges::find(EVENTS, name) != EVENTS.end()) {
            wishes_.push_back({place, name, value, file, node.line});
            return;
        }
        TemplatePlan::Part* part = Part(place);
        if (name == "enabled" && part) {
            if (!ReadText(value, part->enabled))
                Fault(file, node.line, "unreadable value enabled=\"" + value + "\"");
            return;
        }
        // What a layout is used with may be meant for any component of its root.
        if (node.tag == "Use")
            for (auto& each : Item(place.item).parts)
                if (each.type->record && each.type->record->FindField(name)) {
                    part = &each;
                    break;
                }
        const Field* field = part && part->type->record ? part->type->record->FindField(name) : nullptr;
        double number = 0;
        // The limits themselves are allowed: with 0 to 1, "1" goes into the plan, while "1.5" is
        // told and left out. Text that is no number goes in untested, and the copy finds out
        // whether it can be read.
        if (field && field->limits && ReadText(value, number) &&
            (number < field->limits->least || number > field->limits->most))
            Fault(file, node.line, "out of bounds: " + name + "=\"" + value + "\"");
        else if (field)
            part->values.push_back({field, value, file, node.line});
        else
            Fault(file, node.line, node.tag + " has no field " + name);
    }

    // The nearest place whose component satisfies `fits`: first among what the same file has laid out, then
    // among all. What a piece adds to its root is for the component that its user puts there.
    template <class Fits>
    Place Nearest(const Wish& wish, bool ownFirst, const Fits& fits) {
        // Each round starts at the object and goes up through its parents. With ownFirst false, as
        // for fields, the object's own component is taken only if nothing above it fits in that
        // round.
        for (bool sameFile : {true, false}) {
            // A part above 0 is not the object's first component. In the second round its own
            // object comes before those above.
            if (!sameFile && wish.place.part > 0) ownFirst = true;
            auto on = [&](int item) -> Place {
                const auto& parts = Item(item).parts;
                for (size_t part = 0; part < parts.size(); ++part)
                    if ((!sameFile || parts[part].file == wish.file) && parts[part].type->record &&
                        fits(*parts[part].type->record))
                        return {item, static_cast<int>(part)};
                return {};
            };
            Place own = on(wish.place.item);
            if (ownFirst && own.item >= 0) return own;
            for (int above = Item(wish.place.item).parent; above >= 0; above = Item(above).parent)
                if (Place found = on(above); found.item >= 0) return found;
            if (own.item >= 0) return own;
        }
        return {};
    }

    static bool HoldsObjects(const Field& field) {
        // Such a field is known by the bind function of its type, or of the element type for a
        // list.
        const bool isList = field.type->kind == ValueType::LIST;
        return (isList ? field.type->element : field.type)->custom.bind != nullptr;
    }

    // A list of fixed length is full, any other has one at least.
    static size_t PlacesOf(const ComponentType& type, const Field& field) {
        size_t places = 0;
        if (field.type->kind == ValueType::LIST) {
            // The length is known only from a component that exists, so one is made to be asked: a
            // fixed list of 4 answers 4, an empty one 0, which counts as 1.
            const auto sample = type.make();
            field.type->list.elements(field.In(dynamic_cast<const void*>(sample.get())), places);
        }
        return std::max<size_t>(places, 1);
    }

    void BindField(const Wish& wish) {
        Place owner = Nearest(wish, false, [&](const Record& record) { return record.FindField(wish.name); });
        if (owner.item < 0) {
            // The field may belong to a component of the layout that uses the piece, so finding
            // none here is no fault.
            if (!isPiece_)
                Fault(wish.file, wish.line, "no component above has a field " + std::string(wish.name));
            return;
        }
        const Field* field = Part(owner)->type->record->FindField(wish.name);
        const bool isList = field->type->kind == ValueType::LIST;
        if (!HoldsObjects(*field)) {
            Fault(wish.file, wish.line, "the field " + std::string(wish.name) + " cannot hold an object");
            return;
        }
        int element = -1;
        if (isList) {
            // One entry serves each list field of each component and is made for its first object.
            // The length so far is the index of the new element: the third object gets 2, and the
            // length becomes 3.
            auto list = std::ranges::find_if(plan.lists, [&](const TemplatePlan::List& known) {
                return known.field == field && known.owner.item == owner.item &&
                       known.owner.part == owner.part;
            });
            if (list == plan.lists.end()) list = plan.lists.insert(list, {owner, field, 0});
            element = list->length++;
        }
        plan.bindings.push_back({owner, field, element, wish.place, wish.file, wish.line});
    }

    void BindEvent(const Wish& wish) {
        // Unlike with fields, the object's own components come before those above it.
        Place target =
            Nearest(wish, true, [&](const Record& record) { return record.FindAction(wish.name); });
        if (target.item < 0) {
            // A whole screen has nothing above it; any other layout may be copied into one.
            if (isScreen_ || !HasAnyOperation(wish.name))
                Fault(wish.file, wish.line, "no component has an operation " + std::string(wish.name));
            else
                plan.events.push_back({wish.place, wish.event, {}, nullptr, wish.name, wish.file, wish.line});
            return;
        }
        // The argument is tested now, so that CallAction will find its type in the table when the
        // event comes.
        const Action* action = Part(target)->type->record->FindAction(wish.name);
        if (CanCall(*action))
            plan.events.push_back({wish.place, wish.event, target, action, wish.name, wish.file, wish.line});
        else
            Fault(wish.file, wish.line, "no event has the argument of " + std::string(wish.name));
    }

    std::vector<File> files_;
    std::vector<Wish> wishes_;
    bool isPiece_ = false;
    bool isScreen_ = false;
};

}  // namespace

TemplatePlan MakeTemplatePlan(const Template& source) {
    return std::move(PlanMaker(source).plan);
}

std::vector<std::string> ListMissingParts(const Template& source) {
    PlanMaker maker(source);
    // Drops what was found while planning, so that the answer holds nothing but missing parts.
    // Template::Faults tells the rest.
    maker.plan.faults.clear();
    maker.CheckParts();
    return std::move(maker.plan.faults);
}
