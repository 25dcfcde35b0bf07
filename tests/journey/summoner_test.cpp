/*
 * Follows the summoner through a running client: experience and stat points, looks, gear, skills,
 * the bag and the notices that lead there. The first two tests need no client and check plain
 * values. The others change the account in the sandbox server or the data of the client, act by
 * touch, and compare both sides. A change made on the server reaches the client only with an
 * answer, which is why several tests post a request for the user's data after it.
 */
#include "battle/look/summoner/summoner_appearance.h"
#include "core/global/belongings.h"
#include "data/model/user_data.h"
#include "data/tables/rows/config.h"
#include "engine/draw/screen.h"
#include "engine/text/format.h"
#include "net/http_manager.h"
#include "screens/roster/items/equip_item_list_mgr.h"
#include "screens/roster/items/equip_slots.h"
#include "screens/roster/summoner/stat_point_preview.h"
#include "screens/roster/summoner/summoner_info_status.h"
#include "signals/player.h"
#include "tests/support/journey/journey.h"
#include "ui/items/details/item_detail_info.h"
#include "ui/items/list/item_list_view.h"
#include "ui/menu/doors.h"

using Data::UserData;
using testing::HasSubstr;

TEST(Summoner, ReadsExperienceAsWholePercents) {
    using SummonerInfoUI::ExpText;
    // The percentage is cut off, not rounded, so 999 of 1,000 stays at 99%. The case of 29 of 100
    // guards against floating point, where 0.29 * 100 lies just below 29 and would be cut to 28. A
    // need of 0 must not be divided by and gives MAX.
    EXPECT_EQ(ExpText(150, 1000), "150/1,000(15%)");
    EXPECT_EQ(ExpText(999, 1000), "999/1,000(99%)");
    EXPECT_EQ(ExpText(29, 100), "29/100(29%)");
    EXPECT_EQ(ExpText(17, 0), "MAX") << "the last level";
}

