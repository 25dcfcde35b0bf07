/*
 * Checks which pets may be given away and with what warning, when a pet can evolve, and how the
 * pet window locks, decomposes, sells and equips. The rules are tested on pets built by MakePet,
 * the window on the veteran account. There the tests know pets by uid: 1 stands in the entry and
 * cannot be parted with, 20 is free and wears nothing. Requests go to the sandboxed game, which
 * can be told to refuse the next one, so both outcomes are followed through to the window.
 */
#include "data/tables/rows/pets.h"
#include "data/growth/evolution.h"
#include "data/model/user_data.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/touch/touch.h"
#include "screens/roster/pets/parting.h"
#include "screens/roster/pets/pet_info.h"
#include "tests/support/battle/sample_tables.h"
#include "tests/support/journey/journey.h"
#include "ui/items/list/item_list_view.h"
#include "ui/pets/pet_list_view.h"
#include "ui/pets/pet_portrait.h"
#include "ui/screen_hooks.h"

using Data::UserData;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

// Fills the pet through a packet record. The species also serves as uid, so two pets of one
// species share it. The soul starts at its maximum, because a lower value makes a pet count as
// more than plain.
std::shared_ptr<PetData> MakePet(int species, int level, int64_t exp = 0, bool isLocked = false) {
    P_PET_LIST_INFO record;
    record.idx = species;
    record.sidx = species;
    record.lv = level;
    record.exp = exp;
    record.isLock = isLocked;
    record.nGhostPoint = Data::GlobalData::MAX_GHOSTPOINT;
    auto pet = std::make_shared<PetData>();
    pet->SetInfoFromPacket(record);
    return pet;
}

}  // namespace

TEST(PartingWithPets, HasReasonsAndWarnings) {
    SampleTables();
    DataManager::Language = "KO";
    using enum Parting::First;
    // Here both hindrances hold, the lock and being the representative, and the last argument
    // chooses which is told first. Once the lock is gone the other is told even with Lock first,
    // and with 0 as the representative's uid nothing is left to tell.
    const auto pet = MakePet(100111, 1, 0, true);
    EXPECT_THAT(std::string(Parting::Hindrance(*pet, pet->uid(), Representative)), HasSubstr("대표"));
    EXPECT_THAT(std::string(Parting::Hindrance(*pet, pet->uid(), Lock)), HasSubstr("잠금중"));
    pet->IsLock() = 0;
    EXPECT_THAT(std::string(Parting::Hindrance(*pet, pet->uid(), Lock)), HasSubstr("대표"));
    EXPECT_EQ(Parting::Hindrance(*pet, 0, Lock), "");

    // Only the second flag is set, the one that lets species 100111 pass. A plain pet must also
    // have level 1, no experience, full soul, untrained skills and no equipment; each check below
    // breaks one of these. A mythical pet fails even with all four flags set.
    const Parting::Grades common{false, true, false, false};
    EXPECT_TRUE(Parting::IsPlain(*MakePet(100111, 1), common));
    EXPECT_FALSE(Parting::IsPlain(*MakePet(100111, 2), common));
    EXPECT_FALSE(Parting::IsPlain(*MakePet(100111, 1, 5), common));
    EXPECT_FALSE(Parting::IsPlain(*MakePet(100122, 1), common)) << "rare";
    EXPECT_FALSE(Parting::IsPlain(*MakePet(102013, 1), {true, true, true, true})) << "mythical";
    const auto reborn = MakePet(100111, 1), dressed = MakePet(100111, 1), trained = MakePet(100111, 1);
    trained->skillList()[1]->value2 = 1140;  // nature gives 1130 at most
    EXPECT_FALSE(Parting::IsPlain(*trained, common));
    reborn->ghostPoint() -= 1;
    EXPECT_FALSE(Parting::IsPlain(*reborn, common));
    PetEquipItem talisman;
    talisman.idx = 1;
    talisman.sidx = 32101001;
    // The pet and the test share this piece, so locking it further down also changes what the pet
    // wears.
    const auto piece = std::make_shared<Data::EquipPetItemData>(talisman);
    dressed->SetEquipItem(piece->GetEquipSlot(), piece);
    EXPECT_FALSE(Parting::IsPlain(*dressed, common));
    EXPECT_THAT(Parting::SaleQuestion({pet, dressed}), HasSubstr("장비는 파괴"));
    EXPECT_THAT(Parting::SaleQuestion({pet}), Not(HasSubstr("장비")));
    // Equipment alone holds nothing back and is only mentioned in the question. A locked piece
    // does prevent the parting.
    EXPECT_EQ(Parting::Hindrance(*dressed, 0, Lock), "");
    piece->isLock = 1;
    EXPECT_THAT(std::string(Parting::Hindrance(*dressed, 0, Lock)), HasSubstr("잠금상태인 장비"));

    // The warning names the high grades from low to high, whatever the order of the pets: legend
    // comes first in the list but second in the text. Common pets add nothing, and alone they give
    // an empty text.
    const auto hero = MakePet(102012, 1), legend = MakePet(110012, 1), myth = MakePet(102013, 1);
    EXPECT_EQ(Parting::WarningFor({legend, pet, hero}),
              "[9C0CBD]영웅[-], [E12222]전설[-] 등급이 포함되어 있습니다.");
    EXPECT_EQ(Parting::WarningFor({myth, pet}), "[E3CA15]신화[-] 등급이 포함되어 있습니다.");
    EXPECT_EQ(Parting::WarningFor({pet}), "");

    // Three pets give two entries, since pet and dressed are of one species and their pieces are
    // added up. With more kinds the text is cut short and only counts the rest, here one.
    EXPECT_EQ(Parting::ReleaseQuestion("?", {pet, hero, dressed}),
              "?\n받는 영혼조각: 볕강아지\u00A010개, 구름이무기\u00A020개");
    EXPECT_THAT(Parting::ReleaseQuestion("?", {pet, hero, legend, myth}), HasSubstr("개 외 1종류"));
}

