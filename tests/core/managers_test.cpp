// The managers that live longer than a scene.
#include <gmock/gmock.h>

#include <thread>

#include "battle/look/unit_model.h"
#include "core/files/file_save_load.h"
#include "core/global/global_data.h"
#include "core/log/dbg.h"
#include "core/log/log_window.h"
#include "core/sleep/sleep_mode.h"
#include "core/sound/sound_manager.h"
#include "core/start/start_file.h"
#include "engine/draw/input.h"
#include "engine/draw/quality.h"
#include "engine/files/files.h"
#include "engine/files/saved_files.h"
#include "engine/layout/template.h"
#include "engine/scene/layers.h"
#include "engine/scene/stepped_world.h"
#include "engine/sound/output.h"
#include "engine/stage/camera/camera.h"
#include "engine/toolkit/tween/tweens.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"
#include "tests/support/test_folder.h"
#include "tools/pack/sound/player.h"

using Data::GlobalData;
using testing::ElementsAre;

// Gives each test a world that moves only when stepped and a data folder of its own. Sound goes to
// memory, opened once for the whole suite, where tests can read the samples.
class ManagersTest : public testing::Test, public SteppedWorld {
protected:
    static void SetUpTestSuite() { SoundOutput::UseMemory(); }
    // Members are built before this body runs, so the folder exists by the time the managers are
    // pointed at it.
    ManagersTest() { SetDataFolder(folder.path); }

    void Frame(double seconds = 0.02) { Step(seconds); }

    const TestFolder folder;
};

TEST_F(ManagersTest, ADisposedSingletonIsFreshAtOnce) {
    GlobalData* old = GlobalData::Instance();
    old->gold = 7;
    GlobalData::Dispose();
    EXPECT_EQ(GlobalData::Instance()->gold, 0);
    // The old object is still there until the next frame, so the new one cannot have its address;
    // after the frame only one is left.
    EXPECT_NE(GlobalData::Instance(), old);
    Frame();
    EXPECT_EQ(world.FindAll<GlobalData>(true).size(), 1u);
    GlobalData* present = GlobalData::Instance();
    world.Quit();
    Frame();
    EXPECT_EQ(GlobalData::Instance(), nullptr);
    EXPECT_EQ(GlobalData::Current(), present) << "it still lives";
    // The flag is static and would keep later tests from getting an instance.
    GlobalData::appIsClosing = false;
}

TEST_F(ManagersTest, SettingsAreSavedOnceAFrameForEachPlayerAndServer) {
    GlobalData& data = *GlobalData::Instance();
    data.Init();
    data.appData.uuid = "U";
    data.currentServerName = GlobalData::GLOBAL_SERVER_NAME;
    // Three changes only mark the settings as unsaved; the frame writes them together and clears
    // the mark.
    data.ChangeEffect(false);
    data.Change(&Data::AppData::isCaptureWolf, true);
    data.Change(&Data::AppData::isFocusTold, true);
    EXPECT_FALSE(std::filesystem::exists(folder.path / "game_en_U_AppData.bin"));
    Frame();
    SavedFiles::Finish();
    EXPECT_TRUE(std::filesystem::exists(folder.path / "game_en_U_AppData.bin"));
    EXPECT_FALSE(data.isSaveAppData);
    // Init learns from this record whose settings to load and for which server, so it has to be
    // saved before the instance is replaced.
    data.SaveUUID();

    GlobalData::Dispose();
    GlobalData& next = *GlobalData::Instance();
    next.Init();
    EXPECT_FALSE(next.appData.isEffectShow);
    EXPECT_TRUE(next.appData.isCaptureWolf && next.appData.isFocusTold);

    // The same player on the other server has no settings yet: preferences stay, marks begin afresh.
    next.currentServerName = GlobalData::KOREA_SERVER_NAME;
    next.SaveUUID();
    // The same object is set up again with the file for the other server absent: the effect switch
    // is carried over, while the two marks of what was done or told go back to false.
    next.Init();
    EXPECT_FALSE(next.appData.isEffectShow);
    EXPECT_FALSE(next.appData.isCaptureWolf || next.appData.isFocusTold);
    next.SaveAppData();
    SavedFiles::Finish();
    EXPECT_TRUE(std::filesystem::exists(folder.path / "U_AppData.bin"));
}

TEST_F(ManagersTest, SettingsThatAreNoLongerKnownTroubleNobody) {
    GlobalData& data = *GlobalData::Instance();
    data.appData.uuid = "U";
    data.SaveUUID();
    // One entry is no longer known, and its value is itself quoted text with braces and colons.
    // Neither may spoil the entries after it, so isBallsTold must still arrive.
    FileSaveLoad::SaveText(R"({"uuid":"U","waitingCatch":"{\"young\":200133}","isBallsTold":true})",
                           Data::PlayerFileName(data.currentServerName, "U", "AppData"), true);
    data.Init();
    EXPECT_TRUE(data.appData.isBallsTold);
}

