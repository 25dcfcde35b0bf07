#pragma once

#include <array>
#include <memory>

#include "ui/pieces/window/popup.h"

class ButtonCounter;
class Label;
class PriceLabel;
class Sprite;
struct GuildSkillData;

namespace GuildUI {

// Asks by how many levels to raise a skill.
class SkillLevelupPopup : public Popup {
public:
    void Open(std::shared_ptr<GuildSkillData> skill);

private:
    void LevelUpValueChange(int value);
    void BtnOK();
    void BtnCancle() { Close(); }

    Ref<Label> _SkillName, _Content, _NeedLevelUPPoint, _OwnedPoints;
    Ref<Sprite> _Picture;
    Ref<ButtonCounter> _ButtonCounter;
    std::array<Ref<Object>, 2> _OKBtn;  // while the points fall short, and while they suffice
    std::shared_ptr<GuildSkillData> skillData_;

    FIELDS_OF(SkillLevelupPopup, Popup, _SkillName, _Content, _NeedLevelUPPoint, _OwnedPoints, _Picture,
              _ButtonCounter, _OKBtn)
    ACTIONS_OF(SkillLevelupPopup, Popup, BtnOK, BtnCancle)
};

// Asks how many skill points to buy with contribution points.
class SkillPointBuyPopup : public Popup {
public:
    void Open();

private:
    void ValueChange(int value);
    void BtnOK();
    void BtnClose() { Close(); }

    Ref<PriceLabel> _NeedPoint;
    Ref<ButtonCounter> _Counter;
    int64_t point_ = 0;  // the price

    FIELDS_OF(SkillPointBuyPopup, Popup, _NeedPoint, _Counter)
    ACTIONS_OF(SkillPointBuyPopup, Popup, BtnOK, BtnClose)
};

}  // namespace GuildUI
