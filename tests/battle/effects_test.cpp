/*
 * Plays effects between two creatures and measures when the result of a blow reaches the target. A
 * test gives a Hit to EffectManager, runs the bout in small steps and watches the target's life,
 * while isEffectLast tells whether anything is still under way. The manager, hudDelay and the
 * voice listener are static, so what is set there outlasts a test unless it is taken back.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/effects/effect_base.h"
#include "battle/effects/effect_manager.h"
#include "core/global/global_data.h"
#include "core/sound/sound_manager.h"
#include "engine/sound/output.h"
#include "tests/battle/changed.h"
#include "tests/support/battle/bout.h"

namespace {

// Below zero, so no time that Until measures can be mistaken for it.
constexpr double NEVER = -1;

// Two creatures face each other.
class EffectTest : public testing::Test {
protected:
    EffectTest() {
        Log::SetLowest(LogLevel::Error);
        BattleTrial::Load(BUILD_DIR "/content/server/Android");
        Data::GlobalData::Instance()->SetEnabled(false);
    }

    ActionRef Hit(const std::string& effect, Skill::Projectile projectile = {}) {
        auto hit = std::make_shared<SkillActionData>();
        hit->caster = &caster;
        hit->target = &target;
        hit->type = Skill::Type::PHYSICAL_ATT;
        hit->value = 10;
        hit->effect = effect;
        hit->projectile = projectile;
        return hit;
    }
    // Seconds until the target has lost so much life.
    double Until(int lost) {
        // Counts from the call, not from the blow, and takes 1000 as the full life. The look comes
        // before the step, so a loss that has already happened gives 0; after five seconds it
        // gives up.
        for (double seconds = 0; seconds < 5; seconds += 0.02) {
            if (target.GetState().NOW_HP <= 1000 - lost) return seconds;
            bout.Run(0.02);
        }
        return NEVER;
    }

    Bout bout;
    PetBase& caster = bout.Add(Data::ControlType::Player, 1, Bout::Creature());
    PetBase& target = bout.Add(Data::ControlType::Enemy, 1, Bout::Creature());
};

}  // namespace

TEST_F(EffectTest, ResultsLandWhenTheirEffectReachesTheTarget) {
    const struct {
        const char* what;
        std::string effect;
        bool isFlying, isShown;
        float delay;
        double first, follower;  // seconds
    } cases[] = {
        {"nothing to see", "", false, true, 0, 0.02, 0.02},
        {"a standing effect", "fx_Hit", false, true, 0, 0.02, NEVER},
        {"a later one", "fx_Hit", false, true, 0.2f, 0.22, NEVER},
        {"a flight", "fx_Arrow", true, true, 0, 0.12, 0.14},
        {"effects are off", "fx_Arrow", true, false, 0, 0.02, 0.02},
        {"the effect is missing", "fx_Nothing", true, true, 0, 0.02, 0.02},
    };
    for (const auto& row : cases) {
        Data::GlobalData::Instance()->appData.isEffectShow = row.isShown;
        target.GetState().NOW_HP = 1000;
        BattleField::hudDelay = row.delay;
        const FXStackRef entry = EffectManager::PlayEffect(Hit(row.effect), row.isFlying);
        // The delay matters only while PlayEffect runs, so it can be taken back before anything
        // has landed.
        BattleField::hudDelay = 0;
        // A follower hangs on the entry of the first blow and lands after it, without an effect of
        // its own.
        if (row.follower != NEVER) entry->chield.push_back(Hit(""));
        const double first = Until(10);
        EXPECT_NEAR(first, row.first, 0.05) << row.what;
        if (row.follower != NEVER) {
            // Until starts from zero again, so the two times are added: for the flight about 0.12
            // and 0.02, which makes 0.14.
            EXPECT_NEAR(first + Until(20), row.follower, 0.05) << row.what;
        }
        bout.Run(0.1);
        EXPECT_TRUE(EffectManager::isEffectLast()) << row.what;
    }
}

TEST_F(EffectTest, NothingArrivesAfterTheBattle) {
    EffectManager::PlayEffect(Hit("fx_Arrow"), true);
    // About half of the 0.12 seconds that the arrow needs, so it is still in the air.
    bout.Run(0.06);
    EXPECT_FALSE(EffectManager::isEffectLast()) << "a turn stays open while anything flies";
    EffectManager::PlayEffect(Hit("fx_Hit"), false);
    EffectManager::Clear();
    // Neither the arrow in flight nor the blow played just before Clear may land, however long one
    // waits.
    EXPECT_EQ(Until(10), NEVER);
}

TEST_F(EffectTest, ABlowThatStrikesManySoundsLikeOne) {
    SoundOutput::UseMemory();
    SoundManager::Instance()->Init();
    int begun = 0;
    Voice::listener.begun = [&](const SoundClip&) { ++begun; };
    // The second, smaller round shows that the silence ends with the blow: its sound must be heard
    // once again.
    for (const int struck : {5, 2}) {
        begun = 0;
        for (int i = 0; i < struck; ++i) EffectManager::PlayEffect(Hit("fx_Hit"), false);
        bout.Run(0.1);
        EXPECT_EQ(begun, 1);
    }
    // The listener refers to begun, which ends with this test, so it must not stay behind.
    Voice::listener = {};
}
