#pragma once

struct Careers;

// How the curve of difficulty feels: careers of three ways of playing, side by side, and who of a hundred
// players of different patience is still there. Names each boss that leaves what the tables' README aims at.
// Answers whether there is none.
bool PrintCurve(const Careers& careers, int processes);
// The same for the bosses alone, which is quicker: only those who follow the quests play.
bool CheckBosses(const Careers& careers, int processes);
