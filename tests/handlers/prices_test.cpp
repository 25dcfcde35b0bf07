// What each command takes from somebody who has everything.
#include <filesystem>
#include <set>

#include "battle/around/entry.h"
#include "battle/flow/stage/battle_modes.h"
#include "core/kinds.h"
#include "data/tables/item_row.h"
#include "data/tables/rows/items.h"
#include "net/commands/craft.h"
#include "net/commands/shop.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/rules/creatures.h"
#include "sandbox/game/rules/decks.h"
#include "tests/support/journey/model_journey.h"
#include "ui/topbar/player_group.h"

namespace {

// All that a player could miss.
class Belongings {
public:
    // Takes leaves this name out of the gains, because a command may also move quests forward. In
    // a price it does count, as when a rewarded quest leaves the open ones.
    static constexpr const char* WORK = "work on a quest";

    // Takes the account by value because AddPet needs records it may pass on as non-const; the
    // caller's account stays untouched.
    explicit Belongings(GameAccount me) {
        const auto& user = me.user;
        // Currencies without a field have no balance to read, and CASH_CRISTAL gets no entry of
        // its own.
        for (const Data::Currency& money : Data::Currency::ALL)
            if (!money.field.empty() && money.kind != Data::ITEM_TYPE::CASH_CRISTAL)
                Add(std::string(EnumName(money.kind)), BalanceIn(user, money));
        Add("points for stats", user.save_states_up);
        // One sum for all five, so 4 points put into STR read as "4 stats". Moving points from one
        // stat to another would not show.
        Add("stats", user.STR + user.ITL + user.CON + user.AGI + user.DEF);
        Add("levels", user.lv);
        Add("experience", user.exp);
        Add("stages", user.stage);
        Add("places for nests", user.incubator);
        Add("places in the smithy", user.blacksmith_shop_slot);
        for (const StackItem& stack : me.bag.stack) Add(NameOf(stack.sidx), stack.cnt);
        for (const SummonerEquipItem& piece : me.bag.equip) AddPiece(piece, piece.isEquip > 0);
        for (const PetEquipItem& piece : me.bag.pet_item) AddPiece(piece, piece.pidx > 0);
        for (const SkillItem& book : me.bag.skill_book) {
            Own(book.idx, NameOf(book.sidx));
            // The book is the owner of both marks, so a book that vanishes does not also report
            // "learnt" and "worn".
            AddOf(book.idx, "learnt", book.isLearn);
            AddOf(book.idx, "worn", book.slot > 0);
        }
        for (const PetSkillCoreItem& core : me.bag.pet_skill_core) Own(core.idx, NameOf(core.sidx));
        for (P_PET_LIST_INFO& pet : me.pets) AddPet(pet);
        // A place belongs to the friend in it and is told apart by deck. Losing the friend
        // therefore does not count the place again, while leaving one deck of several counts as 1.
        for (const P_DECK_LIST_INFO& deck : me.decks)
            for (const DeckPlace& place : DECK_PLACES)
                if (deck.*place.pet) AddOf(deck.*place.pet, "place in a team", 1, deck.idx);
        for (const HatchInfo& hatch : me.hatches) Add("nest", 1, hatch.hatcher_num);
        for (const HatcherPointsInfo& points : me.hatchPoints)
            Add("hatch points", points.hr_point, points.hr_group);
        // Rewarded quests drop out here. Collecting the reward of a quest with a count of 3 thus
        // costs "3 work on a quest".
        for (const QuestInfo& quest : me.quests)
            if (quest.isReward == 0) Add(WORK, quest.process_cnt, quest.qidx);
        for (const GuildSkillList& skill : me.guildSkills) Add("guild skill", skill.lv, skill.skill_sidx);
        for (const MailInfo& mail : me.mails) Add("letter", 1, mail.m_idx);
        for (const auto& [pack, level] : me.growthPacks) Add("growth pack", 1, pack);
        // The end time tells dishes apart, so a new dish with another end counts as a gain even
        // where an old one was replaced.
        if (me.buff) Add("dish", 1, me.buffEnds);
        for (const auto& [group, floors] : me.labyrinth)
            for (const int floor : floors) Add("floor", 1, floor);
        Add("league points", me.arena.points);
    }

