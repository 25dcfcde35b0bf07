#pragma once

#include "screens/guild/institution/quests/guild_quest_slot.h"
#include "ui/pieces/laid_out.h"

class Widget;

namespace GuildUI {

class NextQuests;

// The only quest of a page, on a note that is pinned beside the guild master. About a main quest he has
// something to say.
class LoneQuest : public Component {
public:
    void Show(const std::shared_ptr<QuestData>& quest);
    // Whether it says when there are other quests, and lets the player ask for them earlier.
    void ShowNext(bool isShown, bool isRenewable);
    NextQuests& Next() const { return *_Next; }
    // The note falls into its place and swings once.
    void Fall();
    GuildQuestSlot& Note() const { return *_Quest; }

private:
    Ref<GuildQuestSlot> _Quest;
    Ref<Widget> _Bubble, _Gains;
    Ref<Label> _NPCText;
    Ref<Object> _NextSheet, _Renewal, _Hung;
    Ref<NextQuests> _Next;
    LaidOut lowest_;       // the bubble's height
    LaidOut aboveButton_;  // what the gains keep free for it

    FIELDS(LoneQuest, _Quest, _Bubble, _Gains, _NPCText, _NextSheet, _Renewal, _Hung, _Next)
};

}  // namespace GuildUI
