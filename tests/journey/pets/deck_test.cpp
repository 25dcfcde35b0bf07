/*
 * Checks which button, field and way belong to each deck key, then plays the team window by
 * picking, placing, dragging, changing tabs and leaving. The fixture reads a team from the
 * client's data or from the server's records and turns both into the same pairs of place and pet,
 * so they can be compared directly. Changes are sent when a tab or the window is left, or after a
 * quiet time, and tests count those requests to show that a team is neither forgotten nor sent
 * twice. Refusals and held answers are set up before the step they are meant to hit.
 */
#include "core/global/global_data.h"
#include "data/arena/colosseum_manager.h"
#include "data/battle/coming_battle.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/guide_steps.h"
#include "data/tables/rows/stages.h"
#include "engine/draw/input.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/touch/touch.h"
#include "net/http_manager.h"
#include "screens/roster/deck/deck_main.h"
#include "screens/roster/deck/deck_pet_list.h"
#include "screens/roster/pets/pet_info.h"
#include "tests/support/journey/journey.h"
#include "ui/menu/doors.h"
#include "ui/pets/pet_list_view.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/topbar/top_panel.h"

using DeckUI::DeckDoor;
using DeckUI::FindDoor;
using JsonData::StageTable;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

TEST(DeckDoors, SayWhichDecksAreShownAndWhatComesNext) {
    using Way = DeckDoor::Way;
    // The key capture stands here twice: with isFieldChange the window only closes again, without
    // it the button starts the adventure. An unknown key gets an empty field and a way back.
    // onlyTab stays empty unless the key is bound to a single deck, as pvpAtt is to deck1 and
    // pvpDef to deck2.
    const struct {
        std::string key;
        bool isFieldChange;
        std::string field, button;
        Way way;
        std::string onlyTab = "";
    } cases[] = {
        {"capture", true, "capture", "닫기", Way::Back},
        {"captureEdit", false, "capture", "선택", Way::Back},
        {"labyrinthEdit", false, "capture", "선택", Way::Back},
        {"capture", false, "capture", "모험 시작", Way::Field},
        {"labyrinth", false, "capture", "입장하기", Way::Field},
        {"adventure", false, "adventure", "도전 시작", Way::Battle},
        {"daily_stage", false, "adventure", "도전 시작", Way::Battle},
        {"pvp", false, "pvp", "대전 시작", Way::Arena},
        {"pvpAtt", false, "pvp", "대전 시작", Way::Arena, "deck1"},
        {"pvpDef", false, "pvp", "닫기", Way::Back, "deck2"},
        {"somewhere", false, "", "닫기", Way::Back},
    };
    for (const auto& each : cases) {
        const DeckDoor door = FindDoor(each.key, each.isFieldChange);
        EXPECT_EQ(door.field, each.field) << each.key;
        EXPECT_EQ(door.button, each.button) << each.key;
        EXPECT_EQ(door.way, each.way) << each.key;
        EXPECT_EQ(door.onlyTab, each.onlyTab) << each.key;
    }
}

namespace {

class Teams : public JourneyTest {
protected:
    Teams() { StartAs("veteran"); }

