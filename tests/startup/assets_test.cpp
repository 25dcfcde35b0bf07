// Assets that screens load beside the game, and what lies on the device.
#include "core/assets/asset_bundle_manager.h"
#include "core/assets/bundles/bundle_cache.h"
#include "core/notices.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/files/files.h"
#include "engine/files/saved_files.h"
#include "engine/toolkit/widget/label.h"
#include "net/http_manager.h"
#include "tests/startup/client.h"
#include "ui/pieces/stage/model_stage.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

constexpr const char* PETS = "/patch/real/Android/pets";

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
        ToTitle();
        Fetched();
    }
    AssetBundleManager& Assets() { return *AssetBundleManager::Instance(); }
    AssetMapRef Ask(std::vector<AssetData> list, Asker& asker, bool showLoading = false) {
        auto loaded = std::make_shared<AssetMap>();
        Assets().LoadNeededAsset(std::move(list), loaded, {&asker, &Asker::Loaded}, showLoading);
        return loaded;
    }

    void ToAnswers(size_t count) {
        player->Until("an answer", [&] { return Asker::answers.size() == count; });
    }

    const AssetData golem{"pets/110012", "110012", AssetKind::Template};
    const AssetData face{"Atlas/PetFace/100", "100", AssetKind::Atlas};
    const AssetData nothing{"pets/0", "0", AssetKind::Template};
};

TEST_F(AssetsTest, NeededRequestsRunOneAfterTheOther) {
    Asker& asker = Object::Make("Asker").Add<Asker>();
    Asker& gone = Object::Make("Gone").Add<Asker>();
    const AssetMapRef both = Ask({golem, face, face}, asker);
    const AssetMapRef some = Ask({nothing, golem}, asker);
    const AssetMapRef unheard = Ask({golem}, gone);
    const AssetMapRef last = Ask({face}, asker);
    gone.Owner().Destroy();
    ToAnswers(3);
    EXPECT_THAT(Asker::answers, ElementsAre(false, true, false)) << "true: something did not load";
    EXPECT_THAT(*both, SizeIs(2));
    EXPECT_THAT(*some, SizeIs(1));
    EXPECT_THAT(*unheard, SizeIs(1));
    EXPECT_FALSE(Assets().IsLoadAsset("110012")) << "they are the asker's alone";
    EXPECT_FALSE(IsShown(DATA_FAULT));
}

TEST_F(AssetsTest, NeededRequestsLeaveTheOverlayOfOthersAlone) {
    Asker& asker = Object::Make("Asker").Add<Asker>();
    auto isCovered = [&] { return player->Sees("LoadingFullScreen"); };
    sandbox.Web().Expect({.kind = Trouble::Silence, .path = PETS});
    Ask({golem}, asker, true);
    player->Until("the overlay", isCovered);
    sandbox.Web().ForgetTroubles();
    ToAnswers(1);
    player->Frame();
    EXPECT_FALSE(isCovered());

    Notices::ShowLoading(true, false);
    Ask({face}, asker, true);
    ToAnswers(2);
    player->Pass(0.2);
    EXPECT_TRUE(isCovered()) << "a game request is still under way";
}

TEST_F(AssetsTest, WhoeverWaitsForAFileIsToldSoWhateverIsAnsweredMeanwhile) {
    Asker& asker = Object::Make("Asker").Add<Asker>();
    auto isCovered = [&] { return player->Sees("LoadingFullScreen"); };
    for (const int framesApart : {0, 1, 3}) {
        SCOPED_TRACE(framesApart);
        const size_t before = Asker::answers.size();
        sandbox.Web().Expect({.kind = Trouble::Silence, .count = Trouble::ALWAYS, .path = PETS});
        Assets().UnLoadBundle(golem.assetBundleName);
        std::filesystem::remove_all(device + "/bundles");
        Notices::ShowLoading(true, false);  // a game request is under way
        Ask({golem}, asker, true);
        for (int answers = 0; answers < 3; ++answers) {
            HttpManager::SendPost(SendData{});
            for (int i = 0; i < framesApart; ++i) player->Frame();
        }
        player->Pass(0.2);
        EXPECT_TRUE(isCovered());
        EXPECT_EQ(Asker::answers.size(), before);
        sandbox.Web().ForgetTroubles();
        ToAnswers(before + 1);
        player->Frame();
        EXPECT_FALSE(isCovered());
    }
}

