#pragma once

#include <string>

#include "engine/draw/shapes.h"
#include "engine/record/fields.h"
#include "engine/scene/object.h"

class ChildLayout;
class Follow;
class Label;
class Sprite;
class UnitModel;

// A letter, a button or the small map lies over a corner of a figure, or of what stands above a head. Ask
// only when ZoneScene::AreButtonsOnTop.
bool IsBelowWidget(const Rect& place);
bool IsBelowWidget(const UnitModel& figure);

// The plate over a summoner on a map: name, rank in the arena, and whether a battle is fought just now. It
// fades with its figure, and while it would lie below a letter, button, toast or the guide's bubble, over
// somebody behind a tree, at the plate of somebody nearer, or on a portal, the boss, its den or what it
// costs. The player knows his own name: it makes room for other players and their pets, too.
class ZoneSummonerInfo : public Component {
public:
    // Null when the layout is not loaded.
    static ZoneSummonerInfo* Make(Object& panel, const UnitModel& summoner, const std::string& nick,
                                  const std::string& mark);

    void Init(const UnitModel& summoner, const std::string& nick, const std::string& mark);
    void SetBattle(bool isBattle);
    // The figure below the plate is out of sight.
    void SetAway(bool isAway) { isAway_ = isAway; }

    static constexpr int ORDER = 1100;  // when all plates have followed
    void Shown() override;
    void Hidden() override;
    void AfterFrame() override;

private:
    bool IsCovered() const;
    bool IsBehindTree() const;
    bool IsOwnBeforeOthers() const;

    Ref<const UnitModel> summoner_;
    bool isAway_ = false, isBelow_ = false;  // a letter, button or tree, or before others
    Ref<Follow> _Follow;
    Ref<Sprite> _Mark, _Plate;
    Ref<ChildLayout> _Row;
    Ref<Label> _NickName;
    Ref<Object> _BattleMark;

    FIELDS(ZoneSummonerInfo, _Follow, _Mark, _Plate, _Row, _NickName, _BattleMark)
};
