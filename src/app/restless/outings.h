#pragma once

#include <functional>
#include <vector>

#include "app/tour/player.h"

// Ways to where a wandering finger seldom gets, all from the lobby. Whoever has gone one goes on from
// wherever it ended.
namespace Outings {

// Comes along and stands still at what there is to see.
struct Look {
    Player& player;
    std::function<void()> look;
    template <class... Rest>
    void operator()(const char* object, const Rest&...) const {
        player.See(object);
        player.Pass(0.6);  // what slides in covers other things until it has come to rest
        look();
    }
};

struct Outing {
    const char* name;
    std::vector<const char*> places;                           // to be touched
    void (*then)(Player& player, const Look& look) = nullptr;  // what is not that simple

    // Throws where the player's state, or the weather, bars the way.
    void Go(Player& player, const Look& look) const;
};

const std::vector<Outing>& All();

}  // namespace Outings
