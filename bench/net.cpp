// The road to the game server: what building, sending and reading cost the main thread.
#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

#include "net/commands/pet.h"
#include "net/commands/user.h"
#include "net/dispatcher.h"
#include "sandbox/web/envelope.h"
#include "sandbox/web/server.h"

namespace {

// A player with every list at its limit.
std::string LargestPetList() {
    P_PET_LIST_RESULT answer;
    for (int i = 0; i < 250; ++i)
        answer.info.push_back({.idx = 10'000'000'000 + i,
                               .cidx = 123456,
                               .sidx = 100101 + i,
                               .lv = 50,
                               .exp = 1'234'567,
                               .STRJ = 812,
                               .AGIJ = 640,
                               .SKILL1 = 2'000'101,
                               .NSV1 = 1100,
                               .nGhostPoint = 100'000,
                               .status = 1});
    // WriteJson gives a whole object, so substr(1) drops its opening brace and the head brings its
    // own: {"info":[...]} becomes {"cmd":2000,"errno":0,"info":[...]}. The answer must have a
    // field to write, or the comma would stand before the closing brace.
    return "{\"cmd\":2000,\"errno\":0," + WriteJson(answer).substr(1);
}

// Makes items whose ids count up in step: three from 30100001 get 30100001, 30100002 and 30100003.
// Every list starts at the same idx, so an idx is unique only within its list.
template <class Item>
std::vector<Item> Owned(int count, int sidx) {
    std::vector<Item> items(count);
    for (int i = 0; i < count; ++i) {
        items[i].idx = 20'000'000'000 + i;
        items[i].cidx = 123456;
        items[i].sidx = sidx + i;
        items[i].cnt = items[i].status = 1;
        items[i].reg_date = "2024-05-06 07:08:09";
    }
    return items;
}

std::string FullBags() {
    P_USER_ASSET_INFO_RESULT answer{.equip = Owned<SummonerEquipItem>(200, 30100001),
                                    .pet_item = Owned<PetEquipItem>(400, 32100001),
                                    .stack = Owned<StackItem>(500, 10100001),
                                    .skill_book = Owned<SkillItem>(100, 10300001),
                                    .pet_skill_core = Owned<PetSkillCoreItem>(100, 11400001)};
    return "{\"cmd\":1004,\"errno\":0," + WriteJson(answer).substr(1);
}

// Global because the handlers below are plain function pointers, which cannot capture; it is set
// to 0 before each measuring loop.
int64_t received;

void Read(benchmark::State& state, HttpProtocol command, std::string json) {
    World world;
    // The + turns each lambda into a function pointer. This object is gone at the end of the
    // statement, while the loop below relies on the handlers it has registered.
    AnswerHandlers{
        {HttpProtocol::P_PET_LIST, +[](P_PET_LIST_RESULT answer) { received += std::ssize(answer.info); }},
        {HttpProtocol::P_USER_ASSET_INFO,
         +[](P_USER_ASSET_INFO_RESULT answer) { received += std::ssize(answer.pet_item); }}};
    RecvData answer{.json = std::move(json),
                    .text = JsonDocument(""),
                    .cmd = command,
                    .callback = {},
                    .refusal = {},
                    .packet = {}};
    received = 0;
    for (auto _ : state) {
        // Made anew from the string, so that a round pays for the document as well as for
        // dispatching it.
        answer.text = JsonDocument(answer.json);
        Dispatcher::ReceiveProc(answer);
    }
    // An answer that reaches no handler would look very fast; a sum of 0 gives it away.
    if (received == 0) state.SkipWithError("the answer was not understood");
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * answer.json.size()));
}

void ReadPetList(benchmark::State& state) {
    Read(state, HttpProtocol::P_PET_LIST, LargestPetList());
}
BENCHMARK(ReadPetList)->Unit(benchmark::kMillisecond);

void ReadFullBags(benchmark::State& state) {
    Read(state, HttpProtocol::P_USER_ASSET_INFO, FullBags());
}
BENCHMARK(ReadFullBags)->Unit(benchmark::kMillisecond);

// A thousand requests at 250 frames a second. The line moves on once in a frame, so "frames" is the number
// of frames for each request and should be close to 1; the CPU time is that of all those frames.
void AThousandRequests(benchmark::State& state) {
    constexpr int REQUESTS = 1000;
    World world;
    AnswerHandlers{{HttpProtocol::P_PET_LOCK, +[](P_PET_LOCK_RESULT) { ++received; }}};
    // A request whose envelope cannot be read gets 400; the others get the same answer, whatever
    // pet they name.
    WebServer server([](const WebRequest& request) {
        P_PET_LOCK packet;
        if (!Envelope(request.Field("enc")).Read(packet)) return WebAnswer{.status = 400};
        return WebAnswer{.body = R"({"cmd":2013,"errno":0,"pet_idx":1,"pet_sidx":2,"isLock":1})"};
    });
    server.Start();
    HttpManager::SetGameServerURL(server.Address());
    received = 0;
    double frames = 0;
    for (auto _ : state) {
        bool isOver = false;
        for (int i = 0; i < REQUESTS; ++i)
            HttpManager::SendPost(P_PET_LOCK{.pet_idx = i, .pet_sidx = 2, .LOCK = LOCK_TYPE::LOCK},
                                  LoadingOption::Full);
        // Last in the line, so its callback marks the round as over once the requests before it
        // are through.
        HttpManager::SendPost(SendData{.callback = [&](const std::string&) { isOver = true; }});
        auto next = std::chrono::steady_clock::now();
        while (!isOver) {
            world.RunFrame();
            ++frames;
            // Counted from the planned time, not from now, which keeps the average at 250 frames:
            // after a frame of 6 ms, a quick next one waits only 2 ms.
            std::this_thread::sleep_until(next += std::chrono::milliseconds(4));
        }
    }
    if (received != state.iterations() * REQUESTS) state.SkipWithError("answers are missing");
    // The frames are summed over all rounds: 2,100 frames in two rounds of 1,000 requests give
    // 1.05.
    state.counters["frames"] = frames / (static_cast<double>(state.iterations()) * REQUESTS);
}
BENCHMARK(AThousandRequests)->Unit(benchmark::kMillisecond)->Iterations(2);

}  // namespace
