// Copies of templates: every object and component is there and bound before any hook runs.
#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <unordered_map>

#include "engine/layout/event_call.h"
#include "engine/layout/plan.h"
#include "engine/layout/readiness.h"
#include "engine/layout/template.h"
#include "engine/layout/value_text.h"
#include "engine/scene/world/state.h"

// Builds the objects that a plan lists, in its order, so that an item and its object have the same
// index. Values are read while an object is made; then lists get their length, and only then are
// fields and events bound, since a binding may lead to any object of the copy. The pointers in
// `objects` own nothing: whoever does not pass them on has to Delete the root.
class TemplateCopy {
public:
    // What does not fit is skipped; its line and the reason go to `faults` if that is wanted.
    TemplateCopy(const Template& source, Object* parent, std::vector<std::string>* faults = nullptr)
        : source_(source), plan_(source.Plan()), faults_(faults) {
        objects.reserve(plan_->items.size());
        for (const TemplatePlan::Item& item : plan_->items) Add(item, parent);
        for (const TemplatePlan::List& list : plan_->lists) MakeRoom(list);
        for (const TemplatePlan::Binding& binding : plan_->bindings) Bind(binding);
        for (const TemplatePlan::EventBinding& event : plan_->events) Bind(event);
    }

    // The objects of a scene stand at its top. Answers them, the root of the layout among them if it is
    // one of them.
    std::vector<Object*> TakeTops() {
        // The root of a scene only holds the others. They are taken from it before it is deleted,
        // so that they survive it. Its entry leaves `objects` as well, after which the indices no
        // longer match the plan and SetParent must not be called.
        Object* root = objects[0];
        if (source_.Root().tag != "Scene") return {root};
        auto tops = std::exchange(root->children_, {});
        for (Object* top : tops) top->parent_ = nullptr;
        objects.erase(objects.begin());
        delete root;
        return tops;
    }

    static void Delete(Object& root) { delete &root; }
    static std::shared_ptr<const TemplatePlan> PlanOf(const Template& source) { return source.Plan(); }
    // As a rule of what is copied once: it needs much room.
    static void ForgetPlan(const Template& source) { source.plan_ = nullptr; }

    // Of one that was made without a parent.
    void SetParent(Object* parent) {
        objects[0]->parent_ = parent;
        // Objects without a layer of their own take that of their parent. As parents come first,
        // one pass is enough: under a parent on layer 5 the root gets 5, a child with layer 3
        // keeps it, and a grandchild without one gets 3.
        for (size_t i = 0; parent && i < objects.size(); ++i)
            if (plan_->items[i].layer < 0) objects[i]->layer_ = objects[i]->parent_->layer_;
    }

    // Parents first.
    std::vector<Object*> objects;

private:
    void Add(const TemplatePlan::Item& item, Object* parent) {
        Object* made = new Object(std::string(item.name));
        // The root has no parent in the plan and takes the one given from outside. It is not added
        // to the children there; Instantiate does that.
        if (item.parent >= 0) {
            parent = objects[static_cast<size_t>(item.parent)];
            parent->children_.push_back(made);
        }
        made->parent_ = parent;
        // A layer below zero counts as not given: it comes from the parent, or is 0 without one.
        made->layer_ = item.layer >= 0 || !parent ? std::max(item.layer, 0) : parent->layer_;
        made->active_ = item.active;
        made->position_ = item.position;
        made->rotation_ = item.rotation;
        made->scale_ = item.scale;
        made->children_.reserve(static_cast<size_t>(item.children));
        made->components_.reserve(item.parts.size());
        objects.push_back(made);
        for (const TemplatePlan::Part& part : item.parts) {
            Component& component = AddPart(*made, *part.type);
            component.enabled_ = part.enabled;
            // Fields are found from the start of the whole component, which dynamic_cast to void*
            // gives. The address of its Component base may be another.
            void* whole = dynamic_cast<void*>(&component);
            for (const TemplatePlan::Value& value : part.values)
                if (!ReadText(value.text, *value.field->type, value.field->In(whole))) TellUnread(value);
        }
    }

    // Serves the parts of the plan and also those that Bind adds for an event.
    static Component& AddPart(Object& object, const ComponentType& type) {
        Component& component = *object.components_.emplace_back(type.make());
        component.owner_ = &object;
        component.type_ = &type;
        return component;
    }

    Object& ObjectAt(TemplatePlan::Place place) { return *objects[static_cast<size_t>(place.item)]; }
    Component* ComponentAt(TemplatePlan::Place place) {
        return place.part < 0 ? nullptr : ObjectAt(place).components_[static_cast<size_t>(place.part)].get();
    }
    void* FieldAt(TemplatePlan::Place place, const Field& field) {
        return field.In(dynamic_cast<void*>(ComponentAt(place)));
    }

