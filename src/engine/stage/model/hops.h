#pragma once

// Counts the hops of somebody who is on its way. A whole number stands on the ground; where the end of the
// way is known, whole ones fit into it.
class Hops {
public:
    static constexpr float SECONDS = 0.3f;  // that one takes, more or less

    void Begin(double now);
    void EndAt(double time) { end_ = time; }
    float Count(double now);

private:
    float count_ = 0;
    double counted_ = 0;  // when
    double end_ = 0;      // 0: nobody knows
};
