// Other players on a field, as a real client sees them. The others are connections of the test, but for one,
// who plays a client of his own.
#include <unistd.h>

#include <cstdio>
#include <cstdlib>

#include "app/tour/stops/stops.h"
#include "battle/around/zone_manager.h"
#include "battle/look/summoner/summoner_appearance.h"
#include "battle/look/unit_model.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "engine/draw/screen.h"
#include "engine/service/socket_rooms.h"
#include "engine/stage/model/model.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/sprite.h"
#include "net/room_events.h"
#include "screens/guide/tutorial_manager.h"
#include "screens/world/presence/zone_network_manager.h"
#include "screens/world/presence/zone_network_object.h"
#include "screens/world/walk/follow_pet.h"
#include "screens/world/zone/boss_price.h"
#include "screens/world/zone/zone.h"
#include "screens/world/zone/zone_scene.h"
#include "screens/world/zone/zone_summoner_info.h"
#include "tests/support/journey/journey.h"
#include "ui/screen_hooks.h"

using testing::HasSubstr;
using testing::Not;

namespace {

// Somebody else's client, reduced to what it says.
struct Stranger : RoomListener {
    SocketRooms rooms;
    // Zero until Enter has allocated one. After that it is the number under which his SPAWN and
    // his moves are sent.
    int view = 0;
    // Overwritten whenever anybody's properties change, so it holds what the last change said,
    // whoever it came from.
    bool isBattleSeen = false;
    void PlayerChanged(const RoomPlayer& player) override {
        isBattleSeen = player.properties.Flag("isBattle");
    }
};

// Ground shared by Presence and Beside. The lookups below read the world of the client in this
// process; what a Stranger knows has to be asked of his own rooms.
class Company : public JourneyTest {
protected:
    // One of those that stages lead to.
    void EnterField(int number) const {
        // Counts from zero, and only the stages with a map: the number is lowered after the check
        // for an empty map. With 1, the first such stage lowers it to 0, the second matches and
        // lowers it to -1, and no later one matches. If there are too few, Init is not called and
        // the zone chosen before is loaded.
        const auto& tables = DataManager::Instance()._StageTable;
        for (const auto& [key, stage] : tables->stage)
            if (!stage.m_strcapturemap.empty() && number-- == 0)
                ZoneManager::Instance().Init(FindRow(tables, &JsonData::StageTable::stage, key));
        ResMgr::LoadZone();
        client->See("FieldInterface");
        Tour::SendMonstersAway();  // whoever waits for long would meet one
    }
    // The body of another player, or null.
    static Object* Body(const std::string& name) {
        // Goes by the exact name of the object. It must also find somebody while the field is
        // switched off, as the test of the battle needs.
        for (const auto* look : World::Current().FindAll<SummonerAppearance>(true))
            if (look->Owner().Name() == name) return &look->Owner();
        return nullptr;
    }
    static Vec3 Here() { return ZoneScene::current->GetSummonerPos(); }
    static void StandAt(const Vec3& place) {
        // Puts him there at once, without a walk. The room is not told here: a test that needs
        // others to know the place has to wait for it.
        World::Current().Find<Zone>()->GetSummoner()->Owner().SetWorldPosition(place);
    }
    // Only a plate at full alpha counts. One that is still fading in or out is not seen, so the
    // negation holds from the first frame of a fade.
    static bool IsNameSeen(const std::string& name) {
        return std::ranges::any_of(
            World::Current().FindAll<ZoneSummonerInfo>(), [&](const ZoneSummonerInfo* info) {
                const Object& plate = info->Owner();
                return plate.GetBelow<Label>()->Text() == name && plate.GetBelow<Panel>()->Alpha() == 1;
            });
    }
    // One can see who it is, if only through him.
    static bool IsSeen(const std::string& name) {
        // A body that is half faded still counts, its name must not be faded at all. At alpha 0.5
        // he is seen, at 0.4 no longer.
        constexpr float THROUGH = 0.4f;
        const Object* body = Body(name);
        return body && body->GetBelow<Model>()->GetColor().a > THROUGH && IsNameSeen(name);
    }
};

// Each test begins with the veteran on the first field and his room open at the sandbox. The wait
// matters, since tests take the first room and its first player without looking whether they
// exist.
class Presence : public Company {
protected:
    Presence() {
        StartAs("veteran");
        EnterField(0);
        client->Until("a room for the field", [&] { return !sandbox.Rooms().Rooms().empty(); });
        Agree();
    }
    // Joins the player's room and shows himself there.
    void Enter(Stranger& stranger, const std::string& name, const RoomProperties& look) {
        // The listener is kept by address, so a Stranger must stay where he is after this call: in
        // a plain variable or a std::array, not in a vector that grows. Name and look are set
        // before he joins, so that he arrives with them.
        stranger.rooms.SetListener(&stranger);
        stranger.rooms.SetNickName(name);
        stranger.rooms.SetProperties(look);
        stranger.rooms.Connect(BuildSettings::Get().roomServer, "0.0.1");
        client->Until("a connection", [&] { return stranger.rooms.IsConnected(); });
        RoomProperties here;
        // The room is looked for by its map, with the very text that the client's own zone manager
        // gives. Strangers thus follow the player to whichever field was entered last.
        here.texts["map"] = ZoneManager::Instance().GetZoneIdxStr();
        client->Until("the room of this map", [&] {  // that of the last one may still be there
            return std::ranges::any_of(sandbox.Rooms().Rooms(), [&](const RoomServer::Room& room) {
                return room.properties.Text("map") == here.texts["map"];
            });
        });
        stranger.rooms.JoinRandomRoom(here, 20);
        // His number is 0 as long as he is in no room. The view is allocated only after that, and
        // SPAWN comes last because it has to name the view.
        client->Until("a place in the room", [&] { return stranger.rooms.LocalPlayer().number != 0; });
        stranger.view = stranger.rooms.AllocateView();
        stranger.rooms.SendEvent(SPAWN, {stranger.view}, true);
    }
    // The player himself is not among them: with one guest this is 1, and after he has left 0.
    static size_t Others() { return World::Current().FindAll<ZoneNetworkObject>(true).size(); }
    // The player's own pet is looked at too. A test proves something only with a model that the
    // veteran does not already have beside him.
    static bool IsPetThere(int model) {
        return std::ranges::any_of(World::Current().FindAll<FollowPet>(true),
                                   [=](const FollowPet* pet) { return pet->GetModelIdx() == model; });
    }
};

TEST_F(Presence, TwoPlayersMeetOnAField) {
    // A copy of what the server knew at this moment. It does not follow the player when he moves
    // below.
    const RoomPlayer me = sandbox.Rooms().Rooms().at(0).players.at(0);
    EXPECT_EQ(me.nickname, Data::GlobalData::Instance()->userName);
    EXPECT_EQ(me.properties.Int("weaponDataIdx"), Data::UserData::Instance().WeaponDataIdx);
    EXPECT_EQ(me.properties.Place("position"), Here());
    for (const auto& [name, value] : me.properties.ints) EXPECT_NE(value, 0) << name << " need not be told";

    // Moved before Ben comes, so that he can be asked for the new place and not for the one told
    // on entering.
    StandAt(Here() + Vec3(1, 0, 1));
    Stranger ben;
    RoomProperties look;
    look.ints["gender"] = 1;
    look.ints["petModelIdx"] = 100122;
    Enter(ben, "Ben", look);
    client->Until("Ben with his pet", [&] { return Body("Ben") && IsPetThere(100122); });

    // This is Ben's view of the player, and hides the copy above. Player 1 is the client, who was
    // first in the room; he is null until Ben's connection has heard of him. The place must arrive
    // exactly, without rounding.
    client->Until("where the player stands now", [&] {
        const RoomPlayer* me = ben.rooms.GetPlayer(1);
        return me && me->properties.Place("position") == Here();
    });

    // About 2.8 away from the player. Half a unit of tolerance is left, since a body need not stop
    // exactly at the place it was told.
    const Vec3 goal = Here() + Vec3(2, 0, 2);
    ben.rooms.SendMove(ben.view, goal, 90, false);
    client->Until("Ben's steps", [&] { return glm::distance(Body("Ben")->WorldPosition(), goal) < 0.5f; });

    RoomProperties change;
    change.ints["petModelIdx"] = 102011;
    ben.rooms.SetProperties(change);
    client->Until("Ben's other pet", [&] { return IsPetThere(102011); });

    ZoneNetworkManager::SetPropertieBattle(true);
    client->Until("the mark of a battle", [&] { return ben.isBattleSeen; });
    ben.rooms.LeaveRoom();
    client->Until("Ben's leaving", [&] { return !Body("Ben") && Others() == 0; });

    sandbox.Rooms().DropAll();
    // A popup needs time to open. Without this pause its absence would say nothing.
    client->Pass(1);
    EXPECT_FALSE(client->Sees("PopupOk")) << "the player walks on alone";
}

// Everybody begins in the same place. A step aside is enough, and nobody stands in anybody else.
TEST_F(Presence, ACrowdAtTheStartOfAFieldFindsRoom) {
    const Vec3 start = Here();
    RoomProperties look;
    look.ints["petModelIdx"] = 100122;
    // Every guest claims the very spot on which the player stands, so the client has to spread
    // them.
    look.places["position"] = {start.x, start.y, start.z};
    std::array<Stranger, 10> crowd;
    auto body = [](size_t guest) { return Body("Guest" + std::to_string(guest)); };
    for (size_t guest = 0; guest < crowd.size(); ++guest)
        Enter(crowd[guest], "Guest" + std::to_string(guest), look);
    const auto pets = [] { return World::Current().FindAll<FollowPet>(true); };
    // Ten guests and the player make eleven pets. The bodies must be there first, because areApart
    // uses them without asking for null.
    client->Until("all with their pets", [&] { return pets().size() == crowd.size() + 1 && body(9); });
    // Compares the player, ten guests and eleven pets: 22 places, 231 pairs. One pair closer than
    // 0.9 is enough to fail.
    auto areApart = [&] {
        std::vector<Vec3> places{Here()};
        for (size_t guest = 0; guest < crowd.size(); ++guest) places.push_back(body(guest)->WorldPosition());
        for (const FollowPet* pet : pets()) places.push_back(pet->Place());
        for (size_t one = 0; one < places.size(); ++one)
            for (size_t other = 0; other < one; ++other)
                if (glm::distance(places[one], places[other]) < 0.9f) return false;
        return true;
    };
    // They stay so, and do not just pass by each other.
    auto expectRoom = [&] {
        // The clock starts again whenever two are too close. Only more than two seconds of
        // unbroken distance count, so a lucky moment does not pass.
        double since = client->Played();
        client->Until("room for everybody", [&] {
            if (!areApart()) since = client->Played();
            return client->Played() - since > 2;
        });
    };
    expectRoom();
    const Vec3 goal = start + Vec3(2, 0, 2);
    // One guest walks off and the player steps aside, so that the second check meets a new
    // arrangement and not the one already settled.
    crowd[0].rooms.SendMove(crowd[0].view, goal, 90, true);
    client->Until("a guest where he is",
                  [&] { return glm::distance(body(0)->WorldPosition(), goal) < 0.2f; });
    StandAt(start + Vec3(0, 0, 5));
    expectRoom();
}

// From afar those who stand behind one another have their names in one place: the nearest is read.
TEST_F(Presence, NamesDoNotLieOnOneAnother) {
    std::array<Stranger, 3> row;
    for (size_t guest = 0; guest < row.size(); ++guest) {
        RoomProperties look;
        // They stand 9, 10.5 and 12 ahead and equally far to the side, so Guest0 is the nearest
        // and the others are behind him.
        const Vec3 place = Here() + Vec3(4, 0, 9 + 1.5f * static_cast<float>(guest));
        look.places["position"] = {place.x, place.y, place.z};
        Enter(row[guest], "Guest" + std::to_string(guest), look);
    }
    client->Until("all of them", [&] { return Body("Guest0") && Body("Guest1") && Body("Guest2"); });
    // Gives the names time to fade before their alpha is read.
    client->Pass(1);
    std::vector<Rect> places;
    std::string read;
    for (const ZoneSummonerInfo* info : World::Current().FindAll<ZoneSummonerInfo>()) {
        const auto* plate = info->Owner().GetBelow<Sprite>();
        // Only plates that are wholly gone are left out. A half faded one still covers something
        // and must not overlap another.
        if (info->Owner().GetBelow<Panel>()->Alpha() == 0) continue;
        const Rect place = PlaceOnScreen(*plate);
        // Each plate is held against those before it, which covers every pair once. An empty
        // intersection means that they do not touch.
        for (const Rect& other : places) EXPECT_TRUE(place.Within(other).IsEmpty());
        places.push_back(place);
        read += info->Owner().GetBelow<Label>()->Text();
    }
    EXPECT_THAT(read, HasSubstr("Guest0"));
    // Nothing is said of Guest2: whether there is room for his name again is left open.
    EXPECT_THAT(read, Not(HasSubstr("Guest1")));
}

// The field is out of sight while the player fights.
TEST_F(Presence, WhoCameDuringABattleStandsBelowHisName) {
    Object& field = World::Current().Find<Zone>()->Owner();
    // Ben's arrival and his change of hair both happen while the field is off. What they leave
    // behind is looked at only after it is on again.
    field.SetActive(false);
    Stranger ben;
    Enter(ben, "Ben", {});
    client->Until("Ben", [&] { return Body("Ben"); });
    RoomProperties change;
    // Types count from zero and the objects of the skin from one: type 2 has to show Hair3.
    change.ints["hairType"] = 2;
    ben.rooms.SetProperties(change);
    client->Pass(1);
    field.SetActive(true);
    client->Pass(1);
    for (const ZoneSummonerInfo* plate : World::Current().FindAll<ZoneSummonerInfo>(true)) {
        const Object& name = plate->Owner().GetBelow<Follow>()->Owner();
        const bool isBen = plate->Owner().GetBelow<Label>()->Text() == "Ben";
        // Only two plates are expected, so whichever is not Ben's is taken for the player's.
        const Object& body = isBen ? *Body("Ben") : World::Current().Find<Zone>()->GetSummoner()->Owner();
        Vec2 foot(0);
        // Brings the place of the feet into the coordinates of the plates, so that the two heights
        // can be compared. The name has to be more than 90 pixels above them.
        Follow::GetProjection()(body.WorldPosition(), body.Layer(), foot);
        EXPECT_GT(name.WorldPosition().y - foot.y, 90 * Screen::UNITS_PER_PIXEL) << isBen;
    }
    EXPECT_TRUE(Body("Ben")->GetBelow<SummonerSkin>()->Owner().Find("Hair3")->IsShown())
        << "not the hair with which he came";
}

TEST_F(Presence, NonsenseHarmsNobody) {
    Stranger ben, mad;
    Enter(ben, "Ben", {});
    // Wrong kinds (a text for the gender, a flag for the hair), numbers out of any range, and a
    // place with one coordinate instead of three.
    RoomProperties odd;
    odd.texts["gender"] = "both";
    odd.flags["hairType"] = true;
    odd.ints["skinIdx"] = -7;
    odd.ints["hairColor"] = 1 << 30;
    odd.ints["weaponDataIdx"] = 424242;
    odd.ints["petModelIdx"] = -1;
    odd.texts["rankIcon"] = "../../x";
    odd.places["position"] = {1};
    Enter(mad, "[FF0000]" + std::string(5000, 'x') + "\n", odd);
    client->Until("both", [&] { return Others() == 2 && Body("Ben"); });
    // The name sent has 5009 characters. Twelve of them are expected to remain: the eight in front
    // and four x.
    client->Until("the odd one", [&] { return Body("[FF0000]xxxx"); });
    // Kept to compare later: the player's figure must still be the same object, not one made anew
    // by somebody else's SPAWN.
    Object* ownBody = &World::Current().Find<Zone>()->GetSummoner()->Owner();

    mad.rooms.SendEvent(SPAWN, {}, true);
    mad.rooms.SendEvent(SPAWN, {ben.view}, true);  // not his own
    mad.rooms.SendEvent(SPAWN, {-5, 3}, true);
    mad.rooms.SendEvent(250, {1, 2, 3}, false);
    mad.rooms.SendMove(mad.view, Vec3(1e30f), 1e30f, false);
    const Vec3 before = Here();
    // Takes turns with three views, his own and the two after it. Neither the repeats nor the new
    // numbers may give him a second body.
    for (int i = 0; i < 200; ++i) mad.rooms.SendEvent(SPAWN, {mad.view + i % 3}, true);
    client->Pass(2);
    EXPECT_EQ(Others(), 2u) << "no ghosts";
    EXPECT_EQ(Here(), before);
    EXPECT_EQ(ownBody, &World::Current().Find<Zone>()->GetSummoner()->Owner());
    for (const char* popup : {"PopupOk", "PopupOkCancel"}) EXPECT_FALSE(client->Sees(popup)) << popup;
    EXPECT_THAT(log, Not(HasSubstr("Reported to the crash collector")));
}

// The connection outlives the map, and perhaps the account.
TEST_F(Presence, TheNextMapSeesThePlayerAsNew) {
    const std::string first = sandbox.Rooms().Rooms().at(0).name;
    // Set before the change of map: the new name has to reach the next room, the mark of the
    // battle must not.
    ZoneNetworkManager::SetPropertieBattle(true);
    Data::GlobalData::Instance()->userName = "Nova";
    EnterField(1);
    client->Until("another room", [&] {
        const auto rooms = sandbox.Rooms().Rooms();
        // For a while there may be two rooms or none. Only when the new one is alone does at(0)
        // below surely mean it.
        return rooms.size() == 1 && rooms[0].name != first;
    });
    const RoomPlayer me = sandbox.Rooms().Rooms().at(0).players.at(0);
    EXPECT_EQ(me.nickname, "Nova");
    EXPECT_FALSE(me.properties.Flag("isBattle"));
    EXPECT_EQ(me.properties.Place("position"), Here());
}

// His pet cannot be had: that is no reason to send anybody else back to the title.
TEST_F(Presence, WhatOthersWearMayBeMissing) {
    // The number at the end has to be the one in Ben's look. The journal shows below that the
    // client did ask for it; without that the missing popup would prove nothing.
    const std::string model = "/patch/real/Android/pets/112021";
    sandbox.Web().Expect({.count = 100, .path = model});
    Stranger ben;
    RoomProperties look;
    look.ints["petModelIdx"] = 112021;
    Enter(ben, "Ben", look);
    client->Until("Ben without his pet", [&] { return Body("Ben"); });
    EXPECT_TRUE(
        std::ranges::any_of(sandbox.Web().Journal(), [&](const auto& each) { return each.path == model; }));
    client->Pass(1);
    EXPECT_FALSE(client->Sees("PopupOk"));
}

// Behind a question, and while the guide speaks, nobody looks at the buttons of the field.
TEST_F(Presence, NobodyVanishesWhenSomethingLiesAboveTheField) {
    Data::UserData::Instance().clearStageIdx = 0;  // a boss waits everywhere
    EnterField(1);
    client->See("BossPrice");
    RoomProperties look;
    const Vec3 place = Here() + Vec3(3, 0, 4);
    look.places["position"] = {place.x, place.y, place.z};
    Stranger ben;
    Enter(ben, "Ben", look);
    const std::string me = Data::GlobalData::Instance()->userName;
    // The player is asked for by his name alone, since Body is meant for the others.
    client->Until("both names", [&] { return IsSeen("Ben") && IsNameSeen(me); });
    const Panel& price = *World::Current().Find<BossPrice>()->Owner().GetBelow<Panel>();
    // Looks at thirty frames one by one, because a short flicker would slip through a single look
    // at the end. An ASSERT leaves only this lambda, so the steps after it still run.
    auto expectAll = [&](const std::string& when) {
        for (int i = 0; i < 30; ++i) {
            client->Frame();
            ASSERT_TRUE(IsSeen("Ben") && IsNameSeen(me)) << when << ", frame " << i;
            ASSERT_EQ(price.Alpha(), 1) << when << ", frame " << i;
        }
    };
    expectAll("before");
    Notices::Show("", "?");
    expectAll("behind a question");
    Touch("Ok");
    expectAll("after the question");
    ScreenHooks::ShowDialog("!", {}, false);
    expectAll("while the guide speaks");
    ScreenHooks::CloseTutorialObj();
    expectAll("afterwards");
}

// He may come past while it is read.
TEST_F(Presence, NoNameLooksOutBehindTheGuidesBubble) {
    RoomProperties look;
    const Vec3 place = Here() + Vec3(3, 0, 4);
    look.places["position"] = {place.x, place.y, place.z};
    Stranger ben;
    Enter(ben, "Ben", look);
    client->Until("his name", [&] { return IsNameSeen("Ben"); });
    ScreenHooks::ShowDialog("!", {}, false);
    TutorialManager::current->ShowBubble(0, "!", {});
    client->See("TourBubble");
    Object& bubble = *World::Current().FindObject("TourBubble");
    // The condition itself pushes the bubble onto Ben's name each time it is asked, because the
    // name may move on the screen. It is fulfilled as soon as the name is less than fully opaque.
    client->Until("no name below the bubble", [&] {
        for (const ZoneSummonerInfo* info : World::Current().FindAll<ZoneSummonerInfo>())
            if (const Label& name = *info->Owner().GetBelow<Label>(); name.Text() == "Ben")
                bubble.SetWorldPosition(name.Owner().WorldPosition());
        return !IsNameSeen("Ben");
    });
    ScreenHooks::CloseTutorialObj();
    // Shows that the name was only hidden and not lost.
    client->Until("his name again", [&] { return IsNameSeen("Ben"); });
}

// The other device comes to the same map.
TEST_F(Presence, WhoSignsInElsewhereStandsThereOnce) {
    Stranger ben;
    Enter(ben, "Ben", {});
    client->Until("the player", [&] { return ben.rooms.GetPlayer(1) && Body("Ben"); });
    // Changed before the namesake enters, so that the question his arrival leads to already finds
    // another sign-in on the account.
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) { ++account.rnd; });
    Stranger again;
    Enter(again, Data::GlobalData::Instance()->userName, {});
    const double since = client->Played();
    client->See("PopupOk");
    EXPECT_LT(client->Played() - since, 5) << "long before the game asks by itself";
    // Ben is the witness: his connection tells when player 1 has left. The message has to be still
    // open after that.
    client->Until("the player's leaving", [&] { return !ben.rooms.GetPlayer(1); });
    EXPECT_TRUE(client->Sees("PopupOk"));
}

