#include "ui/popup/basic_ui.h"

#include "core/sound/sound_manager.h"
#include "engine/files/device.h"
#include "engine/sound/output.h"
#include "engine/toolkit/touch/input_field.h"
#include "engine/toolkit/widget/sprite.h"
#include "tests/ui/ui_screen.h"
#include "ui/notices/refuse.h"
#include "ui/popup/popup_base.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class BasicUITest : public UiTest {
protected:
    BasicUI& host = Make<BasicUI>("BasicUI");

    Object& Part(const std::string& path) { return *host.Owner().Find(path); }
    std::vector<std::string> Open() { return OpenPopups(host.Owner()); }
    void PressOk(const std::string& popup) { PressIn(host.Owner(), popup, "Ok"); }
    void PressCancel(const std::string& popup) { PressIn(host.Owner(), popup, "Cancel"); }
};

}  // namespace

TEST_F(BasicUITest, MessagesComeOneAfterTheOtherEachInItsLook) {
    host.Show("1", "", Note("1 ok"));
    host.ShowOkCancel("2", "", Note("2 ok"), Note("2 cancel"));
    host.ShowT2("3", "", Note("3 ok"));
    host.ShowOkCancel_T2("4", "", Note("4 ok"), Note("4 cancel"));
    EXPECT_THAT(Open(), IsEmpty()) << "nothing is shown at once";
    Settle();
    EXPECT_THAT(Open(), ElementsAre("PopupOk: 1"));
    PressOk("PopupOk");
    Frame();
    EXPECT_THAT(Open(), ElementsAre("PopupOkCancel: 2")) << "while the first one is still closing";
    Settle();
    PressCancel("PopupOkCancel");
    Settle();
    EXPECT_THAT(Open(), ElementsAre("PopupOk_T2: 3"));
    PressOk("PopupOk_T2");
    Settle();
    EXPECT_THAT(Open(), ElementsAre("PopupOkCancel_T2: 4"));
    PressOk("PopupOkCancel_T2");
    Settle();
    EXPECT_THAT(Open(), IsEmpty());
    EXPECT_FALSE(Part("PopupOk").ActiveSelf());
    EXPECT_THAT(Taken(), ElementsAre("1 ok", "2 cancel", "3 ok", "4 ok"));
}

// Polls that are refused for an hour would leave 48 of them.
TEST_F(BasicUITest, WhatStandsOrWaitsIsNotSaidAgainButEveryQuestionIsAsked) {
    for (int i = 0; i < 3; ++i) {
        for (const char* content : {"refused", "late"}) host.Show("error", content, {});
        host.Show("asked", "refused", Note("ok"));
        Settle();
    }
    std::vector<std::string> seen;
    for (; !Open().empty(); Settle()) {
        seen.push_back(Open()[0]);
        PressOk("PopupOk");
    }
    EXPECT_THAT(seen, ElementsAre("PopupOk: error", "PopupOk: error", "PopupOk: asked", "PopupOk: asked",
                                  "PopupOk: asked"));
    host.Show("error", "refused", {});
    Settle();
    EXPECT_THAT(Open(), ElementsAre("PopupOk: error")) << "it has been read, and happens again";
}

TEST_F(BasicUITest, AQuestionThatHasAnsweredItselfGoesWhereverItIs) {
    const auto ask = [&] {
        host.ShowOkCancel("again?", "", {&host, &BasicUI::PopupHide}, Note("cancel"));
        host.ShowOkCancel("another", "", Note("ok"), Note("cancel"));
    };
    host.Show("first", "", {});
    ask();
    Settle();
    host.TakeBack({&host, &BasicUI::PopupHide});
    EXPECT_THAT(Open(), ElementsAre("PopupOk: first"));
    PressOk("PopupOk");
    Settle();
    EXPECT_THAT(Open(), ElementsAre("PopupOkCancel: another"));
    PressOk("PopupOkCancel");
    ask();
    Settle();
    EXPECT_THAT(Open(), ElementsAre("PopupOkCancel: again?"));
    host.TakeBack({&host, &BasicUI::PopupHide});
    Settle();
    EXPECT_THAT(Open(), ElementsAre("PopupOkCancel: another"));
    EXPECT_THAT(Taken(), ElementsAre("ok"));
}

