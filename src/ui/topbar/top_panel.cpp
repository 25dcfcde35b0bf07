/*
 * Keeps the stack of steps and the waiting wishes in static members, so that windows can add,
 * replace or leave steps while no bar exists. The next Frame of a bar turns them into a title, a
 * look and the state of the Back button, and resets each flag as it reads it. The way back goes
 * through Leave, which may ask the player first, and then GoBack, which takes the step off the
 * stack.
 */
#include "ui/topbar/top_panel.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "core/notices.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/sound/cues.h"
#include "net/commands/item.h"
#include "net/http_manager.h"
#include "net/packets/player.h"
#include "ui/screen_hooks.h"
#include "ui/topbar/top_right.h"
#include "ui/topbar/top_view.h"

using Data::GlobalData;
using TopUI::TopPanel;

COMPONENT(TopPanel)

void TopPanel::AddNowStep(BackStepData backStepData) {
    backList_.AddNowStep(std::move(backStepData));
    updateName_ = true;
    ScreenHooks::CloseTutorialObj();
}

void TopPanel::ReestStep(BackStepData backStepData) {
    // Has to be read before the step is moved away on the next line. For a step that is no field
    // this also drops an update that was still waiting.
    updateName_ = backStepData.isField;
    backList_.ReestStep(std::move(backStepData));
}

void TopPanel::LeaveWindows() {
    backList_.BackToRoot();
    updateName_ = true;
}

void TopPanel::enableBackBtnNow(bool enable) {
    backBtnEnableState_ = enable ? EnableState::Enable : EnableState::Disable;
}

template <class Do>
void TopPanel::ForEachView(Do what) {
    for (const Ref<TopUIView>& view : _TopUI) what(*view);
}

void TopPanel::Shown() {
    // Counts in real time, so slowed or halted game time does not hold hunger up. The first step
    // comes after a whole interval.
    CallEvery<&TopPanel::SubFoodfulValue>(HUNGER_SECONDS, HUNGER_SECONDS, TimeKind::Unscaled);
    ShowChatPreview(true);
    HttpManager::SendPost(P_ITEM_CALCUL_FOODFULL(), LoadingOption::None);  // nobody waits for it
}

void TopPanel::Hidden() {
    // Hunger is not counted here while the bar is hidden; Shown asks the server for it again.
    CancelCall<&TopPanel::SubFoodfulValue>();
}

void TopPanel::Frame() {
    if (std::exchange(updateName_, false)) UpdateName();
    // The views are moved only when the menu gains its first entry or loses its last.
    if (const bool hasMenu = _TopRight->HasMenu(); hasMenu != hasMenu_) {
        hasMenu_ = hasMenu;
        ForEachView([hasMenu](TopUIView& view) { view.LeaveRoom(hasMenu); });
    }
    if (RefreshPlayerInfo.Take()) ForEachView([](TopUIView& view) { view.RefreshView(); });
    // Comes after UpdateName, which sets the button by the present step, so that an explicit wish
    // in the same frame wins.
    const EnableState state = std::exchange(backBtnEnableState_, EnableState::None);
    if (state != EnableState::None) EnableBackButton(state == EnableState::Enable);
}

void TopPanel::Leave(PopupCallback leave) {
    const BackStepData* top = GetTopBackStepData();
    const std::string question = top && top->window ? top->window->ExitQuestion() : "";
    // With nothing to ask, or nowhere to ask it, the player leaves at once. Past this line top and
    // its window are not null, since only a window gives a question.
    if (question.empty() || !Notices::lines) return leave();
    AskAbout(top->window->AtStake(), top->name, question, std::move(leave));
}

void WindowInterface::ComeIn(const PopupCallback& enter) {
    const TopUI::BackStepData* top = TopPanel::GetTopBackStepData();
    // A window that is on top already is entered without a question, as nothing is left behind.
    top && top->window == this ? enter() : TopPanel::Leave(enter);
}

void TopPanel::GoBack() {
    // Without a step back there is neither a sound nor a new title.
    if (!backList_.Back()) return;
    PlayCue(Cue::Close);
    updateName_ = true;
    // The button goes at once; the title and the look follow in the next frame.
    if (GetTopBackStepData()->isRoot) EnableBackButton(false);
}

void TopPanel::UpdateName() {
    const BackStepData* top = GetTopBackStepData();
    if (!top) return;
    ForEachView([top](TopUIView& view) {
        view.SetBackStepName(top->name);
        view.ShowBtnBack(!top->isRoot);
        view.ShowPageTuto(false);
        view.ShowMoney(top->money);
    });
    // More than one step means a window, whatever lies on top. Only a lone root chooses between
    // the map and the lobby.
    ShowTopUI(backList_.Size() > 1 ? Normal : top->isField ? Map : Lobby);
}

void TopPanel::ShowTopUI(int type) {
    // A look that is asked for directly cancels a waiting update, which would replace it in the
    // next frame.
    updateName_ = false;
    ForEachView([](TopUIView& view) { view.Owner().SetActive(false); });
    // Any value outside the looks, such as Max, leaves them all hidden.
    if (type >= 0 && type < Max && _TopUI[static_cast<size_t>(type)])
        _TopUI[static_cast<size_t>(type)]->Owner().SetActive(true);
    _TopRight->Owner().SetActive(type == Lobby || type == Normal);
    ShowChatPreview(type == Lobby);
}

void TopPanel::ShowChatPreview(bool isPossible) {
    _TopRight->ShowChatLineText(isPossible && GlobalData::Instance()->appData.isShowChatPreview);
}

void TopPanel::EnableBackButton(bool flag) {
    ForEachView([flag](TopUIView& view) { view.ShowBtnBack(flag); });
}

void TopPanel::OpenPageTutorial() {
    if (GetTopBackStepData()) _PageTutorial->Open(GetTopBackStepData()->name);
}

void TopPanel::SubFoodfulValue() {
    if (const auto& summoner = Data::UserData::Instance().summonerData)
        summoner->foodFull = std::max(summoner->foodFull - HUNGER_STEP, 0);
    // Frame takes this up and has each view write its values again.
    RefreshPlayerInfo.Raise();
}
