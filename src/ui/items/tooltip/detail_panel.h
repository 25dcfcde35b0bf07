#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/kinds.h"
#include "data/tables/find_row.h"
#include "engine/draw/shapes.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"
#include "ui/popup/callback_obj.h"

namespace Data {
class ItemDataBase;
}
namespace JsonData {
struct CookLabData;
}

using ItemCallback = PopupCallbackObj<std::shared_ptr<Data::ItemDataBase>>;

// Which layout of its details a cell asks for. The simple ones have no button.
enum class TooltipType {
    NORMAL,
    SIMPLE,
    NORMAL_H,
    SIMPLE_H,
    NORMAL_P,
    SIMPLE_P,
    PET_SKILL,
    PET_SKILL_H,
    PET_SKILL_P,
    GUILD_SKILL,
    EQUIP,
    EQUIP_H,
    EQUIP_P,
    MAX
};
ENUM_NAMES(TooltipType, NORMAL, SIMPLE, NORMAL_H, SIMPLE_H, NORMAL_P, SIMPLE_P, PET_SKILL, PET_SKILL_H,
           PET_SKILL_P, GUILD_SKILL, EQUIP, EQUIP_H, EQUIP_P, MAX)

// What a detail panel shall show: one of the four.
struct DetailRequest {
    TooltipType type = TooltipType::SIMPLE;
    std::shared_ptr<Data::ItemDataBase> item = {};
    ItemCallback ok = {};  // of the panel's button

    int guildSkill = 0, level = 0;

    RowRef<JsonData::CookLabData> recipe = {};
    int slot = 0;  // the place of an ingredient

    std::string words = {};

    // Of the place that the panel fills; 0: there is none, and it is as large as it needs.
    float width = 0, height = 0;
};

// A panel of the tooltip. Screens that know more of a kind of thing bring their own, by taking a place in the
// layout ItemTooltip: its fields say for what, and `types` for which layouts (none: for all).
class DetailPanel : public Component {
public:
    virtual void Fill(const DetailRequest& request) = 0;
    // Around the panel's origin, as large as its ground.
    virtual Rect PopupRect() const = 0;

    bool Serves(TooltipType type) const;
    bool IsShown() const { return Owner().ActiveSelf(); }
    void Hide() { Owner().SetActive(false); }

private:
    std::vector<TooltipType> types;

    FIELDS(DetailPanel, types)
};