TEST(EvolutionState, FollowsLevelSoulAndPotential) {
    SampleTables();
    JsonData::Altartable rules;
    const auto pet = MakePet(100111, 10);
    pet->ghostPoint() = 30000;
    EXPECT_EQ(EvolutionStateOf(*pet, rules), EvolutionState::NotYet) << "a species without a row";
    rules.petevolutiontable[100111].m_nevolutionsuccessidx1 = 100112;
    EXPECT_EQ(EvolutionStateOf(*pet, rules), EvolutionState::Ready) << "a grade that asks for nothing";
    // Level 10 and a soul of 30000 meet the demands exactly, so reaching the limit is enough. One
    // point less gives NotYet.
    rules.evolutionconfig[1] = {.m_bevolutionuselevel = 10, .m_nneedghostpoint = 30000};
    EXPECT_EQ(EvolutionStateOf(*pet, rules), EvolutionState::Ready);
    pet->ghostPoint() = 29999;
    EXPECT_EQ(EvolutionStateOf(*pet, rules), EvolutionState::NotYet);
    // A successor of 0 marks the end of the line. It is decided before the demands, for the soul
    // is still one point short here.
    rules.petevolutiontable[100111].m_nevolutionsuccessidx1 = 0;
    EXPECT_EQ(EvolutionStateOf(*pet, rules), EvolutionState::FinalForm);
}

namespace {

class PetWindow : public JourneyTest {
protected:
    PetWindow() {
        StartAs("veteran");
        Touch("MenuButton");
        Touch("Pets");
        client->See("PetInfoMain");
        client->Pass(0.5);
    }

    static Object& Window() { return *World::Current().FindObject("PetInfoMain"); }
    static PetListView& Pets() { return *Window().GetBelow<PetListView>(true); }
    // The pet may stand where the list has to be scrolled to.
    static void TouchPet(int64_t pet) {
        // The click is handed to the cell's own touch area and needs no point on the screen, so a
        // pet outside the visible part can be chosen too.
        Object& cell = Pets().GetPortrait(pet)->Owner();
        TouchArea::On(cell).click(cell);
    }
    static int64_t Shown() { return Window().GetBelow<PetInfo>()->Pet()->uid(); }
    static bool Owns(int64_t pet) { return UserData::Instance().GetPetData(pet) != nullptr; }
    // Collects the uids of the portraits whose given member is true, such as isSelected. They come
    // in the order of the list's map, by rising uid and not in the order of the touches, and the
    // expectations rely on that.
    template <class Marked>
    static std::vector<int64_t> Those(Marked marked) {
        std::vector<int64_t> pets;
        for (const auto& [uid, portrait] : Pets().GetPetList())
            if ((*portrait).*marked) pets.push_back(uid);
        return pets;
    }
};

}  // namespace

TEST_F(JourneyTest, AFriendWhoseSkillsAreOpenLeadsToTheChoice) {
    StartAs("veteran");
    // Either status must open the window that also introduces a hatched pet. The account needs a
    // pet of each kind, or the test stops at the assertion.
    for (const int status : {1, 4}) {  // has evolved, has turned into another
        const auto& pets = Data::UserData::Instance()._PetList;
        const auto found =
            std::ranges::find_if(pets, [&](const auto& entry) { return entry.second->status() == status; });
        ASSERT_NE(found, pets.end());
        ScreenHooks::OpenPetInfoOf(found->second);
        Touch("ToSkillChoice");
        client->See("HatchComplete");
        Touch("Later");
        Touch("TopBack");
    }
}