    // What is not there as well: "2500 GOLD, 5 Ashwolf Soul Piece".
    std::string Without(const Belongings& other, std::string_view except = {}) const {
        // Collects by name what things_ holds by key: three skill slots with one new offer each
        // become "3 offered skill".
        OrderedMap<std::string, int64_t> more;
        for (const auto& [key, thing] : things_) {
            // A sold friend reads as "1 friend" without its levels, soul and skills. The friend
            // itself has owner 0 and so passes this check.
            if (thing.owner != 0 && !other.owners_.contains(thing.owner)) continue;  // gone with it
            const Thing* there = other.things_.Get(key);
            // Something absent on the other side counts as 0 there. Increases come out negative
            // and are dropped, so gains are found by calling Without the other way round.
            const int64_t difference = thing.amount - (there ? there->amount : 0);
            if (difference > 0 && thing.name != except) more[thing.name] += difference;
        }
        std::string text;
        // The order is that of the constructor's additions and not the alphabet: "Thorn Antler
        // Chip" may stand before "Puffchick Soul Piece". Moving an Add there changes the texts the
        // tests expect.
        for (const auto& [name, amount] : more)
            text += (text.empty() ? "" : ", ") + std::to_string(amount) + " " + name;
        return text;
    }

private:
    // The key in things_ tells two things apart, while the name groups them in the text.
    struct Thing {
        std::string name;
        int64_t amount = 0;
        int64_t owner = 0;  // a friend or a piece
    };

    // Skill books have a table of their own and are tried first. The row must exist in one of the
    // tables, since the second lookup is used unchecked.
    static std::string NameOf(int row) {
        if (const auto book =
                FindRow(SampleTables()._SkillBookTable, &JsonData::SkillBookTable::skill_book, row))
            return book->GetName();
        return FindItemRow(SampleTables(), Data::ItemTypeOf(row), row)->GetName();
    }
    void Add(const std::string& name, int64_t amount, int64_t which = 0) { AddOf(0, name, amount, which); }
    // The key joins name, owner and number: the soul of friend 16 is "soul 16 0". Adding the same
    // key again replaces the amount instead of raising it, so things that share a name and an
    // owner need a different number.
    void AddOf(int64_t owner, const std::string& name, int64_t amount, int64_t which = 0) {
        things_[name + " " + std::to_string(owner) + " " + std::to_string(which)] = {name, amount, owner};
    }
    // The server number alone is the key, so two pieces of the same row stay separate. Recording
    // it in owners_ is what lets Without tell a lost detail from a lost owner.
    void Own(int64_t idx, const std::string& name) {
        things_[std::to_string(idx)] = {name, 1};
        owners_.insert(idx);
    }
    // Wear, enchantments and grade hang on the piece. Taking it off costs "1 worn", and selling it
    // costs just the piece.
    void AddPiece(const EquipBase& piece, bool isWorn) {
        Own(piece.idx, NameOf(piece.sidx));
        AddOf(piece.idx, "worn", isWorn);
        AddOf(piece.idx, "enchantments", piece.enchant);
        AddOf(piece.idx, "grade", piece.grade);
    }
    void AddPet(P_PET_LIST_INFO& pet) {
        Own(pet.idx, "friend");
        AddOf(pet.idx, "levels of a friend", pet.lv);
        AddOf(pet.idx, "soul", pet.nGhostPoint);
        for (int slot = 1; slot <= 3; ++slot) {
            const SkillSlot skill = SlotOf(pet, slot);
            // Skills are keyed by their own number and reinforcements by slot. Exchanging a skill
            // is thus one skill lost and one gained, while the slot's reinforcements stay
            // comparable.
            AddOf(pet.idx, "skill", 1, skill.skill);
            AddOf(pet.idx, "reinforcements", skill.enchant, slot);
            // A slot without an offer holds 0 and is skipped, otherwise it would count as an
            // offered skill.
            if (skill.newSkill) AddOf(pet.idx, "offered skill", 1, skill.newSkill);
        }
    }

