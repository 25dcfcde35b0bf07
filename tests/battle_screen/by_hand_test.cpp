/*
 * Plays stage battles by touch and checks both what the screen tells and what the battle managers
 * hold. The fixture starts a battle with a fixed random sequence and automatic play off, and
 * returns when the summoning panel is there. From there a test places pets on footboards, confirms
 * with SummonDone, waits for the summoner's command buttons and goes on with skills, Focus or the
 * end of the battle. Battles run in real frames, so results are awaited rather than read at once.
 * Cases that need other prices or monsters change a data table first and restart the battle
 * afterwards.
 */
#include "battle/around/entry.h"
#include "battle/around/team.h"
#include "battle/around/zone_manager.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/ground/well512.h"
#include "battle/look/unit_model.h"
#include "battle/units/pet_base.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/res_mgr.h"
#include "data/model/pets/pet_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/stages.h"
#include "engine/draw/screen.h"
#include "engine/text/format.h"
#include "engine/time/clock.h"
#include "engine/toolkit/touch/button.h"
#include "screens/battlescene/hud/commands/battle_choice.h"
#include "screens/battlescene/hud/course/battle_clock.h"
#include "screens/battlescene/hud/status/magic_balls.h"
#include "screens/battlescene/units/battle_hud.h"
#include "screens/guide/tutorial_manager.h"
#include "tests/battle/changed.h"
#include "tests/support/journey/journey.h"
#include "ui/items/item_portrait.h"
#include "ui/notices/line_text.h"
#include "ui/pieces/list/card_cell.h"
#include "ui/pieces/values/gauge_bar.h"

using Data::GlobalData;
using testing::HasSubstr, testing::Not;

TEST(BattleHud, WritesTheTimeAndLightsTheStuds) {
    EXPECT_EQ(BattleClock::Text(134), "02:14");
    // The text has minutes and seconds but no hours, so a full hour starts again at zero: 3599 is
    // 59:59 and 3600 is 00:00.
    EXPECT_EQ(BattleClock::Text(3599) + " " + BattleClock::Text(3600), "59:59 00:00");
    // The layers of the three studs: dark, white, yellow, red.
    for (const auto& [count, layers] :
         {std::pair{0, "000"}, {1, "100"}, {3, "111"}, {4, "211"}, {7, "322"}}) {
        std::string lit;
        // The count is dealt out in rounds over the three studs. 4 is one full round and one more,
        // so the first stud is a layer ahead: 211. 7 is two rounds and one more: 322.
        for (int ball = 0; ball < 3; ++ball) lit += std::to_string(MagicBalls::Layer(ball, 3, count));
        EXPECT_EQ(lit, layers) << count;
    }
}

// The veteran before a challenge, which no automatic plays.
class ByHand : public JourneyTest {
protected:
    void Begin(int stage, int otherBattle = 0) {
        StartAs("veteran");
        // Seed and index are both reset, since the index is the position within the generator's
        // state. With the seed alone, the sequence would depend on what was drawn before this
        // test.
        Well512::SetSeed(1);
        Well512::index = 0;
        GlobalData::Instance()->appData.battleAuto = false;
        TakeTeam("adventure", "deck1");
        const auto& tables = DataManager::Instance()._StageTable;
        // Zero means the challenge battle that belongs to the stage. Another number puts a
        // different battle into the same stage, as the boss tests do with 11036 in stage 2103.
        const int battle = otherBattle != 0
                               ? otherBattle
                               : FindRow(tables, &JsonData::StageTable::stage, stage)->m_nchellengbattleidx;
        // The map comes from the row of the battle that is really fought, which with otherBattle
        // need not be the row of the stage.
        const auto row = FindRow(tables, &JsonData::StageTable::battledata, battle);
        ComingBattle coming;
        coming.stageIdx = stage;
        coming.battleID = battle;
        coming.mapName = row->m_strmapidx;
        StartStageBattle(coming);
        // Waiting here lets a test touch the summoning panel as its first step.
        client->See("SummonDone");
    }
    // Looked up at each call and dereferenced without a check, so it may be used only while a
    // battle exists.
    static BattleMgrBase& Battle() { return *BattleMgrBase::Instance; }
    static PlayerMgrBase& Side() { return *Battle().GetPlayerMgr(Data::ControlType::Player); }
    static int Mana() { return Side()._Summoner->GetMp(); }
    static bool IsOffered(const std::string& command) {
        const Object* button = World::Current().FindObject(command);
        // An object that is missing or hidden counts as not offered, which allows polling before
        // the button has come. An object found under this name must carry a Button.
        return button && button->IsShown() && button->Get<Button>()->IsInteractive();
    }
    void AwaitCommand() {
        // FocusButton stands for the whole row of commands: once it can be pressed, the summoner
        // may act.
        client->Until("the summoner's turn", [] { return IsOffered("FocusButton"); });
    }
    // The pets of the deck, by their place in the panel.
    void TouchPet(size_t place) { TouchChoice("SummonPanel", place); }
    // Touches go by object name, so the wanted choice is called "Choice" just for the touch. The
    // name is cleared afterwards, or the next call could hit the earlier choice. The panel must
    // exist, and a place beyond its choices throws.
    void TouchChoice(const std::string& panel, size_t place, double held = 0) {
        Object& choice = World::Current().FindObject(panel)->GetAllBelow<BattleChoice>().at(place)->Owner();
        choice.SetName("Choice");
        client->Touch("Choice", held);
        choice.SetName("");
    }
};