    // Opens the window by its key, for the doors that the menu does not lead to. The lookup passes
    // true because the window may still be closed.
    void Open(const std::string& key, const std::string& tab = "") {
        World::Current().Find<DeckUI::DeckMain>(true)->Open(key, tab, false, true);
        client->See("DeckMain");
        client->Pass(0.5);
    }
    // The menu leads to the capture decks with deck1 in front, which is the team that tests look
    // at after calling this.
    void OpenByMenu() {
        Touch("MenuButton");
        Touch("Team");
        client->See("DeckMain");
    }
    // The pet may stand further down in the list.
    void Pick(int64_t pet) {
        const Object& window = *World::Current().FindObject("DeckMain");
        Object& cell = window.GetBelow<PetListView>()->GetPortrait(pet)->Owner();
        TouchArea::On(cell).click(cell);
    }
    // Takes two steps, picking in the list and touching the place. A pet that already stands there
    // gives way and goes home, unless the newcomer is refused.
    void Put(int64_t pet, int place) {
        Pick(pet);
        Touch("Place" + std::to_string(place));
    }
    // From the one on a place to another thing.
    void Drag(int place, const std::string& goal) {
        Drag(*World::Current().FindObject("Place" + std::to_string(place)), goal);
    }
    void Drag(const Object& what, const std::string& goal) {
        const Vec2 from = Player::PlaceOf(what), to = Player::PlaceOf(*World::Current().FindObject(goal));
        Move(InputEvent::Kind::Press, from);
        // The way is cut into steps at 10, 30, 60 and 100 percent, so the window sees a finger
        // that travels and can tell a drag from a tap. The last step lies on the goal itself,
        // where the release follows.
        for (float share : {0.1f, 0.3f, 0.6f, 1.0f}) Move(InputEvent::Kind::Move, glm::mix(from, to, share));
        Move(InputEvent::Kind::Release, to);
    }
    // Counts from 0 in the order in which the list stands at the moment, not by uid.
    static const Object& InList(size_t number) {
        return World::Current().FindObject("DeckMain")->GetBelow<PetListView>()->InOrder()[number]->Owner();
    }
    // As the list of stages does.
    static void ChooseStage(int number) {
        const StageTable& stages = *DataManager::Instance()._StageTable;
        comingBattle.stageIdx = number;
        // The steps build on each other: the stage's row names the battle, and only with that
        // battleID can the row be found that names the map.
        comingBattle.battleID = stages.stage.Get(number)->m_nchellengbattleidx;
        comingBattle.mapName = stages.battledata.Get(comingBattle.battleID)->m_strmapidx;
    }
    // Who stands where, in the order of entry.
    using Places = std::vector<std::pair<int, int64_t>>;
    // The field and the tab have to exist, because the result of Find is dereferenced. A pair (9,
    // 2) means pet 2 on place 9. Pairs follow the order of entry, so place 9 may well come before
    // place 2.
    static Places PlacesIn(const Data::DeckFields& fields, const std::string& field, const std::string& tab) {
        Places places;
        for (const auto* slot : Decks::Filled(*Decks::Find(fields, field, tab)))
            places.emplace_back(slot->m_bSlotNum, slot->m_petIdx);
        return places;
    }
    static Places Team(const std::string& field, const std::string& tab) {
        return PlacesIn(Data::UserData::Instance()._DeckFields, field, tab);
    }
    // The same team as the server has it. The records pass through FromRecords, so the result has
    // the form that Team gives and both can be compared pair by pair.
    Places SavedTeam(const std::string& field, const std::string& tab) {
        Agree();
        const auto& records = sandbox.Game().Account(PacketGlobal::uuid).decks;
        return PlacesIn(Decks::FromRecords(records), field, tab);
    }

private:
    // Each event gets a frame of its own, so the game handles the press, the moves and the release
    // one after another.
    void Move(InputEvent::Kind kind, Vec2 place) {
        Input::Push({.kind = kind, .place = place});
        client->Frame();
    }
};

}  // namespace

TEST_F(Teams, ANewFriendCallsWhileThereIsRoom) {
    constexpr int64_t NEWEST = 60;
    EXPECT_FALSE(Doors::HasNews("DeckMain")) << "on a new device not everybody is new";
    const auto isMarked = [] {
        const auto* list = World::Current().FindObject("DeckMain")->GetBelow<PetListView>();
        return list->GetPortrait(NEWEST)->Owner().Get<CardCell>()->Has(CardCell::Mark::New);
    };
    // Pets with a uid above this mark count as new, so 59 makes number 60 news. The mark is
    // lowered again further down, because a visit to the window ends the news.
    Data::GlobalData::Instance()->appData.newestPetSeen = NEWEST - 1;
    EXPECT_TRUE(Doors::HasNews("DeckMain"));
    OpenByMenu();
    EXPECT_TRUE(isMarked());
    Touch("TopBack");
    EXPECT_FALSE(Doors::HasNews("DeckMain")) << "all have been seen";
    Data::GlobalData::Instance()->appData.newestPetSeen = NEWEST - 1;
    OpenByMenu();
    Put(NEWEST, 9);
    EXPECT_FALSE(isMarked()) << "its number in the team stands there";
    Data::GlobalData::Instance()->appData.newestPetSeen = NEWEST - 1;
    EXPECT_FALSE(Doors::HasNews("DeckMain")) << "is in the team";
}

