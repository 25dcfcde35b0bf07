#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <limits>
#include <memory>
#include <new>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <variant>
#include <vector>

#include "engine/record/enum_names.h"

class Component;
class Object;
struct Record;

template <class T>
const Record* RecordOf();

// Makes a type of our own usable as a field. Specialise it beside the type, with any of these:
//     static bool Read(std::string_view text, V& value);    from a text in a layout or in JSON
//     static std::string Write(const V& value);             to a text in JSON
//     static bool Bind(V& value, Object& object, Component* component);
//                                                           to an object of a layout, or to a component on it
// JSON passes over fields whose type has no Write.
template <class V>
struct FieldTraits;

// What is known at run time of the type of a field; one small constant per type.
struct ValueType {
    enum Kind : uint8_t {
        OTHER,  // JSON passes over it
        BOOL,
        INT,  // whole numbers, characters and enumerations
        FLOAT,
        TEXT,    // std::string
        CUSTOM,  // reads and writes itself as a text (FieldTraits)
        RECORD,  // a class with FIELDS
        LIST,    // std::vector, std::array, a plain array
        MAP,     // OrderedMap and its like
        MAYBE,   // std::optional, std::shared_ptr, std::unique_ptr
        ANY,     // std::monostate: anything may stand there and is skipped
    };

    struct List {
        // Makes it `count` new, empty elements and answers the first. A list of fixed length
        // answers null when they are too many.
        void* (*resize)(void* list, size_t count);
        const void* (*elements)(const void* list, size_t& count);
        size_t stride;
    };
    struct Map {
        void (*clear)(void* map, size_t coming);  // to be filled with so many entries
        // An empty value for the key; null when the text is no key of this map.
        void* (*put)(void* map, std::string_view key);
        using Visit = void (*)(void* context, std::string_view key, const void* value);
        void (*each)(const void* map, Visit visit, void* context);
    };
    struct Maybe {
        void* (*make)(void* maybe);  // a new, empty value in it
        void (*clear)(void* maybe);
        const void* (*get)(const void* maybe);
    };
    struct Custom {
        bool (*read)(std::string_view text, void* value);
        std::string (*write)(const void* value);
        bool (*bind)(void* value, Object& object, Component* component);
    };

    struct Undo {
        // Moves the value out, to bring it back when the rest of a text does not fit. `give` without a value
        // only drops what was taken.
        void* (*take)(void* value);
        void (*give)(void* value, void* taken);
    };

    Kind kind = OTHER;
    uint8_t size = 0;  // of numbers, in bytes
    bool isSigned = false;
    bool isData = false;  // in JSON; false for OTHER and for lists and the like of them
    const std::type_info* id = nullptr;
    const ValueType* element = nullptr;  // of lists, maps and maybes
    const Record* (*record)() = nullptr;
    const EnumNames* (*names)() = nullptr;  // of enumerations with ENUM_NAMES
    List list = {};
    Map map = {};
    Maybe maybe = {};
    Custom custom = {};
    Undo undo = {};  // of all but records
};

template <class V>
struct ValueTypeFor;

// The description of a type.
template <class V>
inline constexpr const ValueType& VALUE_TYPE = ValueTypeFor<V>::value;

