#include "engine/files/files.h"
#include "net/commands/battle.h"
#include "net/commands/pet.h"
#include "net/commands/progress.h"
#include "net/commands/shop.h"
#include "tests/support/sandbox/player.h"

using testing::HasSubstr;

namespace {

using AccountTest = GameTest;

TEST_F(AccountTest, ANewPlayerPassesItsFirstStart) {
    const std::string uuid = "guest-1";
    EXPECT_EQ(player.Ask<P_GET_MYSERVER_RESULT>(P_GET_MYSERVER{uuid, "KO"}).server, "game_ko");
    EXPECT_EQ(player.Ask<P_GET_MYSERVER_RESULT>(P_GET_MYSERVER{uuid, "EN"}).server, "game_en");
    EXPECT_EQ(player.Try(P_SET_SERVER_SEL{uuid, "elsewhere"}), ERR_PARAMS);
    player.Ask<P_SET_SERVER_SEL_RESULT>(P_SET_SERVER_SEL{uuid, "game_en"});
    EXPECT_EQ(player.Ask<P_GET_MYSERVER_RESULT>(P_GET_MYSERVER{uuid, "KO"}).server, "game_en");

    EXPECT_EQ(player.SignIn().reg_status, 0);
    EXPECT_EQ(player.Try(P_USER_CHECK_NICKNAME{""}), ERR_DUP_NICKNAME);
    EXPECT_EQ(player.Try(P_USER_CHECK_NICKNAME{"Mori"}), 0);
    player.Ask<P_USER_CREATE_CHAR_RESULT>(P_USER_CREATE_CHAR{"Mori", 1});
    EXPECT_EQ(player.Try(P_USER_CREATE_CHAR{"Mora", 1}), ERR_CHARACTER_ALREADY_CREATE);
    const auto user = player.SignIn();
    EXPECT_EQ(user.reg_status, 1);
    EXPECT_EQ(user.name, "Mori");
    EXPECT_EQ(user.lv, 1);

    EXPECT_EQ(player.Ask<P_GET_NEW_TUTO_RESULT>(P_GET_NEW_TUTO()).tuto, 0);
    EXPECT_TRUE(player.Ask<P_GET_TUTO_TAMING_LIST_RESULT>(P_GET_TUTO_TAMING_LIST()).pets.empty());
    EXPECT_EQ(player.Try(P_SET_ADD_TUTO_PET()), ERR_DB) << "nothing captured yet";
    for (int species : {100122, 106021}) {
        player.Ask<P_SET_TEMP_TUTO_PET_RESLUT>(P_SET_TEMP_TUTO_PET{species});
        player.Ask<P_SET_ADD_TUTO_PET_RESULT>(P_SET_ADD_TUTO_PET());
    }
    const auto captured = player.Ask<P_SET_TEMP_TUTO_PET_RESLUT>(P_SET_TEMP_TUTO_PET{101012}).temp_info;
    const auto kept = player.Ask<P_SET_CHANGE_TUTO_PET_RESULT>(P_SET_CHANGE_TUTO_PET{1}).pets_list;
    ASSERT_EQ(kept.size(), 2u);
    EXPECT_EQ(kept[1].sidx, 101012);
    player.Ask<P_SET_SEL_TUTOPET_RESLUT>(P_SET_SEL_TUTOPET{1});
    player.Ask<P_SET_NEW_TUTO_RESULT>(P_SET_NEW_TUTO{1});
    EXPECT_EQ(player.Ask<P_GET_NEW_TUTO_RESULT>(P_GET_NEW_TUTO()).tuto, 1);

    // What the loading scene asks for.
    EXPECT_EQ(player.Ask<P_USER_GET_USER_INFO_RESULT>(P_USER_GET_USER_INFO()).user_info->name, "Mori");
    EXPECT_GT(player.Ask<P_SERVER_TIME_RESULT>(P_SERVER_TIME()).server_time, 1'700'000'000);
    EXPECT_GT(player.Ask<P_USER_CHECK_DAILY_RESULT>(P_USER_CHECK_DAILY()).action_point, 0);
    EXPECT_TRUE(player.Ask<P_USER_ATTEND_REWARD_INFO_RESULT>(P_USER_ATTEND_REWARD_INFO()).attends->empty());
    EXPECT_THAT(player.Ask<P_CHAT_GET_CHANNEL_IP_RESULT>(P_CHAT_GET_CHANNEL_IP()).ip, HasSubstr("ws://"));
    auto quests = [&](QUEST_TYPE type) {
        return player.Ask<P_GUILD_QUEST_LIST_RESULT>(P_GUILD_QUEST_LIST{type});
    };
    ASSERT_EQ(quests(QUEST_TYPE::MAIN).quest_list->size(), 1u);
    EXPECT_EQ(quests(QUEST_TYPE::MAIN).quest_list->front().qidx, 100000);
    for (QUEST_TYPE type :
         {QUEST_TYPE::DAILY, QUEST_TYPE::WEEKLY, QUEST_TYPE::MONTHLY, QUEST_TYPE::ASSIGNMENT})
        EXPECT_FALSE(quests(type).quest_list->empty()) << static_cast<int>(type);
    const auto offers = quests(QUEST_TYPE::SUB);
    EXPECT_FALSE(offers.data->empty());
    EXPECT_GT(offers.refresh_left_time, 0);
    const auto pets = player.Ask<P_PET_LIST_RESULT>(P_PET_LIST()).info;
    ASSERT_EQ(pets.size(), 1u);
    EXPECT_EQ(pets[0].sidx, 101012);
    EXPECT_EQ(pets[0].STRJ, captured.STRJ);
    const auto assets = player.Ask<P_USER_ASSET_INFO_RESULT>(P_USER_ASSET_INFO{.type = ""});
    ASSERT_EQ(assets.equip.size(), 1u);
    EXPECT_EQ(assets.equip[0].isEquip, 1);
    EXPECT_EQ(assets.skill_book.size(), 2u);
    EXPECT_FALSE(assets.stack.empty());
    const auto decks = player.Ask<P_DECK_LIST_RESULT>(P_DECK_LIST()).info;
    ASSERT_EQ(decks.size(), 1u);
    EXPECT_EQ(decks[0].S2P, pets[0].idx);
    EXPECT_EQ(player.Try(P_HATCHER_LIST()), 0);
    EXPECT_EQ(player.Try(P_BUY_SKILL_POINT_INFO()), 0);
    EXPECT_EQ(player.Try(P_USER_SKILL_EQUIPLIST()), 0);
    EXPECT_EQ(player.Try(P_GUILD_SKILL_LIST()), 0);
    EXPECT_EQ(player.Try(P_LABYRINTH_INFO()), 0);
    EXPECT_EQ(player.Try(P_DAILY_STAGE_INFO()), 0);
    EXPECT_FALSE(player.Ask<P_GET_BUFF_INFO_RESULT>(P_GET_BUFF_INFO()).buff_info);
    EXPECT_EQ(player.Try(P_ACC_CONNECT_INFO()), 0);
    EXPECT_EQ(player.Ask<P_PVP_MYRANK_RESULT>(P_PVP_MYRANK()).score, 0);

    TestPlayer other(sandbox, "guest-2");
    other.SignIn();
    EXPECT_EQ(other.Try(P_USER_CREATE_CHAR{"Mori"}), ERR_DUP_NICKNAME);
    EXPECT_NE(other.cidx, player.cidx);
}

TEST_F(AccountTest, OnlyTheLatestLoginAndWellFormedRequestsCount) {
    player.Begin("Mori");
    const int before = player.rnd;
    player.SignIn();
    EXPECT_NE(player.rnd, before);
    player.rnd = before;
    EXPECT_EQ(player.Try(P_PET_LIST()), ERR_RNKDEY);
    player.SignIn();
    ++player.cidx;
    EXPECT_EQ(player.Try(P_PET_LIST()), ERR_PARAMS);
    for (const std::string text : {"", "[]", "{\"cmd\":2000}", "{\"cmd\":1,\"info\":[\"guest-1\",1]}"})
        EXPECT_EQ(player.ErrorOf(player.Post(text)), ERR_PARAMS) << text;
}

TEST_F(AccountTest, ARepeatedRequestBuysOnce) {
    player.Begin("Mori");
    player.Change([](GameAccount& account) { account.user.cristal1 = 300; });
    const std::string late = player.Envelope(P_SERVER_TIME());
    const std::string purchase = player.Envelope(P_USER_HATCH_UNLOCK{1});
    player.Change([](GameAccount& account) { account.user.gold = 50000; });
    const std::string first = player.Post(purchase);
    EXPECT_EQ(player.ErrorOf(first), 0);
    EXPECT_EQ(player.Post(purchase), first);
    sandbox.Game().MoveClock(1);
    EXPECT_EQ(player.ErrorOf(player.Post(late)), 0);
    EXPECT_EQ(player.Post(purchase), first) << "something older has come in between";
    EXPECT_EQ(player.Account().user.incubator, 2);
    EXPECT_EQ(player.Account().user.gold, 30000);
}

TEST_F(AccountTest, TestsDecideWhatGoesWrong) {
    player.Begin("Mori");
    sandbox.Game().RefuseNext(ERR_LOCKED_PET, 1, HttpProtocol::P_DECK_LIST);
    EXPECT_EQ(player.Try(P_PET_LIST()), 0);
    EXPECT_EQ(player.Try(P_DECK_LIST()), ERR_LOCKED_PET);
    EXPECT_EQ(player.Try(P_DECK_LIST()), 0);
    const auto journal = sandbox.Game().Journal();
    EXPECT_EQ(journal[journal.size() - 2].cmd, HttpProtocol::P_DECK_LIST);
    EXPECT_EQ(journal[journal.size() - 2].error, ERR_LOCKED_PET);

    const int64_t now = player.Ask<P_SERVER_TIME_RESULT>(P_SERVER_TIME()).server_time;
    sandbox.Game().MoveClock(86400);
    EXPECT_GE(player.Ask<P_SERVER_TIME_RESULT>(P_SERVER_TIME()).server_time, now + 86400);
}

TEST(AccountFilesTest, AccountsOutliveTheProcessAndDamagedOnesArePutAside) {
    TestFolder folder;
    const SandboxOptions options{.content = BUILD_DIR "/content/server", .accounts = folder.path};
    int64_t pet = 0;
    {
        Sandbox sandbox(options);
        sandbox.Start();
        TestPlayer player(sandbox, "guest-1");
        player.Begin("Mori");
        pet = player.Account().pets.front().idx;
        EXPECT_THROW(Sandbox{options}, std::runtime_error) << "both would write what they once read";
    }
    std::string file;
    for (const auto& entry : std::filesystem::directory_iterator(folder.path))
        if (entry.path().extension() == ".json") file = entry.path();
    {
        Sandbox sandbox(options);
        sandbox.Start();
        TestPlayer player(sandbox, "guest-1");
        EXPECT_EQ(player.SignIn().name, "Mori");
        EXPECT_EQ(player.Ask<P_PET_LIST_RESULT>(P_PET_LIST()).info.front().idx, pet);
    }
    std::string twins = *ReadWholeFile(file);
    const size_t pets = twins.find("\"pets\":[") + 8, end = twins.find("}]", pets);
    twins.insert(end + 1, "," + twins.substr(pets, end + 1 - pets));
    for (const std::string& damaged : {ReadWholeFile(file)->substr(0, 200), twins}) {
        WriteWholeFile(file, damaged);
        Sandbox sandbox(options);
        sandbox.Start();
        TestPlayer player(sandbox, "guest-1");
        EXPECT_EQ(player.SignIn().name, "Mori") << "from the last good one";
        EXPECT_EQ(ReadWholeFile(file + ".damaged"), damaged);
    }

    std::filesystem::remove(file);
    {
        Sandbox sandbox(options);
        sandbox.Start();
        TestPlayer player(sandbox, "guest-1");
        EXPECT_EQ(player.SignIn().name, "Mori") << "its file is gone, the one before it is there";
    }

    const std::string damaged = "{";
    WriteWholeFile(file, damaged);
    std::filesystem::remove(file + ".last");
    Sandbox sandbox(options);
    sandbox.Start();
    TestPlayer player(sandbox, "guest-1");
    const std::string answer = player.Post(player.Envelope(P_USER_LOGIN{.uuid = "guest-1"}));
    EXPECT_EQ(player.ErrorOf(answer), ERR_DB);
    EXPECT_THAT(answer, HasSubstr("err_type"));
    EXPECT_EQ(player.Try(P_USER_REGISTER{.uuid = "guest-1"}), ERR_DB);
    EXPECT_EQ(ReadWholeFile(file), damaged);
}

TEST(AccountFilesTest, WhatHasLeftTheTablesHasBecomeSomethingElse) {
    constexpr int OLD_KEY = 20610043, KEY = 20610042;
    TestFolder folder;
    const SandboxOptions options{.content = BUILD_DIR "/content/server", .accounts = folder.path};
    {
        Sandbox sandbox(options);
        sandbox.Start();
        TestPlayer player(sandbox, "guest-1");
        player.Begin("Mori");
        player.Change([](GameAccount& account) {
            for (const int key : {KEY, OLD_KEY}) {
                StackItem& stack = account.bag.stack.emplace_back();
                stack.idx = ++account.lastIdx;
                stack.sidx = key;
                stack.cnt = 2;
            }
            account.mails.front().itemList = {{OLD_KEY, 3}};
            account.today.stages = {101};
        });
    }
    Sandbox sandbox(options);
    sandbox.Start();
    TestPlayer player(sandbox, "guest-1");
    player.SignIn();
    EXPECT_EQ(player.Try(P_MAIL_RECEIVE{.midx = 0}), 0);
    const std::vector<StackItem> bag = player.Account().bag.stack;
    EXPECT_EQ(std::ranges::count(bag, OLD_KEY, &StackItem::sidx), 0);
    EXPECT_EQ(std::ranges::find(bag, KEY, &StackItem::sidx)->cnt, 2 + 2 + 3);
    EXPECT_EQ(player.Account().chores, std::vector{101}) << "what was won today was won once";
}

}  // namespace
