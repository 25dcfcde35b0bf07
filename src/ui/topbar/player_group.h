#pragma once

#include <string_view>
#include <vector>

#include "core/global/events.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/interface.h"

class ChildLayout;
class GaugeBar;
class Label;
class Sprite;
class UILabelLocalize;

// What the summoner looks like when hungry: the sprite for so much of the most it can eat.
std::string_view HungerFace(int foodFull, int most);
// "x1.5", or for the kind that takes off equipment for less "20%"; empty while no such event runs.
std::string EventMarkText(const std::vector<EventList>& events, int kind);

// The player's profile in the top bar: level, name, experience, action points, hunger, the title with what it
// brings, and a mark for each event that runs.
class PlayerGroup : public Component, public PlayerGroupSignals {
public:
    void RefreshPlayerGroup();
    void ShowEventMark();

    void Shown() override { ShowEventMark(); }
    void Frame() override;

private:
    void BtnTitle();

    Ref<Label> level, palyerName;
    Ref<GaugeBar> expGage;
    Ref<Label> _FoodPoint, _ActionPoint;
    Ref<Sprite> _FoodIcon;
    Ref<UILabelLocalize> _PlayerTitle, _TitleText;
    Ref<Label> _CharismaLabel, _PetLimitLabel, _ActionPointLabel;
    Ref<Object> _TitlePopup;  // what the title brings
    Ref<ChildLayout> _EventMarkGrid;
    std::vector<Ref<Object>> _EventMarks;  // in the order of EVENT_TYPE, each with its label

    FIELDS(PlayerGroup, OPTIONAL(level), OPTIONAL(palyerName), OPTIONAL(expGage), OPTIONAL(_FoodPoint),
           _ActionPoint, OPTIONAL(_FoodIcon), OPTIONAL(_PlayerTitle), OPTIONAL(_TitleText),
           OPTIONAL(_CharismaLabel), OPTIONAL(_PetLimitLabel), OPTIONAL(_ActionPointLabel),
           OPTIONAL(_TitlePopup), OPTIONAL(_EventMarkGrid), OPTIONAL(_EventMarks))
    ACTIONS(PlayerGroup, BtnTitle)
};
