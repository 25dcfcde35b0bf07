/*
 * Opens a guild window by its object name, looked up under the parent of this one, after closing
 * the donation and shop windows. If no such object exists, Find gives null and nothing is opened,
 * though the closing has been done.
 */
#include "screens/guild/institution/guild_main.h"

#include "engine/scene/object.h"
#include "missions/quest_kinds.h"
#include "ui/pieces/values/red_dot.h"
#include "ui/screen_hooks.h"

namespace GuildUI {

COMPONENT(GuildMain)

void GuildMain::Refresh() {
    ScreenHooks::ReachMoment(TourMoment::Guild);
}

WindowInterface* GuildMain::Find(const std::string& name) const {
    const Object* window = Owner().Parent()->Find(name);
    return window ? window->Get<WindowInterface>() : nullptr;
}

void GuildMain::OpenWindow(const std::string& name) {
    CloseAllWindow();
    if (WindowInterface* window = Find(name)) window->Open(true);
}

void GuildMain::CloseAllWindow() {
    // Only an active window is closed, so Close does not run on one that was not open.
    for (const char* name : {"GuildDonateMain", "GuildShopMain"})
        if (WindowInterface* window = Find(name); window && window->Owner().ActiveSelf()) window->Close();
}

void GuildMain::ShowRedDot() {
    _RedDot->Set(HasGuildReward());
}

}  // namespace GuildUI
