// How requests leave and answers come back, whatever the line does.
#include "app/tour/complaints.h"
#include "core/global/global_data.h"
#include "core/res_mgr.h"
#include "core/sleep/sleep_mode.h"
#include "data/model/pets/decks.h"
#include "data/tables/data_manager.h"
#include "engine/draw/input.h"
#include "engine/layout/template.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/web/http.h"
#include "net/commands/guild.h"
#include "net/commands/pet.h"
#include "net/commands/shop.h"
#include "net/commands/user.h"
#include "tests/net/link.h"

using testing::ElementsAre;
using testing::SizeIs;

namespace {

const std::string RETRY = "통신 오류가 발생하였습니다.\n재시도 하시겠습니까?";

class QueueTest : public LinkTest {};

}  // namespace

TEST_F(QueueTest, OneRequestIsUnderWayAndAnswersKeepTheOrder) {
    server.Expect({.kind = Trouble::Silence});
    HttpManager::SendPost(P_PET_LIST(), LoadingOption::Full, Note("pets"));
    HttpManager::SendPost(P_DECK_LIST(), LoadingOption::None, Note("decks"));
    HttpManager::SendPost(SendData{.callback = Note("barrier")});
    HttpManager::SendPost(P_HATCHER_LIST(), LoadingOption::Small, Note("eggs"));
    ASSERT_TRUE(Until([&] { return !server.Journal().empty(); }));
    for (int i = 0; i < 10; ++i) Frame();
    EXPECT_THAT(server.Journal(), SizeIs(1)) << "the second waits for the first answer";
    EXPECT_EQ(overlay, "full");
    server.ForgetTroubles();
    ASSERT_TRUE(Until([&] { return happened.size() == 4; }));
    EXPECT_THAT(happened, ElementsAre("pets", "barrier", "decks", "eggs"))
        << "a barrier is over when the answers before it are in";
    EXPECT_EQ(overlay, "");

    std::vector<int> numbers;
    for (const std::string& each : Sent()) numbers.push_back(Envelope(each).packet_idx);
    EXPECT_THAT(numbers, ElementsAre(0, 1, 3));
}

TEST_F(QueueTest, ABarrierTakesTheOverlayDown) {
    HttpManager::SendPost(P_PET_LIST(), LoadingOption::Full);
    EXPECT_TRUE(UntilQuiet());
    EXPECT_EQ(overlay, "");
    HttpManager::SendPost(SendData{.callback = Note("at once")});
    Frame();
    EXPECT_THAT(happened, ElementsAre("at once"));
}

TEST_F(QueueTest, FailuresAreRetriedInSilenceAndThenThePlayerIsAsked) {
    server.Expect({.kind = Trouble::Refuse, .count = 5});
    HttpManager::SendPost(P_PET_LIST(), LoadingOption::Full, Note("pets"), NoteRefusal());
    HttpManager::SendPost(P_DECK_LIST(), LoadingOption::Full, Note("decks"));
    ASSERT_TRUE(Until([&] { return !happened.empty(); }));
    EXPECT_THAT(server.Journal(), SizeIs(4));
    EXPECT_EQ(overlay, "");
    for (int i = 0; i < 10; ++i) Frame();
    EXPECT_THAT(server.Journal(), SizeIs(4)) << "everything waits for the player";

    pressOk();
    ASSERT_TRUE(Until([&] { return happened.size() == 2; }));
    EXPECT_THAT(server.Journal(), SizeIs(5)) << "from now on the player is asked each time";
    pressOk();
    ASSERT_TRUE(Until([&] { return happened.size() == 4; }));
    EXPECT_THAT(happened, ElementsAre(RETRY, RETRY, "pets", "decks"));
}

