#pragma once

#include <type_traits>
#include <utility>

#include "core/at_restart.h"
#include "engine/scene/callback.h"

// What a restart must forget. Everything that is signalled enters itself here.
class SignalBase {
public:
    virtual void Reset() = 0;
    static void ResetAll() {
        for (SignalBase* each = first; each; each = each->next_) each->Reset();
    }

    SignalBase(const SignalBase&) = delete;
    SignalBase& operator=(const SignalBase&) = delete;

protected:
    SignalBase() : next_(std::exchange(first, this)) {}
    ~SignalBase() {
        SignalBase** link = &first;
        while (*link != this) link = &(*link)->next_;
        *link = next_;
    }

private:
    static inline constinit SignalBase* first = nullptr;
    SignalBase* next_;
};

inline const AtRestart forgetSignals(&SignalBase::ResetAll);

// What an answer leaves for a screen to find on its next frame: a flag, or a value to hand over.
//
//     struct PetInfoBottomSignals {
//         static inline Signal<> RefreshPetInfo;
//         static inline Signal<int> CompleteSlot{-1};  // -1: nothing there
//     };
//     class PetInfoBottom : public Component, public PetInfoBottomSignals { ... };
//
//     PetInfoBottom::RefreshPetInfo.Raise();                 // the answer
//     if (RefreshPetInfo.Take()) Refresh();                  // the screen
template <class T = bool>
class Signal : public SignalBase {
public:
    Signal() : Signal(T()) {}
    explicit Signal(T nothing) : Signal(nothing, nothing) {}
    // `first` is there until it is taken, and again after a restart.
    Signal(T nothing, T first) : nothing_(std::move(nothing)), first_(first), value_(std::move(first)) {}

    void Raise()
        requires std::is_same_v<T, bool>
    {
        value_ = true;
    }
    void Raise(T value) { value_ = std::move(value); }
    // The value, which is then gone.
    T Take() { return std::exchange(value_, nothing_); }
    // The value, which stays.
    const T& Get() const { return value_; }
    void Reset() override { value_ = first_; }

private:
    T nothing_, first_;
    T value_;
};

// A call to every screen that listens at the moment.
template <class... Args>
class SignalEvent : public SignalBase, public Event<Args...> {
public:
    void Reset() override { Event<Args...>::Clear(); }
};

// A step that an upper layer takes when an answer asks for it. Whoever knows the step enters it once; unset,
// nothing happens.
//
//     TitleSteps::LOGIN.take = &TitleScene::LOGIN;
template <class... Args>
struct UpwardCall {
    void (*take)(Args...) = nullptr;
    void operator()(Args... args) const {
        if (take) take(args...);
    }
};
