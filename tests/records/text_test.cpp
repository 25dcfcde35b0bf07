/*
 * Covers the helpers for text, numbers, dates and random draws. What they have in common is that
 * odd input has a defined result: malformed patterns stay as written, numbers and dates stop at
 * their limits, and broken UTF-8 is repaired. The tests are independent, except that one sets an
 * environment variable for the whole process.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <limits>

#include "engine/number.h"
#include "engine/random.h"
#include "engine/text/format.h"
#include "engine/text/pattern.h"
#include "engine/text/utf8.h"
#include "engine/time/date_time.h"

TEST(Format, FillsPatternsFromData) {
    // Halves are rounded away from zero, so 2.5 gives 3 and -2.5 gives -3, and they are judged by
    // the decimal number as written: 1.005 gives 1.01 although the nearest double lies slightly
    // below it. A result that rounds to zero loses its sign, as -0.4 does. Percent multiplies
    // first, so 0.005 is 0.5 and then 1%.
    const struct {
        std::string text;
        const char* expected;
    } cases[] = {
        {Format("{1}의 {0}: {1}", 3, "여우"), "여우의 3: 여우"},
        {Format("{0:n0} {0:N1}", 1234567), "1,234,567 1,234,567.0"},
        {Format("{0:n0} {1:n0} {2:n0}", 999, -1000, std::numeric_limits<int64_t>::min()),
         "999 -1,000 -9,223,372,036,854,775,808"},
        {Format("{0}", std::numeric_limits<uint64_t>::max()), "18446744073709551615"},
        {Format("{0:00} : {1:00} : {2:D2} {3:d2}", 5, 123, 7, -7), "05 : 123 : 07 -07"},
        {Format("{0:0.00} {0:F2} {0:f1} {0:0.0} {0:0}", 2.345f), "2.35 2.35 2.3 2.3 2"},
        {Format("{0:n0} {1:n0} {2:0.00} {3:0.0}", 2.5, -2.5, 1.005, 9.95), "3 -3 1.01 10.0"},
        {Format("{0:p0} {1:P0} {2:p1} {3:p0}", 0.5f, 0.005, 12.3456, 0.0), "50% 1% 1,234.6% 0%"},
        {Format("{0:0.00} {1:n0} {2:0.0}", 0.001, -0.4, 0.05f), "0.00 0 0.1"},
        {Format("{0} {1} {2} {3} {4}", 0.1f, 1e6, -0.25, 0.0, 1e-7), "0.1 1000000 -0.25 0 0.0000001"},
        // Malformed, or without an argument: as written.
        {Format("{0} {1} {user} {} {0:x} {0:n0 {0:0.0.0} {0:} {0:d2}", 1.5),
         "1.5 {1} {user} {} {0:x} {0:n0 {0:0.0.0} {0:} {0:d2}"},
        {Format("{99999999999999999999} {-1} }{", 1), "{99999999999999999999} {-1} }{"},
        {Format("{0:n99999999}{0:n-1}{", 1), "{0:n99999999}{0:n-1}{"},
    };
    for (const auto& each : cases) EXPECT_EQ(each.text, each.expected);
}

TEST(Numbers, EveryFractionHasItsWholeNumber) {
    EXPECT_EQ(ToInt(2.9f), 2);
    EXPECT_EQ(ToInt(-2.9f), -2);
    // Stops at the largest int, where a plain cast would be undefined behaviour. Within the range
    // the fraction is cut off towards zero.
    EXPECT_EQ(ToInt(3e9f), std::numeric_limits<int>::max());
    EXPECT_EQ(ToInt(-INFINITY), std::numeric_limits<int>::min());
    EXPECT_EQ(ToInt(NAN), 0);
    EXPECT_EQ(ToInt64(3e9), 3000000000);
    EXPECT_EQ(ToInt64(1e300), std::numeric_limits<int64_t>::max());
    EXPECT_EQ(ToInt64(-1e300), std::numeric_limits<int64_t>::min());
}

TEST(Texts, WhatOthersWriteFitsOnALine) {
    // The limit of 5 counts characters, not bytes: the result has 11 bytes. The line break and the
    // control character are dropped before counting, and the invalid byte becomes one replacement
    // character.
    EXPECT_EQ(ReadableLine("한\n\x07글 \xFF[-]", 5), "한글 \uFFFD[");
    // The invisible joiners inside the emoji must survive, or it would fall apart into three
    // people.
    EXPECT_EQ(ReadableLine("👨‍👩‍👧", 99), "👨‍👩‍👧");
    for (const char* unseen : {"", " \n", "\u200B", "\u3164\u2800", "\u202E"})
        EXPECT_EQ(ReadableLine(unseen, 9), "") << unseen;
    // An overlong form of the zero character, which UTF-8 forbids.
    EXPECT_FALSE(IsUtf8("\xC0\x80"));
    EXPECT_EQ(RepairUtf8("a\xFF한"), "a\uFFFD한");
}

TEST(Texts, CaseAndEncodingDoNotDependOnTheDevice) {
    setenv("LC_ALL", "tr_TR.UTF-8", 1);
    EXPECT_EQ(UpperCase("title é 한"), "TITLE É 한");
    EXPECT_EQ(LowerCase("TITLE"), "title");
    EXPECT_EQ(PercentEncode("a b&한~"), "a%20b%26%ED%95%9C~");
}

TEST(Texts, NamesSortAsTheirLanguageDoes) {
    std::vector<std::string> names = {"Zebra", "하마", "apple", "가지", "Éclair", "나비"};
    // The language decides which script comes first. Within Latin, É sorts as an E, while
    // comparing bytes would put Zebra before apple and Éclair after both.
    std::sort(names.begin(), names.end(), TextOrder("KO"));
    EXPECT_THAT(names, testing::ElementsAre("가지", "나비", "하마", "apple", "Éclair", "Zebra"));
    std::sort(names.begin(), names.end(), TextOrder("EN"));
    EXPECT_THAT(names, testing::ElementsAre("apple", "Éclair", "Zebra", "가지", "나비", "하마"));
}

TEST(Patterns, ReplaceIgnoringCaseAndFailQuietly) {
    Pattern words("바보|Bad|" + Pattern::Literal("a.b(") + "|é");
    ASSERT_TRUE(words);
    // Literal takes away the special meaning of the point, so axb stays while A.B( is replaced.
    // The replacement is inserted as it stands; $1 does not refer to a group.
    EXPECT_EQ(words.Replace("이 바보 BAD axb A.B( É", "$1\\"), "이 $1\\ $1\\ axb $1\\ $1\\");
    EXPECT_TRUE(words.FoundIn("so bad"));
    EXPECT_FALSE(words.FoundIn("good"));
    Pattern broken("a(b");
    EXPECT_FALSE(broken);
    EXPECT_EQ(broken.Replace("a(b", "x"), "a(b");
    // An expression that would search for years.
    Pattern endless("(a+)+b");
    // There is no b, so a backtracking search would try the countless ways to split 60 letters
    // among the nested repeats. The search has to give up and return the text unchanged.
    const std::string text(60, 'a');
    EXPECT_EQ(endless.Replace(text, "x"), text);
}

TEST(DateTimes, ReadAndReckonedWithoutZones) {
    // Accepts dashes or slashes, surrounding blanks and a fraction of a second, which is dropped.
    // A time needs its minutes, the hour ends at 23, and the day must exist: 2023 has no 29
    // February.
    const struct {
        const char* text;
        std::optional<DateTime> expected;
    } cases[] = {
        {"2024-02-29", DateTime(2024, 2, 29)},
        {" 2024/5/6 7:08 ", DateTime(2024, 5, 6, 7, 8)},
        {"2024-05-06T07:08:09.123", DateTime(2024, 5, 6, 7, 8, 9)},
        {"2023-02-29", std::nullopt},
        {"2024-05-06 24:00", std::nullopt},
        {"2024-05-06 7", std::nullopt},
        {"2024-05", std::nullopt},
        {"2024-05-06x", std::nullopt},
        {"tomorrow", std::nullopt},
        {"", std::nullopt},
    };
    for (const auto& each : cases) EXPECT_EQ(DateTime::Parse(each.text), each.expected) << each.text;

    // A zone is just a span added by hand, here nine hours.
    DateTime start = DateTime::FromUnix(0) + TimeSpan(0, 9, 0, 0);
    EXPECT_EQ(start, DateTime(1970, 1, 1, 9));
    DateTime before(1969, 12, 31, 23, 59, 58);
    // Two seconds before 1970 the count is negative and must be rounded down; cutting towards zero
    // would land on 1 January.
    EXPECT_EQ(before.Day(), 31);
    EXPECT_EQ(before.Hour(), 23);
    EXPECT_EQ(before.Date(), DateTime(1969, 12, 31));
    TimeSpan span = before - start;
    // The span is -32402 seconds, and its parts all carry the sign: -9 hours, 0 minutes, -2
    // seconds, not -10 hours plus a remainder.
    EXPECT_EQ(span.Hours(), -9);
    EXPECT_EQ(span.Minutes(), 0);
    EXPECT_EQ(span.Seconds(), -2);
    // 90061 is 86400 + 3600 + 60 + 1, a day and a bit.
    EXPECT_EQ(TimeSpan(90061).Days(), 1);
    EXPECT_DOUBLE_EQ(TimeSpan(90000).TotalHours(), 25);
    // Whatever a server sends stays a date.
    EXPECT_EQ(DateTime::FromUnix(std::numeric_limits<int64_t>::max()).Year(), 9999);
    EXPECT_EQ((start - TimeSpan(std::numeric_limits<int64_t>::max())).Year(), 1);
}

TEST(RandomNumbers, StayInTheirRangeAndReachAllOfIt) {
    Random::Seed(7);
    int first = Random::Range(0, 1000000);
    Random::Seed(7);
    EXPECT_EQ(Random::Range(0, 1000000), first);
    // An empty range gives its lower bound.
    EXPECT_EQ(Random::Range(5, 5), 5);
    std::array<int, 4> counts{};
    // The upper bound is excluded, so the four values -2 to 1 become the indexes 0 to 3; at()
    // throws if a draw falls outside.
    for (int i = 0; i < 40000; ++i) ++counts.at(Random::Range(-2, 2) + 2);
    for (int count : counts) EXPECT_NEAR(count, 10000, 500);
    // The width of this range does not fit in an int, so it must be computed in a wider or
    // unsigned type.
    int wide = Random::Range(std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
    EXPECT_LT(wide, std::numeric_limits<int>::max());
    int inner = 0;
    for (int i = 0; i < 8000; ++i) {
        float distance = glm::length(Random::InSphere());
        // Leaves a little room for rounding in the length.
        EXPECT_LE(distance, 1.0001f);
        // Half the radius holds an eighth of the volume, so 1000 of 8000 points are expected;
        // drawing the radius evenly would give about 4000.
        inner += distance < 0.5f;
    }
    EXPECT_NEAR(inner, 1000, 150);  // an eighth of the sphere
}
