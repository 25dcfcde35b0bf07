// What only developers start.
#include "battle/flow/battle_mgr_base.h"
#include "battle/units/target_base.h"
#include "data/model/pets/pet_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/pets.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/input.h"
#include "engine/tween/animation.h"
#include "screens/devtools/animations/pet_ani_test_scene.h"
#include "screens/devtools/hatching_bot.h"
#include "screens/devtools/skilltest/skill_test_scene.h"
#include "screens/devtools/skilltest/test_scene.h"
#include "tests/support/journey/journey.h"

TEST(TestPet, HasTheSkillsOfItsSpeciesButForOne) {
    JsonData::PetBookData species;
    species.m_npetskill2 = 7;
    species.m_nconstitution = 10'000;
    for (const auto& [number, skill] : {std::pair(100525, 7), std::pair(100526, 11300348)}) {
        species.m_nidx = number;
        const auto pet = TestScene::MakeTestPet(species);
        EXPECT_EQ(pet->skill_active->skill_idx, skill);
        EXPECT_EQ(pet->skill_active->value2, 1000);
        EXPECT_EQ(pet->level(), 1);
        EXPECT_EQ(pet->GetOri(Data::Abilitys::HPP), 155.5f);
    }
}

TEST(PetAnimations, AreSeenFromWhereTheMouseTurnsUntilTheViewIsLocked) {
    Player player;
    LoadedBundles::AddFolder(BUILD_DIR "/content/server/Android");
    PetAniTestScene::Open();
    player.Touch("Attack");
    const Animator& enemy = *World::Current().FindObject("Enemy")->Get<Animator>();
    player.Until("a wince", [&] { return enemy.IsPlaying("damage"); });

    const Object& rig = *World::Current().FindObject("Rig");
    const Quat ahead = rig.Rotation();
    auto turned = [&] { return std::abs(glm::dot(rig.Rotation(), ahead)) < 0.999f; };
    auto move = [&](InputEvent::Kind kind, Vec2 place) {
        Input::Push({.kind = kind, .place = place});
        player.Pass(0.1);
    };
    move(InputEvent::Kind::Hover, {0.5f, 0});
    EXPECT_FALSE(turned()) << "no button is down";
    move(InputEvent::Kind::RightPress, {0.5f, 0});
    move(InputEvent::Kind::Hover, {-0.5f, 0.2f});
    EXPECT_TRUE(turned());
    player.Touch("LockView");
    player.Pass(3);
    EXPECT_FALSE(turned());
}

TEST_F(JourneyTest, PetsTryTheirSkillsAndNobodyStaysDead) {
    Start();
    LoadedBundles::AddFolder(BUILD_DIR "/content/server/Android");
    TestScene::TestScene::Open();
    client->See("PetAttack");
    const auto opponent = [] {
        return BattleMgrBase::Instance
                   ? BattleMgrBase::Instance->Side(Data::ControlType::Enemy).At(CellPos::Of(1))
                   : nullptr;
    };
    client->Until("somebody to strike", [&] { return opponent() != nullptr; });
    client->Pass(3);
    EXPECT_EQ(TestScene::SkillTestScene::playerPets.size(), 2u);

    TargetBase& target = *opponent();
    const StateBase& state = target.GetState();
    const int life = state.NOW_HP;
    while (state.NOW_HP > 0) {
        const int before = state.NOW_HP;
        Touch("PetAttack");
        client->Until("a blow", [&] { return state.NOW_HP < before; });
    }
    client->Pass(3);
    Touch("Turn");
    EXPECT_EQ(state.NOW_HP, life);
    Touch("EnemyAttack");
    client->Pass(3);
    EXPECT_FALSE(target.IsDead());
}

// It sells whom it may, hatches while there are stones, and does not ask for money again and again.
TEST_F(JourneyTest, TheHatchingBotWorksUntilItCannotPay) {
    StartAs("veteran");
    const auto& pets = Data::UserData::Instance()._PetList;
    const size_t before = pets.size();
    ASSERT_GT(before, HatchingBot::ENOUGH_PETS);
    HatchingBot& bot = *HatchingBot::Instance();
    bot.StartBot();
    client->Until("a refusal", [&] { return client->Sees("PopupOk"); });
    Agree();
    const size_t asked = Asked().size();
    client->Pass(5);
    EXPECT_EQ(Asked().size(), asked);

    size_t hatched = 0;
    for (const auto& [grade, species] : bot.HatchData()) hatched += species.size();
    EXPECT_GT(hatched, 0u);
    EXPECT_EQ(pets.size(), before - CountOf(HttpProtocol::P_PET_SELL) + hatched);
}
