// The summoner's weapon and the companion, on a device that does not have their files yet.
#include <optional>
#include <utility>

#include "app/tour/battles.h"
#include "core/assets/bundles/bundle_cache.h"
#include "core/notices.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/gpu/renderer.h"
#include "tests/support/journey/journey.h"
#include "ui/menu/doors.h"

namespace {

using Trouble = WebServer::Trouble;

// What the veteran holds, and a friend who is in no team.
const std::string WEAPON = "30206001", COMPANION = "108011";
// The companion's own number in the veteran's account, which main_pet_idx refers to. COMPANION
// names its files instead.
constexpr int64_t COMPANION_NUMBER = 23;

class MissingFigures : public JourneyTest {
protected:
    MissingFigures() {
        StartAs("veteran");
        sandbox.Game().Change(PacketGlobal::uuid,
                              [](GameAccount& account) { account.user.main_pet_idx = COMPANION_NUMBER; });
    }
    // To the title.
    void ComeBack(const std::optional<Trouble>& trouble = {}) {
        // The client goes first, then the bundles in memory, then the copies in the cache. If one
        // of the last two stayed, the figures could be had without asking the web server, and the
        // trouble would never be met.
        client = nullptr;
        LoadedBundles::Clear();
        for (const std::string& bundle : {"weapon/" + WEAPON, "pets/" + COMPANION}) {
            BundleCache::Remove(bundle);
            // Without a trouble the files are merely absent, and the server hands them out as
            // usual.
            if (!trouble) continue;
            Trouble here = *trouble;
            here.path = "/patch/real/Android/" + bundle;
            sandbox.Web().Expect(here);
        }
        Start("veteran");
    }
};

// Looks at each scene when it comes out of the dark.
struct FirstSight : SceneCurtain {
    explicit FirstSight(const Player& player) : player(player) {}
    ~FirstSight() { Notices::curtain = &real; }
    void BlockTouches() override { real.BlockTouches(); }
    void Close() override { real.Close(); }
    // The real curtain opens first, so the figures are looked for in the scene as the player gets
    // it. Title and Loading are passed over and not counted.
    void Open() override {
        real.Open();
        const std::string& scene = World::Current().ActiveScene();
        if (scene == "Title" || scene == "Loading") return;
        ++scenes;
        for (const std::string& figure : {WEAPON, COMPANION})
            EXPECT_TRUE(player.Sees(figure)) << figure << " in " << scene;
    }
    const Player& player;
    // Takes the place of the curtain in use and remembers it, so one must be set already and must
    // outlive this object. The destructor puts it back, also when a test ends early.
    SceneCurtain& real = *std::exchange(Notices::curtain, this);
    int scenes = 0;
};

}  // namespace

TEST_F(MissingFigures, HoldNobodyUpAndComeByThemselves) {
    // A count of 1000 keeps the trouble going through repeated attempts, and a delay of 1000
    // seconds keeps the answer away.
    const struct {
        const char* what;
        Trouble trouble;
    } cases[] = {{"refused", {.count = 1000}},
                 {"lost", {.kind = Trouble::Cut, .count = 1000}},
                 {"silent", {.kind = Trouble::Delay, .seconds = 1000}}};
    for (const auto& [what, trouble] : cases) {
        SCOPED_TRACE(what);
        ComeBack(trouble);
        Return();
        // Waits for the window and gives it one more pass before looking. Neither figure may be
        // there, and no popup may tell of the failure or stand in the player's way.
        const auto expectEmptyPlaces = [this](const char* where) {
            client->See(where);
            client->Pass(1);
            for (const std::string& figure : {WEAPON, COMPANION}) EXPECT_FALSE(client->Sees(figure)) << where;
            for (const char* popup : {"PopupOk", "PopupOkCancel"}) EXPECT_FALSE(client->Sees(popup)) << where;
        };
        expectEmptyPlaces("LobbyScene");
        Doors::Enter("SummonerInfoMain");
        expectEmptyPlaces("SummonerInfoMain");
        Touch("TopBack");
        Tour::SetOut(*client, {"Chapters/0", "StageRow1", "StageField"});
        expectEmptyPlaces("FieldInterface");
        Touch("AutoButton");
        expectEmptyPlaces("BattleUIPanel");
        // Leaves the whole test and not just this round, so the silent case has to stay the last
        // in the table.
        if (trouble.kind == Trouble::Delay) return;  // and it stays so
        Touch("ExitButton");
        Touch("Ok");
        client->See("FieldInterface");
        // From here on the player touches nothing. Both figures have to turn up in the scene that
        // is already open.
        sandbox.Web().ForgetTroubles();
        client->See(WEAPON);
        client->See(COMPANION);
    }
}

TEST_F(MissingFigures, AreThereAtFirstSightOnAGoodLine) {
    Renderer renderer(Gpu::MakeBlind());
    ComeBack();
    client->awaitsAnswers = true;
    client->eachFrame = [&] { renderer.Draw(); };
    {
        // Lives only in this block, because it refers to the client and must have given the
        // curtain back before the client is dropped.
        const FirstSight sight(*client);
        Return();
        // Waiting for the count makes sure that a scene has really been looked at. If the curtain
        // never opened, the checks inside Open would never run.
        client->Until("the town", [&] { return sight.scenes > 0; });
        Tour::SetOut(*client, {"Chapters/0", "StageRow1", "StageField"});
        client->Until("the path", [&] { return sight.scenes > 1; });
    }
    // The callback for each frame refers to the renderer, a local of this test, while the client
    // belongs to the fixture and would live longer. So the client has to go first.
    client = nullptr;
}