TEST_F(PetWindow, WhoeverCallsStandsInSightWithARedDot) {
    // The dot is checked on every portrait, but one calling pet within the visible part of the row
    // is enough.
    bool isAnyInSight = false;
    for (const auto& [uid, portrait] : Pets().GetPetList()) {
        const bool calls = portrait->PetData->status() > 0;
        EXPECT_EQ(portrait->Owner().Get<CardCell>()->Has(CardCell::Mark::New), calls) << uid;
        const Rect row = Pets().Cells()->View()->WorldView();
        isAnyInSight |= calls && row.Contains(Vec2(portrait->Owner().WorldPosition()));
    }
    EXPECT_TRUE(isAnyInSight);
}

TEST_F(PetWindow, APetIsLockedAndThenDecomposed) {
    EXPECT_EQ(Shown(), 1);
    Touch("Decompose");
    SeeLine("엔트리 중인 소환수는");
    TouchPet(20);
    Touch("Lock");
    Agree();
    Touch("Decompose");
    SeeLine("잠금중인 소환수는");
    Touch("Unlock");
    Agree();

    // After a refusal the pet must still be owned and shown, so that the same buttons work again
    // below.
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_SET_PET_DISASSEMBLE);
    Touch("Decompose");
    Touch("DecomposeConfirm/Ok");
    EXPECT_THAT(Answer(), HasSubstr("-1001"));
    Agree();
    EXPECT_EQ(Shown(), 20);

    // The neighbour is looked up beforehand, since pet 20 has no place in the row once it is
    // decomposed. It must not stand last, or there would be no next one.
    const std::vector<PetPortrait*> row = Pets().InOrder();
    const auto next = std::ranges::find(row, 20, &PetPortrait::PetUID) + 1;
    const int64_t neighbour = (*next)->PetUID();
    Touch("Decompose");
    Touch("DecomposeConfirm/Ok");
    SeeLine("소환수 분해 완료");
    Agree();
    EXPECT_FALSE(Owns(20));
    EXPECT_EQ(Shown(), neighbour);
    EXPECT_THAT(Those(&PetPortrait::isSelected), ElementsAre(neighbour));
}

TEST_F(PetWindow, PetsAreSoldTogether) {
    // Remembered before the sheet opens, because both views are compared portrait by portrait.
    const std::vector<PetPortrait*> row = Pets().InOrder();
    client->isQuick = true;
    Touch("ShowAll");
    client->Frame();
    EXPECT_EQ(Pets().InOrder(), row) << "sorted alike in the row and on the sheet";
    Touch("SellMode");
    Touch("SellPets");
    SeeLine("소환수를 선택해 주세요.");
    TouchPet(1);
    SeeLine("엔트리 중인 소환수는");
    // A second touch takes the mark away, so 22 drops out and 20, 45 and 46 remain.
    for (int64_t pet : {46, 22, 20, 45, 22}) TouchPet(pet);
    EXPECT_THAT(Those(&PetPortrait::isSellChecked), ElementsAre(20, 45, 46));

    // Each pet is sold by its own request, in the order of the touches. The refusal therefore
    // meets 46, and the other two must still be sold, which makes three requests in all.
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_PET_SELL);
    Touch("SellPets");
    Touch("SellPetsConfirm/Ok");
    EXPECT_THAT(Answer(), HasSubstr("-1001"));
    SeeLine("소환수 판매 완료");
    Agree();
    EXPECT_TRUE(Owns(46)) << "picked first, and refused";
    EXPECT_FALSE(Owns(20) || Owns(45));
    EXPECT_EQ(CountOf(HttpProtocol::P_PET_SELL), 3u);
    EXPECT_THAT(Those(&PetPortrait::isSellChecked), ElementsAre());

    // Another window in the middle of it; the way back leads to the row.
    Touch("DecomposeMode");
    TouchPet(46);
    Touch("MenuButton");
    Touch("Team");
    client->See("DeckMain");
    Touch("TopBack");
    Touch("ShowAll");
    Touch("DecomposeMode");
    // The mark on 46 must not survive the visit to another window, or the pet could be decomposed
    // without being chosen again.
    EXPECT_THAT(Those(&PetPortrait::isSellChecked), ElementsAre());
    Touch("DecomposeMany");
    client->isQuick = false;
    Touch("NORMAL");
    Touch("PetBetchSelect/Ok");
    EXPECT_THAT(Those(&PetPortrait::isSellChecked), ElementsAre(42, 44));

    // The list is built anew: the marks go with their pets.
    UserData::Instance().UpdatePetData(UserData::Instance().GetPetData(42), true);
    // The signal makes the window follow UserData again. The mark of 44 has to be carried over to
    // the new list, while that of 42 must not pass to another pet.
    PetInfoBottomSignals::RefreshPetInfo.Raise();
    client->Frame();
    EXPECT_THAT(Those(&PetPortrait::isSellChecked), ElementsAre(44));
}

