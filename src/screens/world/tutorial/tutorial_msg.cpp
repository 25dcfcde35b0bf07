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
    _TutorialScene = &scene;
    _TutorialTable = std::move(table);
    const auto& lines = _TutorialTable->TutoDialog;
    if (lines.begin() == lines.end()) return;
    SetMsgData(Line(_TutorialTable, &lines.begin()->second));
    if (!lines.contains(line)) return;
    for (size_t i = 0; i < lines.size() && Number() != line; ++i)
        EventCheck() ? NextMsg() : _TutorialScene->MapGuidEnd();
}

int TutorialMsg::Number() const {
    for (const auto& [number, line] : _TutorialTable->TutoDialog)
        if (&line == _NowDialogData.get()) return number;
    return 0;
}

TutorialMsg::Line TutorialMsg::After(const Line& line) const {
    return FindRow(_TutorialTable, &JsonData::TutorialTable::TutoDialog, line->nNextIdx);
}

void TutorialMsg::SetMsgData(Line line) {
    _MsgEffect->Finish();
    _NowDialogData = std::move(line);
    hasHappened_ = false;
    const auto& [next, speaker, text, picture, event] = *_NowDialogData;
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
    const Line after = After(_NowDialogData);
    _Skip->SetActive(after && static_cast<Flag>(after->nEventFlag) == Flag::None);
    _MsgWindow->SetActive(true);
    _MsgEffect->Restart();
    Data::GlobalData::Instance()->Change(&Data::AppData::tutoLine, Number());
}

void TutorialMsg::Hide() {
    _MsgWindow->SetActive(false);
}

void TutorialMsg::Repeat() {
    if (!_NowDialogData) return;
    SetMsgData(_NowDialogData);
    for (const Ref<Object>& part : {_Area, _Skip}) part->SetActive(false);
}

bool TutorialMsg::IsTalking() const {
    return _MsgWindow->ActiveSelf();
}

void TutorialMsg::HideCharacter() {
    _Character->Owner().SetActive(false);
}

void TutorialMsg::OnClickMsgArea() {
    if (!_NowDialogData) return;
    if (_MsgEffect->IsTyping()) return _MsgEffect->Finish();
    HideCharacter();
    Hide();
    if (EventCheck()) NextMsg();
}

bool TutorialMsg::EventCheck() {
    const auto event = static_cast<Flag>(_NowDialogData->nEventFlag);
    if (!std::exchange(hasHappened_, true)) _TutorialScene->EventProc(event);
    return event != Flag::MapGuid;
}

void TutorialMsg::NextMsg() {
    if (Line next = After(_NowDialogData))
        SetMsgData(std::move(next));
    else
        EndMsg();
}

void TutorialMsg::EndMsg() {
    _TutorialScene->EndMsg();
}

void TutorialMsg::OnClickSkip() {
    constexpr int MOST = 10'000;  // lines may lead in a circle
    if (!_NowDialogData) return;
    Line next = After(_NowDialogData);
    for (int i = 0; i < MOST && next; ++i) {
        if (!EventCheck()) return;
        if (static_cast<Flag>(next->nEventFlag) != Flag::None) return SetMsgData(std::move(next));
        next = After(next);
    }
}
