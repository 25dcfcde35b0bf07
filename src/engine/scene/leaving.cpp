// How destroyed objects and old scenes leave the world.
#include <algorithm>
#include <utility>

#include "engine/scene/fault.h"
#include "engine/scene/state.h"

void World::State::Detach(Object& object) {
    std::erase(Siblings(object.parent_), &object);
}

// One round takes what was destroyed so far; what its hooks destroy follows in the next.
void World::State::Bury() {
    while (!dying.empty() || !removed.empty()) {
        auto components = std::exchange(removed, {});
        auto objects = std::exchange(dying, {});
        for (auto& component : components) {
            component->StopTasks();
            HideComponent(*component);
            RunDestroyed(*component);
        }
        for (Object* object : objects) {
            if (object->shown_) Hide(*object);
            RunDestroyed(*object);
        }
        if (someHidden) DropHidden();
        // No reference finds any of them from here on, not even in their destructors.
        for (auto& component : components) component->EndLife();
        for (Object* object : objects) EndLife(*object);
        components.clear();
        for (Object* object : objects) delete object;
    }
}

void World::State::RunDestroyed(Component& component) {
    if (component.created_ && component.type_->hooks & ComponentType::DESTROYED) try {
            component.Destroyed();
        } catch (...) {
            ReportFault(component, "Destroyed");
        }
}

void World::State::RunDestroyed(Object& top) {
    for (size_t i = 0; i < top.components_.size(); ++i) RunDestroyed(*top.components_[i]);
    for (size_t i = 0; i < top.children_.size(); ++i) RunDestroyed(*top.children_[i]);
}

void World::State::EndLife(Object& top) {
    for (auto& component : top.components_) {
        component->StopTasks();
        component->CancelAllCalls();
        component->EndLife();
    }
    top.EndLife();
    for (Object* child : top.children_) EndLife(*child);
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