namespace value_type {

template <class V>
void Renew(V& value) {
    value.~V();
    new (&value) V();
}

template <class V>
constexpr ValueType::Undo UndoOf() {
    if constexpr (std::is_trivially_copyable_v<V> && !std::is_same_v<V, std::array<char, sizeof(V)>>)
        return UndoOf<std::array<char, sizeof(V)>>();
    else
        return {[](void* value) -> void* { return new V(static_cast<V&&>(*static_cast<V*>(value))); },
                [](void* value, void* taken) {
                    V* old = static_cast<V*>(taken);
                    if (value) {
                        static_cast<V*>(value)->~V();
                        new (value) V(static_cast<V&&>(*old));
                    }
                    delete old;
                }};
}

bool ReadKey(std::string_view text, int64_t lowest, uint64_t highest, uint64_t& bits);
std::string WriteKey(int64_t key);

template <class K>
bool ReadKey(std::string_view text, K& key) {
    if constexpr (std::is_assignable_v<K&, std::string_view>) {
        key = text;
        return true;
    } else if constexpr (std::is_enum_v<K>) {
        std::underlying_type_t<K> number;
        if (!ReadKey(text, number)) return false;
        key = static_cast<K>(number);
        return true;
    } else {
        uint64_t bits;
        if (!ReadKey(text, std::numeric_limits<K>::min(), std::numeric_limits<K>::max(), bits)) return false;
        key = static_cast<K>(bits);
        return true;
    }
}

template <class M>
struct MapOf {
    static constexpr bool IS_ORDERED = requires { typename M::Key; };
    static void Clear(void* map, size_t coming) {
        static_cast<M*>(map)->clear();
        if constexpr (IS_ORDERED) static_cast<M*>(map)->reserve(coming);
    }
    static void* Put(void* map, std::string_view text) {
        M& into = *static_cast<M*>(map);
        if constexpr (IS_ORDERED) {
            typename M::Key key;
            return ReadKey(text, key) ? &into.Renew(key) : nullptr;
        } else {
            typename M::key_type key;
            if (!ReadKey(text, key)) return nullptr;
            into.erase(key);
            return &into[key];
        }
    }
    static void Each(const void* map, ValueType::Map::Visit visit, void* context) {
        for (const auto& [key, value] : *static_cast<const M*>(map))
            if constexpr (std::is_same_v<typename M::key_type, std::string>)
                visit(context, key, &value);
            else
                visit(context, WriteKey(static_cast<int64_t>(key)), &value);
    }
    static constexpr ValueType::Map OPERATIONS{Clear, Put, Each};
};

template <class P>
struct PointerTo {
    using V = std::remove_const_t<typename P::element_type>;
    static constexpr ValueType::Maybe OPERATIONS{
        [](void* maybe) -> void* {
            V* made = new V();
            *static_cast<P*>(maybe) = P(made);
            return made;
        },
        [](void* maybe) { *static_cast<P*>(maybe) = nullptr; },
        [](const void* maybe) -> const void* { return static_cast<const P*>(maybe)->get(); }};
};

template <class V>
constexpr ValueType::Custom CustomOf() {
    ValueType::Custom custom = {};
    if constexpr (requires(V& value) { FieldTraits<V>::Read({}, value); })
        custom.read = [](std::string_view text, void* value) {
            return FieldTraits<V>::Read(text, *static_cast<V*>(value));
        };
    if constexpr (requires(const V& value) { FieldTraits<V>::Write(value); })
        custom.write = [](const void* value) -> std::string {
            return FieldTraits<V>::Write(*static_cast<const V*>(value));
        };
    if constexpr (requires(V& value, Object& object) { FieldTraits<V>::Bind(value, object, nullptr); })
        custom.bind = [](void* value, Object& object, Component* component) {
            return FieldTraits<V>::Bind(*static_cast<V*>(value), object, component);
        };
    return custom;
}

template <class V>
constexpr ValueType Plain() {
    ValueType type;
    type.id = &typeid(V);
    if constexpr (requires { sizeof(FieldTraits<V>); }) {
        type.custom = CustomOf<V>();
        constexpr bool isText = requires(const V& value) { FieldTraits<V>::Write(value); };
        type.kind = isText ? ValueType::CUSTOM : ValueType::OTHER;
    } else if constexpr (std::is_same_v<V, bool>) {
        type.kind = ValueType::BOOL;
    } else if constexpr (std::is_integral_v<V> || std::is_enum_v<V>) {
        type.kind = ValueType::INT;
        type.size = sizeof(V);
        type.isSigned = static_cast<V>(-1) < static_cast<V>(0);
        if constexpr (HasEnumNames<V>) type.names = [] { return &ListEnumerators(V()).names; };
    } else if constexpr (std::is_floating_point_v<V>) {
        type.kind = ValueType::FLOAT;
        type.size = sizeof(V);
    } else if constexpr (std::is_same_v<V, std::string>) {
        type.kind = ValueType::TEXT;
    } else if constexpr (std::is_same_v<V, std::monostate>) {
        type.kind = ValueType::ANY;
    } else if constexpr (requires { typename V::FieldsOwner; }) {
        type.kind = ValueType::RECORD;
        type.record = &RecordOf<V>;
    } else if constexpr (requires { typename V::mapped_type; }) {
        type.kind = ValueType::MAP;
        type.element = &VALUE_TYPE<typename V::mapped_type>;
        type.map = MapOf<V>::OPERATIONS;
        type.isData = VALUE_TYPE<typename V::mapped_type>.isData;
    }
    if (type.kind != ValueType::MAP) type.isData = type.kind != ValueType::OTHER;
    if constexpr (!requires { typename V::FieldsOwner; } && std::is_move_constructible_v<V>)
        if (type.isData) type.undo = UndoOf<V>();
    return type;
}

template <class C, class V>
constexpr ValueType Held(ValueType::Kind kind) {
    ValueType type;
    type.kind = kind;
    type.id = &typeid(C);
    type.element = &VALUE_TYPE<V>;
    type.isData = type.element->isData;
    if (type.isData) type.undo = UndoOf<C>();
    return type;
}

template <class V, size_t N>
constexpr ValueType Fixed() {
    ValueType type = Held<std::array<V, N>, V>(ValueType::LIST);  // a plain array lies in memory just so
    type.list = {[](void* list, size_t count) -> void* {
                     if (count > N) return nullptr;
                     V* elements = reinterpret_cast<V*>(list);
                     for (size_t i = 0; i < N; ++i) Renew(elements[i]);
                     return elements;
                 },
                 [](const void* list, size_t& count) {
                     count = N;
                     return list;
                 },
                 sizeof(V)};
    return type;
}

template <class V>
constexpr ValueType Growing() {
    static_assert(!std::is_same_v<V, bool>, "std::vector<bool> has no elements to point to; use char");
    using L = std::vector<V>;
    ValueType type = Held<L, V>(ValueType::LIST);
    type.list = {[](void* list, size_t count) -> void* {
                     L& values = *static_cast<L*>(list);
                     values.clear();
                     values.resize(count);
                     return values.data();
                 },
                 [](const void* list, size_t& count) -> const void* {
                     const L& values = *static_cast<const L*>(list);
                     count = values.size();
                     return values.data();
                 },
                 sizeof(V)};
    return type;
}

template <class V>
constexpr ValueType Optional() {
    using M = std::optional<V>;
    ValueType type = Held<M, V>(ValueType::MAYBE);
    type.maybe = {[](void* maybe) -> void* { return &static_cast<M*>(maybe)->emplace(); },
                  [](void* maybe) { static_cast<M*>(maybe)->reset(); },
                  [](const void* maybe) -> const void* {
                      const M& value = *static_cast<const M*>(maybe);
                      return value ? &*value : nullptr;
                  }};
    return type;
}

template <class P>
constexpr ValueType Pointer() {
    using V = std::remove_const_t<typename P::element_type>;
    if constexpr (requires { sizeof(FieldTraits<P>); } || !std::is_default_constructible_v<V>) {
        return Plain<P>();
    } else {
        ValueType type = Held<P, V>(ValueType::MAYBE);
        type.maybe = PointerTo<P>::OPERATIONS;
        return type;
    }
}

}  // namespace value_type

template <class V>
struct ValueTypeFor {
    static constexpr ValueType value = value_type::Plain<V>();
};
template <class V>
struct ValueTypeFor<std::vector<V>> {
    static constexpr ValueType value = value_type::Growing<V>();
};
template <class V, size_t N>
struct ValueTypeFor<std::array<V, N>> {
    static constexpr ValueType value = value_type::Fixed<V, N>();
};
template <class V, size_t N>
struct ValueTypeFor<V[N]> {
    static constexpr ValueType value = value_type::Fixed<V, N>();
};
template <class V>
struct ValueTypeFor<std::optional<V>> {
    static constexpr ValueType value = value_type::Optional<V>();
};
template <class V>
struct ValueTypeFor<std::shared_ptr<V>> {
    static constexpr ValueType value = value_type::Pointer<std::shared_ptr<V>>();
};
template <class V>
struct ValueTypeFor<std::unique_ptr<V>> {
    static constexpr ValueType value = value_type::Pointer<std::unique_ptr<V>>();
};
