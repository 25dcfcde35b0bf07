#include <gtest/gtest.h>

#include <vector>

#include "app/battles/battle_runner.h"
#include "app/battles/battle_trial.h"
#include "battle/effects/shows/sci_fi_flare.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/look/summoner/summoner_appearance.h"
#include "battle/units/summoner/summoner_base.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/shops.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/stage/model/card.h"
#include "engine/toolkit/widget/label.h"
#include "screens/battlescene/units/battle_hud.h"
#include "tests/battle/changed.h"
#include "tests/support/stepped_world.h"

namespace {

struct Stage : SteppedWorld {
    Stage() { BattleTrial::Load(BUILD_DIR "/content/server/Android"); }
    void Run(double seconds) { SteppedWorld::Run(seconds, 0.02); }
    template <class T>
    T& Make(const char* layout) {
        return *Object::Instantiate(*LoadedBundles::FindTemplate(layout)).Get<T>();
    }
};

// From the lower to the upper edge of each text that is seen.
std::vector<std::pair<float, float>> SeenTexts(const BattleHud& hud) {
    std::vector<std::pair<float, float>> seen;
    for (const BattleHudSub* text : hud.Owner().GetAllBelow<BattleHudSub>()) {
        const Label* value = text->Owner().Find("Value")->Get<Label>();
        const float middle = text->Owner().Position().y;
        seen.emplace_back(middle - value->Height() / 2, middle + value->Height() / 2);
    }
    std::ranges::sort(seen);
    return seen;
}

}  // namespace

TEST(TextsOverAHead, NeverCoverEachOther) {
    Stage stage;
    auto& hud = stage.Make<BattleHud>("BattleHud");
    hud.Init(Object::Make("Head"));
    for (const char* text : {"312", "1284", "MISS"}) hud.Add(text, BattleColor::DAMAGE, 0);
    hud.Add("치명타\n949", BattleColor::CRITICAL, 0.3f);
    size_t most = 0;
    for (int step = 0; step < 70; ++step) {
        stage.Run(0.02);
        const auto texts = SeenTexts(hud);
        most = std::max(most, texts.size());
        for (size_t i = 1; i < texts.size(); ++i)
            ASSERT_GE(texts[i].first, texts[i - 1].second - 0.01f) << "after " << step << " steps";
    }
    EXPECT_EQ(most, 4u);
    EXPECT_TRUE(SeenTexts(hud).empty()) << "they go after a second";
    for (const char* text : {"공격 증가", "312", "312", "공격 증가"}) hud.Add(text, BattleColor::MISS, 0);
    stage.Run(0.1);
    EXPECT_EQ(SeenTexts(hud).size(), 3u) << "both hits, but the word once";
    stage.Run(1);
    for (const char* text : {"A", "B", "A", "C", "D"}) hud.Add(text, BattleColor::BUFF, 0);
    for (const size_t seen : {1, 1, 1, 1, 1, 1, 0}) {
        stage.Run(0.45);
        EXPECT_EQ(SeenTexts(hud).size(), seen) << "three conditions, one after the other";
    }

    hud.Add("5", BattleColor::HEAL, 0);
    hud.Leave();
    stage.Run(0.5);
    EXPECT_EQ(SeenTexts(hud).size(), 1u) << "the last words of somebody who has gone";
    const Ref<BattleHud> last(&hud);
    stage.Run(0.7);
    EXPECT_FALSE(last);
}

TEST(Summoner, LooksAsItsNumbersSay) {
    Stage stage;
    auto& summoner = stage.Make<SummonerAppearance>("Male");
    stage.Run(0.02);
    const struct {
        SummonerLook look;
        const char *costume, *hair, *weapon;
    } cases[] = {{{.skin = 1, .hairType = 2}, "MaleCostume2", "Hair3", "Sword/30101001"},
                 {{.skin = 9, .hairType = 99, .weapon = 30201001}, "MaleCostume3", "Hair3", "Staff/30201001"},
                 {{.skin = 0, .hairType = -3, .weapon = 30301001}, "MaleCostume1", "Hair1", "Bow/30301001"}};
    for (const auto& row : cases) {
        SCOPED_TRACE(row.costume);
        summoner.ChangeSkin(row.look);
        stage.Run(0.04);
        const Object* costume = summoner.Owner().Find(row.costume);
        ASSERT_TRUE(costume);
        EXPECT_TRUE(costume->Find(row.weapon));
        for (const char* hair : {"Hair1", "Hair2", "Hair3"})
            EXPECT_EQ(costume->Find(hair)->ActiveSelf(), std::string_view(hair) == row.hair) << hair;
    }
}

// The portrait is taken when the look is complete.
TEST(Summoner, IsCompleteWithoutAWeaponThatIsNowhere) {
    Stage stage;
    const Changed<JsonData::EquipItems> nowhere(&StaticTables::_EquipItems,
                                                [](auto& all) { all.equip_items[1].m_strIcon = "Nowhere"; });
    BattleColors::hairColor = {Color(1, 0, 0), Color(0, 0, 1)};
    auto& summoner = stage.Make<SummonerAppearance>("Male");
    stage.Run(0.02);
    summoner.ChangeSkin({.hairColor = 99, .weapon = 1});
    const auto* skin = summoner.Owner().GetBelow<SummonerSkin>();
    EXPECT_FALSE(skin->isChanged) << "it may still come";
    stage.Run(60);
    EXPECT_TRUE(skin->isChanged);
    EXPECT_EQ(skin->Owner().Find("Hair1")->Get<Card>()->GetColor(), Color(0, 0, 1));
}

TEST(Capture, TakesOneOrderInATurn) {
    Stage stage;
    BattleRunner::Open({.battle = 11011, .seed = 3});
    auto battle = [] { return BattleMgrBase::Instance; };
    for (int i = 0; i < 600 && (!battle() || battle()->GetGameState() != GameState::Capture); ++i)
        stage.Run(0.5);
    ASSERT_EQ(battle()->GetGameState(), GameState::Capture);
    stage.Run(2);
    const auto dish =
        FindRow(DataManager::Instance()._CookItemTable, &JsonData::CookItemTable::cookitemtable, 10110001);
    battle()->GiveFood(dish);
    battle()->SummonerCapture();
    EXPECT_EQ(battle()->GetPlayerMgr(Data::ControlType::Player)->_Summoner->_ActionType, TurnType::GiveFood);
}

TEST(Flare, HalvesThePictureUntilNothingIsLeft) {
    using Widths = std::vector<int>;
    EXPECT_EQ(SciFiFlare::Levels(1920), (Widths{960, 480, 240, 120, 60, 30, 15}));
    EXPECT_EQ(SciFiFlare::Levels(34), (Widths{17, 8}));
    EXPECT_EQ(SciFiFlare::Levels(17), Widths{8});
    EXPECT_EQ(SciFiFlare::Levels(16), Widths());
}
