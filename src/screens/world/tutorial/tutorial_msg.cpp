#include "screens/world/tutorial/tutorial_msg.h"

#include "core/texts/text.h"
#include "data/model/summoner_data.h"
#include "data/model/user_data.h"
#include "engine/log.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/world/tutorial/tutorial_scene.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/typewriter.h"
#include "ui/pieces/window/shown.h"

COMPONENT(TutorialMsg)

using Flag = TutorialScene::TutoEventFlag;

// The scene sets the first line later.
void TutorialMsg::Created() {
    HideCharacter();
    Hide();
}

void TutorialMsg::Init(TutorialScene& scene, std::shared_ptr<const JsonData::TutorialTable> table) {
    _TutorialScene = &scene;
    _TutorialTable = std::move(table);
    const auto& lines = _TutorialTable->TutoDialog;
    if (lines.begin() != lines.end()) SetMsgData(Line(_TutorialTable, &lines.begin()->second));
}

TutorialMsg::Line TutorialMsg::After(const Line& line) const {
    return FindRow(_TutorialTable, &JsonData::TutorialTable::TutoDialog, line->nNextIdx);
}

void TutorialMsg::SetMsgData(Line line) {
    if (_MsgEffect) _MsgEffect->Finish();
    _NowDialogData = std::move(line);
    hasHappened_ = false;
    const auto& [next, speaker, text, picture, event] = *_NowDialogData;
    if (_Msg) _Msg->SetText(DisplayTextWithUser(text));
    Log::Info("TutorialMsg : ", text);
    const bool isPlayer = speaker == "{user}";
    if (_Name) _Name->SetText(isPlayer ? Data::UserData::Instance().summonerData->name : speaker);
    HideCharacter();
    SetShown(_Player, isPlayer && picture.empty());
    if (_Character && !picture.empty()) {
        _Character->SetSpriteName(picture);
        SetShown(_Character, true);
    }
    SetShown(_Skip, After(_NowDialogData) != nullptr);
    _IsStartMsg = true;
}

void TutorialMsg::Frame() {
    if (!std::exchange(_IsStartMsg, false)) return;
    SetShown(_MsgWindow, true);
    if (_MsgEffect) _MsgEffect->Restart();
}

void TutorialMsg::Hide() {
    _IsStartMsg = false;
    SetShown(_MsgWindow, false);
}

void TutorialMsg::Repeat() {
    if (_NowDialogData) SetMsgData(_NowDialogData);
}

bool TutorialMsg::IsTalking() const {
    return _IsStartMsg || (_MsgWindow && _MsgWindow->ActiveSelf());
}

void TutorialMsg::HideCharacter() {
    SetShown(_Character, false);
}

void TutorialMsg::OnClickMsgArea() {
    if (!_NowDialogData || _IsStartMsg) return;
    if (_MsgEffect && _MsgEffect->IsTyping()) return _MsgEffect->Finish();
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
    if (!_NowDialogData || _IsStartMsg) return;
    Line next = After(_NowDialogData);
    for (int i = 0; i < MOST && next; ++i) {
        if (!EventCheck()) return;
        if (static_cast<Flag>(next->nEventFlag) != Flag::None) return SetMsgData(std::move(next));
        next = After(next);
    }
}
