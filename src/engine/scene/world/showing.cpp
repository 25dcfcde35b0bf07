// Objects that come into sight and go out of it, and the hooks that tell their components.
#include "engine/scene/fault.h"
#include "engine/scene/world/state.h"

// Sets the flags of the whole branch before its callers run any hook, so hooks find it in one
// state. Components are gathered parent first; an inactive child leaves out all below it.
void World::State::SetShown(Object& top, bool shown, std::vector<Component*>& components) {
    top.shown_ = shown;
    for (const auto& component : top.components_) components.push_back(component.get());
    for (Object* child : top.children_)
        if (child->active_) SetShown(*child, shown, components);
}

void World::State::Show(Object& top) {
    Opening own;
    // A part of a copy that is still being opened is shown together with all of it.
    Opening& opening = top.opening_ ? *top.opening_ : own;
    // A joined opening may already hold components; only those added from here on are created now.
    size_t first = opening.components.size();
    SetShown(top, true, opening.components);
    RunCreated(opening, first);
    // When it joined another opening, Open gives the Shown hooks later, after all Created hooks.
    if (&opening == &own) RunShown(own);
}

void World::State::Open(std::span<Object* const> tops, std::vector<Object*> copied, Visibility visibility) {
    Opening opening{{}, std::move(copied), visibility == Visibility::Hidden};
    for (Object* object : opening.copied) {
        object->opening_ = &opening;
        // Numbered in the order of the copies, which settles the order of the frame steps among
        // equal type orders.
        for (auto& component : object->components_) component->serial_ = ++componentsMade;
    }
    for (Object* top : tops) {
        if (opening.outOfSight) top->active_ = false;
        bool shown = top->active_ && (!top->parent_ || top->parent_->shown_);
        // Out of sight, the components are gathered with shown false, so they get Created but no
        // Shown. A copy below a hidden parent is not gathered at all: its Created hooks wait for
        // Show.
        if (shown || opening.outOfSight) SetShown(*top, shown, opening.components);
    }
    RunCreated(opening, 0);
    // The opening lives on this stack, so no object may keep pointing to it. What a Shown hook
    // brings in gets an opening of its own.
    for (Object* object : opening.copied) object->opening_ = nullptr;
    RunShown(opening);
}

void World::State::AddComponent(Component& component) {
    Object& owner = *component.owner_;
    if (!owner.shown_ && !(owner.opening_ && owner.opening_->outOfSight)) return;
    Opening own;
    Opening& opening = owner.opening_ ? *owner.opening_ : own;
    opening.components.push_back(&component);
    RunCreated(opening, opening.components.size() - 1);
    if (&opening == &own) RunShown(own);
}

void World::State::RunCreated(Opening& opening, size_t first) {
    // The size is read anew each time, since a Created hook may show objects or add components to
    // this same opening. A nested call creates those at once, and this loop then passes over them
    // by created_.
    for (size_t i = first; i < opening.components.size(); ++i) {
        Component& component = *opening.components[i];
        if (component.created_ || !(component.owner_->shown_ || opening.outOfSight)) continue;
        // Set before the hook, so a nested walk cannot call it twice.
        component.created_ = true;
        if (component.type_->hooks & ComponentType::CREATED)
            CallHook<&Component::Created>(component, "Created");
    }
}

void World::State::RunShown(Opening& opening) {
    for (size_t i = 0; i < opening.components.size(); ++i) ShowComponent(*opening.components[i]);
}

void World::State::ShowComponent(Component& component) {
    if (component.shown_ || !component.created_ || component.ended_ || !component.IsRunning()) return;
    component.shown_ = true;
    unsigned hooks = component.type_->hooks;
    unsigned awaited = ComponentType::FRAME | ComponentType::AFTER_FRAME;
    if (!component.started_) awaited |= ComponentType::STARTED;
    // Only a component with a frame hook, or a Started hook still to come, needs the lists. One
    // that was hidden and shown again before the lists were tidied is still listed and must not
    // enter twice.
    if (!component.listed_ && hooks & awaited) {
        component.listed_ = true;
        arriving.push_back(&component);
    }
    if (hooks & ComponentType::SHOWN) CallHook<&Component::Shown>(component, "Shown");
}

void World::State::HideComponent(Component& component) {
    if (!component.shown_) return;
    component.shown_ = false;
    // The lists may be in use right now, so this only asks Admit or Bury to tidy them.
    if (component.listed_) someHidden = true;
    if (component.type_->hooks & ComponentType::HIDDEN) CallHook<&Component::Hidden>(component, "Hidden");
}

void World::State::Hide(Object& top) {
    // Those that go out of sight now; a hook may bring some back before their own turn.
    std::vector<Component*> components;
    SetShown(top, false, components);
    // All tasks stop before the first Hidden hook, even those of components that a hook then
    // brings back.
    for (Component* component : components) component->StopTasks();
    for (Component* component : components)
        if (!component->IsRunning()) HideComponent(*component);
}