TEST_F(Teams, PetsAreDraggedFromTheListToOtherPlacesAndOut) {
    OpenByMenu();
    Touch("Reset");
    const PetPortrait& first =
        *World::Current().FindObject("DeckMain")->GetBelow<PetListView>()->InOrder()[0];
    Drag(first.Owner(), "Place5");
    EXPECT_THAT(Team("capture", "deck1"), ElementsAre(Pair(5, first.PetUID())));
    client->Pass(0.5);  // it is no double tap
    Touch("Reset");
    Put(2, 1);
    Put(4, 2);
    Drag(1, "Place9");
    EXPECT_THAT(Team("capture", "deck1"), ElementsAre(Pair(9, 2), Pair(2, 4)));
    // On a taken place the two change places: pet 2 goes from 9 to 2 and pet 4 from 2 to 9. The
    // order of entry stays, so pet 2 is still named first.
    Drag(9, "Place2");
    EXPECT_THAT(Team("capture", "deck1"), ElementsAre(Pair(2, 2), Pair(9, 4)));
    // Limits is not a place, so a pet that is dropped there leaves the team.
    Drag(2, "Limits");
    EXPECT_THAT(Team("capture", "deck1"), ElementsAre(Pair(9, 4)));
    Touch("TopBack");
    EXPECT_EQ(SavedTeam("capture", "deck1"), Team("capture", "deck1"));
    // The pet keeps its own list of the decks it stands in, which has to follow the move. S9 is
    // the slot of place 9.
    EXPECT_THAT(*Data::UserData::Instance().GetPetData(4)->_EntryDeckList,
                testing::Contains(EntryDeck{"capture", "deck1", "S9"}));
}

// He explains where a second friend goes, but not to whoever is taking one there.
TEST_F(Teams, TheGuideWaitsWhileAPetIsInTheHand) {
    OpenByMenu();
    Touch("Reset");
    Data::UserData::Instance().tutorialStep = GuideStep::ON_A_PATH;
    Drag(InList(0), "Place1");
    EXPECT_THAT(Team("capture", "deck1"), testing::SizeIs(1));
    WaitFor("TourBubble", "자리가 더");
}

TEST_F(Teams, TheGuideHelpsWhoeverLetsGoBesideAPlace) {
    OpenByMenu();
    Touch("Reset");
    Data::UserData::Instance().tutorialStep = GuideStep::ON_A_PATH;
    Drag(InList(0), "Circle");
    WaitFor("TourBubble", "금빛 더하기");
    EXPECT_FALSE(World::Current().FindObject("Carried")->GetBelow<PetPortrait>()) << "it is back in the list";
    // The pet stays picked after it was let go beside a place, so one touch on a free place is
    // enough to put it there.
    Touch("Place5");
    EXPECT_THAT(Team("capture", "deck1"), testing::SizeIs(1));
}

// Steeply down from the list's edge, where a touch begins to scroll.
TEST_F(Teams, TheNearPlacesAreReachedFromTheListsFirstColumn) {
    OpenByMenu();
    Touch("Reset");
    const ScrollView& list =
        *World::Current().FindObject("DeckMain")->GetBelow<PetListView>()->Cells()->View();
    Drag(InList(0), "Place3");
    EXPECT_THAT(Team("capture", "deck1"), testing::SizeIs(1));
    // The list has to come to rest before its position is taken for the comparison.
    client->Pass(1);
    const float place = list.ScrollPosition().y;
    // Starts at the same cell as the drag to Place3, but in this direction it has to scroll the
    // list instead of lifting the pet.
    Drag(InList(0), "Limits");
    EXPECT_NE(list.ScrollPosition().y, place);
}

TEST_F(Teams, APlusStandsOnlyWhereThePickedPetMayGo) {
    OpenByMenu();
    Touch("Reset");
    // Eight places are free after this, yet pet 8 may go to none of them, because its species is
    // already in the team. Pet 6 is of another one and gets its plus.
    Put(7, 1);
    Pick(6);
    EXPECT_TRUE(client->Sees("AddMark"));
    Pick(8);  // of the same species
    client->Frame();
    EXPECT_FALSE(client->Sees("AddMark"));
}

