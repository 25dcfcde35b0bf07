// Who is kept, and who comes along in the end.
#include "battle/look/unit_model.h"
#include "core/global/global_data.h"
#include "engine/toolkit/widget/edges.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "screens/title/title_scene.h"
#include "screens/world/tutorial/tutorial_friend.h"
#include "screens/world/tutorial/tutorial_item.h"
#include "screens/world/tutorial/tutorial_result.h"
#include "screens/world/tutorial/tutorial_rules.h"
#include "screens/world/tutorial/tutorial_scene.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/window/popup.h"
#include "ui/pieces/window/slide_panel.h"

using Data::GlobalData;

void TutorialScene::PrepareChoice() {
    _ChoiceGrid->chosen.Add({this, &TutorialScene::OnClickChoiceItem});
}

void TutorialScene::RenewCapturePet(const std::vector<TutoPetInfo>& list) {
    _CapturePet.clear();
    for (size_t i = 0; i < list.size(); ++i)
        if (auto row = FindRow(_TutorialTable, &JsonData::TutorialTable::TutoPet, list[i].sidx))
            _CapturePet.emplace_back(static_cast<int>(i), std::move(row), list[i]);
    _InvenButton->SetActive(!_CapturePet.empty());
}

bool TutorialScene::IsMaxCaputrePet() const {
    return _CapturePet.size() >= TutorialRules::MOST_KEPT;
}

void TutorialScene::OnClickInven() {
    constexpr float TOP = 96, RIM = 25, PLACE = 101;
    if (_Inven->IsOpen()) return _Inven->Close();
    Object& strip = _Inven->Owner();
    strip.Get<Widget>()->SetHeight(RIM + PLACE * static_cast<float>(_CapturePet.size()));
    strip.Get<Edges>()->SetTop(TOP);
    _Inven->Open();
    TutorialItem::Fill(*_InvenGrid, _CapturePet);
}

void TutorialScene::InitChoicePanel() {
    if (_ChoicePanel->IsOpen() || !CanMeet()) return;
    if (_Summoner) StandStill(*_Summoner);
    if (!_CapturePet.empty()) _ChoicePet = _CapturePet.front();
    for (const Ref<Object>& part : {_SetOut, _Rays}) part->SetActive(!_CapturePet.empty());
    _Others->SetActive(_CapturePet.size() > 1);
    ShowFriends();
    _ChoicePanel->Open();
}

void TutorialScene::ShowFriends() {
    _ChoiceGrid->Fill<TutorialFriend>(_CapturePet.size(), [this](TutorialFriend& place, int index) {
        const CaptureData& data = _CapturePet[static_cast<size_t>(index)];
        place.Show(data, _CapturePet.size(), data.index == _ChoicePet.index);
    });
}

void TutorialScene::OnClickChoiceCancel() {
    _ChoicePanel->Close();
}

void TutorialScene::OnClickChoiceItem(int index) {
    _ChoicePet = _CapturePet[static_cast<size_t>(index)];
    _ChoiceGrid->Refresh();
    _InfoPet->Init(*_TutorialTable, _ChoicePet, TutorialResult::ResultMode::Basic);
    _Book->Init(*_TutorialTable, _ChoicePet, TutorialResult::ResultMode::Book);
    _Book->Owner().SetActive(false);
    _SetOut->SetActive(false);  // the card has a button of its own in that place
    _ChoiceInfoPanel->Open();
}

void TutorialScene::OnClickShowBook() {
    _Book->Toggle();
}

void TutorialScene::OnClickSelectCancel() {
    _SetOut->SetActive(true);
    _ChoiceInfoPanel->Close();
}

// Each request waits for the one before it, so that nobody sets out alone. After a refusal the button works
// again.
void TutorialScene::OnClickSelect() {
    if (std::exchange(_IsExit, true)) return;
    HttpManager::SendPost(P_SET_SEL_TUTOPET{.sel_idx = _ChoicePet.index}, LoadingOption::Full, {},
                          {this, &TutorialScene::SelectRefused});
}

void TutorialScene::FinishTutorial() {
    HttpManager::SendPost(P_SET_NEW_TUTO{.tuto_val = 1}, LoadingOption::Full, {},
                          {this, &TutorialScene::SelectRefused});
}

void TutorialScene::SetOut() {
    GlobalData::Instance()->Change(&Data::AppData::tutoLine, 0);
    GlobalData::Instance()->Change(&Data::AppData::isLoginBonusPutOff, true);
    TitleScene::SendPacket();
}
