#pragma once

#include <fstream>
#include <map>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "app/tour/player.h"

// Presses whatever can be pressed, at random but always the same way for the same seed: touches, double taps,
// long presses, drags, two fingers, Back, text, and the phone put away. It prefers what it knows least, and
// the ways that lead there. Only one thing it never does: say yes to leaving the game.
class RestlessFingers {
public:
    // `trail` gets a line for each gesture, before it is made.
    RestlessFingers(Player& player, uint64_t seed, std::ofstream& trail);

    // One gesture, and a while until the next.
    void Act();
    // Takes note of what there is, without a touch.
    void LookAround();
    // The screen shows the same for so many gestures, as far as it speaks or can be touched.
    int Unanswered() const { return unanswered_; }
    // For so many played seconds nothing could be touched.
    double Blocked() const { return blocked_; }
    // After a restart nothing leads from the last touch to what is seen.
    void LookAfresh();

    int Gestures() const { return gestures_; }
    const std::map<std::string, int>& Visits() const { return visits_; }
    // Windows that were there but never opened, and the classes of those that were not even there.
    std::set<std::string> Unseen() const;

private:
    // Something that answers a touch.
    struct Spot {
        Vec2 place;
        std::string name;
    };
    struct Memory {
        int touches = 0;
        double beyond = 0;  // how much there was to find behind it, the last time
    };

    void LookAtWindows();
    double Worth(const std::string& name) const;
    const Spot& Choose();
    Vec2 Somewhere();
    bool Chance(int percent) { return Roll(1, 100) <= percent; }
    int Roll(int least, int most);

    void Tap(Vec2 place, int finger = 0);
    void Drag(Vec2 from, Vec2 to);
    void TapWithTwoFingers(Vec2 first, Vec2 second);
    void Write();
    void PutAway();
    void Note(const std::string& gesture);
    void Pass(int frames);

    Player& player_;
    uint64_t seed_;
    std::mt19937_64 source_;  // begins anew with each gesture
    std::ofstream& trail_;
    std::vector<Spot> spots_;
    std::map<std::string, Memory> memories_;  // by the spot's name
    std::map<std::string, int> touches_;      // by window
    std::map<std::string, int> visits_;
    std::set<std::string> open_;          // windows on the screen
    std::set<std::string> present_;       // also hidden ones, at any time
    std::set<std::string_view> classes_;  // of those
    std::string last_;                    // the spot that was touched last
    size_t picture_ = 0;                  // sums up what the screen shows
    int gestures_ = 0;
    int unanswered_ = 0;
    double blocked_ = 0;
};
