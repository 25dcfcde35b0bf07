#pragma once

#include <memory>

#include "data/model/summoner_data.h"
#include "net/commands/user.h"

// Points that the player has put on stats but not confirmed yet, and what they would make of the summoner.
class StatPointPreview {
public:
    void Begin(const SummonerData& summoner);
    // News of the summoner: the points stay where they are, unless some were spent or won elsewhere.
    void Renew(const SummonerData& summoner);
    // One more point. Nothing happens when none is left, or the stat is none that takes points.
    void Add(Data::Abilitys stat);

    const SummonerData& Summoner() const { return *summoner_; }
    const UserSetStat& Points() const { return points_; }
    bool IsEmpty() const;

private:
    std::shared_ptr<SummonerData> summoner_ = std::make_shared<SummonerData>();
    UserSetStat points_;
};
