#pragma once

#include <string>
#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "screens/roster/summoner/stat_point_preview.h"
#include "signals/roster.h"
#include "ui/popup/asked_about.h"

class GaugeBar;
class Label;
class MoneyOkCanclePopup;
class SlidePanel;
class SummonerSkillList;
class Table;

namespace SummonerInfoUI {

class StatLine;

// "150/1,000(15%)": experience within a level. The last level has no end: "MAX".
std::string ExpText(int64_t exp, int64_t most);

// The summoner's page in its window: level and stats. Points are put on stats one by one, which shows at once
// what they do, and are spent together when the player confirms them.
class SummonerInfoStatus : public Component, public SummonerInfoStatusSignals {
public:
    // Drops the points that are not confirmed.
    void InitSummonerInfoStatus();
    bool HasUnspentPoints() const { return !preview_.IsEmpty(); }
    // What they would make of the summoner's stats.
    Subjects Growth() const;
    // Puts away the lists that lie over them.
    void ShowPoints();

    void OnStatusPlus(std::string stat);
    void OnResetStatusPlus() { InitSummonerInfoStatus(); }
    void ConfirmPlusStatus();
    void BtnResetStatPoint();

    void OnBtnStatusDetailOpen();
    void OnBtnStatusDetailClose();
    void OnBtnSkillListOpen();

    void Frame() override;
    void Hidden() override { ShowPoints(); }

private:
    void ShowSummoner();
    void SetLevelInfo();
    void SetAbility();
    void ConfirmOK();
    void ResetOK();

    StatPointPreview preview_;

    std::vector<Ref<StatLine>> _Status;
    std::vector<Ref<Object>> _BtnStatPointPlus;
    Ref<Object> _BtnConfirm, _BtnReset;
    Ref<Table> _PointButtons;  // the row of both
    Ref<Label> _Level, _StatPoint;
    Ref<GaugeBar> _LevelGauge;
    Ref<SlidePanel> _StatusDetail;
    Ref<SummonerSkillList> _SummonerSkillList;
    Ref<Object> _BtnDetailObj;  // the ways to details, while none is open
    Ref<MoneyOkCanclePopup> _StatPointResetPopup;

    FIELDS(SummonerInfoStatus, _Status, _BtnStatPointPlus, _BtnConfirm, _BtnReset, _PointButtons, _Level,
           _StatPoint, _LevelGauge, _StatusDetail, _SummonerSkillList, _BtnDetailObj, _StatPointResetPopup)
    ACTIONS(SummonerInfoStatus, OnStatusPlus, OnResetStatusPlus, ConfirmPlusStatus, BtnResetStatPoint,
            OnBtnStatusDetailOpen, OnBtnStatusDetailClose, OnBtnSkillListOpen)
};

}  // namespace SummonerInfoUI
