#include "ui/pets/pet_stat_line.h"

#include <algorithm>

#include "data/texts/data_string_converter.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(PetStatLine)

void PetStatLine::Created() {
    if (!_Total || !_Parts) return;
    totalAt_ = _Total->Owner().Position();
    partsAt_ = _Parts->Owner().Position();
    nameWidth_ = _Name->Room();
    partsWidth_ = _Parts->Room();
    _Total->TellSizeTo(*this);
    _Parts->TellSizeTo(*this);
}

void PetStatLine::Resized() {
    if (!_Total || !_Parts) return;
    constexpr float END = 94, UP = 11, DOWN = 12, GAP = 4, PARTS = 140;
    const bool isNarrow = _Parts->FontSize() > Label::SizeOf(Label::Type::Note);
    _Parts->SetWidth(isNarrow ? PARTS : partsWidth_);
    const float parts = _Parts->Text().empty() ? 0 : _Parts->Width();
    _Total->Owner().SetPosition(isNarrow ? Vec3(END, parts > 0 ? UP : 0, 0) : totalAt_);
    _Parts->Owner().SetPosition(isNarrow ? Vec3(END - parts, -DOWN, 0) : partsAt_);
    const float start = _Name->Owner().Position().x;
    _Name->SetWidth(isNarrow ? END - std::max(parts, _Total->Width()) - GAP - start : nameWidth_);
}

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
