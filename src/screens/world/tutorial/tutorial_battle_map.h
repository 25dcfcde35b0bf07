#pragma once

#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "screens/world/tutorial/capture_data.h"
#include "signals/world.h"

class CellGrid;
class ComponentTween;
class CardCell;
class CatchStage;
class EffectBase;
class Label;
class Popup;
class Sheet;
class TutorialResult;
class TutorialScene;
class UnitModel;

// Face to face with a young creature of the meadow. The summoner may try to capture it as often as need be,
// and then keeps it or lets it go; with five kept ones it takes the place of another. Before the field comes
// back the server has stored what was decided.
class TutorialBattleMap : public Component, public TutorialBattleMapSignals {
public:
    void Init(TutorialScene& scene, RowRef<JsonData::TutoYoungData> youngData,
              RowRef<JsonData::TutoPetData> petData);
    void DestroyData();

    void Created() override;
    void Frame() override;

private:
    void StandModels();
    void Announce();
    void Approach();
    void HasApproached();
    void CheckCapture();
    void Dodge();
    void EscYoungPet();
    void Refused();
    void ShowFailure();
    void ShowResult(const P_SET_TEMP_TUTO_PET_RESLUT& answer);
    void Renew(const std::vector<TutoPetInfo>& kept);
    void Leave();
    void ShowChoice();
    void OnClickChoiceItem(int index);

    void OnClickCapture();
    void OnClickTaming();
    void OnClickCancel();
    void OnClickShowBook();
    void OnClickChoiceCancel();
    void OnClickChange();
    void OnClickCompareCancel();
    // It can be decided anew, also after a refusal.
    void Reopen() { isEnd_ = false; }

    Ref<Object> _CenterPos, _PlayerPos, _YoungPetPos;
    Ref<Object> _CaptrueButton;  // with the one that leaves the creature in peace
    Ref<ComponentTween> _InfoPopup;
    Ref<Label> _InfoContent;
    Ref<CardCell> _InfoPortrate;
    Ref<Popup> _ResultPanel, _ChoicePanel, _ComparePanel;
    Ref<TutorialResult> _Result, _Book, _CompareLeft, _CompareRight;
    Ref<Object> _ToastObj;
    Ref<Label> _ToastMsg;
    Ref<CellGrid> _ChoiceGrid;
    Ref<Sheet> _Glade;
    Ref<CatchStage> _Catch;

    Ref<TutorialScene> tutorialScene_;
    Ref<UnitModel> summoner_, youngPet_;
    RowRef<JsonData::TutoYoungData> youngPetData_;
    RowRef<JsonData::TutoPetData> petData_;
    CaptureData data_, changeData_;  // just captured; whose place it would take
    bool isEnd_ = false;             // it is being kept or let go
    bool isCapturing_ = false;
    int capturePercent_ = 0;
    bool isCapture_ = false;  // how the present try will end
    Ref<EffectBase> captureEffect_;

    FIELDS(TutorialBattleMap, _CenterPos, _PlayerPos, _YoungPetPos, _CaptrueButton, _InfoPopup, _InfoContent,
           _InfoPortrate, _ResultPanel, _ChoicePanel, _ComparePanel, _Result, _Book, _CompareLeft,
           _CompareRight, _ToastObj, _ToastMsg, _ChoiceGrid, _Glade, _Catch)
    ACTIONS(TutorialBattleMap, OnClickCapture, OnClickTaming, OnClickCancel, OnClickShowBook,
            OnClickChoiceCancel, OnClickChange, OnClickCompareCancel)
};
