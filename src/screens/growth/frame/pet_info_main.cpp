#include "screens/growth/frame/pet_info_main.h"

#include <algorithm>

#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "screens/growth/altar/altar_popups.h"
#include "screens/growth/altar/changing_altar_view.h"
#include "screens/roster/pets/pet_info.h"
#include "screens/roster/pets/pet_info_bottom.h"
#include "ui/menu/doors.h"
#include "ui/notices/refuse.h"
#include "ui/species/evolution_info_popup.h"
#include "ui/species/pet_book_info_popup.h"
#include "ui/topbar/top_panel.h"

COMPONENT(PetInfoMain)

void PetInfoMain::Created() {
    views_ = Owner().GetAllBelow<PetView>(true);
    for (PetView* view : views_) {
        view->entered = {this, [this, view] { OpenAfresh(view->title); }};
        Doors::Add(view->Owner().Name(), view->Owner());
    }
    _PetInfoBottom->Serve({views_.begin(), views_.end()});
    PetInfo->ways.evolve = {this,
                            [this](const std::shared_ptr<PetData>& pet) { EvolutionAltarView->Show(pet); }};
    // The altar that has changed it asks for the choice as soon as it sees it again.
    PetInfo->ways.chooseSkills = {this, [this](const std::shared_ptr<PetData>& pet) {
                                      for (auto* altar : Owner().GetAllBelow<ChangingAltarView>(true))
                                          if (altar->HasChanged(*pet)) altar->Show(pet);
                                  }};
    JoinWays();
}

void PetInfoMain::JoinWays() {
    const Callback<void(int)> showInBook{this, [this](int species) { PetBookInfoPopup->Open(species); }};
    PetInfo->ways.showInBook = showInBook;
    _Altars->showInBook = showInBook;
    const Callback<void(int)> showEvolution{
        this, [this](int species) {
            _EvolutionInfoPopup->Open(species, false, EvolutionInfoPopup::POPUP_TYPE::EVOLUTION);
        }};
    PetInfo->ways.showEvolution = showEvolution;
    _Altars->showEvolution = showEvolution;
    _EvolutionInfoPopup->Join(*PetBookInfoPopup);
}

void PetInfoMain::Enter(WindowPage) {
    const Data::PetMap& pets = Data::UserData::Instance()._PetList;
    if (pets.empty()) return Refuse("보유중인 소환수가 없습니다.");
    _PetInfoBottom->Collapse();
    if (!IsOnTop() || !PetInfo->Owner().ActiveSelf()) Open(true, PetInfo->title, pets.begin()->second);
}

void PetInfoMain::Open(bool isAddBackStep) {
    const TopUI::BackStepData* step = TopUI::TopPanel::GetTopBackStepData();
    if (!isAddBackStep && step && step->window == this)
        for (const PetView* view : views_)
            if (step->name == DisplayText(view->title)) ContentName = view->title;
    StackWindow::Open(isAddBackStep);
}

void PetInfoMain::Open(bool isAddBackStep, const std::string& name) {
    const bool isOther = Owner().ActiveSelf() && name != ContentName;
    ContentName = name;
    if (!isOther) return Open(isAddBackStep);
    // A window of its own for the player, though it is the same one.
    if (isAddBackStep) TopUI::TopPanel::AddNowStep({this, DisplayText(name)});
    Close();
    Open(false);
}

void PetInfoMain::Open(bool isAddBackStep, const std::string& name, const std::shared_ptr<PetData>& pet) {
    Open(isAddBackStep, name);
    CloseViews(PetInfo.get());
    PetInfo->Open(pet);
    PetInfoBottomSignals::OpenPetInfo.Raise();
}

void PetInfoMain::OpenAfresh(const std::string& name) {
    if (Data::UserData::Instance()._PetList.empty()) return Refuse("보유중인 소환수가 없습니다.");
    CloseViews();
    Open(true, name);
}

void PetInfoMain::CloseViews(const PetView* but) {
    for (PetView* view : views_)
        if (view != but) view->Close();
}

void PetInfoMain::Refresh() {
    const Data::PetMap& pets = Data::UserData::Instance()._PetList;
    const auto view = std::ranges::find(views_, ContentName, &PetView::title);
    if (PetInfo->title != ContentName) PetInfo->Close();  // the only one that stays when it is left
    if (view != views_.end() && !(*view)->Owner().ActiveSelf() && !pets.empty())
        (*view)->Show(pets.begin()->second);
    PetInfoBottomSignals::OpenPetInfo.Raise();
}