TEST_F(AssetsTest, NobodyWaitsForWhatTheGameCanDoWithout) {
    Asker& asker = Object::Make("Asker").Add<Asker>();
    const char* const strangers[] = {"102011", "102012", "102013", "103011", "103012", "104012", "105012"};
    const auto asked = [&] { return sandbox.Web().Journal().size(); };
    size_t came = 0;
    sandbox.Web().Expect({.kind = Trouble::Silence, .count = 6, .path = PETS});
    for (const char* model : strangers)
        Assets().LoadSpareAsset({{std::string("pets/") + model, model, AssetKind::Template}},
                                std::make_shared<AssetMap>(), {&asker, [&](bool) { ++came; }});
    player->Until("six requests side by side", [&] { return asked() == 6; });

    Ask({golem}, asker, true);
    ToAnswers(1);
    ModelStage& stage = *Object::Instantiate(*LoadedBundles::FindTemplate("ModelStage")).Get<ModelStage>();
    stage.ShowPet(110012);
    EXPECT_TRUE(stage.Figure()) << "it is in memory";
    EXPECT_EQ(came, 0u);
    EXPECT_EQ(asked(), 7u);
    Notices::ShowLoading(true, false);
    sandbox.Web().ForgetTroubles();
    player->Until("all of them", [&] { return came == std::size(strangers); });
    EXPECT_TRUE(player->Sees("LoadingFullScreen")) << "a game request is still under way";
}

TEST_F(AssetsTest, DevelopersSeeWhatIsMissing) {
    BuildSettings::Get().isDebug = true;
    const TemplateRef missing = Assets().GetAsset<Template>("New_Panel");
    ASSERT_TRUE(missing);
    EXPECT_EQ(Object::Instantiate(*missing).Get<Label>()->Text(), "New_Panel?");
    player->Pass(0.2);
    EXPECT_FALSE(IsShown(DATA_FAULT));
}

TEST_F(AssetsTest, AMissingAssetIsSaidOnceAndOnlyWhenAsked) {
    EXPECT_FALSE(Assets().GetAsset<Template>("Nowhere", false, false));
    player->Pass(0.2);
    EXPECT_FALSE(IsShown(DATA_FAULT));
    EXPECT_FALSE(Assets().GetAsset<Template>("Nowhere"));
    EXPECT_FALSE(Assets().GetAsset<Atlas>("Elsewhere"));
    player->Touch(OK);
    Restarts();
    player->Pass(2);
    EXPECT_FALSE(IsShown(DATA_FAULT)) << "one message for all";

    EXPECT_TRUE(Assets().GetAsset<Template>("BasicUI"));
    EXPECT_FALSE(Assets().GetAsset<Atlas>("BasicUI")) << "another kind";
    EXPECT_FALSE(Assets().IsLoadAsset("BasicUI")) << "is forgotten";
}

// The place of the cache is taken, as if the device were full.
TEST_F(AssetsTest, WhatTheDeviceCannotKeepIsNotRecordedAsDownloaded) {
    std::filesystem::remove_all(device + "/bundles");
    WriteWholeFile(device + "/bundles", "");
    Ask({golem}, Object::Make("Asker").Add<Asker>());
    ToAnswers(1);
    EXPECT_THAT(Asker::answers, ElementsAre(false)) << "it serves from memory";

    Assets().StartAllAssetBundleDownload({});
    player->Until("the size", [&] { return Assets().allDownloadStep == AllDownloadStep::DataSizeShow; });
    Assets().AllDownloadStart();
    player->Until("an end", [&] { return Assets().allDownloadStep != AllDownloadStep::Download; });
    EXPECT_EQ(Assets().allDownloadStep, AllDownloadStep::Error);
    for (const std::string bundle : {"pets/110012", "pets/100122"})
        EXPECT_FALSE(Assets().IsDownloaded(bundle, Assets().GetManifests().HashOf(bundle))) << bundle;
}

