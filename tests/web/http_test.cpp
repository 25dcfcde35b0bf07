/*
 * Drives the Http client against a WebServer in the same process, whose answers are chosen by path
 * in one handler. A test queues faults with Expect, sends requests, and compares the answers, and
 * sometimes the server's journal, with what it expects. Requests are carried on by Http::Poll or
 * by the frames of a World, so a test that waits has to keep calling one of them.
 */
#include "engine/web/http.h"

#include <gmock/gmock.h>

#include <future>
#include <set>
#include <thread>

#include "engine/scene/world.h"
#include "sandbox/web/server.h"

namespace {

using testing::ElementsAre;
using Trouble = WebServer::Trouble;

// Sets no limit of its own, so it ends only when the request finishes or fails. It takes a
// reference, which leaves the caller a handle whose answer can still be read.
void Finish(const Http& request) {
    while (!request.IsDone()) {
        Http::Poll();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

HttpAnswer Wait(Http request) {
    Finish(request);
    return request.Answer();
}

class HttpTest : public testing::Test {
protected:
    void SetUp() override { server.Start(); }

    static WebAnswer Serve(const WebRequest& request) {
        if (request.path == "/echo")
            return {.body = request.method + " " + std::string(request.Field("enc"))};
        if (request.path == "/bundle") return {.body = std::string(3 << 20, 'b')};
        if (request.path == "/moved") return {.status = 302, .headers = {{"Location", "/bundle"}}};
        if (request.path == "/ring") return {.status = 302, .headers = {{"Location", "/ring"}}};
        if (request.path == "/disk") return {.status = 302, .headers = {{"Location", "file:///etc/passwd"}}};
        return {.status = 404, .body = "nothing here"};
    }

    WebServer server{Serve};
    // Must stay below the server, since members are initialised in the order of their declaration.
    // The address is known before SetUp starts the server.
    const std::string address = server.Address();
};

}  // namespace

TEST_F(HttpTest, FormsArriveAsTheyWereWritten) {
    const std::string text = "{\"name\":\"소환사 & +=%\",\"n\":[1,2]}\n";
    HttpAnswer answer = Wait(Http::Post(address + "/echo", {{"a b", "&"}, {"enc", text}}));
    EXPECT_TRUE(answer.Ok()) << answer.errorText;
    EXPECT_EQ(answer.code, 200);
    EXPECT_EQ(answer.body, "POST " + text);
    EXPECT_EQ(server.Journal().at(0).form.at(0), (std::pair<std::string, std::string>("a b", "&")));
}

TEST_F(HttpTest, HeadTellsTheSizeWithoutTheContent) {
    // The limit of 10 bytes does not matter, though 3145728 are announced, because the answer to a
    // HEAD carries no content.
    HttpAnswer answer = Wait(Http::Head(address + "/bundle", {.maxBytes = 10}));
    EXPECT_TRUE(answer.Ok()) << answer.errorText;
    EXPECT_EQ(answer.Header("content-length"), std::to_string(3 << 20));
    EXPECT_EQ(answer.body, "");
    // The trouble strikes one request and is then used up: the next Head fails, the one after it
    // succeeds.
    server.Expect({.kind = Trouble::Cut});
    EXPECT_FALSE(Wait(Http::Head(address + "/bundle")).Ok());
    EXPECT_TRUE(Wait(Http::Head(address + "/bundle")).Ok());
}

TEST_F(HttpTest, AnAnswerIsWholeOrNoneAndTellsHowFarItIs) {
    server.Expect({.kind = Trouble::Cut});
    EXPECT_EQ(Wait(Http::Get(address + "/bundle")).error, HttpError::Interrupted);
    EXPECT_EQ(Wait(Http::Get(address + "/missing")).body, "nothing here");
    Http request = Http::Get(address + "/moved");
    // Progress may not fall when the client goes from the redirect to its target, and has to be
    // exactly 1 at the end.
    for (float last = 0; !request.IsDone();) {
        Http::Poll();
        const float now = request.Progress();
        EXPECT_GE(now, last);
        last = now;
    }
    EXPECT_EQ(request.Progress(), 1);
    EXPECT_EQ(request.Answer().body, std::string(3 << 20, 'b'));
}

TEST_F(HttpTest, ASilentServerAnswersWhenTheLineIsBackAndASlowOneBitByBit) {
    server.Expect({.kind = Trouble::Silence, .count = Trouble::ALWAYS, .path = "/bundle"});
    EXPECT_EQ(Wait(Http::Get(address + "/bundle", {.timeout = 0.05f})).error, HttpError::TimedOut);
    EXPECT_EQ(Wait(Http::Get(address + "/missing")).code, 404);
    // Waits with the default time limit beside a request that gives up after 0.05 seconds; the
    // failure of one must not end the other.
    Http patient = Http::Get(address + "/bundle");
    EXPECT_EQ(Wait(Http::Get(address + "/bundle", {.timeout = 0.05f})).error, HttpError::TimedOut);
    EXPECT_FALSE(patient.IsDone());
    server.ForgetTroubles();
    Finish(patient);
    EXPECT_TRUE(patient.Answer().Ok());

    server.Expect({.kind = Trouble::Delay, .bytes = 10 << 20});
    Http slow = Http::Get(address + "/bundle");
    // Keeps different values only. More than three of them means that at least two lie strictly
    // between 0 and 1.
    std::set<float> progress;
    while (!slow.IsDone()) {
        Http::Poll();
        progress.insert(slow.Progress());
    }
    EXPECT_GT(progress.size(), 3u);
    EXPECT_EQ(slow.Answer().body, std::string(3 << 20, 'b'));
}

TEST_F(HttpTest, FaultsAreToldApart) {
    // A server accepts connections even before Start, so it takes Start and Stop to get an address
    // where nobody listens.
    WebServer closed(Serve);
    const std::string nobody = closed.Address();
    closed.Start();
    closed.Stop();
    server.Expect({.kind = Trouble::Refuse, .path = "/refuse"});
    server.Expect({.kind = Trouble::Delay, .seconds = 5, .path = "/echo"});
    struct Case {
        std::string address;
        HttpOptions options;
        HttpError error;
        // Stays 0 when no status arrived. Where the client itself gives up later, the last status
        // remains, such as 200 for a bundle over 1000 bytes.
        int code;
    };
    const Case cases[] = {
        {address + "/refuse", {}, HttpError::Status, 503},
        {address + "/missing", {}, HttpError::Status, 404},
        {address + "/echo", {.timeout = 0.05f}, HttpError::TimedOut, 0},
        {address + "/bundle", {.maxBytes = 1000}, HttpError::TooLarge, 200},
        {address + "/ring", {}, HttpError::Redirects, 302},
        {address + "/disk", {}, HttpError::Redirects, 302},
        {nobody, {}, HttpError::Connection, 0},
        {"file:///etc/passwd", {}, HttpError::Address, 0},
        {"", {}, HttpError::Address, 0},
    };
    for (const Case& each : cases) {
        HttpAnswer answer = Wait(Http::Get(each.address, each.options));
        EXPECT_EQ(answer.error, each.error) << each.address << ": " << answer.errorText;
        EXPECT_EQ(answer.code, each.code) << each.address;
        EXPECT_NE(answer.errorText, "") << each.address;
    }
}

TEST_F(HttpTest, ALostAnswerIsNeverAskedForASecondTime) {
    Wait(Http::Post(address + "/echo", {}));  // leaves its connection open for the next
    server.Expect({.kind = Trouble::Drop});
    HttpAnswer lost = Wait(Http::Post(address + "/echo", {{"enc", "buy"}}));
    EXPECT_EQ(lost.error, HttpError::Interrupted) << lost.errorText;
    // One entry for the post that opened the connection and one for the lost one; a silent
    // repetition would make three, and might buy twice.
    EXPECT_EQ(server.Journal().size(), 2u);
}

TEST_F(HttpTest, LettingGoAbortsTheRequest) {
    server.Expect({.kind = Trouble::Delay, .seconds = 5});
    Http request = Http::Get(address + "/bundle");
    Http::Poll();
    EXPECT_FALSE(request.IsDone());
    EXPECT_EQ(request.Answer().code, 0);
    request.Abort();
    EXPECT_TRUE(request.IsDone());
    EXPECT_EQ(request.Answer().error, HttpError::Aborted);
    request = Http::Get(address + "/echo");
    request = Http::Get(address + "/echo");
    Finish(request);
    EXPECT_EQ(request.Answer().body, "GET ");
}

namespace {

class Asker : public Component {
public:
    // The address comes by value because the coroutine goes on after the caller's temporary string
    // is gone.
    Task Ask(std::string address) {
        HttpAnswer first = co_await Http::Get(address + "/echo", {.timeout = 10});
        answers.push_back(first.body);
        Http second = Http::Post(address + "/echo", {{"enc", "two"}});
        answers.push_back((co_await second).body);
        answers.push_back(second.Answer().body);
        co_await Http::Get(address + "/never");
        answers.push_back("never");
    }
    std::vector<std::string> answers;
};

}  // namespace

TEST_F(HttpTest, ATaskWaitsForAnswersAndItsEndAbortsThem) {
    std::promise<void> late;
    WebServer slow([isLate = late.get_future().share()](const WebRequest& request) {
        if (request.path == "/never") isLate.wait();
        return Serve(request);
    });
    slow.Start();
    World world;
    Asker& asker = Object::Make("Asker").Add<Asker>();
    TaskHandle task = asker.Run(asker.Ask(slow.Address()));
    while (slow.Journal().size() < 3) world.RunFrame();
    // The journal already counts /never while its handler is held, so the task is now waiting for
    // that answer.
    EXPECT_THAT(asker.answers, ElementsAre("GET ", "POST two", "POST two"));
    asker.Owner().SetActive(false);
    EXPECT_FALSE(task.IsRunning());
    // Has to come before the next request, which the server answers only after the held one.
    late.set_value();
    EXPECT_EQ(Wait(Http::Get(slow.Address() + "/echo")).body, "GET ");  // answered after it
    world.RunFrame();
    EXPECT_EQ(asker.answers.size(), 3u);
}

TEST_F(HttpTest, OnlyServersElsewhereAreReachedThroughAProxy) {
    for (const char* none : {"no_proxy", "NO_PROXY"}) unsetenv(none);
    const std::string port = address.substr(address.rfind(':'));
    setenv("http_proxy", "http://127.0.0.1:1", true);  // where nobody answers
    for (const char* here : {"127.0.0.1", "localhost"})
        EXPECT_EQ(Wait(Http::Get("http://" + std::string(here) + port + "/echo")).body, "GET ") << here;
    setenv("http_proxy", address.c_str(), true);
    // A proxy is sent the whole address instead of the path alone, so Serve does not recognise
    // /echo, and its 404 text proves that the request came here.
    EXPECT_EQ(Wait(Http::Get("http://example.com/echo")).body, "nothing here");
    unsetenv("http_proxy");
}