TEST_F(ByHand, ABattleIsWon) {
    Begin(2103);
    const int mana = Mana();
    TouchPet(0);
    Touch("PetFootBoard1");
    ASSERT_EQ(Side()._TempSummonPet.size(), 1u);
    EXPECT_LT(Mana(), mana);
    client->Frame();
    // The difference is negative here, so the formatted number brings its own minus sign. The gain
    // from Focus further down is positive and needs the plus written out.
    EXPECT_THAT(TextOf("SummonerStatus"), HasSubstr(Format("{0:n0}", Mana() - mana))) << "what it costs";
    TouchPet(0);  // taken back
    // Taking a pet back returns the full price, which is why the same pet can be placed again on
    // another board.
    EXPECT_EQ(Mana(), mana);
    TouchPet(0);
    Touch("PetFootBoard4");
    Touch("SummonDone");
    EXPECT_TRUE(Side().At(CellPos::Of(4)));

    Touch("SpeedButton");
    // The setting changes at once, while the time scale follows later and has to be awaited.
    // Setting 1 stands for a scale of 2.
    EXPECT_EQ(GlobalData::Instance()->appData.battleSpeed, 1);
    client->Until("double speed", [] { return Time::Scale() == 2; });
    AwaitCommand();
    Touch("SkillButton");
    Touch("SkillClose");
    EXPECT_TRUE(IsOffered("SummonButton"));
    client->isQuick = true;  // the second tap hits what has come in its place
    Touch("SummonButton");
    client->Pass(0.3);
    // SummonDone still being there shows that the second tap did not close the panel that the
    // first one opened.
    EXPECT_TRUE(client->Sees("SummonDone"));
    Touch("SummonDone");
    client->isQuick = false;

    Touch("FocusButton");
    EXPECT_FALSE(IsOffered("FocusButton"));
    // The turn is spent, but the button still takes a touch and answers with a line instead of a
    // second Focus.
    Touch("FocusButton");
    SeeLine("아직 차례가 아니에요.");
    // Read after the refused touch, so that the rise measured below is what Focus brings and
    // nothing from before.
    const int before = Mana();
    client->Until("what Focus brings", [&] { return Mana() > before; });
    EXPECT_THAT(TextOf("SummonerStatus"), HasSubstr(Format("+{0:n0}", Mana() - before)));
    // Automatic play carries the battle to its victory while the question about leaving stays
    // open.
    Touch("AutoButton");
    Touch("ExitButton");
    client->See("PopupOkCancel");  // the battle does not wait for the answer
    client->Until("the victory", [] { return Battle().GetGameState() == GameState::Win; });
    EXPECT_FALSE(client->Sees("ButtonGroup"));
    client->Until("the end of the question", [this] { return !client->Sees("PopupOkCancel"); });
    Agree();
    // The open question must not lead to a second report: one battle, one end sent.
    EXPECT_EQ(CountOf(HttpProtocol::P_GAME_BATTLE_END), 1u);
}

