#pragma once

#include <algorithm>
#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/scene/fault.h"
#include "engine/scene/ref.h"

template <class Signature>
class Callback;

// Something to call later. May be empty (calling it then does nothing) and is cheap to copy.
// Bound to a component it is silent once that component is gone:
//     Callback<void()>(this, &Shop::Refresh)
//     Callback<void(int)>(this, [this](int count) { ... })
template <class R, class... Args>
class Callback<R(Args...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    template <class F>
        requires(!std::is_same_v<std::decay_t<F>, Callback> && std::is_invocable_r_v<R, F&, Args...>)
    Callback(F call)
        : call_(std::make_shared<std::function<R(Args...)>>(std::function<R(Args...)>(std::move(call)))) {}
    template <class Owner, class F>
        requires(std::is_base_of_v<Referable, Owner> && !std::is_member_function_pointer_v<F>)
    Callback(Owner* owner, F call) : Callback(std::move(call)) {
        owner_ = owner->GetLife();
        bound_ = Ref<const Referable>(owner);
    }
    template <class Owner, class Base>
        requires std::is_base_of_v<Referable, Owner>
    Callback(Owner* owner, R (Base::*operation)(Args...))
        : Callback(owner, [owner, operation](Args... args) -> R {
              return (owner->*operation)(std::forward<Args>(args)...);
          }) {
        operation_ = &typeid(operation);
        std::memcpy(which_.data(), &operation, std::min(sizeof operation, which_.size()));
    }

    R operator()(Args... args) const {
        if (!*this) return R();
        auto held = call_;  // the call may replace or drop this very callback
        return (*held)(std::forward<Args>(args)...);
    }
    // True when there is something to call.
    explicit operator bool() const { return call_ && *call_ && (!owner_ || bound_); }
    // True when both are copies of one callback, or call the same operation of the same component.
    bool SameAs(const Callback& other) const {
        if (call_ == other.call_) return true;
        return operation_ && other.operation_ && *operation_ == *other.operation_ && owner_ == other.owner_ &&
               which_ == other.which_;
    }

private:
    std::shared_ptr<std::function<R(Args...)>> call_;
    const void* owner_ = nullptr;
    Ref<const Referable> bound_;
    // The operation behind the call, where it is one: its type, and the pointer's own bytes.
    const std::type_info* operation_ = nullptr;
    std::array<char, 2 * sizeof(void*)> which_{};
};

// A list of callbacks that are all called, in the order they were added. It may be changed while it
// runs: what is added then is first called the next time, what is removed is called no more. A fault in
// one of them does not keep the others from being called.
template <class... Args>
class Event {
public:
    using Call = Callback<void(Args...)>;

    void Add(Call call) {
        // Before it grows, those whose owners are gone make room.
        if (!running_ && calls_.size() == calls_.capacity()) Tidy();
        calls_.push_back(std::move(call));
    }
    void Remove(const Call& call) {
        for (Call& each : calls_)
            if (each.SameAs(call)) each = nullptr;
        if (!running_) Tidy();
    }
    void Clear() {
        for (Call& each : calls_) each = nullptr;
        if (!running_) Tidy();
    }
    bool Empty() const {
        for (const Call& each : calls_)
            if (each) return false;
        return true;
    }
    void operator()(Args... args) {
        struct Running {
            Event& event;
            explicit Running(Event& e) : event(e) { ++event.running_; }
            ~Running() {
                if (--event.running_ == 0) event.Tidy();
            }
        } running(*this);
        for (size_t i = 0, count = calls_.size(); i < count; ++i) {
            Call call = calls_[i];
            try {
                call(args...);
            } catch (...) {
                ReportFault("callback");
            }
        }
    }

private:
    void Tidy() {
        std::erase_if(calls_, [](const Call& call) { return !call; });
    }

    std::vector<Call> calls_;
    int running_ = 0;
};
