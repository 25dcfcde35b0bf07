/*
 * Shows how far an event has come, as a count, a gauge and either a button for the present or a
 * text in its place. SetHatchEvent must come first, since the goal and the state of the present
 * are read from the event it keeps.
 */
#include "screens/growth/hatch/hatch_event.h"

#include "data/model/pets/hatch_data.h"
#include "data/tables/rows/pets.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "ui/pieces/label_localize.h"

COMPONENT(HatchEvent)

void HatchEvent::SetHatchEvent(const std::shared_ptr<HatchEventData>& event) {
    eventData_ = event;
    const JsonData::HatchPointGroupData& row = event->eventTableData();
    _Icon->SetSpriteName(row.strIconIdx);
    _EventTitle->SetText(row.strDescTitle);
    SetHatchCount(event->CurPoint);
}

void HatchEvent::SetHatchCount(int points) {
    const int goal = eventData_->eventTableData().nMaxPoint;
    EventCount->SetText(Format("{0:n0}/{1:n0}", points, goal));
    // 30 of 40 points fill three quarters, 45 of 40 just the whole gauge. A goal of 0 with no
    // points also takes the second branch, so nothing is divided by zero.
    _CountGage->SetFillAmount(points < goal ? static_cast<float>(points) / static_cast<float>(goal) : 1);
    RefreshRewardInfo();
}

void HatchEvent::RefreshRewardInfo() {
    if (!eventData_) return;
    // The width is handed over before SetWidth below changes it.
    const float besideButton = besideButton_.Keep(_Bar->Width());
    const bool isComplete = eventData_->isComplete(), canTake = eventData_->canRecvReward();
    // Before the goal the bar stands alone. After it the bar makes room for the button while the
    // present can be taken, and for the text when it cannot.
    _Bar->SetWidth(isComplete ? besideButton : barAlone);
    _CompleteBtn->SetActive(isComplete && canTake);
    _CompleteText->SetActive(isComplete && !canTake);
}

void HatchEvent::SendHatchEventReward() {
    if (eventData_)
        HttpManager::SendPost(P_HATCHER_POINTS_REWARD{eventData_->eventIndex()}, LoadingOption::Full);
}