TEST(Summoner, TriesPointsOnACopy) {
    using enum Data::Abilitys;
    SummonerData summoner;
    summoner.saveStatPoint = 3;
    // States are set in thousandths and read as whole units, so 20'500 is read as 20.5.
    summoner.SetStates(20'500, 10'000, 10'000, 10'000, 10'000);
    StatPointPreview preview;
    preview.Begin(summoner);
    EXPECT_TRUE(preview.IsEmpty());
    // HPP takes no point, so the three go to STR, STR and DEF, and ITL comes too late. STR ends at
    // 20.5 + 2 = 22.5.
    for (Data::Abilitys stat : {STR, HPP, STR, DEF, ITL}) preview.Add(stat);
    EXPECT_EQ(preview.Points().STR, 2);
    EXPECT_EQ(preview.Points().DEF, 1);
    EXPECT_EQ(preview.Points().ITL, 0) << "there was none left";
    EXPECT_EQ(preview.Summoner().saveStatPoint, 0);
    EXPECT_FLOAT_EQ(preview.Summoner().GetStates(STR), 22.5f);
    EXPECT_GT(preview.Summoner().GetStates(PTK), summoner.GetStates(PTK)) << "what follows from it";
    EXPECT_FLOAT_EQ(summoner.GetStates(STR), 20.5f);
    EXPECT_EQ(summoner.saveStatPoint, 3);
}

TEST_F(JourneyTest, ANewLevelLeadsToItsPoints) {
    StartAs("veteran");
    // The experience grows on the server alone. The client learns of the new level from the answer
    // to the request below, when the bag is already open and holds the card back.
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) { account.user.exp += 25'000; });
    Doors::Enter("BagMain");
    HttpManager::SendPost(P_USER_GET_USER_INFO(), LoadingOption::Full);
    Agree();
    client->Pass(1);
    EXPECT_FALSE(client->Sees("SummonerGrew")) << "the bag lies above";
    Touch("BagMain/Close");
    client->See("SummonerGrew");
    client->Pass(0.3);  // it has come down
    // The place is turned from units of the world into pixels, so that the tap can be made at once
    // at a bare position. It must do nothing, as the card has only just come into view.
    const Vec2 card = Player::PlaceOf(*World::Current().FindObject("SummonerGrew")) / Screen::UNITS_PER_PIXEL;
    client->Tap(card);
    EXPECT_FALSE(client->Sees("SummonerInfoMain")) << "nobody has seen it yet";
    Touch("SummonerGrew");
    client->See("PlusSTR");

    // Raised by hand, the signal finds the summoner's window open and has to wait for the way back
    // to the lobby.
    LevelUpNoticeSignals::SummonerGrew.Raise();
    client->Pass(1);
    EXPECT_FALSE(client->Sees("SummonerGrew")) << "it would hide something of the window";
    Touch("TopBack");
    client->See("SummonerGrew");
    // A card that another window covers has not been dealt with, so it returns when that window
    // closes. Only its own time running out, or a touch on it, ends it.
    Touch("PlayerProfile/SummonerFace");
    client->Until("the card has left", [&] { return !client->Sees("SummonerGrew"); }, 1);
    Touch("TopBack");
    client->See("SummonerGrew");

    client->Pass(3);
    Doors::Enter("BagMain");
    client->Until("the card has left", [&] { return !client->Sees("SummonerGrew"); }, 1);
    Touch("BagMain/Close");
    client->See("SummonerGrew");
    client->Until("the card has left", [&] { return !client->Sees("SummonerGrew"); }, 8);  // for good
    // The touch area outlives the card for a moment, so that a late finger does not hit what lies
    // behind it. It has to be switched off soon after, or that part of the lobby could not be
    // touched.
    const auto isKept = [] {
        return World::Current().FindObject("NoticePlace")->Get<TouchArea>()->Enabled();
    };
    EXPECT_TRUE(isKept()) << "a finger may be on its way to the card";
    client->Until("what lies behind it", [&] { return !isKept(); }, 1);

    LevelUpNoticeSignals::SummonerGrew.Raise();
    client->See("SummonerGrew");
    // The notice has to survive the change of scene. Waiting until the old lobby is gone makes
    // sure that the card seen next belongs to the new one.
    ResMgr::LoadLobby();  // somewhere else before it has left
    client->Until("the present scene is gone", [&] { return !client->Sees("LobbyScene"); });
    client->See("SummonerGrew");
}

TEST_F(JourneyTest, ADotLeavesWithALookAndComesBackWithMore) {
    StartAs("veteran");
    const auto isNew = [] { return Doors::HasNews("SummonerInfoMain"); };
    // A reference to the live value, so the changes below are what HasNews sees.
    int& points = UserData::Instance().summonerData->saveStatPoint;
    ASSERT_GT(points, 0);
    EXPECT_FALSE(isNew()) << "to a new device nothing is";
    points += 3;
    EXPECT_TRUE(isNew());
    Touch("PlayerProfile/SummonerFace");
    Touch("TopBack");
    EXPECT_FALSE(isNew());
    // The remembered number follows the points down. If 13 were seen and 2 are spent, 11 is no
    // news, but 12 is, although it is less than 13.
    points -= 2;
    EXPECT_FALSE(isNew());
    points += 1;
    EXPECT_TRUE(isNew());
    Touch("PlayerProfile/SummonerFace");
    EXPECT_FALSE(isNew());
    UserData::Instance()._EquipSummonerSkill[0] = std::make_shared<Data::SkillBookItemData>();
    EXPECT_TRUE(isNew()) << "a skill can be learnt, until it is";
}

TEST_F(JourneyTest, TheFirstVisitShowsWhatTheSummonerCouldWear) {
    using namespace SummonerInfoUI;
    StartAs("veteran");
    UserData& user = UserData::Instance();
    // Takes the weapon off in the client's data, so that the bag holds something better than the
    // empty place.
    user.SetEquipItem(SLOT_TYPE::PVE, user.GetEquipItem(SLOT_TYPE::PVE, ITEM_SLOT::WEAPON), false);
    Touch("PlayerProfile/SummonerFace");
    client->See("WEAPON/Dot");
    // A new level, too, lets more be worn.
    user.summonerData->level = -1;
    // Writing the level directly tells nobody, so the mark is needed for the dots to be worked out
    // again. The answer to the request further down restores the true level and brings the dot
    // back without a mark from here.
    Belongings::Mark();
    client->Until("no dot", [&] { return !client->Sees("WEAPON/Dot"); });
    HttpManager::SendPost(P_USER_GET_USER_INFO(), LoadingOption::None);
    client->See("WEAPON/Dot");
    Touch("WEAPON");
    client->See("EquipmentPage/New");
}

namespace {

class SummonerWindow : public JourneyTest {
protected:
    SummonerWindow() {
        StartAs("veteran");
        Open();
    }
    void Open() {
        Touch("MenuButton");
        Touch("Summoner");
        client->See("SummonerInfoMain");
    }
    // Returns a copy of the server's record, so values taken earlier stay as they were. Tests
    // compare it with the labels to tell what is saved from what is only shown.
    auto Saved() { return sandbox.Game().Account(PacketGlobal::uuid).user; }
    std::string Text(const std::string& object) {
        return World::Current().FindObject(object)->Get<Label>()->Text();
    }
};

// As a touch on its cell, which may be further down in the list, and on the button of its details.
void Use(const ItemListView& list, const Data::ItemDataBase& item) {
    list.GetItemPortraitInfo(item.UIdx())->ShowTooltip();
    // Several detail cards may exist at once, and only one that is shown may be answered.
    for (DetailCard* card : World::Current().FindAll<DetailCard>())
        if (card->IsShown()) card->BtnOK();
}

}  // namespace

TEST_F(SummonerWindow, SpendsPointsWhenTheyAreConfirmed) {
    const int strength = Saved().STR, points = Saved().save_states_up;
    // The test spends four points, three on STR and one on DEF.
    ASSERT_GT(points, 3);
    Touch("PlusSTR");
    Touch("TakePointsBack");
    EXPECT_EQ(Text("PointsLeft"), std::to_string(points));

    for (const char* plus : {"PlusSTR", "PlusSTR", "PlusSTR", "PlusDEF"}) Touch(plus);
    EXPECT_EQ(Text("PointsLeft"), std::to_string(points - 4));
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_USER_SET_STAT);
    Touch("ConfirmPoints");
    EXPECT_THAT(TextOf("AskedAbout"), AllOf(HasSubstr("[a7cb60]+3[-]"), HasSubstr("[a7cb60]+1[-]")));
    Touch("Ok");
    EXPECT_THAT(Answer(), HasSubstr("-1001"));
    EXPECT_EQ(Text("PointsLeft"), std::to_string(points - 4)) << "they are still there to be confirmed";
    client->isQuick = true;
    Touch("ConfirmPoints");
    Touch("Ok");
    Agree();
    client->isQuick = false;
    EXPECT_EQ(Saved().STR, strength + 3);
    EXPECT_EQ(Saved().save_states_up, points - 4);
    // One request was refused and one accepted; isQuick adds no third.
    EXPECT_EQ(CountOf(HttpProtocol::P_USER_SET_STAT), 2u);
    EXPECT_FALSE(client->Sees("ConfirmPoints"));

    Touch("ResetPoints");
    client->See("StatReset");
    EXPECT_FALSE(client->Sees("StatReset/AskedAbout")) << "whole stats are not what comes back";
    Touch("StatReset/Ok");
    Agree();
    // Four points were spent above, so points - 4 were left. Ending at points + 180 means that the
    // reset gave back 184, those four among them.
    EXPECT_EQ(Saved().save_states_up, points + 180);
    EXPECT_EQ(Text("PointsLeft"), std::to_string(Saved().save_states_up));
}

