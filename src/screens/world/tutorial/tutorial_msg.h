#pragma once

#include <memory>

#include "data/tables/find_row.h"
#include "data/tables/rows/quests.h"
#include "engine/record/fields.h"
#include "engine/scene/object.h"

class Sprite;
class TutorialScene;
class Typewriter;
class UILabelLocalize;

// The talk of the first evening, line by line. Some lines make something happen on the field, and one waits
// until the player has walked up to the others.
class TutorialMsg : public Component {
public:
    // Begins with the first line, or takes up the talk at a later one: what led there has happened then.
    void Init(TutorialScene& scene, std::shared_ptr<const JsonData::TutorialTable> table, int line);
    void NextMsg();
    void Hide();
    // The present line once more, from its first letter on. The field below it can be touched.
    void Repeat();
    bool IsTalking() const;

    void Created() override;

private:
    using Line = RowRef<JsonData::TutoDialogData>;

    void SetMsgData(Line line);
    Line After(const Line& line) const;
    int Number() const;  // of the line on show
    // What the line on show makes happen, once. False when the talk waits for the player now.
    bool EventCheck();
    void EndMsg();
    void HideCharacter();
    void OnClickMsgArea();
    // Passes over lines, up to the next one that makes something happen.
    void OnClickSkip();

    Ref<Sprite> _Character;
    Ref<Object> _Player;  // instead, when the player speaks
    Ref<Object> _MsgWindow;
    Ref<Object> _Area;  // a touch there goes on
    Ref<Object> _Skip;  // where it passes over something
    Ref<UILabelLocalize> _Name, _Msg;
    Ref<Typewriter> _MsgEffect;

    Ref<TutorialScene> tutorialScene_;
    std::shared_ptr<const JsonData::TutorialTable> tutorialTable_;
    Line nowDialogData_;
    bool hasHappened_ = false;

    FIELDS(TutorialMsg, _Character, _Player, _MsgWindow, _Area, _Skip, _Name, _Msg, _MsgEffect)
    ACTIONS(TutorialMsg, OnClickMsgArea, OnClickSkip)
};
