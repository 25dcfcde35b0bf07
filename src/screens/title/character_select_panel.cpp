/*
 * Leads a newcomer through two popups, one for the name and one to confirm it. OnClickNickInputOk
 * checks the name on the device and sends it to the server; isNickNameOk then lets Frame fill and
 * open the confirmation, from which OnClickSubmit creates the character or OnClickEdit goes back.
 * A popup is closed before its request is sent, and mode_ remembers which one ShowStep must reopen
 * after a refusal.
 */
#include "screens/title/character_select_panel.h"

#include "core/notices.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "engine/text/utf8.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/touch/input_field.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "ui/popup/popup_base.h"

COMPONENT(CharacterSelectPanel)

namespace {

// The word list has its keys in upper case.
bool HasTabooWord(const std::string& name) {
    const auto& table = DataManager::Instance()._ZStringTable;
    // Without the table no word counts as taboo here.
    if (!table) return false;
    const std::string upper = UpperCase(name);
    // An empty key is skipped, as find would match it in any name and refuse them all.
    for (const auto& [word, nothing] : table->nametaboo)
        if (!word.empty() && upper.find(word) != upper.npos) return true;
    return false;
}

}  // namespace

bool CharacterSelectPanel::CheckingSpecialText(std::string_view text) {
    return text.find_first_of("~!#$%^&*()=+|\\/:;?<>@\"' ") != text.npos;
}

bool CharacterSelectPanel::CheckingJaMo(std::string_view text) {
    // A whole Hangul syllable takes three bytes in UTF-8, and byte order follows code point order,
    // so two comparisons cover the range. In "a가" the first step removes one byte for the letter,
    // the second three for the syllable. A lone "ㄱ" sorts below "가" and is refused; empty text
    // passes.
    while (!text.empty()) {
        const std::string_view syllable = text.substr(0, 3);
        const bool isSyllable = syllable.size() == 3 && syllable >= "가" && syllable <= "힣";  // not shown
        const auto isBetween = [&](char first, char last) { return text[0] >= first && text[0] <= last; };
        if (!isSyllable && !isBetween('a', 'z') && !isBetween('A', 'Z') && !isBetween('0', '9')) return true;
        text.remove_prefix(isSyllable ? 3 : 1);
    }
    return false;
}

void CharacterSelectPanel::Shown() {
    // Showing the panel starts with the name again, even if the confirmation was open last time.
    mode_ = NICKNAME;
    EnableNickNameAgreePopup(false);
    EnableNickNamePopup(true);
}

void CharacterSelectPanel::Started() {
    ShowGender();
}

void CharacterSelectPanel::SelectGender(int gender) {
    // exchange returns the former gender, so a second press on the same one redraws nothing.
    if (std::exchange(selectGender_, gender) != gender) ShowGender();
}

void CharacterSelectPanel::ShowGender() {
    _MaleSelect->SetActive(selectGender_ == 0);
    _FemaleSelect->SetActive(selectGender_ == 1);
}

void CharacterSelectPanel::OnClickNickInputOk() {
    const std::string name = _NickNameInput->Text();
    // The checks below let an empty name pass, so it is caught here.
    if (name.empty()) return Notices::Show(DisplayText("확인"), DisplayText("이름을 지어 주세요"));
    if (CheckingSpecialText(name) || CheckingJaMo(name) || HasTabooWord(name))
        return Notices::Show(DisplayText("확인"), DisplayText("사용할 수 없는 문자가 포함되어 있습니다."));
    EnableNickNamePopup(false);
    HttpManager::SendPost(P_USER_CHECK_NICKNAME{.name = name}, LoadingOption::Full, {},
                          {this, &CharacterSelectPanel::ShowStep});
}

void CharacterSelectPanel::Frame() {
    // The flag is set further down, so the row is laid out one frame after its texts changed.
    if (std::exchange(reposition_, false)) _NickAgreeTable->Reposition();
    if (!isNickNameOk.Take()) return;
    mode_ = CONFIRMATION;
    _NickAgreeGender->SetSpriteName(selectGender_ == 1 ? "ico_female" : "ico_male");
    _NickAgreeNick->SetText(_NickNameInput->Text());
    reposition_ = true;
    EnableNickNameAgreePopup(true);
}

void CharacterSelectPanel::OnClickEdit() {
    // mode_ goes back too, or ShowStep would reopen the confirmation after a refused name.
    mode_ = NICKNAME;
    EnableNickNamePopup(true);
    EnableNickNameAgreePopup(false);
}

void CharacterSelectPanel::OnClickSubmit() {
    EnableNickNameAgreePopup(false);
    SendMakeCharacter();
}

void CharacterSelectPanel::SendMakeCharacter() {
    Notices::ShowLoading(true, true);
    HttpManager::SendPost(P_USER_CREATE_CHAR{.name = _NickNameInput->Text(),
                                             .sex = selectGender_,
                                             .hairStyle = _SelectHair,
                                             .hairColor = _SelectHairColor},
                          LoadingOption::Full, {}, {this, &CharacterSelectPanel::ShowStep});
    Data::UserData& player = Data::UserData::Instance();
    player.Gender = selectGender_;
    player.HairType = _SelectHair;
    player.HairColor = _SelectHairColor;
}

// The popup of the step that a refused request had closed.
void CharacterSelectPanel::ShowStep() {
    mode_ == CONFIRMATION ? EnableNickNameAgreePopup(true) : EnableNickNamePopup(true);
}

void CharacterSelectPanel::ShowMakeCharacter(int) {
    // Takes away the loading overlay that SendMakeCharacter put up.
    Notices::HideLoading();
    ShowStep();
    Notices::Show(DisplayText("오류"), DisplayText("중복된 닉네임입니다."));
}

void CharacterSelectPanel::EnableNickNamePopup(bool isOpen) {
    isOpen ? _NickNamePopup->Show({}, {}) : _NickNamePopup->Hide();
}

void CharacterSelectPanel::EnableNickNameAgreePopup(bool isOpen) {
    isOpen ? _NickNameAgreePopup->Show({}, {}) : _NickNameAgreePopup->Hide();
}
