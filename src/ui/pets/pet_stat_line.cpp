/*
 * Writes the texts of one stat and arranges its labels for wide or narrow screens. Created
 * remembers the places and widths of the layout, and Resized works from these each time, so it can
 * go back and forth between both arrangements. Lines with a parts label are arranged in Resized
 * itself, those without in MakeRoomForName.
 */
#include "ui/pets/pet_stat_line.h"

#include <algorithm>

#include "data/texts/data_string_converter.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(PetStatLine)

namespace {

constexpr float RANK = 46, RANGE = 92;  // as wide as "SS+" and "A+ ~ SS" on a narrow screen

}  // namespace

void PetStatLine::Created() {
    // The layout's values must be read before Resized first moves anything, as they are what a
    // wide screen returns to. A line without a total is never rearranged.
    if (!_Total) return;
    totalAt_ = _Total->Owner().Position();
    if (_Rank) _Rank->TellSizeTo(*this);
    if (!_Parts) return;
    partsAt_ = _Parts->Owner().Position();
    nameWidth_ = _Name->GivenWidth();
    partsWidth_ = _Parts->GivenWidth();
    rankWidth_ = _Rank->GivenWidth();
    _Total->TellSizeTo(*this);
    _Parts->TellSizeTo(*this);
}

void PetStatLine::Resized() {
    if (!_Total) return;
    if (!_Parts) return MakeRoomForName();
    constexpr float END = 94, UP = 11, DOWN = 12, GAP = 4, PARTS = 140;
    // A name or parts label set larger than a note is taken as the sign of a narrow screen.
    const bool isNarrow = _Parts->FontSize() > Label::SizeOf(Label::Type::Note);
    _Parts->SetWidth(isNarrow ? PARTS : partsWidth_);
    _Rank->SetWidth(isNarrow ? RANGE : rankWidth_);
    // A rank text wider than 46 is a range, so the total ends 96 left of the rank's position;
    // otherwise it ends at 94.
    const float end = _Rank->Width() > RANK ? _Rank->Owner().Position().x - RANGE - GAP : END;
    const float parts = _Parts->Text().empty() ? 0 : _Parts->Width();
    _Total->Owner().SetPosition(isNarrow ? Vec3(end, parts > 0 ? UP : 0, 0) : totalAt_);
    _Parts->Owner().SetPosition(isNarrow ? Vec3(end - parts, -DOWN, 0) : partsAt_);
    const float start = _Name->Owner().Position().x;
    // The name gets what the wider of the two stacked labels leaves: with end 94, parts 70, total
    // 30 and a name starting at -100 that is 94 - 70 - 4 + 100 = 120.
    _Name->SetWidth(isNarrow ? end - std::max(parts, _Total->Width()) - GAP - start : nameWidth_);
}

void PetStatLine::MakeRoomForName() {
    if (!_Rank) return;
    constexpr float GAP = 1;
    const bool isNarrow = _Name->FontSize() > Label::SizeOf(Label::Type::Note);
    const float ranks = _Rank->Width() > RANK ? RANGE : RANK;
    // With the rank at 100 and a single grade, the total goes to 100 - 46 - 1 = 53.
    const Vec3 total = isNarrow ? _Rank->Owner().Position() - Vec3(ranks + GAP, 0, 0) : totalAt_;
    _Total->Owner().SetPosition(total);
    _Name->SetWidth(total.x - _Total->Width() - GAP - _Name->Owner().Position().x);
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

// The rank's colour code opens the coloured stretch and "[-]" closes it, so text appended later
// keeps its own colour.
std::string InColourOf(std::string_view rank, const std::string& text) {
    return DataStringConverter::GetGrowRankColor(rank) + text + "[-]";
}
