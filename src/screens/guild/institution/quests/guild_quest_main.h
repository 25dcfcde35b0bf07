#pragma once

#include <memory>

#include "core/notices.h"
#include "engine/record/enum_names.h"
#include "signals/guild.h"
#include "ui/topbar/stack_window.h"

class CellGrid;
class MoneyOkCanclePopup;
class TabBar;
struct QuestData;

namespace GuildUI {

class GuildQuestDetail;
class GuildQuestRewardPopup;
class GuildQuestSlot;
class LoneQuest;
class NextQuests;

// In the order of QUEST_KINDS.
enum class QuestTab { MAIN, SUB, DAILY, WEEKLY, MONTHLY, MAX };
ENUM_NAMES(QuestTab, {MAIN, "메인"}, {SUB, "서브"}, {DAILY, "일일"}, {WEEKLY, "주간"}, {MONTHLY, "월간"})

// The guild's board: what the player is asked to do, how far it is, and, once it is done, the reward for a
// touch. It also opens over fields.
class GuildQuestMain : public StackWindow, public GuildQuestMainSignals {
public:
    using TAB_NAME = QuestTab;
    using QuestRef = std::shared_ptr<QuestData>;

    void Close() override;

    void ShowRedDot();
    void QuestTouch(QuestRef quest);
    void BtnQuestReset();

    void Created() override;
    void Shown() override { ShowRedDot(); }
    void Frame() override;

private:
    std::string Title() const override { return "길드 퀘스트"; }
    void Refresh() override;
    void OnChangeToggle(TAB_NAME tab);
    // From its start, or where it stands.
    void ShowQuestList(bool isNew);
    void WriteQuest(GuildQuestSlot& slot, int index);
    void ShowLoneQuest(bool isNew);
    void ShowNextQuests();
    void IntroduceMainQuest();
    // The guild master speaks.
    void Say(const std::string& text, PopupCallback heard);
    void StartDialogClose();
    void SendQuestResult(const QuestRef& quest);
    void ResetOK();

    Ref<TabBar> _Tabs;
    Ref<Object> _Board;
    Ref<CellGrid> _GuildQuestList;
    Ref<LoneQuest> _LoneQuest;      // in the place of a board with nothing else on it
    Ref<Object> _Header, _Renewal;  // when there are other quests; sub quests can be exchanged before
    Ref<NextQuests> _Next;
    Ref<GuildQuestDetail> _GuildQuestDetail;
    Ref<GuildQuestRewardPopup> _GuildQuestRewardPopup;
    Ref<MoneyOkCanclePopup> _QuestResetPopup;
    bool isTold_ = false;  // the guild master speaks about the main quest
    TAB_NAME activeTab_ = TAB_NAME::MAX;
    std::vector<QuestRef> quests_;  // on show

    FIELDS(GuildQuestMain, _Tabs, _Board, _GuildQuestList, _LoneQuest, _Header, _Renewal, _Next,
           _GuildQuestDetail, _GuildQuestRewardPopup, _QuestResetPopup)
    ACTIONS(GuildQuestMain, BtnQuestReset)
};

}  // namespace GuildUI
