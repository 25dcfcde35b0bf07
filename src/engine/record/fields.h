#pragma once

#include <cstddef>
#include <span>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/record/each.h"
#include "engine/record/value_type.h"

// One description per record. A class lists its fields once, as the last thing in its body:
//
//     struct PetRow : TableRow {
//         int m_nidx = 0;
//         std::string m_strname;
//         FIELDS_OF(PetRow, TableRow, m_nidx, m_strname)      // FIELDS(PetRow, ...) without a base
//     };
//
// Components do the same for what layouts may set or bind, and list the operations that layouts may
// name: ACTIONS(Shop, OnBuy, OnClose). From these lists come JSON in and out, layout binding and the
// checks of the content packer. Fields and operations may be private; aggregates stay aggregates. When
// a base has lists too, name it: FIELDS_OF, ACTIONS_OF.
//
// What a layout binds to a field is a part of the component, and a layout that lacks one is refused when
// content is packed. A part that some layouts do without says so, and only such a part is asked for before it
// is used:
//
//     FIELDS(Shop, _Title, _Offers, OPTIONAL(_Timer))
//
// A field can have further names, and limits that a number must keep to be accepted:
//
//     FIELD_MARKS({.field = "AssignmentList", .alsoNamed = "AssignmentList_"},
//                 {.field = "volume", .least = 0, .most = 1})
//     FIELDS(Settings, AssignmentList, volume)
struct FieldMark {
    std::string_view field;
    std::string_view alsoNamed = {};
    double least = -std::numeric_limits<double>::infinity();
    double most = std::numeric_limits<double>::infinity();
};

struct Field {
    std::string_view name;
    const ValueType* type;
    size_t offset;  // within the object
    const FieldMark* limits = nullptr;
    bool isOptional = false;

    void* In(void* object) const { return static_cast<char*>(object) + offset; }
    const void* In(const void* object) const { return static_cast<const char*>(object) + offset; }
};

// An operation that layouts may name: without argument, or with one.
struct Action {
    std::string_view name;
    const std::type_info* argument;  // null when it takes none
    void (*call)(void* object, void* argument);
    size_t offset = 0;  // of the class that has it, within the object

    // `object` is the whole object, `argument` points to a value of the type above.
    void Call(void* object, void* given = nullptr) const { call(static_cast<char*>(object) + offset, given); }
};

// The description of a class. Inherited fields and operations count, and come first.
struct Record {
    // What a class itself has to say.
    struct Own {
        std::span<const Field> fields;
        std::span<const Action> actions;
        std::span<const FieldMark> marks;
        const Record* base = nullptr;
        size_t baseOffset = 0;  // of the base within the class
    };
    // `function` is the full name of a function template over the class.
    Record(std::string_view function, const Own& own);
    static const Record* Make(const char* function, const Own& own);

    std::string_view name;
    const Record* base;
    std::vector<Field> fields;
    std::vector<Action> actions;

    // By exact name or further name, then ignoring letter case; null when there is none.
    const Field* FindField(std::string_view wanted) const;
    // By exact name.
    const Action* FindAction(std::string_view wanted) const;

private:
    void Index(std::span<const FieldMark> marks);
    void Enter(std::string_view name, uint16_t field);

    struct Slot {
        std::string_view name;
        uint16_t field = 0;
    };
    std::vector<Slot> slots_;  // hash table over all names, ignoring letter case
};

namespace action {

template <class Self, auto Operation, class R, class C, class... Args>
Action Make(std::string_view name, R (C::*)(Args...)) {
    static_assert(sizeof...(Args) <= 1, "an operation for layouts takes one argument at most");
    if constexpr (sizeof...(Args) == 0)
        return {name, nullptr, [](void* object, void*) { (static_cast<Self*>(object)->*Operation)(); }};
    else
        return {name, &typeid(std::tuple_element_t<0, std::tuple<Args...>>),
                [](void* object, void* argument) {
                    (static_cast<Self*>(object)->*Operation)(
                        *static_cast<std::remove_reference_t<Args>*>(argument)...);
                }};
}

template <class Self, auto Operation>
Action Of(std::string_view name) {
    return Make<Self, Operation>(name, Operation);
}

}  // namespace action

