#pragma once

#include "ui/topbar/stack_window.h"

class RedDot;

namespace GuildUI {

// The guild's hall, with a way to each of its four windows, which stand beside it in the scene.
class GuildMain : public StackWindow {
public:
    void OpenGuildQuestUI() { OpenWindow("GuildQuestMain"); }
    void OpenGuildSkillUI() { OpenWindow("GuildSkillMain"); }
    void OpenGuildDonateUI() { OpenWindow("GuildDonateMain"); }
    void OpenGuildShopUI() { OpenWindow("GuildShopMain"); }
    void CloseAllWindow();
    // A reward of a quest waits.
    void ShowRedDot();

    void Shown() override { ShowRedDot(); }

private:
    std::string Title() const override { return "소환술사 길드"; }
    void Refresh() override;
    WindowInterface* Find(const std::string& name) const;
    void OpenWindow(const std::string& name);

    Ref<RedDot> _RedDot;

    FIELDS(GuildMain, _RedDot)
    ACTIONS(GuildMain, OpenGuildQuestUI, OpenGuildSkillUI, OpenGuildDonateUI, OpenGuildShopUI)
};

}  // namespace GuildUI