TEST_F(BasicUITest, AnAnswerMayAskForTheNextMessageInTheSamePopup) {
    host.Show("first", "", {&host, [&] { host.Show("second", "", Note("done")); }});
    Settle();
    PressOk("PopupOk");
    Settle();
    EXPECT_THAT(Open(), ElementsAre("PopupOk: second"));
    PressOk("PopupOk");
    Settle();
    EXPECT_THAT(Open(), IsEmpty());
    EXPECT_THAT(Taken(), ElementsAre("done"));
}

TEST_F(BasicUITest, AClosingPopupHearsNoFurtherPress) {
    host.ShowOkCancel("question", "", Note("ok"), Note("cancel"));
    host.Show("next", "", {});
    host.Show("after next", "", {});
    Settle();
    PressOk("PopupOkCancel");
    PressCancel("PopupOkCancel");
    PressOk("PopupOkCancel");
    Settle();
    EXPECT_THAT(Taken(), ElementsAre("ok"));
    EXPECT_THAT(Open(), ElementsAre("PopupOk: next"));
}

TEST_F(BasicUITest, AMessageOfAScreenThatIsGoneStillCloses) {
    Object& screen = Object::Make("Shop");
    auto& shop = screen.Add<Journal>();
    host.Show("sold out", "", {&shop, [] { journal.push_back("never"); }});
    Settle();
    screen.Destroy();
    Settle();
    PressOk("PopupOk");
    Settle();
    EXPECT_THAT(Open(), IsEmpty());
    EXPECT_THAT(Taken(), IsEmpty());
}

TEST_F(BasicUITest, PopupsMoveWhileTheGameStandsStill) {
    Time::SetScale(0);
    host.Show("paused", "", Note("ok"));
    Settle();
    PressOk("PopupOk");
    Settle();
    EXPECT_FALSE(Part("PopupOk").ActiveSelf());
    EXPECT_THAT(Taken(), ElementsAre("ok"));
    Time::SetScale(1);
}

TEST_F(BasicUITest, OverlaysComeWithTheirDelayAndLeaveTogether) {
    auto shown = [&] {
        return std::string(Part("LoadingFullScreen").ActiveSelf() ? "full " : "") +
               (Part("LoadingSmall").ActiveSelf() ? "small" : "");
    };
    host.ShowLoading(true, true);
    for (int i = 0; i < 3; ++i) Frame();
    host.HideLoading();
    Settle();
    EXPECT_EQ(shown(), "") << "hidden before its delay was over";

    host.ShowLoading(true, true);
    Settle(0.08);
    EXPECT_EQ(shown(), "");
    Settle(0.06);
    EXPECT_EQ(shown(), "full ");
    host.ShowLoading(false, false);
    Settle(0.06);
    EXPECT_EQ(shown(), "full small") << "one does not touch the other";
    host.HideLoading();
    Frame();
    EXPECT_EQ(shown(), "");

    host.ShowLoading(true, false);
    host.ShowLoading(false, false);
    Settle(0.06);
    EXPECT_EQ(shown(), "small") << "the later request replaces the earlier one";
    host.HideLoading();
    host.ShowLoading(true, false);
    Settle(0.06);
    EXPECT_EQ(shown(), "") << "one hiding in the same frame ends it";
}

TEST_F(BasicUITest, AWaitTakesTouchesAtOnceAndMessagesAboveItStayWithinReach) {
    Show(R"(<TouchArea name="button" width="100" height="100" click="OnClick"/>)");
    host.ShowLoading(true, true);
    Settle(0.08);
    Tap({0, 0});
    Settle(1);
    Tap({0, 0});
    EXPECT_THAT(Taken(), IsEmpty());
    host.Show("a message", "", Note("ok"));
    Settle();
    PressOk("PopupOk");
    Settle();
    host.HideLoading();
    Settle();
    Tap({0, 0});
    EXPECT_THAT(Taken(), ElementsAre("ok", "button click"));
}

TEST_F(BasicUITest, BetweenTwoScenesItIsDarkAndNoTouchCounts) {
    Show(R"(<TouchArea name="button" width="100" height="100" click="OnClick"/>)");
    const Object& dark = Part("Curtain").GetBelow<Sprite>(true)->Owner();
    Notices::curtain->BlockTouches();
    Settle();
    Tap({0, 0});
    EXPECT_FALSE(dark.IsShown()) << "the old scene is still to be seen while the next one loads";
    Notices::curtain->Close();
    Settle(SceneCurtain::SECONDS);
    EXPECT_EQ(AlphaAt(dark), 1);
    const Object& steps = *Part("Curtain").Find("LoadingSteps");
    EXPECT_FALSE(steps.IsShown()) << "most changes are quick";
    Settle(0.8);
    EXPECT_TRUE(steps.IsShown());
    Notices::curtain->Open();
    Settle();
    EXPECT_FALSE(dark.IsShown());
    EXPECT_FALSE(steps.IsShown());
    EXPECT_THAT(Taken(), IsEmpty());
    Tap({0, 0});
    EXPECT_THAT(Taken(), ElementsAre("button click"));
}

