/*
 * Drives the display over an arena fight. TweenBattleStart fills in names, teams and summoners and
 * shows the banner, whose end starts the battle through TweenFinish. During the fight Frame keeps
 * the damage factor up to date, and at the end the controls go and the result panel takes over.
 */
#include "screens/arena/fight/colosseum_ui_panel.h"

#include "battle/flow/battle_mgr_base.h"
#include "battle/ground/battle_screen.h"
#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/arena/colosseum_manager.h"
#include "data/arena/colosseum_user_data.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "screens/arena/fight/colosseum_result_panel.h"
#include "screens/arena/fight/fighters.h"
#include "screens/battlescene/hud/course/speed_control.h"
#include "screens/battlescene/hud/course/wave_banner.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/stage/model_stage.h"

namespace ColosseumUI {

COMPONENT(ColosseumUIPanel)

void ColosseumUIPanel::Created() {
    _WaveBanner->Owner().SetActive(false);
}

void ColosseumUIPanel::Started() {
    _SpeedButton->Apply();
}

void ColosseumUIPanel::TweenBattleStart() {
    const auto& opponent = Colosseum::ColosseumManager::Instance().enemyData;
    _PlayerName->SetText(Data::GlobalData::Instance()->userName);
    // The opponent's data may be missing; the name is then empty.
    _EnemyName->SetText(opponent ? opponent->userName : "");
    ShowTeams();
    ShowFighters(*_Summoners[0], *_Summoners[1]);
    _WaveBanner->Show("VS", {this, &ColosseumUIPanel::TweenFinish});
}

void ColosseumUIPanel::ShowTeams() {
    if (!BattleMgrBase::Instance) return;
    for (const auto side : {Data::ControlType::Player, Data::ControlType::Enemy}) {
        CellGrid& team = *_Teams[side == Data::ControlType::Player ? 0 : 1];
        team.Clear();
        const Loadout* loadout = BattleMgrBase::Instance->GetLoadout(side);
        // The side was cleared before this test, so without a loadout it stays empty rather than
        // keeping an earlier team.
        if (!loadout) continue;
        for (const auto& [uid, pet] : loadout->petDatas)
            if (auto* standing = team.Add<BannerPet>()) standing->Show(*pet);
        team.ShowFromStart();
    }
}

void ColosseumUIPanel::TweenFinish() {
    if (BattleMgrBase::Instance) BattleMgrBase::Instance->BattleStart();
}

void ColosseumUIPanel::Frame() {
    const float factor = BattleMgrBase::Instance ? BattleMgrBase::Instance->DamageDecValue() : 0;
    // An exact comparison is enough, since it only asks whether the manager's value differs from
    // the one last written; the text is not rebuilt each frame.
    if (factor == shownFactor_) return;
    shownFactor_ = factor;
    // A factor of -0.3 is a red minus 30 percent; zero and above are green.
    _DamageDecText->SetText(Format(factor < 0 ? "[E55E5E]{0:P0}[-]" : "[65E55E]{0:P0}[-]", factor));
}

void ColosseumUIPanel::ChangeUIBattleEnd() {
    TellEnd();
    _ButtonGroup->SetActive(false);
    _WaveBanner->Hide();
}

void ColosseumUIPanel::ShowBattleEndPopup(GameState state, const P_PVP_BATTLE_END_RESULT& answer) {
    _BattleResult->Open(state, answer);
}

void ColosseumUIPanel::HideHud() {
    // Only made transparent, not switched off.
    _HudRoom->SetAlpha(0);
}

UpperPanels ColosseumUIPanel::MeasureUpper() const {
    UpperPanels panels = BattlePanel::MeasureUpper();
    panels.rival = UpperPanels::Panel::Measure(*_Rival);
    return panels;
}

std::string ColosseumUIPanel::ExitQuestion() const {
    return DisplayText("전투 도중 포기시 패배 처리됩니다.\n나가시겠습니까?");
}

void ColosseumUIPanel::ExitBattle() {
    // Ends the battle as not won before leaving, in keeping with the question's warning that
    // giving up counts as a defeat.
    if (BattleMgrBase::Instance) BattleMgrBase::Instance->BattleEnd(false);
    if (BattleScreen::current) BattleScreen::current->LeaveBattle();
}

}  // namespace ColosseumUI
