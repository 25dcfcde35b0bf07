/*
 * Shows one pet of the choice in a cell whose figure, name and width are fitted to the number of
 * pets that share the grid.
 */
#include "screens/world/tutorial/tutorial_friend.h"

#include <algorithm>

#include "ui/pieces/label_localize.h"
#include "ui/pieces/stage/model_stage.h"

COMPONENT(TutorialFriend)

// The whole place is touched, not the figure.
void TutorialFriend::Created() {
    TouchArea::On(_Stage->Owner()).SetEnabled(false);
}

float TutorialFriend::WidthAmong(size_t count, float room) {
    constexpr float WIDEST = 320;
    // Four pets in a room of 1000 get 250 each, while two would get 500 and are held to 320. The
    // count must not be zero.
    return std::min(room / static_cast<float>(count), WIDEST);
}

void TutorialFriend::Show(const CaptureData& data, size_t count, bool isChosen) {
    constexpr float BETWEEN = 16;
    const float width = WidthAmong(count, Owner().GetAbove<CellGrid>()->Owner().Get<Widget>()->Width());
    if (auto* place = Owner().Get<Widget>()) place->SetWidth(width);
    _Name->SetWidth(width - BETWEEN);
    _Name->SetText(data.petData->strName);
    // A single pet needs no mark, as there is nobody to tell it from.
    _Chosen->SetActive(isChosen && count > 1);
    _Stage->SetViewSize({width - BETWEEN, _Stage->ViewSize().y});
    _Stage->SetFoot(std::to_string(data.petData->nPetGrade));
    _Stage->ShowPet(data.petData->nModelPrefab);
    _Stage->Fit();
}
