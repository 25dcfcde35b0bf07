#pragma once

#include <string>
#include <vector>

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"

class UILabelLocalize;

// What a list shows in place of cells, in its middle: that it is empty, that a filter hides them all, that
// its answer is still on its way, or why it is locked. <Use layout="ListState"/>; texts are source texts.
// On other grounds its sentences have another colour (SoftText): color="brown2".
class ListState : public Component {
public:
    Event<> reset;  // the player wants no filter any more

    // Not before the server has answered everything: what was asked may be what fills the list.
    void ShowEmpty(const std::string& sentence);
    void ShowFiltered();
    // Seen only when it takes longer than a moment.
    void ShowLoading();
    void ShowLocked(const std::string& reason);
    void Hide();

    void Created() override {
        if (!isSet_) Hide();
    }
    void Frame() override;

private:
    void ShowOnly(const Ref<Object>& state);
    void ShowPaws();
    void BtnReset() { reset(); }

    Ref<Object> _Empty;
    Ref<Object> _EmptyWindow;  // the same for a list that fills a window
    Ref<Object> _Filtered;
    Ref<Object> _Loading;
    Ref<Object> _Locked;
    std::vector<Ref<UILabelLocalize>> _EmptyText;
    Ref<UILabelLocalize> _LockedText;
    bool isSet_ = false;
    bool isPerhapsEmpty_ = false;

    FIELDS(ListState, _Empty, _EmptyWindow, _Filtered, _Loading, _Locked, _EmptyText, _LockedText)
    ACTIONS(ListState, BtnReset)
};
