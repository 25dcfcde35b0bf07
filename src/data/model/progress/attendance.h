#pragma once

// What a place on a card of gifts says: for a day of attendance, or for time spent in the game.
struct GiftMarks {
    bool isTaken = false;
    bool isHighlighted = false;  // today's, or one that can be taken
    bool operator==(const GiftMarks&) const = default;
};

constexpr GiftMarks MarksOfDay(int day, int today, bool isTakenToday) {
    return {.isTaken = day < today || (day == today && isTakenToday), .isHighlighted = day == today};
}

// Gifts for staying are taken in their order.
constexpr GiftMarks MarksOfStay(int position, int taken, double stayed, int needed) {
    return {.isTaken = position < taken, .isHighlighted = position >= taken && stayed > needed};
}
