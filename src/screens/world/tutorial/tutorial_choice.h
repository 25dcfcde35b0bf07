#pragma once

#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "screens/world/tutorial/capture_data.h"

class CellGrid;
class Label;
class Popup;
class Sprite;
class TutorialResult;

// At the shining gate: the player chooses who comes along, and sets out.
class TutorialChoice : public Component {
public:
    void Open(std::shared_ptr<const JsonData::TutorialTable> table, std::vector<CaptureData> kept);
    bool IsOpen() const;
    // The way out, so that nobody sets out alone: the button tells the servers who comes along, their answer
    // leads to FinishTutorial, which ends the first evening there, and the answer to that to SetOut. After a
    // refusal the button works again.
    void FinishTutorial();
    void SetOut();

    void Created() override;

private:
    void ShowFriends();
    // A single one stands beside a note that says what it can do.
    void ShowAbout(const JsonData::TutoPetData& pet);
    // Below the one who is chosen, so that it is nobody else's.
    void PlaceSetOut();
    void ShowCard(bool isShown);
    void OnClickChoiceItem(int index);
    void OnClickChoiceCancel();
    void OnClickShowBook();
    void OnClickSelect();
    void OnClickSelectCancel();
    void SelectRefused() { isExit_ = false; }

    Ref<Popup> _ChoicePanel, _ChoiceInfoPanel;
    Ref<CellGrid> _ChoiceGrid;
    Ref<Object> _SetOut, _Rays, _Evening;  // while there is somebody to set out with
    Ref<Object> _Others;                   // what becomes of the others, if there are any
    Ref<Object> _Heading, _About;
    std::vector<Ref<Object>> _Elements;  // each a sign and its name
    std::vector<Ref<Sprite>> _ElementSigns;
    std::vector<Ref<Label>> _ElementNames;
    Ref<Label> _Strength;
    Ref<TutorialResult> _InfoPet, _Book;

    std::shared_ptr<const JsonData::TutorialTable> tutorialTable_;
    std::vector<CaptureData> capturePet_;
    CaptureData choicePet_;
    bool isExit_ = false;  // the button was touched, and nothing refused since

    FIELDS(TutorialChoice, _ChoicePanel, _ChoiceInfoPanel, _ChoiceGrid, _SetOut, _Rays, _Evening, _Others,
           _Heading, _About, _Elements, _ElementSigns, _ElementNames, _Strength, _InfoPet, _Book)
    ACTIONS(TutorialChoice, OnClickChoiceCancel, OnClickShowBook, OnClickSelect, OnClickSelectCancel)
};
