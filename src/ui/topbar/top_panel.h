#pragma once

#include <array>

#include "core/notices.h"
#include "engine/record/fields.h"
#include "signals/interface.h"
#include "ui/topbar/back_stack.h"

// The help page of a window, found by the window's title. The top bar knows it only by this much.
class PageTutorialWindow : public Component {
public:
    virtual void Open(const std::string& name) = 0;
};

namespace TopUI {

class TopRight;
class TopUIView;

// The bar at the top of the lobby and its windows: where the player is, the way back, currencies and profile.
// It has a look for the lobby itself, one for all windows and a small one for maps to walk on. The stack of
// windows and the wishes to refresh are there with or without a bar; a bar acts on them in its next frame.
class TopPanel : public Component, public TopPanelSignals {
public:
    enum Type { Lobby, Normal, Map, Max };

    static void AddNowStep(BackStepData backStepData);
    // The lobby's bar keeps its title and look until the next step.
    static void ReestStep(BackStepData backStepData);
    static void LeaveWindows();
    static const BackStepData* GetTopBackStepData() { return backList_.Top(); }
    // Shows or hides the Back button; the last word before the bar's next frame counts.
    static void enableBackBtnNow(bool enable);

    // Away from the present window; asks first where something would be lost.
    static void Leave(PopupCallback leave);
    void OnClickBack() { Leave({this, &TopPanel::GoBack}); }
    void UpdateName();
    void ShowTopUI(int type);  // Max: nothing of it
    void EnableBackButton(bool flag);
    void OpenPageTutorial();
    // The summoner gets hungrier with time.
    void SubFoodfulValue();

    void Shown() override;
    void Frame() override;
    void Hidden() override;

private:
    enum class EnableState { None, Enable, Disable };
    template <class Do>
    void ForEachView(Do what);
    void ShowChatPreview(bool isPossible);
    void GoBack();

    static inline EnableState backBtnEnableState_ = EnableState::None;
    static inline BackStack backList_;
    static inline bool updateName_ = false;

    std::array<Ref<TopUIView>, Max> _TopUI;
    Ref<TopRight> _TopRight;
    Ref<PageTutorialWindow> _PageTutorial;
    bool hasMenu_ = false;

    FIELDS(TopPanel, _TopUI, _TopRight, _PageTutorial)
    ACTIONS(TopPanel, OnClickBack, OpenPageTutorial)
};

}  // namespace TopUI
