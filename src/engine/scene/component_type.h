#pragma once

#include <memory>
#include <string_view>
#include <type_traits>

#include "engine/record/fields.h"

class Component;

// What the engine knows of a component class: its name in layouts, how to make one, the hooks that it
// has, its place in the frame's order, and the fields and operations that layouts may name.
struct ComponentType {
    enum Hook : unsigned {
        CREATED = 1,
        SHOWN = 2,
        STARTED = 4,
        FRAME = 8,
        AFTER_FRAME = 16,
        HIDDEN = 32,
        DESTROYED = 64,
        QUITTING = 128,
        RESIZED = 256,
    };

    std::string_view name;
    std::unique_ptr<Component> (*make)();  // null for an abstract class
    unsigned hooks;
    // Frame and AfterFrame run by this number, then by creation. A class sets it with
    // `static constexpr int ORDER = 100;`. Default 0.
    int order;
    const Record* record;  // its FIELDS and ACTIONS, or null

    // The registered type of that name, or null.
    static const ComponentType* Find(std::string_view name);
    static void Register(const ComponentType& type);
};

template <class T>
const ComponentType& TypeOf();

// Enters a component class in the registry. Stands in the class's .cpp.
#define COMPONENT(T) \
    [[maybe_unused]] static const bool registered##T = (ComponentType::Register(TypeOf<T>()), true);

namespace component_type {

std::string_view ShortName(std::string_view prettyFunction);

template <class T>
std::string_view NameOf() {
    return ShortName(__PRETTY_FUNCTION__);
}

// A hook that a class does not override keeps the base's member pointer type.
template <class T>
constexpr unsigned HooksOf() {
    unsigned hooks = 0;
#define HOOK(operation, flag)                                                      \
    if constexpr (!std::is_same_v<decltype(&T::operation), void (Component::*)()>) \
        hooks |= ComponentType::flag;
    HOOK(Created, CREATED)
    HOOK(Shown, SHOWN)
    HOOK(Started, STARTED)
    HOOK(Frame, FRAME)
    HOOK(AfterFrame, AFTER_FRAME)
    HOOK(Hidden, HIDDEN)
    HOOK(Destroyed, DESTROYED)
    HOOK(Quitting, QUITTING)
    HOOK(Resized, RESIZED)
#undef HOOK
    return hooks;
}

template <class T>
constexpr int OrderOf() {
    if constexpr (requires { T::ORDER; })
        return T::ORDER;
    else
        return 0;
}

template <class T>
constexpr auto MakerOf() -> std::unique_ptr<Component> (*)() {
    if constexpr (std::is_abstract_v<T>)
        return nullptr;
    else
        return [] { return std::unique_ptr<Component>(new T); };  // no pointer type for each class
}

}  // namespace component_type

template <class T>
const ComponentType& TypeOf() {
    static const ComponentType type{
        component_type::NameOf<T>(),
        component_type::MakerOf<T>(),
        component_type::HooksOf<T>(),
        component_type::OrderOf<T>(),
        RecordOf<T>(),
    };
    return type;
}
