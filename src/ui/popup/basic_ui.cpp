/*
 * Collects messages and waits from anywhere in the program and puts them on the screen at the end
 * of a frame. The Show methods only fill a queue; AfterFrame lets ShowNext take one message from
 * it while no popup is open, and PopupHide, called back when that popup closes, frees the place
 * for the next. Loading overlays work the same way: ShowLoading and HideLoading leave flags and a
 * time, which ShowOverlays and HideOverlays act on.
 */
#include "ui/popup/basic_ui.h"

#include <algorithm>

#include "core/texts/text.h"
#include "engine/files/device.h"
#include "engine/scene/world.h"
#include "engine/time/clock.h"
#include "engine/toolkit/touch/touch.h"
#include "ui/pieces/label_localize.h"
#include "ui/popup/popup_base.h"

COMPONENT(BasicUI)

void BasicUI::Created() {
    // A newer host replaces the older one, which is why Destroyed clears Notices::messages only if
    // it still points to the host being destroyed.
    if (current) current->Owner().Destroy();
    current = this;
    Notices::messages = this;
    Owner().MakePersistent();
}

void BasicUI::Destroyed() {
    if (Notices::messages == this) Notices::messages = nullptr;
}

void BasicUI::Show(std::string title, std::string content, PopupCallback ok_callback) {
    Queue({0, std::move(title), std::move(content), false, std::move(ok_callback), {}});
}

void BasicUI::ShowOkCancel(std::string title, std::string content, PopupCallback ok_callback,
                           PopupCallback cancel_callback) {
    Queue(
        {0, std::move(title), std::move(content), true, std::move(ok_callback), std::move(cancel_callback)});
}

void BasicUI::ShowT2(std::string title, std::string content, PopupCallback ok_callback) {
    Queue({1, std::move(title), std::move(content), false, std::move(ok_callback), {}});
}

void BasicUI::ShowOkCancel_T2(std::string title, std::string content, PopupCallback ok_callback,
                              PopupCallback cancel_callback) {
    Queue(
        {1, std::move(title), std::move(content), true, std::move(ok_callback), std::move(cancel_callback)});
}

void BasicUI::Queue(PopupData data) {
    const auto isKnown = [&data](const PopupData& other) {
        return other.IsNotice() && other.SaysTheSame(data);
    };
    // Only messages without callbacks are dropped as repeats; one with a callback is always
    // queued, as somebody waits for its answer. shown_ keeps the last message after its popup has
    // closed, so it counts only while isPopupShow_ is set.
    if (data.IsNotice() && ((isPopupShow_ && isKnown(shown_)) || std::ranges::any_of(stackPopup_, isKnown)))
        return;
    stackPopup_.push_back(std::move(data));
}

void BasicUI::TakeBack(const PopupCallback& ok_callback) {
    // Only the OK callback identifies a message here, so all that share it go, waiting or on show.
    const auto isMeant = [&](const PopupData& data) { return data.ok_callback.SameAs(ok_callback); };
    std::erase_if(stackPopup_, isMeant);
    if (isPopupShow_ && isMeant(shown_)) PopupFor(shown_)->Hide();
}

const Object* BasicUI::GetNotice() const {
    return isPopupShow_ && shown_.IsNotice() ? &PopupFor(shown_)->Owner() : nullptr;
}

void BasicUI::ShowLoading(bool isFullScreen, bool isDelay) {
    // Touches are blocked at once, even if the overlay itself comes later or never.
    if (isFullScreen) BlockTouches();
    isFullScreen_ = isFullScreen;
    isShowLoading_ = true;
    // Asked for at 10.0 with a delay of 0.1, the overlay comes with the first frame after 10.1.
    showLoadingTime_ = Time::UnscaledSinceStart() + (isDelay ? _ShowLoadingDelay : 0);
}

void BasicUI::HideLoading() {
    // Carried out in AfterFrame behind ShowOverlays, so it also ends a loading asked for later in
    // the same frame.
    isHidingLoading_ = true;
}

void BasicUI::BlockTouches() {
    touchBlock->SetActive(true);
}

void BasicUI::Forget() {
    stackPopup_.clear();
    for (PopupBase* popup : std::initializer_list<PopupBase*>{_PopupOk.get(), _PopupOkCancel.get(),
                                                              _PopupOk_T2.get(), _PopupOkCancel_T2.get()})
        if (popup) popup->Hide();
    HideOverlays();
}

void BasicUI::PopupHide() {
    isPopupShow_ = false;
}

void BasicUI::ApplicationQuit() {
    if (RunningPlatform() == Platform::Android) World::Current().Quit();
}

void BasicUI::AfterFrame() {
    ShowNext();
    ShowOverlays();
    if (isHidingLoading_) HideOverlays();
    if (Touch::IsBackReleased())
        ShowOkCancel(DisplayText("확인"), DisplayText("종료 하시겠습니까?"),
                     {this, &BasicUI::ApplicationQuit}, {});
}

PopupBase* BasicUI::PopupFor(const PopupData& data) const {
    if (data.type == 1)
        return data.isCancel ? static_cast<PopupBase*>(_PopupOkCancel_T2.get()) : _PopupOk_T2.get();
    return data.isCancel ? static_cast<PopupBase*>(_PopupOkCancel.get()) : _PopupOk.get();
}

void BasicUI::ShowNext() {
    if (stackPopup_.empty() || isPopupShow_) return;
    shown_ = std::move(stackPopup_.front());
    stackPopup_.pop_front();
    PopupBase* popup = PopupFor(shown_);
    if (!popup) return;
    // Set before Show, so that a popup closing at once can still clear it through PopupHide.
    isPopupShow_ = true;
    popup->Show(shown_.title, shown_.content, shown_.ok_callback, shown_.cancel_callback,
                {this, &BasicUI::PopupHide});
    // The host is older than the string tables: its buttons may have been shown before there were any.
    for (UILabelLocalize* label : popup->Owner().GetAllBelow<UILabelLocalize>(true)) label->OnLocalize();
}

void BasicUI::ShowOverlays() {
    // Reset once the overlay is up, isShowLoading_ stands for a request that still waits, not for
    // an overlay on show.
    if (!isShowLoading_ || showLoadingTime_ >= Time::UnscaledSinceStart()) return;
    isShowLoading_ = false;
    const Ref<Object>& overlay = isFullScreen_ ? _LoadingFullScreen : _LoadingSmall;
    if (overlay) overlay->SetActive(true);
    isFullScreen_ = false;
}

void BasicUI::HideOverlays() {
    showLoadingTime_ = 0;
    isHidingLoading_ = false;
    isShowLoading_ = false;
    _LoadingFullScreen->SetActive(false);
    _LoadingSmall->SetActive(false);
    touchBlock->SetActive(false);
}