// At night the servers are away for a while, and the question waits for a finger that does not come.
TEST_F(QueueTest, WhereTheGameGoesOnByItselfItGoesOnTryingUnlessSomebodyIsThere) {
    static bool isPlaying = false;
    const auto rules = std::exchange(isPlayingByItself, [] { return isPlaying; });
    for (bool* reason : {&SleepMode::isSleepMode, &isPlaying}) {
        server.ClearJournal();
        server.Expect({.kind = Trouble::Refuse, .count = 5});
        HttpManager::SendPost(P_PET_LIST(), LoadingOption::Full, Note("pets"));
        ASSERT_TRUE(Until([&] { return !happened.empty(); }));
        Frame(60);
        EXPECT_THAT(server.Journal(), SizeIs(4)) << "there is somebody to answer";

        *reason = true;
        const auto triesAfter = [&](double seconds) {
            Frame(seconds);
            for (int i = 0; i < 20; ++i) {
                Frame(0.001);
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            }
            return server.Journal().size();
        };
        Input::Push({.kind = InputEvent::Kind::Release});
        Frame();
        EXPECT_EQ(triesAfter(9.9), 4u) << "somebody was there a moment ago";
        Frame(0.1);
        ASSERT_TRUE(Until([&] { return server.Journal().size() == 5; }));
        EXPECT_EQ(triesAfter(9.8), 5u) << "not at once, either";
        ASSERT_TRUE(Until([&] { return happened.size() == 3; }));
        EXPECT_THAT(happened, ElementsAre(RETRY, "taken back", "pets")) << "asked once";
        EXPECT_THAT(Sent(), testing::Each(Sent()[0]));
        *reason = false;
        happened.clear();
    }
    isPlayingByItself = rules;
}

