#include "screens/growth/frame/pet_info_main.h"

#include <algorithm>

#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "screens/growth/altar/altar_popups.h"
#include "screens/roster/pets/pet_info.h"
#include "screens/roster/pets/pet_info_bottom.h"
#include "ui/notices/refuse.h"
#include "ui/species/evolution_info_popup.h"
#include "ui/species/pet_book_info_popup.h"
#include "ui/topbar/top_panel.h"

COMPONENT(PetInfoMain)

namespace {
// Of its views.
constexpr std::string_view TITLES[] = {"소환수 정보", "스킬 재훈련", "스킬 발동률 훈련", "스킬 교체",
                                       "진화의 제단", "환생의 제단", "변이의 제단"};
}  // namespace

void PetInfoMain::Created() {
    _PetInfoBottom->Serve({PetInfo.get(), EvolutionAltarView, RebirthAltarView, PetSkillTraining,
                           _PetSkillRenforce, VariationAltarView, PetSkillChange});
    PetInfo->ways.evolve = {this,
                            [this](const std::shared_ptr<PetData>& pet) { EvolutionAltarView->Show(pet); }};
    // The altar that has changed it asks for the choice as soon as it sees it again.
    PetInfo->ways.chooseSkills = {
        this, [this](const std::shared_ptr<PetData>& pet) {
            constexpr int VARIED = 4;
            (pet->status() == VARIED ? VariationAltarView : EvolutionAltarView)->Show(pet);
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
    if (!IsOnTop() || !PetInfo->Owner().ActiveSelf())
        Open(true, std::string(TITLES[0]), pets.begin()->second);
}

void PetInfoMain::Open(bool isAddBackStep) {
    const TopUI::BackStepData* step = TopUI::TopPanel::GetTopBackStepData();
    if (!isAddBackStep && step && step->window == this)
        for (std::string_view title : TITLES)
            if (step->name == DisplayText(title)) ContentName = title;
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
    for (std::string_view title : TITLES)
        if (PetView* view = ViewOf(title); view && view != but) view->Close();
}

PetView* PetInfoMain::ViewOf(std::string_view wanted) const {
    PetView* const views[] = {PetInfo.get(),           PetSkillTraining.get(),   _PetSkillRenforce.get(),
                              PetSkillChange.get(),    EvolutionAltarView.get(), RebirthAltarView.get(),
                              VariationAltarView.get()};
    const auto* title = std::ranges::find(TITLES, wanted);
    return title != std::end(TITLES) ? views[title - std::begin(TITLES)] : nullptr;
}

void PetInfoMain::Refresh() {
    const Data::PetMap& pets = Data::UserData::Instance()._PetList;
    PetView* view = ViewOf(ContentName);
    if (PetInfo.get() != view) PetInfo->Close();  // the only one that stays when it is left
    if (view && !view->Owner().ActiveSelf() && !pets.empty()) view->Show(pets.begin()->second);
    PetInfoBottomSignals::OpenPetInfo.Raise();
}
