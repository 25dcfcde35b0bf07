#include "screens/growth/hatch/hatch_altar_main.h"

#include "data/model/user_data.h"
#include "data/texts/data_string_converter.h"
#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/label.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "screens/growth/hatch/hatch_altar_view.h"
#include "screens/growth/hatch/hatch_event.h"
#include "ui/pieces/window/popup.h"
#include "ui/pieces/window/shown.h"

COMPONENT(HatchAltarMain)

void HatchAltarMain::Refresh() {
    HttpManager::SendPost(P_GET_HATCHER_POINTS_INFO(), LoadingOption::Full);
    HatchAltarView->InitHatchAltarView();
    SetHatchEvent();
}

// Each banner takes the next event, whether it still runs or not.
void HatchAltarMain::SetHatchEvent() {
    const auto& events = Data::UserData::Instance()._HatchEventList;
    auto next = events.begin();
    bool isAnyShown = false;
    for (const Ref<HatchEvent>& banner : {HatchEvent_1, HatchEvent_2}) {
        if (!banner) continue;
        const auto event = next != events.end() ? (next++)->second : nullptr;
        const bool isShown = event && event->isEnableEvent();
        isAnyShown |= isShown;
        SetShown(banner, isShown);
        if (isShown) banner->SetHatchEvent(event);
    }
    _EventDetailBtn->SetActive(isAnyShown);
    _Events->Reposition();

    auto write = [](const Ref<Label>& label, std::string_view key) {
        if (const std::string text = DataStringConverter::GetUIString(key); label && !text.empty())
            label->SetText(text);
    };
    write(_EventTitle, "HatchEvent_Title_1");
    write(_EventContent, "HatchEvent_Desc_1");
    HideEventDetailPopup();
}

void HatchAltarMain::ShowEventDetailPopup() {
    _EventDetailPopup->Open();
}

void HatchAltarMain::HideEventDetailPopup() {
    _EventDetailPopup->Close();
}

void HatchAltarMain::Frame() {
    if (RefreshHatchEventInfo.Take()) SetHatchEvent();
}
