/*
 * Switches between the pictures a list shows in place of cells, at most one at a time. They all go
 * through ShowOnly, which also drops whatever was still waiting: the paws, or an emptiness not yet
 * sure.
 */
#include "ui/pieces/list/list_state.h"

#include "engine/scene/object.h"
#include "net/http_manager.h"
#include "ui/pieces/label_localize.h"

COMPONENT(ListState)

namespace {
constexpr float MOMENT = 0.3f;
constexpr Vec2 WINDOW(460, 400);  // a list of that size fills a window
}  // namespace

void ListState::ShowEmpty(const std::string& sentence) {
    // Without a sentence the earlier one stays; Frame relies on that.
    if (!sentence.empty())
        for (const auto& text : _EmptyText) text->SetText(sentence);
    const bool isSaid = _Empty->ActiveSelf() || _EmptyWindow->ActiveSelf();
    // Once said, it stays during further requests instead of flickering.
    if (!isSaid && !HttpManager::IsQuiet()) {
        ShowOnly({});
        // Only after ShowOnly, which clears it; the delayed call below follows the same order.
        isPerhapsEmpty_ = true;
        return;
    }
    const auto* list = Owner().GetAbove<Widget>();
    const bool isWindow = list && glm::all(glm::greaterThan(list->Size(), WINDOW));
    ShowOnly(isWindow ? _EmptyWindow : _Empty);
}

void ListState::Frame() {
    if (isPerhapsEmpty_ && HttpManager::IsQuiet()) ShowEmpty("");
}

void ListState::ShowFiltered() {
    ShowOnly(_Filtered);
}

void ListState::ShowLoading() {
    ShowOnly({});
    CallAfter<&ListState::ShowPaws>(MOMENT, TimeKind::Unscaled);
}

void ListState::ShowPaws() {
    ShowOnly(_Loading);
}

void ListState::ShowLocked(const std::string& reason) {
    _LockedText->SetText(reason);
    ShowOnly(_Locked);
}

void ListState::Hide() {
    ShowOnly({});
}

void ListState::ShowOnly(const Ref<Object>& state) {
    // Keeps Created from hiding a state that was set before it.
    isSet_ = true;
    isPerhapsEmpty_ = false;
    CancelCall<&ListState::ShowPaws>();
    for (const Ref<Object>& each : {_Empty, _EmptyWindow, _Filtered, _Loading, _Locked})
        each->SetActive(each.get() == state.get());
}
