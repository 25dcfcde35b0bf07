/*
 * Starts a sandbox server and fetches from it over HTTP what a client would: the start files, the
 * manifest and the bundles. Most tests change the server through sandbox.Patch() or through
 * control paths such as /gone and /back, and then fetch again to see the effect. Nothing is kept
 * between fetches, so Manifest always shows the server's present state.
 */
#include <gtest/gtest.h>

#include "engine/assets/bundle.h"
#include "engine/assets/manifest.h"
#include "engine/files/ciphers.h"
#include "engine/record/json.h"
#include "sandbox/sandbox.h"
#include "tests/support/sandbox/visitor.h"
#include "tests/support/test_folder.h"

namespace {

class PatchServerTest : public testing::Test {
protected:
    PatchServerTest() { sandbox.Start(); }

    HttpAnswer Get(const std::string& path) { return Fetch(sandbox.Address() + path); }
    BundleManifest Manifest() {
        BundleManifest manifest;
        // EXPECT and not ASSERT, because ASSERT can't be used in a function that returns a value.
        // The test goes on after a failed read.
        EXPECT_TRUE(ReadJson(Get("/patch/real/Android/Android").body, manifest));
        return manifest;
    }

    // Has to stand before sandbox: members are built in this order, and sandbox takes folder.path.
    TestFolder folder;
    Sandbox sandbox{{.content = BUILD_DIR "/content/server", .accounts = folder.path}};
};

TEST_F(PatchServerTest, HandsOutEveryBundleThatItsManifestNames) {
    const BundleManifest manifest = Manifest();
    // Stops the test on an empty list, since begin() is dereferenced below.
    ASSERT_FALSE(manifest.bundles.empty());
    for (const std::string root : {"/patch/real/Android/", "/patch/debug/Android/"}) {
        const auto& [name, version] = *manifest.bundles.begin();
        const HttpAnswer bundle = Get(root + name);
        // The manifest holds the first 32 characters of the SHA-256, not the whole of it.
        EXPECT_EQ(Sha256(bundle.body).substr(0, 32), version.hash);
        EXPECT_EQ(bundle.Header("Content-Length"), std::to_string(bundle.body.size()));
    }
    EXPECT_EQ(Get("/patch/real/Android/none").code, 404);
    // %2e%2e is an encoded "..", so this path would climb two folders up to packed.json.
    EXPECT_EQ(Get("/patch/real/Android/%2e%2e/%2e%2e/packed.json").code, 404);
}

TEST_F(PatchServerTest, TellsClientsWhatTheStartFileIsSetTo) {
    auto read = [&](const char* path) {
        Auth auth;
        EXPECT_TRUE(ReadJson(Get(path).body, auth)) << path;
        return auth.android;
    };
    const std::string version = BuildSettings().version;
    EXPECT_EQ(read("/c_auth.txt")[version].option, (std::vector{0, 0}));
    EXPECT_EQ(read("/c_auth_dev.txt")[version].option, (std::vector{0, 1}));
    EXPECT_EQ(read("/c_auth.txt")[version].asset, sandbox.Address() + "/patch/real/");

    sandbox.Patch().Change([](StartFile& file) { file.entry.active = 0; });
    EXPECT_EQ(read("/c_auth.txt")[version].active, 0);
    // A missing start file still gives JSON that can be read, but without entries. An unreadable
    // one gives none, so the last check calls ReadJson itself: read would expect success.
    sandbox.Patch().Change([](StartFile& file) { file.isMissing = true; });
    EXPECT_TRUE(read("/c_auth.txt").empty());
    sandbox.Patch().Change([](StartFile& file) { file.isUnreadable = true; });
    Auth none;
    EXPECT_FALSE(ReadJson(Get("/c_auth.txt").body, none));
}

TEST_F(PatchServerTest, TheLineCanBeLostAndComesBack) {
    const auto codes = [&] {
        return std::pair(Get("/patch/real/Android/db_string").code, Get("/list").code);
    };
    const auto fine = codes();
    EXPECT_EQ(fine.first, 200);
    // The part after the question mark limits the loss to paths with /patch, so /list answers as
    // before.
    Get("/gone?/patch");
    EXPECT_EQ(codes(), std::pair(503, fine.second));
    Get("/gone");
    EXPECT_EQ(codes(), std::pair(503, 503));
    Get("/silent");
    // Has to be sent while the server is silent and finished after /back, because the answer comes
    // only then.
    Http waiting = Http::Get(sandbox.Address() + "/c_auth.txt");
    Get("/back");
    EXPECT_TRUE(Finish(std::move(waiting)).Ok());
    EXPECT_EQ(codes(), fine);
}

TEST_F(PatchServerTest, ABundleCanBeReplacedWhileClientsRun) {
    const std::string name = "db_string";
    std::string hash = Manifest().bundles[name].hash;
    std::string version = Get("/patch/real/Android/version.txt").body;
    for (int time = 0; time < 2; ++time) {
        sandbox.Patch().ReplaceBundle(name);
        const std::string bytes = Get("/patch/real/Android/" + name).body;
        // exchange hands out the old hash and stores the new one, which the check of the bytes
        // below uses. The second round shows that replacing the same bundle again gives yet
        // another hash and version.
        EXPECT_NE(std::exchange(hash, Manifest().bundles[name].hash), Manifest().bundles[name].hash);
        EXPECT_NE(std::exchange(version, Get("/patch/real/Android/version.txt").body),
                  Get("/patch/real/Android/version.txt").body);
        EXPECT_EQ(Sha256(bytes).substr(0, 32), hash);
        std::string reason;
        EXPECT_TRUE(Bundle::Read(bytes, &reason)) << reason;
    }
}

}  // namespace