TEST_F(Teams, WhoFindsNoFreePlaceCanTakeSomebodysPlace) {
    constexpr int64_t TWIN_OF_7 = 8, STRANGER = 36;
    OpenByMenu();
    // The team starts with four, so these two make it six.
    Put(33, 7);
    Put(34, 8);  // as many as the summoner can lead
    // Each pet is refused on one place and taken on another. Number 8 may not stand beside 7, but
    // may replace it on place 2. Number 36 finds no room on the free place 9, but may take place 8
    // from 34, which leaves the number at six.
    const struct {
        int64_t pet;
        int refused;
        const char* reason;
        int taken;
    } cases[] = {{TWIN_OF_7, 1, "같은 소환수를 2마리 이상", 2}, {STRANGER, 9, "배치한도를 초과", 8}};
    for (const auto& [pet, refused, reason, taken] : cases) {
        Pick(pet);
        client->Pass(0.1);
        EXPECT_FALSE(client->Sees("FloatingLine")) << "it may be meant for a place that can be had";
        Touch("Place" + std::to_string(refused));
        SeeLine(reason);
        // The old line has to go first, or the next round's check that no line is shown would find
        // it.
        client->Until("the end of the line", [&] { return !client->Sees("FloatingLine"); });
        Put(pet, taken);
    }
    EXPECT_THAT(Team("capture", "deck1"),
                testing::UnorderedElementsAre(Pair(2, TWIN_OF_7), Pair(1, 19), Pair(4, 17), Pair(5, 28),
                                              Pair(7, 33), Pair(8, STRANGER)));
}

TEST_F(Teams, APlayerPutsOneTogetherAndFightsWithIt) {
    OpenByMenu();
    Touch("Reset");
    EXPECT_THAT(Team("capture", "deck1"), ElementsAre());
    Put(2, 1);
    Put(4, 2);
    Put(6, 5);
    // Whoever replaces another enters as the last: pet 3 stands on place 1, yet the team below
    // names place 2 with pet 4 before it.
    Put(3, 1);        // in the place of the first
    Touch("Place5");  // home again
    Pick(12);         // has not chosen its skill
    Touch("Place6");
    EXPECT_THAT(Team("capture", "deck1"), ElementsAre(Pair(2, 4), Pair(1, 3)));
    Touch("TopBack");
    EXPECT_EQ(SavedTeam("capture", "deck1"), Team("capture", "deck1"));
    EXPECT_EQ(Data::UserData::Instance()._BattleDeck->Get("S2")->m_petIdx, 4);

    ChooseStage(1101);
    Open("adventure", "deck2");
    Put(4, 1);
    // Nothing is touched during the battle, which has to reach its end by itself.
    Data::GlobalData::Instance()->appData.battleAuto = true;
    client->isQuick = true;
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_GAME_BATTLE_START);
    Touch("BattleStart");
    EXPECT_THAT(Answer(), HasSubstr("-1001"));
    Touch("BattleStart");
    client->Until("the battle", [] { return World::Current().ActiveScene() == "BattleBridge"; });
    // One request was refused and one accepted. The doubled taps must not have added any.
    EXPECT_EQ(CountOf(HttpProtocol::P_GAME_BATTLE_START), 2u);
    EXPECT_EQ(Data::UserData::Instance()._BattleDeck->Get("S1")->m_petIdx, 4);
    client->Until("the end of the battle", [&] { return CountOf(HttpProtocol::P_GAME_BATTLE_END) > 0; });
    Agree();
}

TEST_F(Teams, ARefusedSavingIsMadeUpForWithTheNext) {
    OpenByMenu();
    Put(2, 9);
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_SET_PET_DECK);
    Touch("deck2");
    Answer();
    EXPECT_NE(SavedTeam("capture", "deck1"), Team("capture", "deck1"));
    // Nothing was changed in deck2. Leaving it still sends deck1 again, because a refused team
    // goes on counting as unsaved, and the client has kept it all the while.
    Touch("deck3");
    EXPECT_EQ(SavedTeam("capture", "deck1"), Team("capture", "deck1"));
}

