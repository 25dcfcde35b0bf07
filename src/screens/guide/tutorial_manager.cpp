/*
 * Runs the tour's steps over the screens and lends its dialog box to other talks. StartTutorial
 * turns a table row into a dialog, bubble or picture, then sets mask and target. Frame keeps the
 * mask on the target and notes whether that was touched. A touch on the sheets comes to
 * TutorialStep, which turns a page, calls attention to the target or goes on to the following row;
 * steps tied to a moment come in through the hook ReachMoment. The Show methods first close what
 * was there, so the row's mask and target have to be set after them.
 */
#include "screens/guide/tutorial_manager.h"

#include <utility>

#include "core/assets/asset_bundle_manager.h"
#include "core/at_restart.h"
#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/guide_steps.h"
#include "data/tables/rows/quests.h"
#include "engine/draw/screen.h"
#include "engine/log.h"
#include "engine/scene/world.h"
#include "engine/sound/cues.h"
#include "engine/text/replace.h"
#include "engine/time/clock.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/sprite.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "screens/battlescene/hud/battle_panel.h"
#include "screens/guide/moments.h"
#include "screens/guide/tutorial_block_area.h"
#include "screens/guide/tutorial_pointer.h"
#include "ui/notices/unasked.h"
#include "ui/pieces/window/shown.h"
#include "ui/tutorial_object.h"

COMPONENT(TutorialManager)

using Data::UserData;

namespace {

constexpr int LAST_PICTURE = 6003;  // a touch ends it: the next row waits for the quest's reward
constexpr float PATIENCE = 1;       // seconds until a step that leads nowhere can be passed

bool IsOn(const Ref<Object>& object) {
    return object && object->ActiveSelf();
}

// No touch leads to a step that has to be earned, or to none.
bool IsLed(int step) {
    const auto row =
        FindRow(DataManager::Instance()._TutorialTable, &JsonData::TutorialTable::tutorialdesc, step);
    // A save point above 0 marks a step that has to be earned; a missing row counts as not led,
    // too.
    return row && row->m_nsavepoint <= 0;
}

// The step that would begin with that moment now, or 0.
int StepAt(TourMoment moment) {
    const UserData& user = UserData::Instance();
    return user.isTutorial ? NextTourStep(moment, user.tutorialStep) : 0;
}

const AtRestart forgetGuide([] { TutorialManager::Dispose(); });

// The screens know the tour by its hooks alone.
const bool isAtHand = [] {
    // The hooks that only ask or close go through `current`, so they never build the overlay just
    // to learn that nothing is on show.
    ScreenHooks::CloseTutorialObj = [] {
        if (TutorialManager::current) TutorialManager::current->CloseTutorialObj();
    };
    ScreenHooks::ReachMoment = [](TourMoment moment) {
        // The overlay is fetched only when a step really follows from this moment.
        const int next = StepAt(moment);
        if (TutorialManager* overlay = next ? TutorialManager::Instance() : nullptr)
            overlay->StartTutorial(next);
    };
    ScreenHooks::IsMomentAwaited = [](TourMoment moment) { return StepAt(moment) != 0; };
    ScreenHooks::IsTouchAwaited = [] {
        return TutorialManager::current && TutorialManager::current->IsTouchAwaited();
    };
    ScreenHooks::IsGuided = [] { return TutorialManager::current && TutorialManager::current->IsOnShow(); };
    ScreenHooks::IsBelowBubble = [](const Rect& place) {
        return TutorialManager::current && TutorialManager::current->Hides(place);
    };
    ScreenHooks::ShowDialog = [](const std::string& text, PopupCallback closed, bool comesForward) {
        TutorialManager* overlay = TutorialManager::Instance();
        // Without an overlay the talk counts as closed at once, so that whoever waits for its end
        // goes on.
        if (!overlay) return closed();
        overlay->ShowDialog(static_cast<int>(TutorialManager::CHARACTER::BERGKAMP), text, std::move(closed),
                            false);
        // Has to follow ShowDialog, which hides the stage and puts box, words and widths back to
        // their usual places.
        comesForward ? overlay->ComeForward() : overlay->StandHigh();
    };
    return true;
}();

}  // namespace

void TutorialManager::Created() {
    current = this;
    InitTutorialObject();
}

void TutorialManager::InitTutorialObject() {
    _BlockArea->onBlockTouch.Add({this, &TutorialManager::TutorialStep});
    _SkipTutorial->SetActive(false);
    // The three measures are taken from the untouched layout, before a talk can change it;
    // ShowDialog goes back to them each time.
    longLine_ = _DialogTalkText->GivenWidth();
    highDialog_ = _DialogObj->Get<Widget>()->Height();
    bottom_ = _DialogObj->Position().y;
    CloseTutorialObj();
}