// He only bears the player's name, and comes again and again.
TEST_F(Presence, ANamesakeAtTheDoorIsAskedAboutOnceAtATime) {
    constexpr int TIMES = 20;
    // With the answers held back, the first question stays open while the others arrive.
    HoldAnswers();
    const size_t before = CountOf(HttpProtocol::P_SERVER_TIME);
    for (int i = 0; i < TIMES; ++i) {
        // Lives for one round only, so each namesake is gone before the next one comes.
        Stranger other;
        Enter(other, Data::GlobalData::Instance()->userName, {});
    }
    ReleaseAnswers();
    Knowledge::Settle([this] { client->Frame(); });
    // Counted from before the first arrival, and only after held answers are out and things have
    // settled. Of twenty arrivals, one to nine questions are accepted.
    const size_t asked = CountOf(HttpProtocol::P_SERVER_TIME) - before;
    EXPECT_GT(asked, 0u);
    EXPECT_LT(asked, TIMES / 2u);
}

// Two real clients in two processes, both running the same test. The variable named by SERVERS
// decides the role: without it the process is the veteran and owns the sandbox, with it Bora, who
// gets the servers from there. They talk through the property "stand".
class Beside : public Company {
protected:
    static constexpr double PATIENCE = 180;  // two games start on a busy machine
    static constexpr double STAYS = 2;       // whoever is seen for so long does not fade away
    static constexpr char SERVERS[] = "SERVERS_OF_ANOTHER_GAME";
    static constexpr char VETERAN[] = "하루솔", BORA[] = "Bora";