    // Runs before the bindings, so that the elements have a place to be written to. A list that
    // refuses the length is told once here, and Bind silently skips the elements beyond its end.
    void MakeRoom(const TemplatePlan::List& list) {
        if (!list.field->type->list.resize(FieldAt(list.owner, *list.field),
                                           static_cast<size_t>(list.length)))
            Fault(PartAt(list.owner), "too many objects for ", list.field->name);
    }

    void Bind(const TemplatePlan::Binding& binding) {
        const ValueType* type = binding.field->type;
        void* value = FieldAt(binding.owner, *binding.field);
        // Below zero the field itself is bound. Otherwise the address is counted from the first
        // element: with a stride of 16 bytes, element 2 lies 32 bytes further on.
        if (binding.element >= 0) {
            size_t count = 0;
            auto* elements = static_cast<const char*>(type->list.elements(value, count));
            size_t element = static_cast<size_t>(binding.element);
            if (element >= count) return;
            value = const_cast<char*>(elements) + element * type->list.stride;
            type = type->element;
        }
        if (!type->custom.bind(value, ObjectAt(binding.bound), ComponentAt(binding.bound)))
            Fault(binding, binding.field->name, " needs a ",
                  HeldBy(*type) + ", and there is none on this object");
    }

    void Bind(const TemplatePlan::EventBinding& event) {
        Object& object = ObjectAt(event.source);
        Callback<void(const EventArgs&)> call;
        // With a target in the plan the call goes straight to it. Without one the operation is
        // looked up from this object upwards when the event comes, so it may belong to whatever
        // the copy was put under. The name is copied into the callback, which then needs no text
        // of the plan.
        if (Component* target = ComponentAt(event.target))
            call = {target, [target, action = event.action](const EventArgs& args) {
                        CallAction(*action, dynamic_cast<void*>(target), args);
                    }};
        else
            call = {&object, [&object, operation = std::string(event.operation)](const EventArgs& args) {
                        CallAbove(object, operation, args);
                    }};
        auto listens = [&](Component* component) {
            auto* source = dynamic_cast<EventSource*>(component);
            return source && source->Listen(event.event, call);
        };
        // The component on which the event was written is asked first, then all of the object in
        // their order. A place without a component gives null, for which `listens` answers false.
        if (listens(ComponentAt(event.source))) return;
        for (size_t i = 0; i < object.components_.size(); ++i)
            if (listens(object.components_[i].get())) return;
        // Touches reach any object that has something to take them, and any can tell that it is shown.
        for (const char* source : {"TouchArea", "ShownEvents"})
            if (const ComponentType* type = ComponentType::Find(source)) {
                if (listens(&AddPart(object, *type))) return;
                // The new component does not know the event either, so it is removed and the
                // object stays as it was.
                object.components_.pop_back();
            }
        Fault(event, "nothing there has the event ", event.event);
    }

    const TemplatePlan::Part& PartAt(TemplatePlan::Place place) const {
        return plan_->items[static_cast<size_t>(place.item)].parts[static_cast<size_t>(place.part)];
    }

    // Of layouts, only those that are not there.
    void TellUnread(const TemplatePlan::Value& value) {
        if (!faults_) return;
        std::vector<std::string> names;
        // Names of layouts are read once more as plain texts, so that each missing one gets its
        // own line. If Row exists and Cell does not, only Cell is told.
        const std::type_info& kind = *value.field->type->id;
        if (kind == typeid(TemplateRef) || kind == typeid(std::vector<TemplateRef>))
            ReadText(value.text, names);
        std::erase_if(names, [](const std::string& name) { return Template::Find(name) != nullptr; });
        for (const std::string& name : names) Fault(value, "no layout named ", name);
        // Also reached by values of other types, whose names were not read at all.
        if (names.empty())
            Fault(value, "unreadable value ", value.field->name, "=\"" + std::string(value.text) + "\"");
    }

    // The component that a part has to be: "Label" of a Ref<Label>.
    static std::string HeldBy(const ValueType& part) {
        int state = 0;
        const std::unique_ptr<char, void (*)(void*)> text(
            abi::__cxa_demangle(part.id->name(), nullptr, nullptr, &state), std::free);
        // Cuts the name out step by step: "Ref<Ui::Label>" becomes "Ui::Label>", then "Ui::Label",
        // then "Label". A type without "<" loses nothing in the first step, because npos + 1 is 0.
        std::string name = text ? text.get() : part.id->name();
        name = name.substr(name.find('<') + 1);
        name = name.substr(0, name.find('>'));
        return name.substr(name.rfind(':') + 1);
    }

    // `part` of the plan says where it stands.
    template <class Part>
    void Fault(const Part& part, std::string_view reason, std::string_view name, std::string_view more = "") {
        if (!faults_) return;
        // File 0 is the layout itself; file 3 is the third used one, at index 2.
        const Template& file = part.file == 0 ? source_ : *plan_->used[static_cast<size_t>(part.file) - 1];
        faults_->push_back(file.Name() + ":" + std::to_string(part.line) + ": " + std::string(reason) +
                           std::string(name) + std::string(more));
    }

