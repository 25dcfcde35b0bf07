#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "screens/world/walk/standing.h"

class ChildLayout;
class Follow;
class Label;
class Sprite;
class UnitModel;

// The plate over a summoner on a map: name, rank in the arena, and whether a battle is fought just now.
class ZoneSummonerInfo : public Component {
public:
    // A Name or an OwnName. Null when the layout is not loaded.
    static ZoneSummonerInfo* Make(Object& panel, const UnitModel& summoner, MapRank rank,
                                  const std::string& nick, const std::string& mark);

    void SetBattle(bool isBattle);

private:
    Ref<Follow> _Follow;
    Ref<Standing> _Standing;
    Ref<Sprite> _Mark, _Plate;
    Ref<ChildLayout> _Row;
    Ref<Label> _NickName;
    Ref<Object> _BattleMark;

    FIELDS(ZoneSummonerInfo, _Follow, _Standing, _Mark, _Plate, _Row, _NickName, _BattleMark)
};
