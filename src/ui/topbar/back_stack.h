#pragma once

#include <string>
#include <vector>

#include "core/kinds.h"
#include "engine/scene/component.h"
#include "ui/menu/menu_window.h"
#include "ui/popup/asked_about.h"

// A full-screen window that the Back button leads back to.
class WindowInterface : public Component, public MenuWindow {
public:
    void Enter(WindowPage) override { Open(true); }
    // Takes the place of the present one.
    void ComeIn(const PopupCallback& enter) override;
    bool IsOnStack() const override { return true; }
    // With a step the window goes on top of the stack; without one it is only shown again.
    virtual void Open(bool isAddBackStep) = 0;
    virtual void Close() = 0;
    // What Back asks before it leaves the window, in the player's language; empty: nothing would be lost.
    virtual std::string ExitQuestion() const { return ""; }
    // What that question is about.
    virtual Subjects AtStake() const { return {}; }
};

namespace TopUI {

struct BackStepData {
    Ref<WindowInterface> window;
    std::string name;  // the title, in the player's language
    bool isRoot = false;
    std::vector<Data::ITEM_TYPE> money = {};  // what can be spent there; none: the usual three
    bool isField = false;                     // a root that is a map, where little of the top bar is wanted
};

// The windows that the player came through, the present one on top. Windows of scenes that were left stay on
// it until the next root; nothing happens to those that are gone.
class BackStack {
public:
    // Closes the window below. One that is further down already gets a second step.
    void AddNowStep(BackStepData step);
    // The only step from now on. Closes nothing.
    void ReestStep(BackStepData step);
    // Closes the top window and opens the one below; false when there is none.
    bool Back();
    // Leaves all windows at once.
    void BackToRoot();

    const BackStepData* Top() const { return steps_.empty() ? nullptr : &steps_.back(); }
    size_t Size() const { return steps_.size(); }

private:
    std::vector<BackStepData> steps_;
};

}  // namespace TopUI
