#pragma once

#include <string>
#include <vector>

#include "battle/ground/battle_color.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Follow;
class Label;
class Widget;

// A text that pops up over a head, rises and fades: a number, perhaps with a word above it.
class BattleHudSub : public Component {
public:
    void Start(const std::string& text, BattleColor color, float delay);
    // Its next moment; false once it has gone.
    bool Advance(float seconds);
    bool IsUsed() const { return isUsed_; }
    bool IsSeen() const { return isUsed_ && age_ >= 0; }
    const std::string& Text() const { return text_; }
    BattleColor Kind() const { return kind_; }
    float UntilItHasGone() const;
    void Vanish();
    // Makes room for one that lies below and ends at `top`; answers where this one ends itself.
    float StayAbove(float top);

private:
    void Place();

    Ref<Label> _Option, _Text;
    Ref<Widget> _Widget;
    std::string text_;
    BattleColor kind_{};
    float age_ = 0;  // below 0: it waits
    float lift_ = 0;
    float height_ = 0;
    bool isUsed_ = false;

    FIELDS(BattleHudSub, _Option, _Text, _Widget)
};

// All texts over one head. They never cover each other: an older one makes room. Every hit has its number at
// once, but a word that comes again takes its own place, and conditions are told one after the other: a battle
// begins with many, which would pile up over the whole team.
class BattleHud : public Component {
public:
    void Init(Object& head);
    void Add(const std::string& text, BattleColor color, float delay);
    // Its unit has gone; the last words are still read.
    void Leave() { isLeaving_ = true; }

    void Frame() override;

private:
    Ref<BattleHudSub> _Hud;  // the first of the pool
    Ref<Follow> _Follow;
    std::vector<Ref<BattleHudSub>> _HudList;
    std::vector<BattleHudSub*> seen_;  // the youngest last
    bool isLeaving_ = false;

    FIELDS(BattleHud, _Hud, _Follow)
};
