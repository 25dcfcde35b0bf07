// What becomes of an answer: accepted, refused, or of no use.
#include "core/res_mgr.h"
#include "engine/layout/template.h"
#include "net/commands/guild.h"
#include "net/commands/pet.h"
#include "net/commands/user.h"
#include "signals/title.h"
#include "tests/net/link.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

const std::string UNUSABLE = "통신 오류가 발생하였습니다.";

int handled;
int registrations;

class AnswersTest : public LinkTest {
protected:
    void SetUp() override {
        handled = registrations = 0;
        Dispatcher::registerUser = [] { return ++registrations < 2; };
        ResMgr::startScene = [] { return Template::Read("<Scene/>", "Init"); };
    }
    void TearDown() override {
        Dispatcher::registerUser = nullptr;
        SignalBase::ResetAll();
    }

    const AnswerHandlers counting{{HttpProtocol::P_PET_LIST, +[](P_PET_LIST_RESULT answer) {
                                       handled += static_cast<int>(answer.info.size());
                                       if (answer.info.size() == 3) throw std::runtime_error("three pets");
                                       return std::string(answer.info.size() == 2 ? "two are a pair" : "");
                                   }}};

    template <class Packet>
    std::vector<std::string> Answered(const Packet& packet, std::string text) {
        happened.clear();
        answer = std::move(text);
        HttpManager::SendPost(packet, LoadingOption::Full, Note("answered"), NoteRefusal());
        EXPECT_TRUE(UntilQuiet());
        EXPECT_EQ(overlay, "");
        return happened;
    }
};

}  // namespace

TEST_F(AnswersTest, TheHandlerComesBeforeTheSender) {
    HttpManager::SendPost(P_PET_LIST(), LoadingOption::Full, [&](const std::string& json) {
        EXPECT_EQ(handled, 1);
        happened.push_back(json);
    });
    answer = R"({"cmd":2000,"errno":0,"error":{"err_type":"slow"},"info":[{"idx":5000000000}]})";
    ASSERT_TRUE(UntilQuiet());
    EXPECT_THAT(happened, ElementsAre(*answer));
}

TEST_F(AnswersTest, EachErrorNumberHasItsTreatment) {
    EXPECT_THAT(Answered(P_PET_LIST(), R"({"cmd":2000,"errno":-2006})"),
                ElementsAre("refused", "-2006\n[-2006]"));
    pressOk();
    EXPECT_FALSE(ResMgr::IsRestarting());
    for (std::string number : {"-1", "-1000", "-1027"}) {
        EXPECT_THAT(Answered(P_PET_LIST(), R"({"cmd":2000,"errno":)" + number + "}"),
                    ElementsAre("refused", number + "\n[" + number + "]"));
        pressOk();
        EXPECT_TRUE(ResMgr::IsRestarting());
        ResMgr::RestartDone();
    }

    EXPECT_THAT(Answered(P_USER_LOGIN(), R"({"cmd":1001,"errno":-1011})"), IsEmpty());
    EXPECT_EQ(registrations, 1);
    EXPECT_THAT(Answered(P_PET_LIST(), R"({"cmd":2000,"errno":-1011})"),
                ElementsAre("refused", "-1011\n[-1011]"));
    EXPECT_EQ(registrations, 1);
    EXPECT_THAT(Answered(P_USER_LOGIN(), R"({"cmd":1001,"errno":-1011})"),
                ElementsAre("refused", "-1011\n[-1011]"))
        << "registering did not help";

    EXPECT_THAT(Answered(P_USER_CHECK_NICKNAME(), R"({"cmd":1025,"errno":-1022})"), IsEmpty());
    EXPECT_EQ(TitleSceneSignals::makeCharacterError.Take(), 1);
    EXPECT_EQ(handled, 0);
}

TEST_F(AnswersTest, ARefusalLeavesOneLineInTheLog) {
    std::vector<std::string> log;
    const int listener = Log::Listen([&](const LogLine& line) {
        EXPECT_EQ(line.level, LogLevel::Info);
        log.push_back(line.text);
    });
    Answered(P_USER_LOGIN(), R"({"cmd":1001,"errno":-1011})");  // registering helps
    Answered(P_PET_LIST(), R"({"cmd":2000,"errno":-2006})");
    Log::StopListening(listener);
    EXPECT_THAT(log, ElementsAre("The server refuses P_PET_LIST: -2006"));
}

