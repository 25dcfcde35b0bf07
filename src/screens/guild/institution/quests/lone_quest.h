#pragma once

#include "engine/time/date_time.h"
#include "screens/guild/institution/quests/guild_quest_slot.h"

class Widget;

namespace GuildUI {

class FreeRenewal;

// The only quest of a page, on a note that is pinned beside the guild master. About a main quest he has
// something to say.
class LoneQuest : public Component {
public:
    void Show(const std::shared_ptr<QuestData>& quest);
    // Shows when other quests can be had for nothing, and lets the player ask for them earlier.
    void ShowRenewal(bool isOffered, const DateTime& freeAt);
    // The note falls into its place and swings once.
    void Fall();
    GuildQuestSlot& Note() const { return *_Quest; }

private:
    Ref<GuildQuestSlot> _Quest;
    Ref<Widget> _Bubble, _Gains;
    Ref<Label> _NPCText;
    Ref<Object> _Renewal, _Hung;
    Ref<FreeRenewal> _FreeReset;

    FIELDS(LoneQuest, _Quest, _Bubble, _Gains, _NPCText, _Renewal, _Hung, _FreeReset)
};

}  // namespace GuildUI
