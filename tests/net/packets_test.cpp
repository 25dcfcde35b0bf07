// What goes over the wire: envelopes, argument lists, and what the log may show of them.
#include <gmock/gmock.h>

#include "core/global/global_data.h"
#include "net/commands/battle.h"
#include "net/commands/craft.h"
#include "net/commands/guild.h"
#include "net/commands/pet.h"
#include "net/commands/progress.h"
#include "net/packet_global.h"
#include "net/secrets.h"

namespace {

struct PacketTest : testing::Test {
    void SetUp() override {
        PacketGlobal::uuid = "U";
        PacketGlobal::cidx = 5'000'000'000;
        PacketGlobal::rnd = 77;
    }
    void TearDown() override {
        PacketGlobal::uuid.clear();
        PacketGlobal::cidx = PacketGlobal::rnd = 0;
    }
    World world{std::make_unique<ManualClock>()};
};

}  // namespace

TEST_F(PacketTest, ArgumentsTravelInTheirOrder) {
    PetDeck deck{.type = 3, .deck = 2};
    deck.slots["S1"] = {.m_bSlotNum = 1, .m_bEntry = 1, .m_petIdx = 9};
    ItemCombineLab order{.nCookItemIdx = 4, .nCookItemCnt = 1, .btKind = 300};
    order.list[2].push_back({.nItemIdx = 6, .nItemCnt = 3});
    const std::string who = R"("U",5000000000)";
    const std::pair<SendInfo, std::string> cases[] = {
        {GetData(P_PET_LIST()), who},
        {GetData(P_USER_LOGIN{.uuid = "A", .deviceType = 1, .linkType = 2, .version = "1.0", .store = "s"}),
         R"("A",1,2,"1.0","s")"},
        {GetData(P_SET_SERVER_SEL{.uuid = "A", .server = "game_ko"}), R"("A","game_ko")"},
        {GetData(P_USER_ASSET_INFO()), who + ",null"},
        {GetData(P_USER_ASSET_INFO{.type = ""}), who + R"(,"")"},
        {GetData(P_USER_MISSION_UPDATE{.mission_sidx = 600001, .type = QUEST_TYPE::ASSIGNMENT, .count = 2}),
         who + ",600001,5,2"},
        {GetData(P_SET_PET_SKILL{.pet_idx = 1, .pet_sidx = 2}), who + ",1,2,[]"},
        {GetData(P_SET_PET_DECK{.deck = deck}),
         who +
             R"(,{"type":3,"deck":2,"guildSkillNum":0,"slots":{"S1":{"m_bSlotNum":1,"m_bEntry":1,"m_petIdx":9}}})"},
        {GetData(P_ITEM_COMBINE_LAB{.mat_items = order}),
         who +
             R"(,{"nCookItemIdx":4,"nCookItemCnt":1,"btKind":300,"list":{"2":[{"nItemIdx":6,"nItemCnt":3}]}})"},
        {GetData(P_GAME_BATTLE_END{.stageIdx = 1,
                                   .battleID = 2,
                                   .battleMode = BattleType::Boss,
                                   .killMonster = {{.sidx = 8, .level = 3}},
                                   .battleKey = 6,
                                   .isCaptureFail = true}),
         who + R"(,1,2,3,0,0,[],[{"sidx":8,"level":3}],6,0)"},
    };
    for (const auto& [sent, expected] : cases) EXPECT_EQ(sent.info, "[" + expected + "]");
}

TEST_F(PacketTest, TheClockCarriesTheBattleKeyOfTheMoment) {
    P_SERVER_TIME packet;
    Data::GlobalData::Instance()->battlekey = 31;
    Data::GlobalData::Instance()->SetServerTime(1000);
    EXPECT_EQ(
        GetData(packet).ToJson(),
        R"({"cmd":1008,"packet_idx":0,"info":["U",5000000000,31],"bidx":0,"rnd":77,"time_stamp":1000})");
}

TEST(Secrets, AreLeftOutOfLogs) {
    EXPECT_EQ(
        WithoutSecrets(
            R"({"cmd":1001,"rnd" : "12\"3","info":{"uuid":"abc","name":"rnd, uuid"},"keyData":["k",{"a":"}"}],"x":1})"),
        R"({"cmd":1001,"rnd":"...","info":{"uuid":"...","name":"rnd, uuid"},"keyData":"...","x":1})");
    EXPECT_EQ(WithoutSecrets(R"({"uuid)"), R"({"uuid)");
}
