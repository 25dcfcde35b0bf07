/*
 * Keeps the object tree and the components on it. Siblings gives the list that an object stands
 * in, be it a parent's children or the top of the scene. Destroy and Remove only unlink and queue;
 * the world's Bury runs the last hooks and frees the memory later.
 */
#include "engine/scene/object.h"

#include <algorithm>
#include <stdexcept>

#include "engine/log.h"
#include "engine/scene/world/state.h"

Object::~Object() {
    while (!children_.empty()) {
        delete children_.back();
        children_.pop_back();
    }
    while (!components_.empty()) components_.pop_back();
}

Object& Object::Make(std::string name, Object* parent) {
    Object* made = new Object(std::move(name));
    World::State& world = *World::Current().state_;
    made->parent_ = parent;
    if (parent) made->layer_ = parent->layer_;
    world.Siblings(parent).push_back(made);
    made->shown_ = !parent || parent->shown_;
    return *made;
}

void Object::SetName(std::string name) {
    name_ = std::move(name);
}

void Object::SetLayer(int layer, bool withChildren) {
    layer_ = layer;
    if (withChildren)
        for (Object* child : children_) child->SetLayer(layer);
}

void Object::SetActive(bool active) {
    if (active_ == active) return;
    active_ = active;
    UpdateShown();
}

void Object::UpdateShown() {
    bool shown = active_ && (!parent_ || parent_->shown_);
    // A dying object can still be hidden, but it is not shown again.
    if (shown == shown_ || (shown && IsDying())) return;
    World::State& world = *World::Current().state_;
    shown ? world.Show(*this) : world.Hide(*this);
}

void Object::Destroy() {
    if (dying_) return;
    World::State& world = *World::Current().state_;
    // Leaving the list at once also keeps a child that is destroyed after its parent from being
    // deleted twice. parent_ stays set, so IsDying can still look upwards.
    world.Detach(*this);
    dying_ = true;
    world.dying.push_back(this);
}

bool Object::IsDying() const {
    return dying_ || (parent_ && parent_->IsDying());
}

void Object::MakePersistent() {
    // World::State::Clear looks at the mark on top objects only, so it would not help further
    // down.
    if (parent_) SetParent(nullptr, true);
    persistent_ = true;
}

void Object::SetParent(Object* parent, bool keepWorldPlace) {
    if (parent == parent_ || dying_) return;
    // A loop in the tree would keep recursive walks such as IsDying from ever ending.
    for (const Object* above = parent; above; above = above->parent_)
        if (above == this) {
            Log::Error(name_, " cannot be put below itself");
            return;
        }
    World::State& world = *World::Current().state_;
    // Must be read before parent_ changes, since the matrix depends on the old parent.
    Mat4 place = keepWorldPlace ? WorldMatrix() : Mat4(1);
    world.Detach(*this);
    parent_ = parent;
    world.Siblings(parent).push_back(this);
    ++treeVersion_;
    if (keepWorldPlace) SetWorldMatrix(place);
    PlaceChanged();
    UpdateShown();
}

size_t Object::ChildIndex() const {
    const auto& siblings = World::Current().state_->Siblings(parent_);
    // A destroyed object is no longer in the list, so it gets the number of siblings.
    return static_cast<size_t>(std::ranges::find(siblings, this) - siblings.begin());
}

Object* Object::Find(std::string_view path) const {
    // The whole path is tried as a name first, so a name with a slash in it is found. After that
    // each child called "Panel" gets its turn for "Panel/Button", not just the first.
    for (Object* child : children_)
        if (child->name_ == path) return child;
    size_t slash = path.find('/');
    if (slash == std::string_view::npos) return nullptr;
    for (Object* child : children_)
        if (child->name_ == path.substr(0, slash))
            if (Object* found = child->Find(path.substr(slash + 1))) return found;
    return nullptr;
}

Component& Object::Add(const ComponentType& type) {
    if (!type.make) throw std::logic_error(std::string(type.name) + " is abstract");
    std::unique_ptr<Component> made = type.make();
    Component& component = *made;
    World::State& world = *World::Current().state_;
    // The component's constructor has already run, so it cannot count on owner, type or serial.
    component.owner_ = this;
    component.type_ = &type;
    component.serial_ = ++world.componentsMade;
    components_.push_back(std::move(made));
    world.AddComponent(component);
    return component;
}

void Object::Remove(Component& component) {
    auto found = std::ranges::find(components_, &component, &std::unique_ptr<Component>::get);
    if (found == components_.end()) return;
    // The queue keeps the component alive until Bury, so one may remove itself from its own hook.
    World::Current().state_->removed.push_back(std::move(*found));
    components_.erase(found);
}
