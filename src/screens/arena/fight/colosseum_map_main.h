#pragma once

#include "screens/arena/fight/colosseum_ui_panel.h"
#include "screens/battlescene/stage/battle_scene_root.h"

// The scene of a fight in the arena, which goes by itself from beginning to end. The player comes from the
// arena's window in the lobby, and goes back there.
class ColosseumMapMain : public BattleSceneRoot {
public:
    static inline Ref<ColosseumMapMain> current;

    bool AsksPlayer() const override { return false; }
    void ShowWave(int) override {}  // the names of both summoners come instead
    void ChangeUIBattleEnd() override;
    void LeaveBattle() override;

    using BattleSceneRoot::ShowBattleEndPopup;
    void ShowBattleEndPopup(GameState state, const P_PVP_BATTLE_END_RESULT& answer);
    // Both summoners stand in the result: nobody stands behind it a second time, and nothing lies over it.
    void ClearStage();

    void Created() override;
    void Started() override;

private:
    void ShowAnswer(const P_PVP_BATTLE_END_RESULT& answer);

    Ref<ColosseumUI::ColosseumUIPanel> _UIPanel;

    FIELDS_OF(ColosseumMapMain, BattleSceneRoot, _UIPanel)
};