TEST_F(SummonerWindow, AsksBeforePointsThatAreNotConfirmedAreLost) {
    const std::string points = Text("PointsLeft");
    Touch("PlusSTR");
    Touch("TopBack");
    Touch("Cancel");
    // Leaving by the menu has to ask just as the way back does, and after each Cancel the
    // unconfirmed point is still there.
    Touch("MenuButton");
    Touch("Team");
    Touch("Cancel");
    EXPECT_NE(Text("PointsLeft"), points);
    Touch("TopBack");
    Touch("Ok");
    Open();
    EXPECT_EQ(Text("PointsLeft"), points);
}

TEST_F(SummonerWindow, KeepsALookOnlyWhenItIsTaken) {
    const UserData& user = UserData::Instance();
    const int style = user.HairType, color = user.HairColor;
    // Picks the next of three styles and colours, with 2 going round to 0, so the choice always
    // differs from the look at the start. Both numbers were read once, so each call chooses the
    // same.
    auto choose = [&] {
        Touch("ChangeLook");
        Touch("Hair/" + std::to_string((style + 1) % 3));
        Touch("HairColour/" + std::to_string((color + 1) % 3));
    };
    choose();
    Touch("TopBack");
    EXPECT_EQ(user.HairType, style);
    Open();
    choose();
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_USER_CHANGE_CHAR);
    Touch("TakeLook");
    Answer();
    EXPECT_EQ(user.HairType, style);
    EXPECT_EQ(user.HairColor, color);
    choose();
    EXPECT_FALSE(client->Sees("ChangeLook"));                            // is open already
    // The click is called directly to follow the request without a pause. The answer with the old
    // look must not undo the new one when both are under way.
    HttpManager::SendPost(P_USER_GET_USER_INFO(), LoadingOption::None);  // will tell of the old look
    Object& take = *World::Current().FindObject("TakeLook");
    TouchArea::On(take).click(take);
    Agree();
    EXPECT_EQ(user.HairType, (style + 1) % 3);
    EXPECT_EQ(Saved().hairstyle, user.HairType);
    EXPECT_EQ(Saved().haircolor, user.HairColor);
}

