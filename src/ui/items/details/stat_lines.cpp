#include "ui/items/details/stat_lines.h"

#include <algorithm>

#include "core/texts/text.h"
#include "data/model/items/equip_item_data.h"
#include "data/texts/data_string_converter.h"
#include "engine/text/format.h"

namespace {

using Data::EquipItemData;
using Data::ITEM_TYPE;
using Kind = StatLine::Kind;

struct Group {
    common_states EquipItemData::* made;
    common_states EquipItemData::* enchanted;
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
constexpr Style STYLES[] = {
    {"[FFF7A1]", 30, 5}, {"[3D89FF]", 25, 0}, {"[70A3F3]", 25, 0}, {"[ACABDD]", 25, 0}};

const Style& StyleOf(Kind kind) {
    return STYLES[static_cast<size_t>(kind)];
}

bool IsSummoners(const EquipItemData& item) {
    return IsSummonerGear(item.GetItemType());
}

std::string NameOf(Data::Abilitys stat, const EquipItemData& item) {
    return IsSummoners(item)               ? DataStringConverter::GetSummonerStatString(EnumName(stat))
           : IsPetGear(item.GetItemType()) ? DataStringConverter::GetPetStatString(EnumName(stat))
                                           : std::string();
}

const char* UnitOf(uint8_t flag) {
    return flag == 1 ? "%" : "";
}

}  // namespace

std::vector<StatLine> StatLinesOf(const EquipItemData& item) {
    std::vector<StatLine> lines;
    float y = -5;
    for (const Group& group : GROUPS) {
        const Style& style = StyleOf(group.kind);
        (item.*group.enchanted).ForEach([&](Data::Abilitys stat, float value, uint8_t flag) {
            if (lines.size() == ITEM_OPTION_COUNT_MAX) return;
            StatLine line{stat, flag, group.kind, y + style.lower, {}, {}};
            y -= style.height;
            if (std::string name = NameOf(stat, item); !name.empty()) {
                // What the piece has by itself, and what was added to it.
                if (std::ranges::count(lines, stat, &StatLine::key) > 0)
                    name = Format(DisplayText("추가 {0}"), name);
                const char* unit = UnitOf(flag);
                const int shown = ExchangeCompare::Points(value);
                const int made = ExchangeCompare::Points((item.*group.made).GetData(stat));
                line.name = style.colour + name + "[-]";
                line.value = style.colour + std::to_string(shown) + unit + "[-]";
                if (IsSummoners(item))
                    line.bonus = "[256837](+" + std::to_string(shown - made) + unit + ")[-]";
            }
            lines.push_back(std::move(line));
        });
    }
    return lines;
}

void Compare(std::vector<StatLine>& lines, const EquipItemData& item, const EquipItemData* other) {
    for (const ExchangeCompare::Ability& each : ExchangeCompare::Difference(item, other)) {
        // A stat that has two lines is compared beside the first.
        const auto own = std::ranges::find_if(
            lines, [&](const StatLine& line) { return line.key == each.key && line.flag == each.flag; });
        if (own != lines.end()) {
            own->difference = each;
        } else if (const std::string name = NameOf(each.key, item); each.value < 0 && !name.empty()) {
            const Style& style = StyleOf(Kind::MISSING);
            StatLine line{each.key, each.flag, Kind::MISSING, -5, style.colour + name + "[-]", {}};
            if (!lines.empty()) {
                const Style& last = StyleOf(lines.back().kind);
                line.y = lines.back().y - last.lower - last.height;
            }
            line.value = std::string(style.colour) + "0" + UnitOf(each.flag) + "[-]";
            line.difference = each;
            lines.push_back(std::move(line));
        }
    }
}
