#include "screens/world/tutorial/tutorial_choice.h"

#include "core/global/global_data.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "screens/title/title_scene.h"
#include "screens/world/tutorial/tutorial_friend.h"
#include "screens/world/tutorial/tutorial_result.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/window/popup.h"

COMPONENT(TutorialChoice)

using Data::GlobalData;

void TutorialChoice::Created() {
    _ChoiceGrid->chosen.Add({this, &TutorialChoice::OnClickChoiceItem});
}

bool TutorialChoice::IsOpen() const {
    return _ChoicePanel->IsOpen();
}

void TutorialChoice::Open(std::shared_ptr<const JsonData::TutorialTable> table,
                          std::vector<CaptureData> kept) {
    _TutorialTable = std::move(table);
    _CapturePet = std::move(kept);
    if (!_CapturePet.empty()) _ChoicePet = _CapturePet.front();
    for (const Ref<Object>& part : {_SetOut, _Rays}) part->SetActive(!_CapturePet.empty());
    _Others->SetActive(_CapturePet.size() > 1);
    ShowFriends();
    _ChoicePanel->Open();
}

void TutorialChoice::ShowFriends() {
    _ChoiceGrid->Fill<TutorialFriend>(_CapturePet.size(), [this](TutorialFriend& place, int index) {
        const CaptureData& data = _CapturePet[static_cast<size_t>(index)];
        place.Show(data, _CapturePet.size(), data.index == _ChoicePet.index);
    });
}

void TutorialChoice::OnClickChoiceCancel() {
    _ChoicePanel->Close();
}

void TutorialChoice::OnClickChoiceItem(int index) {
    _ChoicePet = _CapturePet[static_cast<size_t>(index)];
    _ChoiceGrid->Refresh();
    _InfoPet->Init(*_TutorialTable, _ChoicePet, TutorialResult::ResultMode::Basic);
    _Book->Init(*_TutorialTable, _ChoicePet, TutorialResult::ResultMode::Book);
    _Book->Owner().SetActive(false);
    _SetOut->SetActive(false);  // the card has a button of its own in that place
    _ChoiceInfoPanel->Open();
}

void TutorialChoice::OnClickShowBook() {
    _Book->Toggle();
}

void TutorialChoice::OnClickSelectCancel() {
    _SetOut->SetActive(true);
    _ChoiceInfoPanel->Close();
}

void TutorialChoice::OnClickSelect() {
    if (std::exchange(_IsExit, true)) return;
    HttpManager::SendPost(P_SET_SEL_TUTOPET{.sel_idx = _ChoicePet.index}, LoadingOption::Full, {},
                          {this, &TutorialChoice::SelectRefused});
}

void TutorialChoice::FinishTutorial() {
    HttpManager::SendPost(P_SET_NEW_TUTO{.tuto_val = 1}, LoadingOption::Full, {},
                          {this, &TutorialChoice::SelectRefused});
}

void TutorialChoice::SetOut() {
    GlobalData::Instance()->Change(&Data::AppData::tutoLine, 0);
    GlobalData::Instance()->Change(&Data::AppData::isLoginBonusPutOff, true);
    TitleScene::SendPacket();
}