TEST_F(ByHand, WhoeverIsAloneIsToldHowToCallAFriend) {
    Begin(2103);
    SeeLine("친구를 누르세요.");
    TouchPet(0);
    SeeLine("빛나는 자리로!");
    Touch("PetFootBoard4");
    SeeLine("소환을 누르세요!");
    TouchPet(0);  // taken back
    Touch("SummonDone");
    AwaitCommand();
    // The call to summon appears when a turn begins with nobody at her side, and is gone below
    // once one friend stands there.
    EXPECT_TRUE(client->Sees("SummonCall"));
    Touch("SummonButton");
    TouchPet(0);
    Touch("PetFootBoard4");
    Touch("SummonDone");
    AwaitCommand();
    EXPECT_FALSE(client->Sees("SummonCall"));
}

TEST_F(ByHand, NobodyIsSentAloneByAStrayTouch) {
    Begin(2103);
    // Tap takes pixels, while the place is given in units, hence the division. It strikes as soon
    // as the panel can be seen, before the button has been given time to settle.
    client->Tap(Player::PlaceOf(*World::Current().FindObject("SummonDone")) / Screen::UNITS_PER_PIXEL);
    client->Pass(0.3);
    EXPECT_FALSE(client->Sees("PopupOkCancel")) << "the panel has only just come";
    // The button's label follows the state: fight alone while nobody has been placed, summon with
    // a pet on a board, cancel after that pet was taken back.
    WaitFor("SummonDone", "혼자 싸우기");
    Touch("SummonDone");
    Touch("PopupOkCancel/Cancel");
    TouchPet(0);
    Touch("PetFootBoard4");
    WaitFor("SummonDone", "소환");
    TouchPet(0);  // taken back: her turn goes on
    WaitFor("SummonDone", "취소");

    Battle().RestartBattle();
    client->See("SummonDone");
    Touch("SummonDone");
    Touch("PopupOkCancel/Ok");
    // Agreeing ends the summoning although no pet was placed.
    client->Until("the end of her turn", [] { return !Battle().isSummon; });
    EXPECT_FALSE(client->Sees("SummonDone"));
}

