/*
 * Picks from an event the one argument that an operation takes, and finds the operation to call.
 * CallAction looks up the argument's type in a table, whose rows take a part of the event and pass
 * on its address. CallAbove searches the objects upwards for an operation by name and then goes
 * the same way. CanCall asks the same table, so both agree on the types that work.
 */
#include "engine/layout/event_call.h"

#include <charconv>

#include "engine/log.h"
#include "engine/scene/object.h"

namespace {

struct Argument {
    const std::type_info& type;
    void (*call)(const Action& action, void* object, const EventArgs& event);
};

// Operations may take their argument by value, as a reference or as a constant one.
template <class T, auto Take>
void CallWith(const Action& action, void* object, const EventArgs& event) {
    // A copy, so that an operation taking a reference cannot change the event.
    T argument = Take(event);
    action.Call(object, &argument);
}

Object* ObjectOf(const EventArgs& event) {
    return event.other ? event.other : event.sender;
}

int NumberOf(const EventArgs& event) {
    // Stays 0 when the text starts with no number; "12px" gives 12.
    int number = 0;
    std::from_chars(event.text.data(), event.text.data() + event.text.size(), number);
    return number;
}

const Argument ARGUMENTS[] = {
    {typeid(Object&),
     [](const Action& action, void* object, const EventArgs& event) {
         // A reference needs an object: without one the operation is not called. The pointer in
         // the next row is passed on even when null.
         if (Object* argument = ObjectOf(event)) action.Call(object, argument);
     }},
    {typeid(Object*), CallWith<Object*, ObjectOf>},
    {typeid(bool), CallWith<bool, [](const EventArgs& event) { return event.flag; }>},
    {typeid(float), CallWith<float, [](const EventArgs& event) { return event.value; }>},
    {typeid(int), CallWith<int, NumberOf>},
    {typeid(Vec2), CallWith<Vec2, [](const EventArgs& event) { return event.delta; }>},
    {typeid(std::string), CallWith<std::string, [](const EventArgs& event) { return event.text; }>},
};

const Argument* Find(const std::type_info& type) {
    for (const Argument& argument : ARGUMENTS)
        if (argument.type == type) return &argument;
    return nullptr;
}

}  // namespace

bool CanCall(const Action& action) {
    return !action.argument || Find(*action.argument);
}

void CallAction(const Action& action, void* object, const EventArgs& event) {
    if (!action.argument)
        action.Call(object);
    else if (const Argument* argument = Find(*action.argument))
        argument->call(action, object, event);
}

void CallAbove(const Object& source, std::string_view operation, const EventArgs& event) {
    // Within an object the first fitting component is taken. An operation whose argument no event
    // can supply is passed over, and the search goes on.
    for (const Object* object = &source; object; object = object->Parent())
        for (const auto& component : object->Components()) {
            const Record* record = component->Type().record;
            const Action* action = record ? record->FindAction(operation) : nullptr;
            if (action && CanCall(*action))
                return CallAction(*action, dynamic_cast<void*>(component.get()), event);
        }
    Log::Warning(source.Name(), ": nothing above it has an operation ", operation);
}
