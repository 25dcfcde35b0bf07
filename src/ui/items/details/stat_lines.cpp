#include "ui/items/details/stat_lines.h"

#include "core/global/global_data.h"
#include "data/model/items/equip_item_data.h"
#include "data/texts/data_string_converter.h"
#include "engine/number.h"

namespace {

using Data::EquipItemData;
using Data::ITEM_TYPE;
using Kind = StatLine::Kind;

struct Group {
    common_states EquipItemData::*made;
    common_states EquipItemData::*enchanted;
    Kind kind;
};
constexpr Group GROUPS[] = {
    {&EquipItemData::main, &EquipItemData::realMain, Kind::MAIN},
    {&EquipItemData::option, &EquipItemData::realOption, Kind::MAIN_ABILITY},
    {&EquipItemData::sub1, &EquipItemData::realSub1, Kind::SUB},
    {&EquipItemData::sub2, &EquipItemData::realSub2, Kind::SUB},
    {&EquipItemData::sub3, &EquipItemData::realSub3, Kind::SUB},
    {&EquipItemData::sub4, &EquipItemData::realSub4, Kind::SUB},
};

struct Style {
    const char* colour;
    float height, lower;
};
constexpr Style STYLES[] = {{"[FFF7A1]", 30, 5}, {"[3D89FF]", 25, 0}, {"[70A3F3]", 25, 0}};

// Whole points of a value in thousandths.
int Points(float value) {
    return ToInt(value / Data::GlobalData::STATUS_RATE);
}

}  // namespace

std::vector<StatLine> StatLinesOf(const EquipItemData& item) {
    const ITEM_TYPE type = item.GetItemType();
    const bool isSummoners = ITEM_TYPE::SWORD <= type && type <= ITEM_TYPE::RING;
    const bool isPets = ITEM_TYPE::TALISMAN <= type && type <= ITEM_TYPE::STONE_PAE;
    auto nameOf = [&](Data::Abilitys stat) {
        return isSummoners ? DataStringConverter::GetSummonerStatString(EnumName(stat))
               : isPets    ? DataStringConverter::GetPetStatString(EnumName(stat))
                           : std::string();
    };

    std::vector<StatLine> lines;
    float y = -5;
    for (const Group& group : GROUPS) {
        const Style& style = STYLES[static_cast<size_t>(group.kind)];
        (item.*group.enchanted).ForEach([&](Data::Abilitys stat, float value, uint8_t flag) {
            if (lines.size() == ITEM_OPTION_COUNT_MAX) return;
            StatLine line{stat, flag, group.kind, y + style.lower, {}, {}};
            y -= style.height;
            if (const std::string name = nameOf(stat); !name.empty()) {
                const char* unit = flag == 1 ? "%" : "";
                const int shown = Points(value), made = Points((item.*group.made).GetData(stat));
                line.name = style.colour + name + "[-]";
                line.value = style.colour + std::to_string(shown) + unit + "[-]";
                if (isSummoners) line.value += "[256837](+" + std::to_string(shown - made) + unit + ")[-]";
            }
            lines.push_back(std::move(line));
        });
    }
    return lines;
}