TEST_F(SummonerWindow, PutsOnWhatIsChosenInItsList) {
    const UserData& user = UserData::Instance();
    auto worn = [&] { return user._equipItem[0][0]->UIdx(); };
    const int64_t before = worn();
    Touch("WEAPON");
    client->See("EquipmentPage");
    const auto& list = *World::Current().FindObject("EquipmentPage")->Get<ItemListView>();
    // Ends up with the last item in the list that is not worn.
    const Data::ItemDataBase* next = nullptr;
    for (const auto& [key, cell] : list.GetItemList())
        if (!cell->ItemData->IsEquip()) next = cell->ItemData.get();
    Use(list, *next);
    Touch("Exchange");
    Agree();
    EXPECT_EQ(worn(), next->UIdx());
    const auto& figure = *World::Current().FindObject("EquipSlots");
    EXPECT_EQ(figure.GetBelow<EquipSlot>()->ItemUID(), worn());
    EXPECT_NE(worn(), before);

    // The details of a worn item offer to take it off. The place then still holds an object, whose
    // id is 0.
    figure.GetBelow<ItemPortrait>()->ShowTooltip();
    ItemTooltip::Instance()->Owner().GetBelow<ItemDetailInfo>()->BtnOK();
    Agree();
    EXPECT_EQ(worn(), 0);
}