    OrderedMap<std::string, Thing> things_;
    // Numbers of the friends, pieces, books and cores that exist in this snapshot.
    std::set<int64_t> owners_;
};

class Prices : public Journey {
protected:
    Prices() {
        // The expected names are English. The destructor sets Korean again, which the texts
        // checked in other tests rely on.
        DataManager::Language = "EN";
        const auto file = folder.path / "players" / "guest-1.json";
        std::filesystem::create_directories(file.parent_path());
        // The rich account has to lie in the player's place before anyone signs in.
        std::filesystem::copy_file(SOURCE_DIR "/sandbox/players/veteran.json", file);
        // With the clock stopped, no time passes between the two snapshots of a row, so nothing
        // that depends on it can blur a price.
        sandbox.Game().StopClock(sandbox.Game().Now());
        sandbox.Game().Settle(file);
        // Events change prices, as the ACTION event does in the second test, so the plain prices
        // need a list without any.
        sandbox.Game().SetEvents({});
        player.SignIn();
        AskAnew();
    }
    ~Prices() override { DataManager::Language = "KO"; }

    // Carried out, it takes this and nothing else. What it brings is named where no dice decide.
    template <RequestPacket Packet>
    void Takes(const Packet& packet, const std::string& price, const char* gain = nullptr) {
        // Adds the command's name to every failure below, including those raised inside AskAnew.
        SCOPED_TRACE(EnumName(Packet::cmd));
        // Both snapshots come from the server's account, so the price is what was really taken and
        // not what the client believes.
        const Belongings before(player.Account());
        Ask(packet);
        const Belongings after(player.Account());
        EXPECT_EQ(before.Without(after), price);
        // Null means the gain is left to chance and goes unchecked. An empty text is stricter:
        // nothing but quest work may come in.
        if (gain) EXPECT_EQ(after.Without(before, Belongings::WORK), gain);
        // The client's state after the single answer is set against its state after loading
        // everything again. A difference means that the answer was not fully applied.
        const auto known = Known();
        AskAnew();
        EXPECT_EQ(Known(), known) << "the client has missed something";
        played_.insert(Packet::cmd);
    }
    // Refused or not.
    template <RequestPacket... Packets>
    void TakeNothing(const Packets&... packets) {
        const auto play = [this]<class Packet>(const Packet& packet) {
            // Compares losses alone. Gains are ignored, and so is whether the server accepted the
            // packet.
            const Belongings before(player.Account());
            player.Try(packet);
            EXPECT_EQ(before.Without(Belongings(player.Account())), "") << EnumName(Packet::cmd);
            played_.insert(Packet::cmd);
        };
        (play(packets), ...);
    }
    // Walks the sandbox's own command tables, so a command added there fails the test until it
    // gets a row. Each test has its own fixture and played_ starts empty, hence the call at the
    // end of the one long test.
    void ExpectAllPlayed() {
        for (const GameCommands* family : COMMAND_FAMILIES)
            for (const auto& [command, carryOut] : *family)
                EXPECT_TRUE(played_.contains(command)) << EnumName(command) << " needs a row above";
    }

    // As after a restart.
    void AskAnew() {
        Shown();
        // The session values have to be the player's current ones before the requests go out.
        PacketGlobal::cidx = player.cidx;
        PacketGlobal::rnd = player.rnd;
        // Old data and signals go first, so everything compared afterwards comes from the fresh
        // answers.
        Data::UserData::Delete();
        SignalBase::ResetAll();
        User().Init();
        AskForEverything();
        EXPECT_EQ(Difference(), "");
    }

