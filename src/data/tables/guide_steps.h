#pragma once

// Where the guided tour of the town stands when a chapter is over, and the next one waits for its time. The
// steps in between are the rows of `tutorialdesc`.
namespace GuideStep {

inline constexpr int BOARD = 0;             // at the guild; with the kitchen, for who has a dish to cook
inline constexpr int KITCHEN = 1005;        // the board is over
inline constexpr int FIRST_PATH = 2016;     // the kitchen is over, or never began
inline constexpr int ON_A_PATH = 3010;      // until a stage is won
inline constexpr int POINTS = 3014;         // can be spent
inline constexpr int BEFORE_SKILLS = 7002;  // points are spent; until a skill can be paid
inline constexpr int SKILLS = 7007;         // the guild's can be learnt
inline constexpr int LAST = 8007;           // nothing follows

}  // namespace GuideStep