TEST_F(BasicUITest, TheInterfaceSoundsByItself) {
    static std::vector<Cue> heard;
    heard.clear();
    const auto player = std::exchange(cuePlayer, +[](Cue cue) { heard.push_back(cue); });
    host.Show("a message", "", {});
    Settle();
    PressOk("PopupOk");
    Refuse("no");
    EXPECT_THAT(heard, ElementsAre(Cue::Open, Cue::Close, Cue::Click, Cue::Refusal));
    cuePlayer = player;
}

TEST_F(BasicUITest, JinglesAndGiftsAreHeardToTheirEnd) {
    SoundOutput::UseMemory();
    SoundManager& sounds = *SoundManager::Instance();
    sounds.Init();
    std::vector<std::string> begun, cut;
    Voice::listener = {.begun = [&](const SoundClip& clip) { begun.push_back(clip.Name()); },
                       .cut = [&](const SoundClip& clip, float) { cut.push_back(clip.Name()); }};
    const auto play = [&](std::initializer_list<Cue> cues, float seconds) {
        for (const Cue cue : cues) PlayCue(cue);
        SoundOutput::Advance(seconds);
        Frame();
    };
    sounds.PlaySYS(LoadedBundles::FindSound("sd_BattleWin"));
    play({Cue::Open, Cue::LevelUp, Cue::Reward}, 0.01f);
    EXPECT_THAT(begun, ElementsAre("sd_BattleWin")) << "it stands alone";
    for (int i = 0; i < 20; ++i) play({Cue::Coins, Cue::Close}, 0.1f);
    EXPECT_THAT(begun, testing::Contains("se_coin"));
    SoundOutput::Advance(20);
    play({Cue::Reward}, 0.5f);
    for (int i = 0; i < 10; ++i) play({Cue::Open, Cue::Coins}, 0.1f);
    EXPECT_THAT(begun, testing::IsSupersetOf({"se_reward", "se_popup"}));
    EXPECT_THAT(cut, testing::Not(testing::Contains(testing::AnyOf("sd_BattleWin", "se_reward"))));
    Voice::listener = {};
}

TEST_F(BasicUITest, EveryReleaseOfBackAsksOnceMoreAndOkEndsTheGameOnPhonesOnly) {
    for (int i = 0; i < 2; ++i) Send(InputEvent::Kind::Back, {});
    Settle();
    PressCancel("PopupOkCancel");
    Settle();
    EXPECT_THAT(Open(), testing::SizeIs(1)) << "the second question";
    SetPlatform(Platform::Windows);
    PressOk("PopupOkCancel");
    Settle();
    EXPECT_FALSE(world.IsQuitting());
    SetPlatform(Platform::Android);
    EXPECT_THAT(Open(), IsEmpty());

    Send(InputEvent::Kind::Back, {});
    Settle();
    PressOk("PopupOkCancel");
    EXPECT_TRUE(world.IsQuitting());
    Frame();
    SoundManager::appIsClosing = false;  // for the next test
}

TEST_F(BasicUITest, BackWhileWritingOnlyPutsTheKeyboardAway) {
    Show("<InputField name=\"field\" width=\"100\" height=\"40\"/>");
    Get<InputField>("field").StartWriting();
    Send(InputEvent::Kind::Back, {});
    Settle();
    EXPECT_FALSE(Get<InputField>("field").IsWriting());
    EXPECT_THAT(Open(), IsEmpty());
}

TEST_F(BasicUITest, ANewHostTakesThePlaceOfTheOldOne) {
    host.Show("old", "", {});
    BasicUI& next = Make<BasicUI>("BasicUI");
    Frame();
    EXPECT_EQ(BasicUI::current.get(), &next);
    EXPECT_EQ(Notices::messages, &next);
    EXPECT_EQ(world.FindAll<BasicUI>(true).size(), 1u);
    Notices::Show("new", "");
    Settle();
    EXPECT_TRUE(next.Owner().Find("PopupOk")->ActiveSelf());
    Notices::Reset();
    Settle();
    EXPECT_FALSE(next.Owner().Find("PopupOk")->ActiveSelf()) << "a restart leaves no old message";
}
