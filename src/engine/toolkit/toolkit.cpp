#include "engine/toolkit/toolkit.h"

#include <algorithm>

#include "engine/draw/screen.h"
#include "engine/scene/fault.h"
#include "engine/scene/world.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/touch/fingers.h"
#include "engine/toolkit/tween/component_tween.h"
#include "engine/toolkit/widget/anchor.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/panel.h"

namespace {

Toolkit* existing = nullptr;

void AddListeners(const Object& object, std::vector<Ref<Component>>& listeners) {
    for (const auto& component : object.Components())
        if (component->Type().hooks & ComponentType::RESIZED) listeners.emplace_back(component.get());
}

// Those who measure themselves from the thing on this object: all below it, down to and with the next ones
// that have a size.
void AddListenersIn(const Object& object, std::vector<Ref<Component>>& listeners) {
    for (size_t i = 0; i < object.ChildCount(); ++i) {
        const Object& child = object.Child(i);
        if (!child.ActiveSelf()) continue;
        AddListeners(child, listeners);
        if (!child.Get<Widget>() && !child.Get<Panel>()) AddListenersIn(child, listeners);
    }
}

void Tell(const std::vector<Ref<Component>>& listeners) {
    for (const Ref<Component>& listener : listeners)
        if (listener && listener->IsRunning()) CallHook<&Component::Resized>(*listener, "Resized");
}

}  // namespace

Toolkit& Toolkit::Current() {
    if (existing) return *existing;
    auto toolkit = std::make_shared<Toolkit>();
    World& world = World::Current();
    world.AddStep(World::Step::Input, [toolkit] { toolkit->HearInput(); });
    world.AddStep(World::Step::Waiting, [toolkit] { toolkit->MoveTweens(); });
    // What is started between these two finds everything in its place, and is laid out by the second.
    world.AddStep(World::Step::BeforeEnd, [toolkit] { toolkit->LayOut(); });
    world.AddStep(World::Step::End, [toolkit] { toolkit->Settle(); });
    return *toolkit;
}

Toolkit* Toolkit::Existing() {
    return existing;
}

Toolkit::Toolkit()
    : fingers_(std::make_unique<Fingers>()),
      screenVersion_(Screen::Version()),
      treeVersion_(Object::TreeVersion()) {
    existing = this;
}

Toolkit::~Toolkit() {
    existing = nullptr;
}

void Toolkit::Enter(Panel& panel) {
    panels_.push_back(&panel);
    inOrder_ = false;
    lastParent_ = nullptr;
}

void Toolkit::Leave(Panel& panel) {
    std::erase(panels_, &panel);
    inOrder_ = false;
    lastParent_ = nullptr;
}

void Toolkit::Enter(Widget& widget) {
    ++changes_;
    const Object& object = widget.Owner();
    if (!object.Parent() || object.Parent() != lastParent_ || object.Get<Panel>()) {
        const Panel* panel = object.GetAbove<Panel>();
        if (!panel) return;
        lastGroup_ = &panel->Content().GroupOf(object);
        // Next to a cell, or where cells may be, the neighbour can belong elsewhere.
        const bool isCell = lastGroup_->top == &object;
        lastParent_ = isCell || lastGroup_->content.HasCells(*lastGroup_) ? nullptr : object.Parent();
    }
    lastGroup_->MarkStale();
}

void Toolkit::LayOutLater(ChildLayout& layout) {
    layouts_.emplace_back(&layout);
}

void Toolkit::Play(ComponentTween& tween) {
    if (!std::exchange(tween.isMoved_, true)) tweens_.emplace_back(&tween);
}

void Toolkit::OrderPanels() {
    if (inOrder_ && orderedTree_ == Object::TreeVersion()) return;
    inOrder_ = true;
    orderedTree_ = Object::TreeVersion();
    PanelContent::Order(panels_);
}

void Toolkit::HearInput() {
    if (screenVersion_ != Screen::Version()) FitToScreen();
    fingers_->HearInput();
}

void Toolkit::MoveTweens() {
    // Tweens that are started meanwhile move from the next frame on.
    for (size_t i = 0, count = tweens_.size(); i < count; ++i)
        if (Ref<ComponentTween> tween = tweens_[i]) tween->Advance();
    std::erase_if(tweens_, [](const Ref<ComponentTween>& tween) {
        if (tween) tween->isMoved_ = tween->IsPlaying();
        return !tween || !tween->isMoved_;
    });
}

void Toolkit::FitToScreen() {
    screenVersion_ = Screen::Version();
    // In this order: Fit needs the scale of Room, Stretch that of Fit, and Edges the sizes of all.
    for (Room* room : World::Current().FindAll<Room>(true)) room->Settle();
    for (Fit* fit : World::Current().FindAll<Fit>(true)) fit->Settle();
    for (Stretch* stretch : World::Current().FindAll<Stretch>(true)) stretch->Settle();
    for (Anchor* anchor : World::Current().FindAll<Anchor>(true)) anchor->Settle();
    for (Edges* edges : World::Current().FindAll<Edges>(true)) edges->Settle();
}

void Toolkit::LayOut() {
    constexpr int MOST = 16;  // those who never agree go on in the next frame
    for (int i = 0; i < MOST && !(layouts_.empty() && resized_.empty() && bereft_.empty()); ++i) {
        for (size_t k = 0; k < layouts_.size(); ++k)
            if (Ref<ChildLayout> layout = layouts_[k]) layout->Settle();
        layouts_.clear();
        TellSizes();
    }
}

void Toolkit::TellSizes() {
    Tell(std::exchange(bereft_, {}));
    // Sizes that change meanwhile are told in the next round.
    const size_t count = resized_.size();
    for (size_t i = 0; i < count; ++i) {
        const Ref<Sized> sized = resized_[i];
        if (!sized) continue;
        sized->isTold_ = true;
        sized->hasChangedUnseen_ = !sized->Owner().IsShown();  // hidden since: those in it hear nothing now
        std::vector<Ref<Component>> listeners = sized->listeners_;
        if (sized->HasOwnSize()) {
            AddListeners(sized->Owner(), listeners);
            AddListenersIn(sized->Owner(), listeners);
        }
        Tell(listeners);
    }
    resized_.erase(resized_.begin(), resized_.begin() + static_cast<std::ptrdiff_t>(count));
}

void Toolkit::Settle() {
    if (screenVersion_ != Screen::Version()) FitToScreen();
    LayOut();

    if (treeVersion_ != Object::TreeVersion()) {
        treeVersion_ = Object::TreeVersion();
        for (Panel* panel : panels_) panel->Content().Forget();
    }
    lastParent_ = nullptr;
    OrderPanels();
    for (Panel* panel : panels_) panel->Content().Settle();
    if (PanelContent::Painter& painter = PanelContent::FigurePainter()) painter();
}
