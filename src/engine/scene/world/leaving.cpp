// How destroyed objects and old scenes leave the world.
#include <algorithm>
#include <utility>

#include "engine/scene/fault.h"
#include "engine/scene/world/state.h"

void World::State::Detach(Object& object) {
    std::erase(Siblings(object.parent_), &object);
}

void World::State::Bury() {
    while (!dying.empty() || !removed.empty()) {
        // What the hooks destroy leaves as well. Nothing is released before the last of them has run, for
        // they may look at each other.
        for (size_t component = 0, object = 0;;)
            if (component < removed.size())
                End(*removed[component++]);
            else if (object < dying.size())
                End(*dying[object++]);
            else
                break;
        auto components = std::exchange(removed, {});
        auto objects = std::exchange(dying, {});
        for (auto& component : components) Release(*component);
        for (Object* object : objects) Release(*object);
        if (someHidden) DropHidden();
        components.clear();
        for (Object* object : objects) delete object;
    }
}

void World::State::End(Object& top) {
    if (top.shown_) Hide(top);
    std::vector<Component*> components;
    top.Collect(components, true);
    for (Component* component : components) End(*component);
}

void World::State::End(Component& component) {
    HideComponent(component);
    if (std::exchange(component.ended_, true) || !component.created_) return;
    if (component.type_->hooks & ComponentType::DESTROYED)
        CallHook<&Component::Destroyed>(component, "Destroyed");
}

// From here on no reference finds it, nothing calls it, and it can be deleted.
void World::State::Release(Component& component) {
    component.StopTasks();
    component.CancelAllCalls();
    component.shown_ = false;
    if (component.listed_) someHidden = true;
    component.EndLife();
}

void World::State::Release(Object& top) {
    for (auto& component : top.components_) Release(*component);
    top.EndLife();
    for (Object* child : top.children_) Release(*child);
}

void World::State::Clear(bool persistentToo) {
    // Hooks that end a scene may make new objects. They leave with it, unless it never ends.
    for (int round = 0; round < 8; ++round) {
        bool some = false;
        for (Object* root : std::vector(roots))
            if (persistentToo || !root->persistent_) {
                root->Destroy();
                some = true;
            }
        Bury();
        if (!some) return;
    }
}

World::PendingScene::~PendingScene() {
    for (Object* top : tops) delete top;
}

void World::State::OpenNextScene() {
    auto scene = std::exchange(nextScene, nullptr);
    Clear(false);
    activeScene = scene->name;
    auto tops = std::exchange(scene->tops, {});
    roots.insert(roots.end(), tops.begin(), tops.end());
    Open(tops, std::move(scene->objects), Visibility::Visible);
}

void World::LetIn(std::shared_ptr<PendingScene> scene) {
    state_->nextScene = std::move(scene);
}