TEST_F(AssetsTest, WhatTheServerNoLongerHasLeavesTheDevice) {
    Ask({golem}, Object::Make("Asker").Add<Asker>());
    ToAnswers(1);
    const std::string hash = Assets().GetManifests().HashOf("pets/110012"), older(32, 'a');
    for (const char* bundle : {"pets/110012", "pets/999999"})
        WriteWholeFile(BundleCache::PathOf(bundle, older), "");
    SavedFiles::Finish();
    Launch();
    ToTitle();
    for (const char* bundle : {"pets/110012", "pets/999999"})
        EXPECT_FALSE(std::filesystem::exists(BundleCache::PathOf(bundle, older))) << bundle;
    EXPECT_TRUE(std::filesystem::exists(BundleCache::PathOf("pets/110012", hash)));
}

TEST_F(AssetsTest, ADamagedFileOnTheDeviceIsFetchedAgain) {
    Asker& asker = Object::Make("Asker").Add<Asker>();
    Ask({golem}, asker);
    ToAnswers(1);
    const std::string file =
        BundleCache::PathOf("pets/110012", Assets().GetManifests().HashOf("pets/110012"));
    std::string bytes = *ReadWholeFile(file);
    WriteWholeFile(file, bytes.substr(0, bytes.size() / 2));
    SavedFiles::Finish();
    WriteWholeFile(device + "/download_asset_data.bin", "{\"downloadAssetData\":[1,2]}");

    Launch();
    ToTitle();
    Fetched();
    Ask({golem}, Object::Make("Asker").Add<Asker>());
    ToAnswers(2);
    EXPECT_THAT(Fetched(), ElementsAre("pets/110012"));
    EXPECT_EQ(*ReadWholeFile(file), bytes);
}

TEST_F(AssetsTest, AStageShowsWhatWasWantedLast) {
    const TemplateRef layout = LoadedBundles::FindTemplate("ModelStage");
    ASSERT_TRUE(layout);
    ModelStage& stage = *Object::Instantiate(*layout).Get<ModelStage>();
    auto isLoading = [&] { return player->Sees("Loading"); };
    sandbox.Web().Expect({.kind = Trouble::Silence, .count = Trouble::ALWAYS, .path = PETS});
    std::vector<std::string> came;
    auto note = [&](Object& figure) { came.push_back(figure.Name()); };
    stage.ShowPet(110012, note);
    stage.ShowPet(102011, note);
    player->Pass(0.2);
    EXPECT_FALSE(isLoading()) << "not for a moment";
    player->Until("the loading mark", isLoading);
    sandbox.Web().ForgetTroubles();
    player->Until("a model", [&] { return stage.Figure(); });
    player->Pass(0.1);
    EXPECT_FALSE(isLoading());
    EXPECT_THAT(came, ElementsAre("102011"));
    EXPECT_TRUE(stage.Play("attack"));
    EXPECT_FALSE(stage.Play("fly to the moon"));

    sandbox.Web().Expect({.kind = Trouble::Silence, .count = Trouble::ALWAYS, .path = PETS});
    stage.ShowPet(102013);
    player->Until("the loading mark", isLoading);
    EXPECT_FALSE(stage.Figure()) << "nobody stands in for the one who is late";
    sandbox.Web().ForgetTroubles();

    stage.ShowPet(103011, note);
    stage.Clear();
    player->Pass(1);
    EXPECT_FALSE(stage.Figure());
    EXPECT_THAT(came, SizeIs(1));
}

TEST_F(AssetsTest, AStageStaysEmptyUntilItsFigureCanBeHad) {
    ModelStage& stage = *Object::Instantiate(*LoadedBundles::FindTemplate("ModelStage")).Get<ModelStage>();
    std::vector<std::string> came;
    const auto fail = [&] {
        sandbox.Web().Expect({.count = 1000, .path = PETS});
        stage.ShowPet(110012, [&](Object& figure) { came.push_back(figure.Name()); });
        player->Until("the end of all attempts", [&] { return !Assets().IsLoading(); });
        sandbox.Web().ForgetTroubles();
        player->Pass(1);
        EXPECT_FALSE(stage.Figure() || player->Sees("Loading") || player->Sees("PopupOk"));
    };
    fail();
    player->Pass(AssetBundleManager::SPARE_AGAIN);
    player->Until("the figure", [&] { return stage.Figure(); });
    EXPECT_THAT(came, ElementsAre("110012"));
}