TEST_F(Teams, WhoeverClosesTheGameInTheWindowFindsTheNewTeam) {
    OpenByMenu();
    Put(2, 9);
    client->Pass(1.5);
    Put(33, 7);
    // Three seconds have passed since the first change, but only half of them since the second.
    // Every change starts the quiet time anew, so nothing may have been sent yet.
    client->Pass(1.5);
    EXPECT_EQ(CountOf(HttpProtocol::P_SET_PET_DECK), 0u) << "it goes on changing";
    bool isWaitedFor = false;
    // Gathered over the frames with |=, so that a single frame in which the player had to wait for
    // the saving would still show at the end.
    client->eachFrame = [&] { isWaitedFor |= HttpManager::IsAwaited(); };
    // With the answers held back, Place9 is emptied between the request and its answer. That
    // change is not in the first request, so a second one has to follow after another quiet time,
    // which makes two.
    HoldAnswers();
    client->Until("the saving", [this] { return CountOf(HttpProtocol::P_SET_PET_DECK) == 1; });
    Touch("Place9");  // home again, while it is under way
    ReleaseAnswers();
    const Places team = Team("capture", "deck1");
    client->Pass(2.5);
    EXPECT_EQ(SavedTeam("capture", "deck1"), team);
    EXPECT_EQ(CountOf(HttpProtocol::P_SET_PET_DECK), 2u);
    EXPECT_FALSE(isWaitedFor);
    Start("veteran");
    Return();
    EXPECT_EQ(Team("capture", "deck1"), team);
}

TEST_F(Teams, WhoeverLeavesTheWindowInATunnelHearsThatHisTeamIsNotSavedYet) {
    OpenByMenu();
    // The troubles are far more than the test will meet, so the connection stays away until
    // ForgetTroubles.
    sandbox.Web().Expect({.count = 1000, .path = "/game"});
    Touch("TopBack");
    client->Pass(20);
    EXPECT_FALSE(client->Sees("PopupOkCancel")) << "nothing has changed";
    OpenByMenu();
    Put(2, 9);
    client->Pass(20);
    EXPECT_FALSE(client->Sees("PopupOkCancel")) << "nobody waits for it";
    // The question needs both an unsaved team and a player who leaves. The twenty seconds before
    // gave it time to appear wrongly with only one of them.
    Touch("TopBack");
    client->See("PopupOkCancel");
    sandbox.Web().ForgetTroubles();
    Answer("PopupOkCancel");
    Agree();
}

TEST_F(Teams, ATeamIsSentOnceWhetherItIsTakenOrRefused) {
    const auto saved = [this] {
        // Longer than the quiet time after which the window saves by itself, so a team that is
        // sent once too often would be counted here.
        client->Pass(3);
        Agree();
        return CountOf(HttpProtocol::P_SET_PET_DECK);
    };
    OpenByMenu();
    Put(2, 9);
    Touch("deck2");
    EXPECT_EQ(saved(), 1u) << "leaving comes before";
    Put(2, 9);
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_SET_PET_DECK);
    Touch("deck1");
    Answer();
    EXPECT_EQ(saved(), 2u) << "it waits for the next change";
    // Two teams are due now: deck2, which was refused before, and deck1, which is changed here.
    // The refusal hits one of them, but each goes out just once, so the count rises from 2 to 4.
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_SET_PET_DECK);
    Put(33, 7);
    Answer();
    EXPECT_EQ(saved(), 4u) << "both, and none again";
}

TEST_F(Teams, WhatIsWornCountsBeforeAnybodyLooksAtIt) {
    const auto strength = [] { return TextOf("Power") + TextOf("Cost"); };
    OpenByMenu();
    const std::string first = strength();
    Touch("TopBack");
    // Both windows are visited and left without changing anything. If the team's numbers depended
    // on something that is only worked out there, they would differ afterwards.
    for (const char* window : {"Pets", "Summoner"}) {
        Touch("MenuButton");
        Touch(window);
        client->Pass(0.5);
        Touch("TopBack");
    }
    OpenByMenu();
    EXPECT_EQ(strength(), first);
}

TEST_F(Teams, PetsThatLeftMakeRoom) {
    auto& slots = Decks::Find(Data::UserData::Instance()._DeckFields, "capture", "deck1")->slots;
    // A slot with a pet that the veteran does not own. Opening has to drop it, so that four
    // remain, and leaving has to save the shorter team once.
    slots["S3"] = {3, 5, 987654};
    OpenByMenu();
    EXPECT_THAT(Team("capture", "deck1"), testing::SizeIs(4));
    Touch("TopBack");
    EXPECT_EQ(SavedTeam("capture", "deck1"), Team("capture", "deck1"));
    EXPECT_EQ(CountOf(HttpProtocol::P_SET_PET_DECK), 1u);
}

