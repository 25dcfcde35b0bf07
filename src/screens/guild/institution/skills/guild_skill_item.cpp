/*
 * Draws one skill of the tree. SetSkillItem stores the skill and brings the marks to its level,
 * SetEnable chooses colours and picture, and a long press opens the tooltip; the last two read
 * SkillData, so SetSkillItem has to come first. The share shown last is remembered, which tells a
 * newly learned level from a first showing.
 */
#include "screens/guild/institution/skills/guild_skill_item.h"

#include "core/texts/text.h"
#include "data/looks/look.h"
#include "data/model/progress/social_data.h"
#include "data/tables/rows/quests.h"
#include "engine/draw/screen.h"
#include "engine/palette.h"
#include "engine/sound/cues.h"
#include "engine/text/format.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/items/item_portrait.h"

namespace GuildUI {

COMPONENT(GuildSkillItem)

namespace {

struct SkillLook {
    const char *ground, *name, *level, *mark;
};
constexpr SkillLook CLOSED{"skill_closed", "mute", "mute", "panel_rim"},
    OPEN{"skill_open", "white", "value", "FFC94F"}, FULL{"skill_full", "brown", "brown2", "C27A1E"};

Color Named(const char* name) {
    Color colour;
    // What is not a known colour name is read as a colour code, such as FFC94F.
    if (!ReadNamedColor(name, colour)) ReadColor(name, colour);
    return colour;
}

}  // namespace

void GuildSkillItem::SetSkillItem(SkillRef data) {
    SkillData = std::move(data);
    const JsonData::GuildSkillPassiveData& row = *SkillData->SkillTableData;
    const int most = std::max(row.mn_bmaxskilllv, 0);
    // A skill without levels shows 0/0, and its share stays 0 without a division by zero.
    const int level = most > 0 ? SkillData->Level : 0;
    _SkillName->SetText(row.GetName());
    _Level->SetText(Format(DisplayText("{0}/{1}Lv (길드 스킬)"), level, most));

    const float share = most > 0 ? static_cast<float>(level) / static_cast<float>(most) : 0;
    const float before = std::exchange(learned_, share);
    if (before == share) return;
    filling_.Stop();
    // The share starts at -1, so a first showing sets the marks at once, as does a drop. A rise
    // from 0.2 to 0.4 fills them gradually and cheers.
    if (before < 0 || share < before) return ShowMarks(share);
    filling_ = Tween(*this).Value(before, share, FILLS, [this](float now) { ShowMarks(now); }).Unscaled();
    Cheer();
}

void GuildSkillItem::Cheer() {
    PlayCue(Cue::Reward);
    Tween(*_Picture)
        .ScaleTo(1.4f, 0.12f)
        .Ease(Ease::OutQuad)
        .ScaleTo(1, 0.35f)
        .Ease(Ease::OutBack)
        .Unscaled();
}

void GuildSkillItem::ShowMarks(float share) {
    // The share is spread over the marks in turn: 0.5 over five gives 2.5, 1.5, 0.5, -0.5 and
    // -1.5, which stands for two full marks, a half one and two empty ones.
    for (size_t i = 0; i < _Marks.size(); ++i)
        if (_Marks[i])
            _Marks[i]->SetFillAmount(share * static_cast<float>(_Marks.size()) - static_cast<float>(i));
}

void GuildSkillItem::SetEnable(bool flag) {
    const JsonData::GuildSkillPassiveData& row = *SkillData->SkillTableData;
    const bool isFull = row.mn_bmaxskilllv > 0 && SkillData->Level >= row.mn_bmaxskilllv;
    // Being full goes before flag, since a skill at its highest level can't be raised and would
    // otherwise look closed.
    const SkillLook& look = isFull ? FULL : flag ? OPEN : CLOSED;
    Owner().Get<Sprite>()->SetSpriteName(look.ground);
    _SkillName->SetColor(Named(look.name));
    _Level->SetColor(Named(look.level));
    for (const Ref<Sprite>& mark : _Marks)
        if (mark) mark->SetColor(Named(look.mark));

    const auto shown = LookOf(Data::ITEM_TYPE::GUILD_SKILL_ACTIVE, row.GetIndex());
    if (!shown) return;
    const std::string grey = shown->icon + "_off";
    // The grey picture is used if the atlas has one; otherwise the normal icon stays.
    const bool isGrey = !flag && !isFull && _Picture->GetAtlas() && _Picture->GetAtlas()->Has(grey);
    _Picture->SetSpriteName(isGrey ? grey : shown->icon);
}

void GuildSkillItem::OnPress(bool pressed) {
    ItemTooltip::ShowPress(pressed);
}

void GuildSkillItem::OnLongPress() {
    ItemTooltip* tooltip = ItemTooltip::Instance();
    if (!tooltip) return;
    // At the right wherever it has room there: the guild master stands at the left.
    constexpr float TOOLTIP = 404;
    const Rect cell = Owner().Get<Widget>()->LocalRect();
    const float room = Screen::LayoutSize().x / 2 - TOOLTIP - cell.max.x;
    // Shifting the place by the room moves the line between the two sides. On a layout 1280 wide,
    // with the cell's right edge at 60, room is 640 - 404 - 60 = 176: a cell at 100 counts as -76,
    // one at 200 as 24.
    const Vec2 place = Vec2(Owner().WorldPosition()) - Vec2(room * Screen::UNITS_PER_PIXEL, 0);
    const TooltipAnchor beside = AnchorBeside(place, cell);
    ItemTooltip::Spot spot(Vec3(Owner().WorldMatrix() * Vec4(beside.offset, 0, 1)));
    const JsonData::GuildSkillPassiveData& row = *SkillData->SkillTableData;
    // The needed skill is found by name among the siblings, because InitSkillIcon names the items
    // after their index.
    if (const Object* before = Owner().Parent()->Find(std::to_string(row.mn_nneedskillidx)))
        spot.alsoNamed = PlaceOnScreen(*before->Get<Widget>());
    tooltip->ShowGuildSkillTooltip(row.GetIndex(), SkillData->Level, spot, beside.pivot);
}

}  // namespace GuildUI
