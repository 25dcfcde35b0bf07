/*
 * Joins the summoner's figure with the pages beside it and a popup that changes its look. Refresh
 * loads the model, the slots and the status tab, and Enter can go on to the skills or points.
 * While the look is edited the pages are hidden, and the popup's closed event brings them back.
 * Questions about unspent points are passed on to the tab component.
 */
#include "screens/roster/summoner/summoner_info_main.h"

#include "battle/look/summoner/summoner_appearance.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "screens/roster/items/equip_item_list_mgr.h"
#include "screens/roster/items/equip_slots.h"
#include "screens/roster/summoner/look_editor.h"
#include "screens/roster/summoner/summoner_info_tap.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/screen_hooks.h"

namespace SummonerInfoUI {

COMPONENT(SummonerInfoMain)

void SummonerInfoMain::Created() {
    _EquipSlotView->SetItemListMgr(*_EquipItemListMgr);
    _ChangeLookPopup->closed.Add({this, [this] { ShowPages(true); }});
}

void SummonerInfoMain::Enter(WindowPage page) {
    _ChangeLookPopup->Close();
    // The base class enters first, since a Refresh after ShowSkills or ShowPoints would open the
    // status tab anew.
    StackWindow::Enter(page);
    if (page == WindowPage::Skills) _SummonerInfoTab->ShowSkills();
    if (page == WindowPage::Points) _SummonerInfoTab->ShowPoints();
}

void SummonerInfoMain::Refresh() {
    ChangeSummoner();
    _EquipSlotView->InitSlotView();
    _SummonerInfoTab->ShowToggleTab(TAP_NAME::STATUS);
    ScreenHooks::ReachMoment(TourMoment::Summoner);
}

void SummonerInfoMain::Close() {
    _ChangeLookPopup->Close();
    StackWindow::Close();
}

std::string SummonerInfoMain::ExitQuestion() const {
    return _SummonerInfoTab->HasUnspentPoints()
               ? DisplayText("확정하지 않은 포인트는 되돌아와요.\n그래도 나갈까요?")
               : "";
}

Subjects SummonerInfoMain::AtStake() const {
    return _SummonerInfoTab->Growth();
}

void SummonerInfoMain::ChangeSummoner() {
    const std::string name = SummonerLook::Body(Data::UserData::Instance().Gender);
    _Summoner->Show("character/" + name, name);
}

SummonerAppearance* SummonerInfoMain::Figure() const {
    return _Summoner->Get<SummonerAppearance>();
}

void SummonerInfoMain::OnClickChangeLook() {
    SummonerAppearance* figure = Figure();
    // Without a figure there is nothing to edit, so the pages stay visible.
    if (!figure) return;
    ShowPages(false);
    _ChangeLookPopup->Open(*figure);
}

void SummonerInfoMain::ShowPages(bool areShown) {
    _Pages->SetActive(areShown);
    _ChangeLook->SetActive(areShown);
}

void SummonerInfoMain::Frame() {
    SummonerAppearance* figure = Figure();
    // The figure is tested before Take, so a refresh raised while no model is there stays raised
    // for a later frame.
    if (!figure || !RefreshSummonerObject.Take()) return;
    figure->ChangeSkin();
    _ChangeLookPopup->StartAnew();
    figure->isMakeShot = true;
    _Summoner->Fit();
}

}  // namespace SummonerInfoUI
