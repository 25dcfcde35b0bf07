#pragma once

#include <map>
#include <vector>

class CareerPlayer;

// The power that battles should recommend, from careers that get there: the least with which teams, up to a
// fifth stronger, win five times in six.
class Scores {
public:
    // Lets the player's team fight all battles that recommend a power, for trial.
    void Try(CareerPlayer& player);
    // One line for each row of c_stagetable.
    void Print() const;

private:
    struct Sample {
        int power, fought, won;
    };
    int Of(int battle) const;

    std::map<int, std::vector<Sample>> samples_;  // by battle
};
