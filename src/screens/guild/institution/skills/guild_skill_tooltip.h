#pragma once

#include "ui/items/details/detail_card.h"

namespace GuildUI {

// What a guild skill does now, and what it will do one level later.
class GuildSkillTooltip : public DetailCard {
public:
    void ShowTooltip(int index, int level);

protected:
    void Answer(const DetailRequest& request) override { ShowTooltip(request.guildSkill, request.level); }

private:
    Ref<Label> _Level;   // of the summoner who may learn it
    Ref<Label> _Before;  // what has to be learnt first
    Ref<Label> _CurLevel, _NextLevel;

    FIELDS_OF(GuildSkillTooltip, DetailCard, _Level, _Before, _CurLevel, _NextLevel)
};

}  // namespace GuildUI
