#pragma once

#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "screens/world/walk/sight.h"

class Follow;
class Sprite;

// What somebody or something on a map is to whoever looks at it.
enum class MapRank {
    Plant,  // one walks through it
    Thing,  // a hedge, a stone, a lamp
    Tree,
    Wall,     // or a flag
    Gate,     // a portal
    Den,      // behind which a boss waits
    Other,    // another player, and the pet beside
    Advice,   // to whoever is too weak for the boss
    Price,    // of that fight
    Name,     // of another player
    OwnName,  // which the player knows
    Young,    // a creature of the first meadow
    Creature,
    Summoner,
    Boss,
    Walker,    // the player
    Controls,  // or a button, or the small map
    Notice,    // or the guide's bubble
    Edge       // of the picture
};
ENUM_NAMES(MapRank, Plant, Thing, Tree, Wall, Gate, Den, Other, Advice, Price, Name, OwnName, Young, Creature,
           Summoner, Boss, Walker, Controls, Notice, Edge)

// Makes way on a map, where several are seen in one place. Who does so for whom, and how, stands in one table
// (standing.cpp). Each has this component, which looks around and shows as much of its object as is left:
//
//     <Card sprite="tree" height="4.6"><add.Standing rank="Tree"/></Card>
class Standing : public Component {
public:
    Standing();
    ~Standing() override;
    // With whoever bears the name.
    void SetRank(MapRank rank, const UnitModel* bearer = nullptr);

    // A creature at this place would be seen: neither these widgets nor anything that stays hides it, and it
    // hides nobody.
    static bool IsClear(const Vec3& place, const std::vector<Rect>& widgets);
    // Behind a window, a question or the guide, which lie above letters and buttons, everything stays as it
    // is.
    static bool AreControlsOnTop();

    static constexpr int ORDER = 1100;  // when all have walked, and plates have followed them
    void Created() override;
    void AfterFrame() override;

private:
    struct Manner;
    static const Manner* MannerOf(MapRank rank);
    struct Map;
    static const Map& Now();
    float LeftOfPiece(const Map& map);
    float Left(const Map& map);
    bool IsInTheWay(const Map& map) const;
    bool HidesSomebody(const Map& map) const;
    bool IsBehindTree(const Map& map) const;
    bool GivesWay(unsigned ranks, const Map& map) const;
    bool Meets(const Standing& other, const Map& map) const;
    bool FindRoomAside();
    void Show(float alpha);

    MapRank rank = MapRank::Wall;
    Ref<Card> card_;               // of scenery
    Ref<const UnitModel> figure_;  // itself, or who bears the name
    Ref<const Follow> follow_;     // of plates
    Ref<const Sprite> plate_;
    const Manner* manner_ = nullptr;  // null: it never gives way
    unsigned ranks_ = 0;              // all that it is
    Seen seen_;                       // in this frame
    size_t number_ = 0;               // among those that it could meet
    Vec3 at_{0};                      // was its plate when it last looked for letters
    float left_ = 1;                  // of it since then
    float alpha_ = 1;
    float away_ = 0;  // for so many seconds more

    FIELDS(Standing, rank)
};
