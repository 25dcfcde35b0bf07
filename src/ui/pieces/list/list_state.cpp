#include "ui/pieces/list/list_state.h"

#include "engine/scene/object.h"
#include "ui/pieces/label_localize.h"

COMPONENT(ListState)

namespace {
constexpr float MOMENT = 0.3f;
}

void ListState::Created() {
    if (!isSet_) Hide();
}

void ListState::ShowEmpty(const std::string& sentence) {
    if (!sentence.empty()) _EmptyText->SetText(sentence);
    ShowOnly(_Empty);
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
    isSet_ = true;
    CancelCall<&ListState::ShowPaws>();
    for (const Ref<Object>& each : {_Empty, _Filtered, _Loading, _Locked})
        each->SetActive(each.get() == state.get());
}
