#pragma once

#include <string>

#include "core/kinds.h"
#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;
class Sprite;

// One stat of a pet or of a species: <Use layout="PetStat" field="_Stats" stat="STR"/>. A layout has those
// labels that it has room for; whoever shows a creature writes them.
class PetStatLine : public Component {
public:
    struct Texts {
        std::string total;   // 184
        std::string parts;   // (160+24)
        std::string whole;   // 184(160+24)
        std::string rank;    // growth in letters, or the range that it may lie in
        std::string growth;  // and in points for each level
    };

    Data::Abilitys Stat() const { return stat; }
    bool IsPercent() const { return isPercent; }
    void Show(const Texts& texts);

    void Created() override;
    void Shown() override { Resized(); }
    // The larger letters of a narrow screen leave no room beside the total: there its parts stand below it.
    void Resized() override;

private:
    // ... or, without parts, moves the total to the ranks.
    void MakeRoomForName();

    Data::Abilitys stat = Data::Abilitys::STR;
    bool isPercent = false;
    Ref<Sprite> _Icon;
    Ref<Label> _Name, _Total, _Parts, _Whole, _Rank, _Growth;
    Vec3 totalAt_{0}, partsAt_{0};  // as laid out
    float nameWidth_ = 0, partsWidth_ = 0, rankWidth_ = 0;

    FIELDS(PetStatLine, stat, isPercent, OPTIONAL(_Icon), _Name, OPTIONAL(_Total), OPTIONAL(_Parts),
           OPTIONAL(_Whole), OPTIONAL(_Rank), OPTIONAL(_Growth))
};

// A text in the colour of a growth rank.
std::string InColourOf(std::string_view rank, const std::string& text);
