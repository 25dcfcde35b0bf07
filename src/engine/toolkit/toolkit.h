#pragma once

#include <memory>
#include <vector>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/sized.h"

class ChildLayout;
class ComponentTween;
class Fingers;
class Panel;
class Widget;

// The toolkit's part in a frame of the current world: it hands on touches, moves tweens and, when all
// components have had their turn, lays out what waits and lets the panels show what changed.
class Toolkit {
public:
    // Made with the first widget of a world, and gone with that world.
    static Toolkit& Current();
    static Toolkit* Existing();
    Toolkit();
    ~Toolkit();

    void Enter(Panel& panel);
    void Leave(Panel& panel);
    // Puts all panels in sight into the order in which they lie on each other, if that may have changed.
    void OrderPanels();
    void OrderLater() { inOrder_ = false; }
    // Called for each widget that comes into sight, and for each that leaves it.
    void Enter(Widget& widget);
    void Leave(Widget&) { ++changes_; }
    // Grows whenever something comes into sight or leaves it.
    long Changes() const { return changes_; }

    // At the end of the frame, unless it is done before.
    void LayOutLater(ChildLayout& layout);
    // Those who measure it hear of it at the end of the frame.
    void TellSizeLater(Sized& sized) { resized_.emplace_back(&sized); }
    // So do those who have asked for the size of something that is gone.
    void TellLater(const std::vector<Ref<Component>>& listeners) {
        bereft_.insert(bereft_.end(), listeners.begin(), listeners.end());
    }
    void Play(ComponentTween& tween);

    Fingers& GetFingers() const { return *fingers_; }

private:
    void HearInput();
    void MoveTweens();
    void LayOut();
    void TellSizes();
    void Settle();
    void FitToScreen();

    std::vector<Panel*> panels_;
    bool inOrder_ = false;
    long changes_ = 0;
    std::vector<Ref<ChildLayout>> layouts_;
    std::vector<Ref<Sized>> resized_;
    std::vector<Ref<Component>> bereft_;
    std::vector<Ref<ComponentTween>> tweens_;
    std::unique_ptr<Fingers> fingers_;
    // Neighbouring widgets mostly belong to the same group.
    const Object* lastParent_ = nullptr;
    class WidgetGroup* lastGroup_ = nullptr;
    uint32_t screenVersion_ = 0;  // that all was fitted to
    uint32_t treeVersion_ = 0;    // that the panels' contents were found in
    uint32_t orderedTree_ = 0;    // that the panels were put in order in
};
