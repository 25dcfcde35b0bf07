#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/scene/component_type.h"
#include "engine/scene/ref.h"
#include "engine/scene/tasks/task.h"

class Object;

// Behaviour of a scene object. Derive, override the hooks that you need (keep them public) and enter
// the class in the type registry with COMPONENT(Name) in its .cpp; layouts then know it as <Name>.
//
// The order of hooks: Created (once, at the first activation) -> Shown (every time) -> Started (once,
// before the first Frame) -> Frame / AfterFrame -> Hidden (every time) -> Destroyed. A component is
// called only for the hooks that it overrides.
//
// Resized comes at the end of a frame, when everybody has written and shown what he wants: the widget or
// panel on the component's object has got another size, or the nearest above it, or what it asked for
// (Sized).
class Component : public Referable {
public:
    virtual ~Component() = default;

    virtual void Created() {}
    virtual void Shown() {}
    virtual void Started() {}
    virtual void Frame() {}
    virtual void AfterFrame() {}
    virtual void Resized() {}
    virtual void Hidden() {}
    virtual void Destroyed() {}
    // The application is about to end.
    virtual void Quitting() {}

    Object& Owner() const { return *owner_; }
    const ComponentType& Type() const { return *type_; }
    // A disabled component gets no hooks but Created and Destroyed.
    bool Enabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    // Enabled, and its object is shown.
    bool IsRunning() const;

    // Starts a task that this component owns: the first step runs at once; the task ends when the
    // component's object is hidden or destroyed. On an object that is not shown nothing starts.
    TaskHandle Run(Task task);
    void StopTasks();

    // Timed calls, named by their operation:
    //     CallAfter<&Shop::Refresh>(2.0f);            one-shot calls add up
    //     CallEvery<&Shop::Tick>(0.0f, 0.5f);         armed again it replaces the earlier one
    //     CancelCall<&Shop::Tick>();                  takes all calls of that name
    // They go on while the object is hidden and end with it.
    template <auto Operation>
    void CallAfter(float seconds, TimeKind time = TimeKind::Scaled) {
        AddTimedCall(&Invoke<Operation>, seconds, -1.0f, time);
    }
    template <auto Operation>
    void CallEvery(float first, float interval, TimeKind time = TimeKind::Scaled) {
        AddTimedCall(&Invoke<Operation>, first, interval > 0 ? interval : 0.0f, time);
    }
    template <auto Operation>
    void CancelCall() {
        RemoveTimedCall(&Invoke<Operation>);
    }
    void CancelAllCalls() { RemoveTimedCall(nullptr); }

private:
    friend class Object;
    friend class World;
    friend class TemplateCopy;
    using TimedOperation = void (*)(Component&);

    template <class T>
    static T ClassOf(void (T::*)());
    template <auto Operation>
    static void Invoke(Component& self) {
        (static_cast<decltype(ClassOf(Operation))&>(self).*Operation)();
    }
    void AddTimedCall(TimedOperation operation, float first, float interval, TimeKind time);
    void RemoveTimedCall(TimedOperation operation);

    Object* owner_ = nullptr;
    const ComponentType* type_ = nullptr;
    uint32_t serial_ = 0;  // grows with creation
    bool enabled_ = true;
    bool created_ = false;
    bool shown_ = false;  // has had its Shown, not yet its Hidden
    bool started_ = false;
    bool ended_ = false;   // has had its Destroyed
    bool listed_ = false;  // stands in the world's lists of steps
    bool hasTasks_ = false;
    bool hasCalls_ = false;
};
