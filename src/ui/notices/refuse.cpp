#include "ui/notices/refuse.h"

#include "core/texts/text.h"
#include "ui/popup/popup_panel.h"

namespace {

void ShowPopup(PopupPanel::PopupType type, std::string_view title, std::string_view text, PopupCallback ok) {
    if (PopupPanel::current)
        PopupPanel::current->Show(type, DisplayText(title), DisplayText(text), std::move(ok));
}

}  // namespace

void Refuse(std::string_view source) {
    Notices::ShowRefusal(DisplayText(source));
}

void Tell(std::string_view title, std::string_view text) {
    ShowPopup(PopupPanel::PopupType::Ok, title, text, {});
}

void Ask(std::string_view title, std::string_view question, PopupCallback ok) {
    ShowPopup(PopupPanel::PopupType::OkCancel, title, question, std::move(ok));
}