TEST_F(SummonerWindow, WhatIsPickedForSaleStaysPickedWhenMailIsTakenOverIt) {
    const auto& owned = UserData::Instance()._SummonerEquipItemList;
    Touch("WEAPON");
    Touch("SellItems");
    const auto& list = *World::Current().FindObject("EquipmentPage")->Get<ItemListView>();
    std::vector<int64_t> picked;
    for (const auto& [key, cell] : list.GetItemList())
        if (picked.size() < 2 && !cell->ItemData->IsEquip() && !cell->ItemData->isLock) {
            TouchArea::On(cell->Owner()).click(cell->Owner());
            picked.push_back(key);
        }
    // Checks both directions for every cell: what was picked is ticked, and nothing else is. Mail
    // can bring new items into the list, so the picks are compared by key and not by position.
    auto expectTicks = [&] {
        for (const auto& [key, cell] : list.GetItemList())
            EXPECT_EQ(cell->isSellChecked, std::ranges::count(picked, key) > 0);
    };
    expectTicks();
    Touch("MenuButton");
    Touch("Mail");
    Touch("TakeAll");
    Touch("MailGetOk");
    Agree();
    Touch("MailboxPopupMain/Close");
    client->Pass(0.5);
    expectTicks();
    // Counted after the mail, because what was taken from it may have added gear.
    const size_t before = owned.size();
    Touch("Sell");
    Touch("SellConfirm/Ok");
    Agree();
    EXPECT_EQ(owned.size(), before - 2);
    for (const int64_t key : picked) EXPECT_EQ(UserData::Instance().GetItem(key), nullptr);
}

TEST_F(SummonerWindow, ASealedBookLeadsToTheSkillThatWasInIt) {
    Touch("ITEM");
    const auto book = UserData::Instance()._UnidentifiedSkillBookItemList.begin()->second;
    Use(*World::Current().FindObject("GoodsPage")->Get<ItemListView>(), *book);
    Touch("ItemCountOk");
    Agree();
    Touch("ItemResult/Ok");
    client->Pass(0.5);
    Touch("SkillAct");  // learns it, or asks whether it shall replace the one that is known
    // Which skill comes out is not planned, so the question about replacing one may or may not
    // appear.
    if (client->Sees("SkillExchange")) Touch("SkillExchange/Ok");
    Agree();
    client->See("SkillBookUse");
}

TEST_F(SummonerWindow, NoMoreIsEatenThanBringsEnergy) {
    constexpr int DUMPLING = 10110001;  // for 10
    const int most = UserData::Instance().summonerData->costConfigData->m_nactiop;
    Touch("ITEM");
    // Max stops before a portion that would be partly wasted: with 29 missing, two dumplings bring
    // 20 and a third would have room for only 9. With 1 missing, one is still offered and promises
    // just that 1.
    for (const auto& [missing, portions, promise] :
         {std::tuple(1, "1", "행동력 +1 ("), std::tuple(29, "2", "행동력 +20 (")}) {
        sandbox.Game().Change(PacketGlobal::uuid, [&](GameAccount& account) {
            account.user.action_point = most - missing;
            account.user.foodfull = 0;
        });
        HttpManager::SendPost(P_USER_GET_USER_INFO(), LoadingOption::Full);
        Agree();
        Use(*World::Current().FindObject("GoodsPage")->Get<ItemListView>(),
            *UserData::Instance().GetItemUsingIdx(DUMPLING));
        Touch("ItemUse/Max");
        EXPECT_THAT(TextOf("ItemUse"),
                    AllOf(HasSubstr(promise), HasSubstr(std::string("|") + portions + "|")));
        Touch("ItemCountOk");
        Agree();
        client->Pass(0.5);
    }
}

TEST_F(SummonerWindow, ABoxWithoutRoomForItsGearSaysWhichBagIsFull) {
    constexpr int BOX = 10610001;
    auto& global = *Data::GlobalData::Instance();
    // This is the number of pieces owned. A limit equal to it leaves no room, and a limit two
    // higher leaves room for two, where Max has to stop.
    const int free = UserData::Instance().GetPetEquipItemCount();
    Touch("ITEM");
    const auto open = [&] {
        Use(*World::Current().FindObject("GoodsPage")->Get<ItemListView>(),
            *UserData::Instance().GetItemUsingIdx(BOX));
    };
    global.MAX_PET_EQUIP_ITEM = free;
    open();
    EXPECT_THAT(Answer(), HasSubstr("소환수 장비 인벤토리"));
    EXPECT_FALSE(client->Sees("ItemUse"));
    global.MAX_PET_EQUIP_ITEM = free + 2;
    open();
    Touch("ItemUse/Max");
    EXPECT_THAT(TextOf("ItemUse"), HasSubstr("|2|")) << "no more than have room";
}

