#include "engine/tween/tween.h"

#include <algorithm>
#include <limits>
#include <vector>

#include "engine/random.h"
#include "engine/scene/fault.h"
#include "engine/scene/object.h"
#include "engine/scene/world/world_step.h"

namespace {

constexpr float NEVER = std::numeric_limits<float>::infinity();

using Move = std::function<void(Object& object, float share)>;

// What a part turns into when it begins: how it moves the object from there, and how long the way is.
struct Course {
    Move move;
    float way = 0;
};

// A trembling lies on top of all other moves: it is taken off before they are made, and put back after.
struct Trembling {
    Vec3 offset{0};
    Vec3 base{0};
    Vec3 shown{0};
    bool on = false;
};

struct Part {
    Pace pace;
    std::function<Course(Object&)> begin;  // none: time passes
    ::Ease ease = ::Ease::Linear;
    std::shared_ptr<Trembling> trembling = nullptr;

    Move move = nullptr;
    float seconds = 0;
};

// Parts that begin together, and what is called when the last of them is done.
struct Group {
    std::vector<Part> parts;
    Callback<void()> call;
    float seconds = 0;
};

struct TimedCall {
    float time;
    Callback<void()> call;
};

}  // namespace

class TweenRun {
public:
    TweenRun(Object& object, Component* component)
        : object_(&object), component_(component), hasComponent_(component) {}

    void Add(Part part) {
        if (!std::exchange(meanwhile_, false) || groups_.empty()) groups_.emplace_back();
        groups_.back().parts.push_back(std::move(part));
    }
    void Add(Callback<void()> call) { groups_.push_back({{}, std::move(call)}); }
    void Add(TimedCall call) {
        auto later = [](float time, const TimedCall& each) { return time < each.time; };
        calls_.insert(std::upper_bound(calls_.begin(), calls_.end(), call.time, later), std::move(call));
    }
    void Meanwhile() { meanwhile_ = true; }
    void SetEase(::Ease ease) {
        if (!groups_.empty() && !groups_.back().parts.empty()) groups_.back().parts.back().ease = ease;
    }
    void SetUnscaled() { time_ = TimeKind::Unscaled; }

    // Null when it is gone or about to go.
    Object* Target() const {
        if (!object_ || object_->IsDying() || (hasComponent_ && !component_)) return nullptr;
        return object_.get();
    }
    bool IsRunning() const { return running_ && Target(); }
    void Stop() {
        running_ = false;
        TakeOffTrembling();
    }

    void Frame() {
        if (createdIn_ == Time::FrameCount()) return;
        float passed = Time::Delta(time_);
        if (passed > 0) Advance(passed);
    }
    void Advance(float passed);

    void TakeOffTrembling();
    void PutOnTrembling();

private:
    void Begin(Group& group, Object& object);
    void MoveParts(Group& group, Object& object);
    template <class Work>
    void EachTrembling(Work work) {
        if (current_ < groups_.size())
            for (Part& part : groups_[current_].parts)
                if (part.trembling) work(*part.trembling);
    }

    Ref<Object> object_;
    Ref<Component> component_;
    bool hasComponent_;
    TimeKind time_ = TimeKind::Scaled;
    long createdIn_ = Time::FrameCount();
    bool running_ = true;
    bool meanwhile_ = false;

    std::vector<Group> groups_;
    std::vector<TimedCall> calls_;  // those still to come, in order
    size_t current_ = 0;
    bool begun_ = false;
    float inGroup_ = 0;
    float inAll_ = 0;
};

void TweenRun::Begin(Group& group, Object& object) {
    begun_ = true;
    inGroup_ = 0;
    for (Part& part : group.parts) {
        Course course = part.begin ? part.begin(object) : Course();
        part.move = std::move(course.move);
        part.seconds = part.pace.SecondsFor(course.way);
        group.seconds = std::max(group.seconds, part.seconds);
    }
}

