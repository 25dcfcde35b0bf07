#pragma once

#include <cstdint>
#include <vector>

#include "screens/battlescene/stage/framing.h"

class TargetBase;

// Who stands on both boards of the battle, and when the picture has to follow them. All who come at once
// count at once; whoever falls is seen to fall first.
class Cast {
public:
    // Asked in every frame: whether it is time to look at them anew.
    bool HasChanged();
    // Not only has somebody gone.
    bool HasCome() const { return Taken() & ~noted_; }
    // From now on that is for those who are there now.
    void Note();
    // Between two waves there is nobody to look at on one side: then it is who stood there before.
    const std::vector<CastMember>& Members() const { return members_; }
    // Those who fight, and somebody on each place that the player could choose for a pet.
    static std::vector<CastMember> WithWhoeverMayCome();
    static bool MaySomebodyCome();
    static CastMember::Kind KindOf(const TargetBase& unit);

private:
    static uint64_t Taken();  // a bit for each place, and one more if it is a boss who has it
    uint64_t noted_ = 0, seen_ = 0;
    double due_ = 0;
    std::vector<CastMember> members_;
};
