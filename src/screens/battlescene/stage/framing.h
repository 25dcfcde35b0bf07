#pragma once

#include <vector>

#include "engine/maths.h"
#include "engine/stage/camera/eye.h"
#include "screens/battlescene/hud/upper_panels.h"

// Somebody on a board, as far as the picture of the battle has to make room.
struct CastMember {
    enum class Kind { Pet, Summoner, Boss };
    Vec3 place;
    Kind kind = Kind::Pet;
    bool isAwaited = false;  // nobody stands there yet, but somebody may, before the picture changes
    bool isGuest = false;    // only has to be in the picture, whoever stands before it
};

// How near a view can come to those who fight, and how large they are drawn there, so that nobody leaves the
// picture, lies below a panel or has a strip on the face. A full board is seen as the view shows it by
// itself.
struct Framing {
    Vec3 nearer{0};               // from the view's own place: to the right, up and forward, as it looks
    float growth = 1;             // of figures and their feet; see GrowthOf
    float leader = 1;             // the same of summoners, who mostly have nobody beside them
    float size = 1;               // layout pixels for one unit of a figure in their middle
    float hills = 1;              // how much larger the cloth behind them is; below 1 it hangs higher instead
    bool hasShortStrips = false;  // nobody aims, or there is little room from one place to the next
    bool hasBoss = false;
    bool isWide = false;  // somebody stands where the curtain hangs

    struct View {
        Eye eye;
        float width;        // of the screen, in layout pixels
        float horizon = 0;  // where the ground begins on the cloth behind the battle
        UpperPanels above;
        bool isArena = false;
        bool isByHand = false;     // beside the commands stands how soon the player's turn comes
        bool isPanelOpen = false;  // below, where the commands were
        float meter = 0;           // how far the damage meter reaches down while it is open
    };
    // On the way to another one.
    Framing Towards(const Framing& other, float share) const;
    static Framing Of(const std::vector<CastMember>& all, const View& view);

    float GrowthOf(CastMember::Kind kind) const;
};

// The strip below a pet's foot, in layout pixels.
namespace PetStrip {

constexpr float USUAL_FOOT = 98;  // as wide as a whole board shows it from the side
constexpr float SHORT = 0.75f;    // the share of it that is left of a short one
// So much higher than its place hangs, for its studs to lie on the rim of a foot that is seen so wide.
float OnTheRim(float footWidth);

}  // namespace PetStrip
