/*
 * Checks the run-time descriptions that macros attach to classes and enums, and the map that keeps
 * insertion order. A record gathers the fields and actions of a class and its bases, and is used
 * through an untyped object address, so the classes here are laid out to make wrong offsets show.
 * WriteJson serves as the witness for values and for order.
 */
#include "engine/record/fields.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>

#include "engine/record/json.h"
#include "engine/record/ordered_map.h"

namespace {

// Staff follows Sword and is 302. Sword and sword differ only in case, which puts name lookup to
// the test.
enum class Kind { None, Sword = 301, Staff, Pet = -5, sword = 900 };
ENUM_NAMES(Kind, None, {Sword, "검, 한손"}, Staff, {Pet, "소환수"}, sword)

struct Shown {
    // The virtual destructor and the field give this base a size of its own, so that Window does
    // not start where Shop does.
    virtual ~Shown() = default;
    int steps = 0;
};

class Window {
public:
    void OnClose() { calls += "close "; }
    std::string calls;

private:
    int title_ = 0;

    ACTIONS(Window, OnClose)
    FIELDS(Window, title_)
};

// Its part with the lists is not the first one in memory.
class Shop : public Shown, public Window {
public:
    void OnCount(int count) { calls += "count " + std::to_string(count) + " "; }

private:
    void OnBuy() { calls += "buy "; }
    Kind kind_ = Kind::None;

    ACTIONS_OF(Shop, Window, OnBuy, OnCount)
    FIELDS_OF(Shop, Window, kind_)
};

struct Priced {
    virtual ~Priced() = default;
    int price = 0;
};

// Has no lists of its own and puts another base in front, so the inherited entries need a second
// shift of the address.
class GuildShop : public Priced, public Shop {};

std::vector<std::string> Names(const auto& list) {
    std::vector<std::string> names;
    for (const auto& each : list) names.emplace_back(each.name);
    return names;
}

}  // namespace

TEST(Fields, ListsOfBasesAreInheritedAtTheirPlace) {
    // Dereferencing is fine here because a base brings lists; for a class without any, such as
    // Shown below, RecordOf gives null.
    const Record& record = *RecordOf<GuildShop>();
    EXPECT_EQ(record.name, "GuildShop");
    // Entries of the base come before those of the derived class.
    EXPECT_THAT(Names(record.fields), testing::ElementsAre("title_", "kind_"));
    EXPECT_THAT(Names(record.actions), testing::ElementsAre("OnClose", "OnBuy", "OnCount"));
    EXPECT_EQ(RecordOf<Shown>(), nullptr);

    GuildShop shop;
    int count = 3;
    record.FindAction("OnClose")->Call(&shop);
    record.FindAction("OnBuy")->Call(&shop);
    // The argument is passed by address and must have the type that the action's argument names,
    // here int.
    record.FindAction("OnCount")->Call(&shop, &count);
    EXPECT_EQ(shop.calls, "close buy count 3 ");
    EXPECT_EQ(*record.FindAction("OnCount")->argument, typeid(int));
    // Actions are found by exact case, whereas the field below is found as KIND_.
    EXPECT_EQ(record.FindAction("onbuy"), nullptr);

    *static_cast<Kind*>(record.FindField("KIND_")->In(&shop)) = Kind::Staff;
    // The explicit Shop makes the GuildShop be written as that part of it. Enums are written as
    // numbers.
    EXPECT_EQ(WriteJson<Shop>(shop), R"({"title_":0,"kind_":302})");
}

TEST(Enums, NamesAndTextsAtRunTime) {
    EXPECT_EQ(EnumName(Kind::Staff), "Staff");
    EXPECT_EQ(EnumName(Kind::Pet), "Pet");
    // A value outside the list has an empty name.
    EXPECT_EQ(EnumName(Kind(7)), "");
    EXPECT_EQ(EnumValue<Kind>("PET"), Kind::Pet);
    // An exact match goes before one that ignores case; otherwise this could end at Sword, which
    // is declared first.
    EXPECT_EQ(EnumValue<Kind>("sword"), Kind::sword);
    EXPECT_EQ(EnumValue<Kind>("Sword"), Kind::Sword);
    EXPECT_EQ(EnumValue<Kind>("Pe"), std::nullopt);
    EXPECT_EQ(EnumValues<Kind>().size(), 5u);
    EXPECT_EQ(EnumText(Kind::Pet), "소환수");
    EXPECT_EQ(EnumFromText<Kind>("검, 한손"), Kind::Sword);
    EXPECT_EQ(EnumFromText<Kind>("검"), std::nullopt);
}

// Against a map that is known to be right, with everything in between that changes the order or the table.
TEST(OrderedMap, KeepsOrderPlaceAndAddresses) {
    OrderedMap<std::string, int> map;
    std::map<std::string, int> expected;
    std::map<std::string, const int*> addresses;
    for (int i = 0; i < 2000; ++i) {
        // 7919 shares no factor with 1000, so the first 1000 rounds make each key once and the
        // next 1000 meet them all again.
        std::string key = std::to_string(i * 7919 % 1000);
        // The address is noted at the last write and compared at the end, so later insertions and
        // erasures must not move the value.
        addresses[key] = &(map[key] = i);
        expected[key] = i;
        if (i % 3 == 0) {
            // Hits both present and absent keys: round 0 erases the "0" just written, round 3 asks
            // for "93", which is not there yet.
            std::string gone = std::to_string(i * 31 % 1000);
            EXPECT_EQ(map.erase(gone), expected.erase(gone) > 0);
            addresses.erase(gone);
        }
    }
    ASSERT_EQ(map.size(), expected.size());
    for (const auto& [key, value] : expected) {
        EXPECT_EQ(map.Get(key), addresses[key]) << key;
        EXPECT_EQ(map[key], value) << key;
    }

    OrderedMap<int, std::string> small = {{5, "a"}, {-1, "b"}, {3, "c"}};
    small.insert_or_assign(-1, "B");
    // Renew resets the value to an empty string but keeps the key in first place.
    small.Renew(5);
    small.erase(3);
    small[3] = "last";
    OrderedMap<int, std::string> copy = small;
    small.clear();
    small[1] = "again";
    OrderedMap<int, std::string> moved = std::move(copy);
    // The map promises to be empty after a move, more than a moved-from object in general does.
    EXPECT_TRUE(copy.empty());
    EXPECT_EQ(WriteJson(moved), R"({"5":"","-1":"B","3":"last"})");
    EXPECT_EQ((--moved.end())->second, "last");
    EXPECT_EQ(WriteJson(small), R"({"1":"again"})");
    // Entries that were foreseen, and others beside them.
    moved.reserve(5);
    // Three entries are held, so these make six, one more than was reserved.
    for (int key : {7, 8, 9}) moved[key] = "more";
    // Takes away the first entry, one in the middle and the last.
    for (int key : {5, 8, 9}) moved.erase(key);
    EXPECT_EQ(WriteJson(moved), R"({"-1":"B","3":"last","7":"more"})");
}