TEST_F(ManagersTest, WindowsCoverTheModelsOfTheInterface) {
    auto stand = [](const char* name, int layer) -> Object& {
        Object& body = Object::Make(name);
        UnitModel::Of(body);
        body.SetLayer(layer);
        return body;
    };
    const Object& onStage = stand("Fox", Layers::DEFAULT);
    const Object& inWindow = stand("Owl", Layers::Number("UI"));
    Object& hidden = stand("Turtle", Layers::Number("UI"));
    hidden.SetActive(false);
    GlobalData& data = *GlobalData::Instance();
    data.HideUiModels();
    // The second call finds the Owl already hidden. It must not forget that the first call hid it,
    // or ShowUiModels would leave it dark.
    data.HideUiModels();
    EXPECT_FALSE(inWindow.ActiveSelf());
    EXPECT_TRUE(onStage.ActiveSelf());
    data.ShowUiModels();
    EXPECT_TRUE(inWindow.ActiveSelf());
    EXPECT_FALSE(hidden.ActiveSelf()) << "it was not shown before either";
}

TEST_F(ManagersTest, DamagedFilesLeaveTheDefaults) {
    for (const char* name : {"_UUID_.bin", "_Language_.bin", "__AppData.bin"})
        WriteWholeFile(folder.path / name, "half a fi");
    // A name from a file never leads out of the folder.
    FileSaveLoad::SaveFile(Data::LastUUID{"../../U", "x"}, "_UUID_.bin", true);
    GlobalData& data = *GlobalData::Instance();
    data.Init();
    EXPECT_EQ(data.appData.autoSleep, Data::AutoSleep::M5);
    // Set directly as well, so that saving is tried with such a name whatever Init made of the
    // file.
    data.appData.uuid = "../../U";
    data.SaveAppData();
    SavedFiles::Finish();
    EXPECT_FALSE(std::filesystem::exists(folder.path / "../../U_AppData.bin"));
}

// Frame moves the game's time, in which the manager fades and changes pieces; Advance moves the
// sound and returns its samples. Each call of heard therefore uses up 0.3 seconds of sound.
TEST_F(ManagersTest, MusicFadesIntoTheNextPiece) {
    auto tone = [](const std::string& notes) {
        return SoundClip::Read(PlaySound("tone volume=1\n  " + notes, "test"), "test");
    };
    // What is heard: 0 nothing, else the pitch; and how loud.
    float loudest = 0;
    auto heard = [&] {
        SoundOutput::Advance(0.05f);  // a new volume does not jump
        const std::vector<float> samples = SoundOutput::Advance(0.25f);
        int swings = 0;
        loudest = 0;
        // Samples come in stereo pairs, so a step of 2 stays on one channel. Each rise through
        // zero is one swing.
        for (size_t i = 2; i < samples.size(); i += 2) {
            swings += samples[i - 2] < 0 && samples[i] >= 0;
            loudest = std::max(loudest, std::abs(samples[i]));
        }
        // A quarter of a second is measured, hence times 4, then rounded to the nearest 40 so that
        // a swing lost at the edge does not matter: 109 swings give 436 and still count as 440.
        return loudest < 0.001f ? 0 : (swings * 4 + 20) / 40 * 40;
    };
    const SoundRef low = tone("a4:20"), high = tone("a5:20");
    SoundManager& sound = *SoundManager::Instance();
    sound.Init();
    sound.ChangeBGM(low, false);
    EXPECT_EQ(heard(), 440);
    const float full = loudest;

    sound.ChangeBGM(high, true);
    Frame(0.7);
    EXPECT_EQ(heard(), 440);
    EXPECT_LT(loudest, full / 2);
    // Asking for silence and then for the fading piece again must cancel the change to high and
    // bring low back to full volume, not start it anew.
    sound.ChangeBGM(nullptr, false);
    sound.ChangeBGM(low, true);
    Frame(2);
    EXPECT_EQ(heard(), 440) << "the piece that still plays goes on";
    EXPECT_NEAR(loudest, full, 0.05f);

    sound.ChangeBGM(high, true);
    Frame(1.1);
    EXPECT_EQ(heard(), 880);
    EXPECT_NEAR(loudest, full, 0.05f) << "only the old piece fades";

    sound.ChangeBGM(low, true);
    // Stopping must also drop the piece that was waiting for the fade to end.
    sound.StopBGM();
    Frame(2);
    EXPECT_EQ(heard(), 0) << "nothing starts by itself";

    sound.PlaySYS(high);
    sound.ChangeBGM(low, true);
    Frame(0.7);
    EXPECT_EQ(heard(), 880);
    Frame(1);
    EXPECT_EQ(heard(), 880) << "a fanfare is heard to its end";
    // Plays out the rest of the fanfare; the frame after it lets the manager notice.
    SoundOutput::Advance(4.5f);
    Frame();
    EXPECT_EQ(heard(), 440) << "but does not go on beside music";
}

