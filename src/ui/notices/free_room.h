#pragma once

#include <limits>
#include <optional>
#include <utility>
#include <vector>

#include "engine/draw/shapes.h"
#include "engine/scene/object.h"

// Where little is to be seen: finds the place for something that comes over the screen. Names are worth more
// than buttons, buttons more than pictures; what fills much of the screen is ground, and nobody looks at
// what lies below a window or popup. A page that stays in sight beside a sheet counts by half. All in the
// pixels of the overlay that asks, which itself does not count.
class FreeRoom {
public:
    // Who walks about and has a plate above the head counts only where it is asked for: who reads is not to
    // run after the words.
    FreeRoom(const Object& overlay, bool withWalkers);

    // Besides what is seen there.
    void KeepFree(const Rect& part, float worth);
    // The sheet of the popup that lies before the page; empty: there is none.
    Rect TopSheet() const;
    // What is placed lies on this sheet or beside it, rather than across its edge.
    void KeepWhole(const Rect& sheet) { whole_ = sheet; }
    // What would be hidden there, worth by area; a text that is cut counts more. Once it is `most`, the rest
    // does not matter.
    float Hidden(const Rect& part, float most = std::numeric_limits<float>::max()) const;
    // How far up or down from there it hides least: what has its place, but had better leave texts alone. One
    // that stands aside already goes elsewhere only when much is gained by it.
    float WayAside(const Rect& part, std::optional<float> present = {}) const;
    // Where to put `shape`, so that it hides least and lies near to `thing`, which may be a point.
    Vec2 PlaceFor(const Rect& shape, const Rect& thing) const;
    // What is bad about a place for it, in the same measure as what it hides.
    float Cost(const Rect& shape, const Rect& thing, Vec2 place,
               float most = std::numeric_limits<float>::max()) const;

private:
    using Level = std::pair<int, int>;  // of a panel: its depth, and its place among equal ones
    struct Seen {
        Rect place;
        float worth;
        Level level{};
        float light = 1;
    };
    struct Sheet {
        Rect place;
        Level level;
    };
    void Gather(const Object& object, const Object& overlay);
    void Darken(const Sheet& sheet);

    bool withWalkers_;
    Rect screen_;  // without the edges that are kept free
    std::vector<Seen> seen_;
    Level stage_{std::numeric_limits<int>::min(), 0};  // the highest that hides what lies below
    std::vector<Sheet> sheets_;                        // before a page that stays in sight
    Rect whole_;
};

// Keeps a notice off texts, up or down from its place: also off those that come into sight while it is read,
// such as a list that the server had yet to send.
class StepAside {
public:
    // `part` is what it covers in its place, in the pixels of its panel.
    void Begin(Object& notice, const Vec3& place, const Rect& part);
    // In each frame. It looks only while something comes into sight or leaves it.
    void LookAgain(const Rect& part);

private:
    Ref<Object> notice_;
    Vec3 place_{0};
    float way_ = 0;
    double lookedAt_ = 0;
    long changes_ = 0;  // in the toolkit, until now
    double movesUntil_ = 0;
};
