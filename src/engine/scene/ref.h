#pragma once

#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <utility>

class Component;
class Object;

// What a Ref can point to: scene objects and components. Each carries a small life record that
// outlives it, so that a reference can tell that its target is gone.
class Referable {
public:
    struct Life {
        uint32_t refs = 1;
        bool alive = true;
    };

    Referable() = default;
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

    Life* GetLife() const { return life_ ? life_ : life_ = new Life; }

protected:
    ~Referable() { EndLife(); }

    // From here on every reference reads as absent.
    void EndLife() {
        if (!life_) return;
        life_->alive = false;
        if (--life_->refs == 0) delete life_;
        life_ = nullptr;
    }

private:
    mutable Life* life_ = nullptr;
};

// A reference to a scene object or component that somebody else owns. It reads as absent (null)
// once the target has been destroyed. Hold objects that you do not own only through this. There is nothing
// behind an absent one: `->` and `*` end the program. So ask before, unless its layout must have it (OPTIONAL
// in engine/record/fields.h).
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : target_(target), life_(target ? target->GetLife() : nullptr) { Hold(); }
    Ref(const Ref& other) : target_(other.target_), life_(other.life_) { Hold(); }
    Ref(Ref&& other) noexcept
        : target_(std::exchange(other.target_, nullptr)), life_(std::exchange(other.life_, nullptr)) {}
    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.get())) {}
    ~Ref() { Release(); }
    Ref& operator=(Ref other) noexcept {
        std::swap(target_, other.target_);
        std::swap(life_, other.life_);
        return *this;
    }

    T* get() const { return life_ && life_->alive ? target_ : nullptr; }
    T* operator->() const { return get(); }
    T& operator*() const { return *get(); }
    explicit operator bool() const { return get() != nullptr; }
    // Two references are the same when they were made from the same target, even if it is gone since.
    bool SameAs(const Ref& other) const { return life_ == other.life_; }
    friend bool operator==(const Ref& a, const Ref& b) { return a.get() == b.get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.get() == b; }

private:
    void Hold() {
        if (life_) ++life_->refs;
    }
    void Release() {
        if (life_ && --life_->refs == 0) delete life_;
    }

    T* target_ = nullptr;
    Referable::Life* life_ = nullptr;
};

// Layouts bind references: to an object, to the given component, or else to the first fitting one there.
template <class V>
struct FieldTraits;
template <class T>
struct FieldTraits<Ref<T>> {
    // The type of the object is a parameter, so that only those who bind need to know it.
    template <class Target>
    static bool Bind(Ref<T>& ref, Target& object, Component* component) {
        if constexpr (std::is_same_v<std::remove_const_t<T>, Object>) {
            ref = &object;
        } else {
            ref = dynamic_cast<T*>(component);
            if (!ref) ref = object.template Get<T>();
        }
        return ref.get();
    }
};
