#pragma once

class ModelStage;

namespace ColosseumUI {

// Puts the summoners of the present fight on two stages of a window, face to face.
void ShowFighters(ModelStage& player, ModelStage& opponent);

}  // namespace ColosseumUI
