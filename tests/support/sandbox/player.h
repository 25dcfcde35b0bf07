#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/record/json.h"
#include "net/commands/guild.h"
#include "net/commands/tutorial.h"
#include "net/commands/user.h"
#include "net/error_code.h"
#include "net/packet_global.h"
#include "tests/support/sandbox/noon.h"
#include "tests/support/sandbox/visitor.h"
#include "tests/support/test_folder.h"

// Talks to the game server as the client does, only without queue and model.
class TestPlayer {
public:
    TestPlayer(Sandbox& sandbox, std::string uuid)
        : servers(sandbox.Address()), sandbox_(sandbox), uuid_(std::move(uuid)) {}

    std::string servers;  // where they answer

    template <RequestPacket Packet>
    std::string Envelope(const Packet& packet) {
        PacketGlobal::uuid = uuid_;
        PacketGlobal::cidx = cidx;
        PacketGlobal::rnd = rnd;
        SendInfo info = GetData(packet);
        info.packet_idx = packetIdx_++;
        return info.ToJson();
    }
    std::string Post(const std::string& envelope) {
        const HttpForm form{{"enc", envelope}};
        return Finish(Http::Post(servers + "/game_en", form, {.timeout = 60})).body;
    }

    // The answer's record. A refusal ends the test: nothing could go on with an empty one.
    template <class Result, RequestPacket Packet>
    Result Ask(const Packet& packet) {
        const std::string answer = Post(Envelope(packet));
        if (ErrorOf(answer) != 0) throw std::runtime_error("refused: " + answer);
        Result result;
        if constexpr (requires { typename Result::FieldsOwner; }) {
            std::string reason;
            EXPECT_TRUE(ReadJson(answer, result, &reason)) << reason;
        }
        return result;
    }
    // The error number; 0 when the command is carried out.
    template <RequestPacket Packet>
    int Try(const Packet& packet) {
        return ErrorOf(Post(Envelope(packet)));
    }

    // Through the choice of the server, registration and login.
    P_USER_GET_USER_INFO_RESULT_INFO SignIn() {
        if (sandbox_.Game().Account(uuid_).isRegistered == false) {
            EXPECT_EQ(Try(P_USER_LOGIN{.uuid = uuid_}), ERR_NOT_FOUND_USER);
            Ask<P_USER_REGISTER_RESULT>(P_USER_REGISTER{.uuid = uuid_});
        }
        const auto login = Ask<P_USER_LOGIN_RESULT>(P_USER_LOGIN{.uuid = uuid_});
        rnd = std::stoi(login.rnd);
        cidx = login.info.cidx;
        return login.info;
    }
    // The same, and on to a player who has a creature of this species and can play.
    void Begin(const std::string& name, int species = 100122) {
        SignIn();
        Ask<P_USER_CREATE_CHAR_RESULT>(P_USER_CREATE_CHAR{.name = name});
        Ask<P_SET_TEMP_TUTO_PET_RESLUT>(P_SET_TEMP_TUTO_PET{species});
        Ask<P_SET_ADD_TUTO_PET_RESULT>(P_SET_ADD_TUTO_PET());
        Ask<P_SET_SEL_TUTOPET_RESLUT>(P_SET_SEL_TUTOPET{0});
        Ask<P_SET_NEW_TUTO_RESULT>(P_SET_NEW_TUTO{1});
    }

    GameAccount Account() const { return sandbox_.Game().Account(uuid_); }
    // All of it but what goes on with every second.
    std::string Kept() const {
        GameAccount account = Account();
        account.seen = account.today.connected = 0;
        return WriteJson(account);
    }
    template <class Work>
    void Change(Work work) {
        sandbox_.Game().Change(uuid_, work);
    }

    int64_t cidx = 0;
    int rnd = 0;

    static int ErrorOf(const std::string& answer) {
        const JsonDocument document(answer);
        EXPECT_TRUE(document) << answer;
        return document ? static_cast<int>(document.Root()["errno"].Int().value_or(-9999)) : -9999;
    }

private:
    Sandbox& sandbox_;
    std::string uuid_;
    int packetIdx_ = 0;
};

class GameTest : public testing::Test {
protected:
    GameTest() { StartAtNoon(sandbox); }

    TestFolder folder;
    Sandbox sandbox{{.content = BUILD_DIR "/content/server", .accounts = folder.path}};
    TestPlayer player{sandbox, "guest-1"};
};
