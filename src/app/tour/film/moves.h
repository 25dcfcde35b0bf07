#pragma once

#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/maths.h"

class Card;
class Object;

// How something is seen on the screen: in layout pixels from its upper left corner, and in degrees clockwise.
struct Sight {
    Vec2 place{0};  // the middle of a window, the point on which a figure stands
    Vec2 size{0};   // a mirrored figure has a negative width
    float tilt = 0;
    float alpha = 1;
    bool operator==(const Sight&) const = default;
};

// From the units of the 2D screen.
Vec2 InPixels(Vec2 place);
// As its camera shows it; none when it is behind it, or cannot be seen.
std::optional<Sight> SightOf(const Card& card);

// Tells from frame to frame what moves on the screen. What is carried along by something that moves is left
// out, and so are the smaller cards of a figure.
class Moves {
public:
    struct Move {
        enum Kind { Comes, Moves, Goes } kind;
        std::string object;
        Sight sight;
    };
    std::vector<Move> SinceLastFrame();

private:
    struct Known {
        std::string name;
        Sight own;  // beside what is above it
        Sight seen;
        const Object* above;
    };
    using All = std::unordered_map<const Object*, Known>;
    void Look(const Object& object, const std::string& path, bool isOnScreen, All& all) const;

    All before_;
    bool hasLooked_ = false;
};