void TweenRun::MoveParts(Group& group, Object& object) {
    for (Part& part : group.parts) {
        if (!part.move) continue;
        bool done = inGroup_ >= part.seconds;
        part.move(object, done ? 1 : Eased(part.ease, inGroup_ / part.seconds));
        if (done) part.move = nullptr;
    }
}

// Goes from one thing that happens to the next, so that all happen in order within a long frame too.
void TweenRun::Advance(float passed) {
    while (running_) {
        Object* object = Target();
        bool inParts = current_ < groups_.size();
        if (!object || (!inParts && calls_.empty())) {
            running_ = false;
            return;
        }
        if (inParts && !begun_) Begin(groups_[current_], *object);
        float untilEnd = inParts ? groups_[current_].seconds - inGroup_ : NEVER;
        float untilCall = calls_.empty() ? NEVER : std::max(calls_.front().time - inAll_, 0.0f);
        float step = std::min({passed, untilEnd, untilCall});
        passed -= step;
        inAll_ += step;
        inGroup_ = step == untilEnd ? groups_[current_].seconds : inGroup_ + step;
        if (inParts) MoveParts(groups_[current_], *object);

        Callback<void()> call;
        if (step == untilCall) {
            call = std::move(calls_.front().call);
            calls_.erase(calls_.begin());
        } else if (step == untilEnd) {
            call = std::move(groups_[current_].call);
            ++current_;
            begun_ = false;
        } else {
            return;
        }
        call();
    }
}

void TweenRun::TakeOffTrembling() {
    EachTrembling([this](Trembling& trembling) {
        if (!std::exchange(trembling.on, false)) return;
        // Whoever has put the object elsewhere since then has the last word.
        if (object_ && object_->Position() == trembling.shown) object_->SetPosition(trembling.base);
    });
}

void TweenRun::PutOnTrembling() {
    EachTrembling([this](Trembling& trembling) {
        if (!IsRunning() || trembling.offset == Vec3(0)) return;
        trembling.base = object_->Position();
        trembling.shown = trembling.base + trembling.offset;
        trembling.on = true;
        object_->SetPosition(trembling.shown);
    });
}

namespace {

std::vector<std::shared_ptr<TweenRun>>& Runs() {
    static std::vector<std::shared_ptr<TweenRun>> runs;
    return runs;
}

void AdvanceTweens() {
    auto& runs = Runs();
    for (size_t i = runs.size(); i-- > 0;) runs[i]->TakeOffTrembling();
    for (size_t i = 0, count = runs.size(); i < count; ++i) try {
            std::shared_ptr<TweenRun>(runs[i])->Frame();
        } catch (...) {
            ReportFault("a tween");
        }
    std::erase_if(runs, [](const auto& run) { return !run->IsRunning(); });
    for (const auto& run : runs) run->PutOnTrembling();
}

std::shared_ptr<TweenRun> Start(Object& object, Component* component) {
    static WorldStep step(World::Step::Waiting, AdvanceTweens);
    step.Join();
    return Runs().emplace_back(std::make_shared<TweenRun>(object, component));
}

// Moves something along the straight line from where it is to `to`.
template <class T, class Get, class Set>
Part Straight(Pace pace, T to, Get get, Set set) {
    auto begin = [=](Object& object) {
        T from = get(object);
        auto move = [=](Object& moved, float share) { set(moved, glm::mix(from, to, share)); };
        return Course{move, glm::distance(from, to)};
    };
    return {pace, begin};
}

template <class End>
Part Turn(float seconds, End end) {
    auto begin = [=](Object& object) {
        Quat from = object.WorldRotation();
        Quat to = end(object, from);
        return Course{[=](Object& turned, float share) {
            turned.SetWorldRotation(share == 1 ? to : glm::slerp(from, to, share));
        }};
    };
    return {seconds, begin};
}

// From one random point to the next around where the object is, the last one being that place itself.
Part Tremble(float seconds, float strength, int vibrations, bool fadeOut) {
    auto trembling = std::make_shared<Trembling>();
    auto begin = [=](Object&) {
        std::vector<Vec3> points{Vec3(0)};
        for (int i = 1; i < vibrations; ++i) {
            float left = fadeOut ? 1 - static_cast<float>(i) / static_cast<float>(vibrations) : 1;
            points.push_back(Random::InSphere() * strength * left);
        }
        points.emplace_back(0);
        return Course{[=](Object&, float share) {
            float place = share * static_cast<float>(points.size() - 1);
            size_t before = std::min(static_cast<size_t>(place), points.size() - 2);
            trembling->offset =
                glm::mix(points[before], points[before + 1], place - static_cast<float>(before));
        }};
    };
    return {seconds, begin, Ease::Linear, trembling};
}

}  // namespace

