#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"
#include "engine/time/clock.h"

// All loaded scenes and the frame that drives them. One exists at a time; tests make their own with a
// clock that they step.
class World {
public:
    explicit World(std::unique_ptr<Clock> clock = nullptr);  // none: the machine's clock
    ~World();
    static World& Current();
    static bool Exists();

    // One frame, in the fixed order: input, inbox, waiting things, started and frame hooks, after-frame
    // hooks, end of frame (what has come meanwhile is started, destroyed objects leave, layout settles).
    // Drawing follows, by the caller.
    void RunFrame();
    // Work that takes part in a frame without being a component (tweens, web, widgets, drawing) registers
    // for its step. Registered once, by the engine's own parts.
    enum class Step { Input, Inbox, Waiting, BeforeEnd, End };
    void AddStep(Step step, std::function<void()> work);

    // From any thread: runs `work` on the main thread in the next frame's inbox step.
    void Post(std::function<void()> work);

    // Scenes. Loading has two halves: MakeScene builds everything out of sight, LetIn opens it at the
    // next frame's start, where the objects of the old scenes (but persistent ones) leave.
    struct PendingScene;
    std::shared_ptr<PendingScene> MakeScene(std::string name, const Template& source);
    void LetIn(std::shared_ptr<PendingScene> scene);
    // Both at once.
    void OpenScene(std::string name, const Template& source) { LetIn(MakeScene(std::move(name), source)); }
    const std::string& ActiveScene() const;

    // Look-ups over all loaded scenes, persistent objects included.
    Object* FindObject(std::string_view name, bool hiddenToo = false) const;
    const std::vector<Object*>& Roots() const;
    template <class T>
    T* Find(bool hiddenToo = false) const {
        for (Object* root : Roots())
            if (hiddenToo || root->ActiveSelf())
                if (T* found = root->GetBelow<T>(hiddenToo)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> FindAll(bool hiddenToo = false) const {
        std::vector<T*> found;
        for (Object* root : Roots())
            if (hiddenToo || root->ActiveSelf()) root->Collect(found, hiddenToo);
        return found;
    }

    // Asks the application to end after this frame. Every live component gets its quit notice.
    void Quit();
    bool IsQuitting() const;

    // Faults in hooks and callbacks are logged with their place and handed here; the frame goes on.
    using FaultHandler = std::function<void(const std::string& place, const std::string& reason)>;
    void SetFaultHandler(FaultHandler handler);
    // Runs `work`; a fault in it is reported under `place` and does not get out.
    void Guard(const char* place, const std::function<void()>& work);
    void HandFault(const std::string& place, const std::string& reason);

private:
    friend class Object;
    friend class Component;
    struct State;
    std::unique_ptr<State> state_;
};
