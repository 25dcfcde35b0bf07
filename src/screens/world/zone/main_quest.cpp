#include "screens/world/zone/main_quest.h"

#include <algorithm>

#include "data/model/user_data.h"
#include "data/tables/rows/bases.h"
#include "engine/text/format.h"
#include "ui/menu/doors.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/window/slide_panel.h"

COMPONENT(MainQuest)

namespace {

constexpr const char* QUESTS = "GuildQuestMain";

const QuestData* CurrentQuest() {
    const auto* quests = Data::UserData::Instance().GetQuestList(Data::QUEST_GROUP::MAIN);
    const QuestData* quest = quests && !quests->empty() ? quests->front().get() : nullptr;
    return quest && quest->QuestTableData ? quest : nullptr;
}

}  // namespace

void MainQuest::Created() {
    narrowest_ = _MainQuestObj->Owner().Get<Widget>()->Width();
    besideTitle_ = narrowest_ - _MainQuestText->GivenWidth();
    _MainQuestText->TellSizeTo(*this);
}

// The letter grows with a long title, as far as nothing stands beside it.
void MainQuest::Resized() {
    const float width = std::clamp(_MainQuestText->WholeWidth() + besideTitle_, narrowest_, widest);
    _MainQuestText->SetWidth(width - besideTitle_);
    _MainQuestObj->Owner().Get<Widget>()->SetWidth(width);
}

void MainQuest::Shown() {
    CheckQuestComplete();
}

void MainQuest::Frame() {
    const QuestData* quest = CurrentQuest();
    const std::pair now(quest ? quest->QuestTableData->GetIndex() : 0, quest ? quest->CheckValue : 0);
    const bool hasMoved = std::exchange(shown_, now) != now;
    if (ShowZoneBase.Take() || hasMoved) CheckQuestComplete();
}

void MainQuest::CheckQuestComplete() {
    const QuestData* quest = CurrentQuest();
    if (!quest) {
        Write("모든 퀘스트가 완료되었습니다.", "완료", false);
        return Open(false);
    }
    const std::string progress =
        quest->isComplete() ? "완료" : Format("{0}/{1}", quest->CheckValue, quest->CheckValueMax);
    Write(quest->QuestTableData->GetQuestTitle(), progress, quest->isComplete());
    Open(isOpen_ || quest->isComplete());
    if (quest->isComplete()) Doors::Approach(QUESTS);
}

void MainQuest::Write(const std::string& text, const std::string& progress, bool isComplete) {
    _MainQuestText->SetText(text);
    _MainQuestProgress->SetText(progress);
    _QuestCompleteObj->SetActive(isComplete);
}

void MainQuest::Open(bool isOpen) {
    isOpen_ = isOpen;
    _MainQuestTab->SetActive(!isOpen);
    isOpen ? _MainQuestObj->Open() : _MainQuestObj->Close();
}

void MainQuest::OnClickMainQuestPanel() {
    if (Doors::LeadsSomewhere(QUESTS)) return Doors::Enter(QUESTS);
    Open(false);
}
