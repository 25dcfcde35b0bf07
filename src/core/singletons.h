#pragma once

#include <memory>
#include <string>

#include "engine/log.h"
#include "engine/scene/world.h"

// Long-lived managers are reached through one of these four bases; `Instance` makes or finds the single
// one. They are for the main thread alone.

// A plain object, made on first use. `Delete` forgets it; the next use makes a new one. The header of a large
// one says `extern template class TSingleton<...>`, and it is made in one place, its .cpp: every other file
// would compile all that it consists of.
template <class T>
class TSingleton {
public:
    static T& Instance();
    // For those who must keep using the present one after a restart has replaced it.
    static std::shared_ptr<T> Shared();
    static void Delete();

private:
    static inline std::shared_ptr<T> instance;
};
template <class T>
T& TSingleton<T>::Instance() {
    if (!instance) Shared();
    return *instance;
}
template <class T>
std::shared_ptr<T> TSingleton<T>::Shared() {
    if (!instance) instance = std::make_shared<T>();
    return instance;
}
template <class T>
void TSingleton<T>::Delete() {
    instance.reset();
}

// A component that is found in the loaded scenes or made on an object of its own, named like its type.
// After the quit notice `Instance` answers none, so code that runs during teardown must accept that.
template <class T, bool Persistent>
class SceneSingleton : public Component {
public:
    static T* Instance() {
        if (appIsClosing || !World::Exists()) return nullptr;
        if (!instance) instance = Find();
        if (!instance) instance = &Make();
        return instance.get();
    }
    // The live one, without making any.
    static T* Current() { return instance.get(); }

    // An overriding class calls this first.
    void Quitting() override { appIsClosing = true; }

    static inline bool appIsClosing = false;

protected:
    static inline Ref<T> instance;

private:
    static T* Find() {
        std::vector<T*> found = World::Current().FindAll<T>(true);
        if (found.size() > 1)
            Log::Error("There is more than one " + std::string(TypeOf<T>().name) + " in the scene.");
        return found.empty() ? nullptr : found.front();
    }
    static T& Make() {
        std::string name(TypeOf<T>().name);
        Object* holder = World::Current().FindObject(name, true);
        if (!holder) holder = &Object::Make(name);
        if (Persistent) holder->MakePersistent();
        return holder->Add<T>();
    }
};

// Lives and dies with its scene.
template <class T>
class TSingletonMono : public SceneSingleton<T, false> {};

// Survives scene changes; `Dispose` ends it, and the next `Instance`, even in the same frame, is fresh.
template <class T>
class TSingletonMonoDD : public SceneSingleton<T, true> {
public:
    static void Dispose() {
        if (T* present = SceneSingleton<T, true>::instance.get()) present->Owner().Destroy();
        SceneSingleton<T, true>::instance = nullptr;
    }
};

// Finds the template of a singleton that is a layout; filled in by the asset manager.
struct SingletonTemplates {
    static inline std::shared_ptr<const Template> (*find)(const std::string& name) = nullptr;
};

// A copy of the layout that is named like the type, which the asset layer must have loaded. It survives
// scene changes. `Dispose` takes effect at the end of the frame; until then `Instance` answers the dying one.
template <class T>
class TSingletonPrefab : public Component {
public:
    static T* Instance() {
        if (applicationIsQuitting || !World::Exists()) return nullptr;
        if (instance) return instance.get();
        std::vector<T*> found = World::Current().FindAll<T>(true);
        if (!found.empty()) instance = found.front();
        if (found.empty() && SingletonTemplates::find) {
            std::string name(TypeOf<T>().name);
            if (auto source = SingletonTemplates::find(name)) {
                Object& copy = Object::Instantiate(*source);
                copy.SetName("(singleton) " + name);
                copy.MakePersistent();
                instance = copy.Get<T>();
            }
        }
        return instance.get();
    }
    static void Dispose() {
        if (instance) instance->Owner().Destroy();
    }

    void Quitting() override { applicationIsQuitting = true; }

    static inline bool applicationIsQuitting = false;

private:
    static inline Ref<T> instance;
};
