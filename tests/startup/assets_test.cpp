// Assets that screens load beside the game, and what lies on the device.
#include "core/assets/asset_bundle_manager.h"
#include "core/assets/bundle_cache.h"
#include "core/notices.h"
#include "engine/files/files.h"
#include "tests/startup/client.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

// Somebody who asks for assets.
class Asker : public Component {
public:
    void Loaded(bool failed) { answers.push_back(failed); }
    static inline std::vector<bool> answers;
};

}  // namespace

class AssetsTest : public ClientTest {
protected:
    AssetsTest() {
        Asker::answers.clear();
        Launch();
        EXPECT_TRUE(ToTitle());
        Fetched();
    }
    AssetBundleManager& Assets() { return *AssetBundleManager::Instance(); }
    AssetMapRef Ask(std::vector<AssetData> list, Asker& asker, bool showLoading = false) {
        auto loaded = std::make_shared<AssetMap>();
        Assets().LoadAsset(std::move(list), loaded, {&asker, &Asker::Loaded}, showLoading);
        return loaded;
    }

    const AssetData wolf{"pets/100133", "100133", AssetKind::Template};
    const AssetData face{"Atlas/PetFace/100", "100", AssetKind::Atlas};
    const AssetData nothing{"pets/0", "0", AssetKind::Template};
};

TEST_F(AssetsTest, SideRequestsRunOneAfterTheOther) {
    Asker& asker = Object::Make("Asker").Add<Asker>();
    Asker& gone = Object::Make("Gone").Add<Asker>();
    const AssetMapRef both = Ask({wolf, face, face}, asker);
    const AssetMapRef some = Ask({nothing, wolf}, asker);
    const AssetMapRef unheard = Ask({wolf}, gone);
    const AssetMapRef last = Ask({face}, asker);
    gone.Owner().Destroy();
    ASSERT_TRUE(Until([] { return Asker::answers.size() == 3; }));
    EXPECT_THAT(Asker::answers, ElementsAre(false, true, false)) << "true: something did not load";
    EXPECT_THAT(*both, SizeIs(2));
    EXPECT_THAT(*some, SizeIs(1));
    EXPECT_THAT(*unheard, SizeIs(1));
    EXPECT_FALSE(Assets().IsLoadAsset("100133")) << "they are the asker's alone";
    EXPECT_FALSE(Shown(DATA_FAULT));
}

TEST_F(AssetsTest, SideRequestsLeaveTheOverlayOfOthersAlone) {
    Asker& asker = Object::Make("Asker").Add<Asker>();
    auto isCovered = [&] { return world->FindObject("LoadingFullScreen") != nullptr; };
    Ask({wolf}, asker, true);
    ASSERT_TRUE(Until(isCovered));
    ASSERT_TRUE(Until([] { return Asker::answers.size() == 1; }));
    Frame();
    EXPECT_FALSE(isCovered());

    Notices::ShowLoading(true, false);
    Ask({face}, asker, true);
    ASSERT_TRUE(Until([] { return Asker::answers.size() == 2; }));
    for (int i = 0; i < 5; ++i) Frame();
    EXPECT_TRUE(isCovered()) << "a game request is still under way";
}

TEST_F(AssetsTest, AMissingAssetIsSaidOnceAndOnlyWhenAsked) {
    EXPECT_FALSE(Assets().GetAsset<Template>("Nowhere", false, false));
    for (int i = 0; i < 5; ++i) Frame();
    EXPECT_FALSE(Shown(DATA_FAULT));
    EXPECT_FALSE(Assets().GetAsset<Template>("Nowhere"));
    EXPECT_FALSE(Assets().GetAsset<Atlas>("Elsewhere"));
    ASSERT_TRUE(Tap("확인") && ToScene("Init") && ToTitle());
    for (int i = 0; i < 60; ++i) Frame();
    EXPECT_FALSE(Shown(DATA_FAULT)) << "one message for all";

    EXPECT_TRUE(Assets().GetAsset<Template>("BasicUI"));
    EXPECT_FALSE(Assets().GetAsset<Atlas>("BasicUI")) << "another kind";
    EXPECT_FALSE(Assets().IsLoadAsset("BasicUI")) << "is forgotten";
}

TEST_F(AssetsTest, ADamagedFileOnTheDeviceIsFetchedAgain) {
    Asker& asker = Object::Make("Asker").Add<Asker>();
    Ask({wolf}, asker);
    ASSERT_TRUE(Until([] { return !Asker::answers.empty(); }));
    const std::string file =
        BundleCache::PathOf("pets/100133", Assets().GetManifests().HashOf("pets/100133"));
    std::string bytes = *ReadWholeFile(file);
    WriteWholeFile(file, bytes.substr(0, bytes.size() / 2));
    WriteWholeFile(device + "/download_asset_data.bin", "{\"downloadAssetData\":[1,2]}");

    Launch();
    ASSERT_TRUE(ToTitle());
    Fetched();
    Ask({wolf}, Object::Make("Asker").Add<Asker>());
    ASSERT_TRUE(Until([] { return Asker::answers.size() == 2; }));
    EXPECT_THAT(Fetched(), ElementsAre("pets/100133"));
    EXPECT_EQ(*ReadWholeFile(file), bytes);
}
