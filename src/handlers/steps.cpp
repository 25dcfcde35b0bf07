#include "handlers/steps.h"

#include "engine/service/services.h"
#include "ui/popup/popup_panel.h"

namespace MessageProc {

void ShowOk(std::string_view title, std::string_view text) {
    if (PopupPanel::current)
        PopupPanel::current->Show(PopupPanel::PopupType::Ok, DisplayText(title), DisplayText(text));
}

void SendEvent(const std::string& event, const EventParameters& parameters) {
    if (const auto& analytics = Services::Get().analytics) analytics->Send(event, parameters);
}

}  // namespace MessageProc
