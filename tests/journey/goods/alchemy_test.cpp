/*
 * Plays the alchemy window's three tabs, where equipment is fused, softened or taken apart, and
 * checks pieces, gold and materials after each step. The fixture prepares the account, restarts
 * the client so that it loads the changed bag, and enters the window. Its helpers find cells
 * through view_, which names the list of the open tab, so OpenTab has to come before they are used
 * on another tab. The tests mostly let the server refuse first and then repeat the step, so that
 * the sums at the end also prove that the refusal cost nothing.
 */
#include "data/model/user_data.h"
#include "data/tables/rows/items.h"
#include "engine/draw/screen.h"
#include "screens/craft/alchemy/alchemy_parts.h"
#include "tests/support/journey/journey.h"
#include "ui/items/list/item_list_view.h"
#include "ui/sorting/check_set.h"
#include "ui/topbar/top_panel.h"

namespace {

using Data::GlobalData;
using Data::UserData;
using testing::HasSubstr;
using testing::Not;
using ItemRef = ItemListView::ItemRef;

constexpr int ALCHEMY_STONE = 20610030, HAMMER = 20610031, SCRAP = 20610033;
constexpr int CHARM = 32104001;  // of tier 4
constexpr int CHARMS = 9;
constexpr int FAILS = 3;  // of the server's chance, where it is less than a half

// A player with nine charms of the same make, the last one of a lower grade, who taps everything twice.
class AlchemyJourney : public JourneyTest {
protected:
    // The account is changed between two starts: the first makes the player, the second lets the
    // client read the new bag. Free charms are removed beforehand so that exactly nine remain;
    // those worn by a pet (pidx not 0) stay, and Charms() leaves them out as well.
    AlchemyJourney() {
        StartAs("veteran");
        sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
            std::erase_if(account.bag.pet_item,
                          [](const PetEquipItem& each) { return each.sidx == CHARM && each.pidx == 0; });
            for (int i = 0; i < CHARMS; ++i) {
                PetEquipItem charm{};
                // Each charm gets a new, higher key. The tests count on Charms() listing them in
                // this order, with the lower grade at index 8.
                charm.idx = ++account.lastIdx;
                charm.sidx = CHARM;
                charm.grade = i + 1 < CHARMS ? 2 : 1;
                charm.status = 1;
                account.bag.pet_item.push_back(charm);
            }
            // Round numbers to start from, since the tests expect 100 minus or plus what was used
            // or won.
            for (StackItem& stack : account.bag.stack)
                if (stack.sidx == ALCHEMY_STONE || stack.sidx == HAMMER) stack.cnt = 100;
        });
        Start("veteran");
        Return();
        Agree();
        client->isQuick = true;
        Enter();
    }
    // Arrives at the compose tab but leaves view_ as it was. After working in another tab, call
    // OpenTab again before touching pieces.
    void Enter() {
        Touch("MenuButton");
        Touch("Alchemy");
        client->See("AlchemyCompose");
    }
    // With the phone's own button, which works at any time.
    static void GoBack() { World::Current().Find<TopUI::TopPanel>()->OnClickBack(); }
    void OpenTab(const std::string& tab, const std::string& view) {
        Touch(tab);
        client->See(view_ = view);
    }

    // A snapshot: pieces used up later stay in a vector taken earlier, which lets a test ask what
    // became of them.
    static std::vector<ItemRef> Charms() {
        std::vector<ItemRef> charms;
        for (const auto& [key, item] : UserData::Instance()._PetEquipItemList)
            if (item->sidx == CHARM && !item->IsEquip()) charms.push_back(item);
        return charms;
    }
    // In the list of the present view; null when it is not there.
    ItemPortrait* CellOf(const ItemRef& item) const {
        return World::Current().FindObject(view_)->Get<ItemListView>()->GetItemPortraitInfo(item->UIdx());
    }
    // The piece must be in the present view, since CellOf gives null otherwise and is not checked
    // here.
    void TouchPiece(const ItemRef& item) { Touch(view_ + "/AlchemyList/" + CellOf(item)->Owner().Name()); }
    // Takes the pieces from first up to, but not including, end. The list is read once before the
    // loop, so the positions do not shift while picking.
    void Pick(size_t first, size_t end) {
        const auto charms = Charms();
        for (size_t i = first; i < end; ++i) {
            TouchPiece(charms.at(i));
            Touch(view_ + "/ItemAct");
        }
    }
    int Ticked() const {
        int count = 0;
        // The list may hold entries without a cell, which count as not ticked.
        for (const auto& [key, cell] : World::Current().FindObject(view_)->Get<ItemListView>()->GetItemList())
            count += cell && cell->isSellChecked;
        return count;
    }
    void Begin(const std::string& button) {
        Touch(button);
        Answer("PopupOkCancel");
        Agree();
    }
    static int64_t Gold() { return GlobalData::Instance()->gold; }

    std::string view_ = "AlchemyCompose";
};

}  // namespace

