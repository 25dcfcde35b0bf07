#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths.h"
#include "engine/scene/component.h"

class Template;
class World;

enum class Visibility { Visible, Hidden };

// A thing in a scene: a name, a place in the tree, a position, and components that give it behaviour.
// It is *shown* when it is active itself and all its ancestors are. Objects belong to the World.
class Object final : public Referable {
public:
    // An empty object below `parent`, or at the top of the active scene.
    static Object& Make(std::string name, Object* parent = nullptr);
    // A copy of a template, complete and bound before any of its hooks runs. `Hidden` makes it ready
    // but out of sight: Created runs at once, Shown and Hidden do not.
    static Object& Instantiate(const Template& source, Object* parent = nullptr,
                               Visibility visibility = Visibility::Visible);

    const std::string& Name() const { return name_; }
    void SetName(std::string name);
    int Layer() const { return layer_; }
    void SetLayer(int layer, bool withChildren = true);

    bool ActiveSelf() const { return active_; }
    bool IsShown() const { return shown_; }
    void SetActive(bool active);
    // Takes effect at the end of the frame; from now on the object no longer counts as a child.
    void Destroy();
    // Destroyed itself, or below one that is.
    bool IsDying() const;
    // Survives scene changes. An object that stands below another is taken out to the top first.
    void MakePersistent();

    // The tree. Dying children are left out everywhere.
    Object* Parent() const { return parent_; }
    const Object& Topmost() const { return parent_ ? parent_->Topmost() : *this; }
    void SetParent(Object* parent, bool keepWorldPlace = false);
    size_t ChildCount() const { return children_.size(); }
    Object& Child(size_t index) const { return *children_[index]; }
    std::vector<Object*> Children() const { return children_; }
    size_t ChildIndex() const;
    // Grows whenever some object gets another parent.
    static uint32_t TreeVersion() { return treeVersion_; }
    // A direct child by exact name, or a path of names: "Panel/Button".
    Object* Find(std::string_view path) const;

    // Components. A type may also be a base class or an interface; a final class is found much sooner.
    template <class T>
    T& Add() {
        return static_cast<T&>(Add(TypeOf<T>()));
    }
    Component& Add(const ComponentType& type);
    // The component leaves at the end of the frame, but look-ups skip it from now on.
    void Remove(Component& component);
    std::span<const std::unique_ptr<Component>> Components() const { return components_; }
    template <class T>
    T* Get() const {
        for (const auto& component : components_)
            if (T* found = dynamic_cast<T*>(component.get())) return found;
        return nullptr;
    }
    // The nearest of a type on this object or above it.
    template <class T>
    T* GetAbove() const {
        for (const Object* object = this; object; object = object->parent_)
            if (T* found = object->Get<T>()) return found;
        return nullptr;
    }
    // The first, or all, of a type on this object or below it, in tree order.
    template <class T>
    T* GetBelow(bool hiddenToo = false) const {
        if (T* found = Get<T>()) return found;
        for (Object* child : children_)
            if (hiddenToo || child->active_)
                if (T* found = child->GetBelow<T>(hiddenToo)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAllBelow(bool hiddenToo = false) const {
        std::vector<T*> found;
        Collect(found, hiddenToo);
        return found;
    }
    template <class T>
    void Collect(std::vector<T*>& found, bool hiddenToo) const {
        for (const auto& component : components_)
            if (T* one = dynamic_cast<T*>(component.get())) found.push_back(one);
        for (Object* child : children_)
            if (hiddenToo || child->active_) child->Collect(found, hiddenToo);
    }

    // Place, relative to the parent and in the world. Y points up; on the 2D screen one unit below the
    // screen root is one pixel of a 720-high screen.
    const Vec3& Position() const { return position_; }
    void SetPosition(const Vec3& position);
    const Quat& Rotation() const { return rotation_; }
    void SetRotation(const Quat& rotation);
    const Vec3& Scale() const { return scale_; }
    void SetScale(const Vec3& scale);
    Vec3 WorldPosition() const;
    void SetWorldPosition(const Vec3& position);
    Quat WorldRotation() const;
    void SetWorldRotation(const Quat& rotation);
    const Mat4& WorldMatrix() const;
    // Grows whenever this object's place in the world may have changed; lets drawing skip what stands still.
    uint32_t PlaceVersion() const {
        WorldMatrix();
        return placeVersion_;
    }

private:
    friend class Component;
    friend class World;
    friend class TemplateCopy;

    explicit Object(std::string name) : name_(std::move(name)) {}
    ~Object();  // with all below it
    void UpdateShown();
    void PlaceChanged();
    void SetWorldMatrix(const Mat4& world);

    static inline uint32_t treeVersion_ = 0;

    std::string name_;
    Object* parent_ = nullptr;
    std::vector<Object*> children_;  // without the dying ones, which still know their parent
    std::vector<std::unique_ptr<Component>> components_;
    Vec3 position_{0};
    Quat rotation_{1, 0, 0, 0};
    Vec3 scale_{1};
    mutable Mat4 matrix_{1};
    mutable bool matrixFresh_ = false;
    uint32_t placeVersion_ = 1;
    struct Opening* opening_ = nullptr;  // the copy that it belongs to, while Created hooks run there
    int layer_ = 0;
    bool persistent_ = false;
    bool active_ = true;
    bool shown_ = false;
    bool dying_ = false;
};