TEST_F(ManagersTest, SleepCountsIdleTimeOutsideLoading) {
    Object::Make("Screen").Add<ScreenRoot>();  // takes the touches
    SleepMode& sleep = Object::Make("SleepMode").Add<SleepMode>();
    Camera& battle = Object::Make("Battle").Add<Camera>();
    // Two idle seconds lead to sleep. Without the touch at 1.5 the next second would make 2.5 and
    // pass the limit.
    SleepMode::sleepTime = 2;
    Frame(1.5);
    Input::Push({.kind = InputEvent::Kind::Release});
    Frame(1);
    EXPECT_FALSE(SleepMode::isSleepMode) << "a touch begins the count anew";
    Input::Push({.kind = InputEvent::Kind::Return});
    // One single long step, as after an absence: the 5 seconds must not count, because the return
    // comes with them.
    StepOnce(5);
    EXPECT_FALSE(SleepMode::isSleepMode) << "so does whoever comes back, however long he was away";
    Graphics::isHidden = true;  // where the game goes on meanwhile
    Frame(2);
    EXPECT_TRUE(SleepMode::isSleepMode);
    Graphics::isHidden = false;
    Input::Push({.kind = InputEvent::Kind::Return});
    Frame();
    EXPECT_TRUE(!SleepMode::isSleepMode && battle.Enabled());
    SleepMode::isLoading = true;
    // Loading holds the count at nothing, so it takes two full seconds afterwards to fall asleep.
    Frame(5);
    SleepMode::isLoading = false;
    EXPECT_FALSE(SleepMode::isSleepMode);
    Frame(2);
    EXPECT_TRUE(SleepMode::isSleepMode);
    EXPECT_FALSE(battle.Enabled());

    Camera& late = Object::Make("Late").Add<Camera>();
    // Asks for the sleeping state to be applied again, which now reaches the camera added since.
    SleepMode::isChangeSleepMode = true;
    Frame();
    EXPECT_FALSE(late.Enabled()) << "a screen that opens meanwhile stays dark";
    sleep.OnClickExitSleep();
    EXPECT_TRUE(battle.Enabled() && late.Enabled());
    // Static, so it would outlive this test.
    SleepMode::sleepTime = 0;
}

TEST_F(ManagersTest, TheConsoleKeepsTheNewestLinesAndShowsOneAFrame) {
    // With the 200 errors this makes 201 lines. The log keeps 200, so this oldest one goes and the
    // window begins with 0. All are added before the window exists.
    DBG::LogWindow::AddLog("dropped");
    std::thread other([] {
        for (int i = 0; i < 200; ++i) DBG::LogWindow::AddLogError(std::to_string(i));
    });
    other.join();
    TemplateRef layout = Template::Read(
        "<ScreenRoot name=\"Log\"><LogWindow><Object><add.DebugTextList field=\"_LogList\" limit=\"300\"/>"
        "<Label name=\"Lines\"/></Object></LogWindow></ScreenRoot>",
        "Log");
    Object& window = Object::Instantiate(*layout);
    for (int i = 0; i < 3; ++i) Frame();
    Label* lines = window.GetBelow<Label>();
    EXPECT_EQ(lines->Text(), "[FF0000]0[-]\n[FF0000]1[-]\n[FF0000]2[-]");
    // More than the 197 lines that still wait, at one for each frame.
    for (int i = 0; i < 300; ++i) Frame();
    EXPECT_TRUE(lines->Text().ends_with("[FF0000]199[-]"));

    // Every start sets up the log again; each message is shown once all the same.
    StartState::isDebug = true;
    Dbg::Instance().Init();
    Dbg::Instance().Init();
    Log::Warning("one");
    // A fault takes two lines, its text and its place, so three lines are due and five frames are
    // enough.
    Log::Fault("two", "at the pond");
    for (int i = 0; i < 5; ++i) Frame();
    EXPECT_TRUE(
        lines->Text().ends_with("[FF0000]199[-]\n[FFFF00]one[-]\n[FF0000]two[-]\n[FF0000]at the pond[-]"));
    StartState::isDebug = false;
    // The log and the debug switch are shared by the whole program and must not reach other tests.
    Dbg::Delete();
}