TEST_F(QueueTest, NobodyIsAskedAboutNewsThatNobodyWaitsFor) {
    server.Expect({.kind = Trouble::Refuse, .count = 100});
    HttpManager::SendPost(P_SERVER_TIME(), LoadingOption::None, Note("time"));
    ASSERT_TRUE(Until([&] { return server.Journal().size() == 4; }));
    for (int i = 0; i < 20; ++i) {
        Frame(0.45);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_THAT(server.Journal(), SizeIs(4)) << "it can wait";
    ASSERT_TRUE(Until([&] { return server.Journal().size() == 8; }));
    EXPECT_THAT(happened, ElementsAre());

    HttpManager::SendPost(P_PET_LIST(), LoadingOption::Full, Note("pets"));
    EXPECT_EQ(overlay, "full") << "also while the game's own question is under way";
    ASSERT_TRUE(Until([&] { return !happened.empty(); }));
    EXPECT_THAT(happened, ElementsAre(RETRY));
    server.ForgetTroubles();
    pressOk();
    ASSERT_TRUE(Until([&] { return happened.size() == 3; }));
    EXPECT_THAT(happened, ElementsAre(RETRY, "pets", "time"));
}

// The list of letters alone cannot be answered. Nobody is held up by it, and it comes once it can.
TEST_F(QueueTest, NewsThatHasFailedLetsAllElseGoFirst) {
    const auto lose = [this](Trouble::Kind kind, HttpProtocol alone = {}) {
        server.SetChance([=](const WebRequest& request) -> std::optional<Trouble> {
            const HttpProtocol asked = Envelope(request.Field("enc")).cmd;
            const bool isLost = asked == HttpProtocol::P_MAIL_LIST || asked == alone;
            return isLost ? std::optional(Trouble{.kind = kind}) : std::nullopt;
        });
    };
    lose(Trouble::Refuse, HttpProtocol::P_SERVER_TIME);
    HttpManager::SendPost(P_MAIL_LIST(), LoadingOption::None);
    HttpManager::SendPost(P_SERVER_TIME(), LoadingOption::None, Note("time"));
    HttpManager::SendPost(SendData{.info = GetData(P_SET_PET_DECK())});
    HttpManager::SendPost(P_PET_LIST(), LoadingOption::Full, Note("pets"));
    HttpManager::SendPost(SendData{.callback = Note("barrier")});
    ASSERT_TRUE(Until([&] { return server.Journal().size() == 5; }));
    EXPECT_THAT(TakeCommands(),
                ElementsAre(HttpProtocol::P_MAIL_LIST, HttpProtocol::P_SET_PET_DECK, HttpProtocol::P_PET_LIST,
                            HttpProtocol::P_SERVER_TIME, HttpProtocol::P_MAIL_LIST));
    EXPECT_TRUE(HttpManager::IsQuiet() && !HttpManager::IsIdle());
    lose(Trouble::Refuse);
    ASSERT_TRUE(Until([&] { return happened.size() == 3; })) << "news takes turns";
    EXPECT_THAT(happened, ElementsAre("barrier", "pets", "time"));

    lose(Trouble::Silence);
    server.ClearJournal();
    ASSERT_TRUE(Until([&] { return !server.Journal().empty(); }));
    for (int visit = 0; visit < 10; ++visit) {
        HttpManager::SendPost(P_MAIL_LIST(), LoadingOption::None);
        HttpManager::SendPost(P_DECK_LIST(), LoadingOption::Full, Note("decks"));
        const size_t before = happened.size();
        ASSERT_TRUE(Until([&] { return happened.size() > before; }, 0)) << "also in the middle of an attempt";
        Frame(1);
        if (visit == 5) lose(Trouble::Refuse);
    }
    EXPECT_THAT(happened, testing::Not(testing::Contains(RETRY)));
    server.SetChance(nullptr);
    server.ForgetTroubles();
    server.ClearJournal();
    ASSERT_TRUE(Until(&HttpManager::IsIdle));
    EXPECT_THAT(server.Journal(), SizeIs(testing::Le(2))) << "the same news once, and what was on its way";
}

TEST_F(QueueTest, NewsThatHasFailedWaitsForItsNextAttemptAlone) {
    server.Expect({.count = 4});
    HttpManager::SendPost(P_MAIL_LIST(), LoadingOption::None, Note("letters"));
    ASSERT_TRUE(Until([&] { return server.Journal().size() == 4 && !Http::IsAnyRunning(); }));
    Frame();
    HttpManager::SendPost(P_SERVER_TIME(), LoadingOption::None, Note("time"));
    ASSERT_TRUE(Until([&] { return !happened.empty(); }, 0));
    EXPECT_THAT(happened, ElementsAre("time"));
}

TEST_F(QueueTest, TheSignStaysUntilTheAnswerAndNoLonger) {
    server.Expect({.kind = Trouble::Refuse, .count = 4});
    HttpManager::SendPost(P_PET_LIST(), LoadingOption::Full, Note("pets"));
    ASSERT_TRUE(Until([&] { return !happened.empty(); }));
    server.ClearJournal();
    server.Expect({.kind = Trouble::Silence});
    pressOk();
    ASSERT_TRUE(Until([&] { return !server.Journal().empty(); }));
    for (int i = 0; i < 10; ++i) Frame(0.1);
    EXPECT_EQ(overlay, "full") << "nothing may be bought twice after a \"yes\"";
    server.ForgetTroubles();
    server.SetChance([](const WebRequest& request) -> std::optional<Trouble> {
        const bool isNews = Envelope(request.Field("enc")).cmd == HttpProtocol::P_SERVER_TIME;
        return isNews ? std::optional(Trouble()) : std::nullopt;
    });
    HttpManager::SendPost(P_SERVER_TIME(), LoadingOption::None);
    ASSERT_TRUE(Until([&] { return happened.size() == 2; }));
    for (int i = 0; i < 10; ++i) HttpManager::SendPost(P_SERVER_TIME(), LoadingOption::None);
    constexpr size_t ANSWERED = 1, ATTEMPTS = 4;
    ASSERT_TRUE(
        Until([&] { return server.Journal().size() == ANSWERED + ATTEMPTS && !Http::IsAnyRunning(); }));
    EXPECT_EQ(overlay, "") << "what is lost behind it is only news";
}

TEST_F(QueueTest, WhoeverIsBackBeforeTheNetworkIsAskedNothing) {
    const auto pass = [this](double step) {
        for (int i = 0; i < 100; ++i) {
            Frame(step);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    };
    Touch::Current();  // from now on the returns are heard
    server.Expect({.kind = Trouble::Refuse, .count = 4});
    HttpManager::SendPost(P_SERVER_TIME(), LoadingOption::None, Note("time"));
    Input::Push({.kind = InputEvent::Kind::Return});
    Frame(3600);  // of which the game knows nothing
    pass(0.029);
    EXPECT_THAT(happened, ElementsAre());
    server.ForgetTroubles();
    Frame(0.2);
    ASSERT_TRUE(Until([&] { return !happened.empty(); }));
    EXPECT_THAT(happened, ElementsAre("time"));

    Input::Push({.kind = InputEvent::Kind::Return});
    HttpManager::SendPost(P_SERVER_TIME(), LoadingOption::None, Note("time"));
    pass(0);
    EXPECT_THAT(happened, SizeIs(1));
    HttpManager::SendPost(P_PET_LIST(), LoadingOption::Full, Note("pets"));
    Frame(0);
    ASSERT_TRUE(Until([&] { return happened.size() == 3; }));
    EXPECT_THAT(happened, ElementsAre("time", "time", "pets"));
}

// Who plays by himself, for the tour, gives up at the first complaint.
TEST_F(QueueTest, OnlyWhatThePlayerIsAskedAboutIsAComplaint) {
    const Complaints complaints;
    int errors = 0;
    const int listener = Log::Listen([&](const LogLine& line) { errors += line.level == LogLevel::Error; });
    server.Expect({.kind = Trouble::Refuse, .count = 3});
    HttpManager::SendPost(P_PET_LIST(), LoadingOption::Full, Note("pets"));
    ASSERT_TRUE(Until([&] { return !happened.empty(); }));
    EXPECT_THAT(happened, ElementsAre("pets"));
    EXPECT_EQ(complaints.First(), "");
    EXPECT_EQ(errors, 3);
    server.Expect({.kind = Trouble::Refuse, .count = 4});
    HttpManager::SendPost(P_PET_LIST(), LoadingOption::Full);
    ASSERT_TRUE(Until([&] { return happened.size() == 2; }));
    EXPECT_THAT(complaints.First(), testing::StartsWith("503 - "));
    Log::StopListening(listener);
}

TEST_F(QueueTest, CancelRestartsTheClient) {
    ResMgr::startScene = [] { return Template::Read("<Scene/>", "Init"); };
    server.Expect({.kind = Trouble::Refuse, .count = 4});
    HttpManager::SendPost(P_PET_LIST(), LoadingOption::Full);
    ASSERT_TRUE(Until([&] { return !happened.empty(); }));
    pressCancel();
    EXPECT_TRUE(ResMgr::IsRestarting());
    ResMgr::RestartDone();
}

// The server answers an envelope that it knows as it did the first time. Only a request sent word for word
// again is safe from buying twice.
TEST_F(QueueTest, AfterALostAnswerTheSameEnvelopeIsSentAgain) {
    const P_SHOP_ITEM_BUY purchase{.shop_id = 100100000, .item_sidx = 5, .buy_cnt = 1};
    Data::GlobalData::Instance()->SetServerTime(1000);
    server.Expect({.kind = Trouble::Drop});
    HttpManager::SendPost(purchase, LoadingOption::Full, Note("bought"));
    ASSERT_TRUE(Until([&] { return !server.Journal().empty(); }));
    Data::GlobalData::Instance()->SetServerTime(2000);
    PacketGlobal::rnd = 8;
    HttpManager::SendPost(purchase, LoadingOption::Full, Note("bought more"));
    ASSERT_TRUE(Until([&] { return happened.size() == 2; }));
    std::vector<std::string> sent = Sent();
    ASSERT_THAT(sent, SizeIs(3));
    EXPECT_EQ(sent[0], sent[1]);
    EXPECT_NE(sent[1], sent[2]);
}

TEST_F(QueueTest, ARestartForgetsTheRequestUnderWay) {
    server.Expect({.kind = Trouble::Silence});
    HttpManager::SendPost(P_PET_LIST(), LoadingOption::Full, Note("old"), NoteRefusal());
    HttpManager::SendPost(P_DECK_LIST(), LoadingOption::Full, Note("old"), NoteRefusal());
    ASSERT_TRUE(Until([&] { return !server.Journal().empty(); }));
    HttpManager::Dispose();
    Frame();
    server.ForgetTroubles();  // the old answer comes all the same
    HttpManager::SendPost(P_HATCHER_LIST(), LoadingOption::Full, Note("new"));
    ASSERT_TRUE(UntilQuiet());
    EXPECT_THAT(happened, ElementsAre("new"));
    EXPECT_EQ(Envelope(Sent().back()).packet_idx, 0);
    EXPECT_THAT(TakeCommands(), ElementsAre(HttpProtocol::P_PET_LIST, HttpProtocol::P_HATCHER_LIST));
}

TEST_F(QueueTest, PollsGoByRealTime) {
    Time::SetScale(0);
    HttpManager::Instance();
    Frame(301);
    ASSERT_TRUE(UntilQuiet());
    EXPECT_THAT(TakeCommands(), ElementsAre()) << "nobody is signed in";
    PacketGlobal::rnd = 5;
    Frame(299);
    ASSERT_TRUE(UntilQuiet());
    EXPECT_THAT(TakeCommands(), ElementsAre());
    for (int i = 0; i < 2; ++i) {
        Frame(300);
        ASSERT_TRUE(UntilQuiet());
        EXPECT_THAT(TakeCommands(), ElementsAre(HttpProtocol::P_USER_CHECK_DAILY, HttpProtocol::P_SERVER_TIME,
                                                HttpProtocol::P_MAIL_LIST, HttpProtocol::P_DAILY_STAGE_INFO));
    }
    EXPECT_EQ(overlay, "");
}

TEST_F(QueueTest, ACookBuffIsAskedForUntilItIsGone) {
    Data::GlobalData* global = Data::GlobalData::Instance();
    auto asked = [&](double seconds) {
        Frame(seconds);
        EXPECT_TRUE(UntilQuiet());
        return TakeCommands().size();
    };
    HttpManager::Instance()->SendCookBuffCheck();
    EXPECT_EQ(asked(11), 0u);
    global->cookBuffInfo.m_nidx = 3;
    global->cookBuffInfo.endTime = global->GetServerTime() + TimeSpan(60);
    HttpManager::Instance()->SendCookBuffCheck();
    EXPECT_EQ(asked(11), 0u) << "it still runs";
    global->cookBuffInfo.endTime = global->GetServerTime() - TimeSpan(1);
    EXPECT_EQ(asked(10), 1u);
    EXPECT_EQ(asked(10), 1u);
    global->cookBuffInfo = {};
    EXPECT_EQ(asked(10), 0u);
    global->cookBuffInfo.m_nidx = 3;
    EXPECT_EQ(asked(30), 0u) << "without a buff the poll has ended";
}

TEST_F(QueueTest, ANewDayBringsNewQuestLists) {
    auto beginDay = [this] {
        Data::GlobalData::Instance()->changeDay = true;
        Frame();
        return UntilQuiet();
    };
    ASSERT_TRUE(beginDay());
    EXPECT_THAT(Sent(), SizeIs(0)) << "without tables nobody knows a quest";
    DataManager::Instance().isInit = true;
    ASSERT_TRUE(beginDay());
    DataManager::Delete();
    std::vector<QUEST_TYPE> asked;
    for (const std::string& each : Sent()) {
        P_GUILD_QUEST_LIST packet;
        EXPECT_TRUE(Envelope(each).Read(packet));
        asked.push_back(packet.type);
    }
    EXPECT_THAT(asked, ElementsAre(QUEST_TYPE::MAIN, QUEST_TYPE::DAILY, QUEST_TYPE::WEEKLY,
                                   QUEST_TYPE::MONTHLY, QUEST_TYPE::SUB));
}

TEST_F(QueueTest, DecksAreSavedByNumber) {
    Data::sentry_slots tab;
    tab.areaSkillIdx = 4;
    tab.slots["S2"].m_petIdx = 77;
    HttpManager::SendPost(P_SET_PET_DECK{Decks::ToRecord("capture", "deck3", tab)}, LoadingOption::Full);
    ASSERT_TRUE(UntilQuiet());
    P_SET_PET_DECK packet;
    ASSERT_TRUE(Envelope(Sent().at(0)).Read(packet));
    EXPECT_EQ(packet.deck.type, 1);
    EXPECT_EQ(packet.deck.deck, 3);
    EXPECT_EQ(packet.deck.guildSkillNum, 4);
    EXPECT_EQ(packet.deck.slots["S2"].m_petIdx, 77);
}
