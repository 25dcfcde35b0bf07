/*
 * Shows the quests of the chosen tab, has the main quest introduced and asks for rewards. A change
 * of tab requests the list from the server and at once draws what UserData holds; Frame draws
 * again when RefreshQuestList is raised. A touch goes through QuestTouch to the details or to a
 * reward request, and a rewarded quest arrives in CompleteQuestData, from which Frame opens the
 * reward popup. The rows, the lone quest and the reset question all work from quests_.
 */
#include "screens/guild/institution/quests/guild_quest_main.h"

#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "engine/log.h"
#include "engine/scene/object.h"
#include "missions/quest_kinds.h"
#include "net/commands/guild.h"
#include "net/commands/progress.h"
#include "net/http_manager.h"
#include "screens/guild/institution/quests/guild_quest_popups.h"
#include "screens/guild/institution/quests/lone_quest.h"
#include "screens/guild/institution/quests/next_quests.h"
#include "signals/world.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/popup/money_popups.h"
#include "ui/screen_hooks.h"
#include "ui/tutorial_object.h"

namespace GuildUI {

COMPONENT(GuildQuestMain)

namespace {

using Data::QUEST_GROUP;
using Data::UserData;

// The tab is used as an index, so MAX must not get here; ShowQuestList tests for it, as activeTab_
// is MAX until a tab is opened.
const QuestKind& KindOf(QuestTab tab) {
    return QUEST_KINDS[static_cast<size_t>(tab)];
}

}  // namespace

void GuildQuestMain::Created() {
    _LoneQuest->Note().touched = {this, &GuildQuestMain::QuestTouch};
    // IntroduceMainQuest does nothing while the reward popup is open, so the popup's closing has
    // to call it again.
    _GuildQuestRewardPopup->closed = {this, &GuildQuestMain::IntroduceMainQuest};
}

void GuildQuestMain::Refresh() {
    // Cleared before the tabs open, since drawing the list may start a speech that sets it.
    isTold_ = false;
    _Tabs->Open<TAB_NAME>({this, &GuildQuestMain::OnChangeToggle});
    if (Object* daily = _Tabs->Owner().Find(EnumName(TAB_NAME::DAILY)))
        TutorialObject::Mark(*daily, "QuestTabsButton");  // it always has a present
}

// Whoever follows a quest from its details may come back when it is done.
void GuildQuestMain::Close() {
    _GuildQuestDetail->Vanish();
    StackWindow::Close();
    ZoneSceneSignals::ShowZoneBase.Raise();
}

void GuildQuestMain::OnChangeToggle(TAB_NAME tab) {
    HttpManager::SendPost(P_GUILD_QUEST_LIST{.type = KindOf(tab).type}, LoadingOption::Full);
    activeTab_ = tab;
    ShowQuestList(true);
}

void GuildQuestMain::ShowQuestList(bool isNew) {
    const auto* list =
        activeTab_ != TAB_NAME::MAX ? UserData::Instance().GetQuestList(KindOf(activeTab_).group) : nullptr;
    quests_ = list ? InBoardOrder(*list) : std::vector<QuestRef>();
    ShowLoneQuest(isNew);  // first, since rows that nobody sees are not laid out
    ShowNextQuests();
    if (isNew)
        _GuildQuestList->Fill<GuildQuestSlot>(quests_.size(), {this, &GuildQuestMain::WriteQuest});
    else
        _GuildQuestList->Refresh(quests_.size());
    IntroduceMainQuest();
    ShowRedDot();
}

void GuildQuestMain::ShowLoneQuest(bool isNew) {
    const bool isAlone = quests_.size() == 1;
    // Read before SetActive below changes it. When a refresh leaves one quest of two, the value is
    // false and Fall runs; at the next refresh with the same single quest it is true and the quest
    // just stays.
    const bool wasAlone = _LoneQuest->Owner().ActiveSelf();
    _Board->SetActive(!isAlone);
    _LoneQuest->Owner().SetActive(isAlone);
    if (!isAlone) return;
    _LoneQuest->Show(quests_.front());
    if (isNew || !wasAlone) _LoneQuest->Fall();
}

// A day's missions have the board for themselves until all are claimed.
void GuildQuestMain::ShowNextQuests() {
    const bool isSub = activeTab_ == TAB_NAME::SUB;
    // False for the main tab and while no tab is chosen, so KindOf below is not reached with MAX.
    // Daily with three missions left gives false, with none left true.
    const bool isShown = isSub || activeTab_ == TAB_NAME::WEEKLY || activeTab_ == TAB_NAME::MONTHLY ||
                         (activeTab_ == TAB_NAME::DAILY && quests_.empty());
    _Header->SetActive(isShown);
    _Renewal->SetActive(isSub);
    _LoneQuest->ShowNext(isShown, isSub);
    if (!isShown) return;
    const DateTime end =
        EndOfMissions(KindOf(activeTab_).group, Data::GlobalData::Instance()->GetServerTime());
    // The board and the lone quest each have such a note; both are written, so the right text
    // stands there whichever of them is on show.
    for (NextQuests* next : {_Next.get(), &_LoneQuest->Next()})
        if (isSub)
            next->ShowFree(UserData::Instance()._FreeQuestRefreshTime);
        else
            next->ShowEnd(end, !quests_.empty());
}

void GuildQuestMain::WriteQuest(GuildQuestSlot& slot, int index) {
    slot.SetQuestInfo(quests_[static_cast<size_t>(index)]);
    slot.touched = {this, &GuildQuestMain::QuestTouch};
}

// Each main quest is introduced once, after the player has seen what the one before has brought. Who has
// heard it before, on an earlier evening, is not kept waiting by the guided tour.
void GuildQuestMain::IntroduceMainQuest() {
    if (_GuildQuestRewardPopup->IsOpen()) return;
    const auto* quests = UserData::Instance().GetQuestList(QUEST_GROUP::MAIN);
    if (!quests || quests->empty()) return;
    const JsonData::QuestDataBase& quest = *quests->front()->QuestTableData;
    Data::GlobalData& global = *Data::GlobalData::Instance();
    // Player and quest together form the key: "Hero" with quest 7 gives "Hero_7". Only one key is
    // stored, so the next introduction, also one for another player, overwrites it.
    const std::string key = global.userName + "_" + std::to_string(quest.GetIndex());
    if (key == global.appData.MainQuestDialog) {
        // While isTold_ is set the speech is still running and its own callback will report the
        // moment. Without this test a list refresh during the speech would report it too early.
        if (!isTold_) StartDialogClose();
        return;
    }
    // Set before Say, because StartDialogClose clears it; the other way round, a dialog that ended
    // at once would leave it set.
    isTold_ = true;
    Say(quest.GetStartNPCTalkText(), {this, &GuildQuestMain::StartDialogClose});
    // Stored when the speech begins, not when it ends, so a redraw in between finds the key and
    // does not start the speech again.
    global.appData.MainQuestDialog = key;
    global.isSaveAppData = true;
}

void GuildQuestMain::Say(const std::string& text, PopupCallback heard) {
    ScreenHooks::ShowDialog(text, std::move(heard), true);
}

void GuildQuestMain::StartDialogClose() {
    isTold_ = false;
    ScreenHooks::ReachMoment(TourMoment::MainQuestHeard);
}

void GuildQuestMain::ShowRedDot() {
    // Each tab gets its dot from the model, so a finished quest is also marked on tabs that are
    // not open.
    for (TAB_NAME tab : EnumValues<TAB_NAME>())
        _Tabs->SetDot(tab, UserData::Instance().CompleteQuestCheck(KindOf(tab).group));
}

void GuildQuestMain::Frame() {
    const QuestRef rewarded = CompleteQuestData.Take();
    // The popup has to open before ShowQuestList, which calls IntroduceMainQuest: that finds it
    // open and holds the next introduction back.
    if (rewarded) _GuildQuestRewardPopup->Open(*rewarded);
    // Take stands on the left so that it runs even when a quest was rewarded; otherwise the signal
    // would stay and draw the list once more in the next frame.
    if (RefreshQuestList.Take() || rewarded) ShowQuestList(false);
    if (rewarded && rewarded->QuestTableData->GetIndex() == 100001)
        ScreenHooks::ReachMoment(TourMoment::SecondQuestRewarded);
}

void GuildQuestMain::QuestTouch(QuestRef quest) {
    const bool isMain = quest->QuestType == QUEST_GROUP::MAIN;
    // At 3 of 5 a main quest opens its details and another quest does nothing. At 5 of 5 a main
    // quest first has its closing words, then the reward is requested; the others request it at
    // once.
    if (quest->CheckValue < quest->CheckValueMax) {
        if (isMain) _GuildQuestDetail->Open(quest);
    } else if (isMain) {
        // The lambda holds the quest by a shared pointer of its own, since quests_ may be replaced
        // while the speech lasts.
        Say(quest->QuestTableData->GetEndNPCTalkText(), {this, [this, quest] { SendQuestResult(quest); }});
    } else {
        SendQuestResult(quest);
    }
}

void GuildQuestMain::SendQuestResult(const QuestRef& quest) {
    const int index = quest->QuestTableData->GetIndex();
    if (!UserData::Instance().GetQuest(quest->QuestType, index)) return;  // rewarded meanwhile
    Log::Info("Send Quest Result qIdx :", index);
    const QUEST_TYPE type = RequestTypeOf(quest->QuestType);
    // The last handler is for a request that fails and fetches the list again. It captures type by
    // value, as it runs after this method has returned.
    HttpManager::SendPost(
        P_USER_MISSION_REWARD{.mission_sidx = index, .type = type}, LoadingOption::Full, {},
        // It may be one of yesterday.
        [type] { HttpManager::SendPost(P_GUILD_QUEST_LIST{.type = type}, LoadingOption::Full); });
}

void GuildQuestMain::BtnQuestReset() {
    const auto price =
        FindRow(DataManager::Instance()._GuildQuestTable, &JsonData::GuildQuestTable::subquestconfig, 1);
    // Without a price row no question is asked.
    if (!price) return;
    Subjects replaced;
    // Only quests without any progress are named as replaced; one at 1 of 5 is left out.
    for (const QuestRef& quest : quests_)
        if (quest->CheckValue == 0)
            replaced.emplace_back("CommonAtlasN", quest->QuestTableData->GetQuestIcon(),
                                  quest->QuestTableData->GetQuestTitle());
    // Refused only when the board is full as well. If SUB_QUESTS were 3, two quests under way
    // would still lead to the question, three would not.
    if (replaced.empty() && quests_.size() >= SUB_QUESTS)
        return Refuse("모두 진행 중이라 바꿀 퀘스트가 없어요.");
    _QuestResetPopup->ShowAbout(std::move(replaced));
    _QuestResetPopup->Open("서브 퀘스트 초기화",
                           "진행하지 않은 서브 퀘스트를 갱신 합니다.\n갱신 하시겠습니까?", "초기화 (퀘스트)",
                           static_cast<Data::ITEM_TYPE>(price->m_nitemtype), price->m_nbuymoney,
                           {this, &GuildQuestMain::ResetOK});
    _QuestResetPopup->SetRemainTimer(UserData::Instance()._FreeQuestRefreshTime);
}

void GuildQuestMain::ResetOK() {
    Log::Info("Send Quest Reset.");
    // If the request fails, the popup's own TellShortage answers.
    HttpManager::SendPost(P_USER_SUBQUEST_REFRESH{.type = 1}, LoadingOption::Full, {},
                          {_QuestResetPopup.get(), &MoneyOkCanclePopup::TellShortage});
}

}  // namespace GuildUI
