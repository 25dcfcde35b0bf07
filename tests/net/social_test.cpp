/*
 * Drives the sign-in manager against local services and checks what the player gets to see. The
 * fixture puts fresh local services in place, then has the manager check them, so a test begins
 * signed out with sign-in available. A test queues answers with Expect, acts inside After and
 * compares the messages and callbacks gathered in happened. The services and the login callback
 * are static and outlive a fixture, so each fixture replaces the first and clears the second.
 */
#include "core/global/global_data.h"
#include "engine/service/local.h"
#include "net/signin/social_manager.h"
#include "tests/net/link.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Data::LoginPlatform;

// The sign-in over the local services.
class SocialTest : public LinkTest {
protected:
    SocialTest() {
        Services::Get() = Services::MakeLocal();
        // Clearing first keeps a sign-in from being reported twice, should another listener still
        // be registered.
        SocialManager::socialLoginCallback.Clear();
        SocialManager::socialLoginCallback.Add(
            [this](bool isError) { happened.push_back(isError ? "not signed in" : "signed in"); });
        Social().CheckSignInService();
        Wait();
    }
    // The listener holds this, so it must go before the fixture does; a later sign-in would
    // otherwise write into a destroyed object.
    ~SocialTest() override { SocialManager::socialLoginCallback.Clear(); }

    static SocialManager& Social() { return *SocialManager::Instance(); }
    static LocalAccounts& Accounts() { return dynamic_cast<LocalAccounts&>(*Services::Get().accounts); }
    static LocalProvider& Google() { return dynamic_cast<LocalProvider&>(*Services::Get().google); }
    void Wait() {
        for (int i = 0; i < 4; ++i) Frame();
    }
    // Clears before acting, so the result holds just what this one action led to, in order.
    std::vector<std::string> After(const std::function<void()>& action) {
        happened.clear();
        action();
        Wait();
        EXPECT_EQ(overlay, "") << "nothing may stay over the screen";
        return happened;
    }
};

}  // namespace

TEST_F(SocialTest, AGuestCanBeLinkedOnceToAnAccountThatIsFree) {
    EXPECT_THAT(After([] { Social().Login(LoginPlatform::GOOGLE); }), ElementsAre("signed in"));
    EXPECT_THAT(After([] { Social().Login(LoginPlatform::GUEST); }), ElementsAre("signed in"));
    const std::string guest = Accounts().Current()->id;
    EXPECT_TRUE(Social().isGuest());

    const auto link = [] { Social().LinkWithCredential(LoginPlatform::GOOGLE); };
    Google().Expect(ServiceResult::Cancel());
    EXPECT_THAT(After(link), ElementsAre("취소 되었습니다."));
    // The queued Cancel was used up by the attempt before. This one really asks, and the Google
    // person already owns the account made at the top of the test.
    EXPECT_THAT(After(link), ElementsAre("이미 사용중인 계정입니다."));
    EXPECT_TRUE(Social().isGuest());
    Google().person = "somebody else";
    EXPECT_THAT(After(link), ElementsAre("계정이 정상적으로 연동 되었습니다."));
    EXPECT_FALSE(Social().isGuest());
    // Linking keeps the guest's account and its id instead of moving to a new one.
    EXPECT_EQ(Accounts().Current()->id, guest);
    EXPECT_THAT(After([] { Social().LinkWithCredential(LoginPlatform::FACEBOOK); }), IsEmpty());
}

TEST_F(SocialTest, ADeletionThatFailsHalfWayCanBeRepeated) {
    After([] { Social().Login(LoginPlatform::GUEST); });
    const auto remove = [this] { Social().UnLinkAccount([this] { happened.push_back("gone"); }); };
    EXPECT_THAT(After(remove), IsEmpty()) << "a guest has nothing to take off";

    After([] { Social().Register("harin@example.com", "moonstone"); });
    Accounts().Expect(ServiceResult::Failure(3, "no"));
    EXPECT_THAT(After(remove), ElementsAre("회원 탈퇴에 실패 하였습니다."));
    // Answers are taken in order: the empty one lets the first step pass and the failure meets the
    // second, after which the account must still be there to try again.
    Accounts().Expect({});
    Accounts().Expect(ServiceResult::Failure(3, "no"));
    EXPECT_THAT(After(remove), ElementsAre("회원 탈퇴에 실패 하였습니다."));
    ASSERT_NE(Accounts().Current(), nullptr);
    EXPECT_THAT(After(remove), ElementsAre("정상적으로 탈퇴 되었습니다."));
    EXPECT_EQ(Accounts().Current(), nullptr);
    // The callback waits for the message to be confirmed, which is why "gone" was not in the list
    // above.
    pressOk();
    EXPECT_EQ(happened.back(), "gone");
}

TEST_F(SocialTest, WithoutTheServiceASignInEndsAtOnce) {
    // The fixture's manager has already found the service, so a new one is needed, and the failure
    // must be queued before it checks.
    SocialManager::Dispose();
    Accounts().Expect(ServiceResult::Failure(1, "not on this device"));
    Social().CheckSignInService();
    Wait();
    EXPECT_THAT(After([] { Social().Login(LoginPlatform::GUEST); }), ElementsAre("not signed in"));
    EXPECT_THAT(After([] { Social().LoginEmail("a@b", "c"); }), ElementsAre("not signed in"));
}

TEST_F(SocialTest, FaultsReachTheCrashReporterInTheirOrder) {
    PushFault("first");
    PushFault("second");
    Frame();
    const auto& reports = dynamic_cast<LocalCrashes&>(*Services::Get().crashes).reports;
    ASSERT_EQ(reports.size(), 2u);
    EXPECT_EQ(reports[0].fault + reports[1].fault, "firstsecond");
}