TEST_F(AlchemyJourney, PiecesFuseOrAreLost) {
    Touch("Compose");
    SeeLine("장비를 2개 이상");
    Pick(0, 6);
    SeeLine("더 이상 장비를");
    EXPECT_EQ(Ticked(), 5) << "the sixth is free again";

    // Refused, and nothing has changed.
    const int64_t gold = Gold();
    // Gold was noted before this refusal and is compared after the success, so a price taken twice
    // would show.
    sandbox.Game().RefuseNext(-2005, 1, HttpProtocol::P_ITEM_PET_EQUIP_ALCHEMY);
    Begin("Compose");
    EXPECT_THAT(Answer(), HasSubstr("[-2005]"));
    EXPECT_EQ(Charms().size(), CHARMS);

    const size_t pieces = UserData::Instance()._PetEquipItemList.size();
    Begin("Compose");  // five are sure to become one
    Answer("AlchemySuccess", "AlchemySuccess/ItemAct");
    // Five go and one comes, which makes four fewer.
    EXPECT_EQ(UserData::Instance()._PetEquipItemList.size(), pieces - 4);
    // 2,560 gold, and four stones below.
    EXPECT_EQ(Gold(), gold - 64 * 40);
    EXPECT_EQ(Owned(ALCHEMY_STONE), 100 - 4);
    EXPECT_EQ(Ticked(), 0);

    // Two are not; the outcome waits for those who leave too early.
    for (const bool isLeft : {false, true}) {
        SCOPED_TRACE(isLeft);
        const size_t charms = Charms().size();  // the new piece may be one, too
        Pick(0, 2);
        // Seeded anew in each round just before the request, because earlier draws would have
        // moved the sequence on.
        sandbox.Game().Seed(FAILS);
        Touch("Compose");
        // Begin is not used here, since the player has to leave between the consent and the
        // answer.
        Touch("PopupOkCancel/Ok");
        if (isLeft) GoBack();
        Agree();
        if (isLeft) Enter();
        SeeLine("합성에 실패");
        EXPECT_EQ(Charms().size(), charms - 2);
        // Neither the window of a success nor the melting may be left over, also after coming
        // back.
        EXPECT_FALSE(client->Sees("AlchemySuccess") || client->Sees("Melting"));
        client->Pass(3);  // the line goes
        EXPECT_TRUE(client->Sees("Ash"));
    }
    GoBack();
    Enter();
    EXPECT_FALSE(client->Sees("Ash")) << "nothing has failed since";
}

TEST_F(AlchemyJourney, FiltersStandOnTheScreenAlsoOnATablet) {
    // 960 by 720 is 4:3, narrower than the usual 16:9 set again at the end. The screen is shared,
    // so later tests would otherwise run with the tablet's shape.
    Screen::SetSize(960, 720);
    client->Pass(0.1);
    Touch("SortBy");
    client->Pass(0.1);
    for (const Object* filter : World::Current().FindObject(view_)->GetBelow<CheckSet>()->Owner().Children())
        EXPECT_GT(Player::PlaceOf(*filter).x, Screen::World().min.x + 0.2f) << filter->Name();
    Screen::SetSize(1280, 720);
}

