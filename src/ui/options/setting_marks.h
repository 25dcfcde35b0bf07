#pragma once

#include <string_view>
#include <vector>

#include "core/global/global_data.h"
#include "engine/scene/object.h"
#include "engine/toolkit/touch/toggle.h"

namespace SetupUI {

// A switch, and the setting that it stands for. A switch that the layout lacks leaves its setting alone.
struct SettingMark {
    const Ref<Toggle>& mark;
    bool Data::AppData::* setting;
};

inline void ShowMarks(const std::vector<SettingMark>& marks) {
    const Data::AppData& settings = Data::GlobalData::Instance()->appData;
    for (const SettingMark& each : marks)
        if (each.mark) each.mark->Set(settings.*each.setting, false);
}

inline void StoreMarks(const std::vector<SettingMark>& marks) {
    Data::GlobalData& global = *Data::GlobalData::Instance();
    for (const SettingMark& each : marks)
        if (each.mark) global.Change(each.setting, each.mark->IsOn());
}

// One value of a setting that is chosen among several; its toggle has its name.
template <class Setting>
struct SettingOption {
    std::string_view name;
    Setting setting;
    int value;
};

// Below `page`, only the toggles of stored values are on. A stored value without a toggle leaves all off.
template <class Options, class Stored>
void ShowOptions(const Object& page, const Options& options, Stored isStored) {
    for (Toggle* toggle : page.GetAllBelow<Toggle>(true))
        for (const auto& option : options)
            if (option.name == toggle->Name()) toggle->Set(isStored(option), false);
}

}  // namespace SetupUI