    const Template& source_;
    std::shared_ptr<const TemplatePlan> plan_;
    std::vector<std::string>* faults_;
};

std::vector<std::string> Template::Faults() const {
    std::vector<std::string> faults = Plan()->faults;
    // A trial copy finds what the plan does not test: values that cannot be read, lists that are
    // too long, objects without the needed component and events that nothing has.
    TemplateCopy trial(*this, nullptr, &faults);
    TemplateCopy::Delete(*trial.objects[0]);
    return faults;
}

std::vector<std::string> Template::MissingParts() const {
    std::vector<std::string> missing;
    const std::string* piece = root_.Attribute("piece");
    // A piece is not checked by itself, because its user may supply what it lacks. The layouts
    // that its values name are checked in either case.
    if (!piece || *piece != "true") missing = ListMissingParts(*this);
    for (const TemplateRef& copied : LayoutsHeldBy(*this))
        std::ranges::move(ListMissingParts(*copied), std::back_inserter(missing));
    return missing;
}

namespace {

// A copy that somebody will ask for.
class CopyAhead {
public:
    static bool Has(const Template& source) { return all.contains(&source); }
    // `all` finds the copy by the address of its template. It has room for one copy of each, so
    // MakeAhead asks Has first.
    explicit CopyAhead(TemplateRef source)
        : source_(std::move(source)), copy_(std::make_unique<TemplateCopy>(*source_, nullptr)) {
        // The copy keeps its own share of the plan, which SetParent still needs.
        TemplateCopy::ForgetPlan(*source_);
        all.emplace(source_.get(), this);
    }
    CopyAhead(const CopyAhead&) = delete;
    CopyAhead& operator=(const CopyAhead&) = delete;
    ~CopyAhead() {
        // Only for a copy that nobody took. Make leaves copy_ null, and then nothing is deleted
        // here.
        if (copy_) TemplateCopy::Delete(*Take()->objects[0]);
    }

    // Or a new one.
    static std::unique_ptr<TemplateCopy> Make(const Template& source, Object* parent) {
        // A prepared copy serves once: Take removes it from `all`, and the next call builds a new
        // one. It was made without a parent, so parent and layers are set now.
        const auto ahead = all.find(&source);
        if (ahead == all.end()) return std::make_unique<TemplateCopy>(source, parent);
        auto copy = ahead->second->Take();
        copy->SetParent(parent);
        return copy;
    }

private:
    std::unique_ptr<TemplateCopy> Take() {
        all.erase(source_.get());
        return std::move(copy_);
    }

    static inline std::unordered_map<const Template*, CopyAhead*> all;
    TemplateRef source_;
    std::unique_ptr<TemplateCopy> copy_;
};

}  // namespace

void MakeAhead(World::PendingScene& scene, const TemplateRef& source) {
    // The pending scene holds the prepared copy; if it is still unused when it is let go, its
    // objects are deleted.
    if (!CopyAhead::Has(*source)) scene.ahead.push_back(std::make_shared<CopyAhead>(source));
}

// Lists the layouts that are named in values. Those built in with Use are not among them, as the
// plan has already turned them into items, but what their values name is. A layout named twice
// appears twice.
std::vector<TemplateRef> LayoutsHeldBy(const Template& source) {
    std::vector<TemplateRef> held;
    const auto plan = TemplateCopy::PlanOf(source);
    for (const TemplatePlan::Item& item : plan->items)
        for (const TemplatePlan::Part& part : item.parts)
            for (const TemplatePlan::Value& value : part.values) {
                std::vector<TemplateRef> found(1);
                if (*value.field->type->id == typeid(TemplateRef))
                    ReadText(value.text, found[0]);
                else if (*value.field->type->id != typeid(found) || !ReadText(value.text, found))
                    continue;
                held.insert(held.end(), found.begin(), found.end());
            }
    // A single reference that could not be read may have left a null.
    std::erase(held, nullptr);
    return held;
}

Object& Object::Instantiate(const Template& source, Object* parent, Visibility visibility) {
    World::State& world = *World::Current().state_;
    const auto copy = CopyAhead::Make(source, parent);
    // Read before the list of objects is moved into Open.
    Object* root = copy->objects[0];
    // The root stands among its siblings before Open is given the copy.
    world.Siblings(parent).push_back(root);
    world.Open({&root, 1}, std::move(copy->objects), visibility);
    return *root;
}

std::shared_ptr<World::PendingScene> World::MakeScene(std::string name, const Template& source) {
    TemplateCopy copy(source, nullptr);
    auto scene = std::make_shared<PendingScene>();
    scene->name = std::move(name);
    // Must come before `objects` is moved, since it removes the deleted root of a scene from that
    // list.
    scene->tops = copy.TakeTops();
    scene->objects = std::move(copy.objects);
    return scene;
}
