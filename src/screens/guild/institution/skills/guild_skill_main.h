/*
 * Declares the guild skill window, which joins the skill tree, the count of points left and three
 * popups, for raising a skill, buying points and confirming a reset. The signal that Frame polls
 * isn't declared here but inherited.
 */
#pragma once

#include <memory>

#include "screens/guild/institution/guild_window.h"
#include "signals/guild.h"

class ButtonFace;
class Label;
class MoneyOkCanclePopup;
struct GuildSkillData;

namespace GuildUI {

class GuildSkillList;
class SkillLevelupPopup;
class SkillPointBuyPopup;

// Guild skills are learned here, with skill points that the player buys for contribution points.
class GuildSkillMain : public GuildWindow, public GuildSkillMainSignals {
public:
    void SetRemainSkillPoint();
    void TouchSkill(std::shared_ptr<GuildSkillData> skill);
    void BtnBuySkillPoint();
    void BtnResetSkill();

    void Created() override;
    void Frame() override;

private:
    std::string Title() const override { return "길드 스킬"; }
    void Refresh() override;
    // Called back by _SkillResetPopup; BtnResetSkill has by then made sure that something is
    // learned.
    void ResetSkillOK();

    Ref<GuildSkillList> _GuildSkillList;
    Ref<Label> _RemainSkillPoint;
    // Off while no skill is above level 0.
    Ref<ButtonFace> _Reset;
    Ref<SkillPointBuyPopup> _SkillPointBuyPopup;
    Ref<MoneyOkCanclePopup> _SkillResetPopup;
    Ref<SkillLevelupPopup> _SkillLevelUpPopup;

    FIELDS(GuildSkillMain, _GuildSkillList, _RemainSkillPoint, _Reset, _SkillPointBuyPopup, _SkillResetPopup,
           _SkillLevelUpPopup)
    ACTIONS(GuildSkillMain, BtnBuySkillPoint, BtnResetSkill)
};

}  // namespace GuildUI