    // The room counts the places where the veteran stands: he says at which he is, and Bora where she has
    // seen him last.
    static constexpr int FIRST = 1, SECOND = 2;  // players of the room
    // Gives 0 also for a player who is not there. Real stands begin at 1, so the two cannot be
    // confused.
    static int StandOf(int player) {
        const RoomPlayer* other = Services::Get().rooms->GetPlayer(player);
        return other ? other->properties.Int("stand") : 0;
    }
    static void Tell(int stand) {
        RoomProperties change;
        change.ints["stand"] = stand;
        Services::Get().rooms->SetProperties(change);
    }
    // The same test once more, as a program of its own.
    auto StartBora() const {
        // The number of this process is written out, since "self" would mean a different program
        // once the shell runs the command.
        const std::string program = "/proc/" + std::to_string(getpid()) + "/exe";
        // The shard variables are removed, or the child might leave its only test to another shard
        // and run none. Errors go into the same pipe, and closing it waits for the child to end.
        const std::string command = "env -u GTEST_TOTAL_SHARDS -u GTEST_SHARD_INDEX " + std::string(SERVERS) +
                                    "=" + sandbox.Address() + " " + program + " --gtest_filter=Beside.* 2>&1";
        return std::unique_ptr<FILE, int (*)(FILE*)>(popen(command.c_str(), "r"), &pclose);
    }
    void PlayBora(const std::string& servers) {
        // A device folder of her own keeps her saved data apart from the veteran's. This and the
        // servers are set before the Player is made.
        Tour::UseDeviceOf(BORA, folder.path / BORA);
        BuildSettings::Get().UseServer(servers);
        BuildSettings::Get().packagedAssets = BUILD_DIR "/content/packaged";
        client = std::make_unique<Player>();
        client->patience = PATIENCE;
        Data::GlobalData::Instance()->SetMyLanguage("KO");
        ResMgr::LoadInit();
        Return();
        EnterField(0);
        client->Until("the veteran", [&] { return IsSeen(VETERAN); });
        double since = client->Played();
        int stand = 0, seen = 0;
        // The clock starts again when the veteran is out of sight or names another stand. After
        // more than two seconds she repeats his number, once, because seen is set in the same
        // step. For stand 3: seen is 2, the time passes, she tells 3, and seen is 3. She ends when
        // his body is gone.
        client->Until("his leaving", [&] {
            const int now = StandOf(FIRST);
            if (!IsSeen(VETERAN) || now != stand) since = client->Played();
            stand = now;
            if (seen != stand && client->Played() - since > STAYS) Tell(seen = stand);
            return !Body(VETERAN);
        });
    }
};