TEST_F(SummonerWindow, APlusThatIsHeldGoesOn) {
    const int points = Saved().save_states_up;
    // Three whole thirds fit into 1.2 seconds, and the fourth would end at 1.33. The pause
    // afterwards shows that nothing is added once the finger is lifted.
    client->Touch("PlusSTR", 1.2);
    client->Pass(0.5);
    EXPECT_EQ(Text("PointsLeft"), std::to_string(points - 3)) << "every third of a second";
}

TEST_F(SummonerWindow, SkillsNeedTheWeaponThatIsWornNow) {
    Touch("Skill2");
    client->See("SkillList");
    // The weapon is taken off while the list of skills is already open, so the check has to look
    // at the gear at the moment of the touch.
    Touch("EquipSlots/Weapon");
    Touch("ItemDetail/ItemAct");
    Agree();
    client->Frame();
    const auto& spell = UserData::Instance()._EquipSummonerSkill[1];
    Object& cell = World::Current()
                       .FindObject("SkillList")
                       ->GetBelow<ItemListView>()
                       ->GetItemPortraitInfo(spell->UIdx())
                       ->Owner();
    TouchArea::On(cell).click(cell);
    Touch("ActiveSkill");
    SeeLine("필요무기를 착용하고 있지 않습니다.");
}

TEST_F(SummonerWindow, GivesWayToTheBagWhereThingsAreUsed) {
    Touch("MenuButton");
    Touch("Bag");
    client->See("BagMain");
    const Object& window = *World::Current().FindObject("SummonerInfoMain");
    // The window stays beneath the bag but gives up its figure, which has to be there again when
    // the bag is closed.
    EXPECT_FALSE(window.GetBelow<SummonerAppearance>()) << "nobody stands in front of it";
    const Data::GlobalData& limits = *Data::GlobalData::Instance();
    const UserData& user = UserData::Instance();
    EXPECT_EQ(Text("Capacity"),
              Format("[{0}/{1}]", user._SummonerEquipItemList.size(), limits.MAX_EQUIP_ITEM));
    Touch("PETEQUIP");
    // Only gear with a pIdx of 0, which no pet wears, counts against the limit.
    const auto free = std::ranges::count_if(user._PetEquipItemList,
                                            [](const auto& each) { return each.second->pIdx == 0; });
    EXPECT_EQ(Text("Capacity"), Format("[{0}/{1}]", free, limits.MAX_PET_EQUIP_ITEM))
        << "pets wear the others";
    Touch("CONSUM");
    EXPECT_EQ(Text("Capacity"), "");
    const auto& list = *World::Current().FindObject("BagMain")->Get<ItemListView>();
    const auto pouch = UserData::Instance()._GachaMoneyList.begin()->second;
    const int before = pouch->cnt;
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_ITEM_GACHA_MONEY);
    Use(list, *pouch);
    Touch("ItemCountOk");
    Answer();
    EXPECT_EQ(pouch->cnt, before);
    Use(list, *pouch);
    Touch("ItemCountOk");
    Agree();
    Touch("Ok");
    const int64_t key = pouch->UIdx();
    // The item is looked up again by its key, since the answer may have put another object in
    // place of the one held here.
    EXPECT_EQ(UserData::Instance().GetItem(key)->cnt, before - 1);
    client->Frame();
    EXPECT_EQ(list.GetItemPortraitInfo(key)->ItemCount, before - 1);
    Touch("BagMain/Close");
    client->Frame();
    EXPECT_TRUE(window.GetBelow<SummonerAppearance>());
}
