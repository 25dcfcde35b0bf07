// The sign-in's answers, and answers that name what is not there.
#include <set>

#include "net/commands/guild.h"
#include "net/commands/tutorial.h"
#include "net/dispatcher.h"
#include "sandbox/game/commands/families.h"
#include "signals/title.h"
#include "signals/world.h"
#include "tests/support/journey/model_journey.h"

namespace {

// Gives hand-written answers straight to the dispatcher, so that a test decides on everything the
// server says. The members are appended to the common head and therefore begin with a comma. The
// packet is the request that the answer belongs to, for handlers that need to look at it.
class AnswersTest : public Journey {
protected:
    // Whether it was taken.
    static bool Receive(HttpProtocol command, const std::string& members, std::any packet = {}) {
        // Set by the callback, which runs only for an answer that was accepted. It has to run
        // before ReceiveProc returns, since it refers to this local variable.
        bool isTaken = false;
        const std::string json =
            R"({"cmd":)" + std::to_string(static_cast<int>(command)) + R"(,"errno":0)" + members + "}";
        Dispatcher::ReceiveProc({.json = json,
                                 .text = JsonDocument(json),
                                 .cmd = command,
                                 .callback = [&](const std::string&) { isTaken = true; },
                                 .refusal = {},
                                 .packet = std::move(packet)});
        return isTaken;
    }
};

// A command that was forgotten on either side would be noticed only by the one who touches its button.
TEST(Commands, AreServedAndTheirAnswersTaken) {
    using enum HttpProtocol;
    // The markers are skipped altogether. The others are served like any command, but nothing
    // handles their answers, which have no more to say than the head.
    const std::set<HttpProtocol> markers{P_USER, P_GAME},
        sayItAllInTheHead{P_USER_SET_NAME,    P_USER_REWARD_HISTORY, P_USER_SET_TUTORIAL,
                          P_USER_CHANGE_CHAR, P_SET_PET_DECK,        P_BETATEST_LOG};
    for (HttpProtocol command : EnumValues<HttpProtocol>()) {
        if (markers.contains(command)) continue;
        EXPECT_TRUE(std::ranges::any_of(COMMAND_FAMILIES, [command](const GameCommands* family) {
            return family->contains(command);
        })) << EnumName(command);
        // Two truth values that must differ: a command either has a handler or is listed above. A
        // listed command that gains a handler fails here too, which keeps the list up to date.
        EXPECT_NE(Dispatcher::Takes(command), sayItAllInTheHead.contains(command)) << EnumName(command);
    }
}

TEST_F(AnswersTest, WhatIsNotThereChangesNothing) {
    OwnPetEquipment(32101001, 0);
    Enter();
    // Taken after everything is set up, as all cases are compared with this one state.
    const auto before = Known();
    // One answer and whether it should be accepted. Most are, although they change nothing, so
    // only the refused ones say so.
    struct Case {
        HttpProtocol command;
        const char* members;
        bool isTaken = true;
    };
    using enum HttpProtocol;
    // Well-formed answers about a pet, an item or a place that does not exist are accepted and
    // pass without effect. Those that cannot be read, such as a pet list with a number in place of
    // its entries, are refused.
    const Case cases[] = {
        {P_PET_LOCK, R"(,"pet_idx":1,"isLock":1)"},
        {P_PET_SELL, R"(,"pet_idx":1,"pet_sidx":100133)"},
        {P_PET_EQUIP_ITEM, R"(,"pet_item_idx":1,"pet_idx":1)"},
        {P_PET_LIST, R"(,"info":[{"idx":9,"sidx":100133,"status":2}])"},
        {P_PET_LIST, "", false},
        {P_PET_LIST, R"(,"info":7)", false},
        {P_DECK_LIST, R"(,"info":[{"type":4,"deck":1},{"type":1,"deck":6}])"},
        {P_HATCHER_LIST, R"(,"info":[{"hatcher_num":0,"hatchstone_item_idx":1},{"hatcher_num":99}])"},
        {P_SET_HATCHER, R"(,"hatcher_num":1,"hatch":{"hatcher_num":1,"hatchstone_item_idx":20490001})"},
        {P_GAME_PET_LEVEL_UP, R"(,"pets_info":[{"idx":1,"lv":9}])"},
        {P_ITEM_SELL, R"(,"item_objs":[{"item_idx":1,"item_sidx":10110001,"item_cnt":3}])"},
        {P_ITEM_LOCK, R"(,"item_idx":1,"item_sidx":10110001,"isLock":1)"},
        {P_ITEM_EQUIP, R"(,"item_idx":1,"item_sidx":30101001,"is_equip":9)"},
        {P_ITEM_ENCHANT, R"(,"success":1)"},
        {P_USER_ASSET_INFO, ""},
        {P_ITEM_GIVE_FOOD, "", false},
        {P_ITEM_STACK_LIST, R"(,"list":[{"idx":1,"sidx":99999999,"cnt":5}])"},
        {P_SKILL_BOOK_LEARN, R"(,"item_idx":1,"item_sidx":10310002)"},
        {P_ITEM_PET_EQUIP_SOFTEN, R"(,"delete_item":[{"item_idx":1,"item_sidx":32101001}])"},
        {P_SHOP_ITEM_LIST, R"(,"shop_ConfigInfo":{"m_nshopgroup":5},"list":[],"left_Time":1)"},
        {P_USER_MISSION_UPDATE, R"(,"mission_info":{"qidx":900001,"process_cnt":1})"},
        {P_USER_LOGIN, R"(,"rnd":"12x","info":{"uuid":"other","reg_status":0})", false},
        {P_SET_PET_DISASSEMBLE, R"(,"item":[{"idx":1,"sidx":20200133,"cnt":1}])", false},
    };
    for (const auto& [command, members, isTaken] : cases) {
        EXPECT_EQ(Receive(command, members), isTaken) << EnumName(command) << members;
        // Checked after each case, so that the first failure names the command that caused the
        // change.
        EXPECT_EQ(Known(), before) << EnumName(command) << members;
    }
    // The refused sign-in above carried this name, and nothing of it may have been kept.
    EXPECT_NE(PacketGlobal::uuid, "other");
    // A real request still goes through after all of these answers. The leading colons choose the
    // packet type, since the enumerator of the same name hides it in this function.
    Ask(::P_PET_LOCK{wolf, WOLF, LOCK_TYPE::LOCK});
}

TEST_F(AnswersTest, OnlyTheirOwnListEndsSubQuests) {
    Enter();
    // A reference and not a copy, so the checks below see what the answers do to the list itself.
    const auto& quests = *User().GetQuestList(Data::QUEST_GROUP::SUB);
    // With an empty list the checks below would prove nothing.
    ASSERT_FALSE(quests.empty());
    const char* nothing = R"(,"quest_list":[],"data":{})";
    // The answer is the same both times, and only the request tells which quests it is about. An
    // empty daily list must therefore leave the sub quests alone.
    EXPECT_TRUE(Receive(HttpProtocol::P_GUILD_QUEST_LIST, nothing, P_GUILD_QUEST_LIST{QUEST_TYPE::DAILY}));
    EXPECT_FALSE(quests.empty());
    EXPECT_TRUE(Receive(HttpProtocol::P_GUILD_QUEST_LIST, nothing, P_GUILD_QUEST_LIST{QUEST_TYPE::SUB}));
    EXPECT_TRUE(quests.empty());
}

TEST_F(AnswersTest, ARepeatedGainIsShownOnce) {
    Enter();
    // The same entry comes twice in one answer. It must be shown as a single gain of 8, neither as
    // two lines nor as 16.
    const std::string goods = R"({"idx":77,"sidx":10110002,"cnt":8})";
    EXPECT_TRUE(Receive(HttpProtocol::P_ITEM_BUY_ITEM,
                        R"(,"itemList":{"stack_items":[)" + goods + "," + goods + "]}"));
    EXPECT_EQ(Shown(), "아이템 획득완료 아이템을 획득하였습니다. 10110002+8\n");
}

TEST_F(AnswersTest, TheSignInGoesOnAsTheServerSays) {
    // Static, so that the steps below can reach it without capturing anything. It is cleared first
    // because it would keep its contents if the test ran again in the same process.
    static std::vector<std::string> steps;
    steps.clear();
    // The steps are shared with the rest of the program, so the real ones are kept and put back
    // once the order has been checked.
    const auto kept = std::tuple(TitleSteps::LoginSucc, TitleSteps::LOGIN, TitleSteps::StartTutorial);
    TitleSteps::StartTutorial.take = [] { steps.push_back("tutorial"); };
    TitleSteps::LoginSucc.take = [] { steps.push_back("enter"); };
    TitleSteps::LOGIN.take = [] { steps.push_back("login"); };
    // The answers differ only in their registration status. The rnd member comes as text and has
    // to end up as the number 12.
    auto login = [](int status) {
        return Receive(HttpProtocol::P_USER_LOGIN,
                       R"(,"rnd":"12","info":{"uuid":"u","cidx":5,"name":"Mori","reg_status":)" +
                           std::to_string(status) + "}");
    };
    // Status 2 is refused and asks for nothing, while 0 is accepted and asks for a character to be
    // created.
    EXPECT_FALSE(login(2));
    EXPECT_FALSE(TitleSceneSignals::isCharacterCreate.Take());
    EXPECT_TRUE(login(0));
    EXPECT_TRUE(TitleSceneSignals::isCharacterCreate.Take());
    EXPECT_TRUE(Receive(HttpProtocol::P_USER_CREATE_CHAR, R"(,"name":"Mori")"));
    EXPECT_TRUE(login(1));
    EXPECT_TRUE(Receive(HttpProtocol::P_GET_TUTO_TAMING_LIST, R"(,"pets":[{"sidx":100122}])"));
    EXPECT_EQ(TutorialSceneSignals::tutoTamingList.Take()->pets.at(0).sidx, 100122);
    EXPECT_TRUE(Receive(HttpProtocol::P_SET_TEMP_TUTO_PET, R"(,"temp_info":{"sidx":100133})"));
    EXPECT_EQ(TutorialBattleMapSignals::result.Take()->temp_info.sidx, 100133);
    // Looks at the whole exchange at once: each step is taken exactly one time and in this order,
    // however many answers lie between them.
    EXPECT_THAT(steps, testing::ElementsAre("login", "enter", "tutorial"));
    EXPECT_EQ(PacketGlobal::rnd, 12);
    std::tie(TitleSteps::LoginSucc, TitleSteps::LOGIN, TitleSteps::StartTutorial) = kept;

    // The server chosen in the options wins, once.
    Data::GlobalData::forcedServerChange = "game_ko";
    EXPECT_TRUE(Receive(HttpProtocol::P_GET_MYSERVER, R"(,"server":"game_en")"));
    EXPECT_EQ(global.currentServerName, "game_ko");
    // Exactly the same answer again, but the first one has used up the forced choice, so now the
    // server's word counts.
    EXPECT_TRUE(Receive(HttpProtocol::P_GET_MYSERVER, R"(,"server":"game_en")"));
    EXPECT_EQ(global.currentServerName, "game_en");
}

}  // namespace
