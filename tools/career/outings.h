#pragma once

#include <map>
#include <string>

class CareerPlayer;

// How careers would fare beside the story: at bosses of the fields, in labyrinths, in the arena and on the
// stages of a day or an event. All are fought for trial each time that a stage of the story is cleared.
class Outings {
public:
    void Try(CareerPlayer& player, int stage);
    // The battles won out of ten, place by place and stage by stage, and whether teams in the arena are seen
    // to fight together.
    void Print() const;

private:
    struct Record {
        int fought = 0, won = 0;
    };
    std::map<std::string, std::map<int, Record>> places_;  // by stage
    int matches_ = 0, whole_ = 0, rivalsWhole_ = 0;        // in how many each side has called all
    float longest_ = 0;                                    // seconds
};
