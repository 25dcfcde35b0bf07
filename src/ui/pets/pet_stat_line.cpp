#include "ui/pets/pet_stat_line.h"

#include "data/texts/data_string_converter.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(PetStatLine)

void PetStatLine::Show(const Texts& texts) {
    const std::pair<const Ref<Label>&, const std::string&> lines[] = {{_Total, texts.total},
                                                                      {_Parts, texts.parts},
                                                                      {_Whole, texts.whole},
                                                                      {_Rank, texts.rank},
                                                                      {_Growth, texts.growth}};
    if (_Icon) _Icon->SetSpriteName(std::string(EnumName(stat)));
    _Name->SetText(DataStringConverter::GetPetStatString(EnumName(stat)));
    for (const auto& [label, text] : lines)
        if (label) label->SetText(text);
}

std::string InColourOf(std::string_view rank, const std::string& text) {
    return DataStringConverter::GetGrowRankColor(rank) + text + "[-]";
}