void TutorialManager::StartTutorial(int key) {
    UserData& user = UserData::Instance();
    if (!user.isTutorial) return;
    const auto row =
        FindRow(DataManager::Instance()._TutorialTable, &JsonData::TutorialTable::tutorialdesc, key);
    // An unknown key hides the overlay but leaves the user's step as it is, so a later moment can
    // still lead on from there.
    if (!row) return CloseTutorialObj();
    const std::string text = row->GetTutorialDesc();
    const std::vector<int>& place = row->m_ndialogpos;
    switch (static_cast<TEXT_TYPE>(row->m_ndialogtype)) {
        case TEXT_TYPE::FULLIMAGE:
            ShowFullScreenImage(text);
            break;
        case TEXT_TYPE::DIALOG:
            ShowDialog(row->m_ncharacter, text, {}, true);
            break;
        default:
            // A row without two numbers gives (0, 0), which the pointer takes as no fixed place:
            // it then looks for one by itself.
            ShowBubble(row->m_ncharacter, text, place.size() < 2 ? Vec2(0) : Vec2(place[0], place[1]));
    }
    // Set only now because ShowDialog clears both, and before PointAt, which lays the mask with
    // them at once.
    mask_ = row->m_nblocktype;
    blockTutorialStep_ = row->m_nblockstep > 0;
    // The table writes "0" where a step points at nothing.
    PointAt(row->m_strobject == "0" ? "" : row->m_strobject);
    if (row->m_nsavepoint > 0) {
        Log::Info("SAVE TUTORIAL STEP!! :", row->m_nsavepoint);
        HttpManager::SendPost(P_USER_SET_TUTORIAL{.tuto = row->m_nsavepoint}, LoadingOption::Full);
        // The server may lead further on.
        HttpManager::SendPost(P_USER_GET_USER_INFO(), LoadingOption::Full);
    }
    // Both must agree: touches count on from tutorialKey_, moments are looked up by the user's
    // step.
    tutorialKey_ = user.tutorialStep = key;
    _SkipTutorial->SetActive(false);
}

void TutorialManager::ShowDialog(int character, const std::string& text, PopupCallback callback,
                                 bool tutoDialog) {
    CloseTutorialObj();
    if (!tutoDialog) _SkipTutorial->SetActive(false);
    _TutorialObj->SetActive(true);
    curCharacter_ = static_cast<CHARACTER>(character);
    _DialogCharacterSprite->SetSpriteName(GetCharacterImageName(TEXT_TYPE::DIALOG, curCharacter_));
    // From here to the position of the box, this undoes what ComeForward and StandHigh may have
    // changed for an earlier talk.
    _DialogCharacterSprite->Owner().SetActive(true);
    _DialogWords->SetPosition(Vec3(0));
    _DialogTalkText->SetWidth(longLine_);
    _DialogObj->Get<Widget>()->SetHeight(highDialog_);
    _DialogObj->SetPosition({0, bottom_, 0});
    _DialogCharacterName->SetText(GetCharacterName(curCharacter_));
    _DialogObj->SetActive(true);
    dialogText_ = SplitText(text);
    textIndex_ = 0;
    popupCallback_ = std::move(callback);
    tutoDialog_ = tutoDialog;
    // A talk starts with a clear mask and waits for nothing but touches. If it belongs to the
    // tour, StartTutorial puts the row's values in afterwards.
    mask_ = 0;
    blockTutorialStep_ = false;
    PointAt("");
    ShowPage();
    Unasked::HoldTouches();
}

void TutorialManager::ComeForward() {
    constexpr float ASIDE = 156, LOW = 150;
    constexpr std::string_view WOLF = "100133";  // stands there, too
    _Stage->SetActive(true);
    if (const auto pet = UserData::Instance().GetRepresentPet()) {
        const std::string picture = std::to_string(pet->model_idx);
        // Without a pet, or with the wolf, the sprite keeps the picture it has.
        if (picture != WOLF) _Friend->SetSpriteName(picture);
    }
    _DialogCharacterSprite->Owner().SetActive(false);
    // The box shrinks to LOW and the words go down by the difference: with a usual height of 250
    // they move by 150 - 250 = -100. They also start further left, and the line grows by the same
    // ASIDE.
    _DialogWords->SetPosition({-ASIDE, LOW - highDialog_, 0});
    _DialogTalkText->SetWidth(longLine_ + ASIDE);
    _DialogObj->Get<Widget>()->SetHeight(LOW);
}

