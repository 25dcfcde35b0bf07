#include "ui/topbar/back_stack.h"

using TopUI::BackStack;

namespace {

// Held by value: what a window does when it closes may change the stack.
void Close(Ref<WindowInterface> window) {
    if (window) window->Close();
}

}  // namespace

void BackStack::AddNowStep(BackStepData step) {
    if (!steps_.empty()) Close(steps_.back().window);
    steps_.push_back(std::move(step));
}

void BackStack::ReestStep(BackStepData step) {
    steps_.clear();
    steps_.push_back(std::move(step));
}

void BackStack::BackToRoot() {
    if (steps_.size() > 2) steps_.erase(steps_.begin() + 1, steps_.end() - 1);
    Back();
}

bool BackStack::Back() {
    if (steps_.size() < 2) return false;
    Close(steps_.back().window);
    steps_.pop_back();
    if (const Ref<WindowInterface> below = steps_.back().window) below->Open(false);
    return true;
}
