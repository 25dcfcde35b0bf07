#pragma once

#include <string>
#include <vector>

#include "battle/look/summoner/summoner_look.h"
#include "core/assets/asset_data.h"
#include "engine/service/rooms.h"

// What players on a map show each other of themselves.
struct ShownLook {
    std::string name;
    int gender = 0;
    SummonerLook clothes;
    int petModel = 0;  // 0: walks alone
    std::string rankIcon;
    bool isBattle = false;
    Vec3 position{0};  // where the last battle began or ended

    // Somebody else's. Whatever does not exist here counts as absent.
    static ShownLook Of(const RoomPlayer& player);
    // What the player on this device shows, by the names that all clients know.
    static RoomProperties OfPlayer();

    // The models that it takes.
    std::vector<AssetData> Models() const;
};
