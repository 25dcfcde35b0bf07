/*
 * Lays out a single quest on its note. The slot gets the quest first, because HasButton, which
 * decides the margin under the rewards, depends on it. Fall can be played again while an earlier
 * fall is still running.
 */
#include "screens/guild/institution/quests/lone_quest.h"

#include "data/model/progress/quest_data.h"
#include "data/tables/rows/bases.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/label.h"
#include "engine/tween/tween.h"
#include "screens/guild/institution/quests/next_quests.h"

namespace GuildUI {

COMPONENT(LoneQuest)

void LoneQuest::Show(const std::shared_ptr<QuestData>& quest) {
    constexpr float AROUND_TEXT = 44;  // in the bubble
    constexpr float BELOW_GAINS = 36;  // without a button
    _Quest->SetQuestInfo(quest);
    const bool isMain = quest->QuestType == Data::QUEST_GROUP::MAIN;
    _Bubble->Owner().SetActive(isMain);
    // Asked for before SetHeight changes the height, and used as the lower limit: if it is 100, a
    // text of 40 gives max(84, 100) = 100, and one of 80 gives 124.
    const float lowest = lowest_.Keep(_Bubble->Height());
    if (isMain) {
        _NPCText->SetText(quest->QuestTableData->GetBoardText());
        _Bubble->SetHeight(std::max(_NPCText->Height() + AROUND_TEXT, lowest));
    }
    auto* gains = _Gains->Owner().Get<Edges>();
    const float aboveButton = aboveButton_.Keep(gains->Bottom().value_or(0));
    gains->SetBottom(_Quest->HasButton() ? aboveButton : BELOW_GAINS);
}

void LoneQuest::ShowNext(bool isShown, bool isRenewable) {
    _NextSheet->SetActive(isShown);
    _Renewal->SetActive(isRenewable);
}

void LoneQuest::Fall() {
    constexpr float WAY = 30, SWING = glm::radians(2.0f);
    // Stopping, straightening and settling come before the position is read; otherwise place could
    // be a point halfway down an unfinished fall.
    StopTweens(*_Hung);
    _Hung->SetRotation(Turned(0));
    _Hung->Get<Edges>()->Settle();
    const Vec3 place = _Hung->Position();
    _Hung->SetPosition(place + Vec3(0, WAY, 0));
    Tween(*_Hung)
        .MoveLocalTo(place, 0.15f)
        .Ease(Ease::InQuad)
        .RotateTo(Turned(SWING), 0.1f)
        .Ease(Ease::OutQuad)
        .RotateTo(Turned(0), 0.15f)
        .Ease(Ease::InOutQuad)
        .Unscaled();
}

}  // namespace GuildUI