TEST_F(ByHand, ANewcomerHearsThatSeveralAtOnceCostMore) {
    Begin(2103);
    // The veteran becomes a newcomer through the last stage cleared.
    Data::UserData::Instance().clearStageIdx = 1102;
    const auto isTold = [] { return GlobalData::Instance()->appData.isHalfManaTold; };
    const auto begin = [](bool isAuto, int oneMore) {
        ZoneManager::Instance().SetBattleAuto(isAuto);
        // The guard is returned to the caller so that the changed prices outlive the restart and
        // last while the test looks at them.
        auto changed = std::make_unique<Changed<JsonData::BattleConfig>>(
            &StaticTables::_BattleConfig, [oneMore](auto& config) {
                for (auto& [key, row] : config.SummonCfg) row.nMultiSummon = {0, oneMore};
            });
        // Restarted after both changes, so that the new battle begins with this way of playing and
        // these prices.
        Battle().RestartBattle();
        return changed;
    };
    const auto placeOne = [this] {
        client->See("SummonDone");
        TouchPet(0);
        Touch("PetFootBoard4");
        // The half second gives the hint time to come, otherwise its absence would prove nothing.
        client->Pass(0.5);
    };
    {
        const auto cheap = begin(false, 0);
        placeOne();
        EXPECT_FALSE(isTold()) << "the others can come, too";
    }
    const auto dear = begin(true, 100'000);
    client->Until("a friend", [] {
        int units = 0;
        // The count includes the summoner, so more than one unit means that automatic play has
        // called a friend.
        Side().ForEach([&](TargetBase&) { ++units; });
        return units > 1;
    });
    EXPECT_FALSE(isTold()) << "nobody calls by hand";
    // The high price stays in force. Playing by hand is the one thing that changes, so the hint
    // that follows must come from that.
    ZoneManager::Instance().SetBattleAuto(false);
    Battle().RestartBattle();
    placeOne();
    SeeLine("한꺼번에 부를수록 소환마력이 더 든다네");
    EXPECT_TRUE(isTold()) << "once is enough";
}

TEST_F(ByHand, WhereOneMoreCostsMuchItIsForTheNextTurn) {
    Begin(2103);
    const auto dear = Changed<JsonData::BattleConfig>(&StaticTables::_BattleConfig, [](auto& config) {
        for (auto& [key, row] : config.SummonCfg) row.nMultiSummon = {0, 100'000};
    });
    Battle().RestartBattle();
    client->See("SummonDone");
    TouchPet(0);
    Touch("PetFootBoard4");
    SeeLine("다음 친구는 다음 차례에!");
    Touch("SummonDone");
    AwaitCommand();
    const auto ticks = [this] {
        Touch("SummonButton");
        // The search also finds choices that are hidden, so those are filtered out. The panel is
        // closed again before returning, which lets this run twice in the same turn.
        const auto count = std::ranges::count_if(World::Current().FindAll<BattleChoice>(), [](auto* choice) {
            return choice->Owner().IsShown() && choice->Card().Has(CardCell::Mark::Ticked);
        });
        Touch("SummonDone");
        return count;
    };
    EXPECT_EQ(ticks(), 1);
    Side().ForEach([](TargetBase& unit) {
        // The cast spares whoever is not a pet, as the summoner has to stay for the panel to be
        // opened again.
        if (dynamic_cast<PetBase*>(&unit)) unit.Owner().Destroy();
    });
    EXPECT_EQ(ticks(), 0) << "who has fallen stands no longer there";
}

TEST_F(ByHand, OneTouchPlacesTheTeamWhereItStands) {
    Begin(2103);
    // Both are read before the touch, since placing the team takes the price from the mana.
    const int mana = Mana(), price = Side().WholeTeam().price;
    Touch("WholeTeam");
    ASSERT_GT(Side()._TempSummonPet.size(), 1u);
    EXPECT_EQ(Mana(), mana - price);
    for (const auto& pet : Side()._TempSummonPet) {
        const auto place =
            std::ranges::find(Side().loadout.deck, pet->GetPetData().uid(), &Data::sentry_slot::m_petIdx);
        // Deck slots count from one and footboards from zero: a pet in slot 5 stands on board 4.
        EXPECT_EQ(pet->GetPetFootboard()->number, place->m_bSlotNum - 1);
    }
    Touch("SummonDone");
    // Placed pets are held in this list until the summoning is confirmed, and confirming empties
    // it.
    EXPECT_TRUE(Side()._TempSummonPet.empty());
}

TEST_F(ByHand, ASkillAsksForItsTarget) {
    constexpr int FALLING_STAR = 40;  // in mana
    Begin(2103);
    TouchPet(0);
    Touch("PetFootBoard4");
    Touch("SummonDone");
    AwaitCommand();
    const int mana = Mana();
    Touch("SkillButton");
    // Held a tenth of a second beyond the limit, so that the touch counts as a long press and not
    // as a choice.
    TouchChoice("SkillPanel", 0, ::Touch::LongPressDelay() + 0.1);
    EXPECT_FALSE(Battle().isSelectMode) << "held, it only explains itself";
    EXPECT_TRUE(ItemTooltip::Instance()->IsShown());
    TouchChoice("SkillPanel", 0);
    EXPECT_TRUE(Battle().isSelectMode);
    EXPECT_EQ(Mana(), mana);
    Touch("SkillClose");
    EXPECT_FALSE(Battle().isSelectMode);
    Touch("SkillButton");
    // The foes all get the same name, as it does not matter which of them is touched. With the
    // skill panel open but no skill chosen, the touch shows the foe's effects instead of casting.
    Battle().Side(Data::ControlType::Enemy).ForEach([](TargetBase& foe) { foe.Owner().SetName("Foe"); });
    Touch("Foe");
    client->See("BattleBuffList");
    EXPECT_EQ(Mana(), mana) << "nothing is cast before it is chosen";
    Touch("BattleBuffList/Close");
    // Using the skill brings back the choice of a target, so the same touch on a foe now casts and
    // the mana falls by exactly 40.
    Touch("SkillUse");
    EXPECT_TRUE(Battle().isSelectMode);
    Touch("Foe");
    EXPECT_EQ(Mana(), mana - FALLING_STAR);
    EXPECT_FALSE(client->Sees("BattleBuffList"));
    // Nothing is to be picked now: the finger asks about who it touches.
    Side().At(CellPos::Of(4))->Owner().SetName("Friend");
    Touch("Friend");
    client->See("BattleBuffList");
}

TEST_F(ByHand, ABossTellsWhatItsSkillsDo) {
    constexpr int THORNANTLER = 11036;
    Begin(2103, THORNANTLER);
    client->See("BossStatus");
    const auto skills = World::Current().FindObject("BossStatus")->GetAllBelow<ItemPortrait>();
    ASSERT_EQ(skills.size(), 3u);
    // The portraits are reached through their place in the status, so the middle one gets a name
    // for the touch.
    skills[1]->Owner().SetName("Skill");
    Touch("Skill");
    client->Until("the tooltip", [] { return ItemTooltip::Instance()->IsShown(); });
    SeeLine("36%");  // how likely it is, as the boss fights

    EXPECT_FALSE(client->Sees("StageInfo"));
    TargetBase* boss = nullptr;
    Battle().Side(Data::ControlType::Enemy).ForEach([&](TargetBase& foe) {
        // The cast to a reference throws if a foe's state is not PetData. Should several match,
        // the last one visited is kept.
        if (dynamic_cast<const PetData&>(foe.GetState()).monsterType == 3) boss = &foe;
    });
    ASSERT_TRUE(boss);
    boss->DeadEnd();
    client->Until("the stage in its place",
                  [this] { return client->Sees("StageInfo") && !client->Sees("BossStatus"); });
}

TEST_F(ByHand, WhenABossFallsTheOtherOneIsToldOf) {
    constexpr int THORNANTLER = 11036, HIS_FRIEND = 300201;
    Begin(2103, THORNANTLER);
    // Makes a second monster of this battle a boss. It has to happen before the restart, which
    // builds the foes anew, and it must last until the end of the test.
    const Changed<JsonData::StageTable> promoted(&StaticTables::_StageTable, [](auto& stages) {
        stages.monster[HIS_FRIEND].m_bmonstertype = JsonData::Monster::BOSS;
    });
    Battle().RestartBattle();
    client->See("SummonDone");
    std::vector<TargetBase*> bosses;
    Battle().Side(Data::ControlType::Enemy).ForEach([&](TargetBase& foe) { bosses.push_back(&foe); });
    ASSERT_EQ(bosses.size(), 2u);
    const auto isToldOf = [](const TargetBase* boss) {
        // The bar after the name closes the comparison, so a name that is merely the beginning of
        // another does not match.
        return TextOf("BossStatus").starts_with(boss->GetState().GetName() + "|");
    };
    // Afterwards the second entry is the boss being shown, whichever order the foes came in. Its
    // fall must bring up the first.
    if (isToldOf(bosses[0])) std::swap(bosses[0], bosses[1]);
    EXPECT_TRUE(isToldOf(bosses[1]));
    bosses[1]->DeadEnd();
    client->Until("the other one", [&] { return client->Sees("BossStatus") && isToldOf(bosses[0]); });
}

TEST_F(ByHand, WhoeverComesBackHearsWhatBecameOfTheFight) {
    Begin(2103);
    // The lobby is loaded without ending the battle, so the fighting flag is still set on arrival.
    // The line is told because of it, and the flag is cleared.
    ResMgr::LoadLobby();  // as after a start of the game: nobody has won, lost or left
    SeeLine("하다 만 전투는 끝났어요.");
    EXPECT_FALSE(GlobalData::Instance()->appData.isFighting);
}

TEST_F(ByHand, WhatIsOverCannotBeGivenUp) {
    Begin(2103);
    Touch("ExitButton");
    client->See("DealMeter");
    Touch("PopupOkCancel/Cancel");
    client->Until("the meter closed as before", [this] { return !client->Sees("DealMeter"); });

    // Ends the battle as lost. From here on the exit button must not open its question, though it
    // can still be touched.
    Battle().BattleEnd(false);
    Touch("ExitButton");
    client->Pass(0.3);
    EXPECT_FALSE(client->Sees("PopupOkCancel"));
    client->See("BattleLose");
    EXPECT_THAT(TextOf("BattleLose"), testing::HasSubstr("아무도 부르지 않았어요."));
    EXPECT_FALSE(GlobalData::Instance()->appData.isFighting);
    Touch("RetryBattle");
    client->See("SummonDone");
    EXPECT_TRUE(GlobalData::Instance()->appData.isFighting);
    Touch("ChatButton");
    client->See("ChatMain");
    // This time the chat is open when the battle ends, so the news has to come as a line.
    Battle().BattleEnd(false);
    SeeLine("전투가 끝났어요.");
}

TEST_F(ByHand, WhoeverIsStunnedReadsWhyNoTurnComes) {
    Begin(2103);
    TouchPet(0);
    Touch("PetFootBoard4");
    Touch("SummonDone");
    AwaitCommand();
    // Spends the current turn first, so that the stun strikes while she waits for the next one.
    Touch("FocusButton");
    SummonerBase& summoner = *Side()._Summoner;
    const auto stun = std::make_shared<SkillActionData>();
    // The action and the condition it adds both get the type. With one turn left, the test can see
    // the stun come and also run out.
    stun->type = stun->addCondition->type = Skill::Type::STUN;
    stun->addCondition->leftTurn = 1;
    stun->target = &summoner;
    summoner.ApplyAction(stun, true);
    WaitFor("TurnCall", "기절했어요!");
    client->Until("the end of the stun", [&] { return !summoner.IsStun(); });
    WaitFor("TurnCall", "내 차례");
}

TEST_F(ByHand, WhatBeatsTheSummonerIsSeenAtNormalSpeed) {
    const auto isFast = [] { return Time::Scale() == 2; };
    Begin(2103);
    Touch("SpeedButton");
    client->Until("double speed", isFast);
    // A loss far beyond her health, so that she falls at one blow while double speed is on.
    Side()._Summoner->HPChange(-1'000'000);
    client->Until("normal speed", [&] { return !isFast(); });
    Battle().BattleEnd(false);
    client->See("BattleLose");
    EXPECT_FALSE(isFast());
    Touch("RetryBattle");
    client->See("SummonDone");
    // Normal speed was a passing state: the chosen speed is kept and returns with the new battle.
    EXPECT_TRUE(isFast()) << "as it was chosen";
}

TEST_F(ByHand, WhoeverFellBesideAFriendIsToldToStandApart) {
    // Builds a blow by hand. Two blows with the same use count as one skill that struck both pets,
    // while different uses are separate attacks. The cell must be occupied, which placing the
    // whole team sees to for 0 and 1.
    const auto strike = [](int place, const char* role, float use, float value) {
        TargetBase& pet = *Side().At(CellPos::Of(place));
        const auto blow = std::make_shared<SkillActionData>();
        blow->sidx = use;
        blow->roleIdx = role;
        blow->type = Skill::Type::PHYSICAL_ATT;
        blow->value = value;
        blow->target = &pet;
        pet.ApplyAction(blow, false);
    };
    Begin(1103);
    // The size of the team matters to the advice: five find room apart from each other against
    // gale, but not against rockslide.
    ASSERT_EQ(Side().loadout.petDatas.size(), 5u);
    const auto told = HasSubstr("떨어져 서면");
    const struct {
        const char* role;
        float firstLoss, secondUse;
        testing::Matcher<std::string> advice;
        // Compared with the third row, which earns the advice, the first changes the second use,
        // the second makes the first loss too small to kill, and the fourth changes the skill.
        const char* why;
    } cases[] = {{"gale", 1e6, 2, Not(told), "one after the other"},
                 {"gale", 1, 1, Not(told), "nobody fell"},
                 {"gale", 1e6, 1, told, "five can stand crosswise"},
                 {"rockslide", 1e6, 1, Not(told), "only four are not around each other"}};
    for (const auto& row : cases) {
        Touch("WholeTeam");
        Touch("SummonDone");
        AwaitCommand();
        strike(0, row.role, 1, row.firstLoss);
        // The neighbour loses a single point. It needs to be hit by the same use, not to fall.
        strike(1, row.role, row.secondUse, 1);
        Battle().BattleEnd(false);
        client->See("BattleLose");
        EXPECT_THAT(TextOf("BattleLose"), row.advice) << row.why;
        // Brings back the summoning panel and a living team for the next row.
        Touch("RetryBattle");
    }
}

TEST_F(ByHand, ANewBattleShowsNothingOfTheLast) {
    Begin(2103);
    const World& world = World::Current();
    // Counted in a fresh battle, so a body or text left over from the last one would show as a
    // higher number.
    const size_t bodies = world.FindAll<UnitModel>().size(), texts = world.FindAll<BattleHud>().size();
    TargetBase* foe = nullptr;
    Battle().Side(Data::ControlType::Enemy).ForEach([&](TargetBase& unit) { foe = &unit; });
    foe->ShowHudText("99", BattleColor::DAMAGE);
    foe->DeadEnd();  // it still falls
    // Short enough that the number is still floating and the foe still falling when the battle
    // restarts.
    client->Pass(0.05);
    Battle().RestartBattle();
    client->Pass(0.05);
    EXPECT_EQ(world.FindAll<UnitModel>().size(), bodies);
    EXPECT_EQ(world.FindAll<BattleHud>().size(), texts);
}

TEST_F(ByHand, WhoLeavesIsBackInTheLobbyAtNormalSpeed) {
    Begin(2103);
    Touch("SpeedButton");
    Touch("RetryButton");
    EXPECT_TRUE(GlobalData::Instance()->isAutoRetry);
    Touch("ExitButton");
    Touch("Ok");
    client->See("LobbyScene");
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_FALSE(GlobalData::Instance()->isAutoRetry);
    EXPECT_FALSE(GlobalData::Instance()->appData.isFighting);
    // Leaving sends no end of battle to the server, unlike a victory, which sends one.
    EXPECT_EQ(CountOf(HttpProtocol::P_GAME_BATTLE_END), 0u);
}

TEST_F(ByHand, ABarWhoseManaWasStolenIsNotFull) {
    struct Peek : GaugeBar {
        // A derived class may not read a protected member through a plain GaugeBar. Naming it
        // through Peek gives a pointer to a member of GaugeBar itself, which then works on a bar
        // of that type.
        static float Of(const GaugeBar& bar) { return bar.*(&Peek::value); }
    };
    Begin(1102);
    TouchPet(0);
    Touch("PetFootBoard1");
    Touch("SummonDone");
    AwaitCommand();  // the rat has been there
    const auto bars = World::Current().FindObject("SummonerStatus")->GetAllBelow<GaugeBar>();
    // The gauge holds a share, so the bar has to stand below three tenths, in keeping with the
    // mana left.
    EXPECT_LT(Peek::Of(*bars.at(1)), 0.3f) << Mana() << " are left";
}

TEST_F(ByHand, WhoStoleTheManaIsToldUntilSomethingIsChosen) {
    constexpr double LONGER_THAN_READING = 12;
    Begin(1102);
    TouchPet(0);
    Touch("PetFootBoard1");
    Touch("SummonDone");
    AwaitCommand();
    // Takes exactly what is there and leaves her at zero, so that the theft is worth telling.
    Side()._Summoner->MpChange(-Mana());  // a veteran has plenty
    SeeLine("훔쳐 간 소환마력");
    client->Pass(LONGER_THAN_READING);
    // The second search looks for another part of the words after twelve seconds, so the line must
    // outlast its usual reading time. Choosing a command is what ends it.
    SeeLine("마력도둑쥐");
    Touch("FocusButton");
    client->Until("silence", [] { return !LinePlace::Current()->IsTaken(); });
    EXPECT_TRUE(GlobalData::Instance()->appData.isTheftTold);
}