TEST_F(AnswersTest, WhatCannotBeUsedIsRefusedAndTheQueueGoesOn) {
    const std::pair<const char*, std::string> cases[] = {
        {"another command", R"({"cmd":2001,"errno":0,"info":[]})"},
        {"a list is missing", R"({"cmd":2000,"errno":0})"},
        {"a list is null", R"({"cmd":2000,"errno":0,"info":null})"},
        {"a number that is none", R"({"cmd":2000,"errno":0,"info":[{"idx":"x"}]})"},
        {"a number too large", R"({"cmd":2000,"errno":0,"info":[{"sidx":5000000000}]})"},
    };
    for (const auto& [name, text] : cases)
        EXPECT_THAT(Answered(P_PET_LIST(), text), ElementsAre("refused", UNUSABLE)) << name;
    EXPECT_EQ(handled, 0);
    EXPECT_THAT(Answered(P_PET_LIST(), R"({"cmd":2000,"errno":0,"info":[{}]})"), ElementsAre("answered"));

    EXPECT_THAT(Answered(P_PET_LIST(), R"({"cmd":2000,"errno":0,"info":[{},{}]})"),
                ElementsAre("refused", UNUSABLE))
        << "the handler cannot use it";
    EXPECT_THAT(Answered(P_PET_LIST(), R"({"cmd":2000,"errno":0,"info":[{},{},{}]})"),
                ElementsAre("refused", UNUSABLE))
        << "the handler fails";
}

// Whoever answered, it was not the game server: that may have done what was asked, and remembers it.
TEST_F(AnswersTest, APageInThePlaceOfAnAnswerIsANetworkFailure) {
    for (const std::string text :
         {"", "<html>Welcome to the Grand Hotel</html>", R"({"cmd":2000,"errno":0,"info":[{"idx)",
          R"(["cmd",2000])", R"({"info":[]})"}) {
        happened.clear();
        server.ClearJournal();
        answer = text;
        HttpManager::SendPost(P_PET_LIST(), LoadingOption::Full, Note("answered"), NoteRefusal());
        ASSERT_TRUE(Until([&] { return !happened.empty(); }));
        EXPECT_THAT(happened, ElementsAre("통신 오류가 발생하였습니다.\n재시도 하시겠습니까?")) << text;
        const std::vector<std::string> sent = Sent();
        EXPECT_EQ(sent.size(), 4u);
        EXPECT_EQ(sent.front(), sent.back()) << "word for word";
        answer = R"({"cmd":2000,"errno":0,"info":[{}]})";
        pressOk();
        ASSERT_TRUE(UntilQuiet());
        EXPECT_EQ(happened.back(), "answered");
    }
}

TEST_F(AnswersTest, AnEndlessAnswerIsGivenUp) {
    answer = std::string(40 << 20, ' ');
    HttpManager::SendPost(P_PET_LIST(), LoadingOption::Full, Note("answered"), NoteRefusal());
    ASSERT_TRUE(Until([&] { return !happened.empty(); }));
    EXPECT_THAT(happened, ElementsAre("통신 오류가 발생하였습니다.\n재시도 하시겠습니까?"));
}

// For whoever puts servers of his own behind the game.
TEST_F(AnswersTest, TheLogNamesWhatIsWrongWithAnAnswer) {
    std::string log;
    const int listener = Log::Listen([&](const LogLine& line) { log += line.text; });
    Answered(P_PET_LIST(), R"({"cmd":2000,"errno":0,"info":[{},{}]})");
    happened.clear();
    answer = "Hello";
    HttpManager::SendPost(P_PET_LIST(), LoadingOption::Full);
    EXPECT_TRUE(Until([&] { return !happened.empty(); }));
    Log::StopListening(listener);
    EXPECT_THAT(log, testing::HasSubstr("two are a pair"));
    EXPECT_THAT(log, testing::HasSubstr("200 - P_PET_LIST to " + HttpManager::GetGameServerURL() +
                                        ": 5 bytes that are no answer"));
}

TEST_F(AnswersTest, LogsHoldNoSecrets) {
    std::string log;
    int listener = Log::Listen([&](const LogLine& line) { log += line.text; });
    Answered(P_CHAT_GET_CHANNEL_IP(),
             R"({"cmd":8000,"errno":0,"error":{},"uuid":"SECRET","keyData":"SECRET"})");
    happened.clear();
    answer = R"({"cmd":8000,"errno":0,"keyData":"SECRET)";
    HttpManager::SendPost(P_CHAT_GET_CHANNEL_IP(), LoadingOption::Full);
    EXPECT_TRUE(Until([&] { return !happened.empty(); }));
    Log::StopListening(listener);
    EXPECT_THAT(log, testing::HasSubstr("P_CHAT_GET_CHANNEL_IP"));
    EXPECT_THAT(log, testing::Not(testing::HasSubstr("SECRET")));
}