#define FIELDS(T, ...) FIELDS_OF(T, void, __VA_ARGS__)
#define FIELDS_OF(T, Base, ...)                                                         \
public:                                                                                 \
    using FieldsOwner = T;                                                              \
    using FieldsBase = Base;                                                            \
    template <class Self>                                                               \
    static std::span<const Field> ListFields() {                                        \
        static constexpr std::array<Field, 0 EACH(FIELD_COUNT, __VA_ARGS__)> fields = { \
            EACH(FIELD_ENTRY, __VA_ARGS__)};                                            \
        return {fields.data(), fields.size()};                                          \
    }
#define FIELD_COUNT(name) +1
#define OPTIONAL(name) (name)
// The name stands in brackets or not.
#define FIELD_ENTRY(name) FIELD_SECOND(FIELD_IN_BRACKETS name, FIELD_NEEDED, )(name)
#define FIELD_SECOND(...) FIELD_SECOND_OF(__VA_ARGS__)
#define FIELD_SECOND_OF(first, second, ...) second
#define FIELD_IN_BRACKETS(name) , FIELD_OPTIONAL
#define FIELD_NEEDED(name) FIELD_MADE(name, false)
#define FIELD_OPTIONAL(name) FIELD_OPTIONAL_OF name
#define FIELD_OPTIONAL_OF(name) FIELD_MADE(name, true)
#define FIELD_MADE(name, isOptional) \
    Field{#name, &VALUE_TYPE<decltype(Self::name)>, offsetof(Self, name), nullptr, isOptional},

#define FIELD_MARKS(...)                                    \
public:                                                     \
    static std::span<const FieldMark> ListMarks() {         \
        static constexpr FieldMark marks[] = {__VA_ARGS__}; \
        return {marks, std::size(marks)};                   \
    }

#define ACTIONS(T, ...) ACTIONS_OF(T, void, __VA_ARGS__)
#define ACTIONS_OF(T, Base, ...)                                           \
public:                                                                    \
    using ActionsOwner = T;                                                \
    using ActionsBase = Base;                                              \
    template <class Self>                                                  \
    static std::span<const Action> ListActions() {                         \
        static const Action actions[] = {EACH(ACTION_ENTRY, __VA_ARGS__)}; \
        return {actions, std::size(actions)};                              \
    }
#define ACTION_ENTRY(name) action::Of<Self, &Self::name>(#name),

namespace record {

template <class A, class B>
using Deeper = std::conditional_t<std::is_void_v<B> || (!std::is_void_v<A> && std::is_base_of_v<B, A>), A, B>;

// Where the inherited part of a list comes from: the named base, or the class that the list itself is from.
template <class T>
auto FieldsFrom() {
    if constexpr (!requires { typename T::FieldsOwner; })
        return std::type_identity<void>();
    else if constexpr (std::is_same_v<typename T::FieldsOwner, T>)
        return std::type_identity<typename T::FieldsBase>();
    else
        return std::type_identity<typename T::FieldsOwner>();
}
template <class T>
auto ActionsFrom() {
    if constexpr (!requires { typename T::ActionsOwner; })
        return std::type_identity<void>();
    else if constexpr (std::is_same_v<typename T::ActionsOwner, T>)
        return std::type_identity<typename T::ActionsBase>();
    else
        return std::type_identity<typename T::ActionsOwner>();
}

template <class T>
Record::Own OwnPart() {
    Record::Own own;
    if constexpr (requires { requires std::is_same_v<typename T::FieldsOwner, T>; })
        own.fields = T::template ListFields<T>();
    if constexpr (requires { requires std::is_same_v<typename T::ActionsOwner, T>; })
        own.actions = T::template ListActions<T>();
    if constexpr (requires { T::ListMarks(); }) own.marks = T::ListMarks();
    using Base = Deeper<typename decltype(FieldsFrom<T>())::type, typename decltype(ActionsFrom<T>())::type>;
    if constexpr (!std::is_void_v<Base>) {
        // Any address but null serves to see where the base lies.
        T* object = reinterpret_cast<T*>(alignof(std::max_align_t) * 64);
        own.baseOffset =
            reinterpret_cast<char*>(static_cast<Base*>(object)) - reinterpret_cast<char*>(object);
        own.base = RecordOf<Base>();
    }
    return own;
}

}  // namespace record

// The description of a class, or null when neither it nor a base has one.
template <class T>
const Record* RecordOf() {
    if constexpr (requires { typename T::FieldsOwner; } || requires { typename T::ActionsOwner; }) {
        static const Record* const record = Record::Make(__PRETTY_FUNCTION__, record::OwnPart<T>());
        return record;
    } else {
        return nullptr;
    }
}