TEST_F(Beside, WhoeverStandsBeforeTheOthersCameraIsSeen) {
    // Has to come first: Bora's process must not invite anybody or start a veteran of its own.
    if (const char* servers = std::getenv(SERVERS)) return PlayBora(servers);
    sandbox.Game().Invite(SOURCE_DIR "/sandbox/players/Bora.json");
    StartAs("veteran");
    EnterField(0);
    client->patience = PATIENCE;
    // Only after the veteran is on the field. He is thus first in the room and she second, as
    // FIRST and SECOND demand.
    const auto bora = StartBora();
    client->Until("Bora", [&] { return IsSeen(BORA); });
    const Vec3 start = Here();
    int stand = 0;
    // Two steps to the right is where her pet stands: there he would be seen further aside, below a button.
    for (const float side : {-4.5f, -4.0f, -3.0f, -2.0f, 2.5f, 3.0f, 4.0f, 4.5f}) {
        // Measured from the start and not from the last place, so the sides do not add up.
        StandAt(start + Vec3(side, 0, 0));
        client->Pass(1);  // his steps reach Bora before his word
        Tell(++stand);
        double since = client->Played();
        // Both directions count: he has seen her without a break, and she has confirmed this very
        // stand, not an earlier one.
        client->Until("a sight of each other from " + std::to_string(side), [&] {
            if (!IsSeen(BORA)) since = client->Played();
            return client->Played() - since > STAYS && StandOf(SECOND) == stand;
        });
    }
    // The veteran has to leave before the pipe is read. Bora waits for just that, and the loop
    // below reads until she has ended.
    client = nullptr;
    std::string said;
    // An int, because EOF must differ from every byte that can be read.
    for (int letter; (letter = std::fgetc(bora.get())) != EOF;) said += static_cast<char>(letter);
    EXPECT_THAT(said, HasSubstr("[  PASSED  ] 1 test"));
}

}  // namespace
