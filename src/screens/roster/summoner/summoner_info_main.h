#pragma once

#include "signals/roster.h"
#include "ui/topbar/stack_window.h"

class ModelStage;
class EquipItemListMgr;
class EquipSlotView;
class SummonerAppearance;

namespace SummonerInfoUI {

class LookEditor;
class SummonerInfoTap;

// The summoner's window: the figure with what it wears at the right, and beside it its stats, or the things
// that it can wear and use.
class SummonerInfoMain : public StackWindow, public SummonerInfoMainSignals {
public:
    // On its pages, though its look was being changed.
    void Enter(WindowPage page) override;
    void Close() override;
    std::string ExitQuestion() const override;
    Subjects AtStake() const override;

    void Created() override;
    void Frame() override;

private:
    std::string Title() const override { return "소환술사 정보"; }
    void Refresh() override;
    void ChangeSummoner();
    void OnClickChangeLook();
    // Beside the figure, when its look is not being changed.
    void ShowPages(bool areShown);
    SummonerAppearance* Figure() const;

    Ref<ModelStage> _Summoner;
    Ref<EquipSlotView> _EquipSlotView;
    Ref<EquipItemListMgr> _EquipItemListMgr;  // takes off what is touched there
    Ref<SummonerInfoTap> _SummonerInfoTab;
    Ref<Object> _Pages, _ChangeLook;
    Ref<LookEditor> _ChangeLookPopup;

    FIELDS(SummonerInfoMain, _Summoner, _EquipSlotView, _EquipItemListMgr, _SummonerInfoTab, _Pages,
           _ChangeLook, _ChangeLookPopup)
    ACTIONS(SummonerInfoMain, OnClickChangeLook)
};

}  // namespace SummonerInfoUI