Pace AtSpeed(float unitsPerSecond) {
    Pace pace;
    pace.perSecond = unitsPerSecond;
    return pace;
}

Tween::Tween(Object& object) : run_(Start(object, nullptr)) {}
Tween::Tween(Component& component) : run_(Start(component.Owner(), &component)) {}

Tween& Tween::MoveTo(const Vec3& place, Pace pace) {
    run_->Add(Straight(
        pace, place, [](const Object& object) { return object.WorldPosition(); },
        [](Object& object, const Vec3& now) { object.SetWorldPosition(now); }));
    return *this;
}
Tween& Tween::MoveLocalTo(const Vec3& position, Pace pace) {
    run_->Add(Straight(
        pace, position, [](const Object& object) { return object.Position(); },
        [](Object& object, const Vec3& now) { object.SetPosition(now); }));
    return *this;
}
Tween& Tween::MoveLocalX(float x, Pace pace) {
    run_->Add(Straight(
        pace, x, [](const Object& object) { return object.Position().x; },
        [](Object& object, float now) {
            object.SetPosition({now, object.Position().y, object.Position().z});
        }));
    return *this;
}
Tween& Tween::ScaleTo(const Vec3& scale, float seconds) {
    run_->Add(Straight(
        seconds, scale, [](const Object& object) { return object.Scale(); },
        [](Object& object, const Vec3& now) { object.SetScale(now); }));
    return *this;
}
Tween& Tween::RotateTo(const Quat& rotation, float seconds) {
    run_->Add(Turn(seconds, [rotation](const Object&, const Quat&) { return rotation; }));
    return *this;
}
Tween& Tween::LookAt(const Vec3& point, float seconds) {
    run_->Add(Turn(seconds, [point](const Object& object, const Quat& now) {
        return LookRotation(point - object.WorldPosition(), now);
    }));
    return *this;
}
Tween& Tween::Shake(float seconds, float strength, int vibrations, bool fadeOut) {
    run_->Add(Tremble(seconds, strength, vibrations, fadeOut));
    return *this;
}
Tween& Tween::Value(float from, float to, float seconds, std::function<void(float)> set) {
    auto move = [=, set = std::move(set)](Object&, float share) { set(glm::mix(from, to, share)); };
    run_->Add(Part{seconds, [move](Object&) { return Course{move}; }});
    return *this;
}

Tween& Tween::Ease(::Ease ease) {
    run_->SetEase(ease);
    return *this;
}
Tween& Tween::Meanwhile() {
    run_->Meanwhile();
    return *this;
}
Tween& Tween::Wait(float seconds) {
    run_->Add(Part{seconds, nullptr});
    return *this;
}
Tween& Tween::Then(Callback<void()> call) {
    run_->Add(std::move(call));
    return *this;
}
Tween& Tween::At(float seconds, Callback<void()> call) {
    run_->Add(TimedCall{seconds, std::move(call)});
    return *this;
}
Tween& Tween::Unscaled() {
    run_->SetUnscaled();
    return *this;
}

bool Tween::IsRunning() const {
    return run_ && run_->IsRunning();
}
void Tween::Stop() {
    if (run_) run_->Stop();
}

void StopTweens(const Object& object) {
    for (const auto& run : Runs())
        if (run->Target() == &object) run->Stop();
}