TEST_F(PetWindow, TheLastPetTakesItsWindowAlong) {
    // Leaves pet 20 alone in the stored account. Decks and the main pet are cleared as well, since
    // they would still name pets that are gone and a pet in the entry cannot be decomposed.
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
        std::erase_if(account.pets, [](const auto& pet) { return pet.idx != 20; });
        account.bag.pet_item.clear();
        account.decks.clear();
        account.user.main_pet_idx = 0;
    });
    // The fixture has already loaded the full account, so the client has to start again to get the
    // changed one.
    Start("veteran");
    Return();
    Touch("MenuButton");
    Touch("Pets");
    Touch("Decompose");
    Touch("DecomposeConfirm/Ok");
    // With no neighbour left to show, the window has to close by itself.
    client->Until("the town", [&] { return !client->Sees("PetInfoMain"); });
    SeeLine("소환수 분해 완료");
    Agree();
}

TEST_F(PetWindow, EquipmentGoesToThePetOnShow) {
    // The pieces are chosen by their properties and not by number: first one that nobody wears and
    // that asks for level 9 at most, which pet 20 can put on.
    const auto& pieces = UserData::Instance()._PetEquipItemList;
    auto free = std::ranges::find_if(pieces, [](const auto& each) {
        const auto& piece = *each.second;
        return !piece.IsEquip() && piece.GetLimitLevel() <= 9;
    });
    ASSERT_NE(free, pieces.end());
    // Keeps the piece itself, so the checks after the answers do not depend on the iterator.
    const std::shared_ptr<Data::EquipPetItemData> piece = free->second;
    TouchPet(20);  // wears nothing
    Touch("Equip");
    // IsTooHigh looks at all pets, not at the one on show. The piece must pass there and still be
    // beyond pet 20, so that the detail has to judge by the pet shown.
    const auto tooHigh = std::ranges::find_if(pieces, [](const auto& each) {
        const auto& piece = *each.second;
        return !piece.IsEquip() && piece.GetLimitLevel() > 9 && !piece.IsTooHigh();
    });
    ASSERT_NE(tooHigh, pieces.end());
    Window().GetBelow<ItemListView>()->GetItemPortraitInfo(tooHigh->first)->OnTouchClick();
    EXPECT_THAT(TextOf("ItemDetail"), HasSubstr(std::to_string(tooHigh->second->GetLimitLevel()) + "▼"))
        << "others have come so far, but not this one";
    Window().GetBelow<ItemListView>()->GetItemPortraitInfo(piece->UIdx())->OnTouchClick();
    Touch("ItemDetail/ItemAct");
    // The piece changes only once the server has answered, so the test waits for that and not for
    // the touch.
    client->Until("the answer", [&] { return piece->IsEquip(); });
    Agree();
    EXPECT_EQ(piece->pIdx, 20);

    Touch("PetInfo/Info");
    // The names stand in the order of the slot values, which serve as the index. A change in that
    // order has to be repeated here.
    const char* places[] = {"Talisman", "Accessory", "Circle", "Tablet"};
    Touch(places[static_cast<size_t>(piece->GetEquipSlot())]);
    Touch("ItemDetail/ItemAct");
    Touch("EquipConfirm/Ok");
    client->Until("the answer", [&] { return !piece->IsEquip(); });
    Agree();
}

TEST_F(PetWindow, TheFilterOfEquipmentLiesAboveTheStrip) {
    // There is nothing to compare; the test is that each button can be reached in turn while the
    // strip is on the screen.
    for (const char* button : {"Equip", "EquipPage/SortBy", "SAR", "EquipPage/Reset"}) Touch(button);
}

TEST_F(PetWindow, WaysOnAppearOnceThereIsAnEnd) {
    EXPECT_FALSE(client->Sees("Evolve"));
    std::vector<int64_t> told;
    PetInfo& info = *Window().GetBelow<PetInfo>();
    // The window's ways on are replaced by ones that only take notes. The first two note a
    // species, the third a uid, so the list at the end shows what each button passed on: 102013
    // twice for pet 1, then 40 for the pet that can evolve.
    info.ways.showInBook = info.ways.showEvolution = [&](int species) { told.push_back(species); };
    info.ways.evolve = [&](const std::shared_ptr<PetData>& pet) { told.push_back(pet->uid()); };
    TouchPet(1);  // its last form
    Touch("Book");
    Touch("EvolutionInfo");
    TouchPet(40);
    Touch("Evolve");
    EXPECT_THAT(told, ElementsAre(102013, 102013, 40));
}
