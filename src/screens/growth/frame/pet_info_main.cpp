#include "screens/growth/frame/pet_info_main.h"

#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "screens/growth/altar/altar_popups.h"
#include "screens/roster/pets/pet_info.h"
#include "screens/roster/pets/pet_info_bottom.h"
#include "ui/species/evolution_info_popup.h"
#include "ui/species/pet_book_info_popup.h"

COMPONENT(PetInfoMain)

void PetInfoMain::Created() {
    if (_PetInfoBottom)
        _PetInfoBottom->Serve({PetInfo.get(), EvolutionAltarView, RebirthAltarView, PetSkillTraining,
                               _PetSkillRenforce, VariationAltarView, PetSkillChange});
    if (PetInfo && EvolutionAltarView)
        PetInfo->ways.evolve = {
            this, [this](const std::shared_ptr<PetData>& pet) { EvolutionAltarView->Show(pet); }};
    JoinWays();
}

void PetInfoMain::JoinWays() {
    if (PetBookInfoPopup) {
        const Callback<void(int)> showInBook{this, [this](int species) { PetBookInfoPopup->Open(species); }};
        if (PetInfo) PetInfo->ways.showInBook = showInBook;
        if (_Altars) _Altars->showInBook = showInBook;
    }
    if (_EvolutionInfoPopup) {
        const Callback<void(int)> showEvolution{
            this, [this](int species) {
                _EvolutionInfoPopup->Open(species, false, EvolutionInfoPopup::POPUP_TYPE::EVOLUTION);
            }};
        if (PetInfo) PetInfo->ways.showEvolution = showEvolution;
        if (_Altars) _Altars->showEvolution = showEvolution;
        if (PetBookInfoPopup) _EvolutionInfoPopup->Join(*PetBookInfoPopup);
    }
}

void PetInfoMain::Open(bool isAddBackStep, const std::string& name) {
    ContentName = name;
    Open(isAddBackStep);
}

void PetInfoMain::Open(bool isAddBackStep, const std::string& name, const std::shared_ptr<PetData>& pet) {
    Open(isAddBackStep, name);
    if (PetInfo) PetInfo->Open(pet);
}

void PetInfoMain::ClosePetInfo() {
    if (PetInfo) PetInfo->Close();
}

PetView* PetInfoMain::ViewOf(std::string_view wanted) const {
    const struct {
        std::string_view title;
        PetView* view;
    } views[] = {
        {"소환수 정보", PetInfo.get()},
        {"스킬 재훈련", PetSkillTraining.get()},
        {"스킬 발동률 훈련", _PetSkillRenforce.get()},
        {"스킬 교체", PetSkillChange.get()},
        {"진화의 제단", EvolutionAltarView.get()},
        {"환생의 제단", RebirthAltarView.get()},
        {"변이의 제단", VariationAltarView.get()},
    };
    for (const auto& [title, view] : views)
        if (title == wanted) return view;
    return nullptr;
}

void PetInfoMain::Refresh() {
    const Data::PetMap& pets = Data::UserData::Instance()._PetList;
    PetView* view = ViewOf(ContentName);
    if (view && !view->Owner().ActiveSelf() && !pets.empty()) view->Show(pets.begin()->second);
    PetInfoBottomSignals::OpenPetInfo.Raise();
}
