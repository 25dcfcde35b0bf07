#include "engine/files/files.h"
#include "engine/log.h"
#include "engine/service/local.h"
#include "tests/scene/stage.h"
#include "tests/support/test_folder.h"

namespace {

class AccountsTest : public Stage {
protected:
    void SetUp() override {
        SetDataFolder(folder.path);
        Services::Get() = Services::MakeLocal();
    }

    static AccountService& Accounts() { return *Services::Get().accounts; }
    static std::string Id() { return Accounts().Current() ? Accounts().Current()->id : ""; }

    // What a call comes to: 0 when it was done, -1 when cancelled, else the number of its failure.
    template <class Call>
    int Result(Call call) {
        std::optional<int> code;
        call([&](const ServiceResult& result) {
            code = result.Ok() ? 0 : result.Cancelled() ? -1 : result.code;
        });
        EXPECT_FALSE(code.has_value()) << "it must not end inside the call";
        Frame();
        EXPECT_TRUE(code.has_value());
        return code.value_or(-2);
    }
    int Register(const std::string& address, const std::string& password) {
        return Result([&](auto done) { Accounts().Register(address, password, done); });
    }
    int SignIn(const std::string& address, const std::string& password) {
        return Result([&](auto done) { Accounts().SignInByMail(address, password, done); });
    }
    int Guest() {
        return Result([&](auto done) { Accounts().SignInAsGuest(done); });
    }
    int Link(const Credential& credential) {
        return Result([&](auto done) { Accounts().Link(credential, done); });
    }

    const TestFolder folder;
};

}  // namespace

TEST_F(AccountsTest, MailAccountsOpenOnlyWithTheirPasswordAndKeepItSecret) {
    std::string log;
    int listener = Log::Listen([&](const LogLine& line) { log += line.text; });
    EXPECT_EQ(Register("player", "open sesame"), LocalAccounts::BAD_ADDRESS);
    EXPECT_EQ(Register("player@example.com", "short"), LocalAccounts::BAD_PASSWORD);
    EXPECT_EQ(Id(), "");
    EXPECT_EQ(Register("Player@example.com", "open sesame"), 0);
    const std::string id = Id();
    EXPECT_NE(id, "");
    EXPECT_EQ(Register("player@EXAMPLE.com", "open sesame"), LocalAccounts::IN_USE);
    Accounts().SignOut();
    EXPECT_EQ(Id(), "");
    EXPECT_EQ(SignIn("player@example.com", "open Sesame"), LocalAccounts::UNKNOWN);
    EXPECT_EQ(SignIn("other@example.com", "open sesame"), LocalAccounts::UNKNOWN);

    Services::Get() = Services::MakeLocal();  // the next start
    EXPECT_EQ(SignIn("player@example.com", "open sesame"), 0);
    EXPECT_EQ(Id(), id);
    Services::Get() = Services::MakeLocal();
    EXPECT_EQ(Id(), id) << "who is signed in stays so";

    Log::StopListening(listener);
    for (const auto& file : std::filesystem::directory_iterator(folder.path))
        log += ReadWholeFile(file.path()).value_or("");
    EXPECT_THAT(log, testing::HasSubstr(id));
    EXPECT_THAT(log, testing::Not(testing::HasSubstr("sesame")));
}

TEST_F(AccountsTest, AGuestIsLinkedUnlinkedAndDeleted) {
    EXPECT_EQ(Guest(), 0);
    const std::string id = Id();
    EXPECT_TRUE(Accounts().Current()->isAnonymous);
    EXPECT_TRUE(Accounts().Current()->providers.empty());

    Credential google;
    auto pick = [&] {
        int code = Result([&](auto done) {
            Services::Get().google->SignIn(
                [&, done](const ServiceResult& result, const Credential& credential) {
                    google = credential;
                    done(result);
                });
        });
        return code;
    };
    dynamic_cast<LocalProvider&>(*Services::Get().google).Expect(ServiceResult::Cancel());
    EXPECT_EQ(pick(), -1);
    EXPECT_EQ(google.idToken, "");
    EXPECT_EQ(pick(), 0);
    EXPECT_EQ(Link(google), 0);
    EXPECT_EQ(Id(), id) << "linking keeps the user";
    EXPECT_FALSE(Accounts().Current()->isAnonymous);

    Accounts().SignOut();
    EXPECT_EQ(Link(google), LocalAccounts::SIGNED_OUT);
    EXPECT_EQ(Guest(), 0);
    EXPECT_NE(Id(), id);
    EXPECT_EQ(Link(google), LocalAccounts::IN_USE);
    EXPECT_TRUE(Accounts().Current()->isAnonymous);
    EXPECT_EQ(Result([&](auto done) { Accounts().SignInWith(google, done); }), 0);
    EXPECT_EQ(Id(), id);

    EXPECT_EQ(Result([&](auto done) { Accounts().Unlink(Accounts().Current()->providers.back(), done); }), 0);
    dynamic_cast<LocalAccounts&>(Accounts()).Expect(ServiceResult::Failure(99, "no network"));
    EXPECT_EQ(Result([&](auto done) { Accounts().Delete(done); }), 99);
    EXPECT_EQ(Id(), id);
    EXPECT_EQ(Result([&](auto done) { Accounts().Delete(done); }), 0);
    EXPECT_EQ(Id(), "");
    EXPECT_EQ(Result([&](auto done) { Accounts().SignInWith(google, done); }), 0);
    EXPECT_NE(Id(), id);
}
