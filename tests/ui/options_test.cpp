#include "core/global/global_data.h"
#include "engine/toolkit/touch/progress_bar.h"
#include "engine/toolkit/touch/toggle.h"
#include "tests/ui/ui_screen.h"
#include "ui/options/setup_main.h"
#include "ui/topbar/player_group.h"

using Data::AppData;
using Data::GlobalData;
using SetupUI::SetupMain;
using SetupUI::TAB_NAME;

namespace {

class OptionsTest : public UiTest {
protected:
    OptionsTest() {
        GlobalData::Dispose();
        options.Open();
        Frame();
    }
    AppData& Settings() { return GlobalData::Instance()->appData; }
    Object& Part(const std::string& path) {
        return *options.Owner().GetBelow<SetupUI::SetupPanel>()->Owner().Find(path);
    }
    Toggle& Option(const std::string& name) {
        for (Toggle* toggle : options.Owner().GetAllBelow<Toggle>())
            if (toggle->Name() == name) return *toggle;
        throw std::runtime_error("no such option: " + name);
    }
    void Switch(const std::string& name) { Option(name).OnTouchClick(); }

    SetupMain& options = Make<SetupMain>("SetupMain");
};

}  // namespace

TEST_F(OptionsTest, AMuteComesBackToTheLevelBeforeIt) {
    Settings().volumeBGM = 0;
    Settings().saveVolumeBGM = 0.8f;
    options.OpenTab(TAB_NAME::AUDIO);
    const Object& music = Part("Main/BGM");
    auto& slider = *music.GetBelow<Slider>();
    auto& mute = *music.Find("Mute")->Get<Toggle>();
    EXPECT_TRUE(mute.IsOn());
    EXPECT_EQ(Settings().saveVolumeBGM, 0.8f) << "opening the page stores nothing of a muted channel";

    mute.Set(false);
    EXPECT_EQ(slider.Value(), 0.8f);
    EXPECT_EQ(Settings().volumeBGM, 0.8f);
    EXPECT_EQ(music.Find("Number")->Get<Label>()->Text(), "80");

    mute.Set(true);
    EXPECT_EQ(music.Find("Number")->Get<Label>()->Text(), "0");
    slider.Set(0.3f);
    EXPECT_FALSE(mute.IsOn()) << "moving the slider lifts the mute";
    EXPECT_EQ(Settings().volumeBGM, 0.3f);
    EXPECT_EQ(Settings().saveVolumeBGM, 0.3f);

    slider.Set(0);
    EXPECT_TRUE(mute.IsOn());
    mute.Set(false);
    EXPECT_EQ(Settings().volumeBGM, 0) << "a level of nothing is remembered, too";
}

TEST_F(OptionsTest, ARestingRuleForDisposalChangesNothing) {
    Settings().activePetEquip = true;
    options.OpenTab(TAB_NAME::AUTOSELL);
    Switch("TIER_5");
    Switch("SummonerEquip");
    EXPECT_FALSE(Option("TIER_5").IsOn());
    EXPECT_FALSE(Option("PetEquip").IsOn());
    EXPECT_EQ(Settings().autoSellTier, 1);
    EXPECT_TRUE(Settings().activePetEquip);
    EXPECT_FALSE(Settings().activeSummonerEquip);

    Switch("AutoSell");
    EXPECT_TRUE(Settings().activeAutoSell);
    for (const char* stored : {"PetEquip", "DONATE", "TIER_1", "NORMAL"})
        EXPECT_TRUE(Option(stored).IsOn()) << stored;
    for (const char* choice : {"TIER_5", "HERO", "SELL", "SummonerEquip"}) Switch(choice);
    EXPECT_EQ(Settings().autoSellTier, 5);
    EXPECT_EQ(Settings().autoSellGrade, Data::Grade::HERO);
    EXPECT_EQ(Settings().autoSellType, Data::AutoSellType::SELL);
    EXPECT_TRUE(Settings().activeSummonerEquip);
    EXPECT_FALSE(Option("TIER_1").IsOn());

    Settings().autoSellTier = 99;
    options.OpenTab(TAB_NAME::AUTOSELL);
    EXPECT_FALSE(Option("TIER_5").IsOn()) << "none has this tier";
}

TEST_F(OptionsTest, AllMessagesButThoseAtNightGoTogether) {
    options.OpenTab(TAB_NAME::NOTICE);
    EXPECT_TRUE(Option("AllPush").IsOn());
    Switch("AllPush");
    EXPECT_FALSE(Settings().noticePush || Settings().eventPush || Settings().gamePush);
    EXPECT_TRUE(Settings().nightPush);
    for (const char* kind : {"NoticePush", "EventPush", "GamePush"}) {
        EXPECT_FALSE(Option("AllPush").IsOn());
        Switch(kind);
    }
    EXPECT_TRUE(Option("AllPush").IsOn());
    Switch("NightPush");
    EXPECT_TRUE(Option("AllPush").IsOn());
    EXPECT_FALSE(Settings().nightPush);
}

TEST(Profile, ShowsHungerAndWhatRuns) {
    EXPECT_EQ(HungerFace(49, 100), "common_ico_face0");
    EXPECT_EQ(HungerFace(50, 100), "common_ico_face1");
    EXPECT_EQ(HungerFace(50, 101), "common_ico_face0") << "half is exact";
    EXPECT_EQ(HungerFace(100, 100), "common_ico_face2");
    const std::vector<EventList> events = {{.gi_idx = 1, .gi_value = 150, .gi_status = 0},
                                           {.gi_idx = 1, .gi_value = 125, .gi_status = 1},
                                           {.gi_idx = 5, .gi_value = 20, .gi_status = 1}};
    EXPECT_EQ(EventMarkText(events, 1), "x1.3");
    EXPECT_EQ(EventMarkText(events, 4), "");
    EXPECT_EQ(EventMarkText(events, 5), "20%");
}
