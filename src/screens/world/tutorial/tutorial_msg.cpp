/*
 * Shows a dialogue table one line at a time and has the scene act on the lines that carry an
 * event. Init must run first, as it hands over the scene and the table. A touch completes the
 * typing, and the next one runs the event through EventCheck and goes on with NextMsg. A MapGuid
 * line stops there until the scene calls NextMsg from MapGuidEnd. The line on show is kept in
 * GlobalData as tutoLine, so that a later start can find it.
 */
#include "screens/world/tutorial/tutorial_msg.h"

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/summoner_data.h"
#include "data/model/user_data.h"
#include "engine/log.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/world/tutorial/tutorial_scene.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/typewriter.h"

COMPONENT(TutorialMsg)

using Flag = TutorialScene::TutoEventFlag;

// The scene sets the first line later.
void TutorialMsg::Created() {
    HideCharacter();
    Hide();
}

void TutorialMsg::Init(TutorialScene& scene, std::shared_ptr<const JsonData::TutorialTable> table, int line) {
    tutorialScene_ = &scene;
    tutorialTable_ = std::move(table);
    const auto& lines = tutorialTable_->TutoDialog;
    if (lines.begin() == lines.end()) return;
    SetMsgData(Line(tutorialTable_, &lines.begin()->second));
    if (!lines.contains(line)) return;
    // Walks from the first line and runs the events on the way, so what they put on the field is
    // there again. At a MapGuid line EventCheck answers false, and MapGuidEnd makes the step
    // instead. The count of lines bounds the walk, since they may form a circle.
    for (size_t i = 0; i < lines.size() && Number() != line; ++i)
        EventCheck() ? NextMsg() : tutorialScene_->MapGuidEnd();
}

int TutorialMsg::Number() const {
    // Compares addresses, so it works only while nowDialogData_ points into this same table and
    // not at a copy.
    for (const auto& [number, line] : tutorialTable_->TutoDialog)
        if (&line == nowDialogData_.get()) return number;
    return 0;
}

TutorialMsg::Line TutorialMsg::After(const Line& line) const {
    return FindRow(tutorialTable_, &JsonData::TutorialTable::TutoDialog, line->nNextIdx);
}

void TutorialMsg::SetMsgData(Line line) {
    _MsgEffect->Finish();
    nowDialogData_ = std::move(line);
    hasHappened_ = false;
    const auto& [next, speaker, text, picture, event] = *nowDialogData_;
    _Msg->SetText(DisplayTextWithUser(text));
    Log::Info("TutorialMsg : ", text);
    const bool isPlayer = speaker == "{user}";
    _Name->SetText(isPlayer ? Data::UserData::Instance().summonerData->name : speaker);
    HideCharacter();
    _Player->SetActive(isPlayer && picture.empty());
    if (!picture.empty()) {
        _Character->SetSpriteName(picture);
        _Character->Owner().SetActive(true);
    }
    _Area->SetActive(true);
    const Line after = After(nowDialogData_);
    _Skip->SetActive(after && static_cast<Flag>(after->nEventFlag) == Flag::None);
    _MsgWindow->SetActive(true);
    _MsgEffect->Restart();
    Data::GlobalData::Instance()->Change(&Data::AppData::tutoLine, Number());
}

void TutorialMsg::Hide() {
    _MsgWindow->SetActive(false);
}

void TutorialMsg::Repeat() {
    if (!nowDialogData_) return;
    SetMsgData(nowDialogData_);
    for (const Ref<Object>& part : {_Area, _Skip}) part->SetActive(false);
}

bool TutorialMsg::IsTalking() const {
    return _MsgWindow->ActiveSelf();
}

void TutorialMsg::HideCharacter() {
    _Character->Owner().SetActive(false);
}

void TutorialMsg::OnClickMsgArea() {
    if (!nowDialogData_) return;
    if (_MsgEffect->IsTyping()) return _MsgEffect->Finish();
    HideCharacter();
    Hide();
    if (EventCheck()) NextMsg();
}

bool TutorialMsg::EventCheck() {
    const auto event = static_cast<Flag>(nowDialogData_->nEventFlag);
    // OnClickSkip calls this on each pass while the same line stays on show, so the flag keeps its
    // event from running twice.
    if (!std::exchange(hasHappened_, true)) tutorialScene_->EventProc(event);
    return event != Flag::MapGuid;
}

void TutorialMsg::NextMsg() {
    if (Line next = After(nowDialogData_))
        SetMsgData(std::move(next));
    else
        EndMsg();
}

void TutorialMsg::EndMsg() {
    tutorialScene_->EndMsg();
}

void TutorialMsg::OnClickSkip() {
    constexpr int MOST = 10'000;  // lines may lead in a circle
    if (!nowDialogData_) return;
    Line next = After(nowDialogData_);
    for (int i = 0; i < MOST && next; ++i) {
        if (!EventCheck()) return;
        if (static_cast<Flag>(next->nEventFlag) != Flag::None) return SetMsgData(std::move(next));
        next = After(next);
    }
}
