/*
 * Declares two windows about a quest: one hands a shared quest on to a GuildQuestSlot, the other
 * reads it while opening and stores no reference to it. The reward popup passes its closing on
 * through a callback that its user sets.
 */
#pragma once

#include "screens/guild/institution/quests/guild_quest_slot.h"
#include "ui/pieces/window/popup.h"

namespace GuildUI {

// More about a main quest that is under way.
class GuildQuestDetail : public Popup {
public:
    void Open(const std::shared_ptr<QuestData>& quest);

private:
    Ref<GuildQuestSlot> _Quest;
    Ref<Label> _NPCText;

    FIELDS_OF(GuildQuestDetail, Popup, _Quest, _NPCText)
    ACTIONS_OF(GuildQuestDetail, Popup, Close)
};

// What a quest has just brought.
class GuildQuestRewardPopup : public Popup {
public:
    void Open(const QuestData& quest);
    Callback<void()> closed;

    void Hidden() override;

protected:
    // The popup's end reaches its user here, not in BtnOK, which merely asks for closing.
    void Closed() override { closed(); }
    Cue OpeningCue() const override { return Cue::Reward; }

private:
    void BtnOK() { Close(); }

    Ref<Label> _Title;
    Ref<CellGrid> _GuildQuestReward;

    FIELDS_OF(GuildQuestRewardPopup, Popup, _Title, _GuildQuestReward)
    ACTIONS_OF(GuildQuestRewardPopup, Popup, BtnOK)
};

}  // namespace GuildUI
