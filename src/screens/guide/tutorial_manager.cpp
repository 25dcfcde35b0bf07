#include "screens/guide/tutorial_manager.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <string_view>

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
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/sprite.h"
#include "engine/tween/tween.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "screens/battlescene/hud/battle_panel.h"
#include "screens/guide/moments.h"
#include "screens/guide/tutorial_block_area.h"
#include "ui/notices/free_room.h"
#include "ui/notices/line_text.h"
#include "ui/notices/unasked.h"
#include "ui/pieces/window/shown.h"
#include "ui/tutorial_object.h"

COMPONENT(TutorialManager)

using Data::UserData;

namespace {

constexpr int LAST_PICTURE = 6003;  // a touch ends it: the next row waits for the quest's reward
constexpr std::string_view MONEY = "TopMoney";
constexpr float PATIENCE = 1;  // seconds until a step that leads nowhere can be passed
constexpr float LOOKS_AGAIN = 0.2f;
constexpr float SETTLES = 0.35f;  // seconds until a window that has just opened stands still

bool IsOn(const Ref<Object>& object) {
    return object && object->ActiveSelf();
}

// No touch leads to a step that has to be earned, or to none.
bool IsLed(int step) {
    const auto row =
        FindRow(DataManager::Instance()._TutorialTable, &JsonData::TutorialTable::tutorialdesc, step);
    return row && row->m_nsavepoint <= 0;
}

// On narrow screens a building may stand half beyond the edge: the town moves.
void PushIntoSight(const TutorialObject& target, const Rect& place, const Rect& screen) {
    const auto* drag = target.Owner().GetAbove<DragScroll>();
    ScrollView* view = drag ? drag->GetScrollView() : nullptr;
    const float way = std::max(screen.min.x - place.min.x, 0.0f) + std::min(screen.max.x - place.max.x, 0.0f);
    if (view && view->CanMoveHorizontally() && std::abs(way) > 1)
        view->SpringTo(view->ScrollPosition() + Vec3(way, 0, 0));
}

const AtRestart forgetGuide([] { TutorialManager::Dispose(); });

// The screens know the tour by its hooks alone.
const bool isAtHand = [] {
    ScreenHooks::CloseTutorialObj = [] {
        if (TutorialManager::current) TutorialManager::current->CloseTutorialObj();
    };
    ScreenHooks::ReachMoment = [](TourMoment moment) {
        const UserData& user = UserData::Instance();
        const int next = user.isTutorial ? NextTourStep(moment, user.tutorialStep) : 0;
        if (TutorialManager* overlay = next ? TutorialManager::Instance() : nullptr)
            overlay->StartTurorial(next);
    };
    ScreenHooks::IsTouchAwaited = [] {
        return TutorialManager::current && TutorialManager::current->IsTouchAwaited();
    };
    ScreenHooks::IsGuided = [] { return TutorialManager::current && TutorialManager::current->IsOnShow(); };
    ScreenHooks::ShowDialog = [](const std::string& text, PopupCallback closed, bool comesForward) {
        TutorialManager* overlay = TutorialManager::Instance();
        if (!overlay) return closed();
        overlay->ShowDialog(static_cast<int>(TutorialManager::CHARACTER::BERGKAMP), text, std::move(closed),
                            false);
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
    widestLine_ = _BubbleTalkText->GivenWidth();
    longLine_ = _DialogTalkText->GivenWidth();
    highDialog_ = _DialogObj->Get<Widget>()->Height();
    bottom_ = _DialogObj->Position().y;
    CloseTutorialObj();
}

void TutorialManager::StartTurorial(int key) {
    UserData& user = UserData::Instance();
    if (!user.isTutorial) return;
    const auto row =
        FindRow(DataManager::Instance()._TutorialTable, &JsonData::TutorialTable::tutorialdesc, key);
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
            ShowBubble(row->m_ncharacter, text, place.size() < 2 ? Vec2(0) : Vec2(place[0], place[1]));
    }
    mask_ = row->m_nblocktype;
    _BlockTutorialStep = row->m_nblockstep > 0;
    PointAt(row->m_strobject == "0" ? "" : row->m_strobject);
    if (row->m_nsavepoint > 0) {
        Log::Info("SAVE TUTORIAL STEP!! :", row->m_nsavepoint);
        HttpManager::SendPost(P_USER_SET_TUTORIAL{.tuto = row->m_nsavepoint}, LoadingOption::Full);
        // The server may lead further on.
        HttpManager::SendPost(P_USER_GET_USER_INFO(), LoadingOption::Full);
    }
    _TutorialKey = user.tutorialStep = key;
    _SkipTutorial->SetActive(false);
}

void TutorialManager::ShowDialog(int character, const std::string& text, PopupCallback callback,
                                 bool tutoDialog) {
    CloseTutorialObj();
    if (!tutoDialog) _SkipTutorial->SetActive(false);
    _TutorialObj->SetActive(true);
    curCharacter = static_cast<CHARACTER>(character);
    _DialogCharacterSprite->SetSpriteName(GetCharacterImageName(TEXT_TYPE::DIALOG, curCharacter));
    _DialogCharacterSprite->Owner().SetActive(true);
    _DialogWords->SetPosition(Vec3(0));
    _DialogTalkText->SetWidth(longLine_);
    _DialogObj->Get<Widget>()->SetHeight(highDialog_);
    _DialogObj->SetPosition({0, bottom_, 0});
    _DialogCharacterName->SetText(GetCharacterName(curCharacter));
    _DialogObj->SetActive(true);
    _DialogText = SplitText(text);
    _TextIndex = 0;
    popupCallBack = std::move(callback);
    _TutoDialog = tutoDialog;
    mask_ = 0;
    _BlockTutorialStep = false;
    PointAt("");
    ShowPage();
    Unasked::HoldTouches();
}

void TutorialManager::ComeForward() {
    constexpr float ASIDE = 156, LOW = 150;
    _Stage->SetActive(true);
    _DialogCharacterSprite->Owner().SetActive(false);
    _DialogWords->SetPosition({-ASIDE, LOW - highDialog_, 0});
    _DialogTalkText->SetWidth(longLine_ + ASIDE);
    _DialogObj->Get<Widget>()->SetHeight(LOW);
}

void TutorialManager::StandHigh() {
    const float bar = BattlePanel::upper.summoner.lower;  // with health and mana
    _DialogObj->SetPosition({0, Screen::LAYOUT_HEIGHT - bar - highDialog_, 0});
}

void TutorialManager::ShowPage() {
    if (_TextIndex < _DialogText.size()) _DialogTalkText->SetText(_DialogText[_TextIndex]);
    ++_TextIndex;
}

void TutorialManager::ShowBubble(int character, const std::string& text, Vec2 position) {
    CloseTutorialObj();
    _TutorialObj->SetActive(true);
    _BubbleCharacterSprite->SetSpriteName(
        GetCharacterImageName(TEXT_TYPE::BUBBLE, static_cast<CHARACTER>(character)));
    bubblePlace_ = position;
    bearable_ = -1;
    _BubbleObj->SetActive(true);
    _BubbleTalkText->SetText(text);
    bar_ = PlaceInBar();
    FitWords();
    Unasked::HoldTouches();
}

Rect TutorialManager::BubbleShape() const {
    const Rect own = WidgetBounds(*_BubbleObj);
    const float scale = _BubbleObj->Scale().x;
    return {own.min * scale, own.max * scale};
}

void TutorialManager::FitWords() {
    constexpr float HALF = 0.56f, MORE = 0.05f, WIDER = 1.45f, SPEAKER = 90, TITLE = 430;
    constexpr float WIDTH = 1280, SMALLEST = 0.78f;                                  // its words stay legible
    const float scale = std::clamp(Screen::LayoutSize().x / WIDTH, SMALLEST, 1.0f);  // as windows are
    _BubbleObj->SetScale(Vec3(scale));
    const float whole = _BubbleTalkText->WholeWidth() + 1, half = whole * HALF;
    if (!bar_.IsEmpty()) {  // in one line, if it has room there
        const float room = bar_.max.x + Screen::LayoutSize().x / 2 - TITLE * scale;
        const float least = bar_.Size().x / scale - SPEAKER, most = room / scale - SPEAKER;
        return _BubbleTalkText->SetWidth(std::max(least, whole <= most ? whole : half));
    }
    // Two longer lines rather than many short ones.
    const float most = WIDER * widestLine_, twoLines = 2.5f * _BubbleTalkText->Measure("0").y;
    for (float width = std::max(half, widestLine_);; width += whole * MORE) {
        _BubbleTalkText->SetWidth(std::min(width, most));
        if (width >= most || _BubbleTalkText->Height() < twoLines) break;
    }
    Tighten(*_BubbleTalkText);
}

void TutorialManager::ShowFullScreenImage(const std::string& imageName) {
    CloseTutorialObj();
    _TutorialObj->SetActive(true);
    _FullImageObj->SetActive(true);
    _FullImageTexture->SetTexture(AssetBundleManager::Instance()->GetAsset<Texture>(imageName));
    Unasked::HoldTouches();
}

void TutorialManager::SetBlockArea(int type, Vec2 leftTop, Vec2 rightBottom, bool blockTutorialStep) {
    _BlockTutorialStep = blockTutorialStep;
    _BlockArea->Owner().SetActive(true);
    _BlockArea->SetBlockArea(static_cast<TutorialBlockArea::BLOCK_TYPE>(type), leftTop, rightBottom,
                             blockTutorialStep);
}

void TutorialManager::HideBlockArea() {
    _BlockArea->Owner().SetActive(false);
}

void TutorialManager::CloseTutorialObj() {
    if (IsOnShow()) Touch::PauseAfterClick();  // what it has covered lies under the finger now
    for (const Ref<Object>& part : {_BubbleObj, _DialogObj, _Stage, _FullImageObj, _TutorialObj})
        SetShown(part, false);
}

void TutorialManager::PointAt(const std::string& target) {
    target_ = target;
    scene_ = World::Current().ActiveScene();
    seen_ = Rect();
    unsettled_ = SETTLES;
    isUsed_ = false;
    inVain_ = 0;
    FollowTarget();
}

void TutorialManager::FollowTarget() {
    const TutorialObject* target = target_.empty() ? nullptr : TutorialObject::Find(target_);
    const Rect screen = Rect::Around(Vec2(0), Screen::LayoutSize());
    const Rect whole = target ? target->GetRect(Owner()) : Rect();
    if (target) PushIntoSight(*target, whole, screen);
    const Rect found = whole.Within(screen);
    const Rect before =
        std::exchange(hole_, found.IsEmpty() ? Rect() : Rect{glm::round(found.min), glm::round(found.max)});
    SetBlockArea(mask_, {hole_.min.x, hole_.max.y}, {hole_.max.x, hole_.min.y}, _BlockTutorialStep);
    if (hole_.IsEmpty() != before.IsEmpty()) bearable_ = -1;
    const bool wasMoving = unsettled_ > 0;
    unsettled_ = hole_ != before ? SETTLES : unsettled_ - Time::UnscaledDelta();
    if (wasMoving && unsettled_ <= 0) bearable_ = -1;  // now it is known what there is to hide
    if (wasMoving || unsettled_ > 0) return FindRoom(false);
    if (unsettled_ > -LOOKS_AGAIN) return;
    unsettled_ = 0;
    FindRoom(true);
}

void TutorialManager::FindRoom(bool isRead) {
    constexpr float NEVER = 100, CLOSE = 5, SELDOM = 3, HARDLY = 1, GAP = 12, WORSE = 4000;
    const bool hasHole = !hole_.IsEmpty();
    _Hand->SetActive(hasHole && _BlockTutorialStep);
    if (!IsOn(_BubbleObj) && !_Hand->ActiveSelf()) return;
    FreeRoom room(Owner(), !isRead);
    room.KeepFree(hole_, SELDOM);
    // What a button changes can bear a mark, too: one looks at it while pressing.
    if (const TutorialObject* value = TutorialObject::Find(target_ + "Value"))
        room.KeepFree(value->GetRect(Owner()), NEVER);
    if (IsOn(_BubbleObj)) StandInBar();
    if (!bar_.IsEmpty()) {
        const Rect bubble = BubbleShape();
        const Vec2 place(_BubbleObj->Position());
        room.KeepFree({bubble.min + place, bubble.max + place}, NEVER);
    }
    if (!isRead) hand_ = _Hand->ActiveSelf() ? ShowHand(room) : Rect();
    room.KeepFree(hand_, NEVER);
    if (!IsOn(_BubbleObj) || !bar_.IsEmpty()) return;
    if (hasHole) {
        room.KeepFree(hole_, NEVER);
        room.KeepFree({hole_.min - GAP, hole_.max + GAP}, CLOSE);
        if (const TutorialObject* target = TutorialObject::Find(target_))
            room.KeepFree(target->GetSurroundings(Owner()), HARDLY);
    }
    const Rect bubble = BubbleShape();
    const bool isPlaced = !hasHole || bubblePlace_ != Vec2(0);
    // Above a window's popup it keeps to the corner, where only the window's title is.
    const Vec2 corner = Screen::LayoutSize() * Vec2(-0.5f, 0.5f);
    const Rect thing = bubblePlace_ == Vec2(0) && TutorialObject::Find(MONEY) ? Rect{corner, corner}
                       : isPlaced ? Rect::Around(bubblePlace_ + bubble.Centre(), Vec2(0))
                                  : hole_;
    // Who reads is not to run after the words: it stays until its place has become bad.
    if (room.Cost(bubble, thing, Vec2(_BubbleObj->Position())) <= bearable_) return;
    const Vec2 place = room.PlaceFor(bubble, thing);
    _BubbleObj->SetPosition({place, 0});
    bearable_ = room.Cost(bubble, thing, place) + WORSE;
}

Rect TutorialManager::PlaceInBar() const {
    const TutorialObject* money = bubblePlace_ == Vec2(0) ? TutorialObject::Find(MONEY) : nullptr;
    return money && !Cover::LiesAbove(money->Owner()) ? money->GetRect(Owner()) : Rect();
}

void TutorialManager::StandInBar() {
    constexpr float MARGIN = 8, TOP = Screen::LAYOUT_HEIGHT / 2 - 4;
    const Rect bar = PlaceInBar();
    if (bar != bar_) {
        bar_ = bar;
        FitWords();
        bearable_ = -1;
    }
    if (bar.IsEmpty()) return;
    const Rect bubble = BubbleShape();
    const float y = std::min(bar.Centre().y - bubble.Centre().y, TOP - bubble.max.y);
    _BubbleObj->SetPosition({bar.max.x + MARGIN - bubble.max.x, y, 0});
}

// Its tip lies on the edge of what it points at, all else beside it; on a corner where there are words on all
// sides. Of several buttons one can bear a mark of its own.
Rect TutorialManager::ShowHand(const FreeRoom& room) {
    constexpr float LENGTH = 95, HALF = 34, TOUCHES = 16, ASIDE = 10, CORNER = 9000;
    constexpr struct {
        Vec2 way;  // from the thing to the hand
        float turn, cost;
    } SIDES[] = {{{0, -1}, 0, 0},         {{0, 1}, 180, 500},     {{1, 0}, 90, 1000},
                 {{-1, 0}, -90, 1500},    {{1, 1}, 135, CORNER},  {{1, -1}, 45, CORNER},
                 {{-1, 1}, -135, CORNER}, {{-1, -1}, -45, CORNER}};
    const TutorialObject* button = TutorialObject::Find(target_ + "Button");
    const Rect thing = button ? button->GetRect(Owner()) : hole_;
    const Rect screen = Rect::Around(Vec2(0), Screen::LayoutSize());
    Rect taken;
    float lowest = std::numeric_limits<float>::max();
    for (const auto& [way, turn, cost] : SIDES)
        for (const float aside : {0.0f, -0.25f, 0.25f, -0.5f, 0.5f}) {
            const bool isCorner = way.x * way.y != 0;
            if (isCorner && aside != 0) continue;
            const Vec2 across = isCorner ? Vec2(0) : glm::abs(Vec2(way.y, way.x));
            const Vec2 edge = thing.Centre() + thing.Size() * (way / 2.0f + across * aside);
            const Vec2 tip = edge - way * (isCorner ? TOUCHES / 2 : TOUCHES), end = tip + way * LENGTH;
            const Rect hand{glm::min(edge, end) - across * HALF, glm::max(edge, end) + across * HALF};
            const float all =
                cost + std::abs(aside) * ASIDE * glm::dot(thing.Size(), across) + room.Hidden(hand);
            if (all >= lowest || hand.Within(screen) != hand) continue;
            lowest = all;
            taken = hand;
            _Hand->SetPosition({tip, 0});
            _Hand->SetRotation(Turned(glm::radians(turn)));
        }
    return taken;
}

void TutorialManager::Frame() {
    if (!IsOnShow()) return;
    if (World::Current().ActiveScene() != scene_) return CloseTutorialObj();
    const Touch& touch = Touch::Current();
    const bool isTouched = touch.isDown || Touch::WasClicked();
    if (isTouched && !seen_.IsEmpty() && seen_.Contains(PointOn(Owner(), touch.place))) isUsed_ = true;
    // What was touched goes its own way, and no hand stays above what comes of it.
    if (isUsed_ && !touch.isDown && _BlockTutorialStep && !IsLed(_TutorialKey + 1)) return CloseTutorialObj();
    const bool isWaiting = IsCovered();
    Owner().Get<Panel>()->SetAlpha(isWaiting ? 0 : 1);  // nor does it take touches
    if (isWaiting) return;
    FollowTarget();
    seen_ = hole_;
    inVain_ = hole_.IsEmpty() || isUsed_ ? inVain_ + Time::UnscaledDelta() : 0;
    for (const Ref<Object>& next : _Next) SetShown(next, CanGoOn());
}

bool TutorialManager::IsCovered() const {
    const TutorialObject* target = target_.empty() ? nullptr : TutorialObject::Find(target_);
    return target && Cover::LiesAbove(target->Owner());
}

bool TutorialManager::CanGoOn() const {
    return !_BlockTutorialStep || inVain_ >= PATIENCE;
}

bool TutorialManager::IsOnShow() const {
    return IsOn(_TutorialObj);
}

bool TutorialManager::IsTouchAwaited() const {
    return IsOnShow() && _BlockTutorialStep && !hole_.IsEmpty() && !IsCovered();
}

void TutorialManager::TutorialStep() {
    PlayCue(Cue::Click);
    const bool isDialog = IsOn(_DialogObj);
    if (isDialog && _TextIndex < _DialogText.size()) return ShowPage();
    if (!CanGoOn()) return WaveHand();
    // Two steps end with their touch, whatever row follows: the picture, and the kitchen's last.
    const int last = !isDialog && IsOn(_FullImageObj) ? LAST_PICTURE : GuideStep::FIRST_PATH;
    const int finished = _TutorialKey;
    if (isDialog) {
        // What follows from a talk may be the next step of the tour, which is not finished by this touch.
        const bool isOfTour = _TutoDialog;
        CloseTutorialObj();
        HideBlockArea();
        _DialogText.clear();
        _TextIndex = 0;
        std::exchange(popupCallBack, {})();
        if (!isOfTour) return;
    }
    finished == last ? CloseTutorialObj() : StartTurorial(finished + 1);
}

void TutorialManager::WaveHand() {
    constexpr float LARGE = 1.5f, SECONDS = 0.15f;
    StopTweens(*_Hand);
    _Hand->SetScale(Vec3(1));
    Tween(*_Hand)
        .ScaleTo(LARGE, SECONDS)
        .Ease(Ease::OutQuad)
        .ScaleTo(1, 2 * SECONDS)
        .Ease(Ease::InQuad)
        .Unscaled();
}

void TutorialManager::SkipTutorial() {
    CloseTutorialObj();
    Log::Info("SkipTutorial()");
    UserData& user = UserData::Instance();
    user.tutorialStep = GuideStep::LAST;
    HttpManager::SendPost(P_USER_SET_TUTORIAL{.tuto = GuideStep::LAST}, LoadingOption::Full);
    user.isTutorial = false;
}

std::vector<std::string> TutorialManager::SplitText(const std::string& text) {
    constexpr int LINES = 3;
    std::string rest = text + "\n";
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
    return "";
}
