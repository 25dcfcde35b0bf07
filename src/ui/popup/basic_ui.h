#pragma once

#include <deque>
#include <string>
#include <tuple>

#include "core/notices.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class PopupBase;
class PopupOk;
class PopupOkCancel;

// The popup host that is there from the start-up to the end, whatever scene is open. Messages wait in a
// queue and are shown one at a time; a wait is covered by one of two overlays; the phone's Back key asks
// whether to quit. Nothing is shown at once: each frame ends with a look at what was asked for.
//
// Who only has something to say says it once: the same words are not shown again while they stand or wait.
class BasicUI : public Component, public MessageHost {
public:
    static constexpr int ORDER = -100;  // before the request queue

    static inline Ref<BasicUI> current;

    void Show(std::string title, std::string content, PopupCallback ok_callback) override;
    void ShowOkCancel(std::string title, std::string content, PopupCallback ok_callback,
                      PopupCallback cancel_callback) override;
    // The same in the second look.
    void ShowT2(std::string title, std::string content, PopupCallback ok_callback) override;
    void ShowOkCancel_T2(std::string title, std::string content, PopupCallback ok_callback,
                         PopupCallback cancel_callback) override;

    void TakeBack(const PopupCallback& ok_callback) override;
    // The popup on show, when it only has something to say: nothing waits for its button. Else null.
    const Object* GetNotice() const;

    // One hiding ends all overlays, shown or waiting. A delayed one that is hidden soon enough is never seen.
    void ShowLoading(bool isFullScreen, bool isDelay) override;
    void HideLoading() override;
    void BlockTouches() override;
    void Forget() override;

    void PopupHide();
    void ApplicationQuit();

    void Created() override;
    void AfterFrame() override;
    void Destroyed() override;

private:
    struct PopupData {
        int type = 0;  // the look
        std::string title;
        std::string content;
        bool isCancel = false;
        PopupCallback ok_callback;
        PopupCallback cancel_callback;

        bool IsNotice() const { return !ok_callback && !cancel_callback; }
        bool SaysTheSame(const PopupData& other) const {
            return std::tie(type, title, content, isCancel) ==
                   std::tie(other.type, other.title, other.content, other.isCancel);
        }
    };
    void Queue(PopupData data);
    PopupBase* PopupFor(const PopupData& data) const;
    void ShowNext();
    void ShowOverlays();
    void HideOverlays();

    Ref<PopupOk> _PopupOk;
    Ref<PopupOkCancel> _PopupOkCancel;
    Ref<Object> _LoadingFullScreen;
    Ref<Object> _LoadingSmall;
    Ref<Object> touchBlock;  // to be seen by no one
    Ref<PopupOk> _PopupOk_T2;
    Ref<PopupOkCancel> _PopupOkCancel_T2;
    bool isPopupShow_ = false;
    bool isFullScreen_ = false;
    bool isHidingLoading_ = false;
    bool isShowLoading_ = false;
    double showLoadingTime_ = 0;
    float _ShowLoadingDelay = 0.1f;
    std::deque<PopupData> stackPopup_;
    PopupData shown_;  // last

    FIELDS(BasicUI, _PopupOk, _PopupOkCancel, _LoadingFullScreen, _LoadingSmall, touchBlock, _PopupOk_T2,
           _PopupOkCancel_T2, _ShowLoadingDelay)
};
