#pragma once

#include "engine/service/rooms.h"

// What goes over the line between players and the server of the rooms, as JSON. `what` says which it is:
//
// to the server   hello (version, me)  join (like, most)  create (name, like, most)  leave  set (me)
//                 event (code, content, cached)  move
// to the players  ready  joined (me.number, players)  failed  entered (me)  left (me.number)  set (me)
//                 event (me.number, code, content)  move
//
// `visit` counts a player's rooms: answers carry that of the question.
struct RoomFrame {
    std::string what;
    int visit = 0;
    std::string version = {}, name = {};
    RoomProperties like = {};
    int most = 0;
    RoomPlayer me = {};
    std::vector<RoomPlayer> players = {};
    int code = 0;
    std::vector<int> content = {};
    bool cached = false;
    FIELDS(RoomFrame, what, visit, version, name, like, most, me, players, code, content, cached)
};

// The one that comes often.
struct RoomMove {
    std::string what = "move";
    int view = 0;
    float x = 0, y = 0, z = 0;
    float angle = 0;  // degrees around the upright axis
    bool rest = false;
    FIELDS(RoomMove, what, view, x, y, z, angle, rest)
};

// The views of a player have numbers from his own thousand.
constexpr int VIEWS_EACH = 1000;
constexpr int OwnerOfView(int view) {
    return view / VIEWS_EACH;
}
