#pragma once

#include "engine/record/fields.h"
#include "ui/topbar/stack_window.h"

class SmithForceMain;
class SmithShopMain;

// The smithy, with a way to the shelves where equipment is sold and one to the anvil where it is enchanted.
class SmithMain : public StackWindow {
public:
    void OpenSmithShopUI();
    void OpenSmithForceUI();

    void Shown() override;

private:
    std::string Title() const override { return "대장간"; }
    void CloseAllWindow();

    Ref<SmithShopMain> smithShop_;
    Ref<SmithForceMain> smithForce_;

    ACTIONS(SmithMain, OpenSmithShopUI, OpenSmithForceUI)
};
