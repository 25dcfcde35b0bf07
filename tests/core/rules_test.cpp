// Rules that need no scene.
#include <gmock/gmock.h>

#include "core/global/events.h"
#include "core/global/global_data.h"
#include "core/sound/sound_manager.h"
#include "core/start/start_file.h"
#include "core/util/bic_decimal.h"

// Text that is no JSON gives no decision at all. A readable map without this version means an
// update, with no entry to hand on. With an entry, active 1 lets the start go on, and the unknown
// 7 ends in Maintenance, the state that was passed in.
TEST(StartFile, OnlyAReadableOneDecides) {
    const struct {
        const char* what;
        const char* text;
        std::optional<AppState> state;
        bool hasEntry = false;
    } cases[] = {
        {"nothing", "", std::nullopt},
        {"a page that wants a sign-in", "<html>", std::nullopt},
        {"no map", "{}", AppState::AppUpdate},
        {"other version", R"({"android":{"2.0":{}}})", AppState::AppUpdate},
        {"all is well", R"({"android":{"1.0":{"active":1}}})", AppState::None, true},
        {"unknown state", R"({"android":{"1.0":{"active":7}}})", AppState::Maintenance, true},
    };
    for (const auto& each : cases) {
        const auto decision = DecideStart(each.text, "1.0", AppState::Maintenance, false);
        EXPECT_EQ(decision ? std::optional(decision->appState) : std::nullopt, each.state) << each.what;
        EXPECT_EQ(decision && decision->authData, each.hasEntry) << each.what;
    }
}

// The first number rules the coupon button, where 0 shows it and 1 hides it; an empty list leaves
// it undecided. A second number of 1 switches debugging on, but is reported only if it was off.
TEST(StartFile, OptionsAreSwitches) {
    auto decide = [](const std::string& options, bool isDebug) {
        return *DecideStart("{\"android\":{\"1.0\":{\"active\":1,\"option\":" + options + "}}}", "1.0",
                            AppState::None, isDebug);
    };
    EXPECT_EQ(decide("[]", false).isShowCouponBtn, std::nullopt);
    EXPECT_EQ(decide("[0]", false).isShowCouponBtn, true);
    EXPECT_FALSE(decide("[0]", false).switchesDebugOn) << "one number alone";
    EXPECT_EQ(decide("[1,1]", false).isShowCouponBtn, false);
    EXPECT_TRUE(decide("[1,1]", false).switchesDebugOn);
    EXPECT_FALSE(decide("[1,1]", true).switchesDebugOn) << "it is on";
}

// Kind 1 has an event that runs, so its 50 and the dish's 20 become 70 in one entry. The event of
// kind 3 has status 0, so the dish is added as a third entry of its own. The end is the given time
// plus what is left: 1000 + 60.
TEST(Events, CookBuffsAddToEventsOfTheirKind) {
    BuffInfo buff;
    buff.nBuffIdx = {1, 3};
    buff.nBuffMultiple = {20};
    buff.nLeftTime = 60;
    const std::vector<EventList> buffs = BuffAsEvents(buff, 1000);
    ASSERT_EQ(buffs.size(), 2u);
    EXPECT_EQ(buffs[1].gi_value, 0) << "the lists may differ in length";
    EXPECT_EQ(buffs[1].gi_end, 1060);

    const std::vector<EventList> events{{.gi_idx = 1, .gi_value = 50, .gi_status = 1},
                                        {.gi_idx = 3, .gi_value = 200, .gi_status = 0}};
    const std::vector<EventList> all = MergeEvents(events, buffs);
    ASSERT_EQ(all.size(), 3u);
    EXPECT_EQ(all[0].gi_value, 70);
    EXPECT_EQ(all[2].gi_idx, 3);
    EXPECT_EQ(all[2].gi_status, 1) << "the event of its kind is over, the dish is not";
}

// A silent voice comes first. Otherwise it is the sound that has got furthest, 0.8 before 0.1,
// with the lower index on a tie. Loops are passed over even at 0.9, and a sound still at 0 does
// not count as further, so voice 0 is the answer when nothing qualifies.
TEST(Sound, ANewSoundTakesTheVoiceThatIsMissedLeast) {
    const VoiceUse silent, loop{true, true, 0.9f}, begun{true, false, 0.1f}, late{true, false, 0.8f},
        fresh{true, false, 0};
    EXPECT_EQ(ChooseVoice({late, silent, silent}), 1u);
    EXPECT_EQ(ChooseVoice({loop, begun, late, begun}), 2u);
    EXPECT_EQ(ChooseVoice({loop, late, late}), 1u);
    EXPECT_EQ(ChooseVoice({loop, loop}), 0u);
    EXPECT_EQ(ChooseVoice({loop, fresh}), 0u) << "nothing has been played yet";
}

// The unit is chosen before rounding, which is why 999999 prints as 1000.00K and not as 1.00M.
// Beyond the units the form is scientific, and infinity or no number prints as a dash.
TEST(BicDecimal, PrintsThreeDigitsAndAUnit) {
    const std::pair<double, const char*> cases[] = {
        {0, "0.00"},        {0.004, "0.00"},        {999, "999.00"},   {1000, "1.00K"},
        {1234567, "1.23M"}, {999999, "1000.00K"},   {-1500, "-1.50K"}, {1e45, "1.00-"},
        {2e48, "2.00E+48"}, {-3.5e60, "-3.50E+60"}, {1.0 / 0.0, "-"},  {0.0 / 0.0, "-"},
    };
    for (const auto& [value, text] : cases) EXPECT_EQ(BicDecimal::ToSI(value), text) << value;
    // The second argument is a power of ten: 1.5 * 1000 + 600 = 2100. Exponents that differ have
    // to be brought together before adding.
    EXPECT_EQ((BicDecimal(1.5, 3) + BicDecimal(600, 0)).ToString(), "2.10K");
    EXPECT_EQ((BicDecimal(-2, 3) * BicDecimal(3, 0)).ToString(), "-6.00K");
    EXPECT_EQ((BicDecimal(1, 0) / BicDecimal(0, 0)).ToString(), "-");
}