// A newer list of pets may bring them back.
TEST_F(Teams, ServersThatNameNoPetsEmptyNoTeam) {
    const Places team = Team("capture", "deck1");
    // Now every pet of the team seems to have gone. Unlike a single missing one in the test above,
    // this must neither empty the slots nor send anything.
    Data::UserData::Instance()._PetList.clear();
    OpenByMenu();
    Touch("deck2");
    Touch("TopBack");
    client->Pass(3);
    EXPECT_EQ(Team("capture", "deck1"), team);
    EXPECT_EQ(CountOf(HttpProtocol::P_SET_PET_DECK), 0u);
}

TEST_F(Teams, APetThatIsHeldTellsAboutItself) {
    OpenByMenu();
    const int64_t pet = Team("capture", "deck1").front().second;
    const int place = Team("capture", "deck1").front().first;
    TouchArea& area = TouchArea::On(
        *World::Current().FindObject("Place" + std::to_string(place))->Find("Front")->Find("Touched"));
    // The long press is called on the place's touch area directly, so no finger has to be held
    // down for its time.
    area.longPress(area.Owner());
    client->See("PetInfoMain");
    EXPECT_EQ(World::Current().Find<PetInfo>()->Pet()->uid(), pet);
    Touch("TopBack");
    client->See("DeckMain");
}

TEST_F(Teams, TheWaysToSortLieAboveTheBoardAndAreForgottenWithTheWindow) {
    OpenByMenu();
    for (const char* button : {"SortBy", "ByRACE", "SortBy", "Choices/RARE"}) Touch(button);
    EXPECT_TRUE(client->Sees("FilterIsOn"));
    // Calls the top panel's handler instead of touching TopBack, so it does not matter what lies
    // above the button at that moment.
    World::Current().Find<TopUI::TopPanel>()->OnClickBack();
    OpenByMenu();
    EXPECT_FALSE(client->Sees("FilterIsOn"));
    EXPECT_FALSE(client->Sees("Choices"));
}

TEST_F(Teams, WhereNobodyWasChosenYetGoesTheTeamOfThePathsUntilItIsEmptied) {
    for (const auto& [key, field] : {std::pair("adventure", "adventure"), {"pvpAtt", "pvp"}}) {
        auto empty = [&] {
            Open(key);
            Touch("Reset");
            Touch("TopBack");
        };
        empty();
        auto& marks = Data::GlobalData::Instance()->appData;
        // With both marks taken back, the empty team counts as never filled, and opening the
        // window copies deck1 of capture into it. When it is emptied a second time the marks are
        // left alone, so it has to stay empty.
        marks.isArenaTeamFilled = marks.isChallengeTeamFilled = false;
        Open(key);
        EXPECT_EQ(Team(field, "deck1"), Team("capture", "deck1"));
        Touch("TopBack");
        empty();
        Open(key);
        Touch("TopBack");
        EXPECT_TRUE(SavedTeam(field, "deck1").empty()) << field;
    }
}

TEST_F(Teams, TheTownOffersTheTeamThatWalkedThePathsLast) {
    // Capture comes first and sets deck3. The visits to adventure with deck4 and to the arena with
    // deck2 must leave that as it is, so the same value is expected three times.
    for (const auto& [key, tab] :
         {std::pair("capture", "deck3"), {"adventure", "deck4"}, {"pvpDef", "deck2"}}) {
        Open(key, tab);
        Touch("TopBack");
        EXPECT_EQ(Data::UserData::Instance().battleDeckTab, "deck3") << key;
    }
}

TEST_F(Teams, TheArenaAsksForATicket) {
    Open("pvpAtt");
    EXPECT_FALSE(client->Sees("deck2")) << "the team that defends";
    Data::GlobalData::Instance()->pvpTicket = 0;
    Touch("BattleStart");
    EXPECT_THAT(Answer(), HasSubstr("투기장 티켓이 부족합니다."));
    Data::GlobalData::Instance()->pvpTicket = 1;
    // With a ticket the game goes on to ask the server about the opponent, so there has to be one
    // to ask about. The test ends with that question and does not wait for a fight.
    Colosseum::ColosseumManager::Instance().target_cidx = 501;
    Touch("BattleStart");
    client->Until("the question who that is", [&] { return CountOf(HttpProtocol::P_PVP_INFO) == 1; });
}
