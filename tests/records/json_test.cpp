/*
 * Tests reading JSON into records and writing them back. Row gathers the supported kinds of field,
 * and Filled gives it old values, so that a test can tell what a read replaces, what it keeps and,
 * after a refusal, that nothing changed. Most checks compare the text WriteJson makes of the
 * record afterwards. JsonDocument is tested apart, as the way to look into a text without a record
 * for the whole of it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <functional>

#include "engine/record/json.h"
#include "engine/record/ordered_map.h"

namespace {

// The value 200 needs the unsigned byte, so reading and writing must respect the underlying type.
enum class Element : uint8_t { Fire, Water = 200 };

struct Base {
    virtual ~Base() = default;
    virtual int Kind() const { return 0; }
};

struct Columns {
    int id = 0;
    std::string name;
    FIELDS(Columns, id, name)
};

struct Reward {
    int item = 1;
    int count = 0;
    FIELDS(Reward, item, count)
};

// Base comes first and has a virtual table, so the fields of Columns do not start at the address
// of the Row.
struct Row : Base, Columns {
    int Kind() const override { return 1; }

    int64_t big = 0;
    uint8_t small = 0;
    float real = 0;
    bool flag = false;
    Element element = Element::Fire;
    Reward reward;
    std::optional<Reward> extra;
    std::optional<std::string> note;
    std::vector<Reward> rewards;
    std::vector<std::shared_ptr<Reward>> shared;
    std::vector<std::string> tags;
    std::array<int, 2> pair{};
    OrderedMap<int, Reward> byId;
    // monostate holds no data: the keys are kept in order, and whatever value they had is written
    // as null.
    OrderedMap<std::string, std::monostate> anything;
    // Listed among the fields although JSON cannot express it: it is left out when writing, and a
    // member of that name is accepted without effect.
    std::function<void()> notData;

    // labels is a second name accepted on reading, while writing uses tags. The limits on real
    // refuse 1.5 although a float can hold it.
    FIELD_MARKS({.field = "tags", .alsoNamed = "labels"}, {.field = "real", .least = -1, .most = 1})
    FIELDS_OF(Row, Columns, big, small, real, flag, element, reward, extra, note, rewards, shared, tags, pair,
              byId, anything, notData)
};

Row Filled() {
    Row row;
    row.id = 7;
    row.name = "old";
    row.note = "old";
    row.tags = {"old"};
    row.byId[1].count = 5;
    row.rewards = {{.item = 9, .count = 9}, {}};
    row.reward.count = 6;
    row.extra.emplace();
    row.pair = {1, 2};
    return row;
}

}  // namespace

TEST(Json, FillsEveryKindOfFieldAndWritesItBackInDeclaredOrder) {
    // Must be in declared order, base fields first, and without spaces, since it is compared as a
    // whole. The big number is 2^53 + 1, which a double would round, and the keys 30, -4, 5 show
    // that the map does not sort.
    const std::string text =
        R"({"id":-5,"name":"불\"새\"","big":9007199254740993,"small":255,"real":0.1,"flag":true,)"
        R"("element":200,"reward":{"item":3,"count":4},"extra":{"item":1,"count":2},"note":"",)"
        R"("rewards":[{"item":5,"count":6}],"shared":[{"item":7,"count":8}],"tags":["a","b"],"pair":[1,2],)"
        R"("byId":{"30":{"item":1,"count":0},"-4":{"item":2,"count":0},"5":{"item":3,"count":0}},)"
        R"("anything":{"x":null}})";
    Row row;
    std::string error;
    ASSERT_TRUE(ReadJson(text, row, &error)) << error;
    EXPECT_EQ(WriteJson(row), text);
    // Two spaces for each level and no line break at the end.
    EXPECT_EQ(WriteJson(Reward(), JsonStyle::Indented), "{\n  \"item\": 1,\n  \"count\": 0\n}");
}

TEST(Json, MembersFindTheirFields) {
    // What null does depends on the field: text and lists become empty, optionals lose their
    // value, and a record inside keeps what it had, so reward still has count 6. In a list, null
    // records are dropped but a null text becomes an empty one. A short array is filled up with
    // zeros, so [5] over the old 1 and 2 gives 5 and 0.
    const struct {
        const char* text;
        const char* expected;  // part of the filled record, written again
    } cases[] = {
        {R"({})", R"("id":7,"name":"old")"},
        {R"({"ID":1,"id":2})", R"("id":2)"},
        {R"({"Id":1,"NAME":"x","unknown":{"id":9}})", R"("id":1,"name":"x")"},
        {R"({"labels":["x"]})", R"("tags":["x"])"},
        {R"({"id":3.0,"small":2e2})", R"("id":3)"},
        {R"({"name":null,"note":null,"tags":null,"byId":null,"extra":null,"rewards":null})", R"("name":"")"},
        {R"({"name":null,"note":null,"tags":null,"byId":null,"extra":null,"rewards":null})",
         R"("extra":null,"note":null,"rewards":[],"shared":[],"tags":[])"},
        {R"({"rewards":[null,{"item":5},null],"shared":[null,{"item":6}]})",
         R"("rewards":[{"item":5,"count":0}],"shared":[{"item":6,"count":0}])"},
        {R"({"tags":["a",null]})", R"("tags":["a",""])"},
        {R"({"pair":[5]})", R"("pair":[5,0])"},
        // Absent members of a record inside keep their values, of one made anew they do not.
        {R"({"reward":{"count":2}})", R"("reward":{"item":1,"count":2})"},
        {R"({"extra":{"count":2},"rewards":[{}]})",
         R"("extra":{"item":1,"count":2},"note":"old","rewards":[{"item":1,"count":0}])"},
        // Repeated members: the last value, at the first one's place.
        {R"({"id":1,"id":2})", R"("id":2)"},
        {R"({"reward":{"item":8},"reward":{"count":2}})", R"("reward":{"item":1,"count":2})"},
        {R"({"reward":null})", R"("reward":{"item":1,"count":6})"},
        {R"({"byId":{"2":{"item":8},"3":{},"2":{"count":9}}})",
         R"("byId":{"2":{"item":1,"count":9},"3":{"item":1,"count":0}})"},
        {R"({"anything":{"b":[{"c":1}],"a":"x"}})", R"("anything":{"b":null,"a":null})"},
        {R"({"notData":{"anything":1}})", R"("id":7)"},
        {"\xEF\xBB\xBF{\"id\":4}\n", R"("id":4)"},
    };
    for (const auto& each : cases) {
        // A fresh row for each case, so that no case sees what another one read.
        Row row = Filled();
        std::string error;
        EXPECT_TRUE(ReadJson(each.text, row, &error)) << each.text << ": " << error;
        // Only a part is compared, which is why the text with all the nulls appears twice, once
        // for each stretch of the output.
        EXPECT_THAT(WriteJson(row), testing::HasSubstr(each.expected)) << each.text;
    }
}

// Reading is all or nothing. In the case with reward.count, the item before the fault and the
// members after it would fit, yet none of them may reach the row. The place is a path with list
// positions from zero, as in rewards.1.item, or a line and column if the text is not JSON at all.
TEST(Json, WhatDoesNotFitIsRefusedAsAWholeWithPlaceAndReason) {
    const struct {
        // Owns its text, because some cases are joined at run time and a pointer into such a
        // temporary would dangle.
        std::string text;
        const char* error;
    } cases[] = {
        {R"({"id":1,"name":5})", "name: text expected"},
        {R"({"id":1,"small":256})", "small: number out of range"},
        {R"({"id":1,"small":-1})", "small: number out of range"},
        {R"({"id":2147483648})", "id: number out of range"},
        {R"({"id":-2147483649})", "id: number out of range"},
        {R"({"big":9223372036854775808})", "big: number out of range"},
        {R"({"id":1.5})", "id: whole number expected"},
        {R"({"id":null})", "id: number expected"},
        {R"({"id":"1"})", "id: number expected"},
        {R"({"real":1.5})", "real: number beyond its limits"},
        {R"({"real":1e300})", "real: number out of range"},
        {R"({"flag":1})", "flag: true or false expected"},
        {R"({"reward":{"item":5,"count":"x"},"id":4,"byId":{},"extra":null,"pair":[9]})",
         "reward.count: number"},
        {R"({"id":1,"reward":[]})", "reward: object expected"},
        {R"({"id":1,"rewards":[{},{"item":"x"}]})", "rewards.1.item: number expected"},
        {R"({"id":1,"rewards":{}})", "rewards: list expected"},
        {R"({"byId":{"5":{},"x":{}}})", "byId.x: not a key of this map"},
        {R"({"byId":{"2147483648":{}}})", "byId.2147483648: not a key of this map"},
        {R"({"pair":[1,2,3]})", "pair: too many values"},
        {"null", "object expected"},
        {"[]", "object expected"},
        {"", "line 1, column 1: "},
        {"{\"id\":1,\n \"name\":\"x\" \"y\"}", "line 2, column 13: "},
        {R"({"id":1} x)", "line 1, column 10: "},
        {R"({"name":"\ud800"})", "line 1, column "},
        {"{\"name\":\"\xFF\"}", "line 1, column "},
        {R"({"id":1,"unknown":)" + std::string(100000, '['), "line 1, column "},
        {R"({"id":1,"unknown":)" + std::string(5000, '[') + std::string(5000, ']') + "}", ""},
    };
    for (const auto& each : cases) {
        Row row = Filled();
        // Taken before the read, to show afterwards that the refused text left no trace.
        const std::string before = WriteJson(row);
        std::string error;
        // The message is cut to 80 characters, since one case is 100000 brackets long.
        EXPECT_FALSE(ReadJson(each.text, row, &error)) << each.text.substr(0, 80);
        // An empty expectation matches whatever error is given: 5000 closed brackets are well
        // formed but nested too deep, and only the refusal counts.
        EXPECT_THAT(error, testing::StartsWith(each.error));
        EXPECT_EQ(WriteJson(row), before) << each.text.substr(0, 80);
    }
}

TEST(Json, OneDocumentIsReadPieceByPiece) {
    // Padding of a fixed buffer: zeros at the end.
    const std::string text =
        R"({"cmd":4,"errno":"x","info":{"item":9},"list":[1,2.5,true]})" + std::string(64, '\0');
    JsonDocument document(text);
    ASSERT_TRUE(document);
    Reward reward;
    // The member is called info, so names are matched without regard to case here too.
    EXPECT_TRUE(document.Read(reward, "Info"));
    EXPECT_EQ(reward.item, 9);
    EXPECT_FALSE(document.Read(reward, "absent"));
    JsonValue root = document.Root();
    EXPECT_EQ(root["cmd"].Int(), 4);
    EXPECT_EQ(root["errno"].Text(), "x");
    // A value of another type gives nothing instead of a converted or default number.
    EXPECT_EQ(root["errno"].Int(), std::nullopt);
    EXPECT_EQ(root["list"].Size(), 3u);
    EXPECT_EQ(root["list"][1].Number(), 2.5);
    EXPECT_EQ(root["list"][2].Bool(), true);
    // The list ends at index 2. Looking beyond it gives an empty value that can itself be indexed,
    // so a chain of lookups needs just one check at its end.
    EXPECT_FALSE(root["list"][3]["x"]);
    // A broken document still has a root to ask for, an empty one.
    EXPECT_FALSE(JsonDocument("{").Root());
}

TEST(Json, WhatIsWrittenCanAlwaysBeRead) {
    // The first and last entries are not valid UTF-8; the last encodes half of a surrogate pair.
    // The length 3 is needed because the string would otherwise end at the zero.
    std::vector<std::string> texts = {"\xFF\xFE", std::string("a\0b", 3), "한글\n\t\\", "\xED\xA0\x80"};
    std::vector<std::string> read;
    ASSERT_TRUE(ReadJson(WriteJson(texts), read));
    // Just the two valid texts must return unchanged; for the others it is enough that the output
    // could be read.
    EXPECT_EQ(read[1], texts[1]);
    EXPECT_EQ(read[2], texts[2]);
    // Includes the lowest float and the smallest one above zero, which show whether enough digits
    // are written.
    std::vector<float> numbers = {0.1f, 1e30f, -3.4028235e38f, 1e-45f, NAN, INFINITY};
    std::vector<float> back;
    ASSERT_TRUE(ReadJson(WriteJson(numbers), back));
    // JSON has no notation for NaN or infinity, and both come back as 0. NaN would also never
    // compare equal to itself.
    numbers[4] = numbers[5] = 0;
    EXPECT_EQ(back, numbers);
}
