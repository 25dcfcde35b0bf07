/*
 * Builds the tree of guild skills once and then updates it in place. RefreshSkillList makes or
 * reuses the items and gives them their data, links them on the first build, and then decides
 * which can be raised. That order matters, because linking reads the items' skills and positions,
 * and opening a skill uses the chain number that linking assigned. A skill that opens while the
 * list is shown is animated; other changes are set at once.
 */
#include "screens/guild/institution/skills/guild_skill_list.h"

#include "data/model/progress/guild_skill_rules.h"
#include "data/model/user_data.h"
#include "data/tables/rows/quests.h"
#include "engine/toolkit/list/scroll_view.h"
#include "screens/guild/institution/skills/skill_chains.h"
#include "ui/tutorial_object.h"

namespace GuildUI {

COMPONENT(GuildSkillList)

namespace {

constexpr int FIRST_SKILL = 5100101;  // that everybody learns
constexpr Vec2 STEP(214, 83);         // of a column and a row
constexpr float ROOT_AT = 72, FIRST_AT = 260, FREE_BEHIND = 16;
constexpr int MIDDLE_ROW = 3;

// The root column has its own distance, the others follow in equal steps: column 2, row 4 lies at
// x = 260 + 214 = 474 and y = 83.
Vec2 PlaceOf(int column, int row) {
    return {column == 0 ? ROOT_AT : FIRST_AT + static_cast<float>(column - 1) * STEP.x,
            static_cast<float>(row - MIDDLE_ROW) * STEP.y};
}

float HalfWidth(const GuildSkillItem& item) {
    return item.Owner().Get<Widget>()->Width() / 2;
}

}  // namespace

void GuildSkillList::RefreshSkillList() {
    const Data::UserData& user = Data::UserData::Instance();
    const auto& skills = user._GUildSkillData;
    // Taken before the loop fills the list, as it decides whether the chains still have to be
    // made.
    const bool isNew = skillList_.empty();
    const OrderedMap<int, int> columns = GuildSkillRules::ColumnsOf(skills);
    float width = 0;
    for (const auto& [index, skill] : skills) {
        Place* place = InitSkillIcon(index, *columns.Get(index));
        if (!place) return;
        place->item->SetSkillItem(skill);
        width = std::max(width, place->item->Owner().Position().x + HalfWidth(*place->item));
    }
    if (isNew) LinkSkills();
    for (const auto& [index, skill] : skills) {
        Place& place = *skillList_.Get(index);
        skill->isEnable = GuildSkillRules::CanRaise(*skill, user.summonerData->level, skills);
        // On the first refresh, and on the first after hiding, isShown_ is false, so skills that
        // are already open appear lit without an animation.
        const bool opens = isShown_ && skill->isEnable && !place.isOpen;
        place.isOpen = skill->isEnable;
        // An open place whose animation is running is left alone, or a refresh in the middle would
        // jump to its end. One that has closed again stops the animation, which would light it
        // later.
        if (opens)
            Open(place);
        else if (!place.isOpen || !place.opening.IsRunning()) {
            place.opening.Stop();
            _Chains->SetOpen(place.chain, place.isOpen ? 1 : 0);
            place.item->SetEnable(place.isOpen);
        }
    }
    isShown_ = true;
    _Area->SetWidth(width + FREE_BEHIND);
    _Chains->SetWidth(width);
}

GuildSkillList::Place* GuildSkillList::InitSkillIcon(int index, int column) {
    if (Place* made = skillList_.Get(index)) return made;
    const TemplateRef& look = column == 0 ? root : icon;
    if (!look) return nullptr;
    Object& made = Object::Instantiate(*look, skillParent.get());
    made.SetName(std::to_string(index));
    if (index == FIRST_SKILL) TutorialObject::Mark(made, TutorialObject::GUILD_SKILL);
    const auto& row = *(*Data::UserData::Instance()._GUildSkillData.Get(index))->SkillTableData;
    made.SetPosition(Vec3(PlaceOf(column, row.m_biconloca), 0));
    auto* item = made.Get<GuildSkillItem>();
    item->touched = {this, [this](GuildSkillItem::SkillRef skill) { touched(skill); }};
    // Entered after the template has been checked, so a failed attempt leaves no empty place for
    // the next refresh to find.
    Place& place = skillList_[index];
    place.item = item;
    return &place;
}

void GuildSkillList::LinkSkills() {
    std::vector<SkillChains::Chain> chains;
    for (auto& [index, place] : skillList_) {
        const Place* before = skillList_.Get(place.item->SkillData->SkillTableData->mn_nneedskillidx);
        if (!before) continue;
        // The size before the push is the index that the new chain gets.
        place.chain = chains.size();
        const Vec2 from(before->item->Owner().Position()), to(place.item->Owner().Position());
        // The chain runs from the right edge of the needed skill to the left edge of this one,
        // half a width from each position.
        chains.push_back(
            {.from = from + Vec2(HalfWidth(*before->item), 0), .to = to - Vec2(HalfWidth(*place.item), 0)});
    }
    _Chains->Show(std::move(chains));
}

void GuildSkillList::Open(Place& place) {
    constexpr float RUNS = 0.4f;
    // The chain waits 0.2 seconds for the marks to fill, runs for 0.4, and then the item lights
    // up. The steps hold the chain's number and the item, not the place itself.
    place.opening =
        Tween(*this)
            .Wait(GuildSkillItem::FILLS)
            .Value(0, 1, RUNS, [this, chain = place.chain](float share) { _Chains->SetOpen(chain, share); })
            .Then([item = place.item] {
                if (item) item->SetEnable(true);
            })
            .Unscaled();
}

void GuildSkillList::Hidden() {
    isShown_ = false;
}

void GuildSkillList::Resized() {
    if (auto* view = Owner().GetAbove<ScrollView>()) view->ResetPosition();
}

}  // namespace GuildUI