TEST_F(AlchemyJourney, ThreePiecesSoftenAFourth) {
    OpenTab("DUCTILITY", "AlchemyDuctility");
    Touch("Soften");
    SeeLine("연성 장비를 등록");
    // The first piece becomes the target and the other two its materials, one short of the three
    // needed.
    Pick(0, 3);
    Touch("Soften");
    SeeLine("재료 장비가 부족");
    Touch("AlchemyDuctility/Target");
    EXPECT_EQ(Ticked(), 0) << "without the target there is nothing to soften it with";
    Pick(0, 1);
    // The ninth charm has grade 1 and the target grade 2, so it is turned down and only the target
    // stays ticked.
    Pick(CHARMS - 1, CHARMS);
    SeeLine("등급 조건이 맞지 않습니다");
    EXPECT_EQ(Ticked(), 1);
    Pick(1, 4);

    const ItemRef target = Charms().front();
    const int64_t gold = Gold();
    sandbox.Game().RefuseNext(-2004, 1, HttpProtocol::P_ITEM_PET_EQUIP_SOFTEN);
    Begin("Soften");
    Answer();
    EXPECT_EQ(Gold(), gold);
    Begin("Soften");
    Answer("AlchemySoftened", "SoftenedOk");
    // The three materials are gone, while the target keeps its key and its place in the list.
    EXPECT_EQ(Charms().size(), CHARMS - 3);
    EXPECT_NE(UserData::Instance().GetItem(target->UIdx()), target) << "a new record with new lines";
    EXPECT_EQ(Gold(), gold - 64 * 25);
    EXPECT_EQ(Owned(HAMMER), 100 - 4);

    const auto& pieces = UserData::Instance()._PetEquipItemList;  // those with a name take two materials
    // CellOf also has to find the piece, because it is going to be touched in this view.
    const auto named = std::ranges::find_if(pieces, [this](const auto& each) {
        return each.second->tableData->nNamedType == 1 && CellOf(each.second);
    });
    ASSERT_NE(named, pieces.end());
    TouchPiece(named->second);
    Touch("AlchemyDuctility/ItemAct");
    const auto materials = World::Current().FindObject(view_)->GetAllBelow<EquipAlchemy::MaterialClass>();
    // Has to stop the test here, as both entries are read next.
    ASSERT_EQ(materials.size(), 2u);
    EXPECT_GT(materials[1]->Owner().Position().x, materials[0]->Owner().Position().x + 100) << "side by side";
}

TEST_F(AlchemyJourney, PiecesAreTakenApartAlsoWhenTheWindowIsLeft) {
    OpenTab("DISASSEMBLE", "AlchemyDisassemble");
    Touch("Disassemble");
    SeeLine("장비를 추가");
    const auto charms = Charms();
    // In this tab a touch is enough to choose a piece; ItemAct is not needed.
    for (int i = 0; i < 3; ++i) TouchPiece(charms.at(i));
    client->isQuick = false;  // a second tap would give back the next one, too
    Touch("Chosen/0");
    EXPECT_EQ(Ticked(), 2) << "one was given back";
    Touch("Disassemble");
    // The charms are of grade 2 at most, so the warning about rare pieces must be absent. It is
    // expected at the end, for a piece above grade 3.
    EXPECT_THAT(TextOf("PopupOkCancel"), Not(HasSubstr("레어")));
    Touch("PopupOkCancel/Cancel");

    const int64_t gold = Gold();
    const int scraps = Owned(SCRAP);
    sandbox.Game().RefuseNext(-2005, 1, HttpProtocol::P_ITEM_PET_EQUIP_DISASSEMBLE);
    Begin("Disassemble");
    Answer();
    EXPECT_EQ(Charms().size(), CHARMS);

    Touch("Disassemble");
    Touch("PopupOkCancel/Ok");
    // Leaves while the request is under way; the reward still has to be shown outside the window.
    GoBack();
    Agree();
    Answer("ItemGet");
    EXPECT_EQ(Charms().size(), CHARMS - 2);
    // Taking apart costs 800 for each of the two pieces, and returns 8 scraps and one stone for
    // each.
    EXPECT_EQ(Gold(), gold - 2 * 800);
    EXPECT_EQ(Owned(SCRAP), scraps + 2 * 8);
    EXPECT_EQ(Owned(ALCHEMY_STONE), 100 + 2);

    Enter();
    OpenTab("DISASSEMBLE", "AlchemyDisassemble");
    EXPECT_EQ(Ticked(), 0);
    // Index 1 was taken apart, while index 6 was never chosen and must still be listed.
    EXPECT_EQ(CellOf(charms.at(1)), nullptr);
    EXPECT_NE(CellOf(charms.at(6)), nullptr);

    const auto& pieces = UserData::Instance()._PetEquipItemList;
    const auto rare = std::ranges::find_if(
        pieces, [this](const auto& each) { return each.second->GetGrade() > 3 && CellOf(each.second); });
    ASSERT_NE(rare, pieces.end());
    World::Current().FindObject(view_)->Get<ItemListView>()->pick.Set(rare->first);
    // The test ends with the question open, so the rare piece is not taken apart.
    Touch("Disassemble");
    EXPECT_THAT(TextOf("PopupOkCancel"), HasSubstr("레어 아이템이 포함"));
}