    // Server numbers of what the player has.
    int64_t Stack(int row) { return First(player.Account().bag.stack, row); }
    int64_t Core(int row) { return First(player.Account().bag.pet_skill_core, row); }
    int64_t Piece(int row) { return First(player.Account().bag.equip, row); }
    // The same row can be there learnt and unlearnt, so the other kind is removed before the first
    // match is taken.
    int64_t Book(int row, bool isLearnt) {
        std::vector<SkillItem> books = player.Account().bag.skill_book;
        std::erase_if(books, [=](const SkillItem& book) { return (book.isLearn > 0) != isLearnt; });
        return First(books, row);
    }
    // That a friend wears, or nobody.
    int64_t PetPiece(int row, int64_t wearer = 0, size_t nth = 0) {
        std::vector<PetEquipItem> pieces = player.Account().bag.pet_item;
        // A wearer of 0 picks the pieces in the bag that no friend wears.
        std::erase_if(pieces, [=](const PetEquipItem& piece) { return piece.pidx != wearer; });
        return First(pieces, row, nth);
    }

private:
    // Counts nth from 0 among the items of that row. If there are too few, at() throws and the
    // test fails instead of sending a wrong number.
    template <class Item>
    static int64_t First(std::vector<Item> items, int row, size_t nth = 0) {
        std::erase_if(items, [=](const Item& item) { return item.sidx != row; });
        return items.at(nth).idx;
    }

