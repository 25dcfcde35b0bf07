#pragma once

#include <string>
#include <vector>

#include "battle/ground/battle_color.h"
#include "core/kinds.h"
#include "engine/draw/shapes.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Follow;
class Label;
class Widget;

// What rises over a head: a number, perhaps with a word above it, or a name.
class BattleHudSub : public Component {
public:
    static constexpr float FADES = 0.15f;  // seconds

    void Start(const std::string& text, BattleColor color, float size);
    void Advance(float seconds);
    void Repeat();                    // as if it had just come, in its place
    void Fade(float within = FADES);  // gone in so many seconds, at the latest
    void Vanish();
    bool IsSeen() const { return isSeen_; }
    bool IsName() const { return isName_; }
    bool IsGold() const { return color_ == BattleColor::CRITICAL; }
    bool IsMiss() const { return color_ == BattleColor::MISS; }
    bool IsGain() const { return color_ == BattleColor::HEAL; }
    // On the screen, once it stands still.
    Rect Place() const;
    // So much further from its head, in that measure; at once, or so that one can go on reading it.
    void StandAside(Vec2 way);
    void GoUp(float way);
    // Over its head again as soon as there is room, however high whoever says it runs.
    void StayBelow(float highest);

private:
    float Stays() const;
    void Pose();

    Ref<Label> _Option, _Text, _Name;
    Ref<Widget> _Widget;
    Color good, bad;  // of names
    float age_ = 0, size_ = 1;
    Vec2 aside_{0};
    float up_ = 0;  // so much further soon
    bool isSeen_ = false, isName_ = false;
    BattleColor color_{};

    FIELDS(BattleHudSub, _Option, _Text, _Name, _Widget, good, bad)
};

// The texts over one head. What a blow has done is told at once and takes the place of a name; names of
// skills and conditions wait for it. Each number has a place of its own, beside or above what is written
// there and over its neighbours; a golden one makes room and goes up where it can. Who is missed several
// times has one word for it. All stay below the panels along the upper edge. Two names stand over a side at
// once, never on a number, and one that comes over several heads is written over the first. What is not said
// soon is not said any more: the log has it all.
class BattleHud : public Component {
public:
    void Init(Object& head, Object& foot, Data::ControlType side);
    void Add(const std::string& text, BattleColor color, float delay);
    // Its unit has gone. What is written is still read, and what it was struck for; names that wait are not.
    void Leave();
    bool IsLeaving() const { return isLeaving_; }
    // What is read fades, and nothing more is said.
    void FallSilent(float within = BattleHudSub::FADES);

    // Something is written over this part of the screen.
    static bool IsWritten(const Rect& place);

    void Created() override;
    void Shown() override;
    void Hidden() override;
    void Frame() override;

private:
    struct Waiting {
        std::string text;
        BattleColor color;
        double due;
        bool isName;
    };
    // The first text that is seen and fits, over any head.
    template <class Fits>
    static const BattleHudSub* FindSeen(const Fits& fits);
    static bool IsOnAnother(const BattleHudSub& text);
    void Say(std::vector<Waiting>::iterator next);
    BattleHudSub& FreeText();
    static float SizeOfNumbers();
    static void KeepBelowPanels(BattleHudSub& text);
    void FindPlace(BattleHudSub& number) const;
    bool IsNaming() const { return _Hud->IsSeen() && _Hud->IsName(); }
    bool MayName() const;

    Ref<BattleHudSub> _Hud;
    std::vector<Ref<BattleHudSub>> texts_;  // that one, and more once they are needed
    Ref<Follow> _Follow;
    std::vector<Waiting> waiting_;
    Data::ControlType side_{};
    bool isLeaving_ = false;

    FIELDS(BattleHud, _Hud, _Follow)
};
