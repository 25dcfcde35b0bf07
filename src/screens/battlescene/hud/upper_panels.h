#pragma once

class Object;

// How far the panels along the upper edge of a battle reach into its picture: whoever fights, what rises over
// a head and who speaks meanwhile stay below. In layout pixels, with a little air around. They are measured
// when the panels are laid out, from the edges of the screen that they hang at, so it holds for every shape;
// where a narrow one shows them smaller, there is more air.
struct UpperPanels {
    struct Panel {
        float side = 0;   // from the edge that it hangs at, or to the right of the middle
        float lower = 0;  // from the upper edge
        static Panel Measure(const Object& panel);
    };
    Panel summoner, rival, boss, book;  // those that are not there reach nowhere

    // Where they end between two points of a screen of that width.
    float EndOver(float left, float right, float width, bool hasBoss = false) const;
};
