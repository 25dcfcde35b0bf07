#pragma once

#include <string>

#include "ui/topbar/back_stack.h"

// What nearly all full-screen windows do when they are opened: nothing while they are shown already; else
// show their object, take their place on the stack when asked, and refresh what they show.
//
//     class SmithMain : public StackWindow {
//         std::string Title() const override { return "대장간"; }
//         void Refresh() override { ... }
//     };
class StackWindow : public WindowInterface {
public:
    void Open(bool isAddBackStep) override;
    void Close() override;

protected:
    // The player is there already.
    bool IsOnTop() const;
    // The source text of the title in the top bar.
    virtual std::string Title() const = 0;
    virtual void Refresh() {}
    // The currencies in the top bar, three at most, where they are not diamonds, crystals and gold.
    virtual std::vector<Data::ITEM_TYPE> Spends() const { return {}; }
    // A few windows refresh also when they are opened while they are shown.
    virtual bool RefreshesWhileShown() const { return false; }
};