void TutorialManager::StandHigh() {
    const float bar = BattlePanel::upper.summoner.lower;  // with health and mana
    // With a layout height of 720, a bar of 100 and a box of 250, y would be 370.
    _DialogObj->SetPosition({0, Screen::LAYOUT_HEIGHT - bar - highDialog_, 0});
}

void TutorialManager::ShowPage() {
    if (textIndex_ < dialogText_.size()) _DialogTalkText->SetText(dialogText_[textIndex_]);
    // The index is that of the next page, not of the one on show. With two pages it is 1 after
    // ShowDialog and 2 after the first touch; the second touch then finds nothing left and ends
    // the talk.
    ++textIndex_;
}

void TutorialManager::ShowBubble(int character, const std::string& text, Vec2 position) {
    CloseTutorialObj();
    _TutorialObj->SetActive(true);
    _BubbleCharacterSprite->SetSpriteName(
        GetCharacterImageName(TEXT_TYPE::BUBBLE, static_cast<CHARACTER>(character)));
    _Pointer->Say(text, position);
    Unasked::HoldTouches();
}

void TutorialManager::ShowFullScreenImage(const std::string& imageName) {
    CloseTutorialObj();
    _TutorialObj->SetActive(true);
    _FullImageObj->SetActive(true);
    _FullImageTexture->SetTexture(AssetBundleManager::Instance()->GetAsset<Texture>(imageName));
    Unasked::HoldTouches();
}

void TutorialManager::SetBlockArea(int type, Vec2 leftTop, Vec2 rightBottom, bool blockTutorialStep) {
    // Kept here as well, since Frame and CanGoOn go by this field and would otherwise disagree
    // with the mask.
    blockTutorialStep_ = blockTutorialStep;
    _BlockArea->Owner().SetActive(true);
    _BlockArea->SetBlockArea(static_cast<TutorialBlockArea::BLOCK_TYPE>(type), leftTop, rightBottom,
                             blockTutorialStep);
}

void TutorialManager::HideBlockArea() {
    _BlockArea->Owner().SetActive(false);
}

void TutorialManager::CloseTutorialObj() {
    // Asked before anything is hidden, as the answer is no afterwards. Step, pages and callback
    // outlive the closing; TutorialStep clears those of a talk itself.
    if (IsOnShow()) Touch::PauseAfterClick();  // what it has covered lies under the finger now
    _Pointer->FallSilent();
    for (const Ref<Object>& part : {_DialogObj, _Stage, _FullImageObj, _TutorialObj}) SetShown(part, false);
}

void TutorialManager::PointAt(const std::string& target) {
    // All that Frame has gathered about the last target is forgotten here; a leftover isUsed_ or
    // inVain_ would let the new step be passed too early.
    scene_ = World::Current().ActiveScene();
    seen_ = Rect();
    isUsed_ = false;
    inVain_ = 0;
    _Pointer->PointAt(target);
    FollowTarget();
}

void TutorialManager::FollowTarget() {
    _Pointer->Follow(blockTutorialStep_);
    const Rect& hole = _Pointer->Hole();
    // The hole has its corners by least and greatest, the mask wants left top and right bottom
    // with y up: (-100, -50) to (100, 50) is handed on as (-100, 50) and (100, -50).
    SetBlockArea(mask_, {hole.min.x, hole.max.y}, {hole.max.x, hole.min.y}, blockTutorialStep_);
}

void TutorialManager::Frame() {
    if (!IsOnShow()) return;
    if (World::Current().ActiveScene() != scene_) return CloseTutorialObj();
    const Touch& touch = Touch::Current();
    // A click counts as well, for a quick tap may be over before this frame sees the finger down.
    const bool isTouched = touch.isDown || Touch::WasClicked();
    // Compared with the hole of the last frame, which is what the player saw when touching. Once
    // set, isUsed_ stays until the next PointAt.
    if (isTouched && !seen_.IsEmpty() && seen_.Contains(PointOn(Owner(), touch.place))) isUsed_ = true;
    // What was touched goes its own way, and no hand stays above what comes of it.
    if (isUsed_ && !touch.isDown && blockTutorialStep_ && !IsLed(tutorialKey_ + 1)) return CloseTutorialObj();
    const bool isWaiting = IsCovered();
    Owner().Get<Panel>()->SetAlpha(isWaiting ? 0 : 1);  // nor does it take touches
    // While covered, the clock of inVain_ stands still, so a long look at a popup does not make
    // the step passable.
    if (isWaiting) return;
    FollowTarget();
    seen_ = _Pointer->Hole();
    // Counts while the target is missing or after it was used, and falls back to 0 as soon as it
    // is there unused. A target gone for 0.6 seconds and back again starts from nothing.
    inVain_ = seen_.IsEmpty() || isUsed_ ? inVain_ + Time::UnscaledDelta() : 0;
    for (const Ref<Object>& next : _Next) SetShown(next, CanGoOn());
}

