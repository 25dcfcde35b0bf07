/*
 * Shows the kept pets side by side, lets the player look at one on a card and sends the choice to
 * the server. Open takes over the table and the list and preselects the first pet; a touch on a
 * cell changes choicePet_, from which the highlight, the card and the place of the button follow.
 * The way out runs from OnClickSelect over FinishTutorial to SetOut, and the latter two are called
 * from outside when the answers arrive. isExit_ blocks further touches meanwhile, and a refusal of
 * either request clears it.
 */
#include "screens/world/tutorial/tutorial_choice.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/texts/data_string_converter.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "screens/title/title_scene.h"
#include "screens/world/tutorial/tutorial_friend.h"
#include "screens/world/tutorial/tutorial_result.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/window/popup.h"

COMPONENT(TutorialChoice)

using Data::GlobalData;

namespace {

// What it is best at, told to somebody who has never fought.
const char* StrengthOf(const JsonData::TutoPetData& pet) {
    const std::pair<int, const char*> strengths[] = {
        {pet.nStrength, "힘이 세요. 한 방이 아주 묵직해요."},
        {pet.nIntelligence, "꾀가 많아요. 마법이 아주 매서워요."},
        {pet.nConstitution, "튼튼해요. 좀처럼 쓰러지지 않아요."},
        {pet.nAgile, "날쌔요. 누구보다 먼저 움직여요."},
        {pet.nDefence, "단단해요. 웬만해서는 끄떡없어요."},
    };
    // Of equal values the first in the list wins: strength 5 and defence 5 give the line about
    // strength.
    return std::ranges::max_element(strengths, {}, &std::pair<int, const char*>::first)->second;
}

}  // namespace

void TutorialChoice::Created() {
    _ChoiceGrid->chosen.Add({this, &TutorialChoice::OnClickChoiceItem});
}

bool TutorialChoice::IsOpen() const {
    return _ChoicePanel->IsOpen();
}

void TutorialChoice::Open(std::shared_ptr<const JsonData::TutorialTable> table,
                          std::vector<CaptureData> kept) {
    tutorialTable_ = std::move(table);
    capturePet_ = std::move(kept);
    // With nobody kept there is nothing to preselect, and the parts for setting out are hidden
    // below.
    if (!capturePet_.empty()) choicePet_ = capturePet_.front();
    for (const Ref<Object>& part : {_SetOut, _Rays, _Evening}) part->SetActive(!capturePet_.empty());
    _Others->SetActive(capturePet_.size() > 1);
    ShowFriends();
    const bool isAlone = capturePet_.size() == 1;
    _About->SetActive(isAlone);
    if (isAlone) ShowAbout(*choicePet_.petData);
    // A single pet mirrors its note across the middle: with the note at x 150 the grid and the
    // rays go to x -150.
    const float middle = isAlone ? -_About->Position().x : 0;
    for (Object* part : {&_ChoiceGrid->Owner(), _Rays.get()})
        part->SetPosition({middle, part->Position().y, 0});
    PlaceSetOut();
    _ChoicePanel->Open();
}

void TutorialChoice::PlaceSetOut() {
    constexpr float FARTHEST = 268, BESIDE = 280;  // pixels from the middle
    const auto place = [](Object& part, float x) { part.SetPosition({x, part.Position().y, 0}); };
    const size_t count = capturePet_.size();
    if (count <= 1) return place(*_SetOut, _About->Position().x);
    const auto chosen = std::ranges::find(capturePet_, choicePet_.index, &CaptureData::index);
    // Counts places from the centre of the row. For three pets these are -1, 0 and 1; at a width
    // of 300 that gives -300, 0 and 300, and the clamp keeps the outer two at -268 and 268.
    const float fromMiddle =
        static_cast<float>(chosen - capturePet_.begin()) - static_cast<float>(count - 1) / 2;
    const float width = TutorialFriend::WidthAmong(count, _ChoiceGrid->Owner().Get<Widget>()->Width());
    const float x = std::clamp(fromMiddle * width, -FARTHEST, FARTHEST);
    place(*_SetOut, x);
    // The note about the others goes to the side away from the button; with the button in the
    // middle it goes left.
    place(*_Others, x < 0 ? BESIDE : -BESIDE);
}

void TutorialChoice::ShowAbout(const JsonData::TutoPetData& pet) {
    const int elements[] = {pet.nPetElemental1, pet.nPetElemental2};
    for (size_t i = 0; i < std::size(elements); ++i) {
        const std::string name = DataStringConverter::GetElementalString(elements[i]);
        _ElementSigns[i]->SetSpriteName(DataStringConverter::GetElementalIconName(elements[i]));
        _ElementNames[i]->SetText(name);
        // An element without a name hides its whole entry, so a pet with just one element shows
        // one.
        _Elements[i]->SetActive(!name.empty());
    }
    _Strength->SetText(DisplayText(StrengthOf(pet)));
}

void TutorialChoice::ShowFriends() {
    _ChoiceGrid->Fill<TutorialFriend>(capturePet_.size(), [this](TutorialFriend& place, int index) {
        const CaptureData& data = capturePet_[static_cast<size_t>(index)];
        place.Show(data, capturePet_.size(), data.index == choicePet_.index);
    });
}

void TutorialChoice::OnClickChoiceCancel() {
    _ChoicePanel->Close();
}

void TutorialChoice::OnClickChoiceItem(int index) {
    choicePet_ = capturePet_[static_cast<size_t>(index)];
    // The cells compare themselves with choicePet_, so it has to be set before they are refreshed.
    _ChoiceGrid->Refresh();
    PlaceSetOut();
    _InfoPet->Init(*tutorialTable_, choicePet_, TutorialResult::ResultMode::Basic);
    _Book->Init(*tutorialTable_, choicePet_, TutorialResult::ResultMode::Book);
    _Book->Owner().SetActive(false);
    ShowCard(true);
}

void TutorialChoice::OnClickShowBook() {
    _Book->Toggle();
}

void TutorialChoice::OnClickSelectCancel() {
    ShowCard(false);
}

// It has a button and a title of its own in the places of those below.
void TutorialChoice::ShowCard(bool isShown) {
    for (const Ref<Object>& part : {_SetOut, _Heading}) part->SetActive(!isShown);
    isShown ? _ChoiceInfoPanel->Open() : _ChoiceInfoPanel->Close();
}

void TutorialChoice::OnClickSelect() {
    // The flag stays set after an accepted request, too, so the choice cannot be sent twice while
    // the player is on the way out.
    if (std::exchange(isExit_, true)) return;
    HttpManager::SendPost(P_SET_SEL_TUTOPET{.sel_idx = choicePet_.index}, LoadingOption::Full, {},
                          {this, &TutorialChoice::SelectRefused});
}

void TutorialChoice::FinishTutorial() {
    HttpManager::SendPost(P_SET_NEW_TUTO{.tuto_val = 1}, LoadingOption::Full, {},
                          {this, &TutorialChoice::SelectRefused});
}

void TutorialChoice::SetOut() {
    // Both values are changed before SendPacket, so that whatever follows it already finds them.
    GlobalData::Instance()->Change(&Data::AppData::tutoLine, 0);
    GlobalData::Instance()->Change(&Data::AppData::isLoginBonusPutOff, true);
    TitleScene::SendPacket();
}