    std::set<HttpProtocol> played_;
};

// All rows share one account and build on those before: friend 34 evolves from 100121 to 100122,
// and later rows address it as 100122. Moving or removing a row can break the ones after it.
TEST_F(Prices, AreAllThatIsTaken) {
    using START = P_SET_HATCHER::HATCH_TYPE;
    using END = P_SET_HATCHER_COMPLETE::HATCH_TYPE;
    using Material = ItemCombineList;
    // The nth unworn piece of a row, counted from 0, so two equal pieces can go into one command.
    const auto melted = [this](int row, size_t nth = 0) {
        return EquipAlchemyData{PetPiece(row, 0, nth), row};
    };
    // Fills the list from place 0 in the order given; there must not be more materials than the
    // list has places.
    const auto order = [](int recipe, auto... materials) {
        ItemCombineLab order{.nCookItemIdx = recipe, .nCookItemCnt = 1, .btKind = 900};
        int place = 0;
        ((order.list[place++] = {materials}), ...);
        return order;
    };

    // Quests and teams.
    Takes(P_USER_SUBQUEST_REFRESH{1}, "10 CRISTAL", "");
    Takes(P_USER_MISSION_REWARD{300002, QUEST_TYPE::DAILY}, "3 work on a quest",
          "500 GOLD, 2 Enhancing Stone");
    Takes(P_SET_PET_DECK{{.type = 2, .deck = 5}}, "1 place in a team", "");

    // Friends.
    Takes(P_PET_SELL{58, 107012}, "1 friend", "5025 GOLD");
    Takes(P_SET_PET_DISASSEMBLE{60, 110012}, "1 friend", "30 Silverhorn Soul Piece");
    Takes(P_SET_PET_REBIRTH{16, 103021, 20203021},
          "25000 GOLD, 12 Mistpard Soul Piece, 40 levels of a friend, 30000 soul", "");
    // The roll decides the outcome. With 100'000 the materials and the soul are spent, but the
    // friend keeps its levels and gets no offers; with 1, below, the levels go and three skills
    // are offered.
    sandbox.Game().PlanRoll(100'000);
    Takes(P_SET_PET_EVOLUTION{38, 106011, 20206011},
          "1000 GOLD, 2 Thorn Antler Chip, 5 Puffchick Soul Piece, 30000 soul", "");
    sandbox.Game().PlanRoll(1);
    Takes(P_SET_PET_EVOLUTION{34, 100121, 20200121},
          "1000 GOLD, 2 Thorn Antler Chip, 5 Inkmask Soul Piece, 25 levels of a friend, 30000 soul",
          "3 offered skill");
    Refused(P_PET_VARIATION{34, 100122, 20200122, 5});  // its offered skills would go
    // Picks the second offer: all three offers disappear and one of them replaces a skill the
    // friend had.
    Takes(P_SET_PET_SKILL{34, 100122, {2}}, "3 offered skill, 1 skill", "1 skill");
    Takes(P_PET_VARIATION{18, 100133, 20610010, 2},
          "30000 GOLD, 1 Forbidden Variation Scroll, 3 Rainbow Feather, 1 Upturned Mirror, "
          "27 levels of a friend, 50000 soul",
          "3 offered skill");
    Takes(P_PET_REFILL_GHOST{5, 103012}, "1 Soul Spring Water", "99900 soul");
    Takes(P_SET_PET_SKILL_ENCHANT{22, 102011, 2, 20202011}, "1600 GOLD, 3 Cinderling Soul Piece");
    // Friend 22 is expected at position 21, so no earlier row may remove a friend that stands
    // before it.
    Takes(P_SET_PET_SKILL_TRAINING{22, 102011, player.Account().pets[21].SKILL1, 1, 20202011},
          "1000 GOLD, 2 Cinderling Soul Piece");
    Takes(P_SET_SKILL_TRAIN_CHANGE{22, 102011, 1, 11320002}, "8000 GOLD, 1 skill", "1 skill");
    Takes(P_SET_EQUIP_SKILL_CORE{22, 102011, Core(11410001), 11410001}, "8000 GOLD, 1 Glimmer Core, 1 skill",
          "1 skill");
    Takes(P_PET_EQUIP_ITEM{1, 102013, PetPiece(32404001), 32404001}, "1 Starfall Magic Charm", "1 worn");
    // The second argument of PetPiece is the wearer, friend 1. The piece itself stays with the
    // player, so wearing it is the only thing lost besides gold.
    Takes(P_PET_UNEQUIP_ITEM{1, 102013, PetPiece(32305101, 1), 32305101}, "17600 GOLD, 1 worn", "");

    // Nests.
    Takes(P_SET_HATCHER{3, 20490003, START::NORMAL}, "1 Half Moonstone", "1 nest, 2 hatch points");
    // With tickets the friend comes at once and no nest is filled, unlike the row above.
    Takes(P_SET_HATCHER{1, 20490003, START::TICKET}, "2 Hatch Ticket, 1 Half Moonstone",
          "1 friend, 2 hatch points");
    Takes(P_SET_HATCHER_COMPLETE{1, END::NORMAL}, "1 nest", "1 friend");
    Takes(P_SET_HATCHER_COMPLETE{2, END::CRYSTAL}, "151 CRISTAL, 1 nest", "1 friend");
    Takes(P_USER_HATCH_UNLOCK{4}, "500 CRISTAL", "1 places for nests");
    Takes(P_HATCHER_POINTS_REWARD{1}, "10 hatch points", "1 letter");

    // The summoner.
    Takes(P_USER_SET_STAT{{.STR = 4}}, "4 points for stats", "4 stats");
    // The 184 points include the 4 spent one row earlier, so the two rows depend on each other.
    Takes(P_USER_STAT_RESET(), "100 CRISTAL, 184 stats", "184 points for stats");
    // One piece takes the place of another, hence one "worn" lost and one gained.
    Takes(P_ITEM_EQUIP{Piece(30204001), 30204001, 1}, "1 worn", "1 worn");
    Takes(P_ITEM_UNEQUIP{Piece(30204001), 30204001}, "1 worn", "");
    Takes(P_ITEM_ENCHANT{Piece(30405001), 30405001, 20610026}, "13800 GOLD, 7 Enhancing Stone");
    Takes(P_SKILL_BOOK_LEARN{Book(10310002, false), 10310002}, "1 Spirit Orb", "1 learnt");
    Takes(P_USER_SET_SKILL_EQUIP{Book(10310004, true), 10310004, 2}, "1 worn", "1 worn");

    // Things.
    Takes(P_ITEM_SELL{{{Stack(10110001), 10110001, 2}, {Piece(30205001), 30205001, 1}}},
          "2 Meat Dumplings, 1 Starfall Staff", "5040 GOLD");
    Takes(P_ITEM_CONTRIBUTE_GUILD{{{Stack(10110001), 10110001, 3}}}, "3 Meat Dumplings",
          "18 CONTRIBUTION_POINT");
    Takes(P_ITEM_ADD_FOOD{Stack(10110001), 10110001, 2}, "2 Meat Dumplings", "");
    Takes(P_ITEM_GIVE_FOOD{Stack(10110001), 10110001, 1}, "1 Meat Dumplings", "");
    Takes(P_ITEM_COMBINE{20200122}, "15 Emberfox Soul Piece", "1 Emberfox Moonstone");
    // No gain is given here, nor for the other rows whose contents are drawn by chance.
    Takes(P_SKILL_BOOK_UNLOCK{Stack(10210001), 10210001, 1}, "1 Sealed Tome");
    Takes(P_ITEM_PET_SKILL_CORE_UNLOCK{Stack(11210001), 11210001, 1}, "1 Sealed Basic Core");
    Takes(P_ITEM_PET_SKILL_CORE_DISMANTLE{Core(11410002), 11410002}, "1 Headbutt Core", "8 Core Shard");
    Takes(P_ITEM_GACHA_ITEM{Stack(10610001), 10610001, 2}, "2 Wooden Crate");
    Takes(P_ITEM_GACHA_MONEY{Stack(11010001), 11010001, 2}, "2 Coin Purse");
    Takes(P_ITEM_BUY_ITEM{Stack(11110001), 11110001, 20400133, 1}, "1 First Friend Basket",
          "1 Ashwolf Moonstone");
    Takes(P_ITEM_COMBINE_LAB{order(500000001, Material{40110001, 2})}, "2 Wild Meat", "1 Meat Dumplings");
    Takes(P_ITEM_COMBINE_BLACK_SHOP{order(500000001, Material{20610101, 3}, Material{20610012, 1})},
          "1 Upturned Mirror, 3 Crow Coin", "1 Forbidden Variation Scroll");
    Takes(P_ITEM_COMBINE_TROPHY_SHOP{order(101600002, Material{20610100, 5})}, "5 Cotton Shield Cup",
          "1 Full Moonstone");
    Takes(P_ITEM_PET_EQUIP_ALCHEMY{{melted(32104001), melted(32104001, 1)}},
          "10240 GOLD, 8 Fusing Stone, 2 Moonlit Talisman");
    // The piece with index 1 is improved and the one with index 0 is used up, both of the same
    // row. That is why a single Moonlit Bone Charm is lost.
    Takes(
        P_ITEM_PET_EQUIP_SOFTEN{melted(32204001, 1), {melted(32204001), melted(32305001), melted(32106001)}},
        "3600 GOLD, 6 Reforging Hammer, 1 Moonlit Bone Charm, 1 Starfall Tooth Charm, 1 Duskdrake Talisman",
        "");
    Takes(P_ITEM_PET_EQUIP_DISASSEMBLE{{{PetPiece(32304001), 32304001, 1}}},
          "800 GOLD, 1 Moonlit Tooth Charm", "1 Fusing Stone, 1 Reforging Hammer, 8 Equipment Crumbs");

    // Shops and the guild.
    Takes(P_SHOP_ITEM_BUY{100800000, 100800003, 2}, "100 CRISTAL", "40 Enhancing Stone");
    Takes(P_SHOP_REFRESH_ITEM_LIST{100100000}, "10 CRISTAL", "");
    Takes(P_USER_BUY_SMITH_SLOT{8}, "50 CRISTAL", "1 places in the smithy");
    player.Change([](GameAccount& account) {
        account.buff.reset();  // one dish at a time
        // A full day of connected time, so that P_REWARD_ACC_CONNECT further down has something to
        // give.
        account.today.connected = 86400;
    });
    // The change was made on the server behind the client's back, so the client has to load again
    // before the next row.
    AskAnew();
    Takes(P_SHOP_BUFF_ITEM_BUY{10170000, 10170001, 1}, "1 Cook's Ticket", "1 dish");
    Takes(P_BUY_DONATE_POINT{2}, "3500 GOLD", "5000 CONTRIBUTION_POINT");
    Takes(P_BUY_DONATE_POINT{1}, "10 CRISTAL", "5000 CONTRIBUTION_POINT");
    Takes(P_BUY_SKILL_POINT{2, 49710}, "49710 CONTRIBUTION_POINT", "2 GUILD_SKILL_POINT");
    Takes(P_GUILD_SKILLUP{5100401, 1}, "4 GUILD_SKILL_POINT", "1 guild skill");
    // The 56 points include the 4 that the row above has just spent.
    Takes(P_GUILD_RESET_SKILL(), "100 CRISTAL, 26 guild skill", "56 GUILD_SKILL_POINT");

    // Battles.
    Takes(P_GAME_BATTLE_START{3102, BattleType::Gate}, "13 ACTION_POINT", "");
    Takes(P_GAME_BATTLE_START{11, BattleType::Capture}, "1 Fair Balloon", "");
    Takes(P_GAME_BATTLE_START{102, BattleType::DailyStage}, "2 Chore Key", "");
    Takes(P_GAME_BATTLE_START{10011, BattleType::Labyrinth}, "5 ACTION_POINT", "");
    Takes(P_PVP_TARGET_REFRESH{1}, "10 CRISTAL", "");
    Takes(P_ITEM_PVP_TICKET_BUY(), "50 CRISTAL", "10 ARENA_TICKET");
    Takes(P_PVP_START{501}, "1 ARENA_TICKET", "");
    // Ends the fight begun in the row above; the result -1 costs league points.
    Takes(P_PVP_BATTLE_END{501, -1}, "10 league points", "");

    // Letters.
    Takes(P_MAIL_RECEIVE{player.Account().mails[3].m_idx}, "1 letter", "3 Hatch Ticket");
    // From here on rewards arrive by mail, so the gain is a letter and not its contents.
    Takes(P_USER_ATTEND_REWARD{P_USER_ATTEND_REWARD::ATTEND_TYPE::DAILY}, "", "1 letter");
    Takes(P_REWARD_ACC_CONNECT(), "", "1 letter");
    Takes(P_USER_USE_COUPON{"WILDHOLLOW"}, "", "1 letter");
    Takes(P_REWARD_ARENA{P_REWARD_ARENA::REWARD_TYPE::DAILY}, "", "1 letter");

    // Most packets are sent with default fields and may well be refused; what counts is that
    // nothing is lost. The battle key is read from the account because it differs from fight to
    // fight.
    TakeNothing(
        P_GAME_BATTLE_END{
            .stageIdx = 10011, .battleMode = BattleType::Labyrinth, .battleKey = player.Account().battle.key},
        P_PET_LOCK{8, 100122, LOCK_TYPE::LOCK}, P_ITEM_LOCK{Piece(30204001), 30204001, LOCK_TYPE::LOCK},
        P_USER_ASSET_INFO(), P_USER_GET_USER_INFO(), P_USER_REWARD_HISTORY(), P_SERVER_TIME(),
        P_USER_CHECK_DAILY(), P_USER_LEVEL_UP(), P_USER_SKILL_EQUIPLIST(), P_USER_MISSION_UPDATE(),
        P_USER_ATTEND_REWARD_INFO(), P_USER_SET_TUTORIAL(), P_USER_SET_MAIN_PET(), P_USER_CHECK_NICKNAME(),
        P_REWARD_ARENA_INFO(), P_LABYRINTH_INFO(), P_DAILY_STAGE_INFO(), P_GET_BUFF_INFO(),
        P_ACC_CONNECT_INFO(), P_GET_NEW_TUTO(), P_SET_NEW_TUTO(), P_USER_CHANGE_CHAR(), P_USER_SET_NAME(),
        P_PET_LIST(), P_DECK_LIST(), P_HATCHER_LIST(), P_GET_HATCHER_POINTS_INFO(), P_GET_TUTO_TAMING_LIST(),
        P_SET_ADD_TUTO_PET(), P_SET_SEL_TUTOPET(), P_SET_CHANGE_TUTO_PET(), P_SET_TEMP_TUTO_PET(),
        P_ITEM_EQUIP_LIST(), P_ITEM_STACK_LIST(), P_ITEM_CALCUL_FOODFULL(), P_ITEM_CALCUL_PVP_TICKET(),
        P_ITEM_PVP_TICKET_BUY_INFO(), P_GAME_PET_LEVEL_UP(), P_PVP_INFO(), P_PVP_TARGET_LIST(),
        P_PVP_RANK_LIST(), P_PVP_MYRANK(), P_PVP_HISTORY(), P_PVP_TARGET_TIME(), P_BETATEST_LOG(),
        P_SHOP_ITEM_LIST(), P_MAIL_LIST(), P_CHAT_GET_CHANNEL_IP(), P_GUILD_QUEST_LIST(),
        P_GET_DONATE_POINT_INFO(), P_BUY_SKILL_POINT_INFO(), P_GUILD_SKILL_LIST(), P_GET_MYSERVER(),
        P_SET_SERVER_SEL(), P_USER_REGISTER(), P_USER_CREATE_CHAR(), P_USER_LOGIN());
    ExpectAllPlayed();
}

TEST_F(Prices, OfAFightAreWhatItsDoorSays) {
    constexpr int JUICE = 10170003, EACH = 80;  // percent that the dish and the event leave
    // Dish and event each take off 20 percent, and the cuts add up: 100 - 20 - 20 leaves 60, hence
    // "x0.6" and not 0.64.
    sandbox.Game().SetEvents({{static_cast<int>(Data::EVENT_TYPE::ACTION), EACH, 1}});
    player.Change([](GameAccount& account) { account.buff.reset(); });
    Ask(P_SHOP_BUFF_ITEM_BUY{10170000, JUICE, 1});
    // The client learns of the event and the dish here; its own price below depends on both.
    AskAnew();
    EXPECT_EQ(EventMarkText(Data::GlobalData::Instance()->GetTotalEventList(),
                            static_cast<int>(Data::EVENT_TYPE::ACTION)),
              "x0.6");
    const struct {
        BattleMode mode;
        // The full prices are 13 and 5, as in the battle rows above: 13 x 0.6 = 7.8 becomes 8, and
        // 5 x 0.6 is 3.
        int stage, points;
    } fights[] = {{BattleMode::CaptureBoss, 3102, 8}, {BattleMode::LabyNormal, 10011, 3}};
    for (const auto& each : fights) {
        const BattleModeRule& rule = *BattleModeRule::Of(each.mode);
        // First the price the client works out for the door, then what the server really takes;
        // both must be the same number.
        EXPECT_EQ(PriceOf(rule, each.stage)->points, each.points);
        Takes(P_GAME_BATTLE_START{each.stage, rule.type}, std::to_string(each.points) + " ACTION_POINT", "");
    }
}

}  // namespace
