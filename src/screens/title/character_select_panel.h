#pragma once

#include <string>
#include <string_view>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/title.h"

class ChildLayout;
class InputField;
class Label;
class PopupBase;
class Sprite;

// A newcomer's character: man or woman, and a name, which the device checks first and then the server; a
// last look, and the character is made. The title then logs in again.
class CharacterSelectPanel : public Component, public CharacterSelectPanelSignals {
public:
    // The name is taken.
    void ShowMakeCharacter(int error);

    // The text holds a forbidden sign.
    static bool CheckingSpecialText(std::string_view text);
    // The text holds something else than whole syllables, letters and digits.
    static bool CheckingJaMo(std::string_view text);

    void Shown() override;
    void Started() override;
    void Frame() override;

private:
    enum Step { NICKNAME, CONFIRMATION };

    void SelectGender(int gender);
    void ShowGender();
    void ShowStep();
    void SendMakeCharacter();
    void EnableNickNamePopup(bool isOpen);
    void EnableNickNameAgreePopup(bool isOpen);

    void OnClickMale() { SelectGender(0); }
    void OnClickFemale() { SelectGender(1); }
    void OnClickNickInputOk();
    void OnClickEdit();
    void OnClickSubmit();

    Ref<PopupBase> _NickNamePopup;
    Ref<Object> _MaleSelect;
    Ref<Object> _FemaleSelect;
    Ref<InputField> _NickNameInput;
    Ref<PopupBase> _NickNameAgreePopup;
    Ref<ChildLayout> _NickAgreeTable;
    Ref<Sprite> _NickAgreeGender;
    Ref<Label> _NickAgreeNick;

    Step mode_ = NICKNAME;
    bool reposition_ = false;
    int selectGender_ = 0;
    int _SelectHair = 0;
    int _SelectHairColor = 0;

    FIELDS(CharacterSelectPanel, _NickNamePopup, _MaleSelect, _FemaleSelect, _NickNameInput,
           _NickNameAgreePopup, _NickAgreeTable, _NickAgreeGender, _NickAgreeNick, _SelectHair,
           _SelectHairColor)
    ACTIONS(CharacterSelectPanel, OnClickMale, OnClickFemale, OnClickNickInputOk, OnClickEdit, OnClickSubmit)
};