bool TutorialManager::IsCovered() const {
    const TutorialObject* target = _Pointer->Target();
    // A target that is not there covers nothing: the step stays visible and its patience runs.
    return target && Cover::LiesAbove(target->Owner());
}

bool TutorialManager::CanGoOn() const {
    // Steps that wait for no use can be passed at once, the others after a second in vain.
    return !blockTutorialStep_ || inVain_ >= PATIENCE;
}

bool TutorialManager::IsOnShow() const {
    return IsOn(_TutorialObj);
}

bool TutorialManager::Hides(const Rect& place) const {
    return _Pointer->Hides(place);
}

bool TutorialManager::IsTouchAwaited() const {
    return IsOnShow() && blockTutorialStep_ && !_Pointer->Hole().IsEmpty() && !IsCovered();
}

void TutorialManager::TutorialStep() {
    PlayCue(Cue::Click);
    const bool isDialog = IsOn(_DialogObj);
    // Comes before CanGoOn, so pages can be turned even in a step that waits for its target.
    if (isDialog && textIndex_ < dialogText_.size()) return ShowPage();
    if (!CanGoOn()) {
        // Without a hole there is nothing to stand out against darker sheets.
        if (!_Pointer->Hole().IsEmpty()) _BlockArea->Darken();
        return _Pointer->WaveHand();
    }
    // Two steps end with their touch, whatever row follows: the picture, and the kitchen's last.
    const int last = !isDialog && IsOn(_FullImageObj) ? LAST_PICTURE : GuideStep::FIRST_PATH;
    // Copied, because the callback below may start another step and change tutorialKey_.
    const int finished = tutorialKey_;
    if (isDialog) {
        // What follows from a talk may be the next step of the tour, which is not finished by this touch.
        const bool isOfTour = tutoDialog_;
        // Everything of the old talk is cleared before the callback runs: it may open a new talk,
        // which would be wiped out if this came later. The exchange empties the field first for
        // the same reason.
        CloseTutorialObj();
        HideBlockArea();
        dialogText_.clear();
        textIndex_ = 0;
        std::exchange(popupCallback_, {})();
        if (!isOfTour) return;
    }
    // The picture of step 6002 leads to 6003, but that of 6003 only closes. StartTutorial also
    // closes when there is no following row.
    finished == last ? CloseTutorialObj() : StartTutorial(finished + 1);
}

void TutorialManager::SkipTutorial() {
    CloseTutorialObj();
    Log::Info("SkipTutorial()");
    UserData& user = UserData::Instance();
    user.tutorialStep = GuideStep::LAST;
    HttpManager::SendPost(P_USER_SET_TUTORIAL{.tuto = GuideStep::LAST}, LoadingOption::Full);
    // From now on StartTutorial returns at once and no moment finds a step. Talks from other
    // screens still work, as ShowDialog does not ask for this flag.
    user.isTutorial = false;
}

std::vector<std::string> TutorialManager::SplitText(const std::string& text) {
    constexpr int LINES = 3;
    // The added line end closes the last line, so the loop needs no case for a rest, and even an
    // empty text gives one page.
    std::string rest = text + "\n";
    // Texts may hold a backslash and an n as two characters; these become real line ends before
    // counting.
    ReplaceAll(rest, "\\n", "\n");
    std::vector<std::string> pages;
    int lines = 0;
    for (size_t end; (end = rest.find('\n')) != std::string::npos; rest.erase(0, end + 1)) {
        if (lines++ % LINES == 0) pages.emplace_back();
        pages.back() += rest.substr(0, end + 1);
    }
    return pages;
}

std::string TutorialManager::GetCharacterImageName(TEXT_TYPE type, CHARACTER character) {
    if (character == CHARACTER::MY_CHARACTER) return "white";
    // The enum values are part of the sprite names: HARIN in a dialog gives character_0_1,
    // BERGKAMP in a bubble character_1_0. Renumbering either enum would break the pictures.
    return "character_" + std::to_string(static_cast<int>(type)) + "_" +
           std::to_string(static_cast<int>(character));
}

std::string TutorialManager::GetCharacterName(CHARACTER character) {
    switch (character) {
        case CHARACTER::BERGKAMP:
            return DisplayText("[길드 마스터] 베르캄프");
        case CHARACTER::HARIN:
            return DisplayText("하린");
        case CHARACTER::MY_CHARACTER:
            return Data::GlobalData::Instance()->userName;
    }
    // Speakers come as plain numbers from the table, so one outside the enum can get here and has
    // an empty name.
    return "";
}
