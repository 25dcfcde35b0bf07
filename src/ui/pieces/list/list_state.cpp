#include "ui/pieces/list/list_state.h"

#include "engine/scene/object.h"
#include "ui/pieces/label_localize.h"

COMPONENT(ListState)

namespace {
constexpr float MOMENT = 0.3f;
constexpr float TALL = 400;  // a list that fills a window; its picture is larger, and so is its sentence
constexpr float LARGE_PICTURE = 136, PICTURE_BOTTOM = -4;
}  // namespace

void ListState::Created() {
    if (!isSet_) Hide();
}

void ListState::ShowEmpty(const std::string& sentence) {
    if (!sentence.empty()) _EmptyText->SetText(sentence);
    const auto* list = Owner().GetAbove<Widget>();
    if (list && list->Height() > TALL) {
        _EmptyPicture->SetSize(Vec2(LARGE_PICTURE));
        _EmptyPicture->Owner().SetPosition({0, PICTURE_BOTTOM + LARGE_PICTURE / 2, 0});
        _EmptyText->SetType(Label::Type::Heading);
    }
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
